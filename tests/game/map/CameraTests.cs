using System.Numerics;

namespace Wendmoor.Tests;

public class CameraTests : IDisposable
{
    readonly Engine engine = new();
    readonly DefaultCameraController camera;

    public CameraTests()
    {
        var root = new SceneObject("root").Add<EngineController>();
        camera = new SceneObject("camera", root.Object).Add(new DefaultCameraController
        {
            Settings = new CameraSettings { ZoomToPoint = true, RestrictedRotating = true, useAxesToMove = true }, doubleTapDelay = 0.3f,
        });
        root.InitialiseCameraAndMap();
        camera.LookingAt = new Vector3(40, 0, 40);
        WaitSeconds(0.1f);
    }

    public void Dispose() => engine.Dispose();

    void WaitSeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++)
        {
            engine.Step();
            engine.BeginDraw(Engine.StepSeconds);
        }
    }

    void PressAt(float x, float y)
    {
        engine.Input.MovePointer(new Vector2(x, y));
        engine.Input.Press(MouseButton.Left);
        WaitSeconds(0.03f);
    }

    void ReleaseButton()
    {
        engine.Input.Release(MouseButton.Left);
        WaitSeconds(0.03f);
    }

    [Theory]
    [InlineData(1920, 1080, 4, false)]
    [InlineData(1920, 1080, 5, true)]
    [InlineData(1280, 720, 7, false)]
    [InlineData(1280, 720, 8, true)]
    [InlineData(900, 898, 4, false)]
    public void A_press_becomes_a_pan_after_some_pixels(int width, int height, float distance, bool isPan)
    {
        engine.World.Camera.Resize(width, height);
        PressAt(600, 300);
        engine.Input.MovePointer(new Vector2(600 + distance, 300));
        WaitSeconds(0.04f);
        Assert.Equal(isPan, camera.IsPanning);
    }

    [Fact]
    public void The_grabbed_point_stays_under_the_pointer_and_the_map_glides_on_afterwards()
    {
        PressAt(600, 300);
        engine.Input.MovePointer(new Vector2(610, 300));
        WaitSeconds(0.04f);
        var grabbedPoint = camera.RayCast(new Vector2(610, 300));
        for (var x = 620; x <= 800; x += 20)
        {
            engine.Input.MovePointer(new Vector2(x, 360));
            WaitSeconds(0.03f);
            Assert.True(Vector3.Distance(grabbedPoint, camera.RayCast(new Vector2(x, 360))) < 0.05f);
        }
        var viewAtRelease = camera.LookingAt;
        ReleaseButton();
        WaitSeconds(0.4f);
        Assert.True(Vector3.Distance(viewAtRelease, camera.LookingAt) > 0.5f);
        WaitSeconds(1);
        var restingView = camera.LookingAt;
        WaitSeconds(0.5f);
        Assert.Equal(restingView, camera.LookingAt);
    }

    [Fact]
    public void The_map_doesnt_follow_the_pointer_to_where_it_is_when_the_window_comes_back()
    {
        PressAt(600, 300);
        for (var x = 620; x <= 700; x += 20)
        {
            engine.Input.MovePointer(new Vector2(x, 300));
            WaitSeconds(0.03f);
        }
        WaitSeconds(1);
        var initialView = camera.LookingAt;
        engine.Input.ReleaseAll();
        engine.Input.MovePointer(new Vector2(100, 700));
        // When the window comes back, a frame may be drawn before the next step of the game.
        engine.BeginDraw(0.01f);
        WaitSeconds(1);
        Assert.True(Vector3.Distance(initialView, camera.LookingAt) < 0.05f);
        Assert.Equal(new Vector2(100, 700), engine.Input.PointerPosition);
    }

    [Fact]
    public void The_wheel_zooms_towards_the_pointer_and_overshoot_returns()
    {
        engine.Input.MovePointer(new Vector2(900, 200));
        var zoomCentre = camera.RayCast(new Vector2(900, 200));
        var initialZoom = camera.GetZoom();
        engine.Input.TurnWheel(1);
        WaitSeconds(0.5f);
        Assert.Equal(initialZoom * 0.9f, camera.GetZoom(), 0.02f);
        Assert.True(Vector3.Distance(zoomCentre, camera.RayCast(new Vector2(900, 200))) < 0.05f);
        engine.Input.TurnWheel(10);
        WaitSeconds(0.3f);
        Assert.True(camera.GetZoom() < camera.MinZoom + 0.5f);
        WaitSeconds(3);
        Assert.Equal(camera.MinZoom + 0.5f, camera.GetZoom(), 0.01f);
        for (var turn = 0; turn < 3; turn++)
        {
            engine.Input.TurnWheel(-10);
            WaitSeconds(3);
        }
        Assert.Equal(camera.MaxZoom - 1, camera.GetZoom(), 0.01f);
        Assert.True(Vector3.Distance(zoomCentre, camera.RayCast(new Vector2(900, 200))) < 0.05f);
    }

    [Fact]
    public void The_player_cannot_move_the_view_during_a_timed_move()
    {
        camera.SmoothMoveToPoint(new Vector3(50, 0, 30), time: 0.5f);
        WaitSeconds(0.1f);
        Assert.True(camera.BlockUserInput);
        camera.BlockUserInput = false;
        Assert.True(camera.BlockUserInput);
        WaitSeconds(1);
        Assert.False(camera.BlockUserInput);
        Assert.True(camera.CameraMovementStoped);
        Assert.Equal(new Vector3(50, 0, 30), camera.LookingAt);
    }

    [Fact]
    public void A_popup_keeps_its_block_when_a_move_has_ended()
    {
        camera.SmoothMoveToPoint(new Vector3(50, 0, 30), time: 0.5f);
        WaitSeconds(0.1f);
        camera.BlockUserInput = true;
        WaitSeconds(1);
        Assert.True(camera.BlockUserInput);
        camera.StopCameraMoveAnywayAndUnblockPlayerInteraction();
        Assert.False(camera.BlockUserInput);
    }

    [Fact]
    public void The_view_comes_back_within_its_bounds()
    {
        camera.MoveRestrictionEnabled = true;
        camera.MoveRestrictionFrom = new Vector2(0, 0);
        camera.MoveRestrictionTo = new Vector2(80, 80);
        camera.LookingAt = new Vector3(75, 0, 40);
        WaitSeconds(0.1f);
        for (var corner = 0; corner < 4; corner++)
        {
            var ground = camera.RayCast(new Vector2((corner & 1) * 1280, (corner >> 1) * 720));
            Assert.InRange(ground.X, -0.1f, 80.1f);
            Assert.InRange(ground.Z, -0.1f, 80.1f);
        }
        Assert.Equal(7, camera.GetZoom(), 0.6f);
    }

    [Fact]
    public void The_view_returns_after_showing_something_unless_the_player_has_moved_it()
    {
        camera.ReturnToPreviousView(time: 1);
        WaitSeconds(1.1f);
        var initialView = camera.LookingAt;
        ShowPlace();
        // While the camera follows a person, ReturnToPreviousView does nothing.
        var guest = new SceneObject("guest") { Position = new Vector3(70, 0, 20) };
        camera.FollowGameObject(guest);
        camera.ReturnToPreviousView(time: 1);
        WaitSeconds(1.1f);
        Assert.True(Vector3.Distance(initialView, camera.LookingAt) > 10);
        camera.StopFollowing();
        camera.ReturnToPreviousView(time: 1);
        WaitSeconds(1.1f);
        Assert.True(Vector3.Distance(initialView, camera.LookingAt) < 0.01f);

        ShowPlace();
        PressAt(600, 300);
        engine.Input.MovePointer(new Vector2(700, 300));
        WaitSeconds(0.2f);
        Assert.True(camera.IsPanning);
        ReleaseButton();
        WaitSeconds(1);
        var movedView = camera.LookingAt;
        camera.ReturnToPreviousView(time: 1);
        WaitSeconds(1.1f);
        Assert.Equal(movedView, camera.LookingAt);

        // Without an earlier view, ReturnToPreviousView can show a given place instead. The player can stop the movement by pressing the map.
        var givenView = new Vector3(20, 0, 50);
        ShowPlace();
        camera.SmoothMoveToPoint(new Vector3(62, 0, 22), time: 0.2f);
        WaitSeconds(0.3f);
        camera.ReturnToPreviousView(time: 1, () => givenView);
        WaitSeconds(0.5f);
        PressAt(600, 300);
        var stoppedView = camera.LookingAt;
        WaitSeconds(1);
        Assert.Equal(stoppedView, camera.LookingAt);
        ReleaseButton();
        camera.GuideTo(new Vector3(60, 0, 20), time: 0.2f);
        WaitSeconds(0.3f);
        // A lesson may then show the same place again. This doesn't make it the earlier view.
        ShowPlace();
        camera.ReturnToPreviousView(time: 1, () => givenView);
        WaitSeconds(1.1f);
        Assert.Equal(givenView, camera.LookingAt);

        void ShowPlace()
        {
            camera.ShowTemporarily(new Vector3(60, 0, 20), time: 0.5f, blockUser: false, finalZoom: 7);
            // If the view is still being zoomed, it only moves afterwards, so wait long enough for both.
            WaitSeconds(3);
        }
    }

    [Fact]
    public void A_followed_object_stays_in_view_until_the_player_drags_the_map()
    {
        var walker = new SceneObject("walker") { Position = new Vector3(50, 0, 50) };
        camera.FollowGameObject(walker);
        WaitSeconds(6);
        engine.Input.TurnWheel(3);
        engine.Input.Press(Key.Plus);
        WaitSeconds(1);
        Assert.Equal(7, camera.GetZoom(), 0.1f);
        Assert.InRange(Vector3.Distance(camera.LookingAt, walker.Position), 0, 0.5f);
        PressAt(600, 300);
        engine.Input.MovePointer(new Vector2(300, 300));
        WaitSeconds(0.1f);
        engine.Input.MovePointer(new Vector2(200, 300));
        WaitSeconds(0.1f);
        ReleaseButton();
        WaitSeconds(3);
        Assert.False(camera.IsFollowing);
        Assert.True(Vector3.Distance(camera.LookingAt, walker.Position) > 1);
    }

    [Fact]
    public void The_view_can_be_turned_and_swings_back()
    {
        camera.RestrictedRotate(10);
        Assert.Equal(55, engine.World.Camera.Yaw, 0.01f);
        camera.RestrictedRotate(15);
        Assert.Equal(60, engine.World.Camera.Yaw, 0.01f);
        camera.SmoothRotation(-15, time: 1, BlockUser: false);
        WaitSeconds(1.1f);
        Assert.Equal(45, engine.World.Camera.Yaw, 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the game moves the view in the meantime
    public void The_view_swings_back_after_the_player_has_turned_it(bool isInterrupted)
    {
        engine.Input.MovePointer(new Vector2(600, 300));
        engine.Input.Press(MouseButton.Right);
        WaitSeconds(0.1f);
        engine.Input.MovePointer(new Vector2(650, 300));
        WaitSeconds(0.1f);
        Assert.True(engine.World.Camera.Yaw > 50);
        if (isInterrupted)
        {
            camera.SmoothMoveToPoint(new Vector3(50, 0, 50), time: 0.5f);
            WaitSeconds(1);
        }
        engine.Input.Release(MouseButton.Right);
        WaitSeconds(1.2f);
        Assert.Equal(45, engine.World.Camera.Yaw, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the view is already swinging back
    public void The_view_swings_back_even_if_the_player_has_carried_an_object_in_the_meantime(bool isStillTurning)
    {
        engine.Input.MovePointer(new Vector2(600, 300));
        engine.Input.Press(MouseButton.Right);
        WaitSeconds(0.1f);
        engine.Input.MovePointer(new Vector2(650, 300));
        WaitSeconds(0.1f);
        if (!isStillTurning) engine.Input.Release(MouseButton.Right);
        WaitSeconds(0.1f);
        camera.Settings.RotateEnabled = false;
        engine.Input.Release(MouseButton.Right);
        WaitSeconds(2);
        camera.Settings.RotateEnabled = true;
        WaitSeconds(1.2f);
        Assert.Equal(45, engine.World.Camera.Yaw, 0.01f);
    }
}
