using static Wendmoor.Wards.BedStatusIndicator;

namespace Wendmoor.Wards;

public sealed partial class HospitalBedController
{
    internal static BedStatus GetBadgeStatus(HospitalBed bed)
    {
        if (bed._BedStatus == HospitalBed.BedStatus.WaitForPatientSpawn) return BedStatus.Wait;
        if (bed._BedStatus == HospitalBed.BedStatus.WaitForPatient) return bed.VipSystem is null ? BedStatus.Follow : BedStatus.Wait;
        if (bed.Info is not { } info) return BedStatus.None;
        if (info.CheckCurePosible(out var cureWithHelp)) return cureWithHelp ? BedStatus.CureHelped : BedStatus.Cure;
        if (!info.WasPatientCardSeen) return BedStatus.New;
        // Patients don't need anything from the player while they are waiting for an examination or being examined.
        if (info.IsBeingDiagnosed || bed.Patient is { queueID: >= 0 }) return BedStatus.None;
        return info.RequiresDiagnosis ? BedStatus.DiagnosisRequired : BedStatus.LastMedicine;
    }

    /// <summary>Infects the patient in this bed if a germ has had time to spread from the other bed, and updates the germ shown over the bed.</summary>
    static void UpdateInfection(HospitalBed bed)
    {
        if (bed is not { Patient: { } patient, Info: { } info })
        {
            bed.Indicator.HidePlagueIndicator();
            return;
        }
        HospitalCharacterInfo? carrier = null;
        if (info.CanGetInfection() && info.GetTimeTillInfection(out carrier) < 0) (patient as HospitalPatientAI)?.AddBacteriaFromOtherPatient();
        if ((info.GetBacteria() ?? carrier?.GetBacteria()) is { } germ) bed.Indicator.SetPlagueIndicator(isGettingInfection: !info.HasBacteria, germ);
        else bed.Indicator.HidePlagueIndicator();
    }

    /// <summary>
    /// Returns the medicine to which the badge refers, if any. This is the first missing medicine or, before an examination, the one for the
    /// undiagnosed illness.
    /// </summary>
    internal static MedicineRef? GetBadgeMedicine(HospitalBed bed, BedStatus badge) => badge switch
    {
        BedStatus.LastMedicine when bed.Info!.GetMissingMedicines() is [var (_, missing), ..] => missing.reference,
        BedStatus.DiagnosisRequired => Array.Find(bed.Info!.requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key?.reference,
        _ => null,
    };

    static void ShowBadge(HospitalBed bed, BedStatus badge) =>
        bed.Indicator.SetIndicator(badge, GetBadgeMedicine(bed, badge),
            VisitingController.Visiting && bed is { VipSystem: null, Info: { } info } ? AllFeatures.Get<Ward>().PatientHooks.GetHelpStatus(info)
            : HelpStatus.None);
}
