namespace Wendmoor.IsoEngine;

/// <summary>
/// The walls around a room or an area. The numbers in <see cref="windows"/> and <see cref="doors"/> are positions along the walls. They're
/// counted tile by tile, starting with the east side, followed by the north, west and south sides.
/// </summary>
public sealed record IsoWallData
{
    public Vector2i wallsfrom { get; init; }
    public Vector2i wallsTo { get; init; }
    public WallType InnerWallType { get; init; } = WallType.BrickWalls;
    public WallType OuterWallType { get; init; } = WallType.BrickWalls;
    public int InnerWindowID { get; init; } = -1;
    public int OuterWindowID { get; init; } = -1;
    public int DoorID { get; init; } = -1;
    public IReadOnlyList<int> windows { get; init; } = [];
    public IReadOnlyList<int> doors { get; init; } = [];
    public PathType[] doorPathTypes { get; init; } = [PathType.Default];
}

/// <summary>A style of wall. Content files refer to it by name.</summary>
public enum WallType
{
    BlueDoctor, GreenDoctor, PinkDoctor, PurpleDoctor, RedDoctor, SkyBlueDoctor, SunnyYellowDoctor, WhiteDoctor, YellowDoctor,
    ClinicCorridor, ProductionCorridor, HospitalCorridor, Bedroom, DiagnosisRooms, BrickWalls, UnderConstruction, Reception,
    Playground, GlassWalls, None, MaternityCorridor, MaternityOutDoor, MaternityWaitingRoomRose, MaternityLabourRoomRose,
    MaternityBloodTesetRoom, MaternityWaitingRoomSunflower, MaternityWaitingRoomBlueOrchid, MaternityLabourRoomBlueOrchid,
    MaternityLabourRoomSunflower, MaternityLabourRoomLavender, MaternityWaitingRoomLavender, MaternityLabourRoomTulip,
    MaternityWaitingRoomTulip, MaternityNurseRoom,
}
