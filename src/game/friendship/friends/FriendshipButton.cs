using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>
/// A button that shows the player's relationship to somebody and changes it. It is on the cards of people who have invited the player and, on a
/// visit, beside the host's name.
/// </summary>
sealed class FriendshipButton
{
    readonly InGameFriendsProvider friends;
    readonly Button button;
    readonly bool onlyAnswers;
    bool isAsking;

    /// <param name="onlyAnswers">Whether the button only appears for people whose invitation the player hasn't answered yet.</param>
    public FriendshipButton(Button button, InGameFriendsProvider friends, bool onlyAnswers)
    {
        (this.button, this.friends, this.onlyAnswers) = (button, friends, onlyAnswers);
        button.Clicked = Change;
        friends.OnInGameFriendsChange += Refresh;
        Refresh();
    }

    /// <summary>The save id of the person whom the button is about, or null if there is nobody.</summary>
    public string? Of
    {
        get;
        set
        {
            (field, isAsking) = (value, false);
            Refresh();
        }
    }

    InGameFriend? Current => friends.GetFriendById(Of);

    void Refresh()
    {
        if (button.IsDestroyed) return;
        var row = Current?.InGameFriendData;
        button.Active = Of is not (null or VisitingController.Wise) && !IsAtFacebook(Of) && (!onlyAnswers || row is not null && row.CanIAccept());
        (button.IsOff, button.Icon) = (isAsking, row switch
        {
            null => FriendsIcons.Add,
            { Accepted: true } => FriendsIcons.AreFriends,
            _ => row.AmIInviting() ? FriendsIcons.Invited : FriendsIcons.Invites,
        });
    }

    // A friendship from Facebook can only be ended on Facebook.
    static bool IsAtFacebook(string id) => FriendsDataZipper.CheckIfPresent(id) && FriendsDataZipper.GetFriend(id).GetFrame() is AvatarFrame.Facebook;

    void Change()
    {
        var (popup, row) = (UIController.get.Popup<FriendManagementView>(), Current?.InGameFriendData);
        popup.Stands = () => Current?.InGameFriendData == row;
        switch (Current)
        {
            case null: Ask(() => friends.SendInvitation(Of!), "SOCIAL_REQUEST_SENT"); break;
            case { InGameFriendData.Accepted: true } friend: popup.SetUnfriendUI(friend, () => End(friend, null)); break;
            case var friend when friend.InGameFriendData!.AmIInviting(): popup.SetRevokeUI(friend, () => End(friend, "SOCIAL_MAILBOX_REQUEST_CANCELED")); break;
            case var friend:
                popup.SetRequestUI(friend, () => Ask(() => friends.AcceptInvite(friend), "SOCIAL_REQUEST_ACCEPTED"),
                    () => End(friend, "SOCIAL_REQUEST_DENIED")); break;
        }
    }

    void End(InGameFriend friend, string? done) => Ask(() => friends.EndFriendshipRelation(friend), done);

    async void Ask(Func<Task> request, string? done)
    {
        if (isAsking) return;
        var asked = Of;
        isAsking = true;
        Refresh();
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
        if (asked != Of) return;
        isAsking = false;
        Refresh();
    }

    public static void AddTo(HospitalUIController hub, InGameFriendsProvider friends)
    {
        var button = new FriendshipButton(AllFeatures.Of<Friends>().HostBar.AddButton("Friendship", Theme.White, FriendsIcons.Add, static () => { }),
            friends, onlyAnswers: false);
        hub.VisitChanged += visit => button.Of = visit?.UserID;
    }

    public static Action<IFollower> AddTo(FriendCardUI card, InGameFriendsProvider friends)
    {
        var button = new FriendshipButton(new Button("Answer", card, Theme.Blue) { IsRound = true }.Centre(At.Top, 44, 44, -40, 84),
            friends, onlyAnswers: true);
        return person => button.Of = person.GetSaveID();
    }
}
