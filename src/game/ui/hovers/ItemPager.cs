using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A part of a panel that offers all medicines of one type that the player can already have made, followed by the next one, which is still
/// locked. It shows a few of them at a time. If there are several pages, it has arrows for turning them and a dot for each page.
/// </summary>
public sealed class ItemPager : Element
{
    const float ArrowMargin = 50, EdgeMargin = 14, DotsMargin = 34, MarginWithoutDots = 18, MaxPulse = 1.2f;

    readonly int itemsPerPage;
    readonly Func<Element, MedicineRef, bool, Action?> addItem;
    readonly Element items;
    readonly Button leftArrow, rightArrow;
    readonly Badge leftBadge, rightBadge;
    readonly PaginationIndicatorController dots;
    Action? onPageTurned;
    (MedicineRef Medicine, bool IsLocked)[] offered = [];
    readonly List<Action> updates = [];
    PulseEffect? arrowPulses;
    bool areDotsAbove;

    /// <param name="addItem">
    /// Adds a medicine to the row. The last argument says whether it is locked. Returns a callback that shows everything about the medicine that can
    /// change, and is called whenever the panel is updated; null if nothing can change.
    /// </param>
    public ItemPager(string name, SceneObject parent, int itemsPerPage, Func<Element, MedicineRef, bool, Action?> addItem) : base(name, parent)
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

    public int ItemCount => offered.Length;

    public int PageCount => Math.Max(1, (ItemCount + itemsPerPage - 1) / itemsPerPage);

    /// <summary>Whether the dots are above the items instead of below. The dots must not be in the way when the player drags a tool to the map.</summary>
    public bool AreDotsAbove { get => areDotsAbove; set { if (areDotsAbove == value) return; areDotsAbove = value; UpdateLayout(); } }

    /// <summary>Shows the medicines of this type, or updates them if they are already shown.</summary>
    public void Show(MedicineType type)
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        var medicines = GameData.Current.Medicines.cures[(int)type].medicines.Where(static medicine => medicine.minimumLevel != -2)
            .OrderBy(static medicine => medicine.minimumLevel).ToArray();
        var unlockedCount = medicines.Count(medicine => medicine.minimumLevel <= level);
        offered = [.. medicines.Take(unlockedCount + 1).Select(medicine => (medicine.reference, IsLocked: medicine.minimumLevel > level))];
        CurrentPage = Math.Clamp(CurrentPage, 0, PageCount - 1);
        ShowPage();
    }

    public void ReturnToFirstPage() => CurrentPage = 0;

    /// <summary>Makes both arrows pulse until the player has turned a page. Does nothing if they are already pulsing.</summary>
    /// <param name="onPageTurned">Called once, when the player turns a page.</param>
    public void PulseArrows(Action onPageTurned)
    {
        if (arrowPulses.IsAlive()) return;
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
        items.ShowContents((offered, CurrentPage), (_, _) => AddItems());
        foreach (var update in updates) update();
        ShowArrowBadges();
    }

    void AddItems()
    {
        dots.SetPaginationIndicator(CurrentPage, PageCount);
        dots.Active = leftArrow.Active = rightArrow.Active = PageCount > 1;
        UpdateLayout();
        updates.Clear();
        foreach (var (medicine, isLocked) in offered.Skip(CurrentPage * itemsPerPage).Take(itemsPerPage))
            if (addItem(items, medicine, isLocked) is { } update) updates.Add(update);
    }

    void UpdateLayout()
    {
        var dotsMargin = PageCount > 1 ? DotsMargin : MarginWithoutDots;
        var sideMargin = PageCount > 1 ? ArrowMargin : EdgeMargin;
        items.Fill(sideMargin, AreDotsAbove ? dotsMargin : EdgeMargin, sideMargin, AreDotsAbove ? EdgeMargin : dotsMargin);
        dots.Pin(AreDotsAbove ? Anchor.Top : Anchor.Bottom, 0, 12, y: AreDotsAbove ? 16 : -16);
    }

    /// <summary>
    /// Shows a badge on each arrow that leads to a medicine that patients need. With two pages, both arrows lead to the same page, so one badge is
    /// enough.
    /// </summary>
    void ShowArrowBadges()
    {
        bool needsLeftBadge = false, needsRightBadge = false;
        for (var i = 0; i < ItemCount; i++)
        {
            var page = i / itemsPerPage;
            var (medicine, isLocked) = offered[i];
            if (page == CurrentPage || isLocked || MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicine) <= 0) continue;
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
