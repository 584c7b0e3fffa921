using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>Leads the player to the stand when the hospital has been loaded and there is something new: a prize, or another event.</summary>
sealed class GameEventsStandController
{
    /// <summary>Whoever is busy for longer than this finds the way alone.</summary>
    const float Patience = 30;

    const float QuietBefore = 1.2f, WayThere = 1;

    double invitesUntil;

    static GlobalEventSynchronizer Record => GlobalEventSynchronizer.Instance;

    static bool HasNews => Record.GetGlobalEventRewardForReloadSpawn().Count > 0 || HasNewCause || HasNewDay;

    static bool HasNewCause => GlobalEventController.IsGlobalEventActive && GlobalEventController.HasRequiredLevel && !Record.HasSeenEvent;

    /// <summary>The player hasn't seen yet what is different today.</summary>
    internal static bool HasNewDay => StandardEventConfig.CanPlayerParticipateInAnyEvent() && !StandardEventConfig.IsDisplayed;

    /// <summary>The own hospital stands, or a prize was won.</summary>
    public void Invite() => invitesUntil = Engine.Current.Clock.Time + Patience;

    static bool IsQuiet => UIController.getHospital is { MayBeSurprised: true };

    public IEnumerator<float> Watch()
    {
        for (float quiet = 0; ;)
        {
            yield return Routines.Seconds(QuietBefore / 2);
            // Whoever only tries something out isn't to be interrupted.
            if (!Guides.AreThere || Engine.Current.Clock.Time > invitesUntil || !HasNews) { quiet = 0; continue; }
            // Who has just closed something else is left alone first, which takes longer than the patience.
            if (UIController.getHospital is { HasJustSurprised: true }) invitesUntil = Engine.Current.Clock.Time + Patience;
            quiet = IsQuiet ? quiet + QuietBefore / 2 : 0;
            if (quiet < QuietBefore || HospitalAreasMapController.HospitalMap?.Building<GameEventsStandObject>() is not { } stand) continue;
            invitesUntil = quiet = 0;
            AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(stand.Object.WorldPosition, WayThere, true, false, 7);
            yield return Routines.Seconds(WayThere);
            if (!IsQuiet || !stand.IsAlive()) continue;
            var tab = HasNewCause ? EventCenterPopupInitializer.ThisWeek : EventCenterPopupInitializer.SpecialDays;
            BaseGameState.Display.Show(hub => stand.Open(hub, tab));
            UIController.getHospital?.Surprise();
            NotificationCenter.Instance.GlobalEventStarted.Invoke(new BaseNotificationEventArgs());
        }
    }
}
