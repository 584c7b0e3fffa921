namespace Wendmoor.Friendship;

/// <summary>Sample friends for developers who want to look at the screens without playing.</summary>
static class SampleFriends
{
    static readonly (string ID, string Name, int Level)[] people =
        [("larkspur-lodge", "Larkspur Lodge", 12), ("haus-lindenblick", "Haus Lindenblick", 9), ("otters-rest", "Otter's Rest", 15),
            ("pebble-bay", "Pebble Bay", 21), ("thistledown", "Thistledown", 7), ("casa-limone", "Casa Limone", 31), ("willow-bend", "Willow Bend", 18)];

    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("add-friends", static hub => hub.Popup<AddFriendsPopupController>()
            .ShowSample("K7MWP2", [CreateFriend(0), CreateFriend(1, "me"), CreateFriend(2), CreateFriend(3), CreateFriend(4)])),
        ("mailbox", static hub => hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Gifts,
            [(FriendsDataZipper.GetDrWise(), false), (CreateFriend(0, "me", isFriend: true), false), (CreateFriend(2, "me", isFriend: true), true)], [])),
        ("mailbox-full", static hub => hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Gifts,
            [.. Enumerable.Range(0, 5).Select(static i => ((IFollower)CreateFriend(i, "me", isFriend: true), false))], [])),
        ("mailbox-requests", static hub =>
            hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Inbox, [], [CreateFriend(1, "them"), CreateFriend(4, "them")])),
        ("mailbox-sent", static hub =>
            hub.Popup<MailboxPopupController>().ShowSample(MailboxPopupController.Tab.Outbox, [], [CreateFriend(3, "me"), CreateFriend(5, "me")])),
        ("mailbox-opened", static hub =>
            hub.Popup<UnboxingPoUpController>().ShowSample(new("", "Box(pinkBox)", CreatePrizes()), 4)),
        ("friend-code", static hub => hub.Popup<PassFriendCodeController>().Open()),
        ("friend-found", static hub => hub.Popup<FriendAddingResultController>().Open(CreateFriend(2, "me", isFriend: true))),
        ("friend-unknown", static hub => hub.Popup<FriendAddingResultController>().Open(null)),
        ("friend-asks", static hub => hub.Popup<FriendManagementView>().SetRequestUI(CreateFriend(1, "them"), static () => { }, static () => { })),
    ];

    /// <param name="invitedBy">Who sent the invitation, or null if there is none.</param>
    static InGameFriend CreateFriend(int i, string? invitedBy = null, bool isFriend = false)
    {
        var (id, name, level) = people[i];
        var friend = new InGameFriend(id);
        friend.SetSave(new PublicSaveModel { SaveID = id, Name = name, Level = level });
        if (invitedBy is not null) friend.InGameFriendData = new() { MeSaveID = "me", SaveID = id, InvitingSaveID = invitedBy, Accepted = isFriend };
        return friend;
    }

    static List<Prize> CreatePrizes()
    {
        var generator = new GiftRewardGenerator(GiftRewardGeneratorData.Read());
        return [.. Enumerable.Range(0, 5).Select(i => new Prize(generator.GenerateReward().Good, people[i].Name, CreateFriend(i).Avatar))];
    }
}
