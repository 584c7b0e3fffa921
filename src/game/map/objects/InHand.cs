using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Shows an object that the player is carrying. It floats above its shadow, glides from tile to tile, shakes if it is refused, and lands softly.
/// This only changes what the object looks like, not its position on the map.
/// </summary>
sealed class InHand : Component
{
    const float Height = 0.45f, ShakeSeconds = 0.4f;

    /// <summary>The direction that points to the right on the screen.</summary>
    static readonly Vector3 Sideways = new(0.7071f, 0, -0.7071f);

    RotatableObject thing = null!;
    StandIn? copy;
    SceneObject? copied;
    MovingShape? box;
    StillModel? shadow;
    List<MovingModel> moved = [], movedBefore = [];
    Vector3 place;
    float height, shakes;
    bool isLanding;
    readonly List<Particles> covered = [];
    Vector2i? coveredAt;

    /// <summary>The tile on which the object would stand.</summary>
    public Vector2i Place => thing.position;

    public Rectangle Footprint => new(thing.position.x, thing.position.y, thing.actualData.tilesX, thing.actualData.tilesY);

    protected override void OnCreated()
    {
        (thing, place) = (Get<RotatableObject>()!, Object.WorldPosition);
        thing.map.ShowLifted(this, true);
    }

    public static InHand Lift(RotatableObject thing)
    {
        var hand = thing.Object.Get<InHand>() ?? thing.Object.Add(new InHand());
        hand.isLanding = false;
        hand.Refresh();
        return hand;
    }

    public void Shake() => shakes = ShakeSeconds;

    public void Land() => isLanding = true;

    /// <summary>Called when the object looks different or has moved.</summary>
    public void Refresh()
    {
        if (thing.GetObj() != copied || copied is not null && !copied.IsAlive())
        {
            copy?.End();
            copied = thing.GetObj();
            if (copied is not null)
            {
                Routines.StopTagged(copied);
                if (copied.Get<Fading>() is { } fading) fading.Enabled = false;
            }
            copy = copied is null ? null : new StandIn(copied, Object);
        }
        ShowBox();
        Move();
    }

    /// <summary>Shows the floor and the walls of a room while it is being carried.</summary>
    void ShowBox()
    {
        var shape = thing.actualData is { hasWalls: true, walls: { } walls } ? RoomBox.Of(walls, thing.position) : null;
        if (box is null)
        {
            if (shape is null) return;
            var made = new SceneObject("box", Object);
            (box, shadow) = (made.Add<MovingShape>(), made.Add(new StillModel { IsOnlyShadow = true }));
        }
        (box.Shape, box.Tint) = (shape?.Whole ?? Shape.Empty, thing.IsDummy ? RotatableObject.CantStand : default);
        shadow!.Shape = thing.IsDummy ? null : shape;
    }

    protected override void OnFrame()
    {
        shakes = MathF.Max(0, shakes - Engine.Current.Clock.Delta);
        // An object that can't be placed shakes before it returns to its old position.
        if (!isLanding || shakes == 0) place = Vector3.Lerp(place, Object.WorldPosition, 0.45f);
        var isHome = Vector3.Distance(place, Object.WorldPosition) < 0.3f;
        height = isLanding && isHome ? MathF.Max(0, height - 0.09f) : float.Lerp(height, Height, 0.35f);
        if (isLanding && isHome && height == 0) Destroy(); else Move();
    }

    /// <summary>Hides the particles of other objects beneath this one, such as steam, because they would be drawn in front of it.</summary>
    void Cover()
    {
        if (coveredAt == Place) return;
        Uncover();
        coveredAt = Place;
        foreach (var other in thing.map.Placed)
        {
            var ground = new Rectangle(other.position.x, other.position.y, other.actualData.tilesX, other.actualData.tilesY);
            if (other == thing || !Footprint.Contains(ground)) continue;
            foreach (var part in (SceneObject?[])[other.Object, other.GetObj()])
                if (part is not null) covered.AddRange(part.AllInChildren<Particles>().Where(static steam => steam.Enabled));
        }
        foreach (var steam in covered) steam.Enabled = false;
    }

    void Uncover()
    {
        foreach (var steam in covered)
            if (steam.IsAlive()) steam.Enabled = true;
        covered.Clear();
        coveredAt = null;
    }

    void Move()
    {
        Cover();
        var shift = place - Object.WorldPosition + new Vector3(0, height, 0) + Sideways * (0.16f * MathF.Sin(shakes * 48) * shakes / ShakeSeconds);
        (moved, movedBefore) = (movedBefore, moved);
        moved.Clear();
        Take(Object);
        if (copied is not null) Take(copied);
        foreach (var rider in thing.Riders) Take(rider);
        if (box is not null && !thing.IsDummy)
            foreach (var door in thing.map.DoorsOf(Footprint)) Take(door.Object);
        foreach (var model in movedBefore)
            if (!moved.Contains(model)) (model.Shift, model.Ghost) = (default, 0);

        void Take(SceneObject part)
        {
            foreach (var model in part.AllInChildren<MovingModel>())
            {
                (model.Shift, model.Ghost) = (shift, thing.IsDummy ? 1 : 0);
                moved.Add(model);
            }
        }
    }

    protected override void OnDisabled()
    {
        Uncover();
        copy?.End();
        if (copied.IsAlive() && copied.Get<Fading>() is { } fading) fading.Enabled = true;
        box?.Object.Destroy();
        (copy, copied, box, shadow) = (null, null, null, null);
        thing.map.ShowLifted(this, false);
        foreach (var model in moved) (model.Shift, model.Ghost) = (default, 0);
        moved.Clear();
    }

    /// <summary>Leaves behind a copy of an object that couldn't be placed. The copy shakes and fades away.</summary>
    public void Vanish()
    {
        var ghosts = new SceneObject("refused", Object.Parent);
        foreach (var model in moved.OfType<MovingShape>())
            new SceneObject("copy", ghosts) { Position = model.Object.WorldPosition + model.Shift, Rotation = model.Object.Rotation }
                .Add(new MovingShape(model.Shape) { Tint = model.Tint, Ghost = 1 });
        Routines.Run(Fade());

        IEnumerator<float> Fade()
        {
            for (var left = ShakeSeconds; left > 0 && ghosts.IsAlive(); left -= Engine.Current.Clock.Delta)
            {
                foreach (var model in ghosts.AllInChildren<MovingShape>())
                    (model.Shift, model.Ghost) = (Sideways * (0.16f * MathF.Sin(left * 48)), MathF.Max(0.01f, left / ShakeSeconds));
                yield return Routines.NextFrame;
            }
            ghosts.Destroy();
        }
    }
}
