namespace Wendmoor.SimpleUI;

/// <summary>A row with a task's description, its progress and its reward.</summary>
public sealed class TaskRow : Panel
{
    readonly Label text;
    readonly ProgressBar progress;
    readonly Button claimButton;
    readonly Element reward;
    readonly Icon check;

    public TaskRow(string name, SceneObject parent, IconArt icon, IconArt rewardIcon, int rewardAmount) : base(name, parent, Theme.Tile)
    {
        this.FillColumnWidth(84);
        new Icon("Icon", this, icon).Pin(Anchor.Left, 54, 54, 16, -2);
        text = new Label("Text", this, Theme.Bold(16)) { Align = Align.Left, Wraps = true }.Fill(84, 5, 160, 37);
        progress = new ProgressBar("Progress", this).Fill(84, 49, 160, 12);
        reward = new Element("Reward", this) { Layout = Platform.Ui.Layout.Row(6, along: Align.Centre) }.Pin(Anchor.Right, 130, 44, -16, -2);
        new Icon("Icon", reward, rewardIcon).Sized(38, 38);
        new Label("Amount", reward, Theme.Bold(20)) { Text = Texts.FormatNumber(rewardAmount), AutoSize = AutoSize.Width }.Sized(0, 30);
        claimButton = new Button("Claim", this, Theme.Green) { Text = Texts.FormatNumber(rewardAmount), Icon = rewardIcon, Active = false }.Pin(Anchor.Right, 130, 50, -16, -2);
        check = new Icon("Check", this, Symbols.Check) { Recolour = Theme.Green.Face, Active = false }.Centre(Anchor.Right, 44, 44, -81, -2);
    }

    /// <summary>Called when the player collects the reward. This is only possible if the task is complete.</summary>
    public Action? Claimed { set => claimButton.Clicked = value; }

    /// <summary>Whether the player collects the reward somewhere else. The row of a completed task then shows a check mark instead of a button.</summary>
    public bool IsClaimedElsewhere { get; set; }

    public void Show(string task, int completedCount, int goal)
    {
        text.Text = task;
        progress.Value = goal > 0 ? (float)completedCount / goal : 1;
        progress.Text = $"{Texts.FormatNumber(Math.Min(completedCount, goal))} / {Texts.FormatNumber(goal)}";
        var isDone = completedCount >= goal;
        claimButton.Active = isDone && !IsClaimedElsewhere;
        check.Active = isDone && IsClaimedElsewhere;
        reward.Active = !isDone;
    }
}
