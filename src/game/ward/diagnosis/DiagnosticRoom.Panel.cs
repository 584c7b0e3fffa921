using System.Numerics;

namespace Wendmoor.Wards;

// What the player can do with the room: open it after construction, open its panel, finish an examination at once, and buy places in the queue.
public sealed partial class DiagnosticRoom
{
    const float IndicatorSize = 46, CostDelay = 1;

    DiagnosticHover? hover => GetOpenHover<DiagnosticHover>();
    Button? diagnosisIndicator;

    public override void OnClickWorking()
    {
        if (UIController.Current is { IsDrawerOpen: true } || map.VisitingMode) return;
        SoundsController.Instance.PlaySound(Kind.SoundName);
        machineObject?.Bounce();
        OpenPanel<DiagnosticHover>();
    }

    /// <summary>Opens the room's panel, for example from a patient's card.</summary>
    /// <param name="newPatient">Whether the player has just paid for an examination, in which case the panel shows the cost.</param>
    public void ShowDiagnosisHoover(bool newPatient = false)
    {
        if (state != State.working || UIController.Current is not { IsDrawerOpen: false }) return;
        OpenPanel<DiagnosticHover>();
        if (newPatient) Routines.RunAfter(CostDelay, () => hover?.ShowPositiveEnergyUsed());
    }

    public override void ShowPanel()
    {
        if (state == State.working) ShowDiagnosisHoover(); else base.ShowPanel();
    }

    public void CloseQueuePopup() => hover?.Close();

    internal void UpdateQueuePopup() => hover?.Refresh();

    // Diamonds ------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the price in diamonds for finishing the current examination at once.</summary>
    public int GetSpeedUpDiagnoseCost() =>
        currentPatient is null ? 0 : DiamondCostCalculator.GetCostForAction((float)ExaminationTimer.SecondsLeft, DiagnosisTimeMastered, "");

    public void HealNow(IDiamondTransactionMaker maker)
    {
        if (currentPatient is not { } patient) return;
        new DiamondOffer(GetSpeedUpDiagnoseCost(), EconomySource.SpeedUpDiagnose, Tag)
        {
            // The offer is only valid for the current examination. Finishing the next one would cost more, because none of its time has passed yet.
            IsValid = () => currentPatient == patient && patient.queueID >= 0 && shouldWork,
            SpentAmountPosition = HoverPoint with { Y = 1 },
            Deliver = () => FinishExamination(isPaid: true),
        }.Buy(maker);
    }

    public void EnlargeQueue(IDiamondTransactionMaker maker) =>
        Queue.CreateSlotOffer(onBought: static () => { }, spentAmountPosition: HoverPoint with { Y = 1 }).Buy(maker);

    // The sign over the room ----------------------------------------------------------------------------------------------

    /// <summary>Shows a sign over the room if the room is idle although a patient in bed needs it. Otherwise, and during visits, hides the sign.</summary>
    void CheckToShowIndicator()
    {
        if (currentPatient is null && shouldWork && !map.VisitingMode && UIController.Current is not null
            && Ward.DiagnosticQueues.GetBedsWaitingFor(Queue).Any())
            ShowIndicator();
        else HideIndicator();
    }

    void ShowIndicator()
    {
        if (diagnosisIndicator is { IsDestroyed: false }) return;
        var indicator = diagnosisIndicator = new Button($"{Tag} sign", Engine.Current.Ui.WorldLayer, Theme.Violet)
        {
            IsRound = true, Icon = Kind.ExaminationIcon, IconSize = IndicatorSize * 0.7f, Size = new Vector2(IndicatorSize), Pivot = Anchor.Bottom,
            Clicked = () => OnClick(forceClick: true),
            FollowedPoint = () => machinePosPatient + new Vector3(0, 2.1f, 0),
        };
        indicator.SiblingIndex = 0;
        indicator.Animate(Durations.Appear, t => indicator.Zoom = t, Ease.OutBack, channel: nameof(indicator.Zoom));
    }

    void HideIndicator()
    {
        diagnosisIndicator?.Destroy();
        diagnosisIndicator = null;
    }

    // Unwrapping ----------------------------------------------------------------------------------------------------------

    public override void OnClickWaitForUser()
    {
        if (state != State.waitingForUser || map.VisitingMode) return;
        base.OnClickWaitForUser();
        SoundsController.Instance.PlayMagicPoof();
        NotificationCenter.Instance.DummyRemoved.Invoke(new DummyRemovedEventArgs(this, Texts.Get(Kind.ShopTitle)));
        if (!TutorialStatus.Progress.IsNonLinearStepCompleted(StepTag.NL_newspaper_diagnosis)
            && Ward.DiagnosticQueues.Queues.Count(static queue => queue.Room is not null) == 2)
            NotificationCenter.Instance.SecondDiagnosticMachineOpen.Invoke(new BaseNotificationEventArgs());
    }
}
