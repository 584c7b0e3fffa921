namespace Wendmoor.Lab;

// A glass is saved as "Vitamins(0)%3.5%2%66%12%&Special(1)&Special(4)": the vitamin, the contents, the level, the vitamins per hour, the
// capacity, and the tools that the next level costs, if they have already been chosen. In old saves, the last fields may be missing.
public sealed partial class VitaminCollectorModel
{
    // A damaged save may contain any number. These limits are far higher than anything that a player can reach.
    const int MaxLevel = 9999, MaxAmount = 1_000_000;

    public string SaveToString() => SaveText.Join('%', vitamin, capacity, collectorLevel, fillRatio, maxCapacity, parameterCalculator.SaveToString());

    /// <summary>Reads a glass from a save, with standard values in place of those that are missing or damaged.</summary>
    /// <returns>The glass; null if the text doesn't begin with a vitamin.</returns>
    public static VitaminCollectorModel? Read(string text, BalanceableFloat fillRatioMultiplier)
    {
        var fields = text.Split('%', StringSplitOptions.RemoveEmptyEntries);
        if (fields is not [var name, ..] || MedicineRef.Parse(name) is not { type: MedicineType.Vitamins } vitamin) return null;
        var glass = new VitaminCollectorModel(vitamin, fillRatioMultiplier);
        glass.collectorLevel = SaveText.TryParse(GetField(2), out int level) ? Math.Clamp(level, 1, MaxLevel) : 1;
        glass.fillRatio = SaveText.TryParse(GetField(3), out float rate) && rate > 0 ? Math.Min(rate, MaxAmount) : glass.GetFillRatioBasedOnLevel();
        glass.maxCapacity = SaveText.TryParse(GetField(4), out int size) && size > 0 ? Math.Min(size, MaxAmount) : glass.GetMaxCapacityBasedOnLevel();
        glass.content = GetField(1) is null ? 0 : SaveText.TryParse(GetField(1), out float amount) ? Math.Clamp(amount, 0, glass.maxCapacity)
            : glass.maxCapacity;
        if (GetField(5) is { } items) glass.parameterCalculator.LoadFromString(items);
        return glass;

        string? GetField(int index) => fields.ElementAtOrDefault(index);
    }

    public float GetFillRatioBasedOnLevel() =>
        BundleManager.GetStartingVitaminFillRatio(vitamin) + collectorLevel * BundleManager.GetVitaminesDeltaRatioUpgrade(vitamin);
    public int GetMaxCapacityBasedOnLevel() =>
        BundleManager.GetStartingCollectorMaxCapacity(vitamin) + collectorLevel * BundleManager.GetVitaminesDeltaCapacityUpgrade(vitamin);
}
