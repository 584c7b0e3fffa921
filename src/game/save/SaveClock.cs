namespace Wendmoor.Saving;

/// <summary>Notes when the hospital was saved, so that it can catch up.</summary>
sealed class SaveClock : Feature
{
    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Clock, static save => save.saveDateTime = (long)ServerTime.getTime())];
}
