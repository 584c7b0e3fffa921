using System.Globalization;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Maternity;

/// <summary>What lies in the box that mother and child leave behind. Chances and amounts may be set from outside.</summary>
public static class MaternityBoxRewardGenerator
{
    static readonly Dictionary<string, string> usual = new()
    {
        ["iapProduct"] = "box_1", ["softCurrency"] = "50", ["softMaxCurrency"] = "100", ["lootBoxSoftCurrencyChance"] = "100",
        ["lootBoxMinShovels"] = "1", ["lootBoxMaxShovels"] = "1", ["lootBoxShovelsChance"] = "70",
        ["lootBoxMinTankTools"] = "1", ["lootBoxMaxTankTools"] = "2", ["lootBoxTankToolsChance"] = "50",
        ["lootBoxMinStorageTools"] = "1", ["lootBoxMaxStorageTools"] = "2", ["lootBoxStorageToolsChance"] = "50",
        ["lootBoxStandardBooster"] = "RANDOM", ["lootBoxPremiumBooster"] = "RANDOM",
    };

    static readonly PerRun<Settings> settings = new(static () => new());

    sealed class Settings { public IReadOnlyDictionary<string, string> Now = usual; }

    const int Shovel = 3, FirstStorageTool = 0, FirstTankTool = 4, ToolsOfAKind = 3;

    static readonly string[] standardBoosters = ["DOCTOR_COINS", "HOSPITAL_COINS", "BED_COINS", "HAPPYMINUTE", "DOCTOR_EXP", "HOSPITAL_EXP", "BED_EXP"],
        premiumBoosters = ["HOSPITAL_COINS_AND_EXP", "HAPPYHOUR"];

    /// <summary>Takes over what was set from outside; without its product it counts as broken, and the usual box stays.</summary>
    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        var texts = parameters.ToDictionary(static one => one.Key, static one => Convert.ToString(one.Value, CultureInfo.InvariantCulture) ?? "");
        if (texts.GetValueOrDefault("iapProduct") is { Length: > 0 }) settings.Value.Now = texts;
        else Log.Error("Box config parse errors: iap_product_required");
    }

    /// <summary>Draws one box; every prize by itself.</summary>
    public static List<BaseGiftableResource> Get()
    {
        const EconomySource source = EconomySource.MaternityHealingRewardBox;
        var (box, won) = (settings.Value.Now, new List<BaseGiftableResource>());
        if (Draw("hardCurrency", "hardMaxCurrency", "lootBoxHardCurrencyChance") is var diamonds and > 0)
            won.Add(BaseGiftableResourceFactory.CreateDiamondGiftableResource(diamonds, SpriteType.diamond1, source));
        if (Draw("softCurrency", "softMaxCurrency", "lootBoxSoftCurrencyChance") is var coins and > 0)
            won.Add(BaseGiftableResourceFactory.CreateCoinGiftableResource(coins, SpriteType.coin1, source));
        if (Draw("lootBoxMinPositiveEnergy", "lootBoxMaxPositiveEnergy", "lootBoxPositiveEnergyChance") is var energy and > 0)
            won.Add(BaseGiftableResourceFactory.CreatePositiveEnergyGiftableResource(energy, SpriteType.positiveEnergy1, source));
        AddTool(Shovel, "Shovels");
        for (var i = 0; i < ToolsOfAKind; i++) AddTool(FirstTankTool + i, "TankTools");
        for (var i = 0; i < ToolsOfAKind; i++) AddTool(FirstStorageTool + i, "StorageTools");
        AddBooster("Standard", standardBoosters);
        AddBooster("Premium", premiumBoosters);
        return won;

        void AddTool(int id, string kind)
        {
            if (Draw($"lootBoxMin{kind}", $"lootBoxMax{kind}", $"lootBox{kind}Chance") is var amount and > 0)
                won.Add(BaseGiftableResourceFactory.CreateMedicineGiftableResource(new MedicineRef(MedicineType.Special, id), amount, SpriteType.dynamic, source));
        }

        void AddBooster(string kind, string[] known)
        {
            var wanted = box.GetValueOrDefault($"lootBox{kind}Booster", "NONE");
            var amount = Draw($"lootBox{kind}BoosterMinAmount", $"lootBox{kind}BoosterMaxAmount", $"lootBox{kind}BoosterChance");
            if (wanted == "RANDOM") wanted = known[BaseGameState.RandomNumber(known.Length)];
            if (amount > 0 && known.Contains(wanted))
                won.Add(BaseGiftableResourceFactory.CreateBoosterGiftableResource(
                    Math.Max(0, Array.FindIndex(GameData.Current.Boosters.boosters, booster => booster.info == $"BOOSTERS/{wanted}_INFO")), amount, SpriteType.dynamic, source));
        }

        int Draw(string min, string max, string chance)
        {
            var (most, drawn) = (Number(max), BaseGameState.RandomNumber(0, 101));
            return Math.Min(Number(chance), 100) < drawn ? 0 : BaseGameState.RandomNumber(Math.Min(Number(min), most), most + 1);
        }

        int Number(string key) => int.TryParse(box.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var number) ? Math.Max(number, 0) : 0;
    }
}
