using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The glass gauges that show how full storage buildings are. Most of them are green at first, then orange, and red when the building is full.
/// The panacea collector's gauge is always pink.
/// </summary>
public static class FillGauges
{
    const int StepCount = 5;
    const float Height = 0.80f;

    static readonly StillShape[] gauges = [.. Enumerable.Range(0, StepCount).Select(step => BuildGauge(step, step switch { 4 => Red, 3 => Orange, _ => Green }))];
    static readonly StillShape[] neutralGauges = [.. Enumerable.Range(0, StepCount).Select(step => BuildGauge(step, Pink))];

    /// <param name="step">How full the glass is, from 0 (empty) to 4 (full).</param>
    public static StillShape Get(int step, bool isNeutral = false) => (isNeutral ? neutralGauges : gauges)[Math.Clamp(step, 0, StepCount - 1)];

    static StillShape BuildGauge(int step, Platform.Colour colour) => StillShape.Build(m =>
    {
        var fillHeight = Height * Math.Max(step / (StepCount - 1f), 0.06f);
        m.Cylinder(0, 0, 0, 0.17f, 0.12f, White, sides: 10);
        m.Cylinder(0, 0.12f, 0, 0.12f, fillHeight, colour, sides: 10, chamfer: 0);
        if (step < StepCount - 1) m.Cylinder(0, 0.12f + fillHeight, 0, 0.12f, Height - fillHeight, Lighten(Glass, 0.4f), sides: 10, chamfer: 0);
        m.Cylinder(0, 0.12f + Height, 0, 0.16f, 0.09f, White, sides: 10);
    });
}
