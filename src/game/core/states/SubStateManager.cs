namespace Wendmoor.Core;

/// <summary>A state within a state of <typeparamref name="T"/>; it is not saved by itself.</summary>
public interface ISubState<T>
{
    void OnEnter();
    void OnExit();
    void OnUpdate();
    void Notify(int id, object? parameters);
}

/// <summary>A <see cref="StateManager"/> for <see cref="ISubState{T}"/>.</summary>
public sealed class SubStateManager<T>
{
    public ISubState<T>? State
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

    public void Update() => State?.OnUpdate();
}
