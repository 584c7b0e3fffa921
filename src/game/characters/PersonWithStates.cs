namespace Wendmoor.Characters;

/// <summary>
/// A person whose activities are represented by states, one at a time. The current state receives notifications, for example when a walk has
/// ended or a room has been moved.
/// </summary>
public abstract class PersonWithStates : BasePatientAI
{
    public StateManager AI { get; } = new();

    public override string CurrentActivity => AI.State?.GetType().Name ?? base.CurrentActivity;

    public override void Notify(int id, object? parameters) => AI.State?.Notify(id, parameters);

    // Notifies the state directly, because DoctorsPatientAI overrides Notify to ignore most notifications once the person is on the way home.
    public override void ReachedDestination() => AI.State?.Notify((int)StateNotifications.FinishedMoving, null);

    protected override void OnFrame()
    {
        base.OnFrame();
        AI.Update();
    }

    // Leaving the state may still move the person, so it has to happen before the map forgets where they are.
    protected override void GeneralCharacterReset()
    {
        AI.State = null;
        base.GeneralCharacterReset();
    }
}
