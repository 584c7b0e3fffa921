using Wendmoor.Art;
using Wendmoor.Lab;

namespace Wendmoor.Hospital;

/// <summary>
/// Fills by the hour with panacea, from which the probe tables draw base elixirs. It is filled up for each new level of the player and
/// of its own. Begins blocked, until the first tables are uncovered.
/// </summary>
public sealed class PanaceaCollector : ProductionRotatable, IPanaceaCollector
{
    public const string ObjectTag = "PanCollector";
    const float SecondsPerFilledUnit = 0.1f, UnblockedShare = 0.9f;

    sealed class Heard { public Action? AmountChanged; }
    static readonly PerRun<Heard> heard = new(() => new());

    public static event Action OnPanaceaAmountChanged { add => heard.Value.AmountChanged += value; remove => heard.Value.AmountChanged -= value; }

    /// <summary>Towards the next unit. Waits at its end while the collector is full.</summary>
    readonly WorkClock nextUnit;

    BalanceableFloat? productionSpeedFactor;
    Routine? filling;
    int fillsTo;

    /// <summary>Neither works nor answers until the player has uncovered the first probe tables.</summary>
    public bool blockedByTutorial { get; private set; } = true;

    public PanaceaCollector()
    {
        nextUnit = new(() => 3600 / Math.Max(collectingSpeed, 1));
        nextUnit.Start();
    }

    protected override bool IsSupply => true;
    protected override EconomySource UpgradeSource => EconomySource.PanaceaUpgrade;
    protected override int UpgradeExp => infoz!.Levels[Math.Clamp(actualLvl - 1, 0, infoz.Levels.Length - 1)].UpgradeExp;

    // What is still running in belongs to the player already.
    protected override int SavedAmount => filling is { IsRunning: true } ? Math.Max(actualAmount, fillsTo) : actualAmount;

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        if (!IsVisiting) GameState.Get().PanaceaCollector = this;
    }

    protected override void OnStarted() => NotificationCenter.Instance.SheetRemove.Notification += Uncovered;
    protected override void OnDestroyed() => NotificationCenter.Instance.SheetRemove.Notification -= Uncovered;

    void Uncovered(SheetRemoveEventArgs told) => GameState.Get().UnblockPanacea();

    // Production ----------------------------------------------------------------------------------------------------------

    /// <summary>Units an hour.</summary>
    public int collectingSpeed => GetCollectionRatePerLevel(false);

    public int GetCollectionRatePerLevel(bool next) =>
        (int)((productionSpeedFactor ??= BalanceableFactory.CreatePanaceaCollectorFillRateBalanceable()).GetBalancedValue() * GetCollectionRateOnLevel(next));

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        nextUnit.Run(Engine.Current.Clock.Delta);
        if (!nextUnit.IsFinished || blockedByTutorial || actualAmount >= maximumAmount || collectingSpeed <= 0) return;
        nextUnit.Start();
        Change(actualAmount + 1);
        ShowPlusIcon(1);
    }

    /// <summary>A full one may have held back a unit for days, so this is reckoned and not run through.</summary>
    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (collectingSpeed is not (> 0 and var rate)) return;
        var seconds = timePassed.GetTimePassed() + (long)nextUnit.Done;
        nextUnit.Start(seconds % (3600.0 / rate));
        Change((int)Math.Min(actualAmount + seconds * rate / 3600, Math.Max(maximumAmount, actualAmount)));
    }

    /// <summary>Only a new hospital has to wait for its tables; that it waited isn't saved.</summary>
    public override void OnLoadEnded()
    {
        base.OnLoadEnded();
        if (!map.FindRotatableObjectExist(CoverController.ObjectTag)) blockedByTutorial = false;
        SetAnimation();
    }

    // Taking out and filling up -------------------------------------------------------------------------------------------

    public bool GetPanacea(int amount)
    {
        if (amount < 0 || actualAmount < amount) return false;
        Change(actualAmount - amount);
        return true;
    }

    void Change(int amount)
    {
        SetActualAmount(amount);
        SetAnimation();
        Listeners.Tell(heard.Value.AmountChanged);
    }

    public void Unblock()
    {
        if (!blockedByTutorial) return;
        blockedByTutorial = false;
        Reset((int)(maximumAmount * UnblockedShare));
        SetAnimation();
    }

    public int UpgradePrice => infoz!.Levels[actualLvl].UpgradeCost;

    /// <summary>Pays for the next level, with which it is full at once.</summary>
    public void BuyUpgrade()
    {
        if (UpgradePrice > 0) Game.Instance.gameState().RemoveCoins(UpgradePrice, EconomySource.PanaceaUpgrade, updateCounter: true, Tag);
        Upgrade(1);
        SetPanaceaFull(forLvlUp: false);
        AchievementNotificationCenter.Instance.PanaceaCollectorUpgraded.Invoke(new AchievementProgressEventArgs(1));
    }

    public void SetPanaceaFull(bool forLvlUp)
    {
        if (forLvlUp)
        {
            Reset(maximumAmount);
            return;
        }
        filling?.Stop();
        nextUnit.Start();
        ShowPlusIcon(maximumAmount - actualAmount);
        Change(Math.Max(maximumAmount, actualAmount));
    }

    /// <summary>Lets panacea run in up to an amount; what is there already stays.</summary>
    public void Reset(int amount)
    {
        filling?.Stop();
        fillsTo = amount;
        filling = Run(FillPanaceaCollector(amount));
    }

    IEnumerator<float> FillPanaceaCollector(int targetAmount)
    {
        ShowPlusIcon(targetAmount - actualAmount);
        while (actualAmount < targetAmount)
        {
            yield return Routines.Seconds(SecondsPerFilledUnit);
            if (actualAmount < targetAmount) Change(actualAmount + 1);
        }
    }

    // Looks ---------------------------------------------------------------------------------------------------------------

    public override void AddToMap()
    {
        base.AddToMap();
        SetAnimation();
    }

    void SetAnimation()
    {
        if (MovingParts is { } machine) machine.IsWorking = !blockedByTutorial && actualAmount < maximumAmount;
    }

    void ShowPlusIcon(int amount)
    {
        if (amount <= 0 || GetObj() is not { } shown) return;
        // A large collector fills by a unit every few seconds; who is elsewhere shouldn't hear it bubble for an hour.
        var place = shown.WorldPosition + new System.Numerics.Vector3(1, 2.5f, 1);
        if (!Engine.Current.World.Camera.Screen.Sees(place, 1)) return;
        SoundsController.Instance.PlayPanaceaBubble();
        RisingSign.Show(place, $"+{amount}", Icons.Bottle(Fill.Of(0xFFC1E0, 0xF0718F)));
    }

    protected override void ShowContents()
    {
        if (!blockedByTutorial) BaseGameState.Display.Show(hub => hub.Popup<PanaceaPopUp>().Open(this));
    }
}
