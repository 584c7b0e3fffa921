using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Common particle styles, such as steam and sparkles. A few large particles look better than many small ones.</summary>
public static class ParticleEffects
{
    public static readonly ParticleStyle
        Steam = new()
        {
            Shape = ParticleShape.Puff, ParticlesPerSecond = 2.6f, Lifetime = new(1.8f, 2.8f), Speed = new(0.34f, 0.52f), Direction = new(0.25f, 1, -0.15f), Spread = 0.12f, SpawnRadius = 0.10f,
            Size = new(0.20f, 0.30f), EndSizeFactor = 2.2f, Spin = default, Colours = [White.MultiplyOpacity(0.85f), White.MultiplyOpacity(0.7f)],
        },
        Sparkles = new()
        {
            Shape = ParticleShape.Star, ParticlesPerSecond = 2.5f, Lifetime = new(0.5f, 0.9f), Speed = new(0.3f, 0.6f), Spread = 0.6f, SpawnRadius = 0.35f, Size = new(0.07f, 0.12f),
            Colours = [GoldLight, White, Sun],
        },
        Dust = new()
        {
            Shape = ParticleShape.Puff, ParticlesPerSecond = 3, Lifetime = new(0.6f, 1.1f), Speed = new(0.2f, 0.5f), Spread = 0.7f, SpawnRadius = 0.25f, Size = new(0.12f, 0.2f), EndSizeFactor = 1.9f, Spin = default,
            Colours = [Hex(0xE8D8B8).MultiplyOpacity(0.6f)],
        },
        Bubbles = new()
        {
            Shape = ParticleShape.Bubble, ParticlesPerSecond = 2.2f, Lifetime = new(0.9f, 1.5f), Speed = new(0.35f, 0.6f), Spread = 0.35f, SpawnRadius = 0.3f, Size = new(0.10f, 0.19f), EndSizeFactor = 1.3f,
            Colours = [White], IsInFront = true,
        },
        Petals = new()
        {
            Shape = ParticleShape.Petal, ParticlesPerSecond = 1.1f, Duration = 24, Lifetime = new(5, 8), Speed = new(0.35f, 0.6f), Direction = new(1, -0.16f, -0.55f), Spread = 0.16f, SpawnRadius = 2.2f,
            Size = new(0.075f, 0.11f), EndSizeFactor = 1, Spin = new(-0.5f, 0.5f), Colours = [Pink, Blossom, BlossomLight],
        };
}
