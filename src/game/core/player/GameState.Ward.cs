namespace Wendmoor.Core;

// What the ward tells the player's state.
public sealed partial class GameState
{
    /// <summary>Somebody lies in bed: badges mark where their medicines are made. One that must be diagnosed first is entered when it was.</summary>
    public void UpdateMedicinesNeededListWithPatient(HospitalCharacterInfo? patient)
    {
        if (patient is null) return;
        foreach (var (medicine, amount) in patient.requiredMedicines)
        {
            var isHidden = medicine.IsDiagnosisMedicine();
            if (isHidden ? patient.RequiresDiagnosis || patient.isUpdatedDiagnosableMedicineNeeded : patient.isUpdatedNonDiagnosableMedicineNeeded) continue;
            MedicineBadgeHintsController.Get().AddMedNeededToHeal(medicine, amount, machineExist: true);
            MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(medicine.reference, amount, null, machineExist: true);
            patient.isUpdatedDiagnosableMedicineNeeded |= isHidden;
        }
        patient.isUpdatedNonDiagnosableMedicineNeeded = true;
    }

    /// <summary>The patient leaves: the badges forget what was entered.</summary>
    public static void ForgetMedicinesNeeded(HospitalCharacterInfo patient)
    {
        foreach (var (medicine, amount) in patient.requiredMedicines)
        {
            if (!(medicine.IsDiagnosisMedicine() ? patient.isUpdatedDiagnosableMedicineNeeded : patient.isUpdatedNonDiagnosableMedicineNeeded)) continue;
            MedicineBadgeHintsController.Get().RemoveMedicineNeededToHeal(medicine, amount, machineExist: true);
            MedicineBadgeHintsController.Get().RemoveOnlyNeededMedicine(medicine.reference, amount);
        }
        patient.isUpdatedDiagnosableMedicineNeeded = patient.isUpdatedNonDiagnosableMedicineNeeded = false;
    }
}
