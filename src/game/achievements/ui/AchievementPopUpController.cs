using Wendmoor.Art;

namespace Wendmoor.Achievements;

/// <summary>Shows the player's achievements with their medals and rewards.</summary>
sealed class AchievementPopUpController : UIElement
{
    const float Width = 760;

    ScrollView scrollRect = null!;
    Label achievementsCounter = null!;

    public override UIElementType uiElementType => UIElementType.achievement;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, 620, "ACHIEVEMENTS/TITLE");
        achievementsCounter = new Label("Count", sheet, Theme.Heading).FillWidthAtTop(36, 8, 20);
        scrollRect = new ScrollView("List", sheet).Fill(14, 48, 14, 10);
        scrollRect.Content.Layout = Layout.Column(8, padding: new Insets(2, 2, 10, 6));
    }

    public void Open(AchievementController achievements)
    {
        achievements.UpdateAchievements();
        foreach (var old in scrollRect.Content.Children.ToArray()) old.Destroy();
        var rows = achievements.AchievementList;
        foreach (var achievement in rows) _ = new UIAchievement(scrollRect.Content, achievement, Claim);
        achievementsCounter.Text = Texts.Get("ACHIEVEMENTS_COMPLETED", Texts.FormatNumber(rows.Sum(static row => row.stage - row.toCollect)),
            Texts.FormatNumber(rows.Count * AchievementInfo.StageCount));
        scrollRect.ScrollPosition = 0;
        Show(whenDone: () =>
        {
            achievements.achievementChecked = true;
            if (scrollRect.Content.Children.OfType<UIAchievement>()
                .FirstOrDefault(static row => row.HasUnclaimedReward) is { } first) scrollRect.ScrollIntoView(first);
        });
    }

    void Claim(Achievement achievement, UIAchievement row)
    {
        if (!achievement.ClaimReward(row.RewardPosition)) return;
        SoundsController.Instance.PlayReward();
        // Closes the popup so that the player can see the rewards fly. If there are more to collect, the trophy over the reception leads back here.
        Exit();
        if (scrollRect.Content.Children.OfType<UIAchievement>().Any(other => other != row && other.HasUnclaimedReward))
            AchievementBridge.Instance.HasUnseenStage = true;
    }
}

/// <summary>Shows one achievement in the list, with its medals, a task and the reward for it.</summary>
sealed class UIAchievement : Panel
{
    static readonly IconArt[] medals = [Icons.Medal(Fill.Gradient(0xE9A36B, 0xB9683A)), Icons.Medal(Fill.Gradient(0xF2F6FC, 0xAFC0D8)),
        Icons.Medal(Fill.Gradient(0xFFE773, 0xFFB21E))];

    readonly Button collectButton;

    public UIAchievement(Element list, Achievement achievement,
        Action<Achievement, UIAchievement> claim) : base(achievement.achievementInfo.achievementID, list, Theme.Tile)
    {
        this.FillColumnWidth(104);
        var info = achievement.achievementInfo;
        var stage = achievement.ShownStage;
        HasUnclaimedReward = achievement.toCollect > 0;
        for (var i = 0; i < medals.Length; i++)
        {
            var isWon = i < achievement.stage - achievement.toCollect;
            new Icon($"Medal {i + 1}", this, medals[i]) { IsGrey = !isWon, Alpha = isWon ? 1 : 0.3f }.Pin(Anchor.Left, 58, 58, 8 + i * 42, i == 1 ? 6 : -8);
        }
        new Label("Title", this, Theme.Heading) { Text = Texts.Get(info.titleString), Align = Align.Left }.Fill(166, 8, 176, 70);
        new Label("Task", this, Theme.Body(15, Theme.SoftTextColour)) { Text = info.GetQuestText(stage), Align = Align.Left, Wraps = true }.Fill(166, 33, 176, 33);
        var progress = new ProgressBar("Progress", this, achievement.completed ? Theme.Orange : Theme.Green) { Active = !HasUnclaimedReward }.Fill(166, 72, 176, 10);
        var required = info.requiredValues[stage];
        progress.Value = (float)achievement.progress / required;
        progress.Text = $"{Texts.FormatNumber(achievement.progress)} / {Texts.FormatNumber(required)}";
        var reward = new Element("Reward", this) { Layout = Layout.Row(5, along: Align.Centre), Alpha = achievement.completed && !HasUnclaimedReward ? 0.4f : 1 }
            .Centre(Anchor.Right, 150, 40, -90, HasUnclaimedReward ? -27 : -2);
        AddReward(Icons.Star, info.starRewards[stage]);
        AddReward(Icons.Diamond, info.diamondRewards[stage]);
        collectButton = new Button("Collect", this, Theme.Green) { Active = HasUnclaimedReward, TextSize = 18, Clicked = () => claim(achievement, this) }
            .WithTextKey("COLLECT").Centre(Anchor.Right, 150, 46, -90, 20);
        if (HasUnclaimedReward) Style = Theme.HighlightedTile;

        void AddReward(IconArt icon, int amount)
        {
            new Icon("Icon", reward, icon).Sized(32, 32);
            new Label("Amount", reward, Theme.Bold(18)) { Text = Texts.FormatNumber(amount), AutoSize = AutoSize.Width }.Sized(0, 28);
        }
    }

    public bool HasUnclaimedReward { get; }
    public System.Numerics.Vector2 RewardPosition => collectButton.Area.Centre;
}
