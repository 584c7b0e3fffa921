using System.Text.Json.Serialization;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;
using Condition = Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The tutorial as it is written down, in content/tutorial.json: the steps in their order, and those that come whenever their time has come.
/// Both guides are made of it, so they can't disagree. The maternity ward has a script of its own.
/// </summary>
/// <param name="finalStep">Where the tutorial is over.</param>
/// <param name="stepPriorToWise">The step that sends the player to the neighbour's hospital, and the one after the visit.</param>
public sealed record TutorialScript(StepTag finalStep, ScriptedStep[] steps, ScriptedStep[] anytime, StepTag stepPriorToWise = StepTag.None,
    StepTag stepRightAfterWise = StepTag.None)
{
    public const string File = "tutorial.json", Ward = "tutorial-maternity.json";

    public static TutorialScript Read(string file = File) => Content.Read<TutorialScript>(file);

    /// <summary>What is forgotten when the player has gone on without it.</summary>
    public ScriptedErrand[] errands { get; init; } = [];

    /// <summary>Lessons that hang on somebody who could be gone before they are over.</summary>
    public ScriptedPatient[] patients { get; init; } = [];

    /// <summary>Of whom a step speaks.</summary>
    public ScriptedPatient? PatientAt(StepTag tag) => Array.Find(patients, patient =>
        Array.FindIndex(steps, step => step.tag == tag) is >= 0 and var at && at >= PlaceOf(patient.from) && at <= PlaceOf(patient.to));

    int PlaceOf(StepTag tag) => Array.IndexOf(steps, this[tag]);

    public ScriptedStep this[StepTag tag] => Array.Find(steps, step => step.tag == tag) ?? Array.Find(anytime, step => step.tag == tag)
        ?? throw new InvalidDataException($"content/{File} has no step {tag}.");

    /// <summary>The steps as the chain has them. They show nothing by themselves.</summary>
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
/// One step of the script. It waits for something (<see cref="waitsFor"/>), is then shown with its cloud, page, hand and camera, and is over
/// with something that the player does (<see cref="until"/>).
/// </summary>
public sealed class ScriptedStep
{
    public StepTag tag { get; init; }

    /// <summary>The tag of the thing on the map that it is about.</summary>
    public string about { get; init; } = "";

    public Condition waitsFor { get; init; }

    /// <summary>With "ExpAmountChanged" it comes at this level, as soon as the player has so many points there.</summary>
    public int level { get; init; }
    public int points { get; init; }

    public NotificationType until { get; init; }

    /// <summary>It goes on in a minute by itself, as when somebody is on the way to a bed: nothing that can wait opens before it.</summary>
    public bool comesSoon { get; init; }

    /// <summary>The next level waits for the end of this lesson, which leads there by itself.</summary>
    public bool isHeardOut { get; init; }

    /// <summary>Paid when the player goes on.</summary>
    public int coins { get; init; }
    public int experience { get; init; }

    /// <summary>
    /// What is open from this step on. It is done again with every start of the program, so it may only open, never give:
    /// <c>["GameState.UnblockPanacea"]</c>
    /// </summary>
    public string[] opens { get; init; } = [];

    /// <summary>
    /// What happens when the step is shown, and with one that comes at any time when its page has been read:
    /// <c>["Hovers.InitFingerOnDoctorHoverElixir in 0.5"]</c>
    /// </summary>
    public string[] does { get; init; } = [];

    /// <summary>What puts away again what the step has staged, however it ended.</summary>
    public string[] after { get; init; } = [];

    /// <summary>Such a step is over before it begins, for it has been done: <c>["Is.Standing(BlueDoc)"]</c></summary>
    public string[] passedWhen { get; init; } = [];

    /// <summary>Events of the game that end it without the chain's listeners; all of them must have come.</summary>
    public ScriptedTrigger[] triggers { get; init; } = [];

    // What is seen of it; each has its module, and is described at its settings.
    public InGameCloudSettings? cloud { get; init; }
    public FullscreenTutorialSettings? page { get; init; }
    public TutorialHandSettings? hand { get; init; }
    public ArrowOnMapSettings? pointer { get; init; }
    public TutorialCameraSettings? camera { get; init; }
    public TutorialAreaHighlightSettings? outline { get; init; }

    /// <summary>The player is to build what the step is about; hand and words lead him through the building menu.</summary>
    public bool builds { get; init; }

    /// <summary>Whoever reads its page is given something, once.</summary>
    [JsonIgnore] public bool Pays => Array.Exists(does, static text => ScriptedCall.Read(text).Pays);

    /// <summary>Somebody says something.</summary>
    [JsonIgnore] public bool IsSpoken => cloud is not null || page is not null;

    /// <summary>With the settings of the module that shows each.</summary>
    public IEnumerable<(Type Module, TutorialModuleSettings Settings)> Shown => new (Type, TutorialModuleSettings?)[]
    {
        (typeof(TutorialInGameCloud), cloud), (typeof(FullscreenTutorialPopup), page),
        (typeof(TutorialArrowUI), builds ? TutorialHandSettings.ForBuilding(about) : hand),
        (typeof(TutorialArrowOnMap), pointer), (typeof(TutorialCamera), camera), (typeof(TutorialAreaHighlight), outline),
    }.Where(static shown => shown.Item2 is not null)!;

    /// <summary>The step as the engine has it.</summary>
    /// <param name="schedule">Does something later: what, after how many seconds, and whether also when the player has gone on.</param>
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

/// <summary>With so many points on that level, whoever hasn't come to a step yet goes on at another.</summary>
public sealed record ScriptedErrand(int level, int points, StepTag before, StepTag goesOn);

/// <summary>
/// From one step to another, the lesson is about somebody in a bed, whose card leaves the player only what goes with it. When nobody like that is
/// there any more, it begins anew with the first of these steps, and whoever comes next.
/// </summary>
public sealed record ScriptedPatient(StepTag from, StepTag to, TargetType who, PatientCardController.Mode card = PatientCardController.Mode.CantDischarge);

/// <summary>An event of the game by name, how often it must come, and what it must say.</summary>
public sealed record ScriptedTrigger(string @event, int times = 1, SingletonArg[]? says = null)
{
    public Trigger Bind() => NotificationCenter.Instance.GetAllEventsNames().Contains(@event) ? new(NotificationCenter.Instance, @event, times, says)
        : throw new InvalidDataException($"content/{TutorialScript.File}: there is no event {@event}.");
}
