using System.Globalization;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Backend;

/// <summary>
/// Keeps the hospital's save record and many small values on this device, and players' public saves in memory. The keys of most values contain
/// the hospital's save id, so each hospital has its own.
/// </summary>
public static partial class CacheManager
{
    const string TREATMENT_ROOM_HELPERS_TAG = "treatment_room_helpers";
    const string SOCIAL_NOTIFICATIONS_ON_TAG = "social_notifications_on";
    const string VITAMIN_REFILL_POPUP = "vitamin_refill_popup";
    const string IAP_TRANSACTIONS_TAG = "iap_transactions";
    const string RESET_LEVEL_TAG = "reset_lvl";

    static string? SaveID => CognitoEntry.SaveID;

    // Help and notifications --------------------------------------------------------------------------------------------

    /// <summary>Whether the helper has already been added to the list of recent helpers for this donation.</summary>
    public static bool WasHelped(string key) => IsSet(TREATMENT_ROOM_HELPERS_TAG + SaveID + key);
    public static void AddToHelpers(string key) => SetPreference(TREATMENT_ROOM_HELPERS_TAG + SaveID + key);

    public static bool IsSocialNotificationsOn() => Preferences.GetInt(SOCIAL_NOTIFICATIONS_ON_TAG + SaveID, defaultValue: 1) == 1;
    public static void SetSocialNotifications(bool on) => SetPreference(SOCIAL_NOTIFICATIONS_ON_TAG + SaveID, on ? 1 : 0);

    public static bool HasRefillVitaminPopupSeen(string vitamin) => IsSet(VITAMIN_REFILL_POPUP + SaveID + vitamin);
    public static void PlayerHasSeenRefillVitaminPopup(string vitamin) => Preferences.SetInt(VITAMIN_REFILL_POPUP + SaveID + vitamin, 1);

    // The installation and the save -------------------------------------------------------------------------------------

    public static string? GetFirstLaunchDate(string? userID = null) =>
        GetTextOrNull("first_launch_date" + (string.IsNullOrEmpty(userID) ? CognitoEntry.UserID : userID));

    /// <summary>Stores the current time as the time of the first launch, unless a time is already stored.</summary>
    public static void TryToSaveFirstLaunchDate(string userID)
    {
        if (GetFirstLaunchDate(userID) is null) SetPreference("first_launch_date" + userID, FormatDate(Engine.Current.Clock.Now.UtcDateTime));
    }

    /// <summary>Whether this device knows that the hospital has got beyond its first level. If so, a missing save must be an error.</summary>
    public static bool HasUserUpFirstLevel(string saveID) => IsSet(RESET_LEVEL_TAG + saveID);
    public static void SetUserHasUpFirstLevel(string saveID) => SetPreference(RESET_LEVEL_TAG + saveID);

    // Offers and purchases ----------------------------------------------------------------------------------------------

    /// <summary>Whether this device knows that the player has bought the offer made by <paramref name="sellerID"/>.</summary>
    public static bool IsOfferBought(string orderID, string sellerID) => IsSet(GetOfferKey(orderID, sellerID));
    public static void SetOfferBought(string orderID, string sellerID) => SetPreference(GetOfferKey(orderID, sellerID));

    static string GetOfferKey(string orderID, string sellerID) => (orderID + sellerID + SaveID).Trim();

    public static bool IsOffersMigrationComplete() => IsSet("offers_migration_complete" + SaveID);
    public static void SetOffersMigrationComplete() => SetPreference("offers_migration_complete" + SaveID);

    public static string? GetIAPTransactionData(string TransactionID) => GetTextOrNull(IAP_TRANSACTIONS_TAG + SaveID + TransactionID);
    public static void SaveIAPTransactionData(string TransactionID, string data) => SetPreference(IAP_TRANSACTIONS_TAG + SaveID + TransactionID, data);

    public static void RemoveIAPTransactionData(string TransactionID)
    {
        Preferences.Delete(IAP_TRANSACTIONS_TAG + SaveID + TransactionID);
        Preferences.Flush();
    }

    // Events ------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the player's contribution to the latest town event in which they took part; 0 once it has been reported to the analytics service.
    /// </summary>
    public static int GetLastGlobalEventContribution() => Preferences.GetInt("last_global_event_contribution" + SaveID);
    public static void SetLastGlobalEventContribution(int contrib) => SetPreference("last_global_event_contribution" + SaveID, contrib);

    public static string GetPrevGlobalEventId() => Preferences.GetString("global_event_prev_id" + SaveID);
    public static void SetPrevGlobalEventId(string globalEventId) => SetPreference("global_event_prev_id" + SaveID, globalEventId);

    /// <summary>Whether the player has already been shown what this event changes.</summary>
    public static bool IsEventDisplayed(string eventID, DateTime startTime) => IsSet(eventID + FormatDate(startTime));
    public static bool IsGameEventDisplayedCached(string eventID, DateTime startTime) => Preferences.Has(eventID + FormatDate(startTime));
    public static void SetEventDisplayed(string eventID, DateTime startTime, bool isDisplayed) =>
        SetPreference(eventID + FormatDate(startTime), isDisplayed ? 1 : 0);
    public static void ClearEventDisplayedPref(string eventID, DateTime startTime) => Preferences.Delete(eventID + FormatDate(startTime));

    // Configuration texts -----------------------------------------------------------------------------------------------

    public static string? GetConfigDataFromCache(string key) => GetTextOrNull(key);
    public static void SaveConfigDataInCache(string key, string data) => SetPreference(key, data);

    static bool IsSet(string key) => Preferences.GetInt(key) == 1;

    static string? GetTextOrNull(string key) => Preferences.GetString(key) is { Length: > 0 } text ? text : null;

    static string FormatDate(DateTime time) => time.ToString("G", CultureInfo.InvariantCulture);

    static void SetPreference(string key, int value = 1)
    {
        Preferences.SetInt(key, value);
        Preferences.Flush();
    }

    static void SetPreference(string key, string value)
    {
        Preferences.SetString(key, value);
        Preferences.Flush();
    }
}
