using System.Numerics;

namespace Wendmoor.Goals;

/// <summary>Gives the player goals and pays for them.</summary>
public sealed class ObjectiveController
{
    readonly ObjectivesGenerator generator;

    public ObjectiveController(ObjectiveParser parser) => generator = new(List, parser);

    public ObjectivesSynchronizer List { get; } = new();

    /// <summary>The number of the current random list of goals, counted from 1.</summary>
    public int ToDoCounter => List.ObjectivesCounter - ObjectivesSynchronizer.BeforeFirstToDo;

    /// <summary>Sets the next list of goals, which is either the level's own or a random one.</summary>
    public void UpdateObjectives()
    {
        if (!List.SetObjectives(generator.GetObjectives(Game.Instance.gameState().GetHospitalLevel()), isDynamic: false))
            List.SetObjectives(generator.GetDynamicObjectives(), isDynamic: true);
    }

    bool isLevelNew;

    /// <summary>
    /// Called when a level has been reached. The goals of the old level are removed, but rewards that were earned are paid. Random lists stay
    /// until they are done.
    /// </summary>
    public void LevelReached()
    {
        // On a visit, the new goals have to wait until the player is back, because they depend on what has been built at home.
        if (isLevelNew = VisitingController.Visiting) return;
        if (List is { ObjectivesSet: true, IsDynamicObjective: true }) return;
        foreach (var goal in List.Objectives)
            AnalyticsController.instance.ReportObjectivesStatus(goal.GetObjectiveNameForAnalitics(), goal.Progress, goal.ProgressObjective, goal.IsCompleted);
        // The new level is about to be saved, and these rewards with it.
        foreach (var goal in List.Objectives.Where(static goal => goal.IsRewardWaiting)) goal.Reward.Collect();
        UpdateObjectives();
        List.RewardSeen = false;
    }

    /// <summary>Called when the player is back from a visit, and may have reached a level there.</summary>
    public void ComeHome()
    {
        if (isLevelNew) LevelReached();
    }

    /// <summary>For testing: completes all goals of the current list. Their rewards are still waiting afterwards.</summary>
    public void CompleteAllObjectives()
    {
        foreach (var goal in List.Objectives.ToArray()) goal.CompleteGoal();
    }

    /// <summary>Immediately pays the reward of a goal that was reached. Each reward is paid only once.</summary>
    public bool Claim(Objective goal, Vector2? from = null, float delay = 0)
    {
        if (!goal.IsRewardWaiting || !goal.Reward.Collect(from, delay)) return false;
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    /// <summary>Pays the reward for completing a whole list of goals, which is a random tool, and sets the next list.</summary>
    public bool CollectObjectivesListReward(Vector2? from = null)
    {
        if (List is not { ObjectivesSet: true, IsDynamicObjective: true, ObjectivesCompletedAndClaimed: true }) return false;
        UpdateObjectives();
        var tools = GameData.Current.Medicines.cures[(int)MedicineType.Special].medicines;
        Game.Instance.gameState().Give(new Gift(tools[BaseGameState.RandomNumber(tools.Count)].reference, 1) { Place = from, Delay = 0.75f },
            EconomySource.LevelGoalReward);
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }
}
