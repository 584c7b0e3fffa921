using System.Numerics;

namespace Wendmoor.Wards;

/// <summary>
/// One bed: who lies in it, or how long it stays empty. It stays the same through all moves of its room. What the player can do with it is
/// all here, so that a screen only has to ask.
/// </summary>
public sealed partial class HospitalBed(HospitalRoom? itsRoom, int localBedId)
{
    /// <summary>Saved by name.</summary>
    public enum BedStatus
    {
        /// <summary>Empty for <see cref="TimeToNextSpawn"/> more seconds.</summary>
        WaitForPatientSpawn = 0,
        /// <summary>Somebody's, also while they are away to be examined.</summary>
        OccupiedBed = 1,
        WaitForDiagnose = 2,
        /// <summary>Asks for the next patient, or has one on the way.</summary>
        WaitForPatient = 3,
        /// <summary>The answer for a number without a bed.</summary>
        NoExist = 4,
    }

    /// <summary>None for a bed that stands in a <see cref="House"/>.</summary>
    public HospitalRoom? room => itsRoom;

    /// <summary>Its number in the room.</summary>
    public int LocalBedId => localBedId;
    public BedStatus _BedStatus { get; internal set; } = BedStatus.WaitForPatient;

    public float TimeToNextSpawn { get; internal set => field = Math.Max(value, 0); }

    /// <summary>From the moment in which somebody lies down until the player cures them or sends them home.</summary>
    public BedPatientAI? Patient
    {
        get;
        internal set
        {
            field = value;
            GameState.Get().UpdateMedicinesNeededListWithPatient(value?.Info);
        }
    }

    /// <summary>Who that is, and what they need; none for an empty bed.</summary>
    public HospitalCharacterInfo? Info => Patient?.Info;

    float emptyFrom;

    /// <summary>Whoever was cured or sent home still lies in it for a moment.</summary>
    internal bool IsBeingLeft => Patient is null && Engine.Current.Clock.Time < emptyFrom;

    /// <summary>What is seen of it; none while its room is carried over ground where it can't stand.</summary>
    public Art.Bed? Bed { get; internal set; }

    /// <summary>What it shows over itself.</summary>
    public BedStatusIndicator Indicator => field ??= new(this);

    /// <summary>The middle of the mattress.</summary>
    public Vector3 Point => (House?.BedPoint ?? (Bed.IsAlive() ? Bed.Object.WorldPosition : room?.Object.WorldPosition ?? default)) with { Y = 0.5f };

    internal void Look(Art.BedState state)
    {
        if (Bed.IsAlive()) Bed.State = state;
    }
}
