using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform;
using Wendmoor.Platform.World;

namespace Wendmoor.Vip;

/// <summary>
/// The guests' helicopter. It comes out of the sky over the woods, sets a guest down, waits on its pad and takes them away again. It flies by
/// the game's clock alone, so that a guest arrives at the same second whether or not anybody looks.
/// </summary>
public sealed class HeliController : Component
{
    const float FlyInSeconds = 12, FlyOutSeconds = 10, Hover = 2.6f, Hearing = 16, Loudest = 0.5f;

    // From the pad: out of the far right over the woods, and on towards the far left.
    static readonly Vector3 comesFrom = new(27, 11, -9), leavesTo = new(9, 13, 30);

    // What the rotor stirs up.
    static readonly ParticleLook downwash = new()
    {
        Shape = ParticleShape.Puff, Rate = 22, Life = new(0.6f, 1.2f), Speed = new(1.6f, 3.2f),
        Way = Vector3.Zero, Spread = 1, Reach = 1.7f, Size = new(0.20f, 0.38f), Growth = 2.2f,
        Gravity = 0.4f, Colours = [Palette.White.Faded(0.55f), Palette.Hex(0xE8D8B8).Faded(0.55f)],
    };

    enum Flight { Away, In, Parked, Out }

    readonly RotorSound engineSound = new();
    Vehicle machine = null!;
    Particles dust = null!;
    Flight flight;
    float time;

    /// <summary>In use from the moment in which it sets off until it is out of sight again.</summary>
    public bool VehicleBusy => flight != Flight.Away;

    public bool IsOnPad => flight == Flight.Parked;

    /// <summary>Where it lands.</summary>
    public Vector3 Pad { get; init; }

    /// <summary>It has just landed.</summary>
    public Action? Landed { get; init; }

    protected override void OnCreated()
    {
        // Only what is seen of it is switched off: the flight itself must go on.
        machine = new SceneObject("Machine", Object) { Active = false }.Add(new Vehicle(VehicleKind.VipHelicopter));
        dust = new SceneObject("Dust", Object) { Position = Pad + new Vector3(0, 0.15f, 0) }.Add(new Particles(downwash));
        dust.Stop();
    }

    protected override void OnDestroyed() => engineSound.Stop();

    /// <summary>Sets off with a guest.</summary>
    public void EngineOn()
    {
        Begin(Flight.In);
        SoundsController.Instance.PlayChooperIn();
        if (!VisitingController.Visiting) NotificationCenter.Instance.VIPMedicopterStarted.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Stands on its pad already.</summary>
    public void EngineOff() => Begin(Flight.Parked);

    /// <summary>Flies home.</summary>
    public void DepartVIP()
    {
        Begin(Flight.Out);
        SoundsController.Instance.PlayChooperOut();
    }

    public void HideHeli() => Begin(Flight.Away);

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
            (flight, time) = (Flight.Parked, 0);
            Place();
            Landed?.Invoke();
        }
        else if (flight == Flight.Out && time >= FlyOutSeconds)
        {
            Begin(Flight.Away);
            NotificationCenter.Instance.MedicopterTookOff.Invoke(new BaseNotificationEventArgs());
        }
        else Place();
    }

    void Place()
    {
        var (place, rotor) = flight switch
        {
            Flight.In => (Pad + Approach(comesFrom, time / FlyInSeconds), 1),
            Flight.Out => (Pad + Approach(leavesTo, 1 - time / FlyOutSeconds), MathF.Min(1, 0.3f + time)),
            Flight.Parked => (Pad, MathF.Max(0.06f, 1 - time / 4)),
            _ => (Pad + comesFrom, 0f),
        };
        var ahead = place - machine.Object.Position;
        machine.Object.Position = place;
        machine.Rotor = rotor;
        // On the last metres it turns its door towards the ward.
        if (flight == Flight.Parked || place.Y - Pad.Y < Hover * 0.9f) machine.Facing = new Vector2(0, -1);
        else if (new Vector2(ahead.X, ahead.Z) is var way && way.LengthSquared() > 1e-5f) machine.Facing = way;
        if (place.Y < Hover && rotor > 0.5f && flight != Flight.Away)
        {
            if (!dust.IsEmitting) dust.Play();
        }
        else dust.Stop();
        var distance = Vector3.Distance(Engine.Current.World.Camera.Target, place);
        engineSound.Hear(flight is Flight.In or Flight.Out || flight == Flight.Parked && time < 3
            ? Loudest * rotor * Math.Clamp(1 - distance / Hearing / 1.6f, 0, 1) : 0);
    }

    /// <param name="t">0 far away, 1 on the ground.</param>
    static Vector3 Approach(Vector3 far, float t)
    {
        const float Over = 0.72f;
        t = Math.Clamp(t, 0, 1);
        if (t >= Over)
        {
            // Straight down, ever slower.
            var down = (t - Over) / (1 - Over);
            return new Vector3(0.10f * MathF.Sin(down * 7) * (1 - down), Hover * (1 - down) * (1 - down) * (1 + 2 * down), 0);
        }
        var left = 1 - t / Over;
        var (away, height) = (left * left * (1.5f - 0.5f * left), left * left * (3 - 2 * left));
        // Not in a straight line: it swings in over the trees.
        var swing = MathF.Sin(left * MathF.PI) * 3.5f;
        return new Vector3(far.X * away, Hover + (far.Y - Hover) * height, far.Z * away) + new Vector3(-far.Z, 0, far.X) / new Vector2(far.X, far.Z).Length() * swing;
    }

    /// <summary>The beat of the rotor, louder the nearer it is.</summary>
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
