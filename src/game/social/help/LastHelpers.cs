namespace Wendmoor.Social;

/// <summary>The players who have recently helped the player. The latest helper comes first.</summary>
public sealed class LastHelpersSynchronizer
{
    const int MaxHelpers = 10;

    static readonly PerRun<LastHelpersSynchronizer> current = new(static () => new());

    public static LastHelpersSynchronizer Instance => current.Value;

    public LinkedList<IFollower> data { get; } = [];

    public static int GetMaxLastHelpers() => MaxHelpers;

    public IFollower? GetBaseUserModelBySaveID(string saveID) => data.FirstOrDefault(helper => helper.GetSaveID() == saveID);

    /// <summary>Returns the helpers' save ids, as they are stored in the record.</summary>
    public List<string> SaveToString() => [.. data.Select(static helper => helper.GetSaveID()!)];

    public void LoadFromList(IEnumerable<string?>? unparsedList)
    {
        data.Clear();
        foreach (var saveID in (unparsedList ?? []).OfType<string>().Where(static id => id.Length > 0).Distinct().Take(MaxHelpers))
            data.AddLast(new BaseUserModel(saveID));
        LastHelpersProvider.Refresh();
    }
}

/// <summary>Remembers who has helped the player recently, and loads these players' public saves.</summary>
public sealed class LastHelpersProvider
{
    static readonly PerRun<LastHelpersProvider> current = new(static () => new());

    public static LastHelpersProvider Instance => current.Value;

    static LinkedList<IFollower> Data => LastHelpersSynchronizer.Instance.data;

    public List<IFollower> Helpers => [.. Data];

    /// <summary>Adds another player to the front of the list, or moves them there if the list already contains them.</summary>
    public void AddLastHelper(string? SaveID)
    {
        if (string.IsNullOrEmpty(SaveID) || SaveID == CognitoEntry.SaveID) return;
        var helper = LastHelpersSynchronizer.Instance.GetBaseUserModelBySaveID(SaveID) ?? new BaseUserModel(SaveID);
        Data.Remove(helper);
        Data.AddFirst(helper);
        while (Data.Count > LastHelpersSynchronizer.GetMaxLastHelpers()) Data.RemoveLast();
        Refresh();
    }

    /// <summary>Returns all helpers, after loading their current public saves.</summary>
    public async Task<IReadOnlyList<IFollower>> OnDataLoad()
    {
        var helpers = Helpers;
        if (helpers.Count > 0)
            FriendsController.BindSavesToFollowers(helpers, await PublicSaveConnector.BatchGetAsync([.. helpers.Select(static helper => helper.GetSaveID()!)]));
        return helpers;
    }

    internal static void Refresh() => AllFeatures.Get<Friends>().RefreshHelpers();
}
