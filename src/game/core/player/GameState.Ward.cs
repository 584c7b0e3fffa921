namespace Wendmoor.Core;

// Keeps track of the medicines that the patients in beds need.
public sealed partial class GameState
{
    /// <summary>
    /// Called when a patient is in bed, so that badges mark where the required medicines are made. Medicines that depend on a diagnosis are only
    /// added after the diagnosis.
    /// </summary>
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

    /// <summary>Called when the patient leaves. Removes the patient's medicines from the badges.</summary>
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
