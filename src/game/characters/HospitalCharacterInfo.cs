namespace Wendmoor.Characters;

/// <summary>The medical details of a patient in bed, such as the required medicines, and the reward for the cure.</summary>
public sealed partial class HospitalCharacterInfo : BaseCharacterInfo
{
    /// <summary>What the player has decided about the patient.</summary>
    public enum PatientCardInfoStatus { Default = 0, Discharged = 1, Cured = 2 }

    public KeyValuePair<MedicineDatabaseEntry, int>[] requiredMedicines { get; private set; } = [];

    /// <summary>The type of the illness that an examination has to find or has already found.</summary>
    public DiseaseType DisaseDiagnoseType { get; set; } = DiseaseType.None;

    /// <summary>Whether the patient is on the way to a machine or in it. For VIPs, this is also true in the lift on the way back.</summary>
    public bool IsBeingDiagnosed { get; set; }

    public bool WasPatientCardSeen { get; set; }
    public bool WasPatientCardSwipe { get; set; }
    public bool WasPatientInfoSeen { get; set; }

    // Whether this patient's medicines are already counted for the badges that show which medicines are needed.
    public bool isUpdatedNonDiagnosableMedicineNeeded { get; set; }
    public bool isUpdatedDiagnosableMedicineNeeded { get; set; }

    /// <summary>The only missing medicine, if <see cref="CheckIfLastCureNeeded"/> has found one.</summary>
    public MedicineRef? lastMedicine { get; private set; }

    public PatientCardInfoStatus patientCardStatus { get; set; }

    /// <summary>A number based on the time in milliseconds. It identifies the patient, for example in requests for help.</summary>
    public long ID { get; private set; }

    public Func<HospitalCharacterInfo?>? GetRoommate { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        requiredMedicines = [];
        patientCardStatus = PatientCardInfoStatus.Default;
    }

    /// <summary>Clears the details of this patient, so that they don't carry over to the next patient for whom this object is used.</summary>
    public void ClearDetails()
    {
        requiredMedicines = [];
        lastMedicine = null;
        patientCardStatus = PatientCardInfoStatus.Default;
        DisaseDiagnoseType = DiseaseType.None;
        WasPatientCardSeen = WasPatientCardSwipe = WasPatientInfoSeen = IsBeingDiagnosed = false;
        isUpdatedNonDiagnosableMedicineNeeded = isUpdatedDiagnosableMedicineNeeded = false;
        HelpedMedicines.Clear();
        GetRoommate = null;
    }

    // Required medicines --------------------------------------------------------------------------------------------------

    /// <summary>Randomly chooses the medicines that the patient needs.</summary>
    /// <param name="fromSave">Whether the patient is being restored from a save. If so, newly unlocked medicines aren't preferred.</param>
    /// <param name="mustBeExamined">Whether to pick an illness that needs an examination, if possible. If false, this is decided at random.</param>
    public void Randomize(GermRisk germs = GermRisk.None, bool fromSave = false, bool mustBeExamined = false) => ApplyRequiredMedicines(
        new RequiredMedicinesRandomizer(GameState.Get(), VisitingController.Visiting) { MustBeExamined = mustBeExamined }
            .GetRandomMedicines(IsVIP, germs, fromSave));

    /// <summary>Sets the medicines that the patient needs. If none are given, they are chosen at random.</summary>
    public void SetRequiredMedicines(KeyValuePair<MedicineDatabaseEntry, int>[]? medicines)
    {
        if (medicines is { Length: > 0 }) ApplyRequiredMedicines(medicines); else Randomize();
    }

    void ApplyRequiredMedicines(KeyValuePair<MedicineDatabaseEntry, int>[] medicines)
    {
        requiredMedicines = medicines;
        CheckForDiagnosis();
        CheckForBacteria();
        CalculateReward();
        SetIDForHelp();
    }

    sealed class IDCounter { public long Last; }
    static readonly PerRun<IDCounter> idCounter = new(static () => new());

    /// <summary>Sets a new ID, which is unique even if two patients arrive at the same moment.</summary>
    public void SetIDForHelp() => ID = idCounter.Value.Last = Math.Max((long)ServerTime.getMilliSecTime(), idCounter.Value.Last + 1);

    public void CheckForDiagnosis()
    {
        var diagnosisMedicine = Array.Find(requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key;
        RequiresDiagnosis = diagnosisMedicine is not null;
        if (diagnosisMedicine is not null) DisaseDiagnoseType = diagnosisMedicine.Disease!.DiseaseType;
    }

    public bool HasVitamin() => Array.Exists(requiredMedicines, static need => need.Key.reference.type == MedicineType.Vitamins);

    // Available medicines -------------------------------------------------------------------------------------------------

    /// <summary>Medicines that other players have given for this patient.</summary>
    public Dictionary<MedicineRef, int> HelpedMedicines { get; } = [];

    public static int GetHelpedCureAmount(Dictionary<MedicineRef, int>? helped, MedicineRef medicine) => helped?.GetValueOrDefault(medicine) ?? 0;

    static int GetStock(MedicineRef medicine) => Game.Instance.gameState().GetCureCount(medicine);

    /// <param name="cureWithHelp">Whether the cure is possible and others have given some medicines for this patient.</param>
    public bool CheckCurePosible(out bool cureWithHelp)
    {
        cureWithHelp = false;
        if (RequiresDiagnosis || IsBeingDiagnosed || requiredMedicines.Length == 0) return false;
        foreach (var (medicine, amount) in requiredMedicines)
            if (GetStock(medicine.reference) + GetHelpedCureAmount(HelpedMedicines, medicine.reference) < amount) return false;
        cureWithHelp = HelpedMedicines.Count > 0;
        return true;
    }

    /// <summary>Returns the medicines that are missing from the player's own stock.</summary>
    public List<(int Missing, MedicineDatabaseEntry Medicine)> GetMissingMedicines()
    {
        var missingMedicines = new List<(int, MedicineDatabaseEntry)>();
        foreach (var (medicine, amount) in requiredMedicines)
            if (amount - GetStock(medicine.reference) is > 0 and var shortage) missingMedicines.Add((shortage, medicine));
        return missingMedicines;
    }

    /// <summary>Whether the patient needs no examination and only one unit of one medicine is missing from the player's own stock.</summary>
    public bool CheckIfLastCureNeeded()
    {
        if (RequiresDiagnosis || GetMissingMedicines() is not [(1, var medicine)]) return false;
        lastMedicine = medicine.reference;
        return true;
    }
}
