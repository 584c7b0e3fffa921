using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>A place at the edge of the main screen where features put their buttons, one after another.</summary>
public enum HudPlace { Left, Right, BottomLeft, BottomRight }

/// <summary>
/// What lies over the map while nothing else is open: level, counters, and the buttons of the features, each of which adds its own:
/// <code>hub.MainScreen.AddButton(HudPlace.Left, "Quests", Theme.Violet, Icons.Quests, "QUESTS", quests.Open);</code>
/// </summary>
public sealed class MainScreen
{
    const float CornerButton = 96, SideButton = 72;

    readonly Dictionary<HudPlace, Element> places = [];

    internal MainScreen(Element holder)
    {
        Holder = holder;
        LevelBar = new LevelBar(holder).Pin(At.TopLeft, 264, 76, 12, 3);
        Counters = new Element("Counters", holder) { Layout = Layout.Row(30, across: Align.Centre, along: Align.Right) }.Pin(At.TopRight, 620, 40, -20, 20);
        // The lists at the sides lie between the counters and the corner buttons.
        Add(HudPlace.Left, At.Left, Layout.Column(28)).Pin(At.Left, 92, 330, 20, 10);
        Add(HudPlace.Right, At.Right, Layout.Column(28)).Pin(At.Right, 92, 330, -20, 10);
        Add(HudPlace.BottomLeft, At.BottomLeft, Layout.Row(20)).Pin(At.BottomLeft, 330, CornerButton, 26, -36);
        Add(HudPlace.BottomRight, At.BottomRight, Layout.Row(20, along: Align.Right)).Pin(At.BottomRight, 330, CornerButton, -26, -36);

        Element Add(HudPlace place, Vector2 at, Layout layout) => places[place] = new Element(place.ToString(), holder) { Layout = layout }.Pin(at, 0, 0);
    }

    public Element Holder { get; }
    public LevelBar LevelBar { get; }
    public Element Counters { get; }

    /// <summary>Everything that slides away while the main screen is hidden, with the way out that it takes.</summary>
    internal IEnumerable<(Element Part, Vector2 WayOut)> Parts =>
    [
        (LevelBar, new(0, -110)), (places[HudPlace.Left], new(-140, 0)), (places[HudPlace.Right], new(140, 0)),
        (places[HudPlace.BottomLeft], new(0, 180)), (places[HudPlace.BottomRight], new(0, 180)),
    ];

    internal UICounterScript AddCounter(string name, IconArt icon, float width, Action? buy) => new(name, Counters, icon, width, buy);

    /// <summary>A round button with its name across its lower edge.</summary>
    /// <param name="textKey">The key of its name.</param>
    /// <param name="atHome">Whether it is of use in the player's own hospital.</param>
    /// <param name="onVisits">Whether it is of use in another player's hospital.</param>
    public HudButton AddButton(HudPlace place, string name, Paintwork look, IconArt icon, string textKey, Action clicked, bool atHome = true, bool onVisits = false)
    {
        var size = place is HudPlace.Left or HudPlace.Right ? SideButton : CornerButton;
        var button = new HudButton(name, places[place], look, icon, textKey, size) { Clicked = clicked, AtHome = atHome, OnVisits = onVisits };
        button.Show(isVisiting);
        return button;
    }

    bool isVisiting;

    internal void ShowVisit(bool isVisiting)
    {
        this.isVisiting = isVisiting;
        foreach (var place in places.Values)
            foreach (var child in place.Children) (child as HudButton)?.Show(isVisiting);
    }

    /// <summary>Lifts the counters over the popups, for screens that spend coins or diamonds.</summary>
    public void CountersToFront() => Counters.SetParent(Engine.Current.Ui.Popups);
    public void CountersToBack() => Counters.SetParent(Holder);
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
        new Label("Name", this, Theme.Raised(size > 80 ? 18 : 16, look.Outline)).Says(textKey).Centre(At.Bottom, size + 28, 24, 0, 2);
        Badge = new Badge("Badge", this) { Offset = new Vector2(-0.14f, 0.12f) * size };
    }

    public Badge Badge { get; }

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
}
