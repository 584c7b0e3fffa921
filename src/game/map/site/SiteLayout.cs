namespace Wendmoor.Map;

public enum GroundKind { Grass, Pavement, Street, Crossing, Sand, Lane }

public sealed record GroundPatch(GroundKind kind, int x, int y, int xSize, int ySize)
{
    public Rectangle rect => new(x, y, xSize, ySize);
}

/// <summary>A building or another object that has always stood on the site.</summary>
/// <param name="class">Identifies the class that handles taps on the object; null if there is none.</param>
public sealed record FixedObject(string name, Vector2i position, Vector2i size, string? @class = null, bool isFlat = false)
{
    public Rectangle rect => new(position, size);
}

/// <param name="name">The name of the object in <see cref="Art.SmallScenery"/>.</param>
/// <param name="turn">The number of quarter turns. At 0, the object faces −y.</param>
public sealed record SmallObject(string name, float x, float y, int turn = 0);

/// <summary>The layout of a site, apart from the player's land. The one for the hospital is in <c>content/map/site.json</c>.</summary>
public sealed class SiteLayout
{
    static readonly PerRun<SiteLayout> hospital = new(() => Content.Read<SiteLayout>("map/site.json"));
    public static SiteLayout Hospital => hospital.Value;

    /// <summary>The patches of ground. Later ones cover earlier ones.</summary>
    public required GroundPatch[] ground { get; init; }

    public required Rectangle hedge { get; init; }
    public required FixedObject[] fixedObjects { get; init; }

    /// <summary>Objects that don't block anybody's way, such as benches and street trees.</summary>
    public required SmallObject[] furniture { get; init; }

    /// <summary>For each area, one possible order in which to buy its plots. Only tests use this.</summary>
    public required Dictionary<string, int[]> expansionOrder { get; init; }

    /// <summary>
    /// The exits that must stay reachable when something is built, by the type of path. Types without an exit of their own use the one for
    /// <see cref="PathType.Default"/>.
    /// </summary>
    public required Dictionary<PathType, Vector2i> exits { get; init; }
    public required Rectangle wanderingArea { get; init; }
    public required Rectangle receptionArea { get; init; }
    public required float[] MoveRestrictionFrom { get; init; }
    public required float[] MoveRestrictionTo { get; init; }

    public GroundKind GetGroundKind(int x, int y)
    {
        for (var i = ground.Length - 1; i >= 0; i--)
            if (ground[i].rect.Contains(x, y)) return ground[i].kind;
        return GroundKind.Grass;
    }
}
