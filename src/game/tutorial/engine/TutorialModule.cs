namespace Wendmoor.TutorialSystem;

/// <summary>A component that reacts when a tutorial step begins or ends, or when one of its stages begins.</summary>
public abstract class TutorialModule : Component
{
    public List<Action<TutorialStep>> onStartHandlers { get; } = [];
    public List<Action<TutorialStep, int>> onStageStartHandlers { get; } = [];
    public List<Action<TutorialStep>> onEndHandlers { get; } = [];

    public void ExecuteOnStepStart(TutorialStep step) => onStartHandlers.ForEach(handler => handler(step));
    public void ExecuteOnStageStart(TutorialStep step, int stageIndex) => onStageStartHandlers.ForEach(handler => handler(step, stageIndex));
    public void ExecuteOnStepEnd(TutorialStep step) => onEndHandlers.ForEach(handler => handler(step));
}

/// <summary>
/// A module that shows guidance, such as a speech bubble, a page or a pointing hand. It has its own settings for each stage in which it shows
/// something.
/// </summary>
public abstract class TutorialUIModule : TutorialModule
{
    protected readonly record struct StepAndStage(TutorialStep step, int stage);

    protected Dictionary<StepAndStage, TutorialModuleSettings> perStepSettings { get; } = [];

    protected TutorialUIModule()
    {
        onStageStartHandlers.Add(ShowTutorialUI);
        onEndHandlers.Add(HideTutorialUI);
    }

    public void AddStepResponseSettings(TutorialModuleSettings settings)
    {
        if (!perStepSettings.TryAdd(new(settings.Step, settings.StageNumber), settings))
            Log.Error($"Adding settings failed!\n:::::\n{settings.GetType().Name}\n::::\n{settings.Step.StepTag}\n::::\nthis stage has some already");
    }

    /// <summary>
    /// Returns the module's settings for a stage. Returns null if the module has nothing to show in this stage, or nothing that is visible during
    /// the current visit.
    /// </summary>
    protected TSettings? GetSettingsFor<TSettings>(TutorialStep step, int stage) where TSettings : TutorialModuleSettings =>
        perStepSettings.GetValueOrDefault(new(step, stage)) is TSettings settings && (!VisitingController.Visiting || settings.VisibleInVisiting)
            ? settings : null;

    internal bool HasSettingsFor(TutorialStep step) => perStepSettings.ContainsKey(new(step, 0));

    /// <summary>Called when a stage begins. The module only shows something if it has settings for this stage.</summary>
    public abstract void ShowTutorialUI(TutorialStep step, int stage);

    /// <summary>Called when a step is over. This also cancels anything that the module was still going to show for the step.</summary>
    public abstract void HideTutorialUI(TutorialStep step);

    public abstract void Hide();
}

/// <summary>What a module shows in one stage. Scripts such as content/tutorial.json contain these settings under the names of their properties.</summary>
public abstract class TutorialModuleSettings
{
    [System.Text.Json.Serialization.JsonIgnore] public TutorialStep Step { get; set; } = null!;
    [System.Text.Json.Serialization.JsonIgnore] public int StageNumber { get; set; }

    /// <summary>The minimum time from the beginning of the stage until the module's guidance appears, in seconds.</summary>
    public float Delay { get; init; }

    /// <summary>Whether the module's guidance is also shown while the player is visiting another hospital.</summary>
    public bool VisibleInVisiting { get; init; }
}
