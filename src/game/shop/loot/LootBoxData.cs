using System.Globalization;
using System.Text.Json;

namespace Wendmoor.Shop;

public enum Box { blue = 0, xmas = 1, pink = 2 }

public enum StandardBooster { NONE, RANDOM, DOCTOR_COINS, HOSPITAL_COINS, BED_COINS, HAPPYMINUTE, DOCTOR_EXP, HOSPITAL_EXP, BED_EXP }

public enum PremiumBoosetr { NONE, RANDOM, HOSPITAL_COINS_AND_EXP, HAPPYHOUR }

/// <summary>
/// A box with random contents. The chances are in percent. A bought box is saved as JSON until it is opened, so the names of the fields must not
/// change.
/// </summary>
public sealed class LootBoxData
{
    static readonly JsonSerializerOptions jsonOptions = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    public string iap = "";
    public Box box = Box.xmas;
    public StandardBooster standardBooster;
    public int standardBoosterChance, standardBoosterMinAmount, standardBoosterMaxAmount;
    public PremiumBoosetr premiumBooster;
    public int premiumBoosterChance, premiumBoosterMinAmount, premiumBoosterMaxAmount;
    public int minHearts, maxHearts, heartsChance, minCoins, maxCoins, coinsChance, minShovels, maxShovels, shovelsChance;
    public int minPositiveEnergy, maxPositiveEnergy, positiveEnergyChance, minTankTools, maxTankTools, tankToolsChance, minStorageTools,
        maxStorageTools, storageToolsChance;
    public int timeOfPromo, iapDiscount;
    public string? tag;
    public bool visibleOnMainUI, visibleInIapShop;
    public string? IAPShopImageDecisionPoint;

    public string Picture => box switch { Box.blue => "Case(11)", Box.pink => "Case(12)", Box.xmas => "Case(13)", _ => "Case(0)" };

    /// <summary>The text key of the box's name.</summary>
    public string Title => $"{tag}_BOX".ToUpperInvariant();

    public string ToJson() => JsonSerializer.Serialize(this, jsonOptions);

    public static LootBoxData? FromJson(string? text)
    {
        try { return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<LootBoxData>(text, jsonOptions); }
        catch (JsonException exception)
        {
            Log.Warning($"The contents of a paid box can't be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>Reads a box from the parameters that the remote service has sent.</summary>
    /// <exception cref="FormatException">Thrown if a required parameter is missing.</exception>
    public static LootBoxData Parse(IReadOnlyDictionary<string, object?> data)
    {
        string? ReadText(string key) => Convert.ToString(data.GetValueOrDefault(key), CultureInfo.InvariantCulture);
        int ReadNumber(string key, int max = int.MaxValue) => SaveText.TryParse(ReadText(key), out int number) ? Math.Clamp(number, 0, max) : 0;
        (int, int, int) ReadRange(string minKey, string maxKey, string chanceKey) =>
            (Math.Min(ReadNumber(minKey), ReadNumber(maxKey)), ReadNumber(maxKey), ReadNumber(chanceKey, max: 100));
        T ReadEnum<T>(string key, T defaultValue) where T : struct, Enum
        {
            if (!data.ContainsKey(key)) throw new FormatException($"{key} is missing");
            if (ReadText(key) is not { Length: > 0 } name) return defaultValue;
            if (Enum.TryParse(name, out T kind) && Enum.IsDefined(kind)) return kind;
            Log.Warning($"Loot box: there is no {key} \"{name}\", so the default is used.");
            return defaultValue;
        }

        if (ReadText("iapProduct") is not { Length: > 0 } product) throw new FormatException("iap_product_required");
        var result = new LootBoxData
        {
            iap = product, box = ReadEnum("lootBoxType", Box.xmas), standardBooster = ReadEnum("lootBoxStandardBooster", StandardBooster.NONE),
            premiumBooster = ReadEnum("lootBoxPremiumBooster", PremiumBoosetr.NONE), timeOfPromo = ReadNumber("lootBoxTimeOfPromo"),
            iapDiscount = ReadNumber("lootBoxIapDiscount", max: 100),
            tag = ReadText("lootBoxName"), visibleOnMainUI = ReadNumber("visibleMainUI") != 0, visibleInIapShop = ReadNumber("visibleIapShop") != 0,
        };
        (result.standardBoosterMinAmount, result.standardBoosterMaxAmount, result.standardBoosterChance) =
            ReadRange("lootBoxStandardBoosterMinAmount", "lootBoxStandardBoosterMaxAmount", "lootBoxStandardBoosterChance");
        (result.premiumBoosterMinAmount, result.premiumBoosterMaxAmount, result.premiumBoosterChance) =
            ReadRange("lootBoxPremiumBoosterMinAmount", "lootBoxPremiumBoosterMaxAmount", "lootBoxPremiumBoosterChance");
        (result.minHearts, result.maxHearts, result.heartsChance) = ReadRange("hardCurrency", "hardMaxCurrency", "lootBoxHardCurrencyChance");
        (result.minCoins, result.maxCoins, result.coinsChance) = ReadRange("softCurrency", "softMaxCurrency", "lootBoxSoftCurrencyChance");
        (result.minShovels, result.maxShovels, result.shovelsChance) = ReadRange("lootBoxMinShovels", "lootBoxMaxShovels", "lootBoxShovelsChance");
        (result.minPositiveEnergy, result.maxPositiveEnergy, result.positiveEnergyChance) =
            ReadRange("lootBoxMinPositiveEnergy", "lootBoxMaxPositiveEnergy", "lootBoxPositiveEnergyChance");
        (result.minTankTools, result.maxTankTools, result.tankToolsChance) = ReadRange("lootBoxMinTankTools", "lootBoxMaxTankTools", "lootBoxTankToolsChance");
        (result.minStorageTools, result.maxStorageTools, result.storageToolsChance) = ReadRange("lootBoxMinStorageTools", "lootBoxMaxStorageTools",
            "lootBoxStorageToolsChance");
        return result;
    }

    /// <summary>The Christmas box, which is used when no other box is known.</summary>
    public static LootBoxData Christmas => new()
    {
        iap = "none", tag = "SUPER_AWESOME", standardBooster = StandardBooster.RANDOM, standardBoosterChance = 100, standardBoosterMinAmount = 1,
        standardBoosterMaxAmount = 1,
        minHearts = 10, maxHearts = 10, heartsChance = 100, minCoins = 1000, maxCoins = 1000, coinsChance = 100,
        minTankTools = 4, maxTankTools = 4, tankToolsChance = 100, minStorageTools = 4, maxStorageTools = 4, storageToolsChance = 100,
    };
}
