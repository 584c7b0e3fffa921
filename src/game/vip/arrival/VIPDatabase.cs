namespace Wendmoor.Vip;

/// <summary>
/// Everybody who may come by helicopter. A guest's definition is "gender/race/number", which saves keep; the guest's place in this list is
/// the number of their texts.
/// </summary>
sealed record VIPDatabase(VIPDatabase.Guest[] guests)
{
    /// <param name="head">As body and legs a place in the wardrobe of important people.</param>
    public sealed record Guest(string definition, int age, BloodType bloodType, int head, int body, int legs);

    static readonly PerRun<VIPDatabase> read = new(static () => Content.Read<VIPDatabase>("economy/vip-guests.json"));
    public static VIPDatabase Read() => read.Value;

    /// <summary>-1 for a definition of nobody.</summary>
    public int NumberOf(string? definition) => Array.FindIndex(guests, guest => guest.definition == definition);

    /// <summary>Name and looks of somebody who isn't there yet.</summary>
    public (string Name, PersonLooks Looks) Announced(string? definition)
    {
        var number = Math.Max(NumberOf(definition), 0);
        return (BaseCharacterInfo.Together(Texts.Get($"PATIENT_NAME/VIP_{number}"), Texts.Get($"PATIENT_SURNAME/VIP_{number}")), LooksOf(guests[number]));
    }

    static PersonLooks LooksOf(Guest guest) =>
        new(guest.definition[2] - '0', guest.definition[0] - '0', PersonType.Patient, guest.head, guest.body, guest.legs);

    /// <summary>The guest as a biography, from which people are made.</summary>
    public string BiographyOf(int number)
    {
        var guest = guests[number];
        return new Biography(LooksOf(guest),
            IsVIP: true, VIPTime: 0, guest.age, $"VIP_{number}", $"VIP_{number}",
            (number, number, guest.bloodType)).ToString();
    }
}
