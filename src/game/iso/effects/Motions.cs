using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

public sealed class TransformScaleAnimator : Component
{
    Routine? running;

    public Vector3 from { get; init; } = Vector3.One;
    public Vector3 to { get; init; } = Vector3.One;
    public Curve? curve { get; init; }

    /// <summary>How many times per second the animation runs.</summary>
    public float animationSpeed { get; init; } = 1;
    public bool isLooping { get; init; }

    /// <summary>Whether the object keeps its last scale instead of returning to the first.</summary>
    public bool overwriteInitialValues { get; init; }

    public void StartAnimation()
    {
        running?.Stop();
        running = StartRoutine(AnimateScale());
    }

    public void StopAnimation()
    {
        running?.Stop();
        RestoreInitialScale();
    }

    protected override void OnDisabled() => RestoreInitialScale();

    void RestoreInitialScale()
    {
        if (!overwriteInitialValues) Object.Scale = from;
    }

    IEnumerator<float> AnimateScale()
    {
        var progress = 0f;
        while (isLooping || progress < 1)
        {
            if (progress >= 1) progress = 0;
            progress += Engine.Current.Clock.Delta * animationSpeed;
            Object.Scale = Vector3.Lerp(from, to, Math.Clamp(curve?.Evaluate(progress) ?? progress, 0, 1));
            yield return Routines.NextFrame;
        }
        RestoreInitialScale();
    }
}

/// <summary>Scales or moves an object according to a curve.</summary>
public sealed class PulseAnimation(SceneObject target, Curve curve) : Component
{
    float animationPos;

    public float animationTimeLengthInSeconds { get; init; } = 1;

    /// <summary>The length of the pause after each pulse, as a multiple of the length of a pulse.</summary>
    public float cooldown { get; init; }
    public bool animateScale { get; init; } = true;
    public bool onlyX { get; init; }
    public bool looping { get; init; } = true;

    protected override void OnFrame()
    {
        animationPos += Engine.Current.Clock.Delta;
        var t = animationPos / animationTimeLengthInSeconds;
        if ((looping || !animateScale) && t > cooldown + 1) animationPos = 0;
        var value = curve.Evaluate(t);
        if (animateScale) target.Scale = new Vector3(value, value, 1);
        else target.Position = onlyX ? target.Position with { X = value } : new Vector3(value, value, 1);
    }
}

public sealed class AnimationSpinner(float degreesPerSecond) : Component
{
    float angle;

    protected override void OnEnabled() => angle = 0;

    protected override void OnFrame()
    {
        angle += degreesPerSecond * Engine.Current.Clock.Delta;
        Object.Rotation = Quaternion.CreateFromAxisAngle(-Vector3.UnitZ, float.DegreesToRadians(angle));
    }
}

/// <summary>Plays at most one sound for each burst of the particles on its object.</summary>
public sealed class ParticleSfx(int soundIndex) : Component
{
    bool isPlayable;

    protected override void OnFrame() => PlayForNewBurst();

    internal void PlayForNewBurst()
    {
        if (Get<Particles>() is not { IsPlaying: true }) isPlayable = true;
        else if (isPlayable && !SoundsController.Instance.IsPlaying(soundIndex))
        {
            SoundsController.Instance.PlayAnySound(soundIndex);
            isPlayable = false;
        }
    }
}

/// <summary>Makes groups of drifting particles appear at random places around the hospital.</summary>
public sealed class ParticlesController(ParticleStyle look, IReadOnlyList<Vector3> orbsSpawnSpots) : Component
{
    const int MaxOrbs = 3;

    readonly List<Particles> orbs = [];

    protected override void OnEnabled() => StartRoutine(SpawnOrbs());

    IEnumerator<float> SpawnOrbs()
    {
        while (orbsSpawnSpots.Count > 0)
        {
            SpawnOrb();
            yield return Routines.Seconds(Engine.Current.VisualRandom.Between(3f, 6f));
        }
    }

    void SpawnOrb()
    {
        orbs.RemoveAll(static orb => !orb.IsAlive());
        if (orbs.Count >= MaxOrbs)
        {
            orbs[0].Stop();
            orbs.RemoveAt(0);
        }
        var orb = new SceneObject("orb", Object) { WorldPosition = Engine.Current.VisualRandom.Pick(orbsSpawnSpots) };
        orbs.Add(orb.Add(new Particles(look) { DestroysObject = true }));
    }
}
