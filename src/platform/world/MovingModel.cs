using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Platform.World;

/// <summary>Takes the shapes of one drawn frame.</summary>
public interface IMovingBatch
{
    /// <summary>The shape is read only after all models have drawn: whoever bends its vertices does so once a frame, in <see cref="MovingModel.Draw"/>.</summary>
    /// <param name="first">Colour for parts marked 0.</param>
    /// <param name="second">Colour for parts marked 128.</param>
    /// <param name="tint">Painted over everything, as strongly as its alpha says.</param>
    void Add(Shape shape, in Matrix4x4 place, Colour first = default, Colour second = default, Colour tint = default);

    /// <summary>The soft round shadow under people and small things that move.</summary>
    void BlobShadow(Vector3 at, float radius);
}

/// <summary>
/// Something that is put together anew for each drawn frame: people, cars, doors, machine parts at work. Game steps are
/// 30 a second and the display draws more often, so a model draws itself between its last place and its present one.
/// </summary>
public abstract class MovingModel : Component
{
    Matrix4x4 before;
    bool isKnown;

    /// <summary>How far the model reaches from its object's position; what is out of view isn't asked to draw.</summary>
    public virtual float Reach => 1;

    /// <summary>How much of it shows, drawn before everything else as an object in the player's hand; 0 for ordinary models.</summary>
    public float Ghost { get; set; }

    /// <summary>A ghost that is hidden by what stands before it, as glass would be.</summary>
    public bool GhostStays { get; set; }

    /// <summary>Drawn so far from its object's place, as what the player lifts.</summary>
    public Vector3 Shift { get; set; }

    /// <param name="blend">0 at the last step's place, 1 at the present one.</param>
    public abstract void Draw(IMovingBatch batch, float blend);

    /// <summary>Puts the model to its new place without a glide from the old one.</summary>
    public void Jump() => isKnown = false;

    internal void Remember()
    {
        before = Shown;
        isKnown = true;
    }

    Matrix4x4 Shown
    {
        get
        {
            var place = Object.World;
            place.Translation += Shift;
            return place;
        }
    }

    /// <summary>Where the object is at this moment between two steps.</summary>
    protected Matrix4x4 PlaceAt(float blend)
    {
        var now = Shown;
        if (!isKnown || before == now) return now;
        // Halfway between two opposite directions lies none: whoever turns on the spot turns at once.
        var turnsFar = Vector3.Dot(Ahead(before), Ahead(now)) < 0.5f * Ahead(now).LengthSquared();
        var place = turnsFar ? now : Matrix4x4.Lerp(before, now, blend);
        place.Translation = Vector3.Lerp(before.Translation, now.Translation, blend);
        return place;
    }

    static Vector3 Ahead(in Matrix4x4 place) => new(place.M31, place.M32, place.M33);

    protected internal override void OnEnabled()
    {
        isKnown = false;
        Engine.Current.World.Add(this);
    }

    protected internal override void OnDisabled() => Engine.Current.World.Remove(this);
}

/// <summary>One shape that moves with its object.</summary>
public sealed class MovingShape : MovingModel
{
    float reach;

    public MovingShape() { }
    public MovingShape(Shape shape) => Shape = shape;

    public Shape Shape
    {
        get;
        set
        {
            field = value;
            reach = MathF.Max(value.Bounds.Min.Length(), value.Bounds.Max.Length());
        }
    } = Shape.Empty;

    public Colour First { get; set; }
    public Colour Second { get; set; }
    public Colour Tint { get; set; }
    public float BlobShadow { get; set; }

    public override float Reach => reach;

    public override void Draw(IMovingBatch batch, float blend)
    {
        var place = PlaceAt(blend);
        batch.Add(Shape, place, First, Second, Tint);
        if (BlobShadow > 0) batch.BlobShadow(place.Translation, BlobShadow);
    }
}
