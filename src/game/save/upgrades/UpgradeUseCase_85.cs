namespace Wendmoor.Hospital;

/// <summary>
/// Adjusts the saved tutorial step, because the lesson about daily quests has been moved. Also sets the wait for the courier's small boxes to its
/// longest value, and marks signs and paint as new if the player's level is high enough.
/// </summary>
public sealed class UpgradeUseCase_85 : BaseUpgradeUseCase
{
    const int SignLevel = 8, PaintLevel = 9, QuestLevel = 10;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        UpgradeTutorial(save);
        save.Cases = $"{BundleManager.GetPackagesIntervalsCount() - 1}?{save.Cases}";
        save.ShowSignIndicator |= save.Level >= SignLevel;
        save.ShowPaintBadgeClinic |= save.Level >= PaintLevel;
        save.ShowPaintBadgeLab |= save.Level >= PaintLevel;
        return save;
    }

    static void UpgradeTutorial(Save save)
    {
        if (save.TutorialStepTag is "daily_quests_unlocked" or "daily_quests_button_arrow" or "daily_quests_popup_1" or "daily_quests_popup_2")
            save.TutorialStepTag = nameof(StepTag.vip_flyby_emma_1);
        if (save.Level >= QuestLevel && GetTutorialStep(save) is { } step && GetStepIndex(step) is >= 0 and var index
            && index < GetStepIndex(StepTag.daily_quests_unlocked))
            save.TutorialStepTag = nameof(StepTag.daily_quests_unlocked);
    }
}
