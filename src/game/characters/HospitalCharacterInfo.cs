namespace Wendmoor.Characters;

/// <summary>
/// Who lies in a bed: the medicines that cure them, whether they must be examined first, the germs they carry, and what their cure pays.
/// </summary>
public sealed partial class HospitalCharacterInfo : BaseCharacterInfo
{
    /// <summary>What the player has decided about the patient.</summary>
    public enum PatientCardInfoStatus { Default = 0, Discharged = 1, Cured = 2 }

    /// <summary>Each medicine with the amount that is needed of it; never without one for somebody in a bed.</summary>
    public KeyValuePair<MedicineDatabaseEntry, int>[] requiredMedicines { get; private set; } = [];

    /// <summary>The illness that a machine has to find; it tells which one.</summary>
    public DiseaseType DisaseDiagnoseType { get; set; } = DiseaseType.None;

    /// <summary>Walks to a machine or lies in it.</summary>
    public bool IsBeingDiagnosed { get; set; }

    public bool WasPatientCardSeen { get; set; }
    public bool WasPatientCardSwipe { get; set; }
    public bool WasPatientInfoSeen { get; set; }

    // What the badges of medicines know of this patient already.
    public bool isUpdatedNonDiagnosableMedicineNeeded { get; set; }
    public bool isUpdatedDiagnosableMedicineNeeded { get; set; }

    /// <summary>The only unit that is missing, as <see cref="CheckIfLastCureNeeded"/> found it.</summary>
    public MedicineRef? lastMedicine { get; private set; }

    public PatientCardInfoStatus patientCardStatus { get; set; }

    /// <summary>The clock in milliseconds when the medicines were chosen; friends who help find the patient by it.</summary>
    public long ID { get; private set; }

    /// <summary>Who lies in the other bed of the room.</summary>
    public Func<HospitalCharacterInfo?>? Roommate { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        (requiredMedicines, patientCardStatus) = ([], PatientCardInfoStatus.Default);
    }

    /// <summary>Nothing of the last patient may stay with the next one who is made of the same person.</summary>
    public void Forget()
    {
        (requiredMedicines, lastMedicine, patientCardStatus, DisaseDiagnoseType) = ([], null, PatientCardInfoStatus.Default, DiseaseType.None);
        WasPatientCardSeen = WasPatientCardSwipe = WasPatientInfoSeen = IsBeingDiagnosed = false;
        isUpdatedNonDiagnosableMedicineNeeded = isUpdatedDiagnosableMedicineNeeded = false;
        HelpedMedicines.Clear();
        Roommate = null;
    }

    // What is needed ------------------------------------------------------------------------------------------------------

    /// <summary>Draws new medicines, and all that follows from them.</summary>
    /// <param name="germs">What the room and the tutorial allow.</param>
    /// <param name="fromSave">The patient was there before and is only made again.</param>
    /// <param name="mustBeExamined">A machine has to find out what it is.</param>
    public void Randomize(GermRisk germs = GermRisk.None, bool fromSave = false, bool mustBeExamined = false) => Need(
        new RequiredMedicinesRandomizer(GameState.Get(), VisitingController.Visiting) { MustBeExamined = mustBeExamined }
            .GetRandomMedicines(IsVIP, germs, fromSave));

    /// <summary>Takes given medicines; draws some when there are none.</summary>
    public void SetRequiredMedicines(KeyValuePair<MedicineDatabaseEntry, int>[]? medicines)
    {
        if (medicines is { Length: > 0 }) Need(medicines); else Randomize();
    }

    void Need(KeyValuePair<MedicineDatabaseEntry, int>[] medicines)
    {
        requiredMedicines = medicines;
        CheckForDiagnosis();
        CheckForBacteria();
        CalculateReward();
        SetIDForHelp();
    }

    sealed class Numbers { public long Last; }
    static readonly PerRun<Numbers> given = new(static () => new());

    /// <summary>Two who come in the same moment still differ.</summary>
    public void SetIDForHelp() => ID = given.Value.Last = Math.Max((long)ServerTime.getMilliSecTime(), given.Value.Last + 1);

    public void CheckForDiagnosis()
    {
        var hidden = Array.Find(requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key;
        RequiresDiagnosis = hidden is not null;
        if (hidden is not null) DisaseDiagnoseType = hidden.Disease!.DiseaseType;
    }

    public bool HasVitamin() => Array.Exists(requiredMedicines, static need => need.Key.reference.type == MedicineType.Vitamins);

    // Can the cure be given? ----------------------------------------------------------------------------------------------

    /// <summary>Medicines that friends have given for this patient; they count as much as the player's own.</summary>
    public Dictionary<MedicineRef, int> HelpedMedicines { get; } = [];

    public static int GetHelpedCureAmount(Dictionary<MedicineRef, int>? helped, MedicineRef medicine) => helped?.GetValueOrDefault(medicine) ?? 0;

    static int Held(MedicineRef medicine) => Game.Instance.gameState().GetCureCount(medicine);

    /// <summary>Whether everything is there.</summary>
    /// <param name="cureWithHelp">Friends have given a part of it.</param>
    public bool CheckCurePosible(out bool cureWithHelp)
    {
        cureWithHelp = false;
        if (RequiresDiagnosis || IsBeingDiagnosed || requiredMedicines.Length == 0) return false;
        foreach (var (medicine, amount) in requiredMedicines)
            if (Held(medicine.reference) + GetHelpedCureAmount(HelpedMedicines, medicine.reference) < amount) return false;
        cureWithHelp = HelpedMedicines.Count > 0;
        return true;
    }

    /// <summary>What the player's own stock lacks.</summary>
    public List<(int Missing, MedicineDatabaseEntry Medicine)> GetMissingMedicines()
    {
        var missing = new List<(int, MedicineDatabaseEntry)>();
        foreach (var (medicine, amount) in requiredMedicines)
            if (amount - Held(medicine.reference) is > 0 and var short_) missing.Add((short_, medicine));
        return missing;
    }

    /// <summary>Whether one unit of one medicine is all that is missing.</summary>
    public bool CheckIfLastCureNeeded()
    {
        if (RequiresDiagnosis || GetMissingMedicines() is not [(1, var medicine)]) return false;
        lastMedicine = medicine.reference;
        return true;
    }
}
