using Wendmoor.Platform.Plays;

namespace Wendmoor.Bubbles;

/// <summary>A boy in a glass house by the street, who hides prizes in soap bubbles. From time to time, a game is free; the others cost coins.</summary>
public sealed class BubbleHouse : Feature
{
    /// <summary>The bubble boy's house, or null while no hospital is shown.</summary>
    public static BubbleBoyEntryOverlayController? House => HospitalAreasMapController.HospitalMap?.Building<BubbleBoyEntryOverlayController>();

    static BubbleBoyDataSynchronizer Accounts => BubbleBoyDataSynchronizer.Instance;
    static BubbleBoyDatabase Numbers => BubbleBoyDatabase.Current;

    /// <summary>
    /// Updates the counter on the screen after a refund. Called when the refund's icon arrives, or when the next game begins if that is earlier.
    /// Null if the counter is up to date.
    /// </summary>
    Action? refund;

    /// <summary>The game that is being played, or null.</summary>
    public BubbleGame? Playing { get; private set; }

    /// <summary>Whether the player has already met the bubble boy. If the tutorial is switched on, they meet him there.</summary>
    internal static bool IsKnown => Guides.SkippedTutorialConditionFulfilled(StepTag.bubble_boy_arrow, false)
        || Game.Instance.gameState().GetHospitalLevel() >= ExternalRoomInfo.Of(ExternalRoomType.BubbleBoy).UnlockLvl
            && Guides.Chain.IsTutorialStepCompleted(StepTag.bubble_boy_arrow);

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
        [(nameof(BubbleBoyEntryOverlayController), static () => new BubbleBoyEntryOverlayController())];

    // A game --------------------------------------------------------------------------------------------------------------

    /// <summary>The price of a game in coins, or 0 if it's free.</summary>
    public static int EntryFee => Accounts.IsFreeEntryAvailable() ? 0 : Numbers.GetEntryFee(Accounts.data.totalEntries).amount;

    /// <summary>
    /// Starts a game once the player has paid for it. If no bubble was popped after the previous payment, that payment is refunded first.
    /// </summary>
    /// <param name="stands">Returns whether the player can still see the price. If not, nothing is sold.</param>
    public void Play(Func<bool> stands, Action<BubbleGame> begin)
    {
        if (Playing is not null) return;
        TakeRefund();
        var board = new BubbleBoyMinigameController(Numbers, Accounts).GenerateMinigame();
        var fee = EntryFee;
        new CoinOffer(fee, EconomySource.BubbleBoy)
        {
            Stands = () => Playing is null && stands(),
            // Start again, because the next game may have become free in the meantime.
            Again = () => Play(stands, begin),
            Deliver = () =>
            {
                // Add a refund to the counter now. Otherwise, the counter would first fall by the fee and then rise again.
                refund?.Invoke();
                if (fee > 0)
                {
                    Accounts.Owe(ResourceType.Coin, fee);
                    SaveSynchronizer.Instance.InstantSave();
                }
                AchievementNotificationCenter.Instance.BubblePopped.Invoke(TimedAchievementProgressEventArgs.Now(1));
                AnalyticsController.instance.ReportBubbleBoy(AnalyticsBubbleBoyAction.GameStarted, fee == 0, fee, -1, -1, -1);
                Playing = new(Numbers, Accounts, board);
                begin(Playing);
            },
        }.Take();
    }

    /// <summary>Refunds the player's last payment if no bubble was popped after it.</summary>
    /// <param name="from">The position on the canvas from which the refund's icon flies. If null, it flies from the pointer.</param>
    public void TakeRefund(System.Numerics.Vector2? from = null)
    {
        var currency = Accounts.RefundCurrency;
        if (Accounts.GiveBack() is not (> 0 and var amount)) return;
        refund = () =>
        {
            refund = null;
            Game.Instance.gameState().UpdateCounter(currency, amount);
        };
        BaseGameState.Display.Fly(new Gift(currency, amount) { Place = from }, () => refund?.Invoke());
    }

    public void Leave(BubbleGame game)
    {
        if (Playing != game) return;
        Playing = null;
        Accounts.GameIsOver();
    }

    // A hospital ----------------------------------------------------------------------------------------------------------

    public override void Enter(SceneObject scene) => Run(KeepChecking());

    /// <summary>
    /// Opens the house as soon as the player has met the bubble boy, and lets the tutorial announce free games. New players already know that
    /// their first game is free, so it is only announced if they haven't played it after a while.
    /// </summary>
    static IEnumerator<float> KeepChecking()
    {
        const int Patience = 120;
        for (var waited = 0; ;)
        {
            yield return Routines.Seconds(1);
            if (AreaMapController.Map is not { Reconstructed: true, VisitingMode: false } || !AreaMapController.HomeMapLoaded) continue;
            House?.OpenWhenKnown();
            if (Guides.Chain.CurrentStepTag != StepTag.bubble_boy_available) waited = 0;
            else if (Accounts.IsFreeEntryAvailable() && (Accounts.data.totalEntries > 0 || ++waited > Patience)
                && UIController.getHospital is { IsQuiet: true })
                NotificationCenter.Instance.BubbleBoyAvailable.Invoke(new BaseNotificationEventArgs());
        }
    }

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        // On a visit, the house is the other player's, but the games are still the player's own.
        if (arrival.IsMoveIn) Accounts.LoadFromString(arrival.Save.BubbleBoy);
        House?.Load(BubbleBoyDataSynchronizer.HouseIn(arrival.Save.BubbleBoy), arrival);
    }

    public override void Clear()
    {
        if (Playing is { } game) Leave(game);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.BubbleBoy, static save => save.BubbleBoy = House is { } house ? Accounts.SaveToString(house.ExternalHouseState) : save.BubbleBoy)];

    public override IEnumerable<Habit> Habits => [new BubbleGames()];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => House is { IsOpened: true } ? [DailyTask.DailyTaskType.PlayTheBubbleBoyGame] : [];

    public override IEnumerable<Reminder> Reminders =>
        House is { IsOpened: true } && Accounts.SecondsLeft is > 0 and var seconds
            ? [new(ReminderPlace.BubbleBoy, seconds, ReminderKind.BubbleBoyFreeEntry)] : [];

    // Trying it -----------------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("bubbles", static hub => hub.Popup<BubbleBoyEntryOverlayUI>().ShowSample(null)),
        ("bubbles-blown", static hub => hub.Popup<BubbleBoyEntryOverlayUI>().ShowSample(Sample())),
        ("bubbles-pop", static hub => hub.Popup<BubbleBoyEntryOverlayUI>().ShowSample(Sample(), popped: 1)),
    ];

    static BubbleGame Sample()
    {
        var accounts = new BubbleBoyDataSynchronizer();
        return new(Numbers, accounts, new BubbleBoyMinigameController(Numbers, accounts).GenerateMinigame());
    }

    /// <summary>
    /// Adds the command "pop". For example, "pop 2" pops two bubbles and pays for them if necessary. If no game is being played, it begins one
    /// first.
    /// </summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("pop", Pop);

    IEnumerable<int> Pop(PlayLine line)
    {
        var (bubbles, popup) = (line.Whole("a number of bubbles"), UIController.get.Popup<BubbleBoyEntryOverlayUI>());
        if (!popup.IsVisible)
        {
            popup.Open();
            yield return 2;
        }
        if (Playing is null) popup.ButtonPlay();
        if (Playing is null) throw new PlayFailure("the player can't pay for a game of bubbles");
        for (; bubbles > 0; bubbles--)
            if (!popup.Board.PopNow()) throw new PlayFailure("there is no further bubble that the player can pay for");
    }
}
