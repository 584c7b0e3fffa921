using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Platform;

/// <summary>
/// One run of the program, with its clock, scenes, routines and input. The game knows nothing about windows: a program with a window draws the
/// engine's state between two steps, while a test just runs the steps.
/// <para>
/// An engine belongs to the thread that created it, so tests can run side by side. Use <see cref="PerRun{T}"/> instead of static variables, so
/// that a restart leaves nothing behind.
/// </para>
/// </summary>
public sealed class Engine : IDisposable
{
    /// <summary>The length of a game step, regardless of the display's refresh rate.</summary>
    public const float StepSeconds = 1f / 30;

    [ThreadStatic] static Engine? current;

    readonly List<Task> unfinishedWork = [];
    object?[] runValues = new object?[64];
    readonly SynchronizationContext? previousContext = SynchronizationContext.Current;
    readonly Engine? previousEngine = current;
    readonly WorldPointer worldPointer;

    /// <param name="uptime">Makes the clock start as if the program had already been running for this long. Only tests and automated plays set this.</param>
    public Engine(TimeProvider? time = null, int seed = 1, TimeSpan uptime = default)
    {
        current = this;
        Clock = new Clock(time ?? TimeProvider.System, uptime);
        Random = new RandomGenerator(seed);
        VisualRandom = new RandomGenerator(seed + 1);
        MainThread = new MainThread();
        DelaySimulator = new DelaySimulator(MainThread);
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Routines = new RoutineRunner(Clock);
        World = new WorldScene();
        worldPointer = new WorldPointer(World, Input);
        Sounds = new SoundPlayer(Clock);
        Scenes = new SceneTree();
        Ui = new Ui.Ui(this);
    }

    /// <summary>The engine that runs on the current thread. Throws an exception if there is none, for example on a worker thread.</summary>
    public static Engine Current => current ?? throw new InvalidOperationException(
        "No engine runs on this thread. Code that uses the game must run on the main thread.");

    public static bool IsRunning => current is not null;

    public Clock Clock { get; }

    /// <summary>Random numbers for gameplay. The same seed always gives the same numbers.</summary>
    public RandomGenerator Random { get; }

    /// <summary>A separate sequence of random numbers, mostly for appearance, so that drawing doesn't change the numbers for gameplay.</summary>
    public RandomGenerator VisualRandom { get; }

    public MainThread MainThread { get; }
    public DelaySimulator DelaySimulator { get; }
    public RoutineRunner Routines { get; }
    public SceneTree Scenes { get; }
    public WorldScene World { get; }
    public Input Input { get; } = new();
    public Ui.Ui Ui { get; }
    public SoundPlayer Sounds { get; }

    public PictureRegistry Pictures { get; } = new();

    /// <summary>Raised at the start of each step, when this step's input is known.</summary>
    public event Action? StepBegan;

    public event Action? StepEnded;

    /// <summary>
    /// Raised before each frame is drawn, with the real time since the last frame in seconds. Use it for anything that follows the pointer or has
    /// to move more smoothly than the game's steps allow. In a play without a window or at maximum speed, it is raised once per step instead.
    /// </summary>
    public event Action<float>? BeforeDraw;

    public void BeginDraw(float elapsedSeconds)
    {
        Input.BeginDraw();
        Listeners.Notify(BeforeDraw, elapsedSeconds, "the beginning of a frame");
    }

    /// <summary>
    /// Whether the same seed and input always give exactly the same game. To ensure this, the main thread does background work itself or waits
    /// for it. In a normal game, this is off, and background work runs in parallel.
    /// </summary>
    public bool IsDeterministic { get; init; } = true;

    public event Action? Paused, Resumed, Quitting;

    /// <summary>
    /// Whether the player is assumed to be looking at the game. In a normal game, this is false while another window has the focus, although the
    /// game keeps running.
    /// </summary>
    public bool IsInForeground
    {
        get;
        set
        {
            if (value == field) return;
            if (value) foregroundStartTime = Clock.RealTime;
            field = value;
            ForgetTimeZone();
        }
    } = true;

    double foregroundStartTime = double.NegativeInfinity;

    /// <summary>
    /// Whether a click now, or the second half of a double click, may have been meant only to bring the window to the front. Such a click must
    /// neither press an expensive button nor put an object down.
    /// </summary>
    public bool MayClickOnlyActivateWindow => !IsInForeground || Clock.RealTime - foregroundStartTime < DoubleClickFilter.DoubleClickSeconds;

    /// <summary>
    /// Brings the game to the front when the player has finished something in another program, such as signing in with a browser. Null if there
    /// is no window.
    /// </summary>
    public Action? BringToFront { get; set; }

    public void Step()
    {
        Clock.Advance(StepSeconds);
        World.BeginStep();
        Sounds.BeginStep();
        Input.BeginStep(Clock.RealTime);
        Listeners.Notify(StepBegan, "the beginning of a step");
        MainThread.RunPostedWork();
        Scenes.StartComponents();
        worldPointer.Step();
        Scenes.CallOnStep();
        Routines.Run(Segment.Physics);
        Scenes.CallOnFrame();
        Routines.Run(Segment.EveryFrame);
        Routines.Run(Segment.Slow);
        Scenes.CallOnLateFrame();
        Routines.Run(Segment.EndOfFrame);
        Input.EndStep();
        Listeners.Notify(StepEnded, "the end of a step");
    }

    DateTimeOffset? pauseTime;

    /// <summary>Call this when the window has been hidden. Call <see cref="Resume"/> before the game continues.</summary>
    public void Pause()
    {
        pauseTime = Clock.Now;
        Listeners.Notify(Paused, "the pause");
    }

    public void Resume()
    {
        pauseTime = null;
        Clock.ResetSleepDetection();
        ForgetTimeZone();
        Listeners.Notify(Resumed, "the end of the pause");
    }

    /// <summary>Clears the cached time zone, because the system's time zone may have changed while the player was away.</summary>
    static void ForgetTimeZone() => TimeZoneInfo.ClearCachedData();

    /// <summary>
    /// Checks whether the device has been asleep, because the program isn't notified of this. Call it before each frame. If the device has slept,
    /// this raises <see cref="Paused"/> and then <see cref="Resumed"/>. During <see cref="Paused"/>, the clock shows the time at which the device
    /// fell asleep.
    /// </summary>
    public void CheckForSleep()
    {
        if (IsQuitting || Clock.SleepStartTime is not { } sleepStartTime) return;
        Clock.RunAsIfAt(sleepStartTime, Pause);
        Resume();
    }

    /// <summary>Whether this run has been asked to end. It may still have work to finish; see <see cref="CanExit"/>.</summary>
    public bool IsQuitting { get; private set; }

    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        // The date and time stand still from now on, however long the last save takes. If the window is hidden or the device has just woken up, the
        // game hasn't caught up with that absence, so it is saved as of the beginning of the absence. The next start makes up for the time since then.
        Clock.StopAt(pauseTime ?? Clock.SleepStartTime ?? Clock.Now);
        Listeners.Notify(Quitting, "the end of the program");
    }

    /// <summary>Whether the game has been asked to start again after this run, for example because data files have changed.</summary>
    public bool IsRestarting { get; private set; }

    public void Restart()
    {
        if (!IsQuitting) IsRestarting = true;
        Quit();
    }

    /// <summary>Registers work that the program should finish before it ends, such as a save in progress.</summary>
    public void DelayExitUntilDone(Task work)
    {
        unfinishedWork.RemoveAll(static task => task.IsCompleted);
        unfinishedWork.Add(work);
    }

    public bool CanExit => IsQuitting && unfinishedWork.TrueForAll(static work => work.IsCompleted);

    internal ref object? GetRunValue(int slot)
    {
        if (slot >= runValues.Length) Array.Resize(ref runValues, slot * 2);
        return ref runValues[slot];
    }

    public void Dispose()
    {
        if (current != this) return;
        Scenes.Dispose();
        // Disposing a task that is still running would throw, and tasks don't need to be disposed anyway.
        foreach (var value in runValues)
            if (value is IDisposable and not Task) ((IDisposable)value).Dispose();
        SynchronizationContext.SetSynchronizationContext(previousContext);
        current = previousEngine;
    }
}

/// <summary>
/// A value that exists once in each run of the program, and is created on first use. The game uses this in place of static objects.
/// <code>static readonly PerRun&lt;ScoreBoard&gt; board = new(() => new());</code>
/// </summary>
public sealed class PerRun<T>(Func<T> create) where T : class
{
    readonly int slot = PerRunSlots.ReserveSlot();

    public T Value => (T)(Engine.Current.GetRunValue(slot) ?? Create());

    /// <summary>Replaces the value. If null, the next use creates a new one.</summary>
    public void Set(T? value) => Engine.Current.GetRunValue(slot) = value;

    T Create()
    {
        var created = create();
        Engine.Current.GetRunValue(slot) ??= created;
        return created;
    }
}

static class PerRunSlots
{
    static int count;
    public static int ReserveSlot() => Interlocked.Increment(ref count) - 1;
}
