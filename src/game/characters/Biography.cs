using System.Globalization;

namespace Wendmoor.Characters;

/// <summary>
/// A person as one line of text: race, gender, type, VIP, VIP seconds, age, name, surname, head, body, legs, likes, dislikes,
/// blood type, joined by '*'. Old texts end after the legs.
/// </summary>
public sealed record Biography(PersonLooks Looks, bool IsVIP, float VIPTime, int Age, string Name, string Surname,
    (int Likes, int Dislikes, BloodType BloodType)? Tastes)
{
    const char Separator = '*';
    const int ShortLength = 11, FullLength = 14;

    /// <summary>The first patient that a new hospital ever sees.</summary>
    public const string FirstEverPatient = "0*0*1*False*0*29*NAME_BOB*SURNAME_WRITE*7*7*1";

    public override string ToString()
    {
        var (likes, dislikes, blood) = Tastes ?? default;
        return string.Create(CultureInfo.InvariantCulture,
            $"{Looks.Race}*{Looks.Gender}*{(int)Looks.Type}*{IsVIP}*{VIPTime}*{Age}*{Name}*{Surname}*{Looks.Head}*{Looks.Body}*{Looks.Legs}*{likes}*{dislikes}*{(int)blood}");
    }

    /// <summary>Null when the text is not a biography.</summary>
    public static Biography? Read(string text)
    {
        var fields = text.Split(Separator);
        var numbers = new int[FullLength];
        var isVip = fields.Length > 3 && fields[3].Equals("true", StringComparison.OrdinalIgnoreCase);
        bool Number(int field) => int.TryParse(fields[field], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[field]);

        if (fields.Length < ShortLength || !Number(0) || !Number(1) || !Number(2) || !Number(5) || !Number(8) || !Number(9) || !Number(10)
            || isVip && !Number(4)
            || fields.Length >= FullLength && !(Number(11) && Number(12) && Number(13)))
        {
            Log.Warning($"\"{text}\" is not a person's biography.");
            return null;
        }
        var type = (PersonType)numbers[2];
        if (type == PersonType.Doctor) Log.Error("CREATING DOCTOR WITH WRONG METHOD");
        return new Biography(new PersonLooks(numbers[0], numbers[1], type, numbers[8], numbers[9], numbers[10]), isVip, numbers[4], numbers[5],
            fields[6], fields[7], fields.Length >= FullLength ? (numbers[11], numbers[12], (BloodType)numbers[13]) : null);
    }
}
