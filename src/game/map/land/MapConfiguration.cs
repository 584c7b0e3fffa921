namespace Wendmoor.Map;

/// <summary>The kind of a piece of land. The price depends on it.</summary>
public enum ExpansionType { Clinic = 0, Lab = 1, Other = 2, MaternityClinic = 3 }

/// <summary>The layout of a scene's land: what belongs to the player from the start, what is for sale, and where nobody can build or walk.</summary>
public sealed class MapConfiguration
{
    public required Vector2i MapSize { get; init; }
    public Section? HospitalClinic { get; init; }
    public Section? Patio { get; init; }
    public Section? Laboratory { get; init; }
    public Section? MaternityWardClinic { get; init; }
    public Section? MaternityWardPatio { get; init; }

    /// <summary>Fixed rooms, such as the reception.</summary>
    public Section[] StaticAreas { get; init; } = [];

    /// <summary>Areas where nothing can be built and nobody can walk. The game's maps have none.</summary>
    public NotAvaiable[] blockedArea { get; init; } = [];

    /// <summary>Areas where nobody can walk. No map uses this setting at the moment.</summary>
    public NotAvaiable[] fakeWallDoorBlocker { get; init; } = [];
    public string data { get; init; } = "";

    /// <summary>Tiles that no path in the hospital can enter, as alternating x and y coordinates. Not used in the maternity ward.</summary>
    public int[] ImpassableTileData { get; init; } = [];
}

public sealed class Section
{
    public Area[] defaultAreas { get; init; } = [];

    /// <summary>The pieces of land that can be added to the default ones. The id of a piece is its index in this list.</summary>
    public Area[] areas { get; init; } = [];
    public WallType wallType { get; init; }
    public WallType outsideWallType { get; init; }
}

/// <summary>A rectangle of land with its walls. The positions of doors and windows are counted along its edge.</summary>
public sealed class Area
{
    public int areaID { get; init; }

    /// <summary>The text key of the land's name.</summary>
    public string areaname { get; init; } = "";
    public ExpansionType expansionType { get; init; } = ExpansionType.Other;
    public required Vector2i position { get; init; }
    public required Vector2i size { get; init; }
    public int[] windowPositions { get; init; } = [];
    public int[] doorPositions { get; init; } = [];

    /// <summary>The position of a single door, which is used if <see cref="doorPositions"/> is empty; -1 for no door.</summary>
    public int doorPosition { get; init; } = -1;
    public int doorType { get; init; } = -1;
    public PathType[] doorPathTypes { get; init; } = [PathType.Default];
    public int windowType { get; init; } = -1;

    /// <summary>The trees on the land. Each has a position relative to <see cref="position"/> (x and y) and a kind (z).</summary>
    public Vector3i[] trees { get; init; } = [];
}

public sealed record NotAvaiable(Vector2i from, Vector2i size, PathType pathType);
