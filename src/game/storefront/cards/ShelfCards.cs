namespace Wendmoor.Storefront;

static class ShelfCards
{
    static IAPController Store => IAPController.instance;

    public static GoodsCard CreateDiamondCard(SceneObject shelf, ShopCards.Diamonds card, float width)
    {
        var product = IAPController.diamondProductIDs[card.index];
        return new(product, shelf, new(Texts.Get(card.IAPName), card.picture, PaymentMethod.PlayMoney, Store.GetDiamondPriceByIndex(card.index) ?? "",
            GetAmountText(product), Ribbon: Texts.Get(card.ribbon), PictureSize: card.size),
            GoodsCard.CardColours.Ice, width, () => Store.BuyDiamondPackage(card.index));
    }

    static string GetAmountText(string product) => Texts.FormatNumber(Store.GetContents(product)[0].Reward.GetGiftAmount());

    public static GoodsCard CreateCoinCard(SceneObject shelf, CoinOfferCard offer, float width)
    {
        var card = Array.Find(ShopCards.Current.coinCards, card => card.ID == offer.ID)!;
        var (paymentMethod, price, amount) = offer switch
        {
            { IsFilm: true } => (PaymentMethod.Film, Texts.Get("SHOP/FILM"), AdsController.instance.GetRewardAmount(AdsController.AdType.rewarded_ad_coins)),
            { IapProductId.Length: > 0 } => (PaymentMethod.PlayMoney, Store.GetPrizeByProductID(offer.IapProductId) ?? "", offer.GetRewardAmount()),
            _ => (PaymentMethod.Diamonds, Texts.FormatNumber(offer.costInDiamonds), offer.GetRewardAmount()),
        };
        var picture = offer.IsCreative() ? OfferPictures.Of(offer)! : card.picture;
        return new(offer.ID.ToString(), shelf,
            new(Texts.Get(card.IAPName), picture, paymentMethod, price, Texts.FormatNumber(amount), Ribbon: Texts.Get(card.ribbon), PictureSize: card.size),
            GoodsCard.CardColours.Honey, width, offer.Buy);
    }

    public static GoodsCard CreatePackCard(SceneObject shelf, OfferCard offer, string picture, float width) => offer switch
    {
        RemoteOfferCard pack => new(pack.ID.ToString(), shelf,
            DescribePack(pack.Title, picture, pack.costInDiamonds > 0 ? PaymentMethod.Diamonds : PaymentMethod.PlayMoney,
                pack.costInDiamonds > 0 ? Texts.FormatNumber(pack.costInDiamonds) : Store.GetPrizeByProductID(pack.IapProductId) ?? "",
                (pack as CreativeOfferCard)?.PossibleContents ?? ListContents(pack.Contents), IAPController.GetDiscountText(pack.IapProductId)),
            offer.section == IAPShopSection.sectionSpecialOffers ? GoodsCard.CardColours.Rose : GoodsCard.CardColours.Lilac, width, pack.Buy),
        BundleOfferCard bundle => new(bundle.ID.ToString(), shelf,
            DescribePack(bundle.Title, bundle.Picture, PaymentMethod.Diamonds, Texts.FormatNumber(bundle.costInDiamonds),
                ListContents(bundle.multipleRewards.Select(static reward => reward.ContainedReward))),
            GetColours(bundle.Color), width, bundle.Buy),
        _ => throw new ArgumentException(offer.GetType().Name, nameof(offer)),
    };

    // If a pack contains only one thing, its amount is shown instead of a list.
    static GoodsCardData DescribePack(string title, string picture, PaymentMethod paymentMethod, string price, IReadOnlyList<(string?, string)> contents, string ribbon = "") =>
        contents is [var (_, amount)] ? new(Texts.Get(title), picture, paymentMethod, price, amount, Ribbon: ribbon)
            : new(Texts.Get(title), picture, paymentMethod, price, Contents: contents, Ribbon: ribbon);

    // Medicines and tools are listed last.
    static IReadOnlyList<(string?, string)> ListContents(IEnumerable<BaseGiftableResource?> rewards) =>
        [.. rewards.OfType<BaseGiftableResource>().OrderBy(static reward => reward is MedicineResourceGiftableResource)
            .Select(static reward => (reward.GetMainImageForGift(), Texts.FormatNumber(reward.GetGiftAmount())))];

    static GoodsCard.CardColours GetColours(IAPShopBundleColor colour) => colour switch
    {
        IAPShopBundleColor.yellow => GoodsCard.CardColours.Honey,
        IAPShopBundleColor.green => GoodsCard.CardColours.Mint,
        IAPShopBundleColor.red => GoodsCard.CardColours.Rose,
        _ => GoodsCard.CardColours.Lilac,
    };
}
