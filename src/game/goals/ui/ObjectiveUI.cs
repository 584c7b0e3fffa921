using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Goals;

/// <summary>One goal in the list on the main screen. When the goal has been reached, a button lets the player collect the reward.</summary>
sealed class ObjectiveUI : Panel
{
    public const float Height = 62;

    const float ProgressDelay = 0.5f;

    readonly Label description;
    readonly ProgressBar progress;
    readonly Icon rewardIcon, checkMark;
    readonly Label rewardAmount;
    readonly Button claimButton;

    public ObjectiveUI(Element list, Objective goal) : base("Goal", list, Theme.Tile)
    {
        objective = goal;
        this.FillColumnWidth(Height);
        description = new Label("Text", this, Theme.Body(15, Theme.TextColour)) { Align = Align.Left, Wraps = true }.Fill(12, 4, 98, 25);
        progress = new ProgressBar("Progress", this).Fill(10, 39, 98, 6);
        var art = goal.Reward.RewardType == ResourceType.Diamonds ? Icons.Diamond : Icons.Coin;
        rewardIcon = new Icon("Reward", this, art).Centre(Anchor.Right, 30, 30, -46, -10);
        rewardAmount = new Label("Amount", this, Theme.Bold(16)).Centre(Anchor.Right, 80, 22, -46, 15);
        claimButton = new Button("Claim", this, Theme.Green) { Icon = art, TextSize = 18 }.Centre(Anchor.Right, 82, 44, -49, -1);
        checkMark = new Icon("Done", this, Symbols.Check) { Recolour = Theme.Green.Face }.Centre(Anchor.Right, 40, 40, -46, 0);
        description.Localise(() => description.Text = goal.GetDescription());
        Refresh();
    }

    public Objective objective { get; }

    public Vector2 RewardPosition => claimButton.Area.Centre;

    public Action? ClaimClicked { set => claimButton.Clicked = value; }

    /// <summary>Shows the progress that the player saw last, and then moves the bar to the current progress.</summary>
    public void Refresh()
    {
        ShowGoalState(objective.ProgressUI);
        if (objective.ProgressUI == objective.Progress) return;
        var from = objective.ProgressUI;
        objective.RefreshProgressUI();
        progress.Animate(Durations.ValueChange, t => ShowProgress(float.Lerp(from, objective.Progress, t)), Ease.Out, ProgressDelay, nameof(progress.Value))
            .Finished = () => ShowGoalState(objective.Progress);
    }

    void ShowProgress(float currentProgress)
    {
        progress.Value = currentProgress / objective.ProgressObjective;
        progress.Text = $"{Texts.FormatNumber((int)currentProgress)} / {Texts.FormatNumber(objective.ProgressObjective)}";
    }

    void ShowGoalState(int currentProgress)
    {
        var isReached = currentProgress >= objective.ProgressObjective;
        ShowProgress(currentProgress);
        rewardAmount.Text = claimButton.Text = Texts.FormatNumber(objective.Reward.Amount);
        var isNewlyReached = isReached && !objective.Reward.Claimed && !claimButton.Active;
        claimButton.Active = isReached && !objective.Reward.Claimed;
        checkMark.Active = isReached && objective.Reward.Claimed;
        rewardIcon.Active = rewardAmount.Active = !isReached;
        Style = checkMark.Active ? Theme.BlueTile : claimButton.Active ? Theme.HighlightedTile : Theme.Tile;
        if (isNewlyReached) claimButton.Animate(Durations.Appear, t => claimButton.Zoom = t, Ease.OutBack, channel: nameof(Zoom));
    }
}
