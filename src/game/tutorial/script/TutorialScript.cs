using System.Text.Json.Serialization;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;
using Condition = Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The tutorial as it is written in content/tutorial.json: the steps in their order, and the steps that can come at any time. The chain and the
/// engine are both made from it, so they can't disagree. The maternity ward has a script of its own.
/// </summary>
/// <param name="finalStep">The step at which the tutorial is over.</param>
/// <param name="stepPriorToWise">The step that sends the player to the old doctor's hospital; stepRightAfterWise is the one after the visit.</param>
public sealed record TutorialScript(StepTag finalStep, ScriptedStep[] steps, ScriptedStep[] anytime, StepTag stepPriorToWise = StepTag.None,
    StepTag stepRightAfterWise = StepTag.None)
{
    public const string File = "tutorial.json", Ward = "tutorial-maternity.json";

    public static TutorialScript Read(string file = File) => Content.Read<TutorialScript>(file);

    /// <summary>Steps that are skipped once the player has got far enough without them.</summary>
    public ScriptedErrand[] errands { get; init; } = [];

    /// <summary>Lessons about a patient who may be gone before the lesson is over.</summary>
    public ScriptedPatient[] patients { get; init; } = [];

    /// <summary>Returns the patient that a step is about.</summary>
    public ScriptedPatient? PatientAt(StepTag tag) => Array.Find(patients, patient =>
        Array.FindIndex(steps, step => step.tag == tag) is >= 0 and var at && at >= PlaceOf(patient.from) && at <= PlaceOf(patient.to));

    int PlaceOf(StepTag tag) => Array.IndexOf(steps, this[tag]);

    public ScriptedStep this[StepTag tag] => Array.Find(steps, step => step.tag == tag) ?? Array.Find(anytime, step => step.tag == tag)
        ?? throw new InvalidDataException($"content/{File} has no step {tag}.");

    /// <summary>Converts the steps into those of the chain, which show nothing by themselves.</summary>
    public static HospitalTutorialStep[] Chain(ScriptedStep[] steps)
    {
        var chain = Array.ConvertAll(steps, step => new HospitalTutorialStep
        {
            StepID = Array.IndexOf(steps, step), StepTag = step.tag, TargetMachineTag = step.about, NecessaryCondition = step.waitsFor, Level = step.level,
            Points = step.points, NotificationType = step.until, ComesSoon = step.comesSoon,
            CoinsReward = step.coins, ExperienceReward = step.experience, StepInfoType = StepInfoType.None,
            IsShownByModules = step.IsSpoken, Pointer = step.pointer,
            IsDone = () => step.passedWhen.Length > 0 && Array.TrueForAll(step.passedWhen, static text => ScriptedCall.Read(text).Ask()),
        });
        for (var i = 0; i + 1 < chain.Length; i++) chain[i].NextStep = chain[i + 1];
        return chain;
    }
}

/// <summary>
/// One step of the script. It first waits for something (<see cref="waitsFor"/>), is then shown with its speech cloud, page, pointing hand and
/// camera movement, and ends with something that the player does (<see cref="until"/>).
/// </summary>
public sealed class ScriptedStep
{
    public StepTag tag { get; init; }

    /// <summary>The tag of the object on the map that the step is about.</summary>
    public string about { get; init; } = "";

    public Condition waitsFor { get; init; }

    /// <summary>For steps that wait for "ExpAmountChanged": the level, and the experience points within that level, at which the step is shown.</summary>
    public int level { get; init; }
    public int points { get; init; }

    public NotificationType until { get; init; }

    /// <summary>
    /// Whether the step soon continues by itself, for example because a patient is on the way to a bed. Nothing that can wait opens before that.
    /// </summary>
    public bool comesSoon { get; init; }

    /// <summary>Whether this lesson isn't interrupted by a new level. This only applies if the lesson itself leads to the step of that level.</summary>
    public bool isHeardOut { get; init; }

    /// <summary>The reward, which is given when the player moves on.</summary>
    public int coins { get; init; }
    public int experience { get; init; }

    /// <summary>
    /// Calls that unlock something from this step on. They are repeated at every start of the program, so they may only unlock things and never
    /// give anything: <c>["GameState.UnblockPanacea"]</c>
    /// </summary>
    public string[] opens { get; init; } = [];

    /// <summary>
    /// Calls that are run when the step is shown or, for a step that can come at any time, when its page has been read:
    /// <c>["Hovers.InitFingerOnDoctorHoverElixir in 0.5"]</c>
    /// </summary>
    public string[] does { get; init; } = [];

    /// <summary>Calls that undo what the step has set up, however the step ended.</summary>
    public string[] after { get; init; } = [];

    /// <summary>If all of these are true, the step is skipped, because it has already been done: <c>["Is.Standing(BlueDoc)"]</c></summary>
    public string[] passedWhen { get; init; } = [];

    /// <summary>Events of the game that end the step without the chain's listeners. All of them must have happened.</summary>
    public ScriptedTrigger[] triggers { get; init; } = [];

    // How the step is shown. Each of these has a module of its own, and is described in its settings.
    public InGameCloudSettings? cloud { get; init; }
    public FullscreenTutorialSettings? page { get; init; }
    public TutorialHandSettings? hand { get; init; }
    public ArrowOnMapSettings? pointer { get; init; }
    public TutorialCameraSettings? camera { get; init; }
    public TutorialAreaHighlightSettings? outline { get; init; }

    /// <summary>Whether the player has to build what the step is about. The hand and the words then lead through the build drawer.</summary>
    public bool builds { get; init; }

    /// <summary>Whether reading the page gives the player something, which happens only once.</summary>
    [JsonIgnore] public bool Pays => Array.Exists(does, static text => ScriptedCall.Read(text).Pays);

    /// <summary>Whether somebody speaks during the step.</summary>
    [JsonIgnore] public bool IsSpoken => cloud is not null || page is not null;

    /// <summary>Everything that the step shows, as pairs of a module and its settings.</summary>
    public IEnumerable<(Type Module, TutorialModuleSettings Settings)> Shown => new (Type, TutorialModuleSettings?)[]
    {
        (typeof(TutorialInGameCloud), cloud), (typeof(FullscreenTutorialPopup), page),
        (typeof(TutorialArrowUI), builds ? TutorialHandSettings.ForBuilding(about) : hand),
        (typeof(TutorialArrowOnMap), pointer), (typeof(TutorialCamera), camera), (typeof(TutorialAreaHighlight), outline),
    }.Where(static shown => shown.Item2 is not null)!;

    /// <summary>Converts the step into a step of the engine.</summary>
    /// <param name="schedule">Runs an action after some seconds; the last argument says whether it runs even if the player has moved on.</param>
    public TutorialStep Bind(Action<Action, float, bool> schedule)
    {
        var stage = new TutorialStepStage();
        if (waitsFor != Condition.NoCondition)
            stage.onStartTriggerables.Add(new(() => schedule(() => NotificationListener.Instance?.Subscribe(waitsFor), 0, false), false));
        foreach (var text in opens)
        {
            var call = ScriptedCall.Read(text);
            stage.onEndtriggerables.Add(new(() => schedule(call.Do, call.Delay, true), true));
        }
        foreach (var text in passedWhen) stage.conditions.Add(ScriptedCall.Read(text).Ask);
        foreach (var trigger in triggers) stage.triggers.Add(trigger.Bind());
        return new TutorialStep { StepTag = tag, TargetRotatableTag = about, stages = [stage] };
    }
}

/// <summary>If the player has this many points on this level but hasn't reached a certain step yet, the tutorial continues from another step.</summary>
public sealed record ScriptedErrand(int level, int points, StepTag before, StepTag goesOn);

/// <summary>
/// A patient in bed that the lesson is about, from one step to another. Meanwhile, the patient's card allows only what belongs to the lesson. If
/// there is no such patient any more, the lesson begins again with its first step and the next patient who comes.
/// </summary>
public sealed record ScriptedPatient(StepTag from, StepTag to, TargetType who, PatientCardController.Mode card = PatientCardController.Mode.CantDischarge);

/// <summary>An event of the game: its name, how often it must happen, and what its arguments must contain.</summary>
public sealed record ScriptedTrigger(string @event, int times = 1, SingletonArg[]? says = null)
{
    public Trigger Bind() => NotificationCenter.Instance.GetAllEventsNames().Contains(@event) ? new(NotificationCenter.Instance, @event, times, says)
        : throw new InvalidDataException($"content/{TutorialScript.File}: there is no event {@event}.");
}
