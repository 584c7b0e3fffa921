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

    /// <summary>
    /// How long the game relies on what it has found out itself about another player's requests for help, even if the table says something else.
    /// After this many seconds, the table should be up to date.
    /// </summary>
    const int HelpStatusSeconds = 90;

    sealed class PublicSaveCache
    {
        public readonly Dictionary<string, PublicSaveModel> BySaveID = [];

        // The value of CurrentSync when each public save was requested.
        readonly Dictionary<string, Task?> syncsWhenRequested = [];

        /// <summary>The value of <see cref="OtherPlayersSync.Completion"/>; null if it hasn't completed yet.</summary>
        public static Task? CurrentSync => OtherPlayersSync.Completion is { IsCompleted: true } sync ? sync : null;

        /// <summary>Whether there is a public save that was requested since other players caught up with the last absence.</summary>
        public bool IsUpToDate(string id) => CurrentSync is { } sync && syncsWhenRequested.GetValueOrDefault(id) == sync;

        /// <param name="syncWhenRequested">The value of <see cref="CurrentSync"/> before the request. The answer may only arrive after an absence.</param>
        public void Store(PublicSaveModel publicSave, Task? syncWhenRequested)
        {
            BySaveID[publicSave.SaveID] = publicSave;
            syncsWhenRequested[publicSave.SaveID] = syncWhenRequested;
        }

        /// <summary>What the game has found out itself about other players' requests for help, and when.</summary>
        public readonly Dictionary<(string SaveID, HelpSource Source), (bool HasRequest, double FoundOutAt)> HelpStatus = [];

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
    /// Gets a player's public save, from the cache if a current one is there. A forced request always reads the public save from the table, but
    /// only replaces the cached one if that is out of date.
    /// </summary>
    public static void GetPublicSaveById(string SaveID, OnSuccessSaveGet? onSuccess, OnFailure? onFailure, bool forceGetFromServer = false)
    {
        var cache = publicSaveCache.Value;
        if (!forceGetFromServer && onSuccess is not null && cache.IsUpToDate(SaveID))
        {
            onSuccess(cache.BySaveID[SaveID]);
            return;
        }
        var sync = PublicSaveCache.CurrentSync;
        AccountManager.GetPublicSave(SaveID, publicSave =>
        {
            if (publicSave is null)
            {
                onFailure?.Invoke(new KeyNotFoundException("public_save_not_found"));
                return;
            }
            CorrectHelpRequests(publicSave);
            if (!cache.IsUpToDate(publicSave.SaveID)) cache.Store(publicSave, sync);
            onSuccess?.Invoke(publicSave);
            RaisePublicSaveUpdated(publicSave);
        }, onFailure);
    }

    /// <summary>Fetches the players' public saves unless the cache has current ones. A forced request fetches all of them.</summary>
    public static void BatchPublicSaves(IEnumerable<IGetPublicSave> list, OnSuccessCallback? onSuccess, OnFailure? onFailure,
        bool forceRequestServer = false)
    {
        var cache = publicSaveCache.Value;
        var missing = GetSaveIDs(list).Distinct().Where(id => forceRequestServer || !cache.IsUpToDate(id)).ToList();
        if (missing.Count == 0)
        {
            onSuccess?.Invoke();
            return;
        }
        var sync = PublicSaveCache.CurrentSync;
        AccountManager.GetPublicSaves(missing, fetchedPublicSaves =>
        {
            foreach (var publicSave in fetchedPublicSaves)
            {
                CorrectHelpRequests(publicSave);
                cache.Store(publicSave, sync);
            }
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
        publicSaveCache.Value.HelpStatus[(saveID, source)] = (hasRequest, ServerTime.getTime());
        if (publicSaveCache.Value.BySaveID.TryGetValue(saveID, out var publicSave)) SetHelpRequested(publicSave, source, hasRequest);
        Listeners.Notify(publicSaveCache.Value.HelpUpdated, (saveID, source, hasRequest),
            static (listener, change) => listener(change.saveID, change.source, change.hasRequest));
    }

    static void SetHelpRequested(PublicSaveModel publicSave, HelpSource source, bool hasRequest)
    {
        if (source is HelpSource.plantation) publicSave.PlantationHelp = hasRequest;
        else if (source is HelpSource.epidemy) publicSave.EpidemyHelp = hasRequest;
        else publicSave.TreatmentHelp = hasRequest;
    }

    /// <summary>
    /// Corrects a public save from the table. If the player has just helped its owner, the table may still say that the owner needs help.
    /// </summary>
    static void CorrectHelpRequests(PublicSaveModel publicSave)
    {
        foreach (var source in Enum.GetValues<HelpSource>())
            if (publicSaveCache.Value.HelpStatus.TryGetValue((publicSave.SaveID, source), out var status)
                && ServerTime.getTime() - status.FoundOutAt is >= 0 and < HelpStatusSeconds)
                SetHelpRequested(publicSave, source, status.HasRequest);
    }

    static void RaisePublicSaveUpdated(PublicSaveModel publicSave) =>
        Listeners.Notify(publicSaveCache.Value.Updated, publicSave, static (listener, publicSave) => listener(publicSave));

    static IEnumerable<string> GetSaveIDs(IEnumerable<IGetPublicSave> list) =>
        list.Select(player => player.GetSaveID()).Where(id => !string.IsNullOrEmpty(id))!;
}
