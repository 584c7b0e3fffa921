using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.Vip;

/// <summary>Manages the visits of VIPs, the helicopter that brings them, and the levels of the ward and the helipad.</summary>
public sealed partial class VIPSystemManager : Component, IVipSystem
{
    const int FirstVipDelay = 2, speedUpFeeLo = 12, speedUpFeeHi = 20;
    const float BedDelay = 5;

    readonly List<int> freeVIPIDs = [];
    KeyValuePair<MedicineDatabaseEntry, int>[]? requiredMedicines;
    HeliController heli = null!;
    double timeLeft;
    bool isCountingDown;

    /// <summary>Whether the next VIP has been chosen but hasn't arrived yet.</summary>
    bool isNextVipChosen;

    internal VipRoom Building { get; init; } = null!;
    internal IVipBed? Bed { get; private set; }
    internal SceneObject? BedObject => Building.Bed.IsAlive() ? Building.Bed.Object : null;

    /// <summary>The VIP who is at the hospital, even if they are already on the way back to the helicopter; null if there is none.</summary>
    public VIPPersonController? currentVip { get; private set; }

    /// <summary>Whether there is a VIP who hasn't been discharged yet.</summary>
    public bool VIPinside => currentVip is { goHome: false };

    /// <summary>Whether the countdown has reached 0 but the VIP hasn't arrived yet. Only meaningful once the player has opened the ward.</summary>
    public bool VIPInHeli => secondsLeft == 0 && currentVip is null;

    /// <summary>The seconds left in the countdown to the next VIP, not counting the current second; 0 if there is no countdown.</summary>
    public int secondsLeft => isCountingDown ? Math.Max((int)Math.Ceiling(timeLeft) - 1, 0) : 0;

    public int TotalVIPCured { get; private set; }

    /// <summary>If false, it costs more to make the next VIP come at once, because the latest one wasn't cured.</summary>
    public bool LastVIPHealed { get; private set; } = true;
    public int CurrentSpeedUpFee => IsSpeedUpLesson ? 0 : LastVIPHealed ? speedUpFeeLo : speedUpFeeHi;

    /// <summary>Whether the tutorial is showing how to make the next VIP come at once, which is free during this lesson.</summary>
    public bool IsSpeedUpLesson => CanCallNextVip && TutorialStatus.ShowTutorials && TutorialStatus.Progress.CurrentStepTag == StepTag.vip_speedup_2;

    /// <summary>Whether the player can skip the countdown to the next VIP. This isn't possible while the last one is still at the hospital.</summary>
    public bool CanCallNextVip => isCountingDown && timeLeft > 0 && currentVip is null;

    public SceneObject Helipod { get; private set; } = null!;

    protected override void OnCreated()
    {
        var pad = new Vector3(47.5f, 0.06f, 53.5f);
        Helipod = new SceneObject("Helipod", Object.Parent) { Position = pad };
        heli = new SceneObject("Helicopter", Object.Parent).Add(new HeliController { PadPosition = pad, Landed = () => { if (Bed is null) SpawnLeo(); else SpawnNewVIP(); } });
        StandardEventConfig.Activated += OnGameEventActivate;
    }

    protected override void OnDestroyed() => StandardEventConfig.Activated -= OnGameEventActivate;

    /// <summary>
    /// Makes the helicopter fly over the hospital without landing, and returns it. Returns null if the ward is open or the helicopter is busy.
    /// </summary>
    public SceneObject? StartFlyBy() => Building.IsOpened || heli.VehicleBusy ? null : heli.StartTutorialFlyBy();

    // Countdown -----------------------------------------------------------------------------------------------------------

    internal void StartCounting(double seconds)
    {
        timeLeft = Math.Max(seconds, 0);
        isCountingDown = true;
        Bed?.ScheduleNextVip(secondsLeft);
        if (secondsLeft == 0) ChooseNextVip();
    }

    /// <summary>
    /// Chooses the next VIP, unless this has already been done. The choice is saved, so that the same VIP comes if the game is closed and started
    /// again.
    /// </summary>
    void ChooseNextVip()
    {
        if (!isNextVipChosen) DefineVIP();
        isNextVipChosen = true;
    }

    internal void StartCountingExtraSeconds() => StartCounting(arriveIntervalSeconds);

    protected override void OnFrame()
    {
        if (VisitingController.Visiting) return;
        if (Bed is null)
        {
            UpdateLeoVisit();
            return;
        }
        var elapsed = Engine.Current.Clock.Delta;
        if (isCountingDown) AdvanceCountdown(elapsed);
        else if (VIPinside) ReducePatience(elapsed);
        // If the last VIP has disappeared without being discharged, the next countdown begins here.
        else if (!heli.VehicleBusy) StartCountingExtraSeconds();
        if (heli.IsOnPad && currentVip is null) heli.DepartVIP();
    }

    /// <summary>If VIPs come sooner during the current event, shortens the countdown to the next one.</summary>
    void OnGameEventActivate()
    {
        if (StandardEventConfig.IsPartialDataIsActiveInEvent(StandardEventKeys.nextVIPArriveCooldown_FACTOR) && isCountingDown
            && arriveIntervalSeconds < timeLeft)
            StartCounting(arriveIntervalSeconds);
    }

    void AdvanceCountdown(double elapsed)
    {
        if (timeLeft > 0)
        {
            timeLeft = Math.Max(timeLeft - elapsed, 0);
            Bed!.ScheduleNextVip(secondsLeft);
        }
        if (secondsLeft == 0) ChooseNextVip();
        if (timeLeft > 0) return;
        if (heli.VehicleBusy || currentVip is not null) return;
        isCountingDown = false;
        NotificationCenter.Instance.SkipVipSpeedupTutorial.Invoke(new BaseNotificationEventArgs());
        heli.EngineOn();
        RaiseChanged();
    }

    /// <summary>Reduces the VIP's patience by the elapsed seconds. The VIP leaves when there is none left.</summary>
    void ReducePatience(double elapsed)
    {
        if (currentVip is not { } vip) return;
        vip.Patience -= elapsed;
        if (vip.Patience > 0) return;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.VIP), stepNumber: 4, "VipNotCured");
        if (Bed!.Patient == vip) Bed.DismissVip(BedDelay);
        else
        {
            vip.GoChange(isCured: false, BedDelay);
            OnBedFreed(vip, isCured: false);
        }
    }

    internal void EmulateTime(TimePassedObject timeAway)
    {
        if (Bed is not null && isCountingDown) AdvanceCountdown(timeAway.GetTimePassed());
    }

    // VIPs ----------------------------------------------------------------------------------------------------------------

    void SpawnNewVIP()
    {
        ChooseNextVip();
        isNextVipChosen = false;
        CreateVip().SetJustArrivedState();
        LastVIPHealed = IsFirstVip;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.VIP), stepNumber: 1, "VipSpawned");
        NotificationCenter.Instance.VIPSpawned.Invoke(new BaseNotificationEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.VIPArrived, isAutomatic: true);
        RaiseChanged();
    }

    VIPPersonController CreateVip()
    {
        currentVip = VIPPersonController.Create(this, Math.Max(VIPDatabase.Read().IndexOf(VIPDefinition), 0));
        currentVip.Info.SetRequiredMedicines(GetRequiredMedicines());
        currentVip.Patience = vipCureTImeSeconds;
        return currentVip;
    }

    /// <summary>Whether the current VIP is the first patient of the new ward, who is always Leo.</summary>
    bool IsFirstVip => VIPDefinition == LeoDefinition && TotalVIPCured == 0 && freeVIPIDs.Count == VIPDatabase.Read().guests.Length - 1;

    /// <summary>Chooses the next VIP. Leo comes first, then the others in random order, and nobody comes twice in a row.</summary>
    void DefineVIP()
    {
        if (freeVIPIDs.Count == 0) GenerateFreeVIPIDs();
        var isFirst = VIPDefinition is null && TotalVIPCured == 0 && !VisitingController.Visiting;
        var id = isFirst ? VIPDatabase.Read().IndexOf(LeoDefinition) : freeVIPIDs[BaseGameState.RandomNumber(freeVIPIDs.Count)];
        VIPDefinition = VIPDatabase.Read().guests[id].definition;
        if (freeVIPIDs.Count == 1) GenerateFreeVIPIDs();
        freeVIPIDs.Remove(id);
    }

    void GenerateFreeVIPIDs()
    {
        freeVIPIDs.Clear();
        freeVIPIDs.AddRange(Enumerable.Range(0, VIPDatabase.Read().guests.Length));
    }

    /// <summary>Identifies the most recently chosen VIP, who may still be on the way; null if none has been chosen.</summary>
    public string? VIPDefinition { get; private set; }

    /// <summary>Returns the medicines that the current VIP needs or, if nobody is waiting for a cure, those that the next VIP will need.</summary>
    public KeyValuePair<MedicineDatabaseEntry, int>[] GetRequiredMedicines()
    {
        if (requiredMedicines is null or { Length: 0 }) SetRequiredMedicines();
        return requiredMedicines!;
    }

    void SetRequiredMedicines() => requiredMedicines =
        new RequiredMedicinesRandomizer(GameState.Get(), VisitingController.Visiting).GetRandomMedicines(isVIP: true);

    /// <summary>Makes the helicopter take off with the VIP. The tutorial does this even if the VIP is still on the way to the helicopter.</summary>
    internal void DepartVIP()
    {
        currentVip?.IsoDestroy();
        currentVip = null;
        // The countdown usually starts earlier, when the VIP is discharged.
        if (!isCountingDown) StartCountingExtraSeconds();
        if (heli.IsOnPad) heli.DepartVIP();
        RaiseChanged();
    }

    internal void HandleVipRemoved(VIPPersonController vip)
    {
        if (currentVip == vip) currentVip = null;
    }

    internal void RaiseChanged() => Listeners.Notify(Changed);

    internal event Action? Changed;

    // The bed -------------------------------------------------------------------------------------------------------------

    Bed? IVipSystem.Bed => Building.Bed;
    Vector3 IVipSystem.BedPosition => BedObject?.WorldPosition ?? Building.Object.WorldPosition;
    int IVipSystem.SpeedUpPrice => CurrentSpeedUpFee;
    string IVipSystem.WaitingText => Texts.Get(secondsLeft > 0 ? "VIP_BED_WAITS" : "VIP_BED_FOLLOWS");
    void IVipSystem.OnBedTapped() => Building.Clicked();

    internal DiamondOffer CreateSpeedUpOffer(Action onBought) => new(CurrentSpeedUpFee, EconomySource.SpeedUpVIP)
    {
        IsValid = () => CanCallNextVip,
        Deliver = () =>
        {
            ((IVipSystem)this).CallNextVip();
            onBought();
        },
    };

    void IVipSystem.CallNextVip()
    {
        StartCounting(seconds: 0);
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.VIP), stepNumber: 0, "VipSpeedUpSpawn");
    }

    public void OnBedFreed(BedPatientAI vip, bool isCured)
    {
        SetRequiredMedicines();
        LastVIPHealed = isCured;
        StartCountingExtraSeconds();
        if (isCured)
        {
            CureVip(1);
            GivePresent();
            NotificationCenter.Instance.VipPatientCured.Invoke(new BaseNotificationEventArgs());
        }
        else NotificationCenter.Instance.VipNotCured.Invoke(new BaseNotificationEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.VIPHealed);
        RaiseChanged();
    }

    /// <summary>Gives the player a present from a VIP who has been cured. The player owns the contents immediately, but sees the box later.</summary>
    void GivePresent()
    {
        const float Delay = 3;
        var gifts = CasePrizeGenerator.PrepareCasePrizeForVip();
        foreach (var gift in gifts) gift.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        new PrizeBox(Texts.Get("UNBOXING_VIP_GIFT"), "Case(3)", gifts) { WaitsForIdle = true, Closed = HandlePresentClosed }.Show(Delay);
    }

    void HandlePresentClosed()
    {
        var events = NotificationCenter.Instance;
        events.PackageCollected.Invoke(new BaseNotificationEventArgs());
        events.TreasurePopUpClosed.Invoke(new TreasurePopUpClosedArgs());
        if (IsFirstUpgradeDue) events.CuredVipCountIsEnough.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Whether enough VIPs have been cured for the ward's first upgrade, and neither the ward nor the helipad has been upgraded yet.</summary>
    public bool IsFirstUpgradeDue => Bed is not null && vipMastership is { MasteryLevel: 0, CanBeUpgraded: true } && heliMastership.MasteryLevel == 0;

    void CureVip(int amount)
    {
        TotalVIPCured += amount;
        vipMastership.AddMasteryProgress(amount);
        heliMastership.AddMasteryProgress(amount);
    }
}
