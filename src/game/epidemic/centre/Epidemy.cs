using System.Numerics;
using Wendmoor.Events;

namespace Wendmoor.Epidemic;

/// <summary>
/// The epidemic centre alternates between outbreaks, in which boxes have to be packed, and waiting times, in which the medicines for the next
/// outbreak are already known. The first outbreak begins when the player opens the building. The countdown pauses while the helicopter is flying
/// in.
/// </summary>
public sealed partial class Epidemy : Component
{
    public const int MaxHelps = 3;

    readonly BalanceableInt epidemyOutbreakTime = BalanceableFactory.CreateEpidemyCooldownBalanceable();
    readonly WorkTimer phaseTimer;
    double phaseSeconds;

    public Epidemy() => phaseTimer = new(() => phaseSeconds);

    static EpidemicSettings Settings => EpidemicSettings.Current;
    static EpidemyPackageGenerator Generator => new(Engine.Current.Random);
    static EpidemicCentre Centre => AllFeatures.Get<EpidemicCentre>();

    /// <summary>The building. Null in the sample data that developers use to look at the screens.</summary>
    public required EpidemyObjectController? Building { get; init; }

    static EpidemyHelicopter? Helicopter => AreaMapController.Map?.GetBuilding<EpidemyHelicopter>();

    /// <summary>The number of seconds between two outbreaks. Events can change it.</summary>
    public int EpidemyOutbreakTime => Math.Max(epidemyOutbreakTime.GetBalancedValue(), 0);

    public static int EpidemyEndTime => Settings.EpidemyEndTime;

    public bool Outbreak { get; private set; }

    /// <summary>Seconds until the next outbreak. During an outbreak, this is the full waiting time between two outbreaks.</summary>
    public double TimeTillOutbreak => Outbreak ? EpidemyOutbreakTime : Math.Max(phaseTimer.SecondsLeft, 0);

    public double TimeTillEpidemyEnd => Outbreak ? Math.Max(phaseTimer.SecondsLeft, 0) : EpidemyEndTime;

    /// <summary>Whether the helicopter is on its way to the helipad. The clock of the epidemic centre is stopped until it arrives.</summary>
    public static bool IsHelicopterInAction => Helicopter is { IsComing: true };

    /// <summary>The indexes of the medicines that are needed in this outbreak or, if there is none, in the next one.</summary>
    public List<int> SelectedMedicinesIndexes { get; } = [];

    public int LevelWhileGeneratingMedicines { get; private set; }

    public IEnumerable<MedicineDatabaseEntry> ComingMedicines => SelectedMedicinesIndexes.Select(AllMedicines.At).OfType<MedicineDatabaseEntry>();

    /// <summary>The boxes of the current outbreak; empty between two outbreaks.</summary>
    public List<Package> Packages { get; } = [];

    /// <summary>How many more times the player can ask friends for help in this outbreak.</summary>
    public int HelpsCounter { get; set => field = Math.Clamp(value, 0, MaxHelps); } = MaxHelps;

    public bool AreAllBoxesPacked => Packages.Count > 0 && Packages.TrueForAll(static box => box.IsPackageFinished);

    /// <summary>Raised when the boxes, or the requests to friends to pack them, have changed.</summary>
    public event Action? Changed;

    internal void NotifyChanged()
    {
        Building?.UpdateOutbreakEffects();
        Listeners.Notify(Changed);
    }

    // The number of the place that needs help. It isn't saved, because it is calculated from the medicines.
    int PlaceNumber => SelectedMedicinesIndexes.Sum() % Math.Max(Settings.places, 1);

    public string PlaceName => Texts.Get($"EPIDEMIC/PLACE_{PlaceNumber}");
    public string Story => Texts.Get($"EPIDEMIC/STORY_{PlaceNumber}");

    // The cycle -----------------------------------------------------------------------------------------------------------

    void StartPhaseTimer(double secondsLeft)
    {
        phaseSeconds = Math.Max(secondsLeft, Outbreak ? EpidemyEndTime : EpidemyOutbreakTime);
        phaseTimer.StartWithSecondsLeft(secondsLeft);
    }

    protected override void OnFrame()
    {
        if (Building is not { IsOpened: true } || !phaseTimer.IsRunning || IsHelicopterInAction) return;
        if (!Outbreak) ShortenWaitForEvent();
        if (phaseTimer.SecondsLeft > 0) phaseTimer.Advance(Engine.Current.Clock.Delta);
        else if (!Outbreak) StartEpidemy(EpidemyEndTime, useHeli: true);
        else
        {
            StopEpidemy(EpidemyOutbreakTime);
            if (!VisitingController.Visiting) AnalyticsController.instance.ReportEpidemyFinished(isComplete: false);
        }
    }

    /// <summary>Shortens the current waiting time if an event makes outbreaks come sooner.</summary>
    void ShortenWaitForEvent()
    {
        if (StandardEventConfig.IsPartialDataIsActiveInEvent(StandardEventKeys.nextEpidemyCooldown_FACTOR) && EpidemyOutbreakTime is var wait
            && wait < phaseTimer.SecondsLeft)
            StartPhaseTimer(wait);
    }

    /// <param name="useHeli">Whether a helicopter brings the chest to the helipad. Otherwise, the chest appears there immediately.</param>
    public void StartEpidemy(double timeTillEpidemyEnd, bool useHeli)
    {
        Outbreak = true;
        StartPhaseTimer(timeTillEpidemyEnd);
        Packages.Clear();
        Packages.AddRange(Generator.GetPackagesForGivenMedicineType(LevelWhileGeneratingMedicines, [.. ComingMedicines]));
        HelpsCounter = MaxHelps;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        if (useHeli) Helicopter?.FlyInCargo();
        NotifyChanged();
        NotificationCenter.Instance.EpidemyStarting.Invoke(new BaseNotificationEventArgs());
        if (useHeli && !VisitingController.Visiting) BaseGameState.Display.ShowMessage(Texts.Get("EPIDEMIC/CALLS", PlaceName));
    }

    /// <summary>Ends the outbreak, even if some boxes haven't been packed.</summary>
    public void StopEpidemy(double secondsUntilNext)
    {
        if (!VisitingController.Visiting) BaseGameState.Display.ShowMessage(EndMessage);
        EndOutbreak(secondsUntilNext);
    }

    void EndOutbreak(double secondsUntilNext)
    {
        // Friends may have packed some of these boxes already, although the game hasn't received the news yet. The player will be paid for them later.
        if (!VisitingController.Visiting) Centre.PackageHelp.AddPendingRewards(Packages);
        Packages.Clear();
        Outbreak = false;
        StartPhaseTimer(secondsUntilNext);
        GenerateComingMedicines();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        Helicopter?.FlyInNoCargo();
        NotifyChanged();
    }

    const int ThanksCount = 4;

    string EndMessage => Texts.Get(AreAllBoxesPacked ? $"EPIDEMIC/THANKS_{Engine.Current.VisualRandom.Below(ThanksCount)}"
        : Packages.Exists(static box => box.IsPackageFinished) ? "EPIDEMIC/OVER" : "EPIDEMIC/OVER_WITHOUT_BOXES", PlaceName);

    public void GenerateComingMedicines()
    {
        LevelWhileGeneratingMedicines = VisitingController.ShownHospitalLevel;
        SelectedMedicinesIndexes.Clear();
        SelectedMedicinesIndexes.AddRange(Generator.GetAllMedicineTypeInPackages(LevelWhileGeneratingMedicines).Select(AllMedicines.GetMedicineIndex));
    }

    /// <summary>Called when the epidemic centre has just been opened. The first outbreak begins at once.</summary>
    internal void OnEpidemyUnwrap()
    {
        GenerateComingMedicines();
        StartEpidemy(EpidemyEndTime, useHeli: true);
    }

    /// <summary>
    /// Returns the number of seconds until the player should be reminded that the current or next outbreak is about to end. The reminder comes
    /// the given number of minutes before the end. Returns 0 if it is too late for one.
    /// </summary>
    public int GetDurationToEpidemyOutbreakEndWithOffsetInMinutes(int minutes) =>
        Math.Max(0, (int)(Outbreak ? TimeTillEpidemyEnd : TimeTillOutbreak + EpidemyEndTime) - minutes * 60);

    // What the player does ------------------------------------------------------------------------------------------------

    public int CalculateEpidemySpeedUpCost() => DiamondCostCalculator.GetCostForBuilding((float)TimeTillOutbreak, EpidemyOutbreakTime);

    public void SpeedUpEpidemyStartWithDiamonds(IDiamondTransactionMaker? maker) =>
        new DiamondOffer(CalculateEpidemySpeedUpCost(), EconomySource.SpeedUpEpidemy)
        {
            IsValid = () => this.IsAlive() && Building is { IsOpened: true } && !Outbreak && !IsHelicopterInAction && !VisitingController.Visiting,
            Deliver = () =>
            {
                StartEpidemy(EpidemyEndTime, useHeli: true);
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
            },
        }.Buy(maker);

    /// <summary>Packs a box and pays the reward. If the player doesn't have enough to fill the box, offers the missing amount and returns false.</summary>
    /// <param name="coinIconStart">Where the flying coins start, as a position on the canvas.</param>
    public bool PutMedicineIntoBox(Package box, Vector2? coinIconStart = null, Vector2? expIconStart = null)
    {
        if (!CanPack(box)
            || !PackagePayments.TryTakeGoodsForBox(box, EconomySource.Epidemy, () => CanPack(box),
            () => PutMedicineIntoBox(box, coinIconStart, expIconStart))) return false;
        box.MarkAsPacked();
        PackagePayments.PayReward(box.CoinsReward, box.ExpReward, coinIconStart, expIconStart);
        AnalyticsController.instance.ReportEpidemyPackageComplete(isHelp: false, box.CoinsReward, box.ExpReward, box.IsHelpRequested, box.Amount,
            box.Medicine!.reference);
        DailyTask.ReportProgress(DailyTask.DailyTaskType.CompleteAntiEpidemicBoxes);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        if (box.IsHelpRequested) Centre.PackageHelp.WithdrawRequest(box);
        NotifyChanged();
        return true;
    }

    bool CanPack(Package box) =>
        this.IsAlive() && Outbreak && !VisitingController.Visiting && box is { IsPackageFinished: false, Medicine: not null } && Packages.Contains(box);

    /// <summary>
    /// Sends the boxes if all of them are packed. This ends the outbreak and gives the player a prize, which is credited before it is shown.
    /// </summary>
    public bool ForceEpidemyEnd()
    {
        if (!Outbreak || !AreAllBoxesPacked || VisitingController.Visiting || IsHelicopterInAction) return false;
        var message = EndMessage;
        EndOutbreak(EpidemyOutbreakTime);
        AnalyticsController.instance.ReportEpidemyFinished(isComplete: true);
        var prizes = CasePrizeGenerator.StandardPrize(CaseTier.Epidemic, EconomySource.GiftBoxPrize);
        foreach (var gift in prizes) gift.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        var helicopter = Helicopter;
        var isShown = false;
        BaseGameState.Display.Show(_ => isShown = true);
        if (isShown) helicopter?.WaitForPrize();
        new PrizeBox(Texts.Get("UNBOXING_THANK_YOU_REWARD"), "Case(4)", prizes)
        {
            Closed = () =>
            {
                if (helicopter.IsAlive()) helicopter.FlyOutCargo();
                BaseGameState.Display.ShowMessage(message);
                NotificationCenter.Instance.EpidemyCompleted.Invoke(new BaseNotificationEventArgs());
            },
        }.Show();
        return true;
    }
}
