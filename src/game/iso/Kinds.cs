namespace Wendmoor.IsoEngine;

/// <summary>A direction on the map: North +x, East -y, South -x, West +y. Seen from the neighbouring tile, the same side is (r + 2) mod 4.</summary>
public enum Rotation { North = 0, East = 1, South = 2, West = 3 }

public enum HospitalArea { Clinic = 0, Laboratory = 1, Hospital = 2, Patio = 3, MaternityWardClinic = 4, MaternityWardPatio = 5, Ignore = 20 }

/// <summary>
/// The kind of walk that somebody is on, such as the way home or to the reception. A tile may allow only some kinds. If it allows
/// <see cref="Default"/>, it allows all of them.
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

/// <summary>The side of a footprint on which a strip of one tile's depth must stay free. The numbers differ from those of <see cref="Rotation"/>.</summary>
public enum MutalType { None = 0, North = 1, South = 2, West = 3, East = 4 }

public static class Sides
{
    /// <summary>Returns the step from a tile to its neighbour on this side.</summary>
    public static Vector2i Step(this Rotation side) => side switch
    {
        Rotation.North => new(1, 0),
        Rotation.East => new(0, -1),
        Rotation.South => new(-1, 0),
        _ => new(0, 1),
    };

    public static Rotation Opposite(this Rotation side) => (Rotation)(((int)side + 2) & 3);

    public static Rotation Next(this Rotation side) => (Rotation)(((int)side + 1) & 3);
}
