namespace Wendmoor.Hospital;

/// <summary>The live record: every save of the scene writes into this one object.</summary>
public sealed class SaveCacheSingleton
{
    static readonly PerRun<SaveCacheSingleton> Current = new(() => new());

    Save? cachedSave;

    public static Save? GetCachedSave() => Current.Value.cachedSave;

    public static void CacheSave(Save saveToCache) => Current.Value.cachedSave = saveToCache;
}
