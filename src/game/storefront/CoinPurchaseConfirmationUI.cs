namespace Wendmoor.Storefront;

/// <summary>Asks the player to confirm that they want to buy coins with diamonds. At the moment, it is only used as a sample screen.</summary>
public sealed class CoinPurchaseConfirmationUI : PurchaseConfirmation
{
    static readonly Dictionary<IAPShopCoinPackageID, string> titles = new()
    {
        [IAPShopCoinPackageID.packOfCoins1] = "ADD_COINS_TITLE_2", [IAPShopCoinPackageID.packOfCoins2] = "ADD_COINS_TITLE_3",
        [IAPShopCoinPackageID.packOfCoins3] = "ADD_COINS_TITLE_6",
    };

    public override UIElementType uiElementType => UIElementType.coinPurchaseConfirmation;

    /// <summary>Shows the pack and its price. If the pack has no title of its own, only the price is shown.</summary>
    public void Open(IAPShopCoinPackageID coinPackage, int reward, int diamondCost, Action sell)
    {
        ClearTiles();
        if (titles.TryGetValue(coinPackage, out var title) && Array.Find(ShopCards.Current.coinCards, card => card.ID == coinPackage) is { } card)
        {
            Title = Texts.Get(title);
            AddTile(PictureTile.CreatePicture(card.picture), reward);
        }
        AskToConfirm(diamondCost, sell);
    }
}
