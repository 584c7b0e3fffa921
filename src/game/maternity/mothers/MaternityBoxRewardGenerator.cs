namespace Wendmoor.Maternity;

/// <summary>Chooses the contents of the box that a mother gives the player as a present. Chances and amounts can be changed by remote settings.</summary>
public static class MaternityBoxRewardGenerator
{
    static readonly PerRun<LootBoxData> box = new(static () => new()
    {
        minCoins = 50, maxCoins = 100, coinsChance = 100, minShovels = 1, maxShovels = 1, shovelsChance = 70,
        minTankTools = 1, maxTankTools = 2, tankToolsChance = 50, minStorageTools = 1, maxStorageTools = 2, storageToolsChance = 50,
    });

    /// <summary>Applies remote settings. If a required setting is missing, all of them are ignored.</summary>
    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        try { box.Set(LootBoxData.Parse(parameters)); }
        catch (Exception exception) when (exception is FormatException or OverflowException) { Log.Error($"Box config parse errors: {exception.Message}"); }
    }

    public static List<BaseGiftableResource> Get() => LootBoxRandomizer.PickContents(box.Value, EconomySource.MaternityHealingRewardBox);
}
