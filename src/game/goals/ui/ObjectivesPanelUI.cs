using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Goals;

/// <summary>
/// The player's goals on the left side of the main screen. A button slides them in and out. They sometimes appear by themselves, for example when
/// a player at a low level has reached a goal, and make room when something opens over the map.
/// </summary>
sealed class ObjectivesPanelUI : Component, IObjectivesPanel
{
    const float Width = 344, ButtonSize = 72, SheetLeft = 30, HeaderHeight = 68, Gap = 3, MaxRows = 4;
    const float ClaimDelay = 1, SlideOutDelay = 2.5f;

    /// <summary>How long the button doesn't close the goals after they have appeared by themselves, in seconds.</summary>
    const float UnexpectedPanelDelay = 1;

    readonly HospitalUIController hub;
    readonly ObjectiveController goals;
    readonly Func<bool> areGoalsAvailable;
    readonly Element holder, rewardPanel;
    readonly Panel sheet;
    readonly HudButton toggleButton;
    readonly Button infoObject;
    readonly Label titleText, rewardText;

    /// <summary>The button's caption. It is hidden while the goals are shown, because it would cover the first goal.</summary>
    readonly Element buttonLabel;

    readonly ScrollView scrollRect;

    Routine? slideInRoutine, claimRoutine;
    double canCloseAt;

    public ObjectivesPanelUI(HospitalUIController hub, ObjectiveController goals, Func<bool> areGoalsAvailable)
    {
        this.hub = hub;
        this.goals = goals;
        this.areGoalsAvailable = areGoalsAvailable;
        holder = hub.MainScreen.AddPanel(HudPlace.Left, "Goals", ButtonSize, ButtonSize);
        sheet = new Panel("Sheet", holder, Theme.Bubble) { Active = false }.Pin(Anchor.TopLeft, Width - SheetLeft, 200, SheetLeft, 4);
        titleText = new Label("Title", sheet, Theme.Heading) { Align = Align.Left }.FillWidthAtTop(40, 14);
        titleText.Offset = new(0, 14);
        titleText.Size = new(-112, 40);
        infoObject = new Button("Info", sheet, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = ButtonInfo }.Pin(Anchor.TopRight, 44, 44, -10, 11);
        scrollRect = new ScrollView("List", sheet).Fill(10, HeaderHeight, 10, 10);
        rewardPanel = new Element("List reward", sheet).Fill(14, HeaderHeight, 14, 14);
        rewardText = new Label("Text", rewardPanel, Theme.BodyText) { Wraps = true }.FillWidthAtTop(92, 0);
        new Icon("Present", rewardPanel, Icons.Gift).Pin(Anchor.Top, 76, 76, y: 98);
        new Button("Collect", rewardPanel, Theme.Green) { Clicked = ButtonClaim }.WithTextKey("CINEMA_CLAIM").Pin(Anchor.Bottom, 190, 52);
        toggleButton = new HudButton("Toggle", holder, Theme.Blue, Icons.Target, "LEVEL_GOAL_SYSTEM/BUTTON", ButtonSize)
        { Clicked = ButtonToggle, Active = true };
        buttonLabel = (Element)toggleButton.Find("Name")!;
        holder.Add(this);
        Refresh();
    }

    static bool IsTODOsActive => ObjectivesSynchronizer.IsTODOsActive;
    ObjectivesSynchronizer GoalList => goals.GoalList;

    public bool IsSlidIn { get; private set; }
    public bool IsHiddenTemporarily { get; private set; }
    public void HideTemporary() => IsHiddenTemporarily = true;

    // The panel is inactive while there are no goals, and OnStarted isn't called until it becomes active. That would be too late to subscribe.
    protected override void OnCreated()
    {
        goals.GoalList.ListChanged += Refresh;
        goals.GoalList.RewardSeenChanged += UpdateBadge;
        goals.GoalList.GoalProgressed += ShowProgress;
        goals.GoalList.GoalReached += OnGoalReached;
        hub.VisitChanged += OnVisitChanged;
    }

    protected override void OnDestroyed()
    {
        goals.GoalList.ListChanged -= Refresh;
        goals.GoalList.RewardSeenChanged -= UpdateBadge;
        goals.GoalList.GoalProgressed -= ShowProgress;
        goals.GoalList.GoalReached -= OnGoalReached;
        hub.VisitChanged -= OnVisitChanged;
    }

    void OnVisitChanged(Visit? visit) => Refresh();

    void Refresh()
    {
        holder.Active = hub.Visit is null && areGoalsAvailable() && GoalList.ObjectivesSet;
        if (!holder.Active && IsSlidIn) SlideOut();
        if (IsSlidIn) ShowContents();
        UpdateButtonIcon();
        UpdateBadge();
    }

    void UpdateButtonIcon() => toggleButton.Icon = GoalList.IsDynamicObjective ? Icons.Target : IsSlidIn ? Symbols.Left : Symbols.Right;

    // Sliding in and out --------------------------------------------------------------------------------------------------

    public void SlideIn(float delay)
    {
        slideInRoutine?.Stop();
        if (delay > 0) slideInRoutine = Routines.RunAfter(delay, SlideIn); else SlideIn();
    }

    void SlideIn()
    {
        if (!holder.IsAlive() || !holder.IsActive || hub.IsDrawerOpen) return;
        IsHiddenTemporarily = false;
        GoalList.RewardSeen = true;
        if (!sheet.Active) sheet.VisualOffset = hiddenOffset;
        // The list can't scroll to a waiting reward before it is active.
        sheet.Active = true;
        ShowContents();
        var wasIn = IsSlidIn;
        IsSlidIn = true;
        UpdateButtonIcon();
        UpdateBadge();
        if (wasIn) return;
        canCloseAt = Engine.Current.Clock.RealTime + UnexpectedPanelDelay;
        // If a double click on the map has just closed a panel, its second half must hit neither the goals nor the buttons that move down for them.
        if (Engine.Current.Ui.Pointer.Position.X < holder.Area.X + Width) Engine.Current.Input.IgnoreNextDoubleClick();
        Slide(isIn: true);
        NotificationCenter.Instance.ObjectivePanelOpened.Invoke(new BaseNotificationEventArgs());
    }

    public void SlideOut()
    {
        slideInRoutine?.Stop();
        if (IsSlidIn) Slide(isIn: false);
        IsSlidIn = false;
        UpdateButtonIcon();
        UpdateBadge();
        NotificationCenter.Instance.ObjectivePanelClosed.Invoke(new BaseNotificationEventArgs());
    }

    static readonly Vector2 hiddenOffset = new(-Width - 40, 0);

    // Slides the list of goals in or out. The buttons below move down to make room for it.
    void Slide(bool isIn)
    {
        var currentSize = holder.Size;
        var shift = sheet.VisualOffset;
        var target = isIn ? Vector2.Zero : hiddenOffset;
        var targetSize = isIn ? OpenSize : new(ButtonSize);
        holder.Animate(Durations.Slide, t =>
        {
            sheet.VisualOffset = Vector2.Lerp(shift, target, t);
            holder.Size = Vector2.Lerp(currentSize, targetSize, t);
            buttonLabel.Alpha = isIn ? 1 - t : t;
        }, Ease.Out, channel: nameof(Slide)).Finished = () => sheet.Active = isIn;
    }

    Vector2 OpenSize => new(Width, sheet.Size.Y + 8);

    void ButtonToggle()
    {
        // Ignore the second half of a double click, which would undo the first.
        Engine.Current.Input.IgnoreNextDoubleClick();
        // If the goals have only just appeared by themselves, the click was meant to open them.
        if (IsSlidIn && Engine.Current.Clock.RealTime < canCloseAt) return;
        if (IsSlidIn) SlideOut();
        else if (IsTODOsActive && GoalList.ObjectivesCompleted && !GoalList.ObjectivesCompletedAndClaimed) ClaimAllRewards(isPanelHidden: true);
        else
        {
            SlideIn();
            canCloseAt = 0;
        }
    }

    void ButtonInfo() => hub.Popup<ObjectivesInfoPopup>().Open(goals);

    /// <summary>
    /// Marks the button while the panel is closed. At levels with random goals, an exclamation mark means that all goals have been reached.
    /// Otherwise, the number of waiting rewards is shown if the player hasn't seen all of them.
    /// </summary>
    void UpdateBadge()
    {
        var waitingRewards = GoalList.Objectives.Count(static goal => goal.IsRewardWaiting);
        toggleButton.Badge.Text = IsSlidIn ? "" : GoalList.ObjectivesCompleted && IsTODOsActive ? "!"
            : GoalList.RewardSeen || waitingRewards == 0 ? "" : Texts.FormatNumber(waitingRewards);
    }

    // Contents ------------------------------------------------------------------------------------------------------------

    IEnumerable<ObjectiveUI> Rows => scrollRect.Content.Children.OfType<ObjectiveUI>();

    void ShowContents()
    {
        var isDone = GoalList is { IsDynamicObjective: true, ObjectivesCompletedAndClaimed: true };
        rewardPanel.Active = isDone;
        scrollRect.Active = !isDone;
        infoObject.Active = GoalList.IsDynamicObjective && !isDone;
        titleText.Text = isDone ? Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_COMPLETED_TITLE")
            : GoalList.IsDynamicObjective ? Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_LIST_TITLE", goals.ToDoCounter)
                : Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOALS_TITLE", GoalList.ObjectivesCounter);
        rewardText.Text = Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_COMPLETED", goals.ToDoCounter);
        foreach (var old in scrollRect.Content.Children.ToArray()) old.Destroy();
        foreach (var goal in isDone ? [] : GoalList.Objectives)
        {
            var row = new ObjectiveUI(scrollRect.Content, goal);
            row.ClaimClicked = () => ButtonReward(row);
        }
        var rows = isDone ? MaxRows + 0.5f : Math.Min(GoalList.Objectives.Count, MaxRows + 0.5f);
        sheet.Size = sheet.Size with { Y = HeaderHeight + rows * (ObjectiveUI.Height + Gap) - Gap + 12 };
        if (IsSlidIn) holder.Size = OpenSize;
        scrollRect.Content.Layout = Layout.Column(Gap, new(0, 0, GoalList.Objectives.Count > MaxRows ? 10 : 0, 0));
        scrollRect.ScrollPosition = 0;
        if (GoalList.Objectives.Count > MaxRows
            && (Rows.FirstOrDefault(static row => row.objective.IsRewardWaiting) ?? Rows.FirstOrDefault(static row => !row.objective.IsCompleted)) is { } next)
            scrollRect.ScrollIntoView(next, margin: 0);
    }

    void ShowProgress(Objective goal)
    {
        if (IsSlidIn) Rows.FirstOrDefault(row => row.objective == goal)?.Refresh();
    }

    void OnGoalReached(Objective goal)
    {
        SoundsController.Instance.PlayGoalReached();
        if (IsSlidIn)
        {
            if (IsTODOsActive && GoalList.ObjectivesCompleted) ClaimAllRewards(isPanelHidden: false);
            else if (Rows.FirstOrDefault(row => row.objective == goal) is { } reachedRow) scrollRect.ScrollIntoView(reachedRow, margin: 0);
            return;
        }
        GoalList.RewardSeen = false;
        // If a popup or panel is open over the map, wait until it has been closed before showing the goals.
        if (!IsTODOsActive)
            if (hub.isAnyPopupActive() || hub.ActiveHover.IsAlive()) HideTemporary(); else SlideIn();
        UpdateBadge();
    }

    // Rewards -------------------------------------------------------------------------------------------------------------

    void ButtonReward(ObjectiveUI row)
    {
        if (!goals.ClaimReward(row.objective, row.RewardPosition)) return;
        row.Refresh();
        if (GoalList is { IsDynamicObjective: true, ObjectivesCompletedAndClaimed: true }) StartRoutine(SlideOutAfterDelay());
    }

    /// <summary>
    /// Pays all unclaimed rewards for the individual goals of a completed list. The player collects the reward for the list itself separately.
    /// </summary>
    void ClaimAllRewards(bool isPanelHidden)
    {
        claimRoutine?.Stop();
        claimRoutine = StartRoutine(ClaimRewardsInTurn(isPanelHidden));
    }

    IEnumerator<float> ClaimRewardsInTurn(bool isPanelHidden)
    {
        if (!isPanelHidden) yield return Routines.Seconds(ClaimDelay);
        var delay = 0f;
        foreach (var goal in GoalList.Objectives)
        {
            var rewardPosition = Rows.FirstOrDefault(row => IsSlidIn && row.objective == goal)?.RewardPosition ?? toggleButton.GetPosition();
            if (goals.ClaimReward(goal, rewardPosition, delay)) delay += 0.2f;
        }
        foreach (var row in Rows) row.Refresh();
        if (!isPanelHidden) StartRoutine(SlideOutAfterDelay());
    }

    IEnumerator<float> SlideOutAfterDelay()
    {
        yield return Routines.Seconds(SlideOutDelay);
        if (IsSlidIn) SlideOut();
    }

    void ButtonClaim()
    {
        if (!goals.CollectObjectivesListReward(rewardPanel.Area.Centre)) return;
        SoundsController.Instance.PlayReward();
        SlideOut();
    }
}
