namespace Wendmoor.Boxes;

/// <summary>The main screen's button: when the courier has the next box, or that one is ready.</summary>
sealed class BoxButtonController : Component
{
    readonly HospitalCasesManager cases;
    readonly HudButton button;
    readonly Label caseCounter;
    int shown = -1;

    public BoxButtonController(HudButton button, HospitalCasesManager cases)
    {
        (this.button, this.cases, button.Icon) = (button, cases, null);
        new Picture("Box", button, "Case(0)").Fill(9, 4, 9, 14);
        caseCounter = new Label("Left", button, Theme.Raised(15, Theme.Orange.Outline)).Centre(At.Bottom, 110, 20, 0, 20);
        button.Add(this);
    }

    public void Refresh(bool isOpen)
    {
        button.IsUnlocked = isOpen;
        var ready = Enumerable.Range(0, HospitalCasesManager.Tiers).Count(cases.CanDeliver);
        button.Badge.Text = ready > 0 ? Texts.Number(ready) : "";
        caseCounter.Active = cases.IsCounting && cases.SecondsLeft > 0;
    }

    protected override void OnFrame()
    {
        if (!caseCounter.Active || cases.SecondsLeft is var left && left == shown) return;
        shown = left;
        caseCounter.Text = UIController.GetFormattedShortTime(left);
        if (left == 0) Refresh(button.IsUnlocked);
    }
}
