using System.Numerics;

namespace Wendmoor.Wards;

/// <summary>
/// A bed and its patient, if it has one. The methods carry out what the player does with the bed, such as curing the patient. The object is kept
/// when the player moves the room.
/// </summary>
public sealed partial class HospitalBed(HospitalRoom? ward, int localBedId)
{
    /// <summary>The values are saved by name, so their names must not change.</summary>
    public enum BedStatus
    {
        /// <summary>No patient can come until <see cref="TimeToNextSpawn"/> has reached 0.</summary>
        WaitForPatientSpawn = 0,
        /// <summary>Belongs to a patient, even while they are away for an examination.</summary>
        OccupiedBed = 1,
        WaitForDiagnose = 2,
        /// <summary>Needs a patient, or has one on the way.</summary>
        WaitForPatient = 3,
        /// <summary>There is no bed with the requested id.</summary>
        NoExist = 4,
    }

    /// <summary>The ward that the bed is in; null for the VIP bed.</summary>
    public HospitalRoom? room => ward;

    /// <summary>The bed's number in the room, from 0.</summary>
    public int LocalBedId => localBedId;
    public BedStatus _BedStatus { get; internal set; } = BedStatus.WaitForPatient;

    public float TimeToNextSpawn { get; internal set => field = Math.Max(value, 0); }

    /// <summary>The patient to whom the bed belongs, from the moment when they first lie down until they are cured or leave.</summary>
    public BedPatientAI? Patient
    {
        get;
        internal set
        {
            field = value;
            GameState.Get().UpdateMedicinesNeededListWithPatient(value?.Info);
        }
    }

    /// <summary>Who the bed's patient is and what they need; null if <see cref="Patient"/> is null.</summary>
    public HospitalCharacterInfo? Info => Patient?.Info;

    double patientLeavesAt;

    /// <summary>Whether the last patient was cured or sent home a moment ago and may still be lying in the bed.</summary>
    internal bool IsPatientLeaving => Patient is null && Engine.Current.Clock.Time < patientLeavesAt;

    /// <summary>The bed's model on the map; null while the player holds the room over ground where it can't be placed.</summary>
    public Art.Bed? Model { get; internal set; }

    public BedStatusIndicator Indicator => field ??= new(this);

    public Vector3 Position =>
        (VipSystem?.BedPosition ?? (Model.IsAlive() ? Model.Object.WorldPosition : room?.Object.WorldPosition ?? default)) with { Y = 0.5f };

    internal void SetModelState(Art.BedState state)
    {
        if (Model.IsAlive()) Model.State = state;
    }
}
