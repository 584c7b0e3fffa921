using Wendmoor.Clinics;
using Wendmoor.Wards;

namespace Wendmoor.DevTools.Pacing;

// Doctor rooms and wards.
public sealed partial class PacedPlayer
{
    const int LoadedElixirs = 3, PatienceDays = 4;

    sealed class Practice(DoctorRoomInfo room)
    {
        public readonly DoctorRoomInfo Room = room;
        public int Loaded, Done;
        public double Left = room.cureTime;
    }

    sealed class Bed(double freeAt)
    {
        public double FreeAt = freeAt, Since, DiagnosedAt;
        public KeyValuePair<MedicineDatabaseEntry, int>[]? Needs;
        public DiagnosticRoomInfo? Diagnosis;
        public int Bonus;
    }

    readonly List<Practice> practices = [];
    readonly List<Bed> beds = [];
    readonly Dictionary<string, double> diagnosisFree = [];
    double ambulance;

    void AddWard()
    {
        beds.Add(new Bed(time));
        beds.Add(new Bed(time));
    }

    void AdvanceClinic(double seconds)
    {
        foreach (var practice in practices)
            for (var left = seconds; practice.Loaded > 0 && left > 0;)
            {
                var step = Math.Min(left, practice.Left);
                (practice.Left, left) = (practice.Left - step, left - step);
                if (practice.Left > 0) continue;
                practice.Loaded--;
                practice.Done++;
                practice.Left = practice.Room.cureTime;
            }
    }

    void CollectCoins()
    {
        foreach (var practice in practices)
        {
            if (practice.Done == 0 || taps <= 0) continue;
            var (room, done) = (practice.Room, practice.Done);
            taps--;
            practice.Done = 0;
            Count(Cures, "clinic", done);
            for (var i = 0; i < done; i++)
            {
                FindTool(0);
                FindTool(1);
                if (level >= 12 && Chance.Happens(data.Tweakables.GetValueFloat(BalancableKeys.spawnKid_CHANCE))) energy += room.curePositiveEnergyReward;
            }
            Gain(room.cureXpReward * done, room.cureCoinsReward * done, "clinic");
        }
    }

    void CureBeds()
    {
        foreach (var bed in beds)
        {
            if (bed.Needs is not { } needs)
            {
                if (level >= 3 && bed.FreeAt <= time) LieDown(bed);
                continue;
            }
            if (bed.Diagnosis is not null) Diagnose(bed);
            if (bed.Diagnosis is null && taps > 0 && Array.TrueForAll(needs, need => stock[need.Key.reference.Key] >= need.Value)) Cure(bed, needs);
            else if (time - bed.Since > PatienceDays * Day)
            {
                (bed.Needs, bed.Diagnosis, bed.Bonus, bed.FreeAt) = (null, null, 0, time + Math.Min(1980, 60 * level + 180));
                Count(Cures, "sent home");
            }
        }
    }

    void LieDown(Bed bed)
    {
        var needs = new RequiredMedicinesRandomizer(state).GetRandomMedicines(isVIP: false, level >= 19 ? GermRisk.Usual : GermRisk.None);
        var hidden = Array.Find(needs, need => need.Key.IsDiagnosisMedicine()).Key;
        (bed.Needs, bed.Since, bed.DiagnosedAt) = (needs, time, 0);
        bed.Diagnosis = data.Shop.Find(hidden?.DiagnosedInTag) as DiagnosticRoomInfo;
    }

    void Diagnose(Bed bed)
    {
        var room = bed.Diagnosis!;
        if (bed.DiagnosedAt > 0)
        {
            if (bed.DiagnosedAt <= time) bed.Diagnosis = null;
        }
        else if (built.ContainsKey(room.Tag) && energy >= room.PositiveEnergyCost && taps > 0)
        {
            energy -= room.PositiveEnergyCost;
            taps -= 2;
            bed.DiagnosedAt = diagnosisFree[room.Tag] = Math.Max(diagnosisFree.GetValueOrDefault(room.Tag), time) + room.CureTime;
            bed.Bonus = 50 * room.PositiveEnergyCost;
        }
    }

    void Cure(Bed bed, KeyValuePair<MedicineDatabaseEntry, int>[] needs)
    {
        taps -= 3;
        var worth = bed.Bonus;
        foreach (var (medicine, amount) in needs)
        {
            worth += medicine.maxPrice * amount;
            stock[medicine.reference.Key] -= amount;
        }
        var total = (int)(Chance.Between(0.95f, 1.09f) * worth);
        var inCoins = (int)(Chance.Between(0.18f, 0.81f) * total);
        if (state.patientsHealedEver++ == 0) (total, inCoins) = (24, 14);
        ambulance = Math.Max(ambulance + 25, time + 40);
        if (Array.Exists(needs, static need => need.Key.reference.type == MedicineType.Vitamins)) VitaminHours.Add((time - bed.Since) / 3600);
        (bed.Needs, bed.Bonus, bed.FreeAt) = (null, 0, ambulance);
        Count(Cures, "ward");
        Gain(total - inCoins, inCoins, "ward");
    }
}
