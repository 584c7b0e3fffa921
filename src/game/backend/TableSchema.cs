using Wendmoor.Platform.Storage;

namespace Wendmoor.Backend;

/// <summary>All tables of the back end, with their keys and indexes. An index has the same hash key as its table.</summary>
public static class TableSchema
{
    public static readonly IReadOnlyList<TableInfo> All =
    [
        new("Users", "ID"),
        new("Providers", "ProviderID"),
        new("Saves", "ID"),
        new("PublicSaves", "SaveID"),
        new("Configs", "Key"),
        new("Analitics", "CognitoID"),
        new("PharmacyOrdersStandard", "UserID", "ID"),
        new("PharmacyOrdersAdvertised", "UserID", "ID"),
        new("Promotion", "PromotionID", "UUID", IndexName: "PromotionID-UUID-index", IndexRangeKey: "UUID", IndexRangeKeyType: 'S'),
        new("Friends", "MeSaveID", "SaveID", IndexName: "MeSaveID-InvitationTimestamp-index", IndexRangeKey: "InvitationTimestamp"),
        new("FollowingList2", "MeSaveID", "SaveID"),
        new("FollowersList2", "MeSaveID", "SaveID"),
        new("FriendCodes", "code"),
        new("Gift", "TargetSaveID", "ID"),
        new("RecompensationGifts", "UserID", "TransactionID"),
        new("HelpRequest", "UserID", "PlaceID"),
        new("PackageHelpRequest", "UserID", "BoxID"),
        new("TreatmentHelpPackage1", "SaveID", "PatientID", RangeKeyType: 'N'),
        new("TreatmentHelpCure1", "SaveID", "ID", RangeKeyType: 'N'),
        new("Reputation", "CategoryID", "SaveID", IndexName: "CategoryID-Amount-index", IndexRangeKey: "Amount"),
        new("Contributor", "EventID", "SaveID", IndexName: "EventID-amount-index", IndexRangeKey: "amount"),
    ];
}
