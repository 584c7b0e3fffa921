using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A place at the edge of the main screen where features put their buttons, one after another.</summary>
public enum HudPlace { Left, Right, BottomLeft, BottomRight }

/// <summary>
/// What lies over the map while nothing else is open: level, counters, and the buttons of the features, each of which adds its own:
/// <code>hub.MainScreen.AddButton(HudPlace.Left, "Quests", Theme.Violet, Icons.Quests, "QUESTS", quests.Open);</code>
/// There is room for all of them: a side that is full begins a second column, and what no longer fits into a corner goes to the side above it.
/// </summary>
public sealed class MainScreen
{
    const float CornerButton = 96, SideButton = 72, SideGap = 24, CornerGap = 20;
    const float CornerMargin = 26;
    const int MostInCorner = 5;

    // The sides lie between level and counters above and the corners' buttons below.
    const float SidesBegin = 96, SidesEnd = 146;

    // At the right, the stock shows below the counters what comes in.
    const float BelowStock = 32;

    readonly Dictionary<HudPlace, Element> places = [];
    readonly Dictionary<HudPlace, Element> edges = [];

    internal MainScreen(Element holder)
    {
        Holder = holder;
        LevelBar = new LevelBar(holder).Pin(At.TopLeft, 264, 76, 12, 3);
        Counters = new Element("Counters", holder) { Layout = Layout.Row(30, across: Align.Centre, along: Align.Right) }.Pin(At.TopRight, 620, 40, -20, 20);
        Side(HudPlace.Left, At.TopLeft, Align.Left);
        Side(HudPlace.Right, At.TopRight, Align.Right);
        Corner(HudPlace.BottomLeft, At.BottomLeft, Align.Left);
        Corner(HudPlace.BottomRight, At.BottomRight, Align.Right);

        void Side(HudPlace place, Vector2 at, Align from)
        {
            var (x, begin) = from == Align.Left ? (Theme.Margin, SidesBegin) : (-Theme.Margin, SidesBegin + BelowStock);
            edges[place] = new Element($"{place} edge", holder)
            {
                Layout = Layout.Column(SideGap, across: from), AnchorMin = at, AnchorMax = at with { Y = 1 },
                Pivot = at, Offset = new(x, begin), Size = new(300, -begin - SidesEnd),
            };
            places[place] = new Element(place.ToString(), edges[place]) { Layout = Layout.Flow(SideGap, from) }.Sized(300, 0, grows: 1);
        }

        void Corner(HudPlace place, Vector2 at, Align along) =>
            edges[place] = places[place] = new Element(place.ToString(), holder) { Layout = Layout.Row(CornerGap, along: along) }
            .Pin(at, MostInCorner * (CornerButton + CornerGap), CornerButton, along == Align.Left ? CornerMargin : -CornerMargin, -36);
    }

    public Element Holder { get; }
    public LevelBar LevelBar { get; }
    public Element Counters { get; }

    /// <summary>Everything that slides away while the main screen is hidden, with the way out that it takes.</summary>
    internal IEnumerable<(Element Part, Vector2 WayOut)> Parts =>
    [
        (LevelBar, new(0, -110)), (edges[HudPlace.Left], new(-400, 0)), (edges[HudPlace.Right], new(400, 0)),
        (edges[HudPlace.BottomLeft], new(0, 180)), (edges[HudPlace.BottomRight], new(0, 180)),
    ];

    /// <summary>How far the buttons in a lower corner reach into the screen; those of a side reach less far than one of them.</summary>
    internal float WidthOf(HudPlace corner)
    {
        var (buttons, shown) = (places[corner].Children, 0);
        for (var i = 0; i < buttons.Count; i++)
            if (buttons[i].Active) shown++;
        return CornerMargin + Math.Max(shown, 1) * (CornerButton + CornerGap) - CornerGap;
    }

    /// <summary>Whether a button or panel lies over some of that part of the canvas.</summary>
    internal bool Covers(Rect area)
    {
        return Parts.Any(part => Lies(part.Part));

        bool Lies(Element over) =>
            over.Active && (over.BlocksPointer ? over.Area.Overlaps(area) : over.Children.Any(child => child is Element inner && Lies(inner)));
    }

    internal UICounterScript AddCounter(string name, IconArt icon, float width) => new(name, Counters, icon, width);

    /// <summary>A round button with its name across its lower edge.</summary>
    /// <param name="textKey">The key of its name.</param>
    /// <param name="atHome">Whether it is of use in the player's own hospital.</param>
    /// <param name="onVisits">Whether it is of use in another player's hospital.</param>
    public HudButton AddButton(HudPlace place, string name, Paintwork look, IconArt icon, string textKey, Action clicked,
        bool atHome = true, bool onVisits = false)
    {
        if (place is HudPlace.BottomLeft or HudPlace.BottomRight && places[place].Children.Count >= MostInCorner)
            place = place == HudPlace.BottomLeft ? HudPlace.Left : HudPlace.Right;
        var size = place is HudPlace.Left or HudPlace.Right ? SideButton : CornerButton;
        var button = new HudButton(name, places[place], look, icon, textKey, size) { Clicked = clicked, AtHome = atHome, OnVisits = onVisits };
        button.Show(isVisiting);
        return button;
    }

    /// <summary>
    /// A panel at the screen's side, above that side's buttons, which move down for it while it is active:
    /// <code>var goals = hub.MainScreen.AddPanel(HudPlace.Left, "Goals", 260, 150);</code>
    /// </summary>
    public Element AddPanel(HudPlace side, string name, float width, float height)
    {
        var panel = new Element(name, edges[side]).Sized(width, height);
        panel.SiblingIndex = places[side].SiblingIndex;
        return panel;
    }

    /// <summary>The season's; it makes way for a minute to whoever looks at a box that is for sale.</summary>
    public HudButton? EventButton { get; set; }

    bool isVisiting;

    internal void ShowVisit(bool isVisiting)
    {
        this.isVisiting = isVisiting;
        foreach (var place in places.Values)
            foreach (var child in place.Children) (child as HudButton)?.Show(isVisiting);
    }

    /// <summary>Stands beside the counters, but leads away from the screens that lift them.</summary>
    internal Button Settings { get; set; } = null!;

    /// <summary>Lifts the counters over the popups, for screens that spend coins or diamonds.</summary>
    public void CountersToFront()
    {
        Settings.Active = false;
        Counters.SetParent(Engine.Current.Ui.Popups);
    }

    public void CountersToBack()
    {
        Settings.Active = !isVisiting;
        Counters.SetParent(Holder);
    }

    public void ExpBarToFront() => LevelBar.SetParent(Engine.Current.Ui.Popups);
    public void ExpBarToBack() => LevelBar.SetParent(Holder);
}

/// <summary>A button of the main screen, with a badge for what waits behind it.</summary>
public sealed class HudButton : Button, IGiftable
{
    internal HudButton(string name, Element parent, Paintwork look, IconArt icon, string textKey, float size) : base(name, parent, look)
    {
        (IsRound, Icon) = (true, icon);
        Size = new(size, size);
        // Both hang out of the disc, and belong to it: a tap on them must not reach the land behind.
        new Label("Name", this, Theme.Raised(size > 80 ? 18 : 16, look.Outline)) { BlocksPointer = true }.Says(textKey).Centre(At.Bottom, size + 28, 24, 0, 2);
        timeLeft = new Label("Left", this, Theme.Raised(Theme.Smallest, look.Outline)).Centre(At.Bottom, 110, 20, 0, 20);
        Badge = new Badge("Badge", this) { Offset = new Vector2(-0.14f, 0.12f) * size };
    }

    public Badge Badge { get; }

    /// <summary>Shows that what is behind it is sold, or it would pass for one of the presents beside it.</summary>
    public HudButton ForSale()
    {
        new Icon("For sale", this, ShopIcons.Note) { Stands = true }.Centre(At.TopLeft, Size.X * 0.46f, Size.X * 0.46f, Size.X * 0.12f, Size.X * 0.14f);
        return this;
    }

    /// <summary>How long what is behind it takes, or lasts, below its name; empty when no clock runs.</summary>
    public string TimeLeft
    {
        get => timeLeft.Text;
        set => (timeLeft.Text, RoomBelow, timeLeft.BlocksPointer) = (value, value.Length > 0 ? TimeHeight : 0, value.Length > 0);
    }

    const float TimeHeight = 16;
    readonly Label timeLeft;

    internal bool AtHome, OnVisits;

    /// <summary>Whether its feature is open to the player yet.</summary>
    public bool IsUnlocked { get; set { field = value; Show(isVisiting); } } = true;

    bool isVisiting;

    internal void Show(bool isVisiting)
    {
        this.isVisiting = isVisiting;
        Active = IsUnlocked && (isVisiting ? OnVisits : AtHome);
    }

    public Vector2 GetPosition() => Area.Centre;

    public void RunItemAddedAnimation() => this.Animate(Pace.Appear, t => Zoom = 1 + 0.15f * MathF.Sin(t * MathF.PI), channel: nameof(Zoom));

    /// <summary>Slides it out of the screen's side and back, while something else needs the room.</summary>
    public void SetEventButtonVisible(bool setVisible)
    {
        var (from, to) = (Shift, setVisible ? Vector2.Zero : new Vector2(Area.Centre.X < Engine.Current.Ui.CanvasSize.X / 2 ? -140 : 140, 0));
        this.Animate(Pace.Slide, t => Shift = Vector2.Lerp(from, to, t), Ease.Soft, channel: nameof(Shift));
    }

    double backAt;

    /// <summary>Does so for some seconds, which begin anew with each call.</summary>
    public void StepAside(float seconds)
    {
        if (Shift == Vector2.Zero) SetEventButtonVisible(false);
        var back = backAt = Engine.Current.Clock.Time + seconds;
        Routines.After(seconds, () => { if (this.IsAlive() && back == backAt) SetEventButtonVisible(true); });
    }
}
