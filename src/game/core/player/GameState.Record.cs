using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

public sealed partial class GameState
{
    public void SaveData(Save save, bool isVisiting)
    {
        SaveShared(save);
        save.gameVersion = Device.GameVersion;
        save.maxGameVersion = SaveLoadController.CheckIfGameUpgraded(Device.GameVersion, maxGameVersion, maxCanBeZeroInThisCase: true) ? Device.GameVersion
            : maxGameVersion;
        SaveFriends(save);
        save.GameplayTimer = (float)GameplayTimer;
        save.KidsToSpawn = CheckAmount(KidsToSpawn, "KidsToSpawn");
        save.Level = CheckAmount(hospitalLevel, "Actual level", min: 1);
        save.ActionsCounterForExtraGiftStorage = CheckAmount(ActionsCounterForExtraGiftStorage, "Actions for extra gifts");
        save.ActionsCounterForExtraGiftTank = CheckAmount(ActionsCounterForExtraGiftTank, "Actions for extra gifts");
        save.Experience = Checkers.CheckedExperience(ExperienceAmount, hospitalLevel);
        save.notificationData = LocalNotificationController.Instance.Data.SaveToString();
        SaveCounters(save);
        save.ElixirStoreToUpgrade = CheckAmount(ElixirStoreToUpgrade, "ElixirStoreToUpgrade");
        save.ElixirTankToUpgrade = CheckAmount(ElixirTankToUpgrade, "ElixirTankToUpgrade");
        save.MedicinePermutations = MedicineCombinations.SaveToString();
        save.LastMedicineRndPool = MedicineCombinations.SavePoolToString();
        save.BadgesToShowMaternity = OtherMapBadgesToShow;
        save.BadgesToShow = WriteBadges(BadgedMachines);
    }

    public void LoadData(Save save)
    {
        // Start counting from zero, because the old counts may still include the objects of the last scene.
        BuildedObjects = [];
        isTreatmentRoomBlocked = null;
        Version = save.version;
        maxGameVersion = save.maxGameVersion;
        hospitalLevel = Math.Clamp(save.Level, 1, HighestLevel);
        ExperienceAmount = ClampExperience(save.Experience);
        GameplayTimer = save.GameplayTimer;
        HospitalName = save.HospitalName;
        LoadShared(save);
        MedicineCombinations.LoadFromString(save.MedicinePermutations, save.LastMedicineRndPool);
        BadgedMachines = ReadBadges(save.BadgesToShow);
        ActionsCounterForExtraGiftStorage = save.ActionsCounterForExtraGiftStorage;
        ActionsCounterForExtraGiftTank = save.ActionsCounterForExtraGiftTank;
        ElixirStoreToUpgrade = save.ElixirStoreToUpgrade;
        ElixirTankToUpgrade = save.ElixirTankToUpgrade;
        LoadFriends(save);
        LocalNotificationController.Instance.Data.LoadFromString(save.notificationData);
        LoadCounters(save);
        RecountElixirs();
        Display.ShowLevel(hospitalLevel);
        ShowFullAmount(ResourceType.Exp);
        UpdateAnalytics();
        OnLoaded();
    }

    void UpdateAnalytics()
    {
        if (!string.IsNullOrEmpty(HospitalName)) AnalyticsGeneralParameters.hospitalName = HospitalName;
        AnalyticsGeneralParameters.userLevel = hospitalLevel;
        AnalyticsGeneralParameters.userXP = ExperienceAmount;
        AnalyticsGeneralParameters.softCurrency = Coins;
        AnalyticsGeneralParameters.hardCurrency = Diamonds;
        AnalyticsGeneralParameters.positiveEnergy = PositiveEnergyAmount;
    }

    // Flags and counters of other features ---------------------------------------------------------------------------

    void SaveFriends(Save save)
    {
        save.PersonalFriendCode = PersonalFriendCode;
        save.RandomFriendsIds = RandomFriendsIds;
        save.RandomFriendsTimestamp = RandomFriendsTimestamp;
        save.HasSomeFriends = HasSomeFriends;
        save.HasSomeFollowers = HasSomeFollowers;
        save.HasSomeFollowings = HasSomeFollowings;
        save.NoMoreRemindFBConnection = NoMoreRemindFBConnection;
        save.EverLoggedInFB = EverLoggedInFB;
        save.FBConnectionRewardEnabled = FBConnectionRewardEnabled;
        save.FBRewardConnectionClaimed = FBRewardConnectionClaimed;
        save.HomePharmacyVisited = HomePharmacyVisited;
        save.CommunityRewards = string.Join('?', Enumerable.Range(0, 4).Select(CheckCommunityRewardState));
    }

    void LoadFriends(Save save)
    {
        PersonalFriendCode = save.PersonalFriendCode;
        RandomFriendsIds = save.RandomFriendsIds;
        RandomFriendsTimestamp = save.RandomFriendsTimestamp;
        HasSomeFriends = save.HasSomeFriends;
        HasSomeFollowers = save.HasSomeFollowers;
        HasSomeFollowings = save.HasSomeFollowings;
        NoMoreRemindFBConnection = save.NoMoreRemindFBConnection;
        EverLoggedInFB = save.EverLoggedInFB;
        FBConnectionRewardEnabled = save.FBConnectionRewardEnabled;
        FBRewardConnectionClaimed = save.FBRewardConnectionClaimed;
        HomePharmacyVisited = save.HomePharmacyVisited;
        OtherMapBadgesToShow = save.BadgesToShowMaternity;
    }

    void SaveCounters(Save save)
    {
        save.AdvancedPatientCounter = PatientsCount.Save();
        save.AdvancedCuresCounter = CuresCount.Save();
        save.HelpsCounter = HelpsCounter;
        save.AchievementsDone = CheckAmount(AchievementsDone, "Achievements");
        save.PatientsHealedEver = CheckAmount(patientsHealedEver, "Patients healed ever");
        save.LastSpawnedPatientLevel = CheckAmount(lastSpawnedPatientLevel, "Last spawned patient level");
        save.HasAnyTreatmentRoomHelpRequests = HasAnyTreatmentRoomHelpRequests;
        save.wasTreatmentHelpRequested = wasTreatmentHelpRequested;
        save.lastBuyByWise = LastBuyByWise;
        save.lastPromotionOfferAdd = LastPromotionOfferAdd;
        save.lastStandardOfferAdd = LastStandardOfferAdd;
        save.globalOffersSlotsCount = GlobalOffersSlotsCount;
        save.friendsOffersSlotsCount = FriendsOffersSlotsCount;
        save.PendingPharmacyAddOrderTransactions = PendingPharmacyAddOrderTransactions;
        save.PendingPharmacyDeleteOrderTransactions = PendingPharmacyDeleteOrderTransactions;
        save.PendingPharmacyBuyOrderTransactions = PendingPharmacyBuyOrderTransactions;
        save.PendingPharmacyClaimedOrderTransactions = string.Join('#', PendingPharmacyClaimOrderTransactions.Select(
            static order => SaveText.Join('=', order.Key, order.Value)));
    }

    void LoadCounters(Save save)
    {
        PatientsCount.Load(save.AdvancedPatientCounter);
        CuresCount.Load(save.AdvancedCuresCounter);
        HelpsCounter = save.HelpsCounter;
        KidsToSpawn = save.KidsToSpawn;
        AchievementsDone = save.AchievementsDone;
        patientsHealedEver = save.PatientsHealedEver;
        lastSpawnedPatientLevel = save.LastSpawnedPatientLevel;
        HasAnyTreatmentRoomHelpRequests = save.HasAnyTreatmentRoomHelpRequests;
        wasTreatmentHelpRequested = save.wasTreatmentHelpRequested;
        LastBuyByWise = save.lastBuyByWise;
        LastPromotionOfferAdd = save.lastPromotionOfferAdd;
        LastStandardOfferAdd = save.lastStandardOfferAdd;
        GlobalOffersSlotsCount = save.globalOffersSlotsCount;
        FriendsOffersSlotsCount = save.friendsOffersSlotsCount;
        PendingPharmacyAddOrderTransactions = save.PendingPharmacyAddOrderTransactions;
        PendingPharmacyDeleteOrderTransactions = save.PendingPharmacyDeleteOrderTransactions;
        PendingPharmacyBuyOrderTransactions = save.PendingPharmacyBuyOrderTransactions;
        PendingPharmacyClaimOrderTransactions = [];
        foreach (var order in (save.PendingPharmacyClaimedOrderTransactions ?? "").Split('#'))
            if (order.Split('=') is [var id, var price] && SaveText.TryParse(price, out int coins))
                PendingPharmacyClaimOrderTransactions[id] = coins;
    }
}
