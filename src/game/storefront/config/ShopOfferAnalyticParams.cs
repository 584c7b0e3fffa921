namespace Wendmoor.Storefront;

/// <summary>The details that are sent to analytics when an offer is bought for diamonds, such as its position and its price.</summary>
public class ShopOfferAnalyticParams(int offerOrder, int sectionOrder, int diamondsCost, IAPShopSection section) : BaseAnalyticParams
{
    public override void Initialize()
    {
        parameters["shopOfferOrder"] = offerOrder;
        parameters["shopSectionOrder"] = sectionOrder;
        parameters["shopDiamondsCost"] = diamondsCost;
        parameters["shopSectionName"] = section.ToString();
    }
}

public sealed class ShopBundleOfferAnalyticParams : ShopOfferAnalyticParams
{
    public ShopBundleOfferAnalyticParams(int offerOrder, int sectionOrder, int diamondsCost, IAPShopSection section, IAPShopBundleID ID,
        IAPShopBundleColor color)
        : base(offerOrder, sectionOrder, diamondsCost, section)
    {
        Initialize();
        parameters["shopOfferColor"] = color.ToString();
        parameters["shopOfferID"] = ID.ToString();
    }
}

public sealed class ShopCoinsOfferAnalyticParams : ShopOfferAnalyticParams
{
    public ShopCoinsOfferAnalyticParams(int offerOrder, int sectionOrder, int diamondsCost, IAPShopSection section, IAPShopCoinPackageID ID, float modificator)
        : base(offerOrder, sectionOrder, diamondsCost, section)
    {
        Initialize();
        parameters["shopOfferCoinPackageMultiplier"] = modificator;
        parameters["shopOfferID"] = ID.ToString();
    }
}
