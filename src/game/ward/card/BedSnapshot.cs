namespace Wendmoor.Wards;

/// <summary>The state of a bed, without its countdowns. Screens compare it with an earlier one to find out whether they must redraw the bed.</summary>
readonly record struct BedSnapshot(HospitalCharacterInfo? Patient, long PatientID, HospitalBed.BedStatus Status, bool RequiresDiagnosis, bool IsBeingDiagnosed,
    (int, int) Reward, int DetailsHash)
{
    public static BedSnapshot Of(HospitalBed bed)
    {
        if (bed.Info is not { } patient) return new BedSnapshot(Patient: null, PatientID: 0, bed._BedStatus, RequiresDiagnosis: false, IsBeingDiagnosed: false,
            Reward: default, DetailsHash: 0);
        var detailsHash = patient.HasBacteria ? 1 : 0;
        foreach (var (medicine, _) in patient.requiredMedicines) detailsHash = detailsHash * 31 + Game.Instance.gameState().GetCureCount(medicine.reference);
        foreach (var (medicine, amount) in patient.HelpedMedicines) detailsHash = detailsHash * 31 + medicine.GetHashCode() + amount;
        detailsHash = detailsHash * 31 + (int)AllFeatures.Get<Ward>().PatientHooks.GetHelpStatus(patient);
        if (bed.ExaminationQueue is { } queue)
            detailsHash = (((detailsHash * 31 + Game.Instance.gameState().PositiveEnergyAmount) * 31 + bed.ExaminationCost) * 31 + bed.Patient!.queueID) * 31
                + (queue.Room is null ? 0 : 1);
        return new BedSnapshot(patient, patient.ID, bed._BedStatus, patient.RequiresDiagnosis, patient.IsBeingDiagnosed, bed.Reward, detailsHash);
    }
}
