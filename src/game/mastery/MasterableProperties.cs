namespace Wendmoor.Mastership;

/// <summary>
/// What one room or machine has mastered. Its owner reports each piece of work; enough of them make a level, and each level makes the work
/// quicker or richer: every tuned number of the owner asks for the factors here whenever it is read.
/// <code>
/// protected override MasterableProperties SetupMasterableProperties() => new DiagnosticRoomMasterableProperties(Tag);
/// ...
/// masterableProperties!.AddMasteryProgress(1);
/// </code>
/// Levels rise from a certain hospital level on; what was gathered before counts then. Nothing here ever takes away what was earned.
/// </summary>
public abstract class MasterableProperties(string tag, MasterableConfigData? config)
{
    sealed class Heard { public Action<MasterableProperties, int>? Changed; }
    static readonly PerRun<Heard> heard = new(static () => new());

    protected MasterableProperties(string tag) : this(tag, MasterySystemParser.Instance.GetMasterableConfigData(tag)) { }

    /// <summary>Some work was reported, bought or gave levels: how many is the number.</summary>
    public static event Action<MasterableProperties, int> Changed { add => heard.Value.Changed += value; remove => heard.Value.Changed -= value; }

    // As they are saved. A record of a later version may know more levels than there are here, or a type that masters nothing here.
    int level, progress;

    /// <summary>The type's tag.</summary>
    public string Tag => tag;

    /// <summary>Null for a type that masters nothing; what its text said is kept.</summary>
    public MasterableConfigData? MasterableConfigData => config;

    /// <summary>How many levels there are.</summary>
    public int Levels => config?.MasteryGoals.Length ?? 0;

    public int MasteryLevel => Math.Min(level, Levels);

    /// <summary>Within the present level. Until levels rise it may exceed the goal.</summary>
    public int MasteryProgress => IsMaxed() ? MasteryGoal : progress;

    /// <summary>What the present level asks for, and after the last one still that one's.</summary>
    public int MasteryGoal => config?.MasteryGoals is { Length: > 0 } goals ? goals[Math.Min(level, goals.Length - 1)] : 0;

    public bool IsMaxed() => Levels > 0 && level >= Levels;

    /// <summary>The present level is reached and only waits for the player, or for the hospital.</summary>
    public bool IsUpgradeAvailable() => Levels > 0 && !IsMaxed() && progress >= MasteryGoal;

    /// <summary>The hospital has come far enough for levels.</summary>
    public static bool HasBegun => Game.Instance.gameState().GetHospitalLevel() >= BundleManager.GetMastershipMinLevel();

    protected virtual bool CanRise => HasBegun;

    // What it gives; 1 until the level that brings it ---------------------------------------------------------------------

    public virtual float CoinRewardMultiplier => 1;
    public virtual float ExpRewardMultiplier => 1;

    /// <summary>On the owner's working time.</summary>
    public virtual float ProductionTimeMultiplier => 1;

    /// <summary>What a level brings, for its card.</summary>
    /// <param name="card">From 0.</param>
    public virtual MasteryStep Step(int card) => default;

    /// <summary>1.1 is 10, 0.9 is -10.</summary>
    protected static float Percent(float factor) => MathF.Round((factor - 1) * 100);

    // Work ----------------------------------------------------------------------------------------------------------------

    public void AddMasteryProgress(int amount)
    {
        if (amount <= 0 || IsMaxed()) return;
        progress = (int)Math.Min((long)progress + amount, int.MaxValue);
        Tell(Rise(isBought: false));
    }

    /// <summary>Takes the levels that the work has earned, as when the hospital has just come far enough.</summary>
    public void CheckMasteryProgress()
    {
        if (Rise(isBought: false) is > 0 and var gained) Tell(gained);
    }

    /// <returns>How many levels were gained. Each is paid out of the progress; after the last one the rest is worth nothing.</returns>
    protected virtual int Rise(bool isBought)
    {
        var before = level;
        while (CanRise && IsUpgradeAvailable()) Climb(isBought);
        return level - before;
    }

    protected void Climb(bool isBought)
    {
        progress -= MasteryGoal;
        level++;
        if (IsMaxed()) progress = MasteryGoal;
        if (!isLoading) AnalyticsController.instance.ReportMastershipGain(tag, isBought, level);
    }

    protected void Tell(int gained) =>
        Listeners.Tell(heard.Value.Changed, (Mastery: this, Gained: gained), static (listener, news) => listener(news.Mastery, news.Gained), "mastery");

    // Diamonds ------------------------------------------------------------------------------------------------------------

    /// <summary>Diamonds for the rest of the present level.</summary>
    public int CalcSpeedUpPrice() => config?.MasteryPrices is { } prices && !IsMaxed() && level < prices.Length
        ? (int)((long)prices[level] * Math.Max(MasteryGoal - progress, 0) / MasteryGoal) : 0;

    /// <summary>Buys the rest of the present level. Below the hospital level from which levels rise it sells nothing.</summary>
    public void BuyUpgrade(IDiamondTransactionMaker diamondTransactionMaker)
    {
        if (!CanRise)
        {
            BaseGameState.Display.Say(Texts.Get("UNLOCK_MASTERSHIP", BundleManager.GetMastershipMinLevel()));
            return;
        }
        var wanted = level;
        new DiamondOffer(CalcSpeedUpPrice(), EconomySource.MastershipUpgrade, tag)
        {
            What = (this, wanted),
            Stands = () => level == wanted && Levels > 0 && !IsMaxed() && CanRise,
            Deliver = () =>
            {
                progress = Math.Max(progress, MasteryGoal);
                Tell(Rise(isBought: true));
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
            },
        }.Take(diamondTransactionMaker);
    }

    // The save: "2/140", level and progress. It is the third field of the owner's text, behind the second ';'. ---------------

    bool isLoading;

    public string SaveToStringMastership() => SaveText.Join('/', level, progress);

    /// <param name="save">The owner's whole text.</param>
    /// <param name="actionsDone">All that the owner has ever done, which counts when the text says nothing of mastery.</param>
    public virtual void LoadFromString(string save, int actionsDone) => Read(save.Split(';') is [_, _, var own, ..] ? own : "", actionsDone);

    /// <param name="text">Level and progress alone.</param>
    protected void Read(string text, int actionsDone)
    {
        var (readLevel, readProgress) = text.Split('/', StringSplitOptions.RemoveEmptyEntries) is [var first, var second, ..]
            && SaveText.Read(first, out int savedLevel) && SaveText.Read(second, out int savedProgress) ? (savedLevel, savedProgress) : (0, actionsDone);
        Take(Math.Max(readLevel, 0), Math.Max(readProgress, 0), actionsDone);
        isLoading = true;
        Rise(isBought: false);
        isLoading = false;
    }

    protected virtual void Take(int readLevel, int readProgress, int actionsDone) => (level, progress) = (readLevel, readProgress);

    /// <summary>Whether a text tells of more than is known already.</summary>
    protected bool IsLess(int thanLevel, int thanProgress) => (level, progress).CompareTo((thanLevel, thanProgress)) < 0;
}

/// <summary>What one level asks for and brings.</summary>
/// <param name="Value">The gain, as its card shows it at once.</param>
/// <param name="Task">The key of what is to be done; it names the goal.</param>
/// <param name="Promise">The key of what will be better; it names the <paramref name="Bonus"/>.</param>
public readonly record struct MasteryStep(float Value, ValueFormat Format, IconType Icon, string Task, string Promise, int Bonus);
