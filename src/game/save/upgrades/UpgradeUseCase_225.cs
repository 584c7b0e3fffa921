namespace Wendmoor.Hospital;

/// <summary>Removes the daily quests of players below level 10, because these quests now start at that level.</summary>
public sealed class UpgradeUseCase_225 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        if (save.Level <= 9) save.DailyQuest = "";
        return save;
    }
}
