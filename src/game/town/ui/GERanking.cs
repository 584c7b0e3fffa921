using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>The three best players on a podium.</summary>
sealed class Podium : Element
{
    public const float Height = 210;

    public static readonly PanelStyle BackgroundStyle = new(Fill.Gradient(0x7C6BE8, 0x5A49C9), 18)
    { Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 4, LowerEdgeColour = Colour.Hex(0xB9A9F0) };

    static readonly (int Order, float X, float Height, float FaceSize, Fill Metal)[] steps =
        [(1, 0.20f, 58, 78, Fill.Gradient(0xF3F7FF, 0xB9C8E0)), (2, 0.80f, 44, 72, Fill.Gradient(0xF6C29A, 0xD88B57)),
        (0, 0.5f, 80, 92, Fill.Gradient(0xFFE773, 0xFFB21E))];

    static readonly IconArt crown = new(IconArt.Path("M 10 30 L 30 50 L 50 14 L 70 50 L 90 30 L 82 84 H 18 Z", Fill.Gradient(0xFFEB82, 0xFFA91F), growth: 6),
        IconArt.Disc(50, 66, 8, 0xF2514B), IconArt.Disc(28, 68, 5, 0x3F9BE8), IconArt.Disc(72, 68, 5, 0x3F9BE8));

    public static int StepCount => steps.Length;

    readonly float scale;
    readonly Element stepHolder;

    /// <summary>The height of the podium's steps, as a multiple of the usual height.</summary>
    public float StepScale { get; set; } = 1;

    public Podium(SceneObject parent, float scale = 1) : base("Podium", parent)
    {
        this.scale = scale;
        new PaintedElement("Light", this, (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(0, 0, size.X, size.Y));
            painter.Rays(new Vector2(size.X / 2, size.Y - 118 * scale), count: 14, width: 30 * scale, innerRadius: 5 * scale, outerRadius: 190 * scale,
                new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0), Colour.White.MultiplyOpacity(0.26f)), 10, Softness: 8));
        }).Fill();
        stepHolder = new Element("Best", this).Fill();
    }

    public void Show(IReadOnlyList<GELeaderboardEntryData> rows)
    {
        while (stepHolder.Children.Count > 0) stepHolder.Children[^1].Destroy();
        foreach (var (rankIndex, x, height, faceSize, metal) in steps)
            if (rankIndex < rows.Count
                && rows[rankIndex].contributor.score > 0) AddStep(rows[rankIndex], rankIndex, x, height * scale * StepScale, faceSize * scale, metal);
    }

    void AddStep(GELeaderboardEntryData entry, int rankIndex, float x, float height, float faceSize, Fill metal)
    {
        var step = new Panel($"Step {rankIndex + 1}", stepHolder, new PanelStyle(metal, 12) { Corners = new(12, 12, 0, 0) }) { BlocksPointer = false };
        step.AnchorMin = new(x, 1);
        step.AnchorMax = new(x, 1);
        step.Pivot = Anchor.Bottom;
        step.Size = new(116 * scale, height);
        new Label("Score", step, Theme.Outlined(22 * scale, Theme.HighlightedTextColour)) { Text = Texts.FormatNumber(entry.contributor.score) }.FillWidthAtTop(30 * scale, 10 * scale);
        var face = new Panel("Face", step,
            new PanelStyle(Fill.Gradient(0xDDF3FF, 0x9FD4FA), faceSize / 2) { Border = 4, BorderColour = metal.Top, ShadowBlur = 6, ShadowDrop = 4 })
            .Centre(Anchor.Top, faceSize, faceSize, 0, 4 - faceSize / 2);
        new Picture("Picture", face, entry.contributor.Avatar) { Radius = (faceSize - 8) / 2 }.Fill(4);
        new Button("Visit", face) { Colours = null, Clicked = entry.onAvatarClicked }.Fill();
        if (rankIndex == 0) new Icon("Crown", face, crown) { HasWhiteRim = true }.Centre(Anchor.Top, 48 * scale, 48 * scale, 0, -8 * scale);
    }
}

/// <summary>Shows the three best players on a podium. Below it is the part of the ranking around the player's own place.</summary>
sealed class GERankingSummary : Panel
{
    const float RowHeight = 48;
    const int RowCount = 3;

    readonly Podium podium;
    readonly GELeaderboardEntryUI[] nearbyRows = new GELeaderboardEntryUI[RowCount];
    readonly Label emptyText;
    readonly RankingFilter filter;

    public GERankingSummary(SceneObject parent) : base("Ranking", parent, Podium.BackgroundStyle)
    {
        podium = new Podium(this).FillWidthAtTop(Podium.Height - 3, 3, 3);
        var list = new Panel("List", this, new PanelStyle(Fill.Gradient(0xFFFFFF, 0xF2F8FF), 14) { Corners = new(0, 0, 14, 14) }).Fill(3, Podium.Height, 3, 3);
        for (var i = 0; i < RowCount; i++) nearbyRows[i] = new GELeaderboardEntryUI(list, RowHeight, showsPrize: false)
            .FillWidthAtTop(RowHeight, 8 + i * (RowHeight + 5), 8);
        emptyText = new Label("Nobody", list, Theme.Heading) { Wraps = true }.Fill(20, 10, 20, 70);
        filter = new RankingFilter(list).Pin(Anchor.Bottom, 340, 46, 0, -8);
    }

    public void Show(GELeaderboardPanelData data)
    {
        var rows = data.VisibleRows ?? [];
        podium.Show(rows);
        // List the player and those ranked next to them, but leave out anybody on the podium. If everybody is on the podium, list them all again
        // with their names.
        var playerIndex = rows.Select(static (row, index) => (row, index)).FirstOrDefault(static entry => entry.row.contributor.IsPlayer).index;
        var firstIndex = rows.Count > Podium.StepCount ? Math.Clamp(playerIndex - 1, Podium.StepCount, Math.Max(Podium.StepCount, rows.Count - RowCount))
            : rows.Any(static row => row.contributor.score > 0) ? 0 : rows.Count;
        for (var i = 0; i < RowCount; i++)
        {
            nearbyRows[i].Active = firstIndex + i < rows.Count;
            if (nearbyRows[i].Active) nearbyRows[i].Show(rows[firstIndex + i]);
        }
        emptyText.Active = !nearbyRows[0].Active;
        emptyText.WithTextKey(data.rows is null ? "EVENTS/COUNTING" : data.isFriendsToggleOn ? "EVENTS/NO_FRIENDS" : "EVENTS/NO_RANKING");
        filter.Show(data);
    }
}

/// <summary>Switches the ranking between all players and friends only.</summary>
sealed class RankingFilter : Element
{
    readonly Button allButton, friendsButton;

    public RankingFilter(SceneObject parent) : base("Whose", parent)
    {
        Layout = Layout.Row(8, along: Align.Centre);
        allButton = new Button("All", this, Theme.Blue) { TextSize = 18 }.WithTextKey("EVENTS/ALL").Sized(150, 46);
        friendsButton = new Button("Friends", this, Theme.White) { TextSize = 18, Icon = Icons.Friends, IconSize = 30 }.WithTextKey("EVENTS/FRIENDS").Sized(174, 46);
    }

    public void Show(GELeaderboardPanelData data)
    {
        allButton.Colours = data.isFriendsToggleOn ? Theme.White : Theme.Blue;
        friendsButton.Colours = data.isFriendsToggleOn ? Theme.Blue : Theme.White;
        allButton.Clicked = () => data.onFriendsToggle(false);
        friendsButton.Clicked = () => data.onFriendsToggle(true);
    }
}

/// <summary>A row of a ranking, with a player's place, face, name and score. Full rankings also show the prize for that place.</summary>
sealed class GELeaderboardEntryUI : Panel
{
    static readonly PanelStyle playerStyle = new(Fill.Gradient(0xFFF3BE, 0xFFE08A), 12) { Border = 2.5f, BorderColour = Colour.Hex(0xF3B93C) },
        otherStyle = new(Fill.Gradient(0xF0F6FE, 0xE4EEFB), 12);

    /// <summary>The style for each prize, beginning with the first prize.</summary>
    static readonly PanelStyle[] prizeStyles =
        [otherStyle with { Face = Fill.Gradient(0xFFF6CF, 0xFFE79B) }, otherStyle with { Face = Fill.Gradient(0xF6F1FF, 0xE2D5FC) },
        otherStyle with { Face = Fill.Gradient(0xE9F9E0, 0xCFEFC0) }, otherStyle with { Face = Fill.Gradient(0xE3F4FF, 0xC9E7FB) }];

    readonly Label rankText, nameText, scoreText;
    readonly Picture avatarImage, prizeImage;
    readonly Panel frame;
    readonly LevelStar levelStar;
    readonly Button button;
    readonly float faceSize;
    readonly bool showsPrize;

    public GELeaderboardEntryUI(SceneObject parent, float height, bool showsPrize) : base("Entry", parent, otherStyle)
    {
        this.showsPrize = showsPrize;
        rankText = new Label("Place", this, Theme.Bold(19)).Pin(Anchor.Left, 44, 40, 4);
        faceSize = height - 6;
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(Anchor.Left, faceSize, faceSize, 48);
        avatarImage = new Picture("Face", frame) { Radius = faceSize / 2 - 4 }.Fill(4);
        levelStar = new LevelStar(frame) { HasWhiteRim = true }.Centre(Anchor.BottomRight, 26, 26, -6, -6);
        nameText = new Label("Name", this, Theme.Bold(18)) { Align = Align.Left }.Fill(58 + faceSize, 0, showsPrize ? 160 : 66, 0);
        scoreText = new Label("Score", this, Theme.Bold(20)) { Align = Align.Right }.Pin(Anchor.Right, 70, 40, showsPrize ? -78 : -10);
        prizeImage = new Picture("Prize", this) { Active = showsPrize }.Pin(Anchor.Right, height - 4, height - 4, -12);
        button = new Button("Visit", this) { Colours = null }.Fill();
    }

    public void Show(GELeaderboardEntryData data)
    {
        var contributor = data.contributor;
        Style = contributor.IsPlayer ? playerStyle : showsPrize && data.prizeIndex is { } tier ? prizeStyles[Math.Min(tier, prizeStyles.Length - 1)]
            : otherStyle;
        rankText.Text = Texts.FormatNumber(data.rank);
        scoreText.Text = Texts.FormatNumber(contributor.score);
        nameText.Text = contributor.IsPlayer ? Texts.Get("EVENTS/YOU") : RichText.Escape(contributor.Name);
        avatarImage.Model = contributor.Avatar;
        frame.Style = FriendCardUI.GetFrameStyle(contributor.GetFrame(), faceSize);
        levelStar.Level = contributor.IsPlayer ? Game.Instance.gameState().GetHospitalLevel() : contributor.Level;
        prizeImage.Model = data.prizePicture ?? "";
        button.Clicked = data.onAvatarClicked;
        button.Active = !contributor.IsPlayer;
    }
}

sealed class GELeaderboard : Element
{
    const float RowHeight = 58;

    readonly RankingList<GELeaderboardEntryData> list;

    public GELeaderboard(SceneObject parent) : base("Leaderboard", parent) =>
        list = new RankingList<GELeaderboardEntryData>(this, RowHeight, static parent => new GELeaderboardEntryUI(parent, RowHeight, showsPrize: true),
            static (row, data) => ((GELeaderboardEntryUI)row).Show(data), static data => data.contributor.IsPlayer).Fill();

    public void ScrollToTop() => list.ScrollToTop();

    public void Show(IReadOnlyList<GELeaderboardEntryData>? rows, string emptyTextKey) => list.Show(rows ?? [], rows is null ? "EVENTS/COUNTING" : emptyTextKey);
}

/// <summary>
/// The page with the current event's ranking, which can be limited to friends. The three best players and the prize for the player's place are on
/// the left, and the full list is beside them.
/// </summary>
sealed class GELeaderboardPanelUI : Element
{
    const float LeftWidth = 500, PodiumHeight = 372, PodiumHeightAlone = 506;

    readonly GELeaderboard leaderboard;
    readonly Podium podium;
    readonly Label rankText, scoreText;
    readonly Picture prize;
    readonly Element playerPanel, stage;
    readonly RankingFilter filter;

    public void ScrollToTop() => leaderboard.ScrollToTop();

    public GELeaderboardPanelUI(SceneObject parent) : base("Ranking page", parent)
    {
        stage = new Panel("Stage", this, Podium.BackgroundStyle);
        podium = new Podium(stage, scale: 1.35f).Fill(3);
        playerPanel = new Panel("Your place", this, Theme.HighlightedTile).Pin(Anchor.TopLeft, LeftWidth, 124, 12, PodiumHeight + 22);
        prize = new Picture("Prize", playerPanel).Pin(Anchor.Left, 108, 108, 16, -2);
        rankText = new Label("Place", playerPanel, Theme.Bold(34)) { Align = Align.Left }.Fill(142, 0, 130, 4);
        scoreText = new Label("Score", playerPanel, Theme.Bold(30, Theme.HighlightedTextColour)) { Align = Align.Right }.Pin(Anchor.Right, 110, 46, -22, -2);
        filter = new RankingFilter(this).Pin(Anchor.BottomLeft, LeftWidth, 46, 12, -14);
        leaderboard = new GELeaderboard(this).Fill(LeftWidth + 24, 12, 12, 12);
    }

    public void Fill(GELeaderboardPanelData data)
    {
        leaderboard.Show(data.VisibleRows, data.isFriendsToggleOn ? "EVENTS/NO_FRIENDS" : "EVENTS/NO_RANKING");
        var player = data.VisibleRows?.FirstOrDefault(static row => row.contributor.IsPlayer);
        podium.StepScale = player is null ? 2.5f : 1.45f;
        podium.Show(data.VisibleRows ?? []);
        playerPanel.Active = player is not null;
        stage.Pin(Anchor.TopLeft, LeftWidth, playerPanel.Active ? PodiumHeight : PodiumHeightAlone, 12, 12);
        if (player is not null)
        {
            rankText.Text = Texts.Get("EVENTS/YOUR_PLACE", Texts.FormatNumber(player.rank));
            scoreText.Text = Texts.FormatNumber(player.contributor.score);
            prize.Model = player.prizePicture ?? "";
        }
        filter.Show(data);
    }
}
