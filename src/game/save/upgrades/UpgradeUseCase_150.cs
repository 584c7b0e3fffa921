using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Resets the daily quests of players up to level 10 who haven't been introduced to them.</summary>
public sealed class UpgradeUseCase_150 : BaseUpgradeUseCase
{
    const int DAILY_QUEST_UNLOCK_LEVEL = 10, INDEXES_TO_BE_CHANGED = 2;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        if (string.IsNullOrEmpty(save.DailyQuest)) return save;
        var fields = save.DailyQuest.Split(';');
        if (long.Parse(fields[0], CultureInfo.InvariantCulture) == 0 || save.Level > DAILY_QUEST_UNLOCK_LEVEL
            || GetTutorialStep(save) is not { } step || GetStepIndex(step) > GetStepIndex(StepTag.daily_quests_button_arrow)) return save;
        for (var i = 0; i <= INDEXES_TO_BE_CHANGED && i < fields.Length; i++) fields[i] = "0";
        save.DailyQuest = string.Join(';', fields);
        return save;
    }
}
