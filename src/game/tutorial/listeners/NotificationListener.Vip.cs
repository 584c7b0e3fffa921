using Wendmoor.Vip;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for the helicopter and the VIPs that it brings.
public sealed partial class NotificationListener
{
    static VIPSystemManager? VipSystem => Map.GetBuilding<VipRoom>()?.VIPSystem;
    static VIPPersonController? CurrentVip => VipSystem?.currentVip;

    [Until(VIPTeaseMedicopter)] public void SubscribeVIPTeaseMedicopterNotification() => Listen(Events.VIPTeaseMedicopter, GoToNextStep);
    [WaitsFor(MedicopterTookOff)] public void SubscribeMedicopterTookOffNotification() => Listen(Events.MedicopterTookOff, ConfirmAndShowStep);

    /// <summary>Calls Leo, the first VIP, to the hospital, and waits until he has arrived.</summary>
    [WaitsFor(VIPLeoReachedPosition)]
    public void SubscribeCharacterReachedDestinationNotification()
    {
        // If the VIP ward is already open, or Leo is standing at its door and has already said hello, the step doesn't wait for him.
        if (VipSystem is not { Bed: null, HasLeoGreeted: false } system)
        {
            ConfirmAndShowStep();
            return;
        }
        Listen(Events.CharacterReachedDestination, ConfirmAndShowStep);
        system.SpawnVipTease();
        FollowArrivingVip();
    }

    [WaitsFor(VIPMedicopterStarted)]
    public void SubscribeVIPMedicopterStartedNotification()
    {
        if (Chain.GetCurrentStepData().ForceClosePopups) Hub.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        Listen(Events.VIPMedicopterStarted, ShowStepAndFollowVip);
        StartRoutine(ShowStepWhenVipArrives());
    }

    void ShowStepAndFollowVip()
    {
        ConfirmAndShowStep();
        FollowArrivingVip();
    }

    /// <summary>Keeps the camera on the helipad until a VIP gets out of the helicopter, and then follows the VIP.</summary>
    void FollowArrivingVip()
    {
        if (VipSystem is not { } system) return;
        if (CurrentVip is { } vip) Camera?.FollowGameObject(vip.Object);
        else
        {
            Camera?.FollowGameObject(system.Helipod);
            Listen(Events.VIPSpawned, () => { if (Camera?.CompareFollowingObjects(system.Helipod) == true) FollowArrivingVip(); });
        }
    }

    /// <summary>
    /// Shows the step once the VIP has arrived, unless it is already shown. This is needed if the helicopter set off while the game wasn't
    /// running.
    /// </summary>
    IEnumerator<float> ShowStepWhenVipArrives()
    {
        while (CurrentVip is null && !Chain.ConditionFulified) yield return Routines.Seconds(1);
        if (Chain.ConditionFulified) yield break;
        Unsubscribe(nameof(SubscribeVIPMedicopterStartedNotification));
        ShowStepAndFollowVip();
    }

    [Until(VIPSpawned)]
    public void SubscribeVIPSpawnedNotification()
    {
        if (CurrentVip is not null) GoToNextStep();
        else Listen(Events.VIPSpawned, static () =>
        {
            GoToNextStep();
            Camera?.FollowGameObject(CurrentVip!.Object);
        });
    }

    [WaitsFor(VIPReachedBed)]
    public void SubscribeVIPReachedBedNotification()
    {
        if (CurrentVip is { hasBeenInBed: true, goHome: false }) ConfirmAndShowStep();
        else
        {
            Listen(Events.VIPReachedBed, ConfirmAndShowStep);
            if (CurrentVip is { goHome: false } || VipSystem is { VIPInHeli: true }) FollowArrivingVip();
        }
    }

    [WaitsFor(VIPNotCured)]
    public void SubscribeVIPNotCuredNotification()
    {
        if (CurrentVip is null) GoToNextStep(); else SubscribeVIPReachedBedNotification();
    }

    [WaitsFor(VipFlyByStart)] public void SubscribeVipFlyByStart() => ConfirmAndShowStep();
    [Until(VipFlyByEnd)]
    public void SubscribeVipFlyByEnd()
    {
        if (VipSystem?.StartFlyBy() is not { } helicopter)
        {
            GoToNextStep();
            return;
        }
        Camera?.FollowGameObject(helicopter);
        Listen(Events.VipFlyByEnd, StopFollowingAndAdvance);
        StartRoutine(EndFlyByAfterTimeout());
    }

    static void StopFollowingAndAdvance()
    {
        Camera?.StopFollowing();
        GoToNextStep();
    }

    /// <summary>Ends the step after a while, in case the event that should end it is never raised.</summary>
    IEnumerator<float> EndFlyByAfterTimeout()
    {
        const float Timeout = 20;
        yield return Routines.Seconds(Timeout);
        if (Chain.CurrentTutorialStepTag != StepTag.vip_flyby) yield break;
        Unsubscribe(nameof(SubscribeVipFlyByEnd));
        StopFollowingAndAdvance();
    }

    // The lesson about calling the next VIP early, which ends when the helicopter comes by itself -----------------------------

    [Until(VipSpeedupPopupOpened)] public void SubscribeVipSpeedupPopupOpened() => ListenOrSkipVipLesson(Events.VipSpeedupPopupOpened);

    /// <summary>
    /// Waits for the popup to close. This only counts once the player has called the next VIP or the countdown is over. The camera then stays
    /// where it is, so that the player can see the VIP arrive.
    /// </summary>
    [Until(VipSpeedupPopupClosed)]
    public void SubscribeVipSpeedupPopupClosed() => ListenOrSkipVipLesson(Events.VipSpeedupPopupClosed, static () => Camera?.ForgetReturnView());

    /// <summary>
    /// Waits until the page has been closed. If the last VIP is still leaving, that VIP disappears, so that the player can call the next one.
    /// </summary>
    [Until(VipSpeedup0Closed)] public void SubscribeVipSpeedup0Closed() => ListenOrSkipVipLesson(Events.VipSpeedup0Closed, static () => VipSystem?.DepartVIP());

    void ListenOrSkipVipLesson(NotificationCenter.Notifier<BaseNotificationEventArgs> notifier, Action? onEvent = null,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        Listen(notifier, () =>
        {
            onEvent?.Invoke();
            GoToNextStep();
        }, name);
        SubscribeSkipVipSpeedupTutorial();
        // The helicopter may have arrived while the game wasn't running.
        if (VipSystem is { VIPinside: true } or { VIPInHeli: true }) SkipVipLesson();
    }

    public void SubscribeSkipVipSpeedupTutorial() => Listen(Events.SkipVipSpeedupTutorial, SkipVipLesson);

    /// <summary>Waits until the VIP has been cured and the player has unwrapped the VIP's present, or until the VIP leaves without being cured.</summary>
    [Until(VIPPatientCured)]
    public void SubscribeVIPGiftPopupClosed()
    {
        if (VipSystem is not { VIPinside: true })
        {
            SkipVipLesson();
            return;
        }
        // The courier's boxes raise this event too, so it only counts if the VIP is leaving or has left.
        Listen(Events.PackageCollected, static _ => GoToNextStep(), static _ => VipSystem is not { VIPinside: true });
        Listen(Events.VipNotCured, SkipVipLesson, nameof(Events.VipNotCured));
    }

    static void SkipVipLesson() => Chain.SetStep(StepTag.level_10);

    // Upgrades of the ward and the helipad: pages that follow each other -------------------------------------------------------

    [WaitsFor(CuredVipCountIsEnough)]
    public void SubscribeCuredVipCountIsEnough()
    {
        // The event may have been missed if the program ended while the player was unwrapping a VIP's present.
        if (VipSystem is { IsFirstUpgradeDue: true }) CompleteAndShowNonLinearStep(StepTag.NL_vip_upgrade_1);
        else ListenForNonLinear(Events.CuredVipCountIsEnough, CuredVipCountIsEnough);
    }

    [WaitsFor(Condition.VipUpgradeTutorial1Closed)]
    public void SubscribeVipUpgradeTutorial1Closed() => ContinueAfterPage(StepTag.NL_vip_upgrade_1, Events.VipUpgradeTutorial1Closed, StepTag.NL_vip_upgrade_2);

    /// <summary>Continues when the player has clicked on the sign or the helipad.</summary>
    [WaitsFor(Condition.VipUpgradeTutorial2Closed)]
    public void SubscribeVipUpgradeTutorial2Closed() => ContinueAfterPage(StepTag.NL_vip_upgrade_2, Events.VipUpgradeTutorial2Closed, StepTag.NL_vip_upgrade_3);

    [WaitsFor(Condition.VipUpgradeTutorial3Closed)]
    public void SubscribeVipUpgradeTutorial3Closed() => ContinueAfterPage(StepTag.NL_vip_upgrade_3, Events.VipUpgradeTutorial3Closed, StepTag.NL_vip_upgrade_4);

    /// <summary>Continues when the player has switched between the upgrades of the VIP ward and those of the helipad.</summary>
    [WaitsFor(Condition.VipUpgradeTutorial4Closed)]
    public void SubscribeVipUpgradeTutorial4Closed() => ContinueAfterPage(StepTag.NL_vip_upgrade_4, Events.VipUpgradeTutorial4Closed, StepTag.NL_vip_upgrade_5);

    void ContinueAfterPage(StepTag requiredPage, NotificationCenter.Notifier<BaseNotificationEventArgs> notifier, StepTag next,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        ListenForNonLinear(notifier, next, _ => Chain.Completion.IsDone(requiredPage), name);
}
