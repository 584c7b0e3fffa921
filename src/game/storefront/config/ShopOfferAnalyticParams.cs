namespace Wendmoor.Storefront;

/// <summary>The details that are sent to analytics when an offer is bought for diamonds, such as its position and its price.</summary>
public class ShopOfferAnalyticParams(int offerOrder, int sectionOrder, int diamondsCost, IAPShopSection section) : BaseAnalyticParams
{
    public override void Initialize()
    {
        (parameters["shopOfferOrder"], parameters["shopSectionOrder"]) = (offerOrder, sectionOrder);
        (parameters["shopDiamondsCost"], parameters["shopSectionName"]) = (diamondsCost, section.ToString());
    }
}

public sealed class ShopBundleOfferAnalyticParams : ShopOfferAnalyticParams
{
    public ShopBundleOfferAnalyticParams(int offerOrder, int sectionOrder, int diamondsCost, IAPShopSection section, IAPShopBundleID ID,
        IAPShopBundleColor color)
        : base(offerOrder, sectionOrder, diamondsCost, section)
    {
        Initialize();
        (parameters["shopOfferColor"], parameters["shopOfferID"]) = (color.ToString(), ID.ToString());
    }
}

public sealed class ShopCoinsOfferAnalyticParams : ShopOfferAnalyticParams
{
    public ShopCoinsOfferAnalyticParams(int offerOrder, int sectionOrder, int diamondsCost, IAPShopSection section, IAPShopCoinPackageID ID, float modificator)
        : base(offerOrder, sectionOrder, diamondsCost, section)
    {
        Initialize();
        (parameters["shopOfferCoinPackageMultiplier"], parameters["shopOfferID"]) = (modificator, ID.ToString());
    }
}
