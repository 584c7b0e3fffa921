using Wendmoor.Art;

namespace Wendmoor.Epidemic;

/// <summary>
/// The popup for the time between two outbreaks. It shows what the next outbreak will need, when it begins, and what it costs to start it
/// immediately.
/// </summary>
public sealed class EpidemyOffPopUpController : UIElement
{
    const float CheckInterval = 1;

    readonly RequiredCureUI[] comingMedicines = new RequiredCureUI[EpidemyPackageGenerator.NumberOfDifferentMedicinesInEpidemy];
    Label timer = null!;
    Button getEpidemyNowButton = null!;
    Epidemy epidemyController = null!;
    CheckTimer checkTimer = new(CheckInterval);

    public override UIElementType uiElementType => UIElementType.epidemyOff;

    protected override void Build()
    {
        var sheet = MakeFrame(620, 452, "EPIDEMIC_CENTER");
        new Picture("Station", new Panel("Well", sheet, Theme.PictureWell) { ClipsChildren = true }.Pin(Anchor.TopLeft, 230, 260, 20, 18).AddLandscape(), "Site(epidemicCentre)")
            .Centre(Anchor.Middle, 224, 224);
        var right = new Element("Next", sheet).Fill(264, 18, 20, 90);
        new Label("Text", right, Theme.BodyText).WithTextKey("EPIDEMIC/BEGINS_IN").FillWidthAtTop(26);
        timer = new Label("Time", right, Theme.Bold(34)).FillWidthAtTop(44, 28);
        new Label("Coming", right, Theme.Heading).WithTextKey("EPIDEMIC/COMING").FillWidthAtTop(28, 96);
        var row = new Panel("Medicines", right, Theme.Well) { Layout = Layout.Row(10, 10, along: Align.Centre) }.FillWidthAtTop(112, 130);
        for (var i = 0; i < comingMedicines.Length; i++) comingMedicines[i] = new RequiredCureUI($"Medicine {i + 1}", row).Sized(88, 92);
        getEpidemyNowButton =
            new Button("Now", sheet) { TextSize = 22, Clicked = ButtonGetNow, Offer = this }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 300, 60, y: -16);
    }

    public void Open(Epidemy epidemy)
    {
        epidemyController = epidemy;
        foreach (var (slot, medicine) in comingMedicines.Zip(epidemy.ComingMedicines))
            slot.Initialize(new(new KnownRequiredCureViewStrategy(), MedicineIcons.Of(medicine.reference),
                () => EpidemyOnPopUpController.OpenTooltip(medicine.reference)));
        UpdateTimerAndCost();
        Show();
    }

    public void ButtonGetNow() => epidemyController.SpeedUpEpidemyStartWithDiamonds(this);

    void UpdateTimerAndCost()
    {
        timer.Text = UIController.GetFormattedShortTime((int)epidemyController.TimeTillOutbreak);
        getEpidemyNowButton.Text = Texts.AppendPrice("EPIDEMIC/START_NOW", epidemyController.CalculateEpidemySpeedUpCost());
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsVisible) return;
        if (!epidemyController.IsAlive() || epidemyController.Outbreak)
        {
            Exit();
            return;
        }
        if (!checkTimer.IsDue()) return;
        UpdateTimerAndCost();
    }
}
