namespace Wendmoor.Core;

/// <summary>
/// A state of an <c>OrdinaryPatientAI</c>. The game has no such patients at present. The methods whose names begin with "To" request a change to
/// another state.
/// </summary>
public interface IHospitalPatientState
{
    void OnEnter();
    void OnUpdate();
    void OnExit();
    void Notify(int id, object? parameters);
    string SaveToString();

    void ToGoToChangeRoomState();
    void ToInBedState();
    void ToGoToDiagRoomState();
    void ToHealingState();
    void ToReturnToBedState();
    void ToGoHomeState();
    void ToGoToRoomState();
}

/// <summary>Like <see cref="StateManager"/>, but for an <see cref="IHospitalPatientState"/>.</summary>
public sealed class RefactoredStateManager
{
    public IHospitalPatientState? State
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
