using System.Globalization;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.LiveOps;

/// <summary>Records in the cloud that the game has been loaded.</summary>
public sealed class AnalyticsManager
{
    /// <summary>The kinds of reports. The cloud stores them as numbers, so their order must not change.</summary>
    public enum Type { BEFORE_MAIN_SCENE_LOADED, ON_MAIN_SCENE_LOADED, ON_LAUNCH, REPORT_ON_LOADING_SCENE, REPORT_ON_MAIN_SCENE, TIME }

    const string FirstLaunch = "FirstLaunch";

    static readonly PerRun<AnalyticsManager> current = new(() => new());

    public static AnalyticsManager Instance => current.Value;

    /// <summary>The installation's row in the cloud; null until it has been loaded. Nothing is sent before that.</summary>
    public AnalyticsModel? Data { get; private set; }

    public async void LoadAnalyticsData()
    {
        if (CognitoEntry.UserID is not { } identity) return;
        try { Data = await AnalyticsConnector.LoadAsync(identity) ?? new AnalyticsModel(); }
        catch (Exception exception) { Log.Warning("The installation's row could not be loaded: " + exception.Message); }
    }

    public static bool IsFirstLaunch() => Preferences.GetInt(FirstLaunch) == 0;

    public static void SetFirstLaunched() => Preferences.SetInt(FirstLaunch, 1);

    /// <summary>Called when loading has finished.</summary>
    public void OnLaunched()
    {
        Send(Type.ON_LAUNCH);
        SetFirstLaunched();
    }

    public async void Send(Type type, float assetBundleProgressStatus = 0, bool assetBundleDownloading = false,
        float assetBundleDownloadingTime = 0, OnSuccess? onSuccess = null, OnFailure? onFailure = null)
    {
        if (Data is not { } row || CognitoEntry.UserID is not { } identity) return;
        row.CognitoID = identity;
        row.type = (int)type;
        row.GameVersion = int.Parse(DevelopGameParameters.Current.GameVersion, CultureInfo.InvariantCulture);
        row.Launched = type is Type.ON_LAUNCH;
        row.EnteredMainScene = type is Type.ON_MAIN_SCENE_LOADED or Type.ON_LAUNCH or Type.REPORT_ON_MAIN_SCENE;
        if (type is not (Type.ON_MAIN_SCENE_LOADED or Type.ON_LAUNCH))
        {
            row.Reported = type is Type.REPORT_ON_LOADING_SCENE or Type.REPORT_ON_MAIN_SCENE;
            row.AssetBundleProgressStatus = assetBundleProgressStatus;
            row.AssetBundleDownloading = assetBundleDownloading;
            row.AssetBundleDownloadingTime = assetBundleDownloadingTime;
            DescribeMachine(row);
        }
        try
        {
            await AnalyticsConnector.SaveAsync(row);
            onSuccess?.Invoke();
        }
        catch (Exception exception) { onFailure?.Invoke(exception); }
    }

    static void DescribeMachine(AnalyticsModel row)
    {
        row.CurrentTime = Engine.Current.Clock.Now.UtcDateTime.ToString("G", CultureInfo.InvariantCulture);
        row.FirstLaunch = IsFirstLaunch();
        row.DiskSpaceInBytes = PlayerData.Folder is { } folder ? new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace : 0;
        row.MemorySize = Device.MemoryMegabytes;
        row.OSVersion = Device.OSVersion;
        row.DeviceModel = Device.Model;
        row.LanguageCode = row.CountryCode = Device.Language;
        row.ViaWiFi = AccountManager.HasInternetConnection();
    }
}
