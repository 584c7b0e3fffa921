using Wendmoor.Achievements;

namespace Wendmoor.Tests;

public sealed class AchievementTests : IDisposable
{
    readonly TestClock clock = new();
    readonly Engine engine;
    readonly GameState player;
    readonly AchievementController achievements;

    public AchievementTests()
    {
        engine = new(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 12;
        achievements = new();
        achievements.StartListening();
    }

    public void Dispose()
    {
        achievements.StopListening();
        engine.Dispose();
    }

    static AchievementNotificationCenter Events => AchievementNotificationCenter.Instance;

    static void ReportCuredPatients(int patients) => Events.PatientInClinicCured.Invoke(new AchievementProgressEventArgs(patients));

    [Fact]
    public void The_achievements_keep_the_positions_that_saves_rely_on_and_can_be_earned()
    {
        var table = AchievementDatabase.Current.AchievementItem;
        Assert.Equal(["go_green", "whats_up_doc", "lab_works", "oh_how_cute", "the_mashroom_picker"],
            new[] { 3, 7, 9, 11, 14 }.Select(position => table[position].achievementID));
        Assert.All(table, static info =>
        {
            Assert.Equal((3, 3, 3), (info.requiredValues.Length, info.starRewards.Length, info.diamondRewards.Length));
            Assert.True(info.requiredValues[0] > 1 && info.requiredValues[1] > info.requiredValues[0]
                && info.requiredValues[2] > info.requiredValues[1], info.achievementID);
            Assert.DoesNotContain("required", info.GetQuestText(2));
            Assert.True(Texts.Has(info.titleString));
        });
        int GetLastGoal(string id) => achievements[id].achievementInfo.requiredValues[2];
        int CountTypes(BuildDummyType kind) => GameData.Current.ObjectInfos.GetDrawerObjectsOfTypes([kind]).Count;
        var map = Content.Read<MapConfiguration>("map/hospital.json");
        Assert.InRange(GetLastGoal("hospital_tycoon"), 1, CountTypes(BuildDummyType.DoctorRoom));
        Assert.InRange(GetLastGoal("money_well_spent"), 1, CountTypes(BuildDummyType.ProductionDevice));
        Assert.InRange(GetLastGoal("think_big_get_big"), 1, map.HospitalClinic!.areas.Length + map.Laboratory!.areas.Length);
        Assert.InRange(GetLastGoal("panacea_flow"), 1, GameData.Current.LaboratoryStores.panaceaCollector.Levels.Length - 2);
    }

    [Theory]
    [InlineData(29, 0, 29)]
    [InlineData(30, 1, 30)]
    [InlineData(301, 2, 301)]       // reaches two goals at once
    [InlineData(5000, 3, 3000)]
    [InlineData(int.MaxValue, 3, 3000)]
    public void One_event_can_complete_several_stages(int patients, int stage, int progress)
    {
        ReportCuredPatients(patients);
        ReportCuredPatients(0);
        var achievement = achievements["whats_up_doc"];
        Assert.Equal((stage, progress, stage), (achievement.stage, achievement.progress, achievement.toCollect));
        Assert.Equal(stage == 0, achievements.achievementChecked);
        var savedLines = achievements.SaveToStringList();
        achievements.LoadFromStringList(savedLines);
        Assert.Equal(savedLines, achievements.SaveToStringList());
    }

    [Fact]
    public void Claiming_pays_all_completed_stages_once_and_reports_them_to_the_reception()
    {
        ReportCuredPatients(400);
        var achievement = achievements["whats_up_doc"];
        var before = (player.Diamonds, player.ExperienceAmount);
        var reportedCounts = new List<int>();
        player.AchievementsChanged += () => reportedCounts.Add(player.AchievementsDone);
        Assert.Equal((true, false), (achievement.ClaimReward(), achievement.ClaimReward()));
        Assert.Equal((before.Diamonds + 3, before.ExperienceAmount + 96), (player.Diamonds, player.ExperienceAmount));
        Assert.Equal([1, 2], reportedCounts);
        Assert.Equal(2, achievement.ShownStage);
    }

    [Fact]
    public void The_list_pays_what_is_collected_there_and_the_trophy_returns_until_nothing_is_left()
    {
        UIController.CreateHospitalUI();
        string[] waiting = ["whats_up_doc", "ad_placer"];
        foreach (var (id, progress) in waiting.Zip([30, 9]))
            AllFeatures.Get<AchievementFeature>().Achievements[id].LoadFromString($"{id};1;False;{progress};;;False;1");
        for (var done = 1; done <= waiting.Length; done++)
        {
            AchievementBridge.Instance.OpenList!();
            for (var i = 0; i < 30; i++) engine.Step();
            Assert.False(AchievementBridge.Instance.HasUnseenStage);
            ((Button)engine.Ui.Find($"{waiting[done - 1]}/Collect")!).Click();
            for (var i = 0; i < 30; i++) engine.Step();
            Assert.Equal((done, done < waiting.Length), (player.AchievementsDone, AchievementBridge.Instance.HasUnseenStage));
        }
    }

    [Fact]
    public void Achievements_with_a_time_limit_forget_earlier_progress()
    {
        var achievement = achievements["turbo_doc"];
        void ReportCuredPatient() => Events.TreatmentCenterPatientCured.Invoke(TimedAchievementProgressEventArgs.CreateForNow(amount: 1));
        ReportCuredPatient();
        clock.Now += TimeSpan.FromMinutes(31);
        ReportCuredPatient();
        Assert.Equal((0, 1), (achievement.stage, achievement.progress));
        // The clock is set back, but the last cure still counts as recent.
        clock.Now -= TimeSpan.FromDays(1);
        ReportCuredPatient();
        Assert.Equal((1, 2), (achievement.stage, achievement.progress));
        clock.Now += TimeSpan.FromDays(1);
        achievements.UpdateAchievements();
        Assert.Equal((1, 0), (achievement.stage, achievement.progress));
    }

    [Fact]
    public void Consecutive_days_count_if_they_are_half_a_day_to_a_whole_day_apart()
    {
        var achievement = achievements["i_love_bubbles"];
        int GetProgressAfter(double hours)
        {
            clock.Now += TimeSpan.FromHours(hours);
            Events.BubblePopped.Invoke(TimedAchievementProgressEventArgs.CreateForNow(amount: 1));
            return achievement.progress;
        }
        Assert.Equal([1, 1, 2, 3, 1, 2], new[] { 0, 11, 13, 23.9, 24, 12 }.Select(GetProgressAfter));
        // Setting the clock back doesn't cost the player any progress.
        Assert.Equal([2, 3], new[] { -24 * 900, 20.0 }.Select(GetProgressAfter));
        foreach (var (hours, days) in new[] { (47, 3), (1, 0) })
        {
            clock.Now += TimeSpan.FromHours(hours);
            achievements.UpdateAchievements();
            Assert.Equal(days, achievement.progress);
        }
    }

    [Theory]
    [InlineData("whats_up_doc;0;False;41;;;True;0", 1, 41)]
    [InlineData("whats_up_doc;7;True;-5;;;False;9", 3, 3000)]
    [InlineData("whats_up_doc;one;False;41;;;True;0", 0, 0)]
    [InlineData("", 0, 0)]
    public void A_damaged_line_doesnt_affect_the_others(string line, int stage, int progress)
    {
        var saved = achievements.SaveToStringList();
        saved[8] = line;
        saved[9] = "think_big_get_big;1;False;4;;;False;1";
        achievements.LoadFromStringList(saved);
        Assert.Equal((stage, progress, 4), (achievements["whats_up_doc"].stage, achievements["whats_up_doc"].progress, achievements["think_big_get_big"].progress));
        Assert.Equal(line.Contains("41;;;True") && stage > 0, !achievements.achievementChecked);
        achievements.LoadFromStringList(achievements.SaveToStringList());
    }

    [Fact]
    public void Old_saves_without_counters_get_them_from_the_achievements()
    {
        var saved = achievements.SaveToStringList();
        saved[8] = "whats_up_doc;0;False;20;;;True;0";
        saved[10] = "lab_works;1;False;16;;;True;0";
        saved[12] = "oh_how_cute;0;False;3;;;True;0";
        achievements.LoadFromStringList(saved);
        achievements.EstimateMissingCounts(new Save());
        Assert.Equal(("10;20;0;3;0;0", "16;64;0;0"), (player.PatientsCount.Save(), player.CuresCount.Save()));
        player.CuresCount.Load("5;6;7;8");
        achievements.EstimateMissingCounts(new Save { AdvancedPatientCounter = "1;2;3;4;5;6", AdvancedCuresCounter = "5;6;7;8" });
        Assert.Equal("5;6;7;8", player.CuresCount.Save());
    }
}
