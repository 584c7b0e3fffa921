namespace Wendmoor.Backend;

// The hospital's save record on this device.
public static partial class CacheManager
{
    public static Save? GetSaveFromCache() => SaveID is { } id ? SaveLoadController.LoadSaveFromFile(id) : null;

    /// <param name="fromPause">Whether the game might end after this save. An obviously wrong record then doesn't replace the one that is already
    /// stored.</param>
    public static void CacheSave(bool fromPause)
    {
        if (AreaMapController.Map is not { } map || map.IsMapEmpty()) return;
        if (SaveSynchronizer.Instance.UpdateRecord() is not { } record || !BaseGameState.saveFilePrepared) return;
        record.ID = SaveID;
        if (fromPause && record.Level == 0) AnalyticsController.instance.ReportBug(map.VisitingMode ? "from_pause_level_zero_2" : "from_pause_level_zero_1");
        else if (fromPause && string.IsNullOrEmpty(record.version)) AnalyticsController.instance.ReportBug("empty_game_version_pause_error");
        else SaveSynchronizer.Instance.StoreWithoutSending(Snapshot.Of(record));
    }
}
