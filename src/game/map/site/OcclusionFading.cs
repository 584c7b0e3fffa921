using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Makes a roof, a wall or a tall object see-through while it hides something that the player should see.</summary>
public sealed class OcclusionFading(AreaMapController map) : Component
{
    const float CheckInterval = 0.4f, FadedSeconds = 1.2f, FadedOpacity = 0.38f, FadeSpeed = 3, MinHeight = 1.45f;

    /// <summary>The height of a person's chest. If the chest is visible, so is most of the person.</summary>
    const float ChestHeight = 0.6f;

    StillModel model = null!;
    MovingShapeModel? transparentCopy;
    Routine? checkRoutine;
    float opacity = 1;

    /// <summary>Whether the object also fades if it hides decorations. This is on for tall walls.</summary>
    public bool FadesForDecorations { get; init; }

    /// <summary>
    /// Whether the object also fades if it hides a room while the player is dragging an object or pointing at the room. This is on for roofs that
    /// are separate models.
    /// </summary>
    public bool FadesForRooms { get; init; }

    Vector2 lastPointer;

    /// <summary>
    /// Whether the object fades if it hides people. This is off where people pass all the time, because constant fading would look like a bug.
    /// </summary>
    public bool FadesForPeople { get; init; } = true;

    /// <summary>
    /// Whether the object fades only while the player is pointing at it. This is on for tall decorations, which hide passing people only for a
    /// moment.
    /// </summary>
    public bool FadesOnlyUnderPointer { get; init; }

    /// <summary>Adds fading to an object if it is tall enough to hide people.</summary>
    public static void AddTo(SceneObject target, AreaMapController map)
    {
        if (target.Get<OcclusionFading>() is null && target.Get<StillModel>()?.Shape is { UnculledShape.Bounds.Max.Y: > MinHeight })
            target.Add(new OcclusionFading(map) { FadesOnlyUnderPointer = true });
    }

    protected override void OnEnabled()
    {
        model = Get<StillModel>()!;
        checkRoutine = StartRoutine(CheckRegularly());
    }

    protected override void OnDisabled()
    {
        checkRoutine?.Stop();
        SetOpacity(1);
    }

    IEnumerator<float> CheckRegularly()
    {
        // The checks are spread out, so that they don't all happen in the same frame.
        yield return Routines.Seconds(Engine.Current.VisualRandom.NextFloat() * CheckInterval);
        while (true)
        {
            var targetOpacity = HidesSomething() ? FadedOpacity : 1;
            var pauseSeconds = targetOpacity == 1 ? CheckInterval : FadedSeconds;
            while (opacity != targetOpacity)
            {
                var step = Engine.Current.Clock.RealDelta * FadeSpeed;
                SetOpacity(Math.Clamp(targetOpacity, opacity - step, opacity + step));
                yield return Routines.NextFrame;
            }
            yield return Routines.Seconds(pauseSeconds);
        }
    }

    /// <summary>
    /// Sets the opacity. A see-through object is drawn separately, and only its shadow remains in the cached image of the static scenery.
    /// </summary>
    void SetOpacity(float value)
    {
        if (value == opacity) return;
        if (opacity == 1 && model.Shape is { } shape)
        {
            transparentCopy?.Object.Destroy();
            transparentCopy = new SceneObject("glass", Object) { Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, model.QuarterTurns * MathF.PI / 2) }
                .Add(new MovingShapeModel(shape.UnculledShape.WithHueShift(model.HueShift)) { IsGhostOccluded = true });
        }
        opacity = value;
        model.IsOnlyShadow = value < 1;
        if (transparentCopy is null) return;
        transparentCopy.GhostOpacity = value;
        if (value < 1) return;
        transparentCopy.Object.Destroy();
        transparentCopy = null;
    }

    bool HidesSomething()
    {
        if (model.Shape is not { } shape) return false;
        var camera = Engine.Current.World.Camera;
        var bounds = shape.GetRotated(model.QuarterTurns).Bounds.Moved(Object.WorldPosition);
        var toViewer = -camera.ViewDirection;
        if (!camera.View.Intersects(bounds.Centre, bounds.Size.Length() / 2)) return opacity < 1;
        if (FadesOnlyUnderPointer && !IsPointerRestingOn(bounds)) return false;
        foreach (var person in BasePatientAI.patients)
            if (FadesForPeople && Hides(person.Object.WorldPosition, ChestHeight)) return true;
        if (FadesForDecorations)
            foreach (var decoration in map.allDecorationsOnMap)
                if (decoration.GetObj()?.Get<StillModel>()?.Shape is { } decorationShape
                    && Hides(decorationShape.UnculledShape.Bounds.Centre + decoration.Object.WorldPosition, height: 0)) return true;
        if (!FadesForRooms || map.DraggedObject is null && !(IsPointerRestingOn(bounds) && IsRoomUnderPointer())) return false;
        // The part of the ground that the roof hides depends on the roof's height.
        var from = new Vector2(bounds.Min.X, bounds.Min.Z) + new Vector2(bounds.Max.Y * 0.4f);
        var to = new Vector2(bounds.Max.X, bounds.Max.Z) + new Vector2(bounds.Max.Y * 0.7f);
        for (var x = (int)MathF.Ceiling(from.X); x <= to.X; x++)
            for (var y = (int)MathF.Ceiling(from.Y); y <= to.Y; y++)
                if (map.GetFloor(x, y) is { IsRoom: true }) return true;
        return false;

        bool Hides(Vector3 point, float height) =>
            Collider.GetBoxHitDistance(new Ray(point + new Vector3(0, height, 0), toViewer), bounds.Min, bounds.Max) < float.PositiveInfinity;
    }

    bool IsPointerRestingOn(Bounds bounds)
    {
        var engine = Engine.Current;
        var previousPointer = lastPointer;
        lastPointer = engine.Input.PointerPosition;
        return lastPointer == previousPointer
            && Collider.GetBoxHitDistance(engine.World.Camera.PixelToRay(lastPointer), bounds.Min, bounds.Max) < float.PositiveInfinity
            && !engine.Ui.IsOverInterface(lastPointer);
    }

    bool IsRoomUnderPointer()
    {
        var ground = Engine.Current.World.ScreenToGround(lastPointer);
        return map.GetFloor((int)MathF.Round(ground.X), (int)MathF.Round(ground.Z)) is { IsRoom: true };
    }
}
