using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>The colours of each style of walls, and of the floor between them.</summary>
public static class RoomLooks
{
    static readonly RoomStyle
        brick = new(Colour.Hex(0xF3C3AE), Colour.Hex(0xFFFAF0), Colour.Hex(0xF8F0E2), Palette.Brick),
        site = new(Colour.Hex(0xE9D9A8), Colour.Hex(0xF4ECD2), Colour.Hex(0xEBE0BF), Palette.Sun);

    public static RoomStyle Of(WallType type) => type switch
    {
        WallType.BlueDoctor or WallType.MaternityWaitingRoomBlueOrchid or WallType.MaternityLabourRoomBlueOrchid => RoomStyle.Blue,
        WallType.GreenDoctor => RoomStyle.Green,
        WallType.PinkDoctor or WallType.MaternityWaitingRoomRose or WallType.MaternityLabourRoomRose => RoomStyle.Pink,
        WallType.RedDoctor or WallType.MaternityWaitingRoomTulip or WallType.MaternityLabourRoomTulip => RoomStyle.Coral,
        WallType.PurpleDoctor or WallType.HospitalCorridor or WallType.MaternityWaitingRoomLavender or WallType.MaternityLabourRoomLavender => RoomStyle.Violet,
        WallType.SkyBlueDoctor or WallType.MaternityBloodTesetRoom => RoomStyle.Sky,
        WallType.SunnyYellowDoctor or WallType.Playground => RoomStyle.Orange,
        WallType.YellowDoctor or WallType.MaternityWaitingRoomSunflower or WallType.MaternityLabourRoomSunflower => RoomStyle.Yellow,
        WallType.WhiteDoctor or WallType.GlassWalls => RoomStyle.White,
        WallType.Bedroom or WallType.MaternityNurseRoom => RoomStyle.Mint,
        WallType.DiagnosisRooms => RoomStyle.Diagnosis,
        WallType.ProductionCorridor => RoomStyle.Laboratory,
        WallType.BrickWalls or WallType.MaternityOutDoor => brick,
        WallType.UnderConstruction => site,
        _ => RoomStyle.Hallway,
    };
}
