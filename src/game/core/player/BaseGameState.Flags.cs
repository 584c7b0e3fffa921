namespace Wendmoor.Core;

// Values that features store together with the player's state.
public abstract partial class BaseGameState
{
    readonly bool[] communityRewards = [true, true, true, true];

    // Purchases and advertising
    public int AdsWatched { get; set; }
    public int IAPPurchasesCount { get; set => field = Math.Max(0, value); }
    public int IAPValentineCount { get; set => field = Math.Max(0, value); }
    public int IAPEasterCount { get; set => field = Math.Max(0, value); }
    public int IAPLabourDayCount { get; set => field = Math.Max(0, value); }
    public int IAPCancerDayCount { get; set => field = Math.Max(0, value); }
    public bool AddAdsReward { get; set; }
    public string? AdType { get; set; }
    public string? LastSuccessfulPurchase { get; set; }
    public bool IAPBoughtLately { get; set; }
    public bool DiamondUsedLately { get; set; }
    public bool StarterPackUsed { get; set; }
    public string? LootBoxTransaction { get; set; }
    public bool AddLootBoxReward { get; set; }
    public long timedOfferEndDate { get; set; }
    public long timedOfferPurchaseDate { get; set; }

    public virtual void IncrementAdsWatched()
    {
        if (++AdsWatched % TenjinController.ReportInterval == 0) TenjinController.ReportAdsWatched(AdsWatched);
    }
    public void IncrementIAPPurchasesCount() => IAPPurchasesCount++;
    public void IncrementIAPValentineCount() => IAPValentineCount++;
    public void IncrementIAPEasterCount() => IAPEasterCount++;
    public void IncrementIAPLabourDayCount() => IAPLabourDayCount++;
    public void IncrementIAPCancerDayCount() => IAPCancerDayCount++;
    public int GetIAPPurchasesCount() => IAPPurchasesCount;
    public int GetIAPValentineCount() => IAPValentineCount;
    public int GetIAPEasterCount() => IAPEasterCount;
    public int GetIAPLabourDayCount() => IAPLabourDayCount;
    public int GetIAPCancerDayCount() => IAPCancerDayCount;
    public string? GetLastSuccessfulPurchase() => LastSuccessfulPurchase;
    public void SetLastSuccessfulPurchase(string? purchase) => LastSuccessfulPurchase = purchase;
    public void SetIAPBoughtLately(bool wasBought) => IAPBoughtLately = wasBought;
    public bool IsStarterPackUsed() => StarterPackUsed;
    public void SetStarterPackUsed(bool isUsed) => StarterPackUsed = isUsed;
    public bool IsAdRewardActive() => AddAdsReward;
    public void SetIsAdRewardActive(bool isActive) => AddAdsReward = isActive;
    public string? GetAdType() => AdType;
    public void SetAdType(string? type) => AdType = type;
    public long GetTimedOfferEndDate() => timedOfferEndDate;
    public void SetTimedOfferEndDate(long date) => timedOfferEndDate = date;
    public long GetTimedOfferPurchaseDate() => timedOfferPurchaseDate;
    public void SetTimedOfferPurchaseDate(long date) => timedOfferPurchaseDate = date;

    // Friends and promotion
    public string? PersonalFriendCode { get; set; }
    public List<string>? RandomFriendsIds { get; set; }
    public int RandomFriendsTimestamp { get; set; }
    public bool HasSomeFriends { get; set; }
    public bool HasSomeFollowers { get; set; }
    public bool HasSomeFollowings { get; set; }
    public bool NoMoreRemindFBConnection { get; set; }
    public bool FBConnectionRewardEnabled { get; set; }
    public bool FBRewardConnectionClaimed { get; set; }
    public bool EverLoggedInFB { get; set; }
    public bool HomePharmacyVisited { get; set; }
    public bool EverOpenedCrossPromotionPopup { get; set; }
    public bool CrossPromotionCompleted { get; set; }

    public bool HasAnyFriends() => HasSomeFriends;
    public void SetHasAnyFriends(bool has) => HasSomeFriends = has;
    public bool HasAnyFollowers() => HasSomeFollowers;
    public void SetHasAnyFollowers(bool has) => HasSomeFollowers = has;
    public bool HasAnyFollowings() => HasSomeFollowings;
    public void SetHasAnyFollowings(bool has) => HasSomeFollowings = has;
    public bool IsNoMoreRemindFBConnection() => NoMoreRemindFBConnection;
    public void SetNoMoreRemindFBConnection(bool isSet) => NoMoreRemindFBConnection = isSet;
    public bool IsFBConnectionRewardEnabled() => FBConnectionRewardEnabled;
    public void SetFBConnectionRewardEnabled(bool isSet) => FBConnectionRewardEnabled = isSet;
    public bool IsFBRewardConnectionClaimed() => FBRewardConnectionClaimed;
    public void SetFBRewardConnectionClaimed(bool isSet) => FBRewardConnectionClaimed = isSet;
    public bool IsEverLoggedInFB() => EverLoggedInFB;
    public void SetEverLoggedInFB(bool isSet) => EverLoggedInFB = isSet;
    public bool IsHomePharmacyVisited() => HomePharmacyVisited;

    /// <summary>Returns whether the player can still claim the reward for visiting this community page.</summary>
    public bool CheckCommunityRewardState(int ID) => communityRewards[ID];

    public void SetCommunityRewardState(int ID, bool state) => communityRewards[ID] = state;

    // Badges
    /// <summary>Items that may have a badge in the build drawer until the player has looked at them.</summary>
    public List<Rotations>? BadgedMachines { get; set; }

    public void RemoveBadge(Rotations rotations) => BadgedMachines?.Remove(rotations);

    /// <summary>
    /// While the hospital is open, these are the badges in the maternity ward's build drawer, and vice versa. They are only kept so that saving
    /// doesn't lose them.
    /// </summary>
    public string? OtherMapBadgesToShow { get; set; }
}
