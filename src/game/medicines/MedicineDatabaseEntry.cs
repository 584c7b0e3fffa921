namespace Wendmoor.Medicines;

/// <summary>A disease that a bed patient can have.</summary>
public sealed record DiseaseDatabaseEntry(string id, string Name, DiseaseType DiseaseType)
{
    public string DiseasePic => $"Ailment({id})";
    public string DiseasePicSmall => DiseasePic;

    /// <summary>Returns the name of the picture for a patient who hasn't been diagnosed yet. It only shows the affected part of the body.</summary>
    public static string GetUndiagnosedPicture(DiseaseType part) => $"Ailment({part})";
}

/// <summary>An ingredient of a medicine.</summary>
public sealed record MedicinePrerequisite(MedicineDatabaseEntry medicine, int amount);

/// <summary>The data of one medicine, from content/economy/medicines.json.</summary>
public class MedicineDatabaseEntry
{
    readonly BalanceableInt experience;
    readonly BalanceableFloat time;

    internal MedicineDatabaseEntry(MedicineRef reference, string? producedIn, MedicineRecord record, DiseaseDatabaseEntry? disease)
    {
        this.reference = reference;
        ProducedInTag = producedIn;
        Disease = disease;
        Name = record.Name;
        StoryKey = record.StoryKey;
        DoctorRoomTag = record.doctorRoom;
        minimumLevel = record.minimumLevel;
        productionTime = record.productionTime;
        EXP = record.EXP;
        minPrice = record.minPrice;
        defaultPrice = record.defaultPrice;
        maxPrice = record.maxPrice;
        diamondPrice = record.diamondPrice;
        isTankStorageItem = record.isTankStorageItem;
        experience = BalanceableFactory.CreateMedicineProductionXPBalanceable(EXP);
        time = BalanceableFactory.CreateMedicineProductionTimeBalanceable(productionTime, GetProductionMachine);
    }

    public MedicineRef reference { get; }

    /// <summary>The key of the text that contains the medicine's name.</summary>
    public string Name { get; }

    public string StoryKey { get; }

    public string image => field ??= reference.ToString();

    public int defaultAmount => 2;

    /// <summary>The hospital level that unlocks the medicine. The value -2 keeps it out of lists of medicines, as with positive energy.</summary>
    public int minimumLevel { get; }

    /// <summary>The production time in seconds, without the effects of mastery and events.</summary>
    public float productionTime { get; }

    /// <summary>The experience points for making one unit, before any changes by events. <see cref="Exp"/> is the actual amount.</summary>
    public int EXP { get; }

    /// <summary>
    /// The player can't lower the price of a whole offer at the market below this, in coins. Reducing the amount also reduces the price, even
    /// below this minimum. The default and maximum prices are for one unit.
    /// </summary>
    public int minPrice { get; }
    public int defaultPrice { get; }
    public int maxPrice { get; }

    public int diamondPrice { get; }

    /// <summary>Whether the medicine is kept in the elixir tank instead of the storage.</summary>
    public bool isTankStorageItem { get; }

    /// <summary>The disease that the medicine cures; null if it isn't for patients in bed.</summary>
    public DiseaseDatabaseEntry? Disease { get; }

    /// <summary>The tag of the machine or building that makes the medicine; null for tools and positive energy.</summary>
    public string? ProducedInTag { get; }

    /// <summary>The tag of the doctor's room that uses the medicine; null if there is none.</summary>
    public string? DoctorRoomTag { get; }

    /// <summary>The tag of the room where a patient must be diagnosed before receiving the medicine; null if no diagnosis is needed.</summary>
    public string? DiagnosedInTag { get; internal set; }

    /// <summary>The ingredients for one unit, which are taken out of the stock.</summary>
    public IReadOnlyList<MedicinePrerequisite> Prerequisities { get; internal set; } = [];

    public int Exp => experience.GetBalancedValue();

    /// <summary>The production time in seconds, including the current effects of mastery and events.</summary>
    public float ProductionTime => time.GetBalancedValue();

    public MedicineRef GetMedicineRef() => reference;

    /// <summary>Returns the mastery of the machine that makes the medicine; null if there is no finished machine of this kind on the map.</summary>
    public MasterableProperties? GetProductionMachine() => BaseGameState.GetMedicineProductionMachine(this)?.masterableProperties;

    /// <summary>Returns whether patients must be diagnosed before they can receive the medicine.</summary>
    public bool IsDiagnosisMedicine() => DiagnosedInTag is not null;
}

/// <summary>An elixir that is made from panacea at the probe tables.</summary>
public sealed class BaseElixirInfo : MedicineDatabaseEntry
{
    internal BaseElixirInfo(MedicineRef reference, string? producedIn, MedicineRecord record, DiseaseDatabaseEntry? disease)
        : base(reference, producedIn, record, disease) => PanaceaAmount = record.panaceaAmount;

    /// <summary>The amount of panacea for one elixir.</summary>
    public int PanaceaAmount { get; }
}

/// <summary>A plant in the medicinal garden.</summary>
public sealed class BasePlantInfo : MedicineDatabaseEntry
{
    internal BasePlantInfo(MedicineRef reference, string? producedIn, MedicineRecord record, DiseaseDatabaseEntry? disease)
        : base(reference, producedIn, record, disease)
    {
        Price = record.price;
        ProductionAmount = record.productionAmount;
        HelpExp = record.helpExp;
        Kingdom = record.lifeKingdom;
    }

    /// <summary>The price for sowing the plant, in coins.</summary>
    public int Price { get; }

    public int ProductionAmount { get; }
    public int HelpExp { get; }
    public LifeKingdom Kingdom { get; }
}
