using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>The three best players on a podium.</summary>
sealed class Podium : Element
{
    public const float Height = 210;

    public static readonly PanelStyle Stage = new(Fill.Of(0x7C6BE8, 0x5A49C9), 18)
    { Border = 3, BorderColour = Colour.White, Lip = 4, LipColour = Colour.Hex(0xB9A9F0) };

    static readonly (int Order, float X, float Height, float Face, Fill Metal)[] podium =
        [(1, 0.20f, 58, 78, Fill.Of(0xF3F7FF, 0xB9C8E0)), (2, 0.80f, 44, 72, Fill.Of(0xF6C29A, 0xD88B57)), (0, 0.5f, 80, 92, Fill.Of(0xFFE773, 0xFFB21E))];

    static readonly IconArt crown = new(IconArt.Path("M 10 30 L 30 50 L 50 14 L 70 50 L 90 30 L 82 84 H 18 Z", Fill.Of(0xFFEB82, 0xFFA91F), 6),
        IconArt.Disc(50, 66, 8, 0xF2514B), IconArt.Disc(28, 68, 5, 0x3F9BE8), IconArt.Disc(72, 68, 5, 0x3F9BE8));

    public static int Steps => podium.Length;

    readonly float size;
    readonly Element best;

    /// <summary>The height of the podium's steps, as a multiple of the usual height.</summary>
    public float Rise { get; set; } = 1;

    /// <param name="size">The scale of the podium.</param>
    public Podium(SceneObject parent, float size = 1) : base("Podium", parent)
    {
        this.size = size;
        new Drawing("Light", this, (painter, room) =>
        {
            using var inside = painter.Clip(new Rect(0, 0, room.X, room.Y));
            painter.Rays(new Vector2(room.X / 2, room.Y - 118 * size), 14, 30 * size, 5 * size, 190 * size,
                new BoxStyle(new Fill(Colour.White.Faded(0), Colour.White.Faded(0.26f)), 10, Softness: 8));
        }).Fill();
        best = new Element("Best", this).Fill();
    }

    public void Show(IReadOnlyList<GELeaderboardEntryData> rows)
    {
        while (best.Children.Count > 0) best.Children[^1].Destroy();
        foreach (var (order, x, height, face, metal) in podium)
            if (order < rows.Count && rows[order].contributor.score > 0) Step(rows[order], order, x, height * size * Rise, face * size, metal);
    }

    void Step(GELeaderboardEntryData who, int order, float x, float height, float side, Fill metal)
    {
        var step = new Panel($"Step {order + 1}", best, new PanelStyle(metal, 12) { Corners = new(12, 12, 0, 0) }) { BlocksPointer = false };
        (step.AnchorMin, step.AnchorMax, step.Pivot, step.Size) = (new(x, 1), new(x, 1), At.Bottom, new(116 * size, height));
        new Label("Score", step, Theme.Raised(22 * size, Theme.TextGift)) { Text = Texts.Number(who.contributor.score) }.Strip(0, 30 * size, 10 * size);
        var face = new Panel("Face", step,
            new PanelStyle(Fill.Of(0xDDF3FF, 0x9FD4FA), side / 2) { Border = 4, BorderColour = metal.Top, ShadowBlur = 6, ShadowDrop = 4 })
            .Centre(At.Top, side, side, 0, 4 - side / 2);
        new Picture("Picture", face, who.contributor.Avatar) { Radius = (side - 8) / 2 }.Fill(4);
        new Button("Visit", face) { Look = null, Clicked = who.onAvatarClicked }.Fill();
        if (order == 0) new Icon("Crown", face, crown) { Stands = true }.Centre(At.Top, 48 * size, 48 * size, 0, -8 * size);
    }
}

/// <summary>Shows the three best players on a podium, and below them a list of the players whose scores are close to the player's own.</summary>
sealed class GERankingGlance : Panel
{
    const float RowHeight = 48;
    const int Rows = 3;

    readonly Podium best;
    readonly GELeaderboardEntryUI[] near = new GELeaderboardEntryUI[Rows];
    readonly Label nobody;
    readonly WhoseRanking whose;

    public GERankingGlance(SceneObject parent) : base("Ranking", parent, Podium.Stage)
    {
        best = new Podium(this).Strip(0, Podium.Height - 3, 3, 3);
        var list = new Panel("List", this, new PanelStyle(Fill.Of(0xFFFFFF, 0xF2F8FF), 14) { Corners = new(0, 0, 14, 14) }).Fill(3, Podium.Height, 3, 3);
        for (var i = 0; i < Rows; i++) near[i] = new GELeaderboardEntryUI(list, RowHeight, hasPrize: false).Strip(0, RowHeight, 8 + i * (RowHeight + 5), 8);
        nobody = new Label("Nobody", list, Theme.Heading) { Wraps = true }.Fill(20, 10, 20, 70);
        whose = new WhoseRanking(list).Pin(At.Bottom, 340, 46, 0, -8);
    }

    public void Show(GELeaderboardPanelData data)
    {
        var rows = data.Ranked ?? [];
        best.Show(rows);
        // List the player and those ranked next to them, but leave out anybody on the podium. If everybody is on the podium, list them all again
        // with their names.
        var own = rows.Select(static (row, place) => (row, place)).FirstOrDefault(static one => one.row.contributor.IsPlayer).place;
        var first = rows.Count > Podium.Steps ? Math.Clamp(own - 1, Podium.Steps, Math.Max(Podium.Steps, rows.Count - Rows))
            : rows.Any(static row => row.contributor.score > 0) ? 0 : rows.Count;
        for (var i = 0; i < Rows; i++)
        {
            near[i].Active = first + i < rows.Count;
            if (near[i].Active) near[i].Show(rows[first + i]);
        }
        nobody.Active = !near[0].Active;
        nobody.Says(data.rows is null ? "EVENTS/COUNTING" : data.isFriendsToggleOn ? "EVENTS/NO_FRIENDS" : "EVENTS/NO_RANKING");
        whose.Show(data);
    }
}

/// <summary>Switches the ranking between all players and friends only.</summary>
sealed class WhoseRanking : Element
{
    readonly Button all, friends;

    public WhoseRanking(SceneObject parent) : base("Whose", parent)
    {
        Layout = Layout.Row(8, along: Align.Centre);
        all = new Button("All", this, Theme.Blue) { TextSize = 18 }.Says("EVENTS/ALL").Sized(150, 46);
        friends = new Button("Friends", this, Theme.White) { TextSize = 18, Icon = Icons.Friends, IconSize = 30 }.Says("EVENTS/FRIENDS").Sized(174, 46);
    }

    public void Show(GELeaderboardPanelData data)
    {
        (all.Look, friends.Look) = data.isFriendsToggleOn ? (Theme.White, Theme.Blue) : (Theme.Blue, Theme.White);
        (all.Clicked, friends.Clicked) = (() => data.onFriendsToggle(false), () => data.onFriendsToggle(true));
    }
}

/// <summary>A row of a ranking, with the player's place, face, name and score. Full rankings also show the prize for that place.</summary>
sealed class GELeaderboardEntryUI : Panel
{
    static readonly PanelStyle own = new(Fill.Of(0xFFF3BE, 0xFFE08A), 12) { Border = 2.5f, BorderColour = Colour.Hex(0xF3B93C) },
        other = new(Fill.Of(0xF0F6FE, 0xE4EEFB), 12);

    /// <summary>The style for each prize, beginning with the first prize.</summary>
    static readonly PanelStyle[] tiers = [other with { Face = Fill.Of(0xFFF6CF, 0xFFE79B) }, other with { Face = Fill.Of(0xF6F1FF, 0xE2D5FC) },
        other with { Face = Fill.Of(0xE9F9E0, 0xCFEFC0) }, other with { Face = Fill.Of(0xE3F4FF, 0xC9E7FB) }];

    readonly Label place, nameText, scoreText;
    readonly Picture avatarImage, prizeImage;
    readonly Panel frame;
    readonly LevelStar level;
    readonly Button button;
    readonly float face;
    readonly bool hasPrize;

    public GELeaderboardEntryUI(SceneObject parent, float height, bool hasPrize) : base("Entry", parent, other)
    {
        this.hasPrize = hasPrize;
        place = new Label("Place", this, Theme.Bold(19)).Pin(At.Left, 44, 40, 4);
        face = height - 6;
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(At.Left, face, face, 48);
        avatarImage = new Picture("Face", frame) { Radius = face / 2 - 4 }.Fill(4);
        level = new LevelStar(frame) { Stands = true }.Centre(At.BottomRight, 26, 26, -6, -6);
        nameText = new Label("Name", this, Theme.Bold(18)) { Align = Align.Left }.Fill(58 + face, 0, hasPrize ? 160 : 66, 0);
        scoreText = new Label("Score", this, Theme.Bold(20)) { Align = Align.Right }.Pin(At.Right, 70, 40, hasPrize ? -78 : -10);
        prizeImage = new Picture("Prize", this) { Active = hasPrize }.Pin(At.Right, height - 4, height - 4, -12);
        button = new Button("Visit", this) { Look = null }.Fill();
    }

    public void Show(GELeaderboardEntryData data)
    {
        var who = data.contributor;
        Style = who.IsPlayer ? own : hasPrize && data.prize is { } tier ? tiers[Math.Min(tier, tiers.Length - 1)] : other;
        (place.Text, scoreText.Text) = (Texts.Number(data.place), Texts.Number(who.score));
        nameText.Text = who.IsPlayer ? Texts.Get("EVENTS/YOU") : RichText.Escape(who.Name);
        (avatarImage.Model, frame.Style) = (who.Avatar, FriendCardUI.FrameOf(who.GetFrame(), face));
        level.Level = who.IsPlayer ? Game.Instance.gameState().GetHospitalLevel() : who.Level;
        prizeImage.Model = data.prizePicture ?? "";
        (button.Clicked, button.Active) = (data.onAvatarClicked, !who.IsPlayer);
    }
}

/// <summary>A full ranking.</summary>
sealed class GELeaderboard : Element
{
    const float RowHeight = 58;

    readonly RankingList<GELeaderboardEntryData> list;

    public GELeaderboard(SceneObject parent) : base("Leaderboard", parent) =>
        list = new RankingList<GELeaderboardEntryData>(this, RowHeight, static parent => new GELeaderboardEntryUI(parent, RowHeight, hasPrize: true),
            static (row, data) => ((GELeaderboardEntryUI)row).Show(data), static data => data.contributor.IsPlayer).Fill();

    public void Begin() => list.Begin();

    public void Show(IReadOnlyList<GELeaderboardEntryData>? rows, string emptyTerm) => list.Show(rows ?? [], rows is null ? "EVENTS/COUNTING" : emptyTerm);
}

/// <summary>
/// The ranking of the current event, for everybody or for friends only. The three best players and the prize for the player's place are on the
/// left, and the full list is beside them.
/// </summary>
sealed class GELeaderboardPanelUI : Element
{
    const float Left = 500, Best = 372, BestAlone = 506;

    readonly GELeaderboard leaderboard;
    readonly Podium podium;
    readonly Label place, score;
    readonly Picture prize;
    readonly Element own, stage;
    readonly WhoseRanking whose;

    public void Begin() => leaderboard.Begin();

    public GELeaderboardPanelUI(SceneObject parent) : base("Ranking page", parent)
    {
        stage = new Panel("Stage", this, Podium.Stage);
        podium = new Podium(stage, 1.35f).Fill(3);
        own = new Panel("Your place", this, Theme.GiftTile).Pin(At.TopLeft, Left, 124, 12, Best + 22);
        prize = new Picture("Prize", own).Pin(At.Left, 108, 108, 16, -2);
        place = new Label("Place", own, Theme.Bold(34)) { Align = Align.Left }.Fill(142, 0, 130, 4);
        score = new Label("Score", own, Theme.Bold(30, Theme.TextGift)) { Align = Align.Right }.Pin(At.Right, 110, 46, -22, -2);
        whose = new WhoseRanking(this).Pin(At.BottomLeft, Left, 46, 12, -14);
        leaderboard = new GELeaderboard(this).Fill(Left + 24, 12, 12, 12);
    }

    public void Fill(GELeaderboardPanelData data)
    {
        leaderboard.Show(data.Ranked, data.isFriendsToggleOn ? "EVENTS/NO_FRIENDS" : "EVENTS/NO_RANKING");
        var player = data.Ranked?.FirstOrDefault(static row => row.contributor.IsPlayer);
        podium.Rise = player is null ? 2.5f : 1.45f;
        podium.Show(data.Ranked ?? []);
        own.Active = player is not null;
        stage.Pin(At.TopLeft, Left, own.Active ? Best : BestAlone, 12, 12);
        if (player is not null)
        {
            (place.Text, score.Text) = (Texts.Get("EVENTS/YOUR_PLACE", Texts.Number(player.place)), Texts.Number(player.contributor.score));
            prize.Model = player.prizePicture ?? "";
        }
        whose.Show(data);
    }
}
