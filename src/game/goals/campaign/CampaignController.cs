namespace Wendmoor.Goals;

/// <summary>What a campaign contains. The names are saved.</summary>
public enum CampaingType { Default = 0, LevelGoals = 1, Objectives = 2 }

/// <summary>
/// Loads the player's campaigns from the remote settings. A campaign is a set of content, such as level goals. Players keep the campaign that
/// they got first, even if new players get a different one.
/// </summary>
public sealed class CampaignController(ObjectiveParser goalParser)
{
    /// <summary>The ids of the campaigns that new players get. Other players get one only if they have no campaign of the same type.</summary>
    static readonly string[] newPlayerCampaigns = ["ObjectivesDynamic"];

    readonly OrderedDictionary<string, string> campaigns = [];

    /// <summary>Whether the panel with the goals stays hidden because no goals have been loaded from the settings.</summary>
    public bool hintSystemEnabled { get; internal set; } = true;

    public void SetCampaignConfigs(string? saved)
    {
        hintSystemEnabled = true;
        LoadFromString(saved);
        foreach (var id in newPlayerCampaigns)
            if (GetCampaignContent(id) is [var type, _, ..]) campaigns.TryAdd(type, id);
        foreach (var (type, id) in campaigns)
        {
            // Damaged records and those from later versions may contain unknown types.
            if (!SaveText.TryParse(type, out CampaingType campaignType)) Log.Warning(FormatError("There is no such type."));
            else if (campaignType == CampaingType.Objectives)
                try { LoadGoals(id); }
                catch (Exception exception) when (exception is FormatException or ArgumentException) { Log.Error(FormatError(exception.Message)); }

            string FormatError(string message) => $"Error during Loading Campaign Data with message: {message} Key: {type} Value: {id}";
        }
    }

    /// <summary>Returns the type of a campaign, followed by its contents; null if the settings don't contain the campaign.</summary>
    static string[]? GetCampaignContent(string id) => BundleManager.GetCampaignData(id)?.Split('#');

    void LoadGoals(string id)
    {
        if (GetCampaignContent(id) is not [_, { Length: > 0 } text, ..]) return;
        goalParser.Load(text);
        hintSystemEnabled = false;
    }

    // Examples: "Objectives?ObjectivesDynamic" is one campaign, and "Objectives?ObjectivesDynamic!LevelGoals?ObjectivesHint!" are two.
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
