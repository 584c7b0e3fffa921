using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Characters;

// This part of the class makes people cheer after a cure.
public abstract partial class BasePatientAI
{
    /// <summary>How long people cheer before they go home, in seconds.</summary>
    protected internal const float CureCheerSeconds = 1.75f;

    /// <summary>Makes the person jump for joy after being cured, and stay happy all the way home.</summary>
    public void Cheer()
    {
        SetRandomHurrayAnimation();
        if (anim is null) return;
        anim.Mood = Mood.Happy;
        anim.Ailment = Ailment.None;
        RemoveHappyEffect();
        happyEffect = new SceneObject("hearts", Object) { Position = new Vector3(0, 1.1f, 0) };
        happyEffect.Add(new Particles(CheerParticles));
        if (!Engine.Current.World.Camera.View.Intersects(Object.WorldPosition, radius: 0)) return;
        if (isKid) SoundsController.Instance.PlayChildCured();
        else if (sprites?.Sex == (int)GenderTypes.Woman) SoundsController.Instance.PlayFemaleAdultCured();
        else SoundsController.Instance.PlayMaleAdultCured();
    }
}
