namespace Wendmoor.Maternity;

/// <summary>Where a baby comes.</summary>
public sealed partial class MaternityLabourRoom : RotatableObject;
