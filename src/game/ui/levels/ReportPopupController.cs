using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>The hospital's report: a friendly sentence, the medicines that patients are waiting for, and what the hospital has achieved so far.</summary>
public sealed class ReportPopupController : ScrollView
{
    const int Columns = 4;
    const float Gap = 10, HalfWidth = 282;

    readonly UIElement popup;
    readonly Label CheerText;
    readonly (Label Number, Func<GameState, int> Count)[] counters;
    readonly Element NeededCuresContent, cures;
    readonly Button moreButton;
    bool isShowingAll;

    public ReportPopupController(string name, SceneObject parent, UIElement popup) : base(name, parent)
    {
        this.popup = popup;
        Content.Layout = Layout.Column(8, new Insets(10, 12, 16, 12));
        CheerText = new Label("Cheer", new Panel("Cheer panel", Content, Theme.HighlightedTile).FillColumnWidth(62), Theme.Bold(18, Theme.HighlightedTextColour)) { Wraps = true }
            .Fill(20, 4, 20, 6);
        NeededCuresContent = new Element("Needed", Content) { Layout = Layout.Column(8), Active = false }.FillColumnWidth();
        new Label("Needed heading", NeededCuresContent, Theme.Heading).WithTextKey("DAILY_REPORTS/NEEDED").Sized(500, 26);
        cures = new Element("Needed medicines", NeededCuresContent) { Layout = Layout.Grid(Columns, Gap), AutoSize = AutoSize.Both };
        moreButton = new Button("More", NeededCuresContent, Theme.White) { TextSize = 16, Clicked = ShowAll }.Sized(190, 38);
        var total = AddRow(Content, "TOTAL", Icons.Clinic, static player => player.PatientsCount.PatientsCuredCount);
        var totals = new Element("Sums", Content) { Layout = Layout.Grid(columns: 2, Gap), AutoSize = AutoSize.Both };
        counters =
        [
            total,
            AddRow(totals, "BEDS", TreatmentIcons.Bed, static player => player.PatientsCount.PatientsCuredCountBed),
            AddRow(totals, "DOCTORS", TreatmentIcons.Stethoscope, static player => player.PatientsCount.PatientsCuredCountDoctor),
            AddRow(totals, "VIPS", Icons.GoldStar, static player => player.PatientsCount.PatientsCuredCountVIP),
            AddRow(totals, "DIAGNOSED", Icons.Quests, static player => player.PatientsCount.PatientsDiagnosedCount),
            AddRow(totals, "MEDICINES", Icons.Flask, static player => player.CuresCount.ProducedMedicinesCount),
            AddRow(totals, "ELIXIRS", Icons.Bottle(Fill.Gradient(0xA6EC62, 0x4FBF3B)), static player => player.CuresCount.ProducedElixirsCount),
        ];
    }

    (Label, Func<GameState, int>) AddRow(Element parent, string key, IconArt icon, Func<GameState, int> getCount)
    {
        var row = new Panel(key, parent, Theme.Well) { BlocksPointer = false };
        if (parent == Content) row.FillColumnWidth(42); else row.Sized(HalfWidth, 44);
        new Icon("Icon", row, icon).Pin(Anchor.Left, 32, 32, 10);
        new Label("Text", row, Theme.Body(16)) { Align = Align.Left, Wraps = true }.WithTextKey($"DAILY_REPORTS/{key}").Fill(50, 0, 74, 0);
        return (new Label("Number", row, Theme.Bold(19)) { Align = Align.Right }.Pin(Anchor.Right, 66, 30, -12), getCount);
    }

    public void SetData()
    {
        isShowingAll = false;
        // The choice of a sentence doesn't affect the game, so it must not use up random numbers that the rules depend on.
        CheerText.Text = Texts.Get($"DAILY_REPORTS/DAILY_REPORT_{Engine.Current.VisualRandom.Between(11, 16)}");
        var player = GameState.Get();
        foreach (var (number, count) in counters) number.Text = $"{count(player)}";
        SetCuresContent();
    }

    void ShowAll()
    {
        isShowingAll = true;
        SetCuresContent();
    }

    public void SetCuresContent()
    {
        foreach (var old in cures.Children.ToArray()) old.Destroy();
        var hints = MedicineBadgeHintsController.Get();
        // Medicines without an available machine or building come last.
        var needed = hints.GetNeededMedicines().Select(static needed => needed.GetMedicineRef())
            .Select(medicine => (Medicine: medicine, Amount: hints.GetMedicineNeededToHealCountFromNeededMedicines(medicine)))
            .Where(static needed => needed.Amount > 0).OrderBy(static needed => AreaMapController.Map?.GetMakerName(needed.Medicine) is null).ToList();
        foreach (var (medicine, amount) in needed.Take(isShowingAll ? needed.Count : Columns))
            _ = new ReportNeededCureController(cures, popup, medicine, amount, SetCuresContent);
        NeededCuresContent.Active = needed.Count > 0;
        moreButton.Active = !isShowingAll && needed.Count > Columns;
        moreButton.WithTextKey("DAILY_REPORTS/MORE", needed.Count - Columns);
    }
}
