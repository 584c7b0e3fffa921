namespace Wendmoor.Lab;

/// <summary>A machine that makes medicines out of others.</summary>
public interface IMedicineMachine
{
    bool IsDestroyed { get; }
    void AddMedicineToQueue(MedicineRef medicine);
    void ShowMachineHoover();
}
