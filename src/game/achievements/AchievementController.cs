namespace Wendmoor.Achievements;

public sealed class AchievementController
{
    public IReadOnlyList<Achievement> AchievementList { get; } = [.. AchievementDatabase.Current.AchievementItem.Select(static info => new Achievement(info))];

    /// <summary>Whether the player has seen all completed stages in the list of achievements.</summary>
    public bool achievementChecked { get => !AchievementBridge.Instance.HasUnseenStage; set => AchievementBridge.Instance.HasUnseenStage = !value; }

    public Achievement this[string id] => AchievementList.First(achievement => achievement.achievementInfo.achievementID == id);

    public void StartListening()
    {
        foreach (var achievement in AchievementList)
        {
            achievement.StageReached += OnStageReached;
            achievement.AddListener();
        }
    }

    public void StopListening()
    {
        foreach (var achievement in AchievementList)
        {
            achievement.StageReached -= OnStageReached;
            achievement.RemoveListener();
        }
    }

    void OnStageReached(Achievement _)
    {
        achievementChecked = false;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
    }

    /// <summary>Updates the achievements that depend on time, because actions may have become too old to count.</summary>
    public void UpdateAchievements()
    {
        var notifications = AchievementNotificationCenter.Instance;
        notifications.ElixirCollected.InvokeUpdate();
        notifications.TreatmentCenterPatientCured.InvokeUpdate();
        notifications.BubblePopped.InvokeUpdate();
    }

    /// <summary>
    /// Reports the achievements that aren't completed yet to the game services. There, each stage is an achievement of its own, such as
    /// "go_green_1".
    /// </summary>
    public void ReportToGameServices()
    {
        const SocialServiceType services = SocialServiceType.GooglePlayGames;
        if (VisitingController.Visiting || !services.IsSignedIn()) return;
        foreach (var achievement in AchievementList.Where(static achievement => !achievement.completed))
            for (var i = 0; i <= achievement.stage; i++)
                services.ReportAchievement($"{achievement.achievementInfo.achievementID}_{i + 1}", i < achievement.stage ? 100
                    : 100.0 * achievement.progress / achievement.achievementInfo.requiredValues[i]);
    }

    // Saving --------------------------------------------------------------------------------------------------------------

    // The first line says whether the player has seen all completed stages. It is followed by a line for each achievement.
    public List<string> SaveToStringList() => [achievementChecked ? "True" : "False", .. AchievementList.Select(static achievement => achievement.SaveToString())];

    public void LoadFromStringList(IReadOnlyList<string>? saved)
    {
        achievementChecked = saved is not [var isChecked, ..] || !bool.TryParse(isChecked, out var wasChecked) || wasChecked;
        // Loading may complete a stage whose goal has been lowered since the last save. The player is told about it, as with any other completed stage.
        foreach (var achievement in AchievementList)
            achievement.LoadFromString(saved?.FirstOrDefault(line => line.StartsWith(achievement.achievementInfo.achievementID + ";", StringComparison.Ordinal)));
    }

    /// <summary>Estimates how many patients have been cured and how much has been produced, for old saves that don't contain these numbers.</summary>
    public void EstimateMissingCounts(Save save)
    {
        var patients = GameState.Get().PatientsCount;
        var cures = GameState.Get().CuresCount;
        if (string.IsNullOrEmpty(save.AdvancedPatientCounter))
        {
            patients.PatientsCuredCountDoctor = this["whats_up_doc"].TotalProgress;
            patients.PatientsCuredCountBed = patients.PatientsCuredCountDoctor / 2;
            patients.PatientsCuredCountKids = this["oh_how_cute"].TotalProgress;
        }
        if (!string.IsNullOrEmpty(save.AdvancedCuresCounter)) return;
        cures.ProducedMedicinesCount = this["lab_works"].TotalProgress;
        cures.ProducedElixirsCount = 4 * cures.ProducedMedicinesCount;
        cures.ProducedPlantsCount = this["go_green"].TotalProgress;
        cures.ProducedFungiCount = this["the_mashroom_picker"].TotalProgress;
    }
}
