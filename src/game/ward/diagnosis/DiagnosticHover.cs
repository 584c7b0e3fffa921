using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

public sealed class DiagnosticHover : ExaminationHover
{
    DiagnosticRoom room => (DiagnosticRoom)Owner!;

    protected override IconArt ExaminationIcon => room.Kind.ExaminationIcon;
    protected override QueueCapacity Queue => room.Queue.Capacity;

    protected override IReadOnlyList<string> Portraits => [.. room.Queue.Patients.Select(static patient => patient.Info.Portrait)];
    protected override string StatusKey => room.currentPatient is null ? "DIAGNOSIS/NOBODY" : room.isHealing ? "DIAGNOSIS/EXAMINING" : "DIAGNOSIS/COMING";
    protected override (float, float, int) ExaminationProgress =>
        (room.DiagnosisTimeMastered - (int)room.ExaminationSecondsDone, room.DiagnosisTimeMastered, room.GetSpeedUpDiagnoseCost());
    protected override int BedPatientsToExamineCount => AllFeatures.Get<Ward>().DiagnosticQueues.GetBedsWaitingFor(room.Queue).Count();

    protected override void FinishNow() => room.HealNow(SpeedUpTransaction);
    protected override void EnlargeQueue() => room.EnlargeQueue(EnlargeTransaction);
    protected override void OpenPatientCard() => AllFeatures.Get<Ward>().DiagnosticQueues.GetBedsWaitingFor(room.Queue).FirstOrDefault()?.HandleTap();

    /// <summary>Shows how much energy was paid for the examination of the last patient in the queue.</summary>
    public void ShowPositiveEnergyUsed()
    {
        if (LastQueueElement is not { } queueElement) return;
        queueElement.Animate(0.4f, t => queueElement.Zoom = 1 + 0.15f * MathF.Sin(t * MathF.PI), channel: nameof(queueElement.Zoom));
        ReferenceHolder.Get().giftSystem?.CreateItemUsed(new Vector3(queueElement.Area.Centre, 0), room.Kind.GetPositiveEnergyCost(), delay: 0,
            Icons.Energy, isWorldSpace: false);
        SoundsController.Instance.PlayCureInSlot();
    }
}
