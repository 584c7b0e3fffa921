namespace Wendmoor.Medicines;

/// <summary>Medicines that one patient needs at the same time. Saved as "Syrop(1);Balm(0)", for example.</summary>
public sealed class MedicinePermutations(IEnumerable<MedicineRef> medicines)
{
    readonly MedicineRef[] permutation = [.. medicines];

    public int PermutationSize => permutation.Length;

    public MedicineRef GetMedicineRef(int index) => permutation[index];

    public bool HasMedicineOfLevel(int level) => permutation.Any(medicine => medicine.Entry.minimumLevel == level);

    public bool Contains(MedicineRef medicine) => permutation.Contains(medicine);

    /// <summary>Returns whether there is an index at which both lists have the same medicine.</summary>
    public bool Contains(IReadOnlyList<MedicineRef> list) => permutation.Zip(list).Any(pair => pair.First == pair.Second);

    public override string ToString() => string.Join(';', permutation.Select(medicine => medicine.ToString()));

    /// <summary>Reads saved medicines. Returns null if one of them is invalid.</summary>
    public static MedicinePermutations? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text)) return new MedicinePermutations([]);
        var medicines = Array.ConvertAll(text.Split(';'), MedicineRef.Parse);
        return medicines.Any(medicine => medicine is null) ? null : new MedicinePermutations(medicines!);
    }

    /// <summary>
    /// Returns every combination of k different numbers from 1 to n, in lexicographic order. The same array is reused for each combination.
    /// </summary>
    public static IEnumerable<int[]> Combinations(int k, int n)
    {
        if (k < 1 || k > n) yield break;
        var chosen = Enumerable.Range(1, k).ToArray();
        while (true)
        {
            yield return chosen;
            var index = k - 1;
            while (index >= 0 && chosen[index] == n - k + index + 1) index--;
            if (index < 0) yield break;
            chosen[index]++;
            for (var next = index + 1; next < k; next++) chosen[next] = chosen[next - 1] + 1;
        }
    }
}
