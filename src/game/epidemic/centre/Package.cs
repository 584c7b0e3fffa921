using System.Globalization;

namespace Wendmoor.Epidemic;

/// <summary>A box of an outbreak, which wants so many units of one medicine. Packed once, it stays packed.</summary>
/// <param name="medicineIndex">The medicine's place among all of them.</param>
/// <param name="packageID">Its place among the boxes.</param>
/// <param name="coinsReward">For whoever packs it.</param>
public sealed class Package(int medicineIndex, int packageID, int amount, int coinsReward, int expReward)
{
    // On a visit somebody else has written the record that it comes from.
    readonly (int Coins, int Exp) reward = EpidemyPackageGenerator.Limit(AllMedicines.At(medicineIndex), amount, coinsReward, expReward);

    const char Fields = '!';

    public int MedicineIndex { get; } = medicineIndex;
    public int PackageID { get; } = packageID;
    public int Amount { get; } = Math.Max(amount, 0);
    public int CoinsReward => reward.Coins;
    public int ExpReward => reward.Exp;

    /// <summary>Null for one that this game doesn't know.</summary>
    public MedicineDatabaseEntry? Medicine { get; } = AllMedicines.At(medicineIndex);

    /// <summary>Its name in the tables.</summary>
    public string Place { get; } = packageID.ToString(CultureInfo.InvariantCulture);

    /// <summary>Friends are asked for it.</summary>
    public bool IsHelpRequested { get; set; }

    /// <summary>The plea is on its way.</summary>
    public bool WaitingForHelpAsk { get; set; }

    public bool IsPackageFinished { get; private set; }

    /// <summary>Which friend has packed it; empty when it was the player.</summary>
    public string HelpedByWhom { get; private set; } = "";

    /// <summary>The player has thanked that friend.</summary>
    public bool HelperConfirmed { get; set; }

    /// <summary>Friends may still pack it.</summary>
    public bool IsAskedFor => IsHelpRequested && !IsPackageFinished;

    public void Finish(string byWhom = "") => (IsPackageFinished, HelpedByWhom) = (true, byWhom);

    /// <summary>On a visit, which plea friends see.</summary>
    public long? Asked { get; private set; }

    /// <summary>On a visit, as the tables have it now.</summary>
    public void Show(PackageHelpRequest? plea)
    {
        IsHelpRequested = plea is not null;
        if (plea is null) return;
        // An answer from before the visitor packed it opens it no more.
        if (plea.helped || Asked is null || plea.Asked != Asked) (IsPackageFinished, HelpedByWhom) = (plea.helped, plea.ByWhom ?? "");
        Asked = plea.Asked;
    }

    // "12!0!3!57!60!True!True!anna!False": medicine, number, amount, coins, experience; asked for, packed, by whom, thanked -----------------------

    public string SaveToString() =>
        SaveText.Join(Fields, MedicineIndex, PackageID, Amount, CoinsReward, ExpReward, IsHelpRequested, IsPackageFinished,
            HelpedByWhom.Replace(Fields, ' '), HelperConfirmed);

    /// <param name="wasThanked">For texts of a time before anybody was thanked: as the box before.</param>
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
/// Every medicine by its place in content/economy/medicines.json, type after type. Records of running outbreaks hold these places.
/// </summary>
public static class AllMedicines
{
    static readonly PerRun<MedicineDatabaseEntry[]> all = new(static () => [.. GameData.Current.Medicines.cures.SelectMany(static type => type.medicines)]);

    public static MedicineDatabaseEntry? At(int index) => (uint)index < (uint)all.Value.Length ? all.Value[index] : null;

    /// <summary>-1 for what isn't there.</summary>
    public static int GetMedicineIndex(MedicineDatabaseEntry medicine) => Array.IndexOf(all.Value, medicine);
}
