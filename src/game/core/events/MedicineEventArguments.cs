namespace Wendmoor.Core;

public class MedicineExistInStorageEventArgs(MedicineRef medicineType, int medicineRate, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly MedicineRef medicineType = medicineType;
    public readonly int medicineRate = medicineRate;
}

/// <param name="by">The amount that was added, taken or sold. It isn't negative even if medicines were taken.</param>
/// <param name="newAmount">The stock after the medicine was added, or before it was taken. For
/// <see cref="NotificationCenter.PharmacySoldItemClaimed"/>, the number of different medicines of this type.</param>
public class ResourceAmountChangedEventArgs(MedicineRef medicine, int by, int newAmount, EconomySource source, string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly MedicineRef medicine = medicine;
    public readonly int by = by;
    public readonly int newAmount = newAmount;
    public readonly EconomySource source = source;

    public override object?[] ToObjectArray() => [medicine, by, newAmount, source];
}
