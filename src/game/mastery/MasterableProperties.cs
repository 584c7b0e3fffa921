namespace Wendmoor.Mastership;

/// <summary>
/// The mastery of a room or machine. It grows with each cure, diagnosis or product, which the room or machine must report. When enough work has
/// been done, a new level can be gained, which usually makes the work quicker or more rewarding.
/// <code>
/// protected override MasterableProperties SetupMasterableProperties() => new DiagnosticRoomMasterableProperties(Tag);
/// ...
/// masterableProperties!.AddMasteryProgress(1);
/// </code>
/// Most rooms and machines can only gain levels from a certain hospital level on, but work done before that counts too.
/// </summary>
public abstract class MasterableProperties(string tag, MasterableConfigData? config)
{
    sealed class Handlers { public Action<MasterableProperties, int>? Changed; }
    static readonly PerRun<Handlers> handlers = new(static () => new());

    protected MasterableProperties(string tag) : this(tag, MasterySystemParser.Instance.GetMasterableConfigData(tag)) { }

    /// <summary>Raised when the progress or the level has changed, except while loading. The number says how many levels were gained.</summary>
    public static event Action<MasterableProperties, int> Changed { add => handlers.Value.Changed += value; remove => handlers.Value.Changed -= value; }

    // The saved values. They are kept even if this version of the game has fewer levels for the type, or none at all.
    int level, progress;

    public string Tag => tag;

    /// <summary>The requirements and effects of the levels; null if the type has no mastery.</summary>
    public MasterableConfigData? MasterableConfigData => config;

    public int LevelCount => config?.MasteryGoals.Length ?? 0;

    public int MasteryLevel => Math.Min(level, LevelCount);

    /// <summary>Progress within the current level. It may exceed the goal if the level can't be gained yet.</summary>
    public int MasteryProgress => IsMaxed() ? MasteryGoal : progress;

    /// <summary>The goal of the current level, or of the last one when all levels are completed; 0 if there are no levels.</summary>
    public int MasteryGoal => config?.MasteryGoals is { Length: > 0 } goals ? goals[Math.Min(level, goals.Length - 1)] : 0;

    public bool IsMaxed() => LevelCount > 0 && level >= LevelCount;

    /// <summary>Returns whether enough work has been done for the next level; false if there is none.</summary>
    public bool IsUpgradeAvailable() => LevelCount > 0 && !IsMaxed() && progress >= MasteryGoal;

    /// <summary>Whether the hospital's level is high enough for most rooms and machines to gain mastery levels.</summary>
    public static bool IsUnlocked => Game.Instance.gameState().GetHospitalLevel() >= BundleManager.GetMastershipMinLevel();

    protected virtual bool AreLevelsUnlocked => IsUnlocked;

    // The effects of the levels. A factor is 1 until its level has been reached.

    public virtual float CoinRewardMultiplier => 1;
    public virtual float ExpRewardMultiplier => 1;

    /// <summary>The factor for the time that a cure, a diagnosis or a product takes.</summary>
    public virtual float ProductionTimeMultiplier => 1;

    public virtual MasteryCardContent GetCardContent(int cardIndex) => default;

    /// <summary>Returns the change in per cent: 1.1 becomes 10, 0.9 becomes -10.</summary>
    protected static float GetPercentChange(float factor) => MathF.Round((factor - 1) * 100);

    // Work ----------------------------------------------------------------------------------------------------------------

    public void AddMasteryProgress(int amount)
    {
        if (amount <= 0 || IsMaxed()) return;
        progress = (int)Math.Min((long)progress + amount, int.MaxValue);
        NotifyChanged(CompleteLevels(isBought: false));
    }

    /// <summary>Completes all levels for which enough work has been done. Called when the hospital's level has gone up.</summary>
    public void CheckMasteryProgress()
    {
        if (CompleteLevels(isBought: false) is > 0 and var gainedLevels) NotifyChanged(gainedLevels);
    }

    /// <returns>The number of levels gained.</returns>
    protected virtual int CompleteLevels(bool isBought)
    {
        var previousLevel = level;
        while (AreLevelsUnlocked && IsUpgradeAvailable()) GainLevel(isBought);
        return level - previousLevel;
    }

    protected void GainLevel(bool isBought)
    {
        progress -= MasteryGoal;
        level++;
        if (IsMaxed()) progress = MasteryGoal;
        if (!isLoading) AnalyticsController.instance.ReportMastershipGain(tag, isBought, level);
    }

    protected void NotifyChanged(int gainedLevels) =>
        Listeners.Notify(handlers.Value.Changed, (Mastery: this, Gained: gainedLevels), static (listener, change) => listener(change.Mastery, change.Gained), "mastery");

    // Diamonds ------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the price in diamonds for the rest of the current level.</summary>
    public int CalcSpeedUpPrice() => config?.MasteryPrices is { } prices && !IsMaxed() && level < prices.Length
        ? (int)((long)prices[level] * Math.Max(MasteryGoal - progress, 0) / MasteryGoal) : 0;

    /// <summary>Completes the current mastery level for diamonds. If the hospital's level is still too low for this, the player is told instead.</summary>
    public void BuyUpgrade(IDiamondTransactionMaker diamondTransactionMaker)
    {
        if (!AreLevelsUnlocked)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("UNLOCK_MASTERSHIP", BundleManager.GetMastershipMinLevel()));
            return;
        }
        var levelToBuy = level;
        new DiamondOffer(CalcSpeedUpPrice(), EconomySource.MastershipUpgrade, tag)
        {
            Item = (this, levelToBuy),
            IsValid = () => level == levelToBuy && LevelCount > 0 && !IsMaxed() && AreLevelsUnlocked,
            Deliver = () =>
            {
                progress = Math.Max(progress, MasteryGoal);
                NotifyChanged(CompleteLevels(isBought: true));
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
            },
        }.Buy(diamondTransactionMaker);
    }

    // Mastery is saved as level and progress, such as "2/140". In the saved text of a room or machine, this is the third part, after the second semicolon.

    bool isLoading;

    public string SaveToStringMastership() => SaveText.Join('/', level, progress);

    /// <param name="save">The whole saved text of the room or machine.</param>
    /// <param name="actionsDone">How many times the room or machine has done its work so far. Used as the progress if the text doesn't contain any.</param>
    public virtual void LoadFromString(string save, int actionsDone) => ReadProgress(save.Split(';') is [_, _, var masteryText, ..] ? masteryText : "", actionsDone);

    /// <param name="text">The part of the saved text that contains only the level and the progress.</param>
    protected void ReadProgress(string text, int actionsDone)
    {
        var (readLevel, readProgress) = text.Split('/', StringSplitOptions.RemoveEmptyEntries) is [var first, var second, ..]
            && SaveText.TryParse(first, out int savedLevel) && SaveText.TryParse(second, out int savedProgress) ? (savedLevel, savedProgress)
            : (0, actionsDone);
        SetLoadedProgress(Math.Max(readLevel, 0), Math.Max(readProgress, 0), actionsDone);
        isLoading = true;
        CompleteLevels(isBought: false);
        isLoading = false;
    }

    protected virtual void SetLoadedProgress(int readLevel, int readProgress, int actionsDone)
    {
        level = readLevel;
        progress = readProgress;
    }

    protected bool IsBelow(int otherLevel, int otherProgress) => (level, progress).CompareTo((otherLevel, otherProgress)) < 0;
}

/// <param name="Value">The change shown on the card, either as an amount or as a percentage.</param>
/// <param name="TaskKey">The key of the text that says how to complete the level.</param>
/// <param name="BonusKey">The key of the text about the bonus, in which "{0}" is replaced by <paramref name="Bonus"/>.</param>
public readonly record struct MasteryCardContent(float Value, ValueFormat Format, IconType Icon, string TaskKey, string BonusKey, int Bonus);
