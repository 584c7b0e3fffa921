using Wendmoor.Maternity;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for the maternity ward: its building, its first rooms and the first mother.
public sealed partial class NotificationListener
{
    const string WaitingRoom = "WaitingRoomBlueOrchid", LabourRoom = "LabourRoomBlueOrchid";

    /// <summary>Waits until the player has reached the level that the building requires.</summary>
    [WaitsFor(Condition.MaternityReadyToBeUnlocked)]
    public void SubscribeToUnlockMaternity()
    {
        var needed = ExternalRoomInfo.Of(ExternalRoomType.MaternityWard).UnlockLvl;
        if (Game.Instance.gameState().GetHospitalLevel() >= needed) ConfirmAndSet();
        else Await(Events.LevelReachedAndClosed, static _ => ConfirmAndSet(), args => args.level >= needed);
    }

    [Until(MaternityWardClicked)] public void SubscribeMaternityWardObjectCliked() => Await(Events.MaternityWardObjectClikedNotif, Advance);
    [Until(MaternityWardBuildEnd)] public void SubscribeMaternityWardBuildEnd() => Await(Events.MaternityWardBuildEndNotif, Advance);

    /// <summary>
    /// Waits until the player begins to renovate the building. The step also ends if the player has everything that the renovation requires, but
    /// only looks at the building and closes its popup.
    /// </summary>
    [Until(MaternityWardRenovate)]
    public void SubscribeMaternityWardRenovate()
    {
        Ui.InGameCloud.Hide(false);
        Await(Events.MaternityWardRenovateNotif, Advance);
        Await(Events.MaternityWardObjectClikedNotif, _ => Run(AdvanceAfterLook()), static _ => HasAllFor(Chain.GetCurrentStepData().TargetMachineTag),
            name: nameof(MaternityWardClicked));

        static IEnumerator<float> AdvanceAfterLook()
        {
            do yield return Routines.Seconds(0.5f); while (Hub.KnownPopup<LockedFeatureArtPopUpController>() is { IsVisible: true });
            Advance();
        }
    }

    [Until(WaitingRoomBlueOrchidAdded)] public void SubscribeWaitingRoomBlueOrchidNotification() => AwaitRoom(Events.WaitingRoomBlueOrchidAdded, WaitingRoom);
    [Until(LaborRoomBlueOrchidAdded)] public void SubscribeLaborRoomBlueOrchidNotification() => AwaitRoom(Events.LaborRoomBlueOrchidAdded, LabourRoom);
    [Until(WaitingRoomWorkingClicked)]
    public void SubscribeWaitingRoomWorkingClickedNotification() =>
        Await(Events.WaitingRoomWorkingClickedNotif, static _ => Advance(), static args => args.obj?.Tag == WaitingRoom);

    [WaitsFor(Condition.VitaminesDeliverd)]
    public void SubscribeVitamiesDeliverdNotification()
    {
        if (Mothers.Here.All.Any(static mother => mother.HadVitamins)) ConfirmAndSet(); else Await(Events.MotherVitaminazed, ConfirmAndSet);
    }

    [Until(MotherReachedWaitingRoom)]
    public void SubscribeMotherReachedWaitingRoomNotification()
    {
        Await(Events.MotherReachedWaitingRoomNotif, static () =>
        {
            Camera?.StopFollowing();
            Advance();
        });
        Run(FollowMother());
    }

    /// <summary>Follows a mother with the camera.</summary>
    static IEnumerator<float> FollowMother()
    {
        const float Zoom = 8, Turns = 1;
        MaternityPatientAI? mother;
        while ((mother = Mothers.Here.All.LastOrDefault()) is null) yield return Routines.NextFrame;
        Hub.CloseActiveHover();
        Hub.ExitAllPopUps(false);
        Camera?.SmoothZoom(Zoom, Turns, true);
        Camera?.FollowGameObject(mother.Object);
    }
}
