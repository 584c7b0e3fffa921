namespace Wendmoor.TutorialChain;

// The maternity ward: the house, its first rooms, and the first mother.
public sealed partial class NotificationListener
{
    const string WaitingRoom = "WaitingRoomBlueOrchid", LabourRoom = "LabourRoomBlueOrchid";

    /// <summary>Waits until the player's level opens the house.</summary>
    public void SubscribeToUnlockMaternity()
    {
        var needed = ExternalRoomInfo.Of(ExternalRoomType.MaternityWard).UnlockLvl;
        if (Game.Instance.gameState().GetHospitalLevel() >= needed) ConfirmAndSet();
        else Await(Events.LevelReachedAndClosed, static _ => ConfirmAndSet(), args => args.level >= needed);
    }

    public void SubscribeMaternityWardObjectCliked() => Await(Events.MaternityWardObjectClikedNotif, Advance);
    public void SubscribeMaternityWardBuildEnd() => Await(Events.MaternityWardBuildEndNotif, Advance);

    public void SubscribeMaternityWardRenovate()
    {
        Ui.InGameCloud.Hide(false);
        Await(Events.MaternityWardRenovateNotif, Advance);
    }

    public void SubscribeWaitingRoomBlueOrchidNotification() => AwaitRoom(Events.WaitingRoomBlueOrchidAdded, WaitingRoom);
    public void SubscribeLaborRoomBlueOrchidNotification() => AwaitRoom(Events.LaborRoomBlueOrchidAdded, LabourRoom);
    public void SubscribeWaitingRoomWorkingClickedNotification() =>
        Await(Events.WaitingRoomWorkingClickedNotif, static _ => Advance(), static args => args.obj?.Tag == WaitingRoom);
    public void SubscribeVitamiesDeliverdNotification() => Await(Events.MotherVitaminazed, ConfirmAndSet);

    public void SubscribeMotherReachedWaitingRoomNotification() => Await(Events.MotherReachedWaitingRoomNotif, static () =>
    {
        Camera?.StopFollowing();
        Advance();
        Ui.InGameCloud.Hide(false);
    });
}
