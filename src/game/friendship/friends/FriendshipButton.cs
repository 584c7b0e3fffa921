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
    readonly bool onlyForInvitations;
    bool isSendingRequest;

    /// <param name="onlyForInvitations">Whether the button only appears for people whose invitation the player hasn't answered yet.</param>
    public FriendshipButton(Button button, InGameFriendsProvider friends, bool onlyForInvitations)
    {
        this.button = button;
        this.friends = friends;
        this.onlyForInvitations = onlyForInvitations;
        button.Clicked = OnClicked;
        friends.OnInGameFriendsChange += Refresh;
        Refresh();
    }

    /// <summary>The save id of the person whom the button is about, or null if there is nobody.</summary>
    public string? SaveID
    {
        get;
        set
        {
            field = value;
            isSendingRequest = false;
            Refresh();
        }
    }

    InGameFriend? Friend => friends.GetFriendById(SaveID);

    void Refresh()
    {
        if (button.IsDestroyed) return;
        var row = Friend?.InGameFriendData;
        button.Active = SaveID is not (null or VisitingController.WiseSaveID) && !IsFacebookFriend(SaveID)
            && (!onlyForInvitations || row is not null && row.CanIAccept());
        button.IsDisabled = isSendingRequest;
        button.Icon = row switch
        {
            null => FriendsIcons.AddFriend,
            { Accepted: true } => FriendsIcons.AreFriends,
            _ => row.AmIInviting() ? FriendsIcons.InvitationSent : FriendsIcons.InvitationReceived,
        };
    }

    // A friendship from Facebook can only be ended on Facebook.
    static bool IsFacebookFriend(string id) => FriendsDataZipper.CheckIfPresent(id) && FriendsDataZipper.GetFriend(id).GetFrame() is AvatarFrame.Facebook;

    void OnClicked()
    {
        var popup = UIController.get.Popup<FriendManagementView>();
        var row = Friend?.InGameFriendData;
        popup.IsValid = () => Friend?.InGameFriendData == row;
        switch (Friend)
        {
            case null: SendRequest(() => friends.SendInvitation(SaveID!), "SOCIAL_REQUEST_SENT"); break;
            case { InGameFriendData.Accepted: true } friend: popup.SetUnfriendUI(friend, () => EndRelation(friend, messageKey: null)); break;
            case var friend when friend.InGameFriendData!.AmIInviting(): popup.SetRevokeUI(friend, () => EndRelation(friend, "SOCIAL_MAILBOX_REQUEST_CANCELED")); break;
            case var friend:
                popup.SetRequestUI(friend, () => SendRequest(() => friends.AcceptInvite(friend), "SOCIAL_REQUEST_ACCEPTED"),
                    () => EndRelation(friend, "SOCIAL_REQUEST_DENIED")); break;
        }
    }

    void EndRelation(InGameFriend friend, string? messageKey) => SendRequest(() => friends.EndFriendshipRelation(friend), messageKey);

    async void SendRequest(Func<Task> request, string? messageKey)
    {
        if (isSendingRequest) return;
        var requestedID = SaveID;
        isSendingRequest = true;
        Refresh();
        try
        {
            await request();
            if (messageKey is not null) BaseGameState.Display.ShowMessage(Texts.Get(messageKey));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Friend failure {exception.GetBaseException().Message}");
            BaseGameState.Display.ShowMessage(Texts.Get("FRIENDS/NOT_SENT"));
        }
        if (requestedID != SaveID) return;
        isSendingRequest = false;
        Refresh();
    }

    public static void AddTo(HospitalUIController hub, InGameFriendsProvider friends)
    {
        var button = new FriendshipButton(AllFeatures.Get<Friends>().HostBar.AddButton("Friendship", Theme.White, FriendsIcons.AddFriend, static () => { }),
            friends, onlyForInvitations: false);
        hub.VisitChanged += visit => button.SaveID = visit?.UserID;
    }

    public static Action<IFollower> AddTo(FriendCardUI card, InGameFriendsProvider friends)
    {
        var button = new FriendshipButton(new Button("Answer", card, Theme.Blue) { IsRound = true }.Centre(Anchor.Top, 44, 44, -40, 84),
            friends, onlyForInvitations: true);
        return person => button.SaveID = person.GetSaveID();
    }
}
