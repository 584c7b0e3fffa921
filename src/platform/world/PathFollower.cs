using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>A model that can face in any direction.</summary>
public interface IFacing
{
    /// <summary>The direction in which the model should face, along x and z. Its length doesn't matter.</summary>
    Vector2 Facing { set; }
}

/// <summary>
/// Moves its object, such as a car, along a path and rounds the corners. Any <see cref="IFacing"/> models on the same object are turned
/// accordingly.
/// </summary>
public sealed class PathFollower : Component
{
    const int CornerSteps = 6;

    readonly List<Vector3> path = [];
    int nextPoint = 1;

    /// <param name="cornerDistance">The maximum distance before a corner at which the turn begins, in tiles; 0 for sharp corners.</param>
    public PathFollower(IReadOnlyList<Vector3> points, float speed, float cornerDistance = 0.8f)
    {
        if (points.Count < 2) throw new ArgumentException("A path needs at least two points.", nameof(points));
        Speed = speed;
        for (var i = 0; i < points.Count; i++)
        {
            if (i == 0 || i == points.Count - 1 || cornerDistance <= 0) path.Add(points[i]);
            else AddCorner(points[i - 1], points[i], points[i + 1], cornerDistance);
        }
    }

    /// <summary>The speed in tiles per second. At 0, the object waits.</summary>
    public float Speed { get; set; }

    /// <summary>Whether the object starts again from the beginning when it has reached the end of the path.</summary>
    public bool Repeats { get; init; }

    /// <summary>Whether the object travels backwards, like a car that backs out of a parking space.</summary>
    public bool IsBackwards { get; init; }

    /// <summary>Called once at the end of the path, unless the journey repeats. This callback may remove the object.</summary>
    public Action? Arrived { get; set; }

    public bool HasArrived => nextPoint >= path.Count;

    void AddCorner(Vector3 from, Vector3 corner, Vector3 to, float cornerDistance)
    {
        // If two corners are close to each other, the first turn ends halfway between them, and the second begins there.
        var (turnStart, turnEnd) = (GetPointTowards(corner, from, cornerDistance), GetPointTowards(corner, to, cornerDistance));
        for (var step = 0; step <= CornerSteps; step++)
        {
            var t = step / (float)CornerSteps;
            path.Add(Vector3.Lerp(Vector3.Lerp(turnStart, corner, t), Vector3.Lerp(corner, turnEnd, t), t));
        }
    }

    static Vector3 GetPointTowards(Vector3 from, Vector3 to, float cornerDistance) =>
        Vector3.Distance(from, to) is var length && length <= cornerDistance * 2 ? Vector3.Lerp(from, to, 0.5f)
        : Vector3.Lerp(from, to, cornerDistance / length);

    protected internal override void OnEnabled()
    {
        if (nextPoint == 1) Object.Position = path[0];
    }

    protected internal override void OnFrame()
    {
        if (HasArrived) return;
        var at = Object.Position;
        var remainingDistance = Speed * Engine.Current.Clock.Delta;
        while (remainingDistance > 0 && !HasArrived)
        {
            var distance = Vector3.Distance(at, path[nextPoint]);
            if (distance > remainingDistance)
            {
                at = Vector3.Lerp(at, path[nextPoint], remainingDistance / distance);
                break;
            }
            at = path[nextPoint++];
            remainingDistance = remainingDistance - distance;
            if (!HasArrived || !Repeats) continue;
            Object.Position = path[0];
            nextPoint = 1;
            foreach (var component in Object.Components) (component as MovingModel)?.SkipInterpolation();
            return;
        }
        TurnModels(new Vector2(at.X - Object.Position.X, at.Z - Object.Position.Z));
        Object.Position = at;
        if (HasArrived) Arrived?.Invoke();
    }

    void TurnModels(Vector2 direction)
    {
        if (direction.LengthSquared() < 1e-10f) return;
        if (IsBackwards) direction = -direction;
        foreach (var component in Object.Components) if (component is IFacing model) model.Facing = direction;
    }
}
