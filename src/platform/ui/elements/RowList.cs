using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// A scrolling list of any length that creates only as many rows as are visible. Rows that leave at one end are refilled and reused at the other.
/// </summary>
public sealed class RowList<T> : ScrollView
{
    readonly Func<Element, Element> createRow;
    readonly Action<Element, T, int> fillRow;
    readonly Dictionary<int, (Element Row, T Item)> visibleRows = [];
    readonly List<(Element Row, T Item)> unusedRows = [];

    /// <param name="createEmptyRow">Creates an empty row in the given parent.</param>
    /// <param name="showItem">Shows an item in a row, whatever the row showed before.</param>
    public RowList(string name, SceneObject? parent, float rowSize, Func<Element, Element> createEmptyRow,
        Action<Element, T, int> showItem, bool isHorizontal = false, float gap = Theme.Gap)
        : base(name, parent, isHorizontal)
    {
        RowSize = rowSize;
        Gap = gap;
        createRow = createEmptyRow;
        fillRow = showItem;
        Content.AutoSize = AutoSize.None;
        Scrolled = UpdateRows;
    }

    /// <summary>
    /// The height of a row, or its width in a horizontal list. After changing it, set <see cref="Items"/> again. The callback that shows an item
    /// must then also resize its row.
    /// </summary>
    public float RowSize { get; set; }

    public float Gap { get; }

    /// <summary>The minimum space before the first row and after the last.</summary>
    public float EndPadding { get; init; } = Theme.Gap;

    public IReadOnlyList<T> Items
    {
        get;
        set
        {
            field = value;
            var focus = Engine.Current.Ui.Focus;
            var chosen = visibleRows.Values.FirstOrDefault(shown => focus.Element?.IsWithin(shown.Row) == true);
            ResetRows();
            UpdateRows();
            // If the chosen item is gone, its row may now be at the other end of the list. The keyboard ring moves to the nearest row instead.
            if (chosen.Row is not null && !visibleRows.ContainsValue(chosen)) focus.SetElement(null);
        }
    } = [];

    float TotalLength => 2 * EndPadding + MathF.Max(0, Items.Count * (RowSize + Gap) - Gap);

    /// <summary>The space before the first row. It is larger than <see cref="EndPadding"/> if there are so few rows that they are centred.</summary>
    float firstRowStart;

    void ResetRows()
    {
        var length = FillsWidth && IsHorizontal ? MathF.Max(TotalLength, Extent.X) : TotalLength;
        firstRowStart = EndPadding + (length - TotalLength) / 2;
        Content.Size = IsHorizontal ? new Vector2(length, 0) : new Vector2(0, length);
        // The row that is recycled last is reused first. If all the items are new, each row therefore stays where it is.
        foreach (var index in visibleRows.Keys.OrderDescending().ToArray()) RecycleRow(index);
    }

    /// <summary>Fills the visible rows again. Call this if items have changed but their number is still the same.</summary>
    public void RefillVisibleRows()
    {
        foreach (var (index, (row, _)) in visibleRows) fillRow(row, Items[index], index);
    }

    public void ShowItem(int index)
    {
        // Reading Area lays the list out if necessary. Before that, a list that has just been opened doesn't know its size.
        var viewLength = IsHorizontal ? Area.Width : Area.Height;
        ScrollTo(firstRowStart + index * (RowSize + Gap) - (viewLength - RowSize) / 2);
    }

    public override bool ScrollUntil(Func<bool> isSeen)
    {
        _ = Area;
        var before = ScrollPosition;
        var viewLength = IsHorizontal ? Extent.X : Extent.Y;
        for (var at = 0f; viewLength > 0 && at < ScrollRange + viewLength; at += viewLength)
        {
            ScrollPosition = MathF.Min(at, ScrollRange);
            if (isSeen()) return true;
        }
        ScrollPosition = before;
        return false;
    }

    protected override void BeforeArrangeChildren()
    {
        base.BeforeArrangeChildren();
        // The list may have become wider or narrower since the rows were placed.
        if (FillsWidth && IsHorizontal && Content.Size.X != MathF.Max(TotalLength, Extent.X)) ResetRows();
        UpdateRows();
    }

    void UpdateRows()
    {
        if (Items.Count == 0 || Extent == Vector2.Zero) return;
        float step = RowSize + Gap, viewLength = IsHorizontal ? Extent.X : Extent.Y;
        var first = Math.Clamp((int)((ScrollPosition - firstRowStart) / step), 0, Items.Count - 1);
        var last = Math.Clamp((int)((ScrollPosition - firstRowStart + viewLength) / step), 0, Items.Count - 1);
        if (visibleRows.Count == last - first + 1 && visibleRows.ContainsKey(first) && visibleRows.ContainsKey(last)) return;
        foreach (var index in visibleRows.Keys.ToArray())
            if (index < first || index > last) RecycleRow(index);
        // Each item keeps its row, together with the keyboard ring or a pressed button. The other rows are then reused for new items.
        var missing = Enumerable.Range(first, last - first + 1).Where(index => !visibleRows.ContainsKey(index));
        foreach (var index in missing.OrderBy(index => FindUnusedRow(Items[index]) < 0).ToArray())
        {
            var row = TakeRow(Items[index]);
            row.Active = true;
            var at = firstRowStart + index * step;
            if (IsHorizontal) row.Offset = new Vector2(at, row.Offset.Y); else row.Offset = new Vector2(row.Offset.X, at);
            visibleRows[index] = (row, Items[index]);
            fillRow(row, Items[index], index);
        }
        // Tab follows the order of the child elements. Reusing rows may have changed this order, so it is restored here.
        for (var index = first; index <= last; index++) visibleRows[index].Row.MoveAfterSiblings();
    }

    /// <summary>Returns the index of the unused row that showed this item last; -1 if there is none.</summary>
    int FindUnusedRow(T item) => unusedRows.FindLastIndex(unused => EqualityComparer<T>.Default.Equals(unused.Item, item));

    Element TakeRow(T item)
    {
        var index = FindUnusedRow(item);
        // While the player presses a row, it isn't reused for another item. The click would otherwise count for that item.
        if (index < 0) index = unusedRows.FindLastIndex(static unused => Engine.Current.Ui.Pointer.PressedElement?.IsWithin(unused.Row) != true);
        if (index < 0) return createRow(Content);
        var row = unusedRows[index].Row;
        unusedRows.RemoveAt(index);
        return row;
    }

    void RecycleRow(int index)
    {
        if (!visibleRows.Remove(index, out var unused)) return;
        unused.Row.Active = false;
        unusedRows.Add(unused);
    }
}
