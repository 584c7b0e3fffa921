namespace Wendmoor.Bubbles;

/// <summary>The bubble boy's glass house, which opens without a renovation.</summary>
public sealed class BubbleBoyEntryOverlayController() : ExternalRoom(ExternalRoomType.BubbleBoy, LockedFeature.BubbleBoy)
{
    BubbleBoyCharacterAI? boy;

    /// <summary>
    /// True until the player follows the tutorial's request to tap the house. That tap only continues the tutorial, instead of opening the bubble
    /// boy's screen.
    /// </summary>
    bool firstTap = true;

    static BubbleBoyEntryOverlayUI? Popup => UIController.getHospital?.FindPopup<BubbleBoyEntryOverlayUI>();

    /// <param name="saved">The saved state of the house; null if the save doesn't contain a valid one.</param>
    public void Load(EExternalHouseState? saved, LoadContext context)
    {
        ExternalHouseState = saved ?? (context.IsVisit && context.Save.Level >= roomInfo.UnlockLvl
            ? EExternalHouseState.enabled : EExternalHouseState.disabled);
        if (!context.IsVisit) OpenIfUnlocked();
    }

    protected override void onLvlUp()
    {
        base.onLvlUp();
        OpenIfUnlocked();
    }

    internal void OpenIfUnlocked()
    {
        if (!IsOpened && BubbleBoyFeature.IsBubbleBoyUnlocked) Open();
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
        boy = new SceneObject("Ben", Object) { Position = BubbleBoyCharacterAI.HomePosition }.Add(new BubbleBoyCharacterAI(Clicked));
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    protected override void OnClick()
    {
        if (Popup is { IsVisible: true }) return;
        if (TutorialStatus.SkippedTutorialConditionFulfilled(StepTag.bubble_boy_intro, forceCheck: true)) base.OnClick();
        else BaseGameState.Display.ShowMessage(Toast.BuildingComesLater);
    }

    protected override void OnClickDisabled() => BaseGameState.Display.ShowMessage(Toast.BuildingComesLater);

    protected override void OnClickWaitingForRenew()
    {
        OpenIfUnlocked();
        if (!IsOpened) BaseGameState.Display.ShowMessage(Texts.Get("BUBBLE_BOY_NOT_YET"));
    }

    protected override void OnClickEnabled()
    {
        NotificationCenter.Instance.BubbleBoyClicked.Invoke(new BaseNotificationEventArgs());
        if (TutorialStatus.Progress.CurrentStepTag == StepTag.bubble_boy_intro && firstTap) firstTap = false;
        else BaseGameState.Display.Show(static hub => hub.Popup<BubbleBoyEntryOverlayUI>().Open());
    }
}
