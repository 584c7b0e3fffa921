using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Makes the roof on its object see-through while it hides a room or somebody.</summary>
public sealed class FadingRoof(AreaMapController map) : Component
{
    const float LooksEvery = 0.4f, Faded = 0.3f, FadesPerSecond = 3;

    StillModel? roof;
    MovingShape? glass;
    bool hidesSomething;

    protected override void OnStarted()
    {
        roof = Get<StillModel>();
        if (roof?.Shape is not { } shape) return;
        glass = Object.Add(new MovingShape(shape.Whole) { Ghost = 1, Enabled = false });
        Run(Look());
    }

    IEnumerator<float> Look()
    {
        while (true)
        {
            hidesSomething = HidesSomething();
            yield return Routines.Seconds(LooksEvery);
        }
    }

    /// <summary>What lies as far behind the roof as it is high is hidden by it.</summary>
    bool HidesSomething()
    {
        var bounds = roof!.Shape!.Whole.Bounds.Moved(Object.WorldPosition);
        var (from, to) = (new Vector2(bounds.Min.X, bounds.Min.Z) + new Vector2(bounds.Max.Y * 0.4f), new Vector2(bounds.Max.X, bounds.Max.Z) + new Vector2(bounds.Max.Y * 0.7f));
        for (var x = (int)MathF.Ceiling(from.X); x <= to.X; x++)
            for (var y = (int)MathF.Ceiling(from.Y); y <= to.Y; y++)
                if (map.FloorAt(x, y) is { IsRoom: true }) return true;
        foreach (var person in BasePatientAI.patients)
            if (person.Object.WorldPosition is var at && at.X > from.X && at.X < to.X && at.Z > from.Y && at.Z < to.Y) return true;
        return false;
    }

    protected override void OnFrame()
    {
        if (glass is null) return;
        var step = Engine.Current.Clock.RealDelta * FadesPerSecond;
        glass.Ghost = Math.Clamp(glass.Ghost + (hidesSomething ? -step : step), Faded, 1);
        // The whole roof is part of the still picture; its shadow stays there when it fades.
        (glass.Enabled, roof!.IsOnlyShadow) = (glass.Ghost < 1, glass.Ghost < 1);
    }
}
