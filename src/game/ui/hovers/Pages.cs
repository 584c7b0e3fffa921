using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A part of a panel that shows many items, a few at a time. Arrows lead to the other pages, and there is a dot for each page.</summary>
public sealed class Pages : Element
{
    const float Arrows = 50, Edge = 14, Dots = 34, NoDots = 18, MostPulse = 1.2f;

    readonly int perPage;
    readonly Action<Element, int> make;
    readonly Element items;
    readonly Button left, right;
    readonly Badge before, after;
    readonly PaginationIndicatorController dots;
    Action? turned;
    Func<int, bool> calls = static _ => false;
    int total;
    Pulses? beckoning;
    bool dotsAreAbove;

    /// <param name="make">Adds the item with this index to the row.</param>
    public Pages(string name, SceneObject parent, int perPage, Action<Element, int> make) : base(name, parent)
    {
        (this.perPage, this.make) = (perPage, make);
        items = new Element("Items", this) { Layout = Platform.Ui.Layout.Row(10, along: Align.Centre) };
        dots = new PaginationIndicatorController("Pages", this);
        left = Arrow("Left", Signs.Left, At.Left, 8, -1);
        right = Arrow("Right", Signs.Right, At.Right, -8, 1);
        (before, after) = (new Badge("Badge", left), new Badge("Badge", right));

        Button Arrow(string name, IconArt sign, Vector2 at, float x, int by) =>
            new Button(name, this, Theme.Blue) { IsRound = true, Icon = sign, Clicked = () => Leaf(by) }.Pin(at, 44, 44, x, -6);
    }

    /// <summary>The index of the current page.</summary>
    public int Current { get; private set; }

    public int Count => Math.Max(1, (total + perPage - 1) / perPage);

    /// <summary>Whether the dots are above the items instead of below them. They must not be in the way when the player drags a tool to the map.</summary>
    public bool DotsAreAbove { get => dotsAreAbove; set { if (dotsAreAbove == value) return; dotsAreAbove = value; LayOut(); } }

    /// <param name="calls">Returns whether the item with this index needs attention. If the item is on another page, the arrow that leads there
    /// is marked.</param>
    /// <param name="comesBack">Whether to stay on the current page instead of returning to the first one.</param>
    public void Show(int total, Func<int, bool> calls, bool comesBack = true)
    {
        (this.total, this.calls) = (total, calls);
        Current = comesBack ? Math.Clamp(Current, 0, Count - 1) : 0;
        ShowPage();
    }

    /// <summary>Makes both arrows pulse until the player has turned a page.</summary>
    /// <param name="turned">Called when the player has turned a page.</param>
    public void Beckon(Action turned)
    {
        beckoning?.Destroy();
        beckoning = Add(new Pulses());
        foreach (var arrow in (Button[])[left, right]) beckoning.Begin(arrow, MostPulse);
        this.turned = turned;
    }

    public void Leaf(int by)
    {
        beckoning?.Destroy();
        beckoning = null;
        turned?.Invoke();
        turned = null;
        Current = (Current + by + Count) % Count;
        ShowPage();
    }

    void ShowPage()
    {
        while (items.Children.Count > 0) items.Children[^1].Destroy();
        dots.SetPaginationIndicator(Current, Count);
        dots.Active = left.Active = right.Active = Count > 1;
        LayOut();
        for (var i = Current * perPage; i < Math.Min(total, (Current + 1) * perPage); i++) make(items, i);
        MarkOtherPages();
    }

    void LayOut()
    {
        var far = Count > 1 ? Dots : NoDots;
        var side = Count > 1 ? Arrows : Edge;
        items.Fill(side, DotsAreAbove ? far : Edge, side, DotsAreAbove ? Edge : far);
        dots.Pin(DotsAreAbove ? At.Top : At.Bottom, 0, 12, y: DotsAreAbove ? 16 : -16);
    }

    /// <summary>Shows a mark on each arrow that leads to an item that needs attention.</summary>
    // With two pages, both arrows lead to the same page, so one mark is enough.
    public void MarkOtherPages()
    {
        bool isBefore = false, isAfter = false;
        for (var i = 0; i < total; i++)
        {
            var page = i / perPage;
            if (page == Current || !calls(i)) continue;
            if (Count == 2) isAfter = true;
            else
            {
                isBefore |= page < Current || Current == 0 && page == Count - 1;
                isAfter |= page > Current || Current == Count - 1 && page == 0;
            }
        }
        (before.Text, after.Text) = (isBefore ? "!" : "", isAfter ? "!" : "");
    }
}
