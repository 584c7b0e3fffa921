namespace Wendmoor.Tests;

public class MovingTests
{
    static RotatableObject PlaceObject(string tag, int x, int y, Rotation rotation) =>
        RotatableObject.CreateRotatableObject(tag, new Vector2i(x, y), rotation, RotatableObject.State.working)!;

    [Fact]
    public void A_room_turns_when_only_another_rotation_fits_and_turns_red_where_none_does()
    {
        using var hospital = new TestHospital();
        var room = PlaceObject("BlueDoc", 28, 34, Rotation.East);
        Assert.Equal((true, false), (room.Anchored, room.IsDummy));
        Assert.Throws<IsoException>(() => room.MoveTo(29, 34));
        room.SetAnchored(false);
        // At the edge of the clinic, a door facing east would open onto land that the player doesn't own, so the room is rotated.
        room.MoveTo(30, 28);
        Assert.False(room.IsDummy);
        Assert.NotEqual(Rotation.East, room.actualRotation);
        room.MoveTo(60, 52);
        Assert.Equal((true, false), (room.IsDummy, room.ProperlySet));
        Assert.Null(hospital.Map.GetIsoObject(new(61, 53)));
        room.MoveTo(28, 34, Rotation.East);
        Assert.Equal((false, Rotation.East, new Vector2i(28, 34)), (room.IsDummy, room.actualRotation, room.position));
    }

    sealed class Brush : RotatableWithoutAddToMap;

    [Theory]
    [InlineData(30, 35, false)]    // the clinic
    [InlineData(24, 35, true)]     // at its edge
    [InlineData(47, 40, true)]     // the patio
    public void A_tool_is_red_where_it_cannot_be_used_and_is_never_placed(int x, int y, bool isRed)
    {
        using var hospital = new TestHospital();
        var type = new Rotations(hospital.Map.GetPrefabInfo("potted_fern")!.rot,
            new ShopRoomInfo { Tag = "Brush", roomController = RoomController.Of<Brush>() });
        var brush = RotatableObject.GenerateRotatableObject(30, 34, type, Rotation.North);
        brush.MoveTo(x, y);
        Assert.Equal((isRed, !isRed, true), (brush.IsDummy, brush.ProperlySet, brush.isTemporaryObject()));
        Assert.Null(hospital.Map.GetIsoObject(new(x, y)));
        brush.IsoDestroy();
    }

    [Fact]
    public void Nothing_can_be_placed_in_front_of_a_door()
    {
        using var hospital = new TestHospital();
        PlaceObject("BlueDoc", 24, 38, Rotation.East);
        hospital.Refusals.Clear();
        // The fern would stand right in front of the door.
        var fern = PlaceObject("potted_fern", 25, 37, Rotation.North);
        Assert.NotEqual(new Vector2i(25, 37), fern.IsDummy ? default : fern.position);
        Assert.NotEmpty(hospital.Refusals);
    }

    [Fact]
    public void A_machine_can_be_moved_even_if_something_stands_in_front_of_a_practice()
    {
        using var hospital = new TestHospital();
        PlaceObject("BlueDoc", 24, 38, Rotation.East);
        var machine = PlaceObject("SyrupLab", 54, 49, Rotation.North);
        hospital.Map.AddRotatableObject(RotatableObject.GenerateSingleFromSave("potted_fern$(25,37)/North/working/null", new NullableTimePassedObject())!);
        machine.SetAnchored(false);
        machine.MoveTo(58, 52);
        Assert.Equal((new Vector2i(58, 52), false), (machine.position, machine.IsDummy));
    }

    [Fact]
    public void Objects_beside_a_wrapped_room_must_leave_a_way_to_the_finished_one()
    {
        using var hospital = new TestHospital();
        PlaceObject("BlueDoc", 33, 33, Rotation.East);
        var wrappedRoom = RotatableObject.CreateRotatableObject("GreenDoc", new Vector2i(24, 33), Rotation.East, RotatableObject.State.waitingForUser)!;
        PlaceObject("YellowDoc", 28, 28, Rotation.South);
        // Once the wrapped room has walls, this flower bed would cut off a corner of the clinic.
        var flowerBed = PlaceObject("tulip_bed", 28, 32, Rotation.North);
        Assert.True(flowerBed.IsDummy || flowerBed.position != new Vector2i(28, 32));
        wrappedRoom.OnClickWaitForUser();
        for (var i = 0; i < 12; i++) hospital.Engine.Step();
        Assert.Equal((RotatableObject.State.working, false, new Vector2i(24, 33), Rotation.East),
            (wrappedRoom.state, wrappedRoom.IsDummy, wrappedRoom.position, wrappedRoom.actualRotation));
    }

    [Fact]
    public void A_room_can_be_put_back_even_if_people_now_take_another_way()
    {
        using var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = 10 });
        var position = new Vector2i(25, 28);
        var rotation = Rotation.South;
        var room = RotatableObject.CreateRotatableObject("YellowDoc", position, rotation, RotatableObject.State.waitingForUser)!;
        // The flower beds block the usual way home from this room, so people now leave through the ambulance exit. A new room couldn't be built
        // here any more, but an existing one can be put back.
        for (var x = 24; x < 38; x += 2) Assert.False(PlaceObject("tulip_bed", x, 34, Rotation.North).IsDummy);
        room.Controller.StartDragging(isFromShop: false, isCarried: true);
        room.MoveTo(50, 30);
        Assert.True(room.IsDummy);
        room.Controller.CancelDrag();
        Assert.Equal((false, position, rotation), (room.IsDummy, room.position, room.actualRotation));
        room.OnClickWaitForUser();
        for (var i = 0; i < 12; i++) hospital.Engine.Step();
        Assert.Equal((RotatableObject.State.working, false, position, rotation), (room.state, room.IsDummy, room.position, room.actualRotation));
        var savedRoom = room.SaveObject();
        room.IsoDestroy();
        var loadedRoom = RotatableObject.GenerateSingleFromSave(savedRoom, new HospitalTimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0));
        Assert.Equal((position, rotation), (loadedRoom?.position, loadedRoom?.actualRotation));
    }

    [Fact]
    public void The_map_stays_consistent_whatever_the_player_tries()
    {
        using var hospital = new TestHospital();
        SampleHospital.ReadLateGame().BuildHospital(hospital.Map);
        var random = new RandomGenerator(11);
        var objects = hospital.Map.AllObjects.ToArray();
        var moveCount = 0;
        var successfulMoveCount = 0;
        for (; moveCount < 400; moveCount++)
        {
            var placedObject = random.Pick(objects);
            var oldPosition = placedObject.position;
            var oldRotation = placedObject.actualRotation;
            placedObject.SetAnchored(false);
            placedObject.MoveTo(oldPosition.x + random.Between(-6, 7), oldPosition.y + random.Between(-6, 7));
            if (random.NextBool(0.3f)) placedObject.RotateRight();
            if (placedObject.IsDummy) placedObject.MoveTo(oldPosition.x, oldPosition.y, oldRotation); else successfulMoveCount++;
            placedObject.SetAnchored(true);
            Assert.False(placedObject.IsDummy, $"{placedObject.Tag} can't go back to {oldPosition}");
        }
        Assert.True(successfulMoveCount > 40, $"only {successfulMoveCount} moves found room");
        var objectsByTile = new Dictionary<Vector2i, RotatableObject>();
        foreach (var placedObject in objects)
            for (var x = 0; x < placedObject.actualData.tilesX; x++)
                for (var y = 0; y < placedObject.actualData.tilesY; y++)
                {
                    var tile = placedObject.position + new Vector2i(x, y);
                    Assert.True(objectsByTile.TryAdd(tile, placedObject), $"{placedObject.Tag} and {objectsByTile.GetValueOrDefault(tile)?.Tag} share {tile}");
                    Assert.Same(placedObject.isoObj, hospital.Map.GetIsoObject(tile));
                }
        foreach (var door in hospital.Ground.GetAllDoorObjectOfArea(HospitalArea.Clinic))
            Assert.True(hospital.HasPath(door, SiteLayout.Hospital.exits[PathType.GoHomePath], PathType.GoHomePath));
    }
}
