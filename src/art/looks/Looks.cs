using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The look of everything that can be built, by the tag of its type.</summary>
public static partial class Looks
{
    static readonly Dictionary<string, Look> byTag = new()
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

        ["Xray"] = Rooms.Diagnostic(RoomStyle.Diagnosis, DiagnosticMachines.XRay),
        ["BloodPressure"] = Rooms.Diagnostic(RoomStyle.Diagnosis, DiagnosticMachines.Lungs),
        ["Mri"] = Rooms.Diagnostic(RoomStyle.Diagnosis, DiagnosticMachines.Ring),
        ["UltraSound"] = Rooms.Diagnostic(RoomStyle.Diagnosis, DiagnosticMachines.Sound),
        ["Laser"] = Rooms.Diagnostic(RoomStyle.Diagnosis, DiagnosticMachines.Laser),

        ["2xBedsRoom"] = Rooms.Ward(RoomStyle.Mint),
    };

    public static IReadOnlyDictionary<string, Look> All => byTag;

    /// <summary>The look of a type, or null when there is none of that tag.</summary>
    public static Look? Of(string tag) => byTag.GetValueOrDefault(tag);
}
