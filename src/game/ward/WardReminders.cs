namespace Wendmoor.Wards;

/// <summary>Reminders about bed patients for a player who has left the game.</summary>
static class WardReminders
{
    const int PatientReminderDelay = 6 * 60, VipReminderDelay = 2 * 60;

    public static IEnumerable<Reminder> GetReminders(IReadOnlyList<HospitalBed> beds)
    {
        // There is no reminder if the VIP will have left before it is due.
        if (beds.Any(static bed => bed is { VipSystem: not null, Info.VIPTime: > VipReminderDelay } && bed.Indicator.ReadyToCure()))
            yield return new(ReminderPriority.VipCurable, VipReminderDelay, ReminderKind.VIPReadyToCure);
        // The countdown of an examination is already running while the VIP is still on the way to the machine.
        if (DiagnosticRooms.FirstOrDefault(static machine => machine.currentPatient is { Info.IsVIP: true }) is { } machine)
            yield return new(ReminderPriority.VipExamined, machine.DiagnosisTimeMastered - (int)machine.ExaminationSecondsDone, ReminderKind.VIPEndDiagnose);
        if (beds.Any(static bed => bed is { VipSystem: null, Patient: not null } && bed.Indicator.ReadyToCure()))
            yield return new(ReminderPriority.PatientCurable, PatientReminderDelay, ReminderKind.PatientReadyToCure);
        if (beds.Min(GetSecondsUntilMedicinesReady) is { } seconds)
            yield return new(ReminderPriority.PatientMedicinesReady, seconds, ReminderKind.PatientCuresReady);
    }

    static IEnumerable<DiagnosticRoom> DiagnosticRooms => AreaMapController.Map?.AllObjects.OfType<DiagnosticRoom>() ?? [];

    /// <summary>
    /// Returns the number of seconds until all medicines that the player lacks for the bed's patient are ready. Returns null if the bed is empty,
    /// if the patient is a VIP or still needs an examination, if nothing is missing, or if there is a missing medicine of which no machine is
    /// making enough.
    /// </summary>
    static double? GetSecondsUntilMedicinesReady(HospitalBed bed)
    {
        if (bed is not { VipSystem: null, Info: { RequiresDiagnosis: false, IsBeingDiagnosed: false } patient } || bed.Indicator.ReadyToCure()
            || AreaMapController.Map is not { } map)
            return null;
        var missing = patient.GetMissingMedicines()
            .ConvertAll(need => map.MedicineSources.Min(source => source.GetSecondsUntilReady(need.Medicine.reference, need.Missing)));
        return missing.Count == 0 || missing.Contains(null) ? null : missing.Max();
    }
}
