using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital;

/// <summary>
/// A player's saved game, for the hospital and the maternity ward, as one flat record. The same record is stored in the table "Saves" and on the
/// player's device. Each subsystem reads and writes its own fields and defines the format of its texts. Names, types and default values match
/// existing files and must not change.
/// </summary>
[DynamoDBTable("Saves")]
public sealed partial class Save
{
    [DynamoDBHashKey]
    public string? ID;

    public string? FacebookID;
    public string? gameVersion;
    public string? maxGameVersion;
    public string? version;
    public long lastBuyByWise;
    public string? saveTime;
    public long saveDateTime;
    public long lastGameEventChestSpawnTime = -1;
    public int gameEventChestsCount;
    public int globalOffersSlotsCount = -1;
    public int friendsOffersSlotsCount = -1;
    public long lastPromotionOfferAdd = -1;
    public long lastStandardOfferAdd = -1;
    public string? notificationData;
    public int KidsToSpawn;
    public long timedOfferEndDate;
    public long timedOfferPurchaseDate;
    public string? HospitalName;
    public int Level = 1;
    public int Experience;
    public int CoinAmount;
    public int DiamondAmount;
    public int PositiveEnergyAmount;
    public int ActionsCounterForExtraGiftStorage;
    public int ActionsCounterForExtraGiftTank;
    public int AchievementsDone;
    public int ReceptionLevel;
    public bool ReceptionIsBusy;
    public int PlaygroundLevel;
    public int TutorialStep;
    public bool IsArrowAnimationNeededForWhiteElixir;
    public string? TutorialStepTag;
    public List<string>? ClinicObjectsData;
    public bool ShowEmergencyIndicator;
    public bool ShowSignIndicator;
    public bool ShowPaintBadgeClinic;
    public bool ShowPaintBadgeLab;
    public List<string>? LaboratoryObjectsData;
    public List<string>? PatioObjectsData;
    [DynamoDBProperty("UnlockedLaboratory")]
    public List<int> UnlockedLaboratoryAreas = [];
    public List<string>? LastHelpers;
    [DynamoDBProperty("UnlockedClinic")]
    public List<int> UnlockedClinicAreas = [];
    public List<string> Elixirs = [];
    public List<string>? Plantation;
    public string? HospitalCustomizations;
    public string? MedicinePermutations;
    public string? LastMedicineRndPool;
    public List<string> PendingPharmacyAddOrderTransactions = [];
    public List<string> PendingPharmacyBuyOrderTransactions = [];
    public List<string> dailyRewardSave = [];
    public List<string> PendingPharmacyDeleteOrderTransactions = [];
    public string PendingPharmacyClaimedOrderTransactions = "";
    public List<string>? NotificationSettings;
    public string? StoredItems;
    public float PharmacyTime;
    public float PharmacyPageRefreshTime;
    public long PharmacyLastRefreshBoardTime;
    public List<string>? PharmacyOffers;
    public List<string>? WiseOffers;
    public long LastRefreshWiseOffers;
    public string? VipHouse;
    public string? PlayHouse;
    public string? BubbleBoy;
    public List<int>? BedsToUnlock;
    public int PatientsHealedEver;
    public int LastSpawnedPatientLevel;
    public int lastRandomizedCureCounter;
    public int IAPPurchasesCount;
    public int IAPValentineCount;
    public int IAPEasterCount;
    public int IAPLabourDayCount;
    public int IAPCancerDayCount;
    public int PharmacySlots = 1;
    public bool IAPBoughtLately;
    public bool DiamondUsedLately;
    public List<string>? Following;
    public List<string>? Achievements;
    public string? Booster;
    public string? Cases;
    public string? VIPSystem;
    public bool NoMoreRemindFBConnection;
    public bool FBConnectionRewardEnabled;
    public bool FBRewardConnectionClaimed;
    public bool HomePharmacyVisited;
    public bool EverLoggedInFB;
    public string? NonLinearCompletion;
    public List<string>? OtherPatients;
    public List<string>? EpidemyData;

    /// <summary>
    /// Boxes that were waiting for a friend's help when their outbreak ended. The player still gets the reward if a friend has packed them.
    /// </summary>
    public List<string> OwedPackages = [];

    /// <summary>Boxes that the player has packed for others. Each one is removed once the cloud tables have answered.</summary>
    public List<string> SentPackages = [];

    /// <summary>Other players' garden patches that the player has helped to restore. Each one is removed once the tables have answered.</summary>
    public List<string> SentGardenHelp = [];
    public List<string>? MaternityWardData;
    public bool StarterPackUsed;
    public float GameplayTimer;
    public string? Treasure;
    public string? DailyQuest;
    public string? DailyDeal;
    public string? LevelGoals;
    public string? GlobalEvent;
    public string? TreatmentHelp;
    public string? AdvancedPatientCounter;
    public string? AdvancedCuresCounter;
    public int ElixirStoreToUpgrade;
    public int ElixirTankToUpgrade;
    public string? BadgesToShow;
    public string? CommunityRewards;
    public int CoinAmountFromIAP;
    public int DiamondAmountFromIAP;
    public string? LastSuccessfulPurchase;
    public string? CampaignConfigs;
    public List<long>? GiftsCooldownTimers;
    public List<string>? SendedGifts;
    public long LastBuyOrLastRefreshWithSomeGiftsTime = -1;
    public List<string> PaidGifts = [];
    public List<string> PaidCompensations = [];
    public List<string> Receipts = [];

    /// <summary>Increases with each save, except in older versions of the program. See <see cref="RowStamp"/>.</summary>
    public long SaveNumber;
    public string? SavedBy;

    /// <summary>
    /// The earlier saves from which this record continues, one for each recent run of the program, as returned by
    /// <see cref="RowStamp.FormatHistory"/>.
    /// </summary>
    public string? BuiltOn;
    public int AdsWatched;
    public int HelpsCounter;
    public bool AddAdsReward;
    public string? AdType;
    public bool HasSomeFriends;
    public bool HasSomeFollowers;
    public bool HasSomeFollowings;
    public List<string>? AddRequestInTreatmentRoomTransactions;
    public List<string>? RemoveRequestInTreatmentRoomTransaction;
    public List<string>? AddDonationInTreatmentRoomTransactions;
    public bool wasTreatmentHelpRequested;
    public string? LootBoxTransaction;
    public bool AddLootBoxReward;
    public bool HasAnyTreatmentRoomHelpRequests;
    public List<string>? RandomFriendsIds;
    public int RandomFriendsTimestamp;
    public string? PersonalFriendCode;
    public string? ReputationAmounts;
    public bool EverOpenedCrossPromotionPopup;
    public bool CrossPromotionCompleted;
    public string MaternityTutorialStepTag = "maternity_welcome";
    public bool MaternityIsFirstLoopCompleted;
    [DynamoDBProperty("UnlockedMaternityWard")]
    public List<int>? UnlockedMaternityWardClinicAreas;
    public List<string>? MaternityClinicObjectsData;
    public List<string>? MaternityPatioObjectsData;
    public string? MaternityPatientCounter;
    public string? MaternityCustomization;
    public List<string> MaternityPatients = [];
    public bool ShowPaintBadgeMaternityClinic;
    public int MaternityExperience;
    public int MaternityLevel = 1;
    public long MaternitySaveDateTime;
    public string? SampleVariable;
    public string? NurseRoom;
    public string? BadgesToShowMaternity;

    /// <summary>
    /// Returns the time at which an old record was saved, or the current time if it can't be read. New records only have
    /// <see cref="saveDateTime"/>.
    /// </summary>
    public DateTime GetSaveTime() =>
        DateTime.TryParse(saveTime, System.Globalization.CultureInfo.InvariantCulture, out var time) ? time : Core.ServerTime.time.GetServerTime();
}
