namespace Wendmoor.Storefront;

/// <summary>
/// The sections of the shop, and the cards for packs and coins, in the order that is set in <see cref="IAPShopConfig"/>. Without remote settings,
/// the shop only sells diamonds and coins.
/// </summary>
public sealed class IAPShopData
{
    const int INVISIBLE = -1;

    static readonly IAPShopCoinPackageData[] defaultCoins =
    [
        new(IAPShopCoinPackageID.packOfCoinsForVideo, order: 1, costInDiamonds: 0, multiplier: 0),
        new(IAPShopCoinPackageID.packOfCoins1, order: 2, costInDiamonds: 100, multiplier: 3.16667f, "coins2"),
        new(IAPShopCoinPackageID.packOfCoins2, order: 3, costInDiamonds: 200, multiplier: 8, "coins3"),
        new(IAPShopCoinPackageID.packOfCoins3, order: 4, costInDiamonds: 990, multiplier: 19.5f, "coins4"),
    ];

    public IAPShopData()
    {
        Orderedsection =
            [.. IAPShopConfig.sections.Where(static section => section.Value != INVISIBLE).OrderBy(static section => section.Value)
            .Select(static section => section.Key)];
        if (Orderedsection.Count == 0) Orderedsection = [IAPShopSection.sectionDiamonds, IAPShopSection.sectionCoins, IAPShopSection.sectionSpecialOffers];
        SpecialOfferCards = CreatePackCards(IAPShopSection.sectionSpecialOffers, static data => data.orderInSpecialOffersSection);
        FeatureCards = CreatePackCards(IAPShopSection.sectionFeatures, static data => data.orderInFeaturesSection);
        IEnumerable<IAPShopCoinPackageData> coins = IAPShopConfig.coinPackages.Count > 0 ? IAPShopConfig.coinPackages.Values : defaultCoins;
        CoinCards = [.. coins.Where(static data => data.order != INVISIBLE).OrderBy(static data => data.order)
            .Select((data, i) => new CoinOfferCard(data, i + 1, GetSectionOrder(IAPShopSection.sectionCoins)))];
    }

    /// <summary>The sections of the shop, from top to bottom.</summary>
    public IReadOnlyList<IAPShopSection> Orderedsection { get; }
    public IReadOnlyList<OfferCard> SpecialOfferCards { get; }
    public IReadOnlyList<OfferCard> FeatureCards { get; }
    public IReadOnlyList<CoinOfferCard> CoinCards { get; }

    /// <summary>Returns the position of a section in the shop, starting at 1, or -1 if the section isn't shown.</summary>
    public int GetSectionOrder(IAPShopSection section) => Orderedsection.ToList().IndexOf(section) is >= 0 and var index ? index + 1 : INVISIBLE;

    /// <summary>Returns the packs in a section that are available and useful to the player now.</summary>
    public IEnumerable<OfferCard> GetAvailableCards(IAPShopSection section) =>
        (section == IAPShopSection.sectionFeatures ? FeatureCards : SpecialOfferCards).Where(static card => card.IsAccesibleToPlayer());

    public IAPShopSection FirstSectionWithPacks =>
        GetAvailableCards(IAPShopSection.sectionFeatures).Any() ? IAPShopSection.sectionFeatures
        : GetAvailableCards(IAPShopSection.sectionSpecialOffers).Any() ? IAPShopSection.sectionSpecialOffers : IAPShopSection.Default;

    OfferCard[] CreatePackCards(IAPShopSection section, Func<IAPShopBundleData, int> getPosition)
    {
        var cards = new List<OfferCard>();
        foreach (var data in IAPShopConfig.bundles.Values.Where(data => getPosition(data) != INVISIBLE).OrderBy(getPosition))
        {
            var order = cards.Count + 1;
            var sectionOrder = GetSectionOrder(section);
            OfferCard card = !data.IsCreative ? new BundleOfferCard(data, section, order, sectionOrder)
                : BundleManager.GetPackage(data.iapProductId!) is { } package ? new SuperBundleUICard(package, data, section, order, sectionOrder)
                : new CreativeOfferCard(data, section, order, sectionOrder);
            if (card is CreativeOfferCard { IsBox: true } box && IAPController.instance.LootBoxes?.ShowLootBoxOnIapShop(box.IapProductId) is not true) continue;
            cards.Add(card);
        }
        return [.. cards];
    }
}
