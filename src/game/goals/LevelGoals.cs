namespace Wendmoor.Goals;

/// <summary>Gives the player something to aim for: a few goals with each level, later one list after another.</summary>
public sealed class LevelGoals : Feature
{
    readonly ObjectiveParser parser = new();

    public LevelGoals() => (Campaigns, Goals) = (new(parser), new(parser));

    public CampaignController Campaigns { get; }
    public ObjectiveController Goals { get; }

    public override void Enter(SceneObject scene) => BaseGameState.OnLevelUp += Goals.LevelReached;

    public override void Leave()
    {
        BaseGameState.OnLevelUp -= Goals.LevelReached;
        Goals.List.Deinitialize();
    }

    public override void Read(Arrival arrival)
    {
        Campaigns.SetCampaignConfigs(arrival.Save.CampaignConfigs);
        Goals.List.LoadFromString(arrival.Save.LevelGoals);
    }

    // What stands already counts for a new list.
    public override void ReadLast(Arrival arrival)
    {
        if (!Goals.List.ObjectivesSet) Goals.UpdateObjectives();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.LevelGoals, save => (save.LevelGoals, save.CampaignConfigs) = (Goals.List.SaveToString(), Campaigns.SaveToString()))];
}
