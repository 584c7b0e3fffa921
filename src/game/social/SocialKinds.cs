namespace Wendmoor.Social;

/// <summary>Where a visit to another hospital was started.</summary>
public enum VisitingEntryPoint
{
    Friends, Followers, Following, FriendsPopup, Car, Pharmacy, LastHelpers, GlobalEventTopContributors, GiftInbox,
    TreatmentHelpSummary, TreatmentSendPush, InGameFriendRequest,
}

/// <summary>What a gift or a loot box may hold.</summary>
public enum GiftRewardType { Default, Coin, Diamond, Mixture, StorageUpgrader, Shovel, PositiveEnergy, Booster }
