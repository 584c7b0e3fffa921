using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Makes the roof, wall or tall thing on its object see-through while it hides somebody.</summary>
public sealed class Fading(AreaMapController map) : Component
{
    const float LooksEvery = 0.4f, StaysFaded = 1.2f, Faded = 0.38f, FadesPerSecond = 3, LeastHeight = 1.45f;

    /// <summary>Where most of a person shows.</summary>
    const float Chest = 0.6f;

    StillModel model = null!;
    MovingShape? glass;
    Routine? watching;
    float opacity = 1;

    /// <summary>It also fades for what the player has put behind it, as walls do.</summary>
    public bool ShowsThings { get; init; }

    /// <summary>It also fades for rooms behind it, as roofs do: while something is carried, or the pointer rests on one of them.</summary>
    public bool ShowsRooms { get; init; }

    /// <summary>Where the pointer was at the last look.</summary>
    Vector2 pointer;

    /// <summary>Off for what people pass all the time: it would look broken.</summary>
    public bool ShowsPeople { get; init; } = true;

    /// <summary>It fades only while the pointer rests on it: people who pass behind a tree are out of sight for a moment, as anywhere.</summary>
    public bool WaitsForPointer { get; init; }

    /// <summary>Lets something fade that is high enough to hide people.</summary>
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
        // Not all of them at once.
        yield return Routines.Seconds(Engine.Current.LooksChance.Share() * LooksEvery);
        while (true)
        {
            var wanted = HidesSomething() ? Faded : 1;
            var rests = wanted == 1 ? LooksEvery : StaysFaded;
            while (opacity != wanted)
            {
                var step = Engine.Current.Clock.RealDelta * FadesPerSecond;
                Show(Math.Clamp(wanted, opacity - step, opacity + step));
                yield return Routines.NextFrame;
            }
            yield return Routines.Seconds(rests);
        }
    }

    /// <summary>The whole thing is part of the still picture; its shadow stays there when it fades.</summary>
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
        // What lies as far behind a roof as it is high.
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
