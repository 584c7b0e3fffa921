using System.Globalization;

namespace Wendmoor.Epidemic;

/// <summary>A box that has to be packed with a certain amount of one medicine, or of positive energy, during an outbreak.</summary>
/// <param name="medicineIndex">The index of the medicine among all medicines.</param>
/// <param name="packageID">The index of the box among the boxes of its outbreak.</param>
public sealed class Package(int medicineIndex, int packageID, int amount, int coinsReward, int expReward)
{
    // On a visit, the box comes from another player's save, so the reward can't be trusted.
    readonly (int Coins, int Exp) reward = EpidemyPackageGenerator.LimitReward(AllMedicines.At(medicineIndex), amount, coinsReward, expReward);

    const char FieldSeparator = '!';

    public int MedicineIndex { get; } = medicineIndex;
    public int PackageID { get; } = packageID;
    public int Amount { get; } = Math.Max(amount, 0);
    public int CoinsReward => reward.Coins;
    public int ExpReward => reward.Exp;

    /// <summary>The medicine that the box needs; null if this version of the game doesn't know it.</summary>
    public MedicineDatabaseEntry? Medicine { get; } = AllMedicines.At(medicineIndex);

    /// <summary>The number of the box as a string, which identifies the box in the cloud tables.</summary>
    public string BoxID { get; } = packageID.ToString(CultureInfo.InvariantCulture);

    public bool IsHelpRequested { get; set; }

    /// <summary>Whether the player's request for help with this box is still being sent.</summary>
    public bool IsRequestBeingSent { get; set; }

    public bool IsPackageFinished { get; private set; }

    /// <summary>The save id of the visitor who has packed the box; empty if no visitor has.</summary>
    public string HelpedByWhom { get; private set; } = "";

    /// <summary>Whether the player has thanked the friend who packed the box.</summary>
    public bool HelperConfirmed { get; set; }

    public bool HasOpenRequest => IsHelpRequested && !IsPackageFinished;

    public void MarkAsPacked(string byWhom = "")
    {
        IsPackageFinished = true;
        HelpedByWhom = byWhom;
    }

    /// <summary>When the host asked for help with this box, in milliseconds since 1970. Only set on a visit.</summary>
    public long? RequestTime { get; private set; }

    /// <summary>Updates the box on a visit. The argument is the host's request for help with the box, or null if there is none.</summary>
    public void UpdateRequest(PackageHelpRequest? request)
    {
        IsHelpRequested = request is not null;
        if (request is null) return;
        // A request that was already known doesn't reopen the box, because the visitor may have packed it in the meantime.
        if (request.helped || RequestTime is null || request.Asked != RequestTime)
        {
            IsPackageFinished = request.helped;
            HelpedByWhom = request.ByWhom ?? "";
        }
        RequestTime = request.Asked;
    }

    // Example: "12!0!3!57!60!True!True!anna!False" contains the index of the medicine, the number of the box, the amount, the coins, the
    // experience, whether friends were asked, whether the box is packed, which friend has packed it, and whether the player has thanked them.

    public string SaveToString() =>
        SaveText.Join(FieldSeparator, MedicineIndex, PackageID, Amount, CoinsReward, ExpReward, IsHelpRequested, IsPackageFinished,
            HelpedByWhom.Replace(FieldSeparator, ' '), HelperConfirmed);

    /// <param name="wasThanked">The value to assume for old saves, which don't record whether the friend was thanked.</param>
    public static Package? Parse(string text, bool wasThanked = false)
    {
        if (text.Split(FieldSeparator) is not [var medicine, var number, var amount, var coins, var exp, var asked, var packed, var helper, .. var rest]
            || !SaveText.TryParse(medicine, out int index) || !SaveText.TryParse(number, out int id) || !SaveText.TryParse(amount, out int medicineAmount)
            || !SaveText.TryParse(coins, out int coinAmount) || !SaveText.TryParse(exp, out int expAmount)
            || !bool.TryParse(asked, out var isAsked) || !bool.TryParse(packed, out var isPacked)) return null;
        var box = new Package(index, id, medicineAmount, coinAmount, expAmount)
        { IsHelpRequested = isAsked, HelperConfirmed = rest is [var thanked, ..] ? thanked == bool.TrueString : wasThanked };
        if (isPacked) box.MarkAsPacked(helper);
        return box;
    }
}

/// <summary>
/// A list of all medicines in the order of content/economy/medicines.json. Saved outbreaks refer to a medicine by its index in this list.
/// </summary>
public static class AllMedicines
{
    static readonly PerRun<MedicineDatabaseEntry[]> all = new(static () => [.. GameData.Current.Medicines.cures.SelectMany(static type => type.medicines)]);

    public static MedicineDatabaseEntry? At(int index) => (uint)index < (uint)all.Value.Length ? all.Value[index] : null;

    /// <summary>Returns the index of a medicine, or -1 if it isn't in the list.</summary>
    public static int GetMedicineIndex(MedicineDatabaseEntry medicine) => Array.IndexOf(all.Value, medicine);
}
