using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>The player's friends, open invitations, and the presents that players send each other.</summary>
public sealed class FriendsAndGifts : Feature
{
    const int GiftsBadgeUnlockLevel = 8;

    readonly GiftsSynchronizer giftData = new();
    readonly NeighbourFriendships neighbourFriendships = new();
    readonly FacebookFriends facebookFriends = new();
    readonly FriendCodeSign codeSign = new();

    public FriendsAndGifts()
    {
        FriendCodes = new(Friends);
        Gifts = new();
        GiftSender = new(giftData);
        GiftReceiver = new(Gifts, giftData);
        Mailbox = new(GiftReceiver, Friends);
    }

    public InGameFriendsProvider Friends { get; } = new();
    public PersonalFriendCodeProvider FriendCodes { get; }
    public GiftsAPI Gifts { get; }
    public GiftsSendController GiftSender { get; }
    public GiftsReceiveController GiftReceiver { get; }
    public GiftsMailBoxStandController Mailbox { get; }

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(GiftsMailBoxStandObject), () => new GiftsMailBoxStandObject(Mailbox))];
    public override IEnumerable<NeighbourActivity> NeighbourActivities => [neighbourFriendships, new NeighbourPresents()];
    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleFriends.All;

    // The scene -----------------------------------------------------------------------------------------------------------

    public override void EnterScene(SceneObject scene)
    {
        Friends.RegisterFriendLists();
        facebookFriends.StartUpdates();
        if (BackendSettings.Current.AreTablesShared) PlayerFinder.FindPlayerIDs = LocalFriendService.FindPlayersNearLevel;
        BaseGameState.OnLevelUp += OnLevelUp;
    }

    public override void LeaveScene()
    {
        BaseGameState.OnLevelUp -= OnLevelUp;
        FriendsController.Instance.updateGiftsBadge -= UpdateBadge;
        Friends.StopUpdates();
        facebookFriends.StopUpdates();
        GiftSender.StopUpdates();
        GiftReceiver.StopChecks();
    }

    void OnLevelUp()
    {
        GiftSender.Initialize();
        Mailbox.MailboxChange();
        if (Game.Instance.gameState().GetHospitalLevel() == GiftsAPI.GiftsFeatureMinLevel && !VisitingController.Visiting) _ = GiftReceiver.FetchGifts();
    }

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        var friendsFeature = AllFeatures.Get<Friends>();
        GiftsToSendButton.AddTo(friendsFeature.Drawer, GiftSender);
        var mailboxButton = friendsFeature.Drawer.AddButton("Mailbox", Theme.Orange, FriendsIcons.Letter,
            static () => UIController.get.Popup<MailboxPopupController>().Open());
        var newsBadge = new Badge("News", mailboxButton);
        Mailbox.Changed += () =>
        {
            newsBadge.Text = Mailbox.State is GiftsMailBoxStandController.MailBoxState.Empty ? "" : "!";
            UpdateBadge();
        };
        GiftSender.onUpdate += _ => UpdateBadge();
        FriendsController.Instance.updateGiftsBadge += UpdateBadge;
        friendsFeature.Drawer.AddButton("Add friends", Theme.Green, FriendsIcons.AddFriend, static () => UIController.get.Popup<AddFriendsPopupController>().Open());
        friendsFeature.CardExtensions.Add(card => GiftButton.AddTo(card, GiftSender));
        friendsFeature.CardExtensions.Add(card => FriendshipButton.AddTo(card, Friends));
        FriendshipButton.AddTo(hub, Friends);
    }

    /// <summary>
    /// Updates the badge of the friends button. It shows "!" if there is something in the mailbox. Otherwise, it may show how many more presents
    /// the player can send.
    /// </summary>
    void UpdateBadge() => AllFeatures.Get<Friends>().DrawerBadge.Text = Mailbox.State is not GiftsMailBoxStandController.MailBoxState.Empty ? "!"
        : Game.Instance.gameState().GetHospitalLevel() >= GiftsBadgeUnlockLevel && GiftSender.AreThereAnyFriendsToGiveGift()
            ? Texts.FormatNumber(GiftSender.AvailableGifts) : "";

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        if (context.IsFullLoad)
        {
            giftData.Load(context.Save);
            // Forget the friends and presents of the hospital that was loaded before, because it may have been a different one.
            Gifts.Clear();
            Friends.Clear();
            GiftSender.Initialize();
        }
        if (context.IsVisit) _ = codeSign.Show(context.Save.ID);
        else Friends.FetchFriends();
        GiftReceiver.Initialize(context.IsVisit);
    }

    public override void LeaveHospital() => codeSign.Remove();

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Gifts, giftData.SaveTo)];
    public override void WriteDataChangedByVisits(Save save) => giftData.SaveTo(save);
}
