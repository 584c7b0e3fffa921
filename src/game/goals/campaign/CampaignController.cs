namespace Wendmoor.Goals;

/// <summary>What a campaign brings. The names are saved.</summary>
public enum CampaingType { Default = 0, LevelGoals = 1, Objectives = 2 }

/// <summary>
/// Fetches campaigns, as the goals of the levels, from the remote settings. A player stays with the campaign that was once chosen; what it
/// holds may change.
/// </summary>
public sealed class CampaignController(ObjectiveParser goals)
{
    /// <summary>Those that everybody gets who has none of their kind yet.</summary>
    static readonly string[] offered = ["ObjectivesDynamic"];

    readonly OrderedDictionary<string, string> campaigns = [];

    /// <summary>No goals are in force: there is nothing to show.</summary>
    public bool hintSystemEnabled { get; internal set; } = true;

    public void SetCampaignConfigs(string? saved)
    {
        hintSystemEnabled = true;
        LoadFromString(saved);
        foreach (var id in offered)
            if (Content(id) is [var type, _, ..]) campaigns.TryAdd(type, id);
        foreach (var (type, id) in campaigns)
        {
            // A damaged record names such, and a later version may write them.
            if (!SaveText.Read(type, out CampaingType known)) Log.Warning(Problem("There is no such type."));
            else if (known == CampaingType.Objectives)
                try { LoadGoals(id); }
                catch (Exception problem) when (problem is FormatException or ArgumentException) { Log.Error(Problem(problem.Message)); }

            string Problem(string message) => $"Error during Loading Campaign Data with message: {message} Key: {type} Value: {id}";
        }
    }

    /// <summary>Its type and what it holds, between marks.</summary>
    static string[]? Content(string id) => BundleManager.GetCampaignData(id)?.Split('#');

    void LoadGoals(string id)
    {
        if (Content(id) is not [_, { Length: > 0 } text, ..]) return;
        goals.Load(text);
        hintSystemEnabled = false;
    }

    // "Objectives?ObjectivesDynamic" for one; "Objectives?ObjectivesDynamic!LevelGoals?ObjectivesHint!" for several.
    public string SaveToString()
    {
        var text = string.Join('!', campaigns.Select(static campaign => $"{campaign.Key}?{campaign.Value}"));
        return campaigns.Count > 1 ? text + "!" : text;
    }

    void LoadFromString(string? saved)
    {
        campaigns.Clear();
        foreach (var campaign in (saved ?? "").Split('!'))
            if (campaign.Split('?') is [var type, var id, ..]) campaigns[type] = id;
    }
}
