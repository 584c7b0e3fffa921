using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// Lets the player click on an object in the world. A press goes to the front-most collider under the pointer, and from there to all
/// <see cref="IPointerTarget"/>s on its object. Colliders don't stop objects from moving through each other.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Returns infinity if the ray misses the collider.</summary>
    public abstract float GetHitDistance(in Ray ray);

    public abstract Vector3 TapPoint { get; }

    protected internal override void OnEnabled() => Engine.Current.World.Add(this);
    protected internal override void OnDisabled() => Engine.Current.World.Remove(this);

    /// <summary>Returns infinity if the ray misses the box. The sides of the box are parallel to the axes.</summary>
    public static float GetBoxHitDistance(in Ray ray, Vector3 min, Vector3 max)
    {
        var (entryDistance, exitDistance) = (float.NegativeInfinity, float.PositiveInfinity);
        for (var axis = 0; axis < 3; axis++)
        {
            var from = ray.Origin[axis];
            var direction = ray.Direction[axis];
            if (MathF.Abs(direction) < 1e-7f)
            {
                if (from < min[axis] || from > max[axis]) return float.PositiveInfinity;
                continue;
            }
            var a = (min[axis] - from) / direction;
            var b = (max[axis] - from) / direction;
            entryDistance = MathF.Max(entryDistance, MathF.Min(a, b));
            exitDistance = MathF.Min(exitDistance, MathF.Max(a, b));
        }
        return entryDistance <= exitDistance && exitDistance >= 0 ? MathF.Max(entryDistance, 0) : float.PositiveInfinity;
    }
}

/// <summary>A box that moves and turns with its object.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Centre { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    public override Vector3 TapPoint => Vector3.Transform(Centre, Object.WorldTransform);

    public override float GetHitDistance(in Ray ray)
    {
        if (!Matrix4x4.Invert(Object.WorldTransform, out var worldToLocal)) return float.PositiveInfinity;
        // The direction isn't normalised, so that distances are still measured in world units.
        var local = new Ray(Vector3.Transform(ray.Origin, worldToLocal), Vector3.TransformNormal(ray.Direction, worldToLocal));
        return GetBoxHitDistance(local, Centre - Size / 2, Centre + Size / 2);
    }
}

/// <summary>An upright cylinder with rounded ends, used for animals.</summary>
public sealed class CapsuleCollider : Collider
{
    public Vector3 Centre { get; set; } = new(0, 0.5f, 0);
    public float Radius { get; set; } = 0.5f;

    /// <summary>The distance from the lowest to the highest point. If it is less than twice the radius, the collider is a sphere.</summary>
    public float Height { get; set; } = 1;

    public override Vector3 TapPoint => Object.WorldTransform.Translation + Centre;

    public override float GetHitDistance(in Ray ray)
    {
        var from = ray.Origin - Object.WorldTransform.Translation - Centre;
        var halfCylinderHeight = MathF.Max(0, Height / 2 - Radius);
        var nearest = MathF.Min(GetSphereHitDistance(from - new Vector3(0, halfCylinderHeight, 0), ray.Direction),
            GetSphereHitDistance(from + new Vector3(0, halfCylinderHeight, 0), ray.Direction));
        // Seen from above, the side of the capsule is a circle, so two dimensions are enough to find where the ray hits it.
        var flatFrom = new Vector2(from.X, from.Z);
        var flatDirection = new Vector2(ray.Direction.X, ray.Direction.Z);
        var a = flatDirection.LengthSquared();
        var b = Vector2.Dot(flatFrom, flatDirection);
        var c = flatFrom.LengthSquared() - Radius * Radius;
        if (a < 1e-9f || b * b < a * c) return nearest;
        var distance = (-b - MathF.Sqrt(b * b - a * c)) / a;
        return distance >= 0 && MathF.Abs(from.Y + ray.Direction.Y * distance) <= halfCylinderHeight ? MathF.Min(nearest, distance) : nearest;
    }

    float GetSphereHitDistance(Vector3 from, Vector3 direction)
    {
        var b = Vector3.Dot(from, direction);
        var c = from.LengthSquared() - Radius * Radius;
        var distance = b * b < c ? -1 : -b - MathF.Sqrt(b * b - c);
        return distance >= 0 ? distance : float.PositiveInfinity;
    }
}

/// <summary>A collider in the exact shape of the object's static model. Use it for objects with holes or irregular outlines.</summary>
public sealed class ModelCollider : Collider
{
    public override Vector3 TapPoint =>
        Get<StillModel>()?.Instance is { } instance ? instance.Position + instance.Shape.GetRotated(instance.QuarterTurns).Bounds.Centre
        : Object.WorldPosition;

    public override float GetHitDistance(in Ray ray)
    {
        if (Get<StillModel>()?.Instance is not { } instance) return float.PositiveInfinity;
        var shape = instance.Shape.GetRotated(instance.QuarterTurns);
        var nearest = float.PositiveInfinity;
        var local = ray with { Origin = ray.Origin - instance.Position };
        if (GetBoxHitDistance(local, shape.Bounds.Min, shape.Bounds.Max) == float.PositiveInfinity) return nearest;
        for (var i = 0; i < shape.VisibleIndices.Length; i += 3)
            nearest = MathF.Min(nearest, GetTriangleHitDistance(local, shape.Vertices[shape.VisibleIndices[i]].Position,
                shape.Vertices[shape.VisibleIndices[i + 1]].Position, shape.Vertices[shape.VisibleIndices[i + 2]].Position));
        return nearest;
    }

    static float GetTriangleHitDistance(in Ray ray, Vector3 a, Vector3 b, Vector3 c)
    {
        var ab = b - a;
        var ac = c - a;
        var across = Vector3.Cross(ray.Direction, ac);
        var determinant = Vector3.Dot(ab, across);
        if (MathF.Abs(determinant) < 1e-9f) return float.PositiveInfinity;
        var toOrigin = ray.Origin - a;
        var u = Vector3.Dot(toOrigin, across) / determinant;
        var upright = Vector3.Cross(toOrigin, ab);
        var v = Vector3.Dot(ray.Direction, upright) / determinant;
        var distance = Vector3.Dot(ac, upright) / determinant;
        return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 ? distance : float.PositiveInfinity;
    }
}
