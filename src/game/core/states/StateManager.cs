namespace Wendmoor.Core;

/// <summary>A state of a person or animal.</summary>
public interface IState
{
    void OnEnter();
    void OnExit();
    void OnUpdate();
    void Notify(int id, object? parameters);

    /// <summary>Returns a short tag with the state's data; empty for a state that isn't saved.</summary>
    string SaveToString();
}

/// <summary>A state whose methods do nothing. Subclasses override those that they need.</summary>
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
/// Keeps the current state of a person or animal. Assigning another state exits the old one and enters the new one. A state can do this even in
/// its own <see cref="IState.OnEnter"/>.
/// </summary>
public sealed class StateManager
{
    const float SlowUpdateInterval = 2;

    sealed class Settings { public bool IsSlowDevice; }
    static readonly PerRun<Settings> Current = new(static () => new());

    double lastUpdateTime;

    /// <summary>Whether to update states only once every two seconds, for devices that are too slow. The game never sets this.</summary>
    public static bool ram { get => Current.Value.IsSlowDevice; set => Current.Value.IsSlowDevice = value; }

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

    /// <summary>Must be called in every frame.</summary>
    public void Update()
    {
        if (ram)
        {
            var now = Engine.Current.Clock.Time;
            if (now <= lastUpdateTime + SlowUpdateInterval) return;
            lastUpdateTime = now;
        }
        State?.OnUpdate();
    }
}
