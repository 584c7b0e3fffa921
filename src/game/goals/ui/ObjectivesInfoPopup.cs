using Wendmoor.Art;

namespace Wendmoor.Goals;

/// <summary>Explains the goals of a random list, and shows the reward for the whole list.</summary>
sealed class ObjectivesInfoPopup : UIElement
{
    ScrollView scrollRect = null!;

    public override UIElementType uiElementType => UIElementType.objectivesInfo;

    protected override void Build()
    {
        var sheet = MakeFrame(660, 560);
        scrollRect = new ScrollView("List", sheet).Fill(14, 12, 14, 76);
        scrollRect.Content.Layout = Layout.Column(8, new Insets(2, 2, 6, 6));
        var listReward = new Panel("List reward", sheet, Theme.HighlightedTile) { BlocksPointer = false }.FillWidthAtBottom(52, -14, 14);
        new Icon("Present", listReward, Icons.Gift).Pin(Anchor.Left, 40, 40, 12, -2);
        new Label("Text", listReward, Theme.Bold(16, Theme.HighlightedTextColour)) { Align = Align.Left }.WithTextKey("LEVEL_GOAL_SYSTEM/LIST_REWARD").Fill(64, 2, 14, 4);
    }

    public void Open(ObjectiveController goals)
    {
        Title = Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_LIST_TITLE", goals.ToDoCounter);
        foreach (var old in scrollRect.Content.Children.ToArray()) old.Destroy();
        foreach (var goal in goals.GoalList.Objectives)
        {
            var row = new TaskRow("Goal", scrollRect.Content, GetIcon(goal), goal.Reward.RewardType == ResourceType.Diamonds ? Icons.Diamond : Icons.Coin,
                goal.Reward.Amount)
            { IsClaimedElsewhere = true };
            row.Show(goal.GetInfoDescription(), goal.Progress, goal.ProgressObjective);
        }
        scrollRect.ScrollPosition = 0;
        Show(whenDone: () =>
        {
            var reachedCount = goals.GoalList.Objectives.TakeWhile(static goal => goal.IsCompleted).Count();
            if (scrollRect.Content.Children.ElementAtOrDefault(reachedCount) is Element next) scrollRect.ScrollIntoView(next);
        });
    }

    static IconArt GetIcon(Objective goal) => goal switch
    {
        BuildRotatableObjective or RenovateSpecialObjective or ExpandAreaObjective => Icons.Hammer,
        CurePatientDoctorRoomObjective => TreatmentIcons.Stethoscope,
        LevelUpObjective => Icons.Star,
        DiagnosePatientObjective => Icons.Flask,
        _ => TreatmentIcons.Bed,
    };
}
