namespace Wendmoor.Core;

/// <summary>The reason why something was earned or spent. The names are also used in analytics and in content files.</summary>
public enum EconomySource
{
    DrawerPurchase, DrawerPurchaseAfterMissing, FloorColor, FloorColorAfterMissing, BubbleBoy, IAP, LevelUpGift,
    RewardedVideo, CampaignReward, GiftBoxPrize, MissingCoins, MissingPositive, TestModeIAP, Tutorial, Diagnose,
    ComicCloud, DailyQuestReward, DailyQuestTaskReplace, Epidemy, LevelGoalReward, GlobalEventReward, TapjoyReward,
    GiftReward, LootBox, MaternityHealingRewardBox, RecompensationGift, SpeedUpBuilding, SpeedUpDoctor,
    SpeedUpProduction, SpeedUpProbeTable, SpeedUpDiagnose, SpeedUpBed, SpeedUpPlantation, SpeedUpEpidemy, SpeedUpVIP,
    EnlargeQueue, GetBooster, GetGiftBox, PharmacyAdvert, PharmacyRefresh, PharmacyExtendSlots,
    PharmacyExtendSlotsGlobalOffers, PharmacyExtendSlotsFriendsOffers, MissingResources, MissingResourcesStorage,
    MissingResourcesVitaminsMaker, MissingResourcesShovel, GetPremiumSign, GetPremiumFlag, GetDailyDeal,
    MastershipUpgrade, IAPShopBundle, FullfillVitaminCollector, PlusOneVitamineCollector, SpeedUpBloodTest,
    SpeedUpBondingAndHealing, SpeedUpMotherSpawn, SpeedUpLabor, SpeedUpWaitingForLabor, VIPWardUpgrade,
    VIPHelipadUpgrade, Achievement, FacebookConnected, CommunityReward, UpdateReward, KTPlay, PartnerCrossPromotion,
    ExpandHospital, ExpandMaternityClinic, ExpandLab, PlantationRegrow, RenewBuilding, PharmacyItemPurchased,
    PanaceaUpgrade, ElixirStorageUpgrade, RollbackPharmacyCollect, CureMaternityPatient, SendToBloodTest,
    DoctorPatientCured, PharmacyRefund, PharmacyItemSold, KidCured, BacteriaCured, BedPatientCured, BuildingBuilt,
    MedicineProduced, PlantProduced, CaseCollected, PlantationHelp, SuperBundle, ProductionMachine, Plantation,
    BedPatientDonated, BloodTestCollected, ProbeTable, PharmacyBuy, GiftBox, BonusItem, MissingResourcesBuy,
    DoctorRoom, BedPatient, PharmacySell, StorageUpgrade, VitaminsMakerUpgrade, MaternityReadyForLabor,
    MaternityLabourEnded, MaternityMotherVitaminized, MaternityBloodTest, MaternityHealingAndBonding, UseBooster,
    GlobalEventContribution, TreatmentRoomHelp, DailyRewards, EpidemyHelp, DebugCheats,
}

public enum EconomyAction { Earn, Spend }

public enum ResourceType { Coin, Diamonds, Exp, PositiveEnergy, Booster, Medicine, Decoration }
