namespace Wendmoor.Goals;

/// <summary>Ask all friends to help a patient. Never drawn at random.</summary>
sealed class TreatmentHelpRequestObjective(ObjectivesSynchronizer list) : Objective(list)
{
    protected override void Listen() => Hear(ObjectiveNotificationCenter.Instance.TreatmentHelpRequestObjectiveUpdate, Count);

    void Count(ObjectiveTreatmentHelpRequestEventArgs asked) => UpdateObjective(asked.amount);

    public override string GetDescription() => Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_15");
    public override string GetInfoDescription() => GetDescription();
}
