using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>A helicopter that flies to its pad and away again, or just passes over it.</summary>
public sealed class Helicopter(VehicleKind kind) : Component
{
    public const float FlyInSeconds = 12, FlyOutSeconds = 10;
    const float ApproachHeight = 2.6f, SoundRange = 16, MaxVolume = 0.5f;

    // The points where the helicopter appears and disappears, relative to the pad.
    static readonly Vector3 entryOffset = new(27, 11, -9), exitOffset = new(9, 13, 30);

    static readonly ParticleStyle downwash = new()
    {
        Shape = ParticleShape.Puff, ParticlesPerSecond = 22, Lifetime = new(0.6f, 1.2f), Speed = new(1.6f, 3.2f),
        Direction = Vector3.Zero, Spread = 1, SpawnRadius = 1.7f, Size = new(0.20f, 0.38f), EndSizeFactor = 2.2f,
        Gravity = 0.4f, Colours = [Palette.White.MultiplyOpacity(0.55f), Palette.Hex(0xE8D8B8).MultiplyOpacity(0.55f)],
    };

    enum Flight { Away, FlyingIn, AtPad, FlyingOut, FlyingPast }

    readonly RotorSound engineSound = new();
    Vehicle vehicle = null!;
    Particles dust = null!;
    Flight state;
    float secondsInState;

    /// <summary>Whether the helicopter is present, either in the air or at its pad.</summary>
    public bool IsBusy => state != Flight.Away;

    public bool IsFlyingIn => state == Flight.FlyingIn;
    public bool IsAtPad => state == Flight.AtPad;

    public Vector3 PadPosition { get; init; }

    /// <summary>The height above the pad at which the helicopter hovers with its rotor running. If 0, it lands.</summary>
    public float HoverHeight { get; init; }

    public Action? Arrived { get; set; }

    /// <summary>Called when the helicopter has flown out of sight.</summary>
    public Action? Departed { get; set; }

    /// <summary>The parent for objects that are attached to the helicopter.</summary>
    public SceneObject VehicleObject => vehicle.Object;

    protected override void OnCreated()
    {
        // Only the model is switched off, because this component must keep running.
        vehicle = new SceneObject("Machine", Object) { Active = false }.Add(new Vehicle(kind));
        dust = new SceneObject("Dust", Object) { Position = PadPosition + new Vector3(0, 0.15f, 0) }.Add(new Particles(downwash));
        dust.Stop();
    }

    protected override void OnDestroyed() => engineSound.Stop();

    public void FlyIn() => SetState(Flight.FlyingIn);
    public void FlyOut() => SetState(Flight.FlyingOut);

    /// <summary>Puts the helicopter on its pad at once, without flying in.</summary>
    public void PlaceAtPad() => SetState(Flight.AtPad);

    public void Hide() => SetState(Flight.Away);

    /// <summary>Flies in, passes over the pad and flies on.</summary>
    public void FlyPast() => SetState(Flight.FlyingPast);

    void SetState(Flight next)
    {
        state = next;
        secondsInState = 0;
        vehicle.Object.Active = next != Flight.Away;
        UpdatePosition();
        vehicle.SkipInterpolation();
    }

    protected override void OnFrame()
    {
        if (state == Flight.Away) return;
        secondsInState += Engine.Current.Clock.Delta;
        if (state == Flight.FlyingIn && secondsInState >= FlyInSeconds)
        {
            state = Flight.AtPad;
            secondsInState = 0;
            UpdatePosition();
            Arrived?.Invoke();
        }
        else if (state == Flight.FlyingOut && secondsInState >= FlyOutSeconds || state == Flight.FlyingPast && secondsInState >= FlyPastSeconds)
        {
            SetState(Flight.Away);
            Departed?.Invoke();
        }
        else UpdatePosition();
    }

    void UpdatePosition()
    {
        var (position, rotorSpeed) = state switch
        {
            Flight.FlyingIn => (PadPosition + GetApproachOffset(entryOffset, secondsInState / FlyInSeconds), 1),
            Flight.FlyingOut =>
            (PadPosition + GetApproachOffset(exitOffset, 1 - secondsInState / FlyOutSeconds), HoverHeight > 0 ? 1 : MathF.Min(1, 0.3f + secondsInState)),
            Flight.AtPad when HoverHeight > 0 => (PadPosition + new Vector3(0, HoverHeight + 0.06f * MathF.Sin(secondsInState * 1.9f), 0), 1),
            Flight.AtPad => (PadPosition, MathF.Max(0.06f, 1 - secondsInState / 4)),
            Flight.FlyingPast => (PadPosition + GetFlyPastPoint(secondsInState / FlyPastSeconds), 1),
            _ => (PadPosition + entryOffset, 0f),
        };
        var movement = position - vehicle.Object.Position;
        vehicle.Object.Position = position;
        vehicle.RotorSpeed = rotorSpeed;
        // The helicopter always faces the same way while it lands, waits or takes off.
        if (state == Flight.AtPad || state != Flight.FlyingPast && position.Y - PadPosition.Y < HoverHeight + ApproachHeight * 0.9f) vehicle.Facing =
            new Vector2(0, -1);
        else if (new Vector2(movement.X, movement.Z) is var direction && direction.LengthSquared() > 1e-5f) vehicle.Facing = direction;
        if (position.Y < HoverHeight + ApproachHeight && rotorSpeed > 0.5f && state is not (Flight.Away or Flight.FlyingPast))
        {
            if (!dust.IsEmitting) dust.Play();
        }
        else dust.Stop();
        var distance = Vector3.Distance(Engine.Current.World.Camera.Target, position);
        engineSound.SetVolume(state is Flight.FlyingIn or Flight.FlyingOut or Flight.FlyingPast || state == Flight.AtPad
            && (HoverHeight > 0 || secondsInState < 3)
            ? MaxVolume * rotorSpeed * Math.Clamp(1 - distance / SoundRange / 1.6f, 0, 1) : 0);
    }

    /// <param name="t">How close the helicopter is to the pad, from 0 (far away) to 1 (at the pad).</param>
    Vector3 GetApproachOffset(Vector3 farOffset, float t)
    {
        const float DescentStart = 0.72f;
        t = Math.Clamp(t, 0, 1);
        if (t >= DescentStart)
        {
            // Above the pad, the helicopter descends or climbs almost vertically.
            var descentFraction = (t - DescentStart) / (1 - DescentStart);
            return new Vector3(0.10f * MathF.Sin(descentFraction * 7) * (1 - descentFraction),
                HoverHeight + ApproachHeight * (1 - descentFraction) * (1 - descentFraction) * (1 + 2 * descentFraction), 0);
        }
        var remainingFraction = 1 - t / DescentStart;
        var distance = remainingFraction * remainingFraction * (1.5f - 0.5f * remainingFraction);
        var height = remainingFraction * remainingFraction * (3 - 2 * remainingFraction);
        // The helicopter flies in a curve over the trees, not in a straight line.
        return new Vector3(farOffset.X * distance, HoverHeight + ApproachHeight + (farOffset.Y - ApproachHeight) * height,
            farOffset.Z * distance) + GetSidewaysOffset(farOffset,
            remainingFraction);
    }

    static Vector3 GetSidewaysOffset(Vector3 farOffset, float remainingFraction) =>
        new Vector3(-farOffset.Z, 0, farOffset.X) / new Vector2(farOffset.X, farOffset.Z).Length() * MathF.Sin(remainingFraction * MathF.PI) * 3.5f;

    const float FlyPastSeconds = 9, MinFlyPastHeight = 5.5f;

    /// <summary>Returns a point on the path that passes over the pad. The helicopter is lowest and slowest above the pad.</summary>
    static Vector3 GetFlyPastPoint(float t)
    {
        var signedProgress = 2 * Math.Clamp(t, 0, 1) - 1;
        var farOffset = signedProgress < 0 ? entryOffset : exitOffset;
        var distance = MathF.Abs(signedProgress) * (0.35f + 0.65f * MathF.Abs(signedProgress));
        return new Vector3(farOffset.X * distance, MinFlyPastHeight + (farOffset.Y - MinFlyPastHeight) * distance * distance, farOffset.Z * distance);
    }

    sealed class RotorSound
    {
        PlayingSound? playing;

        public void SetVolume(float volume)
        {
            if (volume <= 0.01f) Stop();
            else if (playing is { IsPlaying: true }) playing.Volume = volume;
            else if (!Engine.Current.Sounds.IsSoundMuted) playing = Engine.Current.Sounds.Play("HelicopterWaits", loops: true, volume: volume);
        }

        public void Stop()
        {
            playing?.Stop();
            playing = null;
        }
    }
}
