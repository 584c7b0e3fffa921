using Wendmoor.Friendship;
using Wendmoor.Platform.Services;

namespace Wendmoor.Tests.Friends;

/// <summary>Tests of the cards of other players and their buttons.</summary>
public sealed class FriendCardTests : FullGameTest
{
    static InGameFriendsProvider Friends => AllFeatures.Get<FriendsAndGifts>().Friends;

    void RunGameAtLevel12(Action action) => RunGame(action, new TestClock(), static () =>
    {
        var record = SaveLoadController.GenerateDefaultSave();
        record.Level = 12;
        return record;
    });

    static void ClickButton(string button)
    {
        ((Button)Engine.Current.Ui.Find(button)!).Click();
        Step(40);
    }

    [Fact]
    public void Invitations_can_be_sent_taken_back_and_accepted() => RunGameAtLevel12(static () =>
    {
        WaitUntil(static () => Friends.GetPendingInvitationsSendByOthers().Count > 0);
        UIController.get.Popup<AddFriendsPopupController>().Open();
        Step(30);
        var proposals = (RowList<IFollower>)Engine.Current.Ui.Find("Proposals/List")!;
        WaitUntil(() => proposals.Items.Count > 0);
        Step(1);
        ClickButton("Own code/Copy");
        Assert.Contains(GameState.Get().PersonalFriendCode!, Clipboard.Current.Text);
        var invitedID = proposals.Items[0].GetSaveID();
        ClickButton($"Proposals/{invitedID}/Accept");
        Assert.Equal(invitedID, Assert.Single(Friends.GetPendingInvitationsSendByMe()).GetSaveID());

        UIController.get.Popup<AddFriendsPopupController>().Exit();
        UIController.get.Popup<MailboxPopupController>().Open();
        Step(30);
        ClickButton("Outbox tab");
        for (var tap = 0; tap < 2; tap++) ClickButton($"Sent/{invitedID}/Reject");
        Assert.Empty(Friends.GetPendingInvitationsSendByMe());
        Assert.Equal("!", ((PopupBookmark)Engine.Current.Ui.Find("Inbox tab")!).Badge.Text);
        ClickButton("Inbox tab");
        var inviterID = Friends.GetPendingInvitationsSendByOthers()[0].GetSaveID();
        ClickButton($"Received/{inviterID}/Accept");
        Assert.Equal(inviterID, Assert.Single(Friends.GetInGameFriends()).GetSaveID());
    });

    [Fact]
    public void The_drawer_shows_who_needs_what_and_how_many_presents_are_left() => RunGameAtLevel12(static () =>
    {
        FriendsDataZipper.InGameFriends = static () => [new BaseFollower("anna") { HasPlantationHelpRequest = true }, new BaseFollower("bert")];
        FriendsDataZipper.ZipFbInGameFriends();
        AllFeatures.Get<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        Assert.Equal("5", ((Badge)Engine.Current.Ui.Find("Gifts to send/Count")!).Text);
        ClickButton("FriendsDrawer/HelpRequests tab");
        var list = (RowList<IFollower>)Engine.Current.Ui.Find("HelpRequests page/List")!;
        Assert.Equal(["anna"], list.Items.Select(static friend => friend.GetSaveID()));
        Assert.True(Engine.Current.Ui.Find("HelpRequests page/anna/Help 1") is Icon { Active: true } badge && badge.Art == Art.Icons.Tree);
        // The friends are read again while the list is open.
        FriendsDataZipper.InGameFriends = static () => [new BaseFollower("anna"), new BaseFollower("bert") { HasPlantationHelpRequest = true }];
        FriendsDataZipper.ZipFbInGameFriends();
        Assert.Equal(["bert"], list.Items.Select(static friend => friend.GetSaveID()));
    });
}
