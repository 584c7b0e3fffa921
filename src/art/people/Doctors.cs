namespace Wendmoor.Art;

/// <summary>The looks of the doctors. Each kind of doctor's room has its own doctor.</summary>
public static class Doctors
{
    /// <summary>What a doctor looks like, as indices into the <see cref="Wardrobe"/>.</summary>
    public readonly record struct DoctorLook(int Race, int Gender, int Head, int Body, int Legs);

    static readonly Dictionary<string, DoctorLook> byRoom = new()
    {
        ["GreenDoc"] = new(Race: 1, Gender: 0, Head: 0, Body: 0, Legs: 3),
        ["PinkDoc"] = new(Race: 1, Gender: 0, Head: 1, Body: 1, Legs: 2),
        ["PurpleDoc"] = new(Race: 0, Gender: 0, Head: 1, Body: 1, Legs: 1),
        ["RedDoc"] = new(Race: 0, Gender: 0, Head: 3, Body: 3, Legs: 1),
        ["SkyDoc"] = new(Race: 0, Gender: 0, Head: 2, Body: 2, Legs: 2),
        ["SunnyDoc"] = new(Race: 0, Gender: 1, Head: 0, Body: 0, Legs: 0),
        ["WhiteDoc"] = new(Race: 2, Gender: 0, Head: 0, Body: 0, Legs: 3),
        ["YellowDoc"] = new(Race: 1, Gender: 1, Head: 0, Body: 0, Legs: 0),
        ["BlueDoc"] = new(Race: 0, Gender: 0, Head: 0, Body: 0, Legs: 2),
    };

    /// <summary>Returns the looks of the doctor who works in the room with this tag, or null if no doctor works there.</summary>
    public static DoctorLook? FindLook(string roomTag) => byRoom.TryGetValue(roomTag, out var look) ? look : null;
}
