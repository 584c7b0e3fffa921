using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>The colours of each style of walls, and of the floor between them.</summary>
public static class RoomLooks
{
    static readonly RoomStyle
        brick = new(Colour.Hex(0xF3C3AE), Colour.Hex(0xFFFAF0), Colour.Hex(0xF8F0E2), Palette.Brick),
        laboratory = new(Colour.Hex(0xC9E4F2), Colour.Hex(0xF1F9FC), Colour.Hex(0xE4F1F7), Palette.Sea),
        site = new(Colour.Hex(0xE9D9A8), Colour.Hex(0xF4ECD2), Colour.Hex(0xEBE0BF), Palette.Sun);

    public static RoomStyle Of(WallType type) => type switch
    {
        WallType.BlueDoctor or WallType.MaternityWaitingRoomBlueOrchid or WallType.MaternityLabourRoomBlueOrchid => RoomStyle.Blue,
        WallType.GreenDoctor or WallType.MaternityNurseRoom => RoomStyle.Mint,
        WallType.PinkDoctor or WallType.RedDoctor or WallType.MaternityWaitingRoomRose or WallType.MaternityLabourRoomRose
            or WallType.MaternityWaitingRoomTulip or WallType.MaternityLabourRoomTulip => RoomStyle.Coral,
        WallType.PurpleDoctor or WallType.Bedroom or WallType.MaternityWaitingRoomLavender or WallType.MaternityLabourRoomLavender => RoomStyle.Violet,
        WallType.SkyBlueDoctor or WallType.DiagnosisRooms or WallType.MaternityBloodTesetRoom => RoomStyle.Sea,
        WallType.SunnyYellowDoctor or WallType.YellowDoctor or WallType.MaternityWaitingRoomSunflower or WallType.MaternityLabourRoomSunflower => RoomStyle.Yellow,
        WallType.Playground => RoomStyle.Orange,
        WallType.ProductionCorridor => laboratory,
        WallType.BrickWalls or WallType.MaternityOutDoor => brick,
        WallType.UnderConstruction => site,
        _ => RoomStyle.Hallway,
    };
}
