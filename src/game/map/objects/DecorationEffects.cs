using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Art.Sound;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>The effects that some decorations show when they are tapped. Sparkles mark these decorations while they are ready for a tap.</summary>
static class DecorationEffects
{
    /// <param name="Height">The height above the ground at which the effect begins.</param>
    /// <param name="Bursts">The bursts of particles, which are played one after the other, each with its own sound.</param>
    sealed record Effect(float Height, params (ParticleStyle Look, string Sound)[] Bursts);

    static readonly ParticleStyle
        Smoke = new()
        {
            Burst = 10, Lifetime = new(0.5f, 0.9f), Speed = new(0.4f, 0.9f), Size = new(0.25f, 0.45f), EndSizeFactor = 1.8f,
            Colours = [Palette.Steel, Palette.Stone]
        },
        Lava = new()
        {
            ParticlesPerSecond = 45, Duration = 1.2f, Lifetime = new(0.7f, 1.1f), Speed = new(2, 3.2f), Spread = 0.25f, Gravity = 5, Size = new(0.1f, 0.2f),
            Colours = [Palette.Orange, Palette.Sun, Palette.Red], Fade = Palette.Red,
        },
        Splash = new()
        {
            ParticlesPerSecond = 40, Duration = 1, Lifetime = new(0.6f, 0.9f), Speed = new(1.6f, 2.6f), Spread = 0.35f, Gravity = 5, Size = new(0.08f, 0.16f),
            Shape = ParticleShape.Bubble, Colours = [Palette.Water, Palette.Glass, Palette.White],
        },
        Hearts = new()
        {
            ParticlesPerSecond = 8, Duration = 1.5f, Lifetime = new(1, 1.6f), Speed = new(0.5f, 0.9f), SpawnRadius = 0.3f, Size = new(0.16f, 0.26f),
            Shape = ParticleShape.Heart,
            Colours = [Palette.Pink, Palette.Coral, Palette.Sun],
        };

    // Only add decorations with moving parts here. Sparkles around a static one would add constant movement to the picture.
    static readonly Dictionary<string, Effect> effects = new()
    {
        ["model_volcano"] = new(Height: 1, (Smoke, "Poof"), (Lava, "Fire")),
        ["frog_fountain"] = new(Height: 0.95f, (Splash, "Water")),
        ["jukebox"] = new(Height: 1.1f, (Hearts, "Reward")),
    };

    public static void AddTo(SceneObject target, string tag, float middleX, float middleY)
    {
        if (!effects.TryGetValue(tag, out var effect)) return;
        SceneObject CreateAbove(string name) => new(name, target) { Position = new Vector3(middleX, effect.Height, middleY) };
        foreach (var (look, sound) in effect.Bursts)
        {
            var burst = new Particles(look);
            burst.Stop();
            CreateAbove("burst").Add(burst).Object.Add(new ParticleSfx(Sounds.FindByName(sound)!.Number));
            target.Add(new ParticleVisualEffect(burst));
        }
        var readySparkles = CreateAbove("ready");
        readySparkles.Add(new Particles(Camping.Sparkles));
        target.Add(new FireWorks(readySparkles));
    }
}
