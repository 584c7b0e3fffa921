using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Looks of one feature's buildings. Each class of this kind is found by itself, in whatever folder it lies.</summary>
public abstract class LookBook
{
    public abstract IEnumerable<(string Tag, Look Look)> Looks { get; }
}

/// <summary>The look of everything that can be built, by the tag of its type: the first hospital's stand here, those of later features in their <see cref="LookBook"/>.</summary>
public static partial class Looks
{
    static readonly Dictionary<string, Look> buildings = new()
    {
        ["BlueDoc"] = Rooms.Doctor(RoomStyle.Blue, Blue, TreatmentMachines.Headache),
        ["YellowDoc"] = Rooms.Doctor(RoomStyle.Yellow, Sun, TreatmentMachines.Hiccups),
        ["GreenDoc"] = Rooms.Doctor(RoomStyle.Green, Green, TreatmentMachines.Travel),
        ["WhiteDoc"] = Rooms.Doctor(RoomStyle.White, White, TreatmentMachines.Teeth),
        ["SunnyDoc"] = Rooms.Doctor(RoomStyle.Orange, Orange, TreatmentMachines.Allergy),
        ["RedDoc"] = Rooms.Doctor(RoomStyle.Coral, Red, TreatmentMachines.Cold),
        ["PinkDoc"] = Rooms.Doctor(RoomStyle.Pink, Pink, TreatmentMachines.Sleep),
        ["SkyDoc"] = Rooms.Doctor(RoomStyle.Sky, Hex(0x8ED5F7), TreatmentMachines.Heights),
        ["PurpleDoc"] = Rooms.Doctor(RoomStyle.Violet, Violet, TreatmentMachines.Melody),

        ["Xray"] = Rooms.Diagnostic(Blue, DiagnosticMachines.XRay, DiagnosticMachines.Flashes),
        ["BloodPressure"] = Rooms.Diagnostic(Coral, DiagnosticMachines.Lungs, DiagnosticMachines.Breath),
        ["Mri"] = Rooms.Diagnostic(Sea, DiagnosticMachines.Ring, DiagnosticMachines.Field),
        ["UltraSound"] = Rooms.Diagnostic(Violet, DiagnosticMachines.Sound, DiagnosticMachines.Echoes),
        ["Laser"] = Rooms.Diagnostic(Green, DiagnosticMachines.Laser, DiagnosticMachines.Sparks),

        ["2xBedsRoom"] = Rooms.Ward(RoomStyle.Mint),

        ["WaitingRoomRose"] = MaternityRooms.Waiting(WallStyles.Of("MaternityWaitingRoomRose")),
        ["WaitingRoomBlueOrchid"] = MaternityRooms.Waiting(WallStyles.Of("MaternityWaitingRoomBlueOrchid")),
        ["WaitingRoomSunflower"] = MaternityRooms.Waiting(WallStyles.Of("MaternityWaitingRoomSunflower")),
        ["WaitingRoomLavender"] = MaternityRooms.Waiting(WallStyles.Of("MaternityWaitingRoomLavender")),
        ["WaitingRoomTulip"] = MaternityRooms.Waiting(WallStyles.Of("MaternityWaitingRoomTulip")),
        ["LabourRoomRose"] = MaternityRooms.Labour(WallStyles.Of("MaternityLabourRoomRose")),
        ["LabourRoomBlueOrchid"] = MaternityRooms.Labour(WallStyles.Of("MaternityLabourRoomBlueOrchid")),
        ["LabourRoomSunflower"] = MaternityRooms.Labour(WallStyles.Of("MaternityLabourRoomSunflower")),
        ["LabourRoomLavender"] = MaternityRooms.Labour(WallStyles.Of("MaternityLabourRoomLavender")),
        ["LabourRoomTulip"] = MaternityRooms.Labour(WallStyles.Of("MaternityLabourRoomTulip")),
        ["BloodTest"] = MaternityRooms.BloodTest,

        ["SyrupLab"] = KitchenMachines.Syrup,
        ["BalmLab"] = KitchenMachines.Balm,
        ["ElixirLab"] = KitchenMachines.Elixir,
        ["ExtractLab"] = KitchenMachines.Extract,
        ["JellyLab"] = KitchenMachines.Jelly,
        ["VitaminMaker"] = KitchenMachines.Vitamins,
        ["EyeDropsLab"] = PharmacyMachines.EyeDrops,
        ["NoseLab"] = PharmacyMachines.Nose,
        ["CapsuleLab"] = PharmacyMachines.Capsules,
        ["PillLab"] = PharmacyMachines.Pills,
        ["FizzyTabLab"] = PharmacyMachines.Fizz,
        ["Inhaler Maker"] = GlassMachines.Inhaler,
        ["ShotLab"] = GlassMachines.Shots,
        ["MicroscopeLab"] = GlassMachines.Lens,
        ["DripsLab"] = GlassMachines.Drips,

        ["ProbTab"] = Stores.ProbeTable,
        ["ProbTabCover"] = Stores.Cover,
        ["PanCollector"] = Stores.Collector(0),
        ["EliStore"] = Stores.Store(0),
        ["EliTank"] = Stores.Tank(0),
    };

    public static IEnumerable<string> Tags => buildings.Keys.Concat(decorations.Keys);

    static Looks()
    {
        foreach (var book in typeof(LookBook).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(LookBook))))
            foreach (var (tag, look) in ((LookBook)Activator.CreateInstance(book)!).Looks) buildings.Add(tag, look);
        for (var stage = 1; stage < StoreStages; stage++)
            (buildings[Grown("PanCollector", stage)], buildings[Grown("EliStore", stage)], buildings[Grown("EliTank", stage)]) =
                (Stores.Collector(stage), Stores.Store(stage), Stores.Tank(stage));
    }

    const int StoreStages = 5;

    /// <summary>The tag under which a grown store has its look, "EliTank 3".</summary>
    /// <param name="stage">From 0, which looks like its type.</param>
    public static string Grown(string tag, int stage) => stage > 0 ? $"{tag} {stage + 1}" : tag;

    /// <summary>The look of a type, or null when there is none of that tag.</summary>
    public static Look? Of(string tag) => buildings.GetValueOrDefault(tag) ?? decorations.GetValueOrDefault(tag);
}
