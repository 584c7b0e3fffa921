using System.Globalization;

namespace Wendmoor.Medicines;

/// <summary>
/// A bag of combinations of medicines for new patients. Each combination is used once before the bag is filled again. If a new level unlocks a
/// medicine, some combinations that include it are added.
/// </summary>
public sealed class MedicineCombinations
{
    readonly List<MedicinePermutations> unusedCombinations = [];
    readonly List<MedicineRef> pool = [];

    /// <summary>A number that isn't used, but has always been part of the save.</summary>
    public int Counter { get; private set; }

    public IReadOnlyList<MedicinePermutations> UnusedCombinations => unusedCombinations;

    /// <summary>Takes one of the unused combinations of this size. Returns null if there are too few types of medicines for such a combination.</summary>
    /// <param name="newDisease">Whether to prefer a combination that includes a medicine that is unlocked at level <paramref name="level"/>.</param>
    public MedicinePermutations? TakeCombination(IReadOnlyList<MedicineDatabaseEntry> medicines, int size, bool newDisease, int level)
    {
        if (unusedCombinations.Exists(combination => combination.PermutationSize == size))
        {
            if (newDisease) AddNewCombinations(medicines, size);
        }
        else AddAllCombinations(medicines, size);

        var candidates = unusedCombinations.FindAll(combination => combination.PermutationSize == size);
        if (candidates.Count == 0) return null;
        var picked = (newDisease ? candidates.Find(combination => combination.HasMedicineOfLevel(level)) : null) ?? Engine.Current.Random.Pick(candidates);
        unusedCombinations.Remove(picked);
        return picked;
    }

    public void Clear()
    {
        unusedCombinations.Clear();
        pool.Clear();
    }

    void AddAllCombinations(IReadOnlyList<MedicineDatabaseEntry> medicines, int size)
    {
        foreach (var indices in MedicinePermutations.Combinations(size, medicines.Count))
            if (indices.Select(index => medicines[index - 1].reference.type).Distinct().Count() == size)
                unusedCombinations.Add(new MedicinePermutations(indices.Select(index => medicines[index - 1].reference)));
        AddToPool(medicines);
    }

    void AddNewCombinations(IReadOnlyList<MedicineDatabaseEntry> medicines, int size)
    {
        foreach (var indices in MedicinePermutations.Combinations(size, medicines.Count))
        {
            var newCombination = Array.ConvertAll(indices, index => medicines[index - 1].reference);
            if (!unusedCombinations.Exists(combination => combination.Contains(newCombination)) && !Array.TrueForAll(newCombination, pool.Contains))
                unusedCombinations.Add(new MedicinePermutations(newCombination));
        }
        AddToPool(medicines);
    }

    void AddToPool(IEnumerable<MedicineDatabaseEntry> medicines) =>
        pool.AddRange(medicines.Select(medicine => medicine.reference).Except(pool).ToList());

    // In "0!Syrop(1)?Balm(0);EyeDrops(0)", for example, the counter is followed by two unused combinations.
    public string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"{Counter}!{string.Join('?', unusedCombinations)}");

    public string SavePoolToString() => string.Join(';', pool);

    /// <summary>
    /// Loads the unused combinations, and the list of medicines from which combinations have been made so far. Anything that can't be read is
    /// left out.
    /// </summary>
    public void LoadFromString(string? savedBag, string? savedPool)
    {
        Clear();
        Counter = 0;
        if (!string.IsNullOrEmpty(savedPool)) pool.AddRange(savedPool.Split(';').Select(MedicineRef.Parse).OfType<MedicineRef>().Distinct());
        if (string.IsNullOrEmpty(savedBag)) return;
        var parts = savedBag.Split('!', 2);
        _ = int.TryParse(parts[0], CultureInfo.InvariantCulture, out var counter);
        Counter = Math.Max(counter, 0);
        if (parts.Length == 2 && parts[1].Length > 0)
            unusedCombinations.AddRange(parts[1].Split('?').Select(MedicinePermutations.Parse).OfType<MedicinePermutations>()
                .Where(combination => combination.PermutationSize > 0));
    }
}
