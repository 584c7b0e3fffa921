namespace Wendmoor.Bubbles;

/// <param name="nextFreeEntryDate">When the next free game becomes available, in seconds since 1970, in the player's local time.</param>
/// <param name="refundExist">Whether the last payment can still be refunded.</param>
/// <param name="refundCurrency">0 for coins, 1 for diamonds.</param>
public sealed record BubbleBoySaveData(
    int nextFreeEntryDate = 0, int freeEntries = 0, int entriesThisSession = 0, int totalEntries = 0, bool refundExist = false,
    int refundCurrency = 0, int refundAmount = 0);

/// <summary>Keeps track of the games with the bubble boy, such as when the next one is free and whether a payment has to be refunded.</summary>
public sealed class BubbleBoyDataSynchronizer
{
    static readonly PerRun<BubbleBoyDataSynchronizer> current = new(static () => new());
    public static BubbleBoyDataSynchronizer Instance => current.Value;

    /// <summary>The waiting time before each of the first free games, in seconds. After these games, <see cref="NextFreeBubbleBoy"/> applies.</summary>
    static readonly int[] initialWaitTimes = [0, 300, 1800, 3600, 10800, 21600];

    readonly Lazy<BalanceableInt> nextFreeBubbleBoyBalanceable = new(BalanceableFactory.CreateNextFreeBubbleBoyBalanceable);

    public BubbleBoySaveData data { get; private set; } = new();

    /// <summary>The number of bubbles popped in the current game.</summary>
    public int BubbleOpened { get; private set; }

    public int NextFreeBubbleBoy => nextFreeBubbleBoyBalanceable.Value.GetBalancedValue();
    public int WaitTime => data.freeEntries < initialWaitTimes.Length ? initialWaitTimes[data.freeEntries] : NextFreeBubbleBoy;

    static long Now => (long)Math.Round((ServerTime.time.GetServerTime() - DateTime.UnixEpoch).TotalSeconds);

    // Free games ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// The number of seconds until the next free game. This is never longer than the current waiting time, even if an event has shortened it, the
    /// clock was set back, or the player has travelled to another time zone.
    /// </summary>
    public int SecondsUntilFreeEntry
    {
        get
        {
            var nextFreeGame = (int)new StoredTime(data.nextFreeEntryDate).GetValidEnd(Now, WaitTime);
            if (nextFreeGame != data.nextFreeEntryDate) data = data with { nextFreeEntryDate = nextFreeGame };
            return (int)Math.Max(0, nextFreeGame - Now);
        }
    }

    public bool IsFreeEntryAvailable() => data.freeEntries == 0 || SecondsUntilFreeEntry < 1;

    void StartFreeGameCountdown() => data = data with { nextFreeEntryDate = (int)Math.Clamp(Now + WaitTime, 0, int.MaxValue) };

    /// <summary>Called when the player has popped a bubble. A game only counts once its first bubble has been popped.</summary>
    public void CountPoppedBubble()
    {
        if (BubbleOpened++ == 0) CountGame();
        ResetRefund();
    }

    void CountGame()
    {
        var isPaid = data.refundExist;
        var isFreeGameAvailable = IsFreeEntryAvailable();
        data = data with { freeEntries = data.freeEntries + (isPaid ? 0 : 1), totalEntries = data.totalEntries + 1 };
        // If a free game has become available since this game was paid for, it stays available.
        if (!isPaid || !isFreeGameAvailable) StartFreeGameCountdown();
    }

    public void EndGame() => BubbleOpened = 0;

    // Refunds -------------------------------------------------------------------------------------------------------------

    public bool RefundExist => data.refundExist;
    public int RefundAmount => data.refundAmount;
    public ResourceType RefundCurrency => (ResourceType)data.refundCurrency;

    /// <summary>Records a payment, which can be refunded until the next bubble is popped.</summary>
    public void RecordPayment(ResourceType currency, int amount) =>
        data = data with { refundExist = amount > 0, refundCurrency = (int)currency, refundAmount = amount };

    public void ResetRefund() => RecordPayment(ResourceType.Coin, amount: 0);

    /// <summary>Refunds the last payment if no bubble has been popped since.</summary>
    /// <returns>The amount, or 0 if there was nothing to refund. The caller has to show the icon that flies to the counter.</returns>
    public int RefundPayment()
    {
        if (!RefundExist) return 0;
        var currency = RefundCurrency;
        var amount = RefundAmount;
        ResetRefund();
        Game.Instance.gameState().AddResource(currency, amount, EconomySource.BubbleBoy, updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        return amount;
    }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns a string such as "900;1;0;4;False;0;0;enabled". In this example, the next free game is available 900 seconds after the start of
    /// 1970, and one of the four games so far was free. Nothing has to be refunded, and the house is open.
    /// </summary>
    public string SaveToString(EExternalHouseState houseState) => SaveText.Join(';',
        Check(data.nextFreeEntryDate, "lastFreeEntryDate"), Check(data.freeEntries, "freeEntries"), Check(data.entriesThisSession, "entriesThisSession"),
        Check(data.totalEntries, "totalEntries"), data.refundExist, Check(data.refundCurrency, "refundCurrency"), Check(data.refundAmount, "refundAmount"),
        Checkers.CheckedExternalRoomState(houseState));

    static int Check(int value, string name) => Checkers.CheckedAmount(value, 0, int.MaxValue, $"BubbleBoy {name}: ");

    /// <summary>
    /// Loads this data from the save. If the text is missing or can't be read, everything is reset, so that nothing remains of a previously
    /// loaded save.
    /// </summary>
    public void LoadFromString(string? text)
    {
        data = new();
        BubbleOpened = 0;
        if (string.IsNullOrEmpty(text)) return;
        if (text.Split(';') is [var next, var free, var session, var total, var owes, var currency, var amount, ..]
            && SaveText.TryParse(next, out int nextDate) && SaveText.TryParse(free, out int freeGames) && SaveText.TryParse(session, out int sessionGames)
            && SaveText.TryParse(total, out int games)
            && bool.TryParse(owes, out var hasRefund) && SaveText.TryParse(currency, out int currencyID) && SaveText.TryParse(amount, out int coins)
            && Math.Min(Math.Min(freeGames, sessionGames), Math.Min(games, coins)) >= 0 && currencyID is (int)ResourceType.Coin or (int)ResourceType.Diamonds)
            data = new(Math.Max(0, nextDate), freeGames, sessionGames, games, hasRefund && coins > 0, currencyID, coins);
        else Log.Warning($"The bubble games can't be read and start from zero: \"{text}\".");
    }

    /// <summary>Returns the state of the bubble boy's house from its save text, or null if there is none that can be read.</summary>
    public static EExternalHouseState? ReadHouseState(string? text) =>
        (text ?? "").Split(';') is [_, _, _, _, _, _, _, var state, ..] && SaveText.TryParse(state, out EExternalHouseState houseState) ? houseState : null;
}
