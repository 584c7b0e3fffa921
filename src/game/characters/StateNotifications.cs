namespace Wendmoor.Hospital;

/// <summary>What people are told while they are in one of their states. The numbers are those of <see cref="BasePatientAI.Notify"/>.</summary>
public enum StateNotifications
{
    FinishedMoving = 0, AbortState = 1, OfficeReadyToWalkIn = 2, OfficeMoved = 3, OfficeUnAnchored = 4, OfficeAnchored = 5,
    ReceptionChanged = 6, ReceptionSpotFree = 7, GoToDoctorWaitingSpot = 8, GoHome = 9, FirstInQueue = 10, InQueue = 11,
    GoToPlayroomWaitingSpot = 12, ReceptionWaitingForCheckInSpotFree = 13, ForceRemoveFromDoctorQueue = 14,
    ForceTeleportToHospitalBed = 15, DoctorRoomUnpacked = 16, CuresDelivered = 17, OnChildCollect = 18, SendToDiagnose = 19,
    SendToLabor = 20, CollectRewardForLabor = 21, SpeedUpRewardForLabor = 22, BloodTestSpeedUp = 23, SpeedUpMotherSpawn = 24,
    SpeedUpWaitingForLabour = 25, SpeedUpLabor = 26,
}
