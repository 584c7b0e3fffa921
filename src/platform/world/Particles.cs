using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>The shape of a particle. A puff has soft edges and is used for steam, smoke and dust.</summary>
public enum ParticleShape { Disc, Star, Heart, Cross, Coin, Bubble, Petal, Puff }

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct FromTo(float Least, float Most)
{
    public static implicit operator FromTo(float both) => new(both, both);
    public float At(float share) => Least + (Most - Least) * share;
}

/// <summary>How particles of one kind appear, fly and fade. Lengths are in tiles, times in seconds.</summary>
public sealed record ParticleLook
{
    public ParticleShape Shape { get; init; }

    /// <summary>The number of new particles per second while the effect plays.</summary>
    public float Rate { get; init; }

    /// <summary>The number of particles that appear at once when the effect starts.</summary>
    public int Burst { get; init; }

    /// <summary>The time during which new particles appear; 0 for no limit.</summary>
    public float Duration { get; init; }

    public FromTo Life { get; init; } = 1;
    public FromTo Speed { get; init; } = 1;
    public FromTo Size { get; init; } = 0.15f;

    /// <summary>The size at the end of a particle's life, as a fraction of its size at the start.</summary>
    public float Growth { get; init; } = 0.4f;

    /// <summary>The average direction of flight.</summary>
    public Vector3 Way { get; init; } = Vector3.UnitY;

    /// <summary>How far particles stray from the average direction: 0 for not at all, 1 for any direction.</summary>
    public float Spread { get; init; } = 0.4f;

    /// <summary>The greatest distance from the object at which particles appear.</summary>
    public float Reach { get; init; } = 0.1f;

    /// <summary>The downward acceleration in tiles per second squared. If it is negative, the particles rise.</summary>
    public float Gravity { get; init; }

    /// <summary>The rotation in turns per second.</summary>
    public FromTo Spin { get; init; } = new(-0.3f, 0.3f);

    /// <summary>Each particle takes one of these colours and changes to <see cref="Fade"/>, if there is one, before it vanishes.</summary>
    public Colour[] Colours { get; init; } = [Colour.White];
    public Colour? Fade { get; init; }

    /// <summary>Whether the particles are drawn in front of everything else.</summary>
    public bool InFront { get; init; }
}

public readonly record struct Particle(Vector3 From, Vector3 Velocity, double Born, float Life, float Size, float Angle, float Spin, Colour Colour);

/// <summary>
/// An effect that consists of many small particles, such as sparks, hearts or bubbles. Only the start of each particle is stored. Its current
/// position is calculated from the time, so that the display can show the motion at its own frame rate.
/// </summary>
public sealed class Particles : Component
{
    const int Most = 512;

    readonly Particle[] ring;
    readonly float longestLife;
    int next, count;
    float owed;
    double now, lastDeath = double.NegativeInfinity, started;

    public Particles(ParticleLook look)
    {
        Look = look;
        longestLife = MathF.Max(look.Life.Most, 0.01f);
        ring = new Particle[Math.Clamp((int)MathF.Ceiling(look.Rate * longestLife) + look.Burst * 2 + 2, 4, Most)];
    }

    public ParticleLook Look { get; }

    /// <summary>Whether new particles appear. When this is switched off, those in flight continue.</summary>
    public bool IsEmitting { get; private set; } = true;

    /// <summary>Whether any particle is still in flight or will appear. An effect that is over can be removed.</summary>
    public bool IsPlaying => IsEmitting || now < lastDeath;

    public float SizeScale { get; set; } = 1;

    /// <summary>How far the colours of new particles are shifted around the colour wheel, from 0 to 1 for a full turn.</summary>
    public float Hue { get; set; }

    /// <summary>Whether the object is destroyed when the last particle is gone.</summary>
    public bool EndsObject { get; set; }

    /// <summary>Starts the effect again, including its burst.</summary>
    public void Play()
    {
        (IsEmitting, started, owed) = (true, now, 0);
        Emit(Look.Burst);
    }

    public void Stop() => IsEmitting = false;

    public void Emit(int some)
    {
        for (var i = 0; i < some; i++) Emit();
    }

    void Emit()
    {
        var chance = Engine.Current.LooksChance;
        var stray = Direction(chance);
        var way = Look.Way * (1 - Look.Spread) + stray * Look.Spread;
        var life = MathF.Max(Look.Life.At(chance.Share()), 0.01f);
        ring[next] = new Particle(
            Object.WorldPosition + Direction(chance) * (Look.Reach * chance.Share()),
            (way.LengthSquared() > 1e-6f ? Vector3.Normalize(way) : Vector3.UnitY) * Look.Speed.At(chance.Share()),
            now, life, Look.Size.At(chance.Share()) * SizeScale, chance.Share() * MathF.Tau * (Look.Spin == default ? 0 : 1),
            Look.Spin.At(chance.Share()) * MathF.Tau, chance.Of(Look.Colours).HueTurned(Hue));
        next = (next + 1) % ring.Length;
        count = Math.Min(count + 1, ring.Length);
        lastDeath = Math.Max(lastDeath, now + life);
    }

    static Vector3 Direction(Chance chance)
    {
        var (height, angle) = (chance.Between(-1f, 1f), chance.Between(0, MathF.Tau));
        var flat = MathF.Sqrt(1 - height * height);
        return new Vector3(flat * MathF.Cos(angle), height, flat * MathF.Sin(angle));
    }

    protected internal override void OnEnabled()
    {
        Engine.Current.World.Add(this);
        if (IsEmitting) Play();
    }

    protected internal override void OnDisabled()
    {
        Engine.Current.World.Remove(this);
        (count, lastDeath) = (0, double.NegativeInfinity);
    }

    protected internal override void OnFrame()
    {
        if (!IsPlaying)
        {
            count = next = 0;
            if (EndsObject) Object.Destroy();
            return;
        }
        var delta = Engine.Current.Clock.Delta;
        now += delta;
        if (!IsEmitting) return;
        owed += Look.Rate * delta;
        for (; owed >= 1; owed--) Emit();
        if (Look.Duration > 0 ? now - started >= Look.Duration : Look.Rate == 0) IsEmitting = false;
    }

    /// <summary>The particles that may still be in flight. To find out where to draw them, call <see cref="Shows"/>.</summary>
    public ReadOnlySpan<Particle> Flying => now < lastDeath ? ring.AsSpan(0, count) : default;

    public double TimeAt(float blend) => now - (1 - blend) * Engine.Current.Clock.Delta;

    /// <summary>Calculates where and how a particle appears at a given time. Returns false before its start and after its end.</summary>
    public bool Shows(in Particle particle, double time, out Vector3 at, out float size, out Colour colour)
    {
        var age = (float)(time - particle.Born);
        var share = age / particle.Life;
        if (share is < 0 or >= 1)
        {
            (at, size, colour) = (default, 0, default);
            return false;
        }
        at = particle.From + particle.Velocity * age - new Vector3(0, Look.Gravity * age * age / 2, 0);
        size = particle.Size * (1 + (Look.Growth - 1) * share) * MathF.Min(1, share * 8);
        colour = Look.Fade is { } fade ? Colour.Mix(particle.Colour, fade, share) : particle.Colour;
        colour = colour.Faded(MathF.Min(1, (1 - share) * 3));
        return true;
    }
}
