namespace Wendmoor.Hospital;

/// <summary>Daily quests now start at level 10.</summary>
public sealed class UpgradeUseCase_225 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        if (save.Level <= 9) save.DailyQuest = "";
        return save;
    }
}
