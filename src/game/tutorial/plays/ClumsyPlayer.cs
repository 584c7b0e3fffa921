using Wendmoor.DevTools.Pacing;
using Wendmoor.DevTools.Saves;
using Wendmoor.Maternity;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Simulates a player who follows the tutorial, but first does something else at each step. For example, <c>clumsy 7 20</c> does this at up to
/// twenty steps, with random seeds from 7 on. If the player gets stuck, the play prints lines that reproduce the problem, and tries the step
/// again without the mishap. These optional arguments can follow in any order: the number of mishaps at each step, the names of the
/// <see cref="Mishaps"/> to choose from, the step at which to begin, and "keys" for a player without a mouse.
/// </summary>
sealed class ClumsyPlayer
{
    const int MaxLessonSeconds = 6000, MaxDaySeconds = 1200, MaxStartSeconds = 30000, MaxNights = 15;

    readonly int seed, stepCount, mishapsPerStep = 1;
    readonly bool usesKeys;
    readonly StepTag startStep = StepTag.None;
    readonly List<string> allowedMishaps = [], stuckSteps = [];

    static PlayVocabulary Plays => PlayVocabulary.Current;
    static TutorialChain.TutorialController Chain => TutorialChain.TutorialController.Instance ?? throw TutorialFollower.NoTutorialFailure;
    static StepTag NextStep => Chain.GetCurrentStepData().NextStep?.StepTag ?? StepTag.None;

    static bool IsInMaternityWard => AreaMapController.Map is MaternityAreasMapController;

    /// <summary>The state of the ward's first mother, after the last lesson and until she sets out for home; null at other times.</summary>
    static MaternityPatientStateTag? FirstMotherState =>
        IsInMaternityWard && NextStep == StepTag.None && Mothers.IsBeforeFirstDeparture ? Mothers.Current.All.FirstOrDefault()?.Tag : null;

    ClumsyPlayer(PlayLine line)
    {
        seed = line.ReadInt("a seed");
        stepCount = line.ReadInt("a number of steps");
        while (line.HasMoreWords)
        {
            var word = line.ReadWord("a mishap");
            if (int.TryParse(word, out var count)) mishapsPerStep = count;
            else if (word == "keys") usesKeys = true;
            else if (Mishaps.All.ContainsKey(word)) allowedMishaps.Add(word);
            else if (!Enum.TryParse(word, out startStep)) throw new PlayFailure($"\"{word}\" is neither a step nor one of {string.Join(", ", Mishaps.All.Keys)}");
        }
    }

    public static void AddCommand(PlayVocabulary plays) => plays.AddCommand("clumsy", static line => new ClumsyPlayer(line).Play());

    IEnumerable<int> Play()
    {
        if (startStep != StepTag.None) foreach (var pause in new TutorialFollower(usesKeys).Follow(MaxStartSeconds, startStep)) yield return pause;
        var disturbedSteps = 0;
        for (var currentSeed = seed; currentSeed < seed + stepCount && (NextStep != StepTag.None || FirstMotherState is not null); currentSeed++)
        {
            var step = Chain.CurrentTutorialStepTag;
            var record = CreateRecord();
            var setupLines = GetSetupLines();
            var isInMaternityWard = IsInMaternityWard;
            var completedMishaps = new List<string>();
            var problem = (string?)null;
            var mishaps = new Mishaps(new(currentSeed), usesKeys, completedMishaps);
            for (var i = 0; i < mishapsPerStep; i++) foreach (var pause in mishaps.RunRandomMishap(allowedMishaps)) yield return pause;
            foreach (var pause in mishaps.EnableTutorial().Concat(ReturnToBuilding(isInMaternityWard))) yield return pause;
            if (completedMishaps.Count > 0) disturbedSteps++;
            Console.WriteLine($"{currentSeed} {step}{(FirstMotherState is { } state ? $" {state}" : "")}: {string.Join(", ", completedMishaps)}");
            foreach (var pause in ContinueTutorial(reason => problem = reason)) yield return pause;
            if (problem is null) continue;
            stuckSteps.Add($"{step}");
            ReportProblem(step, currentSeed, record, setupLines, problem);
            foreach (var pause in RetryWithoutMishap(record, isInMaternityWard)) yield return pause;
        }
        Console.WriteLine($"{disturbedSteps} steps disturbed, {stuckSteps.Count} times stuck");
        if (stuckSteps.Count > 0) throw new PlayFailure($"the player got stuck at {string.Join(", ", stuckSteps)}");
    }

    /// <summary>Goes back to the hospital or the maternity ward if a mishap has led the player to the other one.</summary>
    static IEnumerable<int> ReturnToBuilding(bool toWard)
    {
        if (toWard ? VisitingController.Visiting : IsInMaternityWard) foreach (var pause in RandomActions.TryRun(static () => Plays.Execute(new PlayLine("home")))) yield return pause;
        if (!IsInMaternityWard && toWard) foreach (var pause in Plays.Execute(new PlayLine("ward"))) yield return pause;
    }

    static string CreateRecord() => SaveLoadController.ToJson(SaveSynchronizer.Instance.UpdateRecord()!);

    /// <summary>
    /// Returns lines of a play that set the window's size, the language and the building as they are now, because earlier mishaps may have
    /// changed them.
    /// </summary>
    static string GetSetupLines() => $"size {Engine.Current.Ui.PixelWidth} {Engine.Current.Ui.PixelHeight}\n    language {Languages.GetName(Texts.Language)}"
        + $"\n    wait 8{(IsInMaternityWard ? "\n    ward" : "")}";

    /// <summary>
    /// Follows the tutorial to the next step. Later lessons may take several days. After each day, the player gets coins, tools and experience,
    /// and a night passes.
    /// </summary>
    IEnumerable<int> ContinueTutorial(Action<string> failed)
    {
        var next = NextStep;
        for (var nights = 0; ; nights++)
        {
            var problem = (string?)null;
            var dayEnd = Engine.Current.Clock.Time + MaxDaySeconds;
            foreach (var pause in RandomActions.TryRun(() => Follow(next), reason => problem = reason)) yield return pause;
            if (problem is null)
            {
                if (nights > 0) Console.WriteLine($"  after {nights} nights");
                yield break;
            }
            var player = BaseGameState.Current!;
            if (!MayTakeDays || nights == MaxNights || Engine.Current.Clock.Time < dayEnd && TutorialUIController.Instance!.AllTargets.Any())
            {
                failed(problem);
                yield break;
            }
            player.AddResource(ResourceType.Coin, 100 * player.hospitalLevel, EconomySource.DebugCheats, updateCounter: true);
            foreach (var tool in (int[])[1, 2])
                player.AddResource(new MedicineRef(MedicineType.Special, tool), 10, canExceedLimit: true, EconomySource.DebugCheats);
            player.AddExperience(player.GetExpForLevel(player.hospitalLevel) / 4, EconomySource.DebugCheats);
            foreach (var pause in RandomActions.TryRun(static () => Plays.Execute(new PlayLine("away 30000")))) yield return pause;
        }
    }

    /// <summary>Whether lessons may take several days. This only applies to later lessons, which wait for coins, tools and renovations.</summary>
    static bool MayTakeDays => !IsInMaternityWard && BaseGameState.Current!.hospitalLevel >= 8;

    /// <summary>Follows the tutorial until the player reaches the next step or the other building, or until the first mother has made progress.</summary>
    IEnumerable<int> Follow(StepTag next)
    {
        var mother = FirstMotherState;
        var isInMaternityWard = IsInMaternityWard;
        foreach (var pause in new TutorialFollower(usesKeys).Follow(MayTakeDays ? MaxDaySeconds : MaxLessonSeconds, next))
        {
            if (FirstMotherState != mother || IsInMaternityWard != isInMaternityWard) yield break;
            yield return pause;
        }
        if (mother is not null) throw new PlayFailure($"the first mother doesn't get any further than {mother}");
    }

    /// <summary>
    /// Restores the hospital as it was before the mishap, and tries the step again. If the player gets stuck again, the play continues from the
    /// next step.
    /// </summary>
    IEnumerable<int> RetryWithoutMishap(string record, bool isInMaternityWard)
    {
        string? problem = null;
        foreach (var pause in RandomInputPlayer.CloseEverything()) yield return pause;
        foreach (var pause in ReturnToBuilding(isInMaternityWard)) yield return pause;
        SaveRoundTripCheck.ReloadHospital(SaveLoadController.FromJson(record));
        foreach (var pause in ContinueTutorial(reason => problem = reason)) yield return pause;
        if (problem is null) yield break;
        Console.WriteLine($"  Without the mishap: {problem}");
        TutorialStatus.Runner.SetStep(NextStep);
    }

    void ReportProblem(StepTag step, int currentSeed, string record, string setupLines, string problem)
    {
        var file = $"stuck/{currentSeed}-{step}.json";
        File.WriteAllText(Plays.PrepareFile(file), record);
        Console.WriteLine($"STUCK: {problem}");
        foreach (var line in TutorialSummary.GetLines()) Console.WriteLine($"  {line}");
        Console.WriteLine($"""
              To repeat it:
                tutorial
                record {file}
                {setupLines}
                clumsy {currentSeed} 1 {string.Join(' ', allowedMishaps.Append($"{mishapsPerStep}").Concat(usesKeys ? ["keys"] : []))}
            """);
    }
}
