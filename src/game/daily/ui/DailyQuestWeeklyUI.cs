using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>
/// The summary of a week that is over, with all rewards that haven't been taken yet. When the player confirms it, these rewards are paid and the
/// next week begins.
/// </summary>
sealed class DailyQuestWeeklyUI : UIElement
{
    Label counterText = null!, emptyText = null!;
    Element presents = null!;
    Button confirm = null!;
    List<RewardPackage> rewardsToClaim = [];

    static DailyQuestController Quests => AllFeatures.Get<DailyFeature>().Quests;

    public override UIElementType uiElementType => UIElementType.dailyQuestDaily;

    protected override void Build()
    {
        var sheet = MakeFrame(720, 540);
        var counter = new Panel("Counter", sheet, Theme.HighlightedTile) { BlocksPointer = false }.Pin(Anchor.Top, 460, 46, 0, 16);
        new Icon("Star", counter, Icons.GoldStar).Pin(Anchor.Left, 34, 34, 12);
        counterText = new Label("Days", counter, Theme.HighlightedText).Fill(52, 0, 14, 0);
        presents = new Element("Pile", sheet);
        emptyText = new Label("Nothing", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("DAILY_QUESTS/WEEKLY_EMPTY").Fill(60, 80, 60, 100);
        confirm = new Button("Confirm", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = ButtonConfirm }.Pin(Anchor.Bottom, 300, 60, 0, -18);
    }

    public void Open() => Open(Quests.GetAllDailyQuests, RewardPackage.CreateUnclaimedRewards(Quests.GetAllDailyQuests));

    internal void Open(IReadOnlyList<DailyQuest> week, List<RewardPackage> rewards)
    {
        const float width = 124, height = 138;
        rewardsToClaim = rewards;
        counterText.Text = Texts.Get("DAILY_QUESTS/WEEKLY_COUNT", week.Count(static quest => quest.IsCompleted));
        Title = Texts.Get(rewards.Count > 0 ? "DAILY_QUESTS/WEEKLY_SUMMARY" : "DAILY_QUESTS/NEW_QUESTS_AVAILABLE");
        confirm.WithTextKey(rewards.Count > 0 ? "DAILY_QUESTS/WEEKLY_TAKE" : "DAILY_QUESTS/WEEKLY_BEGIN");
        emptyText.Active = rewards.Count == 0;
        presents.Active = rewards.Count > 0;
        while (presents.Children.Count > 0) presents.Children[^1].Destroy();
        foreach (var package in rewards)
        {
            var tile = new PictureTile($"Present {presents.Children.Count + 1}", presents, Theme.HighlightedTile, new Picture("Picture", null, package.ModelName), GetTitle(package),
                width, height)
            { Zoom = 0 };
            tile.Animate(Durations.Appear, t => tile.Zoom = t, Ease.OutBack, delay: 0.4f + presents.Children.Count * 0.12f, channel: nameof(tile.Zoom));
        }
        var rows = Math.Max(1, (rewards.Count + 4) / 5);
        var columns = Math.Max(1, (rewards.Count + rows - 1) / rows);
        presents.Layout = Layout.Grid(columns, 10);
        presents.Pin(Anchor.Top, columns * (width + 10) - 10, rows * (height + 10), 0, 78);
        Frame.Size = Frame.Size with { Y = GetFrameHeight(78 + rows * (height + 10) + 92) };
        Show();
    }

    void ButtonConfirm()
    {
        Exit();
        Quests.ClaimRewardWeekly(rewardsToClaim);
        if (rewardsToClaim.Count == 0) ShowQuests();
        for (var i = 0; i < rewardsToClaim.Count; i++)
        {
            var package = rewardsToClaim[i];
            var isLast = i == rewardsToClaim.Count - 1;
            new PrizeBox(GetTitle(package), package.ModelName, package.RewardListInPackage)
            {
                HasFollowingBox = !isLast,
                Closed = isLast ? ShowQuests : null,
            }.Show();
        }
    }

    static void ShowQuests()
    {
        if (UIController.getHospital is { } hub) DailyFeature.OpenTab(hub, DailyQuestAndDailyRewardUITabController.QuestsTab);
    }

    static string GetTitle(RewardPackage package) => package.PackageRewardQuality switch
    {
        RewardPackage.RewardQuality.SuperGrand => Texts.Get("DAILY_QUESTS/SUPER_GRAND"),
        RewardPackage.RewardQuality.Super => Texts.Get("DAILY_QUESTS/SUPER"),
        _ => Texts.Get("DAILY_QUESTS/DAY_X", package.Day + 1),
    };
}
