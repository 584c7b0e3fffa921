namespace Wendmoor.Wards;

public sealed partial class HospitalBed
{
    /// <summary>The queue for the patient's examination; null if no examination is needed.</summary>
    public DiagnosticQueue? ExaminationQueue => Info is { RequiresDiagnosis: true } info ? AllFeatures.Get<Ward>().DiagnosticQueues.GetQueue(info) : null;

    /// <summary>The positive energy that the examination costs. It is free in the last step of the lesson about examinations.</summary>
    public int ExaminationCost =>
        TutorialStatus.Runner.CurrentStepTag == StepTag.positive_energy_text ? 0 : ExaminationQueue?.Kind.GetPositiveEnergyCost() ?? 0;

    public int MissingEnergy => Math.Max(ExaminationCost - Game.Instance.gameState().PositiveEnergyAmount, 0);

    /// <summary>Sends the patient to be examined, and charges the energy for it. Returns false if this isn't possible.</summary>
    public bool SetPatientToDiagnose()
    {
        var cost = ExaminationCost;
        if (Patient is not { MoveWithRoom: true } patient || ExaminationQueue is not { } queue || MissingEnergy > 0 || !queue.Add(patient)) return false;
        Game.Instance.gameState().RemovePositiveEnergy(cost, EconomySource.Diagnose, queue.Kind.Tag);
        NotificationCenter.Instance.PatientSentToXRay.Invoke(new BaseNotificationEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseQueued);
        AllFeatures.Get<Ward>().Beds.UpdateAllBedsIndicators(medicineCollected: false);
        return true;
    }
}
