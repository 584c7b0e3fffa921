namespace Wendmoor.Balance;

/// <summary>Answers what the game asks about medicines and default numbers.</summary>
public abstract class BaseResourcesHolder : Component
{
    readonly GameData data = GameData.Current;

    public MedicineDatabase medicines => data.Medicines;
    public BoosterDatabase boosterDatabase => data.Boosters;
    public TweakablesDefaultValuesObject TweakablesDatabase => data.Tweakables;

    // One medicine --------------------------------------------------------------------------------------------------

    public MedicineDatabaseEntry GetMedicineInfos(MedicineRef cure) => medicines[cure];
    public string GetSpriteForCure(MedicineRef cure) => medicines[cure].image;
    public string GetSpriteForCure(int type, int id) => GetSpriteForCure(new MedicineRef((MedicineType)type, id));

    /// <summary>The term of its name.</summary>
    public string GetKeyNameForCure(MedicineRef cure) => medicines[cure].Name;

    public int GetLvlForCure(MedicineRef cure) => medicines[cure].minimumLevel;
    public bool GetIsTankStorageCure(MedicineRef cure) => medicines[cure].isTankStorageItem;
    public int GetEXPForCure(MedicineRef cure) => medicines[cure].Exp;
    public int GetMinPriceForCure(MedicineRef cure) => medicines[cure].minPrice;
    public int GetDefaultPriceForCure(MedicineRef cure) => medicines[cure].defaultPrice;
    public int GetMaxPriceForCure(MedicineRef cure) => medicines[cure].maxPrice;
    public int GetDiamondPriceForCure(MedicineRef cure) => medicines[cure].diamondPrice;

    // Lists; the caller may change them -----------------------------------------------------------------------------

    public List<MedicineDatabaseEntry> GetMedicines() => [.. medicines.cures.SelectMany(type => type.medicines)];

    public List<MedicineDatabaseEntry> EnumerateKnownMedicinesForLvl(int lvl) => [.. medicines.KnownAt(lvl)];

    public List<MedicineDatabaseEntry> GetAllMedicinesOfType(MedicineType type) =>
        GetAllMedicinesOfTypeForLevelLessThanSelected(type, int.MaxValue);

    public List<MedicineDatabaseEntry> GetAllMedicinesOfTypeForLevelLessThanSelected(MedicineType type, int lvl) =>
        [.. medicines.KnownAt(lvl).Where(medicine => medicine.reference.type == type).OrderBy(medicine => medicine.minimumLevel)];

    /// <summary>Keeps the first medicine for each kind of disease.</summary>
    public List<MedicineDatabaseEntry> FilterOutRepeatingDiseases(KeyValuePair<MedicineDatabaseEntry, int>[] requiredCures) =>
        [.. requiredCures.Select(cure => cure.Key).DistinctBy(medicine => medicine.Disease?.DiseaseType)];

    // Default numbers -----------------------------------------------------------------------------------------------

    public int GetDefaultValueInt(BalancableKeys key) => TweakablesDatabase.GetValueInt(key);
    public float GetDefaultValueFloat(BalancableKeys key) => TweakablesDatabase.GetValueFloat(key);
    public float GetDefaultValueFloat(StandardEventKeys key) => TweakablesDatabase.GetValueFloat(key);
}

/// <summary>The hospital scene's game data.</summary>
public sealed class HospitalResourcesHolder : BaseResourcesHolder
{
    public IReadOnlyList<ClinicDiseaseDatabaseEntry> ClinicDiseases => medicines.ClinicDiseases;

    public ClinicDiseaseDatabaseEntry GetClinicDisease(int id)
    {
        foreach (var disease in ClinicDiseases)
            if (disease.id == id) return disease;
        Log.Error("ClinicDisease with this ID not found! Have some Headache.");
        return ClinicDiseases[0];
    }
}
