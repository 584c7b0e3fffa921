using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Characters;

// This part of the class makes people cheer after a cure.
public abstract partial class BasePatientAI
{
    static readonly ParticleStyle CheerParticles =
        CureParticles with { Burst = 6, Rate = 9, Duration = 1.5f, Speed = new(0.7f, 1.3f), Spread = 0.7f, SpawnRadius = 0.25f, Size = new(0.16f, 0.30f) };

    /// <summary>How long people cheer before they go home, in seconds.</summary>
    protected internal const float JoySeconds = 1.75f;

    /// <summary>Makes the person jump for joy after being cured, and stay happy all the way home.</summary>
    public void Rejoice()
    {
        SetRandomHurrayAnimation();
        if (anim is null) return;
        anim.Mood = Mood.Happy;
        anim.Ailment = Ailment.None;
        RemoveHappyEffect();
        happyEffect = new SceneObject("hearts", Object) { Position = new Vector3(0, 1.1f, 0) };
        happyEffect.Add(new Particles(CheerParticles));
        if (!Engine.Current.World.Camera.Screen.Sees(Object.WorldPosition, 0)) return;
        if (isKid) SoundsController.Instance.PlayChildCured();
        else if (sprites?.Sex == (int)GenderTypes.Woman) SoundsController.Instance.PlayFemaleAdultCured();
        else SoundsController.Instance.PlayMaleAdultCured();
    }
}
