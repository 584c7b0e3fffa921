namespace Wendmoor.Goals;

/// <summary>A goal to ask friends for help with a patient in bed. It is never drawn at random.</summary>
sealed class TreatmentHelpRequestObjective(ObjectivesSynchronizer list) : Objective(list)
{
    protected override void SubscribeToReports() => Subscribe(ObjectiveNotificationCenter.Instance.TreatmentHelpRequestObjectiveUpdate, OnHelpRequested);

    void OnHelpRequested(ObjectiveTreatmentHelpRequestEventArgs request) => UpdateObjective(request.amount);

    public override string GetDescription() => Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_15");
    public override string GetInfoDescription() => GetDescription();
}
