using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>The button beside a host's name: shows how the player stands to them, and changes it.</summary>
sealed class HostBarFriendshipController
{
    readonly InGameFriendsProvider friends;
    readonly Button button;
    string? host;
    bool isAsking;

    InGameFriend? Current => friends.GetFriendById(host);

    HostBarFriendshipController(HospitalUIController hub, InGameFriendsProvider friends)
    {
        this.friends = friends;
        button = AllFeatures.Of<Friends>().HostBar.AddButton("Friendship", Theme.White, FriendsIcons.Add, Change);
        hub.VisitChanged += visit =>
        {
            (host, isAsking) = (visit?.UserID, false);
            ChangeFriendButtonStatus();
        };
        friends.OnInGameFriendsChange += ChangeFriendButtonStatus;
    }

    public static void AddTo(HospitalUIController hub, InGameFriendsProvider friends) => _ = new HostBarFriendshipController(hub, friends);

    void ChangeFriendButtonStatus()
    {
        button.Active = host is not (null or VisitingController.Wise);
        (button.IsOff, button.Icon) = (isAsking, Current?.InGameFriendData switch
        {
            null => FriendsIcons.Add,
            { Accepted: true } => FriendsIcons.AreFriends,
            var row => row.AmIInviting() ? FriendsIcons.Invited : FriendsIcons.Invites,
        });
    }

    void Change()
    {
        var popup = UIController.get.Popup<FriendManagementView>();
        switch (Current)
        {
            case null: Ask(() => friends.SendInvitation(host!), "SOCIAL_REQUEST_SENT"); break;
            case { InGameFriendData.Accepted: true } friend: popup.SetUnfriendUI(friend, () => End(friend, null)); break;
            case var friend when friend.InGameFriendData!.AmIInviting(): popup.SetRevokeUI(friend, () => End(friend, "SOCIAL_MAILBOX_REQUEST_CANCELED")); break;
            case var friend: popup.SetRequestUI(friend, () => Ask(() => friends.AcceptInvite(friend), "SOCIAL_REQUEST_ACCEPTED"), () => End(friend, "SOCIAL_REQUEST_DENIED")); break;
        }
    }

    void End(InGameFriend friend, string? done) => Ask(() => friends.EndFriendshipRelation(friend), done);

    async void Ask(Func<Task> request, string? done)
    {
        if (isAsking) return;
        var asked = host;
        isAsking = true;
        ChangeFriendButtonStatus();
        try
        {
            await request();
            if (done is not null) BaseGameState.Display.Say(Texts.Get(done));
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Friend failure {failure.GetBaseException().Message}");
            BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
        }
        if (asked != host || button.IsDestroyed) return;
        isAsking = false;
        ChangeFriendButtonStatus();
    }
}
