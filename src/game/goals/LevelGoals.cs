namespace Wendmoor.Goals;

/// <summary>
/// Gives the player something to aim for: at low levels a few goals that belong to the level, and later one random list of goals after another.
/// </summary>
public sealed class LevelGoals : Feature
{
    readonly ObjectiveParser parser = new();

    public LevelGoals()
    {
        Campaigns = new(parser);
        Goals = new(parser);
    }

    public CampaignController Campaigns { get; }
    public ObjectiveController Goals { get; }

    /// <summary>Goals can make progress in every scene, but new lists of goals are only created in the hospital.</summary>
    public override Scenes Scenes => Scenes.All;

    public override void EnterScene(SceneObject scene)
    {
        if (IsInHospital) BaseGameState.OnLevelUp += Goals.OnLevelReached;
        // If a goal is reached in another scene, the goals' button shows a badge when the player is back in the hospital.
        else Goals.GoalList.GoalReached += _ => Goals.GoalList.RewardSeen = false;
    }

    public override void LeaveScene()
    {
        BaseGameState.OnLevelUp -= Goals.OnLevelReached;
        Goals.GoalList.Deinitialize();
    }

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        hub.ObjectivesPanel = new ObjectivesPanelUI(hub, Goals, () => !Campaigns.hintSystemEnabled);
        hub.VisitChanged += visit => { if (visit is null) Goals.OnReturnFromVisit(); };
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
        [("goals-explained", static hub => hub.Popup<ObjectivesInfoPopup>().Open(ShowSampleGoals(reachedCount: 1)))];

    /// <summary>Replaces the player's goals with made-up ones, so that developers can look at them without playing.</summary>
    public static ObjectiveController ShowSampleGoals(int reachedCount, bool areClaimed = false)
    {
        var feature = AllFeatures.Get<LevelGoals>();
        feature.Campaigns.hintSystemEnabled = false;
        string[] goals =
        [
            "BuildRotatableObjective!0!0!1!Coin^49^False!NoseLab", "CurePatientDoctorRoomObjective!0!0!12!Coin^49^False!SingleRoom!BlueDoc",
            "CurePatientHospitalRoomObjective!3!3!8!Coin^49^False!AnyPatient",
            "CurePatientHospitalRoomObjective!1!1!4!Coin^49^False!RandomGender!1", "LevelUpObjective!0!0!1!Coin^49^False",
        ];
        feature.Goals.GoalList.LoadFromString($"13#True#{string.Join('?', goals).Replace("False", $"{areClaimed}")}##True");
        foreach (var goal in feature.Goals.GoalList.Objectives.Take(reachedCount)) goal.CompleteGoal();
        return feature.Goals;
    }

    public override void Read(LoadContext context)
    {
        Campaigns.SetCampaignConfigs(context.Save.CampaignConfigs);
        Goals.GoalList.LoadFromString(context.Save.LevelGoals);
    }

    // New goals are created after the rooms have been loaded, because rooms that already exist count towards them.
    public override void ReadAfterRooms(LoadContext context)
    {
        if (!IsInHospital) return;
        if (!Goals.GoalList.ObjectivesSet) Goals.UpdateObjectives();
        foreach (var goal in Goals.GoalList.Objectives) goal.ValidateGoal();
    }

    /// <summary>A reminder for the time when the doctors will have cured enough patients to reach a goal. Only the first such goal is considered.</summary>
    public override IEnumerable<Reminder> Reminders =>
        IsInHospital && Goals.GoalList.Objectives.OfType<CurePatientDoctorRoomObjective>().FirstOrDefault() is { IsCompleted: false } goal
        && (int)AlgorithmHolder.GetShortestTimeToPushDueToDocPatientCure(goal.Rooms.Select(static room => room.CureProgress),
            goal.ProgressObjective - goal.Progress) is >= 1 and var seconds
            ? [new(ReminderPriority.LevelGoal, seconds, ReminderKind.LevelGoal)] : [];

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.LevelGoals, WriteDataChangedByVisits)];

    // A reward may be paid when a visit is already beginning, so the goals are also saved during visits.
    public override void WriteDataChangedByVisits(Save save)
    {
        save.LevelGoals = Goals.GoalList.SaveToString();
        save.CampaignConfigs = Campaigns.SaveToString();
    }
}
