namespace Wendmoor.Wards;

/// <summary>What screens show about a bed, apart from the remaining time. They redraw the bed if any of this changes.</summary>
readonly record struct BedSnapshot(HospitalCharacterInfo? Patient, long PatientID, HospitalBed.BedStatus Status, bool RequiresDiagnosis, bool IsBeingDiagnosed,
    (int, int) Reward, int StockHash)
{
    public static BedSnapshot Of(HospitalBed bed)
    {
        if (bed.Info is not { } who) return new BedSnapshot(null, 0, bed._BedStatus, false, false, default, 0);
        var stockHash = who.HasBacteria ? 1 : 0;
        foreach (var (medicine, _) in who.requiredMedicines) stockHash = stockHash * 31 + Game.Instance.gameState().GetCureCount(medicine.reference);
        foreach (var (medicine, amount) in who.HelpedMedicines) stockHash = stockHash * 31 + medicine.GetHashCode() + amount;
        stockHash = stockHash * 31 + (int)AllFeatures.Get<Ward>().PatientHooks.GetHelpStatus(who);
        if (bed.ExaminationQueue is { } queue)
            stockHash = (((stockHash * 31 + Game.Instance.gameState().PositiveEnergyAmount) * 31 + bed.ExaminationCost) * 31 + bed.Patient!.queueID) * 31
                + (queue.Room is null ? 0 : 1);
        return new BedSnapshot(who, who.ID, bed._BedStatus, who.RequiresDiagnosis, who.IsBeingDiagnosed, bed.Reward, stockHash);
    }
}
