namespace Wendmoor.Bubbles;

/// <summary>
/// One game with the bubble boy, from the first look at the prizes to the last bubble. It keeps track of what has been paid for and what is in
/// the bubbles. Payments and prizes are saved immediately, so that they aren't lost if the program is killed.
/// </summary>
public sealed class BubbleGame(BubbleBoyDatabase database, BubbleBoyDataSynchronizer synchronizer, IReadOnlyList<BubbleBoyReward> board)
{
    readonly BubbleBoyReward[] prizes = [.. board];

    /// <summary>The prizes, one for each bubble. A prize stays in the list after it has been collected.</summary>
    public IReadOnlyList<BubbleBoyReward> Prizes => prizes;

    /// <summary>Whether the bubbles have been mixed, in which case the player no longer knows which prize is in which bubble.</summary>
    public bool IsMixed { get; private set; }

    /// <summary>Whether a bubble can be popped now, because it has been paid for or is free.</summary>
    public bool CanPop { get; private set; }

    public bool IsOver => Array.TrueForAll(prizes, static prize => prize.collected);

    /// <summary>The price of the next bubble.</summary>
    public BubbleOpenFee Fee => database.GetBubbleFee(synchronizer.BubbleOpened);

    /// <param name="isValid">Returns whether the player can still see the price. If not, nothing is sold.</param>
    /// <param name="onPaid">Called when the bubble has been paid for, which can be at once, later or never.</param>
    public void BuyBubble(IDiamondTransactionMaker? screen, Func<bool> isValid, Action onPaid)
    {
        var fee = Fee;
        var previousCount = synchronizer.BubbleOpened;
        if (fee.currencyType == ResourceType.Diamonds && fee.amount > 0)
            new DiamondOffer(fee.amount, EconomySource.BubbleBoy) { IsValid = IsValid, Deliver = Deliver }.Buy(screen);
        else new CoinOffer(fee.amount, EconomySource.BubbleBoy) { IsValid = IsValid, Deliver = Deliver }.Buy();

        bool IsValid() => !CanPop && !IsOver && synchronizer.BubbleOpened == previousCount && isValid();

        void Deliver()
        {
            if (fee.amount > 0)
            {
                synchronizer.RecordPayment(fee.currencyType, fee.amount);
                SaveSynchronizer.Instance.InstantSave();
            }
            ReportPurchase(fee);
            PrepareNextPop();
            onPaid();
        }
    }

    /// <summary>Called when the player has watched a film instead of paying diamonds.</summary>
    public void PayWithFilm()
    {
        if (CanPop || IsOver) return;
        ReportPurchase(Fee);
        PrepareNextPop();
    }

    void PrepareNextPop()
    {
        CanPop = true;
        if (IsMixed) return;
        IsMixed = true;
        for (var n = prizes.Length; n > 1; n--)
        {
            var otherIndex = BaseGameState.RandomNumber(n);
            (prizes[n - 1], prizes[otherIndex]) = (prizes[otherIndex], prizes[n - 1]);
        }
    }

    /// <returns>The prize, which now belongs to the player, or null if nothing was popped.</returns>
    public BubbleBoyReward? PopBubble(int bubbleIndex)
    {
        if (!CanPop || prizes[bubbleIndex] is not { collected: false } prize) return null;
        CanPop = false;
        prize.Collect(delay: 0);
        synchronizer.CountPoppedBubble();
        DailyTask.ReportProgress(DailyTask.DailyTaskType.PlayTheBubbleBoyGame);
        SaveSynchronizer.Instance.InstantSave();
        prize.expireTime = (int)Math.Min((long)ServerTime.getTime() + database.bestWonItemLifeTime * 3600L, int.MaxValue);
        PublicSaveManager.Instance?.TryToSaveBestWonReward(prize.SaveToString());
        return prize;
    }

    static void ReportPurchase(BubbleOpenFee fee) =>
        AnalyticsController.instance.ReportBubbleBoy(AnalyticsBubbleBoyAction.PopMore, isFree: false, entryFee: -1, fee.entryLevel,
        fee.currencyType == ResourceType.Coin ? fee.amount : 0, fee.currencyType == ResourceType.Diamonds ? fee.amount : 0);
}
