using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>The button on a player's card that sends them a present. Afterwards, a tick is shown until they can get another one.</summary>
sealed class GiftButton
{
    const float Size = 44;

    readonly GiftsSendController sender;
    readonly Button button;
    readonly Panel tick;
    string? friendID;

    GiftButton(FriendCardUI card, GiftsSendController sender)
    {
        this.sender = sender;
        button = new Button("Gift", card, Theme.Orange) { IsRound = true, Icon = Icons.Gift, Clicked = SendGift, ClickedWhileDisabled = ShowSendingStatus }
            .Centre(Anchor.Top, Size, Size, 40, 84);
        tick = new Panel("Gift sent", card, Theme.Counter with { Radius = 17 }) { BlocksPointer = false }.Centre(Anchor.Top, 34, 34, 40, 86);
        new Icon("Tick", tick, Symbols.Check) { Recolour = Theme.Green.Face }.Fill(5);
        sender.onUpdate += saveID => { if (saveID is null || saveID == friendID) Refresh(); };
    }

    /// <returns>A callback that updates the button for the player whom the card shows.</returns>
    public static Action<IFollower> AddTo(FriendCardUI card, GiftsSendController sender)
    {
        var giftButton = new GiftButton(card, sender);
        return person =>
        {
            giftButton.friendID = person is DrWiseFriend ? null : person.GetSaveID();
            giftButton.Refresh();
        };
    }

    void Refresh()
    {
        if (button.IsDestroyed) return;
        var isUnlocked = GiftsAPI.IsFeatureUnlocked();
        var wasSent = friendID is not null && sender.WasGiftAlreadySendedToFriend(friendID);
        button.Active = friendID is not null && !(isUnlocked && wasSent);
        tick.Active = friendID is not null && isUnlocked && wasSent;
        button.IsDisabled = friendID is null || !isUnlocked || !sender.CanSendGiftToFriend(friendID);
    }

    void ShowSendingStatus() => BaseGameState.Display.ShowMessage(GiftsToSendButton.GetStatusText(sender));

    async void SendGift()
    {
        if (friendID is not { } targetID) return;
        try
        {
            var sending = sender.SendGift(targetID);
            // The tick is shown at once, while the present is still being sent.
            tick.Animate(Durations.Appear * 1.5f, t => tick.Zoom = t, Ease.OutBack, channel: nameof(tick.Zoom));
            SoundsController.Instance.PlayFriendsGift();
            BaseGameState.Display.ShowMessage(GiftsToSendButton.GetStatusText(sender));
            await sending;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Failure gift send: {exception.GetBaseException().Message}");
            BaseGameState.Display.ShowMessage(Texts.Get("GIFT_SYSTEM/GIFT_NOT_SENT"));
        }
    }
}

/// <summary>The button in the friends drawer that shows how many presents can be sent now.</summary>
static class GiftsToSendButton
{
    public static void AddTo(FriendsDrawerController drawer, GiftsSendController sender)
    {
        var button = drawer.AddButton("Gifts to send", Theme.Violet, Icons.Gift, () => BaseGameState.Display.ShowMessage(GetStatusText(sender)));
        var badge = new Badge("Count", button);
        sender.onUpdate += _ =>
        {
            if (button.IsDestroyed) return;
            button.Active = GiftsAPI.IsFeatureUnlocked();
            badge.Text = Texts.FormatNumber(sender.AvailableGifts);
        };
        button.Active = false;
    }

    /// <summary>Returns a message that says how many presents the player can send now, or when they will be able to send one.</summary>
    public static string GetStatusText(GiftsSendController sender) =>
        !GiftsAPI.IsFeatureUnlocked() ? Texts.Get("GIFT_SYSTEM/GIFT_FLOAT_SEND", GiftsAPI.GiftsFeatureMinLevel)
        : sender.AvailableGifts > 0 ? Texts.Get("GIFT_SYSTEM/GIFT_FLOAT_AMOUNT", sender.AvailableGifts)
        : Texts.Get("GIFT_SYSTEM/GIFTS_WAIT_TO_SEND", UIController.GetFormattedTime((int)Math.Max(0, sender.GetDurationInSecondsToNextGift())).Trim());
}
