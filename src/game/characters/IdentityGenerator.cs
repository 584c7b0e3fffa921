using System.Globalization;

namespace Wendmoor.Characters;

/// <summary>
/// Picks random details for people, such as names and tastes. The numbers of available names and tastes are stored among the texts, because each
/// language can have its own names.
/// </summary>
public sealed class IdentityGenerator(Func<int, int, int> gameRandom, RandomGenerator visualRandom)
{
    public string GetRandomName(int gender, int race)
    {
        var sex = gender == (int)GenderTypes.Woman ? "FEMALE" : "MALE";
        var (digit, word) = GetNameGroup(race);
        return $"NAME_{sex}_{digit}_{visualRandom.Below(ReadCount($"PATIENT_NAME/{sex}_{word}_COUNT"))}";
    }

    public string GetRandomSurname(int race)
    {
        var (digit, word) = GetNameGroup(race);
        return $"SURNAME_{digit}_{visualRandom.Below(ReadCount($"PATIENT_SURNAME/SURNAME_{word}_COUNT"))}";
    }

    public BloodType GetRandomBloodType() => (BloodType)gameRandom(0, Enum.GetValues<BloodType>().Length);

    // For patients, the stored number is the index of the last text, which is one less than the number of texts. For mothers and babies, it is
    // the number of texts.
    public int GetRandomLikes() => visualRandom.Below(ReadCount("PATIENT_LIKES/LIKES_AMOUNT") + 1);
    public int GetRandomDislikes() => visualRandom.Below(ReadCount("PATIENT_DISLIKES/DISLIKES_AMOUNT") + 1);
    public int GetMotherRandomLikes() => visualRandom.Below(ReadCount("MOTHERS_LIKES/LIKES_AMOUNT"));
    public int GetBabyRandomLikes() => visualRandom.Below(ReadCount("BABY_LIKES/LIKES_AMOUNT"));

    public int GetRandomAge(bool isKid) => isKid ? visualRandom.Between(6, 14) : visualRandom.Between(19, 51);

    static (int Digit, string Word) GetNameGroup(int race) => race switch { 0 => (0, "WHITE"), 1 => (1, "BLACK"), _ => (2, "ASIAN") };

    static int ReadCount(string key) => int.TryParse(Texts.Get(key), NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? count : 0;
}
