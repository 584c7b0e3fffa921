namespace Wendmoor.Lab;

/// <summary>Calculates what the next level of a vitamin glass brings, and its price: two kinds of tools and positive energy.</summary>
public sealed class VitaminCollectorParameterCalculator(MedicineRef vitamin)
{
    const int ID_OF_SHOVEL = 3, AMOUNT_OF_ITEMS_USED_TO_UPGRADE = 2;
    const char ITEM_UPGRADABLE_SEPARATOR = '&';

    List<MedicineRef> specialItemsRandomlySelectedForUpgrade = [];

    public int GetNextLevelMaxCapacity(int maxCapacity) => maxCapacity + BundleManager.GetVitaminesDeltaCapacityUpgrade(vitamin);
    public float GetNextLevelFillRatio(float fillRatio) => fillRatio + BundleManager.GetVitaminesDeltaRatioUpgrade(vitamin);

    public int GetAmountOfToolAmountForLevel(int level) => GetCost(level, BundleManager.GetUpgradeToolsEquationParameters(vitamin));
    public int GetAmountOfPositiveEnergyForLevel(int level) => GetCost(level, BundleManager.GetUpgradePositiveEnergyEquationParameters(vitamin));

    // The parameters may come from an incomplete remote setting.
    static int GetCost(int level, float[] parameters) => parameters is [var a, var b, var c, ..] ? Math.Max(0, (int)ExponentialFunction(level, a, b, c)) : 0;

    public static float ExponentialFunction(float x, float A, float B, float C) => A * MathF.Exp(B * x) + C;

    /// <summary>Returns the two kinds of tools that the next level costs. They are chosen once and stay the same until the level has been bought.</summary>
    public IReadOnlyList<MedicineRef> RandomizeSpecialItemsForUpgrade(int level)
    {
        if (specialItemsRandomlySelectedForUpgrade.Count > 0) return specialItemsRandomlySelectedForUpgrade;
        var allTools = CreateListWithUpgradableItems();
        var player = Game.Instance.gameState();
        var picked = WidthrawRandomItems([.. allTools], new RandomGenerator(GetStableHash($"{CognitoEntry.UserID}{vitamin}{level}")));
        var mostOwnedTool = allTools.MaxBy(player.GetCureCount);
        if (mostOwnedTool is not null && player.GetCureCount(mostOwnedTool) > 0 && !picked.Contains(mostOwnedTool)) picked[0] = mostOwnedTool;
        return specialItemsRandomlySelectedForUpgrade = picked;
    }

    public void ClearRandomizedItemsForUpgrade() => specialItemsRandomlySelectedForUpgrade = [];

    static List<MedicineRef> CreateListWithUpgradableItems() =>
        [.. GameData.Current.Medicines.cures[(int)MedicineType.Special].medicines.Select(static tool => tool.reference)
            .Where(static tool => tool.id != ID_OF_SHOVEL)];

    static List<MedicineRef> WidthrawRandomItems(List<MedicineRef> tools, RandomGenerator random)
    {
        var picked = new List<MedicineRef>();
        while (picked.Count < AMOUNT_OF_ITEMS_USED_TO_UPGRADE && tools.Count > 0)
        {
            var index = random.Below(tools.Count);
            picked.Add(tools[index]);
            tools.RemoveAt(index);
        }
        return picked;
    }

    /// <summary>Returns a hash that is the same in every run of the program, unlike that of string.GetHashCode.</summary>
    static int GetStableHash(string text)
    {
        var hash = 2166136261u;
        foreach (var letter in text) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    public string SaveToString() => string.Concat(specialItemsRandomlySelectedForUpgrade.Select(static tool => $"{ITEM_UPGRADABLE_SEPARATOR}{tool}"));

    public void LoadFromString(string text)
    {
        var savedTools = text.Split(ITEM_UPGRADABLE_SEPARATOR, StringSplitOptions.RemoveEmptyEntries).Select(MedicineRef.Parse).OfType<MedicineRef>()
            .Distinct().ToList();
        // If one of the two tools can't be read, the text is ignored and new tools are chosen.
        if (savedTools.Count == AMOUNT_OF_ITEMS_USED_TO_UPGRADE && savedTools.TrueForAll(static tool => tool.type == MedicineType.Special))
            specialItemsRandomlySelectedForUpgrade = savedTools;
    }
}
