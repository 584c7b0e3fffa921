using Wendmoor.Achievements;
using Wendmoor.Clinics;
using Wendmoor.Goals;

namespace Wendmoor.DevTools.Pacing;

public sealed partial class SimulatedPlayer
{
    const int MedicinesPerDoctor = 9;

    /// <summary>Takes the rewards of completed goals and achievements, and works towards some of the other goals.</summary>
    static void PursueGoals()
    {
        var goals = AllFeatures.Get<LevelGoals>().Goals;
        foreach (var goal in goals.GoalList.Objectives) goals.ClaimReward(goal);
        goals.CollectObjectivesListReward();
        foreach (var achievement in AllFeatures.Get<AchievementFeature>().Achievements.AchievementList) achievement.ClaimReward();
        foreach (var goal in goals.GoalList.Objectives.Where(static goal => !goal.IsCompleted).ToArray())
            if (goal is BuildRotatableObjective { RotatableTag: var tag }) BuildOrSaveCoins(Map.GetPrefabInfo(tag));
            else if (goal is ExpandAreaObjective { Area: var area }) BuyLand(area == HospitalArea.Hospital ? HospitalArea.Clinic : area);
            else if (goal is RenovateSpecialObjective { RotatableTag: var name }) Renovate(name);
            else if (goal is CurePatientHospitalRoomObjective { Kind: HospitalPatientType.VIP }) PrepareForVIPs();
            else if (goal is CurePatientDoctorRoomObjective { RotatableTag: var doctor } && GameData.Current.ObjectInfos.Find(doctor) is DoctorRoomInfo room)
                EnsureStock(room.cure.Entry, MedicinesPerDoctor);
    }

    /// <summary>Renovates the VIP room, and keeps one of each unlocked medicine that cures a disease, because the room's guests don't stay long.</summary>
    static void PrepareForVIPs()
    {
        Renovate("VIP_ROOM");
        foreach (var medicine in GameData.Current.Medicines.GetUnlocked(Player.hospitalLevel)
            .Where(static medicine => medicine is { Disease: not null }))
            EnsureStock(medicine, amount: 1);
    }

    static void Renovate(string name)
    {
        if (Map.ExternalRooms.FirstOrDefault(room => room.roomInfo.roomName == name) is not { } building) return;
        if (building.ExternalHouseState == EExternalHouseState.waitingForRenew && building.roomInfo.RenovationCost <= Player.GetCoinAmount())
            building.confirmRenew();
        else if (building.ExternalHouseState == EExternalHouseState.waitingForUser) building.Clicked();
    }
}
