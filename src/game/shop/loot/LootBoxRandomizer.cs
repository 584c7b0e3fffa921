using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Shop;

/// <summary>Chooses the random contents of a box, and lists its possible contents beforehand.</summary>
public static class LootBoxRandomizer
{
    const SpriteType Own = SpriteType.dynamic;

    /// <param name="Picture">A name that <see cref="NewsTile.PictureOf(string?)"/> knows.</param>
    /// <param name="Make">Creates the item for a given amount.</param>
    sealed record Content(string Picture, int Least, int Most, int Chance, Func<int, BaseGiftableResource> Make);

    static Content[] All(LootBoxData data, EconomySource source)
    {
        Func<int, BaseGiftableResource> Item(int id) =>
            amount => CreateMedicineGiftableResource(new MedicineRef(MedicineType.Special, id), amount, Own, source);
        IEnumerable<Content> Tools(int[] ids, int least, int most, int chance) =>
            ids.Select(id => new Content($"Special({id})", least, most, chance, Item(id)));
        var (standard, premium) = (Kinds(data.standardBooster, StandardBooster.RANDOM), Kinds(data.premiumBooster, PremiumBoosetr.RANDOM));
        return
        [
            new("diamond", data.minHearts, data.maxHearts, data.heartsChance, amount => CreateDiamondGiftableResource(amount, Own, source)),
            new("coin", data.minCoins, data.maxCoins, data.coinsChance, amount => CreateCoinGiftableResource(amount, Own, source)),
            new("positiveEnergy", data.minPositiveEnergy, data.maxPositiveEnergy, data.positiveEnergyChance,
                amount => CreatePositiveEnergyGiftableResource(amount, Own, source)),
            new("Special(3)", data.minShovels, data.maxShovels, data.shovelsChance, Item(3)),
            .. Tools([4, 5, 6], data.minTankTools, data.maxTankTools, data.tankToolsChance),
            .. Tools([0, 1, 2], data.minStorageTools, data.maxStorageTools, data.storageToolsChance),
            .. Boosters(standard, data.standardBoosterMinAmount, data.standardBoosterMaxAmount, data.standardBoosterChance, source),
            .. Boosters(premium, data.premiumBoosterMinAmount, data.premiumBoosterMaxAmount, data.premiumBoosterChance, source),
        ];
    }

    static Content[] Boosters(int[] kinds, int least, int most, int chance, EconomySource source) => kinds.Length == 0 ? []
        : [new($"Booster({kinds[0]})", least, most, chance,
            amount => CreateBoosterGiftableResource(kinds[BaseGameState.RandomNumber(kinds.Length)], amount, Own, source))];

    /// <summary>
    /// Returns the ids of the boosters that can be in the box: all of them if the kind is RANDOM, none if it is NONE, and otherwise only the
    /// given one.
    /// </summary>
    static int[] Kinds<T>(T kind, T random) where T : struct, Enum => kind.Equals(default(T)) ? []
        : [.. (kind.Equals(random) ? Enum.GetValues<T>().Where(one => one.CompareTo(random) > 0) : [kind]).Select(Of).Where(static id => id >= 0)];

    static int Of<T>(T kind) where T : struct, Enum => Array.FindIndex(GameData.Current.Boosters.boosters,
        booster => booster.id.ToString().Equals(kind.ToString().Replace("_", ""), StringComparison.OrdinalIgnoreCase));

    /// <summary>Returns random contents for a box that was paid for. There is always something in it.</summary>
    public static List<BaseGiftableResource> Get(LootBoxData data) => PickContents(data, EconomySource.LootBox) is { Count: > 0 } won ? won
        : CasePrizeGenerator.StandardPrize(CaseTier.Chest, EconomySource.LootBox);

    /// <summary>Returns random contents for a box. Each item has its own chance, so the result may be empty.</summary>
    public static List<BaseGiftableResource> PickContents(LootBoxData data, EconomySource source) =>
        [.. All(data, source).Select(static content => (content, Amount: RandomizeReward(content.Least, content.Most, content.Chance)))
            .Where(static drawn => drawn.Amount > 0).Select(static drawn => drawn.content.Make(drawn.Amount))];

    /// <summary>
    /// Returns a random amount, or 0 if the item isn't drawn. The chance is given in percent, but even at 0, one attempt in 101 succeeds.
    /// </summary>
    public static int RandomizeReward(int minAmount, int maxAmount, int chance) =>
        BaseGameState.RandomNumber(0, 101) > chance ? 0 : BaseGameState.RandomNumber(minAmount, maxAmount + 1);

    /// <summary>
    /// Returns the possible contents of a box, as shown to the player. Each item comes with its amount or, if it isn't certain, with its chance.
    /// </summary>
    public static IReadOnlyList<(string Picture, string Text)> Chances(LootBoxData data) =>
        [.. All(data, EconomySource.LootBox).Where(static content => content is { Most: > 0, Chance: > 0 })
            .Select(static content => (content.Picture, content.Chance >= 100
            ? content.Least == content.Most ? Texts.Number(content.Most) : $"{Texts.Number(content.Least)}–{Texts.Number(content.Most)}"
            : Texts.Percent((content.Chance + 1) / 101f)))];
}
