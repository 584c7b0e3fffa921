namespace Wendmoor.TutorialSystem;

/// <summary>Part of the scene that does something of its own when a step or a stage begins, or a step ends.</summary>
public abstract class TutorialModule : Component
{
    public List<Action<TutorialStep>> onStartHandlers { get; } = [];
    public List<Action<TutorialStep, int>> onStageStartHandlers { get; } = [];
    public List<Action<TutorialStep>> onEndHandlers { get; } = [];

    public void ExecuteOnStepStart(TutorialStep step) => onStartHandlers.ForEach(handler => handler(step));
    public void ExecuteOnStageStart(TutorialStep step, int stageIndex) => onStageStartHandlers.ForEach(handler => handler(step, stageIndex));
    public void ExecuteOnStepEnd(TutorialStep step) => onEndHandlers.ForEach(handler => handler(step));
}

/// <summary>Draws guidance: a cloud, a page, a hand. It has its own settings for each stage in which it has something to show.</summary>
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

    /// <summary>What it has been given for a stage; null when there is nothing to show, as during a visit that the step isn't about.</summary>
    protected TSettings? SettingsFor<TSettings>(TutorialStep step, int stage) where TSettings : TutorialModuleSettings =>
        perStepSettings.GetValueOrDefault(new(step, stage)) is TSettings settings && (!VisitingController.Visiting || settings.VisibleInVisiting)
            ? settings : null;

    internal bool HasSettingsFor(TutorialStep step) => perStepSettings.ContainsKey(new(step, 0));

    /// <summary>The stage begins; whoever has no settings for it does nothing.</summary>
    public abstract void ShowTutorialUI(TutorialStep step, int stage);

    /// <summary>The step is over, also while its show was still to come.</summary>
    public abstract void HideTutorialUI(TutorialStep step);

    public abstract void Hide();
}

/// <summary>What a module shows in one stage. The script in content/tutorial.json holds them, under the names of their properties.</summary>
public abstract class TutorialModuleSettings
{
    [System.Text.Json.Serialization.JsonIgnore] public TutorialStep Step { get; set; } = null!;
    [System.Text.Json.Serialization.JsonIgnore] public int StageNumber { get; set; }

    /// <summary>Seconds from the stage's begin.</summary>
    public float Delay { get; init; }

    /// <summary>Also in another player's hospital.</summary>
    public bool VisibleInVisiting { get; init; }
}
