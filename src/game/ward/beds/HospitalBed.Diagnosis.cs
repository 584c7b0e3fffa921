namespace Wendmoor.Wards;

// This part of the class sends the patient to an examination.
public sealed partial class HospitalBed
{
    /// <summary>The queue for this patient's examination; null if they don't need one.</summary>
    public DiagnosticQueue? Examination => Info is { RequiresDiagnosis: true } who ? AllFeatures.Of<Ward>().Diagnosis.Of(who) : null;

    /// <summary>The positive energy that the examination costs. It is free in the last step of the lesson about examinations.</summary>
    public int EnergyCost => Guides.Engine.CurrentStepTag == StepTag.positive_energy_text ? 0 : Examination?.Kind.GetPositiveEnergyCost() ?? 0;

    /// <summary>The amount of positive energy that the player lacks for the examination.</summary>
    public int MissingEnergy => Math.Max(EnergyCost - Game.Instance.gameState().PositiveEnergyAmount, 0);

    /// <summary>Sends the patient to be examined, and charges the energy for it. Returns false if this isn't possible.</summary>
    public bool SetPatientToDiagnose()
    {
        var cost = EnergyCost;
        if (Patient is not { MoveWithRoom: true } patient || Examination is not { } queue || MissingEnergy > 0 || !queue.Add(patient)) return false;
        Game.Instance.gameState().RemovePositiveEnergy(cost, EconomySource.Diagnose, queue.Kind.Tag);
        NotificationCenter.Instance.PatientSentToXRay.Invoke(new BaseNotificationEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseQueued);
        AllFeatures.Of<Ward>().Beds.UpdateAllBedsIndicators(false);
        return true;
    }
}
