using System.Numerics;

namespace Wendmoor.Core;

/// <summary>What the player's states in the hospital and in the maternity ward have in common, such as levels, currencies and medicines.</summary>
public interface IGameState
{
    // Levels
    int GetHospitalLevel();
    int GetMaternityLevel();
    int GetLevelSceneDependent();
    int GetExperienceAmount();
    int GetExpForLevel(int level);
    bool CheckIfLevelUP();
    void LevelUp();
    void GiveLevelUpGifts(Func<Gift, Vector2?>? getPosition = null, int upToLevel = int.MaxValue);
    void RefreshXPBar();
    void CheckExpDependantTutorial(BaseNotificationEventArgs? eventArgs);

    // Currencies
    int GetCoinAmount();
    int GetDiamondAmount();
    int GetPositiveEnergyAmount();
    int PositiveEnergyAmount { get; set; }
    int CoinAmountFromIAP { get; set; }
    int DiamondAmountFromIAP { get; set; }
    int GetCurrencyAmount(ResourceType type);
    void SetCoinAmount(int amount);
    void SetDiamondAmount(int amount);
    void AddCoins(int amount, EconomySource source, bool updateCounter = true, string? buildingTag = null);
    void RemoveCoins(int amount, EconomySource source, bool updateCounter = true, string? buildingTag = null);
    void AddDiamonds(int amount, EconomySource source, bool updateCounter = true, bool fromIAP = false, string? buildingTag = null);
    void RemoveDiamonds(int amount, EconomySource source, string? buildingTag = null);
    void AddPositiveEnergy(int amount, EconomySource source, string? buildingTag = null);
    void RemovePositiveEnergy(int amount, EconomySource source, string? buildingTag = null);
    void AddResource(ResourceType type, int amount, EconomySource source, bool updateCounter, string? buildingTag = null);
    void Give(Gift gift, EconomySource source, string? buildingTag = null, Action? onArrival = null);

    /// <summary>Adds experience for work done in the hospital, whichever scene the player is in.</summary>
    /// <param name="from">The position on the canvas from which the icon flies to the counter.</param>
    void AddHospitalExperience(int amount, EconomySource source, string? buildingTag = null, System.Numerics.Vector2? from = null);
    void UpdateCounter(ResourceType type, int amount);

    /// <summary>Returns how many plots of land have been bought for the clinic on the current map.</summary>
    int GetExpansionClinicAmount();

    // Medicines
    IElixirStorage? ElixirStore { get; set; }
    IElixirStorage? ElixirTank { get; set; }
    int AddResource(MedicineRef type, int amount, bool canExceedLimit, EconomySource source);
    int CanAddResource(MedicineRef type, int amount, bool canExceedLimit);
    bool GetCure(MedicineRef type, int amount, EconomySource source);
    int GetCureCount(MedicineRef type);
    int GetTankSorageLeftCapacity();

    /// <summary>Adds objects to those that the player owns but hasn't placed.</summary>
    void AddToObjectStored(ShopRoomInfo info, int amount);

    // Purchases and advertising
    string? LootBoxTransaction { get; set; }
    bool AddLootBoxReward { get; set; }
    bool EverOpenedCrossPromotionPopup { get; set; }
    bool CrossPromotionCompleted { get; set; }
    bool IsStarterPackUsed();
    void SetStarterPackUsed(bool isUsed);
    long GetTimedOfferEndDate();
    void SetTimedOfferEndDate(long date);
    long GetTimedOfferPurchaseDate();
    void SetTimedOfferPurchaseDate(long date);
    bool IsAdRewardActive();
    void SetIsAdRewardActive(bool isActive);
    string? GetAdType();
    void SetAdType(string? type);
    void IncrementAdsWatched();
    int GetIAPPurchasesCount();
    void IncrementIAPPurchasesCount();
    int GetIAPValentineCount();
    void IncrementIAPValentineCount();
    int GetIAPEasterCount();
    void IncrementIAPEasterCount();
    int GetIAPLabourDayCount();
    void IncrementIAPLabourDayCount();
    int GetIAPCancerDayCount();
    void IncrementIAPCancerDayCount();
    string? GetLastSuccessfulPurchase();
    void SetLastSuccessfulPurchase(string? purchase);
    void SetIAPBoughtLately(bool wasBought);

    // Friends and promotion
    string? PersonalFriendCode { get; set; }
    List<string>? RandomFriendsIds { get; set; }
    int RandomFriendsTimestamp { get; set; }
    bool HasAnyFriends();
    void SetHasAnyFriends(bool has);
    bool HasAnyFollowers();
    void SetHasAnyFollowers(bool has);
    bool HasAnyFollowings();
    void SetHasAnyFollowings(bool has);
    bool IsNoMoreRemindFBConnection();
    void SetNoMoreRemindFBConnection(bool isSet);
    bool IsFBConnectionRewardEnabled();
    void SetFBConnectionRewardEnabled(bool isSet);
    bool IsFBRewardConnectionClaimed();
    void SetFBRewardConnectionClaimed(bool isSet);
    bool IsEverLoggedInFB();
    void SetEverLoggedInFB(bool isSet);
    bool IsHomePharmacyVisited();
    bool CheckCommunityRewardState(int ID);
    void SetCommunityRewardState(int ID, bool state);

    // The hospital and saving
    string? GetHospitalName();
    float GetGameplayTimer();
    bool IsMaternityFirstLoopCompleted { get; set; }
    BaseGameState.hospitalBoosters GetHospitalBoosterSystem();
    void SetSaveFilePrepared(bool isPrepared);
    void SaveData(Save save, bool isVisiting);
    void LoadData(Save save);
}
