using System.Globalization;

namespace Wendmoor.Core;

/// <summary>Downloads asset bundles on request, each of them only once. No feature uses this at present.</summary>
public sealed class GameAssetBundleManager
{
    static readonly PerRun<GameAssetBundleManager> Current = new(static () => new());

    readonly Dictionary<string, AssetBundle> assetBundles = [];
    readonly Dictionary<string, (Action<AssetBundle>? Success, Action<Exception>? Failure)> callbacks = [];
    readonly HashSet<string> pendingDownloads = [];

    public static GameAssetBundleManager instance => Current.Value;

    public static string GetUrl(string name, string route, int version) =>
        string.Create(CultureInfo.InvariantCulture,
            $"{DevelopGameParameters.Current.BundleAddress}Android/Android/{route}/{version}/{name.ToLowerInvariant()}");

    /// <summary>Gets a bundle. If several callers request it before it has arrived, only the last one is called back.</summary>
    public static void GetAssetBundle(string name, string route, int version, Action<AssetBundle>? onSuccess, Action<Exception>? onFailure) =>
        instance.GetAssetBundleAPI(name, route, version, onSuccess, onFailure);

    async void GetAssetBundleAPI(string name, string route, int version, Action<AssetBundle>? onSuccess, Action<Exception>? onFailure)
    {
        if (assetBundles.TryGetValue(name, out var loaded))
        {
            onSuccess?.Invoke(loaded);
            return;
        }
        callbacks[name] = (onSuccess, onFailure);
        if (!pendingDownloads.Add(name)) return;
        try
        {
            var bundle = assetBundles[name] = await BundleCache.Instance.GetOrDownload(GetUrl(name, route, version), version);
            RemoveCallbacks(name).Success?.Invoke(bundle);
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or UnauthorizedAccessException or InvalidDataException or OperationCanceledException)
        {
            RemoveCallbacks(name).Failure?.Invoke(exception);
        }
    }

    (Action<AssetBundle>? Success, Action<Exception>? Failure) RemoveCallbacks(string name)
    {
        pendingDownloads.Remove(name);
        callbacks.Remove(name, out var removed);
        return removed;
    }

    /// <summary>Forgets a bundle and the callbacks that are waiting for it.</summary>
    public static void UnloadAssetBundle(string name)
    {
        instance.assetBundles.Remove(name);
        UnbindCallbacks(name);
    }

    public static void UnbindCallbacks(string name) => instance.callbacks.Remove(name);

    public static void UnloadAllAssetBundles()
    {
        instance.assetBundles.Clear();
        instance.callbacks.Clear();
    }
}
