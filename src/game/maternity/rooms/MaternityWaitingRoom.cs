namespace Wendmoor.Maternity;

/// <summary>Where a mother waits for her baby. Its bed takes somebody while the labour room of its colour works.</summary>
public sealed partial class MaternityWaitingRoom : RotatableObject;
