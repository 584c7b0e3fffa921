using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>A puff has no edge: steam, smoke, dust.</summary>
public enum ParticleShape { Disc, Star, Heart, Cross, Coin, Bubble, Petal, Puff }

/// <summary>From the least to the most; each particle takes its own value between.</summary>
public readonly record struct FromTo(float Least, float Most)
{
    public static implicit operator FromTo(float both) => new(both, both);
    public float At(float share) => Least + (Most - Least) * share;
}

/// <summary>How particles of one kind come, fly and fade. Lengths are tiles, times seconds.</summary>
public sealed record ParticleLook
{
    public ParticleShape Shape { get; init; }

    /// <summary>New ones a second while it plays.</summary>
    public float Rate { get; init; }

    /// <summary>How many come at once when it starts to play.</summary>
    public int Burst { get; init; }

    /// <summary>For how long new ones come; endlessly when 0.</summary>
    public float Duration { get; init; }

    public FromTo Life { get; init; } = 1;
    public FromTo Speed { get; init; } = 1;
    public FromTo Size { get; init; } = 0.15f;

    /// <summary>Size at the end of life, as a share of that at the start.</summary>
    public float Growth { get; init; } = 0.4f;

    /// <summary>Where they fly on average, and how far they stray from it: 0 all the same way, 1 anywhere.</summary>
    public Vector3 Way { get; init; } = Vector3.UnitY;
    public float Spread { get; init; } = 0.4f;

    /// <summary>They begin anywhere within this distance, and fall (or rise, below 0) faster each second.</summary>
    public float Reach { get; init; } = 0.1f;
    public float Gravity { get; init; }

    /// <summary>Turns a second.</summary>
    public FromTo Spin { get; init; } = new(-0.3f, 0.3f);

    /// <summary>Each particle takes one of these and changes to <see cref="Fade"/>, if there is one, before it vanishes.</summary>
    public Colour[] Colours { get; init; } = [Colour.White];
    public Colour? Fade { get; init; }

    /// <summary>Drawn before everything, so that no wall hides a reward.</summary>
    public bool InFront { get; init; }
}

public readonly record struct Particle(Vector3 From, Vector3 Velocity, float Born, float Life, float Size, float Angle, float Spin, Colour Colour);

/// <summary>
/// Sparks, hearts, bubbles: many small things that nobody can touch. A particle is only its birth; where it is now follows from the
/// time, so a step costs nothing for those that fly, and the display sees them move at its own rate.
/// </summary>
public sealed class Particles : Component
{
    const int Most = 512;

    readonly Particle[] ring;
    readonly float longestLife;
    int next, count;
    float now, owed, lastDeath = float.NegativeInfinity, started;

    public Particles(ParticleLook look)
    {
        Look = look;
        longestLife = MathF.Max(look.Life.Most, 0.01f);
        ring = new Particle[Math.Clamp((int)MathF.Ceiling(look.Rate * longestLife) + look.Burst * 2 + 2, 4, Most)];
    }

    public ParticleLook Look { get; }

    /// <summary>Whether new ones come. Those that fly live on when it is switched off.</summary>
    public bool IsEmitting { get; private set; } = true;

    /// <summary>Whether any still flies or will come: an effect that is over may be taken away.</summary>
    public bool IsPlaying => IsEmitting || now < lastDeath;

    public float SizeScale { get; set; } = 1;

    /// <summary>Turns the colours by this share of the colour circle.</summary>
    public float Hue { get; set; }

    /// <summary>Takes its object away when the last particle is gone.</summary>
    public bool EndsObject { get; set; }

    /// <summary>Starts anew, with the burst.</summary>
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
        lastDeath = MathF.Max(lastDeath, now + life);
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
        (count, lastDeath) = (0, float.NegativeInfinity);
    }

    protected internal override void OnFrame()
    {
        if (!IsPlaying)
        {
            // Time begins again, or a fountain that has run for days would stutter.
            (now, count, next, lastDeath) = (0, 0, 0, float.NegativeInfinity);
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

    /// <summary>Those that may still fly; whoever draws them works out where, with <see cref="TimeAt"/>.</summary>
    public ReadOnlySpan<Particle> Flying => now < lastDeath ? ring.AsSpan(0, count) : default;

    public float TimeAt(float blend) => now - (1 - blend) * Engine.Current.Clock.Delta;

    /// <summary>Where and how a particle shows at a moment; false before its birth and after its end.</summary>
    public bool Shows(in Particle particle, float time, out Vector3 at, out float size, out Colour colour)
    {
        var age = time - particle.Born;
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
