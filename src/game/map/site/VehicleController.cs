using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Drives a vehicle. It speeds up, slows down before its stop, and brakes for people, deer and other vehicles in its way. If they don't move
/// within a few seconds, the vehicle drives on.
/// </summary>
sealed class VehicleController : Component
{
    const float Acceleration = 2.6f, Deceleration = 5, LookAheadDistance = 3.4f, FrontOffset = 0.7f, HalfWidth = 0.8f, TurningHalfWidth = 1.9f,
        MaxWaitSeconds = 5;

    PathFollower? pathFollower;
    Vector3 endPosition;
    float cruisingSpeed, speed, stoppedSeconds;
    bool stopsAtEnd;

    /// <summary>Converts a route, which consists of pairs of tile coordinates, to points in the world.</summary>
    public static Vector3[] ToPoints(float[][] route) => [.. route.Select(static point => new Vector3(point[0], 0, point[1]))];

    /// <param name="usualSpeed">In tiles per second.</param>
    /// <param name="isMoving">Whether the vehicle starts at full speed. Otherwise, it speeds up from its present speed.</param>
    public void Drive(float usualSpeed, Vector3[] route, bool stopsAtEnd, Action arrived, bool isMoving = false)
    {
        pathFollower?.Destroy();
        cruisingSpeed = usualSpeed;
        endPosition = route[^1];
        this.stopsAtEnd = stopsAtEnd;
        stoppedSeconds = 0;
        if (isMoving) speed = usualSpeed;
        pathFollower = Object.Add(new PathFollower(route, speed, cornerDistance: 1.4f) { Arrived = arrived });
    }

    protected override void OnFrame()
    {
        if (pathFollower is not { HasArrived: false } activePath) return;
        var elapsed = Engine.Current.Clock.Delta;
        var targetSpeed = stopsAtEnd ? MathF.Min(cruisingSpeed, MathF.Sqrt(Deceleration * Vector3.Distance(Object.Position, endPosition)) + 0.15f)
            : cruisingSpeed;
        if (stoppedSeconds < MaxWaitSeconds && IsBlocked())
        {
            targetSpeed = 0;
            if (speed <= 0.05f) stoppedSeconds += elapsed;
        }
        else if (speed > 1) stoppedSeconds = 0;
        speed = MathF.Max(0, speed + Math.Clamp(targetSpeed - speed, -Deceleration * elapsed, Acceleration * elapsed));
        activePath.Speed = speed;
    }

    bool IsBlocked()
    {
        if (Get<Vehicle>() is not { } vehicle) return false;
        var position = Object.Position;
        var direction = Vector2.Normalize(vehicle.Facing);
        var movingModels = Engine.Current.World.MovingModels;
        for (var i = 0; i < movingModels.Count; i++)
        {
            if (movingModels[i] is not (Vehicle or Person or Animal { Kind: AnimalKind.Deer }) || movingModels[i] == vehicle) continue;
            var offset = movingModels[i].Object.WorldPosition - position;
            var forwardDistance = offset.X * direction.X + offset.Z * direction.Y;
            var sidewaysDistance = offset.X * direction.Y - offset.Z * direction.X;
            // A vehicle that is turning into the street or out of it takes up both lanes.
            var blockedHalfWidth = movingModels[i] is Vehicle other && MathF.Abs(Vector2.Dot(Vector2.Normalize(other.Facing), direction)) < 0.8f
                ? TurningHalfWidth
                : HalfWidth;
            if (forwardDistance > FrontOffset && forwardDistance < LookAheadDistance && MathF.Abs(sidewaysDistance) < blockedHalfWidth) return true;
        }
        return false;
    }
}
