namespace Wendmoor.Core;

/// <summary>A loading step that needs an asset bundle, and downloads it if this device doesn't have it yet.</summary>
public abstract class BaseDownloadAssetBundleOperation(IProgressable handler) : BasePartOperation(handler)
{
    const float FirstPause = 1, LongestPause = 30;

    float pause = FirstPause;
    volatile float arrived;
    bool isFetching;

    /// <summary>The percentage that the text on the loading screen shows at the end of this download.</summary>
    protected virtual float LastCounted => EndProgress;

    public abstract string GetAssetBundleName();
    public abstract int GetAssetBundleVersion();
    protected abstract void OnSuccess(AssetBundle assetBundle);

    /// <summary>The bundle, if it was opened earlier in this run.</summary>
    protected abstract AssetBundle? Opened { get; }

    public string GetUrl() => $"{handler.GetBundleURLDir(false)}Android/{GetAssetBundleName()}/{GetAssetBundleVersion()}/{GetAssetBundleName()}";

    public float GetAssetBundleSize() => BundleManager.GetAssetBundleSizesByName(GetAssetBundleName());

    public override bool ToDownload() => !BundleCache.Instance.Has(GetUrl(), GetAssetBundleVersion());

    public override void Execute()
    {
        if (!ToDownload()) ShowLoading();
        ProcessIfInternetConnection();
    }

    public override async void ExecuteIfConnection()
    {
        if (Opened is { } known)
        {
            OnSuccess(known);
            return;
        }
        var (address, version) = (GetUrl(), GetAssetBundleVersion());
        Log.Info("Starting loading/downloading " + address);
        isFetching = ToDownload();
        AssetBundle bundle;
        try { bundle = await BundleCache.Instance.Get(address, version, share => arrived = share); }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or UnauthorizedAccessException or InvalidDataException or OperationCanceledException)
        {
            // There is a pause before each new attempt, so that a server with problems isn't flooded with requests.
            Log.Warning($"WWW {GetAssetBundleName()} download had an error: {exception.Message} Trying again in {pause} s.");
            Routines.After(pause, ProcessIfInternetConnection);
            pause = Math.Min(pause * 2, LongestPause);
            return;
        }
        finally { isFetching = false; }
        OnSuccess(bundle);
    }

    public override void OnUpdate()
    {
        if (!isFetching) return;
        ShowProgress(arrived);
        handler.SetProgressTitle(Texts.Get("DOWNLOADING", (int)float.Lerp(StartProgress, LastCounted, arrived)));
    }
}
