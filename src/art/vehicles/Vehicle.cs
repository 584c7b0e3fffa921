using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;

namespace Wendmoor.Art;

public enum VehicleKind { Mini, Sedan, Courier, Ambulance, VipHelicopter, CargoHelicopter }

/// <summary>What drives or flies: faces the way it moves, rolls its wheels with the road, turns its rotor while it flies.</summary>
public sealed class Vehicle(VehicleKind kind) : MovingModel, IFacing
{
    readonly VehicleBodies.Body body = VehicleBodies.Of(kind);
    Vector3 last;
    float rolled, angle, wanted, spun, lastDrawn = -1;

    public VehicleKind Kind => kind;

    /// <summary>Of the coachwork; the ambulance and the helicopters have their own.</summary>
    public Colour Paint { get; set; } = Palette.Coral;

    public override float Reach => 3;

    /// <summary>How fast the rotor turns, from 0, at rest, to 1.</summary>
    public float Rotor { get; set; } = 1;

    /// <summary>The direction of the front, in tiles along x and z.</summary>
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

    public override void Draw(IMovingBatch batch, float blend)
    {
        var clock = Engine.Current.Clock;
        var time = clock.Time - (1 - blend) * clock.Delta;
        var place = PlaceAt(blend);
        var at = place.Translation;
        var passed = lastDrawn < 0 ? 1 : Math.Clamp(time - lastDrawn, 0, 1);
        angle = lastDrawn < 0 ? wanted : angle + MathF.IEEERemainder(wanted - angle, MathF.Tau) * MathF.Min(1, passed * 5);
        if (lastDrawn >= 0) rolled += MathF.Min(1, new Vector2(at.X - last.X, at.Z - last.Z).Length());
        spun += passed * 26 * Rotor;
        (last, lastDrawn) = (at, time);

        var size = new Vector3(place.M11, place.M12, place.M13).Length();
        var turned = CreateScale(size) * CreateRotationY(angle) * CreateTranslation(at);
        batch.Add(body.Shape, turned, Paint);
        foreach (var (wheel, radius) in body.Wheels)
            batch.Add(VehicleBodies.Wheel, CreateScale(radius) * CreateRotationX(-rolled / radius) * CreateTranslation(wheel) * turned);
        if (body.Rotor is not { } rotor) return;
        batch.Add(VehicleBodies.Blades, CreateRotationY(spun) * CreateTranslation(rotor) * turned);
        batch.Add(VehicleBodies.TailBlades, CreateRotationX(spun * 1.3f) * CreateTranslation(0.17f, 1.30f, 2.05f) * turned);
        batch.BlobShadow(at with { Y = 0 }, Math.Clamp(1.5f - at.Y * 0.08f, 0.5f, 1.5f));
    }
}
