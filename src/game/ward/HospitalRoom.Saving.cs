using System.Globalization;
using static Wendmoor.Wards.HospitalBed;

namespace Wendmoor.Wards;

// After the part that all rooms have in common, the saved text of a ward contains the number of beds, the seconds for which each bed stays empty,
// the states of the beds, and the patients. Example: ";2?0.00%240.00?OccupiedBed%WaitForPatientSpawn?patient"
public sealed partial class HospitalRoom
{
    const char FieldSeparator = '?', ItemSeparator = '%';

    public override string SaveToString()
    {
        var times = string.Join(ItemSeparator, beds.Select(bed =>
            WorkTimer.ToText(Checkers.CheckedAmount(bed.TimeToNextSpawn, -1, float.MaxValue, Tag + " timeToNextSpawn "))));
        var states = string.Join(ItemSeparator, beds.Select(bed => Checkers.CheckedBedStatus(bed._BedStatus, Tag)));
        Checkers.CheckedBedSave(times, states, state, IsDummy);
        return string.Create(CultureInfo.InvariantCulture,
            $"{base.SaveToString()};{freeBedSpots.Length}{FieldSeparator}{times}{FieldSeparator}{states}{FieldSeparator}{string.Join(FieldSeparator, patientList.Select(static patient => patient.SaveToString()))}");
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        if (state != State.working || str.Split(';') is not [_, var tail, ..]) return;
        var parts = tail.Split(FieldSeparator);
        foreach (var line in GetPatientLines(parts))
            SafeParsing.ParseOrLog(line, () =>
            {
                if (Ward.PatientSpawner?.LoadPerson(this, line) is { } patient) patientList.Add(patient);
            });
        var times = parts.ElementAtOrDefault(1)?.Split(ItemSeparator) ?? [];
        var states = parts.ElementAtOrDefault(2)?.Split(ItemSeparator) ?? [];
        foreach (var bed in beds)
        {
            if (bed.Patient is not null) continue;
            // The bed has no patient. If the save says that it is occupied, treat it as free, because it would otherwise stay blocked forever.
            var isWaiting = SaveText.TryParse(states.ElementAtOrDefault(bed.LocalBedId), out BedStatus saved) && saved == BedStatus.WaitForPatientSpawn;
            if (isWaiting && WorkTimer.TryParse(times.ElementAtOrDefault(bed.LocalBedId), out var secondsLeft))
            {
                bed._BedStatus = BedStatus.WaitForPatientSpawn;
                bed.TimeToNextSpawn = (float)Math.Min(secondsLeft, HospitalBedController.MaxLongTimeSpawn);
            }
            else
            {
                bed._BedStatus = BedStatus.WaitForPatient;
                bed.TimeToNextSpawn = 0;
            }
        }
    }

    static IEnumerable<string> GetPatientLines(string[] parts) => parts.Skip(3).Where(static line => line.Length > 0);

    /// <summary>
    /// Returns the ids of the ward patients in a save and the medicines that they need. Patients who need or needed an examination, and those who are
    /// still on their way to bed, are left out.
    /// </summary>
    internal static IEnumerable<(long, IReadOnlyList<MedicineAmount>)> GetSavedPatients(Save save) =>
        from line in save.ClinicObjectsData ?? []
        where line.Split('$')[0] is var tag && GameData.Current.ObjectInfos.Find(tag) is HospitalRoomInfo
        from patient in line.Split(';') is [_, var tail, ..] ? GetPatientLines(tail.Split(FieldSeparator)) : []
        let savedPatient = HospitalPatientAI.SavedPatient.Read(patient.Split(HospitalPatientAI.PartSeparator)[0])
        where savedPatient is { State: not ("GTCR" or "GTR") }
        let info = savedPatient.Info
        where HospitalCharacterInfo.ReadID(info) is not 0
        let needs = HospitalCharacterInfo.ReadMedicines(info)
        where needs.Length > 0 && !needs.Any(static need => need.Key.IsDiagnosisMedicine())
        select (HospitalCharacterInfo.ReadID(info),
            (IReadOnlyList<MedicineAmount>)[.. needs.Select(static need => new MedicineAmount(need.Key.reference, need.Value))]);

    /// <summary>
    /// The saved texts of the patients. If the ward couldn't be placed on the map when it was loaded, the patients are only known from these
    /// texts.
    /// </summary>
    IEnumerable<string> SavedPatientLines => LastSubclassPart.Split(';') is [_, var tail, ..] ? GetPatientLines(tail.Split(FieldSeparator)) : [];

    protected override bool MustStayOnMap => patientList.Count > 0 || SavedPatientLines.Any();

    /// <summary>
    /// The energy spent on examinations that haven't ended yet. It is refunded if the ward has to be put into storage, because the patients can't
    /// be kept there.
    /// </summary>
    protected override int RefundedEnergy
    {
        get
        {
            var queuedNeeds = !hasUnreadContents
                ? patientList.Where(static patient => patient.queueID >= 0).Select(static patient => patient.Info.requiredMedicines)
                : SavedPatientLines.Select(static line => HospitalPatientAI.SavedPatient.Read(line.Split(HospitalPatientAI.PartSeparator)[0]))
                    .Where(static patient => patient is { IsQueued: true }).Select(static patient => HospitalCharacterInfo.ReadMedicines(patient!.Info));
            return queuedNeeds.Sum(static needs => Ward.DiagnosticQueues.GetQueue(needs)?.Kind.GetPositiveEnergyCost() ?? 0);
        }
    }

    /// <summary>Catches up after an absence, and shortens the time until empty beds get new patients.</summary>
    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        foreach (var bed in beds) bed.TimeToNextSpawn -= timePassed.GetTimePassed();
    }
}
