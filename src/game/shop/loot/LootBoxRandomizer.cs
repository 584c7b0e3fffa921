using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Shop;

/// <summary>Chooses the random contents of a box, and lists its possible contents beforehand.</summary>
public static class LootBoxRandomizer
{
    const SpriteType DefaultSprite = SpriteType.dynamic;

    /// <param name="Picture">A name that <see cref="PictureTile.CreatePicture(string?)"/> knows.</param>
    /// <param name="Create">Creates the given amount of the item.</param>
    sealed record PossibleItem(string Picture, int MinAmount, int MaxAmount, int Chance, Func<int, BaseGiftableResource> Create);

    static PossibleItem[] GetPossibleItems(LootBoxData data, EconomySource source)
    {
        Func<int, BaseGiftableResource> GetToolFactory(int id) =>
            amount => CreateMedicineGiftableResource(new MedicineRef(MedicineType.Special, id), amount, DefaultSprite, source);
        IEnumerable<PossibleItem> GetTools(int[] ids, int minAmount, int maxAmount, int chance) =>
            ids.Select(id => new PossibleItem($"Special({id})", minAmount, maxAmount, chance, GetToolFactory(id)));
        var boosters = GameData.Current.Boosters;
        var standard = data.standardBooster == StandardBooster.RANDOM ? boosters.StandardIDs : FindBoosterIDs(data.standardBooster);
        var premium = data.premiumBooster == PremiumBoosetr.RANDOM ? boosters.PremiumIDs : FindBoosterIDs(data.premiumBooster);
        return
        [
            new("diamond", data.minHearts, data.maxHearts, data.heartsChance, amount => CreateDiamondGiftableResource(amount, DefaultSprite, source)),
            new("coin", data.minCoins, data.maxCoins, data.coinsChance, amount => CreateCoinGiftableResource(amount, DefaultSprite, source)),
            new("positiveEnergy", data.minPositiveEnergy, data.maxPositiveEnergy, data.positiveEnergyChance,
                amount => CreatePositiveEnergyGiftableResource(amount, DefaultSprite, source)),
            new("Special(3)", data.minShovels, data.maxShovels, data.shovelsChance, GetToolFactory(id: 3)),
            .. GetTools([4, 5, 6], data.minTankTools, data.maxTankTools, data.tankToolsChance),
            .. GetTools([0, 1, 2], data.minStorageTools, data.maxStorageTools, data.storageToolsChance),
            .. GetBoosters(standard, "Booster", data.standardBoosterMinAmount, data.standardBoosterMaxAmount, data.standardBoosterChance, source),
            .. GetBoosters(premium, "PremiumBooster", data.premiumBoosterMinAmount, data.premiumBoosterMaxAmount, data.premiumBoosterChance, source),
        ];
    }

    /// <param name="randomPicture">The picture that is shown if there are several kinds to choose from.</param>
    static PossibleItem[] GetBoosters(int[] kinds, string randomPicture, int minAmount, int maxAmount, int chance, EconomySource source) =>
        kinds.Length == 0 ? []
        : [new(kinds.Length == 1 ? $"Booster({kinds[0]})" : randomPicture, minAmount, maxAmount, chance,
            amount => CreateBoosterGiftableResource(kinds[BaseGameState.RandomNumber(kinds.Length)], amount, DefaultSprite, source))];

    // Returns no id if the kind is NONE.
    static int[] FindBoosterIDs<T>(T kind) where T : struct, Enum => GameData.Current.Boosters.GetIDs(
        booster => booster.id.ToString().Equals(kind.ToString().Replace("_", ""), StringComparison.OrdinalIgnoreCase));

    /// <summary>Returns random contents for a box that was paid for. There is always something in it.</summary>
    public static List<BaseGiftableResource> Get(LootBoxData data) => PickContents(data, EconomySource.LootBox) is { Count: > 0 } won ? won
        : CasePrizeGenerator.StandardPrize(CaseTier.Chest, EconomySource.LootBox);

    /// <summary>Returns random contents for a box. Each item has its own chance, so the result may be empty.</summary>
    public static List<BaseGiftableResource> PickContents(LootBoxData data, EconomySource source) =>
        [.. GetPossibleItems(data, source).Select(static content => (content, Amount: RandomizeReward(content.MinAmount, content.MaxAmount, content.Chance)))
            .Where(static drawn => drawn.Amount > 0).Select(static drawn => drawn.content.Create(drawn.Amount))];

    /// <summary>
    /// Returns a random amount, or 0 if the item isn't drawn. The chance is given in percent, but even at 0, one attempt in 101 succeeds.
    /// </summary>
    public static int RandomizeReward(int minAmount, int maxAmount, int chance) =>
        BaseGameState.RandomNumber(0, 101) > chance ? 0 : BaseGameState.RandomNumber(minAmount, maxAmount + 1);

    /// <summary>
    /// Returns the possible contents of a box, as shown to the player. Each item comes with its amount or, if it isn't certain, with its chance.
    /// </summary>
    public static IReadOnlyList<(string Picture, string Text)> DescribePossibleContents(LootBoxData data) =>
        [.. GetPossibleItems(data, EconomySource.LootBox).Where(static content => content is { MaxAmount: > 0, Chance: > 0 })
            .Select(static content => (content.Picture, content.Chance >= 100
            ? content.MinAmount == content.MaxAmount ? Texts.FormatNumber(content.MaxAmount) : $"{Texts.FormatNumber(content.MinAmount)}–{Texts.FormatNumber(content.MaxAmount)}"
            : Texts.FormatPercent((content.Chance + 1) / 101f)))];
}
