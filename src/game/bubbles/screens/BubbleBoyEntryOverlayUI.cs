using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>
/// The screen for visiting the bubble boy. It shows what he says, what friends or strangers have won, and what a game costs. The board for
/// playing is part of the same screen.
/// </summary>
public sealed class BubbleBoyEntryOverlayUI : UIElement
{
    GlassHouseScene scene = null!;
    BubbleBoyMinigameUI board = null!;
    BubbleBoyFriendsFeedController feed = null!;
    Element entryPage = null!;
    Button playButton = null!, refundButton = null!, exitButton = null!;
    Label timer = null!;
    Routine? updateRoutine;
    bool hasMovedCounters;

    public override UIElementType uiElementType => UIElementType.bubbleBoy;

    internal BubbleBoyMinigameUI Board => board;

    static BubbleBoyFeature BubbleBoy => AllFeatures.Get<BubbleBoyFeature>();
    static BubbleBoyDataSynchronizer Synchronizer => BubbleBoyDataSynchronizer.Instance;

    // Level-ups are only celebrated after this screen has closed, because the celebration would interrupt a game that has been paid for.
    public override bool BlocksCelebration => true;

    protected override void Build()
    {
        isFadeClickable = false;
        scene = new GlassHouseScene(Screen, bubble => board.PressBubble(bubble));
        feed = new BubbleBoyFriendsFeedController(Screen);
        entryPage = new Element("Entry", Screen).Fill();
        playButton = new Button("Play", entryPage, Theme.Green) { TextSize = 30, IconSize = 40, Clicked = ButtonPlay }.Pin(Anchor.BottomRight, 330, 78, -24, -26);
        timer = new Label("Free in", entryPage, Theme.Outlined(21, Theme.Blue.Outline)) { Align = Align.Right }.Pin(Anchor.BottomRight, 330, 32, -24, -112);
        refundButton = new Button("Refund", entryPage, Theme.Green) { TextSize = 22, IconSize = 32, Clicked = ButtonRefund }.Pin(Anchor.BottomRight, 300, 62, -370, -34);
        board = new BubbleBoyMinigameUI(Screen, scene, this);
        exitButton = new Button("Exit", Screen, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = ButtonExit };
    }

    public void Open()
    {
        entryPage.Active = true;
        board.Active = false;
        exitButton.Pin(Anchor.TopRight, 50, 50, -18, 76);
        // If a game is free, hide the exit button from players who are still early in the tutorial, so that they try the game. Escape still
        // closes the screen.
        SetExitButtonVisible(!(Synchronizer.IsFreeEntryAvailable() && TutorialStatus.ShowTutorials && TutorialStatus.Progress.IsBefore(StepTag.level_7)));
        feed.InitFriendsFeed(FriendsDataZipper.GetFbAndInGameFriends());
        Refresh();
        playButton.SetPulsing(BubbleBoyFeature.EntryFee == 0);
        scene.IsBenBlowing = true;
        scene.Say(Synchronizer.RefundExist
            ? "BUBBLE_BOY_CLOUD_REFUND"
            : $"BUBBLE_BOY_CLOUD_DEFAULT_{Engine.Current.VisualRandom.Between(Synchronizer.data.totalEntries > 0 ? 0 : 1, 7)}");
        scene.StartAnimations();
        updateRoutine?.Stop();
        updateRoutine = StartRoutine(UpdateEverySecond(), realTime: true);
        Show(whenDone: () =>
        {
            HospitalUIPrefabController.Instance?.HideMainUI(withCounters: false);
            if (UIController.Current is { } hub && hub.MainScreen.Counters.Parent != Engine.Current.Ui.Popups)
            {
                hub.MainScreen.CountersToFront();
                hasMovedCounters = true;
            }
            AnalyticsController.instance.ReportBubbleBoy(AnalyticsBubbleBoyAction.Open, BubbleBoyFeature.EntryFee == 0, BubbleBoyFeature.EntryFee, index: -1,
                coinCost: -1, diamondCost: -1);
        });
    }

    IEnumerator<float> UpdateEverySecond()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            feed.Tick();
            if (entryPage.Active) Refresh();
        }
    }

    void Refresh()
    {
        var fee = BubbleBoyFeature.EntryFee;
        playButton.SetCurrency(fee == 0 ? null : ResourceType.Coin);
        playButton.Text = fee == 0 ? Texts.Get("BUBBLE_BOY_PLAY_FREE") : Texts.AppendPrice("BUBBLE_BOY_PLAY", fee);
        timer.Text = fee == 0 ? "" : Texts.Get("BUBBLE_BOY_FREE_IN", UIController.GetFormattedShortTime(Synchronizer.SecondsUntilFreeEntry).Trim());
        refundButton.Active = Synchronizer.RefundExist;
        refundButton.Icon = Synchronizer.RefundCurrency == ResourceType.Diamonds ? Icons.Diamond : Icons.Coin;
        refundButton.Text = Texts.Get("BUBBLE_BOY_REFUND", Synchronizer.RefundAmount);
    }

    internal void SetExitButtonVisible(bool isShown) => exitButton.Active = isShown;

    // Buttons -------------------------------------------------------------------------------------------------------------

    public void ButtonPlay()
    {
        if (IsVisible) BubbleBoy.StartGame(() => IsVisible && entryPage.Active, ShowGame);
    }

    void ShowGame(BubbleGame game)
    {
        entryPage.Active = false;
        // Move the exit button beside the button for the next bubble.
        exitButton.Pin(Anchor.BottomRight, 60, 60, -282, -26);
        SetExitButtonVisible(false);
        board.ShowGame(game);
    }

    public void ButtonRefund()
    {
        BubbleBoy.RefundUnusedPayment(refundButton.Area.Centre);
        Refresh();
    }

    public void ButtonExit() => Exit();

    /// <summary>
    /// Closes the screen, unless a game is being played and the exit button is hidden. If players could leave before popping a bubble, they could
    /// look at one board after another until one contains diamonds or the jackpot.
    /// </summary>
    public override void OnBackKey()
    {
        if (entryPage.Active || exitButton.Active) base.OnBackKey();
    }

    public override Button? MainButton => board.OpenBubbleButton;

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        updateRoutine?.Stop();
        board.CloseMinigame();
        if (hasMovedCounters) UIController.Current?.MainScreen.CountersToBack();
        hasMovedCounters = false;
        NotificationCenter.Instance.BubbleBoyGameClosed.Invoke(new BaseNotificationEventArgs());
    }

    public override void DisableOnEnd()
    {
        base.DisableOnEnd();
        if (!Object.IsActive) scene.StopAnimations();
    }

    /// <summary>Shows the entry page or a moment of a game, for the developers' gallery of screens.</summary>
    internal void ShowSample(BubbleGame? game, int poppedCount = 0)
    {
        Open();
        if (game is not null) ShowGame(game);
        // The bubbles can't be placed before the screen has been laid out.
        Routines.RunAfter(0.3f, () => { if (game is not null) board.ShowSample(poppedCount); else scene.Bubbles.Advance(seconds: 4); });
    }
}
