using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The maternity ward's rooms, its nurse room, the nurses' car, and the bus to the hospital.</summary>
sealed class MaternityHouse : Feature
{
    public override Scenes Scenes => Scenes.Maternity;

    public override IEnumerable<ShopRoomInfo> ForSale => MaternityRooms.Read() is var rooms ? [.. rooms.waitingRooms, .. rooms.labourRooms] : [];
    public override IEnumerable<BaseRoomInfo> Types => [MaternityRooms.Read().bloodTest];

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
    [
        (nameof(BusStopObject), static () => new BusStopObject()),
        (nameof(NurseRoom), static () => new NurseRoom()),
        (nameof(CarMaternity), static () => new CarMaternity()),
    ];

    public override void Enter(SceneObject scene) => new SceneObject("Street", scene).Add<WardBus>();

    public override void Show(BaseUIController hub) =>
        hub.MainScreen.AddButton(HudPlace.BottomRight, "Bus", Theme.Green, BusIcons.Bus, "MATERNITY/TO_HOSPITAL",
            VisitingController.Instance.RedirectToMainMap);

    static NurseRoom? Nurses => AreaMapController.Map?.Building<NurseRoom>();

    public override void ReadLast(Arrival arrival) =>
        Nurses?.LoadFromString(string.IsNullOrEmpty(arrival.Save.NurseRoom) ? NurseRoom.Open : arrival.Save.NurseRoom, arrival.Away);

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
    [
        (RecordPart.Clock, static save => save.MaternitySaveDateTime = (long)ServerTime.getTime()),
        (RecordPart.MaternityWard, static save => { if (Nurses is { } nurses) save.NurseRoom = nurses.SaveToString(); }),
    ];
}
