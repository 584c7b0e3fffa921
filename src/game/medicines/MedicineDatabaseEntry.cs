namespace Wendmoor.Medicines;

/// <summary>An illness that a bed patient can have.</summary>
public sealed record DiseaseDatabaseEntry(string id, string Name, DiseaseType DiseaseType)
{
    public string DiseasePic => $"Ailment({id})";
    public string DiseasePicSmall => DiseasePic;

    /// <summary>Shows only where it hurts, until somebody has examined it.</summary>
    public static string HiddenPic(DiseaseType part) => $"Ailment({part})";
}

/// <summary>An ingredient.</summary>
public sealed record MedicinePrerequisite(MedicineDatabaseEntry medicine, int amount);

/// <summary>The facts about one medicine, from content/economy/medicines.json.</summary>
public class MedicineDatabaseEntry
{
    readonly BalanceableInt experience;
    readonly BalanceableFloat time;

    internal MedicineDatabaseEntry(MedicineRef reference, string? producedIn, MedicineRecord record, DiseaseDatabaseEntry? disease)
    {
        (this.reference, ProducedInTag, Disease) = (reference, producedIn, disease);
        (Name, StoryKey, DoctorRoomTag) = (record.Name, record.StoryKey, record.doctorRoom);
        (minimumLevel, productionTime, EXP) = (record.minimumLevel, record.productionTime, record.EXP);
        (minPrice, defaultPrice, maxPrice, diamondPrice) = (record.minPrice, record.defaultPrice, record.maxPrice, record.diamondPrice);
        isTankStorageItem = record.isTankStorageItem;
        experience = BalanceableFactory.CreateMedicineProductionXPBalanceable(EXP);
        time = BalanceableFactory.CreateMedicineProductionTimeBalanceable(productionTime, GetProductionMachine);
    }

    public MedicineRef reference { get; }

    /// <summary>The term of its name.</summary>
    public string Name { get; }

    /// <summary>The term of its story.</summary>
    public string StoryKey { get; }

    /// <summary>The name of its picture.</summary>
    public string image => field ??= reference.ToString();

    public int defaultAmount => 2;

    /// <summary>The hospital level that unlocks it; -2 keeps it out of every list.</summary>
    public int minimumLevel { get; }

    /// <summary>In seconds, before mastery and events: <see cref="ProductionTime"/> is what counts.</summary>
    public float productionTime { get; }

    /// <summary>For making one, before events: <see cref="Exp"/> is what counts.</summary>
    public int EXP { get; }

    /// <summary>Coins for one at the pharmacy market.</summary>
    public int minPrice { get; }
    public int defaultPrice { get; }
    public int maxPrice { get; }

    public int diamondPrice { get; }

    /// <summary>Kept in the elixir tank instead of the storage.</summary>
    public bool isTankStorageItem { get; }

    /// <summary>What it cures, if it is for bed patients.</summary>
    public DiseaseDatabaseEntry? Disease { get; }

    /// <summary>The tag of the machine that makes it.</summary>
    public string? ProducedInTag { get; }

    /// <summary>The tag of the doctor room that cures with it.</summary>
    public string? DoctorRoomTag { get; }

    /// <summary>The tag of the room that must have diagnosed a patient before the cure.</summary>
    public string? DiagnosedInTag { get; internal set; }

    /// <summary>What one takes out of the stock.</summary>
    public IReadOnlyList<MedicinePrerequisite> Prerequisities { get; internal set; } = [];

    public int Exp => experience.GetBalancedValue();

    /// <summary>In seconds, as it is now.</summary>
    public float ProductionTime => time.GetBalancedValue();

    public MedicineRef GetMedicineRef() => reference;

    /// <summary>The mastery of the first machine that makes it, if one stands.</summary>
    public MasterableProperties? GetProductionMachine() => BaseGameState.GetMedicineProductionMachine(this)?.masterableProperties;

    /// <summary>Whether a patient must be diagnosed before the cure.</summary>
    public bool IsDiagnosisMedicine() => DiagnosedInTag is not null;
}

/// <summary>An elixir that the probe tables draw from panacea.</summary>
public sealed class BaseElixirInfo : MedicineDatabaseEntry
{
    internal BaseElixirInfo(MedicineRef reference, string? producedIn, MedicineRecord record, DiseaseDatabaseEntry? disease)
        : base(reference, producedIn, record, disease) => PanaceaAmount = record.panaceaAmount;

    /// <summary>The panacea that one costs.</summary>
    public int PanaceaAmount { get; }
}

/// <summary>A plant of the medicinal garden.</summary>
public sealed class BasePlantInfo : MedicineDatabaseEntry
{
    internal BasePlantInfo(MedicineRef reference, string? producedIn, MedicineRecord record, DiseaseDatabaseEntry? disease)
        : base(reference, producedIn, record, disease) =>
        (Price, ProductionAmount, HelpExp, Kingdom) = (record.price, record.productionAmount, record.helpExp, record.lifeKingdom);

    /// <summary>Coins for seeding.</summary>
    public int Price { get; }

    public int ProductionAmount { get; }
    public int HelpExp { get; }
    public LifeKingdom Kingdom { get; }
}
