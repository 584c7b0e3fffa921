using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>The player's friends, their invitations, and the presents that they send each other.</summary>
public sealed class FriendsAndGifts : Feature
{
    const int GiftsBadgeUnlockLevel = 8;

    readonly GiftsSynchronizer record = new();
    readonly Company company = new();
    readonly FacebookFriends facebook = new();
    readonly CodePlate plate = new();

    public FriendsAndGifts()
    {
        (Codes, Gifts, Sender) = (new(Friends), new(), new(record));
        Receiver = new(Gifts, record);
        Mail = new(Receiver, Friends);
    }

    public InGameFriendsProvider Friends { get; } = new();
    public PersonalFriendCodeProvider Codes { get; }
    public GiftsAPI Gifts { get; }
    public GiftsSendController Sender { get; }
    public GiftsReceiveController Receiver { get; }
    public GiftsMailBoxStandController Mail { get; }

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(GiftsMailBoxStandObject), () => new GiftsMailBoxStandObject(Mail))];
    public override IEnumerable<Habit> Habits => [company, new Presents()];
    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleCompany.All;

    // The scene -----------------------------------------------------------------------------------------------------------

    public override void Enter(SceneObject scene)
    {
        Friends.Enter();
        facebook.Enter();
        if (BackendSettings.Current.SharesTables) Strangers.Source = FriendsDesk.FromTheTown;
        BaseGameState.OnLevelUp += LevelReached;
    }

    public override void Leave()
    {
        BaseGameState.OnLevelUp -= LevelReached;
        FriendsController.Instance.updateGiftsBadge -= ShowBadge;
        Friends.Leave();
        facebook.Leave();
        Sender.Leave();
        Receiver.Leave();
    }

    void LevelReached()
    {
        Sender.Initialize();
        Mail.MailboxChange();
        if (Game.Instance.gameState().GetHospitalLevel() == GiftsAPI.GiftsFeatureMinLevel && !VisitingController.Visiting) _ = Receiver.FetchGifts();
    }

    public override void Show(HospitalUIController hub)
    {
        var social = AllFeatures.Of<Friends>();
        GiftsToSend.AddTo(social.Drawer, Sender);
        var mailbox = social.Drawer.AddButton("Mailbox", Theme.Orange, FriendsIcons.Letter,
            static () => UIController.get.Popup<MailboxPopupController>().Open());
        var mark = new Badge("News", mailbox);
        Mail.Changed += () =>
        {
            mark.Text = Mail.State is GiftsMailBoxStandController.MailBoxState.Empty ? "" : "!";
            ShowBadge();
        };
        Sender.onUpdate += _ => ShowBadge();
        FriendsController.Instance.updateGiftsBadge += ShowBadge;
        social.Drawer.AddButton("Add friends", Theme.Green, FriendsIcons.Add, static () => UIController.get.Popup<AddFriendsPopupController>().Open());
        social.OnCards.Add(card => GiftButton.AddTo(card, Sender));
        social.OnCards.Add(card => FriendshipButton.AddTo(card, Friends));
        FriendshipButton.AddTo(hub, Friends);
    }

    /// <summary>
    /// Updates the badge of the friends button. It shows "!" if there is something in the mailbox. Otherwise, it may show how many more presents
    /// the player can send.
    /// </summary>
    void ShowBadge() => AllFeatures.Of<Friends>().Badge.Text = Mail.State is not GiftsMailBoxStandController.MailBoxState.Empty ? "!"
        : Game.Instance.gameState().GetHospitalLevel() >= GiftsBadgeUnlockLevel && Sender.AreThereAnyFriendsToGiveGift()
            ? Texts.Number(Sender.AvailableGifts) : "";

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        if (arrival.IsMoveIn)
        {
            record.Load(arrival.Save);
            // Forget the friends and presents of the hospital that was loaded before, because it may have been a different one.
            Gifts.Clear();
            Friends.Forget();
            Sender.Initialize();
        }
        if (arrival.IsVisit) _ = plate.PutUp(arrival.Save.ID);
        else Friends.FetchFriends();
        Receiver.Initialize(arrival.IsVisit);
    }

    public override void Clear() => plate.TakeDown();

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Gifts, record.SaveTo)];
    public override void WriteOnVisit(Save save) => record.SaveTo(save);
}
