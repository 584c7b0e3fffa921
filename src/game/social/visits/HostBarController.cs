using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>
/// A bar that shows whose hospital the player is visiting. It contains buttons, such as the one for liking the hospital, and features can add
/// others.
/// </summary>
public sealed class HostBarController : Component
{
    const float Height = 72, FaceSize = 60, ButtonSize = 52;

    static readonly PanelStyle BarStyle = Theme.Counter with { Radius = Height / 2 };

    readonly LevelStar levelStar;
    readonly Label nameText;
    readonly Picture avatarImage;
    readonly Panel frame;
    readonly Button followButton;
    readonly Element buttonRow;

    string userID = "";
    bool isFollowing, isSendingLike;

    HostBarController(Element bar)
    {
        bar.Layout = Layout.Row(10, new Insets(6, 0, 10, 0));
        frame = new Panel("Frame", bar).Sized(FaceSize, FaceSize);
        avatarImage = new Picture("Face", frame) { Radius = FaceSize / 2 - 3 }.Fill(3);
        levelStar = new LevelStar(frame) { HasWhiteRim = true }.Centre(Anchor.BottomRight, 36, 36, -2, -6);
        nameText = new Label("Name", bar, Theme.NameText) { AutoSize = AutoSize.Width }.Sized(0, Height - 12);
        buttonRow = new Element("Buttons", bar) { Layout = Layout.Row(8), AutoSize = AutoSize.Width }.Sized(0, ButtonSize + 4);
        followButton = AddButton("Like", Theme.White, FriendsIcons.RedHeart, OnLikeClicked);
    }

    internal static HostBarController Make(HospitalUIController hub)
    {
        var bar = new Panel("Host", hub.MainScreen.Holder, BarStyle) { Active = false, AutoSize = AutoSize.Width }.Pin(Anchor.TopLeft, 0, Height, 14, 12);
        var controller = bar.Add(new HostBarController(bar));
        hub.VisitChanged += visit => { if (visit is null) controller.Close(); else controller.Open(visit); };
        return controller;
    }

    /// <summary>Adds a round button, such as the one for offering friendship.</summary>
    public Button AddButton(string name, ButtonColours colours, IconArt icon, Action onClicked) =>
        new Button(name, buttonRow, colours) { IsRound = true, Icon = icon, Clicked = onClicked }.Sized(ButtonSize, ButtonSize);

    // Requests for help ---------------------------------------------------------------------------------------------------

    readonly Dictionary<string, (Button Button, string Host)> helpButtons = [];

    /// <summary>Shows or hides a button that moves the view to the place in the host's hospital where help is needed.</summary>
    /// <param name="position">The place where help is needed, or null to hide the button.</param>
    public static void ShowHelpButton(string hostID, IconArt icon, string textKey, Vector3? position) => BaseGameState.Display.Show(_ =>
    {
        if (AllFeatures.Get<Friends>().HostBar is { } bar && bar.IsAlive()) bar.SetHelpButton(hostID, icon, textKey, position);
    });

    void SetHelpButton(string hostID, IconArt icon, string textKey, Vector3? position)
    {
        if (!helpButtons.TryGetValue(textKey, out var entry))
        {
            if (position is null) return;
            entry.Button = AddButton(textKey, Theme.Orange, icon, static () => { });
        }
        helpButtons[textKey] = (entry.Button, position is null ? "" : hostID);
        entry.Button.Clicked = () =>
        {
            if (position is not null) AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(
                position.Value with { Y = 0 }, time: 1, BlockUser: false, tweakZoom: false, finalZoom: 7);
            TextTooltip.Open(Texts.Get(textKey), shifted: false);
        };
        UpdateHelpButtons();
    }

    // Only shows the buttons that belong to the visited hospital. They may be added before the bar knows which hospital that is.
    void UpdateHelpButtons()
    {
        foreach (var (button, hostID) in helpButtons.Values) button.Active = hostID.Length > 0 && hostID == userID;
    }

    void Close() => Object.Active = false;

    void Open(Visit visit)
    {
        userID = visit.UserID;
        isFollowing = false;
        isSendingLike = false;
        Object.Active = true;
        var isWise = userID == VisitingController.WiseSaveID;
        nameText.Localise(() =>
            nameText.Text = isWise ? Texts.Get("FRIENDS_DR_WISE") : RichText.Escape(HospitalNames.GetDisplayName(visit.Name)));
        levelStar.Level = visit.Level;
        IFollower host = isWise ? FriendsDataZipper.GetDrWise()
            : FriendsDataZipper.CheckIfPresent(userID) ? FriendsDataZipper.GetFriend(userID) : new BaseFollower(userID);
        avatarImage.Model = host.Avatar;
        frame.Style = FriendCardUI.GetFrameStyle(host.GetFrame(), FaceSize);
        followButton.Active = !isWise;
        UpdateHelpButtons();
        UpdateLikeIcon();
        if (!isWise) _ = CheckFollowingStatus();
    }

    // Likes ---------------------------------------------------------------------------------------------------------------

    async Task CheckFollowingStatus()
    {
        var hostID = userID;
        var friendsController = FriendsController.Instance;
        try
        {
            var isLiked = friendsController.IsFollowing(hostID) || !friendsController.IsFollowingsDownloaded()
                && await FriendsController.IsFollowingAsync(hostID);
            if (IsDestroyed || hostID != userID || isSendingLike) return;
            isFollowing = isLiked;
            UpdateLikeIcon();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't find out whether the player likes {CognitoEntry.GetHash(hostID)}: {exception.GetBaseException().Message}");
        }
    }

    void OnLikeClicked()
    {
        // Ignore the second half of a double click, which would take the like back.
        Engine.Current.Input.IgnoreNextDoubleClick();
        _ = ToggleFollowing();
    }

    async Task ToggleFollowing()
    {
        // Send one request at a time, because two overlapping requests could be carried out in the wrong order.
        if (isSendingLike || userID.Length == 0) return;
        var hostID = userID;
        var shouldFollow = !isFollowing;
        isSendingLike = true;
        try
        {
            if (shouldFollow) await FriendsController.Instance.AddToFollowing(hostID); else await FriendsController.Instance.RemoveFromFollowing(hostID);
            if (shouldFollow)
            {
                DailyTask.ReportProgress(DailyTask.DailyTaskType.LikeOtherHospitals);
                AnalyticsController.instance.ReportSocialLike(hostID);
            }
            if (IsDestroyed || hostID != userID) return;
            isFollowing = shouldFollow;
            UpdateLikeIcon();
            followButton.Animate(Durations.Appear * 2, t => followButton.Zoom = 1 + (shouldFollow ? 0.3f : -0.15f) * MathF.Sin(t * MathF.PI),
                channel: nameof(followButton.Zoom));
            BaseGameState.Display.ShowMessage(shouldFollow ? Toast.HospitalIsLiked : Toast.HospitalIsUnliked);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The like for {CognitoEntry.GetHash(hostID)} didn't arrive: {exception.GetBaseException().Message}");
            BaseGameState.Display.ShowMessage(Texts.Get("FRIENDS/NOT_SENT"));
        }
        finally { if (hostID == userID) isSendingLike = false; }
    }

    void UpdateLikeIcon() => followButton.Icon = isFollowing ? FriendsIcons.RedHeart : FriendsIcons.EmptyHeart;
}
