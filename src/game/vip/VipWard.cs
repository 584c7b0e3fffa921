namespace Wendmoor.Vip;

/// <summary>The ward for guests who arrive by helicopter.</summary>
sealed class VipWard : Feature
{
    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(VipRoom), static () => new VipRoom())];
    public override IEnumerable<(string, Action<HospitalUIController>)> Screens =>
        [("renovate", static hub => hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.VIP, canUnlock: true, price: new(500)))];

    public override bool IsSeenByVisitors => true;
    public override void ReadLast(Arrival arrival) => House?.LoadFromString(arrival.Save.VipHouse, arrival.Away);
    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.VipHouse, static save => save.VipHouse = House?.SaveToString() ?? save.VipHouse)];

    static VipRoom? House => HospitalAreasMapController.HospitalMap?.Building<VipRoom>();
}

public sealed class VipRoom() : ExternalRoom(ExternalRoomType.VIPRoom, LockedFeature.VIP);
