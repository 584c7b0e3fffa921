using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>Shown when a patient has been cured with the help of friends. Lists everybody who has brought medicines.</summary>
public sealed class TreatmentHelpSummaryUI : UIElement
{
    const float HeightBesideList = 232;
    const int MaxVisibleRows = 3;

    RowList<TreatmentProviderInfo> helpersList = null!;
    Button okButton = null!;

    public override UIElementType uiElementType => UIElementType.treatmentHelpSummary;
    public override Button? MainButton => okButton;

    protected override void Build()
    {
        var sheet = MakeFrame(600, HeightBesideList + MaxVisibleRows * FollowerRow.Height, "HELP/THEY_HELPED");
        new Label("Text", sheet, Theme.BodyText).WithTextKey("HELP/THEY_HELPED_INFO").FillWidthAtTop(40, 10, 20);
        helpersList = new RowList<TreatmentProviderInfo>("Helpers", sheet, FollowerRow.Height,
            static parent => new TreatmentHelperPanel(parent).FillWidthAtTop(FollowerRow.Height, 0, 10),
            static (row, helper, _) => ((TreatmentHelperPanel)row).Show(helper)).Fill(14, 52, 14, 92);
        okButton = new Button("OK", sheet, Theme.Green) { TextSize = 22, Clicked = () => Exit() }.WithTextKey("OK").Pin(Anchor.Bottom, 220, 60, 0, -18);
    }

    /// <param name="whenDone">Called when the popup has become visible.</param>
    public void Open(IReadOnlyList<TreatmentProviderInfo> providers, Action? whenDone = null)
    {
        Frame.Size = Frame.Size with { Y = HeightBesideList + Math.Clamp(providers.Count, 1, MaxVisibleRows) * (FollowerRow.Height + Theme.Gap) };
        helpersList.Items = providers;
        helpersList.ScrollPosition = 0;
        Show(whenDone: whenDone);
    }
}

/// <summary>A row for a player who has helped, with the first few medicines that they brought.</summary>
sealed class TreatmentHelperPanel : FollowerRow
{
    const float CellWidth = 66;
    const int MaxMedicines = 4;

    readonly Element curesPanel;

    public TreatmentHelperPanel(Element parent) : base(parent, rightSpace: MaxMedicines * CellWidth + 20, VisitingEntryPoint.TreatmentHelpSummary) =>
        curesPanel = new Element("Medicines", this) { Layout = Layout.Row(4, along: Align.Right) }.Pin(Anchor.Right, MaxMedicines * CellWidth, Height - 10, -12, -1);

    public void Show(TreatmentProviderInfo helper)
    {
        Show((IFollower)helper);
        while (curesPanel.Children.Count > 0) curesPanel.Children[^1].Destroy();
        foreach (var (medicine, amount) in helper.GetProvidedMedicines().Take(MaxMedicines))
        {
            var cell = new Element("Medicine", curesPanel)
            {
                PointerDown = _ => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant),
            }.Sized(CellWidth - 4, Height - 12);
            new Icon("Icon", cell, MedicineIcons.Of(medicine)).Centre(Anchor.Middle, 46, 46, 0, -6);
            new Label("Amount", cell, Theme.HelpedAmount(18)) { Text = $"x{Texts.FormatNumber(amount)}" }.FillWidthAtBottom(22, -2);
        }
    }
}
