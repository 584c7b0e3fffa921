namespace Wendmoor.Goals;

/// <summary>A goal to reach the next level. It appears only at certain levels, and only in some of the random lists.</summary>
sealed class LevelUpObjective(ObjectivesSynchronizer list) : Objective(list)
{
    const int FirstLevel = 15, LastLevel = 50, ListInterval = 10;

    protected override void SubscribeToReports() => Subscribe(ObjectiveNotificationCenter.Instance.LevelUpObjectiveUpdate, OnLevelReached);

    void OnLevelReached(ObjectiveEventArgs levels) => UpdateObjective(levels.amount);

    protected override int? PickParametersAndAmount() =>
        Level is >= FirstLevel and <= LastLevel && GoalList.CanAppearNow(ObjectiveGeneratorDataType.LevelUp, ListInterval) ? 1 : null;

    public override string GetDescription() => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_LEVEL_UP");
    public override string GetInfoDescription() => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_LEVEL_UP");
}
