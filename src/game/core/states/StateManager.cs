namespace Wendmoor.Core;

/// <summary>One state of a person, vehicle or animal; it names its own successor.</summary>
public interface IState
{
    void OnEnter();
    void OnExit();
    void OnUpdate();
    void Notify(int id, object? parameters);

    /// <summary>A short tag with its data; empty for a state that is not saved.</summary>
    string SaveToString();
}

/// <summary>A state that does nothing until told otherwise.</summary>
public abstract class BaseState<TParent>(TParent parent) : IState
{
    protected readonly TParent parent = parent;

    public virtual void OnEnter() { }
    public virtual void OnExit() { }
    public virtual void OnUpdate() { }
    public virtual void Notify(int id, object? parameters) { }
    public virtual string SaveToString() => "";
}

/// <summary>
/// Holds the current state of one owner. Assigning another one leaves the old and enters the new; a state may do so from
/// within its own <see cref="IState.OnEnter"/>.
/// </summary>
public sealed class StateManager
{
    const float SlowUpdates = 2;

    sealed class Machine { public bool IsWeak; }
    static readonly PerRun<Machine> Current = new(static () => new());

    float lastUpdateTime;

    /// <summary>For a machine that can hardly keep up: every state looks around only once in two seconds.</summary>
    public static bool ram { get => Current.Value.IsWeak; set => Current.Value.IsWeak = value; }

    public IState? State
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field?.OnExit();
            field = value;
            value?.OnEnter();
        }
    }

    /// <summary>Called by the owner in every frame.</summary>
    public void Update()
    {
        if (ram)
        {
            var now = Engine.Current.Clock.Time;
            if (now <= lastUpdateTime + SlowUpdates) return;
            lastUpdateTime = now;
        }
        State?.OnUpdate();
    }
}
