using System.Numerics;

namespace Wendmoor.Goals;

/// <summary>Gives the player goals and pays for them.</summary>
public sealed class ObjectiveController
{
    readonly ObjectivesGenerator generator;

    public ObjectiveController(ObjectiveParser parser) => generator = new(List, parser);

    public ObjectivesSynchronizer List { get; } = new();

    /// <summary>The number of the player's list of chance.</summary>
    public int ToDoCounter => List.ObjectivesCounter - ObjectivesSynchronizer.BeforeFirstToDo;

    /// <summary>The next list: the level's own, or one of chance.</summary>
    public void UpdateObjectives()
    {
        if (!List.SetObjectives(generator.GetObjectives(Game.Instance.gameState().GetHospitalLevel()), isDynamic: false))
            List.SetObjectives(generator.GetDynamicObjectives(), isDynamic: true);
    }

    bool isLevelNew;

    /// <summary>A level's goals go with it, and nothing that was earned is lost. Lists of chance stay until they are done.</summary>
    public void LevelReached()
    {
        // Goals are measured by what stands, and on a visit that is another player's.
        if (isLevelNew = VisitingController.Visiting) return;
        if (List is { ObjectivesSet: true, IsDynamicObjective: true }) return;
        foreach (var goal in List.Objectives)
            AnalyticsController.instance.ReportObjectivesStatus(goal.GetObjectiveNameForAnalitics(), goal.Progress, goal.ProgressObjective, goal.IsCompleted);
        // The new level is about to be saved, with all that comes with it.
        foreach (var goal in List.Objectives.Where(static goal => goal.IsRewardWaiting)) goal.Reward.Collect();
        UpdateObjectives();
        List.RewardSeen = false;
    }

    /// <summary>The player is back from a visit, and may have reached a level there.</summary>
    public void ComeHome()
    {
        if (isLevelNew) LevelReached();
    }

    /// <summary>For trying things out: all of the present list are reached, and their rewards wait.</summary>
    public void CompleteAllObjectives()
    {
        foreach (var goal in List.Objectives.ToArray()) goal.CompleteGoal();
    }

    /// <summary>Pays for a goal that was reached, at once and once.</summary>
    public bool Claim(Objective goal, Vector2? from = null, float delay = 0)
    {
        if (!goal.IsRewardWaiting || !goal.Reward.Collect(from, delay)) return false;
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    /// <summary>For a whole list: one of the tools that enlarge the stores. The next list comes with it.</summary>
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
