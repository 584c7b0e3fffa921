namespace Wendmoor.LiveOps;

public sealed partial class AnalyticsController
{
    public const string TARGET_PLAYER_ID = "targetPlayerId";
    public const string SOCIAL_INCOMING_INVITES = "incomingInvites";
    public const string SOCIAL_OUTGOING_INVITES = "outgoingInvites";
    public const string SOCIAL_FRIENDS_AMOUNT = "friendsAmount";
    public const string SOCIAL_FRIEND_SOURCE = "friendSource";
    public const string EVENT_FRIEND_INVITE_SENT = "friendInviteSent";
    public const string EVENT_FRIEND_INVITE_CANCELLED = "friendInviteCancelled";
    public const string EVENT_FRIEND_INVITE_REJECTED = "friendInviteRejected";
    public const string EVENT_FRIEND_REMOVED = "friendRemoved";
    public const string EVENT_SOCIAL_FRIEND_ADDED = "friendAdded";
    public const string EVENT_SOCIAL_LIKE = "socialLike";

    /// <summary>
    /// Returns how many friend requests the player has received and sent, and how many friends the player has. Answered requests don't count.
    /// </summary>
    public Func<(int Incoming, int Outgoing, int Friends)> FriendCounts { private get; set; } = static () => default;

    EventParameters CreateSocialDictionary(string targetPlayerId)
    {
        var (incoming, outgoing, friends) = FriendCounts();
        return new()
        {
            [TARGET_PLAYER_ID] = targetPlayerId,
            [SOCIAL_INCOMING_INVITES] = incoming,
            [SOCIAL_OUTGOING_INVITES] = outgoing,
            [SOCIAL_FRIENDS_AMOUNT] = friends,
        };
    }

    public void ReportSocialInviteSent(string targetPlayerId) => ReportEvent(EVENT_FRIEND_INVITE_SENT, CreateSocialDictionary(targetPlayerId));
    public void ReportSocialInviteCancelled(string targetPlayerId) => ReportEvent(EVENT_FRIEND_INVITE_CANCELLED, CreateSocialDictionary(targetPlayerId));
    public void ReportSocialInviteReject(string targetPlayerId) => ReportEvent(EVENT_FRIEND_INVITE_REJECTED, CreateSocialDictionary(targetPlayerId));
    public void ReportSocialInviteRemove(string targetPlayerId) => ReportEvent(EVENT_FRIEND_REMOVED, CreateSocialDictionary(targetPlayerId));
    public void ReportSocialLike(string targetPlayerId) => ReportEvent(EVENT_SOCIAL_LIKE, CreateSocialDictionary(targetPlayerId));

    public void RerportSocialFriendAdd(string targetPlayerId, friendSource source)
    {
        var parameters = CreateSocialDictionary(targetPlayerId);
        parameters[SOCIAL_FRIEND_SOURCE] = source.ToString();
        ReportEvent(EVENT_SOCIAL_FRIEND_ADDED, parameters);
    }

    public void ReportSocialVisit(VisitingEntryPoint entryPoint, string targetPlayerId) =>
        ReportEvent("socialvisit", new() { ["entryPoint"] = entryPoint.ToString(), [TARGET_PLAYER_ID] = targetPlayerId });

    /// <param name="targetPlayerId">The player who was helped, or null for a request for help.</param>
    public void ReportSocialHelp(SocialHelpAction actionType, string? targetPlayerId = null)
    {
        var parameters = new EventParameters { ["actionType"] = actionType.ToString() };
        if (actionType is SocialHelpAction.GiveHelpPlantation or SocialHelpAction.GiveHelpEpidemy) parameters[TARGET_PLAYER_ID] = targetPlayerId;
        ReportEvent("socialhelp", parameters);
    }

    public void ReportSocialConnect(SocialServiceAction actionType, SocialEntryPoint entryPoint, SocialServiceType serviceType) =>
        ReportEvent("socialconnect", new()
        {
            ["actionType"] = actionType.ToString(),
            ["entryPoint"] = entryPoint.ToString(),
            ["serviceType"] = serviceType.ToString(),
        });

    public void ReportGiftSent() => ReportEvent("eventGiftSent");

    /// <param name="mixture">Only used if the gift is a medicine.</param>
    public void ReportGiftRecieved(GiftRewardType giftType, int itemAmount, MedicineRef? mixture = null)
    {
        var parameters = new EventParameters { ["giftType"] = giftType, ["itemAmount"] = itemAmount };
        if (giftType is GiftRewardType.Mixture) parameters["mixtureType"] = mixture;
        ReportEvent("eventGiftReceived", parameters);
    }
}
