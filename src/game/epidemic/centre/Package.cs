using System.Globalization;

namespace Wendmoor.Epidemic;

/// <summary>A box of an outbreak, which needs a certain amount of one medicine. Once it has been packed, it stays packed.</summary>
/// <param name="medicineIndex">The index of the medicine among all medicines.</param>
/// <param name="packageID">The index of the box among the boxes.</param>
/// <param name="coinsReward">The coins for the player who packs the box.</param>
public sealed class Package(int medicineIndex, int packageID, int amount, int coinsReward, int expReward)
{
    // On a visit, the box comes from a record that somebody else has written, so the reward has to be checked.
    readonly (int Coins, int Exp) reward = EpidemyPackageGenerator.Limit(AllMedicines.At(medicineIndex), amount, coinsReward, expReward);

    const char Fields = '!';

    public int MedicineIndex { get; } = medicineIndex;
    public int PackageID { get; } = packageID;
    public int Amount { get; } = Math.Max(amount, 0);
    public int CoinsReward => reward.Coins;
    public int ExpReward => reward.Exp;

    /// <summary>The medicine that the box needs; null if this game doesn't know it.</summary>
    public MedicineDatabaseEntry? Medicine { get; } = AllMedicines.At(medicineIndex);

    /// <summary>The name of the box in the cloud tables.</summary>
    public string Place { get; } = packageID.ToString(CultureInfo.InvariantCulture);

    /// <summary>Whether friends have been asked to pack the box.</summary>
    public bool IsHelpRequested { get; set; }

    /// <summary>Whether the request is still being sent.</summary>
    public bool WaitingForHelpAsk { get; set; }

    public bool IsPackageFinished { get; private set; }

    /// <summary>The friend who has packed the box. Empty if it was the player.</summary>
    public string HelpedByWhom { get; private set; } = "";

    /// <summary>Whether the player has thanked that friend.</summary>
    public bool HelperConfirmed { get; set; }

    /// <summary>Whether friends can still pack the box.</summary>
    public bool IsAskedFor => IsHelpRequested && !IsPackageFinished;

    public void Finish(string byWhom = "") => (IsPackageFinished, HelpedByWhom) = (true, byWhom);

    /// <summary>On a visit, the time of the host's request, which distinguishes it from later ones.</summary>
    public long? Asked { get; private set; }

    /// <summary>On a visit, updates the box with the current state of the cloud tables.</summary>
    public void Show(PackageHelpRequest? plea)
    {
        IsHelpRequested = plea is not null;
        if (plea is null) return;
        // An answer that is older than the visitor's help must not open the box again.
        if (plea.helped || Asked is null || plea.Asked != Asked) (IsPackageFinished, HelpedByWhom) = (plea.helped, plea.ByWhom ?? "");
        Asked = plea.Asked;
    }

    // A box is saved as "12!0!3!57!60!True!True!anna!False", for example: the medicine, the number of the box, the amount, the coins, the
    // experience, whether friends were asked, whether it is packed, by whom, and whether they were thanked.

    public string SaveToString() =>
        SaveText.Join(Fields, MedicineIndex, PackageID, Amount, CoinsReward, ExpReward, IsHelpRequested, IsPackageFinished,
            HelpedByWhom.Replace(Fields, ' '), HelperConfirmed);

    /// <param name="wasThanked">The value for old texts, which don't say whether the friend was thanked. It's taken from the previous box.</param>
    public static Package? Read(string text, bool wasThanked = false)
    {
        if (text.Split(Fields) is not [var medicine, var number, var amount, var coins, var exp, var asked, var packed, var helper, .. var more]
            || !SaveText.Read(medicine, out int index) || !SaveText.Read(number, out int id) || !SaveText.Read(amount, out int units)
            || !SaveText.Read(coins, out int money) || !SaveText.Read(exp, out int points)
            || !bool.TryParse(asked, out var isAsked) || !bool.TryParse(packed, out var isPacked)) return null;
        var box = new Package(index, id, units, money, points)
        { IsHelpRequested = isAsked, HelperConfirmed = more is [var thanked, ..] ? thanked == bool.TrueString : wasThanked };
        if (isPacked) box.Finish(helper);
        return box;
    }
}

/// <summary>
/// All medicines by their index in content/economy/medicines.json, one type after another. The records of current outbreaks contain these
/// indexes.
/// </summary>
public static class AllMedicines
{
    static readonly PerRun<MedicineDatabaseEntry[]> all = new(static () => [.. GameData.Current.Medicines.cures.SelectMany(static type => type.medicines)]);

    public static MedicineDatabaseEntry? At(int index) => (uint)index < (uint)all.Value.Length ? all.Value[index] : null;

    /// <summary>Returns the index of a medicine, or -1 if it isn't in the list.</summary>
    public static int GetMedicineIndex(MedicineDatabaseEntry medicine) => Array.IndexOf(all.Value, medicine);
}
