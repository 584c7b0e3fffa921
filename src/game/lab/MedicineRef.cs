namespace Wendmoor.Lab;

/// <summary>The order counts: stocks and saves keep the number.</summary>
public enum MedicineType
{
    BaseElixir, Syrop, NoseDrops, EyeDrops, Capsule, Pill, FizzyTab, InhaleMist, Shot, Extract,
    Drips, Jelly, Balm, AdvancedElixir, BasePlant, Special, Fake, Bacteria, Vitamins,
}

/// <summary>Names one medicine: its type and its place within the type.</summary>
public sealed class MedicineRef(MedicineType type, int id, int hintAmount = 0)
{
    public readonly MedicineType type = type;
    public readonly int id = id;
    public readonly int hintAmount = hintAmount;

    public override bool Equals(object? other) => other is MedicineRef medicine && medicine.type == type && medicine.id == id;
    public override int GetHashCode() => (int)type * 100 + id;
    public override string ToString() => $"{type}({id})";
}
