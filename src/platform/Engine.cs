using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Platform;

/// <summary>
/// One run of the program: its clock, scenes, routines, input and all that hangs on them. The game never sees a
/// window: a program with one draws what the engine holds between two steps, a test simply steps.
/// <para>
/// An engine belongs to the thread that made it, so tests run side by side and a restart leaves nothing behind.
/// What would otherwise be a static variable lives in a <see cref="PerRun{T}"/>.
/// </para>
/// </summary>
public sealed class Engine : IDisposable
{
    /// <summary>Game steps are always this long, however fast the display draws.</summary>
    public const float StepSeconds = 1f / 30;

    [ThreadStatic] static Engine? current;

    readonly List<Task> unfinished = [];
    object?[] runValues = new object?[64];
    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    readonly Engine? outer = current;
    readonly WorldPointer worldPointer;

    public Engine(TimeProvider? time = null, int seed = 1)
    {
        current = this;
        Clock = new Clock(time ?? TimeProvider.System);
        Chance = new Chance(seed);
        LooksChance = new Chance(seed + 1);
        MainThread = new MainThread();
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Routines = new RoutineRunner(Clock);
        World = new WorldScene();
        worldPointer = new WorldPointer(World, Input);
        Sounds = new SoundStage(Clock);
        Scenes = new SceneTree();
        Ui = new Ui.Ui(this);
    }

    /// <summary>The engine of this thread; a worker thread has none and must not need one.</summary>
    public static Engine Current => current ?? throw new InvalidOperationException(
        "No engine runs on this thread: whatever touches the game belongs on the main thread.");

    public static bool IsRunning => current is not null;

    public Clock Clock { get; }

    /// <summary>For play: the same seed and inputs give the same game.</summary>
    public Chance Chance { get; }

    /// <summary>For looks only, so that what is drawn never changes what is played.</summary>
    public Chance LooksChance { get; }

    public MainThread MainThread { get; }
    public RoutineRunner Routines { get; }
    public SceneTree Scenes { get; }
    public WorldScene World { get; }
    public Input Input { get; } = new();
    public Ui.Ui Ui { get; }
    public SoundStage Sounds { get; }

    /// <summary>The models that the interface can show as pictures.</summary>
    public PictureBook Pictures { get; } = new();

    /// <summary>Raised at the start of each step, when this step's input is known.</summary>
    public event Action? StepBegins;

    /// <summary>Raised when the step is over and everything stands where it will be drawn.</summary>
    public event Action? StepEnded;

    /// <summary>
    /// Raised before each drawn picture with the real seconds since the last one, for what follows the pointer or moves on
    /// the screen more finely than the game steps. A run without a window raises it once a step.
    /// </summary>
    public event Action<float>? PictureBegins;

    public void BeginPicture(float seconds) => Listeners.Tell(PictureBegins, seconds, "a picture's beginning");

    /// <summary>
    /// The same seed and input give the same game to the last number: work in the background is done at the next step. Off
    /// in a window, where it runs beside the game.
    /// </summary>
    public bool RepeatsExactly { get; init; } = true;

    public event Action? Paused, Resumed, Quitting;

    /// <summary>The player has the game before them. A window that stands behind others plays on.</summary>
    public bool IsWatched { get; set; } = true;

    /// <summary>Brings the game before the player, who has done in another program what it had asked for; null where there is no window.</summary>
    public Action? CallPlayer { get; set; }

    /// <summary>Lets one step of game time pass.</summary>
    public void Step()
    {
        Clock.Advance(StepSeconds);
        World.BeginStep();
        Sounds.BeginStep();
        Input.BeginStep(Clock.RealTime);
        Listeners.Tell(StepBegins, "a step's beginning");
        MainThread.RunPosted();
        Scenes.Start();
        worldPointer.Step();
        Scenes.RunSteps();
        Routines.Run(Segment.Physics);
        Scenes.RunFrames();
        Routines.Run(Segment.EveryFrame);
        Routines.Run(Segment.Slow);
        Scenes.RunLateFrames();
        Routines.Run(Segment.EndOfFrame);
        Listeners.Tell(StepEnded, "a step's end");
    }

    /// <summary>The window was hidden; no steps follow until <see cref="Resume"/>.</summary>
    public void Pause() => Listeners.Tell(Paused, "the pause");

    public void Resume()
    {
        Clock.GoOn();
        Listeners.Tell(Resumed, "the end of the pause");
    }

    static readonly TimeSpan LongestStandstill = TimeSpan.FromSeconds(10);

    /// <summary>
    /// A device that falls asleep tells nobody before. Asked between steps, this finds out afterwards and makes up for the pause, as
    /// of the last step.
    /// </summary>
    public void NoticeSleep()
    {
        if (Clock.SinceLastStep < LongestStandstill) return;
        Clock.AsOfLastStep(Pause);
        Resume();
    }

    /// <summary>Set by whatever wants the program to end; it goes on until it <see cref="MayEnd"/>.</summary>
    public bool WantsToQuit { get; private set; }

    public void Quit()
    {
        if (WantsToQuit) return;
        WantsToQuit = true;
        Listeners.Tell(Quitting, "the program's end");
    }

    /// <summary>After this run comes another in the same window, as with changed data files.</summary>
    public bool BeginsAgain { get; private set; }

    public void BeginAgain()
    {
        BeginsAgain = !WantsToQuit;
        Quit();
    }

    /// <summary>For what has to be done before the program ends, as a save that is on its way.</summary>
    public void FinishBeforeEnd(Task work)
    {
        unfinished.RemoveAll(static known => known.IsCompleted);
        unfinished.Add(work);
    }

    /// <summary>The program shall end and has nothing left to finish.</summary>
    public bool MayEnd => WantsToQuit && unfinished.TrueForAll(static work => work.IsCompleted);

    internal ref object? RunValue(int slot)
    {
        if (slot >= runValues.Length) Array.Resize(ref runValues, slot * 2);
        return ref runValues[slot];
    }

    public void Dispose()
    {
        if (current != this) return;
        Scenes.Dispose();
        // A task that still runs refuses to be disposed, and needs it no more than a finished one.
        foreach (var value in runValues)
            if (value is IDisposable and not Task) ((IDisposable)value).Dispose();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = outer;
    }
}

/// <summary>
/// A value that every run of the program has once, made at first use: the game's way to a "static" object.
/// <code>static readonly PerRun&lt;ScoreBoard&gt; board = new(() => new());</code>
/// </summary>
public sealed class PerRun<T>(Func<T> create) where T : class
{
    readonly int slot = PerRunSlots.Next();

    public T Value => (T)(Engine.Current.RunValue(slot) ?? Create());

    /// <summary>Puts another object in its place, or none: then the next use makes a new one.</summary>
    public void Set(T? value) => Engine.Current.RunValue(slot) = value;

    T Create()
    {
        var made = create();
        Engine.Current.RunValue(slot) ??= made;
        return made;
    }
}

static class PerRunSlots
{
    static int count;
    public static int Next() => Interlocked.Increment(ref count) - 1;
}
