using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>
/// A bar that shows whose hospital the player is visiting. It contains buttons, such as the one for liking the hospital, and features can add
/// others.
/// </summary>
public sealed class HostBarController : Component
{
    const float Height = 72, Face = 60, Like = 52;

    static readonly PanelStyle pill = Theme.Counter with { Radius = Height / 2 };

    readonly LevelStar level;
    readonly Label nameText;
    readonly Picture avatarImage;
    readonly Panel frame;
    readonly Button followButton;
    readonly Element buttons;

    string userID = "";
    bool isFollowing, isAsking;

    HostBarController(Element bar)
    {
        bar.Layout = Layout.Row(10, new Insets(6, 0, 10, 0));
        frame = new Panel("Frame", bar).Sized(Face, Face);
        avatarImage = new Picture("Face", frame) { Radius = Face / 2 - 3 }.Fill(3);
        level = new LevelStar(frame) { Stands = true }.Centre(At.BottomRight, 36, 36, -2, -6);
        nameText = new Label("Name", bar, Theme.Name) { Fits = Fit.Width }.Sized(0, Height - 12);
        buttons = new Element("Buttons", bar) { Layout = Layout.Row(8), Fits = Fit.Width }.Sized(0, Like + 4);
        followButton = AddButton("Like", Theme.White, FriendsIcons.Like, Follow);
    }

    internal static HostBarController Make(HospitalUIController hub)
    {
        var bar = new Panel("Host", hub.MainScreen.Holder, pill) { Active = false, Fits = Fit.Width }.Pin(At.TopLeft, 0, Height, 14, 12);
        var controller = bar.Add(new HostBarController(bar));
        hub.VisitChanged += visit => { if (visit is null) controller.Close(); else controller.Open(visit); };
        return controller;
    }

    /// <summary>Adds a round button, such as the one for offering friendship.</summary>
    public Button AddButton(string name, Paintwork look, IconArt icon, Action clicked) =>
        new Button(name, buttons, look) { IsRound = true, Icon = icon, Clicked = clicked }.Sized(Like, Like);

    // Pleas ---------------------------------------------------------------------------------------------------------------

    readonly Dictionary<string, (Button Way, string Host)> pleas = [];

    /// <summary>Shows or hides a button that moves the view to the place in the host's hospital where help is needed.</summary>
    /// <param name="meaning">The key of the text that says what is needed.</param>
    /// <param name="at">The place where help is needed, or null to hide the button.</param>
    public static void ShowPlea(string host, IconArt icon, string meaning, Vector3? at) => BaseGameState.Display.Show(_ =>
    {
        if (AllFeatures.Of<Friends>().HostBar is { } bar && bar.IsAlive()) bar.Lead(host, icon, meaning, at);
    });

    void Lead(string host, IconArt icon, string meaning, Vector3? at)
    {
        if (!pleas.TryGetValue(meaning, out var known))
        {
            if (at is null) return;
            known.Way = AddButton(meaning, Theme.Orange, icon, static () => { });
        }
        pleas[meaning] = (known.Way, at is null ? "" : host);
        known.Way.Clicked = () =>
        {
            if (at is { } place) AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(place with { Y = 0 }, 1, false, false, 7);
            TextTooltip.Open(Texts.Get(meaning), shifted: false);
        };
        ShowPleas();
    }

    // Only shows the buttons that belong to the visited hospital. They may be added before the bar knows which hospital that is.
    void ShowPleas()
    {
        foreach (var (way, host) in pleas.Values) way.Active = host.Length > 0 && host == userID;
    }

    void Close() => Object.Active = false;

    void Open(Visit visit)
    {
        (userID, isFollowing, isAsking, Object.Active) = (visit.UserID, false, false, true);
        var isWise = userID == VisitingController.Wise;
        nameText.Localise(() =>
            nameText.Text = isWise ? Texts.Get("FRIENDS_DR_WISE") : RichText.Escape(HospitalNames.Shown(visit.Name)));
        level.Level = visit.Level;
        IFollower host = isWise ? FriendsDataZipper.GetDrWise()
            : FriendsDataZipper.CheckIfPresent(userID) ? FriendsDataZipper.GetFriend(userID) : new BaseFollower(userID);
        (avatarImage.Model, frame.Style) = (host.Avatar, FriendCardUI.FrameOf(host.GetFrame(), Face));
        followButton.Active = !isWise;
        ShowPleas();
        ShowLike();
        if (!isWise) _ = CheckFollowingStatus();
    }

    // Likes ---------------------------------------------------------------------------------------------------------------

    async Task CheckFollowingStatus()
    {
        var (asked, likes) = (userID, FriendsController.Instance);
        try
        {
            var follows = likes.IsFollowing(asked) || !likes.IsFollowingsDownloaded() && await FriendsController.IsFollowingAsync(asked);
            if (IsDestroyed || asked != userID || isAsking) return;
            isFollowing = follows;
            ShowLike();
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Can't find out whether the player likes {CognitoEntry.Print(asked)}: {failure.GetBaseException().Message}");
        }
    }

    void Follow()
    {
        // Ignore the second half of a double click, which would take the like back.
        Engine.Current.Input.Spend();
        _ = FollowAsync();
    }

    async Task FollowAsync()
    {
        // Send one request at a time, because two overlapping requests could be carried out in the wrong order.
        if (isAsking || userID.Length == 0) return;
        var (asked, likes) = (userID, !isFollowing);
        isAsking = true;
        try
        {
            if (likes) await FriendsController.Instance.AddToFollowing(asked); else await FriendsController.Instance.RemoveFromFollowing(asked);
            if (likes)
            {
                DailyTask.Count(DailyTask.DailyTaskType.LikeOtherHospitals);
                AnalyticsController.instance.ReportSocialLike(asked);
            }
            if (IsDestroyed || asked != userID) return;
            isFollowing = likes;
            ShowLike();
            followButton.Animate(Pace.Appear * 2, t => followButton.Zoom = 1 + (likes ? 0.3f : -0.15f) * MathF.Sin(t * MathF.PI),
                channel: nameof(followButton.Zoom));
            BaseGameState.Display.Say(likes ? Toast.HospitalIsLiked : Toast.HospitalIsLikedNoMore);
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"The like for {CognitoEntry.Print(asked)} didn't arrive: {failure.GetBaseException().Message}");
            BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
        }
        finally { if (asked == userID) isAsking = false; }
    }

    void ShowLike() => followButton.Icon = isFollowing ? FriendsIcons.Like : FriendsIcons.MayLike;
}
