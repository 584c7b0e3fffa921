using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The panel over a diagnostic room.</summary>
public sealed class DiagnosticHover : ExaminationHover
{
    DiagnosticRoom room => (DiagnosticRoom)Owner!;

    protected override IconArt Sign => room.Kind.Sign;
    protected override WorkQueue Places => room.Queue.Places;

    // The portraits of all patients in the queue, including those who are still in bed.
    protected override IReadOnlyList<string> People => [.. room.Queue.Patients.Select(static patient => patient.Info.Portrait)];
    protected override string Status => room.currentPatient is null ? "DIAGNOSIS/NOBODY" : room.isHealing ? "DIAGNOSIS/EXAMINING" : "DIAGNOSIS/COMING";
    protected override (float, float, int) Work =>
        (room.DiagnosisTimeMastered - (int)room.DiagnoseTime, room.DiagnosisTimeMastered, room.GetSpeedUpDiagnoseCost());
    protected override int InBed => AllFeatures.Of<Ward>().Diagnosis.WaitingFor(room.Queue).Count();

    protected override void HealNow() => room.HealNow(SpeedingUp);
    protected override void EnlargeQueue() => room.EnlargeQueue(Enlarging);
    protected override void ShowCard() => AllFeatures.Of<Ward>().Diagnosis.WaitingFor(room.Queue).FirstOrDefault()?.Tap();

    /// <summary>Shows how much energy was paid for the examination of the last patient in the queue.</summary>
    public void ShowPositiveEnergyUsed()
    {
        if (LastPlace is not { } place) return;
        place.Animate(0.4f, t => place.Zoom = 1 + 0.15f * MathF.Sin(t * MathF.PI), channel: nameof(place.Zoom));
        ReferenceHolder.Get().giftSystem?.CreateItemUsed(new Vector3(place.Area.Centre, 0), room.Kind.GetPositiveEnergyCost(), 0,
            Icons.Energy, isWorldSpace: false);
        SoundsController.Instance.PlayCureInSlot();
    }
}
