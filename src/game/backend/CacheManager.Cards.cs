namespace Wendmoor.Backend;

// Caches players' public saves in memory. A public save contains what others can see about a player without visiting their hospital.
public static partial class CacheManager
{
    public enum HelpSource { plantation, epidemy, treatment }

    public interface IGetPublicSave
    {
        string? GetSaveID();
    }

    public delegate void OnSuccessSaveGet(PublicSaveModel model);
    public delegate void OnSuccessListCallback(List<PublicSaveModel> models);
    public delegate void OnSuccessCallback();
    public delegate void OnPublicSaveUpdate(PublicSaveModel model);
    public delegate void OnHelpRequestUpdate(string SaveID, HelpSource source, bool HasHelpRequest);

    sealed class PublicSaveCache
    {
        public readonly Dictionary<string, PublicSaveModel> BySaveID = [];
        public OnPublicSaveUpdate? Updated;
        public OnHelpRequestUpdate? HelpUpdated;
    }

    static readonly PerRun<PublicSaveCache> publicSaveCache = new(() => new());

    /// <summary>Raised for every public save that this class has fetched from the table.</summary>
    public static event OnPublicSaveUpdate onPublicSaveUpdate
    {
        add => publicSaveCache.Value.Updated += value;
        remove => publicSaveCache.Value.Updated -= value;
    }

    /// <summary>Raised when the game has found out whether another player is asking for help, so that lists of players can show it.</summary>
    public static event OnHelpRequestUpdate onHelpRequestUpdate
    {
        add => publicSaveCache.Value.HelpUpdated += value;
        remove => publicSaveCache.Value.HelpUpdated -= value;
    }

    /// <summary>
    /// Gets a player's public save, from the cache if it is there. A forced request always reads the public save from the table, but doesn't
    /// replace the cached one.
    /// </summary>
    public static void GetPublicSaveById(string SaveID, OnSuccessSaveGet? onSuccess, OnFailure? onFailure, bool forceGetFromServer = false)
    {
        if (!forceGetFromServer && onSuccess is not null && publicSaveCache.Value.BySaveID.TryGetValue(SaveID, out var cachedPublicSave))
        {
            onSuccess(cachedPublicSave);
            return;
        }
        AccountManager.GetPublicSave(SaveID, publicSave =>
        {
            if (publicSave is null)
            {
                onFailure?.Invoke(new KeyNotFoundException("public_save_not_found"));
                return;
            }
            publicSaveCache.Value.BySaveID.TryAdd(publicSave.SaveID, publicSave);
            onSuccess?.Invoke(publicSave);
            RaisePublicSaveUpdated(publicSave);
        }, onFailure);
    }

    /// <summary>Fetches the players' public saves that aren't in the cache yet. A forced request fetches all of them.</summary>
    public static void BatchPublicSaves(IEnumerable<IGetPublicSave> list, OnSuccessCallback? onSuccess, OnFailure? onFailure,
        bool forceRequestServer = false)
    {
        var cachedPublicSaves = publicSaveCache.Value.BySaveID;
        var missing = GetSaveIDs(list).Distinct().Where(id => forceRequestServer || !cachedPublicSaves.ContainsKey(id)).ToList();
        if (missing.Count == 0)
        {
            onSuccess?.Invoke();
            return;
        }
        AccountManager.GetPublicSaves(missing, fetchedPublicSaves =>
        {
            foreach (var publicSave in fetchedPublicSaves) cachedPublicSaves[publicSave.SaveID] = publicSave;
            onSuccess?.Invoke();
            foreach (var publicSave in fetchedPublicSaves) RaisePublicSaveUpdated(publicSave);
        }, onFailure);
    }

    /// <summary>
    /// Passes the public saves of all these players to the callback, in the order of the list. Players without a public save are left out.
    /// </summary>
    public static void BatchPublicSavesWithResults(IReadOnlyCollection<IGetPublicSave> list, OnSuccessListCallback? onSuccess, OnFailure? onFailure,
        bool forceRequestServer = false) =>
        BatchPublicSaves(list, () => onSuccess?.Invoke([.. GetSaveIDs(list)
            .Select(id => publicSaveCache.Value.BySaveID.GetValueOrDefault(id)).OfType<PublicSaveModel>()]), onFailure, forceRequestServer);

    /// <summary>Returns the public saves of all these players, in the order of the list. Players without a public save are left out.</summary>
    public static Task<List<PublicSaveModel>> LoadPublicSaves(IReadOnlyCollection<IGetPublicSave> list, bool forceRequestServer = false)
    {
        var completion = new TaskCompletionSource<List<PublicSaveModel>>();
        BatchPublicSavesWithResults(list, completion.SetResult, completion.SetException, forceRequestServer);
        return completion.Task;
    }

    public static void UpdatePlantationHelpRequest(string SaveID, bool HasHelpRequest) => UpdateHelpRequest(SaveID, HelpSource.plantation, HasHelpRequest);
    public static void UpdateEpidemyHelpRequest(string SaveID, bool HasHelpRequest) => UpdateHelpRequest(SaveID, HelpSource.epidemy, HasHelpRequest);
    public static void UpdateTreatmentHelpRequest(string SaveID, bool HasHelpRequest) => UpdateHelpRequest(SaveID, HelpSource.treatment, HasHelpRequest);

    static void UpdateHelpRequest(string saveID, HelpSource source, bool hasRequest)
    {
        if (publicSaveCache.Value.BySaveID.TryGetValue(saveID, out var publicSave))
        {
            if (source is HelpSource.plantation) publicSave.PlantationHelp = hasRequest;
            else if (source is HelpSource.epidemy) publicSave.EpidemyHelp = hasRequest;
            else publicSave.TreatmentHelp = hasRequest;
        }
        Listeners.Notify(publicSaveCache.Value.HelpUpdated, (saveID, source, hasRequest),
            static (listener, change) => listener(change.saveID, change.source, change.hasRequest));
    }

    static void RaisePublicSaveUpdated(PublicSaveModel publicSave) =>
        Listeners.Notify(publicSaveCache.Value.Updated, publicSave, static (listener, publicSave) => listener(publicSave));

    static IEnumerable<string> GetSaveIDs(IEnumerable<IGetPublicSave> list) =>
        list.Select(player => player.GetSaveID()).Where(id => !string.IsNullOrEmpty(id))!;
}
