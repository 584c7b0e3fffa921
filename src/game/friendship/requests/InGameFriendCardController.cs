namespace Wendmoor.Friendship;

/// <summary>
/// The card of somebody who could become a friend. Below it are buttons for inviting this person, or for answering or withdrawing an invitation.
/// While a request is being sent, the buttons are hidden.
/// </summary>
public abstract class InGameFriendCardController : BaseFriendCardController
{
    const float ButtonSize = 50, ButtonSpace = ButtonSize + 8;

    /// <summary>The height that a list of these cards needs.</summary>
    public const float Height = FriendCardUI.Height + ButtonSpace + 12;

    Button acceptButton = null!, rejectButton = null!;
    Panel waitingPanel = null!;
    Label waitingText = null!;

    protected static InGameFriendsProvider Friends => AllFeatures.Get<FriendsAndGifts>().Friends;
    protected InGameFriend Friend => (InGameFriend)person!;

    protected virtual IconArt AcceptIcon => Symbols.Check;

    protected override void Build()
    {
        friendUI.Offset = friendUI.Offset with { Y = -ButtonSpace / 2 };
        var buttonRow = new Element("Answers", friendUI) { Layout = Layout.Row(8, along: Align.Centre) }.FillWidthAtBottom(ButtonSize, ButtonSpace);
        waitingPanel = new Panel("Waiting", buttonRow, Theme.Counter) { BlocksPointer = false }.Sized(0, 32, 1);
        waitingText = new Label("Text", waitingPanel, Theme.SmallText).Fill(4, 0, 4, 0);
        rejectButton = new Button("Reject", buttonRow, Theme.Red) { IsRound = true, Icon = Symbols.Cross }.Sized(ButtonSize, ButtonSize);
        acceptButton = new Button("Accept", buttonRow, Theme.Green) { IsRound = true, Icon = AcceptIcon }.Sized(ButtonSize, ButtonSize);
    }

    /// <summary>Sets what the buttons do. A button without an action is hidden.</summary>
    protected void SetButtons(Action? onAccept, Action? onReject, string? waitingTextKey = null)
    {
        acceptButton.Active = onAccept is not null;
        acceptButton.Clicked = onAccept;
        rejectButton.Active = onReject is not null;
        rejectButton.Clicked = onReject;
        waitingPanel.Active = waitingTextKey is not null;
        if (waitingTextKey is not null) waitingText.WithTextKey(waitingTextKey);
    }

    /// <summary>Sends a request to the cloud tables. If it fails, the buttons appear again.</summary>
    protected async void SendRequest(Func<InGameFriend, Task> request, string? messageKey = null)
    {
        var friend = Friend;
        SetButtons(onAccept: null, onReject: null, "SOCIAL_ONE_MOMENT");
        try
        {
            await request(friend);
            if (messageKey is not null) BaseGameState.Display.ShowMessage(Texts.Get(messageKey));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Friend failure {exception.GetBaseException().Message}");
            BaseGameState.Display.ShowMessage(Texts.Get("FRIENDS/NOT_SENT"));
            if (!IsDestroyed && person == friend) AddAdditionalBehaviours(friend);
        }
    }

    /// <summary>Runs an action after a second tap. The first tap only asks the player to tap again.</summary>
    protected void RunOnSecondTap(string messageKey, Action action)
    {
        if (DoubleClicker.DoubleClick(friendUI, Texts.Get("SOCIAL_MAILBOX_REQUEST_CANCEL_CONFIRM"), Texts.Get(messageKey))) action();
    }

    protected override void OnVisiting() => UIController.get.ExitAllPopUps();
}

/// <summary>The card of somebody who has invited the player.</summary>
public sealed class InGameFriendInCardController : InGameFriendCardController
{
    protected override void AddAdditionalBehaviours(IFollower person) => SetButtons(
        () => SendRequest(Friends.AcceptInvite, "SOCIAL_REQUEST_ACCEPTED"),
        () => RunOnSecondTap("SOCIAL_REQUEST_DENIED", () => SendRequest(Friends.EndFriendshipRelation)));
}

/// <summary>The card of somebody whom the player has invited.</summary>
public sealed class InGameFriendOutCardController : InGameFriendCardController
{
    protected override void AddAdditionalBehaviours(IFollower person) => SetButtons(
        onAccept: null, () => RunOnSecondTap("SOCIAL_MAILBOX_REQUEST_CANCELED", () => SendRequest(Friends.EndFriendshipRelation)), "SOCIAL_NO_ANSWER");
}

/// <summary>The card of a suggested player, whom the player can invite.</summary>
public sealed class InGameFriendRandomCardController : InGameFriendCardController
{
    protected override IconArt AcceptIcon => Symbols.Plus;

    protected override void AddAdditionalBehaviours(IFollower person)
    {
        if (Friend.InGameFriendData is null)
            SetButtons(() => SendRequest(static friend => Friends.SendInvitation(friend.GetSaveID()!), "SOCIAL_REQUEST_SENT"), onReject: null);
        else SetButtons(onAccept: null, onReject: null, "SOCIAL_WAITING");
    }
}
