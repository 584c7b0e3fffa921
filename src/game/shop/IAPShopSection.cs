namespace Wendmoor.Shop;

/// <summary>The shelves of the shop. Their names are those of the remote settings and reports.</summary>
public enum IAPShopSection { Default = 0, sectionDiamonds = 1, sectionCoins = 2, sectionFeatures = 3, sectionSpecialOffers = 4 }
