using Wendmoor.Clinics;
using Wendmoor.Goals;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

public sealed class LevelGoalTests : IDisposable
{
    readonly TestClinic hospital = new(level: 2);

    public LevelGoalTests()
    {
        BundleManager.Instance.config = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version");
    }

    public void Dispose() => hospital.Dispose();

    static ObjectiveController Goals => AllFeatures.Get<LevelGoals>().Goals;
    static GameState Player => GameState.Get();
    static ObjectiveNotificationCenter Events => ObjectiveNotificationCenter.Instance;

    static void LoadGoals(int level, string? goals = null, string? campaigns = null)
    {
        Player.hospitalLevel = level;
        var context = new LoadContext(new Save { LevelGoals = goals, CampaignConfigs = campaigns }, new NullableTimePassedObject());
        AllFeatures.Get<LevelGoals>().Read(context);
        AllFeatures.Get<LevelGoals>().ReadAfterRooms(context);
    }

    static string SavedGoals
    {
        get
        {
            var save = new Save();
            foreach (var (_, write) in AllFeatures.Get<LevelGoals>().RecordWriters) write(save);
            return save.LevelGoals!;
        }
    }

    /// <summary>Simulates a day at this level. Objects that can be built several times are only built if this level raises their limit.</summary>
    static void PlayDay(int level)
    {
        var types = GameData.Current.ObjectInfos.DrawerItems.Where(type => type.ComingSoonTextKey is null && type.unlockLVL <= level).ToList();
        foreach (var step in Enum.GetValues<ObjectiveRotatableEventArgs.EventType>())
        {
            foreach (var type in types.Where(type => !type.multiple || type.GetMaxAmountOnLvl(level) > type.GetMaxAmountOnLvl(level - 1)))
                Events.RotatableBuildObjectiveUpdate.Invoke(new ObjectiveRotatableEventArgs(amount: 1, type.Tag, step));
            foreach (var building in Enum.GetValues<ExternalRoomType>().Select(ExternalRoomInfo.Of).Where(room => room.UnlockLvl <= level))
                Events.RenovateSpecialObjectiveUpdate.Invoke(new ObjectiveRotatableEventArgs(amount: 1, building.roomName, step));
        }
        if (!AreaMapController.Map!.RequiredLevelTooLow()) Events.ExpandAreaObjectiveUpdate.Invoke(new ObjectiveExpandAreaEventArgs(amount: 1,
            HospitalArea.Hospital));
        var unlockedMedicines = GameData.Current.Medicines.GetUnlocked(level).ToList();
        foreach (var room in types.OfType<DoctorRoomInfo>().Where(room => unlockedMedicines.Contains(room.cure.Entry)))
        {
            Events.DoctorPatientObjectiveUpdate.Invoke(new ObjectiveDoctorPatientEventArgs(amount: 1, room.Tag, isKid: false));
            if (level >= ExternalRoomInfo.Of(ExternalRoomType.PlayRoom).UnlockLvl)
                Events.DoctorPatientObjectiveUpdate.Invoke(new ObjectiveDoctorPatientEventArgs(amount: 1, room.Tag, isKid: true));
        }
        foreach (var illness in unlockedMedicines.Select(static medicine => medicine.Disease).OfType<DiseaseDatabaseEntry>()
            .Select(static disease => disease.DiseaseType).Distinct())
        {
            Events.HospitalPatientWithDiseaseObjectiveUpdate.Invoke(new ObjectiveHospitalPatientWithDiseaseEventArgs(amount: 1, illness,
                needPlantToCure: unlockedMedicines.Exists(static medicine => medicine.reference.type == MedicineType.BasePlant)));
            if (!types.OfType<DiagnosticRoomInfo>().Any(room => room.TypeOfDiagRoom == GetDiagnosisRoom(illness))) continue;
            Events.DiagnosePatientObjectiveUpdate.Invoke(new ObjectiveEventArgs(amount: 1));
            Events.DiagnosePatientWithDiseaseObjectiveUpdate.Invoke(new ObjectiveDiagnosePatientWithDiseaseEventArgs(amount: 1, illness));
        }
        for (var type = BloodType.Op; type <= BloodType.ABm; type++)
            foreach (var sex in (int[])[0, 1])
                Events.HospitalPatientWithInfoObjectiveUpdate.Invoke(new ObjectiveHospitalPatientWithInfoEventArgs(amount: 1, type, sex,
                    isVIP: level >= ExternalRoomInfo.Of(ExternalRoomType.VIPRoom).UnlockLvl));
        Events.LevelUpObjectiveUpdate.Invoke(new ObjectiveEventArgs(amount: 1));
    }

    static DiagRoomType? GetDiagnosisRoom(DiseaseType illness) => illness switch
    {
        DiseaseType.Brain => DiagRoomType.MRI,
        DiseaseType.Bone => DiagRoomType.XRay,
        DiseaseType.Ear => DiagRoomType.UltraSound,
        DiseaseType.Lungs => DiagRoomType.LungTesting,
        DiseaseType.Kidneys => DiagRoomType.Laser,
        _ => null,
    };

    [Fact]
    public void Every_goal_of_every_level_can_be_reached_with_what_the_player_has_by_then()
    {
        LoadGoals(level: 2);
        Assert.Empty(Goals.GoalList.Objectives);
        var kinds = new HashSet<string>();
        var texts = new HashSet<string>();
        for (var level = 3; level <= 52; level++)
        {
            Player.hospitalLevel = level;
            for (var list = 0; list < (level < 10 ? 1 : 8); list++)
            {
                Goals.UpdateObjectives();
                Assert.Equal(level >= 10, Goals.GoalList.IsDynamicObjective);
                Assert.InRange(Goals.GoalList.Objectives.Count, 3, 5);
                foreach (var goal in Goals.GoalList.Objectives)
                {
                    Assert.False(goal.IsCompleted);
                    Assert.True(goal.Reward.Amount > 0);
                    kinds.Add(goal.GetType().Name + "!" + goal.SaveToString().Split('!').ElementAtOrDefault(5));
                    texts.UnionWith([goal.GetDescription(), goal.GetInfoDescription()]);
                }
                for (var day = 0; day < 200 && !Goals.GoalList.ObjectivesCompleted; day++) PlayDay(level);
                Assert.True(Goals.GoalList.ObjectivesCompleted,
                    $"Level {level}: {string.Join(", ", Goals.GoalList.Objectives.Where(static goal => !goal.IsCompleted).Select(static goal => goal.SaveToString()))}");
            }
        }
        Assert.DoesNotContain(texts, static text => text.Contains("LEVEL_GOAL") || text.Contains('{'));
        foreach (var kind in (string[])["Kid", "SingleRoom", "AnyRoom", "RandomDisease", "RandomGender", "RandomBloodType", "Bacteria", "Plant", "VIP",
            "AnyPatient", "SingleMachine", "AnyMachine"])
            Assert.Contains(kinds, known => known.EndsWith("!" + kind, StringComparison.Ordinal));
        Assert.Contains("LevelUpObjective!", kinds);
    }

    // The minutes are how long these levels take if a player does little more than the tutorial teaches. A doctor treats one patient at a time.
    [Theory]
    [InlineData(3, 4)]
    [InlineData(4, 7)]
    [InlineData(5, 7)]
    [InlineData(6, 12)]
    [InlineData(7, 10)]
    [InlineData(8, 30)]
    [InlineData(9, 50)]
    public void A_level_lasts_long_enough_for_its_goals_at_a_certain_doctor(int level, int minutes)
    {
        LoadGoals(level);
        foreach (var goal in Goals.GoalList.Objectives)
            if (goal.SaveToString().Split('!') is [.., "SingleRoom", var doctor])
                Assert.InRange(goal.ProgressObjective * ((DoctorRoomInfo)GameData.Current.ObjectInfos.Find(doctor)!).cureTime, 1, minutes * 60);
    }

    // The first text is loaded. The second one is what the game then saves, or null if that is the first text again. Unreadable goals are removed.
    [Theory]
    [InlineData("12#True#LevelUpObjective!0!0!1!Coin^40^False?BuildRotatableObjective!0!0!1!Coin^40^False!NoseLab#LevelUp@3!^^?CurePatientSingleDoctorRoom@0!BlueDoc^GreenDoc^#False", null)]
    [InlineData("9#False#CurePatientHospitalRoomObjective!2!2!6!Coin^57^False!RandomBloodType!Ap?DiagnosePatientObjective!0!0!4!Diamonds^1^True!SingleMachine!Bone##True", null)]
    [InlineData("12#True#SingObjective!0!0!1!Coin^40^False?LevelUpObjective!9!7!1!Coin^-40^False#Singing@3!^^?LevelUp@-1!#perhaps",
        "12#True#LevelUpObjective!1!1!1!Coin^0^False#LevelUp@0!^^#True")]
    [InlineData("30#True#RenovateSpecialObjective!0!0!1!Coin^40^False!EPIDEMY_AREA?RenovateSpecialObjective!0!0!1!Coin^40^False!TEA_HOUSE##True",
        "30#True#RenovateSpecialObjective!0!0!1!Coin^40^False!EPIDEMIC_CENTER##True")]
    [InlineData("12#True#LevelUpObjective!0!0!1!Coin^40^False", "12#True#LevelUpObjective!0!0!1!Coin^40^False##True")]
    public void A_list_of_goals_is_read_back_as_it_was_written(string saved, string? repaired)
    {
        LoadGoals(level: 12, saved);
        Assert.Equal(repaired ?? saved, SavedGoals);
    }

    [Theory]
    [InlineData("", true, "Objectives?ObjectivesDynamic")]
    [InlineData("Objectives?ObjectivesHint", true, "Objectives?ObjectivesHint")]
    [InlineData("1^False^True?Default", true, "1^False^True?Default!Objectives?ObjectivesDynamic!")]
    [InlineData("Objectives?LongOver", false, "Objectives?LongOver")]
    public void Players_keep_their_campaign_and_a_damaged_one_costs_no_goals(string saved, bool hasGoals, string expected)
    {
        List<LogLine> log = [];
        Log.SetAsyncContextListener(log.Add);
        LoadGoals(level: 3, campaigns: saved);
        Log.SetAsyncContextListener(null);
        var feature = AllFeatures.Get<LevelGoals>();
        Assert.Equal((hasGoals, expected), (!feature.Campaigns.hintSystemEnabled, feature.Campaigns.SaveToString()));
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }

    [Fact]
    public void Land_bought_for_the_hospital_counts_for_its_goal_and_not_for_that_of_the_laboratory()
    {
        LoadGoals(level: 12, "12#True#ExpandAreaObjective!0!0!2!Coin^40^False!Hospital?ExpandAreaObjective!0!0!1!Coin^40^False!Laboratory##True");
        Player.Coins = 1000;
        hospital.Map.OnTilePress(new Vector2i(31, 26));
        Assert.True(hospital.Map.ConfirmPurchase(onBought: null, onResigned: null));
        Assert.Equal([1, 0], Goals.GoalList.Objectives.Select(static goal => goal.Progress));
        // The clinic is a part of the hospital.
        Events.ExpandAreaObjectiveUpdate.Invoke(new ObjectiveExpandAreaEventArgs(amount: 1, HospitalArea.Clinic));
        Assert.Equal([true, false], Goals.GoalList.Objectives.Select(static goal => goal.IsCompleted));
    }

    [Fact]
    public void A_goal_to_buy_land_is_complete_if_none_is_for_sale_any_more()
    {
        const string LandGoal = "12#True#ExpandAreaObjective!0!0!2!Coin^40^False!Laboratory##True";
        LoadGoals(level: 12, LandGoal);
        Assert.False(Goals.GoalList.ObjectivesCompleted);
        AreaMapController.Map!.GetAreas()[HospitalArea.Laboratory].areasToBuy.Clear();
        LoadGoals(level: 12, LandGoal);
        Assert.True(Goals.GoalList.ObjectivesCompleted);
    }

    [Theory]
    [InlineData("working/null", true)]
    [InlineData("waitingForUser", false)]
    public void A_goal_to_build_a_room_is_complete_if_the_room_is_already_in_use(string roomState, bool isCompleted)
    {
        var timePassed = new HospitalTimePassedObject(0, 0);
        hospital.Map.AddRotatableObject(RotatableObject.GenerateSingleFromSave($"BlueDoc$(24,34)/East/{roomState};0/0/-1.00/None/0;0/0", timePassed)!);
        LoadGoals(level: 12, "12#True#BuildRotatableObjective!0!0!1!Coin^40^False!BlueDoc##True");
        Assert.Equal(isCompleted, Goals.GoalList.ObjectivesCompleted);
    }

    [Theory]
    [InlineData("")]
    [InlineData("a list of wishes")]
    public void Players_without_a_list_get_a_new_one_and_not_another_players(string saved)
    {
        LoadGoals(level: 12, "40#True#LevelUpObjective!0!0!1!Coin^40^False##False");
        LoadGoals(level: 12, saved);
        Assert.Equal((11, 1, true), (Goals.GoalList.ObjectivesCounter, Goals.ToDoCounter, Goals.GoalList.RewardSeen));
    }

    [Fact]
    public void A_goal_counts_its_own_patients_and_pays_once()
    {
        LoadGoals(level: 4, "4#False#CurePatientDoctorRoomObjective!8!8!10!Coin^25^False!SingleRoom!BlueDoc##True");
        var goal = Goals.GoalList.Objectives[0];
        var initialCoins = Player.Coins;
        foreach (var doctor in (string[])["YellowDoc", "BlueDoc"]) ProgressEvents.Report(new PatientCuredByDoctor(doctor, IsChild: false, Disease: null));
        Assert.Equal((9, false), (goal.Progress, Goals.ClaimReward(goal)));
        Events.DoctorPatientObjectiveUpdate.Invoke(new ObjectiveDoctorPatientEventArgs(amount: 5, "BlueDoc", isKid: false));
        Assert.Equal((10, true, false), (goal.Progress, Goals.ClaimReward(goal), Goals.ClaimReward(goal)));
        Assert.Equal(initialCoins + 25, Player.Coins);
        // After a restart, a goal whose reward has been paid can't be claimed again.
        LoadGoals(level: 4, SavedGoals);
        Assert.False(Goals.ClaimReward(Goals.GoalList.Objectives[0]));
    }

    [Fact]
    public void A_new_level_pays_the_completed_goals_of_the_last_one_and_brings_its_own()
    {
        LoadGoals(level: 3, "3#False#CurePatientDoctorRoomObjective!4!4!4!Coin^25^False!AnyRoom?LevelUpObjective!0!0!2!Coin^500^False##True");
        var initialCoins = Player.Coins;
        Player.LevelUp();
        Assert.Equal((4, 25, false), (Goals.GoalList.ObjectivesCounter, Player.Coins - initialCoins - GetCoinGift(4), Goals.GoalList.IsDynamicObjective));
        Assert.Equal(3, Goals.GoalList.Objectives.Count);

        static int GetCoinGift(int level) =>
            BaseGameState.GetHospitalLevelGifts(level).Where(static gift => gift.Type == ResourceType.Coin).Sum(static gift => gift.Amount);
    }

    [Fact]
    public void A_level_gained_on_a_visit_brings_its_goals_when_the_player_is_home_again()
    {
        LoadGoals(level: 4);
        var ownSave = SaveLoadController.GenerateDefaultSave();
        hospital.Map.ReloadGame(SaveLoadController.GenerateDefaultSave(), visitingMode: true, reloadGameState: false);
        Player.LevelUp();
        Assert.Equal(4, Goals.GoalList.ObjectivesCounter);
        hospital.Map.ReloadGame(ownSave, visitingMode: false, reloadGameState: false);
        Goals.OnReturnFromVisit();
        Assert.Equal(5, Goals.GoalList.ObjectivesCounter);
    }

    [Fact]
    public void A_random_list_of_goals_outlasts_new_levels_and_ends_with_a_tool()
    {
        LoadGoals(level: 12);
        var initialGoals = Goals.GoalList.Objectives.ToArray();
        Player.LevelUp();
        Assert.Equal(initialGoals, Goals.GoalList.Objectives);
        foreach (var goal in initialGoals)
        {
            Assert.False(Goals.CollectObjectivesListReward());
            goal.CompleteGoal();
            Goals.ClaimReward(goal);
        }
        var initialToolCount = ToolCount;
        var initialDiamonds = Player.Diamonds;
        Assert.Equal((true, false), (Goals.CollectObjectivesListReward(), Goals.CollectObjectivesListReward()));
        Assert.Equal((initialToolCount + 1, initialDiamonds, 2), (ToolCount, Player.Diamonds, Goals.ToDoCounter));
    }

    sealed class EmptyPanel : BaseHover;

    [Fact]
    public void A_double_click_on_the_map_that_closes_a_panel_doesnt_hit_what_the_returning_goals_push_there()
    {
        LoadGoals(level: 12);
        var hub = UIController.CreateHospitalUI();
        HospitalUIPrefabController.Instance!.ShowMainUI();
        hospital.Map.engineController.MainCamera!.LookingAt = new(31, 0, 35);
        hospital.PlaySeconds(1);
        hub.ObjectivesPanel!.SlideIn(delay: 0);
        hospital.PlaySeconds(1);
        var engine = Engine.Current;
        engine.Input.MovePointer(engine.Ui.ToPixels(engine.Ui.Find("Quests")!.Area.Centre));
        hospital.Map.ChangeOnTouchType(_ => hub.CloseActiveHover());
        hub.Hover<EmptyPanel>().Initialize();
        hospital.PlaySeconds(1);
        Assert.True(hub.ActiveHover is not null && !hub.ObjectivesPanel.IsSlidIn);
        for (var click = 0; click < 2; click++)
        {
            engine.Input.Press(MouseButton.Left);
            hospital.PlaySeconds(0.1f);
            engine.Input.Release(MouseButton.Left);
            hospital.PlaySeconds(0.2f);
        }
        Assert.Null(hub.ActiveHover);
        Assert.True(hub.ObjectivesPanel.IsSlidIn && !hub.isAnyPopupActive());
    }

    [Fact]
    public void A_click_on_Goals_just_as_they_appear_by_themselves_leaves_them_open()
    {
        LoadGoals(level: 4);
        var hub = UIController.CreateHospitalUI();
        HospitalUIPrefabController.Instance!.ShowMainUI();
        hospital.PlaySeconds(1);
        Goals.GoalList.Objectives[0].CompleteGoal();
        hospital.PlaySeconds(0.5f);
        ClickGoals();
        Assert.True(hub.ObjectivesPanel!.IsSlidIn);
        hospital.PlaySeconds(1);
        ClickGoals();
        Assert.False(hub.ObjectivesPanel.IsSlidIn);
        // Goals that the player has opened can be closed again immediately.
        hospital.PlaySeconds(0.5f);
        ClickGoals();
        hospital.PlaySeconds(0.5f);
        Assert.True(hub.ObjectivesPanel.IsSlidIn);
        ClickGoals();
        Assert.False(hub.ObjectivesPanel.IsSlidIn);

        void ClickGoals()
        {
            var engine = Engine.Current;
            engine.Input.MovePointer(engine.Ui.ToPixels(engine.Ui.Find("Goals/Toggle")!.Area.Centre));
            engine.Input.Press(MouseButton.Left);
            hospital.PlaySeconds(0.1f);
            engine.Input.Release(MouseButton.Left);
            hospital.PlaySeconds(0.1f);
        }
    }

    [Fact]
    public void The_panel_pays_each_goal_and_then_replaces_the_whole_list()
    {
        LoadGoals(level: 12, "12#True#LevelUpObjective!1!1!1!Coin^40^False?LevelUpObjective!0!0!1!Coin^300^False##True");
        var initialCoins = Player.Coins;
        UIController.CreateHospitalUI();
        HospitalUIPrefabController.Instance!.ShowMainUI();
        ClickButton("Goals/Toggle");
        ClickButton("Goal/Claim");
        Assert.Equal(initialCoins + 40, Player.Coins);
        Goals.GoalList.Objectives[1].CompleteGoal();
        hospital.PlaySeconds(5);
        ClickButton("Goals/Toggle");
        ClickButton("List reward/Collect");
        Assert.Equal((initialCoins + 340, 3), (Player.Coins, Goals.ToDoCounter));

        void ClickButton(string button)
        {
            ((Button)Engine.Current.Ui.Find(button)!).Click();
            hospital.PlaySeconds(1);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_list_shows_where_a_reward_is_waiting(bool isReachedWhileListIsOpen)
    {
        const string OpenGoal = "LevelUpObjective!0!0!1!Coin^40^False";
        LoadGoals(level: 12, $"12#True#{OpenGoal}?{OpenGoal}?{OpenGoal}?{OpenGoal}?{OpenGoal}##True");
        UIController.CreateHospitalUI();
        HospitalUIPrefabController.Instance!.ShowMainUI();
        if (!isReachedWhileListIsOpen) Goals.GoalList.Objectives[4].CompleteGoal();
        UIController.getHospital!.ObjectivesPanel!.SlideIn(delay: 0);
        hospital.PlaySeconds(1);
        if (isReachedWhileListIsOpen) Goals.GoalList.Objectives[4].CompleteGoal();
        hospital.PlaySeconds(2);
        var ui = Engine.Current.Ui;
        var claimButton = ui.FindAll("Goal/Claim").Single(static button => button.IsActive);
        Assert.InRange(claimButton.Area.Bottom, 0, ui.Find("Goals/Sheet/List")!.Area.Bottom);
    }

    [Fact]
    public void The_explanations_open_at_the_first_goal_that_is_still_to_be_reached()
    {
        const string OpenGoal = "LevelUpObjective!0!0!1!Coin^40^False", ReachedGoal = "LevelUpObjective!1!1!1!Coin^40^True";
        LoadGoals(level: 12, $"12#True#{ReachedGoal}?{ReachedGoal}?{ReachedGoal}?{ReachedGoal}?{OpenGoal}##True");
        UIController.CreateHospitalUI();
        HospitalUIPrefabController.Instance!.ShowMainUI();
        UIController.getHospital!.ObjectivesPanel!.SlideIn(delay: 0);
        hospital.PlaySeconds(1);
        var ui = Engine.Current.Ui;
        ((Button)ui.Find("Goals/Info")!).Click();
        hospital.PlaySeconds(2);
        Assert.InRange(ui.FindAll("ObjectivesInfoPopup/Goal")[^1].Area.Bottom, 0, ui.Find("ObjectivesInfoPopup/List")!.Area.Bottom);
    }

    static int ToolCount => GameData.Current.Medicines.cures[(int)MedicineType.Special].medicines.Sum(static tool => Player.GetCureCount(tool.reference));
}
