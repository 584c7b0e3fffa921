using System.Numerics;

namespace Wendmoor.Goals;

/// <summary>Gives the player goals and pays the rewards for them.</summary>
public sealed class ObjectiveController
{
    readonly ObjectivesGenerator generator;

    public ObjectiveController(ObjectiveParser parser) => generator = new(GoalList, parser);

    public ObjectivesSynchronizer GoalList { get; } = new();

    /// <summary>The number in the title of a random list of goals. The player's first random list is number 1.</summary>
    public int ToDoCounter => GoalList.ObjectivesCounter - ObjectivesSynchronizer.FirstLevelWithRandomLists;

    /// <summary>Replaces the goals with those for the player's level or, if there are none, with random ones. The new list may be empty.</summary>
    public void UpdateObjectives()
    {
        if (!GoalList.SetObjectives(generator.GetObjectives(Game.Instance.gameState().GetHospitalLevel()), isDynamic: false))
            GoalList.SetObjectives(generator.GetDynamicObjectives(), isDynamic: true);
    }

    bool hasPendingLevel;

    /// <summary>
    /// Called when the player has reached a new level. Pays the rewards that haven't been collected yet and replaces the goals of the old level.
    /// A random list stays until it has been completed.
    /// </summary>
    public void OnLevelReached()
    {
        // On a visit, the new goals have to wait until the player is back, because they depend on what has been built at home.
        if (hasPendingLevel = VisitingController.Visiting) return;
        if (GoalList is { ObjectivesSet: true, IsDynamicObjective: true }) return;
        foreach (var goal in GoalList.Objectives)
            AnalyticsController.instance.ReportObjectivesStatus(goal.GetObjectiveNameForAnalitics(), goal.Progress, goal.ProgressObjective, goal.IsCompleted);
        // The caller usually saves the game right after this, so these rewards aren't saved one by one.
        foreach (var goal in GoalList.Objectives.Where(static goal => goal.IsRewardWaiting)) goal.Reward.Collect();
        UpdateObjectives();
        GoalList.RewardSeen = false;
    }

    /// <summary>Called when the player is back from a visit. Handles a new level that was reached in the meantime.</summary>
    public void OnReturnFromVisit()
    {
        if (hasPendingLevel) OnLevelReached();
    }

    /// <summary>Lets developers complete all goals of the current list.</summary>
    public void CompleteAllObjectives()
    {
        foreach (var goal in GoalList.Objectives.ToArray()) goal.CompleteGoal();
    }

    /// <summary>
    /// Pays the reward of a goal that has been reached, and saves the game. Returns false if there is nothing to pay, for example because the
    /// reward has already been claimed.
    /// </summary>
    public bool ClaimReward(Objective goal, Vector2? iconStart = null, float delay = 0)
    {
        if (!goal.IsRewardWaiting || !goal.Reward.Collect(iconStart, delay)) return false;
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    /// <summary>
    /// Gives the player a random special item, such as a hammer, as the reward for completing a random list of goals, and creates the next list.
    /// </summary>
    public bool CollectObjectivesListReward(Vector2? iconStart = null)
    {
        if (GoalList is not { ObjectivesSet: true, IsDynamicObjective: true, ObjectivesCompletedAndClaimed: true }) return false;
        UpdateObjectives();
        var tools = GameData.Current.Medicines.cures[(int)MedicineType.Special].medicines;
        var tool = tools[BaseGameState.RandomNumber(tools.Count)].reference;
        Game.Instance.gameState().Give(new Gift(tool, amount: 1) { CanvasPosition = iconStart, Delay = 0.75f },
            EconomySource.LevelGoalReward);
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }
}
