namespace Wendmoor.Characters;

/// <summary>
/// Notifications for people, who usually pass them on to their current state. Some are sent to everybody, and each state handles those that
/// concern it.
/// </summary>
public enum StateNotifications
{
    FinishedMoving = 0, AbortState = 1,

    /// <summary>The doctor calls the patient in.</summary>
    OfficeReadyToWalkIn = 2,

    OfficeMoved = 3,

    /// <summary>
    /// OfficeUnAnchored is sent when a room or decoration has been picked up, and OfficeAnchored when it has been put down or removed. The
    /// parameter is true if the object fits where it is, or if it has been removed.
    /// </summary>
    OfficeUnAnchored = 4, OfficeAnchored = 5,

    ReceptionChanged = 6,

    /// <summary>A chair in the hall has become free.</summary>
    ReceptionSpotFree = 7,

    /// <summary>The patient can go to a seat in front of the doctor's room. The parameter is the index of the seat.</summary>
    GoToDoctorWaitingSpot = 8,

    /// <summary>The patient has been cured and can go home.</summary>
    GoHome = 9,

    FirstInQueue = 10, InQueue = 11, GoToPlayroomWaitingSpot = 12, ReceptionWaitingForCheckInSpotFree = 13,

    /// <summary>The patient is about to disappear, so their seat must be freed.</summary>
    ForceRemoveFromDoctorQueue = 14,

    ForceTeleportToHospitalBed = 15, DoctorRoomUnpacked = 16, CuresDelivered = 17, OnChildCollect = 18, SendToDiagnose = 19,
    SendToLabor = 20, CollectRewardForLabor = 21, SpeedUpRewardForLabor = 22, BloodTestSpeedUp = 23, SpeedUpMotherSpawn = 24,
    SpeedUpWaitingForLabour = 25, SpeedUpLabor = 26,
}
