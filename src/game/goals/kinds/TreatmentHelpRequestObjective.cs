namespace Wendmoor.Goals;

/// <summary>A goal to ask all friends to help a patient. It is never drawn at random.</summary>
sealed class TreatmentHelpRequestObjective(ObjectivesSynchronizer list) : Objective(list)
{
    protected override void Listen() => Subscribe(ObjectiveNotificationCenter.Instance.TreatmentHelpRequestObjectiveUpdate, Count);

    void Count(ObjectiveTreatmentHelpRequestEventArgs asked) => UpdateObjective(asked.amount);

    public override string GetDescription() => Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_15");
    public override string GetInfoDescription() => GetDescription();
}
