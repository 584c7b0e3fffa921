namespace Wendmoor.Shop;

/// <summary>Contains all super bundles, which are packs with fixed contents.</summary>
public sealed class SuperBundleManager
{
    readonly OrderedDictionary<string, SuperBundlePackage> packages = [];

    public sealed record SuperBundleLocalData(string key, string value);
    public sealed record SuperBundleLocalDatabase(SuperBundleLocalData[] localBundles);

    public static SuperBundleManager Read()
    {
        var manager = new SuperBundleManager();
        manager.Load(GameData.Current.SuperBundles);
        return manager;
    }

    /// <summary>Reads the packs. Those that can't be read are logged and left out.</summary>
    public void Load(IEnumerable<SuperBundleLocalData> unparsedPackages)
    {
        packages.Clear();
        foreach (var (key, text) in unparsedPackages)
            try { packages[key] = new SuperBundlePackage(key, text); }
            catch (Exception exception) when (exception is FormatException or OverflowException) { Log.Error($"The pack \"{key}\": {exception.Message}"); }
    }

    public IReadOnlyList<SuperBundlePackage> GetActivePackages() => [.. packages.Values];
    public SuperBundlePackage? GetPackage(string key) => packages.GetValueOrDefault(key);
}
