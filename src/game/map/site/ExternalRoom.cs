using System.Numerics;

namespace Wendmoor.Map;

/// <summary>The state of a building outside the hospital's walls. The names are saved.</summary>
public enum EExternalHouseState { disabled = 0, waitingForRenew = 1, renewing = 2, waitingForUser = 3, enabled = 4 }

/// <summary>
/// A building outside the hospital's walls, such as the playground. Most of these buildings are locked at first, and have to be renovated before
/// they open.
/// </summary>
public abstract partial class ExternalRoom(ExternalRoomType type, LockedFeature feature) : SuperObjectWithVisiting
{
    EExternalHouseState externalHouseState;

    /// <summary>Whether the player has tapped the wrapped building and it is about to open.</summary>
    public bool IsUnwrapping { get; private set; }

    public ExternalRoomInfo roomInfo { get; protected set; } = ExternalRoomInfo.Of(type);

    /// <summary>How long the renovation has been going on, in seconds. This is never more than the whole renovation takes.</summary>
    public float TimeFromRenovationStarts
    {
        get => (float)(renovation?.SecondsDone ?? 0);
        protected set => (renovation ??= new(() => roomInfo.RenovatingTimeSeconds)).Start(value);
    }

    WorkTimer? renovation;

    public float GetTimeToEndRenovation() => roomInfo.RenovatingTimeSeconds - TimeFromRenovationStarts;

    /// <summary>The notification that tells the player when the renovation is finished; null if the building isn't being renovated.</summary>
    public LocalNotification? FinishedNotification =>
        ExternalHouseState == EExternalHouseState.renewing ? new BuildEndLocalNotification(GetTimeToEndRenovation(), Texts.Get(roomInfo.roomName)) : null;

    public string GetBuildingTag() => roomInfo.buildingTag;
    public override bool IsOpened => externalHouseState == EExternalHouseState.enabled;

    public EExternalHouseState ExternalHouseState
    {
        get => externalHouseState;
        set
        {
            externalHouseState = value;
            Init();
        }
    }

    static int HospitalLevel => Game.Instance.gameState().GetHospitalLevel();

    protected override void OnStarted() => Init();
    // The building is unlocked as soon as the level is reached, because the level-up may be celebrated much later.
    protected override void OnEnabled()
    {
        BaseGameState.OnLevelUp += onLvlUp;
        NotificationCenter.Instance.LevelReachedAndClosed.Notification += MoveCameraIfJustUnlocked;
    }

    protected override void OnDisabled()
    {
        BaseGameState.OnLevelUp -= onLvlUp;
        NotificationCenter.Instance.LevelReachedAndClosed.Notification -= MoveCameraIfJustUnlocked;
    }

    protected virtual void onLvlUp() => isJustUnlocked |= TryUnlock();

    bool TryUnlock()
    {
        if (externalHouseState != EExternalHouseState.disabled || HospitalLevel < roomInfo.UnlockLvl) return false;
        ExternalHouseState = EExternalHouseState.waitingForRenew;
        return true;
    }

    /// <summary>Whether the building has just been unlocked, and the view must still move there.</summary>
    bool isJustUnlocked;

    void MoveCameraIfJustUnlocked(LevelReachedAndClosedEventArgs _)
    {
        if (isJustUnlocked && AreaMapController.Map is { DraggedObject: null } map) map.MoveCameraTo(Object.WorldPosition);
        isJustUnlocked = false;
    }

    /// <summary>Shows the building in its current state. If it is still locked but the player's level is high enough, it is unlocked.</summary>
    public virtual void Init()
    {
        SetPartVisible("Roof", externalHouseState is EExternalHouseState.disabled or EExternalHouseState.waitingForRenew);
        SetPartVisible("Construction", externalHouseState == EExternalHouseState.renewing);
        SetPartVisible("Tent", externalHouseState == EExternalHouseState.waitingForUser);
        SetPartVisible("Furniture", externalHouseState == EExternalHouseState.enabled);
        if (externalHouseState == EExternalHouseState.disabled) TryUnlock();
        if (externalHouseState == EExternalHouseState.enabled) onInitEnabled();

        void SetPartVisible(string part, bool isShown)
        {
            foreach (var child in Object.Children)
                if (child.Name == part) child.Active = isShown;
        }
    }

    /// <summary>Called each time the building is shown in its open state.</summary>
    protected virtual void onInitEnabled() { }

    // Taps ----------------------------------------------------------------------------------------------------------------

    protected override void OnClick()
    {
        if (UIController.Current?.Drawers.Find(static drawer => drawer.IsVisible) is { } drawer)
        {
            drawer.ToggleVisible();
            return;
        }
        switch (externalHouseState)
        {
            case EExternalHouseState.disabled: OnClickDisabled(); break;
            case EExternalHouseState.waitingForRenew: OnClickWaitingForRenew(); break;
            case EExternalHouseState.renewing: OnClickRenewing(); break;
            case EExternalHouseState.waitingForUser: OnClickWaitingForUser(); break;
            case EExternalHouseState.enabled: OnClickEnabled(); break;
        }
    }

    protected virtual void OnClickDisabled() => ShowUnlockPopup(canUnlock: false);
    protected virtual void OnClickWaitingForRenew() => ShowUnlockPopup(canUnlock: true);

    void ShowUnlockPopup(bool canUnlock) => BaseGameState.Display.Show(hub => hub.Popup<LockedFeatureArtPopUpController>()
        .Open(feature, canUnlock, onConfirmed: confirmRenew, price: new RenovationPrice(roomInfo.RenovationCost, roomInfo.costResource, RequiredItems,
            roomInfo.ShopDescription)));

    /// <summary>Closes the popup that offered the renovation, and opens the panel that shows its progress.</summary>
    void ShowRenovationStart() => BaseGameState.Display.Show(hub =>
    {
        if (hub.FindPopup<LockedFeatureArtPopUpController>() is { IsVisible: true } popup) popup.Exit();
        OnClickRenewing();
    });

    protected virtual void OnClickRenewing()
    {
        ExternalBuildingHover.Open(this);
        SoundsController.Instance.PlayConstruction();
    }

    protected virtual void OnClickWaitingForUser()
    {
        if (!IsUnwrapping) StartRoutine(DelayedUnwrap());
    }

    protected virtual void OnClickEnabled() { }

    /// <summary>The label in analytics reports for the experience that the player gets for opening the building.</summary>
    protected virtual EconomySource UnwrapSource => EconomySource.RenewBuilding;

    /// <summary>Seconds from the tap until the building is open.</summary>
    protected virtual float UnwrapSeconds => 0.5f;

    protected virtual void OnUnwrapped() { }

    IEnumerator<float> DelayedUnwrap()
    {
        IsUnwrapping = true;
        AnalyticsController.instance.ReportRenovate("unwrap", GetBuildingTag());
        yield return Routines.Seconds(UnwrapSeconds);
        ExternalHouseState = EExternalHouseState.enabled;
        // This is reported only after the state has changed. Otherwise, if the game were saved in between, the tutorial and the goals would treat
        // the building as unwrapped although it isn't.
        ProgressEvents.Report(new ObjectBuilt(roomInfo.roomName, ObjectiveRotatableEventArgs.EventType.Unwrap, IsRenovation: true));
        NotificationCenter.Instance.DummyRemoved.Invoke(new DummyRemovedEventArgs(this));
        RotatableObject.ShowCelebrationParticles(Object.WorldPosition + new Vector3(0, 1, 0), Object.Parent);
        SoundsController.Instance.PlayCheering();
        Game.Instance.gameState().Give(new Gift(ResourceType.Exp, roomInfo.ExpRecived) { MapPosition = Object.WorldPosition }, UnwrapSource, GetBuildingTag());
        IsUnwrapping = false;
        OnUnwrapped();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.RenovationStarted);
    }
}
