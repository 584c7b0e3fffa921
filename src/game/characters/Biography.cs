using System.Globalization;

namespace Wendmoor.Characters;

/// <summary>
/// The details of a person, which are saved as one line. Its fields are separated by '*': race, gender, type, whether the person is a VIP, the
/// seconds within which a VIP wants to be cured, age, name, surname, head, body, legs, likes, dislikes, blood type. Some lines, such as those
/// from old saves, end after the legs.
/// </summary>
public sealed record Biography(LookIndices Looks, bool IsVIP, float VIPTime, int Age, string Name, string Surname,
    (int Likes, int Dislikes, BloodType BloodType)? Tastes)
{
    const char Separator = '*';
    const int ShortLength = 11, FullLength = 14;

    public const string FirstEverPatient = "0*0*1*False*0*29*NAME_BOB*SURNAME_WRITE*7*7*1";

    /// <summary>The first patient whom the ambulance brings in the tutorial.</summary>
    public const string FirstEverBedPatient = "0*1*1*False*0*24*NAME_OLIVIA*SURNAME_AVILO*0*3*0";

    public override string ToString()
    {
        var (likes, dislikes, blood) = Tastes ?? default;
        return string.Create(CultureInfo.InvariantCulture,
            $"{Looks.Race}*{Looks.Gender}*{(int)Looks.Type}*{IsVIP}*{VIPTime}*{Age}*{Name}*{Surname}*{Looks.Head}*{Looks.Body}*{Looks.Legs}*"
            + $"{likes}*{dislikes}*{(int)blood}");
    }

    /// <summary>
    /// Reads a biography. Returns null if the text isn't one or contains an invalid value, which would prevent the hospital from being saved.
    /// </summary>
    public static Biography? Read(string text)
    {
        var fields = text.Split(Separator);
        var numbers = new int[FullLength];
        bool TryReadNumber(int field, int min = 0, int max = int.MaxValue) =>
            int.TryParse(fields[field], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[field])
                && numbers[field] >= min && numbers[field] <= max;

        if (fields.Length < ShortLength || !TryReadNumber(0, max: (int)RaceTypes.Asian)
            || !TryReadNumber(1, max: (int)GenderTypes.Woman) || !TryReadNumber(2, min: (int)PersonType.Patient, max: (int)PersonType.Baby)
            || !SaveText.TryParse(fields[4], out float vipTime) || vipTime < -1 || !TryReadNumber(5) || !TryReadNumber(8) || !TryReadNumber(9)
            || !TryReadNumber(10)
            || fields.Length >= FullLength
            && !(TryReadNumber(11, min: int.MinValue) && TryReadNumber(12, min: int.MinValue) && TryReadNumber(13, min: int.MinValue)))
        {
            Log.Warning($"\"{text}\" is not a person's biography.");
            return null;
        }
        var isVip = fields[3].Equals("true", StringComparison.OrdinalIgnoreCase);
        return new Biography(new LookIndices(numbers[0], numbers[1], (PersonType)numbers[2], numbers[8], numbers[9], numbers[10]),
            isVip, isVip ? vipTime : 0, numbers[5], fields[6], fields[7],
            fields.Length >= FullLength ? (numbers[11], numbers[12], (BloodType)numbers[13]) : null);
    }
}
