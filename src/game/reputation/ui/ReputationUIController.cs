using Wendmoor.Art;

namespace Wendmoor.ReputationSystem;

/// <summary>Shows the hospital's reputation in each category, and the ranking of the players with the best reputation.</summary>
public sealed class ReputationUIController : UIElement
{
    const float Width = 1120, Height = 660, TitleHeight = 78, LeftPanelWidth = 370, Gap = 14, TabWidth = 150;

    static readonly PanelStyle panelStyle = new(Fill.Gradient(0x7C6BE8, 0x5A49C9), 18)
    { Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 4, LowerEdgeColour = Colour.Hex(0xB9A9F0) };

    readonly List<PopupBookmark> tabButtons = [];
    RankingList<RankingEntry> rankingList = null!;
    Icon picture = null!;
    Label level = null!, levelName = null!, info = null!;
    ProgressBar progress = null!;
    Toggle friendsFilter = null!;
    int currentlyVisibleCategory;

    static Reputation Feature => AllFeatures.Get<Reputation>();
    ReputationCategory CurrentCategory => Feature.Controller.Categories[currentlyVisibleCategory];

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, titleHeight: TitleHeight);
        var tabs = new Element("Tabs", Frame) { Layout = Layout.Row(6) }.Pin(Anchor.TopLeft, 480, 70, 34, 8);
        foreach (var category in Feature.Controller.Categories)
        {
            var index = tabButtons.Count;
            tabButtons.Add(new PopupBookmark(category.Name, tabs, category.Icon, $"CATEGORY_{category.Name.ToUpperInvariant()}", TabWidth)
            { Clicked = () => SetContentActive(index) });
        }
        new Label("Heading", Frame, Theme.PopupTitle).WithTextKey("REPUTATION/TITLE").Pin(Anchor.TopRight, 500, 56, -54, 10);

        var ownPanel = new Panel("Own name", sheet, panelStyle).Pin(Anchor.TopLeft, LeftPanelWidth, Height - TitleHeight - 12 - 2 * Gap, Gap, Gap);
        new PaintedElement("Light", ownPanel, static (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 8));
            painter.Rays(new(size.X / 2, 130), count: 14, width: 36, innerRadius: 10, outerRadius: 320,
                new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0), Colour.White.MultiplyOpacity(0.24f)), Radius: 10, Softness: 8));
        }).Fill();
        picture = new Icon("Picture", ownPanel) { HasWhiteRim = true }.Centre(Anchor.Top, 150, 150, 0, 126);
        var star = new Icon("Star", ownPanel, Icons.Star) { HasWhiteRim = true }.Centre(Anchor.Top, 72, 72, 72, 182);
        level = new Label("Level", star, Theme.Outlined(26, Theme.Violet.Outline)).Fill(0, 6, 0, 0);
        levelName = new Label("Saying", ownPanel, Theme.Outlined(26, Theme.Violet.Outline)) { Wraps = true }.FillWidthAtTop(70, 228, 20);
        progress = new ProgressBar("Progress", ownPanel, Theme.Orange) { TextSize = 17 }.FillWidthAtTop(34, 312, 34);
        info = new Label("Info", new Panel("Info panel", ownPanel, Theme.Sheet with { LowerEdgeHeight = 0, Radius = 14 }) { BlocksPointer = false }.FillWidthAtBottom(136, -14, 14),
            Theme.Body(17))
        { Wraps = true }
            .Fill(14, 6, 14, 6);

        rankingList = new RankingList<RankingEntry>(sheet, LeaderboardItem.Height, static parent => new LeaderboardItem(parent),
                static (row, entry) => ((LeaderboardItem)row).Show(entry), static entry => entry.Contestant.IsPlayer)
            .Fill(LeftPanelWidth + 2 * Gap, Gap, Gap, 62);
        var filter = new Element("Filter", sheet).Pin(Anchor.BottomRight, 300, 44, -Gap - 6, -10);
        new Label("Text", filter, Theme.Heading) { Align = Align.Right }.WithTextKey("REPUTATION/FRIENDS_ONLY").Fill(0, 0, 78, 0);
        friendsFilter = new Toggle("Friends only", filter) { Changed = _ => Refresh() }.Pin(Anchor.Right, 64, 34);
    }

    public void Open()
    {
        SetContentActive(currentlyVisibleCategory);
        Show(preservesHovers: true, whenDone: static () => NotificationCenter.Instance.ReputationOpened.Invoke(new BaseNotificationEventArgs()));
    }

    public void SetContentActive(int index)
    {
        if (index < 0 || index >= tabButtons.Count) return;
        currentlyVisibleCategory = index;
        for (var i = 0; i < tabButtons.Count; i++) tabButtons[i].SetBookmarkSelected(i == index);
        var category = CurrentCategory;
        picture.Art = category.Icon;
        level.Text = Texts.FormatNumber(category.Level);
        levelName.Text = category.GetLevelName(category.Level);
        info.Text = category.Info;
        progress.Value = 0;
        progress.AnimateTo(category.AmountOnCurrentLevel / (float)category.CurrentLevelTargetAmount);
        progress.Text = category.IsAtMaxLevel ? Texts.FormatNumber(category.CurrentReputationAmount)
            : $"{Texts.FormatNumber(category.AmountOnCurrentLevel)} / {Texts.FormatNumber(category.CurrentLevelTargetAmount)}";
        picture.Animate(Durations.Appear, t => picture.Zoom = 0.7f + 0.3f * t, Ease.OutBack, channel: nameof(picture.Zoom));
        rankingList.Show([], "REPUTATION/LOADING");
        Refresh();
    }

    void Refresh() => _ = FetchRanking(CurrentCategory);

    async Task FetchRanking(ReputationCategory category)
    {
        var session = PlayerSession.ForCurrentScene;
        IReadOnlyList<ReputationContestant>? ranking = null;
        try { ranking = await Feature.Leaderboard.GetRanking(category); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Can't fetch the ranking: {exception.GetBaseException().Message}"); }
        if (session.IsOver || IsDestroyed || category != CurrentCategory) return;
        rankingList.ScrollToTop();
        ShowRanking(ranking ?? [], category);
    }

    void ShowRanking(IReadOnlyList<ReputationContestant> ranking, ReputationCategory category) =>
        rankingList.Show([.. ranking.Select((contestant, index) => new RankingEntry(contestant, category, index))
            .Where(entry => !friendsFilter.IsOn || entry.Contestant.IsPlayer || entry.Contestant.IsFriend)], "REPUTATION/NO_LIST");
}
