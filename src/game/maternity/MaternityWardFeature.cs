using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The maternity ward's rooms, its nurse room, the nurses' car, and the bus to the hospital.</summary>
sealed class MaternityWardFeature : Feature
{
    public override Scenes Scenes => Scenes.Maternity;

    public override IEnumerable<ShopRoomInfo> DrawerItems => MaternityRoomTypes.Read() is var rooms ? [.. rooms.waitingRooms, .. rooms.labourRooms] : [];
    public override IEnumerable<BaseRoomInfo> ObjectTypesOutsideDrawer => [MaternityRoomTypes.Read().bloodTest];

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
    [
        (nameof(BusStopObject), static () => new BusStopObject()),
        (nameof(NurseRoom), static () => new NurseRoom()),
        (nameof(CarMaternity), static () => new CarMaternity()),
    ];

    public override void EnterScene(SceneObject scene) => new SceneObject("Street", scene).Add<WardBus>();

    public override void SetUpMainScreen(BaseUIController hub) =>
        hub.MainScreen.AddButton(HudPlace.BottomRight, "Bus", Theme.Green, BusIcons.Bus, "MATERNITY/TO_HOSPITAL",
            VisitingController.Instance.RedirectToMainMap);

    static NurseRoom? CurrentNurseRoom => AreaMapController.Map?.GetBuilding<NurseRoom>();

    public override void ReadAfterRooms(LoadContext context) =>
        CurrentNurseRoom?.LoadFromString(string.IsNullOrEmpty(context.Save.NurseRoom) ? NurseRoom.SavedText : context.Save.NurseRoom, context.TimeAway);

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
    [
        (RecordPart.Clock, static save => save.MaternitySaveDateTime = (long)ServerTime.getTime()),
        (RecordPart.MaternityWard, static save => { if (CurrentNurseRoom is { } nurses) save.NurseRoom = nurses.SaveToString(); }),
    ];
}
