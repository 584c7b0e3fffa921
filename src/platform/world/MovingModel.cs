using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Platform.World;

/// <summary>Collects the shapes that moving models draw.</summary>
public interface IMovingBatch
{
    /// <summary>Adds a shape. Its vertices may be read later, so a model must not change them again in the same frame.</summary>
    /// <param name="first">Multiplied by the colours of the shape that have an alpha of 0.</param>
    /// <param name="second">Multiplied by the colours of the shape that have an alpha of 128.</param>
    /// <param name="tint">A colour that is mixed into all others, with the strength given by its alpha.</param>
    void Add(Shape shape, in Matrix4x4 transform, Colour first = default, Colour second = default, Colour tint = default);

    /// <summary>Adds a soft round shadow on the ground, for example under a person.</summary>
    void AddBlobShadow(Vector3 at, float radius);
}

/// <summary>
/// Something that is redrawn in each frame, such as a person, a car, a door or a working part of a machine. Frames can be drawn more often than
/// the game runs steps, so each frame shows the model between its positions in the last two steps.
/// </summary>
public abstract class MovingModel : Component
{
    Matrix4x4 lastTransform;
    bool hasLastTransform;

    /// <summary>How far the model extends from its object's position. Models outside the view aren't drawn.</summary>
    public virtual float Radius => 1;

    /// <summary>The opacity of a translucent model, such as a wall that hides a patient; 0 for ordinary models.</summary>
    public float GhostOpacity { get; set; }

    /// <summary>Whether objects in front of a translucent model hide it. Otherwise, the model is drawn in front of nearby objects.</summary>
    public bool IsGhostOccluded { get; set; }

    /// <summary>The offset of the drawn model from its object's position, for example while the player is lifting the object.</summary>
    public Vector3 VisualOffset { get; set; }

    /// <param name="stepFraction">0 for the position in the previous step, 1 for the current one.</param>
    public abstract void Draw(IMovingBatch batch, float stepFraction);

    /// <summary>Makes the model appear at its new position at once. Otherwise, it would seem to glide there.</summary>
    public void SkipInterpolation() => hasLastTransform = false;

    internal void StoreTransform()
    {
        lastTransform = CurrentTransform;
        hasLastTransform = true;
    }

    Matrix4x4 CurrentTransform
    {
        get
        {
            var transform = Object.WorldTransform;
            transform.Translation += VisualOffset;
            return transform;
        }
    }

    /// <summary>Returns the position and rotation at which the model appears between the last two steps.</summary>
    protected Matrix4x4 GetTransform(float stepFraction)
    {
        var current = CurrentTransform;
        if (!hasLastTransform || lastTransform == current) return current;
        // Large turns happen at once, because the model would visibly shrink if they were interpolated.
        var isLargeTurn = Vector3.Dot(GetForward(lastTransform), GetForward(current)) < 0.5f * GetForward(current).LengthSquared();
        var transform = isLargeTurn ? current : Matrix4x4.Lerp(lastTransform, current, stepFraction);
        transform.Translation = Vector3.Lerp(lastTransform.Translation, current.Translation, stepFraction);
        return transform;
    }

    static Vector3 GetForward(in Matrix4x4 transform) => new(transform.M31, transform.M32, transform.M33);

    protected internal override void OnEnabled()
    {
        hasLastTransform = false;
        Engine.Current.World.Add(this);
    }

    protected internal override void OnDisabled() => Engine.Current.World.Remove(this);
}

public sealed class MovingShapeModel : MovingModel
{
    float radius;

    public MovingShapeModel() { }
    public MovingShapeModel(Shape shape) => Shape = shape;

    public Shape Shape
    {
        get;
        set
        {
            field = value;
            radius = MathF.Max(value.Bounds.Min.Length(), value.Bounds.Max.Length());
        }
    } = Shape.Empty;

    public Colour FirstColour { get; set; }
    public Colour SecondColour { get; set; }
    public Colour Tint { get; set; }
    public float BlobShadowRadius { get; set; }

    public override float Radius => radius;

    public override void Draw(IMovingBatch batch, float stepFraction)
    {
        var transform = GetTransform(stepFraction);
        batch.Add(Shape, transform, FirstColour, SecondColour, Tint);
        if (BlobShadowRadius > 0) batch.AddBlobShadow(transform.Translation, BlobShadowRadius);
    }
}
