using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Storefront;

/// <summary>An offer in the shop, with its price and position.</summary>
public abstract class OfferCard(int costInDiamonds, IAPShopSection section, int offerOrder, int sectionOrder) : IDiamondTransactionMaker
{
    Guid DiamondTransactionMakerID;

    /// <summary>
    /// The price in diamonds. A pack is sold for diamonds if this is above 0, and for money otherwise. Coins that are sold for money may also have
    /// such a price, but it isn't used.
    /// </summary>
    public int costInDiamonds { get; } = costInDiamonds;
    public IAPShopSection section { get; } = section;

    /// <summary>The position of the offer in its section, starting at 1. It is used in reports.</summary>
    protected int offerOrder { get; } = offerOrder;
    protected int sectionOrder { get; } = sectionOrder;

    public void InitializeID() => DiamondTransactionMakerID = IDiamondTransactionMaker.NewID();
    public Guid GetID() => DiamondTransactionMakerID;
    public void EraseID() => DiamondTransactionMakerID = Guid.Empty;

    /// <summary>Called when the player taps the card.</summary>
    public abstract void Buy();

    /// <summary>The name under which the decision service provides the picture. Empty if the card has a picture of its own.</summary>
    public virtual string DecisionPoint => "";
    public bool IsCreative() => DecisionPoint.Length > 0;

    /// <summary>Returns the details that are sent to analytics when the offer is bought for diamonds.</summary>
    public virtual BaseAnalyticParams? GetAnalyticData() => null;

    /// <summary>Whether the offer is available and useful to the player now.</summary>
    public virtual bool IsAccesibleToPlayer() => true;

    /// <summary>Sells the offer for diamonds. If the player has too few, the shop shows where to get more.</summary>
    /// <param name="screen">The screen or card that sells the offer. Null if the player has already confirmed the purchase.</param>
    /// <returns>Whether, after this call, the player still has at least as many diamonds as the offer costs.</returns>
    protected bool SellForDiamonds(IDiamondTransactionMaker? screen, Action deliver, EconomySource source = EconomySource.IAPShopBundle)
    {
        var offer = new DiamondOffer(costInDiamonds, source)
        {
            IsValid = IsAccesibleToPlayer,
            Deliver = () =>
            {
                deliver();
                Game.Instance.gameState().SetIAPBoughtLately(true);
                AnalyticsController.instance.ReportBuyShopOffer(GetAnalyticData());
                SaveSynchronizer.Instance.InstantSave();
            },
        };
        if (offer.IsAffordable) offer.Buy(screen); else ShowMissingDiamonds();
        return offer.IsAffordable;
    }

    static void ShowMissingDiamonds()
    {
        ShopFront.Open(IAPShopSection.sectionDiamonds);
        BaseGameState.Display.ShowMessage(Toast.TooFewDiamonds);
        AnalyticsController.instance.ReportDecisionPoint(LiveOps.DecisionPoint.missing_resources_closed, delay: 1);
    }
}

/// <summary>Coins that are sold for money or diamonds, or given for watching a film.</summary>
public sealed class CoinOfferCard : OfferCard
{
    readonly IAPShopCoinPackageData data;

    public CoinOfferCard(IAPShopCoinPackageData data, int offerOrder, int sectionOrder)
        : base(data.costInDiamonds, IAPShopSection.sectionCoins, offerOrder, sectionOrder)
    {
        this.data = data;
        InitializeID();
    }

    public IAPShopCoinPackageID ID => data.ID;

    /// <summary>The id of the product in the store. Empty if the coins are sold for diamonds or given for watching a film.</summary>
    public string IapProductId => data.iapProductId;
    public override string DecisionPoint => data.decisionPoint;
    public bool IsFilm => ID == IAPShopCoinPackageID.packOfCoinsForVideo;

    /// <summary>Returns the number of coins that the player gets for money or diamonds.</summary>
    public int GetRewardAmount() =>
        IapProductId.Length > 0 && IAPController.instance.GetContents(IapProductId) is [var (coins, _)]
            ? coins.GetGiftAmount() : IAPController.GetCoinAmount(data.multiplier);

    public override BaseAnalyticParams GetAnalyticData() =>
        new ShopCoinsOfferAnalyticParams(offerOrder, sectionOrder, costInDiamonds, section, ID, data.multiplier);

    public override void Buy()
    {
        if (IsFilm) AdsController.instance.ShowCoinOffer?.Invoke();
        else if (IapProductId.Length > 0) IAPController.instance.BuyProductID(IapProductId);
        else
        {
            var coins = new SoftCurrencyGiftableResource(GetRewardAmount(), SpriteType.dynamic, EconomySource.IAPShopBundle);
            SellForDiamonds(this, () => PurchaseDelivery.Deliver(coins, delay: 0));
        }
    }
}

/// <summary>A pack that is sold for diamonds. Its contents are in content/economy/shop-cards.json.</summary>
public sealed class BundleOfferCard : OfferCard
{
    const int LastLevelWithoutGarden = 14;

    readonly ShopCards.Bundle? card;

    public BundleOfferCard(IAPShopBundleData data, IAPShopSection section, int offerOrder,
        int sectionOrder) : base(data.costInDiamonds, section, offerOrder, sectionOrder)
    {
        ID = data.ID;
        Color = data.color;
        card = Array.Find(ShopCards.Current.bundleCards, card => card.ID == data.ID);
        multipleRewards = card?.Rewards ?? [];
    }

    public IAPShopBundleID ID { get; }
    public IAPShopBundleColor Color { get; }
    public IReadOnlyList<ISuperBundleReward> multipleRewards { get; }
    public string Title => card?.IAPName ?? "";
    public string PackageName => card?.PackageName ?? "";
    public string Picture => card?.picture ?? "";

    public override bool IsAccesibleToPlayer() => ID switch
    {
        IAPShopBundleID.bundlePositiveEnergy50 => PurchaseDelivery.CanAddPositiveEnergy,
        IAPShopBundleID.bundleShovels9 => ShopFront.SellsShovels && Game.Instance.gameState().GetHospitalLevel() > LastLevelWithoutGarden,
        IAPShopBundleID.bundleSpecialPack or IAPShopBundleID.bundleSuperBundle4 =>
            multipleRewards.Count > 0 && multipleRewards.All(static reward => reward.IsAccesibleByPlayer()),
        _ => false,
    };

    public override BaseAnalyticParams GetAnalyticData() => new ShopBundleOfferAnalyticParams(offerOrder, sectionOrder, costInDiamonds, section, ID, Color);

    public override void Buy() =>
        BaseGameState.Display.Show(hub => hub.Popup<BundlePurchaseConfirmationUI>().Open(this, () => SellForDiamonds(screen: null, Collect)));

    // If the pack contains several items, they are shown one after the other.
    void Collect()
    {
        for (var i = 0; i < multipleRewards.Count; i++) multipleRewards[i].Collect(multipleRewards.Count == 1 ? 0 : 0.3f + 0.8f * i);
    }
}

/// <summary>An offer whose product and picture are set remotely.</summary>
public abstract class RemoteOfferCard(IAPShopBundleData data, int costInDiamonds, IAPShopSection section, int offerOrder, int sectionOrder)
    : OfferCard(costInDiamonds, section, offerOrder, sectionOrder)
{
    public IAPShopBundleID ID => data.ID;
    public string IapProductId => data.iapProductId!;
    public override string DecisionPoint => data.decisionPoint!;

    /// <summary>The text key of the offer's name.</summary>
    public virtual string Title => IAPController.instance.FindProduct(IapProductId)!.Title;
    public IEnumerable<BaseGiftableResource> Contents => IAPController.instance.GetContents(IapProductId).Select(static content => content.Reward);

    /// <summary>Whether the offer is currently for sale. Packs with positive energy aren't shown until the player can earn it.</summary>
    public override bool IsAccesibleToPlayer() => IAPShopConfig.bundles.GetValueOrDefault(ID)?.iapProductId == IapProductId
        && (costInDiamonds > 0 || IAPController.instance.FindProduct(IapProductId) is not null) && IAPController.instance.HasContents(IapProductId)
        && (PurchaseDelivery.CanAddPositiveEnergy || !Contents.OfType<PositiveEnergyGiftableResource>().Any());

    public override void Buy() => IAPController.instance.BuyProductID(IapProductId, isValid: IsAccesibleToPlayer);
}

/// <summary>A box with random contents, or a pack from content/economy/special-packs.json. Both are sold for money.</summary>
public sealed class CreativeOfferCard(IAPShopBundleData data, IAPShopSection section, int offerOrder, int sectionOrder)
    : RemoteOfferCard(data, costInDiamonds: 0, section, offerOrder, sectionOrder)
{
    public bool IsBox => IAPController.lootBoxIDS.Contains(IapProductId);

    /// <summary>What the box can contain, or null if this isn't a box or the box isn't for sale.</summary>
    public IReadOnlyList<(string?, string)>? PossibleContents => IsBox ? IAPController.instance.LootBoxes?.GetPossibleContents(IapProductId) : null;

    public override void Buy()
    {
        if (IsBox) IAPController.instance.LootBoxes?.ShowOffer(IapProductId); else base.Buy();
    }
}

/// <summary>A pack from content/economy/super-bundles.json, which is sold for money or for diamonds.</summary>
public sealed class SuperBundleUICard(SuperBundlePackage package, IAPShopBundleData data, IAPShopSection section, int offerOrder, int sectionOrder)
    : RemoteOfferCard(data, package.GetDiamondsPrice(), section, offerOrder, sectionOrder)
{
    public override string Title => package.GetPackageName();

    public override BaseAnalyticParams? GetAnalyticData() => package.IsForDiamonds()
        ? new ShopBundleOfferAnalyticParams(offerOrder, sectionOrder, costInDiamonds, section, ID, IAPShopBundleColor.none) : null;

    public override void Buy()
    {
        if (package.IsForDiamonds()) BaseGameState.Display.Show(hub => hub.Popup<BuyBundlePopUp>().Open(package, OfferPictures.Of(this) ?? "", Sell));
        else base.Buy();
    }

    void Sell(BuyBundlePopUp popup)
    {
        if (!IsAccesibleToPlayer())
        {
            BaseGameState.Display.ShowMessage(Texts.Get("STORE/OVER"));
            popup.Close();
        }
        else if (!SellForDiamonds(popup, Deliver, EconomySource.SuperBundle)) popup.Close();

        void Deliver()
        {
            package.Collect(delayed: true, delay: 0.3f);
            popup.Close();
        }
    }
}
