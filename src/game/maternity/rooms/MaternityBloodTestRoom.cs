namespace Wendmoor.Maternity;

/// <summary>
/// The room for the blood test, which determines the vitamins that a mother needs. During a test, bubbles rise from a large heart. Results float
/// over the room until the player collects them. The room's saved line ends with a part such as ";4/12", which contains the number of places in
/// the queue and the number of tests so far.
/// </summary>
public sealed class MaternityBloodTestRoom : RotatableObject, IInfoSubject
{
    const float ResultDelay = 0.5f, CollectInterval = 0.15f, AutoCollectDelay = 0.75f;

    Routine? collectRoutine;

    public BloodTestQueue Queue { get; }

    public int BloodTestAnalyzed { get; private set; }

    int IInfoSubject.CompletedWorkCount => BloodTestAnalyzed;

    public MaternityBloodTestRoom() => Queue = new(AddResult);

    public override void AddToMap()
    {
        base.AddToMap();
        Mothers.Current.BloodTestRoom = this;
        UpdateAnimation();
    }

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (state != State.working) return;
        Queue.ResumeTests();
        UpdateAnimation();
    }

    void UpdateQueuePopup() => GetOpenHover<BloodTestHover>()?.Refresh();

    void UpdateAnimation()
    {
        if (MovingParts is { } heart) heart.IsWorking = Queue.FirstMother is not null;
    }

    public override void IsoDestroy()
    {
        if (Mothers.Current.BloodTestRoom == this) Mothers.Current.BloodTestRoom = null;
        base.IsoDestroy();
    }

    // Results -------------------------------------------------------------------------------------------------------------

    void AddResult(MaternityPatientAI mother)
    {
        BloodTestAnalyzed++;
        ShowResult(mother);
    }

    /// <summary>Shows the result of a mother's test over the room, unless it is already there.</summary>
    internal void ShowResult(MaternityPatientAI mother)
    {
        if (Collectables.Any(result => result.patientID == mother.ID)) return;
        CreateCollectable(medicine: null, amount: 1, isPositiveEnergy: false, patientID: mother.ID);
        HideLastCollectableFor(ResultDelay);
    }

    public override void OnClickWorking()
    {
        if (UIController.Current is { IsDrawerOpen: true } || map.VisitingMode
            || TutorialStatus.Progress.CurrentStepTag == StepTag.maternity_labor_room_completed) return;
        if (Collectables.Count > 0) CollectAll(delay: 0);
        else ShowPanel();
    }

    public override void ShowPanel()
    {
        if (state == State.working) OpenPanel<BloodTestHover>();
    }

    public void CollectResults()
    {
        MoveCameraToThisRoom();
        CollectAll(AutoCollectDelay);
    }

    void CollectAll(float delay)
    {
        if (collectRoutine is not { IsRunning: true }) collectRoutine = StartRoutine(CollectOneByOne(delay));
    }

    IEnumerator<float> CollectOneByOne(float delay)
    {
        if (delay > 0) yield return Routines.Seconds(delay);
        // The newest result is collected first.
        collectables?.Reverse();
        while (Collectables.Count > 0)
        {
            CollectCollectable();
            yield return Routines.Seconds(CollectInterval);
        }
    }

    /// <summary>
    /// Collects the next result, for which the player gets experience points. If the mother is still waiting for it, this also determines which
    /// vitamins she needs.
    /// </summary>
    public override void CollectCollectable(bool overflowStorage = false)
    {
        if (map.VisitingMode || Collectables.Count == 0) return;
        var rewardPosition = RewardPoint;
        var mother = Mothers.Current.Find(TakeFirstCollectable().patientID);
        var points = mother?.Info.GetExpForStage(MaternityCharacterInfo.Stage.Diagnose) ?? MaternityCoreLoopParametersHolder.GetBloodTestExpReward();
        Game.Instance.gameState().Give(new Gift(ResourceType.Exp, points) { MapPosition = rewardPosition }, EconomySource.BloodTestCollected);
        // Only pass on the result if the mother is still waiting for it. If she is waiting for her vitamins, ReceiveTestResult would treat them as delivered.
        if (mother is { Tag: MaternityPatientStateTag.WFDR }) mother.ReceiveTestResult(rewardPosition);
        SoundsController.Instance.PlayReward();
    }

    // Diamonds ------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the price in diamonds for finishing the current test immediately.</summary>
    public int GetSpeedUpDiagnoseCost() => Queue.FirstMother is not { } mother || Mothers.IsBeforeFirstDeparture ? 0
        : DiamondCostCalculator.GetCostForAction((float)Math.Ceiling(mother.TimeLeft), MaternityCoreLoopParametersHolder.BloodTestTime);

    public void HealNow(IDiamondTransactionMaker maker)
    {
        if (Queue.FirstMother is not { } mother) return;
        var offer = new DiamondOffer(GetSpeedUpDiagnoseCost(), EconomySource.SpeedUpBloodTest, Tag)
        {
            // Another mother may be first in the queue by the time the player confirms the purchase with a second tap.
            IsValid = () => Queue.FirstMother == mother,
            SpentAmountPosition = HoverPoint with { Y = 1 },
            Deliver = () =>
            {
                mother.Notify(StateNotifications.BloodTestSpeedUp);
                UpdateQueuePopup();
                CollectAll(AutoCollectDelay);
            },
        };
        if (!offer.IsAffordable) BaseGameState.Display.ShowMessage(Toast.TooFewDiamonds);
        offer.Buy(maker);
    }

    public void EnlargeQueue(IDiamondTransactionMaker maker) =>
        Queue.Capacity.CreateOffer(Tag, spentAmountPosition: HoverPoint with { Y = 1 }, isOwnerUsable: () => this.IsAlive(), onBought: UpdateQueuePopup)
        .Buy(maker);

    // The record ----------------------------------------------------------------------------------------------------------

    public override string SaveToString() =>
        $"{base.SaveToString()};{Queue.Capacity.GetCheckedSize("QueueSize")}/{Checkers.CheckedAmount(BloodTestAnalyzed, 0, int.MaxValue, "amountOfCuredPatients")}";

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        var roomData = str.Split(';').ElementAtOrDefault(1)?.Split('/');
        Queue.Capacity.SetSize(Queue.Capacity.ParseSize(roomData?.ElementAtOrDefault(0)));
        BloodTestAnalyzed = SaveText.TryParse(roomData?.ElementAtOrDefault(1), out int testCount) ? Math.Max(testCount, 0) : 0;
    }

    // Every mother needs the test, and the player couldn't take the room out of storage again.
    protected override bool MustStayOnMap => true;

    protected override int RefundedDiamonds => Queue.Capacity.GetTotalPrice(Queue.Capacity.ParseSize(LastSubclassPart.Split(';', '/').ElementAtOrDefault(1)));
}
