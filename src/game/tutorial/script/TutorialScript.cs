using System.Text.Json.Serialization;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;
using Condition = Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The script of a tutorial. The one for the hospital is content/tutorial.json, and the one for the maternity ward is
/// content/tutorial-maternity.json. The steps follow one another, except those in <c>anytime</c>, which can come at any point.
/// </summary>
/// <param name="stepPriorToWise">The step that asks the player to visit the old doctor's hospital. <c>stepRightAfterWise</c> is the first step
/// after that visit.</param>
public sealed record TutorialScript(StepTag finalStep, ScriptedStep[] steps, ScriptedStep[] anytime, StepTag stepPriorToWise = StepTag.None,
    StepTag stepRightAfterWise = StepTag.None)
{
    public const string File = "tutorial.json", MaternityFile = "tutorial-maternity.json";

    public static TutorialScript Read(string file = File) => Content.Read<TutorialScript>(file);

    /// <summary>Steps that are skipped if the player has gained enough experience without completing them.</summary>
    public ScriptedSkip[] errands { get; init; } = [];

    public ScriptedPatient[] patients { get; init; } = [];

    public ScriptedPatient? GetPatient(StepTag tag) => Array.Find(patients, patient =>
        Array.FindIndex(steps, step => step.tag == tag) is >= 0 and var index && index >= IndexOf(patient.from) && index <= IndexOf(patient.to));

    int IndexOf(StepTag tag) => Array.IndexOf(steps, this[tag]);

    public ScriptedStep this[StepTag tag] => Array.Find(steps, step => step.tag == tag) ?? Array.Find(anytime, step => step.tag == tag)
        ?? throw new InvalidDataException($"content/{File} has no step {tag}.");

    /// <summary>Converts steps of the script into the linked steps that the tutorial uses to track the player's progress.</summary>
    public static HospitalTutorialStep[] CreateChain(ScriptedStep[] steps)
    {
        var chain = Array.ConvertAll(steps, step => new HospitalTutorialStep
        {
            StepID = Array.IndexOf(steps, step), StepTag = step.tag, TargetMachineTag = step.about, NecessaryCondition = step.waitsFor, Level = step.level,
            Points = step.points, NotificationType = step.until, ContinuesByItself = step.comesSoon,
            CoinsReward = step.coins, ExperienceReward = step.experience, StepInfoType = StepInfoType.None,
            IsShownByModules = step.HasText, ArrowOnMap = step.pointer,
            IsDone = () => step.passedWhen.Length > 0 && Array.TrueForAll(step.passedWhen, static text => ScriptedCall.Parse(text).IsTrue()),
        });
        for (var i = 0; i + 1 < chain.Length; i++) chain[i].NextStep = chain[i + 1];
        return chain;
    }
}

/// <summary>
/// One step of the script. It is shown when a condition is met (<see cref="waitsFor"/>), for example with a speech bubble or a pointing hand, and
/// usually ends when the player does something (<see cref="until"/>).
/// </summary>
public sealed class ScriptedStep
{
    public StepTag tag { get; init; }

    /// <summary>The tag of the object that the step is about.</summary>
    public string about { get; init; } = "";

    public Condition waitsFor { get; init; }

    /// <summary>
    /// The level, and the experience points within that level, at which the step is shown. This only applies to steps that wait for
    /// "ExpAmountChanged".
    /// </summary>
    public int level { get; init; }
    public int points { get; init; }

    public NotificationType until { get; init; }

    /// <summary>
    /// Whether the tutorial will soon continue by itself, for example because a patient is on the way to a bed. If so, popups don't open by
    /// themselves for a while, so that they don't interrupt the lesson.
    /// </summary>
    public bool comesSoon { get; init; }

    /// <summary>
    /// Whether the tutorial carries on as usual if the player reaches a new level during this step, instead of skipping ahead to that level's
    /// step. It still skips ahead if another level's step would come first.
    /// </summary>
    public bool isHeardOut { get; init; }

    public int coins { get; init; }
    public int experience { get; init; }

    /// <summary>
    /// Calls that unlock something permanently. They are repeated at every start of the program once the player has reached the step, so they
    /// must never give the player anything. Example: <c>["GameState.UnblockPanacea"]</c>
    /// </summary>
    public string[] opens { get; init; } = [];

    /// <summary>
    /// Calls that are run when the step is shown, except that rewards are only given when the player has read the step's page. In a step that can
    /// come at any time, all calls wait until the page has been read. Example: <c>["Hovers.InitFingerOnDoctorHoverElixir in 0.5"]</c>
    /// </summary>
    public string[] does { get; init; } = [];

    /// <summary>
    /// Calls that undo what the step has set up. They are run no matter how the step ends, but never for steps that can come at any time.
    /// </summary>
    public string[] after { get; init; } = [];

    /// <summary>
    /// If all of these conditions are true, the player has already done what the step asks for, so the step is skipped. Example:
    /// <c>["Is.Standing(BlueDoc)"]</c>
    /// </summary>
    public string[] passedWhen { get; init; } = [];

    /// <summary>Events that end the step when all of them have happened.</summary>
    public ScriptedTrigger[] triggers { get; init; } = [];

    // These properties define how the step is shown. Each of them holds the settings of one module, such as the camera or the pointing hand.
    public InGameCloudSettings? cloud { get; init; }
    public FullscreenTutorialSettings? page { get; init; }
    public TutorialHandSettings? hand { get; init; }
    public ArrowOnMapSettings? pointer { get; init; }
    public TutorialCameraSettings? camera { get; init; }
    public TutorialAreaHighlightSettings? outline { get; init; }

    /// <summary>
    /// Whether the player has to build the object that the step is about. The hand and the speaker then guide the player through the build
    /// drawer.
    /// </summary>
    public bool needsBuilding { get; init; }

    /// <summary>Whether the player gets a reward for reading the page. The reward is given only once.</summary>
    [JsonIgnore] public bool HasReward => Array.Exists(does, static text => ScriptedCall.Parse(text).IsReward);

    [JsonIgnore] public bool HasText => cloud is not null || page is not null;

    public IEnumerable<(Type Module, TutorialModuleSettings Settings)> Modules => new (Type Module, TutorialModuleSettings? Settings)[]
    {
        (typeof(TutorialInGameCloud), cloud), (typeof(FullscreenTutorialPopup), page),
        (typeof(TutorialArrowUI), needsBuilding ? TutorialHandSettings.ForBuilding(about) : hand),
        (typeof(TutorialArrowOnMap), pointer), (typeof(TutorialCamera), camera), (typeof(TutorialAreaHighlight), outline),
    }.Where(static shown => shown.Settings is not null)!;

    /// <param name="schedule">Runs an action after a delay in seconds. The last argument is whether to run it even if the player has reached
    /// another step by then.</param>
    public TutorialStep CreateStep(Action<Action, float, bool> schedule)
    {
        var stage = new TutorialStepStage();
        if (waitsFor != Condition.NoCondition)
            stage.onStartTriggerables.Add(new(() => schedule(() => NotificationListener.Instance?.Subscribe(waitsFor), 0, false), isPermanent: false));
        foreach (var text in opens)
        {
            var call = ScriptedCall.Parse(text);
            stage.onEndtriggerables.Add(new(() => schedule(call.Run, call.Delay, true), isPermanent: true));
        }
        foreach (var text in passedWhen) stage.conditions.Add(ScriptedCall.Parse(text).IsTrue);
        foreach (var trigger in triggers) stage.triggers.Add(trigger.CreateTrigger());
        return new TutorialStep { StepTag = tag, TargetRotatableTag = about, stages = [stage] };
    }
}

/// <summary>
/// Steps that are skipped if the player has managed without them. If a player has at least this many experience points on this level and the step
/// <c>before</c> is still to come, the tutorial jumps to the step <c>goesOn</c>.
/// </summary>
public sealed record ScriptedSkip(int level, int points, StepTag before, StepTag goesOn);

/// <summary>
/// The patient in bed that a lesson is about, and the first and the last step of the lesson. During these steps, some buttons of the patient's
/// card are disabled; for example, the patient can't be sent home. If the patient has gone before the current step is done, the lesson begins
/// again with the next patient.
/// </summary>
public sealed record ScriptedPatient(StepTag from, StepTag to, TargetType who, PatientCardController.Mode card = PatientCardController.Mode.CantDischarge);

/// <summary>The name of an event of the game, how often it must happen, and the conditions that its arguments must meet.</summary>
public sealed record ScriptedTrigger(string @event, int times = 1, SingletonArg[]? says = null)
{
    public Trigger CreateTrigger() => NotificationCenter.Instance.GetAllEventsNames().Contains(@event) ? new(NotificationCenter.Instance, @event, times, says)
        : throw new InvalidDataException($"content/{TutorialScript.File}: there is no event {@event}.");
}
