namespace Wendmoor.Vip;

/// <summary>
/// All VIPs who can visit the hospital. Saves identify a VIP either by a definition in the form "gender/race/number" or by an index. The index is
/// also part of the text keys for the name, such as "PATIENT_NAME/VIP_3".
/// </summary>
sealed record VIPDatabase(VIPDatabase.Guest[] guests)
{
    /// <param name="head">The index of the VIP's head in the list of available heads. There are separate lists for bodies and legs.</param>
    public sealed record Guest(string definition, int age, BloodType bloodType, int head, int body, int legs);

    static readonly PerRun<VIPDatabase> cachedDatabase = new(static () => Content.Read<VIPDatabase>("economy/vip-guests.json"));
    public static VIPDatabase Read() => cachedDatabase.Value;

    /// <summary>Returns the index of the VIP with this definition; -1 if there is none.</summary>
    public int IndexOf(string? definition) => Array.FindIndex(guests, vip => vip.definition == definition);

    public (string Name, LookIndices Looks) GetNameAndLooks(string? definition)
    {
        var number = Math.Max(IndexOf(definition), 0);
        return (BaseCharacterInfo.JoinNames(Texts.Get($"PATIENT_NAME/VIP_{number}"), Texts.Get($"PATIENT_SURNAME/VIP_{number}")), GetLooks(guests[number]));
    }

    static LookIndices GetLooks(Guest vip) =>
        new(Race: vip.definition[2] - '0', Gender: vip.definition[0] - '0', PersonType.Patient, vip.head, vip.body, vip.legs);

    /// <summary>Returns the VIP's personal details as a string from which the character can be created.</summary>
    public string CreateBiography(int number)
    {
        var vip = guests[number];
        return new Biography(GetLooks(vip),
            IsVIP: true, VIPTime: 0, vip.age, $"VIP_{number}", $"VIP_{number}",
            (number, number, vip.bloodType)).ToString();
    }
}
