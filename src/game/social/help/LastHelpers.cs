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
        foreach (var saveID in (unparsedList ?? []).OfType<string>().Where(static id => id.Length > 0).Distinct().Take(Most))
            data.AddLast(new BaseUserModel(saveID));
        LastHelpersProvider.Refresh();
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
        Refresh();
    }

    /// <summary>All helpers with the cards that they show now.</summary>
    public async Task<IReadOnlyList<IFollower>> OnDataLoad()
    {
        var helpers = Helpers;
        if (helpers.Count > 0)
            FriendsController.BindSavesToFollowers(helpers, await PublicSaveConnector.BatchGetAsync([.. helpers.Select(static helper => helper.GetSaveID()!)]));
        return helpers;
    }

    /// <summary>The drawer asks anew, if somebody looks at it.</summary>
    internal static void Refresh() => AllFeatures.Of<Friends>().ShowHelpers();
}
