namespace Wendmoor.Backend;

// Caches the public saves of other players until the program ends. A public save contains what everybody can see about a player.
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

    sealed class Cards
    {
        public readonly Dictionary<string, PublicSaveModel> BySaveID = [];
        public OnPublicSaveUpdate? Updated;
        public OnHelpRequestUpdate? HelpUpdated;
    }

    static readonly PerRun<Cards> cards = new(() => new());

    /// <summary>Raised for every public save that this class has fetched from the table.</summary>
    public static event OnPublicSaveUpdate onPublicSaveUpdate
    {
        add => cards.Value.Updated += value;
        remove => cards.Value.Updated -= value;
    }

    /// <summary>Raised when the game has found out whether another player is asking for help, so that lists of players can show it.</summary>
    public static event OnHelpRequestUpdate onHelpRequestUpdate
    {
        add => cards.Value.HelpUpdated += value;
        remove => cards.Value.HelpUpdated -= value;
    }

    /// <summary>
    /// Gets a player's public save, from the cache if it is there. A forced request always reads the public save from the table, but doesn't
    /// replace the cached one.
    /// </summary>
    public static void GetPublicSaveById(string SaveID, OnSuccessSaveGet? onSuccess, OnFailure? onFailure, bool forceGetFromServer = false)
    {
        if (!forceGetFromServer && onSuccess is not null && cards.Value.BySaveID.TryGetValue(SaveID, out var cachedCard))
        {
            onSuccess(cachedCard);
            return;
        }
        AccountManager.GetPublicSave(SaveID, card =>
        {
            if (card is null)
            {
                onFailure?.Invoke(new KeyNotFoundException("public_save_not_found"));
                return;
            }
            cards.Value.BySaveID.TryAdd(card.SaveID, card);
            onSuccess?.Invoke(card);
            RaiseCardUpdated(card);
        }, onFailure);
    }

    /// <summary>Fetches the players' public saves that aren't in the cache yet. A forced request fetches all of them.</summary>
    public static void BatchPublicSaves(IEnumerable<IGetPublicSave> list, OnSuccessCallback? onSuccess, OnFailure? onFailure,
        bool forceRequestServer = false)
    {
        var cachedCards = cards.Value.BySaveID;
        var missing = GetSaveIDs(list).Distinct().Where(id => forceRequestServer || !cachedCards.ContainsKey(id)).ToList();
        if (missing.Count == 0)
        {
            onSuccess?.Invoke();
            return;
        }
        AccountManager.GetPublicSaves(missing, found =>
        {
            foreach (var card in found) cachedCards[card.SaveID] = card;
            onSuccess?.Invoke();
            foreach (var card in found) RaiseCardUpdated(card);
        }, onFailure);
    }

    /// <summary>
    /// Passes the public saves of all these players to the callback, in the order of the list. Players without a public save are left out.
    /// </summary>
    public static void BatchPublicSavesWithResults(IReadOnlyCollection<IGetPublicSave> list, OnSuccessListCallback? onSuccess, OnFailure? onFailure,
        bool forceRequestServer = false) =>
        BatchPublicSaves(list, () => onSuccess?.Invoke([.. GetSaveIDs(list)
            .Select(id => cards.Value.BySaveID.GetValueOrDefault(id)).OfType<PublicSaveModel>()]), onFailure, forceRequestServer);

    /// <summary>Returns the public saves of all these players, in the order of the list. Players without a public save are left out.</summary>
    public static Task<List<PublicSaveModel>> GetCards(IReadOnlyCollection<IGetPublicSave> list, bool forceRequestServer = false)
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
        if (cards.Value.BySaveID.TryGetValue(saveID, out var card))
        {
            if (source is HelpSource.plantation) card.PlantationHelp = hasRequest;
            else if (source is HelpSource.epidemy) card.EpidemyHelp = hasRequest;
            else card.TreatmentHelp = hasRequest;
        }
        Listeners.Notify(cards.Value.HelpUpdated, (saveID, source, hasRequest),
            static (listener, change) => listener(change.saveID, change.source, change.hasRequest));
    }

    static void RaiseCardUpdated(PublicSaveModel card) => Listeners.Notify(cards.Value.Updated, card, static (listener, card) => listener(card));

    static IEnumerable<string> GetSaveIDs(IEnumerable<IGetPublicSave> list) =>
        list.Select(player => player.GetSaveID()).Where(id => !string.IsNullOrEmpty(id))!;
}
