using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>
/// The card of one of today's tasks. A tap turns the card over, and the back explains how to do the task. The round button lets the player
/// replace the task.
/// </summary>
sealed class DailyTaskUI : Panel
{
    public const float Width = 286, Height = 236;

    readonly Element front, back;
    readonly Picture picture;
    readonly Label description, info;
    readonly ProgressBar progress;
    readonly Icon star;
    readonly Button replaceButton;
    DailyTask? task;
    bool canReplace;

    public DailyTaskUI(string name, SceneObject parent, Action<DailyTask> replace) : base(name, parent, Theme.Tile)
    {
        Size = new(Width, Height);
        front = new Element("Front", this).Fill();
        var well = new Panel("Well", front, Theme.PictureWell) { BlocksPointer = false }.FillWidthAtTop(108, 10, 10).AddGlow();
        picture = new Picture("Picture", well).Centre(Anchor.Middle, 104, 104);
        star = new Icon("Star", well, Icons.GoldStar) { HasWhiteRim = true, Active = false }.Centre(Anchor.TopLeft, 62, 62, 32, 30);
        description = new Label("Text", front, Theme.Bold(17)) { Wraps = true }.FillWidthAtTop(60, 124, 12);
        progress = new ProgressBar("Progress", front).FillWidthAtBottom(28, -14, 16);
        back = new Element("Back", this) { Active = false }.Fill();
        info = new Label("Info", back, Theme.BodyText) { Wraps = true }.Fill(18, 14, 18, 40);
        new Label("Hint", back, Theme.SmallText).WithTextKey("DAILY_QUESTS/TAP_TO_FLIP").FillWidthAtBottom(24, -10, 10);
        new Button("Flip", this) { Colours = null, Clicked = FlipCard }.Fill();
        replaceButton = new Button("Replace", this, Theme.Blue)
        {
            IsRound = true, Icon = DailyIcons.Swap, Clicked = () => { if (task is { } shown) replace(shown); },
        }.Pin(Anchor.TopRight, 44, 44, -14, 14);
    }

    public System.Numerics.Vector2 GetStarPosition() => star.Area.Centre;

    public void UpdateStatus(DailyTask task, bool canReplace)
    {
        if (this.task != task) ShowFront();
        this.task = task;
        this.canReplace = canReplace;
        picture.Model = task.GetPicture();
        description.Text = task.GetDescription();
        info.Text = task.GetInfo();
        progress.Value = (float)task.taskProgressCounter / task.TaskProgressGoal;
        progress.Text = task.GetProgressString();
        var isNewlyCompleted = task.IsCompleted && !star.Active;
        star.Active = task.IsCompleted;
        if (isNewlyCompleted) Bounce();
        replaceButton.Active = canReplace && front.Active;
        Style = task.IsCompleted ? Theme.HighlightedTile : Theme.Tile;
    }

    public void SwitchTask(Action updateCard)
    {
        SoundsController.Instance.PlayMagicPoof2();
        AnimateChange(updateCard);
    }

    void FlipCard()
    {
        // The second half of a double click would turn the card back.
        Engine.Current.Input.IgnoreNextDoubleClick();
        SoundsController.Instance.PlayPatientCardOpen();
        NotificationCenter.Instance.DailyQuestCardFlipped.Invoke(new BaseNotificationEventArgs());
        AnimateChange(() => ShowSide(isBack: !back.Active));
    }

    public void ShowFront() => ShowSide(isBack: false);

    // The text on the back of the card leaves no space for the button that replaces the task.
    void ShowSide(bool isBack)
    {
        front.Active = !isBack;
        back.Active = isBack;
        replaceButton.Active = !isBack && canReplace;
    }

    void AnimateChange(Action onHalfway)
    {
        var isDone = false;
        this.Animate(0.3f, t =>
        {
            Zoom = 1 - 0.14f * MathF.Sin(t * MathF.PI);
            Alpha = 1 - 0.7f * MathF.Sin(t * MathF.PI);
            if (t < 0.5f || isDone) return;
            isDone = true;
            onHalfway();
        }, channel: nameof(Zoom));
    }

    // Most tasks are completed while the page is closed, so the star waits until the page has opened.
    void Bounce() => star.Animate(Durations.Appear, t => star.Zoom = t, Ease.OutBack, delay: Durations.PopupIn, channel: nameof(Zoom));
}
