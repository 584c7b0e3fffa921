using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

// The player's part of the save record.
public sealed partial class GameState
{
    public void SaveData(Save save, bool isVisiting)
    {
        SaveShared(save);
        save.gameVersion = Device.GameVersion;
        save.maxGameVersion = SaveLoadController.CheckIfGameUpgraded(Device.GameVersion, maxGameVersion, true) ? Device.GameVersion : maxGameVersion;
        SaveFriends(save);
        save.GameplayTimer = (float)GameplayTimer;
        save.KidsToSpawn = CheckAmount(KidsToSpawn, "KidsToSpawn");
        save.Level = CheckAmount(hospitalLevel, "Actual level", min: 1);
        save.ActionsCounterForExtraGiftStorage = CheckAmount(ActionsCounterForExtraGiftStorage, "Actions for extra gifts");
        save.ActionsCounterForExtraGiftTank = CheckAmount(ActionsCounterForExtraGiftTank, "Actions for extra gifts");
        save.Experience = Checkers.CheckedExperience(ExperienceAmount, hospitalLevel);
        save.notificationData = LocalNotificationController.Instance.Data.SaveToString();
        SaveCounters(save);
        (save.ElixirStoreToUpgrade, save.ElixirTankToUpgrade) =
            (CheckAmount(ElixirStoreToUpgrade, "ElixirStoreToUpgrade"), CheckAmount(ElixirTankToUpgrade, "ElixirTankToUpgrade"));
        (save.MedicinePermutations, save.LastMedicineRndPool) = (MedicineRounds.SaveToString(), MedicineRounds.SavePoolToString());
        (save.BadgesToShowMaternity, save.BadgesToShow) = (OtherMapBadgesToShow, WriteBadges(BadgedMachines));
    }

    public void LoadData(Save save)
    {
        // Start counting from zero, because the old counts still include the objects of the last scene.
        BuildedObjects = [];
        isTreatmentRoomBlocked = null;
        (Version, maxGameVersion) = (save.version, save.maxGameVersion);
        hospitalLevel = Math.Clamp(save.Level, 1, HighestLevel);
        ExperienceAmount = ValidExperience(save.Experience);
        GameplayTimer = save.GameplayTimer;
        HospitalName = save.HospitalName;
        LoadShared(save);
        MedicineRounds.LoadFromString(save.MedicinePermutations, save.LastMedicineRndPool);
        BadgedMachines = ReadBadges(save.BadgesToShow);
        (ActionsCounterForExtraGiftStorage, ActionsCounterForExtraGiftTank) = (save.ActionsCounterForExtraGiftStorage, save.ActionsCounterForExtraGiftTank);
        (ElixirStoreToUpgrade, ElixirTankToUpgrade) = (save.ElixirStoreToUpgrade, save.ElixirTankToUpgrade);
        LoadFriends(save);
        LocalNotificationController.Instance.Data.LoadFromString(save.notificationData);
        LoadCounters(save);
        RecountElixirs();
        Display.ShowLevel(hospitalLevel);
        ShowImmediately(ResourceType.Exp);
        UpdateAnalytics();
        OnLoaded();
    }

    void UpdateAnalytics()
    {
        if (!string.IsNullOrEmpty(HospitalName)) AnalyticsGeneralParameters.hospitalName = HospitalName;
        (AnalyticsGeneralParameters.userLevel, AnalyticsGeneralParameters.userXP) = (hospitalLevel, ExperienceAmount);
        (AnalyticsGeneralParameters.softCurrency, AnalyticsGeneralParameters.hardCurrency, AnalyticsGeneralParameters.positiveEnergy) =
            (Coins, Diamonds, PositiveEnergyAmount);
    }

    // Flags and counters of other features ---------------------------------------------------------------------------

    void SaveFriends(Save save)
    {
        (save.PersonalFriendCode, save.RandomFriendsIds, save.RandomFriendsTimestamp) = (PersonalFriendCode, RandomFriendsIds, RandomFriendsTimestamp);
        (save.HasSomeFriends, save.HasSomeFollowers, save.HasSomeFollowings) = (HasSomeFriends, HasSomeFollowers, HasSomeFollowings);
        (save.NoMoreRemindFBConnection, save.EverLoggedInFB) = (NoMoreRemindFBConnection, EverLoggedInFB);
        (save.FBConnectionRewardEnabled, save.FBRewardConnectionClaimed) = (FBConnectionRewardEnabled, FBRewardConnectionClaimed);
        save.HomePharmacyVisited = HomePharmacyVisited;
        save.CommunityRewards = string.Join('?', Enumerable.Range(0, 4).Select(CheckCommunityRewardState));
    }

    void LoadFriends(Save save)
    {
        (PersonalFriendCode, RandomFriendsIds, RandomFriendsTimestamp) = (save.PersonalFriendCode, save.RandomFriendsIds, save.RandomFriendsTimestamp);
        (HasSomeFriends, HasSomeFollowers, HasSomeFollowings) = (save.HasSomeFriends, save.HasSomeFollowers, save.HasSomeFollowings);
        (NoMoreRemindFBConnection, EverLoggedInFB) = (save.NoMoreRemindFBConnection, save.EverLoggedInFB);
        (FBConnectionRewardEnabled, FBRewardConnectionClaimed) = (save.FBConnectionRewardEnabled, save.FBRewardConnectionClaimed);
        (HomePharmacyVisited, OtherMapBadgesToShow) = (save.HomePharmacyVisited, save.BadgesToShowMaternity);
    }

    void SaveCounters(Save save)
    {
        (save.AdvancedPatientCounter, save.AdvancedCuresCounter) = (PatientsCount.Save(), CuresCount.Save());
        (save.HelpsCounter, save.AchievementsDone) = (HelpsCounter, CheckAmount(AchievementsDone, "Achievements"));
        (save.PatientsHealedEver, save.LastSpawnedPatientLevel) =
            (CheckAmount(patientsHealedEver, "Patients healed ever"), CheckAmount(lastSpawnedPatientLevel, "Last spawned patient level"));
        (save.HasAnyTreatmentRoomHelpRequests, save.wasTreatmentHelpRequested) = (HasAnyTreatmentRoomHelpRequests, wasTreatmentHelpRequested);
        (save.lastBuyByWise, save.lastPromotionOfferAdd, save.lastStandardOfferAdd) = (LastBuyByWise, LastPromotionOfferAdd, LastStandardOfferAdd);
        (save.globalOffersSlotsCount, save.friendsOffersSlotsCount) = (GlobalOffersSlotsCount, FriendsOffersSlotsCount);
        (save.PendingPharmacyAddOrderTransactions, save.PendingPharmacyDeleteOrderTransactions) =
            (PendingPharmacyAddOrderTransactions, PendingPharmacyDeleteOrderTransactions);
        save.PendingPharmacyBuyOrderTransactions = PendingPharmacyBuyOrderTransactions;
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
        PendingPharmacyBuyOrderTransactions = save.PendingPharmacyBuyOrderTransactions;
        PendingPharmacyClaimOrderTransactions = [];
        foreach (var order in (save.PendingPharmacyClaimedOrderTransactions ?? "").Split('#'))
            if (order.Split('=') is [var id, var price] && SaveText.TryParse(price, out int coins))
                PendingPharmacyClaimOrderTransactions[id] = coins;
    }
}
