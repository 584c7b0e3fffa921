using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>
/// A person on the map: put on its scene object, dress it with <see cref="Look"/> and play animations by name. Only the
/// object's position and scale count; which way the person looks is <see cref="Facing"/>. Sitting and lying people find the
/// height of seat and mattress by themselves, so their object stays on the floor.
/// </summary>
public sealed class Person : MovingModel
{
    const float TurnsPerSecond = 11;

    Animations.Motion motion = Animations.Find("STAND_IDLE")!;
    readonly float phase = Engine.Current.LooksChance.Between(0f, 20f);
    double started;
    float angle, wanted, lastDrawn = -1;

    public PersonLook Look { get; set; } = Wardrobe.Of(PersonGroup.Patient, 0, 0, 0, 0, 0);

    /// <summary>The name of the state that plays, as it was given.</summary>
    public string Animation { get; private set; } = "STAND_IDLE";

    /// <summary>Of the motion; it goes on from where it is.</summary>
    public float Speed
    {
        get;
        set
        {
            if (value == field || value <= 0) return;
            var now = Engine.Current.Clock.Time;
            (started, field) = (now - (now - started) * field / value, value);
        }
    } = 1;

    public override float Reach => 1.1f;

    /// <summary>The direction in which the person looks, in tiles along x and z.</summary>
    public Vector2 Facing
    {
        get;
        set
        {
            if (value == default) return;
            field = value;
            wanted = MathF.Atan2(-value.X, -value.Y);
        }
    } = -Vector2.UnitY;

    /// <summary>As the animators' "tile_X" and "tile_Y" have it: right and left, back (1) and front (−1) on the screen.</summary>
    public void FaceScreen(float tileX, float tileY) =>
        Facing = tileX > 0 ? tileY > 0 ? Vector2.UnitX : -Vector2.UnitY : tileY > 0 ? Vector2.UnitY : -Vector2.UnitX;

    /// <summary>Plays a state by name; one that plays already goes on, unless it is to begin anew.</summary>
    /// <returns>False when people have no such state; then the old one goes on.</returns>
    public bool Play(string state, bool fromStart = false)
    {
        if (!fromStart && state == Animation) return true;
        if (Animations.Find(state) is not { } found) return false;
        (motion, Animation) = (found, state);
        started = fromStart ? Engine.Current.Clock.Time : -phase;
        return true;
    }

    public override void Draw(IMovingBatch batch, float blend)
    {
        var clock = Engine.Current.Clock;
        var time = clock.Time - (1 - blend) * clock.Delta;
        Turn(time);
        var pose = motion(MathF.Max(0, (float)(time - started)) * Speed);
        var place = PlaceAt(blend);
        var size = new Vector3(place.M11, place.M12, place.M13).Length() * Look.Scale;
        var at = place.Translation;
        PersonDrawing.Draw(batch, Look, pose, at, angle, size);
        if (pose.Posture == Posture.Upright) batch.BlobShadow(at, 0.30f * size);
    }

    void Turn(float time)
    {
        var passed = time - lastDrawn;
        var rest = MathF.IEEERemainder(wanted - angle, MathF.Tau);
        // Who wasn't seen for a moment needn't be seen turning.
        angle = lastDrawn < 0 || passed is < 0 or > 0.5f ? wanted : angle + rest * MathF.Min(1, passed * TurnsPerSecond);
        lastDrawn = time;
    }
}
