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
    const float Pull = 2.6f, Brakes = 5, Sight = 3.4f, Bumper = 0.7f, HalfWidth = 0.8f, Crosswise = 1.9f, Patience = 5;

    Journey? journey;
    Vector3 end;
    float cruise, speed, stoodFor;
    bool halts;

    /// <summary>Converts a route, which consists of pairs of tile coordinates, to points in the world.</summary>
    public static Vector3[] Points(float[][] way) => [.. way.Select(static point => new Vector3(point[0], 0, point[1]))];

    /// <param name="pace">The usual speed of the vehicle, in tiles per second.</param>
    /// <param name="halts">Whether the vehicle stops at the end of the route.</param>
    /// <param name="isMoving">Whether the vehicle starts at full speed.</param>
    public void Drive(float pace, Vector3[] way, bool halts, Action arrived, bool isMoving = false)
    {
        journey?.Destroy();
        (cruise, end, this.halts, stoodFor) = (pace, way[^1], halts, 0);
        if (isMoving) speed = pace;
        journey = Object.Add(new Journey(way, speed, corners: 1.4f) { Arrived = arrived });
    }

    protected override void OnFrame()
    {
        if (journey is not { HasArrived: false } ride) return;
        var passed = Engine.Current.Clock.Delta;
        var wanted = halts ? MathF.Min(cruise, MathF.Sqrt(Brakes * Vector3.Distance(Object.Position, end)) + 0.15f) : cruise;
        if (stoodFor < Patience && IsBlocked())
        {
            wanted = 0;
            if (speed <= 0.05f) stoodFor += passed;
        }
        else if (speed > 1) stoodFor = 0;
        speed = MathF.Max(0, speed + Math.Clamp(wanted - speed, -Brakes * passed, Pull * passed));
        ride.Speed = speed;
    }

    bool IsBlocked()
    {
        if (Get<Vehicle>() is not { } own) return false;
        var (at, ahead) = (Object.Position, Vector2.Normalize(own.Facing));
        var moving = Engine.Current.World.Moving;
        for (var i = 0; i < moving.Count; i++)
        {
            if (moving[i] is not (Vehicle or Person or Animal { Kind: AnimalKind.Deer }) || moving[i] == own) continue;
            var to = moving[i].Object.WorldPosition - at;
            var (along, aside) = (to.X * ahead.X + to.Z * ahead.Y, to.X * ahead.Y - to.Z * ahead.X);
            // A vehicle that is turning into the street or out of it takes up both lanes.
            var reach = moving[i] is Vehicle other && MathF.Abs(Vector2.Dot(Vector2.Normalize(other.Facing), ahead)) < 0.8f ? Crosswise : HalfWidth;
            if (along > Bumper && along < Sight && MathF.Abs(aside) < reach) return true;
        }
        return false;
    }
}
