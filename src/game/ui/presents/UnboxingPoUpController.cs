namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows prizes that the player has won: first a box and then, after a click, a card for each prize. Boxes that arrive in the meantime wait for
/// their turn. If the popup is closed early, the player still gets all prizes, and the icons of the remaining ones fly to their counters.
/// </summary>
public sealed class UnboxingPoUpController : UIElement
{
    const float BetweenBoxes = 1;

    readonly Queue<PrizeBox> waiting = new();
    readonly Queue<Prize> left = new();
    Unwrapping stage = null!;
    Label title = null!, note = null!, hint = null!;
    PrizeBox? shown;
    bool liftsCounters;

    public override UIElementType uiElementType => UIElementType.caseOpening;
    public override bool ClosesWithAll(bool leavesNotices) => UIController.getHospital is not null;
    public override bool AwaitsAnswer => true;
    public override Button? OnlyWay => stage.Lid;
    public override void OnBackKey() { }

    // A new level is only celebrated when the box has been unwrapped. This is registered in the constructor, because OnCreated may be called too late.
    public UnboxingPoUpController() => BaseGameState.HoldsCelebration.Add(IsUnwrapping);
    protected override void OnDestroyed() => BaseGameState.HoldsCelebration.Remove(IsUnwrapping);

    bool IsUnwrapping() => !IsDestroyed && (IsVisible || shown is not null);

    protected override void Build()
    {
        isFadeClickable = false;
        stage = new Unwrapping(Screen, Click) { Dealt = () => ShowHint("UNBOXING_TAP_TO_COLLECT") };
        title = new Label("Title", Screen, Theme.Raised(38, Theme.Violet.Outline)) { Align = Align.Left }.Pin(At.TopLeft, 560, 56, 34, 12);
        note = new Label("Note", Screen, Theme.Raised(22, Theme.Violet.Outline)) { Align = Align.Left }.Pin(At.TopLeft, 560, 32, 36, 62);
        hint = new Label("Hint", Screen, Theme.Raised(27, Theme.Violet.Outline)).Pin(At.Bottom, 700, 40, 0, -18);
    }

    /// <summary>Shows a box now, or when those before it have been seen.</summary>
    public void Open(PrizeBox box)
    {
        if (shown is null) Show(box); else waiting.Enqueue(box);
    }

    void ShowNext()
    {
        if (!IsDestroyed && shown is null && waiting.TryDequeue(out var box)) Show(box);
    }

    void Show(PrizeBox box)
    {
        Bring(box);
        Show(isFadeIn: true, preservesHovers: true, whenDone: LiftCounters);
    }

    void Bring(PrizeBox box)
    {
        shown = box;
        left.Clear();
        foreach (var prize in box.Prizes) left.Enqueue(prize);
        (title.Text, note.Text) = (box.Title, box.Note);
        ShowHint("UNBOXING_TAP_TO_OPEN");
        stage.Bring(box.Picture);
        if (box.IsOpen) Lift(isAtOnce: true);
    }

    void Lift(bool isAtOnce = false)
    {
        stage.Open(isAtOnce);
        Listeners.Tell(shown?.Opened, "the opening of a box");
        GoOn();
    }

    void ShowHint(string key)
    {
        hint.Says(key);
        hint.Active = true;
    }

    /// <summary>Does whatever comes next: opens the lid, skips a card's flight, or takes a card that has arrived.</summary>
    public void Click()
    {
        if (shown is null) return;
        if (stage.IsClosed) Lift();
        else if (!stage.IsDealt) stage.Hurry();
        else
        {
            stage.Card!.Leave();
            SoundsController.Instance.PlayPrizeCollect();
            GoOn();
        }
    }

    /// <summary>Shows the next card or the next box, or closes the popup.</summary>
    void GoOn()
    {
        if (left.TryDequeue(out var prize))
        {
            hint.Active = false;
            if (prize.From.Length > 0) title.Text = Texts.Get("GIFT_SYSTEM/GIFT_RECEIVE", Texts.InCapitals(prize.From));
            stage.Deal(prize, Click);
        }
        else if (shown is { } done && (done.IsFollowed || UIController.getHospital is null) && waiting.TryDequeue(out var box))
        {
            Bring(box);
            Listeners.Tell(done.Closed, "the end of a box");
        }
        else Exit(true);
    }

    void LiftCounters()
    {
        if (UIController.Current is not { } hub || !IsVisible) return;
        liftsCounters = hub.MainScreen.Counters.Parent != Engine.Current.Ui.Popups;
        if (liftsCounters) hub.MainScreen.CountersToFront(); else hub.MainScreen.Counters.SetAsLast();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (shown is not { } done) return;
        shown = null;
        if (stage.IsClosed) Listeners.Tell(done.Opened, "the opening of a box");
        stage.Card?.Leave();
        while (left.TryDequeue(out var prize)) prize.Gift.SpawnParticle(Screen.Area.Centre);
        if (liftsCounters) UIController.Current?.MainScreen.CountersToBack();
        liftsCounters = false;
        base.Exit(hidePopupWithShowMainUI);
        Listeners.Tell(done.Closed, "the end of a box");
        if (waiting.Count > 0) Routines.After(BetweenBoxes, ShowNext, realTime: true);
    }

    public override void DisableOnEnd()
    {
        base.DisableOnEnd();
        if (!Object.IsActive) stage.Stop();
    }

    /// <summary>Shows one moment of an opening, for the developers' gallery of screens.</summary>
    internal void ShowSample(PrizeBox box, float sinceClick)
    {
        Show(box);
        if (sinceClick >= 0 && stage.IsClosed) Lift();
        stage.Freeze(sinceClick);
    }
}
