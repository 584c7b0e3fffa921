using static Wendmoor.Hospital.BedStatusIndicator;

namespace Wendmoor.Hospital;

// What floats over the beds.
public sealed partial class HospitalBedController
{
    internal static BedStatus BadgeFor(HospitalBed bed)
    {
        if (bed._BedStatus == HospitalBed.BedStatus.WaitForPatientSpawn) return BedStatus.Wait;
        if (bed._BedStatus == HospitalBed.BedStatus.WaitForPatient) return BedStatus.Follow;
        if (bed.Info is not { } who) return BedStatus.None;
        if (who.CheckCurePosible(out var cureWithHelp)) return cureWithHelp ? BedStatus.CureHelped : BedStatus.Cure;
        if (!who.WasPatientCardSeen) return BedStatus.New;
        return who.RequiresDiagnosis ? BedStatus.DiagnosisRequired : who.IsBeingDiagnosed ? BedStatus.None : BedStatus.LastMedicine;
    }

    /// <summary>Lets germs pass when their time has come, and shows where there are any.</summary>
    static void LookForGerms(HospitalBed bed)
    {
        if (bed is not { Patient: { } patient, Info: { } who })
        {
            bed.Indicator.HidePlagueIndicator();
            return;
        }
        HospitalCharacterInfo? carrier = null;
        if (who.CanGetInfection() && who.GetTimeTillInfection(out carrier) < 0) patient.AddBacteriaFromOtherPatient();
        if ((who.GetBacteria() ?? carrier?.GetBacteria()) is { } germ) bed.Indicator.SetPlagueIndicator(isGettingInfection: !who.HasBacteria, germ);
        else bed.Indicator.HidePlagueIndicator();
    }

    static void Show(HospitalBed bed, BedStatus badge) =>
        bed.Indicator.SetIndicator(badge, badge == BedStatus.LastMedicine && bed.Info!.GetMissingMedicines() is [var (_, missing), ..] ? missing.reference : null);
}
