using System.Numerics;
using Wendmoor.Events;

namespace Wendmoor.Epidemic;

/// <summary>
/// The epidemic centre's cycle: a wait, in which is known already what the next outbreak will ask for, and the outbreak with its boxes. It
/// goes on for ever from the day on which the house is opened, and stands still while the helicopter comes.
/// </summary>
public sealed partial class Epidemy : Component
{
    public const int MostHelps = 3;

    readonly BalanceableInt epidemyOutbreakTime = BalanceableFactory.CreateEpidemyCooldownBalanceable();
    readonly WorkClock phase;
    double length;

    public Epidemy() => phase = new(() => length);

    static EpidemicNumbers Numbers => EpidemicNumbers.Current;
    static EpidemyPackageGenerator Generator => new(Engine.Current.Chance);
    static EpidemicCentre Centre => AllFeatures.Of<EpidemicCentre>();

    /// <summary>Null for a sample.</summary>
    public required EpidemyObjectController? House { get; init; }

    static EpidemyHelicopter? Helicopter => AreaMapController.Map?.Building<EpidemyHelicopter>();

    /// <summary>Seconds between two outbreaks, as it is now.</summary>
    public int EpidemyOutbreakTime => Math.Max(epidemyOutbreakTime.GetBalancedValue(), 0);

    public static int EpidemyEndTime => Numbers.EpidemyEndTime;

    /// <summary>Somebody needs boxes.</summary>
    public bool Outbreak { get; private set; }

    /// <summary>Seconds until the next outbreak.</summary>
    public double TimeTillOutbreak => Outbreak ? EpidemyOutbreakTime : Math.Max(phase.Left, 0);

    public double TimeTillEpidemyEnd => Outbreak ? Math.Max(phase.Left, 0) : EpidemyEndTime;

    /// <summary>It comes, and nothing else happens until it is there.</summary>
    public static bool IsHelicopterInAction => Helicopter is { IsComing: true };

    /// <summary>What this outbreak asks for, or the next one.</summary>
    public List<int> SelectedMedicinesIndexes { get; } = [];

    /// <summary>That of the hospital when they were chosen.</summary>
    public int LevelWhileGeneratingMedicines { get; private set; }

    public IEnumerable<MedicineDatabaseEntry> ComingMedicines => SelectedMedicinesIndexes.Select(AllMedicines.At).OfType<MedicineDatabaseEntry>();

    /// <summary>The boxes of the outbreak; none between two.</summary>
    public List<Package> Packages { get; } = [];

    /// <summary>So often friends may still be asked in this outbreak.</summary>
    public int HelpsCounter { get; set => field = Math.Clamp(value, 0, MostHelps); } = MostHelps;

    public bool IsComplete => Packages.Count > 0 && Packages.TrueForAll(static box => box.IsPackageFinished);

    /// <summary>A box was packed or asked for, or all of them are others.</summary>
    public event Action? Changed;

    internal void TellChange()
    {
        House?.ShowWork();
        Listeners.Tell(Changed);
    }

    // The place in need isn't saved: what it asks for tells which one it is.
    int Place => SelectedMedicinesIndexes.Sum() % Math.Max(Numbers.places, 1);

    public string PlaceName => Texts.Get($"EPIDEMIC/PLACE_{Place}");
    public string Story => Texts.Get($"EPIDEMIC/STORY_{Place}");

    // The cycle -----------------------------------------------------------------------------------------------------------

    void Count(double left)
    {
        length = Math.Max(left, Outbreak ? EpidemyEndTime : EpidemyOutbreakTime);
        phase.StartWithLeft(left);
    }

    protected override void OnFrame()
    {
        if (House is not { IsOpened: true } || !phase.IsRunning || IsHelicopterInAction) return;
        if (!Outbreak) HurryForEvent();
        if (phase.Left > 0) phase.Run(Engine.Current.Clock.Delta);
        else if (!Outbreak) StartEpidemy(EpidemyEndTime, useHeli: true);
        else
        {
            StopEpidemy(EpidemyOutbreakTime);
            if (!VisitingController.Visiting) AnalyticsController.instance.ReportEpidemyFinished(false);
        }
    }

    /// <summary>An event that lets outbreaks come sooner counts for the one that is awaited, too.</summary>
    void HurryForEvent()
    {
        if (StandardEventConfig.IsPartialDataIsActiveInEvent(StandardEventKeys.nextEpidemyCooldown_FACTOR) && EpidemyOutbreakTime is var wait
            && wait < phase.Left)
            Count(wait);
    }

    /// <summary>Somewhere everybody has caught something.</summary>
    /// <param name="useHeli">The helicopter brings the chest; without it the chest stands there already.</param>
    public void StartEpidemy(double timeTillEpidemyEnd, bool useHeli)
    {
        Outbreak = true;
        Count(timeTillEpidemyEnd);
        Packages.Clear();
        Packages.AddRange(Generator.GetPackagesForGivenMedicineType(LevelWhileGeneratingMedicines, [.. ComingMedicines]));
        HelpsCounter = MostHelps;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        if (useHeli) Helicopter?.FlyInCargo();
        TellChange();
        NotificationCenter.Instance.EpidemyStarting.Invoke(new BaseNotificationEventArgs());
        if (useHeli && !VisitingController.Visiting) BaseGameState.Display.Say(Texts.Get("EPIDEMIC/CALLS", PlaceName));
    }

    /// <summary>The outbreak is over, whatever has become of the boxes.</summary>
    /// <param name="time">Seconds until the next one.</param>
    public void StopEpidemy(double time)
    {
        if (!VisitingController.Visiting) BaseGameState.Display.Say(Goodbye);
        End(time);
    }

    void End(double time)
    {
        // Friends may have packed boxes that the player hasn't heard of; those are paid later, by what they were worth.
        if (!VisitingController.Visiting) Centre.Help.Owe(Packages);
        Packages.Clear();
        Outbreak = false;
        Count(time);
        GenerateComingMedicines();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        Helicopter?.FlyInNoCargo();
        TellChange();
    }

    const int Thanks = 4;

    string Goodbye => Texts.Get(IsComplete ? $"EPIDEMIC/THANKS_{Engine.Current.LooksChance.Below(Thanks)}"
        : Packages.Exists(static box => box.IsPackageFinished) ? "EPIDEMIC/OVER" : "EPIDEMIC/OVER_WITHOUT_BOXES", PlaceName);

    public void GenerateComingMedicines()
    {
        LevelWhileGeneratingMedicines = VisitingController.LevelHere;
        SelectedMedicinesIndexes.Clear();
        SelectedMedicinesIndexes.AddRange(Generator.GetAllMedicineTypeInPackages(LevelWhileGeneratingMedicines).Select(AllMedicines.GetMedicineIndex));
    }

    /// <summary>The house has just been opened: somebody has waited for that.</summary>
    internal void OnEpidemyUnwrap()
    {
        GenerateComingMedicines();
        StartEpidemy(EpidemyEndTime, useHeli: true);
    }

    /// <summary>Seconds until this outbreak ends, or the next one, less some minutes.</summary>
    public int GetDurationToEpidemyOutbreakEndWithOffsetInMinutes(int minutes) =>
        Math.Max(0, (int)(Outbreak ? TimeTillEpidemyEnd : TimeTillOutbreak + EpidemyEndTime) - minutes * 60);

    // What the player does ------------------------------------------------------------------------------------------------

    /// <summary>In diamonds, for an outbreak now.</summary>
    public int CalculateEpidemySpeedUpCost() => DiamondCostCalculator.GetCostForBuilding((float)TimeTillOutbreak, EpidemyOutbreakTime);

    public void SpeedUpEpidemyStartWithDiamonds(IDiamondTransactionMaker? maker) =>
        new DiamondOffer(CalculateEpidemySpeedUpCost(), EconomySource.SpeedUpEpidemy)
        {
            Stands = () => this.IsAlive() && House is { IsOpened: true } && !Outbreak && !IsHelicopterInAction && !VisitingController.Visiting,
            Deliver = () =>
            {
                StartEpidemy(EpidemyEndTime, useHeli: true);
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
            },
        }.Take(maker);

    /// <summary>The player packs a box, or is offered what is missing for it.</summary>
    /// <param name="coinsFrom">Where the reward's icons set off.</param>
    public bool PutMedicineIntoBox(Package box, Vector2? coinsFrom = null, Vector2? expFrom = null)
    {
        if (!IsOpen(box) || !PackageGoods.Take(box, EconomySource.Epidemy, () => IsOpen(box), () => PutMedicineIntoBox(box, coinsFrom, expFrom))) return false;
        box.Finish();
        PackageGoods.Pay(box.CoinsReward, box.ExpReward, coinsFrom, expFrom);
        AnalyticsController.instance.ReportEpidemyPackageComplete(false, box.CoinsReward, box.ExpReward, box.IsHelpRequested, box.Amount,
            box.Medicine!.reference);
        DailyTask.Count(DailyTask.DailyTaskType.CompleteAntiEpidemicBoxes);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        if (box.IsHelpRequested) Centre.Help.TakeBack(box);
        TellChange();
        return true;
    }

    bool IsOpen(Package box) =>
        this.IsAlive() && Outbreak && !VisitingController.Visiting && box is { IsPackageFinished: false, Medicine: not null } && Packages.Contains(box);

    /// <summary>All lids are closed, and off they go. The prize is the player's in the step that ends the outbreak.</summary>
    public bool ForceEpidemyEnd()
    {
        if (!Outbreak || !IsComplete || VisitingController.Visiting || IsHelicopterInAction) return false;
        var thanks = Goodbye;
        End(EpidemyOutbreakTime);
        AnalyticsController.instance.ReportEpidemyFinished(true);
        var won = CasePrizeGenerator.StandardPrize(CaseTier.Epidemic, EconomySource.GiftBoxPrize);
        foreach (var gift in won) gift.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        var (helicopter, isShown) = (Helicopter, false);
        BaseGameState.Display.Show(_ => isShown = true);
        if (isShown) helicopter?.WaitForPrize();
        new PrizeBox(Texts.Get("UNBOXING_THANK_YOU_REWARD"), "Case(4)", won)
        {
            Closed = () =>
            {
                if (helicopter.IsAlive()) helicopter.FlyOutCargo();
                BaseGameState.Display.Say(thanks);
                NotificationCenter.Instance.EpidemyCompleted.Invoke(new BaseNotificationEventArgs());
            },
        }.Unwrap();
        return true;
    }
}
