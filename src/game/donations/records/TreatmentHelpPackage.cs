namespace Wendmoor.Donations;

/// <summary>A request for medicines for a patient, with what others have given. Patients in different hospitals may have the same ID.</summary>
/// <param name="PatientID">The patient's <see cref="HospitalCharacterInfo.ID"/>.</param>
/// <param name="SaveID">The player whose patient it is.</param>
/// <param name="FriendsSavesIDs">The friends who were notified of the request.</param>
public sealed record TreatmentHelpPackage(long PatientID, string SaveID, IReadOnlyList<MedicineAmount> MedicinesGoals, IReadOnlyList<TreatmentHelpCure> Helpers,
    IReadOnlyList<string> FriendsSavesIDs)
{
    public int GetDonatedAmount(MedicineRef medicine) =>
        Helpers.Where(cure => cure.MedicineInfo.medicine == medicine).Sum(static cure => cure.MedicineInfo.amount);

    public bool Includes(MedicineRef medicine) => MedicinesGoals.Any(goal => goal.medicine == medicine);

    public bool IsComplete => MedicinesGoals.All(goal => GetDonatedAmount(goal.medicine) >= goal.amount);
}

/// <summary>An amount of a medicine that somebody has given to a patient.</summary>
/// <param name="ID">Based on the time of the gift. Medicines that a player gives together have consecutive IDs.</param>
/// <param name="SaveID">The player whose patient it is.</param>
/// <param name="HelperSaveID">The player who gives the medicine.</param>
/// <param name="SendPush">Whether the player who asked for help should be notified immediately.</param>
public sealed record TreatmentHelpCure(long ID, long PatientID, string SaveID, MedicineAmount MedicineInfo, string HelperSaveID,
    bool IsFbFriend = false, bool SendPush = false);
