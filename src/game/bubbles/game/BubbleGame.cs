namespace Wendmoor.Bubbles;

/// <summary>
/// One game from the first look to the last bubble: who has paid for which bubble, and what is in it. What happens in one step is stored together,
/// so a kill costs neither a price nor a prize.
/// </summary>
public sealed class BubbleGame(BubbleBoyDatabase numbers, BubbleBoyDataSynchronizer accounts, IReadOnlyList<BubbleBoyReward> board)
{
    readonly BubbleBoyReward[] prizes = [.. board];

    /// <summary>By bubble. A collected one is gone.</summary>
    public IReadOnlyList<BubbleBoyReward> Prizes => prizes;

    /// <summary>The player no longer knows what is where.</summary>
    public bool IsMixed { get; private set; }

    /// <summary>The next bubble is paid for.</summary>
    public bool MayPop { get; private set; }

    public bool IsOver => Array.TrueForAll(prizes, static prize => prize.collected);

    /// <summary>What the next bubble costs.</summary>
    public BubbleOpenFee Fee => numbers.GetBubbleFee(accounts.BubbleOpened);

    /// <summary>Sells the next bubble; whoever has too little is offered it.</summary>
    /// <param name="stands">Whether the player still sees the price.</param>
    /// <param name="mayPop">Called at once or later, or never.</param>
    public void Buy(IDiamondTransactionMaker? asker, Func<bool> stands, Action mayPop)
    {
        var (fee, before) = (Fee, accounts.BubbleOpened);
        if (fee.currencyType == ResourceType.Diamonds && fee.amount > 0)
            new DiamondOffer(fee.amount, EconomySource.BubbleBoy) { Stands = Stands, Deliver = Deliver }.Take(asker);
        else new CoinOffer(fee.amount, EconomySource.BubbleBoy) { Stands = Stands, Deliver = Deliver }.Take();

        bool Stands() => !MayPop && !IsOver && accounts.BubbleOpened == before && stands();

        void Deliver()
        {
            if (fee.amount > 0)
            {
                accounts.Owe(fee.currencyType, fee.amount);
                SaveSynchronizer.Instance.InstantSave();
            }
            Report(fee);
            Allow();
            mayPop();
        }
    }

    /// <summary>A film was watched in place of the diamonds.</summary>
    public void TakeFilm()
    {
        if (MayPop || IsOver) return;
        Report(Fee);
        Allow();
    }

    void Allow()
    {
        MayPop = true;
        if (IsMixed) return;
        IsMixed = true;
        for (var n = prizes.Length; n > 1; n--)
        {
            var other = BaseGameState.RandomNumber(n);
            (prizes[n - 1], prizes[other]) = (prizes[other], prizes[n - 1]);
        }
    }

    /// <returns>What was in it, and is the player's now; null when nothing was popped.</returns>
    public BubbleBoyReward? Pop(int bubble)
    {
        if (!MayPop || prizes[bubble] is not { collected: false } prize) return null;
        MayPop = false;
        prize.Collect(0);
        accounts.BubbleTaken();
        DailyTask.Count(DailyTask.DailyTaskType.PlayTheBubbleBoyGame);
        SaveSynchronizer.Instance.InstantSave();
        prize.expireTime = (int)Math.Min((long)ServerTime.getTime() + numbers.bestWonItemLifeTime * 3600L, int.MaxValue);
        PublicSaveManager.Instance?.TryToSaveBestWonReward(prize.SaveToString());
        return prize;
    }

    static void Report(BubbleOpenFee fee) => AnalyticsController.instance.ReportBubbleBoy(AnalyticsBubbleBoyAction.PopMore, false, -1, fee.entryLevel,
        fee.currencyType == ResourceType.Coin ? fee.amount : 0, fee.currencyType == ResourceType.Diamonds ? fee.amount : 0);
}
