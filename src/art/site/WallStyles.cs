using Wendmoor.Platform;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.WallPattern;

namespace Wendmoor.Art;

/// <summary>Walls and floor of each kind of room, by the names of the map's wall types.</summary>
public static class WallStyles
{
    static readonly RoomStyle
        rose = new(Hex(0xFFC6D3), Hex(0xFFF3F6), Hex(0xFCE4EA), Hex(0xEF6F92), Flowers),
        orchid = new(Hex(0xB9CDF7), Hex(0xEFF4FE), Hex(0xDFE8FB), Hex(0x5F86DD), Flowers),
        sunflower = new(Hex(0xFFE39C), Hex(0xFFF8E3), Hex(0xFBEDC8), Sun, Flowers),
        lavender = new(Hex(0xD6C9F4), Hex(0xF5F1FD), Hex(0xE8E0F8), Hex(0x9478D8), Flowers),
        tulip = new(Hex(0xFFC3B4), Hex(0xFFF2ED), Hex(0xFCE2DA), Hex(0xF0624E), Flowers);

    static readonly Dictionary<string, RoomStyle> byName = new()
    {
        ["BlueDoctor"] = RoomStyle.Blue,
        ["GreenDoctor"] = RoomStyle.Green,
        ["PinkDoctor"] = RoomStyle.Pink,
        ["PurpleDoctor"] = RoomStyle.Violet,
        ["RedDoctor"] = RoomStyle.Coral,
        ["SkyBlueDoctor"] = RoomStyle.Sky,
        ["SunnyYellowDoctor"] = RoomStyle.Orange,
        ["WhiteDoctor"] = RoomStyle.White,
        ["YellowDoctor"] = RoomStyle.Yellow,
        ["ClinicCorridor"] = RoomStyle.Hallway,
        ["ProductionCorridor"] = RoomStyle.Laboratory with { Pattern = Tiles },
        ["HospitalCorridor"] = RoomStyle.Hallway with { Wall = Hex(0xDCD3F2), Accent = Violet },
        ["Bedroom"] = RoomStyle.Mint,
        ["DiagnosisRooms"] = RoomStyle.Diagnosis,
        ["BrickWalls"] = new(Hex(0xF3C3AE), Corridor, CorridorDark, Brick, Bricks),
        ["UnderConstruction"] = new(Hex(0xE9D9A8), Hex(0xF4ECD2), Hex(0xEBE0BF), Sun, Planks),
        ["Reception"] = RoomStyle.Hallway with { Wall = Hex(0xCDEBE8), Pattern = Stripes },
        ["Playground"] = RoomStyle.Orange with { Pattern = Dots },
        ["GlassWalls"] = RoomStyle.White with { Pattern = WallPattern.Glass },
        ["None"] = RoomStyle.Hallway,
        ["MaternityCorridor"] = RoomStyle.Hallway with { Wall = Hex(0xFBE3E4), Accent = Pink, Pattern = Stripes },
        ["MaternityOutDoor"] = new(Hex(0xF6CFCB), Corridor, CorridorDark, Hex(0xE89A94), Bricks),
        ["MaternityWaitingRoomRose"] = rose,
        ["MaternityLabourRoomRose"] = Calm(rose),
        ["MaternityBloodTesetRoom"] = RoomStyle.Sky with { Pattern = Tiles },
        ["MaternityWaitingRoomSunflower"] = sunflower,
        ["MaternityWaitingRoomBlueOrchid"] = orchid,
        ["MaternityLabourRoomBlueOrchid"] = Calm(orchid),
        ["MaternityLabourRoomSunflower"] = Calm(sunflower),
        ["MaternityLabourRoomLavender"] = Calm(lavender),
        ["MaternityWaitingRoomLavender"] = lavender,
        ["MaternityLabourRoomTulip"] = Calm(tulip),
        ["MaternityWaitingRoomTulip"] = tulip,
        ["MaternityNurseRoom"] = RoomStyle.Mint with { Pattern = Stripes },
    };

    public static IReadOnlyDictionary<string, RoomStyle> All => byName;

    public static RoomStyle Of(string wallType) => byName.GetValueOrDefault(wallType, RoomStyle.Hallway);

    /// <summary>Labour rooms have the colours of their waiting room without its flowers.</summary>
    static RoomStyle Calm(RoomStyle style) => style with { Wall = Pale(style.Wall, 0.3f), Pattern = Stripes };
}
