using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>A helicopter that appears over the woods, stays at its pad for a while, and flies away again.</summary>
public sealed class Helicopter(VehicleKind kind) : Component
{
    public const float FlyInSeconds = 12, FlyOutSeconds = 10;
    const float Hover = 2.6f, Hearing = 16, Loudest = 0.5f;

    // The points where the helicopter appears and disappears, relative to the pad.
    static readonly Vector3 comesFrom = new(27, 11, -9), leavesTo = new(9, 13, 30);

    // The dust that the rotor stirs up.
    static readonly ParticleLook downwash = new()
    {
        Shape = ParticleShape.Puff, Rate = 22, Life = new(0.6f, 1.2f), Speed = new(1.6f, 3.2f),
        Way = Vector3.Zero, Spread = 1, Reach = 1.7f, Size = new(0.20f, 0.38f), Growth = 2.2f,
        Gravity = 0.4f, Colours = [Palette.White.Faded(0.55f), Palette.Hex(0xE8D8B8).Faded(0.55f)],
    };

    enum Flight { Away, In, There, Out, Past }

    readonly RotorSound engineSound = new();
    Vehicle machine = null!;
    Particles dust = null!;
    Flight flight;
    float time;

    /// <summary>Whether the helicopter is flying or at its pad.</summary>
    public bool IsBusy => flight != Flight.Away;

    public bool IsComing => flight == Flight.In;
    public bool IsThere => flight == Flight.There;

    /// <summary>The position of the landing pad.</summary>
    public Vector3 Pad { get; init; }

    /// <summary>The height above the pad at which the helicopter hovers with its rotor running. If 0, it lands.</summary>
    public float Height { get; init; }

    /// <summary>Called when the helicopter has arrived.</summary>
    public Action? Arrived { get; set; }

    /// <summary>Called when the helicopter has flown out of sight.</summary>
    public Action? Left { get; set; }

    /// <summary>The parent for objects that are attached to the helicopter.</summary>
    public SceneObject Machine => machine.Object;

    protected override void OnCreated()
    {
        // Only the model is switched off, because this component must keep running.
        machine = new SceneObject("Machine", Object) { Active = false }.Add(new Vehicle(kind));
        dust = new SceneObject("Dust", Object) { Position = Pad + new Vector3(0, 0.15f, 0) }.Add(new Particles(downwash));
        dust.Stop();
    }

    protected override void OnDestroyed() => engineSound.Stop();

    public void FlyIn() => Begin(Flight.In);
    public void FlyOut() => Begin(Flight.Out);

    /// <summary>Puts the helicopter at its pad at once, without flying in.</summary>
    public void Stay() => Begin(Flight.There);

    public void Vanish() => Begin(Flight.Away);

    /// <summary>Flies in, passes over the pad and flies on.</summary>
    public void FlyPast() => Begin(Flight.Past);

    void Begin(Flight next)
    {
        (flight, time) = (next, 0);
        machine.Object.Active = next != Flight.Away;
        Place();
        machine.Jump();
    }

    protected override void OnFrame()
    {
        if (flight == Flight.Away) return;
        time += Engine.Current.Clock.Delta;
        if (flight == Flight.In && time >= FlyInSeconds)
        {
            (flight, time) = (Flight.There, 0);
            Place();
            Arrived?.Invoke();
        }
        else if (flight == Flight.Out && time >= FlyOutSeconds || flight == Flight.Past && time >= FlyPastSeconds)
        {
            Begin(Flight.Away);
            Left?.Invoke();
        }
        else Place();
    }

    void Place()
    {
        var (place, rotor) = flight switch
        {
            Flight.In => (Pad + Approach(comesFrom, time / FlyInSeconds), 1),
            Flight.Out => (Pad + Approach(leavesTo, 1 - time / FlyOutSeconds), Height > 0 ? 1 : MathF.Min(1, 0.3f + time)),
            Flight.There when Height > 0 => (Pad + new Vector3(0, Height + 0.06f * MathF.Sin(time * 1.9f), 0), 1),
            Flight.There => (Pad, MathF.Max(0.06f, 1 - time / 4)),
            Flight.Past => (Pad + Pass(time / FlyPastSeconds), 1),
            _ => (Pad + comesFrom, 0f),
        };
        var ahead = place - machine.Object.Position;
        machine.Object.Position = place;
        machine.Rotor = rotor;
        // The helicopter always faces the same way while it lands, waits or takes off.
        if (flight == Flight.There || flight != Flight.Past && place.Y - Pad.Y < Height + Hover * 0.9f) machine.Facing = new Vector2(0, -1);
        else if (new Vector2(ahead.X, ahead.Z) is var way && way.LengthSquared() > 1e-5f) machine.Facing = way;
        if (place.Y < Height + Hover && rotor > 0.5f && flight is not (Flight.Away or Flight.Past))
        {
            if (!dust.IsEmitting) dust.Play();
        }
        else dust.Stop();
        var distance = Vector3.Distance(Engine.Current.World.Camera.Target, place);
        engineSound.Hear(flight is Flight.In or Flight.Out or Flight.Past || flight == Flight.There && (Height > 0 || time < 3)
            ? Loudest * rotor * Math.Clamp(1 - distance / Hearing / 1.6f, 0, 1) : 0);
    }

    /// <param name="t">How close the helicopter is to the pad, from 0 (far away) to 1 (at the pad).</param>
    Vector3 Approach(Vector3 far, float t)
    {
        const float Over = 0.72f;
        t = Math.Clamp(t, 0, 1);
        if (t >= Over)
        {
            // Above the pad, the helicopter descends or climbs vertically.
            var down = (t - Over) / (1 - Over);
            return new Vector3(0.10f * MathF.Sin(down * 7) * (1 - down), Height + Hover * (1 - down) * (1 - down) * (1 + 2 * down), 0);
        }
        var left = 1 - t / Over;
        var (away, height) = (left * left * (1.5f - 0.5f * left), left * left * (3 - 2 * left));
        // The helicopter flies in a curve over the trees, not in a straight line.
        return new Vector3(far.X * away, Height + Hover + (far.Y - Hover) * height, far.Z * away) + Swing(far, left);
    }

    static Vector3 Swing(Vector3 far, float left) => new Vector3(-far.Z, 0, far.X) / new Vector2(far.X, far.Z).Length() * MathF.Sin(left * MathF.PI) * 3.5f;

    const float FlyPastSeconds = 9, LowestPast = 5.5f;

    /// <summary>Returns a point on a wide curve that passes over the pad. The helicopter is lowest and slowest above the pad.</summary>
    static Vector3 Pass(float t)
    {
        var side = 2 * Math.Clamp(t, 0, 1) - 1;
        var far = side < 0 ? comesFrom : leavesTo;
        var away = MathF.Abs(side) * (0.35f + 0.65f * MathF.Abs(side));
        return new Vector3(far.X * away, LowestPast + (far.Y - LowestPast) * away * away, far.Z * away);
    }

    /// <summary>The sound of the rotor, which gets louder as the helicopter comes closer.</summary>
    sealed class RotorSound
    {
        PlayingSound? playing;

        public void Hear(float volume)
        {
            if (volume <= 0.01f) Stop();
            else if (playing is { IsPlaying: true }) playing.Volume = volume;
            else if (!Engine.Current.Sounds.SoundIsMuted) playing = Engine.Current.Sounds.Play("HelicopterWaits", loops: true, volume: volume);
        }

        public void Stop()
        {
            playing?.Stop();
            playing = null;
        }
    }
}
