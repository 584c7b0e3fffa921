using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The parts of the pharmacy that change on the map. The building itself is in <see cref="SiteModels"/>.</summary>
public static class MarketModels
{
    /// <summary>Boards in front of the windows. They disappear when the pharmacy is opened for the first time.</summary>
    public static readonly StillShape Shutters = StillShape.Build(m =>
    {
        Boards(m, -0.85f);
        m.PlaceGroup(0, 0, 0, degrees: 90, side => Boards(side, 0));
    });

    /// <summary>A bright disc behind the cross over the door. It is visible if the pharmacy is open.</summary>
    public static readonly StillShape Glow = StillShape.Build(m =>
    {
        m.PlaceGroup(System.Numerics.Matrix4x4.CreateRotationX(-MathF.PI / 2) * System.Numerics.Matrix4x4.CreateTranslation(0.9f, 1.60f, -2.28f), disc => disc.Cylinder(0, 0, 0, 0.56f, 0.05f, Hex(0xE9FFB0), sides: 18, chamfer: 0));
    });

    public static readonly ParticleStyle OpeningParticles = new()
    {
        Burst = 40, Shape = ParticleShape.Star, Lifetime = new(0.6f, 1.3f), Speed = new(1.4f, 3.2f), Spread = 0.9f, SpawnRadius = 1.2f, Gravity = 3, Size = new(0.12f, 0.26f),
        Colours = [GoldLight, White, Leaf], IsInFront = true,
    };

    static void Boards(ShapeBuilder m, float x)
    {
        foreach (var (tilt, height) in (ReadOnlySpan<(float, float)>)[(-9, 0.42f), (7, 0.78f), (-4, 1.12f)])
            m.RotatedZ(x, height, -2.42f, tilt, board => board.Box(0, 0, 0, 1.5f, 0.17f, 0.06f, height > 0.7f && height < 0.9f ? Wood : WoodDark, bevel: 0.01f));
    }
}
