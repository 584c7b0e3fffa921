namespace Wendmoor.Goals;

/// <summary>Creates the lists of goals. A list either belongs to a level or is drawn at random.</summary>
public sealed class ObjectivesGenerator(ObjectivesSynchronizer list, ObjectiveParser parser)
{
    const int FirstLevel = 3, MostGoals = 5;

    /// <summary>Returns the goals that the settings define for a level. Most levels have none.</summary>
    public List<Objective> GetObjectives(int level)
    {
        if (level < FirstLevel) return [];
        if (list.ObjectivesCounter == 0) list.ObjectivesCounter = Math.Min(level, ObjectivesSynchronizer.BeforeFirstToDo);
        return [.. parser.GetObjectives(level).Select(entry => Objective.Of(entry, list)).OfType<Objective>()];
    }

    public List<Objective> GetDynamicObjectives()
    {
        if (!ObjectivesSynchronizer.IsTODOsActive) return [];
        list.ObjectivesCounter = Math.Max(list.ObjectivesCounter, ObjectivesSynchronizer.BeforeFirstToDo);
        if (!parser.IsObjectivesCanBeDynamicGenerates()) return [];
        List<Objective> goals = [];
        if (RandomFirstObjective() is { } first) goals.Add(first);
        if (new LevelUpObjective(list) is var levelUp && levelUp.InitWithRandom()) goals.Add(levelUp);
        return [.. goals, .. RandomOtherObjectives(MostGoals - goals.Count)];
    }

    /// <summary>Returns a random goal: to build something, to renovate a building, or to buy land. Returns null if none of these is possible.</summary>
    Objective? RandomFirstObjective()
    {
        var offered = Offered(new BuildRotatableObjective(list), new RenovateSpecialObjective(list), new ExpandAreaObjective(list));
        return offered.Count > 0 ? offered[BaseGameState.RandomNumber(offered.Count)] : null;
    }

    // Creates goals to cure or examine patients, and then removes goals at random until no more than the requested number are left.
    List<Objective> RandomOtherObjectives(int howManyToRandom)
    {
        List<Objective> goals =
        [
            .. OneOf(new CurePatientDoctorRoomObjective(list, DoctorPatientType.SingleRoom), new CurePatientDoctorRoomObjective(list)),
            .. Offered(new CurePatientDoctorRoomObjective(list, DoctorPatientType.Kid),
                Cure(HospitalPatientType.RandomDisease), Cure(HospitalPatientType.AnyPatient),
                Cure(HospitalPatientType.RandomGender), Cure(HospitalPatientType.RandomBloodType),
                Cure(HospitalPatientType.Plant), Cure(HospitalPatientType.VIP), Cure(HospitalPatientType.Bacteria)),
            .. OneOf(new DiagnosePatientObjective(list, DiagnosePatientType.SingleMachine), new DiagnosePatientObjective(list)),
        ];
        while (goals.Count > howManyToRandom) goals.RemoveAt(BaseGameState.RandomNumber(goals.Count));
        return goals;
    }

    CurePatientHospitalRoomObjective Cure(HospitalPatientType kind) => new(list, kind);

    static List<Objective> OneOf(Objective one, Objective other)
    {
        var offered = Offered(one, other);
        if (offered.Count > 1) offered.RemoveAt(BaseGameState.RandomNumber(offered.Count));
        return offered;
    }

    static List<Objective> Offered(params Objective[] goals) => [.. goals.Where(static goal => goal.InitWithRandom())];
}
