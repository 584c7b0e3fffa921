namespace Wendmoor.Maternity;

/// <summary>Tests one sample after the other.</summary>
public sealed partial class MaternityBloodTestRoom : RotatableObject;
