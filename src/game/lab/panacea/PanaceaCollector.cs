using Wendmoor.Art;
using Wendmoor.Lab;

namespace Wendmoor.Hospital;

/// <summary>
/// A machine that slowly fills with panacea, from which the probe tables make base elixirs. It is also filled up when the player or the collector
/// reaches a new level. In a new hospital, it is blocked until the dust sheet over the first probe tables has been removed.
/// </summary>
public sealed class PanaceaCollector : ProductionRotatable, IPanaceaCollector
{
    public const string ObjectTag = "PanCollector";
    const float SecondsPerFilledUnit = 0.1f, UnblockedShare = 0.9f;

    sealed class Handlers { public Action? AmountChanged; }
    static readonly PerRun<Handlers> handlers = new(() => new());

    public static event Action OnPanaceaAmountChanged { add => handlers.Value.AmountChanged += value; remove => handlers.Value.AmountChanged -= value; }

    /// <summary>Measures the time until the next unit is finished. If the collector is full by then, the unit is added as soon as there is room.</summary>
    readonly WorkClock nextUnit;

    BalanceableFloat? productionSpeedFactor;
    Routine? filling;
    int fillsTo;

    /// <summary>Whether the collector is blocked because the first probe tables are still under their dust sheet.</summary>
    public bool blockedByTutorial { get; private set; } = true;

    public PanaceaCollector()
    {
        nextUnit = new(() => 3600 / Math.Max(collectingSpeed, 1));
        nextUnit.Start();
    }

    protected override bool IsSupply => true;
    protected override EconomySource UpgradeSource => EconomySource.PanaceaUpgrade;
    protected override int UpgradeExp => infoz!.Levels[Math.Clamp(actualLvl - 1, 0, infoz.Levels.Length - 1)].UpgradeExp;

    // If the game is saved while the collector is being filled up, save the final amount, because the player is entitled to all of it.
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

    /// <summary>The number of units that the collector makes per hour.</summary>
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

    /// <summary>Adds the panacea that was produced while the game wasn't played.</summary>
    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (collectingSpeed is not (> 0 and var rate)) return;
        var seconds = timePassed.GetTimePassed() + (long)nextUnit.Done;
        nextUnit.Start(seconds % (3600.0 / rate));
        Change((int)Math.Min(actualAmount + seconds * rate / 3600, Math.Max(maximumAmount, actualAmount)));
    }

    /// <summary>Unblocks the collector if the player has already uncovered the first probe tables.</summary>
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
        Listeners.Tell(handlers.Value.AmountChanged);
    }

    public void Unblock()
    {
        if (!blockedByTutorial) return;
        blockedByTutorial = false;
        Reset((int)(maximumAmount * UnblockedShare));
        SetAnimation();
    }

    public int UpgradePrice => infoz!.Levels[actualLvl].UpgradeCost;

    /// <summary>Buys the next level, which also fills the collector at once.</summary>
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

    /// <summary>Gradually fills the collector up to this amount. If it already contains more, nothing is removed.</summary>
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
        // A large collector produces a unit every few seconds, so the sound would be annoying while the player looks at another part of the map.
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
