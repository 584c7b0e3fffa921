using static Wendmoor.Medicines.MedicineType;

namespace Wendmoor.Epidemic;

/// <summary>Chooses the medicines, boxes and rewards of an outbreak for a given level.</summary>
public sealed class EpidemyPackageGenerator(RandomGenerator random)
{
    public const int NumberOfDifferentMedicinesInEpidemy = 3, MaxPackages = 12;

    static readonly MedicineType[] cheapTypes = [BaseElixir, AdvancedElixir, BasePlant, Fake];

    static MedicineDatabaseEntry[] GetUnlockedMedicines(int level, params IEnumerable<MedicineType> types) =>
        [.. types.SelectMany(static type => GameData.Current.Medicines.cures[(int)type].medicines).Where(medicine => medicine.minimumLevel <= level)];

    /// <summary>
    /// Returns three things to pack, in random order: one of the newest medicines, an older one, and either an elixir, a plant or positive
    /// energy.
    /// </summary>
    public MedicineDatabaseEntry[] GetAllMedicineTypeInPackages(int playerLevel)
    {
        var medicines =
            new List<MedicineDatabaseEntry> { random.Pick(GetUnlockedMedicines(playerLevel, cheapTypes)), AddItemFromMedicineFromLast4Levels(playerLevel),
            AddItemFromMedicineFromAllLevelsExceptLast4Levels(playerLevel) };
        random.Shuffle(medicines);
        return [.. medicines];
    }

    public MedicineDatabaseEntry PickMedicineOfType(MedicineType type, int playerLevel) => random.Pick(GetUnlockedMedicines(playerLevel, type));

    /// <summary>Returns a random machine-made medicine from the three most recent levels that unlocked any.</summary>
    public MedicineDatabaseEntry AddItemFromMedicineFromLast4Levels(int playerLevel) => random.Pick(SplitMedicinesByUnlockLevel(playerLevel).Newest);

    public MedicineDatabaseEntry AddItemFromMedicineFromAllLevelsExceptLast4Levels(int playerLevel) =>
        random.Pick(SplitMedicinesByUnlockLevel(playerLevel).Others);

    /// <summary>
    /// Splits the machine-made medicines that are unlocked at a level into the newest and the others. If this would leave one list empty, both
    /// contain all of them.
    /// </summary>
    public static (MedicineDatabaseEntry[] Newest, MedicineDatabaseEntry[] Others) SplitMedicinesByUnlockLevel(int playerLevel)
    {
        var unlocked = GetUnlockedMedicines(playerLevel, MedicineDatabase.TypesMadeByMachines);
        int[] levels = [.. unlocked.Select(static medicine => medicine.minimumLevel).Distinct().OrderDescending()];
        if (levels.Length < 3) return (unlocked, unlocked);
        MedicineDatabaseEntry[] newest = [.. unlocked.Where(medicine => medicine.minimumLevel >= levels[2])], others = [.. unlocked.Except(newest)];
        return (newest, others.Length > 0 ? others : unlocked);
    }

    public static int GetNumberOfPackages(int playerLevel) => playerLevel switch { < 20 => 3, < 25 => 6, < 40 => 9, _ => MaxPackages };

    /// <summary>
    /// Creates the same number of boxes for each medicine. All boxes with the same medicine need the same amount and pay the same reward.
    /// </summary>
    public List<Package> GetPackagesForGivenMedicineType(int playerLevel, IReadOnlyList<MedicineDatabaseEntry> medicines)
    {
        var packages = new List<Package>();
        var packagesPerMedicine = GetNumberOfPackages(playerLevel) / NumberOfDifferentMedicinesInEpidemy;
        foreach (var medicine in medicines)
        {
            var amount = CalculateAmountOfMedicine(playerLevel, medicine.maxPrice);
            if (amount == 0) Log.Warning($"Amount of medicine was not correctly calculated: an outbreak asks for no {medicine.reference}.");
            var value = GetBoxValue(medicine, amount);
            var coins = (int)(value / random.Between(MinCoinDivisor, MaxCoinDivisor));
            for (var i = 0; i < packagesPerMedicine; i++) packages.Add(new(AllMedicines.GetMedicineIndex(medicine), packages.Count, amount, coins,
                value - coins));
        }
        return packages;
    }

    // The value of a box is divided by a random number in this range to get the reward in coins. The rest is paid in experience.
    const float MinCoinDivisor = 1.95f, MaxCoinDivisor = 2.05f;

    static int GetBoxValue(MedicineDatabaseEntry medicine, int amount) => (int)(amount * medicine.maxPrice * 1.1f);

    /// <summary>Limits a saved reward to the most that the game would pay for this amount of medicine, because saves can't be trusted.</summary>
    /// <param name="medicine">Null if this version of the game doesn't know the medicine. In this case, the reward is 0.</param>
    public static (int Coins, int Exp) LimitReward(MedicineDatabaseEntry? medicine, int amount, int coins, int exp)
    {
        var value = medicine is null || amount < 1 ? 0 : GetBoxValue(medicine, amount);
        return (Math.Clamp(coins, 0, (int)(value / MinCoinDivisor)), Math.Clamp(exp, 0, value - (int)(value / MaxCoinDivisor)));
    }

    public static int CalculateAmountOfMedicine(int playerLevel, int maxPrice)
    {
        var levelPerPrice = maxPrice == 0 ? 0 : playerLevel / maxPrice;
        var log = MathF.Log(playerLevel) * 1.1f;
        if (maxPrice <= 140) return (int)((MathF.Pow(maxPrice, -0.483f) * 51.152f + log + MathF.Pow(playerLevel, 0.45f) * levelPerPrice) * 0.3f);
        var baseAmount = log + MathF.Pow(playerLevel, 0.15f) * levelPerPrice;
        return (int)(maxPrice < 300 ? baseAmount * 0.4f + 1.1f : baseAmount * 0.3f + 0.005f);
    }
}
