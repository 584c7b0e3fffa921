namespace Wendmoor.Bubbles;

/// <summary>What the record knows of the player's games.</summary>
/// <param name="nextFreeEntryDate">Seconds since 1970 on the player's wall clock.</param>
/// <param name="refundExist">Something was paid, and no bubble has been popped for it yet.</param>
/// <param name="refundCurrency">As a number: 0 for coins, 1 for diamonds.</param>
public sealed record BubbleBoySaveData(
    int nextFreeEntryDate = 0, int freeEntries = 0, int entriesThisSession = 0, int totalEntries = 0, bool refundExist = false,
    int refundCurrency = 0, int refundAmount = 0);

/// <summary>Keeps the accounts of the boy's games: when the next one is free, and what he owes the player.</summary>
public sealed class BubbleBoyDataSynchronizer
{
    static readonly PerRun<BubbleBoyDataSynchronizer> current = new(static () => new());
    public static BubbleBoyDataSynchronizer Instance => current.Value;

    /// <summary>Seconds from the first free games to the next ones; later ones keep the <see cref="NextFreeBubbleBoy"/>.</summary>
    static readonly int[] firstWaits = [0, 300, 1800, 3600, 10800, 21600];

    readonly Lazy<BalanceableInt> nextFreeBubbleBoyBalanceable = new(BalanceableFactory.CreateNextFreeBubbleBoyBalanceable);

    public BubbleBoySaveData data { get; private set; } = new();

    /// <summary>Bubbles popped in the present game.</summary>
    public int BubbleOpened { get; private set; }

    public int NextFreeBubbleBoy => nextFreeBubbleBoyBalanceable.Value.GetBalancedValue();
    public int WaitTime => data.freeEntries < firstWaits.Length ? firstWaits[data.freeEntries] : NextFreeBubbleBoy;

    static long Now => (long)Math.Round((ServerTime.time.GetServerTime() - DateTime.UnixEpoch).TotalSeconds);

    // Free games ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Until the next free game. Nobody waits longer than the present wait: neither when an event has shortened it, nor when the clock was set
    /// back or the player has flown west.
    /// </summary>
    public int SecondsLeft
    {
        get
        {
            var free = (int)new StoredTime(data.nextFreeEntryDate).Until(Now, WaitTime);
            if (free != data.nextFreeEntryDate) data = data with { nextFreeEntryDate = free };
            return (int)Math.Max(0, free - Now);
        }
    }

    public bool IsFreeEntryAvailable() => data.freeEntries == 0 || SecondsLeft < 1;

    void StartWaiting() => data = data with { nextFreeEntryDate = (int)Math.Clamp(Now + WaitTime, 0, int.MaxValue) };

    /// <summary>One more bubble of the present game is the player's. With its first one the game counts, however long it is open by then.</summary>
    public void BubbleTaken()
    {
        if (BubbleOpened++ == 0) CountGame();
        ResetRefund();
    }

    void CountGame()
    {
        var (isPaid, isFreeToo) = (data.refundExist, IsFreeEntryAvailable());
        data = data with { freeEntries = data.freeEntries + (isPaid ? 0 : 1), totalEntries = data.totalEntries + 1 };
        // A free game that has become due since another was paid is still to be had.
        if (!isPaid || !isFreeToo) StartWaiting();
    }

    public void GameIsOver() => BubbleOpened = 0;

    // What he owes --------------------------------------------------------------------------------------------------------

    public bool RefundExist => data.refundExist;
    public int RefundAmount => data.refundAmount;
    public ResourceType RefundCurrency => (ResourceType)data.refundCurrency;

    /// <summary>The player has paid, and may pop a bubble for it.</summary>
    public void Owe(ResourceType currency, int amount) => data = data with { refundExist = amount > 0, refundCurrency = (int)currency, refundAmount = amount };

    public void ResetRefund() => Owe(ResourceType.Coin, 0);

    /// <summary>Gives back what was paid for a bubble that never came.</summary>
    /// <returns>How much it was; it has still to fly.</returns>
    public int GiveBack()
    {
        if (!RefundExist) return 0;
        var (currency, amount) = (RefundCurrency, RefundAmount);
        ResetRefund();
        Game.Instance.gameState().AddResource(currency, amount, EconomySource.BubbleBoy, updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        return amount;
    }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// "900;1;0;4;False;0;0;enabled": free again in second 900, after one free game; four games, nothing owed; the house is open.
    /// </summary>
    public string SaveToString(EExternalHouseState house) => SaveText.Join(';',
        Amount(data.nextFreeEntryDate, "lastFreeEntryDate"), Amount(data.freeEntries, "freeEntries"), Amount(data.entriesThisSession, "entriesThisSession"),
        Amount(data.totalEntries, "totalEntries"), data.refundExist, Amount(data.refundCurrency, "refundCurrency"), Amount(data.refundAmount, "refundAmount"),
        Checkers.CheckedExternalRoomState(house));

    static int Amount(int value, string name) => Checkers.CheckedAmount(value, 0, int.MaxValue, $"BubbleBoy {name}: ");

    /// <summary>Without a text that can be read the player begins anew, so that nobody inherits another one's games.</summary>
    public void LoadFromString(string? text)
    {
        (data, BubbleOpened) = (new(), 0);
        if (string.IsNullOrEmpty(text)) return;
        if (text.Split(';') is [var next, var free, var session, var total, var owes, var currency, var amount, ..]
            && SaveText.Read(next, out int nextDate) && SaveText.Read(free, out int freeGames) && SaveText.Read(session, out int sessionGames)
            && SaveText.Read(total, out int games)
            && bool.TryParse(owes, out var isOwed) && SaveText.Read(currency, out int kind) && SaveText.Read(amount, out int coins)
            && Math.Min(Math.Min(freeGames, sessionGames), Math.Min(games, coins)) >= 0 && kind is (int)ResourceType.Coin or (int)ResourceType.Diamonds)
            data = new(Math.Max(0, nextDate), freeGames, sessionGames, games, isOwed && coins > 0, kind, coins);
        else Log.Warning($"The bubble boy can't read his accounts \"{text}\", and begins new ones.");
    }

    /// <summary>The last field of the text; null where there is none.</summary>
    public static EExternalHouseState? HouseIn(string? text) =>
        (text ?? "").Split(';') is [_, _, _, _, _, _, _, var state, ..] && SaveText.Read(state, out EExternalHouseState house) ? house : null;
}
