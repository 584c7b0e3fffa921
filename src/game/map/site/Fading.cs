using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Makes a roof, a wall or a tall object see-through while it hides something that the player should see.</summary>
public sealed class Fading(AreaMapController map) : Component
{
    const float CheckInterval = 0.4f, StaysFaded = 1.2f, Faded = 0.38f, FadesPerSecond = 3, LeastHeight = 1.45f;

    /// <summary>The height of a person's chest. If the chest is visible, so is most of the person.</summary>
    const float Chest = 0.6f;

    StillModel model = null!;
    MovingShape? glass;
    Routine? watching;
    float opacity = 1;

    /// <summary>Whether the object also fades if it hides decorations. This is on for walls.</summary>
    public bool ShowsThings { get; init; }

    /// <summary>
    /// Whether the object also fades if it hides a room while the player is dragging an object or pointing at the room. This is on for roofs.
    /// </summary>
    public bool ShowsRooms { get; init; }

    /// <summary>The position of the pointer at the last check.</summary>
    Vector2 pointer;

    /// <summary>
    /// Whether the object fades if it hides people. This is off where people pass all the time, because constant fading would look like a bug.
    /// </summary>
    public bool ShowsPeople { get; init; } = true;

    /// <summary>
    /// Whether the object fades only while the player is pointing at it. This is on for tall decorations, which hide passing people only for a
    /// moment.
    /// </summary>
    public bool WaitsForPointer { get; init; }

    /// <summary>Adds fading to an object if it is tall enough to hide people.</summary>
    public static void AddTo(SceneObject thing, AreaMapController map)
    {
        if (thing.Get<Fading>() is null && thing.Get<StillModel>()?.Shape is { Whole.Bounds.Max.Y: > LeastHeight })
            thing.Add(new Fading(map) { WaitsForPointer = true });
    }

    protected override void OnEnabled()
    {
        model = Get<StillModel>()!;
        watching = Run(Watch());
    }

    protected override void OnDisabled()
    {
        watching?.Stop();
        Show(1);
    }

    IEnumerator<float> Watch()
    {
        // The checks are spread out, so that they don't all happen in the same frame.
        yield return Routines.Seconds(Engine.Current.LooksChance.Share() * CheckInterval);
        while (true)
        {
            var wanted = HidesSomething() ? Faded : 1;
            var rests = wanted == 1 ? CheckInterval : StaysFaded;
            while (opacity != wanted)
            {
                var step = Engine.Current.Clock.RealDelta * FadesPerSecond;
                Show(Math.Clamp(wanted, opacity - step, opacity + step));
                yield return Routines.NextFrame;
            }
            yield return Routines.Seconds(rests);
        }
    }

    /// <summary>
    /// Sets the opacity. A see-through object is drawn separately, and only its shadow remains in the cached image of the static scenery.
    /// </summary>
    void Show(float now)
    {
        if (now == opacity) return;
        if (opacity == 1 && model.Shape is { } shape)
        {
            glass?.Object.Destroy();
            glass = new SceneObject("glass", Object) { Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, model.Turn * MathF.PI / 2) }
                .Add(new MovingShape(shape.Whole.HueTurned(model.Hue)) { GhostStays = true });
        }
        opacity = now;
        model.IsOnlyShadow = now < 1;
        if (glass is null) return;
        glass.Ghost = now;
        if (now < 1) return;
        glass.Object.Destroy();
        glass = null;
    }

    bool HidesSomething()
    {
        if (model.Shape is not { } shape) return false;
        var camera = Engine.Current.World.Camera;
        var (bounds, toViewer) = (shape.At(model.Turn).Bounds.Moved(Object.WorldPosition), -camera.Into);
        if (!camera.Screen.Sees(bounds.Centre, bounds.Size.Length() / 2)) return opacity < 1;
        if (WaitsForPointer && !PointerRestsOn(bounds)) return false;
        foreach (var person in BasePatientAI.patients)
            if (ShowsPeople && Hides(person.Object.WorldPosition, Chest)) return true;
        if (ShowsThings)
            foreach (var thing in map.allDecorationsOnMap)
                if (thing.GetObj()?.Get<StillModel>()?.Shape is { } low && Hides(low.Whole.Bounds.Centre + thing.Object.WorldPosition, 0)) return true;
        if (!ShowsRooms || map.Dragged is null && !(PointerRestsOn(bounds) && IsRoomUnderPointer())) return false;
        // The part of the ground that the roof hides depends on the roof's height.
        var (from, to) = (new Vector2(bounds.Min.X, bounds.Min.Z) + new Vector2(bounds.Max.Y * 0.4f),
            new Vector2(bounds.Max.X, bounds.Max.Z) + new Vector2(bounds.Max.Y * 0.7f));
        for (var x = (int)MathF.Ceiling(from.X); x <= to.X; x++)
            for (var y = (int)MathF.Ceiling(from.Y); y <= to.Y; y++)
                if (map.FloorAt(x, y) is { IsRoom: true }) return true;
        return false;

        bool Hides(Vector3 point, float height) =>
            Collider.HitBox(new Ray(point + new Vector3(0, height, 0), toViewer), bounds.Min, bounds.Max) < float.PositiveInfinity;
    }

    bool PointerRestsOn(Bounds bounds)
    {
        var (engine, before) = (Engine.Current, pointer);
        pointer = engine.Input.Pointer;
        return pointer == before && Collider.HitBox(engine.World.Camera.RayAt(pointer), bounds.Min, bounds.Max) < float.PositiveInfinity
            && !engine.Ui.IsOverInterface(pointer);
    }

    bool IsRoomUnderPointer()
    {
        var ground = Engine.Current.World.ScreenToGround(pointer);
        return map.FloorAt((int)MathF.Round(ground.X), (int)MathF.Round(ground.Z)) is { IsRoom: true };
    }
}
