using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

// The player's part of the save record. Both directions follow the same order.
public sealed partial class GameState
{
    static int Counted(int value, string label, int min = 0) => Checkers.CheckedAmount(value, min, int.MaxValue, label);

    public void SaveData(Save save, bool isVisiting)
    {
        save.Elixirs = [.. GetStorageResources().Select(static entry => SaveText.Join('+', entry.Key, Counted(entry.Value, $"ElixirStorage {entry.Key} amount: ")))];
        (save.version, save.gameVersion) = (LoadingGame.version, Device.GameVersion);
        save.maxGameVersion = SaveLoadController.CheckIfGameUpgraded(Device.GameVersion, maxGameVersion, true) ? Device.GameVersion : maxGameVersion;
        SaveFriends(save);
        save.GameplayTimer = (float)GameplayTimer;
        save.KidsToSpawn = Counted(KidsToSpawn, "KidsToSpawn");
        save.Level = Counted(hospitalLevel, "Actual level", min: 1);
        (save.CoinAmount, save.DiamondAmount) = (Counted(Coins, "Coins"), Counted(Diamonds, "Diamonds"));
        save.PositiveEnergyAmount = Counted(PositiveEnergyAmount, "Positive energy");
        save.ActionsCounterForExtraGiftStorage = Counted(ActionsCounterForExtraGiftStorage, "Actions for extra gifts");
        save.ActionsCounterForExtraGiftTank = Counted(ActionsCounterForExtraGiftTank, "Actions for extra gifts");
        save.Experience = Checkers.CheckedExperience(ExperienceAmount, hospitalLevel);
        save.StoredItems = string.Join(';', StoredObjects.Select(static item => SaveText.Join('/', item.Key, Counted(item.Value, $"Stored objects {item.Key}amount: "))));
        save.HospitalName = Checkers.CheckedHospitalName(HospitalName);
        SavePurchases(save);
        (save.NotificationSettings, save.notificationData) =
            (LocalNotificationController.Instance.notificationGroups.SaveToString(), LocalNotificationController.Instance.Data.SaveToString());
        SaveCounters(save);
        (save.ElixirStoreToUpgrade, save.ElixirTankToUpgrade) =
            (Counted(ElixirStoreToUpgrade, "ElixirStoreToUpgrade"), Counted(ElixirTankToUpgrade, "ElixirTankToUpgrade"));
        (save.MedicinePermutations, save.LastMedicineRndPool) = (MedicineRounds.SaveToString(), MedicineRounds.SavePoolToString());
        (save.BadgesToShowMaternity, save.BadgesToShow) = (OtherMapBadgesToShow, SaveBadgedMachines());
    }

    const int LevelsAtOnce = 5;

    public void LoadData(Save save)
    {
        // Whatever stands counts itself; a scene that ended took its objects along uncounted.
        BuildedObjects = [];
        (Version, maxGameVersion) = (save.version, save.maxGameVersion);
        hospitalLevel = Math.Clamp(save.Level, 1, HighestLevel);
        // Whoever has gathered more while visiting gains the levels at once; a damaged number must not bring thousands.
        ExperienceAmount = (int)Math.Clamp(save.Experience, 0, Enumerable.Range(hospitalLevel, LevelsAtOnce).Sum(level => (long)GetExpForLevel(level)));
        GameplayTimer = save.GameplayTimer;
        SetCoinAmount(save.CoinAmount);
        SetDiamondAmount(save.DiamondAmount);
        PositiveEnergyAmount = save.PositiveEnergyAmount;
        ShowAtOnce(ResourceType.PositiveEnergy);
        (CoinAmountFromIAP, DiamondAmountFromIAP) = (save.CoinAmountFromIAP, save.DiamondAmountFromIAP);
        HospitalName = save.HospitalName;
        LoadStock(save.Elixirs);
        MedicineRounds.LoadFromString(save.MedicinePermutations, save.LastMedicineRndPool);
        LoadStoredItems(save.StoredItems);
        LoadBadgedMachines(save.BadgesToShow);
        (ActionsCounterForExtraGiftStorage, ActionsCounterForExtraGiftTank) = (save.ActionsCounterForExtraGiftStorage, save.ActionsCounterForExtraGiftTank);
        (ElixirStoreToUpgrade, ElixirTankToUpgrade) = (save.ElixirStoreToUpgrade, save.ElixirTankToUpgrade);
        LoadPurchases(save);
        LoadFriends(save);
        LocalNotificationController.Instance.notificationGroups.LoadFromString(save.NotificationSettings);
        LocalNotificationController.Instance.Data.LoadFromString(save.notificationData);
        LoadCounters(save);
        RecountElixirs();
        Display.ShowLevel(hospitalLevel);
        ShowAtOnce(ResourceType.Exp);
        TellAnalytics();
        OnLoaded();
    }

    void TellAnalytics()
    {
        if (!string.IsNullOrEmpty(HospitalName)) AnalyticsGeneralParameters.hospitalName = HospitalName;
        (AnalyticsGeneralParameters.userLevel, AnalyticsGeneralParameters.userXP) = (hospitalLevel, ExperienceAmount);
        (AnalyticsGeneralParameters.softCurrency, AnalyticsGeneralParameters.hardCurrency, AnalyticsGeneralParameters.positiveEnergy) =
            (Coins, Diamonds, PositiveEnergyAmount);
    }

    // "bench/2;lamp/1": what is owned and not placed. The map outlives scenes, so what another player stored must go first.
    static void LoadStoredItems(string? text)
    {
        StoredObjects.Clear();
        if (string.IsNullOrEmpty(text)) return;
        foreach (var item in text.Split(';'))
            if (item.Split('/') is [var tag, var amount] && SaveText.Read(amount, out int count))
                StoredObjects[tag] = Math.Max(0, count);
            else Log.Warning($"Stored objects: cannot read \"{item}\"; it is left out.");
    }

    // "3?17": the places of new types among all that can be bought.
    string SaveBadgedMachines() =>
        BadgedMachines is null || AreaMapController.Map is not { } map ? "" : string.Join('?', BadgedMachines.Select(type => map.rotationsIDs.IndexOf(type)));

    void LoadBadgedMachines(string? text)
    {
        BadgedMachines = null;
        if (string.IsNullOrEmpty(text) || AreaMapController.Map?.rotationsIDs is not { } types) return;
        BadgedMachines = [];
        foreach (var place in text.Split('?'))
            if (SaveText.Read(place, out int index) && index >= 0 && index < types.Count) BadgedMachines.Add(types[index]);
            else Log.Warning($"New types: there is no type \"{place}\"; it is left out.");
    }

    // Flags and counters of other features ---------------------------------------------------------------------------

    void SavePurchases(Save save)
    {
        (save.AdsWatched, save.AddAdsReward, save.AdType) = (AdsWatched, AddAdsReward, AdType);
        (save.CoinAmountFromIAP, save.DiamondAmountFromIAP) = (Counted(CoinAmountFromIAP, "Coins from IAP"), Counted(DiamondAmountFromIAP, "Diamonds from IAP"));
        save.IAPPurchasesCount = Counted(IAPPurchasesCount, "IAP purchases count");
        save.IAPValentineCount = Counted(IAPValentineCount, "IAP valentine count");
        save.IAPEasterCount = Counted(IAPEasterCount, "IAP easter count");
        save.IAPLabourDayCount = Counted(IAPLabourDayCount, "IAP labour count");
        save.IAPCancerDayCount = Counted(IAPCancerDayCount, "IAP cancer count");
        (save.IAPBoughtLately, save.DiamondUsedLately, save.LastSuccessfulPurchase) = (IAPBoughtLately, DiamondUsedLately, LastSuccessfulPurchase);
        (save.timedOfferEndDate, save.timedOfferPurchaseDate, save.StarterPackUsed) = (timedOfferEndDate, timedOfferPurchaseDate, StarterPackUsed);
        (save.LootBoxTransaction, save.AddLootBoxReward) = (LootBoxTransaction, AddLootBoxReward);
    }

    void LoadPurchases(Save save)
    {
        (AdsWatched, AddAdsReward, AdType) = (save.AdsWatched, save.AddAdsReward, save.AdType);
        (IAPPurchasesCount, IAPValentineCount, IAPEasterCount) = (save.IAPPurchasesCount, save.IAPValentineCount, save.IAPEasterCount);
        (IAPLabourDayCount, IAPCancerDayCount) = (save.IAPLabourDayCount, save.IAPCancerDayCount);
        (IAPBoughtLately, DiamondUsedLately, LastSuccessfulPurchase) = (save.IAPBoughtLately, save.DiamondUsedLately, save.LastSuccessfulPurchase);
        (timedOfferEndDate, timedOfferPurchaseDate, StarterPackUsed) = (save.timedOfferEndDate, save.timedOfferPurchaseDate, save.StarterPackUsed);
        (LootBoxTransaction, AddLootBoxReward) = (save.LootBoxTransaction, save.AddLootBoxReward);
    }

    void SaveFriends(Save save)
    {
        (save.PersonalFriendCode, save.RandomFriendsIds, save.RandomFriendsTimestamp) = (PersonalFriendCode, RandomFriendsIds, RandomFriendsTimestamp);
        (save.HasSomeFriends, save.HasSomeFollowers, save.HasSomeFollowings) = (HasSomeFriends, HasSomeFollowers, HasSomeFollowings);
        (save.NoMoreRemindFBConnection, save.EverLoggedInFB) = (NoMoreRemindFBConnection, EverLoggedInFB);
        (save.FBConnectionRewardEnabled, save.FBRewardConnectionClaimed) = (FBConnectionRewardEnabled, FBRewardConnectionClaimed);
        save.HomePharmacyVisited = HomePharmacyVisited;
        (save.EverOpenedCrossPromotionPopup, save.CrossPromotionCompleted) = (EverOpenedCrossPromotionPopup, CrossPromotionCompleted);
        save.CommunityRewards = string.Join('?', Enumerable.Range(0, 4).Select(CheckCommunityRewardState));
    }

    void LoadFriends(Save save)
    {
        (PersonalFriendCode, RandomFriendsIds, RandomFriendsTimestamp) = (save.PersonalFriendCode, save.RandomFriendsIds, save.RandomFriendsTimestamp);
        (HasSomeFriends, HasSomeFollowers, HasSomeFollowings) = (save.HasSomeFriends, save.HasSomeFollowers, save.HasSomeFollowings);
        (NoMoreRemindFBConnection, EverLoggedInFB) = (save.NoMoreRemindFBConnection, save.EverLoggedInFB);
        (FBConnectionRewardEnabled, FBRewardConnectionClaimed) = (save.FBConnectionRewardEnabled, save.FBRewardConnectionClaimed);
        (HomePharmacyVisited, OtherMapBadgesToShow) = (save.HomePharmacyVisited, save.BadgesToShowMaternity);
        (EverOpenedCrossPromotionPopup, CrossPromotionCompleted) = (save.EverOpenedCrossPromotionPopup, save.CrossPromotionCompleted);
        var rewards = save.CommunityRewards?.Split('?') ?? [];
        for (var i = 0; i < Math.Min(4, rewards.Length); i++)
            if (bool.TryParse(rewards[i], out var state)) SetCommunityRewardState(i, state);
    }

    void SaveCounters(Save save)
    {
        (save.AdvancedPatientCounter, save.AdvancedCuresCounter) = (PatientsCount.Save(), CuresCount.Save());
        (save.HelpsCounter, save.AchievementsDone) = (HelpsCounter, Counted(AchievementsDone, "Achievements"));
        (save.PatientsHealedEver, save.LastSpawnedPatientLevel) =
            (Counted(patientsHealedEver, "Patients healed ever"), Counted(lastSpawnedPatientLevel, "Last spawned patient level"));
        (save.HasAnyTreatmentRoomHelpRequests, save.wasTreatmentHelpRequested) = (HasAnyTreatmentRoomHelpRequests, wasTreatmentHelpRequested);
        (save.lastBuyByWise, save.lastPromotionOfferAdd, save.lastStandardOfferAdd) = (LastBuyByWise, LastPromotionOfferAdd, LastStandardOfferAdd);
        (save.globalOffersSlotsCount, save.friendsOffersSlotsCount) = (GlobalOffersSlotsCount, FriendsOffersSlotsCount);
        (save.PendingPharmacyAddOrderTransactions, save.PendingPharmacyDeleteOrderTransactions) =
            (PendingPharmacyAddOrderTransactions, PendingPharmacyDeleteOrderTransactions);
        save.PendingPharmacyClaimedOrderTransactions = string.Join('#', PendingPharmacyClaimOrderTransactions.Select(
            static order => SaveText.Join('=', order.Key, order.Value)));
    }

    void LoadCounters(Save save)
    {
        PatientsCount.Load(save.AdvancedPatientCounter);
        CuresCount.Load(save.AdvancedCuresCounter);
        (HelpsCounter, KidsToSpawn, AchievementsDone) = (save.HelpsCounter, save.KidsToSpawn, save.AchievementsDone);
        (patientsHealedEver, lastSpawnedPatientLevel) = (save.PatientsHealedEver, save.LastSpawnedPatientLevel);
        (HasAnyTreatmentRoomHelpRequests, wasTreatmentHelpRequested) = (save.HasAnyTreatmentRoomHelpRequests, save.wasTreatmentHelpRequested);
        (LastBuyByWise, LastPromotionOfferAdd, LastStandardOfferAdd) = (save.lastBuyByWise, save.lastPromotionOfferAdd, save.lastStandardOfferAdd);
        (GlobalOffersSlotsCount, FriendsOffersSlotsCount) = (save.globalOffersSlotsCount, save.friendsOffersSlotsCount);
        (PendingPharmacyAddOrderTransactions, PendingPharmacyDeleteOrderTransactions) =
            (save.PendingPharmacyAddOrderTransactions, save.PendingPharmacyDeleteOrderTransactions);
        PendingPharmacyClaimOrderTransactions = [];
        foreach (var order in (save.PendingPharmacyClaimedOrderTransactions ?? "").Split('#'))
            if (order.Split('=') is [var id, var price] && SaveText.Read(price, out int coins))
                PendingPharmacyClaimOrderTransactions[id] = coins;
    }
}
