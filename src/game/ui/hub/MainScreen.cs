using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A place at the edge of the main screen where features put their buttons, one after another.</summary>
public enum HudPlace { Left, Right, BottomLeft, BottomRight }

/// <summary>
/// The elements over the map while nothing else is open, such as the level, the counters and the buttons that the features add:
/// <code>hub.MainScreen.AddButton(HudPlace.Left, "Quests", Theme.Violet, Icons.Quests, "QUESTS", quests.Open);</code>
/// If a side is full, its buttons continue in a second column, and buttons that no longer fit into a corner go to the side above it.
/// </summary>
public sealed class MainScreen
{
    const float CornerButtonSize = 96, SideButtonSize = 72, SideGap = 24, CornerGap = 20;
    const float CornerMargin = 26;
    const int MaxCornerButtons = 5;

    // The buttons at the sides begin below the level and the counters, and end above the buttons in the lower corners.
    const float SideTopMargin = 96, SideBottomMargin = 146;

    // The right side begins this much further down than the left side.
    const float RightSideOffset = 32;

    readonly Dictionary<HudPlace, Element> buttonContainers = [];
    readonly Dictionary<HudPlace, Element> edgeContainers = [];

    internal MainScreen(Element holder)
    {
        Holder = holder;
        LevelBar = new LevelBar(holder).Pin(Anchor.TopLeft, 264, 76, 12, 3);
        Counters = new Element("Counters", holder) { Layout = Layout.Row(30, across: Align.Centre, along: Align.Right) }.Pin(Anchor.TopRight, 620, 40, -20, 20);
        AddSide(HudPlace.Left, Anchor.TopLeft, Align.Left);
        AddSide(HudPlace.Right, Anchor.TopRight, Align.Right);
        AddCorner(HudPlace.BottomLeft, Anchor.BottomLeft, Align.Left);
        AddCorner(HudPlace.BottomRight, Anchor.BottomRight, Align.Right);

        void AddSide(HudPlace place, Vector2 anchor, Align align)
        {
            var (x, top) = align == Align.Left ? (Theme.Margin, SideTopMargin) : (-Theme.Margin, SideTopMargin + RightSideOffset);
            edgeContainers[place] = new Element($"{place} edge", holder)
            {
                Layout = Layout.Column(SideGap, across: align), AnchorMin = anchor, AnchorMax = anchor with { Y = 1 },
                Pivot = anchor, Offset = new(x, top), Size = new(300, -top - SideBottomMargin),
            };
            buttonContainers[place] =
                new Element(place.ToString(), edgeContainers[place]) { Layout = Layout.Flow(SideGap, align) }.Sized(300, 0, growFactor: 1);
        }

        void AddCorner(HudPlace place, Vector2 anchor, Align align) =>
            edgeContainers[place] = buttonContainers[place] = new Element(place.ToString(), holder) { Layout = Layout.Row(CornerGap, along: align) }
            .Pin(anchor, MaxCornerButtons * (CornerButtonSize + CornerGap), CornerButtonSize, align == Align.Left ? CornerMargin : -CornerMargin, -36);
    }

    public Element Holder { get; }
    public LevelBar LevelBar { get; }
    public Element Counters { get; }

    /// <summary>The parts that always slide away when the main screen is hidden, and how far each of them moves. The counters sometimes stay.</summary>
    internal IEnumerable<(Element Part, Vector2 HiddenShift)> SlidingParts =>
    [
        (LevelBar, new(0, -110)), (edgeContainers[HudPlace.Left], new(-400, 0)), (edgeContainers[HudPlace.Right], new(400, 0)),
        (edgeContainers[HudPlace.BottomLeft], new(0, 180)), (edgeContainers[HudPlace.BottomRight], new(0, 180)),
    ];

    /// <summary>
    /// Returns how far the row of buttons in a corner extends from the edge of the screen. The column of buttons above it is usually narrower.
    /// </summary>
    internal float GetCornerWidth(HudPlace corner)
    {
        var buttons = buttonContainers[corner].Children;
        var visibleCount = 0;
        for (var i = 0; i < buttons.Count; i++)
            if (buttons[i].Active) visibleCount++;
        return CornerMargin + Math.Max(visibleCount, 1) * (CornerButtonSize + CornerGap) - CornerGap;
    }

    /// <summary>Returns whether any of the <see cref="SlidingParts"/> covers some of this area of the canvas.</summary>
    internal bool Covers(Rect area)
    {
        return SlidingParts.Any(part => Overlaps(part.Part));

        bool Overlaps(Element element) =>
            element.Active
            && (element.BlocksPointer ? element.Area.Overlaps(area) : element.Children.Any(child => child is Element childElement && Overlaps(childElement)));
    }

    internal UICounterScript AddCounter(string name, IconArt icon, float width) => new(name, Counters, icon, width);

    /// <summary>Adds a round button with its name across the lower edge.</summary>
    public HudButton AddButton(HudPlace place, string name, ButtonColours colours, IconArt icon, string textKey, Action clicked,
        bool isShownAtHome = true, bool isShownOnVisits = false)
    {
        if (place is HudPlace.BottomLeft or HudPlace.BottomRight && buttonContainers[place].Children.Count >= MaxCornerButtons)
            place = place == HudPlace.BottomLeft ? HudPlace.Left : HudPlace.Right;
        var size = place is HudPlace.Left or HudPlace.Right ? SideButtonSize : CornerButtonSize;
        var button = new HudButton(name, buttonContainers[place], colours, icon, textKey, size)
        {
            Clicked = clicked, IsShownAtHome = isShownAtHome,
            IsShownOnVisits = isShownOnVisits
        };
        button.UpdateVisibility(isVisiting);
        return button;
    }

    /// <summary>
    /// Adds a panel at a side of the screen, above that side's buttons, which move down while the panel is active:
    /// <code>var goals = hub.MainScreen.AddPanel(HudPlace.Left, "Goals", 260, 150);</code>
    /// </summary>
    public Element AddPanel(HudPlace side, string name, float width, float height)
    {
        var panel = new Element(name, edgeContainers[side]).Sized(width, height);
        panel.SiblingIndex = buttonContainers[side].SiblingIndex;
        return panel;
    }

    /// <summary>The button for the current season.</summary>
    public HudButton? EventButton { get; set; }

    bool isVisiting;

    internal void SetVisiting(bool isVisiting)
    {
        this.isVisiting = isVisiting;
        foreach (var place in buttonContainers.Values)
            foreach (var child in place.Children) (child as HudButton)?.UpdateVisibility(isVisiting);
    }

    /// <summary>
    /// The settings button, which is beside the counters. It is hidden while the counters are in front of a popup, because it would lead the
    /// player away from that popup.
    /// </summary>
    internal Button Settings { get; set; } = null!;

    /// <summary>Moves the counters in front of the popups, so that the player can see them.</summary>
    public void CountersToFront()
    {
        Settings.Active = false;
        Counters.SetParent(Engine.Current.Ui.Popups);
    }

    public void CountersToBack()
    {
        Settings.Active = !isVisiting;
        ReturnFromFront(Counters, index: 1);
    }

    public void ExpBarToFront() => LevelBar.SetParent(Engine.Current.Ui.Popups);
    public void ExpBarToBack() => ReturnFromFront(LevelBar, index: 0);

    // The part has to return to its old position among the others, because Tab follows their order.
    void ReturnFromFront(Element part, int index)
    {
        part.SetParent(Holder);
        part.SiblingIndex = index;
    }
}

/// <summary>A button of the main screen, with a badge for whatever needs the player's attention.</summary>
public sealed class HudButton : Button, IGiftable
{
    internal HudButton(string name, Element parent, ButtonColours colours, IconArt icon, string textKey, float size) : base(name, parent, colours)
    {
        IsRound = true;
        Icon = icon;
        Size = new(size, size);
        // The name extends beyond the round button. A tap on it must count as a tap on the button, not on the map behind.
        new Label("Name", this, Theme.Outlined(size > 80 ? 18 : 16, colours.Outline)) { BlocksPointer = true }.WithTextKey(textKey).Centre(Anchor.Bottom, size + 28, 24, 0, 2);
        timeLeft = new Label("Left", this, Theme.Outlined(Theme.MinTextSize, colours.Outline)).Centre(Anchor.Bottom, 110, 20, 0, 20);
        Badge = new Badge("Badge", this) { Offset = new Vector2(-0.14f, 0.12f) * size };
    }

    public Badge Badge { get; }

    public HudButton AddForSaleIcon()
    {
        new Icon("For sale", this, ShopIcons.Banknote) { HasWhiteRim = true }.Centre(Anchor.TopLeft, Size.X * 0.46f, Size.X * 0.46f, Size.X * 0.12f, Size.X * 0.14f);
        return this;
    }

    /// <summary>The remaining time, shown below the name; empty if there is no countdown.</summary>
    public string TimeLeft
    {
        get => timeLeft.Text;
        set
        {
            timeLeft.Text = value;
            MarginBelow = value.Length > 0 ? TimeHeight : 0;
            timeLeft.BlocksPointer = value.Length > 0;
        }
    }

    const float TimeHeight = 16;
    readonly Label timeLeft;

    internal bool IsShownAtHome, IsShownOnVisits;

    /// <summary>Whether the button's feature is available to the player. Otherwise the button is hidden.</summary>
    public bool IsUnlocked { get; set { field = value; UpdateVisibility(isVisiting); } } = true;

    bool isVisiting;

    internal void UpdateVisibility(bool isVisiting)
    {
        this.isVisiting = isVisiting;
        Active = IsUnlocked && (isVisiting ? IsShownOnVisits : IsShownAtHome);
    }

    public Vector2 GetPosition() => Area.Centre;

    public void RunItemAddedAnimation() => this.Animate(Durations.Appear, t => Zoom = 1 + 0.15f * MathF.Sin(t * MathF.PI), channel: nameof(Zoom));

    /// <summary>Slides the button off the screen to make room for something else, or slides it back.</summary>
    public void SetEventButtonVisible(bool setVisible)
    {
        var from = VisualOffset;
        var to = setVisible ? Vector2.Zero : new Vector2(Area.Centre.X < Engine.Current.Ui.CanvasSize.X / 2 ? -140 : 140, 0);
        this.Animate(Durations.Slide, t => VisualOffset = Vector2.Lerp(from, to, t), Ease.Out, channel: nameof(VisualOffset));
    }

    double returnTime;

    /// <summary>Slides the button off the screen for a few seconds. Each call starts this countdown again.</summary>
    public void HideFor(float seconds)
    {
        if (VisualOffset == Vector2.Zero) SetEventButtonVisible(false);
        var expectedReturnTime = returnTime = Engine.Current.Clock.Time + seconds;
        Routines.RunAfter(seconds, () => { if (this.IsAlive() && expectedReturnTime == returnTime) SetEventButtonVisible(true); });
    }
}
