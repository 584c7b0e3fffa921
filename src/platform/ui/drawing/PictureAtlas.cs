using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Assigns pictures, mostly of models, to the cells of one texture. Elements ask for a picture by its name, and a program with a window draws
/// those that are <see cref="Requested"/>. Without a window, there are no pictures.
/// </summary>
public sealed class PictureAtlas
{
    public const int Size = 2048, CellSize = 256, Columns = Size / CellSize;

    /// <summary>
    /// How many pixels at each edge of a cell aren't shown. Otherwise, parts of the neighbouring pictures would appear when a picture is drawn
    /// small.
    /// </summary>
    public const float HiddenEdge = 1.5f;

    readonly Dictionary<string, int> cells = [];
    readonly Dictionary<string, long> lastUses = [];
    readonly List<string> requested = [];
    long useCount;

    /// <summary>The names of the pictures that have been requested but aren't available yet.</summary>
    public IReadOnlyList<string> Requested => requested;

    /// <summary>Increases when a picture is added or removed. Elements that show pictures must then be repainted.</summary>
    public int Generation { get; private set; }

    /// <summary>
    /// Returns the texture area of a picture: left, top, right and bottom, from 0 to 1. Returns null for an empty name, and for a picture that
    /// isn't available yet, which is then requested.
    /// </summary>
    public Vector4? FindOrRequest(string name)
    {
        if (name.Length == 0) return null;
        lastUses[name] = ++useCount;
        if (cells.TryGetValue(name, out var cell))
        {
            var (x, y) = (cell % Columns * CellSize + HiddenEdge, cell / Columns * CellSize + HiddenEdge);
            return new Vector4(x, y, x + CellSize - 2 * HiddenEdge, y + CellSize - 2 * HiddenEdge) / Size;
        }
        if (!requested.Contains(name)) requested.Add(name);
        return null;
    }

    /// <summary>
    /// Returns whether all of the pictures are available, and requests any that are missing. Use this for pictures that should appear together.
    /// </summary>
    public bool RequestAll(ReadOnlySpan<string> names)
    {
        var all = true;
        foreach (var name in names) all &= FindOrRequest(name) is not null;
        return all;
    }

    /// <summary>Assigns a cell to a requested picture, replacing the least recently used one if necessary.</summary>
    public (int X, int Y) Allocate(string name)
    {
        requested.Remove(name);
        if (!cells.TryGetValue(name, out var cell))
        {
            cell = cells.Count;
            if (cell == Columns * Columns)
            {
                var oldest = cells.Keys.MinBy(picture => lastUses[picture])!;
                cells.Remove(oldest, out cell);
            }
            cells[name] = cell;
        }
        Generation++;
        return (cell % Columns * CellSize, cell / Columns * CellSize);
    }
}
