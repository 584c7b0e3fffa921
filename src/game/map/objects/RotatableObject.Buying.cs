using System.Numerics;

namespace Wendmoor.Map;

// Handles the price of an object and its purchase.
public partial class RotatableObject
{
    public virtual int GetUnlockLevel() => GetRoomInfo().unlockLVL;
    public virtual bool IsUnlocked() => GetRoomInfo().CurrentLevel >= GetUnlockLevel();

    public virtual int GetPriceInCoins(float diamondToCoinConversionRate) =>
        info.infos is DecorationInfo ? Price + (int)MathF.Ceiling(GetRoomInfo().costInDiamonds * diamondToCoinConversionRate) : GetRoomInfo().cost;

    /// <summary>The price in coins. It can depend on how many such objects the player already owns, not counting this one.</summary>
    int Price => GetRoomInfo().GetPriceInCoins(Math.Max(GetRoomInfo().OwnedCount - 1, 0));

    /// <summary>Pays for a new object, or takes one out of storage. If the player doesn't pay, the object is removed.</summary>
    /// <param name="OnSuccess">Called when the object belongs to the player. The argument says whether the object came out of storage.</param>
    /// <param name="afterMissingResources">Whether the player has just bought the missing coins.</param>
    public virtual void Buy(Action<bool> OnSuccess, bool afterMissingResources, Action? OnFailure = null)
    {
        var price = Price;
        var diamonds = GetRoomInfo().costInDiamonds;
        var source = afterMissingResources ? EconomySource.DrawerPurchaseAfterMissing : EconomySource.DrawerPurchase;
        if (TakeFromStorage())
        {
            AnalyticsController.instance.ReportBuilding(AnalyticsBuildingAction.Restored, Tag, area, info.infos is DecorationInfo);
            OnSuccess(true);
        }
        else if (price > 0 || GetRoomInfo().isFree) PayCoins(price, source, OnSuccess, OnFailure);
        else if (diamonds > 0) PayDiamonds(diamonds, source, afterMissingResources, OnSuccess, OnFailure);
        else
        {
            Log.Error($"\"{Tag}\" has no price: it can't be bought");
            CancelPurchase(OnFailure);
        }
    }

    bool TakeFromStorage()
    {
        var stored = BaseGameState.StoredObjects;
        if (stored.GetValueOrDefault(Tag) <= 0) return false;
        if (--stored[Tag] == 0) stored.Remove(Tag);
        return true;
    }

    void PayCoins(int price, EconomySource source, Action<bool> OnSuccess, Action? OnFailure)
    {
        var isPaid = new CoinOffer(price, source, Tag)
        {
            SpentAmountPosition = MiddlePoint,
            Retry = () =>
            {
                Buy(OnSuccess, afterMissingResources: true, OnFailure);
                Controller.ReopenDrawerIfUseful();
            },
            OnDeclined = () => CancelPurchase(OnFailure: null),
            Deliver = () =>
            {
                if (info.infos is DecorationInfo)
                {
                    AchievementNotificationCenter.Instance.CoinsInvestedInDecorating.Invoke(new AchievementProgressEventArgs(price));
                    GiveBuildingExperience();
                }
                SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
                OnSuccess(false);
            },
        }.Buy();
        if (!isPaid) OnFailure?.Invoke();
    }

    void PayDiamonds(int price, EconomySource source, bool afterMissingResources, Action<bool> OnSuccess, Action? OnFailure)
    {
        var offer = new DiamondOffer(price, source, Tag)
        {
            IsValid = static () => true,
            SpentAmountPosition = MiddlePoint,
            BeforeShopOpens = Controller.ReopenDrawerAfterShop,
            Deliver = () =>
            {
                if (info.infos is DecorationInfo) GiveBuildingExperience();
                AnalyticsController.instance.ReportBuilding(AnalyticsBuildingAction.Build, Tag, area, info.infos is DecorationInfo, afterMissingResources);
                OnSuccess(false);
            },
        };
        if (!offer.IsAffordable) CancelPurchase(OnFailure);
        offer.Buy();
    }

    /// <summary>Removes an object that hasn't been paid for, and reopens the drawer if the object came from there.</summary>
    void CancelPurchase(Action? OnFailure)
    {
        StopDragging();
        OnFailure?.Invoke();
        Controller.ReopenDrawerIfUseful();
    }

    /// <summary>Called when a new object doesn't stay on the map, for example because it hasn't been paid for. By default, the object is removed.</summary>
    public virtual void StopDragging() => IsoDestroy();

    Vector3 MiddlePoint => new(position.x + actualData.rotationPoint.X, actualData.tilesX * 0.5f, position.y + actualData.rotationPoint.Y);

    /// <summary>Gives the player experience when a decoration has been bought or another object has been unwrapped.</summary>
    void GiveBuildingExperience() =>
        Game.Instance.gameState().Give(new Gift(ResourceType.Exp, GetRoomInfo().buildXPReward) { MapPosition = MiddlePoint }, EconomySource.BuildingBuilt, Tag);
}
