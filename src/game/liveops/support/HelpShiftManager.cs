using System.Globalization;
using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Opens the help for players who have a question, and prepares messages to the support team with the facts that the team will need. Only the
/// player can send such a message.
/// </summary>
public static class HelpShiftManager
{
    const string None = "NULL";

    /// <summary>Opens the popup with frequently asked questions.</summary>
    public static void ShowFAQs() => UIController.Current?.ButtonHelp?.Invoke();

    public static bool HasSupportAddress => RemoteSettingsManager.supportEmail.Contains('@');

    /// <summary>Opens a new message to the support team in the player's own mail program. The player can see everything that it contains.</summary>
    /// <returns>False if the support team has no email address, or if no program could be started.</returns>
    public static bool ShowConversation(string? error = null) => HasSupportAddress && Links.Open(
        $"mailto:{Uri.EscapeDataString(RemoteSettingsManager.supportEmail)}?subject={Uri.EscapeDataString($"Wendmoor {AnalyticsGeneralParameters.supportCode}")}&body={Uri.EscapeDataString("\n\n" + GetSupportDetails(error))}");

    /// <summary>Returns facts for the support team, one on each line.</summary>
    public static string GetSupportDetails(string? error = null) => string.Join('\n', GetMetadata(error).Select(static fact => $"{fact.Key}: {fact.Value}"));

    /// <summary>Returns facts for the support team, by name.</summary>
    /// <param name="error">The error message that the player was shown.</param>
    public static OrderedDictionary<string, object> GetMetadata(string? error = null)
    {
        var player = Game.Instance.gameState();
        var account = AccountManager.Instance.UserModel;
        var purchases = player.GetIAPEasterCount() + player.GetIAPValentineCount() + player.GetIAPPurchasesCount();
        var facts = new OrderedDictionary<string, object>
        {
            ["User Cognito"] = GetTextOrNone(CognitoEntry.GetHash(CognitoEntry.UserID)),
            ["Save ID"] = GetTextOrNone(CognitoEntry.GetHash(CognitoEntry.SaveID)),
            ["Application version"] = Device.GameVersion,
            ["Level"] = ToText(player.GetHospitalLevel()),
            ["Coin Count"] = ToText(player.GetCoinAmount()),
            ["Hearts Count"] = ToText(player.GetDiamondAmount()),
            ["Positive Energy Count"] = ToText(player.PositiveEnergyAmount),
            ["Facebook ID"] = GetTextOrNone(account?.FacebookID),
            ["GameCenter ID"] = GetTextOrNone(account?.GameCenterID),
            ["SupportCode"] = GetTextOrNone(AnalyticsGeneralParameters.supportCode),
            ["IAPs Count"] = purchases,
            ["Coins from IAP"] = player.CoinAmountFromIAP,
            ["Hearts from IAP"] = player.DiamondAmountFromIAP,
            ["Last Successful Purchase"] = GetTextOrNone(player.GetLastSuccessfulPurchase()),
            ["FirstSession"] = GetTextOrNone(CacheManager.GetFirstLaunchDate()),
            ["MemorySize"] = Device.MemoryMegabytes,
        };
        if (GetSpenderTag(purchases) is { } tag) facts["IAPs"] = tag;
        if (error is not null) facts["ClientError"] = error;
        return facts;
    }

    static string ToText(int amount) => amount.ToString(CultureInfo.InvariantCulture);
    static string GetTextOrNone(string? text) => string.IsNullOrEmpty(text) ? None : text;

    public static string? GetSpenderTag(int IAPsCount) =>
        IAPsCount switch { <= 0 => null, <= 2 => "SPENDER", <= 6 => "FREQUENT SPENDER", _ => "SUPER SPENDER" };
}
