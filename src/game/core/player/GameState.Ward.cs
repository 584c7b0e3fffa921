namespace Wendmoor.Core;

// Keeps track of the medicines that the patients in beds need.
public sealed partial class GameState
{
    /// <summary>
    /// Notes which medicines a patient in bed needs, so that they are marked with badges. Medicines that depend on a diagnosis are only noted
    /// after the diagnosis.
    /// </summary>
    public void UpdateMedicinesNeededListWithPatient(HospitalCharacterInfo? patient)
    {
        if (patient is null) return;
        foreach (var (medicine, amount) in patient.requiredMedicines)
        {
            var isHidden = medicine.IsDiagnosisMedicine();
            if (isHidden ? patient.RequiresDiagnosis || patient.isUpdatedDiagnosableMedicineNeeded : patient.isUpdatedNonDiagnosableMedicineNeeded) continue;
            MedicineBadgeHintsController.Get().AddMedNeededToHeal(medicine, amount, machineExist: true);
            MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(medicine.reference, amount, producedIn: null, machineExist: true);
            patient.isUpdatedDiagnosableMedicineNeeded |= isHidden;
        }
        patient.isUpdatedNonDiagnosableMedicineNeeded = true;
    }

    /// <summary>Undoes <see cref="UpdateMedicinesNeededListWithPatient"/>.</summary>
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
