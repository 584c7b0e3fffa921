using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The models of one feature's objects. Every subclass in this project is found automatically.</summary>
public abstract class BuildableModelSource
{
    public abstract IEnumerable<(string Tag, BuildableModel Look)> BuildableModels { get; }
}

/// <summary>
/// The looks of rooms, machines, decorations and other objects on the map, by the tag of their type. Some of them come from a
/// <see cref="BuildableModelSource"/>.
/// </summary>
public static partial class BuildableModels
{
    static readonly Dictionary<string, BuildableModel> buildings = new()
    {
        ["BlueDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Blue, Blue, TreatmentMachines.Headache),
        ["YellowDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Yellow, Sun, TreatmentMachines.Hiccups),
        ["GreenDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Green, Green, TreatmentMachines.TravelSickness),
        ["WhiteDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.White, White, TreatmentMachines.Toothache),
        ["SunnyDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Orange, Orange, TreatmentMachines.Allergy),
        ["RedDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Coral, Red, TreatmentMachines.Cold),
        ["PinkDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Pink, Pink, TreatmentMachines.Sleeplessness),
        ["SkyDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Sky, Hex(0x8ED5F7), TreatmentMachines.FearOfHeights),
        ["PurpleDoc"] = RoomModels.CreateDoctorRoom(RoomStyle.Violet, Violet, TreatmentMachines.Earworm),

        ["Xray"] = RoomModels.CreateDiagnosisRoom(Blue, DiagnosticMachines.XRay, DiagnosticMachines.Flashes),
        ["BloodPressure"] = RoomModels.CreateDiagnosisRoom(Coral, DiagnosticMachines.Lungs, DiagnosticMachines.BreathClouds),
        ["Mri"] = RoomModels.CreateDiagnosisRoom(Sea, DiagnosticMachines.ScannerRing, DiagnosticMachines.MagneticField),
        ["UltraSound"] = RoomModels.CreateDiagnosisRoom(Violet, DiagnosticMachines.Ultrasound, DiagnosticMachines.Echoes),
        ["Laser"] = RoomModels.CreateDiagnosisRoom(Green, DiagnosticMachines.Laser, DiagnosticMachines.Sparks),

        ["2xBedsRoom"] = RoomModels.CreateDyeableWard(RoomStyle.Mint),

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
        ["MicroscopeLab"] = GlassMachines.MicroscopeMachine,
        ["DripsLab"] = GlassMachines.Drips,

        ["ProbTab"] = StorageModels.ProbeTable,
        ["ProbTabCover"] = StorageModels.TableCover,
        ["PanCollector"] = StorageModels.PanaceaCollector(stage: 0),
        ["EliStore"] = StorageModels.Storage(stage: 0),
        ["EliTank"] = StorageModels.Tank(stage: 0),
    };

    public static IEnumerable<string> Tags => buildings.Keys.Concat(decorations.Keys);

    static BuildableModels()
    {
        foreach (var sourceType in typeof(BuildableModelSource).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(BuildableModelSource))))
            foreach (var (tag, look) in ((BuildableModelSource)Activator.CreateInstance(sourceType)!).BuildableModels) buildings.Add(tag, look);
        for (var stage = 1; stage < StoreStageCount; stage++)
        {
            buildings[GetStageTag("PanCollector", stage)] = StorageModels.PanaceaCollector(stage);
            buildings[GetStageTag("EliStore", stage)] = StorageModels.Storage(stage);
            buildings[GetStageTag("EliTank", stage)] = StorageModels.Tank(stage);
        }
    }

    const int StoreStageCount = 5;

    /// <summary>Returns the tag for the look of a storage building that has grown, such as "EliTank 3" at stage 2.</summary>
    /// <param name="stage">The stage of growth. At stage 0, the building has the normal look of its type.</param>
    public static string GetStageTag(string tag, int stage) => stage > 0 ? $"{tag} {stage + 1}" : tag;

    /// <summary>Returns the look of a type, or null if there is none for that tag.</summary>
    public static BuildableModel? Find(string tag) => buildings.GetValueOrDefault(tag) ?? decorations.GetValueOrDefault(tag);
}
