namespace Wendmoor.Medicines;

/// <summary>A medicine as it is written in the data file.</summary>
sealed record MedicineRecord(
    string id, string Name, string StoryKey, int minimumLevel, float productionTime, int EXP,
    int minPrice, int defaultPrice, int maxPrice, int diamondPrice, bool isTankStorageItem = false,
    string? Disease = null, string? doctorRoom = null, IngredientRecord[]? Prerequisities = null,
    int panaceaAmount = 0, int price = 0, int productionAmount = 0, int helpExp = 0, LifeKingdom lifeKingdom = LifeKingdom.Plant);

sealed record IngredientRecord(string medicine, int amount);

/// <summary>All medicines of one type. A medicine's id is its index in the list.</summary>
public sealed class CureTypeInfo(MedicineType type, IReadOnlyList<MedicineDatabaseEntry> medicines)
{
    public MedicineType type { get; } = type;
    public string name => type.ToString();

    public IReadOnlyList<MedicineDatabaseEntry> medicines { get; } = medicines;
}

/// <summary>The database of everything that can be in the laboratory's stock, such as medicines, plants and tools, and of all diseases.</summary>
public sealed class MedicineDatabase
{
    const string MedicinesFile = "economy/medicines.json", DiseasesFile = "economy/diseases.json";

    sealed record TypeRecord(MedicineType type, MedicineRecord[] medicines, string? ProducedBy = null);

    sealed record MedicinesRecord(TypeRecord[] cures);

    sealed record DiseaseTypeRecord(DiseaseType DiseaseType, string? term = null, string? diagnosedIn = null);

    sealed record DiseasesRecord(DiseaseTypeRecord[] diseaseTypes, ClinicDiseaseDatabaseEntry[] ClinicDiseases, DiseaseDatabaseEntry[] diseases);

    MedicineDatabase(CureTypeInfo[] cures, DiseasesRecord diseaseData)
    {
        this.cures = cures;
        diseases = diseaseData.diseases;
        ClinicDiseases = diseaseData.ClinicDiseases;
    }

    /// <summary>All medicines, with one entry for each type. The types are in the order of the enum.</summary>
    public IReadOnlyList<CureTypeInfo> cures { get; }

    public IReadOnlyList<DiseaseDatabaseEntry> diseases { get; }
    public IReadOnlyList<ClinicDiseaseDatabaseEntry> ClinicDiseases { get; }

    /// <summary>The types of medicines, apart from elixirs, that are made by a machine of their own.</summary>
    public static IEnumerable<MedicineType> TypesMadeByMachines { get; } = [.. Enum.GetValues<MedicineType>()
        .Except([MedicineType.BaseElixir, MedicineType.AdvancedElixir, MedicineType.BasePlant, MedicineType.Special, MedicineType.Fake])];

    public MedicineDatabaseEntry this[MedicineRef medicine] => Find(medicine) ?? throw new ArgumentException($"There is no medicine {medicine}.");

    public MedicineDatabaseEntry? Find(MedicineRef medicine) =>
        (uint)medicine.type < (uint)cures.Count && (uint)medicine.id < (uint)cures[(int)medicine.type].medicines.Count
            ? cures[(int)medicine.type].medicines[medicine.id] : null;

    /// <summary>Returns all items that are unlocked at this hospital level, ordered by type. Positive energy is never included.</summary>
    public IEnumerable<MedicineDatabaseEntry> GetUnlocked(int level) =>
        cures.SelectMany(type => type.medicines).Where(medicine => medicine.minimumLevel != -2 && medicine.minimumLevel <= level);

    public static MedicineDatabase Read()
    {
        var diseaseData = Content.Read<DiseasesRecord>(DiseasesFile);
        var file = Content.Read<MedicinesRecord>(MedicinesFile);
        var diseases = diseaseData.diseases.ToDictionary(disease => disease.id);
        var types = Enum.GetValues<MedicineType>();
        if (!file.cures.Select(type => type.type).SequenceEqual(types))
            throw CreateException("cures", "every type must be listed once, in the order of MedicineType");

        var database = new MedicineDatabase([.. file.cures.Select(type =>
            new CureTypeInfo(type.type, [.. type.medicines.Select((record, id) => CreateEntry(type, record, id))]))], diseaseData);
        foreach (var record in file.cures.SelectMany(type => type.medicines))
            if (record.Prerequisities is { } ingredients)
                database[MedicineRef.Get(record.id)].Prerequisities = [.. ingredients.Select(ingredient => CreateIngredient(record, ingredient))];
        foreach (var medicine in database.cures.SelectMany(type => type.medicines))
            medicine.DiagnosedInTag = Array.Find(diseaseData.diseaseTypes, type => type.DiseaseType == medicine.Disease?.DiseaseType)?.diagnosedIn;
        return database;

        MedicineDatabaseEntry CreateEntry(TypeRecord type, MedicineRecord record, int id)
        {
            var reference = new MedicineRef(type.type, id);
            if (record.id != reference.ToString()) throw CreateException(record.id, $"it is in the position of {reference}, and saves refer to medicines by their position");
            if (id >= 100) throw CreateException(record.id, "a type can have at most 100 medicines");
            DiseaseDatabaseEntry? disease = null;
            if (record.Disease is { } name && !diseases.TryGetValue(name, out disease))
                throw CreateException(record.id, $"there is no disease \"{name}\" in {DiseasesFile}");
            return type.type switch
            {
                MedicineType.BaseElixir => new BaseElixirInfo(reference, type.ProducedBy, record, disease),
                MedicineType.BasePlant => new BasePlantInfo(reference, type.ProducedBy, record, disease),
                _ => new MedicineDatabaseEntry(reference, type.ProducedBy, record, disease),
            };
        }

        MedicinePrerequisite CreateIngredient(MedicineRecord owner, IngredientRecord ingredient) =>
            database.Find(MedicineRef.Get(ingredient.medicine)) is { } medicine
                ? new MedicinePrerequisite(medicine, ingredient.amount)
                : throw CreateException(owner.id, $"its ingredient {ingredient.medicine} does not exist");
    }

    static InvalidDataException CreateException(string entry, string rule) => new($"content/{MedicinesFile}, \"{entry}\": {rule}.");
}

/// <summary>A disease of walk-in patients. Each doctor's room cures one.</summary>
public sealed record ClinicDiseaseDatabaseEntry(int id, string Name, string Doctor)
{
    public string DiseasePic => $"Ailment({Doctor})";
}
