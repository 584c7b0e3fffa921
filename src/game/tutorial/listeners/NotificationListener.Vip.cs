using Wendmoor.Vip;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// The helicopter and its guests.
public sealed partial class NotificationListener
{
    static VIPSystemManager? VipSystem => Map.Building<VipRoom>()?.VIPSystem;
    static VIPPersonController? Guest => VipSystem?.currentVip;

    [Until(VIPTeaseMedicopter)] public void SubscribeVIPTeaseMedicopterNotification() => Await(Events.VIPTeaseMedicopter, Advance);
    [WaitsFor(MedicopterTookOff)] public void SubscribeMedicopterTookOffNotification() => Await(Events.MedicopterTookOff, ConfirmAndSet);

    /// <summary>Sends for Leo, the first guest, and waits until he has arrived.</summary>
    [WaitsFor(VIPLeoReachedPosition)]
    public void SubscribeCharacterReachedDestinationNotification()
    {
        // A hospital that already has a ward for guests doesn't need this visit.
        if (VipSystem is not { Bed: null, HasLeoGreeted: false } system)
        {
            ConfirmAndSet();
            return;
        }
        Await(Events.CharacterReachedDestination, ConfirmAndSet);
        system.SpawnVipTease();
        WatchGuestArrive();
    }

    [WaitsFor(VIPMedicopterStarted)]
    public void SubscribeVIPMedicopterStartedNotification()
    {
        if (Chain.GetCurrentStepData().ForceClosePopups) Hub.ExitAllPopUps(true);
        Await(Events.VIPMedicopterStarted, ShowWhoComes);
        Run(SeeGuest());
    }

    void ShowWhoComes()
    {
        ConfirmAndSet();
        WatchGuestArrive();
    }

    /// <summary>Keeps the helipad in view, and then the guest who gets out.</summary>
    void WatchGuestArrive()
    {
        if (VipSystem is not { } system) return;
        if (Guest is { } guest) Camera?.FollowGameObject(guest.Object);
        else
        {
            Camera?.FollowGameObject(system.Helipod);
            Await(Events.VIPSpawned, () => { if (Camera?.CompareFollowingObjects(system.Helipod) == true) WatchGuestArrive(); });
        }
    }

    /// <summary>Shows a guest who set off while nobody was playing, because no event is raised for that.</summary>
    IEnumerator<float> SeeGuest()
    {
        while (Guest is null && !Chain.ConditionFulified) yield return Routines.Seconds(1);
        if (Chain.ConditionFulified) yield break;
        Forget(nameof(SubscribeVIPMedicopterStartedNotification));
        ShowWhoComes();
    }

    [Until(VIPSpawned)]
    public void SubscribeVIPSpawnedNotification()
    {
        if (Guest is not null) Advance();
        else Await(Events.VIPSpawned, static () =>
        {
            Advance();
            Camera?.FollowGameObject(Guest!.Object);
        });
    }

    /// <summary>Waits until a guest is in bed. If there is no guest, the step waits for the next one.</summary>
    [WaitsFor(VIPReachedBed)]
    public void SubscribeVIPReachedBedNotification()
    {
        if (Guest is { isSettled: true, goHome: false }) ConfirmAndSet();
        else
        {
            Await(Events.VIPReachedBed, ConfirmAndSet);
            if (Guest is { goHome: false } || VipSystem is { VIPInHeli: true }) WatchGuestArrive();
        }
    }

    [WaitsFor(VIPNotCured)]
    public void SubscribeVIPNotCuredNotification()
    {
        if (Guest is null) Advance(); else SubscribeVIPReachedBedNotification();
    }

    [WaitsFor(VipFlyByStart)] public void SubscribeVipFlyByStart() => ConfirmAndSet();
    [Until(VipFlyByEnd)]
    public void SubscribeVipFlyByEnd()
    {
        if (VipSystem?.FlyBy() is not { } helicopter)
        {
            Advance();
            return;
        }
        Camera?.FollowGameObject(helicopter);
        Await(Events.VipFlyByEnd, LookAway);
        Run(EndFlyBy());
    }

    static void LookAway()
    {
        Camera?.StopFollowing();
        Advance();
    }

    /// <summary>Ends the step after a while, because a player who has gone on a visit misses the end of the fly-by.</summary>
    IEnumerator<float> EndFlyBy()
    {
        const float Longest = 20;
        yield return Routines.Seconds(Longest);
        if (Chain.CurrentTutorialStepTag != StepTag.vip_flyby) yield break;
        Forget(nameof(SubscribeVipFlyByEnd));
        LookAway();
    }

    // The lesson about calling the next guest early; it is over when the helicopter comes by itself ---------------------------

    [Until(VipSpeedupPopupOpened)] public void SubscribeVipSpeedupPopupOpened() => AwaitOrSkip(Events.VipSpeedupPopupOpened);

    /// <summary>Keeps the camera in place when the popup closes, because players who have called a guest want to see who comes.</summary>
    [Until(VipSpeedupPopupClosed)]
    public void SubscribeVipSpeedupPopupClosed() => AwaitOrSkip(Events.VipSpeedupPopupClosed, static () => Camera?.StayHere());

    /// <summary>Lets the guest leave, so that there is a next one to call.</summary>
    [Until(VipSpeedup0Closed)] public void SubscribeVipSpeedup0Closed() => AwaitOrSkip(Events.VipSpeedup0Closed, static () => VipSystem?.DepartVIP());

    void AwaitOrSkip(NotificationCenter.Notifier<BaseNotificationEventArgs> awaited, Action? then = null,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        Await(awaited, () =>
        {
            then?.Invoke();
            Advance();
        }, name);
        SubscribeSkipVipSpeedupTutorial();
        // The helicopter may also have come while nobody was playing.
        if (VipSystem is { VIPinside: true } or { VIPInHeli: true }) GoOnWithoutGuest();
    }

    public void SubscribeSkipVipSpeedupTutorial() => Await(Events.SkipVipSpeedupTutorial, GoOnWithoutGuest);

    /// <summary>Waits until the guest has been cured and the present on the pillow unwrapped, or until the guest has left without being cured.</summary>
    [Until(VIPPatientCured)]
    public void SubscribeVIPGiftPopupClosed()
    {
        if (VipSystem is not { VIPinside: true })
        {
            GoOnWithoutGuest();
            return;
        }
        // The courier's boxes raise the same event.
        Await(Events.PackageCollected, static _ => Advance(), static _ => VipSystem is not { VIPinside: true });
        Await(Events.VipNotCured, GoOnWithoutGuest, nameof(Events.VipNotCured));
    }

    static void GoOnWithoutGuest() => Chain.SetStep(StepTag.level_10);

    // Upgrades of the ward and the helipad: pages that follow each other -------------------------------------------------------

    [WaitsFor(CuredVipCountIsEnough)]
    public void SubscribeCuredVipCountIsEnough()
    {
        // The game may have ended while the last present was being unwrapped.
        if (VipSystem is { IsComfortDue: true }) NonLinearDone(StepTag.NL_vip_upgrade_1);
        else AwaitAnytime(Events.CuredVipCountIsEnough, CuredVipCountIsEnough);
    }

    /// <summary>Continues when the first page has been closed.</summary>
    [WaitsFor(Condition.VipUpgradeTutorial1Closed)]
    public void SubscribeVipUpgradeTutorial1Closed() => GoOnFrom(StepTag.NL_vip_upgrade_1, Events.VipUpgradeTutorial1Closed, StepTag.NL_vip_upgrade_2);

    /// <summary>Continues when the player has clicked on the sign or the helipad.</summary>
    [WaitsFor(Condition.VipUpgradeTutorial2Closed)]
    public void SubscribeVipUpgradeTutorial2Closed() => GoOnFrom(StepTag.NL_vip_upgrade_2, Events.VipUpgradeTutorial2Closed, StepTag.NL_vip_upgrade_3);

    /// <summary>Continues when the page about the upgrades has been closed.</summary>
    [WaitsFor(Condition.VipUpgradeTutorial3Closed)]
    public void SubscribeVipUpgradeTutorial3Closed() => GoOnFrom(StepTag.NL_vip_upgrade_3, Events.VipUpgradeTutorial3Closed, StepTag.NL_vip_upgrade_4);

    /// <summary>Continues when the player has turned to the other page of the upgrades.</summary>
    [WaitsFor(Condition.VipUpgradeTutorial4Closed)]
    public void SubscribeVipUpgradeTutorial4Closed() => GoOnFrom(StepTag.NL_vip_upgrade_4, Events.VipUpgradeTutorial4Closed, StepTag.NL_vip_upgrade_5);

    void GoOnFrom(StepTag read, NotificationCenter.Notifier<BaseNotificationEventArgs> notifier, StepTag next,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        AwaitAnytime(notifier, next, _ => Chain.Completion.IsRead(read), name);
}
