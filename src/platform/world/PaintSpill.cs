using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>Paint that spreads over the ground from a point.</summary>
public sealed class PaintSpill
{
    /// <param name="GroundColour">The tile's own colour when the paint was poured.</param>
    /// <param name="VisibleColour">The colour beneath the new paint, which is either the tile's own or that of older paint.</param>
    public readonly record struct Tile(int X, int Z, Colour GroundColour, Colour VisibleColour, Colour NewColour);

    /// <summary>TransitionWidth is the width of the paint's blurred edge, in tiles. ShineSeconds is how long fresh paint shines.</summary>
    const float TransitionWidth = 1.4f, ShineSeconds = 0.7f;

    /// <summary>The paint dries section by section. Each section is a square, turned by 45 degrees, in which x − z and x + z vary by this much.</summary>
    const float SectionWidth = 10;

    sealed class Section(int column, int row)
    {
        public int Column => column;
        public int Row => row;
        public readonly List<Tile> WetTiles = [];
        public float MaxDistance;
    }

    readonly Vector2 origin;
    readonly float speed;
    readonly double startTime = Engine.Current.Clock.Time;

    /// <summary>The sections that are still wet. The last one in the list dries next.</summary>
    readonly List<Section> sections = [];

    internal PaintSpill(Tile[] tiles, Vector2 origin, float speed)
    {
        this.origin = origin;
        this.speed = speed;
        Section? section = null;
        foreach (var tile in tiles)
        {
            var column = (int)MathF.Floor((tile.X - tile.Z) / SectionWidth);
            var row = (int)MathF.Floor((tile.X + tile.Z) / SectionWidth);
            if (section?.Column != column || section.Row != row) section = sections.Find(candidate => candidate.Column == column && candidate.Row == row);
            if (section is null) sections.Add(section = new Section(column, row));
            section.WetTiles.Add(tile);
            section.MaxDistance = MathF.Max(section.MaxDistance, Vector2.Distance(origin, new Vector2(tile.X, tile.Z)));
        }
        sections.Sort(static (one, other) => other.MaxDistance.CompareTo(one.MaxDistance));
    }

    public IEnumerable<Tile> WetTiles => sections.SelectMany(static section => section.WetTiles);

    /// <summary>Gives the next section of the ground its new colour, if the paint on it has dried.</summary>
    /// <returns>Whether any wet sections are left.</returns>
    internal bool DryNextSection(Ground ground)
    {
        if (sections.Count > 0 && (Engine.Current.Clock.Time - startTime) * speed >= sections[^1].MaxDistance + 1 + 2 * TransitionWidth)
        {
            foreach (var tile in sections[^1].WetTiles) ApplyColour(ground, tile);
            sections.RemoveAt(sections.Count - 1);
        }
        return sections.Count > 0;
    }

    /// <summary>Ends this spill because new paint is being poured. The paint dries at once on all tiles that the new paint won't reach.</summary>
    /// <param name="visibleColours">For each tile, the colour beneath the new paint. This method fills in the colours of this spill.</param>
    /// <param name="isCovered">For each tile, whether the new paint will reach it.</param>
    internal void Finish(Ground ground, Colour[] visibleColours, bool[] isCovered)
    {
        foreach (var section in sections)
            foreach (var tile in section.WetTiles)
            {
                var index = tile.Z * ground.Width + tile.X;
                if (ground[tile.X, tile.Z] == tile.GroundColour) visibleColours[index] = tile.NewColour;
                if (!isCovered[index]) ApplyColour(ground, tile);
            }
    }

    static void ApplyColour(Ground ground, in Tile tile)
    {
        if (ground[tile.X, tile.Z] == tile.GroundColour) ground[tile.X, tile.Z] = tile.NewColour;
    }

    /// <summary>
    /// Calls <paramref name="drawTile"/> for each tile on which paint must be drawn. During each call, <paramref name="corners"/> contains the
    /// colours of the tile's corners.
    /// </summary>
    /// <param name="ground">The ground with its current colours. Tiles whose colour has changed since the paint was poured are left out.</param>
    /// <param name="time">The game time for which the paint is drawn, in seconds.</param>
    /// <param name="corners">A buffer for the colours of a tile's corners, in the order (0, 0), (1, 0), (1, 1), (0, 1).</param>
    public void ForEachWetTile(Ground ground, double time, Span<Colour> corners, Action<int, int> drawTile)
    {
        var spreadRadius = (float)(time - startTime) * speed;
        foreach (var section in sections)
            foreach (var tile in section.WetTiles)
            {
                if (ground[tile.X, tile.Z] != tile.GroundColour || tile.VisibleColour == tile.GroundColour
                    && Vector2.Distance(origin, new Vector2(tile.X, tile.Z)) > spreadRadius + 2)
                    continue;
                for (var i = 0; i < 4; i++)
                    corners[i] = GetColour(new Vector2(tile.X + (i is 1 or 2 ? 0.5f : -0.5f), tile.Z + (i is 2 or 3 ? 0.5f : -0.5f)), spreadRadius, tile);
                drawTile(tile.X, tile.Z);
            }
    }

    Colour GetColour(Vector2 point, float spreadRadius, in Tile tile)
    {
        var offset = point - origin;
        // The paint runs a little farther in some directions.
        var distancePastPoint =
            spreadRadius - offset.Length() + 0.45f * MathF.Sin(5 * MathF.Atan2(offset.Y, offset.X)) + 0.3f * MathF.Sin(point.X * 1.7f + point.Y * 2.3f);
        if (distancePastPoint <= 0) return tile.VisibleColour;
        var shine = 0.5f * MathF.Max(0, 1 - distancePastPoint / speed / ShineSeconds);
        return Colour.Mix(Colour.Mix(tile.VisibleColour, tile.NewColour, distancePastPoint / TransitionWidth), Colour.White,
            shine * MathF.Min(1, distancePastPoint / TransitionWidth));
    }
}
