using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>
/// Moves the camera to the event stand and opens it if there is something new, such as a prize, an event or a special day. This happens after the
/// hospital has been loaded or a prize has been won.
/// </summary>
static class GameEventsStandController
{
    const float WayThere = 1, Glance = 0.4f;

    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;

    static bool HasNews => Record.GetGlobalEventRewardForReloadSpawn().Count > 0 || HasNewCause || HasNewDay;

    static bool HasNewCause => GlobalEventController.IsGlobalEventActive && GlobalEventController.HasRequiredLevel && !Record.HasSeenEvent;

    /// <summary>Whether there is a special day that the player hasn't seen yet.</summary>
    internal static bool HasNewDay => StandardEventConfig.CanPlayerParticipateInAnyEvent() && !StandardEventConfig.IsDisplayed;

    public static IEnumerator<float> Invite() =>
        HospitalUIController.Surprise(Lead, isOver: static () => AreaMapController.HomeMapLoaded && UIController.getHospital is { WantsAnswer: true });

    static void Lead(HospitalUIController hub)
    {
        if (!HasNews || HospitalAreasMapController.HospitalMap?.Building<GameEventsStandObject>() is not { } stand) return;
        AreaMapController.Map!.engineController.MainCamera?.SmoothMoveToPoint(stand.Object.WorldPosition, WayThere, true, false, 7);
        Routines.After(Glance, () =>
        {
            if (!stand.IsAlive() || !hub.IsQuiet) return;
            stand.Open(hub, HasNewCause ? EventCenterPopupInitializer.ThisWeek : EventCenterPopupInitializer.SpecialDays);
            NotificationCenter.Instance.GlobalEventStarted.Invoke(new BaseNotificationEventArgs());
        }, realTime: true);
    }
}
