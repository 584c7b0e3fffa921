namespace Wendmoor.Saving;

/// <summary>Stores the time of the save, so that the hospital can catch up later.</summary>
sealed class SaveClock : Feature
{
    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Clock, static save => save.saveDateTime = (long)ServerTime.getTime())];
}
