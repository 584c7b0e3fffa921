using System.Globalization;

namespace Wendmoor.Clinics;

// After the part that all rooms have in common, a saved room ends with a text such as ";4/2/12.50/patient?patient/37;mastery". It contains the
// number of places for elixirs, the elixirs in the room, the seconds that the current cure has lasted, the patients, the number of cures so far,
// and the mastery.
public sealed partial class DoctorRoom
{
    const string NoPatients = "None";
    const char PatientSeparator = '?';

    public override string SaveToString()
    {
        var slots = ElixirCapacity.GetCheckedSize("QueueSize");
        var cures = Checkers.CheckedAmount(cureAmount, 0, maxQueue, "cureAmount");
        var time = WorkTimer.ToText(Checkers.CheckedAmount(curationTime, -1, float.MaxValue, "curationTime"));
        var people = Checkers.CheckCureAmount(currentPatient?.SaveToString(), cureAmount)
            + string.Join(PatientSeparator, patients.Select(static patient => patient.SaveToString()));
        return string.Create(CultureInfo.InvariantCulture,
            $"{base.SaveToString()};{slots}/{cures}/{time}/{(people.Length > 0 ? people : NoPatients)}/{CuredPatients};{mastery.SaveToStringMastership()}");
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        if (str.Split(';') is not [_, var tail, ..])
        {
            if (state == State.working) doctor = Spawner?.SpawnDoctor(this);
            return;
        }
        var fields = tail.Split('/', StringSplitOptions.RemoveEmptyEntries);
        ElixirCapacity.SetSize(ReadNumber(field: 0, defaultValue: 0));
        cureAmount = ReadNumber(field: 1, defaultValue: 0);
        CuredPatients = Math.Max(ReadNumber(field: 4, defaultValue: 0), 0);
        mastery.LoadFromString(str, CuredPatients);
        curationTime = WorkTimer.TryParse(fields.ElementAtOrDefault(2), out var time) ? (float)time : -1;
        ReinitializeSpots();
        if (state == State.working)
        {
            if (fields.Length >= 4) LoadPatients(fields[3]);
            doctor = Spawner?.SpawnDoctor(this);
            if (curationTime > 0)
            {
                cureAmount = Math.Max(cureAmount, 1);
                LoadPatientToRoom();
            }
            ScheduleZzz(seconds: 3);
        }

        int ReadNumber(int field, int defaultValue) =>
            int.TryParse(fields.ElementAtOrDefault(field), CultureInfo.InvariantCulture, out var number) ? number : defaultValue;
    }

    void LoadPatients(string text)
    {
        if (text == NoPatients) return;
        // The last entry may be empty, because the patient who is being treated is always followed by a separator.
        foreach (var line in text.Split(PatientSeparator, StringSplitOptions.RemoveEmptyEntries).Take(maxQueue))
            SafeParsing.ParseOrLog(line, () =>
            {
                if (Spawner?.LoadPatient(this, line) is { } patient) patients.AddLast(patient);
            });
    }

    (int Places, int Elixirs) QueueContents => !hasUnreadContents ? (QueueSize, cureAmount)
        : LastSubclassPart.Split(';', '/') is [_, var places, var elixirs, ..] && SaveText.TryParse(elixirs, out int elixirCount)
            ? (ElixirCapacity.ParseSize(places), Math.Clamp(elixirCount, 0, maxQueue)) : (ElixirCapacity.ParseSize(null), 0);

    protected override int RefundedDiamonds => ElixirCapacity.GetTotalPrice(QueueContents.Places);

    protected override IEnumerable<(MedicineRef Medicine, int Amount)> RefundedMedicines =>
        QueueContents.Elixirs is > 0 and var elixirCount ? [(Kind.cure, elixirCount)] : [];

    /// <summary>Continues the treatment that was going on when the hospital was saved.</summary>
    void LoadPatientToRoom()
    {
        var time = curationTime;
        if (patients.Count == 0) return;
        MoveNextPatientToRoom();
        curationTime = time;
    }

    /// <summary>Simulates the work that was done while the player was away, with the patients and elixirs in the room.</summary>
    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (currentPatient is null) return;
        // Only the first patient was already being treated when the player left. The others were still waiting then.
        var wasBeingTreated = true;
        if (cureAmount >= 1) cureTimer?.CatchUp(timePassed, secondsLeft =>
        {
            if (wasBeingTreated && currentPatient is not null) NotificationCenter.Instance.PatientCured.Invoke(new PatientCuredEventArgs(currentPatient, Tag));
            FinishCureWhileAway(wasBeingTreated ? StateNotifications.AbortState : StateNotifications.ForceRemoveFromDoctorQueue);
            wasBeingTreated = false;
            if (cureAmount >= 1 && secondsLeft > 0) MoveNextPatientToRoom();
        });
        if (currentPatient is not null) map.engineController.AddTask(this, StartHealingAnimation);
        hover?.Refresh();
    }

    /// <summary>Finishes a cure that ended while the player was away, and removes the patient.</summary>
    void FinishCureWhileAway(StateNotifications message)
    {
        cureAmount--;
        curationTime = -1;
        isPatientReady = false;
        doctor?.SetSpeechBubble(CloudsManager.CloudState.disabled);
        if (currentPatient is not { } cured) return;
        CountCure(cured);
        LeaveReward(cured);
        cured.Notify(message);
        cured.IsoDestroy();
        currentPatient = null;
    }
}
