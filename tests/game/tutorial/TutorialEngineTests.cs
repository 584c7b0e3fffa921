using Wendmoor.TutorialChain;
using Wendmoor.TutorialSystem;
using TutorialController = Wendmoor.TutorialSystem.TutorialController;
using static Wendmoor.TutorialSystem.ConditionalOperation;

namespace Wendmoor.Tests.Tutorials;

public sealed class TutorialEngineTests : IDisposable
{
    readonly TestEngine game = new(level: 5);
    readonly List<string> log = [];

    public void Dispose() => game.Dispose();

    static void ReportLevelUp(int level) => NotificationCenter.Instance.LevelUp.Invoke(new LevelUpEventArgs(level));

    // Stages --------------------------------------------------------------------------------------------------------------

    TutorialStep CreateStep(LogicalOperator logicalOperator, params Trigger[] triggers)
    {
        var stages = new[] { new TutorialStepStage(), new TutorialStepStage() };
        for (var i = 0; i < stages.Length; i++)
        {
            var name = i;
            stages[i].onStartTriggerables.Add(new(() => log.Add($"start {name}"), isPermanent: false));
            stages[i].onEndtriggerables.Add(new(() => log.Add($"end {name}"), isPermanent: false));
            stages[i].onEndtriggerables.Add(new(() => log.Add($"open {name}"), isPermanent: true));
        }
        stages[0].triggerLogicalOperator = logicalOperator;
        stages[0].triggers.AddRange(triggers);
        return new TutorialStep { stages = stages };
    }

    void StartStep(TutorialStep step, int stage = 0) => step.StartStep(_ => log.Add("over"), static (_, _) => { }, stage);

    static Trigger CreateTrigger(string name, int times = 1, params SingletonArg[]? arguments) =>
        new(NotificationCenter.Instance, name, times, arguments is { Length: 0 } ? null : arguments);

    [Theory]
    [InlineData(LogicalOperator.OR, "start 0, end 0, open 0, start 1")]
    [InlineData(LogicalOperator.AND, "start 0")]
    public void One_of_two_events_is_only_enough_if_the_step_says_so(LogicalOperator logicalOperator, string expected)
    {
        StartStep(CreateStep(logicalOperator, CreateTrigger("LevelUp"), CreateTrigger("DrawerOpened")));
        ReportLevelUp(2);
        Assert.Equal(expected, string.Join(", ", log));
        NotificationCenter.Instance.DrawerOpened.Invoke(new DrawerOpenedEventArgs());
        Assert.Equal("start 0, end 0, open 0, start 1", string.Join(", ", log));
    }

    [Fact]
    public void Resuming_at_a_later_stage_repeats_what_the_earlier_ones_have_unlocked()
    {
        StartStep(CreateStep(LogicalOperator.OR, CreateTrigger("LevelUp")), stage: 1);
        ReportLevelUp(2);
        Assert.Equal(["open 0", "start 1"], log);
    }

    [Fact]
    public void A_stage_whose_conditions_are_already_met_ends_at_once()
    {
        var step = CreateStep(LogicalOperator.OR, CreateTrigger("LevelUp"));
        foreach (var stage in step.stages)
        {
            stage.conditions.AddRange([static () => true, static () => false]);
            stage.conditionLogicalOperator = LogicalOperator.OR;
        }
        StartStep(step);
        Assert.Equal(["start 0", "open 0", "start 1", "open 1", "over"], log);
        Assert.True(step.Completed);
    }

    [Theory]
    [InlineData("newLevel", GreaterThanOrEqual, "5", 5, true)]
    [InlineData("newLevel", GreaterThanOrEqual, "5", 4, false)]
    [InlineData("newLevel", NotEqual, "5", 4, true)]
    [InlineData("newLevel", LessThan, "abc", 4, false)]
    [InlineData("newLevl", Equal, "4", 4, false)]
    public void An_event_only_counts_if_its_values_match_the_step(string name, ConditionalOperation operation, string value, int level, bool isMet)
    {
        StartStep(CreateStep(LogicalOperator.OR, CreateTrigger("LevelUp", 1, new SingletonArg(name, operation, value))));
        ReportLevelUp(level);
        Assert.Equal(isMet, log.Contains("start 1"));
    }

    [Fact]
    public void A_step_may_require_an_event_more_than_once()
    {
        StartStep(CreateStep(LogicalOperator.OR, CreateTrigger("LevelUp", times: 3)));
        ReportLevelUp(2);
        ReportLevelUp(3);
        Assert.DoesNotContain("start 1", log);
        ReportLevelUp(4);
        Assert.Contains("start 1", log);
    }

    // From step to step ---------------------------------------------------------------------------------------------------

    static readonly string[] unlockingCalls = ["GameState.SetTreatmentRoomTutorialMode(true)"];

    static TutorialController CreateTutorialController(params ScriptedStep[] anytime)
    {
        ScriptedStep[] steps =
        [
            new() { tag = StepTag.zero }, new() { tag = StepTag.first_msg, opens = unlockingCalls }, new() { tag = StepTag.level_3 },
            new() { tag = StepTag.daily_quests_unlocked }, new() { tag = StepTag.daily_quests_popup_1 },
            new() { tag = StepTag.emma_on_Xray }, new() { tag = StepTag.diagnose_xray_build }, new() { tag = StepTag.positive_energy_text },
            new() { tag = StepTag.level_15 },
            new() { tag = StepTag.SKIP_TUTORIALS_TO_THIS_STEP },
        ];
        var scene = new SceneObject("Tutorial");
        var tutorialController = scene.Add(new TutorialController(scene.Add(new HospitalTutorialController())));
        tutorialController.SetupSteps(new TutorialScript(StepTag.SKIP_TUTORIALS_TO_THIS_STEP, steps, anytime));
        return tutorialController;
    }

    [Theory]
    [InlineData(StepTag.level_3, StepTag.level_3, true)]
    [InlineData(StepTag.diagnose_xray_build, StepTag.diagnose_xray_build, true)] // building takes hours, so the tutorial continues at this step
    [InlineData(StepTag.positive_energy_text, StepTag.emma_on_Xray, true)] // the patient's card is closed after loading
    [InlineData(StepTag.daily_quests_popup_1, StepTag.daily_quests_unlocked, true)] // the list of quests is closed after loading
    [InlineData(StepTag.wise_2, StepTag.zero, true)] // this step isn't in the script
    [InlineData(StepTag.zero, StepTag.zero, false)]
    public void The_tutorial_continues_where_it_stopped_and_keeps_everything_unlocked(StepTag saved, StepTag expected, bool isOpen)
    {
        var tutorialController = CreateTutorialController();
        tutorialController.Init(saved);
        game.Step(2);
        Assert.Equal((expected, isOpen), (tutorialController.CurrentStepTag, game.Player.IsTreatmentRoomInTutorialMode));
    }

    [Fact]
    public void A_jump_unlocks_everything_in_between_and_never_leads_back()
    {
        var tutorialController = CreateTutorialController();
        tutorialController.Init(StepTag.zero);
        var endedSteps = new List<StepTag>();
        tutorialController.onStepEnd += step => endedSteps.Add(step.StepTag);
        tutorialController.SkipTo(StepTag.level_3);
        tutorialController.SkipTo(StepTag.first_msg);
        tutorialController.SkipTo(StepTag.wise_2);
        game.Step(2);
        Assert.Equal((StepTag.level_3, true), (tutorialController.CurrentStepTag, game.Player.IsTreatmentRoomInTutorialMode));
        Assert.Equal([StepTag.zero], endedSteps);
        Assert.Equal((true, false, false),
            (tutorialController.IsTutorialStepCompleted(StepTag.first_msg), tutorialController.IsTutorialStepCompleted(StepTag.level_3),
            tutorialController.IsTutorialStepCompleted(StepTag.wise_2)));
    }

    [Theory]
    [InlineData("NL_gifts*True*", "NL_boosters*False*NL_gifts*True*")]
    [InlineData("Nothing*True*NL_boosters*true*nl_gifts*True*", "NL_boosters*True*NL_gifts*False*")]
    [InlineData("NL_boosters*maybe*NL_gifts*True", "NL_boosters*False*NL_gifts*True*")]
    [InlineData("", "NL_boosters*False*NL_gifts*False*")]
    [InlineData(null, "NL_boosters*False*NL_gifts*False*")]
    public void Completed_steps_outside_the_sequence_are_remembered(string? saved, string expected)
    {
        var tutorialController = CreateTutorialController(new ScriptedStep { tag = StepTag.NL_boosters }, new ScriptedStep { tag = StepTag.NL_gifts });
        tutorialController.LoadNonLinearStepsCompletion(saved);
        Assert.Equal(expected, tutorialController.GetParsedNonLinearCompletion());
    }

    // Levels --------------------------------------------------------------------------------------------------------------

    [Theory]
    [InlineData(0, StepTag.zero)]
    [InlineData(1, StepTag.zero)]
    [InlineData(2, StepTag.level_3)]
    [InlineData(6, StepTag.level_7)]
    [InlineData(11, StepTag.level_12)]
    [InlineData(19, StepTag.level_19)]
    [InlineData(20, StepTag.level_23)]
    [InlineData(22, StepTag.level_23)]
    [InlineData(24, StepTag.SKIP_TUTORIALS_TO_THIS_STEP)]
    public void Players_new_to_the_tutorial_begin_at_the_step_of_their_level(int level, StepTag expected) =>
        Assert.Equal(expected, TutorialProgressChecker.GetInstance().GetTutorialStepToLevel(level));

    [Theory]
    [InlineData(StepTag.kids_open, 11, false)]
    [InlineData(StepTag.kids_open, 12, true)]
    [InlineData(StepTag.package_collected, 6, true)]
    [InlineData(StepTag.follow_ambulance, 2, false)]
    [InlineData(StepTag.wise_1, 1, true)]
    public void Without_the_guide_everything_is_unlocked_at_its_level(StepTag tag, int level, bool isOpen)
    {
        game.Player.hospitalLevel = level;
        Assert.Equal(isOpen, TutorialStatus.SkippedTutorialConditionFulfilled(tag, forceCheck: false));
        TutorialStatus.IsTutorialAvailable = true;
        TutorialStatus.ShowTutorials = true;
        Assert.False(TutorialStatus.SkippedTutorialConditionFulfilled(tag, forceCheck: false));
        Assert.Equal(isOpen, TutorialStatus.SkippedTutorialConditionFulfilled(tag, forceCheck: true));
    }
}
