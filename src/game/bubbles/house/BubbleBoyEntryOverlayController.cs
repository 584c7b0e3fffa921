namespace Wendmoor.Bubbles;

/// <summary>The bubble boy's glass house. It needs no renovation, and opens as soon as the player has met the boy.</summary>
public sealed class BubbleBoyEntryOverlayController() : ExternalRoom(ExternalRoomType.BubbleBoy, LockedFeature.BubbleBoy)
{
    BubbleBoyCharacterAI? boy;

    /// <summary>
    /// Whether the first tap on the house in the tutorial is still to come. That tap only continues the tutorial. Later ones open the bubble
    /// boy's screen.
    /// </summary>
    bool firstTap = true;

    static BubbleBoyEntryOverlayUI? Popup => UIController.getHospital?.KnownPopup<BubbleBoyEntryOverlayUI>();

    /// <param name="saved">The saved state of the house, or null if the save doesn't contain it.</param>
    public void Load(EExternalHouseState? saved, Arrival arrival)
    {
        ExternalHouseState = saved ?? (arrival.IsVisit && arrival.Save.Level >= roomInfo.UnlockLvl
            ? EExternalHouseState.enabled : EExternalHouseState.disabled);
        if (!arrival.IsVisit) OpenWhenKnown();
    }

    protected override void onLvlUp()
    {
        base.onLvlUp();
        OpenWhenKnown();
    }

    internal void OpenWhenKnown()
    {
        if (!IsOpened && BubbleHouse.IsKnown) Open();
    }

    public void Open()
    {
        if (IsOpened) return;
        ExternalHouseState = EExternalHouseState.enabled;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.RenovationStarted);
    }

    protected override void onInitEnabled()
    {
        if (boy.IsAlive()) return;
        boy = new SceneObject("Ben", Object) { Position = BubbleBoyCharacterAI.Home }.Add(new BubbleBoyCharacterAI(Clicked));
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    protected override void OnClick()
    {
        if (Popup is { IsVisible: true }) return;
        if (Guides.SkippedTutorialConditionFulfilled(StepTag.bubble_boy_intro, forceCheck: true)) base.OnClick();
        else BaseGameState.Display.Say(Toast.BuildingComesLater);
    }

    protected override void OnClickDisabled() => BaseGameState.Display.Say(Toast.BuildingComesLater);

    protected override void OnClickWaitingForRenew()
    {
        OpenWhenKnown();
        if (!IsOpened) BaseGameState.Display.Say(Texts.Get("BUBBLE_BOY_NOT_YET"));
    }

    protected override void OnClickEnabled()
    {
        NotificationCenter.Instance.BubbleBoyClicked.Invoke(new BaseNotificationEventArgs());
        if (Guides.Chain.CurrentStepTag == StepTag.bubble_boy_intro && firstTap) firstTap = false;
        else BaseGameState.Display.Show(static hub => hub.Popup<BubbleBoyEntryOverlayUI>().Open());
    }
}
