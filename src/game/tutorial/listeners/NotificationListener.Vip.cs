using Wendmoor.Vip;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// The helicopter, and who comes with it.
public sealed partial class NotificationListener
{
    static VIPSystemManager? VipSystem => Map.Building<VipRoom>()?.VIPSystem;
    static VIPPersonController? Guest => VipSystem?.currentVip;

    [Until(VIPTeaseMedicopter)] public void SubscribeVIPTeaseMedicopterNotification() => Await(Events.VIPTeaseMedicopter, Advance);
    [WaitsFor(MedicopterTookOff)] public void SubscribeMedicopterTookOffNotification() => Await(Events.MedicopterTookOff, ConfirmAndSet);
    [WaitsFor(VIPLeoReachedPosition)]
    public void SubscribeCharacterReachedDestinationNotification() => Await(Events.CharacterReachedDestination, ConfirmAndSet);

    [WaitsFor(VIPMedicopterStarted)]
    public void SubscribeVIPMedicopterStartedNotification()
    {
        if (Chain.GetCurrentStepData().ForceClosePopups) Hub.ExitAllPopUps(true);
        Await(Events.VIPMedicopterStarted, ConfirmAndSet);
        Run(SeeGuest());
    }

    /// <summary>Who has set off while nobody played comes unannounced.</summary>
    IEnumerator<float> SeeGuest()
    {
        while (Guest is null && !Chain.ConditionFulified) yield return Routines.Seconds(1);
        if (Chain.ConditionFulified) yield break;
        Forget(nameof(SubscribeVIPMedicopterStartedNotification));
        ConfirmAndSet();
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

    /// <summary>Without a guest the step waits for the next one.</summary>
    [WaitsFor(VIPReachedBed)]
    public void SubscribeVIPReachedBedNotification()
    {
        if (Guest is { isSettled: true, goHome: false }) Reach();
        else Await(Events.VIPReachedBed, Reach);

        static void Reach()
        {
            ConfirmAndSet();
            Camera?.StopFollowing();
            PointAt(Guest?.Object, isPatient: true);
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

    /// <summary>Who has gone on a visit meanwhile sees no end of it.</summary>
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
    [Until(VipSpeedupPopupClosed)] public void SubscribeVipSpeedupPopupClosed() => AwaitOrSkip(Events.VipSpeedupPopupClosed);

    /// <summary>The guest leaves, so that there is a next one to call.</summary>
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
    }

    public void SubscribeSkipVipSpeedupTutorial() => Await(Events.SkipVipSpeedupTutorial, static () => Chain.SetStep(StepTag.level_10));

    /// <summary>The card of the guest stays open until the present has been seen.</summary>
    public void SubscribeVIPGiftPopupClosed()
    {
        if (Guest is null) Chain.SetStep(StepTag.level_10); else Await(Events.PackageCollected, Advance);
    }

    // How ward and helipad get better: pages that come one after the other -----------------------------------------------------

    [WaitsFor(CuredVipCountIsEnough)] public void SubscribeCuredVipCountIsEnough() => AwaitAnytime(Events.CuredVipCountIsEnough, CuredVipCountIsEnough);
    public void SubscribeVipUpgradeTutorial1Closed() => AwaitAnytime(Events.VipUpgradeTutorial1Closed, StepTag.NL_vip_upgrade_2);
    public void SubscribeVipUpgradeTutorial2Closed() => AwaitAnytime(Events.VipUpgradeTutorial2Closed, StepTag.NL_vip_upgrade_3);
    public void SubscribeVipUpgradeTutorial3Closed() => AwaitAnytime(Events.VipUpgradeTutorial3Closed, StepTag.NL_vip_upgrade_4);
    public void SubscribeVipUpgradeTutorial4Closed() => AwaitAnytime(Events.VipUpgradeTutorial4Closed, StepTag.NL_vip_upgrade_5);
}
