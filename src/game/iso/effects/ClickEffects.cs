using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

/// <summary>A component that shows one of a decoration's effects. They run one after the other when the decoration is tapped.</summary>
public interface IVisualEffect
{
    void RunVisualEffect();
    bool HasEnded();
}

public sealed class ParticleVisualEffect(Particles particles) : Component, IVisualEffect
{
    public void RunVisualEffect()
    {
        particles.Play();
        // Start the sound of the particles in the same frame, so that the game doesn't play the general tap sound as well.
        particles.Get<ParticleSfx>()?.PlayForNewBurst();
    }

    public bool HasEnded() => !particles.IsAlive() || !particles.IsPlaying;
}

public sealed class AnimationVisualEffect(Animator animator, string AnimationToPlay, string AnimationTrigger) : Component, IVisualEffect
{
    public void RunVisualEffect() => animator.SetTrigger(AnimationTrigger);
    public bool HasEnded() => !animator.IsInTransition && animator.State != AnimationToPlay;
}

public sealed class CameraMovementVisualEffect(float cameraMoveTime, Vector3 cameraMoveOffsetFromCenter) : Component, IVisualEffect
{
    BaseCameraController? Camera => Object.GetInParents<EngineController>()?.MainCamera;

    public void RunVisualEffect() =>
        Camera?.SmoothMoveToPoint(Object.WorldPosition + cameraMoveOffsetFromCenter, cameraMoveTime);

    public bool HasEnded() => Camera?.CameraMovementStoped ?? true;
}

/// <summary>Runs the effects of its object one after the other when the object is tapped. Further taps are ignored for a while.</summary>
public abstract class OnClickVisualEffects : Component
{
    Routine? visualEffectCaster, timer;

    /// <summary>
    /// Whether the effects run by themselves whenever the object is activated, instead of when it is tapped. No object in the game sets this yet.
    /// </summary>
    public bool startAtAwake { get; init; }

    /// <summary>Shows the player whether a tap would start the effects.</summary>
    protected abstract void ToggleReadyToUseEffects(bool isReadyToUse);

    protected override void OnEnabled()
    {
        // If the object was deactivated during the cooldown, the timer has stopped, so end the cooldown here.
        if (timer is not null) ToggleReadyToUseEffects(isReadyToUse: true);
        timer = null;
        if (startAtAwake) StartEffects();
    }

    /// <param name="CoolDown">The number of seconds for which further taps are ignored. If it is less than 1, every tap counts.</param>
    public void RunVisualEffects(int CoolDown)
    {
        if (startAtAwake || timer is { IsRunning: true }) return;
        StartEffects();
        if (CoolDown >= 1) timer = StartRoutine(RunCooldown(CoolDown));
    }

    void StartEffects()
    {
        visualEffectCaster?.Stop();
        visualEffectCaster = StartRoutine(RunEffectsInTurn());
    }

    IEnumerator<float> RunEffectsInTurn()
    {
        foreach (var effect in Object.Components.OfType<IVisualEffect>().ToArray())
        {
            effect.RunVisualEffect();
            do yield return Routines.NextFrame; while (!effect.HasEnded());
        }
    }

    IEnumerator<float> RunCooldown(float seconds)
    {
        ToggleReadyToUseEffects(isReadyToUse: false);
        yield return Routines.Seconds(seconds);
        ToggleReadyToUseEffects(isReadyToUse: true);
    }
}

/// <summary>Runs the effects of a decoration, and shows an extra object while a tap would start them.</summary>
public sealed class FireWorks(SceneObject BoxWick) : OnClickVisualEffects
{
    protected override void ToggleReadyToUseEffects(bool isReadyToUse) => BoxWick.Active = isReadyToUse;
}
