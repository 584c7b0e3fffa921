namespace Wendmoor.Friendship;

/// <summary>Friends without tables, to look at the screens without playing.</summary>
static class SampleCompany
{
    static readonly (string ID, string Name, int Level)[] people =
        [("larkspur-lodge", "Larkspur Lodge", 12), ("haus-lindenblick", "Haus Lindenblick", 9), ("otters-rest", "Otter's Rest", 15), ("pebble-bay", "Pebble Bay", 21), ("thistledown", "Thistledown", 7), ("casa-limone", "Casa Limone", 31), ("willow-bend", "Willow Bend", 18)];

    public static IEnumerable<(string, Action<HospitalUIController>)> All =>
    [
        ("add-friends", static hub => hub.Popup<AddFriendsPopupController>().ShowSample("K7MWP2", [Somebody(0), Somebody(1, "me"), Somebody(2), Somebody(3), Somebody(4)])),
        ("friend-code", static hub => hub.Popup<PassFriendCodeController>().Open()),
        ("friend-found", static hub => hub.Popup<FriendAddingResultController>().Open(Somebody(2, "me", isFriend: true))),
        ("friend-unknown", static hub => hub.Popup<FriendAddingResultController>().Open(null)),
        ("friend-asks", static hub => hub.Popup<FriendManagementView>().SetRequestUI(Somebody(1, "them"), static () => { }, static () => { })),
    ];

    /// <param name="invitedBy">Null when nobody has invited anybody.</param>
    static InGameFriend Somebody(int i, string? invitedBy = null, bool isFriend = false)
    {
        var (id, name, level) = people[i];
        var friend = new InGameFriend(id);
        friend.SetSave(new PublicSaveModel { SaveID = id, Name = name, Level = level });
        if (invitedBy is not null) friend.InGameFriendData = new() { MeSaveID = "me", SaveID = id, InvitingSaveID = invitedBy, Accepted = isFriend };
        return friend;
    }
}
