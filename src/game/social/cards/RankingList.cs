namespace Wendmoor.Social;

/// <summary>A ranking that can be scrolled. While the player's own row isn't completely in view, a copy of it is shown at the top or bottom.</summary>
public sealed class RankingList<T> : Element
{
    const float Gap = 6, SideMargin = 6;

    readonly RowList<T> list;
    readonly Element stickyRow;
    readonly Action<Element, T> fillRow;
    readonly Func<T, bool> isOwnRow;
    readonly Label emptyText;
    int ownIndex = -1;

    /// <param name="createRow">Creates an empty row in the given parent.</param>
    public RankingList(SceneObject parent, float rowHeight, Func<Element, Element> createRow, Action<Element, T> fillRow,
        Func<T, bool> isOwnRow) : base("Ranking", parent)
    {
        this.fillRow = fillRow;
        this.isOwnRow = isOwnRow;
        list = new RowList<T>("Entries", this, rowHeight, parent => createRow(parent).FillWidthAtTop(rowHeight, 0, SideMargin), (row, data, _) => fillRow(row, data), gap: Gap)
            .Fill();
        stickyRow = createRow(this);
        emptyText = new Label("Nobody", this, Theme.Heading) { Wraps = true }.Fill(60, 60, 60, 60);
        Add(new StickyRowUpdater(this));
    }

    public void ScrollToTop() => list.ScrollPosition = 0;

    public void Show(IReadOnlyList<T> rows, string emptyTextKey)
    {
        list.Items = rows;
        ownIndex = rows.Select(static (row, index) => (row, index)).Where(entry => isOwnRow(entry.row)).Select(static entry => entry.index).FirstOrDefault(-1);
        if (ownIndex >= 0) fillRow(stickyRow, rows[ownIndex]);
        emptyText.Active = rows.Count == 0;
        emptyText.WithTextKey(emptyTextKey);
        UpdateStickyRow();
    }

    void UpdateStickyRow()
    {
        var ownRowOffset = list.EndPadding + ownIndex * (list.RowSize + Gap);
        var isAbove = ownIndex >= 0 && ownRowOffset < list.ScrollPosition - 2;
        var isBelow = ownIndex >= 0 && ownRowOffset + list.RowSize > list.ScrollPosition + list.Extent.Y + 2;
        if (stickyRow.Active = isAbove || isBelow) stickyRow.FillWidth(isAbove ? 0 : 1, list.RowSize, isAbove ? 2 : -2, SideMargin);
    }

    sealed class StickyRowUpdater(RankingList<T> ranking) : Component
    {
        protected override void OnFrame() => ranking.UpdateStickyRow();
    }
}
