namespace Wendmoor.Core;

// The part of the save record that every scene reads and writes, such as the player's currencies and medicines.
public abstract partial class BaseGameState
{
    protected static int CheckAmount(int value, string label, int min = 0) => Checkers.CheckedAmount(value, min, int.MaxValue, label);

    const int MaxLevelsAtOnce = 5;

    /// <summary>
    /// Returns the saved experience, limited so that a damaged number can't bring thousands of levels. A few levels at once are allowed, because
    /// experience can be gained while the level can't rise.
    /// </summary>
    protected int ClampExperience(int saved) => (int)Math.Clamp(saved, 0, Enumerable.Range(Level, MaxLevelsAtOnce).Sum(level => (long)GetExpForLevel(level)));

    protected void SaveShared(Save save)
    {
        SavePurchases(save);
        save.version = LoadingGame.version;
        save.Elixirs =
            [.. GetStorageResources().Select(static entry => SaveText.Join('+', entry.Key, CheckAmount(entry.Value, $"ElixirStorage {entry.Key} amount: ")))];
        save.CoinAmount = CheckAmount(Coins, "Coins");
        save.DiamondAmount = CheckAmount(Diamonds, "Diamonds");
        save.PositiveEnergyAmount = CheckAmount(PositiveEnergyAmount, "Positive energy");
        save.StoredItems = string.Join(';',
            StoredObjects.Select(static item => SaveText.Join('/', item.Key, CheckAmount(item.Value, $"Stored objects {item.Key}amount: "))));
        save.HospitalName = Checkers.CheckedHospitalName(HospitalName);
        save.NotificationSettings = LocalNotificationController.Instance.notificationGroups.SaveToString();
        save.EverOpenedCrossPromotionPopup = EverOpenedCrossPromotionPopup;
        save.CrossPromotionCompleted = CrossPromotionCompleted;
    }

    protected void LoadShared(Save save)
    {
        LoadPurchases(save);
        SetCoinAmount(save.CoinAmount);
        SetDiamondAmount(save.DiamondAmount);
        PositiveEnergyAmount = save.PositiveEnergyAmount;
        ShowFullAmount(ResourceType.PositiveEnergy);
        LoadStock(save.Elixirs);
        LoadStoredItems(save.StoredItems);
        LocalNotificationController.Instance.notificationGroups.LoadFromString(save.NotificationSettings);
        EverOpenedCrossPromotionPopup = save.EverOpenedCrossPromotionPopup;
        CrossPromotionCompleted = save.CrossPromotionCompleted;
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
        foreach (var indexText in text.Split('?'))
            if (SaveText.TryParse(indexText, out int index) && index >= 0 && index < types.Count) badged.Add(types[index]);
            else Log.Warning($"New types: there is no type \"{indexText}\"; it is left out.");
        return badged;
    }

    // Players can make purchases in every scene, so every scene reads and writes them.

    void SavePurchases(Save save)
    {
        save.AdsWatched = AdsWatched;
        save.AddAdsReward = AddAdsReward;
        save.AdType = AdType;
        save.CoinAmountFromIAP = CheckAmount(CoinAmountFromIAP, "Coins from IAP");
        save.DiamondAmountFromIAP = CheckAmount(DiamondAmountFromIAP, "Diamonds from IAP");
        save.IAPPurchasesCount = CheckAmount(IAPPurchasesCount, "IAP purchases count");
        save.IAPValentineCount = CheckAmount(IAPValentineCount, "IAP valentine count");
        save.IAPEasterCount = CheckAmount(IAPEasterCount, "IAP easter count");
        save.IAPLabourDayCount = CheckAmount(IAPLabourDayCount, "IAP labour count");
        save.IAPCancerDayCount = CheckAmount(IAPCancerDayCount, "IAP cancer count");
        save.IAPBoughtLately = IAPBoughtLately;
        save.DiamondUsedLately = DiamondUsedLately;
        save.LastSuccessfulPurchase = LastSuccessfulPurchase;
        save.timedOfferEndDate = timedOfferEndDate;
        save.timedOfferPurchaseDate = timedOfferPurchaseDate;
        save.StarterPackUsed = StarterPackUsed;
        save.LootBoxTransaction = LootBoxTransaction;
        save.AddLootBoxReward = AddLootBoxReward;
    }

    void LoadPurchases(Save save)
    {
        AdsWatched = save.AdsWatched;
        AddAdsReward = save.AddAdsReward;
        AdType = save.AdType;
        CoinAmountFromIAP = save.CoinAmountFromIAP;
        DiamondAmountFromIAP = save.DiamondAmountFromIAP;
        IAPPurchasesCount = save.IAPPurchasesCount;
        IAPValentineCount = save.IAPValentineCount;
        IAPEasterCount = save.IAPEasterCount;
        IAPLabourDayCount = save.IAPLabourDayCount;
        IAPCancerDayCount = save.IAPCancerDayCount;
        IAPBoughtLately = save.IAPBoughtLately;
        DiamondUsedLately = save.DiamondUsedLately;
        LastSuccessfulPurchase = save.LastSuccessfulPurchase;
        timedOfferEndDate = save.timedOfferEndDate;
        timedOfferPurchaseDate = save.timedOfferPurchaseDate;
        StarterPackUsed = save.StarterPackUsed;
        LootBoxTransaction = save.LootBoxTransaction;
        AddLootBoxReward = save.AddLootBoxReward;
    }
}
