namespace Wendmoor.Medicines;

/// <summary>What a bed patient may already need: nothing for which a building is only announced, as what grows in the garden.</summary>
public static class Curable
{
    public static bool Now(MedicineDatabaseEntry medicine) =>
        !AnnouncedBuildings.Has(medicine.ProducedInTag) && medicine.Prerequisities.All(static part => Now(part.medicine));

    /// <summary>
    /// What a room or machine waits for that serves only certain medicines: the key of a text while none of them can be made, and null
    /// from the first one on.
    /// </summary>
    public static string? WhatAwaits(Func<MedicineDatabaseEntry, bool> isServed) =>
        GameData.Current.Medicines.KnownAt(int.MaxValue).Any(medicine => isServed(medicine) && Now(medicine)) ? null : "WAITS_FOR/GARDEN";
}
