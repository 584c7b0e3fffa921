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
        new("Promotion", "PromotionID", "UUID", 'S', "PromotionID-UUID-index", "UUID", 'S'),
        new("Friends", "MeSaveID", "SaveID", 'S', "MeSaveID-InvitationTimestamp-index", "InvitationTimestamp"),
        new("FollowingList2", "MeSaveID", "SaveID"),
        new("FollowersList2", "MeSaveID", "SaveID"),
        new("FriendCodes", "code"),
        new("Gift", "TargetSaveID", "ID"),
        new("RecompensationGifts", "UserID", "TransactionID"),
        new("HelpRequest", "UserID", "PlaceID"),
        new("PackageHelpRequest", "UserID", "BoxID"),
        new("TreatmentHelpPackage1", "SaveID", "PatientID", 'N'),
        new("TreatmentHelpCure1", "SaveID", "ID", 'N'),
        new("Reputation", "CategoryID", "SaveID", 'S', "CategoryID-Amount-index", "Amount"),
        new("Contributor", "EventID", "SaveID", 'S', "EventID-amount-index", "amount"),
    ];
}
