using Wendmoor.TutorialChain;
using Wendmoor.TutorialSystem;

namespace Wendmoor.Tests.Tutorials;

public sealed class TutorialContentTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly TutorialScript script = TutorialScript.Read(), wardScript = TutorialScript.Read(TutorialScript.MaternityFile);

    IEnumerable<ScriptedStep> AllSteps => script.steps.Concat(script.anytime).Concat(wardScript.steps);

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Every_method_and_event_named_in_the_script_exists()
    {
        foreach (var step in AllSteps)
        {
            step.CreateStep(static (_, _, _) => { });
            Assert.True(NotificationListener.HasListenerFor(step.waitsFor)
                && NotificationListener.HasListenerFor(step.until), $"{step.tag}: nothing listens for what it waits for, or ends with");
            foreach (var text in step.does.Concat(step.after).Concat(step.page?.Answers ?? [])) ScriptedCall.Parse(text);
        }
    }

    [Fact]
    public void Repeatable_parts_of_a_step_give_nothing()
    {
        // The calls in "opens" are repeated each time the game starts, so they mustn't give the player anything.
        Assert.DoesNotContain(AllSteps.SelectMany(static step => step.opens), static text => text.Contains("Give") || text.Contains("Bring"));
    }

    [Fact]
    public void Each_step_is_in_the_script_once_and_the_steps_of_levels_wait_for_them()
    {
        var tags = script.steps.Concat(script.anytime).Select(static step => step.tag).ToList();
        Assert.Equal(tags.Distinct(), tags);
        Assert.Equal((StepTag.zero, script.finalStep), (script.steps[0].tag, script.steps[^1].tag));
        var progressChecker = TutorialProgressChecker.GetInstance();
        var positions = Enumerable.Range(1, 23)
            .Select(level => Array.FindIndex(script.steps, step => step.tag == progressChecker.GetTutorialStepToLevel(level)))
            .ToList();
        Assert.DoesNotContain(-1, positions);
        Assert.Equal(positions.Order(), positions);
        foreach (var step in script.steps)
            if (step.tag.ToString() is ['l', 'e', 'v', 'e', 'l', '_', .. var level] && int.TryParse(level, out _))
                Assert.Equal($"Level{level}ReachedAndClosed", step.waitsFor.ToString());
    }

    /// <summary>If one of these steps didn't exist, asking whether the player has completed it would always give the same answer.</summary>
    [Fact]
    public void Every_step_that_a_feature_refers_to_exists()
    {
        StepTag[] referencedSteps =
        [
            StepTag.newspaper_1, StepTag.elixir_deliver, StepTag.elixir_collect_text, StepTag.elixir_seed_text_after, StepTag.lab_collector_tap,
            StepTag.bed_patient_arrived,
            StepTag.cure_bed_patient, StepTag.emma_on_george, StepTag.patio_tidy_5, StepTag.expand_arrow, StepTag.blink_friends,
            StepTag.package_collected, StepTag.kids_open,
            StepTag.diagnose_spawn, StepTag.positive_energy_text, StepTag.bacteria_spawn, StepTag.bacteria_george_2, StepTag.bacteria_emma_micro_5,
            StepTag.Vip_Room_Unpack,
        ];
        Assert.Empty(referencedSteps.Except(script.steps.Select(static step => step.tag)));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_speaking_character_has_a_short_text(string language)
    {
        const int MaxLength = 150;
        var texts = Content.Read<Dictionary<string, string>>($"texts/tutorial.{language}.json");
        var invalidTexts = AllSteps.Where(static step => step.HasText && step.page?.Character != TutorialCharacter.Newspaper)
            .Select(static step => $"TUTORIAL/{step.tag.ToString().ToUpperInvariant()}")
            .Where(key => texts.GetValueOrDefault(key, "").Length is 0 or > MaxLength);
        Assert.Empty(invalidTexts);
    }
}
