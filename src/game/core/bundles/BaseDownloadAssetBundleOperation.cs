namespace Wendmoor.Core;

/// <summary>A loading step that needs an asset bundle, and downloads it if this device doesn't have it yet.</summary>
public abstract class BaseDownloadAssetBundleOperation(IProgressable handler) : BasePartOperation(handler)
{
    const float FirstRetryDelay = 1, MaxRetryDelay = 30;

    float retryDelay = FirstRetryDelay;
    volatile float downloadedFraction;
    bool isDownloading;

    /// <summary>The percentage that the text on the loading screen shows at the end of this download.</summary>
    protected virtual float FinalShownPercentage => EndProgress;

    public abstract string GetAssetBundleName();
    public abstract int GetAssetBundleVersion();
    protected abstract void OnSuccess(AssetBundle assetBundle);

    /// <summary>The bundle, if it was opened earlier in this run.</summary>
    protected abstract AssetBundle? LoadedBundle { get; }

    public string GetUrl() => $"{handler.GetBundleURLDir(checkSmallAB: false)}Android/{GetAssetBundleName()}/{GetAssetBundleVersion()}/{GetAssetBundleName()}";

    public float GetAssetBundleSize() => BundleManager.GetAssetBundleSizesByName(GetAssetBundleName());

    public override bool ToDownload() => !BundleCache.Instance.Has(GetUrl(), GetAssetBundleVersion());

    public override void Execute()
    {
        if (!ToDownload()) ShowLoading();
        ProcessIfInternetConnection();
    }

    public override async void ExecuteIfConnection()
    {
        if (LoadedBundle is { } loaded)
        {
            OnSuccess(loaded);
            return;
        }
        var address = GetUrl();
        var version = GetAssetBundleVersion();
        Log.Info("Starting loading/downloading " + address);
        isDownloading = ToDownload();
        AssetBundle bundle;
        try { bundle = await BundleCache.Instance.GetOrDownload(address, version, fraction => downloadedFraction = fraction); }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or UnauthorizedAccessException or InvalidDataException or OperationCanceledException)
        {
            // There is a pause before each new attempt, so that a server with problems isn't flooded with requests.
            Log.Warning($"WWW {GetAssetBundleName()} download had an error: {exception.Message} Trying again in {retryDelay} s.");
            Routines.RunAfter(retryDelay, ProcessIfInternetConnection);
            retryDelay = Math.Min(retryDelay * 2, MaxRetryDelay);
            return;
        }
        finally { isDownloading = false; }
        OnSuccess(bundle);
    }

    public override void OnUpdate()
    {
        if (!isDownloading) return;
        ShowProgress(downloadedFraction);
        handler.SetProgressTitle(Texts.Get("DOWNLOADING", (int)float.Lerp(StartProgress, FinalShownPercentage, downloadedFraction)));
    }
}
