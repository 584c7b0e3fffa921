using System.Globalization;

namespace Wendmoor.Characters;

public enum GenderTypes { Man, Woman }

public enum RaceTypes { White, Black, Asian }

public enum PersonType { Doctor, Patient, Kid, Nurse, Mother, Baby }

public enum BloodType { Op, Om, Ap, Am, Bp, Bm, ABp, ABm }

/// <summary>
/// Who a person is. The biography text, which saves keep, is all that is needed to make the same person again: who wears which
/// head, body and legs, what the name is, what he or she likes.
/// </summary>
public class BaseCharacterInfo : Component
{
    /// <summary>Keys of localised names contain "_"; anything else is shown as it stands.</summary>
    public string Name = "", Surname = "";

    public int Likes, Dislikes, Sex, Age, Race;
    public BloodType BloodType;
    public int CoinsForCure, EXPForCure, PositiveEnergyForCure;
    public PersonType Type;
    public bool IsVIP;

    /// <summary>Seconds in which a VIP wants to be cured. In 64 bits: hours are counted down a thirtieth of a second at a time.</summary>
    public double VIPTime;

    public int VIPDescription;
    public bool RequiresDiagnosis, HelpRequested, HasBacteria;
    public int AWS_InfectionTime;

    /// <summary>When somebody healthy met a roommate's germs, in seconds since 1970; 0 for nobody.</summary>
    public int BacteriaGlobalTime { get => (int)metGerms.Since((long)ServerTime.getTime()); set => metGerms = value; }
    StoredTime metGerms = 0;

    public string personalBIO = "";

    public PersonLooks Looks { get; private set; }

    /// <summary>Sets up what the kind of person adds; called once the record is chosen.</summary>
    public virtual void Initialize() { }

    public virtual string GetLikesString() =>
        Texts.Get((IsVIP ? "VIP_BIOS/VIP_LIKES_" : "PATIENT_LIKES/LIKES_") + Likes.ToString(CultureInfo.InvariantCulture));

    public virtual string GetDislikesString() =>
        Texts.Get((IsVIP ? "VIP_BIOS/VIP_DISLIKES_" : "PATIENT_DISLIKES/DISLIKES_") + Dislikes.ToString(CultureInfo.InvariantCulture));

    public string FirstName => Localised("PATIENT_NAME/", Name);
    public string FullName => Together(FirstName, Localised("PATIENT_SURNAME/", Family));

    /// <summary>The surname by which others know them.</summary>
    protected virtual string Family => Surname;

    /// <summary>The one place that joins names. Some languages put their own families first: such a surname says where the first name stands, as "林+".</summary>
    public static string Together(string name, string surname) => surname.Length == 0 ? name
        : surname.Contains('+') ? surname.Replace("+", name) : Texts.Get("PATTERN/FULL_NAME", name, surname);

    static string Localised(string group, string name) => name.Contains('_') ? Texts.Get(group + name) : name;

    /// <summary>Takes over a biography; one that can't be read leaves the person as it was.</summary>
    public bool ReadBiography(string text)
    {
        if (Biography.Read(text) is not { } bio) return false;
        personalBIO = text;
        (Race, Sex, Age, Name, Surname) = (bio.Looks.Race, bio.Looks.Gender, bio.Age, bio.Name, bio.Surname);
        (IsVIP, VIPTime, Looks, Type) = (bio.IsVIP, bio.VIPTime, bio.Looks, bio.Looks.Type);
        if (bio.Tastes is var (likes, dislikes, blood)) (Likes, Dislikes, BloodType) = (likes, dislikes, blood);
        return true;
    }

    /// <summary>Writes the biography of the person as it now is, in the given looks.</summary>
    public void WriteBiography(PersonLooks looks)
    {
        Looks = looks;
        personalBIO = new Biography(looks, IsVIP, (float)VIPTime, Age, Name, Surname, (Likes, Dislikes, BloodType)).ToString();
    }

    /// <summary>Staff have looks but no biography.</summary>
    public void Wear(PersonLooks looks) => Looks = looks;

    public static string GetBloodTypeString(BloodType type) => type switch
    {
        BloodType.Om => "O-",
        BloodType.Ap => "A+",
        BloodType.Am => "A-",
        BloodType.Bp => "B+",
        BloodType.Bm => "B-",
        BloodType.ABp => "AB+",
        BloodType.ABm => "AB-",
        _ => "O+",
    };

    public static string GetSexString(int sex) => Texts.Get(sex == (int)GenderTypes.Woman ? "SEX_FEMALE" : "SEX_MALE");
}

/// <summary>Which head, body and legs a person wears, as indices into the looks of its kind, race and gender.</summary>
public readonly record struct PersonLooks(int Race, int Gender, PersonType Type, int Head, int Body, int Legs);
