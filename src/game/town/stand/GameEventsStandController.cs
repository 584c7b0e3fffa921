using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>Leads the player to the stand when the hospital has been loaded and there is something new: a prize, or another event.</summary>
sealed class GameEventsStandController
{
    /// <summary>Seconds. Whoever is busy for longer finds the way alone, and news that come later are for the next time.</summary>
    const float Patience = 2, Soon = 5;

    const float Look = 0.5f, QuietBefore = 1.2f, WayThere = 1;

    float invitesUntil;

    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;

    static bool HasNews => Record.GetGlobalEventRewardForReloadSpawn().Count > 0 || HasNewCause || HasNewDay;

    static bool HasNewCause => GlobalEventController.IsGlobalEventActive && GlobalEventController.HasRequiredLevel && !Record.HasSeenEvent;

    /// <summary>The player hasn't seen yet what is different today.</summary>
    internal static bool HasNewDay => StandardEventConfig.CanPlayerParticipateInAnyEvent() && !StandardEventConfig.IsDisplayed;

    /// <summary>The own hospital stands, or a prize was won.</summary>
    public void Invite() => invitesUntil = Now + Soon;

    static float Now => Engine.Current.Clock.RealTime;

    public IEnumerator<float> Watch()
    {
        while (true)
        {
            // Whoever only tries something out isn't to be interrupted.
            while (Now > invitesUntil || !Guides.AreThere || !HasNews) yield return Routines.RealSeconds(Look);
            invitesUntil = 0;
            GameEventsStandObject? stand = null;
            foreach (var pause in HospitalUIController.Surprise(_ => (stand = GoThere()) is not null, isOffer: true, lull: QuietBefore, patience: Patience))
                yield return pause;
            if (stand is null) continue;
            yield return Routines.RealSeconds(WayThere);
            if (UIController.getHospital is not { IsQuiet: true } hub || !stand.IsAlive()) continue;
            stand.Open(hub, HasNewCause ? EventCenterPopupInitializer.ThisWeek : EventCenterPopupInitializer.SpecialDays);
            // The peace begins when this is closed, and not on the way there.
            hub.LeaveAlone();
            NotificationCenter.Instance.GlobalEventStarted.Invoke(new BaseNotificationEventArgs());
        }
    }

    static GameEventsStandObject? GoThere()
    {
        if (!HasNews || HospitalAreasMapController.HospitalMap?.Building<GameEventsStandObject>() is not { } stand) return null;
        AreaMapController.Map!.engineController.MainCamera?.SmoothMoveToPoint(stand.Object.WorldPosition, WayThere, true, false, 7);
        return stand;
    }
}
