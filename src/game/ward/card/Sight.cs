namespace Wendmoor.Wards;

/// <summary>What screens show about a bed, apart from the remaining time. They redraw the bed if any of this changes.</summary>
readonly record struct Sight(HospitalCharacterInfo? Who, long Number, HospitalBed.BedStatus Status, bool IsHidden, bool IsAway, (int, int) Reward, int Stock)
{
    public static Sight Of(HospitalBed bed)
    {
        if (bed.Info is not { } who) return new Sight(null, 0, bed._BedStatus, false, false, default, 0);
        var stock = who.HasBacteria ? 1 : 0;
        foreach (var (medicine, _) in who.requiredMedicines) stock = stock * 31 + Game.Instance.gameState().GetCureCount(medicine.reference);
        foreach (var (medicine, amount) in who.HelpedMedicines) stock = stock * 31 + medicine.GetHashCode() + amount;
        stock = stock * 31 + (int)AllFeatures.Of<Ward>().Bedside.HelpFor(who);
        if (bed.Examination is { } queue)
            stock = (((stock * 31 + Game.Instance.gameState().PositiveEnergyAmount) * 31 + bed.EnergyCost) * 31 + bed.Patient!.queueID) * 31
                + (queue.Room is null ? 0 : 1);
        return new Sight(who, who.ID, bed._BedStatus, who.RequiresDiagnosis, who.IsBeingDiagnosed, bed.Reward, stock);
    }
}
