namespace Wendmoor.Medicines;

/// <summary>
/// What a bed patient may already need. Each kind of illness that waits for something the hospital doesn't have yet has a line here;
/// whoever brings it takes the line out.
/// </summary>
public static class Curable
{
    static readonly Func<MedicineDatabaseEntry, bool>[] closed =
    [
        // Nothing grows in the garden.
        static medicine => IsOf(medicine, MedicineType.BasePlant),
    ];

    public static bool Now(MedicineDatabaseEntry medicine) => !Array.Exists(closed, isClosed => isClosed(medicine));

    /// <summary>
    /// What a room or machine waits for that serves only certain medicines: the key of a text while none of them can be made, and null
    /// from the first one on.
    /// </summary>
    public static string? WhatAwaits(Func<MedicineDatabaseEntry, bool> isServed) =>
        GameData.Current.Medicines.KnownAt(int.MaxValue).Any(medicine => isServed(medicine) && Now(medicine)) ? null : "WAITS_FOR/GARDEN";

    /// <summary>Is of a type, or made with something that is.</summary>
    static bool IsOf(MedicineDatabaseEntry medicine, MedicineType type) =>
        medicine.reference.type == type || medicine.Prerequisities.Any(part => IsOf(part.medicine, type));
}
