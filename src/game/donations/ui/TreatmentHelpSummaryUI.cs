using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>Shown when a patient has been cured with the help of friends. Lists everybody who has brought medicines.</summary>
public sealed class TreatmentHelpSummaryUI : UIElement
{
    const float Around = 232;
    const int InSight = 3;

    RowList<TreatmentProviderInfo> helpersList = null!;
    Button ok = null!;

    public override UIElementType uiElementType => UIElementType.treatmentHelpSummary;
    public override Button? OnlyWay => ok;

    protected override void Build()
    {
        var sheet = MakeFrame(600, Around + InSight * FollowerRow.Height, "HELP/THEY_HELPED");
        new Label("Text", sheet, Theme.Sentence).Says("HELP/THEY_HELPED_INFO").Strip(0, 40, 10, 20);
        helpersList = new RowList<TreatmentProviderInfo>("Helpers", sheet, FollowerRow.Height,
            static parent => new TreatmentHelperPanel(parent).Strip(0, FollowerRow.Height, 0, 10),
            static (row, helper, _) => ((TreatmentHelperPanel)row).Show(helper)).Fill(14, 52, 14, 92);
        ok = new Button("OK", sheet, Theme.Green) { TextSize = 22, Clicked = () => Exit(true) }.Says("OK").Pin(At.Bottom, 220, 60, 0, -18);
    }

    /// <param name="whenDone">Called when the popup has become visible.</param>
    public void Open(IReadOnlyList<TreatmentProviderInfo> providers, Action? whenDone = null)
    {
        Frame.Size = Frame.Size with { Y = Around + Math.Clamp(providers.Count, 1, InSight) * (FollowerRow.Height + Theme.Gap) };
        helpersList.Items = providers;
        helpersList.Scroll = 0;
        Show(whenDone: whenDone);
    }
}

/// <summary>A row for a helper, with the medicines that they have brought.</summary>
sealed class TreatmentHelperPanel : FollowerRow
{
    const float Cell = 66;
    const int Most = 4;

    readonly Element curesPanel;

    public TreatmentHelperPanel(Element parent) : base(parent, Most * Cell + 20, VisitingEntryPoint.TreatmentHelpSummary) =>
        curesPanel = new Element("Medicines", this) { Layout = Layout.Row(4, along: Align.Right) }.Pin(At.Right, Most * Cell, Height - 10, -12, -1);

    public void Show(TreatmentProviderInfo helper)
    {
        Show((IFollower)helper);
        while (curesPanel.Children.Count > 0) curesPanel.Children[^1].Destroy();
        foreach (var (medicine, amount) in helper.GetProvidedMedicines().Take(Most))
        {
            var cell = new Element("Medicine", curesPanel)
            {
                PointerDown = _ => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant),
            }.Sized(Cell - 4, Height - 12);
            new Icon("Icon", cell, MedicineIcons.Of(medicine)).Centre(At.Middle, 46, 46, 0, -6);
            new Label("Amount", cell, Theme.Given(18)) { Text = $"x{Texts.Number(amount)}" }.Strip(1, 22, -2);
        }
    }
}
