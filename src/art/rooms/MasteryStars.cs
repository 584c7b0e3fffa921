using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>A row of golden stars on a little stand. There is one star for each level of mastery that a room or machine has reached.</summary>
public static class MasteryStars
{
    const int MaxStars = 5;
    const float Radius = 0.19f, Spacing = 0.34f;

    static readonly Vector2[] outline = [.. Enumerable.Range(0, 10).Select(static i => MathF.SinCos(MathF.PI * i / 5) is var (sin, cos) ? new Vector2(sin, cos) * (i % 2 == 0 ? Radius : Radius * 0.55f) : default)];

    static readonly StillShape[] rows = [.. Enumerable.Range(0, MaxStars + 1).Select(BuildRow)];

    /// <summary>Returns the stars for a level. They face the camera.</summary>
    public static StillShape Get(int level) => rows[Math.Clamp(level, 0, MaxStars)];

    static StillShape BuildRow(int stars) => StillShape.Build(m =>
    {
        if (stars == 0) return;
        m.PlaceGroup(0, 0, 0, degrees: 45, m =>
        {
            m.Box(0, 0, 0, stars * Spacing + 0.06f, 0.07f, 0.12f, White, bevel: 0.03f);
            for (var i = 0; i < stars; i++) m.Extrusion((i - (stars - 1) / 2f) * Spacing, 0.07f + Radius, 0, outline, 0.07f, Gold, bevel: 0.03f);
        });
    });
}
