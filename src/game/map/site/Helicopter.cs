using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>A helicopter that appears over the woods, stays at its pad for a while, and flies away again.</summary>
public sealed class Helicopter(VehicleKind kind) : Component
{
    public const float FlyInSeconds = 12, FlyOutSeconds = 10;
    const float HoverHeight = 2.6f, SoundRange = 16, MaxVolume = 0.5f;

    // The points where the helicopter appears and disappears, relative to the pad.
    static readonly Vector3 entryOffset = new(27, 11, -9), exitOffset = new(9, 13, 30);

    // The dust that the rotor stirs up.
    static readonly ParticleStyle downwash = new()
    {
        Shape = ParticleShape.Puff, Rate = 22, Lifetime = new(0.6f, 1.2f), Speed = new(1.6f, 3.2f),
        Direction = Vector3.Zero, Spread = 1, SpawnRadius = 1.7f, Size = new(0.20f, 0.38f), Growth = 2.2f,
        Gravity = 0.4f, Colours = [Palette.White.Faded(0.55f), Palette.Hex(0xE8D8B8).Faded(0.55f)],
    };

    enum Flight { Away, FlyingIn, AtPad, FlyingOut, FlyingPast }

    readonly RotorSound engineSound = new();
    Vehicle machine = null!;
    Particles dust = null!;
    Flight state;
    float time;

    /// <summary>Whether the helicopter is flying or at its pad.</summary>
    public bool IsBusy => state != Flight.Away;

    public bool IsFlyingIn => state == Flight.FlyingIn;
    public bool IsAtPad => state == Flight.AtPad;

    public Vector3 Pad { get; init; }

    /// <summary>The height above the pad at which the helicopter hovers with its rotor running. If 0, it lands.</summary>
    public float Height { get; init; }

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

    public void FlyIn() => SetState(Flight.FlyingIn);
    public void FlyOut() => SetState(Flight.FlyingOut);

    /// <summary>Puts the helicopter at its pad at once, without flying in.</summary>
    public void PlaceAtPad() => SetState(Flight.AtPad);

    public void Vanish() => SetState(Flight.Away);

    /// <summary>Flies in, passes over the pad and flies on.</summary>
    public void FlyPast() => SetState(Flight.FlyingPast);

    void SetState(Flight next)
    {
        state = next;
        time = 0;
        machine.Object.Active = next != Flight.Away;
        UpdatePosition();
        machine.SkipInterpolation();
    }

    protected override void OnFrame()
    {
        if (state == Flight.Away) return;
        time += Engine.Current.Clock.Delta;
        if (state == Flight.FlyingIn && time >= FlyInSeconds)
        {
            state = Flight.AtPad;
            time = 0;
            UpdatePosition();
            Arrived?.Invoke();
        }
        else if (state == Flight.FlyingOut && time >= FlyOutSeconds || state == Flight.FlyingPast && time >= FlyPastSeconds)
        {
            SetState(Flight.Away);
            Left?.Invoke();
        }
        else UpdatePosition();
    }

    void UpdatePosition()
    {
        var (place, rotor) = state switch
        {
            Flight.FlyingIn => (Pad + Approach(entryOffset, time / FlyInSeconds), 1),
            Flight.FlyingOut => (Pad + Approach(exitOffset, 1 - time / FlyOutSeconds), Height > 0 ? 1 : MathF.Min(1, 0.3f + time)),
            Flight.AtPad when Height > 0 => (Pad + new Vector3(0, Height + 0.06f * MathF.Sin(time * 1.9f), 0), 1),
            Flight.AtPad => (Pad, MathF.Max(0.06f, 1 - time / 4)),
            Flight.FlyingPast => (Pad + GetFlyPastPoint(time / FlyPastSeconds), 1),
            _ => (Pad + entryOffset, 0f),
        };
        var ahead = place - machine.Object.Position;
        machine.Object.Position = place;
        machine.RotorSpeed = rotor;
        // The helicopter always faces the same way while it lands, waits or takes off.
        if (state == Flight.AtPad || state != Flight.FlyingPast && place.Y - Pad.Y < Height + HoverHeight * 0.9f) machine.Facing = new Vector2(0, -1);
        else if (new Vector2(ahead.X, ahead.Z) is var way && way.LengthSquared() > 1e-5f) machine.Facing = way;
        if (place.Y < Height + HoverHeight && rotor > 0.5f && state is not (Flight.Away or Flight.FlyingPast))
        {
            if (!dust.IsEmitting) dust.Play();
        }
        else dust.Stop();
        var distance = Vector3.Distance(Engine.Current.World.Camera.Target, place);
        engineSound.SetVolume(state is Flight.FlyingIn or Flight.FlyingOut or Flight.FlyingPast || state == Flight.AtPad && (Height > 0 || time < 3)
            ? MaxVolume * rotor * Math.Clamp(1 - distance / SoundRange / 1.6f, 0, 1) : 0);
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
            return new Vector3(0.10f * MathF.Sin(down * 7) * (1 - down), Height + HoverHeight * (1 - down) * (1 - down) * (1 + 2 * down), 0);
        }
        var left = 1 - t / Over;
        var away = left * left * (1.5f - 0.5f * left);
        var height = left * left * (3 - 2 * left);
        // The helicopter flies in a curve over the trees, not in a straight line.
        return new Vector3(far.X * away, Height + HoverHeight + (far.Y - HoverHeight) * height, far.Z * away) + Swing(far, left);
    }

    static Vector3 Swing(Vector3 far, float left) => new Vector3(-far.Z, 0, far.X) / new Vector2(far.X, far.Z).Length() * MathF.Sin(left * MathF.PI) * 3.5f;

    const float FlyPastSeconds = 9, MinFlyPastHeight = 5.5f;

    /// <summary>Returns a point on a wide curve that passes over the pad. The helicopter is lowest and slowest above the pad.</summary>
    static Vector3 GetFlyPastPoint(float t)
    {
        var side = 2 * Math.Clamp(t, 0, 1) - 1;
        var far = side < 0 ? entryOffset : exitOffset;
        var away = MathF.Abs(side) * (0.35f + 0.65f * MathF.Abs(side));
        return new Vector3(far.X * away, MinFlyPastHeight + (far.Y - MinFlyPastHeight) * away * away, far.Z * away);
    }

    /// <summary>The sound of the rotor, which gets louder as the helicopter comes closer.</summary>
    sealed class RotorSound
    {
        PlayingSound? playing;

        public void SetVolume(float volume)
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
