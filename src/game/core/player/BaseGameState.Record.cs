namespace Wendmoor.Core;

// The part of the save record that every scene reads and writes, because it contains what the player has in all scenes.
public abstract partial class BaseGameState
{
    protected static int CheckAmount(int value, string label, int min = 0) => Checkers.CheckedAmount(value, min, int.MaxValue, label);

    const int MaxLevelsAtOnce = 5;

    /// <summary>
    /// Returns the saved experience, limited so that a damaged number can't bring thousands of levels. A few levels at once are allowed, because
    /// experience can be gained while the level can't rise.
    /// </summary>
    protected int ValidExperience(int saved) => (int)Math.Clamp(saved, 0, Enumerable.Range(Level, MaxLevelsAtOnce).Sum(level => (long)GetExpForLevel(level)));

    protected void SaveShared(Save save)
    {
        SavePurchases(save);
        save.version = LoadingGame.version;
        save.Elixirs =
            [.. GetStorageResources().Select(static entry => SaveText.Join('+', entry.Key, CheckAmount(entry.Value, $"ElixirStorage {entry.Key} amount: ")))];
        (save.CoinAmount, save.DiamondAmount) = (CheckAmount(Coins, "Coins"), CheckAmount(Diamonds, "Diamonds"));
        save.PositiveEnergyAmount = CheckAmount(PositiveEnergyAmount, "Positive energy");
        save.StoredItems = string.Join(';',
            StoredObjects.Select(static item => SaveText.Join('/', item.Key, CheckAmount(item.Value, $"Stored objects {item.Key}amount: "))));
        save.HospitalName = Checkers.CheckedHospitalName(HospitalName);
        save.NotificationSettings = LocalNotificationController.Instance.notificationGroups.SaveToString();
        (save.EverOpenedCrossPromotionPopup, save.CrossPromotionCompleted) = (EverOpenedCrossPromotionPopup, CrossPromotionCompleted);
    }

    protected void LoadShared(Save save)
    {
        LoadPurchases(save);
        SetCoinAmount(save.CoinAmount);
        SetDiamondAmount(save.DiamondAmount);
        PositiveEnergyAmount = save.PositiveEnergyAmount;
        ShowImmediately(ResourceType.PositiveEnergy);
        LoadStock(save.Elixirs);
        LoadStoredItems(save.StoredItems);
        LocalNotificationController.Instance.notificationGroups.LoadFromString(save.NotificationSettings);
        (EverOpenedCrossPromotionPopup, CrossPromotionCompleted) = (save.EverOpenedCrossPromotionPopup, save.CrossPromotionCompleted);
        var rewards = save.CommunityRewards?.Split('?') ?? [];
        for (var i = 0; i < Math.Min(4, rewards.Length); i++)
            if (bool.TryParse(rewards[i], out var state)) SetCommunityRewardState(i, state);
    }

    // Reads the objects that the player owns but hasn't placed, such as "bench/2;lamp/1". The dictionary is kept when the scene changes, so it
    // must be emptied first.
    static void LoadStoredItems(string? text)
    {
        StoredObjects.Clear();
        if (string.IsNullOrEmpty(text)) return;
        foreach (var item in text.Split(';'))
            if (item.Split('/') is [var tag, var amount] && SaveText.TryParse(amount, out int count))
                StoredObjects[tag] = Math.Max(0, count);
            else Log.Warning($"Stored objects: cannot read \"{item}\"; it is left out.");
    }

    // The items with a badge are saved as indices into the map's list of types, such as "3?17".
    protected static string WriteBadges(List<Rotations>? badged) =>
        badged is null || AreaMapController.Map is not { } map ? "" : string.Join('?', badged.Select(type => map.rotationsIDs.IndexOf(type)));

    protected static List<Rotations>? ReadBadges(string? text)
    {
        if (string.IsNullOrEmpty(text) || AreaMapController.Map?.rotationsIDs is not { } types) return null;
        var badged = new List<Rotations>();
        foreach (var place in text.Split('?'))
            if (SaveText.TryParse(place, out int index) && index >= 0 && index < types.Count) badged.Add(types[index]);
            else Log.Warning($"New types: there is no type \"{place}\"; it is left out.");
        return badged;
    }

    // Players can make purchases in every scene, so every scene reads and writes them.

    void SavePurchases(Save save)
    {
        (save.AdsWatched, save.AddAdsReward, save.AdType) = (AdsWatched, AddAdsReward, AdType);
        (save.CoinAmountFromIAP, save.DiamondAmountFromIAP) =
            (CheckAmount(CoinAmountFromIAP, "Coins from IAP"), CheckAmount(DiamondAmountFromIAP, "Diamonds from IAP"));
        save.IAPPurchasesCount = CheckAmount(IAPPurchasesCount, "IAP purchases count");
        save.IAPValentineCount = CheckAmount(IAPValentineCount, "IAP valentine count");
        save.IAPEasterCount = CheckAmount(IAPEasterCount, "IAP easter count");
        save.IAPLabourDayCount = CheckAmount(IAPLabourDayCount, "IAP labour count");
        save.IAPCancerDayCount = CheckAmount(IAPCancerDayCount, "IAP cancer count");
        (save.IAPBoughtLately, save.DiamondUsedLately, save.LastSuccessfulPurchase) = (IAPBoughtLately, DiamondUsedLately, LastSuccessfulPurchase);
        (save.timedOfferEndDate, save.timedOfferPurchaseDate, save.StarterPackUsed) = (timedOfferEndDate, timedOfferPurchaseDate, StarterPackUsed);
        (save.LootBoxTransaction, save.AddLootBoxReward) = (LootBoxTransaction, AddLootBoxReward);
    }

    void LoadPurchases(Save save)
    {
        (AdsWatched, AddAdsReward, AdType) = (save.AdsWatched, save.AddAdsReward, save.AdType);
        (CoinAmountFromIAP, DiamondAmountFromIAP) = (save.CoinAmountFromIAP, save.DiamondAmountFromIAP);
        (IAPPurchasesCount, IAPValentineCount, IAPEasterCount) = (save.IAPPurchasesCount, save.IAPValentineCount, save.IAPEasterCount);
        (IAPLabourDayCount, IAPCancerDayCount) = (save.IAPLabourDayCount, save.IAPCancerDayCount);
        (IAPBoughtLately, DiamondUsedLately, LastSuccessfulPurchase) = (save.IAPBoughtLately, save.DiamondUsedLately, save.LastSuccessfulPurchase);
        (timedOfferEndDate, timedOfferPurchaseDate, StarterPackUsed) = (save.timedOfferEndDate, save.timedOfferPurchaseDate, save.StarterPackUsed);
        (LootBoxTransaction, AddLootBoxReward) = (save.LootBoxTransaction, save.AddLootBoxReward);
    }
}
