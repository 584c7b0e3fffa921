namespace Wendmoor.Boxes;

/// <summary>The main screen's button: when the courier has the next box, or that one is ready.</summary>
sealed class BoxButtonController : Component
{
    readonly HospitalCasesManager cases;
    readonly HudButton button;
    readonly Panel timer;
    readonly Label caseCounter;
    int shown = -1;

    public BoxButtonController(HudButton button, HospitalCasesManager cases)
    {
        (this.button, this.cases, button.Icon) = (button, cases, null);
        new Picture("Box", button, "Case(0)").Fill(9, 4, 9, 14);
        timer = new Panel("Time", button, Theme.Counter) { BlocksPointer = false }.Centre(At.Top, 84, 26, 0, 7);
        caseCounter = new Label("Left", timer, Theme.Amount).Fill(6, 0, 6, 0);
        button.Add(this);
    }

    public void Refresh(bool isOpen)
    {
        button.IsUnlocked = isOpen;
        var ready = Enumerable.Range(0, HospitalCasesManager.Tiers).Count(cases.CanDeliver);
        button.Badge.Text = ready > 0 ? Texts.Number(ready) : "";
        timer.Active = cases.IsCounting && cases.SecondsLeft > 0;
    }

    protected override void OnFrame()
    {
        if (!timer.Active || cases.SecondsLeft is var left && left == shown) return;
        shown = left;
        caseCounter.Text = UIController.GetFormattedShortTime(left);
        if (left == 0) Refresh(button.IsUnlocked);
    }
}
