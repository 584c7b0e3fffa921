namespace Wendmoor.Platform;

/// <summary>
/// A behaviour attached to a <see cref="SceneObject"/>. Override the hooks that you need. They are called in this order: <see cref="OnCreated"/>,
/// <see cref="OnEnabled"/>, <see cref="OnStarted"/>, <see cref="OnFrame"/> in each game step, <see cref="OnDisabled"/> and
/// <see cref="OnDestroyed"/>. The first one is called as soon as the object is active.
/// </summary>
public abstract class Component
{
    internal bool WasCreated, WasStarted, IsRunning;

    public SceneObject Object { get; internal set; } = null!;

    public bool IsDestroyed { get; internal set; }

    /// <summary>Whether the component itself is switched on. It only runs while its object is active too.</summary>
    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!IsDestroyed) Object?.UpdateComponentState(this);
        }
    } = true;

    public bool IsActiveAndEnabled => IsRunning;

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }
    protected internal virtual void OnStarted() { }

    /// <summary>Called in every game step, after <see cref="OnStep"/> of all components.</summary>
    protected internal virtual void OnFrame() { }

    /// <summary>Called in every game step, after <see cref="OnFrame"/> of all components.</summary>
    protected internal virtual void OnLateFrame() { }

    /// <summary>Called in every game step, before <see cref="OnFrame"/> of any component.</summary>
    protected internal virtual void OnStep() { }

    /// <summary>Called when the object or one of its ancestors has been moved, turned or scaled.</summary>
    protected internal virtual void OnMoved() { }

    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnDestroyed() { }

    /// <summary>Starts a routine that ends when this component is disabled or destroyed.</summary>
    public Routine StartRoutine(IEnumerator<float> steps, Segment segment = Segment.EveryFrame, bool realTime = false) =>
        Engine.Current.Routines.Start(steps, segment, owner: this, tag: null, realTime);

    public void StopRoutines() => Engine.Current.Routines.StopOwnedBy(this);

    public T? Get<T>() where T : class => Object.Get<T>();

    public void Destroy() => Object.Remove(this);
}

public static class AliveExtensions
{
    /// <summary>Returns false for null and for anything that has been destroyed.</summary>
    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) => component is { IsDestroyed: false };

    /// <inheritdoc cref="IsAlive(Component)"/>
    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject is { IsDestroyed: false };
}
