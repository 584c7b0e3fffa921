using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>Paint that runs over the ground from a point.</summary>
public sealed class Spill
{
    /// <param name="Under">The ground's colour when the paint was poured.</param>
    /// <param name="Before">What was seen there: another colour, where older paint was still running.</param>
    public readonly record struct Tile(int X, int Z, Colour Under, Colour Before, Colour After);

    /// <summary>Tiles over which the old colour changes into the new one, and seconds for which wet paint shines.</summary>
    const float Edge = 1.4f, ShineSeconds = 0.7f;

    /// <summary>Width of the pieces that dry together, as the viewer sees them: across in x − z, deep in x + z.</summary>
    const int Piece = 10;

    readonly Vector2 from;
    readonly float speed, start = Engine.Current.Clock.Time;
    readonly Queue<(float Dry, Tile[] Tiles)> pieces;

    internal Spill(Tile[] tiles, Vector2 from, float speed)
    {
        (this.from, this.speed) = (from, speed);
        pieces = new(tiles.GroupBy(static tile => ((int)MathF.Floor((tile.X - tile.Z) / (float)Piece), (int)MathF.Floor((tile.X + tile.Z) / (float)Piece)))
            .Select(piece => (Dry: piece.Max(tile => Vector2.Distance(from, new Vector2(tile.X, tile.Z)) + 1 + 2 * Edge) / speed, piece.ToArray())).OrderBy(static piece => piece.Dry));
    }

    /// <summary>What is still wet or dry as before.</summary>
    public IEnumerable<Tile> Tiles => pieces.SelectMany(static piece => piece.Tiles);

    /// <summary>One piece of the ground takes its colour, when it is dry.</summary>
    /// <returns>Whether any is left.</returns>
    internal bool DryNext(Ground ground)
    {
        if (pieces.TryPeek(out var next) && Engine.Current.Clock.Time - start >= next.Dry) Dry(ground, pieces.Dequeue().Tiles);
        return pieces.Count > 0;
    }

    /// <summary>Ends it.</summary>
    internal void Dry(Ground ground, Predicate<Tile> which) => Dry(ground, Tiles.Where(tile => which(tile)));

    static void Dry(Ground ground, IEnumerable<Tile> tiles)
    {
        foreach (var tile in tiles)
            if (ground[tile.X, tile.Z] == tile.Under) ground[tile.X, tile.Z] = tile.After;
    }

    /// <summary>Names each tile that doesn't look like the ground below it, with the colours of its corners.</summary>
    /// <param name="ground">What somebody else has changed meanwhile isn't covered.</param>
    /// <param name="time">Of the engine's clock.</param>
    /// <param name="corners">Filled for each tile, in the order (0,0) (1,0) (1,1) (0,1).</param>
    public void Show(Ground ground, float time, Span<Colour> corners, Action<int, int> show)
    {
        var reach = (time - start) * speed;
        foreach (var (_, tiles) in pieces)
            foreach (var tile in tiles)
            {
                if (ground[tile.X, tile.Z] != tile.Under || tile.Before == tile.Under && Vector2.Distance(from, new Vector2(tile.X, tile.Z)) > reach + 2) continue;
                for (var i = 0; i < 4; i++)
                    corners[i] = At(new Vector2(tile.X + (i is 1 or 2 ? 0.5f : -0.5f), tile.Z + (i is 2 or 3 ? 0.5f : -0.5f)), reach, tile);
                show(tile.X, tile.Z);
            }
    }

    Colour At(Vector2 point, float reach, in Tile tile)
    {
        var way = point - from;
        // It runs a little farther here and there.
        var ahead = reach - way.Length() + 0.45f * MathF.Sin(5 * MathF.Atan2(way.Y, way.X)) + 0.3f * MathF.Sin(point.X * 1.7f + point.Y * 2.3f);
        if (ahead <= 0) return tile.Before;
        var shine = 0.5f * MathF.Max(0, 1 - ahead / speed / ShineSeconds);
        return Colour.Mix(Colour.Mix(tile.Before, tile.After, ahead / Edge), Colour.White, shine * MathF.Min(1, ahead / Edge));
    }
}
