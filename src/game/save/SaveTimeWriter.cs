namespace Wendmoor.Saving;

/// <summary>Stores the time of the save in the record. When the hospital is loaded, it catches up on the time that has passed since then.</summary>
sealed class SaveTimeWriter : Feature
{
    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.Clock, static save => save.saveDateTime = (long)ServerTime.getTime())];
}
