using Wendmoor.Goals;

namespace Wendmoor.Tests;

public sealed class LevelGoalTests : IDisposable
{
    readonly ClinicHospital hospital = new(level: 2);

    public LevelGoalTests()
    {
        BundleManager.Instance.config = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version");
    }

    public void Dispose() => hospital.Dispose();

    static ObjectiveController Goals => AllFeatures.Of<LevelGoals>().Goals;
    static GameState Player => GameState.Get();
    static ObjectiveNotificationCenter Reports => ObjectiveNotificationCenter.Instance;

    static void Arrive(int level, string? goals = null)
    {
        Player.hospitalLevel = level;
        var arrival = new Arrival(new Save { LevelGoals = goals }, new NullableTimePassedObject());
        AllFeatures.Of<LevelGoals>().Read(arrival);
        AllFeatures.Of<LevelGoals>().ReadLast(arrival);
    }

    static string Written
    {
        get
        {
            var save = new Save();
            foreach (var (_, write) in AllFeatures.Of<LevelGoals>().Writes) write(save);
            return save.LevelGoals!;
        }
    }

    static void Cure(int patients, string room = "BlueDoc") => Reports.DoctorPatientObjectiveUpdate.Invoke(new ObjectiveDoctorPatientEventArgs(patients, room, isKid: false));

    /// <summary>A day on which the player does once whatever the level allows, having built all that earlier levels did.</summary>
    static void PlayDay(int level)
    {
        var types = GameData.Current.Shop.DrawerItems.Where(type => type.WaitsFor is null && type.unlockLVL <= level).ToList();
        foreach (var step in Enum.GetValues<ObjectiveRotatableEventArgs.EventType>())
        {
            foreach (var type in types.Where(type => !type.multiple || type.GetMaxAmountOnLvl(level) > type.GetMaxAmountOnLvl(level - 1)))
                Reports.RotatableBuildObjectiveUpdate.Invoke(new ObjectiveRotatableEventArgs(1, type.Tag, step));
            foreach (var building in Enum.GetValues<ExternalRoomType>().Select(ExternalRoomInfo.Of).Where(room => room.UnlockLvl <= level))
                Reports.RenovateSpecialObjectiveUpdate.Invoke(new ObjectiveRotatableEventArgs(1, building.roomName, step));
        }
        if (!AreaMapController.Map!.RequiredLevelTooLow()) Reports.ExpandAreaObjectiveUpdate.Invoke(new ObjectiveExpandAreaEventArgs(1, HospitalArea.Hospital));
        var known = GameData.Current.Medicines.KnownAt(level).Where(Curable.Now).ToList();
        foreach (var room in types.OfType<DoctorRoomInfo>().Where(room => known.Contains(room.cure.Entry)))
        {
            Reports.DoctorPatientObjectiveUpdate.Invoke(new ObjectiveDoctorPatientEventArgs(1, room.Tag, isKid: false));
            if (level >= ExternalRoomInfo.Of(ExternalRoomType.PlayRoom).UnlockLvl) Reports.DoctorPatientObjectiveUpdate.Invoke(new ObjectiveDoctorPatientEventArgs(1, room.Tag, isKid: true));
        }
        foreach (var illness in known.Select(static medicine => medicine.Disease).OfType<DiseaseDatabaseEntry>().Select(static disease => disease.DiseaseType).Distinct())
        {
            Reports.HospitalPatientWithDiseaseObjectiveUpdate.Invoke(new ObjectiveHospitalPatientWithDiseaseEventArgs(1, illness, needPlantToCure: false));
            if (!types.OfType<DiagnosticRoomInfo>().Any(room => room.TypeOfDiagRoom == RoomFor(illness))) continue;
            Reports.DiagnosePatientObjectiveUpdate.Invoke(new ObjectiveEventArgs(1));
            Reports.DiagnosePatientWithDiseaseObjectiveUpdate.Invoke(new ObjectiveDiagnosePatientWithDiseaseEventArgs(1, illness));
        }
        for (var type = BloodType.Op; type <= BloodType.ABm; type++)
            foreach (var sex in (int[])[0, 1]) Reports.HospitalPatientWithInfoObjectiveUpdate.Invoke(new ObjectiveHospitalPatientWithInfoEventArgs(1, type, sex, isVIP: level >= ExternalRoomInfo.Of(ExternalRoomType.VIPRoom).UnlockLvl));
        Reports.LevelUpObjectiveUpdate.Invoke(new ObjectiveEventArgs(1));
    }

    static DiagRoomType? RoomFor(DiseaseType illness) => illness switch
    {
        DiseaseType.Brain => DiagRoomType.MRI, DiseaseType.Bone => DiagRoomType.XRay, DiseaseType.Ear => DiagRoomType.UltraSound, DiseaseType.Lungs => DiagRoomType.LungTesting,
        DiseaseType.Kidneys => DiagRoomType.Laser, _ => null,
    };

    [Fact]
    public void Every_goal_of_every_level_can_be_reached_with_what_the_player_has_by_then()
    {
        Arrive(2);
        Assert.Empty(Goals.List.Objectives);
        var (kinds, texts) = (new HashSet<string>(), new HashSet<string>());
        for (var level = 3; level <= 52; level++)
        {
            Player.hospitalLevel = level;
            for (var list = 0; list < (level < 10 ? 1 : 8); list++)
            {
                Goals.UpdateObjectives();
                Assert.Equal(level >= 10, Goals.List.IsDynamicObjective);
                Assert.InRange(Goals.List.Objectives.Count, 3, 5);
                foreach (var goal in Goals.List.Objectives)
                {
                    Assert.False(goal.IsCompleted);
                    Assert.InRange(goal.Reward.Amount, 1, 2500);
                    kinds.Add(goal.GetType().Name + "!" + goal.SaveToString().Split('!').ElementAtOrDefault(5));
                    texts.UnionWith([goal.GetDescription(), goal.GetInfoDescription()]);
                }
                for (var day = 0; day < 200 && !Goals.List.ObjectivesCompleted; day++) PlayDay(level);
                Assert.True(Goals.List.ObjectivesCompleted, $"Level {level}: {string.Join(", ", Goals.List.Objectives.Where(static goal => !goal.IsCompleted).Select(static goal => goal.SaveToString()))}");
            }
        }
        Assert.DoesNotContain(texts, static text => text.Contains("LEVEL_GOAL") || text.Contains('{'));
        foreach (var kind in (string[])["Kid", "SingleRoom", "AnyRoom", "RandomDisease", "RandomGender", "RandomBloodType", "Bacteria", "VIP", "AnyPatient", "SingleMachine", "AnyMachine"])
            Assert.Contains(kinds, known => known.EndsWith("!" + kind, StringComparison.Ordinal));
        Assert.Contains("LevelUpObjective!", kinds);
    }
}
