namespace Wendmoor.Hospital;

// Sending the patient to a machine that finds out what they have.
public sealed partial class HospitalBed
{
    /// <summary>The queue for which the patient is meant; none when nothing about them is hidden.</summary>
    public DiagnosticQueue? Examination => Info is { RequiresDiagnosis: true } who ? AllFeatures.Of<Ward>().Diagnosis.Of(who) : null;

    /// <summary>Positive energy that the examination costs more than the player has.</summary>
    public int MissingEnergy => Examination is { } queue ? Math.Max(queue.Kind.GetPositiveEnergyCost() - GameState.Get().PositiveEnergyAmount, 0) : 0;

    /// <summary>Sends the patient, and takes the energy for it.</summary>
    public bool SetPatientToDiagnose()
    {
        if (Patient is not { MoveWithRoom: true } patient || Examination is not { } queue || MissingEnergy > 0 || !queue.Add(patient)) return false;
        GameState.Get().RemovePositiveEnergy(queue.Kind.GetPositiveEnergyCost(), EconomySource.Diagnose, queue.Kind.Tag);
        NotificationCenter.Instance.PatientSentToXRay.Invoke(new BaseNotificationEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiagnoseQueued);
        AllFeatures.Of<Ward>().Beds.UpdateAllBedsIndicators(false);
        return true;
    }
}
