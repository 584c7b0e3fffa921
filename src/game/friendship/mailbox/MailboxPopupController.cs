using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>Shows the presents and invitations that the player has received, and the player's own invitations that are still open.</summary>
public sealed class MailboxPopupController : UIElement
{
    public enum Tab { Gifts, Inbox, Outbox }

    const float TabWidth = 190, TabsHeight = 64;

    static readonly (IconArt Icon, string Key)[] tabs = [(Icons.Gift, "SOCIAL_GIFTBOX"),
        (FriendsIcons.Letter, "SOCIAL_MAILBOX_INBOX"), (FriendsIcons.PaperPlane, "SOCIAL_MAILBOX_OUTBOX")];

    readonly PopupBookmark[] bookmarks = new PopupBookmark[tabs.Length];
    TabChangerView tabChanger = null!;
    GiftsReceivePopupUI giftsPage = null!;
    PossibleFriendsRow<InGameFriendInCardController> receivedInvitations = null!;
    PossibleFriendsRow<InGameFriendOutCardController> sentInvitations = null!;
    Button addFriendsButton = null!;

    static FriendsAndGifts Feature => AllFeatures.Get<FriendsAndGifts>();
    static GiftsMailBoxStandController Mailbox => Feature.Mailbox;

    public override UIElementType uiElementType => UIElementType.mailbox;

    protected override void Build()
    {
        var sheet = MakeFrame(800, 478, "SOCIAL_MAILBOX", titleHeight: 62 + TabsHeight).AddNeighbourhood();
        tabChanger = new TabChangerView("Pages", sheet).Fill();
        giftsPage = new GiftsReceivePopupUI(tabChanger, OpenGifts).Fill();
        var pages = new Element[] { giftsPage, new Element("Inbox page", tabChanger).Fill(), new Element("Outbox page", tabChanger).Fill() };
        receivedInvitations = new PossibleFriendsRow<InGameFriendInCardController>("Received", pages[1], "SOCIAL_MAILBOX_NO_REQUESTS",
            Feature.Friends.GetPendingInvitationsSendByOthers).FillWidthAtTop(InGameFriendCardController.Height, 14, 6);
        sentInvitations = new PossibleFriendsRow<InGameFriendOutCardController>("Sent", pages[2], "SOCIAL_MAILBOX_NOTHING_SENT", Feature.Friends.GetPendingInvitationsSendByMe)
            .FillWidthAtTop(InGameFriendCardController.Height, 14, 6);
        for (var i = 0; i < tabs.Length; i++)
        {
            bookmarks[i] = new PopupBookmark($"{(Tab)i} tab", Frame, tabs[i].Icon, tabs[i].Key, TabWidth)
                .Pin(Anchor.TopLeft, TabWidth, 70, 28 + i * (TabWidth + 6), 62 + TabsHeight - 68);
            tabChanger.AddTab(bookmarks[i], pages[i]);
        }
        tabChanger.Initialize([OnNambackGiftsClick, () => ShowTab(Tab.Inbox), () => ShowTab(Tab.Outbox)]);
        addFriendsButton = new Button("Add friends", sheet, Theme.Green) { Icon = FriendsIcons.AddFriend, Clicked = AddFriends }
            .WithTextKey("SOCIAL_ADD_FRIENDS").Pin(Anchor.Bottom, 280, 54, 0, -14);
    }

    public void Open()
    {
        bookmarks[0].SetBookmarkInteractable(!IsLevelToLow() && !VisitingController.Visiting);
        Show(whenDone: () => ShowTab(bookmarks[0].IsGrey || !Mailbox.HasGifts && Mailbox.HasFriendRequests ? Tab.Inbox : Tab.Gifts));
    }

    internal void ShowSample(Tab tab, List<(IFollower From, bool IsThanks)> givers, List<IFollower> requests) => Show(whenDone: () =>
    {
        ShowTab(tab);
        giftsPage.RefreshView(givers);
        receivedInvitations.Show(requests);
        sentInvitations.Show(requests);
    });

    static bool IsLevelToLow() => !GiftsAPI.IsFeatureUnlocked();

    protected override void OnEnabled()
    {
        Mailbox.Changed += Refresh;
        Feature.GiftReceiver.onGiversUpdate += giftsPage.RefreshGivers;
    }

    protected override void OnDisabled()
    {
        Mailbox.Changed -= Refresh;
        Feature.GiftReceiver.onGiversUpdate -= giftsPage.RefreshGivers;
    }

    // Tabs ----------------------------------------------------------------------------------------------------------------

    void OnNambackGiftsClick()
    {
        if (VisitingController.Visiting) BaseGameState.Display.ShowMessage(Texts.Get("SOCIAL_MAILBOX_GIFT_UNAVAILABLE"));
        else if (IsLevelToLow()) BaseGameState.Display.ShowMessage(Texts.Get("GIFT_SYSTEM/GIFT_FLOAT_RECEIVE", GiftsAPI.GiftsFeatureMinLevel));
        else ShowTab(Tab.Gifts);
    }

    void ShowTab(Tab tab)
    {
        tabChanger.SetNambackActive((int)tab);
        addFriendsButton.Active = tab is not Tab.Gifts;
        Refresh();
        if (tab is not Tab.Gifts) return;
        giftsPage.SetLoaders(Feature.Gifts.GetGifts().Count);
        _ = Feature.GiftReceiver.UpdateGivers();
    }

    void Refresh()
    {
        if (!IsVisible) return;
        bookmarks[0].Badge.Text = Mailbox.HasGifts ? "!" : "";
        bookmarks[1].Badge.Text = Mailbox.HasFriendRequests ? "!" : "";
        receivedInvitations.Refresh();
        sentInvitations.Refresh();
    }

    void AddFriends()
    {
        Exit();
        UIController.get.Popup<AddFriendsPopupController>().Open();
    }

    /// <summary>Opens the presents. The player receives the rewards before they are shown.</summary>
    async void OpenGifts()
    {
        var rewards = await Feature.GiftReceiver.CollectAll();
        if (rewards.Count == 0) return;
        var presents = rewards.ConvertAll(static reward => new Prize(reward.Reward.Item, RichText.Escape(reward.From.Name), reward.From.Avatar));
        if (IsVisible) Exit();
        new PrizeBox(Title: "", "Box(pinkBox)", presents) { IsOpen = true, CountsForDailyTask = false }.Show();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        NotificationCenter.Instance.MailBoxClosed.Invoke(new BaseNotificationEventArgs());
    }
}
