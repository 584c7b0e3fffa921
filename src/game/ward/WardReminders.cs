namespace Wendmoor.Wards;

/// <summary>What whoever lies in bed has to tell a player who leaves.</summary>
static class WardReminders
{
    const int PatientsWait = 6 * 60, GuestsWait = 2 * 60;

    public static IEnumerable<Reminder> Of(IReadOnlyList<HospitalBed> beds)
    {
        // A famous guest may be gone by then.
        if (beds.Any(static bed => bed is { House: not null, Info.VIPTime: > GuestsWait } && bed.Indicator.ReadyToCure()))
            yield return new(ReminderPlace.GuestCurable, GuestsWait, ReminderKind.VIPReadyToCure);
        // The examination counts from the moment in which the guest gets up.
        if (Machines.FirstOrDefault(static machine => machine.currentPatient is { Info.IsVIP: true }) is { } machine)
            yield return new(ReminderPlace.GuestExamined, machine.DiagnosisTimeMastered - (int)machine.DiagnoseTime, ReminderKind.VIPEndDiagnose);
        if (beds.Any(static bed => bed is { House: null, Patient: not null } && bed.Indicator.ReadyToCure()))
            yield return new(ReminderPlace.PatientCurable, PatientsWait, ReminderKind.PatientReadyToCure);
        if (beds.Min(MedicinesReady) is { } seconds) yield return new(ReminderPlace.PatientMedicinesReady, seconds, ReminderKind.PatientCuresReady);
    }

    static IEnumerable<DiagnosticRoom> Machines => AreaMapController.Map?.Placed.OfType<DiagnosticRoom>() ?? [];

    /// <summary>Seconds until everything that the patient lacks is made; null when something isn't even on the way.</summary>
    static double? MedicinesReady(HospitalBed bed)
    {
        if (bed is not { House: null, Info: { RequiresDiagnosis: false, IsBeingDiagnosed: false } who } || bed.Indicator.ReadyToCure()
            || AreaMapController.Map is not { } map)
            return null;
        var missing = who.GetMissingMedicines()
            .ConvertAll(need => map.MedicineSources.Min(source => source.SecondsUntil(need.Medicine.reference, need.Missing)));
        return missing.Count == 0 || missing.Contains(null) ? null : missing.Max();
    }
}
