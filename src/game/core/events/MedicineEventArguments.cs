namespace Wendmoor.Core;

public class MedicineExistInStorageEventArgs(MedicineRef medicineType, int medicineRate, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly MedicineRef medicineType = medicineType;
    public readonly int medicineRate = medicineRate;
}

/// <param name="by">The amount that was added or taken; never negative.</param>
/// <param name="newAmount">How much is in stock after something was added, or before something was taken.
/// <see cref="NotificationCenter.PharmacySoldItemClaimed"/> passes the number of different medicines of this type instead.</param>
public class ResourceAmountChangedEventArgs(MedicineRef medicine, int by, int newAmount, EconomySource source, string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly MedicineRef medicine = medicine;
    public readonly int by = by;
    public readonly int newAmount = newAmount;
    public readonly EconomySource source = source;

    public override object?[] ToObjectArray() => [medicine, by, newAmount, source];
}
