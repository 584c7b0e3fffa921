using System.Globalization;

namespace Wendmoor.Hospital;

// Behind its line's head stands ";4/2/12.50/patient?patient/37;mastery": places for elixirs, elixirs, the clock, patients, cures.
public sealed partial class DoctorRoom
{
    const string Nobody = "None";
    const char BetweenPatients = '?';

    /// <summary>Level and progress, which nobody can change yet.</summary>
    string masteryText = "0/0";

    public override string SaveToString()
    {
        var slots = Checkers.CheckedAmount(QueueSize, FirstSlots, maxQueue, "QueueSize");
        var cures = Checkers.CheckedAmount(cureAmount, 0, maxQueue, "cureAmount");
        var time = Checkers.CheckedAmount(curationTime, -1, float.MaxValue, "curationTime").ToString("n2", CultureInfo.InvariantCulture);
        var people = Checkers.CheckCureAmount(currentPatient?.SaveToString(), cureAmount) + string.Join(BetweenPatients, patients.Select(static patient => patient.SaveToString()));
        return string.Create(CultureInfo.InvariantCulture, $"{base.SaveToString()};{slots}/{cures}/{time}/{(people.Length > 0 ? people : Nobody)}/{CuredPatients};{masteryText}");
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        if (str.Split(';') is not [_, var tail, .. var more])
        {
            if (state == State.working) doctor = Spawner?.SpawnDoctor(this);
            return;
        }
        if (more is [{ Length: > 0 } saved, ..]) masteryText = saved;
        var fields = tail.Split('/', StringSplitOptions.RemoveEmptyEntries);
        (slots, cureAmount) = (Math.Clamp(Whole(0, FirstSlots), FirstSlots, maxQueue), Whole(1, 0));
        CuredPatients = Math.Max(Whole(4, 0), 0);
        curationTime = float.TryParse(fields.ElementAtOrDefault(2), NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var time) && float.IsFinite(time) ? time : -1;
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
            PlanZzz(seconds: 3);
        }
        EmulateTime(timePassed);

        int Whole(int field, int otherwise) => int.TryParse(fields.ElementAtOrDefault(field), CultureInfo.InvariantCulture, out var number) ? number : otherwise;
    }

    void LoadPatients(string text)
    {
        if (text == Nobody) return;
        // With nobody waiting the text ends behind the patient who is treated.
        foreach (var line in text.Split(BetweenPatients, StringSplitOptions.RemoveEmptyEntries).Take(maxQueue))
            Damage.Contain(line, () =>
            {
                if (Spawner?.LoadPatient(this, line) is { } patient) patients.AddLast(patient);
            });
    }

    /// <summary>Who was treated goes on being treated.</summary>
    void LoadPatientToRoom()
    {
        var time = curationTime;
        if (patients.Count == 0) return;
        MoveNextPatientToRoom();
        curationTime = time;
    }

    public override void Notify(int id, object? parameters)
    {
        base.Notify(id, parameters);
        if (id == Resumed && parameters is TimePassedObject timePassed) EmulateTime(timePassed);
    }

    /// <summary>Works on for the time in which nobody looked, with the patient and elixirs that it has.</summary>
    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (currentPatient is null) return;
        float elapsed = timePassed.GetTimePassed();
        if (cureAmount >= 1)
        {
            var remaining = MathF.Max(CureTimeMastered - curationTime, 0);
            if (remaining > elapsed)
            {
                curationTime += elapsed;
                elapsed = 0;
            }
            else
            {
                NotificationCenter.Instance.PatientCured.Invoke(new PatientCuredEventArgs(currentPatient, Tag));
                FinishUnseen(StateNotifications.AbortState);
                elapsed -= remaining;
            }
        }
        while (cureAmount >= 1 && elapsed > 0)
        {
            MoveNextPatientToRoom();
            if (elapsed < CureTimeMastered)
            {
                curationTime = elapsed;
                break;
            }
            FinishUnseen(StateNotifications.ForceRemoveFromDoctorQueue);
            elapsed -= CureTimeMastered;
        }
        if (currentPatient is not null) map.engineController.AddTask(this, StartHealingAnimation);
        hover?.ShowQueue();
    }

    /// <summary>An elixir is used up; whoever got it is at home by now.</summary>
    void FinishUnseen(StateNotifications message)
    {
        cureAmount--;
        clock = null;
        isPatientReady = false;
        if (currentPatient is not { } cured) return;
        Count();
        CreateCollectable(null, 0, isPositiveEnergy: false);
        cured.Notify(message, null);
        cured.IsoDestroy();
        currentPatient = null;
    }
}
