using System.Numerics;

namespace Wendmoor.Characters;

// This part of the class plays the person's animations and sets the direction in which the person faces.
public abstract partial class BasePatientAI
{
    protected const string Walk = "Base Layer.WALK", StandIdle = "Base Layer.STAND_IDLE", BedIdle = "Base Layer.BED_IDLE";

    protected string CurrentWalkingAnimation = Walk, CurrentStandIdleAnimation = StandIdle, CurrentLayInBedAnimation = BedIdle;
    protected bool isRight = true, isFront = true;
    Routine? randomBedIdleAnimations;

    public void SetDefaultWalkingAnimation(string state) => CurrentWalkingAnimation = state;
    public void SetDefaultStandIdleAnimation(string state) => CurrentStandIdleAnimation = state;
    public void SetDefaultLayInBedAnimation(string state) => CurrentLayInBedAnimation = state;

    public void PlayWalkingAnimation() => Play(CurrentWalkingAnimation, fromStart: false);
    public void PlayStandIdleAnimation() => Play(CurrentStandIdleAnimation);
    public void PlayLayInBedAnimation() => Play(CurrentLayInBedAnimation);

    protected internal void Play(string state, bool fromStart = true)
    {
        if (anim is null) return;
        // Sitting people are animated at a slower speed, which must not carry over to walking.
        if (anim.Animation != state) anim.Speed = 1;
        if (!anim.Play(state, fromStart)) Log.Warning($"Animator - exception: people have no animation \"{state}\".");
    }

    public void SetRandomHurrayAnimation() => Play(BaseGameState.RandomNumber(0, 10) switch
    {
        9 => "Base Layer.HURRAY2",
        7 or 8 => "Base Layer.HURRAY3",
        5 or 6 => "Base Layer.HURRAY4",
        3 or 4 => "Base Layer.HURRAY5",
        _ => "Base Layer.HURRAY",
    });

    public void SetRandomStandAnimation()
    {
        var roll = BaseGameState.RandomNumber(0, 10);
        Play(roll switch { 9 => "Base Layer.STAND_SNEEZE", >= 6 => "Base Layer.STAND_TALK", >= 3 => "Base Layer.STAND_PHONE", _ => StandIdle });
        if (roll == 9) SoundsController.Instance.PlayCough();
    }

    public void SetRandomSitAnimation()
    {
        if (anim is not null) anim.Speed = BaseGameState.RandomNumber(5, 10) / 10f;
    }

    /// <summary>Notes the direction from one point to another. <see cref="ApplyDirection"/> then turns the person in that direction.</summary>
    public void CheckAnimationDirection(Vector3 actual, Vector3 next)
    {
        isFront = true;
        isRight = true;
        var dx = actual.X - next.X;
        var dz = actual.Z - next.Z;
        if (dx > 0) isRight = false; else if (dx < 0) isFront = false;
        if (dz > 0)
        {
            isFront = true;
            isRight = true;
        }
        else if (dz < 0)
        {
            isFront = false;
            isRight = false;
        }
    }

    public void SetAnimationDirection(bool isFront, bool isRight) => anim?.FaceScreenDirection(isRight ? 1 : -1, isFront ? -1 : 1);

    internal void ApplyDirection() => SetAnimationDirection(isFront, isRight);

    /// <summary>Turns the person to face forwards on a chair or bench with this rotation.</summary>
    protected internal void AlignWithSeat(Rotation seat)
    {
        (isFront, isRight) = seat switch
        {
            Rotation.North => (false, true),
            Rotation.East => (true, true),
            Rotation.South => (true, false),
            _ => (false, false),
        };
        ApplyDirection();
    }

    public Rotation GetRotation() => isFront && isRight ? Rotation.North : Rotation.East;

    protected void LieDown()
    {
        PlayLayInBedAnimation();
        randomBedIdleAnimations = StartRoutine(RandomBedIdleAnimations());
    }

    /// <summary>Makes a person in bed read or clap from time to time, until they do something else.</summary>
    IEnumerator<float> RandomBedIdleAnimations()
    {
        var random = Engine.Current.VisualRandom;
        yield return Routines.Seconds(random.Between(3f, 6));
        while (anim?.Animation == BedIdle)
        {
            var roll = random.NextFloat();
            if (roll >= 0.75f)
            {
                Play("Base Layer.BED_HANDSMACKING");
                yield return Routines.Seconds(random.Between(6f, 8));
            }
            else if (roll >= 0.35f)
            {
                Play("Base Layer.BED_READING");
                yield return Routines.Seconds(random.Between(15f, 18));
            }
            else
            {
                yield return Routines.Seconds(random.Between(3f, 8));
                continue;
            }
            // If the person has got up in the meantime, they must not lie down again.
            if (anim?.Animation is not ("Base Layer.BED_HANDSMACKING" or "Base Layer.BED_READING")) yield break;
            Play(BedIdle);
        }
    }
}
