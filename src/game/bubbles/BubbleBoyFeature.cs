using Wendmoor.Platform.Plays;

namespace Wendmoor.Bubbles;

/// <summary>The bubble boy, who hides prizes in soap bubbles. From time to time, a game is free. All others cost coins.</summary>
public sealed class BubbleBoyFeature : Feature
{
    /// <summary>The bubble boy's house, or null while no hospital is shown.</summary>
    public static BubbleBoyEntryOverlayController? House => HospitalAreasMapController.HospitalMap?.GetBuilding<BubbleBoyEntryOverlayController>();

    static BubbleBoyDataSynchronizer Synchronizer => BubbleBoyDataSynchronizer.Instance;
    static BubbleBoyDatabase Database => BubbleBoyDatabase.Current;

    /// <summary>
    /// Updates the counter on the screen after a refund. Called when the refund's icon arrives, or when the next game begins if that is earlier.
    /// Null if the counter is up to date.
    /// </summary>
    Action? showRefund;

    public BubbleGame? CurrentGame { get; private set; }

    /// <summary>
    /// Whether the player's level is high enough for the bubble boy. If the tutorial is switched on, it must also have led the player to him.
    /// </summary>
    internal static bool IsBubbleBoyUnlocked => TutorialStatus.SkippedTutorialConditionFulfilled(StepTag.bubble_boy_arrow, forceCheck: false)
        || Game.Instance.gameState().GetHospitalLevel() >= ExternalRoomInfo.Of(ExternalRoomType.BubbleBoy).UnlockLvl
            && TutorialStatus.Progress.IsTutorialStepCompleted(StepTag.bubble_boy_arrow);

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
        [(nameof(BubbleBoyEntryOverlayController), static () => new BubbleBoyEntryOverlayController())];

    // A game --------------------------------------------------------------------------------------------------------------

    /// <summary>The price of a game in coins, or 0 if it's free.</summary>
    public static int EntryFee => Synchronizer.IsFreeEntryAvailable() ? 0 : Database.GetEntryFee(Synchronizer.data.totalEntries).amount;

    /// <summary>
    /// Starts a game once the player has paid for it. If no bubble was popped after the previous payment, that payment is refunded first.
    /// </summary>
    /// <param name="isValid">Returns whether the player can still see the price. If not, nothing is sold.</param>
    public void StartGame(Func<bool> isValid, Action<BubbleGame> onStarted)
    {
        if (CurrentGame is not null) return;
        RefundUnusedPayment();
        var board = new BubbleBoyMinigameController(Database, Synchronizer).GenerateMinigame();
        var fee = EntryFee;
        new CoinOffer(fee, EconomySource.BubbleBoy)
        {
            IsValid = () => CurrentGame is null && isValid(),
            // Calculate the fee again, because the next game may be free of charge by now.
            Retry = () => StartGame(isValid, onStarted),
            Deliver = () =>
            {
                // Add a refund to the counter now. Otherwise, the counter would first fall by the fee and then rise again.
                showRefund?.Invoke();
                if (fee > 0)
                {
                    Synchronizer.RecordPayment(ResourceType.Coin, fee);
                    SaveSynchronizer.Instance.InstantSave();
                }
                AchievementNotificationCenter.Instance.BubblePopped.Invoke(TimedAchievementProgressEventArgs.CreateForNow(1));
                AnalyticsController.instance.ReportBubbleBoy(AnalyticsBubbleBoyAction.GameStarted, fee == 0, fee, index: -1, coinCost: -1, diamondCost: -1);
                CurrentGame = new(Database, Synchronizer, board);
                onStarted(CurrentGame);
            },
        }.Buy();
    }

    /// <summary>Refunds the player's last payment if no bubble was popped after it.</summary>
    /// <param name="from">The position on the canvas from which the refund's icon flies. If null, it flies from the pointer.</param>
    public void RefundUnusedPayment(System.Numerics.Vector2? from = null)
    {
        var currency = Synchronizer.RefundCurrency;
        if (Synchronizer.RefundPayment() is not (> 0 and var amount)) return;
        showRefund = () =>
        {
            showRefund = null;
            Game.Instance.gameState().UpdateCounter(currency, amount);
        };
        BaseGameState.Display.FlyToCounter(new Gift(currency, amount) { CanvasPosition = from }, () => showRefund?.Invoke());
    }

    public void EndGame(BubbleGame game)
    {
        if (CurrentGame != game) return;
        CurrentGame = null;
        Synchronizer.EndGame();
    }

    // A hospital ----------------------------------------------------------------------------------------------------------

    public override void EnterScene(SceneObject scene) => RunUntilSceneEnds(CheckEverySecond());

    /// <summary>
    /// Opens the house as soon as it is unlocked, and lets the tutorial announce that a game is free. New players have already been told that
    /// their first game is free, so this is only announced to them if they don't play it for a while.
    /// </summary>
    static IEnumerator<float> CheckEverySecond()
    {
        const int AnnouncementDelay = 120;
        for (var secondsWaited = 0; ;)
        {
            yield return Routines.Seconds(1);
            if (AreaMapController.Map is not { Reconstructed: true, VisitingMode: false } || !AreaMapController.HomeMapLoaded) continue;
            House?.OpenIfUnlocked();
            if (TutorialStatus.Progress.CurrentStepTag != StepTag.bubble_boy_available) secondsWaited = 0;
            else if (Synchronizer.IsFreeEntryAvailable() && (Synchronizer.data.totalEntries > 0 || ++secondsWaited > AnnouncementDelay)
                && UIController.getHospital is { IsIdle: true })
                NotificationCenter.Instance.BubbleBoyAvailable.Invoke(new BaseNotificationEventArgs());
        }
    }

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        // On a visit, the house is the other player's, but the games are still the player's own.
        if (context.IsFullLoad) Synchronizer.LoadFromString(context.Save.BubbleBoy);
        House?.Load(BubbleBoyDataSynchronizer.ReadHouseState(context.Save.BubbleBoy), context);
    }

    public override void LeaveHospital()
    {
        if (CurrentGame is { } game) EndGame(game);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.BubbleBoy, static save => save.BubbleBoy = House is { } house ? Synchronizer.SaveToString(house.ExternalHouseState) : save.BubbleBoy)];

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourBubbleGames()];

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => House is { IsOpened: true } ? [DailyTask.DailyTaskType.PlayTheBubbleBoyGame] : [];

    public override IEnumerable<Reminder> Reminders =>
        House is { IsOpened: true } && Synchronizer.SecondsUntilFreeEntry is > 0 and var seconds
            ? [new(ReminderPriority.BubbleBoy, seconds, ReminderKind.BubbleBoyFreeEntry)] : [];

    // For developers ------------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("bubbles", static hub => hub.Popup<BubbleBoyEntryOverlayUI>().ShowSample(game: null)),
        ("bubbles-blown", static hub => hub.Popup<BubbleBoyEntryOverlayUI>().ShowSample(CreateSampleGame())),
        ("bubbles-pop", static hub => hub.Popup<BubbleBoyEntryOverlayUI>().ShowSample(CreateSampleGame(), poppedCount: 1)),
    ];

    static BubbleGame CreateSampleGame()
    {
        var synchronizer = new BubbleBoyDataSynchronizer();
        return new(Database, synchronizer, new BubbleBoyMinigameController(Database, synchronizer).GenerateMinigame());
    }

    /// <summary>
    /// Adds the command "pop". For example, "pop 2" pops two bubbles and pays for them if necessary. If no game is being played, it begins one
    /// first.
    /// </summary>
    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("pop", PopBubbles);

    IEnumerable<int> PopBubbles(PlayLine line)
    {
        var remainingCount = line.ReadInt("a number of bubbles");
        var popup = UIController.get.Popup<BubbleBoyEntryOverlayUI>();
        if (!popup.IsVisible)
        {
            popup.Open();
            yield return 2;
        }
        if (CurrentGame is null) popup.ButtonPlay();
        if (CurrentGame is null) throw new PlayFailure("the player can't pay for a game of bubbles");
        for (; remainingCount > 0; remainingCount--)
            if (!popup.Board.PopNextBubble()) throw new PlayFailure("there is no further bubble that the player can pay for");
    }
}
