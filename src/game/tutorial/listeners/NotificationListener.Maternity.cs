using Wendmoor.Maternity;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// The maternity ward: the building, its first rooms, and the first mother.
public sealed partial class NotificationListener
{
    const string WaitingRoom = "WaitingRoomBlueOrchid", LabourRoom = "LabourRoomBlueOrchid";

    /// <summary>Waits until the player has the level for the building.</summary>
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
    /// Waits for the renovation. Players who have everything for it and have looked at the building, but keep their tools for something else,
    /// aren't led there again.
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

    /// <summary>Keeps the mother in view from the street to her bed.</summary>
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
