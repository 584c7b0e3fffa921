namespace Wendmoor.Donations;

/// <summary>What somebody in bed needs, and what has been given for them. Patients of two hospitals may have the same number.</summary>
/// <param name="PatientID">As <see cref="HospitalCharacterInfo.ID"/>.</param>
/// <param name="SaveID">Whose patient it is.</param>
/// <param name="FriendsSavesIDs">Who was asked by name.</param>
public sealed record TreatmentHelpPackage(long PatientID, string SaveID, IReadOnlyList<MedicineAmount> MedicinesGoals, IReadOnlyList<TreatmentHelpCure> Helpers,
    IReadOnlyList<string> FriendsSavesIDs)
{
    public int GetDonatedAmount(MedicineRef medicine) =>
        Helpers.Where(cure => cure.MedicineInfo.medicine == medicine).Sum(static cure => cure.MedicineInfo.amount);

    public bool IsComplete => MedicinesGoals.All(goal => GetDonatedAmount(goal.medicine) >= goal.amount);
}

/// <summary>So much of a medicine that somebody has given a patient.</summary>
/// <param name="ID">The donor's clock in milliseconds; what is given at once has numbers one after another.</param>
/// <param name="SaveID">Whose patient it is.</param>
/// <param name="HelperSaveID">Who gives.</param>
/// <param name="SendPush">The owner should hear of it at once.</param>
public sealed record TreatmentHelpCure(long ID, long PatientID, string SaveID, MedicineAmount MedicineInfo, string HelperSaveID,
    bool IsFbFriend = false, bool SendPush = false);
