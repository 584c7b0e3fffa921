using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using Wendmoor.Platform.World;

namespace Wendmoor.Platform.Tests;

public class PointerTests
{
    sealed class Listener(List<string> events) : Component, IPointerTarget
    {
        public void PointerPressed(Vector2 pixel) => events.Add(Object.Name + " pressed");
        public void PointerReleased(Vector2 pixel) => events.Add(Object.Name + " released");
        public void PointerClicked(Vector2 pixel) => events.Add(Object.Name + " clicked");
    }

    static SceneObject CreateObject(string name, Vector3 position, Collider collider, List<string>? events = null)
    {
        var sceneObject = new SceneObject(name) { Position = position };
        sceneObject.Add(collider);
        if (events is not null) sceneObject.Add(new Listener(events));
        return sceneObject;
    }

    [Fact]
    public void Points_on_the_ground_and_pixels_are_converted_both_ways()
    {
        using var engine = new Engine();
        engine.World.Camera.Resize(1600, 900);
        engine.World.Camera.Target = new Vector3(31, 0, 12);
        engine.World.Camera.HalfVisibleHeight = 4.75f;
        var point = new Vector3(33.4f, 0, 11.2f);
        Assert.True(Vector3.Distance(point, engine.World.ScreenToGround(engine.World.WorldToScreen(point))) < 1e-3f);
        Assert.Equal((33, 11), engine.World.Camera.PixelToTile(engine.World.WorldToScreen(point)));
    }

    [Theory]
    [InlineData(0, 0.5f, 0, true)]
    [InlineData(0, 0.98f, 0, true)]
    [InlineData(0.46f, 0.98f, 0, false)]   // the corner is part of the bounding box, but not of the capsule
    [InlineData(0.9f, 0.5f, 0, false)]
    public void A_capsule_is_round_at_the_top(float x, float y, float z, bool isHit)
    {
        using var engine = new Engine();
        CreateObject("round", new Vector3(5, 0, 5), new CapsuleCollider { Radius = 0.5f, Height = 1, Centre = new Vector3(0, 0.5f, 0) });
        engine.World.Camera.Target = new Vector3(5, 0, 5);
        var pixel = engine.World.WorldToScreen(new Vector3(5 + x, y, 5 + z) + engine.World.Camera.Right * x);
        Assert.Equal(isHit, engine.World.FindColliderAt(pixel) is not null);
    }

    [Fact]
    public void The_front_most_object_is_picked_by_its_exact_outline()
    {
        using var engine = new Engine();
        engine.World.Camera.Target = new Vector3(5, 0, 5);
        var arch = StillShape.Build(m =>
        {
            m.Box(-1, 0, 0, 0.3f, 2, 0.3f, Colour.White);
            m.Box(1, 0, 0, 0.3f, 2, 0.3f, Colour.White);
        });
        var gate = CreateObject("gate", new Vector3(5, 0, 5), new ModelCollider());
        gate.Add(new StillModel(arch));
        CreateObject("behind", new Vector3(6, 0, 6), new BoxCollider { Size = new Vector3(6, 2, 0.5f), Centre = Vector3.UnitY });
        string[] GetNamesAt(Vector3 point) => [.. engine.World.FindCollidersAt(engine.World.WorldToScreen(point)).Select(hit => hit.Object.Name)];

        Assert.Equal(["gate", "behind"], GetNamesAt(new Vector3(4, 1.9f, 4.85f)));
        Assert.Equal(["behind"], GetNamesAt(new Vector3(5, 1.8f, 5)));
        gate.Get<StillModel>()!.QuarterTurns = 1;
        Assert.Equal(["behind", "gate"], GetNamesAt(new Vector3(4, 1.9f, 4.85f)));
    }

    [Fact]
    public void The_pressed_object_hears_the_release_but_a_click_only_if_it_was_released_there()
    {
        using var engine = new Engine();
        var events = new List<string>();
        var firstPosition = new Vector3(2, 0, 2);
        var secondPosition = new Vector3(8, 0, 2);
        var firstObject = CreateObject("first", firstPosition, new CapsuleCollider(), events);
        CreateObject("second", secondPosition, new CapsuleCollider(), events);
        engine.World.Camera.Target = new Vector3(5, 0, 2);
        void Drag(Vector3 from, Vector3 to)
        {
            events.Clear();
            engine.Input.MovePointer(engine.World.WorldToScreen(from));
            engine.Input.Press(MouseButton.Left);
            engine.Step();
            engine.Input.MovePointer(engine.World.WorldToScreen(to));
            engine.Input.Release(MouseButton.Left);
            engine.Step();
        }

        Drag(firstPosition, firstPosition);
        Assert.Equal(["first pressed", "first released", "first clicked"], events);
        Drag(firstPosition, secondPosition);
        Assert.Equal(["first pressed", "first released"], events);
        engine.Input.IsOverInterface = _ => true;
        Drag(secondPosition, secondPosition);
        Assert.Empty(events);
        engine.Input.IsOverInterface = _ => false;
        events.Clear();
        engine.Input.MovePointer(engine.World.WorldToScreen(firstPosition));
        engine.Input.Press(MouseButton.Left);
        engine.Step();
        engine.Input.ReleaseAll();
        engine.Step();
        Assert.Equal(["first pressed", "first released"], events);
        firstObject.Destroy();
        Drag(firstPosition, secondPosition);
        Assert.Empty(events);
    }

    [Fact]
    public void Nothing_stays_held_when_the_window_loses_the_focus_just_after_a_press()
    {
        using var engine = new Engine();
        var input = engine.Input;
        input.Press(MouseButton.Left);
        input.Press(Key.Left);
        input.ReportTouch(id: 1, default, TouchPhase.Began);
        input.ReleaseAll();
        engine.Step();
        Assert.True(input.WasPressed(MouseButton.Left) && input.Touches is [{ Phase: TouchPhase.Began }]);
        engine.Step();
        Assert.True(input.WasReleased(MouseButton.Left) && input.WasReleased(Key.Left) && input.Touches is [{ Phase: TouchPhase.Canceled }]);
        engine.Step();
        Assert.False(input.IsHeld(MouseButton.Left) || input.IsHeld(Key.Left) || input.Touches.Count > 0);
    }

    [Fact]
    public void A_burst_of_particles_ends_and_takes_its_object_with_it()
    {
        using var engine = new Engine();
        var sparks = new SceneObject("sparks").Add(new Particles(new ParticleStyle { Burst = 5, Lifetime = new(0.2f, 0.5f) }) { DestroysObject = true });
        engine.Step();
        Assert.Equal(5, sparks.ActiveParticles.Length);
        for (var i = 0; i < 10; i++) engine.Step();
        Assert.True(sparks.IsPlaying);
        for (var i = 0; i < 10; i++) engine.Step();
        Assert.False(sparks.IsAlive());
    }

    [Theory]
    [InlineData("Row/HELP/ASK", "HELP/ASK")]
    [InlineData("HELP/ASK/Icon", "Icon")]
    [InlineData("HELP", null)]
    [InlineData("ASK/Icon", null)]
    public void Paths_also_find_objects_with_a_slash_in_their_names(string path, string? expectedName)
    {
        using var engine = new Engine();
        _ = new Element("Icon", new Element("HELP/ASK", new Element("Row", engine.Ui.Hud)));
        Assert.Equal(expectedName, engine.Ui.Find(path)?.Name);
    }

    [Theory]
    [InlineData("click", 0, 0.1f, false)]
    [InlineData("click", 100, 0.1f, true)]   // in another place
    [InlineData("click", 0, 0.6f, true)]
    [InlineData("touch", 0, 0.1f, false)]
    [InlineData("Enter", 0, 0.1f, false)]
    [InlineData("Enter", 0, 0.6f, true)]
    [InlineData("Escape", 0, 0.1f, true)]    // Escape never pays for anything
    public void Quick_presses_after_a_spent_one_are_ignored(string inputKind, float shift, float pause, bool isHeard)
    {
        using var engine = new Engine();
        var input = engine.Input;
        var position = new Vector2(300, 200);
        var finger = 0;
        Assert.True(TryPress());
        input.IgnoreNextDoubleClick();
        for (var i = 0; i < 4; i++)
        {
            WaitSeconds(pause);
            position.X += shift;
            Assert.Equal(isHeard, TryPress());
            if (isHeard) input.IgnoreNextDoubleClick();
        }
        WaitSeconds(0.6f);
        Assert.True(TryPress());
        // IgnoreNextDoubleClick isn't called between these two presses, so the second one is accepted although it follows quickly.
        WaitSeconds(0.1f);
        Assert.True(TryPress());

        bool TryPress()
        {
            var key = inputKind == "click" || inputKind == "touch" ? default : Enum.Parse<Key>(inputKind);
            input.MovePointer(position);
            if (inputKind == "click") input.Press(MouseButton.Left);
            else if (inputKind == "touch") input.ReportTouch(++finger, position, TouchPhase.Began);
            else input.Press(key);
            engine.Step();
            var wasPressed = inputKind switch { "click" => input.WasPressed(MouseButton.Left), "touch" => input.Touches.Count > 0, _ => input.WasPressed(key) };
            if (inputKind == "click") input.Release(MouseButton.Left);
            else if (inputKind == "touch") input.ReportTouch(finger, position, TouchPhase.Ended);
            else input.Release(key);
            engine.Step();
            return wasPressed;
        }

        void WaitSeconds(float seconds)
        {
            for (var i = 0; i < seconds * 30; i++) engine.Step();
        }
    }

    [Fact]
    public void A_click_counts_where_it_was_made_even_if_a_key_has_just_clicked_elsewhere()
    {
        using var engine = new Engine();
        var input = engine.Input;
        var keyPoint = new Vector2(100, 100);
        var mousePoint = new Vector2(900, 500);
        var pressedPoints = new List<Vector2>();
        engine.StepBegan += () => { if (input.WasPressed(MouseButton.Left)) pressedPoints.Add(input.PointerPosition); };
        input.ClickAt(keyPoint);
        input.MovePointer(mousePoint);
        input.Press(MouseButton.Left);
        input.Release(MouseButton.Left);
        for (var i = 0; i < 5; i++) engine.Step();
        Assert.Equal([keyPoint, mousePoint], pressedPoints);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_ignored_press_counts_after_all_if_it_is_dragged_or_held(bool hasFingers)
    {
        using var engine = new Engine();
        var input = engine.Input;
        var from = new Vector2(300, 200);
        var pressedAt = Vector2.Zero;
        engine.StepBegan += () => { if (input.WasPressed(MouseButton.Left)) pressedAt = input.PointerPosition; };
        PressInput();
        input.IgnoreNextDoubleClick();
        PressInput();
        Assert.False(IsDown());
        MoveInput(from + new Vector2(10, 0));
        Assert.False(IsDown());
        pressedAt = default;
        MoveInput(from + new Vector2(80, 0));
        Assert.True(IsDown());
        Assert.Equal(from, hasFingers ? input.Touches[0].Position : pressedAt);
        MoveInput(from + new Vector2(90, 0));
        if (hasFingers) Assert.Equal((TouchPhase.Moved, from.X + 90), (input.Touches[0].Phase, input.Touches[0].Position.X));
        ReleaseInput();
        Assert.False(IsDown());
        PressInput();
        Assert.True(IsDown());

        input.IgnoreNextDoubleClick();
        PressInput();
        Assert.False(IsDown());
        for (var i = 0; i < 15; i++) engine.Step();
        Assert.True(IsDown());

        bool IsDown() => hasFingers ? input.Touches is [{ Phase: not TouchPhase.Ended }] : input.IsHeld(MouseButton.Left);

        void PressInput()
        {
            if (IsDown()) ReleaseInput();
            input.MovePointer(from);
            if (hasFingers) input.ReportTouch(id: 1, from, TouchPhase.Began); else input.Press(MouseButton.Left);
            engine.Step();
        }

        void MoveInput(Vector2 to)
        {
            input.MovePointer(to);
            if (hasFingers) input.ReportTouch(id: 1, to, TouchPhase.Moved);
            engine.Step();
        }

        void ReleaseInput()
        {
            if (hasFingers) input.ReportTouch(id: 1, input.Touches[0].Position, TouchPhase.Ended); else input.Release(MouseButton.Left);
            engine.Step();
        }
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0.5f, true)]
    public void Time_without_steps_counts_towards_the_interval_between_two_clicks(float secondsLost, bool isHeard)
    {
        using var engine = new Engine();
        TryClick();
        engine.Input.IgnoreNextDoubleClick();
        engine.Input.AddSkippedTime(secondsLost);
        Assert.Equal(isHeard, TryClick());

        bool TryClick()
        {
            engine.Input.Press(MouseButton.Left);
            engine.Input.Release(MouseButton.Left);
            engine.Step();
            var wasPressed = engine.Input.WasPressed(MouseButton.Left);
            engine.Step();
            return wasPressed;
        }
    }
}
