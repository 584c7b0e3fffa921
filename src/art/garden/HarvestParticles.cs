using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The particles that fly up when a herb is harvested. Each herb has its own particles, such as hearts for pigtail fungi.</summary>
public static class HarvestParticles
{
    static readonly ParticleStyle burst = new()
    {
        Burst = 9, Duration = 0.1f, Lifetime = new(0.6f, 1.0f), Speed = new(0.9f, 1.7f), Spread = 0.75f, SpawnRadius = 0.42f, Gravity = 2.6f, Size = new(0.11f, 0.18f), EndSizeFactor = 0.7f, IsInFront = true,
    };

    static readonly ParticleStyle[] byPlant =
    [
        burst with { Shape = ParticleShape.Petal, Colours = [Hex(0x9BE8C4), Coral, Sun] },
        burst with { Shape = ParticleShape.Bubble, Gravity = -0.5f, Lifetime = new(0.9f, 1.5f), Speed = new(0.4f, 0.8f), Size = new(0.16f, 0.26f), Colours = [White] },
        burst with { Shape = ParticleShape.Star, Gravity = 0, Direction = new(0.8f, 0.7f, -0.4f), Spread = 0.3f, Lifetime = new(1.4f, 2.4f), Speed = new(0.4f, 0.8f), Size = new(0.13f, 0.20f), Colours = [White, Hex(0xEAF6FF)] },
        burst with { Shape = ParticleShape.Disc, Gravity = 4, Speed = new(1.4f, 2.2f), Colours = [Red, Coral] },
        burst with { Shape = ParticleShape.Disc, Gravity = 3, EndSizeFactor = 0.4f, Colours = [Hex(0xFFB02E), GoldLight] },
        burst with { Shape = ParticleShape.Heart, Gravity = -0.3f, Speed = new(0.5f, 1), Colours = [Pink, Hex(0xF5779B)] },
    ];

    public static ParticleStyle Get(int kind) => byPlant[Math.Clamp(kind, 0, byPlant.Length - 1)];
}
