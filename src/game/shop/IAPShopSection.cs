namespace Wendmoor.Shop;

/// <summary>The sections of the shop. The names are also used in the remote settings and reports.</summary>
public enum IAPShopSection { Default = 0, sectionDiamonds = 1, sectionCoins = 2, sectionFeatures = 3, sectionSpecialOffers = 4 }
