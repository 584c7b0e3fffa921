namespace Wendmoor.Platform;

/// <summary>A condition that a parameter must meet for a transition.</summary>
public readonly record struct Condition(string Parameter, Func<float, bool> IsMet)
{
    public static Condition Is(string parameter, bool value = true) => new(parameter, current => current != 0 == value);
    public static Condition Equals(string parameter, int value) => new(parameter, current => (int)current == value);
    public static Condition Above(string parameter, float value) => new(parameter, current => current > value);
    public static Condition Below(string parameter, float value) => new(parameter, current => current < value);
}

/// <summary>A state of an animator, and the clip that plays during this state.</summary>
public sealed class AnimatorState(string name, float seconds, bool loops = false)
{
    public string Name => name;
    public float Seconds => seconds;
    public bool Loops => loops;

    /// <summary>
    /// Called when the state is entered, but not when the animator starts in it. Use this to start something visible, such as an animation of the
    /// interface.
    /// </summary>
    public Action? Entered { get; init; }

    /// <summary>Shows one moment of the clip, given as a fraction of its length. Called when the state is entered and in each step.</summary>
    public Action<float>? ApplyPose { get; init; }

    /// <summary>Actions to call while the clip plays, each at a fraction of its length. They are in chronological order.</summary>
    public IReadOnlyList<(float At, Action Callback)> Events { get; init; } = [];
}

/// <summary>Leads from one state to another when all conditions hold. If From is null, it can start in any other state.</summary>
public sealed record Transition(string? From, string To, params Condition[] Conditions)
{
    public float Seconds { get; init; }

    /// <summary>How many times the old state's clip must have played before the transition can start. For example, 0.5 means half of the clip.</summary>
    public float MinTimesPlayed { get; init; }
}

public sealed class AnimatorPlan
{
    public required IReadOnlyList<AnimatorState> States { get; init; }
    public IReadOnlyList<Transition> Transitions { get; init; } = [];
    public IReadOnlyList<string> Bools { get; init; } = [];
    public IReadOnlyList<string> Triggers { get; init; } = [];
    public IReadOnlyList<string> Numbers { get; init; } = [];
}

/// <summary>Plays the states of a plan, and moves between them according to its parameters.</summary>
public sealed class Animator : Component
{
    readonly AnimatorPlan plan;
    readonly Dictionary<string, float> values = [];
    readonly HashSet<string> reportedNames = [];
    AnimatorState state;
    float time, remainingTransitionSeconds;

    public Animator(AnimatorPlan plan)
    {
        this.plan = plan;
        state = plan.States[0];
        foreach (var name in plan.Bools.Concat(plan.Triggers).Concat(plan.Numbers)) values[name] = 0;
    }

    /// <summary>Whether the animator keeps running while game time is paused.</summary>
    public bool UsesRealTime { get; set; }

    public float Speed { get; set; } = 1;

    public string State => state.Name;

    /// <summary>How many times the state's clip has been played. For example, 0.5 means that the first time is half over.</summary>
    public float TimesPlayed => state.Seconds <= 0 ? 1 : time / state.Seconds;

    public bool IsInTransition => remainingTransitionSeconds > 0;

    public void SetBool(string name, bool value) => SetValue(name, value ? 1 : 0);
    public void SetTrigger(string name) => SetValue(name, 1);

    /// <summary>Enters a state immediately, starting at this fraction of its clip.</summary>
    public void Play(string name, float startFraction = 0)
    {
        if (plan.States.FirstOrDefault(state => state.Name == name) is { } next) Enter(next, startFraction, transitionSeconds: 0);
        else if (reportedNames.Add(name)) Log.Warning($"The animator of \"{Object?.Name}\" has no state \"{name}\".");
    }

    float GetValue(string name) => values.TryGetValue(name, out var value) ? value : 0;

    void SetValue(string name, float value)
    {
        if (values.ContainsKey(name)) values[name] = value;
        else if (reportedNames.Add(name)) Log.Warning($"The animator of \"{Object?.Name}\" has no parameter \"{name}\".");
    }

    protected internal override void OnEnabled() => Enter(state, startFraction: 0, transitionSeconds: 0);

    protected internal override void OnFrame()
    {
        var clock = Engine.Current.Clock;
        var elapsedSeconds = (UsesRealTime ? clock.RealDelta : clock.Delta) * Speed;
        remainingTransitionSeconds = MathF.Max(0, remainingTransitionSeconds - elapsedSeconds);
        var before = TimesPlayed;
        time += elapsedSeconds;
        var now = TimesPlayed;
        var entered = state;
        state.ApplyPose?.Invoke(state.Loops ? now % 1 : MathF.Min(now, 1));
        for (var i = 0; i < entered.Events.Count && state == entered; i++)
        {
            var (at, callback) = entered.Events[i];
            if (entered.Loops ? MathF.Floor(now - at) > MathF.Floor(before - at) : before <= at && now > at) callback();
        }
        if (state == entered) TryTransition(now);
    }

    void TryTransition(float timesPlayed)
    {
        foreach (var transition in plan.Transitions)
        {
            if (transition.From is { } from ? from != state.Name : transition.To == state.Name) continue;
            if (timesPlayed < transition.MinTimesPlayed || !AreConditionsMet(transition)) continue;
            foreach (var condition in transition.Conditions)
                if (plan.Triggers.Contains(condition.Parameter)) values[condition.Parameter] = 0;
            Enter(plan.States.First(state => state.Name == transition.To), startFraction: 0, transition.Seconds);
            return;
        }
    }

    bool AreConditionsMet(Transition transition)
    {
        foreach (var condition in transition.Conditions)
            if (!condition.IsMet(GetValue(condition.Parameter))) return false;
        return true;
    }

    void Enter(AnimatorState next, float startFraction, float transitionSeconds)
    {
        state = next;
        time = startFraction * next.Seconds;
        remainingTransitionSeconds = transitionSeconds;
        next.Entered?.Invoke();
        next.ApplyPose?.Invoke(MathF.Min(startFraction, 1));
    }
}
