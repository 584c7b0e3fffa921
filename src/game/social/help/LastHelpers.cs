namespace Wendmoor.Social;

/// <summary>Who has helped the player lately, the newest first.</summary>
public sealed class LastHelpersSynchronizer
{
    const int Most = 10;

    static readonly PerRun<LastHelpersSynchronizer> current = new(static () => new());

    public static LastHelpersSynchronizer Instance => current.Value;

    public LinkedList<IFollower> data { get; } = [];

    public static int GetMaxLastHelpers() => Most;

    public IFollower? GetBaseUserModelBySaveID(string saveID) => data.FirstOrDefault(helper => helper.GetSaveID() == saveID);

    /// <summary>Their save ids, as the record keeps them.</summary>
    public List<string> SaveToString() => [.. data.Select(static helper => helper.GetSaveID()!)];

    public void LoadFromList(IEnumerable<string?>? unparsedList)
    {
        data.Clear();
        foreach (var saveID in (unparsedList ?? []).OfType<string>().Where(static id => id.Length > 0).Distinct().Take(Most)) data.AddLast(new BaseUserModel(saveID));
        LastHelpersProvider.Instance.OnDataLoad();
    }
}

/// <summary>Enters who helps the player, and fetches the cards that show who they are.</summary>
public sealed class LastHelpersProvider
{
    static readonly PerRun<LastHelpersProvider> current = new(static () => new());

    public static LastHelpersProvider Instance => current.Value;

    static LinkedList<IFollower> Data => LastHelpersSynchronizer.Instance.data;

    public List<IFollower> Helpers => [.. Data];

    /// <summary>Whoever has helped stands at the head of the list, once.</summary>
    public void AddLastHelper(string? SaveID)
    {
        if (string.IsNullOrEmpty(SaveID) || SaveID == CognitoEntry.SaveID) return;
        var helper = LastHelpersSynchronizer.Instance.GetBaseUserModelBySaveID(SaveID) ?? new BaseUserModel(SaveID);
        Data.Remove(helper);
        Data.AddFirst(helper);
        while (Data.Count > LastHelpersSynchronizer.GetMaxLastHelpers()) Data.RemoveLast();
        CacheManager.GetPublicSaveById(SaveID, card =>
        {
            helper.SetSave(card);
            OnPublicSavesBind();
        }, static failure => Log.Warning($"A helper's card can't be read: {failure.Message}"), forceGetFromServer: true);
        OnPublicSavesBind();
    }

    /// <summary>Fetches the cards of all.</summary>
    public void OnDataLoad()
    {
        if (Data.Count > 0)
            CacheManager.BatchPublicSavesWithResults(Helpers, cards =>
            {
                FriendsController.BindSavesToFollowers(Data, cards);
                OnPublicSavesBind();
            }, static failure => Log.Warning($"The helpers' cards can't be read: {failure.Message}"), forceRequestServer: true);
        OnPublicSavesBind();
    }

    static void OnPublicSavesBind() => AllFeatures.Of<Friends>().ShowHelpers();
}
