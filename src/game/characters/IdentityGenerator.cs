using System.Globalization;

namespace Wendmoor.Characters;

/// <summary>
/// Picks random names, ages and tastes. The numbers of available names and tastes are stored among the texts, because each language can have its
/// own names.
/// </summary>
public sealed class IdentityGenerator(Func<int, int, int> gameRandom, RandomGenerator looksRandom)
{
    public string GetRandomName(int gender, int race)
    {
        var female = gender == (int)GenderTypes.Woman;
        var group = Group(race);
        return $"NAME_{(female ? "FEMALE" : "MALE")}_{group.Digit}_{looksRandom.Below(Count($"PATIENT_NAME/{(female ? "FEMALE" : "MALE")}_{group.Word}_COUNT"))}";
    }

    public string GetRandomSurname(int race)
    {
        var (digit, word) = Group(race);
        return $"SURNAME_{digit}_{looksRandom.Below(Count($"PATIENT_SURNAME/SURNAME_{word}_COUNT"))}";
    }

    public BloodType GetRandomBloodType() => (BloodType)gameRandom(0, Enum.GetValues<BloodType>().Length);

    // For patients, the stored number is the index of the last text, which is one less than the number of texts. For mothers and babies, it is
    // the number of texts.
    public int GetRandomLikes() => looksRandom.Below(Count("PATIENT_LIKES/LIKES_AMOUNT") + 1);
    public int GetRandomDislikes() => looksRandom.Below(Count("PATIENT_DISLIKES/DISLIKES_AMOUNT") + 1);
    public int GetMotherRandomLikes() => looksRandom.Below(Count("MOTHERS_LIKES/LIKES_AMOUNT"));
    public int GetBabyRandomLikes() => looksRandom.Below(Count("BABY_LIKES/LIKES_AMOUNT"));

    public int GetRandomAge(bool isKid) => isKid ? looksRandom.Between(6, 14) : looksRandom.Between(19, 51);

    static (int Digit, string Word) Group(int race) => race switch { 0 => (0, "WHITE"), 1 => (1, "BLACK"), _ => (2, "ASIAN") };

    static int Count(string key) => int.TryParse(Texts.Get(key), NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? count : 0;
}
