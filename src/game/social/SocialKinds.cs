namespace Wendmoor.Social;

/// <summary>Where a visit to another hospital was started.</summary>
public enum VisitingEntryPoint
{
    Friends, Followers, Following, FriendsPopup, Car, Pharmacy, LastHelpers, GlobalEventTopContributors, GiftInbox,
    TreatmentHelpSummary, TreatmentSendPush, InGameFriendRequest,
}

/// <summary>What a friend's present may contain. If a booster is drawn, the present contains coins instead.</summary>
public enum GiftRewardType { Default, Coin, Diamond, Mixture, StorageUpgrader, Shovel, PositiveEnergy, Booster }
