using Wendmoor.TutorialSystem;
using Record = Wendmoor.Hospital.Save;

namespace Wendmoor.Tests.Saving;

/// <summary>Tests individual steps of the conversion from one version of the save format to the next.</summary>
public sealed class UpgradeStepTests : IDisposable
{
    readonly TestEngine engine = new();

    public UpgradeStepTests() => TutorialStatus.StepOrder = Array.ConvertAll(TutorialScript.Read().steps, static step => step.tag);

    public void Dispose() => engine.Dispose();

    static Record UpgradeToVersion(int version, Record record) => VersionManager.GetUpgradeUseCaseToVersion(version)!.Upgrade(record, visitingPurpose: false);

    const string SavedWard = "2xBedsRoom$(35,29)/South/working/null;2?0%0?OccupiedBed%OccupiedBed";

    static string FormatPatient(string needs) => $"(38,30)!0!None!False!-1!{needs}!IB^who";

    [Theory]
    [InlineData(70, "*Syrop(0)#1*Syrop(1)#1*Pill(0)#1*Capsule(0)#1", "*Syrop(0)#1*Syrop(1)#1*Pill(0)#1*Capsule(0)#1@False*-1")]
    [InlineData(70, "*Syrop(0)#1*Syrop(1)#1*Shot(0)#1*Pill(0)#1*Capsule(0)#1", "*Syrop(0)#1*Syrop(1)#1*Pill(0)#1*Capsule(0)#1@False*-1")] // no shots in stock
    [InlineData(70, "*Pill(0)#9*Syrop(1)#9*Syrop(0)#1*Pill(0)#9*Capsule(0)#9", "*Pill(0)#9*Syrop(1)#9*Pill(0)#9*Capsule(0)#9@False*-1")] // the cheapest medicine is removed
    [InlineData(105, "@False*-1", "@False*-1")] // there is nothing to pay for
    [InlineData(110, "*Syrop(0)#1@False*-1@1*0.7", "*Syrop(0)#1@False*-1@1*0.7@0@False")]
    [InlineData(110, "@False*-1", "@False*-1@@0@False")] // the third part is missing, so an empty one is added
    public void The_needs_of_patients_are_converted_to_each_version(int version, string needs, string expected)
    {
        const string PatientState = "False*0*31*17*True*False*False*False";
        var line = UpgradeToVersion(version, new Record
        { Elixirs = ["100+1", "101+1", "500+1", "400+1"], ClinicObjectsData = [$"{SavedWard}?{FormatPatient(PatientState + needs)}?"] }).ClinicObjectsData![0];
        Assert.Equal($"{SavedWard}?{FormatPatient(PatientState + expected)}?", line);
    }

    [Theory]
    [InlineData(2, 1)]
    [InlineData(0.5f, 0.5f)]
    public void Patients_from_old_saves_pay_what_they_promised(float coins, float experience)
    {
        engine.Player.patientsHealedEver = 5;
        var price = new MedicineRef(MedicineType.Syrop, 0).Entry.maxPrice;
        var coinReward = (int)(coins * price);
        var experienceReward = (int)(experience * price);
        var needs = $"False*0*{experienceReward}*{coinReward}*True*False*False*False*Syrop(0)#1@False*-1";
        var line = UpgradeToVersion(105, new Record { ClinicObjectsData = [$"{SavedWard}?{FormatPatient(needs)}"] }).ClinicObjectsData![0];
        var patient = new SceneObject("patient").Add(new HospitalCharacterInfo());
        Assert.True(patient.FromString(line.Split('!')[5]));
        patient.UpdateReward();
        Assert.InRange(patient.CoinsForCure, coinReward - 1, coinReward);
        Assert.InRange(patient.EXPForCure, experienceReward - 1, experienceReward + 1);
    }

    [Fact]
    public void Two_patients_with_the_same_needs_stay_separate()
    {
        var patient = FormatPatient("False*0*0*0*True*False*False*False*Syrop(0)#1");
        var save = new Record { ClinicObjectsData = [$"{SavedWard}?{patient}?{patient}", $"{SavedWard}?{patient}"] };
        foreach (var version in (int[])[70, 105, 110]) UpgradeToVersion(version, save);
        Assert.Equal([$"{SavedWard}?{CreateConvertedPatient(0)}?{CreateConvertedPatient(1)}", $"{SavedWard}?{CreateConvertedPatient(2)}"], save.ClinicObjectsData);

        static string CreateConvertedPatient(int number) => FormatPatient($"False*0*0*0*True*False*False*False*Syrop(0)#1@False*-1@0*0@{number}@False");
    }

    [Theory]
    [InlineData(85, 12, "daily_quests_popup_1", "daily_quests_unlocked")]
    [InlineData(85, 5, "daily_quests_popup_1", "vip_flyby_emma_1")]
    [InlineData(85, 12, "treasure_arrow", "daily_quests_unlocked")] // this step no longer exists
    [InlineData(85, 20, "bacteria_george_1", "bacteria_george_1")]
    [InlineData(85, 40, "last_step", "last_step")] // this step no longer exists, and no other one replaces it
    [InlineData(85, 20, null, null)]
    [InlineData(210, 8, "wise_2", "wise_pharmacy")]
    [InlineData(210, 8, "zero", "zero")]
    [InlineData(220, 8, "treasure_arrow", "vip_flyby_emma_1")]
    [InlineData(260, 2, "keep_curing_patients_l2", "level_3")]
    public void Removed_tutorial_steps_are_replaced_by_existing_ones(int version, int level, string? step, string? expected) =>
        Assert.Equal(expected, UpgradeToVersion(version, new Record { Level = level, TutorialStepTag = step }).TutorialStepTag);

    [Fact]
    public void Every_replacement_of_a_tutorial_step_exists()
    {
        foreach (var step in Enum.GetNames<StepTag>())
        {
            var replacement = VersionManager.UpgradeSave(new Record { version = "209", TutorialStepTag = step }, visitingPurpose: false).TutorialStepTag;
            Assert.True(replacement == step || TutorialStatus.StepOrder.Contains(Enum.Parse<StepTag>(replacement!)), $"{step} is replaced by {replacement}, which does not exist");
        }
    }

    [Theory]
    [InlineData(8, "zero", "3;4;5;x", "0;0;0;x")]
    [InlineData(11, "zero", "3;4;5;x", "3;4;5;x")]
    [InlineData(10, "bacteria_george_1", "3;4;5;x", "3;4;5;x")]
    [InlineData(8, "zero", "0;4;5;x", "0;4;5;x")]
    public void Quests_start_again_for_players_who_havent_been_shown_them(int level, string step, string quests, string expected) =>
        Assert.Equal(expected, UpgradeToVersion(150, new Record { Level = level, TutorialStepTag = step, DailyQuest = quests }).DailyQuest);

    [Theory]
    [InlineData("", "Objectives?ObjectivesHint")]
    [InlineData("Gifts?Two", "Gifts?Two!Objectives?ObjectivesDynamic")]
    [InlineData("Gifts?Two!LevelGoals?Old!", "Gifts?Two!Objectives?ObjectivesDynamic!")]
    public void The_campaign_of_goals_is_added_to_the_others(string campaigns, string expected) =>
        Assert.Equal(expected, UpgradeToVersion(95, new Record { CampaignConfigs = campaigns }).CampaignConfigs);

    [Theory]
    [InlineData(120, "CollectPumpkinsActivityGlobalEvent;1;2;a;b;CollectPumpkins;4;10#x",
        "CollectOnMapActivityGlobalEvent;1;2;a;b;CollectOnMap;4;10;Pumpkin#x")]
    [InlineData(120, "CollectPumpkinsActivityGlobalEvent;1", "")]
    [InlineData(205, "Event;1;2;Coin?100?False%LootBox?1?False;Diamond?2?True;x#y", "Event;1;2;{coin;||100#coin1=False%};[diamond;||2#diamond1=True];x!y")]
    [InlineData(205, "Event;1;2;Decoration?1?False?sold_long_ago;Diamond?2?True", "")]
    public void The_towns_event_is_converted_or_dropped(int version, string saved, string expected) =>
        Assert.Equal(expected, UpgradeToVersion(version, new Record { GlobalEvent = saved }).GlobalEvent);

    [Theory]
    [InlineData(70, nameof(Record.Cases), "100?2!1", "78500?2!1")] // saved at time 100000, with six hours between two deliveries
    [InlineData(95, nameof(Record.LevelGoals), "h#ExpandAreaLevelGoal!a!b!c!5!False!x?g2#z", "h#false#ExpandAreaObjective!a!b!c!Diamonds^5^False!x?g2")]
    [InlineData(95, nameof(Record.LevelGoals), "h#CurePatientLevelGoal!1!2!3!5!True!HospitalRoomPatient!y",
        "h#false#CurePatientHospitalRoomObjective!1!2!3!Diamonds^5^True!AnyPatient")]
    [InlineData(205, nameof(Record.GlobalEvent), "E;1;2;GoodieBox?1?True;Luring?2?False", "E;1;2;{bundle;||1@GIFT_BOXES_NAME_1@goodieBox@coin;10|50||1#coin1"
        + "@medicine;1|1||1#RS#dynamic@booster;1|1||0.05#RSB#dynamic=True};[medicine;||2#RS#dynamic=False]")]
    [InlineData(215, nameof(Record.BadgesToShow), "113?114?x?120", "113?108?114")]
    [InlineData(225, nameof(Record.DailyQuest), "3;4;5", "", 9)]
    [InlineData(225, nameof(Record.DailyQuest), "3;4;5", "3;4;5", 10)]
    public void Saved_texts_are_converted_to_the_form_of_each_version(int version, string field, string before, string after, int level = 1)
    {
        var record = new Record { Level = level, saveDateTime = 100000 };
        var fieldInfo = typeof(Record).GetField(field)!;
        fieldInfo.SetValue(record, before);
        Assert.Equal(after, fieldInfo.GetValue(UpgradeToVersion(version, record)));
    }

    [Fact]
    public void The_epidemic_centre_still_asks_for_the_same_medicines()
    {
        List<string>? UpgradeCentre(string isOpen) => UpgradeToVersion(70, new Record { EpidemyData = CreateCentre(isOpen) }).EpidemyData;
        List<string> CreateCentre(string isOpen) => ["Enabled", "1", isOpen, "True", "1", "10!12!50!7", "12", "11!0", "47!0!3"];
        Assert.Equal(["Enabled", "1", "True", "True", "1", "10!13!52!7", "12", "11!0!", "49!0!3!"], UpgradeCentre("True"));
        Assert.Equal(CreateCentre("False"), UpgradeCentre("False"));
    }

    [Theory]
    [InlineData(7, false, false)]
    [InlineData(8, true, false)]
    [InlineData(9, true, true)]
    public void Signs_and_paint_are_pointed_out_to_players_who_have_them(int level, bool hasSigns, bool hasPaint)
    {
        var save = UpgradeToVersion(85, new Record { Level = level });
        Assert.Equal((hasSigns, hasPaint, hasPaint), (save.ShowSignIndicator, save.ShowPaintBadgeClinic, save.ShowPaintBadgeLab));
    }

    [Fact]
    public void A_new_panacea_collector_waits_for_its_lesson()
    {
        var save = UpgradeToVersion(220, new Record { TutorialStepTag = "first_patient_follow", LaboratoryObjectsData = ["PanCollector$(50,50)/West/working/null;3/7"] });
        Assert.Equal(["PanCollector$(56,54)/West/working;0/0"], save.LaboratoryObjectsData);
    }
}
