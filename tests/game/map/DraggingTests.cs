using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

public class DraggingTests : IDisposable
{
    readonly TestHospital hospital = new();

    public DraggingTests()
    {
        GameState.Get().LoadData(new Save { Level = 10, CoinAmount = 1000 });
        UIController.CreateHospitalUI();
        hospital.Root.MainCamera!.LookingAt = new Vector3(31, 0, 35);
        WaitSeconds(0.1f);
    }

    public void Dispose() => hospital.Dispose();

    void WaitSeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++)
        {
            hospital.Engine.Step();
            hospital.Engine.BeginDraw(Engine.StepSeconds);
        }
    }

    void PointAtTile(float x, float y)
    {
        hospital.Engine.Input.MovePointer(hospital.Engine.World.Camera.WorldToPixel(new Vector3(x, 0, y)));
        WaitSeconds(0.05f);
    }

    void PressButton()
    {
        hospital.Engine.Input.Press(MouseButton.Left);
        WaitSeconds(0.05f);
    }

    void ReleaseButton()
    {
        hospital.Engine.Input.Release(MouseButton.Left);
        WaitSeconds(0.1f);
    }

    static RotatableObject PlaceRoom(RotatableObject.State state = RotatableObject.State.working) =>
        RotatableObject.CreateRotatableObject("BlueDoc", new Vector2i(28, 34), Rotation.East, state)!;

    [Theory]
    [InlineData(RotatableObject.State.waitingForUser)]
    [InlineData(RotatableObject.State.working)]
    public void A_tap_beside_the_open_drawer_closes_it_and_opens_no_panel(RotatableObject.State state)
    {
        var room = PlaceRoom(state);
        var drawer = UIController.get.drawer!;
        drawer.ToggleVisible();
        WaitSeconds(0.5f);
        PointAtTile(31, 34.5f);
        PressButton();
        ReleaseButton();
        WaitSeconds(1);
        Assert.Equal((RotatableObject.State.working, false), (room.state, drawer.IsVisible));
        Assert.Null(UIController.get.ActiveHover);
    }

    [Theory]
    [InlineData("touch")]
    [InlineData("drawer")]
    public void A_long_press_lifts_a_room_and_the_next_action_fixes_it_in_its_new_place(string nextAction)
    {
        var room = PlaceRoom();
        var drawer = UIController.get.drawer!;
        if (nextAction == "drawer") drawer.ToggleVisible();
        WaitSeconds(0.5f);
        PointAtTile(29.5f, 35.5f);
        PressButton();
        WaitSeconds(0.3f);
        // An arrow shows that the room is about to be lifted.
        Assert.Equal((false, true), (room.Controller.IsDragging, hospital.Engine.Ui.Find("Unanchor") is not null));
        WaitSeconds(0.4f);
        Assert.Equal((true, false), (room.Controller.IsDragging, drawer.IsVisible));
        PointAtTile(33, 37);
        ReleaseButton();
        Assert.Equal((new Vector2i(31, 35), false, false), (room.position, room.Anchored, room.IsDummy));
        Assert.True(RotateHover.Active!.IsOpen);
        if (nextAction == "touch") hospital.Map.OnTilePress(new Vector2i(27, 30)); else drawer.ToggleVisible();
        Assert.True(room.Anchored);
        Assert.False(RotateHover.Active!.IsOpen);
    }

    [Fact]
    public void The_tiles_in_front_of_doors_to_the_outside_are_outlined_while_an_object_is_dragged()
    {
        var room = PlaceRoom();
        WaitSeconds(0.1f);
        Assert.Empty(GetDoorOutlines());
        room.Controller.Lift();
        WaitSeconds(0.1f);
        // The outlined doors lead to the patio and out of the VIP ward.
        Assert.Equal([(43, 41.5f), (43, 43.5f), (43, 51.5f), (43, 53.5f)], GetDoorOutlines());
        room.Controller.CancelDrag();
        WaitSeconds(0.1f);
        Assert.Empty(GetDoorOutlines());

        // Returns the x coordinate of the centre of each visible outline, and the y coordinate of its closed end.
        IEnumerable<(int, float)> GetDoorOutlines() => hospital.Map.AllDoors.Select(static door => door.mutalBorder)
            .OfType<GroundMark>().Where(static mark => mark.IsActiveAndEnabled)
            .Select(static mark => ((int)mark.Line.Average(static point => point.X), mark.Line[1].Y)).Order();
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void A_room_dragged_back_to_where_it_was_lifted_stands_as_before_unless_it_was_turned(bool isInstant, bool isRotated)
    {
        var room = PlaceRoom();
        PointAtTile(30.5f, 36.5f);
        PressButton();
        WaitSeconds(0.7f);
        for (var x = 31f; x < 33; x += 0.25f) PointAtTile(x, 37);
        Assert.NotEqual(new Vector2i(28, 34), room.position);
        if (isRotated) room.Controller.Turn();
        for (var x = 33f; x > 30.5f && !isInstant; x -= 0.25f) PointAtTile(x, 36.5f);
        PointAtTile(30.5f, 36.5f);
        ReleaseButton();
        Assert.Equal(!isRotated, (room.position, room.actualRotation) == (new Vector2i(28, 34), Rotation.East));
        Assert.False(room.IsDummy);
    }

    [Fact]
    public void A_dragged_room_stays_with_the_pointer_if_the_map_has_moved_since_it_was_lifted()
    {
        var room = PlaceRoom();
        PointAtTile(29, 35);
        var startPixel = hospital.Engine.Input.PointerPosition;
        PressButton();
        WaitSeconds(0.7f);
        PointAtTile(33, 37);
        // During a drag, the map can move because the pointer is near the edge of the screen.
        var camera = hospital.Root.MainCamera!;
        camera.Settings.MoveEnabled = true;
        camera.LookingAt += new Vector3(3, 0, 1);
        hospital.Engine.Input.MovePointer(startPixel);
        ReleaseButton();
        Assert.Equal(new Vector2i(30, 34), room.position);
    }

    /// <summary>
    /// The player releases the button as soon as the pointer reaches the destination. By the next step of the game, the pointer may already be
    /// somewhere else.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void An_object_dropped_in_a_quick_movement_stands_where_it_was_dropped(bool isCarried, bool movesOn)
    {
        var room = PlaceRoom();
        var engine = hospital.Engine;
        PointAtTile(29.5f, 35.5f);
        if (isCarried)
        {
            room.Controller.Lift();
            WaitSeconds(0.5f);
            PointAtTile(30.5f, 36.5f);
        }
        PressButton();
        if (!isCarried) WaitSeconds(0.7f);
        Assert.True(room.Controller.IsDragging);
        engine.Input.MovePointer(engine.World.Camera.WorldToPixel(new Vector3(33, 0, 37)));
        engine.Input.Release(MouseButton.Left);
        if (movesOn) engine.Input.MovePointer(engine.World.Camera.WorldToPixel(new Vector3(34, 0, 39)));
        engine.BeginDraw(0.01f);
        WaitSeconds(0.1f);
        Assert.Equal(new Vector2i(31, 35), room.position);
    }

    [Fact]
    public void A_quick_click_on_the_floor_on_the_way_to_the_buttons_places_the_object_there()
    {
        var room = PlaceRoom();
        var engine = hospital.Engine;
        PointAtTile(38.5f, 30.5f);
        room.Controller.Lift();
        WaitSeconds(0.5f);
        var startPixel = engine.Input.PointerPosition;
        var buttonsPixel = engine.Ui.ToPixels(UIController.Current!.Hover<PlacementHover>().Holder.Area.Centre);
        engine.Input.MovePointer(Vector2.Lerp(startPixel, buttonsPixel, 0.4f));
        var tile = hospital.Map.Ground.ScreenToTile(engine.Input.PointerPosition);
        PressButton();
        ReleaseButton();
        Assert.Equal(new Vector2i((int)(tile.x - room.actualData.rotationPoint.X), (int)(tile.y - room.actualData.rotationPoint.Y)), room.position);
        Assert.NotEqual(new Vector2i(28, 34), room.position);
    }

    [Fact]
    public void A_quick_click_with_an_object_in_the_hand_doesnt_open_the_building_under_the_pointer()
    {
        var room = PlaceRoom();
        var engine = hospital.Engine;
        var pharmacy = engine.Scenes.GetAll<SuperObject>().Single(static building => building.GetType().Name == "Pharmacy").Object.WorldPosition;
        hospital.Root.MainCamera!.LookingAt = pharmacy;
        WaitSeconds(0.1f);
        ClickPharmacy();
        Assert.True(UIController.get.isAnyPopupActive());
        UIController.get.ExitAllPopUps();
        PointAtTile(pharmacy.X + 7, pharmacy.Z);
        WaitSeconds(1);
        room.Controller.Lift();
        WaitSeconds(1);
        ClickPharmacy();
        Assert.Equal((true, false), (room.Controller.IsDragging, UIController.get.isAnyPopupActive()));

        void ClickPharmacy()
        {
            // No step runs before the press, so a carried object hasn't followed the pointer yet.
            engine.Input.MovePointer(engine.World.Camera.WorldToPixel(pharmacy));
            PressButton();
            ReleaseButton();
        }
    }

    [Fact]
    public void A_press_interrupted_by_another_window_taps_nothing_on_the_map()
    {
        var engine = hospital.Engine;
        PlaceRoom();
        var pharmacy = engine.Scenes.GetAll<SuperObject>().Single(static building => building.GetType().Name == "Pharmacy").Object.WorldPosition;
        var land = hospital.Map.GetAreas().Values.SelectMany(static area => area.areasToBuy).First(static plot => plot.CanBuy());
        foreach (var position in new[] { new Vector3(30, 0, 35), pharmacy, land.GetRectStartPoint() + land.GetRectSize() / 2 })
        {
            hospital.Root.MainCamera!.LookingAt = position;
            WaitSeconds(0.1f);
            PointAtTile(position.X, position.Z);
            PressButton();
            engine.Input.ReleaseAll();
            WaitSeconds(1);
            Assert.Equal((null, false, null), (UIController.get.ActiveHover, UIController.get.isAnyPopupActive(), hospital.Map.SelectedLand));
            // An uninterrupted click has an effect.
            PressButton();
            ReleaseButton();
            WaitSeconds(1);
            Assert.True(UIController.get.ActiveHover is not null || UIController.get.isAnyPopupActive() || hospital.Map.SelectedLand is not null, $"{position}");
            UIController.get.ExitAllPopUps();
            UIController.get.CloseActiveHover();
            WaitSeconds(1);
        }
    }

    [Theory]
    [InlineData(true, false, false, 0)]
    [InlineData(true, true, false, 0)]
    [InlineData(false, true, false, 0)]
    [InlineData(true, false, true, 0)]
    [InlineData(true, false, true, 0.5f)]
    public void Switching_to_another_window_and_back_doesnt_buy_the_object_in_the_hand(
        bool isCarried, bool isPressed, bool clicksOnButton, float firstClickSeconds)
    {
        var controller = RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("wooden_bench")!, Rotation.East).Controller;
        if (!isCarried) PressButton();
        controller.StartDragging(isFromShop: true, isCarried);
        PointAtTile(31, 36);
        if (isCarried && isPressed) PressButton();
        hospital.Engine.Input.ReleaseAll();
        hospital.Engine.IsInForeground = false;
        WaitSeconds(2);
        if (clicksOnButton)
        {
            var ui = hospital.Engine.Ui;
            hospital.Engine.Input.MovePointer(ui.ToPixels(((Button)ui.Find("PlacementHover/Confirm")!).Area.Centre));
            WaitSeconds(0.1f);
        }
        hospital.Engine.IsInForeground = true;
        for (var click = 1; click <= 2; click++)
        {
            PressButton();
            if (click == 1) WaitSeconds(firstClickSeconds);
            ReleaseButton();
            Assert.True(controller.IsDragging);
        }
        WaitSeconds(1);
        PressButton();
        ReleaseButton();
        Assert.False(controller.IsDragging);
    }

    // Turning a room, or a decoration that hasn't been placed yet, doesn't count towards the daily task.
    [Theory]
    [InlineData("wooden_bench", "key", 1)]
    [InlineData("wooden_bench", "right button", 1)]
    [InlineData("wooden_bench", "button in the hand", 1)]
    [InlineData("wooden_bench", "button where it stands", 1)]
    [InlineData("wooden_bench", "key, new", 0)]
    [InlineData("BlueDoc", "key", 0)]
    public void Each_turn_of_a_decoration_counts_once(string tag, string inputMethod, int expectedCount)
    {
        var decoration = RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo(tag)!, Rotation.East);
        var reportedCount = 0;
        var isNew = inputMethod == "key, new";
        decoration.Controller.shouldDisappear = isNew;
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification +=
            update => reportedCount += update.taskType == DailyTask.DailyTaskType.RotateDecorations ? update.amount : 0;
        decoration.Controller.StartDragging(isNew, isCarried: true);
        WaitSeconds(1);
        var input = hospital.Engine.Input;
        switch (inputMethod)
        {
            case "right button":
                input.Press(MouseButton.Right);
                WaitSeconds(0.1f);
                input.Release(MouseButton.Right);
                break;
            case "button in the hand": ((Button)hospital.Engine.Ui.Find("PlacementHover/Rotate")!).Clicked!(); break;
            case "button where it stands":
                decoration.Controller.ConfirmPlacement();
                WaitSeconds(0.5f);
                ((Button)hospital.Engine.Ui.Find("RotateHover/Rotate")!).Clicked!();
                break;
            default:
                input.Press(Key.R);
                WaitSeconds(0.1f);
                input.Release(Key.R);
                break;
        }
        WaitSeconds(0.2f);
        Assert.NotEqual(Rotation.East, decoration.actualRotation);
        Assert.Equal(expectedCount, reportedCount);
    }

    [Fact]
    public void A_press_that_only_brought_the_window_to_the_front_doesnt_affect_the_keyboard()
    {
        var controller = RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("wooden_bench")!, Rotation.East).Controller;
        controller.StartDragging(isFromShop: true, isCarried: true);
        WaitSeconds(2);
        var ui = hospital.Engine.Ui;
        var input = hospital.Engine.Input;
        var confirm = ui.Find("PlacementHover/Confirm")!;
        input.MovePointer(ui.ToPixels(confirm.Area.Centre));
        hospital.Engine.IsInForeground = false;
        hospital.Engine.IsInForeground = true;
        PressButton();
        input.MovePointer(ui.ToPixels(ui.Find("PlacementHover/Rotate")!.Area.Centre));
        ReleaseButton();
        Assert.True(controller.IsDragging);
        WaitSeconds(1);
        // The tutorial presses the button that it points at when the player presses a key.
        input.Press(Key.Space);
        input.Release(Key.Space);
        WaitSeconds(0.1f);
        KeyboardNavigation.Press(confirm);
        Assert.False(controller.IsDragging);
    }

    [Fact]
    public void A_double_click_beside_a_panel_closes_it_and_moves_the_view_there()
    {
        var camera = hospital.Root.MainCamera!;
        camera.doubleTapDelay = 0.3f;
        var site = RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("Xray")!, Rotation.South);
        hospital.Map.AddRotatableObject(site);
        site.StartBuilding();
        WaitSeconds(1);
        Assert.NotNull(UIController.get.ActiveHover);
        PointAtTile(37, 35);
        var clickedPoint = camera.RayCast(hospital.Engine.Input.PointerPosition);
        for (var click = 0; click < 2; click++)
        {
            PressButton();
            ReleaseButton();
        }
        WaitSeconds(1);
        Assert.Null(UIController.get.ActiveHover);
        Assert.Equal(0, Vector3.Distance(clickedPoint, camera.LookingAt), 0.1f);
    }

    [Fact]
    public void A_double_click_that_stores_a_decoration_does_nothing_to_the_map_below()
    {
        var bench = RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("wooden_bench")!, Rotation.East);
        bench.Controller.shouldDisappear = false;
        bench.Controller.StartDragging(isFromShop: false, isCarried: true);
        WaitSeconds(1);
        bench.Controller.ConfirmPlacement();
        WaitSeconds(1);
        var ui = hospital.Engine.Ui;
        var input = hospital.Engine.Input;
        var storeButtonPixel = ui.ToPixels(ui.Find("RotateHover/Store")!.Area.Centre);
        input.MovePointer(storeButtonPixel);
        PressButton();
        ReleaseButton();
        Assert.Equal((false, true), (bench.IsAlive(), input.WouldIgnoreAsDoubleClick(storeButtonPixel)));
    }

    [Theory]
    [InlineData(29, 35, false)]   // in the middle of a room
    [InlineData(36, 35, true)]
    public void Newcomers_are_only_told_to_put_an_object_down_where_it_can_stand(int x, int y, bool areAdvised)
    {
        _ = PlaceRoom();
        PointAtTile(x + 0.5f, y + 0.5f);
        RotatableObject.GenerateRotatableObject(x, y, hospital.Map.GetPrefabInfo("wooden_bench")!, Rotation.East).Controller
            .StartDragging(isFromShop: true, isCarried: true);
        WaitSeconds(1);
        Assert.NotNull(hospital.Engine.Ui.Find("PlacementHover/Confirm"));
        Assert.Equal(areAdvised, TutorialSystem.NextStepArrow.PutDownButton is not null);
    }

    [Fact]
    public void A_lifted_room_takes_its_floor_and_walls_along()
    {
        _ = PlaceRoom();
        hospital.Map.Ground.FloorChanged += _ => floorChanges++;
        bool IsRoomFloorShown(int x, int y) => hospital.Map.GetFloor(x, y, skipLifted: true) is { IsRoom: true };
        Assert.True(IsRoomFloorShown(29, 35));
        PointAtTile(29.5f, 35.5f);
        PressButton();
        WaitSeconds(0.7f);
        Assert.Equal((false, true), (IsRoomFloorShown(29, 35), hospital.Map.GetFloor(29, 35) is { IsRoom: true }));
        PointAtTile(33, 37);
        Assert.False(IsRoomFloorShown(33, 37));
        ReleaseButton();
        floorChanges = 0;
        WaitSeconds(2);
        Assert.True(IsRoomFloorShown(33, 37));
        Assert.True(floorChanges > 0);
    }

    int floorChanges;

    [Fact]
    public void The_map_stays_still_while_a_room_is_moved()
    {
        var room = PlaceRoom();
        var initialView = hospital.Root.MainCamera!.LookingAt;
        PointAtTile(29.5f, 35.5f);
        PressButton();
        WaitSeconds(0.7f);
        PointAtTile(31, 36);
        PointAtTile(33, 37);
        ReleaseButton();
        WaitSeconds(2);
        Assert.Equal((new Vector2i(31, 35), initialView), (room.position, hospital.Root.MainCamera!.LookingAt));
    }

    [Fact]
    public void The_map_scrolls_when_an_object_is_moved_at_the_edge_of_the_screen()
    {
        var room = PlaceRoom();
        var camera = hospital.Root.MainCamera!;
        Vector2 GetRoomPixel() => hospital.Engine.World.Camera.WorldToPixel(new Vector3(29.5f, 0, 35.5f));
        while (GetRoomPixel().X > 100) camera.LookingAt += new Vector3(0.5f, 0, -0.5f);
        var initialView = camera.LookingAt;
        hospital.Engine.Input.MovePointer(GetRoomPixel());
        WaitSeconds(0.1f);
        PressButton();
        WaitSeconds(1);
        Assert.Equal((true, initialView), (room.Controller.IsDragging, camera.LookingAt));
        hospital.Engine.Input.MovePointer(GetRoomPixel() - new Vector2(30, 0));
        WaitSeconds(0.3f);
        Assert.True(camera.LookingAt.X < initialView.X - 2);
        Assert.True(room.position.x < 28);
        ReleaseButton();
    }

    [Fact]
    public void A_room_dropped_where_it_cannot_stand_goes_back()
    {
        var room = PlaceRoom();
        PointAtTile(29.5f, 35.5f);
        PressButton();
        WaitSeconds(0.7f);
        PointAtTile(31, 35.5f);
        var outline = room.border!.Object.Get<GroundMark>()!;
        var colourWhereItFits = outline.Colour;
        PointAtTile(20.5f, 35.5f);
        Assert.Equal((true, false), (room.IsDummy, outline.Colour == colourWhereItFits));
        ReleaseButton();
        Assert.Equal((new Vector2i(28, 34), Rotation.East, true, false), (room.position, room.actualRotation, room.Anchored, room.IsDummy));
    }

    [Fact]
    public void A_moving_finger_pans_the_map_and_lifts_nothing()
    {
        var room = PlaceRoom();
        var initialView = hospital.Root.MainCamera!.LookingAt;
        PointAtTile(29.5f, 35.5f);
        PressButton();
        hospital.Engine.Input.MovePointer(hospital.Engine.Input.PointerPosition + new Vector2(80, 0));
        WaitSeconds(0.1f);
        hospital.Engine.Input.MovePointer(hospital.Engine.Input.PointerPosition + new Vector2(80, 0));
        WaitSeconds(0.8f);
        Assert.False(room.Controller.IsDragging);
        ReleaseButton();
        Assert.NotEqual(initialView, hospital.Root.MainCamera!.LookingAt);
        Assert.Equal(new Vector2i(28, 34), room.position);
    }

    [Theory]
    [InlineData(30, 35, true)]
    [InlineData(20, 35, false)]
    public void A_new_room_is_paid_for_where_it_can_stand_and_disappears_where_it_cannot(int x, int y, bool fits)
    {
        PointAtTile(x, y);
        PressButton();
        var room = RotatableObject.GenerateRotatableObject(x, y, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East);
        room.Controller.StartDragging(isFromShop: true);
        PointAtTile(x, y + 1);
        ReleaseButton();
        Assert.Equal((fits, fits ? 900 : 1000), (room.IsAlive(), GameState.Get().GetCoinAmount()));
        if (fits) Assert.Equal((RotatableObject.State.building, true), (room.state, room.Anchored));
        Assert.Equal(fits ? 1 : 0, hospital.Map.GetRotatableObjectCounter("BlueDoc"));
        Assert.True(hospital.Root.MainCamera!.Settings.MoveEnabled);
        // The panel with the remaining time closes when the room is finished.
        Assert.Equal(fits, BuildingHover.activeHover!.IsOpen);
        WaitSeconds(5);
        if (fits) Assert.Equal(UIController.GetFormattedTime((int)room.buildTimeLeft), BuildingHover.activeHover.GetProgressBar().Text);
        WaitSeconds(26);
        Assert.False(BuildingHover.activeHover!.IsOpen);
    }

    [Fact]
    public void Taking_an_object_out_of_the_drawer_with_Enter_doesnt_place_it_at_once()
    {
        hospital.Engine.Input.Press(Key.Enter);
        hospital.Engine.Step();
        RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried: true);
        WaitSeconds(1);
        Assert.NotNull(hospital.Map.DraggedObject);
        hospital.Engine.Input.Release(Key.Enter);
        WaitSeconds(0.5f);
        hospital.Engine.Input.Press(Key.Enter);
        WaitSeconds(0.1f);
        Assert.Null(hospital.Map.DraggedObject);
    }

    [Fact]
    public void The_map_doesnt_scroll_while_a_dragged_object_is_over_a_button()
    {
        RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried: true);
        var ui = hospital.Engine.Ui;
        var initialView = hospital.Root.MainCamera!.LookingAt;
        hospital.Engine.Input.MovePointer(ui.ToPixels(ui.Find("BottomLeft/Build")!.Area.Centre));
        WaitSeconds(1);
        Assert.Equal(initialView, hospital.Root.MainCamera.LookingAt);
        hospital.Engine.Input.MovePointer(new Vector2(20, 360));
        WaitSeconds(1);
        Assert.NotEqual(initialView, hospital.Root.MainCamera.LookingAt);
    }

    [Fact]
    public void Opening_another_drawer_with_an_object_in_the_hand_shows_only_that_drawer()
    {
        RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried: true);
        var otherDrawer = UIController.get.Drawers.First(static drawer => drawer != UIController.get.drawer);
        otherDrawer.ToggleVisible();
        Assert.Equal([otherDrawer], UIController.get.Drawers.Where(static drawer => drawer.IsVisible));
    }

    [Theory]
    [InlineData(31, 41, Toast.HallStaysFree)]
    [InlineData(31, 20, Toast.BelongsInClinic)]
    public void A_refused_placement_names_its_reason(int x, int y, Toast expected)
    {
        var type = hospital.Map.GetPrefabInfo("BlueDoc")!;
        Assert.False(hospital.Map.CanAddObject(x, y, type[Rotation.East], type.infos));
        Assert.Equal(expected, hospital.Refusals[^1]);
    }

    [Theory]
    [InlineData(Key.Enter, true)]
    [InlineData(Key.Escape, false)]
    public void An_object_moved_by_keys_is_refused_with_a_reason_only_when_it_is_put_down(Key lastKey, bool isRefused)
    {
        RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried: true);
        for (var i = 0; i < 12; i++) PressKey(Key.Left);
        Assert.Null(MessageController.instance!.lastMessage);
        PressKey(lastKey);
        // If placing the room is refused, it stays in the player's hand.
        Assert.Equal(isRefused, hospital.Map.DraggedObject is not null);
        Assert.Equal(isRefused, MessageController.instance.lastMessage is not null);
        WaitSeconds(3);
        PressButton();
        ReleaseButton();
        // If the player is still holding the room, another click shows the message again.
        Assert.Equal(isRefused, MessageController.instance.lastMessage is { } shownMessage && !shownMessage.isEnded());

        void PressKey(Key key)
        {
            hospital.Engine.Input.Press(key);
            hospital.Engine.Input.Release(key);
            WaitSeconds(0.1f);
        }
    }

    /// <summary>
    /// A popup opens and closes again while the player is holding an object. Nothing that the player presses in the meantime may place the
    /// object.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_held_object_waits_under_a_popup_and_is_placed_by_a_separate_press(bool isCarried, bool isEnterPressed)
    {
        PointAtTile(30, 35);
        if (!isCarried) PressButton();
        RotatableObject.GenerateRotatableObject(28, 34, hospital.Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried);
        WaitSeconds(0.5f);
        var popup = UIController.get.Popup<LockedFeatureArtPopUpController>();
        popup.Open(LockedFeature.VIP, canUnlock: false);
        WaitSeconds(0.5f);
        var position = hospital.Map.DraggedObject!.Get<RotatableObject>()!.position;
        PointAtTile(33, 39);
        ReleaseButton();
        WaitSeconds(0.5f);
        if (isEnterPressed) hospital.Engine.Input.Press(Key.Enter); else hospital.Engine.Input.Press(Key.Escape);
        WaitSeconds(0.5f);
        if (popup.IsVisible) popup.Exit();
        WaitSeconds(0.5f);
        Assert.Equal((position, 1000), (hospital.Map.DraggedObject?.Get<RotatableObject>()?.position, GameState.Get().GetCoinAmount()));
        PointAtTile(31, 35);
        PressButton();
        ReleaseButton();
        Assert.Equal((true, 900), (hospital.Map.DraggedObject is null, GameState.Get().GetCoinAmount()));
    }

    [Theory]
    [InlineData(Key.Enter, 30)]
    [InlineData(Key.Escape, 28)]
    public void A_building_site_in_the_hand_can_be_finished_where_it_is_put_down(Key lastKey, int x)
    {
        var room = PlaceRoom(RotatableObject.State.fresh);
        room.StartBuilding();
        room.Controller.Lift();
        for (var i = 0; i < 2; i++)
        {
            // The second wait is longer than the construction takes.
            WaitSeconds(i == 0 ? 0.1f : 200);
            hospital.Engine.Input.Press(Key.Right);
            WaitSeconds(0.1f);
            hospital.Engine.Input.Release(Key.Right);
        }
        Assert.Equal(RotatableObject.State.building, room.state);
        hospital.Engine.Input.Press(lastKey);
        WaitSeconds(0.2f);
        Assert.Equal((RotatableObject.State.waitingForUser, new Vector2i(x, 34)), (room.state, room.position));
    }

    [Fact]
    public void A_held_object_goes_back_when_the_player_jumps_elsewhere_but_lessons_wait_for_it()
    {
        var room = PlaceRoom();
        var camera = hospital.Root.MainCamera!;
        var otherPosition = new Vector3(60, 0, 50);
        room.Controller.Lift();
        WaitSeconds(0.1f);
        var initialView = camera.LookingAt;
        camera.ShowTemporarily(otherPosition, time: 1, blockUser: false, finalZoom: 7);
        WaitSeconds(2);
        camera.FollowGameObject(hospital.Map.Object);
        WaitSeconds(2);
        camera.StopFollowing();
        Assert.Equal((room.Controller, initialView), (hospital.Map.DraggedObject, camera.LookingAt));
        hospital.Map.MoveCameraTo(otherPosition);
        WaitSeconds(2);
        Assert.Equal((null, new Vector2i(28, 34)), (hospital.Map.DraggedObject, room.position));
        Assert.True(camera.LookingAt.X > 50);
    }
}
