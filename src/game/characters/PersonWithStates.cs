namespace Wendmoor.Characters;

/// <summary>
/// Somebody who does one thing after the other, each of them a state. It hears when a walk has ended, what happens to rooms, and whatever
/// else is said in <see cref="StateNotifications"/>.
/// </summary>
public abstract class PersonWithStates : BasePatientAI
{
    /// <summary>What the person does now.</summary>
    public StateManager AI { get; } = new();

    public override string Doing => AI.State?.GetType().Name ?? base.Doing;

    public override void Notify(int id, object? parameters) => AI.State?.Notify(id, parameters);

    // Also on the way home, where nobody listens to others any more.
    public override void ReachedDestination() => AI.State?.Notify((int)StateNotifications.FinishedMoving, null);

    protected override void OnFrame()
    {
        base.OnFrame();
        AI.Update();
    }

    // What the state gives back may still move the person, so it comes before the map forgets where everybody is.
    protected override void GeneralCharacterReset()
    {
        AI.State = null;
        base.GeneralCharacterReset();
    }
}
