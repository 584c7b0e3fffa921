using Wendmoor.Maternity;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for the maternity ward: its building, its first rooms and the first mother.
public sealed partial class NotificationListener
{
    const string WaitingRoom = "WaitingRoomBlueOrchid", LabourRoom = "LabourRoomBlueOrchid";

    [WaitsFor(Condition.MaternityReadyToBeUnlocked)]
    public void SubscribeToUnlockMaternity()
    {
        var requiredLevel = ExternalRoomInfo.Of(ExternalRoomType.MaternityWard).UnlockLvl;
        if (Game.Instance.gameState().GetHospitalLevel() >= requiredLevel) ConfirmAndShowStep();
        else Listen(Events.LevelReachedAndClosed, static _ => ConfirmAndShowStep(), args => args.level >= requiredLevel);
    }

    [Until(MaternityWardClicked)] public void SubscribeMaternityWardObjectCliked() => Listen(Events.MaternityWardObjectClikedNotif, GoToNextStep);
    [Until(MaternityWardBuildEnd)] public void SubscribeMaternityWardBuildEnd() => Listen(Events.MaternityWardBuildEndNotif, GoToNextStep);

    /// <summary>
    /// Waits until the player begins to renovate the building. The step also ends if the player has everything that the renovation requires, but
    /// only looks at the building and closes its popup.
    /// </summary>
    [Until(MaternityWardRenovate)]
    public void SubscribeMaternityWardRenovate()
    {
        Ui.InGameCloud.Hide(forceHide: false);
        Listen(Events.MaternityWardRenovateNotif, GoToNextStep);
        Listen(Events.MaternityWardObjectClikedNotif, _ => StartRoutine(AdvanceWhenPopupCloses()),
            static _ => CanBuild(Chain.GetCurrentStepData().TargetMachineTag),
            name: nameof(MaternityWardClicked));

        static IEnumerator<float> AdvanceWhenPopupCloses()
        {
            do yield return Routines.Seconds(0.5f); while (Hub.FindPopup<LockedFeatureArtPopUpController>() is { IsVisible: true });
            GoToNextStep();
        }
    }

    [Until(WaitingRoomBlueOrchidAdded)] public void SubscribeWaitingRoomBlueOrchidNotification() => WaitForRoom(Events.WaitingRoomBlueOrchidAdded, WaitingRoom);
    [Until(LaborRoomBlueOrchidAdded)] public void SubscribeLaborRoomBlueOrchidNotification() => WaitForRoom(Events.LaborRoomBlueOrchidAdded, LabourRoom);
    [Until(WaitingRoomWorkingClicked)]
    public void SubscribeWaitingRoomWorkingClickedNotification() =>
        Listen(Events.WaitingRoomWorkingClickedNotif, static _ => GoToNextStep(), static args => args.obj?.Tag == WaitingRoom);

    [WaitsFor(Condition.VitaminesDeliverd)]
    public void SubscribeVitamiesDeliverdNotification()
    {
        if (Mothers.Current.All.Any(static mother => mother.HadVitamins)) ConfirmAndShowStep();
        else Listen(Events.MotherVitaminazed,
            ConfirmAndShowStep);
    }

    [Until(MotherReachedWaitingRoom)]
    public void SubscribeMotherReachedWaitingRoomNotification()
    {
        Listen(Events.MotherReachedWaitingRoomNotif, static () =>
        {
            Camera?.StopFollowing();
            GoToNextStep();
        });
        StartRoutine(FollowMother());
    }

    static IEnumerator<float> FollowMother()
    {
        const float Zoom = 8, Seconds = 1;
        MaternityPatientAI? mother;
        while ((mother = Mothers.Current.All.LastOrDefault()) is null) yield return Routines.NextFrame;
        Hub.CloseActiveHover();
        Hub.ExitAllPopUps();
        Camera?.SmoothZoom(Zoom, Seconds, BlockUser: true);
        Camera?.FollowGameObject(mother.Object);
    }
}
