namespace Wendmoor.Goals;

/// <summary>Creates the lists of goals. A list either belongs to a level or is drawn at random.</summary>
public sealed class ObjectivesGenerator(ObjectivesSynchronizer list, ObjectiveParser parser)
{
    const int FirstLevel = 3, MaxGoals = 5;

    /// <summary>Returns the goals that the settings define for a level. Most levels have none.</summary>
    public List<Objective> GetObjectives(int level)
    {
        if (level < FirstLevel) return [];
        if (list.ObjectivesCounter == 0) list.ObjectivesCounter = Math.Min(level, ObjectivesSynchronizer.FirstLevelWithRandomLists);
        return [.. parser.GetObjectives(level).Select(entry => Objective.Create(entry, list)).OfType<Objective>()];
    }

    public List<Objective> GetDynamicObjectives()
    {
        if (!ObjectivesSynchronizer.IsTODOsActive) return [];
        list.ObjectivesCounter = Math.Max(list.ObjectivesCounter, ObjectivesSynchronizer.FirstLevelWithRandomLists);
        if (!parser.IsObjectivesCanBeDynamicGenerates()) return [];
        List<Objective> goals = [];
        if (RandomFirstObjective() is { } first) goals.Add(first);
        if (new LevelUpObjective(list) is var levelUp && levelUp.InitWithRandom()) goals.Add(levelUp);
        return [.. goals, .. RandomOtherObjectives(MaxGoals - goals.Count)];
    }

    /// <summary>Returns a random goal to build something, renovate a building or buy land. Returns null if none of these is possible.</summary>
    Objective? RandomFirstObjective()
    {
        var possible = InitPossibleGoals(new BuildRotatableObjective(list), new RenovateSpecialObjective(list), new ExpandAreaObjective(list));
        return possible.Count > 0 ? possible[BaseGameState.RandomNumber(possible.Count)] : null;
    }

    // Creates goals to cure or examine patients, and then removes goals at random until no more than the requested number are left.
    List<Objective> RandomOtherObjectives(int howManyToRandom)
    {
        List<Objective> goals =
        [
            .. PickPossibleGoal(new CurePatientDoctorRoomObjective(list, DoctorPatientType.SingleRoom), new CurePatientDoctorRoomObjective(list)),
            .. InitPossibleGoals(new CurePatientDoctorRoomObjective(list, DoctorPatientType.Kid),
                CreateCureGoal(HospitalPatientType.RandomDisease), CreateCureGoal(HospitalPatientType.AnyPatient),
                CreateCureGoal(HospitalPatientType.RandomGender), CreateCureGoal(HospitalPatientType.RandomBloodType),
                CreateCureGoal(HospitalPatientType.Plant), CreateCureGoal(HospitalPatientType.VIP), CreateCureGoal(HospitalPatientType.Bacteria)),
            .. PickPossibleGoal(new DiagnosePatientObjective(list, DiagnosePatientType.SingleMachine), new DiagnosePatientObjective(list)),
        ];
        while (goals.Count > howManyToRandom) goals.RemoveAt(BaseGameState.RandomNumber(goals.Count));
        return goals;
    }

    CurePatientHospitalRoomObjective CreateCureGoal(HospitalPatientType kind) => new(list, kind);

    static List<Objective> PickPossibleGoal(Objective one, Objective other)
    {
        var possible = InitPossibleGoals(one, other);
        if (possible.Count > 1) possible.RemoveAt(BaseGameState.RandomNumber(possible.Count));
        return possible;
    }

    static List<Objective> InitPossibleGoals(params Objective[] goals) => [.. goals.Where(static goal => goal.InitWithRandom())];
}
