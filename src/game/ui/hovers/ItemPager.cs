using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A part of a panel that shows many items, a few at a time. Arrows lead to the other pages, and there is a dot for each page.</summary>
public sealed class ItemPager : Element
{
    const float ArrowMargin = 50, EdgeMargin = 14, DotsMargin = 34, MarginWithoutDots = 18, MaxPulse = 1.2f;

    readonly int perPage;
    readonly Action<Element, int> makeItem;
    readonly Element items;
    readonly Button left, right;
    readonly Badge leftBadge, rightBadge;
    readonly PaginationIndicatorController dots;
    Action? onTurned;
    Func<int, bool> needsAttention = static _ => false;
    int total;
    PulseEffect? arrowPulses;
    bool dotsAreAbove;

    /// <param name="makeItem">Adds the item with this index to the row.</param>
    public ItemPager(string name, SceneObject parent, int perPage, Action<Element, int> makeItem) : base(name, parent)
    {
        this.perPage = perPage;
        this.makeItem = makeItem;
        items = new Element("Items", this) { Layout = Platform.Ui.Layout.Row(10, along: Align.Centre) };
        dots = new PaginationIndicatorController("Pages", this);
        left = AddArrow("Left", Symbols.Left, Anchor.Left, 8, -1);
        right = AddArrow("Right", Symbols.Right, Anchor.Right, -8, 1);
        leftBadge = new Badge("Badge", left);
        rightBadge = new Badge("Badge", right);

        Button AddArrow(string name, IconArt sign, Vector2 at, float x, int by) =>
            new Button(name, this, Theme.Blue) { IsRound = true, Icon = sign, Clicked = () => TurnPage(by) }.Pin(at, 44, 44, x, -6);
    }

    public int Current { get; private set; }

    public int Count => Math.Max(1, (total + perPage - 1) / perPage);

    /// <summary>Whether the dots are above the items instead of below them. They must not be in the way when the player drags a tool to the map.</summary>
    public bool DotsAreAbove { get => dotsAreAbove; set { if (dotsAreAbove == value) return; dotsAreAbove = value; LayOut(); } }

    /// <param name="needsAttention">Returns whether the item with this index needs attention. If the item is on another page, the arrow that leads there
    /// is marked.</param>
    /// <param name="keepsPage">Whether to stay on the current page instead of returning to the first one.</param>
    public void Show(int total, Func<int, bool> needsAttention, bool keepsPage = true)
    {
        this.total = total;
        this.needsAttention = needsAttention;
        Current = keepsPage ? Math.Clamp(Current, 0, Count - 1) : 0;
        ShowPage();
    }

    /// <summary>Makes both arrows pulse until the player has turned a page.</summary>
    /// <param name="onTurned">Called when the player has turned a page.</param>
    public void PulseArrows(Action onTurned)
    {
        arrowPulses?.Destroy();
        arrowPulses = Add(new PulseEffect());
        foreach (var arrow in (Button[])[left, right]) arrowPulses.Begin(arrow, MaxPulse);
        this.onTurned = onTurned;
    }

    public void TurnPage(int by)
    {
        arrowPulses?.Destroy();
        arrowPulses = null;
        onTurned?.Invoke();
        onTurned = null;
        Current = (Current + by + Count) % Count;
        ShowPage();
    }

    void ShowPage()
    {
        while (items.Children.Count > 0) items.Children[^1].Destroy();
        dots.SetPaginationIndicator(Current, Count);
        dots.Active = left.Active = right.Active = Count > 1;
        LayOut();
        for (var i = Current * perPage; i < Math.Min(total, (Current + 1) * perPage); i++) makeItem(items, i);
        MarkOtherPages();
    }

    void LayOut()
    {
        var far = Count > 1 ? DotsMargin : MarginWithoutDots;
        var side = Count > 1 ? ArrowMargin : EdgeMargin;
        items.Fill(side, DotsAreAbove ? far : EdgeMargin, side, DotsAreAbove ? EdgeMargin : far);
        dots.Pin(DotsAreAbove ? Anchor.Top : Anchor.Bottom, 0, 12, y: DotsAreAbove ? 16 : -16);
    }

    /// <summary>Shows a mark on each arrow that leads to an item that needs attention.</summary>
    // With two pages, both arrows lead to the same page, so one mark is enough.
    public void MarkOtherPages()
    {
        bool isBefore = false, isAfter = false;
        for (var i = 0; i < total; i++)
        {
            var page = i / perPage;
            if (page == Current || !needsAttention(i)) continue;
            if (Count == 2) isAfter = true;
            else
            {
                isBefore |= page < Current || Current == 0 && page == Count - 1;
                isAfter |= page > Current || Current == Count - 1 && page == 0;
            }
        }
        leftBadge.Text = isBefore ? "!" : "";
        rightBadge.Text = isAfter ? "!" : "";
    }
}
