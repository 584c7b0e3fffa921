using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>The shape of a particle. A puff, for example of steam or dust, has soft edges.</summary>
public enum ParticleShape { Disc, Star, Heart, Cross, Coin, Bubble, Petal, Puff }

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct ValueRange(float Min, float Max)
{
    public static implicit operator ValueRange(float value) => new(value, value);
    public float Lerp(float t) => Min + (Max - Min) * t;
}

/// <summary>How particles of one kind appear, fly and fade. Lengths are in tiles, times in seconds.</summary>
public sealed record ParticleStyle
{
    public ParticleShape Shape { get; init; }

    public float ParticlesPerSecond { get; init; }

    /// <summary>The number of particles that appear at once when the effect starts.</summary>
    public int Burst { get; init; }

    /// <summary>The time during which new particles appear; 0 for no limit.</summary>
    public float Duration { get; init; }

    public ValueRange Lifetime { get; init; } = 1;
    public ValueRange Speed { get; init; } = 1;
    public ValueRange Size { get; init; } = 0.15f;

    /// <summary>The size at the end of a particle's life, relative to <see cref="Size"/>.</summary>
    public float EndSizeFactor { get; init; } = 0.4f;

    /// <summary>The average direction in which particles start to fly.</summary>
    public Vector3 Direction { get; init; } = Vector3.UnitY;

    /// <summary>How far particles stray from the average direction: 0 for not at all, 1 for any direction.</summary>
    public float Spread { get; init; } = 0.4f;

    /// <summary>The greatest distance from the object at which particles appear.</summary>
    public float SpawnRadius { get; init; } = 0.1f;

    /// <summary>The downward acceleration in tiles per second squared. If it is negative, the particles rise.</summary>
    public float Gravity { get; init; }

    /// <summary>The rotation in turns per second.</summary>
    public ValueRange Spin { get; init; } = new(-0.3f, 0.3f);

    /// <summary>Each particle starts in one of these colours. If <see cref="Fade"/> is set, it gradually changes to that colour.</summary>
    public Colour[] Colours { get; init; } = [Colour.White];
    public Colour? Fade { get; init; }

    /// <summary>Whether the particles can be seen even if there is an object in front of them.</summary>
    public bool IsInFront { get; init; }
}

public readonly record struct Particle(Vector3 Start, Vector3 Velocity, double StartTime, float Lifetime, float Size, float Angle, float Spin, Colour Colour);

/// <summary>
/// An effect that consists of many small particles, such as sparks, hearts or bubbles. Only the initial state of each particle is stored. Its
/// current position is calculated from the time, so that the display can show the motion at its own frame rate.
/// </summary>
public sealed class Particles : Component
{
    const int MaxParticles = 512;

    readonly Particle[] buffer;
    readonly float maxLifetime;
    int nextIndex, count;
    float pendingParticles;
    double now, lastParticleEnd = double.NegativeInfinity, startTime;

    public Particles(ParticleStyle style)
    {
        Style = style;
        maxLifetime = MathF.Max(style.Lifetime.Max, 0.01f);
        buffer = new Particle[Math.Clamp((int)MathF.Ceiling(style.ParticlesPerSecond * maxLifetime) + style.Burst * 2 + 2, 4, MaxParticles)];
    }

    public ParticleStyle Style { get; }

    /// <summary>Whether new particles appear. When this is switched off, those in flight continue.</summary>
    public bool IsEmitting { get; private set; } = true;

    /// <summary>Whether any particles are still in flight or yet to appear.</summary>
    public bool IsPlaying => IsEmitting || now < lastParticleEnd;

    public float SizeScale { get; set; } = 1;

    /// <summary>How far the colours of new particles are shifted around the colour wheel, from 0 to 1 for a full turn.</summary>
    public float HueShift { get; set; }

    /// <summary>Whether the object is destroyed when the last particle is gone.</summary>
    public bool DestroysObject { get; set; }

    /// <summary>Starts the effect from the beginning, including its burst.</summary>
    public void Play()
    {
        IsEmitting = true;
        startTime = now;
        pendingParticles = 0;
        Emit(Style.Burst);
    }

    public void Stop() => IsEmitting = false;

    public void Emit(int amount)
    {
        for (var i = 0; i < amount; i++) Emit();
    }

    void Emit()
    {
        var random = Engine.Current.VisualRandom;
        var randomDirection = GetRandomDirection(random);
        var direction = Style.Direction * (1 - Style.Spread) + randomDirection * Style.Spread;
        var lifetime = MathF.Max(Style.Lifetime.Lerp(random.NextFloat()), 0.01f);
        buffer[nextIndex] = new Particle(
            Object.WorldPosition + GetRandomDirection(random) * (Style.SpawnRadius * random.NextFloat()),
            (direction.LengthSquared() > 1e-6f ? Vector3.Normalize(direction) : Vector3.UnitY) * Style.Speed.Lerp(random.NextFloat()),
            now, lifetime, Style.Size.Lerp(random.NextFloat()) * SizeScale, random.NextFloat() * MathF.Tau * (Style.Spin == default ? 0 : 1),
            Style.Spin.Lerp(random.NextFloat()) * MathF.Tau, random.Pick(Style.Colours).WithHueShift(HueShift));
        nextIndex = (nextIndex + 1) % buffer.Length;
        count = Math.Min(count + 1, buffer.Length);
        lastParticleEnd = Math.Max(lastParticleEnd, now + lifetime);
    }

    static Vector3 GetRandomDirection(RandomGenerator random)
    {
        var height = random.Between(-1f, 1f);
        var angle = random.Between(0, MathF.Tau);
        var horizontalLength = MathF.Sqrt(1 - height * height);
        return new Vector3(horizontalLength * MathF.Cos(angle), height, horizontalLength * MathF.Sin(angle));
    }

    protected internal override void OnEnabled()
    {
        Engine.Current.World.Add(this);
        if (IsEmitting) Play();
    }

    protected internal override void OnDisabled()
    {
        Engine.Current.World.Remove(this);
        count = 0;
        lastParticleEnd = double.NegativeInfinity;
    }

    protected internal override void OnFrame()
    {
        if (!IsPlaying)
        {
            count = nextIndex = 0;
            if (DestroysObject) Object.Destroy();
            return;
        }
        var delta = Engine.Current.Clock.Delta;
        now += delta;
        if (!IsEmitting) return;
        pendingParticles += Style.ParticlesPerSecond * delta;
        for (; pendingParticles >= 1; pendingParticles--) Emit();
        if (Style.Duration > 0 ? now - startTime >= Style.Duration : Style.ParticlesPerSecond == 0) IsEmitting = false;
    }

    /// <summary>The particles that may still be in flight. To find out where to draw them, call <see cref="TryGetState"/>.</summary>
    public ReadOnlySpan<Particle> ActiveParticles => now < lastParticleEnd ? buffer.AsSpan(0, count) : default;

    public double GetTimeAt(float stepFraction) => now - (1 - stepFraction) * Engine.Current.Clock.Delta;

    /// <summary>Calculates where and how a particle appears at a given time. Returns false before its start and after its end.</summary>
    public bool TryGetState(in Particle particle, double time, out Vector3 at, out float size, out Colour colour)
    {
        var age = (float)(time - particle.StartTime);
        var progress = age / particle.Lifetime;
        if (progress is < 0 or >= 1)
        {
            at = default;
            size = 0;
            colour = default;
            return false;
        }
        at = particle.Start + particle.Velocity * age - new Vector3(0, Style.Gravity * age * age / 2, 0);
        size = particle.Size * (1 + (Style.EndSizeFactor - 1) * progress) * MathF.Min(1, progress * 8);
        colour = Style.Fade is { } fade ? Colour.Mix(particle.Colour, fade, progress) : particle.Colour;
        colour = colour.MultiplyOpacity(MathF.Min(1, (1 - progress) * 3));
        return true;
    }
}
