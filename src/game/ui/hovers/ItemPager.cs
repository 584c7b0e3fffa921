using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A part of a panel that shows many items, a few at a time. If there are several pages, it has arrows for turning them and a dot for each page.
/// </summary>
public sealed class ItemPager : Element
{
    const float ArrowMargin = 50, EdgeMargin = 14, DotsMargin = 34, MarginWithoutDots = 18, MaxPulse = 1.2f;

    readonly int itemsPerPage;
    readonly Action<Element, int> addItem;
    readonly Element items;
    readonly Button leftArrow, rightArrow;
    readonly Badge leftBadge, rightBadge;
    readonly PaginationIndicatorController dots;
    Action? onPageTurned;
    Func<int, bool> needsAttention = static _ => false;
    int itemCount;
    PulseEffect? arrowPulses;
    bool areDotsAbove;

    /// <param name="addItem">Adds the item with this index to the row.</param>
    public ItemPager(string name, SceneObject parent, int itemsPerPage, Action<Element, int> addItem) : base(name, parent)
    {
        this.itemsPerPage = itemsPerPage;
        this.addItem = addItem;
        items = new Element("Items", this) { Layout = Platform.Ui.Layout.Row(10, along: Align.Centre) };
        dots = new PaginationIndicatorController("Pages", this);
        leftArrow = AddArrow("Left", Symbols.Left, Anchor.Left, x: 8, step: -1);
        rightArrow = AddArrow("Right", Symbols.Right, Anchor.Right, x: -8, step: 1);
        leftBadge = new Badge("Badge", leftArrow);
        rightBadge = new Badge("Badge", rightArrow);

        Button AddArrow(string name, IconArt icon, Vector2 anchor, float x, int step) =>
            new Button(name, this, Theme.Blue) { IsRound = true, Icon = icon, Clicked = () => TurnPage(step) }.Pin(anchor, 44, 44, x, -6);
    }

    public int CurrentPage { get; private set; }

    public int PageCount => Math.Max(1, (itemCount + itemsPerPage - 1) / itemsPerPage);

    /// <summary>Whether the dots are above the items instead of below. The dots must not be in the way when the player drags a tool to the map.</summary>
    public bool AreDotsAbove { get => areDotsAbove; set { if (areDotsAbove == value) return; areDotsAbove = value; UpdateLayout(); } }

    /// <param name="needsAttention">Returns whether an item needs attention. If so, the arrow that leads to its page gets a badge.</param>
    /// <param name="keepsPage">Whether to stay on the current page instead of returning to the first one.</param>
    public void Show(int itemCount, Func<int, bool> needsAttention, bool keepsPage = true)
    {
        this.itemCount = itemCount;
        this.needsAttention = needsAttention;
        CurrentPage = keepsPage ? Math.Clamp(CurrentPage, 0, PageCount - 1) : 0;
        ShowPage();
    }

    /// <summary>Makes both arrows pulse until the player has turned a page.</summary>
    /// <param name="onPageTurned">Called once, when the player turns a page.</param>
    public void PulseArrows(Action onPageTurned)
    {
        arrowPulses?.Destroy();
        arrowPulses = Add(new PulseEffect());
        foreach (var arrow in (Button[])[leftArrow, rightArrow]) arrowPulses.StartPulse(arrow, MaxPulse);
        this.onPageTurned = onPageTurned;
    }

    public void TurnPage(int step)
    {
        arrowPulses?.Destroy();
        arrowPulses = null;
        onPageTurned?.Invoke();
        onPageTurned = null;
        CurrentPage = (CurrentPage + step + PageCount) % PageCount;
        ShowPage();
    }

    void ShowPage()
    {
        while (items.Children.Count > 0) items.Children[^1].Destroy();
        dots.SetPaginationIndicator(CurrentPage, PageCount);
        dots.Active = leftArrow.Active = rightArrow.Active = PageCount > 1;
        UpdateLayout();
        for (var i = CurrentPage * itemsPerPage; i < Math.Min(itemCount, (CurrentPage + 1) * itemsPerPage); i++) addItem(items, i);
        ShowArrowBadges();
    }

    void UpdateLayout()
    {
        var dotsMargin = PageCount > 1 ? DotsMargin : MarginWithoutDots;
        var sideMargin = PageCount > 1 ? ArrowMargin : EdgeMargin;
        items.Fill(sideMargin, AreDotsAbove ? dotsMargin : EdgeMargin, sideMargin, AreDotsAbove ? EdgeMargin : dotsMargin);
        dots.Pin(AreDotsAbove ? Anchor.Top : Anchor.Bottom, 0, 12, y: AreDotsAbove ? 16 : -16);
    }

    /// <summary>
    /// Shows a badge on each arrow that leads to an item that needs attention. With two pages, both arrows lead to the same page, so one badge is
    /// enough.
    /// </summary>
    public void ShowArrowBadges()
    {
        bool needsLeftBadge = false, needsRightBadge = false;
        for (var i = 0; i < itemCount; i++)
        {
            var page = i / itemsPerPage;
            if (page == CurrentPage || !needsAttention(i)) continue;
            if (PageCount == 2) needsRightBadge = true;
            else
            {
                needsLeftBadge |= page < CurrentPage || CurrentPage == 0 && page == PageCount - 1;
                needsRightBadge |= page > CurrentPage || CurrentPage == PageCount - 1 && page == 0;
            }
        }
        leftBadge.Text = needsLeftBadge ? "!" : "";
        rightBadge.Text = needsRightBadge ? "!" : "";
    }
}
