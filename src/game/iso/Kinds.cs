namespace Wendmoor.IsoEngine;

/// <summary>A direction on the map: North +x, East -y, South -x, West +y. The same side seen from the neighbour is (r + 2) mod 4.</summary>
public enum Rotation { North = 0, East = 1, South = 2, West = 3 }

public enum HospitalArea { Clinic = 0, Laboratory = 1, Hospital = 2, Patio = 3, MaternityWardClinic = 4, MaternityWardPatio = 5, Ignore = 20 }

/// <summary>The kind of walk that somebody is on, and the kinds that a tile admits. A tile that admits <see cref="Default"/> admits all.</summary>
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

/// <summary>The side of a footprint whose strip, one tile deep, must stay free. Numbered unlike <see cref="Rotation"/>.</summary>
public enum MutalType { None = 0, North = 1, South = 2, West = 3, East = 4 }

public static class Sides
{
    /// <summary>From a tile to its neighbour on that side.</summary>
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
