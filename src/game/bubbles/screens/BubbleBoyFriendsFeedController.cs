using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>A player and the prize that they have won.</summary>
/// <param name="itemname">The localised name of the prize.</param>
public sealed record FriendFeed(string avatar, AvatarFrame frame, int level, string itemname, string name);

/// <summary>
/// Shows on a card what friends have recently won from the bubble boy, one prize after another. If too few friends have won anything, made-up
/// strangers are added.
/// </summary>
public sealed class BubbleBoyFriendsFeedController
{
    const int MaxFriends = 3;

    readonly FriendFeedUI card;
    int currentFeedVisibleID, currentTimeFeed;

    public BubbleBoyFriendsFeedController(SceneObject parent) => card = new FriendFeedUI(parent);

    public List<FriendFeed> friendsFeedList { get; } = [];

    static BubbleBoyDatabase Database => BubbleBoyDatabase.Current;

    public void InitFriendsFeed(IEnumerable<IFollower> friends)
    {
        friendsFeedList.Clear();
        friendsFeedList.AddRange(CreateFeed(friends));
        currentFeedVisibleID = Engine.Current.VisualRandom.Below(friendsFeedList.Count);
        ShowCurrent();
    }

    public static IEnumerable<FriendFeed> CreateFeed(IEnumerable<IFollower> friends)
    {
        var now = (long)ServerTime.getTime();
        var feed =
            friends.Select(static friend => (friend, prize: BubbleBoyReward.Read(friend.Reward))).Where(win => win.prize?.expireTime > now).Take(MaxFriends)
            .Select(static win => new FriendFeed(win.friend.Avatar, win.friend.GetFrame(), win.friend.Level, win.prize!.GetName(), win.friend.Name)).ToList();
        while (feed.Count < Math.Max(1, Database.friendsFeedSize)) feed.Add(CreateStranger());
        return feed;
    }

    static FriendFeed CreateStranger()
    {
        var random = Engine.Current.VisualRandom;
        var boosters = GameData.Current.Boosters;
        var prizeKey = random.Below(100) switch { < 25 => "COINS", < 75 => "DIAMONDS", _ => boosters.boosters[random.Pick(boosters.StandardIDs)].shortInfo };
        return new(PlayerPortraits.GetPictureName(""), AvatarFrame.Basic, random.Between(6, 40), Texts.Get(prizeKey), Texts.Get("STRANGER"));
    }

    /// <summary>Shows the next prize when it is time. Must be called once per second.</summary>
    public void Tick()
    {
        if (--currentTimeFeed > 0) return;
        currentFeedVisibleID = (currentFeedVisibleID + 1) % friendsFeedList.Count;
        ShowCurrent();
    }

    void ShowCurrent()
    {
        currentTimeFeed = Database.timeToNextFeed;
        card.Setup(friendsFeedList[currentFeedVisibleID]);
    }
}

/// <summary>A card that shows a player's face and level, and what they have won.</summary>
sealed class FriendFeedUI : Panel
{
    const float FaceSize = 50;

    readonly Picture avatar;
    readonly Panel frame;
    readonly Label level, infoText;

    public FriendFeedUI(SceneObject parent) : base("Friends feed", parent, Theme.Toast with { Radius = 30 })
    {
        BlocksPointer = false;
        this.Pin(Anchor.TopLeft, 388, 62, 372, 14);
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(Anchor.Left, FaceSize, FaceSize, 6);
        avatar = new Picture("Face", frame) { Radius = FaceSize / 2 - 4 }.Fill(4);
        var star = new Icon("Star", this, Icons.Star).Centre(Anchor.BottomLeft, 36, 36, 56, -16);
        level = new Label("Level", star, Theme.Outlined(Theme.MinTextSize, Theme.Violet.Outline)).Fill(-4, 2, -4, 0);
        infoText = new Label("Told", this, Theme.Bold(17, Colour.White)) { Wraps = true }.Fill(76, 4, 18, 4);
    }

    public void Setup(FriendFeed feed)
    {
        avatar.Model = feed.avatar;
        frame.Style = FriendCardUI.GetFrameStyle(feed.frame, FaceSize);
        level.Text = Texts.FormatNumber(feed.level);
        infoText.Text = Texts.Get("BUBBLE_BOY_FEED_WON", RichText.Escape(feed.name), feed.itemname);
    }
}
