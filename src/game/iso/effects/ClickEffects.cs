using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

/// <summary>One link in the chain of what happens when a decoration is tapped; sits on the decoration's object.</summary>
public interface IVisualEffect
{
    void RunVisualEffect();
    bool HasEnded();
}

/// <summary>Lets particles fly.</summary>
public sealed class ParticleVisualEffect(Particles particles) : Component, IVisualEffect
{
    public void RunVisualEffect()
    {
        particles.Play();
        // The tap that began it then needs no other sound.
        particles.Get<ParticleSfx>()?.Accompany();
    }

    public bool HasEnded() => !particles.IsAlive() || !particles.IsPlaying;
}

/// <summary>Starts a motion and waits for its end.</summary>
public sealed class AnimationVisualEffect(Animator animator, string AnimationToPlay, string AnimationTrigger) : Component, IVisualEffect
{
    public void RunVisualEffect() => animator.SetTrigger(AnimationTrigger);
    public bool HasEnded() => !animator.IsInTransition && animator.State != AnimationToPlay;
}

/// <summary>Brings the place into view.</summary>
public sealed class CameraMovementVisualEffect(float cameraMoveTime, Vector3 cameraMoveOffsetFromCenter) : Component, IVisualEffect
{
    BaseCameraController? Camera => Object.GetInParents<EngineController>()?.MainCamera;

    public void RunVisualEffect() =>
        Camera?.SmoothMoveToPoint(Object.WorldPosition + cameraMoveOffsetFromCenter, cameraMoveTime, false, false, 7);

    public bool HasEnded() => Camera?.CameraMovementStoped ?? true;
}

/// <summary>Runs the effects of its object one after the other, then rests until it is ready for the next tap.</summary>
public abstract class OnClickVisualEffects : Component
{
    Routine? visualEffectCaster, timer;

    /// <summary>Runs once by itself, whenever it is switched on, and answers no taps.</summary>
    public bool startAtAwake { get; init; }

    /// <summary>Shows whether a tap would do something.</summary>
    protected abstract void ToggleReadyToUseEffects(bool isReadyToUse);

    protected override void OnEnabled()
    {
        // What was resting when it was switched off is ready again.
        timer = null;
        if (startAtAwake) Cast();
    }

    /// <param name="CoolDown">Seconds until the next tap counts; none below 1.</param>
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

/// <summary>A box of fireworks. Its fuse can be seen while it is ready.</summary>
public sealed class FireWorks(SceneObject BoxWick) : OnClickVisualEffects
{
    protected override void ToggleReadyToUseEffects(bool isReadyToUse) => BoxWick.Active = isReadyToUse;
}
