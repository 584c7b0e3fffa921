using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>A prize that somebody has won.</summary>
/// <param name="itemname">The name of the prize as the player sees it.</param>
public sealed record FriendFeed(string avatar, AvatarFrame frame, int level, string itemname, string name);

/// <summary>
/// Shows on a card what friends have recently won from the bubble boy, one prize after another. If there are too few friends, made-up strangers
/// are added.
/// </summary>
public sealed class BubbleBoyFriendsFeedController
{
    /// <summary>The maximum number of friends whose prizes are shown.</summary>
    const int MostFriends = 3;

    readonly FriendFeedUI card;
    int currentFeedVisibleID, currentTimeFeed;

    public BubbleBoyFriendsFeedController(SceneObject parent) => card = new FriendFeedUI(parent);

    public List<FriendFeed> friendsFeedList { get; } = [];

    static BubbleBoyDatabase Numbers => BubbleBoyDatabase.Current;

    public void InitFriendsFeed(IEnumerable<IFollower> friends)
    {
        friendsFeedList.Clear();
        friendsFeedList.AddRange(Cards(friends));
        currentFeedVisibleID = Engine.Current.LooksChance.Below(friendsFeedList.Count);
        ShowCurrent();
    }

    public static IEnumerable<FriendFeed> Cards(IEnumerable<IFollower> friends)
    {
        var now = (long)ServerTime.getTime();
        var lucky =
            friends.Select(static friend => (friend, prize: BubbleBoyReward.Read(friend.Reward))).Where(one => one.prize?.expireTime > now).Take(MostFriends)
            .Select(static one => new FriendFeed(one.friend.Avatar, one.friend.GetFrame(), one.friend.Level, one.prize!.GetName(), one.friend.Name)).ToList();
        while (lucky.Count < Math.Max(1, Numbers.friendsFeedSize)) lucky.Add(Stranger());
        return lucky;
    }

    static FriendFeed Stranger()
    {
        var (chance, boosters) = (Engine.Current.LooksChance, GameData.Current.Boosters.boosters);
        var won = chance.Below(100) switch { < 25 => "COINS", < 75 => "DIAMONDS", _ => boosters[chance.Below(boosters.Length - 2)].shortInfo };
        return new(Faces.Of(""), AvatarFrame.Basic, chance.Between(6, 40), Texts.Get(won), Texts.Get("STRANGER"));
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
        currentTimeFeed = Numbers.timeToNextFeed;
        card.Setup(friendsFeedList[currentFeedVisibleID]);
    }
}

/// <summary>A card that shows a player's face and level, and what they have won.</summary>
sealed class FriendFeedUI : Panel
{
    const float Face = 50;

    readonly Picture avatar;
    readonly Panel frame;
    readonly Label level, infoText;

    public FriendFeedUI(SceneObject parent) : base("Friends feed", parent, Theme.Toast with { Radius = 30 })
    {
        BlocksPointer = false;
        this.Pin(At.TopLeft, 388, 62, 372, 14);
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(At.Left, Face, Face, 6);
        avatar = new Picture("Face", frame) { Radius = Face / 2 - 4 }.Fill(4);
        var star = new Icon("Star", this, Icons.Star).Centre(At.BottomLeft, 36, 36, 56, -16);
        level = new Label("Level", star, Theme.Raised(Theme.Smallest, Theme.Violet.Outline)).Fill(-4, 2, -4, 0);
        infoText = new Label("Told", this, Theme.Bold(17, Colour.White)) { Wraps = true }.Fill(76, 4, 18, 4);
    }

    public void Setup(FriendFeed feed)
    {
        (avatar.Model, frame.Style, level.Text) = (feed.avatar, FriendCardUI.FrameOf(feed.frame, Face), Texts.Number(feed.level));
        infoText.Text = Texts.Get("BUBBLE_BOY_FEED_WON", RichText.Escape(feed.name), feed.itemname);
    }
}
