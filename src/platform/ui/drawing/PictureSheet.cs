using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Pictures of the game's own models, by name, in the cells of one texture. Elements ask for a name; whoever has a window
/// makes what is <see cref="Wanted"/> and reports it. Without a window nothing is ever made, and nothing waits for it.
/// </summary>
public sealed class PictureSheet
{
    public const int Size = 2048, Cell = 256, Columns = Size / Cell;

    /// <summary>Pixels at a cell's edge that aren't shown: where a picture is drawn small, its neighbours would shine through.</summary>
    public const float Edge = 1.5f;

    readonly Dictionary<string, int> cells = [];
    readonly Dictionary<string, long> used = [];
    readonly List<string> wanted = [];
    readonly HashSet<string> missing = [];
    long uses;

    /// <summary>Names that were asked for and have no picture yet.</summary>
    public IReadOnlyList<string> Wanted => wanted;

    /// <summary>Grows when a picture came or went: whoever shows one paints it again.</summary>
    public int Generation { get; private set; }

    /// <summary>The texture area of a picture: left, top, right, bottom, from 0 to 1.</summary>
    public Vector4? Find(string name)
    {
        if (name.Length == 0 || missing.Contains(name)) return null;
        used[name] = ++uses;
        if (cells.TryGetValue(name, out var cell))
        {
            var (x, y) = (cell % Columns * Cell + Edge, cell / Columns * Cell + Edge);
            return new Vector4(x, y, x + Cell - 2 * Edge, y + Cell - 2 * Edge) / Size;
        }
        if (!wanted.Contains(name)) wanted.Add(name);
        return null;
    }

    /// <summary>Whether all of these are there, as the parts of something that isn't to be seen in pieces. It asks for each, so that all are made.</summary>
    public bool HasAll(ReadOnlySpan<string> names)
    {
        var all = true;
        foreach (var name in names) all &= Find(name) is not null;
        return all;
    }

    /// <summary>Gives a wanted picture its cell, if need be that of the one whose last use is longest ago.</summary>
    public (int X, int Y) Place(string name)
    {
        wanted.Remove(name);
        if (!cells.TryGetValue(name, out var cell))
        {
            cell = cells.Count;
            if (cell == Columns * Columns)
            {
                var oldest = cells.Keys.MinBy(known => used[known])!;
                cells.Remove(oldest, out cell);
            }
            cells[name] = cell;
        }
        Generation++;
        return (cell % Columns * Cell, cell / Columns * Cell);
    }

    /// <summary>There is no such model; said once in the log.</summary>
    public void Missing(string name)
    {
        wanted.Remove(name);
        if (missing.Add(name)) Log.Warning($"There is no picture of \"{name}\"; its place stays empty.");
    }
}
