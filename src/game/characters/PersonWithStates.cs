namespace Wendmoor.Characters;

/// <summary>
/// A person who does one thing after another, each represented by a state. The state is notified when a walk has ended, when something happens to
/// a room, and of everything else in <see cref="StateNotifications"/>.
/// </summary>
public abstract class PersonWithStates : BasePatientAI
{
    /// <summary>Manages the state for what the person is doing now.</summary>
    public StateManager AI { get; } = new();

    public override string Doing => AI.State?.GetType().Name ?? base.Doing;

    public override void Notify(int id, object? parameters) => AI.State?.Notify(id, parameters);

    // This doesn't go through Notify, because people on the way home ignore everything that does.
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
