namespace Wendmoor.Social;

/// <summary>The place in the game from which a visit to another hospital was started.</summary>
public enum VisitingEntryPoint
{
    Friends, Followers, Following, FriendsPopup, Car, Pharmacy, LastHelpers, GlobalEventTopContributors, GiftInbox,
    TreatmentHelpSummary, TreatmentSendPush, InGameFriendRequest,
}

/// <summary>The kinds of presents from friends. One is chosen at random. If it is <c>Default</c> or <c>Booster</c>, the present contains coins.</summary>
public enum GiftRewardType { Default, Coin, Diamond, Mixture, StorageUpgrader, Shovel, PositiveEnergy, Booster }
