using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital;

/// <summary>
/// A row of remote configuration. The row with the key "version" contains the settings that <see cref="BundleManager"/> provides. The fields have
/// the same names as the attributes in the table.
/// </summary>
[DynamoDBTable("Configs")]
public sealed class ConfigModel
{
    [DynamoDBHashKey]
    public string Key = null!;

    public string? Value;
    public string? ValueAndroid;
    public bool Maintenance;
    public bool MaintenanceAndroid;
    public bool EnableResetHospitalFix;
    public bool AdsAlwaysReward;
    public List<int>? bacteriaRewards;
    public int AdsIntervalOnStand = 180;
    public List<int>? bacteriaInfectionTime;
    public Dictionary<string, string>? EventsAndBalance_v2;
    public Dictionary<string, string>? SuperBundles;
    public Dictionary<string, string>? GameAssetBundles;
    public Dictionary<string, int>? ObjectivesDocParam;
    public Dictionary<string, int>? BoostersPrice;
    public List<int>? PackageIntervals;
    public string? DailyDealConfig;
    public Dictionary<string, string>? Campaigns;
    public Dictionary<string, string>? GlobalEvents;
    public Dictionary<string, string>? GameEvents;
    public int GlobalOffersInitSlotsCount = 8;
    public int GlobalOffersMaxSlotsCount = 16;
    public bool GlobalOffersCheckingOfferState;
    public int FriendsOffersInitSlotsCount = 8;
    public int FriendsOffersMaxSlotsCount = 16;
    public int GlobalOffersParamA = -1;
    public int GlobalOffersParamC = -1;
    public float GlobalOffersParamX = -1;
    public bool TapjoyEnabled;
    public int GiftsRefreshIntervalInSeconds = -1;
    public int GiftsToSendRefreshIntervalInSeconds = -1;
    public int GiftsMax = -1;
    public int GiftsFeatureMinLevel = -1;
    public string? GiftRewardGeneratorData;
    public int AddWiseGiftIntervalInHours = 48;
    public int CooldownToSendGiftToSpecificFriendInMinutes = 1440;
    public Dictionary<string, float>? ObjectiveRewardFactor1;
    public Dictionary<string, float>? ObjectiveProgressForCurePatientInDoctorFactor1;
    public Dictionary<string, float>? ObjectiveProgressForCurePatientInHospitalRoomFactor1;
    public Dictionary<string, float>? ObjectiveProgressForCureKidstInDoctorFactor1;
    public Dictionary<string, float>? ObjectiveProgressForDiagnosePatientFactor1;
    public Dictionary<string, string>? MasterySystemConfig;
    public int MastershipMinLevel = -1;
    public bool AddAdsRewardOnAdOpen = true;
    public bool AddAdsRewardFromSaveLogic;
    public float ShowelChanceFromGoodieBox1 = 0.5f;
    public float ShowelChanceFromGoodieBox2 = 0.5f;
    public float ShowelChanceFromGoodieBox3 = 0.25f;
    public float ShowelChanceFromVIP = 0.5f;
    public float ShowelChanceFromEpidemyBox = 0.25f;
    public float ShowelChanceFromTreasureChest = 0.5f;
    public int DiamondAmountPerLevelUpAfter50 = 3;
    public float GoldFactorForLevelUpRewardAfter50 = 5;
    public int FriendsDrawerItemsLimit = 50;
    public bool FBAdsEnabled = true;
    public bool PreloaderBeforeAdsEnabled = true;
    public string? CharityFoundationUrl;
    public int HelpInTreatmentRoomRequestCooldown = 30;
    public int HelpInTreatmentRoomPushCooldown = 120;
    public int HelpInTreatmentRoomRequestMaxCounter = 3;
    public int HelpInTreatmentRoomFeatureMinLevel = -1;
    public bool TreatmentHelpSummaryPopupEnabled;
    public bool ParticlesInGameEnabled = true;
    public bool ParticlesInGameEnabledAndroid = true;
    public Dictionary<string, int>? VitaminsProductionTime;
    public bool OpenShopAlwaysOnTop;
    public Dictionary<string, int>? VitaminsCollectStep;
    public Dictionary<string, int>? VitaminsCollectorCapacity;
    public Dictionary<string, int>? VitaminsDeltaCapacityUpgrade;
    public Dictionary<string, int>? VitaminsDeltaFillRatioUpgrade;
    public Dictionary<string, List<float>>? PositiveEnergyUpgradeEquationParameters;
    public Dictionary<string, List<float>>? ToolsUpgradeEquationParameters;
    public string? VitaminMakerMastershipConfig;
    public string? VipRoomMastershipConfig;
    public string? VipHelipadMastershipConfig;
    public int minVitaminesToCure = 15;
    public int maxVitaminesToCure = 20;
    public bool ktPlayButtonEnabled = true;
    public bool ktPlayLoggingEnabled = true;
    public int ktPlayButtonUnlockLevel = 1;
    public int SocialRequestTimeoutEPOCH;
    public int SocialFriendsPoolinSeconds;
    public int SocialFriendsLimit;
    public int SocialRandomFriendsReloadTimeEPOCH;
    public int SocialRandomFriendsDisplayLimit;
    public int SocialServerRandomFriendsLevelSpreed;
    public int SocialServerRandomFriendsQuerryLimit;
    public string? SocialRandomFriendsGetURL;
    public string? SocialPersonalFriendCodeURL;
    public Dictionary<string, float>? AssetBundleSizes;
    public int DiamondLimitToShowSpendConfirmation = 1;
    public Dictionary<string, int> ItemsRequiredToUnlockMaternity = [];
    public int MaternityMinTimeToNextMotherSpawn;
    public int OneMaternityExpCostInSec;
    public int MaternityMaxTimeToNextMotherSpawn;
    public int MaternityBloodTestCoinsCost;
    public int MaternityBloodTestTime;
    public float MaternityLabourStageHardChance;
    public int MaternityLevelStageDifficultyLevelChange;
    public int MaternityMinLaborStageEasy;
    public int MaternityMaxLaborStageEasy;
    public int MaternityMinLaborStageHard;
    public int MaternityMaxLaborStageHard;
    public int MaternityMinBondingTime;
    public int MaternityMaxBondingTime;
    public int VitaminRandomizationLevelThreshold;
    public bool EndlessVitaminRandomization;
    public float minExponentialParameterA;
    public float maxExponentialParameterA;
    public float minExponentialParameterB;
    public float maxExponentialParameterB;
    public bool MaternityWardFeatureEnabledAndroid = true;
    public bool MaternityWardFeatureEnabledIOS = true;
    public float HospitalExpToMaternityExpConverterFactor;

    public bool IsInMaintenanceMode() => MaintenanceAndroid;
    public bool IsMaternityWardFeatureEnabled() => MaternityWardFeatureEnabledAndroid;
    public bool IsParticlesInGameEnabled() => ParticlesInGameEnabledAndroid;
}
