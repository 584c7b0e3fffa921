using Wendmoor.Art;
using Wendmoor.Lab;

namespace Wendmoor.Hospital;

/// <summary>
/// A machine that slowly fills with panacea, from which the probe tables make base elixirs. In a new hospital, it is blocked until the dust sheet
/// over the first probe tables has been removed.
/// </summary>
public sealed class PanaceaCollector : ProductionRotatable, IPanaceaCollector
{
    public const string ObjectTag = "PanCollector";
    const float SecondsPerFilledUnit = 0.1f, FilledFractionWhenUnblocked = 0.9f;

    sealed class Handlers { public Action? AmountChanged; }
    static readonly PerRun<Handlers> handlers = new(() => new());

    public static event Action OnPanaceaAmountChanged { add => handlers.Value.AmountChanged += value; remove => handlers.Value.AmountChanged -= value; }

    /// <summary>
    /// Measures the time until the next unit is finished. If the collector is full by then, the unit is usually added as soon as there is room.
    /// </summary>
    readonly WorkTimer unitTimer;

    BalanceableFloat? productionSpeedFactor;
    Routine? fillRoutine;
    int fillTarget;

    /// <summary>Whether the collector is still blocked, as in a new hospital.</summary>
    public bool blockedByTutorial { get; private set; } = true;

    public PanaceaCollector()
    {
        unitTimer = new(() => 3600 / Math.Max(collectingSpeed, 1));
        unitTimer.Start();
    }

    protected override bool HasNeutralGauge => true;
    protected override EconomySource UpgradeSource => EconomySource.PanaceaUpgrade;
    protected override int UpgradeExp => infoz!.Levels[Math.Clamp(actualLvl - 1, 0, infoz.Levels.Length - 1)].UpgradeExp;

    // If the game is saved while the collector is being filled up, save the final amount, because the player is entitled to all of it.
    protected override int SavedAmount => fillRoutine is { IsRunning: true } ? Math.Max(actualAmount, fillTarget) : actualAmount;

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        if (!IsVisiting) GameState.Get().PanaceaCollector = this;
    }

    protected override void OnStarted() => NotificationCenter.Instance.SheetRemove.Notification += OnSheetRemoved;
    protected override void OnDestroyed() => NotificationCenter.Instance.SheetRemove.Notification -= OnSheetRemoved;

    void OnSheetRemoved(SheetRemoveEventArgs args) => GameState.Get().UnblockPanacea();

    // Production ----------------------------------------------------------------------------------------------------------

    /// <summary>The number of units that the collector makes per hour.</summary>
    public int collectingSpeed => GetCollectionRatePerLevel(atNextLevel: false);

    public int GetCollectionRatePerLevel(bool atNextLevel) =>
        (int)((productionSpeedFactor ??= BalanceableFactory.CreatePanaceaCollectorFillRateBalanceable())
        .GetBalancedValue() * GetCollectionRateOnLevel(atNextLevel));

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        unitTimer.Advance(Engine.Current.Clock.Delta);
        if (!unitTimer.IsFinished || blockedByTutorial || actualAmount >= maximumAmount || collectingSpeed <= 0) return;
        unitTimer.Start();
        SetAmount(actualAmount + 1);
        ShowPlusIcon(amount: 1);
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (collectingSpeed is not (> 0 and var rate)) return;
        var seconds = timePassed.GetTimePassed() + (long)unitTimer.SecondsDone;
        unitTimer.Start(seconds % (3600.0 / rate));
        SetAmount((int)Math.Min(actualAmount + seconds * rate / 3600, Math.Max(maximumAmount, actualAmount)));
    }

    /// <summary>Unblocks the collector if there is no longer a dust sheet over the first probe tables.</summary>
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
        SetAmount(actualAmount - amount);
        return true;
    }

    void SetAmount(int amount)
    {
        SetActualAmount(amount);
        SetAnimation();
        Listeners.Notify(handlers.Value.AmountChanged);
    }

    public void Unblock()
    {
        if (!blockedByTutorial) return;
        blockedByTutorial = false;
        Reset((int)(maximumAmount * FilledFractionWhenUnblocked));
        SetAnimation();
    }

    public int UpgradePrice => infoz!.Levels[actualLvl].UpgradeCost;

    /// <summary>Buys the next level, which also fills the collector at once.</summary>
    public void BuyUpgrade()
    {
        if (UpgradePrice > 0) Game.Instance.gameState().RemoveCoins(UpgradePrice, EconomySource.PanaceaUpgrade, updateCounter: true, Tag);
        Upgrade(byLevel: 1);
        SetPanaceaFull(forLvlUp: false);
        AchievementNotificationCenter.Instance.PanaceaCollectorUpgraded.Invoke(new AchievementProgressEventArgs(amount: 1));
    }

    public void SetPanaceaFull(bool forLvlUp)
    {
        if (forLvlUp)
        {
            Reset(maximumAmount);
            return;
        }
        fillRoutine?.Stop();
        unitTimer.Start();
        ShowPlusIcon(maximumAmount - actualAmount);
        SetAmount(Math.Max(maximumAmount, actualAmount));
    }

    /// <summary>Gradually fills the collector up to this amount. If it already contains more, nothing is removed.</summary>
    public void Reset(int amount)
    {
        fillRoutine?.Stop();
        fillTarget = amount;
        fillRoutine = StartRoutine(FillPanaceaCollector(amount));
    }

    IEnumerator<float> FillPanaceaCollector(int targetAmount)
    {
        ShowPlusIcon(targetAmount - actualAmount);
        while (actualAmount < targetAmount)
        {
            yield return Routines.Seconds(SecondsPerFilledUnit);
            if (actualAmount < targetAmount) SetAmount(actualAmount + 1);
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
        if (amount <= 0 || GetObj() is not { } modelObject) return;
        // A large collector produces a unit every few seconds, so the sound would be annoying while the player looks at another part of the map.
        var iconPosition = modelObject.WorldPosition + new System.Numerics.Vector3(1, 2.5f, 1);
        if (!Engine.Current.World.Camera.View.Intersects(iconPosition, radius: 1)) return;
        SoundsController.Instance.PlayPanaceaBubble();
        FloatingText.Show(iconPosition, $"+{amount}", Icons.Bottle(Fill.Gradient(0xFFC1E0, 0xF0718F)));
    }

    protected override void OpenScreen()
    {
        if (!blockedByTutorial) BaseGameState.Display.Show(hub => hub.Popup<PanaceaPopUp>().Open(this));
    }
}
