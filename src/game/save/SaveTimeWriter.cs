namespace Wendmoor.Saving;

/// <summary>Stores the time of the save in the record, so that the hospital can catch up on the time that has passed when it is loaded.</summary>
sealed class SaveTimeWriter : Feature
{
    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.Clock, static save => save.saveDateTime = (long)ServerTime.getTime())];
}
