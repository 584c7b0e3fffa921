namespace Wendmoor.Wards;

// Sending the patient to a machine that finds out what they have.
public sealed partial class HospitalBed
{
    /// <summary>The queue for which the patient is meant; none when nothing about them is hidden.</summary>
    public DiagnosticQueue? Examination => Info is { RequiresDiagnosis: true } who ? AllFeatures.Of<Ward>().Diagnosis.Of(who) : null;

    /// <summary>Positive energy for the examination; the lesson about it is free.</summary>
    public int EnergyCost => Guides.Engine.CurrentStepTag == StepTag.positive_energy_text ? 0 : Examination?.Kind.GetPositiveEnergyCost() ?? 0;

    /// <summary>What the player lacks of it.</summary>
    public int MissingEnergy => Math.Max(EnergyCost - Game.Instance.gameState().PositiveEnergyAmount, 0);

    /// <summary>Sends the patient, and takes the energy for it.</summary>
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
