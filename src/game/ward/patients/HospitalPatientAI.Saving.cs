namespace Wendmoor.Wards;

// A patient is saved as a line such as "(36,32)!0!None!False!-1!needs!IB^identity": the tile, the bed, the stage of the examination, whether the
// patient is queued, their place in the queue, their needs, state and identity.
public sealed partial class HospitalPatientAI
{
    internal const char PartSeparator = '^', FieldSeparator = '!';

    /// <summary>The part of a patient's saved line that comes before the identity.</summary>
    internal sealed record SavedPatient(Vector2i Tile, int LocalBedId, CharacterStatus Status, bool IsQueued, int QueueID, string Info, string State,
        string[] StateParts)
    {
        public static SavedPatient? Read(string text) =>
            text.Split(FieldSeparator) is [var tile, var spot, var status, var queued, var queue, var info, .. var state]
            && Vector2i.TryParse(tile, out var tilePosition) && SaveText.TryParse(spot, out int bed)
            && SaveText.TryParse(status, out CharacterStatus savedStatus)
            && bool.TryParse(queued, out var isQueued) && SaveText.TryParse(queue, out int queueID)
                ? new SavedPatient(tilePosition, bed, savedStatus, isQueued, Math.Max(queueID, -1), info, state.FirstOrDefault() ?? "", state) : null;
    }

    public override string SaveToString()
    {
        var name = Object.Name;
        return SaveText.Join(FieldSeparator, Checkers.CheckedPosition(position, name), Checkers.CheckedAmount(spotID, 0, destRoom.Beds.Count - 1, name + " spotID: "),
            Checkers.CheckedHospitalPatientStatus(state, name), queueID >= 0, Checkers.CheckedAmount(queueID, -1, int.MaxValue, "Queue ID: "),
            Info.SaveToString(), Checkers.CheckedHospitalPatientState(AI.State?.SaveToString())) + PartSeparator + Checkers.CheckedPatientBIO(Info.personalBIO,
            name);
    }

    /// <summary>Restores the patient's saved activity. If it can't be continued, the patient lies in bed instead.</summary>
    internal void Initialize(HospitalRoom room, SavedPatient saved)
    {
        SetUp(saved.Tile, room, saved.LocalBedId);
        AI.State = RestoreDiagnosis(saved) ?? saved.State switch
        {
            "GTCR" => new GoToChangeRoom(this),
            "GTR" => new GoToRoom(this),
            "RTB" => new ReturnToBed(this, cheerSeconds: 0),
            _ => new InBed(this),
        };
    }
}
