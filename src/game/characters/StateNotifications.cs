namespace Wendmoor.Characters;

/// <summary>What people are told, and hand on to the state in which they are. Much of it is told to everybody: a state takes what concerns it.</summary>
public enum StateNotifications
{
    FinishedMoving = 0, AbortState = 1,

    /// <summary>The doctor calls the patient in.</summary>
    OfficeReadyToWalkIn = 2,

    OfficeMoved = 3,

    /// <summary>A room or decoration is lifted off the map, and set down again; with whether it stands where it may.</summary>
    OfficeUnAnchored = 4, OfficeAnchored = 5,

    ReceptionChanged = 6,

    /// <summary>A chair in the hall.</summary>
    ReceptionSpotFree = 7,

    /// <summary>A seat before the doctor's room is free; with its number.</summary>
    GoToDoctorWaitingSpot = 8,

    /// <summary>The patient is cured.</summary>
    GoHome = 9,

    FirstInQueue = 10, InQueue = 11, GoToPlayroomWaitingSpot = 12, ReceptionWaitingForCheckInSpotFree = 13,

    /// <summary>The patient is about to vanish and gives its seat back.</summary>
    ForceRemoveFromDoctorQueue = 14,

    ForceTeleportToHospitalBed = 15, DoctorRoomUnpacked = 16, CuresDelivered = 17, OnChildCollect = 18, SendToDiagnose = 19,
    SendToLabor = 20, CollectRewardForLabor = 21, SpeedUpRewardForLabor = 22, BloodTestSpeedUp = 23, SpeedUpMotherSpawn = 24,
    SpeedUpWaitingForLabour = 25, SpeedUpLabor = 26,
}
