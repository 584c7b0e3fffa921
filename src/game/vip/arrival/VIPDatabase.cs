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

    /// <summary>The guest as a biography, from which people are made.</summary>
    public string BiographyOf(int number)
    {
        var guest = guests[number];
        var (gender, race) = (guest.definition[0] - '0', guest.definition[2] - '0');
        return new Biography(new PersonLooks(race, gender, PersonType.Patient, guest.head, guest.body, guest.legs),
            IsVIP: true, VIPTime: 0, guest.age, $"VIP_{number}", $"VIP_{number}",
            (number, number, guest.bloodType)).ToString();
    }
}
