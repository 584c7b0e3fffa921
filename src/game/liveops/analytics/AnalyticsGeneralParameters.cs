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
        var made = new AnalyticsGeneralParameters();
        made.Load();
        return made;
    });

    static AnalyticsGeneralParameters Now => current.Value;

    readonly Dictionary<string, int> numbers = [];
    readonly Dictionary<string, string> texts = [];
    bool isFacebookConnected;

    public static int softCurrency { get => Now.numbers["softCurrency"]; set => Now.numbers["softCurrency"] = value; }
    public static int hardCurrency { get => Now.numbers["hardCurrency"]; set => Now.numbers["hardCurrency"] = value; }
    public static int positiveEnergy { get => Now.numbers["positiveEnergy"]; set => Now.numbers["positiveEnergy"] = value; }
    public static int userLevel { get => Now.numbers["userLevel"]; set => Now.numbers["userLevel"] = value; }
    public static int userXP { get => Now.numbers["userXP"]; set => Now.numbers["userXP"] = value; }
    public static int maternityUserLevel { get => Now.numbers["maternityUserLevel"]; set => Now.numbers["maternityUserLevel"] = value; }
    public static int maternityUserXP { get => Now.numbers["maternityUserXP"]; set => Now.numbers["maternityUserXP"] = value; }

    /// <summary>In seconds since 1970, UTC.</summary>
    public static int lastSaveDate { get => Now.numbers["lastSaveDate"]; set => Now.numbers["lastSaveDate"] = value; }

    public static string? hospitalName { get => Now.texts["hospitalName"]; set => SetText("hospitalName", value); }
    public static string? cognitoId { get => Now.texts["cognitoId"]; set => SetText("cognitoId", value); }
    public static string? gamecenterId { get => Now.texts["gamecenterId"]; set => SetText("gamecenterId", value); }
    public static string? supportCode { get => Now.texts["supportCode"]; set => SetText("supportCode", value); }
    public static string? facebookId { get => Now.texts["facebookId"]; set => SetText("facebookId", value); }
    public static string? facebookEmail { get => Now.texts["facebookEmail"]; set => SetText("facebookEmail", value); }
    public static bool facebookConnected { get => Now.isFacebookConnected; set => Now.isFacebookConnected = value; }

    static void SetText(string key, string? value) => Now.texts[key] = string.IsNullOrEmpty(value) ? NotSet : value;

    public static string GetSceneName() => Engine.Current.Scenes.CurrentName;

    public static EventParameters GetGeneralParams()
    {
        var now = Now;
        var parameters = new EventParameters();
        foreach (var key in (string[])["softCurrency", "hardCurrency", "positiveEnergy", "userLevel", "userXP", "maternityUserLevel", "maternityUserXP"])
            parameters[key] = now.numbers[key];
        foreach (var key in (string[])["hospitalName", "cognitoId", "gamecenterId", "supportCode"])
            parameters[key] = now.texts[key];
        parameters["facebookConnected"] = now.isFacebookConnected;
        parameters["facebookId"] = now.texts["facebookId"];
        parameters["facebookEmail"] = now.texts["facebookEmail"];
        parameters["clientVersion"] = Device.GameVersion;
        parameters["lastSaveDate"] = now.numbers["lastSaveDate"];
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
            numbers[key] = Preferences.GetInt(key, -1);
        isFacebookConnected = Preferences.GetInt("facebookConnected") == 1;
        foreach (var key in (string[])["hospitalName", "cognitoId", "gamecenterId", "supportCode", "facebookId", "facebookEmail"])
            texts[key] = Preferences.GetString(key) is { Length: > 0 } text ? text : NotSet;
    }

    public static void SaveGeneralParameters()
    {
        foreach (var (key, number) in Now.numbers) Preferences.SetInt(key, number);
        foreach (var (key, text) in Now.texts) Preferences.SetString(key, text);
        Preferences.SetInt("facebookConnected", facebookConnected ? 1 : 0);
        Preferences.Flush();
    }
}
