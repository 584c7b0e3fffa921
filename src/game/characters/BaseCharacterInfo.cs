using System.Globalization;

namespace Wendmoor.Characters;

public enum GenderTypes { Man, Woman }

public enum RaceTypes { White, Black, Asian }

public enum PersonType { Doctor, Patient, Kid, Nurse, Mother, Baby }

public enum BloodType { Op, Om, Ap, Am, Bp, Bm, ABp, ABm }

/// <summary>
/// The details of a person, such as the name, the looks, and the likes and dislikes. Many of them are saved as a <see cref="Biography"/>.
/// </summary>
public class BaseCharacterInfo : Component
{
    /// <summary>A name that contains "_" is the key of a localised name; any other is shown as it is.</summary>
    public string Name = "", Surname = "";

    public int Likes, Dislikes, Sex, Age, Race;
    public BloodType BloodType;
    public int CoinsForCure, EXPForCure, PositiveEnergyForCure;
    public PersonType Type;
    public bool IsVIP;

    /// <summary>
    /// How much longer a VIP will wait for a cure, in seconds. A 32-bit float would be too imprecise, because the time is reduced in tiny steps.
    /// </summary>
    public double VIPTime;

    public int VIPDescription;
    public bool RequiresDiagnosis, HelpRequested, HasBacteria;
    public int AWS_InfectionTime;

    /// <summary>
    /// The time at which this patient was exposed to a roommate's germs, in seconds since 1970. Below 1 if the patient isn't exposed to germs or
    /// is infected already.
    /// </summary>
    public int BacteriaGlobalTime { get => (int)exposedToGermsAt.GetValidPastTime((long)ServerTime.getTime()); set => exposedToGermsAt = value; }
    StoredTime exposedToGermsAt = 0;

    public string personalBIO = "";

    public LookIndices Looks { get; private set; }

    /// <summary>Lets subclasses reset their own data for a new person.</summary>
    public virtual void Initialize() { }

    public virtual string GetLikesString() =>
        Texts.Get((IsVIP ? "VIP_BIOS/VIP_LIKES_" : "PATIENT_LIKES/LIKES_") + Likes.ToString(CultureInfo.InvariantCulture));

    public virtual string GetDislikesString() =>
        Texts.Get((IsVIP ? "VIP_BIOS/VIP_DISLIKES_" : "PATIENT_DISLIKES/DISLIKES_") + Dislikes.ToString(CultureInfo.InvariantCulture));

    public string FirstName => Localise("PATIENT_NAME/", Name);
    public string FullName => JoinNames(FirstName, Localise("PATIENT_SURNAME/", DisplayedSurname));

    protected virtual string DisplayedSurname => Surname;

    /// <summary>
    /// Joins a first name and a surname. Always use this method, because some surnames come first. They contain a "+" where the first name has to
    /// be inserted, as in "林+".
    /// </summary>
    public static string JoinNames(string name, string surname) => surname.Length == 0 ? name
        : surname.Contains('+') ? surname.Replace("+", name) : Texts.Get("PATTERN/FULL_NAME", name, surname);

    static string Localise(string group, string name) => name.Contains('_') ? Texts.Get(group + name) : name;

    /// <summary>
    /// Gives this person the name, looks and other details from a biography. If the text can't be read, returns false and changes nothing.
    /// </summary>
    public bool ReadBiography(string text)
    {
        if (Biography.Read(text) is not { } bio) return false;
        personalBIO = text;
        Race = bio.Looks.Race;
        Sex = bio.Looks.Gender;
        Age = bio.Age;
        Name = bio.Name;
        Surname = bio.Surname;
        IsVIP = bio.IsVIP;
        VIPTime = bio.VIPTime;
        Looks = bio.Looks;
        Type = bio.Looks.Type;
        if (bio.Tastes is var (likes, dislikes, blood))
        {
            Likes = likes;
            Dislikes = dislikes;
            BloodType = blood;
        }
        return true;
    }

    public void WriteBiography(LookIndices looks)
    {
        Looks = looks;
        personalBIO = new Biography(looks, IsVIP, (float)VIPTime, Age, Name, Surname, (Likes, Dislikes, BloodType)).ToString();
    }

    /// <summary>Sets the looks of staff, who have no biography.</summary>
    public void SetLooks(LookIndices looks) => Looks = looks;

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

/// <summary>A person's head, body and legs, as indices into the looks for their type, race and gender.</summary>
public readonly record struct LookIndices(int Race, int Gender, PersonType Type, int Head, int Body, int Legs);
