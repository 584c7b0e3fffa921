namespace Wendmoor.Wards;

/// <summary>What screens show about a bed, apart from the remaining time. They redraw the bed if any of this changes.</summary>
readonly record struct BedSnapshot(HospitalCharacterInfo? Patient, long PatientID, HospitalBed.BedStatus Status, bool RequiresDiagnosis, bool IsBeingDiagnosed,
    (int, int) Reward, int StockHash)
{
    public static BedSnapshot Of(HospitalBed bed)
    {
        if (bed.Info is not { } patient) return new BedSnapshot(Patient: null, PatientID: 0, bed._BedStatus, RequiresDiagnosis: false, IsBeingDiagnosed: false,
            Reward: default, StockHash: 0);
        var stockHash = patient.HasBacteria ? 1 : 0;
        foreach (var (medicine, _) in patient.requiredMedicines) stockHash = stockHash * 31 + Game.Instance.gameState().GetCureCount(medicine.reference);
        foreach (var (medicine, amount) in patient.HelpedMedicines) stockHash = stockHash * 31 + medicine.GetHashCode() + amount;
        stockHash = stockHash * 31 + (int)AllFeatures.Get<Ward>().PatientHooks.GetHelpStatus(patient);
        if (bed.ExaminationQueue is { } queue)
            stockHash = (((stockHash * 31 + Game.Instance.gameState().PositiveEnergyAmount) * 31 + bed.ExaminationCost) * 31 + bed.Patient!.queueID) * 31
                + (queue.Room is null ? 0 : 1);
        return new BedSnapshot(patient, patient.ID, bed._BedStatus, patient.RequiresDiagnosis, patient.IsBeingDiagnosed, bed.Reward, stockHash);
    }
}
