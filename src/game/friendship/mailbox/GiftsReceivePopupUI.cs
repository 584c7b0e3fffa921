using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>
/// The page for presents in the mailbox popup. It shows the sender of each present, and an empty place for each further present that the mailbox
/// can hold. One button opens all presents.
/// </summary>
sealed class GiftsReceivePopupUI : Element
{
    const float RowHeight = FriendCardUI.Height + 28;

    readonly Label infoText;
    readonly ScrollView scrollRect;
    readonly Button confirmButton;
    readonly Action openGifts;

    static WiseGiftController WiseGifts => AllFeatures.Get<FriendsAndGifts>().GiftReceiver.WiseGifts;

    sealed class GiverCardController : BaseFriendCardController
    {
        protected override void OnVisiting() => UIController.get.Popup<MailboxPopupController>().Exit();
    }

    public GiftsReceivePopupUI(SceneObject parent, Action openGifts) : base("Gifts page", parent)
    {
        this.openGifts = openGifts;
        infoText = new Label("Info", this, Theme.Heading) { Wraps = true }.FillWidthAtTop(48, 8, 30);
        scrollRect = new ScrollView("Givers", this, isHorizontal: true) { FillsWidth = true }.FillWidthAtTop(RowHeight, 56, 6);
        scrollRect.Content.Layout = Layout.Row(12, new Insets(14, 8, 14, 8), along: Align.Centre);
        confirmButton = new Button("Open all", this, Theme.Green) { TextSize = Theme.MainButtonTextSize, Icon = Icons.Gift, Clicked = openGifts }
            .WithTextKey("GIFT_SYSTEM/GIFT_INBOX_BUTTON").Pin(Anchor.Bottom, 300, 60, 0, -14);
    }

    /// <summary>Shows placeholders while the senders of the presents are being looked up.</summary>
    public void SetLoaders(int count) => Refresh(count + (WiseGifts.ShouldAddGiftFromWise() ? 1 : 0), () =>
    {
        for (var i = 0; i < count; i++) AddEmptySlot(Texts.Get("SOCIAL_ONE_MOMENT"), Icons.Gift, Theme.Tile);
    });

    public void RefreshGivers(List<Giver> givers) =>
        RefreshView([.. WiseGifts.ShouldAddGiftFromWise() ? [(FriendsDataZipper.GetDrWise(), false)] : Array.Empty<(IFollower, bool)>(),
            .. givers.Select(static giver => ((IFollower)giver, giver.IsThankYouGift()))]);

    public void RefreshView(List<(IFollower From, bool IsThanks)> givers) => Refresh(givers.Count, () =>
    {
        foreach (var (sender, isThanks) in givers.Take(GiftsAPI.MaxGifts))
        {
            var card = BaseFriendCardController.Make<GiverCardController>(scrollRect.Content, VisitingEntryPoint.GiftInbox);
            BaseFriendCardController.Fill(card, sender);
            // The present is shown on its sender's card. A click on it opens all presents instead of starting a visit.
            var present = new Button("Present", card) { Colours = null, Clicked = openGifts }.Centre(Anchor.Top, 52, 52, 40, 84);
            new Icon("Picture", present, Icons.Gift) { HasWhiteRim = true }.Fill(4);
            if (isThanks)
                new Label("Thanks", new Panel("Thanks", card, Theme.HighlightedTile) { BlocksPointer = false }.Centre(Anchor.Top, 80, 26, 20, 4),
                    Theme.Bold(Theme.MinTextSize, Theme.HighlightedTextColour)).WithTextKey("GIFT_SYSTEM/THANKS").Fill(4, 0, 4, 2);
        }
    });

    void Refresh(int giftCount, Action addCards)
    {
        var maxGifts = GiftsAPI.MaxGifts;
        infoText.Text = giftCount == 0 ? Texts.Get("GIFT_INBOX_EMPTY")
            : giftCount >= maxGifts ? Texts.Get("GIFT_SYSTEM/GIFT_INBOX_FULL") : Texts.Get("GIFT_SYSTEM/GIFT_INBOX_RECEIVED", giftCount, maxGifts);
        foreach (var card in scrollRect.Content.Children.ToArray()) card.Destroy();
        addCards();
        for (var i = scrollRect.Content.Children.Count; i < maxGifts; i++) AddEmptySlot(Texts.Get("GIFT_SYSTEM/EMPTY_SLOT"), icon: null, Theme.LockedTile);
        scrollRect.ScrollPosition = 0;
        confirmButton.Active = giftCount > 0;
    }

    void AddEmptySlot(string text, IconArt? icon, PanelStyle style)
    {
        var slot = new Panel("Slot", scrollRect.Content, style).Sized(FriendCardUI.Width, FriendCardUI.Height);
        if (icon is not null) new Icon("Icon", slot, icon) { Alpha = 0.5f }.Centre(Anchor.Top, 64, 64, 0, 60);
        new Label("Text", slot, Theme.SmallText) { Wraps = true, Text = text }.Fill(8, icon is null ? 8 : 100, 8, 8);
    }
}
