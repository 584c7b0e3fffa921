using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

/// <summary>One of the effects that run in turn when a decoration is tapped. Effects are components of the decoration's scene object.</summary>
public interface IVisualEffect
{
    void RunVisualEffect();
    bool HasEnded();
}

/// <summary>Plays particles.</summary>
public sealed class ParticleVisualEffect(Particles particles) : Component, IVisualEffect
{
    public void RunVisualEffect()
    {
        particles.Play();
        // Plays the sound of the particles immediately, so that the tap that started the effect needs no other sound.
        particles.Get<ParticleSfx>()?.Accompany();
    }

    public bool HasEnded() => !particles.IsAlive() || !particles.IsPlaying;
}

/// <summary>Starts an animation and waits for its end.</summary>
public sealed class AnimationVisualEffect(Animator animator, string AnimationToPlay, string AnimationTrigger) : Component, IVisualEffect
{
    public void RunVisualEffect() => animator.SetTrigger(AnimationTrigger);
    public bool HasEnded() => !animator.IsInTransition && animator.State != AnimationToPlay;
}

/// <summary>Moves the view to the object.</summary>
public sealed class CameraMovementVisualEffect(float cameraMoveTime, Vector3 cameraMoveOffsetFromCenter) : Component, IVisualEffect
{
    BaseCameraController? Camera => Object.GetInParents<EngineController>()?.MainCamera;

    public void RunVisualEffect() =>
        Camera?.SmoothMoveToPoint(Object.WorldPosition + cameraMoveOffsetFromCenter, cameraMoveTime, false, false, 7);

    public bool HasEnded() => Camera?.CameraMovementStoped ?? true;
}

/// <summary>Runs the effects on its object one after the other. Further taps are ignored until the object has rested.</summary>
public abstract class OnClickVisualEffects : Component
{
    Routine? visualEffectCaster, timer;

    /// <summary>Whether the effects run once by themselves whenever the object is switched on, instead of when it is tapped.</summary>
    public bool startAtAwake { get; init; }

    /// <summary>Shows whether a tap would do something.</summary>
    protected abstract void ToggleReadyToUseEffects(bool isReadyToUse);

    protected override void OnEnabled()
    {
        // If the object was switched off while it was resting, it doesn't have to rest any longer.
        timer = null;
        if (startAtAwake) Cast();
    }

    /// <param name="CoolDown">Seconds until the next tap counts. Below 1, there is no rest.</param>
    public void RunVisualEffects(int CoolDown)
    {
        if (startAtAwake || timer is { IsRunning: true }) return;
        Cast();
        if (CoolDown >= 1) timer = Run(Rest(CoolDown));
    }

    void Cast()
    {
        visualEffectCaster?.Stop();
        visualEffectCaster = Run(Chain());
    }

    IEnumerator<float> Chain()
    {
        foreach (var effect in Object.Components.OfType<IVisualEffect>().ToArray())
        {
            effect.RunVisualEffect();
            do yield return Routines.NextFrame; while (!effect.HasEnded());
        }
    }

    IEnumerator<float> Rest(float seconds)
    {
        ToggleReadyToUseEffects(false);
        yield return Routines.Seconds(seconds);
        ToggleReadyToUseEffects(true);
    }
}

/// <summary>A box of fireworks. Its fuse is visible while the box is ready.</summary>
public sealed class FireWorks(SceneObject BoxWick) : OnClickVisualEffects
{
    protected override void ToggleReadyToUseEffects(bool isReadyToUse) => BoxWick.Active = isReadyToUse;
}
