namespace Wendmoor.Storefront;

/// <summary>Creates the cards on the shop's shelves.</summary>
static class ShelfCards
{
    static IAPController Store => IAPController.instance;

    public static GoodsCard Diamonds(SceneObject shelf, ShopCards.Diamonds card, float width)
    {
        var product = IAPController.diamondProductIDs[card.index];
        return new(product, shelf, new(Texts.Get(card.IAPName), card.picture, Till.PlayMoney, Store.GetDiamondPriceByIndex(card.index) ?? "",
            Amount(product), Ribbon: Texts.Get(card.ribbon), Size: card.size),
            GoodsCard.Paper.Ice, width, () => Store.BuyDiamondPackage(card.index));
    }

    static string Amount(string product) => Texts.Number(Store.ContentsOf(product)[0].Good.GetGiftAmount());

    public static GoodsCard Coins(SceneObject shelf, CoinOfferCard offer, float width)
    {
        var card = Array.Find(ShopCards.Current.coinCards, card => card.ID == offer.ID)!;
        var (till, price, amount) = offer switch
        {
            { IsFilm: true } => (Till.Film, Texts.Get("SHOP/FILM"), AdsController.instance.GetRewardAmount(AdsController.AdType.rewarded_ad_coins)),
            { IapProductId.Length: > 0 } => (Till.PlayMoney, Store.GetPrizeByProductID(offer.IapProductId) ?? "", offer.GetRewardAmount()),
            _ => (Till.Diamonds, Texts.Number(offer.costInDiamonds), offer.GetRewardAmount()),
        };
        var picture = offer.IsCreative() ? OfferPictures.Of(offer)! : card.picture;
        return new(offer.ID.ToString(), shelf,
            new(Texts.Get(card.IAPName), picture, till, price, Texts.Number(amount), Ribbon: Texts.Get(card.ribbon), Size: card.size),
            GoodsCard.Paper.Honey, width, offer.Buy);
    }

    public static GoodsCard Pack(SceneObject shelf, OfferCard offer, string picture, float width) => offer switch
    {
        PassingOfferCard pack => new(pack.ID.ToString(), shelf,
            Several(pack.Title, picture, pack.costInDiamonds > 0 ? Till.Diamonds : Till.PlayMoney,
                pack.costInDiamonds > 0 ? Texts.Number(pack.costInDiamonds) : Store.GetPrizeByProductID(pack.IapProductId) ?? "",
                (pack as CreativeOfferCard)?.MayHold ?? Listed(pack.Contents), IAPController.DiscountOf(pack.IapProductId)),
            offer.section == IAPShopSection.sectionSpecialOffers ? GoodsCard.Paper.Rose : GoodsCard.Paper.Lilac, width, pack.Buy),
        BundleOfferCard bundle => new(bundle.ID.ToString(), shelf,
            Several(bundle.Title, bundle.Picture, Till.Diamonds, Texts.Number(bundle.costInDiamonds),
                Listed(bundle.multipleRewards.Select(static reward => reward.Good))),
            PaperOf(bundle.Color), width, bundle.Buy),
        _ => throw new ArgumentException(offer.GetType().Name, nameof(offer)),
    };

    // If a pack contains only one thing, its amount is shown instead of a list.
    static GoodsLook Several(string title, string picture, Till till, string price, IReadOnlyList<(string?, string)> contents, string ribbon = "") =>
        contents is [var (_, amount)] ? new(Texts.Get(title), picture, till, price, amount, Ribbon: ribbon)
            : new(Texts.Get(title), picture, till, price, Contents: contents, Ribbon: ribbon);

    // Medicines and tools are listed last.
    static IReadOnlyList<(string?, string)> Listed(IEnumerable<BaseGiftableResource?> goods) =>
        [.. goods.OfType<BaseGiftableResource>().OrderBy(static good => good is MedicineResourceGiftableResource)
            .Select(static good => (good.GetMainImageForGift(), Texts.Number(good.GetGiftAmount())))];

    static GoodsCard.Paper PaperOf(IAPShopBundleColor colour) => colour switch
    {
        IAPShopBundleColor.yellow => GoodsCard.Paper.Honey,
        IAPShopBundleColor.green => GoodsCard.Paper.Mint,
        IAPShopBundleColor.red => GoodsCard.Paper.Rose,
        _ => GoodsCard.Paper.Lilac,
    };
}
