using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.LiveOps;

/// <summary>
/// Data about the player that is sent with events. Any code that changes one of these values must also update it here. The values are stored
/// between runs, so that events sent before the player has been loaded contain the last known ones.
/// </summary>
public sealed class AnalyticsGeneralParameters
{
    const string NotSet = "NotSet";

    static readonly PerRun<AnalyticsGeneralParameters> current = new(() =>
    {
        var created = new AnalyticsGeneralParameters();
        created.Load();
        return created;
    });

    static AnalyticsGeneralParameters Current => current.Value;

    readonly Dictionary<string, int> numbers = [];
    readonly Dictionary<string, string> texts = [];
    bool isFacebookConnected;

    public static int softCurrency { get => Current.numbers["softCurrency"]; set => Current.numbers["softCurrency"] = value; }
    public static int hardCurrency { get => Current.numbers["hardCurrency"]; set => Current.numbers["hardCurrency"] = value; }
    public static int positiveEnergy { get => Current.numbers["positiveEnergy"]; set => Current.numbers["positiveEnergy"] = value; }
    public static int userLevel { get => Current.numbers["userLevel"]; set => Current.numbers["userLevel"] = value; }
    public static int userXP { get => Current.numbers["userXP"]; set => Current.numbers["userXP"] = value; }
    public static int maternityUserLevel { get => Current.numbers["maternityUserLevel"]; set => Current.numbers["maternityUserLevel"] = value; }
    public static int maternityUserXP { get => Current.numbers["maternityUserXP"]; set => Current.numbers["maternityUserXP"] = value; }

    /// <summary>In seconds since 1970, UTC.</summary>
    public static int lastSaveDate { get => Current.numbers["lastSaveDate"]; set => Current.numbers["lastSaveDate"] = value; }

    public static string? hospitalName { get => Current.texts["hospitalName"]; set => SetText("hospitalName", value); }
    public static string? cognitoId { get => Current.texts["cognitoId"]; set => SetText("cognitoId", value); }
    public static string? gamecenterId { get => Current.texts["gamecenterId"]; set => SetText("gamecenterId", value); }
    public static string? supportCode { get => Current.texts["supportCode"]; set => SetText("supportCode", value); }
    public static string? facebookId { get => Current.texts["facebookId"]; set => SetText("facebookId", value); }
    public static string? facebookEmail { get => Current.texts["facebookEmail"]; set => SetText("facebookEmail", value); }
    public static bool facebookConnected { get => Current.isFacebookConnected; set => Current.isFacebookConnected = value; }

    static void SetText(string key, string? value) => Current.texts[key] = string.IsNullOrEmpty(value) ? NotSet : value;

    public static string GetSceneName() => Engine.Current.Scenes.CurrentName;

    public static EventParameters GetGeneralParams()
    {
        var current = Current;
        var parameters = new EventParameters();
        foreach (var key in (string[])["softCurrency", "hardCurrency", "positiveEnergy", "userLevel", "userXP", "maternityUserLevel", "maternityUserXP"])
            parameters[key] = current.numbers[key];
        foreach (var key in (string[])["hospitalName", "cognitoId", "gamecenterId", "supportCode"])
            parameters[key] = current.texts[key];
        parameters["facebookConnected"] = current.isFacebookConnected;
        parameters["facebookId"] = current.texts["facebookId"];
        parameters["facebookEmail"] = current.texts["facebookEmail"];
        parameters["clientVersion"] = Device.GameVersion;
        parameters["lastSaveDate"] = current.numbers["lastSaveDate"];
        parameters["ram"] = Device.MemoryMegabytes;
        parameters["sceneName"] = GetSceneName();
        parameters["platformEngine"] = Device.Platform;
        return parameters;
    }

    void Load()
    {
        foreach (var key in (string[])["softCurrency", "hardCurrency", "positiveEnergy", "userLevel", "userXP", "lastSaveDate"])
            numbers[key] = Preferences.GetInt(key);
        foreach (var key in (string[])["maternityUserLevel", "maternityUserXP"])
            numbers[key] = Preferences.GetInt(key, defaultValue: -1);
        isFacebookConnected = Preferences.GetInt("facebookConnected") == 1;
        foreach (var key in (string[])["hospitalName", "cognitoId", "gamecenterId", "supportCode", "facebookId", "facebookEmail"])
            texts[key] = Preferences.GetString(key) is { Length: > 0 } text ? text : NotSet;
    }

    public static void SaveGeneralParameters()
    {
        foreach (var (key, number) in Current.numbers) Preferences.SetInt(key, number);
        foreach (var (key, text) in Current.texts) Preferences.SetString(key, text);
        Preferences.SetInt("facebookConnected", facebookConnected ? 1 : 0);
        Preferences.Flush();
    }
}
