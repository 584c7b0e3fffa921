namespace Wendmoor.Medicines;

/// <summary>An amount of one medicine.</summary>
public sealed class MedicineBadgeHintInfo(int id, int count, MedicineType type, ShopRoomInfo? producedIn)
{
    public readonly MedicineType type = type;
    public readonly int id = id;
    public readonly ShopRoomInfo? producedIn = producedIn;
    public int count = count;

    public MedicineRef GetMedicineRef() => new(type, id);
}

/// <summary>Medicines with their amounts. Each medicine occurs at most once.</summary>
sealed class MedicineCounts : List<MedicineBadgeHintInfo>
{
    public MedicineBadgeHintInfo? FindEntry(MedicineRef medicine)
    {
        foreach (var entry in this)
            if (entry.type == medicine.type && entry.id == medicine.id) return entry;
        return null;
    }

    public int GetCount(MedicineRef medicine) => FindEntry(medicine)?.count ?? 0;

    public void AddAmount(MedicineRef medicine, int amount, ShopRoomInfo? producedIn)
    {
        if (amount <= 0) return;
        if (FindEntry(medicine) is { } entry) entry.count += amount;
        else Add(new MedicineBadgeHintInfo(medicine.id, amount, medicine.type, producedIn));
    }

    public bool RemoveAmount(MedicineRef medicine, int amount)
    {
        if (FindEntry(medicine) is not { } entry) return false;
        entry.count -= amount;
        if (entry.count < 1) Remove(entry);
        return true;
    }
}
