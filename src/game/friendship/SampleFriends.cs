namespace Wendmoor.Friendship;

/// <summary>Shows the screens for friends and presents in the developers' gallery, with made-up players.</summary>
static class SampleFriends
{
    static readonly (string ID, string Name, int Level)[] samplePlayers =
        [("larkspur-lodge", "Larkspur Lodge", 12), ("haus-lindenblick", "Haus Lindenblick", 9), ("otters-rest", "Otter's Rest", 15),
            ("pebble-bay", "Pebble Bay", 21), ("thistledown", "Thistledown", 7), ("casa-limone", "Casa Limone", 31), ("willow-bend", "Willow Bend", 18)];

    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("add-friends", static hub => hub.Popup<AddFriendsPopupController>()
            .ShowSample("K7MWP2", [CreateFriend(0), CreateFriend(1, invitedBy: "me"), CreateFriend(2), CreateFriend(3), CreateFriend(4)])),
        ("mailbox", static hub => hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Gifts,
            [(FriendsDataZipper.GetDrWise(), IsThanks: false), (CreateFriend(0, invitedBy: "me", isFriend: true), IsThanks: false),
                (CreateFriend(2, invitedBy: "me", isFriend: true), IsThanks: true)], requests: [])),
        ("mailbox-full", static hub => hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Gifts,
            [.. Enumerable.Range(0, 5).Select(static i => ((IFollower)CreateFriend(i, invitedBy: "me", isFriend: true), IsThanks: false))], requests: [])),
        ("mailbox-requests", static hub =>
            hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Inbox, givers: [],
                [CreateFriend(1, invitedBy: "them"), CreateFriend(4, invitedBy: "them")])),
        ("mailbox-sent", static hub =>
            hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Outbox, givers: [],
                [CreateFriend(3, invitedBy: "me"), CreateFriend(5, invitedBy: "me")])),
        ("mailbox-opened", static hub =>
            hub.Popup<UnboxingPoUpController>().ShowSample(new(Title: "", "Box(pinkBox)", CreatePrizes()), secondsSinceClick: 4)),
        ("friend-code", static hub => hub.Popup<PassFriendCodeController>().Open()),
        ("friend-found", static hub => hub.Popup<FriendAddingResultController>().Open(CreateFriend(2, invitedBy: "me", isFriend: true))),
        ("friend-unknown", static hub => hub.Popup<FriendAddingResultController>().Open(friend: null)),
        ("friend-asks", static hub => hub.Popup<FriendManagementView>()
            .SetRequestUI(CreateFriend(1, invitedBy: "them"), onAccept: static () => { }, onReject: static () => { })),
    ];

    /// <param name="invitedBy">Who sent the invitation, or null if there is none.</param>
    static InGameFriend CreateFriend(int playerIndex, string? invitedBy = null, bool isFriend = false)
    {
        var (id, name, level) = samplePlayers[playerIndex];
        var friend = new InGameFriend(id);
        friend.SetSave(new PublicSaveModel { SaveID = id, Name = name, Level = level });
        if (invitedBy is not null) friend.InGameFriendData = new() { MeSaveID = "me", SaveID = id, InvitingSaveID = invitedBy, Accepted = isFriend };
        return friend;
    }

    static List<Prize> CreatePrizes()
    {
        var generator = new GiftRewardGenerator(GiftRewardGeneratorData.Read());
        return [.. Enumerable.Range(0, 5).Select(i => new Prize(generator.GenerateReward().Item, samplePlayers[i].Name, CreateFriend(i).Avatar))];
    }
}
