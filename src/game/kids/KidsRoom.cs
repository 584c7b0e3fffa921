namespace Wendmoor.Kids;

/// <summary>Where children wait.</summary>
sealed class KidsRoom : Feature
{
    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Playground), static () => new Playground())];
    public override bool IsSeenByVisitors => true;
    public override void ReadLast(Arrival arrival) => House?.LoadFromString(arrival.Save.PlayHouse, arrival.Away);
    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Playground, static save => save.PlayHouse = House?.SaveToString() ?? save.PlayHouse)];

    static Playground? House => HospitalAreasMapController.HospitalMap?.Building<Playground>();
}

public sealed class Playground() : ExternalRoom(ExternalRoomType.PlayRoom, LockedFeature.KidsRoom);
