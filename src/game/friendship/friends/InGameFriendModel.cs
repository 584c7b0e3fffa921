using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Friendship;

/// <summary>
/// One player's relationship to another, who is a friend, has sent an invitation or has received one. The other player has a mirrored row, and
/// every change applies to both. Times are in seconds since 1970, UTC.
/// </summary>
[DynamoDBTable("Friends")]
public sealed class InGameFriendModel
{
    /// <summary>The number of seconds by which accepting an invitation extends the lifetime of its row. This is 19 years.</summary>
    public const double UNLIMITED_TIME = 599184000.0;

    public const string TimeIndex = "MeSaveID-InvitationTimestamp-index";

    /// <summary>The player to whom this row belongs.</summary>
    [DynamoDBHashKey, DynamoDBGlobalSecondaryIndexHashKey(TimeIndex)] public string MeSaveID = null!;
    [DynamoDBRangeKey] public string SaveID = null!;

    public bool Accepted;
    public string InvitingSaveID = null!;
    [DynamoDBGlobalSecondaryIndexRangeKey(TimeIndex)] public int InvitationTimestamp;

    /// <summary>The time after which the database may delete the row. If the players are friends, this time is too large for an int.</summary>
    public long RemovingTime;

    public static InGameFriendModel CreateInvite(string InvitedSaveID) => CreateInvite(CognitoEntry.SaveID!, InvitedSaveID, ServerTime.getTime());

    public static InGameFriendModel CreateInvite(string from, string to, double at) => new()
    {
        MeSaveID = from, SaveID = to, InvitingSaveID = from,
        InvitationTimestamp = (int)Math.Min(Math.Round(at), int.MaxValue), RemovingTime = Convert.ToInt64(at + BundleManager.GetSocialRequestTimeoutEPOCH()),
    };

    /// <summary>Returns the relationship as the other player sees it.</summary>
    public static InGameFriendModel CreateRevesedModel(InGameFriendModel model) => new()
    {
        MeSaveID = model.SaveID, SaveID = model.MeSaveID, Accepted = model.Accepted, InvitingSaveID = model.InvitingSaveID,
        InvitationTimestamp = model.InvitationTimestamp, RemovingTime = model.RemovingTime,
    };

    /// <summary>Returns a copy of this relationship in which the invitation has been accepted.</summary>
    public InGameFriendModel AsAccepted()
    {
        var accepted = (InGameFriendModel)MemberwiseClone();
        if (!Accepted) accepted.RemoveExpireTime();
        accepted.Accepted = true;
        return accepted;
    }

    /// <summary>Extends the lifetime of the row when the invitation has been accepted. Must be called only once for each row.</summary>
    public void RemoveExpireTime() => RemovingTime += (long)UNLIMITED_TIME;

    // What the row's owner may do -----------------------------------------------------------------------------------------

    public bool IsFriend() => Accepted;
    public bool CanIDelete() => Accepted;
    public bool AmIInviting() => MeSaveID == InvitingSaveID;
    public bool CanIRevoke() => !Accepted && AmIInviting();
    public bool CanIAccept() => !Accepted && !AmIInviting();
    public bool CanIReject() => CanIAccept();

    public string Pretty() => $"MeSaveID: {MeSaveID}, SaveID: {SaveID}, Accepted: {Accepted}, InvitingSaveID: {InvitingSaveID}";
}

/// <summary>Another player who is a friend, or may become one.</summary>
public sealed class InGameFriend(string SaveID) : BaseFollower(SaveID)
{
    /// <summary>The player's relationship to this person; null for somebody who is only suggested.</summary>
    public InGameFriendModel? InGameFriendData { get; set; }

    public override AvatarFrame GetFrame() => InGameFriendData is { Accepted: true } ? AvatarFrame.InGameFriend : AvatarFrame.Basic;
}
