using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Friendship;

/// <summary>Keeps track of whether presents or invitations are waiting for the player, and raises an event when this may have changed.</summary>
public sealed class GiftsMailBoxStandController
{
    public enum MailBoxState { Empty, Fill, MaxFull }

    readonly GiftsReceiveController receiver;
    readonly InGameFriendsProvider friends;
    int currentGiftCount;

    public GiftsMailBoxStandController(GiftsReceiveController receiver, InGameFriendsProvider friends)
    {
        this.receiver = receiver;
        this.friends = friends;
        receiver.onGiversUpdate += givers =>
        {
            currentGiftCount = givers.Count;
            MailboxChange();
        };
        friends.OnInGameFriendsChange += MailboxChange;
    }

    public MailBoxState State { get; private set; }

    public bool HasGifts { get; private set; }

    public bool HasFriendRequests { get; private set; }

    public event Action? Changed;

    /// <summary>
    /// Finds out whether anything is waiting for the player. Also called at each new level, because a level may unlock presents or invitations.
    /// </summary>
    public void MailboxChange()
    {
        var areInvitationsUnlocked = Game.Instance.gameState().GetHospitalLevel() >= VisitingController.WiseUnlockLevel;
        HasGifts = GiftsAPI.IsFeatureUnlocked() && !VisitingController.Visiting && (currentGiftCount > 0 || receiver.WiseGifts.ShouldAddGiftFromWise());
        HasFriendRequests = areInvitationsUnlocked && friends.GetPendingInvitationsSendByOthers().Count > 0;
        State = !HasGifts && !HasFriendRequests ? MailBoxState.Empty : currentGiftCount == GiftsAPI.MaxGifts ? MailBoxState.MaxFull : MailBoxState.Fill;
        Listeners.Notify(Changed, "news in the mailbox");
    }
}

/// <summary>The mailbox in front of the hospital. At home, its flag is up while something is waiting for the player.</summary>
public sealed class GiftsMailBoxStandObject(GiftsMailBoxStandController mailbox) : SuperObjectWithVisiting
{
    const float SignSize = 50;

    SceneObject flagUp = null!, flagDown = null!, presents = null!, manyPresents = null!;
    Button? indicator;

    protected override void OnCreated()
    {
        flagUp = AddPart("Flag up", MailboxModels.FlagUp);
        flagDown = AddPart("Flag down", MailboxModels.FlagDown);
        presents = AddPart("Presents", MailboxModels.Presents(isFull: false));
        manyPresents = AddPart("Many presents", MailboxModels.Presents(isFull: true));
        UpdateMailBox();
    }

    SceneObject AddPart(string name, StillShape shape)
    {
        var part = new SceneObject(name, Object);
        part.Add(new StillModel(shape));
        return part;
    }

    protected override void OnEnabled() => mailbox.Changed += UpdateMailBox;

    protected override void OnDisabled()
    {
        mailbox.Changed -= UpdateMailBox;
        SetIndicatorActive(false);
    }

    void UpdateMailBox()
    {
        var state = visitingMode ? GiftsMailBoxStandController.MailBoxState.Empty : mailbox.State;
        var isEmpty = state is GiftsMailBoxStandController.MailBoxState.Empty;
        flagUp.Active = !isEmpty;
        flagDown.Active = isEmpty;
        presents.Active = state is GiftsMailBoxStandController.MailBoxState.Fill && mailbox.HasGifts;
        manyPresents.Active = state is GiftsMailBoxStandController.MailBoxState.MaxFull;
        SetIndicatorActive(!isEmpty);
    }

    void SetIndicatorActive(bool setActive)
    {
        if (!setActive || UIController.Current is null)
        {
            indicator?.Destroy();
            indicator = null;
            return;
        }
        var art = mailbox.HasGifts ? Icons.Gift : FriendsIcons.Letter;
        if (indicator is { IsDestroyed: false } existing) { existing.Icon = art; return; }
        var sign = indicator = new Button("Mailbox sign", Engine.Current.Ui.WorldLayer, Theme.Orange)
        {
            IsRound = true, Icon = art, IconSize = SignSize * 0.62f, Size = new(SignSize), Pivot = Anchor.Bottom, Clicked = Clicked,
            FollowedPoint = () => Object.WorldPosition + new System.Numerics.Vector3(0, 1.5f, 0),
        };
        sign.SiblingIndex = 0;
        sign.Animate(Durations.Appear, t => sign.Zoom = t, Ease.OutBack, channel: nameof(sign.Zoom));
    }

    protected override void OnClick() => BaseGameState.Display.Show(hub =>
    {
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        else if (Game.Instance.gameState().GetHospitalLevel() < VisitingController.WiseUnlockLevel) BaseGameState.Display.ShowMessage(Toast.MailboxComesLater);
        else hub.Popup<MailboxPopupController>().Open();
    });
}
