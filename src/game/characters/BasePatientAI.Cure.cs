using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Characters;

/// <summary>A room with a machine in which people are examined or cured.</summary>
public interface ITreatmentRoom
{
    /// <summary>Returns the position of the patient in the machine, which can be different for children.</summary>
    Vector3 GetMachinePosition(int kids);
}

// This part of the class is for people who are waiting for the doctor, lying in bed, or being examined or cured.
public abstract partial class BasePatientAI
{
    static readonly ParticleStyle
        CureParticles = new()
        {
            ParticlesPerSecond = 5, Shape = ParticleShape.Heart, Lifetime = new(0.8f, 1.3f), Speed = new(0.4f, 0.7f), SpawnRadius = 0.2f,
            Size = new(0.12f, 0.2f),
            Colours = [Palette.Pink, Palette.Coral], IsInFront = true,
        },
        DiagnosisParticles = CureParticles with { Shape = ParticleShape.Star, Colours = [Palette.Gold, Palette.White] },
        CheerParticles = CureParticles with
        {
            Burst = 6,
            ParticlesPerSecond = 9,
            Duration = 1.5f,
            Speed = new(0.7f, 1.3f),
            Spread = 0.7f,
            SpawnRadius = 0.25f,
            Size = new(0.16f, 0.30f),
        };

    SceneObject? happyEffect;

    /// <summary>Makes the person sit on a chair in front of the room. The chair faces the same way as the room.</summary>
    public void StartDoctorWaitingSitAnimation(RotatableObject room)
    {
        AlignWithSeat(room.actualRotation);
        Play("Base Layer.SIT_IDLE");
    }

    /// <summary>Puts the person into the room's machine and plays the animation for it. Does nothing if the room has no machine.</summary>
    public void SetHealingAnimation(RotatableObject room, int kids)
    {
        if (room is not ITreatmentRoom machine || room.info.infos.MachineWork is not { Pose: var state }) return;
        AlignWithRoom(room);
        TeleportTo(machine.GetMachinePosition(kids));
        Play(state);
    }

    void AlignWithRoom(RotatableObject room)
    {
        isFront = true;
        isRight = room!.actualRotation is Rotation.North or Rotation.South;
        ApplyDirection();
    }

    /// <summary>Puts the person into a bed, or hides the person if there is no bed.</summary>
    public virtual void LayInBed(RotatableObject room, SceneObject? bed)
    {
        if (bed is null)
        {
            Object.Active = false;
            return;
        }
        Object.Active = true;
        TeleportTo(bed.WorldPosition with { Y = 0 });
        AlignWithRoom(room);
        LieDown();
    }

    /// <summary>Shows hearts above somebody who is being cured, or stars above somebody who is being diagnosed.</summary>
    public void AddHappyEffect(RotatableObject? room)
    {
        if (happyEffect.IsAlive() || !this.IsAlive()) return;
        happyEffect = new SceneObject("happy", Object) { Position = GetHappyEffectPosition(room) };
        happyEffect.Add(new Particles(room?.info.infos.MachineWork is { Cures: true } ? CureParticles : DiagnosisParticles));
    }

    public void RemoveHappyEffect()
    {
        happyEffect?.Destroy();
        happyEffect = null;
    }

    /// <summary>Returns a position above the head and slightly to one side, depending on the machine.</summary>
    static Vector3 GetHappyEffectPosition(RotatableObject? room)
    {
        var sideOffset = room?.info.infos.MachineWork switch
        {
            { Cures: true } when room.actualRotation is Rotation.North or Rotation.South => -0.33f,
            { Cures: false } => 0.1f,
            _ => 0.42f,
        };
        return new Vector3(sideOffset, 0, -sideOffset) / MathF.Sqrt(2) + new Vector3(0, 1.2f, 0);
    }
}
