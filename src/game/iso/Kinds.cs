namespace Wendmoor.IsoEngine;

/// <summary>A direction on the map: North is +x, East is -y, South is -x and West is +y.</summary>
public enum Rotation { North = 0, East = 1, South = 2, West = 3 }

public enum HospitalArea { Clinic = 0, Laboratory = 1, Hospital = 2, Patio = 3, MaternityWardClinic = 4, MaternityWardPatio = 5, Ignore = 20 }

/// <summary>
/// The purpose of a walk, such as going home or to the reception. A tile can be reserved for certain purposes. If <see cref="Default"/> is one of
/// them, the tile is open to everybody.
/// </summary>
public enum PathType
{
    Default = 0,
    GoPlaygroundPath = 1,
    GoEmergencyPath = 2,
    GoHomePath = 3,
    GoWanderingPath = 4,
    GoHealingPath = 5,
    GoReceptionPath = 6,
    GoPatioPath = 7,
    VIPPath = 8,
    NoPath = 9,
}

/// <summary>The side on which an object needs a free row of tiles next to it. The numeric values differ from those of <see cref="Rotation"/>.</summary>
public enum MutalType { None = 0, North = 1, South = 2, West = 3, East = 4 }

public static class RotationExtensions
{
    /// <summary>Returns the step from a tile to its neighbour on this side.</summary>
    public static Vector2i ToTileOffset(this Rotation side) => side switch
    {
        Rotation.North => new(1, 0),
        Rotation.East => new(0, -1),
        Rotation.South => new(-1, 0),
        _ => new(0, 1),
    };

    public static Rotation Opposite(this Rotation side) => (Rotation)(((int)side + 2) & 3);

    public static Rotation Next(this Rotation side) => (Rotation)(((int)side + 1) & 3);
}
