using Wendmoor.TutorialChain;
using Wendmoor.TutorialSystem;
using Condition = Wendmoor.TutorialChain.Condition;

namespace Wendmoor.Tests.Tutorials;

/// <summary>A chain that listens by itself, as that of the maternity ward.</summary>
public sealed class ChainTests : IDisposable
{
    readonly PlayedEngine played = new();
    readonly MaternityTutorialController chain;

    public ChainTests()
    {
        (Guides.AreThere, Guides.ShowTutorials) = (true, true);
        var scene = new SceneObject("Tutorial");
        scene.Add(new TutorialUIController());
        scene.Add(new NotificationListener());
        chain = scene.Add(new MaternityTutorialController());
        HospitalTutorialStep[] steps =
        [
            new() { StepID = 0, StepTag = StepTag.maternity_welcome, NotificationType = NotificationType.FullscreenTutHidden, StepInfoType = StepInfoType.None, CoinsReward = 50, ExperienceReward = 2 },
            new() { StepID = 1, StepTag = StepTag.maternity_labor_room_into, StepInfoType = StepInfoType.None },
            new() { StepID = 2, StepTag = StepTag.maternity_mother_in_bed, NecessaryCondition = Condition.VitaminesDeliverd, NotificationType = NotificationType.TapAnywhere, StepInfoType = StepInfoType.None },
        ];
        (steps[0].NextStep, steps[1].NextStep) = (steps[1], steps[2]);
        chain.SetSteps(steps, [new() { StepTag = StepTag.NL_gifts, StepInfoType = StepInfoType.None }, new() { StepTag = StepTag.NL_newspaper_lvl_11, NecessaryCondition = Condition.Level11ReachedAndClosedNonLinear, StepInfoType = StepInfoType.None }]);
    }

    public void Dispose() => played.Dispose();

    static void ClosePage() => NotificationCenter.Instance.FullscreenTutHidden.Invoke(new FullscreenTutHiddenEventArgs());

    [Theory]
    [InlineData("maternity_mother_in_bed", StepTag.maternity_mother_in_bed)]
    [InlineData("maternity_welcome", StepTag.maternity_welcome)]
    [InlineData("level_3", StepTag.maternity_welcome)]
    [InlineData("no step", StepTag.maternity_welcome)]
    [InlineData(null, StepTag.maternity_welcome)]
    public void It_goes_on_where_the_record_stopped_or_begins(string? saved, StepTag expected)
    {
        chain.Begin(saved);
        Assert.Equal(expected, chain.CurrentTutorialStepTag);
    }

    [Fact]
    public void What_the_player_does_leads_on_and_pays_once()
    {
        chain.Begin(null);
        var coins = played.Player.GetCoinAmount();
        ClosePage();
        ClosePage();
        // The second step asks for nothing, the third waits for the vitamins.
        Assert.Equal((StepTag.maternity_mother_in_bed, false), (chain.CurrentTutorialStepTag, chain.IsShown));
        Assert.Equal((50, 2), (played.Player.GetCoinAmount() - coins, played.Player.GetExperienceAmount()));
        NotificationCenter.Instance.MotherVitaminazed.Invoke(new BaseNotificationEventArgs());
        Assert.True(chain.IsShown);
        chain.IncrementCurrentStep();
        Assert.Equal(StepTag.maternity_mother_in_bed, chain.CurrentTutorialStepTag);
    }

    /// <summary>For steps about houses that are still to come.</summary>
    [Fact]
    public void A_step_can_wait_for_a_house_or_for_the_level_that_opens_it()
    {
        chain.Begin("maternity_mother_in_bed");
        var (listener, events) = (NotificationListener.Instance!, NotificationCenter.Instance);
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
    public void Features_may_ask_for_steps_that_there_are_not()
    {
        chain.Begin("maternity_labor_room_into");
        Assert.True(chain.IsTutorialStepCompleted(StepTag.wise_2));
        Assert.False(((IGuide)chain).IsBefore(StepTag.wise_2));
        chain.SetStep(StepTag.wise_2);
        Assert.Equal((StepTag.maternity_mother_in_bed, StepTag.None), (chain.CurrentTutorialStepTag, chain.currentTutorialStep.StepTag));
    }

    [Fact]
    public void A_step_out_of_turn_is_shown_once_and_remembered()
    {
        chain.LoadNonLinearStepsCompletion("");
        chain.Begin("maternity_mother_in_bed");
        var shown = 0;
        chain.NonLinearStepShown += _ => shown++;
        Assert.False(chain.IsNonLinearStepCompleted(StepTag.NL_gifts));
        chain.MarkNonLinearStepAsCompleted(StepTag.NL_gifts);
        chain.SetNonLinearStep(StepTag.NL_gifts);
        played.Step(5);
        // There is no such step.
        chain.SetNonLinearStep(StepTag.NL_boosters);
        played.Step(5);
        Assert.Equal((1, 1, "NL_gifts*True*NL_newspaper_lvl_11*False*"), (played.TakeErrors(), shown, chain.GetParsedNonLinearCompletion()));
    }

    [Fact]
    public void A_levels_newspaper_comes_once_whoever_else_listens_for_levels()
    {
        chain.LoadNonLinearStepsCompletion("");
        chain.Begin("maternity_mother_in_bed");
        var shown = new List<StepTag>();
        chain.NonLinearStepShown += step => shown.Add(step.StepTag);
        var closed = NotificationCenter.Instance.LevelReachedAndClosedNonLinear;
        closed.Notification += static _ => { };
        NotificationListener.Instance!.SubscribeLevelReachedAndClosedNonLinear(11);
        foreach (var level in new[] { 10, 11, 11 })
        {
            closed.Invoke(new LevelReachedAndClosedEventArgs(level));
            played.Step(5);
        }
        Assert.Equal([StepTag.NL_newspaper_lvl_11], shown);
    }
}
