namespace Wendmoor.Friendship;

/// <summary>
/// The card of somebody who could become a friend. Below it are buttons for inviting this person, or for answering or withdrawing an invitation.
/// While a request is being sent, the buttons are hidden.
/// </summary>
public abstract class InGameFriendCardController : BaseFriendCardController
{
    const float ButtonSize = 50, Room = ButtonSize + 8;

    /// <summary>The height that a list of these cards needs.</summary>
    public const float Height = FriendCardUI.Height + Room + 12;

    Button accept = null!, reject = null!;
    Panel waiting = null!;
    Label waitingText = null!;

    protected static InGameFriendsProvider Friends => AllFeatures.Of<FriendsAndGifts>().Friends;
    protected InGameFriend Friend => (InGameFriend)person!;

    protected virtual IconArt AcceptIcon => Signs.Check;

    protected override void Build()
    {
        friendUI.Offset = friendUI.Offset with { Y = -Room / 2 };
        var below = new Element("Answers", friendUI) { Layout = Layout.Row(8, along: Align.Centre) }.Strip(1, ButtonSize, Room);
        waiting = new Panel("Waiting", below, Theme.Counter) { BlocksPointer = false }.Sized(0, 32, 1);
        waitingText = new Label("Text", waiting, Theme.Small).Fill(4, 0, 4, 0);
        reject = new Button("Reject", below, Theme.Red) { IsRound = true, Icon = Signs.Cross }.Sized(ButtonSize, ButtonSize);
        accept = new Button("Accept", below, Theme.Green) { IsRound = true, Icon = AcceptIcon }.Sized(ButtonSize, ButtonSize);
    }

    /// <summary>Sets what the buttons do. A button without an action is hidden.</summary>
    protected void Offer(Action? accepts, Action? rejects, string? waits = null)
    {
        (accept.Active, accept.Clicked, reject.Active, reject.Clicked) = (accepts is not null, accepts, rejects is not null, rejects);
        waiting.Active = waits is not null;
        if (waits is not null) waitingText.Says(waits);
    }

    /// <summary>Sends a request to the cloud tables. If it fails, the buttons appear again.</summary>
    protected async void Ask(Func<InGameFriend, Task> request, string? done = null)
    {
        var asked = Friend;
        Offer(null, null, "SOCIAL_ONE_MOMENT");
        try
        {
            await request(asked);
            if (done is not null) BaseGameState.Display.Say(Texts.Get(done));
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Friend failure {failure.GetBaseException().Message}");
            BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
            if (!IsDestroyed && person == asked) AddAdditionalBehaviours(asked);
        }
    }

    /// <summary>Runs an action after a second tap. The first tap only asks the player to tap again.</summary>
    protected void Twice(string done, Action action)
    {
        if (DoubleClicker.DoubleClick(friendUI, Texts.Get("SOCIAL_MAILBOX_REQUEST_CANCEL_CONFIRM"), Texts.Get(done))) action();
    }

    protected override void OnVisiting() => UIController.get.ExitAllPopUps();
}

/// <summary>The card of somebody who has invited the player.</summary>
public sealed class InGameFriendInCardController : InGameFriendCardController
{
    protected override void AddAdditionalBehaviours(IFollower person) => Offer(
        () => Ask(Friends.AcceptInvite, "SOCIAL_REQUEST_ACCEPTED"),
        () => Twice("SOCIAL_REQUEST_DENIED", () => Ask(Friends.EndFriendshipRelation)));
}

/// <summary>The card of somebody whom the player has invited.</summary>
public sealed class InGameFriendOutCardController : InGameFriendCardController
{
    protected override void AddAdditionalBehaviours(IFollower person) => Offer(
        null, () => Twice("SOCIAL_MAILBOX_REQUEST_CANCELED", () => Ask(Friends.EndFriendshipRelation)), "SOCIAL_NO_ANSWER");
}

/// <summary>The card of a suggested player, whom the player can invite.</summary>
public sealed class InGameFriendRandomCardController : InGameFriendCardController
{
    protected override IconArt AcceptIcon => Signs.Plus;

    protected override void AddAdditionalBehaviours(IFollower person)
    {
        if (Friend.InGameFriendData is null) Offer(() => Ask(static friend => Friends.SendInvitation(friend.GetSaveID()!), "SOCIAL_REQUEST_SENT"), null);
        else Offer(null, null, "SOCIAL_WAITING");
    }
}
