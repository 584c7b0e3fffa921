using System.Globalization;

namespace Wendmoor.Core;

/// <summary>
/// An asset bundle that is listed in the remote configuration. An entry there looks like "name#class#address#12", where 12 is the version.
/// </summary>
public sealed record GameAssetBundleInfo(string key, string name, string className, string url, int version)
{
    public static GameAssetBundleInfo Parse(string key, string text) => text.Split('#') is [var name, var className, var url, var version]
        ? new(key, name, className, url, int.Parse(version, CultureInfo.InvariantCulture))
        : throw new FormatException("Invalid length of array - split by '#'");
}

/// <summary>A bundle of assets that is listed in the remote configuration. Subclasses define what the game loads from it.</summary>
public abstract class BaseGameAssetBundle
{
    protected AssetBundle? assetBundle { get; private set; }

    public void Initialize(AssetBundle? assetBundle)
    {
        this.assetBundle = assetBundle;
        OnInitalized();
    }

    protected virtual void OnInitalized() { }
    public virtual bool IsLoaded() => false;
    public virtual bool IsOnlyToCache() => false;
    public abstract IEnumerator<float> LoadContentFromResources();
}

/// <summary>A bundle from which the game doesn't load anything.</summary>
public sealed class CacheOnlyAssetBundle : BaseGameAssetBundle
{
    public override bool IsOnlyToCache() => true;

    public override IEnumerator<float> LoadContentFromResources()
    {
        yield return Routines.NextFrame;
    }
}

/// <summary>Loads the content of bundles that are listed in the remote configuration, one after another. It doesn't download any files.</summary>
public sealed class LoadGameBundlesOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        ShowChecking();
        ProcessIfInternetConnection();
    }

    public override void ExecuteIfConnection() => Routines.Run(LoadAll());

    IEnumerator<float> LoadAll()
    {
        foreach (var (key, text) in BundleManager.Instance.config?.GameAssetBundles ?? [])
        {
            if (key == "hospitalSign" || CreateBundle(key, text) is not { } bundle) continue;
            bundle.Initialize(assetBundle: null);
            yield return Routines.UntilDone(Routines.Run(bundle.LoadContentFromResources()));
        }
        handler.GoNextOperation();
    }

    // The configuration comes from a server, so invalid entries are skipped and only known classes are created.
    static BaseGameAssetBundle? CreateBundle(string key, string text)
    {
        try
        {
            var info = GameAssetBundleInfo.Parse(key, text);
            var created = ObjectFactory.GetObject<BaseGameAssetBundle>(info.className);
            if (created is null) Log.Warning($"Class {info.className} no found!");
            return created;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            Log.Warning($"The bundle \"{key}\" can't be read and is left out: {exception.Message}");
            return null;
        }
    }
}
