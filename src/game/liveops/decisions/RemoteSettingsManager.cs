using System.Globalization;
using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Settings that are fetched while the game is loading. Links and the support address are empty if they aren't set or couldn't be fetched.
/// </summary>
public sealed class RemoteSettingsManager
{
    static readonly PerRun<RemoteSettingsManager> current = new(() => new());

    public static RemoteSettingsManager Instance => current.Value;

    public static string versionURL => GetText("BaseVersionCheckPath");

    public static string supportEmail => GetText("SupportEmail");
    public static string TermsOfServiceURL => GetText("TermsOfServiceURL");
    public static string PrivacyPolicyURL => GetText("PrivacyPolicyURL");
    public static string FacebookFanpageURL => GetText("FacebookFanpageURL");
    public static string InstagramURL => GetText("InstagramURL");
    public static string YouTubeURL => GetText("YouTubeURL");

    IReadOnlyDictionary<string, string> texts = new Dictionary<string, string>();

    /// <summary>The maximum time in seconds for which <see cref="Init"/> waits. Settings that arrive later are still used.</summary>
    public float TimeOut { get; private set; } = 2;

    public bool IsReady { get; private set; }

    static string GetText(string key) => Instance.texts.GetValueOrDefault(key, "");

    /// <summary>Fetches the settings, and waits for them for at most <see cref="TimeOut"/> seconds.</summary>
    public IEnumerator<float> Init()
    {
        IsReady = false;
        Fetch();
        var clock = Engine.Current.Clock;
        for (var start = clock.RealTime; !IsReady && clock.RealTime - start < TimeOut;) yield return Routines.NextFrame;
    }

    async void Fetch()
    {
        try { ApplyRemoteSettings(await OutsideServices.Current.Settings.Send(settings => settings.Fetch())); }
        catch (Exception exception)
        {
            Log.Info("The remote settings could not be fetched; the defaults are used. " + exception.Message);
            IsReady = true;
        }
    }

    void ApplyRemoteSettings(RemoteSettingsResponse configResponse)
    {
        Log.Info(configResponse.Origin switch
        {
            SettingsOrigin.Remote => "New settings loaded this session; update values accordingly.",
            SettingsOrigin.Cached => "No settings loaded this session; using cached values from a previous session.",
            _ => "No settings loaded this session; using default values.",
        });
        if (configResponse.Origin is SettingsOrigin.Remote)
        {
            texts = configResponse.Texts;
            TimeOut = float.TryParse(GetText("RemoteConfigConnectionTimeOut"), CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        }
        IsReady = true;
    }
}
