namespace Wendmoor.Hospital;

/// <summary>
/// Renames goals, changes the format of their rewards, and updates the campaigns. For example, the saved goals
/// "12#ExpandAreaLevelGoal!0!0!1!5!False!Hospital" become "12#false#ExpandAreaObjective!0!0!1!Diamonds^5^False!Hospital".
/// </summary>
public sealed class UpgradeUseCase_95 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        if (save.LevelGoals?.Split('#') is [var header, var goals, ..])
            save.LevelGoals = $"{header}#false#{string.Join('?', goals.Split('?').Select(UpgradeLevelGoal))}";
        UpdateCampaingSaveData(save);
        return save;
    }

    static string UpgradeLevelGoal(string goal)
    {
        var fields = goal.Split('!');
        if (fields[0] == "CurePatientLevelGoal") return UpgradeCurePatientLevelGoal(fields);
        fields[0] = fields[0] switch
        {
            "ExpandAreaLevelGoal" => "ExpandAreaObjective",
            "BuildRotatableObjectLevelGoal" => "BuildRotatableObjective",
            "RenovateSpecialObjectLevelGoal" => "RenovateSpecialObjective",
            _ => fields[0],
        };
        return string.Join('!', fields.Length > 5 ? [.. fields[..4], FormatReward(fields), .. fields[6..]] : fields[..Math.Min(fields.Length, 4)]);
    }

    /// <summary>
    /// Converts a goal for curing patients. There are now separate goals for patients in bed and for those in doctors' rooms. Goals for other
    /// patients are dropped.
    /// </summary>
    static string UpgradeCurePatientLevelGoal(string[] fields)
    {
        string[] progress = [.. fields[1..4].Select(static field => SaveText.Join(' ', ParseInt(field))), FormatReward(fields)];
        return fields[6] switch
        {
            "HospitalRoomPatient" => string.Join('!', ["CurePatientHospitalRoomObjective", .. progress, "AnyPatient"]),
            "DoctorRoomPatient" => string.Join('!', ["CurePatientDoctorRoomObjective", .. progress, "SingleRoom", fields[7]]),
            _ => "",
        };
    }

    static string FormatReward(string[] fields) => ParseInt(fields[4]) is >= 0 and var diamonds
        ? SaveText.Join('^', ResourceType.Diamonds, diamonds, bool.Parse(fields[5])) : throw new FormatException($"a goal pays {fields[4]} diamonds");

    // Campaigns, such as "Objectives?ObjectivesDynamic", are separated by exclamation marks. There may be another exclamation mark at the end.
    static void UpdateCampaingSaveData(Save save)
    {
        const string GoalsCampaign = "Objectives?ObjectivesDynamic";
        if (string.IsNullOrEmpty(save.CampaignConfigs))
        {
            save.CampaignConfigs = "Objectives?ObjectivesHint";
            return;
        }
        var campaigns = save.CampaignConfigs.Split('!');
        var oldGoalsIndex = Array.FindIndex(campaigns, static campaign => campaign.StartsWith("LevelGoals?", StringComparison.Ordinal));
        if (oldGoalsIndex >= 0) campaigns[oldGoalsIndex] = GoalsCampaign;
        else if (campaigns[^1].Length == 0) campaigns[^1] = GoalsCampaign;
        else campaigns = [.. campaigns, GoalsCampaign];
        save.CampaignConfigs = string.Join('!', campaigns);
    }
}
