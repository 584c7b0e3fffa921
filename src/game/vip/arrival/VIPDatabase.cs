namespace Wendmoor.Vip;

/// <summary>
/// All VIPs who can visit the hospital. Saves identify a VIP by a definition in the form "gender/race/number". The keys of the texts with a VIP's
/// name end with the VIP's index in this list.
/// </summary>
sealed record VIPDatabase(VIPDatabase.Guest[] guests)
{
    /// <param name="head">An index into the heads that VIPs can have. The body and the legs are indices into lists of their own.</param>
    public sealed record Guest(string definition, int age, BloodType bloodType, int head, int body, int legs);

    static readonly PerRun<VIPDatabase> read = new(static () => Content.Read<VIPDatabase>("economy/vip-guests.json"));
    public static VIPDatabase Read() => read.Value;

    /// <summary>Returns the index of the VIP with this definition; -1 if there is none.</summary>
    public int NumberOf(string? definition) => Array.FindIndex(guests, guest => guest.definition == definition);

    /// <summary>Returns the name and looks of a VIP who hasn't arrived yet.</summary>
    public (string Name, PersonLooks Looks) Announced(string? definition)
    {
        var number = Math.Max(NumberOf(definition), 0);
        return (BaseCharacterInfo.Together(Texts.Get($"PATIENT_NAME/VIP_{number}"), Texts.Get($"PATIENT_SURNAME/VIP_{number}")), LooksOf(guests[number]));
    }

    static PersonLooks LooksOf(Guest guest) =>
        new(guest.definition[2] - '0', guest.definition[0] - '0', PersonType.Patient, guest.head, guest.body, guest.legs);

    /// <summary>Returns the text from which a person with this VIP's details can be created.</summary>
    public string BiographyOf(int number)
    {
        var guest = guests[number];
        return new Biography(LooksOf(guest),
            IsVIP: true, VIPTime: 0, guest.age, $"VIP_{number}", $"VIP_{number}",
            (number, number, guest.bloodType)).ToString();
    }
}
