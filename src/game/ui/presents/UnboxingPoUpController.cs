namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows a box, and then a card for each prize in it. Boxes that arrive in the meantime wait for their turn. If the popup is closed early, the
/// player still gets all prizes, and the icons of the remaining ones fly to their counters.
/// </summary>
public sealed class UnboxingPoUpController : UIElement
{
    const float BoxInterval = 1;

    readonly Queue<PrizeBox> waitingBoxes = new();
    readonly Queue<Prize> remainingPrizes = new();
    BoxOpeningAnimation animation = null!;
    Label title = null!, note = null!, hint = null!;
    PrizeBox? currentBox;
    Action? returnCounters;

    public override UIElementType uiElementType => UIElementType.caseOpening;
    public override bool ClosesOnExitAll(bool leavesNotices) => UIController.getHospital is not null;
    public override bool AwaitsAnswer => true;
    public override Button? MainButton => animation.BackgroundButton;
    public override void OnBackKey() { }

    // New levels are only celebrated after the popup has closed. The check is registered in the constructor, because OnCreated is only called
    // when the popup opens.
    public UnboxingPoUpController() => BaseGameState.CelebrationBlockers.Add(IsShowingBox);
    protected override void OnDestroyed() => BaseGameState.CelebrationBlockers.Remove(IsShowingBox);

    bool IsShowingBox() => !IsDestroyed && (IsVisible || currentBox is not null);

    protected override void Build()
    {
        isFadeClickable = false;
        animation = new BoxOpeningAnimation(Screen, Click) { CardDealt = () => ShowHint("UNBOXING_TAP_TO_COLLECT") };
        title = new Label("Title", Screen, Theme.Outlined(38, Theme.Violet.Outline)) { Align = Align.Left }.Pin(Anchor.TopLeft, 560, 56, 34, 12);
        note = new Label("Note", Screen, Theme.Outlined(22, Theme.Violet.Outline)) { Align = Align.Left }.Pin(Anchor.TopLeft, 560, 32, 36, 62);
        hint = new Label("Hint", Screen, Theme.Outlined(27, Theme.Violet.Outline)).Pin(Anchor.Bottom, 700, 40, 0, -18);
    }

    /// <summary>Shows a box as soon as the player has finished with all earlier ones.</summary>
    public void Open(PrizeBox box)
    {
        if (currentBox is null) Show(box); else waitingBoxes.Enqueue(box);
    }

    void ShowNextBox()
    {
        if (!IsDestroyed && currentBox is null && waitingBoxes.TryDequeue(out var box)) Show(box);
    }

    void Show(PrizeBox box)
    {
        SetBox(box);
        Show(isFadeIn: true, preservesHovers: true, whenDone: BringCountersToFront);
    }

    void SetBox(PrizeBox box)
    {
        currentBox = box;
        remainingPrizes.Clear();
        foreach (var prize in box.Prizes) remainingPrizes.Enqueue(prize);
        title.Text = box.Title;
        note.Text = box.Note;
        ShowHint("UNBOXING_TAP_TO_OPEN");
        animation.ShowClosedBox(box.Picture);
        if (box.IsOpen) OpenLid(isAlreadyOpen: true);
    }

    void OpenLid(bool isAlreadyOpen = false)
    {
        animation.Open(isAlreadyOpen);
        Listeners.Notify(currentBox?.Opened, "the opening of a box");
        ShowNextCardOrBox();
    }

    void ShowHint(string key)
    {
        hint.WithTextKey(key);
        hint.Active = true;
    }

    /// <summary>Does whatever comes next: opens the lid, skips a card's flight, or takes a card that has arrived.</summary>
    public void Click()
    {
        if (currentBox is null) return;
        if (animation.IsClosed) OpenLid();
        else if (!animation.IsCardDealt) animation.SkipToCard();
        else
        {
            animation.Card!.FlyToCounter();
            SoundsController.Instance.PlayPrizeCollect();
            ShowNextCardOrBox();
        }
    }

    /// <summary>Shows the next card or the next box, or closes the popup.</summary>
    void ShowNextCardOrBox()
    {
        if (remainingPrizes.TryDequeue(out var prize))
        {
            hint.Active = false;
            if (prize.GiverName.Length > 0) title.Text = Texts.Get("GIFT_SYSTEM/GIFT_RECEIVE", Texts.ToCapitals(prize.GiverName));
            animation.DealCard(prize, Click);
        }
        else if (currentBox is { } finishedBox && (finishedBox.HasFollowingBox || UIController.getHospital is null) && waitingBoxes.TryDequeue(out var box))
        {
            SetBox(box);
            Listeners.Notify(finishedBox.Closed, "the end of a box");
        }
        else Exit();
    }

    /// <summary>
    /// Counts the medicines that the player already owns but that are still in this box or in one that waits for its turn. A waiting box that
    /// reports its opening doesn't belong to the player yet.
    /// </summary>
    public int CountWrappedMedicines(bool isTankElixir) =>
        waitingBoxes.Where(static box => box.Opened is null).SelectMany(static box => box.Prizes).Concat(remainingPrizes)
            .Select(static prize => prize.Gift).OfType<MedicineResourceGiftableResource>()
            .Where(gift => gift.GetMedicine().IsMedicineForTankElixir() == isTankElixir).Sum(static gift => gift.GetGiftAmount());

    void BringCountersToFront()
    {
        if (UIController.Current is not { } hub || !IsVisible) return;
        var counters = hub.MainScreen.Counters;
        if (counters.Parent != Engine.Current.Ui.Popups)
        {
            hub.MainScreen.CountersToFront();
            returnCounters = hub.MainScreen.CountersToBack;
            return;
        }
        // They are in front of a popup such as the pharmacy, but the shop may be open over both.
        var popupBehind = counters.Parent.Children[counters.SiblingIndex - 1];
        counters.MoveAfterSiblings();
        returnCounters = () =>
        {
            // If that popup has closed in the meantime, the counters are back on the main screen.
            if (counters.Parent == popupBehind.Parent) counters.SiblingIndex = popupBehind.SiblingIndex + 1;
        };
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (currentBox is not { } closedBox) return;
        currentBox = null;
        if (animation.IsClosed) Listeners.Notify(closedBox.Opened, "the opening of a box");
        animation.Card?.FlyToCounter();
        while (remainingPrizes.TryDequeue(out var prize)) prize.Gift.SpawnParticle(Screen.Area.Centre);
        returnCounters?.Invoke();
        returnCounters = null;
        base.Exit(hidePopupWithShowMainUI);
        Listeners.Notify(closedBox.Closed, "the end of a box");
        if (waitingBoxes.Count > 0) Routines.RunAfter(BoxInterval, ShowNextBox, realTime: true);
    }

    public override void DisableOnEnd()
    {
        base.DisableOnEnd();
        if (!Object.IsActive) animation.Stop();
    }

    /// <summary>Shows a box at a given moment of its opening, for the developers' gallery of screens.</summary>
    internal void ShowSample(PrizeBox box, float secondsSinceClick)
    {
        Show(box);
        if (secondsSinceClick >= 0 && animation.IsClosed) OpenLid();
        animation.ShowMoment(secondsSinceClick);
    }
}
