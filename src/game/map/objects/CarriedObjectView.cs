using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Shows an object that the player is carrying. It floats above its shadow, glides from tile to tile, shakes if it can't be put down, and lands
/// softly. This only changes what the object looks like, not its position on the map.
/// </summary>
sealed class CarriedObjectView : Component
{
    const float CarryHeight = 0.45f, ShakeSeconds = 0.4f;

    static readonly Vector3 ScreenRight = new(0.7071f, 0, -0.7071f);

    RotatableObject rotatable = null!;
    MovableCopy? movableCopy;
    SceneObject? source;
    MovingShapeModel? roomModel;
    StillModel? shadow;
    List<MovingModel> shiftedModels = [], previouslyShiftedModels = [];
    Vector3 position;
    float height, shakeTime;
    bool isLanding;
    readonly List<Particles> hiddenParticles = [];
    Vector2i? particlesHiddenAt;

    /// <summary>The first tile of <see cref="Footprint"/>.</summary>
    public Vector2i Tile => rotatable.position;

    public Rectangle Footprint => new(rotatable.position.x, rotatable.position.y, rotatable.actualData.tilesX, rotatable.actualData.tilesY);

    protected override void OnCreated()
    {
        rotatable = Get<RotatableObject>()!;
        position = Object.WorldPosition;
        rotatable.map.SetLifted(this, isLifted: true);
    }

    public static CarriedObjectView Lift(RotatableObject rotatable)
    {
        var view = rotatable.Object.Get<CarriedObjectView>() ?? rotatable.Object.Add(new CarriedObjectView());
        view.isLanding = false;
        view.Refresh();
        return view;
    }

    public void Shake() => shakeTime = ShakeSeconds;

    public void StartLanding() => isLanding = true;

    /// <summary>Called when the object has been lifted or moved, or looks different.</summary>
    public void Refresh()
    {
        if (rotatable.GetObj() != source || source is not null && !source.IsAlive())
        {
            movableCopy?.Remove();
            source = rotatable.GetObj();
            if (source is not null)
            {
                Routines.StopTagged(source);
                if (source.Get<OcclusionFading>() is { } fading) fading.Enabled = false;
            }
            movableCopy = source is null ? null : new MovableCopy(source, Object);
        }
        UpdateRoomModel();
        UpdateModelOffsets();
    }

    void UpdateRoomModel()
    {
        var shape = rotatable.actualData is { hasWalls: true, walls: { } walls } ? LiftedRoomModel.Of(walls, rotatable.position) : null;
        if (roomModel is null)
        {
            if (shape is null) return;
            var modelObject = new SceneObject("box", Object);
            roomModel = modelObject.Add<MovingShapeModel>();
            shadow = modelObject.Add(new StillModel { IsOnlyShadow = true });
        }
        roomModel.Shape = shape?.UnculledShape ?? Shape.Empty;
        roomModel.Tint = rotatable.IsDummy ? RotatableObject.InvalidPlaceTint : default;
        shadow!.Shape = rotatable.IsDummy ? null : shape;
    }

    protected override void OnFrame()
    {
        shakeTime = MathF.Max(0, shakeTime - Engine.Current.Clock.Delta);
        // An object that can't be placed shakes before it returns to its old position.
        if (!isLanding || shakeTime == 0) position = Vector3.Lerp(position, Object.WorldPosition, 0.45f);
        var hasReachedTile = Vector3.Distance(position, Object.WorldPosition) < 0.3f;
        height = isLanding && hasReachedTile ? MathF.Max(0, height - 0.09f) : float.Lerp(height, CarryHeight, 0.35f);
        if (isLanding && hasReachedTile && height == 0) Destroy(); else UpdateModelOffsets();
    }

    /// <summary>Hides the particles of other objects beneath this one, such as steam, because they would be drawn in front of it.</summary>
    void HideParticlesBelow()
    {
        if (particlesHiddenAt == Tile) return;
        RestoreParticles();
        particlesHiddenAt = Tile;
        foreach (var other in rotatable.map.AllObjects)
        {
            var otherFootprint = new Rectangle(other.position.x, other.position.y, other.actualData.tilesX, other.actualData.tilesY);
            if (other == rotatable || !Footprint.Contains(otherFootprint)) continue;
            foreach (var part in (SceneObject?[])[other.Object, other.GetObj()])
                if (part is not null) hiddenParticles.AddRange(part.GetAllInChildren<Particles>().Where(static particles => particles.Enabled));
        }
        foreach (var particles in hiddenParticles) particles.Enabled = false;
    }

    void RestoreParticles()
    {
        foreach (var particles in hiddenParticles)
            if (particles.IsAlive()) particles.Enabled = true;
        hiddenParticles.Clear();
        particlesHiddenAt = null;
    }

    void UpdateModelOffsets()
    {
        HideParticlesBelow();
        var shift = position - Object.WorldPosition + new Vector3(0, height, 0) + ScreenRight * (0.16f * MathF.Sin(shakeTime * 48) * shakeTime / ShakeSeconds);
        (shiftedModels, previouslyShiftedModels) = (previouslyShiftedModels, shiftedModels);
        shiftedModels.Clear();
        ShiftModels(Object);
        if (source is not null) ShiftModels(source);
        foreach (var occupant in rotatable.Occupants) ShiftModels(occupant);
        if (roomModel is not null && !rotatable.IsDummy)
            foreach (var door in rotatable.map.GetDoorsOf(Footprint)) ShiftModels(door.Object);
        foreach (var model in previouslyShiftedModels)
            if (!shiftedModels.Contains(model))
            {
                model.VisualOffset = default;
                model.GhostOpacity = 0;
            }

        void ShiftModels(SceneObject part)
        {
            foreach (var model in part.GetAllInChildren<MovingModel>())
            {
                model.VisualOffset = shift;
                model.GhostOpacity = rotatable.IsDummy ? 1 : 0;
                shiftedModels.Add(model);
            }
        }
    }

    protected override void OnDisabled()
    {
        RestoreParticles();
        movableCopy?.Remove();
        if (source.IsAlive() && source.Get<OcclusionFading>() is { } fading) fading.Enabled = true;
        roomModel?.Object.Destroy();
        movableCopy = null;
        source = null;
        roomModel = null;
        shadow = null;
        rotatable.map.SetLifted(this, isLifted: false);
        foreach (var model in shiftedModels)
        {
            model.VisualOffset = default;
            model.GhostOpacity = 0;
        }
        shiftedModels.Clear();
    }

    /// <summary>Leaves a copy of an object that couldn't be placed. The copy shakes and fades away.</summary>
    public void LeaveFadingCopy()
    {
        var ghosts = new SceneObject("refused", Object.Parent);
        foreach (var model in shiftedModels.OfType<MovingShapeModel>())
            new SceneObject("copy", ghosts) { Position = model.Object.WorldPosition + model.VisualOffset, Rotation = model.Object.Rotation }
                .Add(new MovingShapeModel(model.Shape) { Tint = model.Tint, GhostOpacity = 1 });
        Routines.Run(Fade());

        IEnumerator<float> Fade()
        {
            for (var secondsLeft = ShakeSeconds; secondsLeft > 0 && ghosts.IsAlive(); secondsLeft -= Engine.Current.Clock.Delta)
            {
                foreach (var model in ghosts.GetAllInChildren<MovingShapeModel>())
                {
                    model.VisualOffset = ScreenRight * (0.16f * MathF.Sin(secondsLeft * 48));
                    model.GhostOpacity = MathF.Max(0.01f, secondsLeft / ShakeSeconds);
                }
                yield return Routines.NextFrame;
            }
            ghosts.Destroy();
        }
    }
}
