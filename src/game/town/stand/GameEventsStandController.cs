using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>
/// Moves the camera to the event stand and opens it if there is something new, such as a prize, an event or a special day. This happens after the
/// hospital has been loaded or a prize has been won.
/// </summary>
static class GameEventsStandController
{
    const float CameraSeconds = 1, OpeningDelay = 0.4f;

    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;

    static bool HasNews => Record.GetGlobalEventRewardForReloadSpawn().Count > 0 || HasNewEvent || HasNewSpecialDay;

    static bool HasNewEvent => GlobalEventController.IsGlobalEventActive && GlobalEventController.HasRequiredLevel && !Record.HasSeenEvent;

    /// <summary>Whether the player can take part in a special day that they haven't seen yet.</summary>
    internal static bool HasNewSpecialDay => StandardEventConfig.CanPlayerParticipateInAnyEvent() && !StandardEventConfig.IsEventDisplayed;

    public static IEnumerator<float> ShowStandWhenIdle() =>
        HospitalUIController.OpenWhenIdle(ShowStand, isCancelled: static () => AreaMapController.HomeMapLoaded
        && UIController.getHospital is { IsModalOpen: true });

    static void ShowStand(HospitalUIController hub)
    {
        if (!HasNews || HospitalAreasMapController.HospitalMap?.GetBuilding<GameEventsStandObject>() is not { } stand) return;
        // If the tutorial is talking about something on the map, it stays in view.
        if (!TutorialStatus.IsGuiding) AreaMapController.Map!.engineController.MainCamera?.SmoothMoveToPoint(
            stand.Object.WorldPosition, CameraSeconds, BlockUser: true, tweakZoom: false, finalZoom: 7);
        Routines.RunAfter(OpeningDelay, () =>
        {
            if (!stand.IsAlive() || !hub.IsIdle) return;
            stand.Open(hub, HasNewEvent ? EventCenterPopupInitializer.ThisWeek : EventCenterPopupInitializer.SpecialDays);
            NotificationCenter.Instance.GlobalEventStarted.Invoke(new BaseNotificationEventArgs());
        }, realTime: true);
    }
}
