namespace Wendmoor.Wards;

/// <summary>Reminders about bed patients for a player who has left the game.</summary>
static class WardReminders
{
    const int PatientsWait = 6 * 60, GuestsWait = 2 * 60;

    public static IEnumerable<Reminder> Of(IReadOnlyList<HospitalBed> beds)
    {
        // There is no reminder if the VIP will have left before it is due.
        if (beds.Any(static bed => bed is { House: not null, Info.VIPTime: > GuestsWait } && bed.Indicator.ReadyToCure()))
            yield return new(ReminderPlace.GuestCurable, GuestsWait, ReminderKind.VIPReadyToCure);
        // The countdown of an examination already runs while the VIP is on the way to the machine.
        if (Machines.FirstOrDefault(static machine => machine.currentPatient is { Info.IsVIP: true }) is { } machine)
            yield return new(ReminderPlace.GuestExamined, machine.DiagnosisTimeMastered - (int)machine.DiagnoseTime, ReminderKind.VIPEndDiagnose);
        if (beds.Any(static bed => bed is { House: null, Patient: not null } && bed.Indicator.ReadyToCure()))
            yield return new(ReminderPlace.PatientCurable, PatientsWait, ReminderKind.PatientReadyToCure);
        if (beds.Min(MedicinesReady) is { } seconds) yield return new(ReminderPlace.PatientMedicinesReady, seconds, ReminderKind.PatientCuresReady);
    }

    static IEnumerable<DiagnosticRoom> Machines => AreaMapController.Map?.Placed.OfType<DiagnosticRoom>() ?? [];

    /// <summary>
    /// Returns the seconds until all missing medicines for the patient in a bed are ready; null if this is unknown or nothing is missing.
    /// </summary>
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
