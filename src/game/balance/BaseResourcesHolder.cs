namespace Wendmoor.Balance;

/// <summary>
/// Gives access to the game's data, for example about medicines and rooms. Keep all methods, even those that aren't used at the moment. For data
/// about a medicine, new code should use <c>medicine.Entry</c>.
/// </summary>
public abstract class BaseResourcesHolder : Component
{
    readonly GameData data = GameData.Current;

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    public MedicineDatabase medicines => data.Medicines;
    public BoosterDatabase boosterDatabase => data.Boosters;
    public TweakablesDefaultValuesObject TweakablesDatabase => data.Tweakables;

    // One medicine --------------------------------------------------------------------------------------------------

    public MedicineDatabaseEntry GetMedicineInfos(MedicineRef cure) => medicines[cure];
    public string GetSpriteForCure(MedicineRef cure) => medicines[cure].image;
    public string GetSpriteForCure(int type, int id) => GetSpriteForCure(new MedicineRef((MedicineType)type, id));

    public string GetNameForCure(MedicineRef cure) => Texts.Get(medicines[cure].Name);

    public string GetKeyNameForCure(MedicineRef cure) => medicines[cure].Name;

    public int GetLvlForCure(MedicineRef cure) => medicines[cure].minimumLevel;
    public bool GetIsTankStorageCure(MedicineRef cure) => medicines[cure].isTankStorageItem;
    public int GetEXPForCure(MedicineRef cure) => medicines[cure].Exp;
    public int GetMinPriceForCure(MedicineRef cure) => medicines[cure].minPrice;
    public int GetDefaultPriceForCure(MedicineRef cure) => medicines[cure].defaultPrice;
    public int GetMaxPriceForCure(MedicineRef cure) => medicines[cure].maxPrice;
    public int GetDiamondPriceForCure(MedicineRef cure) => medicines[cure].diamondPrice;

    // Lists, which the caller may change ----------------------------------------------------------------------------

    public List<MedicineDatabaseEntry> GetMedicines() => [.. medicines.cures.SelectMany(type => type.medicines)];

    public List<MedicineDatabaseEntry> EnumerateKnownMedicines() => EnumerateKnownMedicinesForLvl(Level);

    public List<MedicineDatabaseEntry> EnumerateKnownMedicinesForLvl(int lvl) => [.. medicines.GetUnlocked(lvl)];

    /// <summary>Returns the medicines of one type that are unlocked at the player's level, in the order of their ids.</summary>
    public List<MedicineDatabaseEntry> GetMedicinesOfType(MedicineType type) =>
        [.. medicines.GetUnlocked(Level).Where(medicine => medicine.reference.type == type)];

    /// <summary>Returns the medicine of this type that the player will unlock next, or null if all of them are unlocked.</summary>
    public MedicineDatabaseEntry? GetFirstLockedMedicine(MedicineType type) =>
        medicines.cures[(int)type].medicines.Where(medicine => medicine.minimumLevel > Level).MinBy(medicine => medicine.minimumLevel);

    public List<MedicineDatabaseEntry> GetAllMedicinesOfType(MedicineType type) =>
        GetAllMedicinesOfTypeForLevelLessThanSelected(type, int.MaxValue);

    public List<MedicineDatabaseEntry> GetAllMedicinesOfTypeForLevelLessThanSelected(MedicineType type, int lvl) =>
        [.. medicines.GetUnlocked(lvl).Where(medicine => medicine.reference.type == type).OrderBy(medicine => medicine.minimumLevel)];

    /// <summary>Returns only the first medicine for each kind of disease.</summary>
    public List<MedicineDatabaseEntry> FilterOutRepeatingDiseases(KeyValuePair<MedicineDatabaseEntry, int>[] requiredCures) =>
        [.. requiredCures.Select(cure => cure.Key).DistinctBy(medicine => medicine.Disease?.DiseaseType)];

    // What can be built -----------------------------------------------------------------------------------------------

    IEnumerable<Rotations> BuildableTypes => AreaMapController.Map?.rotationsIDs.Where(IsUnlockedInThisScene) ?? [];

    /// <summary>Whether the levels of the current scene unlock this type of object. The maternity ward's levels only unlock the ward's own rooms.</summary>
    protected virtual bool IsUnlockedInThisScene(Rotations type) =>
        type.infos.DrawerArea is not (HospitalAreaInDrawer.MaternityClinic or HospitalAreaInDrawer.MaternityPatio);

    /// <summary>Returns the types of objects that become available at a level.</summary>
    public List<Rotations> GetMachinesForLevel(int level) =>
        [.. BuildableTypes.Where(type => type.infos is ShopRoomInfo info && info.unlockLVL == level)];

    /// <summary>Returns the types of which the player may own more objects at this level than at the one before.</summary>
    public List<Rotations> GetAdditionalMachines(int level) =>
        [.. BuildableTypes.Where(type => type.infos.GetMaxAmountOnLvl(level) > type.infos.GetMaxAmountOnLvl(level - 1))];

    public List<Rotations> GetUnlockedMachines() => [.. BuildableTypes.Where(type => type.infos is ShopRoomInfo info && info.unlockLVL <= Level)];

    // Default numbers and rewards -----------------------------------------------------------------------------------

    public int GetDefaultValueInt(BalancableKeys key) => TweakablesDatabase.GetValueInt(key);
    public float GetDefaultValueFloat(BalancableKeys key) => TweakablesDatabase.GetValueFloat(key);
    public float GetDefaultValueFloat(StandardEventKeys key) => TweakablesDatabase.GetValueFloat(key);
    public string? GetDefaultBundledReward(BundledRewardTypes type) => data.BundledRewards.GetDefinition(type);
    public LevelUpGifts levelUpGifts => data.LevelUpGifts;
}

public sealed class HospitalResourcesHolder : BaseResourcesHolder
{
    public IReadOnlyList<ClinicDiseaseDatabaseEntry> ClinicDiseases => medicines.ClinicDiseases;

    public string GetStoryForCure(MedicineRef med) => Texts.Get(medicines[med].StoryKey);

    public ClinicDiseaseDatabaseEntry GetClinicDisease(int id)
    {
        foreach (var disease in ClinicDiseases)
            if (disease.id == id) return disease;
        Log.Error("ClinicDisease with this ID not found! Have some Headache.");
        return ClinicDiseases[0];
    }
}
