namespace Wendmoor.Map;

/// <summary>The price class of a piece of land.</summary>
public enum ExpansionType { Clinic = 0, Lab = 1, Other = 2, MaternityClinic = 3 }

/// <summary>A scene's land: which rectangles belong to the player from the start, which are for sale, and what is closed.</summary>
public sealed class MapConfiguration
{
    public required Vector2i MapSize { get; init; }
    public Section? HospitalClinic { get; init; }
    public Section? Patio { get; init; }
    public Section? Laboratory { get; init; }
    public Section? MaternityWardClinic { get; init; }
    public Section? MaternityWardPatio { get; init; }

    /// <summary>Fixed walled rooms. The first rectangle of the first section marks the place of the reception.</summary>
    public Section[] StaticAreas { get; init; } = [];

    /// <summary>Where nothing may be built.</summary>
    public NotAvaiable[] blockedArea { get; init; } = [];

    /// <summary>Where nobody may walk.</summary>
    public NotAvaiable[] fakeWallDoorBlocker { get; init; } = [];
    public string data { get; init; } = "";

    /// <summary>Tiles that no way may enter: x, y, x, y ...</summary>
    public int[] ImpassableTileData { get; init; } = [];
}

public sealed class Section
{
    public Area[] defaultAreas { get; init; } = [];

    /// <summary>For sale; an area's id is its place in this list.</summary>
    public Area[] areas { get; init; } = [];
    public WallType wallType { get; init; }
    public WallType outsideWallType { get; init; }
}

/// <summary>One rectangle of land with its walls. Doors and windows are numbered along its edge.</summary>
public sealed class Area
{
    public int areaID { get; init; }

    /// <summary>A term.</summary>
    public string areaname { get; init; } = "";
    public ExpansionType expansionType { get; init; } = ExpansionType.Other;
    public required Vector2i position { get; init; }
    public required Vector2i size { get; init; }
    public int[] windowPositions { get; init; } = [];
    public int[] doorPositions { get; init; } = [];

    /// <summary>The one door when <see cref="doorPositions"/> is empty.</summary>
    public int doorPosition { get; init; } = -1;
    public int doorType { get; init; } = -1;
    public PathType[] doorPathTypes { get; init; } = [PathType.Default];
    public int windowType { get; init; } = -1;

    /// <summary>Place inside the rectangle, and which tree.</summary>
    public Vector3i[] trees { get; init; } = [];
}

public sealed record NotAvaiable(Vector2i from, Vector2i size, PathType pathType);
