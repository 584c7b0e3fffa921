using System.Globalization;

namespace Wendmoor.IsoEngine;

/// <summary>A pair of integers, usually a tile of the map, or a width and height in tiles. Saves contain it as text, such as "(3,17)".</summary>
public readonly record struct Vector2i(int x, int y)
{
    /// <summary>Usually stands for "no tile", although a few methods use <see cref="empty"/> for this.</summary>
    public static readonly Vector2i zero = new(0, 0);

    public static readonly Vector2i empty = new(-1, -1);

    public static Vector2i operator +(Vector2i a, Vector2i b) => new(unchecked(a.x + b.x), unchecked(a.y + b.y));
    public static Vector2i operator -(Vector2i a, Vector2i b) => new(unchecked(a.x - b.x), unchecked(a.y - b.y));

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x},{y})");

    public static Vector2i Parse(string text) =>
        TryParse(text, out var tile) ? tile : throw new FormatException($"\"{text}\" isn't a tile.");

    public static bool TryParse(string? text, out Vector2i tile)
    {
        tile = default;
        if (text is not { Length: >= 2 }) return false;
        var pieces = text[1..^1].Split(',', ' ');
        if (pieces.Length < 2 || !Read(pieces[0], out var x) || !Read(pieces[1], out var y)) return false;
        tile = new Vector2i(x, y);
        return true;

        static bool Read(string piece, out int number) => int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }
}

public readonly record struct Vector3i(int x, int y, int z);
