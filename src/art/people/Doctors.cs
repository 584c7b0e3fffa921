namespace Wendmoor.Art;

/// <summary>The looks of the doctors. Each kind of room has its own doctor.</summary>
public static class Doctors
{
    /// <summary>What a doctor looks like, as indices into the <see cref="Wardrobe"/>.</summary>
    public readonly record struct DoctorLook(int Race, int Gender, int Head, int Body, int Legs);

    static readonly Dictionary<string, DoctorLook> byRoom = new()
    {
        ["GreenDoc"] = new(1, 0, 0, 0, 3),
        ["PinkDoc"] = new(1, 0, 1, 1, 2),
        ["PurpleDoc"] = new(0, 0, 1, 1, 1),
        ["RedDoc"] = new(0, 0, 3, 3, 1),
        ["SkyDoc"] = new(0, 0, 2, 2, 2),
        ["SunnyDoc"] = new(0, 1, 0, 0, 0),
        ["WhiteDoc"] = new(2, 0, 0, 0, 3),
        ["YellowDoc"] = new(1, 1, 0, 0, 0),
        ["BlueDoc"] = new(0, 0, 0, 0, 2),
    };

    /// <summary>Returns the looks of the doctor who works in the room with this tag, or null if no doctor works there.</summary>
    public static DoctorLook? Find(string room) => byRoom.TryGetValue(room, out var look) ? look : null;
}
