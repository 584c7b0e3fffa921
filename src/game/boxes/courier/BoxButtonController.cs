namespace Wendmoor.Boxes;

/// <summary>The button for boxes on the main screen. It shows how long the next box will take, and how many boxes are ready.</summary>
sealed class BoxButtonController : Component
{
    readonly HospitalCasesManager cases;
    readonly HudButton button;
    int shownSeconds = -1;

    public BoxButtonController(HudButton button, HospitalCasesManager cases)
    {
        this.button = button;
        this.cases = cases;
        button.Icon = null;
        new Picture("Box", button, "Case(0)").Fill(9, 4, 9, 14);
        button.Add(this);
    }

    public bool IsUnlocked => button.IsUnlocked;

    public void Refresh(bool isUnlocked)
    {
        button.IsUnlocked = isUnlocked;
        var readyCount = Enumerable.Range(0, HospitalCasesManager.TierCount).Count(cases.CanDeliver);
        button.Badge.Text = readyCount > 0 ? Texts.FormatNumber(readyCount) : "";
        if (!cases.IsCountdownRunning || cases.SecondsLeft == 0) button.TimeLeft = "";
    }

    protected override void OnFrame()
    {
        var secondsLeft = cases.IsCountdownRunning ? cases.SecondsLeft : 0;
        if (secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        if (secondsLeft > 0) button.TimeLeft = UIController.GetFormattedShortTime(secondsLeft);
        else Refresh(button.IsUnlocked);
    }
}
