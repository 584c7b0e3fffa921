using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The margins around a layout's children.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public static implicit operator Insets(float all) => new(all, all, all, all);
    public Vector2 TopLeft => new(Left, Top);
    public Vector2 TotalSize => new(Left + Right, Top + Bottom);
}

public abstract record Layout
{
    public Insets Padding { get; init; }
    public float Gap { get; init; } = Theme.Gap;

    public static Layout Row(float gap = Theme.Gap, Insets padding = default, Align across = Align.Centre, Align along = Align.Left) =>
        new Stack(Vertical: false) { Gap = gap, Padding = padding, Across = across, Along = along };

    public static Layout Column(float gap = Theme.Gap, Insets padding = default, Align across = Align.Centre, Align along = Align.Left) =>
        new Stack(Vertical: true) { Gap = gap, Padding = padding, Across = across, Along = along };

    /// <summary>
    /// Arranges children of equal width in columns, each filled from top to bottom. The first column is on the side given by
    /// <paramref name="from"/>.
    /// </summary>
    public static Layout Flow(float gap = Theme.Gap, Align from = Align.Left, Insets padding = default) => new Flow(from) { Gap = gap, Padding = padding };

    public static Layout Grid(int columns, float gap = Theme.Gap, Insets padding = default) => new Grid(columns) { Gap = gap, Padding = padding };

    internal abstract Vector2 Measure(Element parent, float maxWidth);
    internal abstract void Arrange(Element parent);

    protected static IEnumerable<Element> GetArrangedChildren(Element parent)
    {
        foreach (var child in parent.Children)
            if (child is Element { Active: true, IgnoresLayout: false } element) yield return element;
    }
}

/// <summary>
/// Places children one after another in a row or column. A child fills the whole height of the row, or the whole width of the column, if its two
/// anchors differ in that direction.
/// </summary>
sealed record Stack(bool Vertical) : Layout
{
    public Align Across { get; init; }
    public Align Along { get; init; }

    internal override Vector2 Measure(Element parent, float maxWidth)
    {
        float along = 0, across = 0;
        foreach (var child in GetArrangedChildren(parent))
        {
            var size = GetPreferredSize(child, maxWidth - Padding.TotalSize.X);
            along += (along > 0 ? Gap : 0) + (Vertical ? size.Y : size.X);
            across = MathF.Max(across, Vertical ? size.X : size.Y);
        }
        return (Vertical ? new Vector2(across, along) : new Vector2(along, across)) + Padding.TotalSize;
    }

    internal override void Arrange(Element parent)
    {
        var available = parent.Extent - Padding.TotalSize;
        float usedLength = -Gap, totalGrowFactor = 0;
        foreach (var child in GetArrangedChildren(parent))
        {
            var size = GetPreferredSize(child, available.X);
            usedLength += Gap + (child.GrowFactor > 0 ? 0 : Vertical ? size.Y : size.X);
            totalGrowFactor += child.GrowFactor;
        }
        var remaining = MathF.Max(0, (Vertical ? available.Y : available.X) - usedLength);
        var at = totalGrowFactor > 0 ? 0 : remaining * GetAlignmentFactor(Along);
        foreach (var child in GetArrangedChildren(parent))
        {
            var size = GetPreferredSize(child, available.X);
            var length = child.GrowFactor > 0 ? remaining * child.GrowFactor / totalGrowFactor : Vertical ? size.Y : size.X;
            var isStretched = Vertical ? child.AnchorMin.X != child.AnchorMax.X : child.AnchorMin.Y != child.AnchorMax.Y;
            var (width, space) = Vertical ? (size.X, available.X) : (size.Y, available.Y);
            if (isStretched) width = space;
            var crossOffset = (space - width) * GetAlignmentFactor(Across);
            child.AssignedRect = Vertical
                ? new Rect(Padding.Left + crossOffset, Padding.Top + at, width, length)
                : new Rect(Padding.Left + at, Padding.Top + crossOffset, length, width);
            at += length + Gap;
        }
    }

    Vector2 GetPreferredSize(Element child, float available) => child.GetPreferredSize(available);

    static float GetAlignmentFactor(Align align) => align switch { Align.Left => 0, Align.Centre => 0.5f, _ => 1 };
}

sealed record Flow(Align From) : Layout
{
    internal override Vector2 Measure(Element parent, float maxWidth) => parent.Size;

    internal override void Arrange(Element parent)
    {
        var available = parent.Extent - Padding.TotalSize;
        var at = Vector2.Zero;
        foreach (var child in GetArrangedChildren(parent))
        {
            var size = child.GetPreferredSize(available.X);
            if (at.Y > 0 && at.Y + size.Y + child.MarginBelow > available.Y) at = new Vector2(at.X + size.X + Gap, 0);
            child.AssignedRect = new Rect(Padding.Left + (From == Align.Right ? available.X - at.X - size.X : at.X), Padding.Top + at.Y, size.X, size.Y);
            at.Y += size.Y + child.MarginBelow + Gap;
        }
    }
}

/// <summary>Arranges children in rows of equal cells that are as large as the first child.</summary>
sealed record Grid(int Columns) : Layout
{
    internal override Vector2 Measure(Element parent, float maxWidth)
    {
        var members = GetArrangedChildren(parent).ToList();
        if (members.Count == 0) return Padding.TotalSize;
        var cell = members[0].GetPreferredSize(maxWidth);
        var rows = (members.Count + Columns - 1) / Columns;
        var columns = Math.Min(Columns, members.Count);
        return new Vector2(columns * (cell.X + Gap) - Gap, rows * (cell.Y + Gap) - Gap) + Padding.TotalSize;
    }

    internal override void Arrange(Element parent)
    {
        var cell = Vector2.Zero;
        var index = 0;
        foreach (var child in GetArrangedChildren(parent))
        {
            if (index == 0) cell = child.GetPreferredSize(parent.Extent.X);
            child.AssignedRect = new Rect(Padding.Left + index % Columns * (cell.X + Gap), Padding.Top + index / Columns * (cell.Y + Gap), cell.X, cell.Y);
            index++;
        }
    }
}
