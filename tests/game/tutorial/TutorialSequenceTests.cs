using Wendmoor.TutorialChain;
using Wendmoor.TutorialSystem;
using Condition = Wendmoor.TutorialChain.Condition;
using TutorialController = Wendmoor.TutorialSystem.TutorialController;

namespace Wendmoor.Tests.Tutorials;

/// <summary>These tests use a short script without any dialogue.</summary>
public sealed class TutorialSequenceTests : IDisposable
{
    readonly TestEngine game = new();
    readonly HospitalTutorialController chain;
    readonly TutorialController tutorialController;

    public TutorialSequenceTests()
    {
        TutorialStatus.IsTutorialAvailable = true;
        TutorialStatus.ShowTutorials = true;
        var presenter = TutorialPresenter.AddTo(new SceneObject("Tutorial"), new(StepTag.maternity_mother_in_bed,
        [
            new()
            {
                tag = StepTag.maternity_welcome, until = NotificationType.FullscreenTutHidden, coins = 50, experience = 2,
                pointer = new() { Target = TargetType.PositionOnMap, Delay = 1 },
            },
            new() { tag = StepTag.maternity_labor_room_into },
            new() { tag = StepTag.maternity_mother_in_bed, waitsFor = Condition.VitaminesDeliverd, until = NotificationType.TapAnywhere },
        ], [new() { tag = StepTag.NL_gifts }, new() { tag = StepTag.NL_newspaper_lvl_11, waitsFor = Condition.Level11ReachedAndClosedNonLinear }]));
        chain = presenter.Chain;
        tutorialController = presenter.Controller;
    }

    void BeginAtStep(StepTag tag)
    {
        tutorialController.Init(tag);
        game.Step(3);
    }

    public void Dispose() => game.Dispose();

    static void ClosePage() => NotificationCenter.Instance.FullscreenTutHidden.Invoke(new FullscreenTutHiddenEventArgs());

    [Theory]
    [InlineData(StepTag.maternity_mother_in_bed, StepTag.maternity_mother_in_bed)]
    [InlineData(StepTag.maternity_welcome, StepTag.maternity_welcome)]
    [InlineData(StepTag.level_3, StepTag.maternity_welcome)]
    public void The_wards_tutorial_continues_at_the_saved_step_or_begins(StepTag saved, StepTag expected)
    {
        BeginAtStep(saved);
        Assert.Equal((expected, expected), (chain.CurrentTutorialStepTag, tutorialController.CurrentStepTag));
    }

    /// <summary>When a new step is reported, both tutorial controllers must already be at this step, whichever of them started it.</summary>
    [Fact]
    public void Each_new_step_is_reported_once()
    {
        var steps = new List<string>();
        chain.StepEntered += (from, to) => steps.Add($"{from} > {to}, {chain.CurrentTutorialStepTag}, {tutorialController.CurrentStepTag}");
        BeginAtStep(StepTag.maternity_welcome);
        ClosePage();
        game.Step(3);
        chain.SetStep(StepTag.maternity_mother_in_bed);
        tutorialController.SkipTo(StepTag.maternity_mother_in_bed);
        tutorialController.Init(StepTag.maternity_labor_room_into);
        Assert.Equal(
        [
            "None > maternity_welcome, maternity_welcome, maternity_welcome",
            "maternity_welcome > maternity_labor_room_into, maternity_labor_room_into, maternity_labor_room_into",
            "maternity_labor_room_into > maternity_mother_in_bed, maternity_mother_in_bed, maternity_mother_in_bed",
            "maternity_mother_in_bed > None, None, maternity_welcome",
            "None > maternity_labor_room_into, maternity_labor_room_into, maternity_labor_room_into",
        ], steps);
    }

    [Fact]
    public void Completing_a_step_leads_to_the_next_and_pays_once()
    {
        BeginAtStep(StepTag.maternity_welcome);
        var coins = game.Player.GetCoinAmount();
        ClosePage();
        ClosePage();
        game.Step(3);
        // The second step has nothing to show or to wait for, so the tutorial is already at the third one, which waits for the vitamins.
        Assert.Equal((StepTag.maternity_mother_in_bed, false), (chain.CurrentTutorialStepTag, chain.CanShowStep));
        Assert.Equal((50, 2), (game.Player.GetCoinAmount() - coins, game.Player.GetExperienceAmount()));
        NotificationCenter.Instance.MotherVitaminazed.Invoke(new BaseNotificationEventArgs());
        Assert.True(chain.CanShowStep);
        chain.IncrementCurrentStep();
        Assert.Equal(StepTag.maternity_mother_in_bed, chain.CurrentTutorialStepTag);
    }

    [Fact]
    public void A_step_can_wait_for_a_building_or_for_the_level_that_unlocks_it()
    {
        BeginAtStep(StepTag.maternity_mother_in_bed);
        var listener = NotificationListener.Instance!;
        var events = NotificationCenter.Instance;
        listener.Subscribe(Condition.EpidemyCenterBuilt);
        Assert.False(chain.ConditionFulified);
        events.EpidemyCenterBuilt.Invoke(new BaseNotificationEventArgs());
        Assert.True(chain.ConditionFulified);

        var level = ExternalRoomInfo.Of(ExternalRoomType.MaternityWard).UnlockLvl;
        chain.SetStep(StepTag.maternity_mother_in_bed);
        listener.Subscribe(Condition.MaternityReadyToBeUnlocked);
        events.LevelReachedAndClosed.Invoke(new LevelReachedAndClosedEventArgs(level - 1));
        Assert.False(chain.ConditionFulified);
        events.LevelReachedAndClosed.Invoke(new LevelReachedAndClosedEventArgs(level));
        Assert.True(chain.ConditionFulified);
    }

    [Fact]
    public void Steps_that_dont_exist_count_as_completed()
    {
        BeginAtStep(StepTag.maternity_labor_room_into);
        Assert.True(chain.IsTutorialStepCompleted(StepTag.wise_2));
        Assert.False(((ITutorialProgress)chain).IsBefore(StepTag.wise_2));
        chain.SetStep(StepTag.wise_2);
        Assert.Equal((StepTag.maternity_mother_in_bed, StepTag.None), (chain.CurrentTutorialStepTag, chain.currentTutorialStep.StepTag));
    }

    [Fact]
    public void A_step_outside_the_sequence_is_shown_once_and_remembered()
    {
        chain.LoadNonLinearStepsCompletion("");
        BeginAtStep(StepTag.maternity_mother_in_bed);
        var shownCount = 0;
        chain.NonLinearStepShown += _ => shownCount++;
        Assert.False(chain.IsNonLinearStepCompleted(StepTag.NL_gifts));
        chain.MarkNonLinearStepAsCompleted(StepTag.NL_gifts);
        chain.SetNonLinearStep(StepTag.NL_gifts);
        game.Step(5);
        // The test's script doesn't contain this step.
        chain.SetNonLinearStep(StepTag.NL_boosters);
        game.Step(5);
        Assert.Equal((1, 1, "NL_gifts*True*NL_newspaper_lvl_11*False*"), (game.CountAndClearErrors(), shownCount, chain.GetParsedNonLinearCompletion()));
    }

    [Fact]
    public void A_step_outside_the_sequence_doesnt_remove_the_mark_of_the_current_one()
    {
        chain.LoadNonLinearStepsCompletion("");
        BeginAtStep(StepTag.maternity_welcome);
        chain.SetNonLinearStep(StepTag.NL_gifts);
        game.Step(60);
        Assert.Single(TutorialUIController.Instance!.StepTargets);
    }

    [Fact]
    public void A_levels_newspaper_appears_once_even_if_others_listen_for_levels_too()
    {
        chain.LoadNonLinearStepsCompletion("");
        BeginAtStep(StepTag.maternity_mother_in_bed);
        var shownSteps = new List<StepTag>();
        chain.NonLinearStepShown += step => shownSteps.Add(step.StepTag);
        var levelReached = NotificationCenter.Instance.LevelReachedAndClosedNonLinear;
        levelReached.Notification += static _ => { };
        NotificationListener.Instance!.SubscribeLevelReachedAndClosedNonLinear(11);
        foreach (var level in new[] { 10, 11, 11 })
        {
            levelReached.Invoke(new LevelReachedAndClosedEventArgs(level));
            game.Step(5);
        }
        Assert.Equal([StepTag.NL_newspaper_lvl_11], shownSteps);
    }
}
