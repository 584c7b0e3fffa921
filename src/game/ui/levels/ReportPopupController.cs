using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>The hospital's report: a kind word, the medicines that are still missing, and what has been done since its first day.</summary>
public sealed class ReportPopupController : ScrollView
{
    readonly UIElement popup;
    readonly Action back;
    readonly Label CheerText;
    readonly (Label Number, Func<GameState, int> Count)[] counters;
    readonly Element NeededCuresContent, cures;

    /// <param name="popup">Its purchases belong to this popup's opening.</param>
    /// <param name="back">Opens the report again when the player has been to the shop.</param>
    public ReportPopupController(string name, SceneObject parent, UIElement popup, Action back) : base(name, parent)
    {
        (this.popup, this.back) = (popup, back);
        Content.Layout = Layout.Column(8, new Insets(10, 12, 16, 12));
        CheerText = new Label("Cheer", new Panel("Cheer panel", Content, Theme.GiftTile).Stretched(70), Theme.Bold(18, Theme.TextGift)) { Wraps = true }
            .Fill(20, 6, 20, 6);
        // What can be done now comes before what has been done.
        NeededCuresContent = new Element("Needed", Content) { Layout = Layout.Column(8), Active = false }.Stretched();
        new Label("Needed heading", NeededCuresContent, Theme.Heading).Says("DAILY_REPORTS/NEEDED").Sized(500, 26);
        cures = new Element("Needed medicines", NeededCuresContent) { Layout = Layout.Grid(4, 10), Fits = Fit.Both };
        counters =
        [
            Row("TOTAL", Icons.Clinic, static player => player.PatientsCount.PatientsCuredCount),
            Row("BEDS", ReportIcons.Bed, static player => player.PatientsCount.PatientsCuredCountBed),
            Row("DOCTORS", ReportIcons.Stethoscope, static player => player.PatientsCount.PatientsCuredCountDoctor),
            Row("VIPS", Icons.GoldStar, static player => player.PatientsCount.PatientsCuredCountVIP),
            Row("DIAGNOSED", Icons.Quests, static player => player.PatientsCount.PatientsDiagnosedCount),
            Row("MEDICINES", Icons.Flask, static player => player.CuresCount.ProducedMedicinesCount),
            Row("ELIXIRS", Icons.Bottle(Fill.Of(0xA6EC62, 0x4FBF3B)), static player => player.CuresCount.ProducedElixirsCount),
        ];
    }

    (Label, Func<GameState, int>) Row(string key, IconArt icon, Func<GameState, int> count)
    {
        var row = new Panel(key, Content, Theme.Well) { BlocksPointer = false }.Stretched(42);
        new Icon("Icon", row, icon).Pin(At.Left, 32, 32, 10);
        new Label("Text", row, Theme.Body(16)) { Align = Align.Left }.Says($"DAILY_REPORTS/{key}").Fill(54, 0, 120, 0);
        return (new Label("Number", row, Theme.Bold(19)) { Align = Align.Right }.Pin(At.Right, 110, 30, -16), count);
    }

    public void SetData()
    {
        // Which kind word it is changes nothing in the game.
        CheerText.Text = Texts.Get($"DAILY_REPORTS/DAILY_REPORT_{Engine.Current.LooksChance.Between(11, 16)}");
        var player = GameState.Get();
        foreach (var (number, count) in counters) number.Text = Texts.Number(count(player));
        SetCuresContent();
    }

    public void SetCuresContent()
    {
        foreach (var old in cures.Children.ToArray()) old.Destroy();
        var hints = MedicineBadgeHintsController.Get();
        foreach (var medicine in hints.GetNeededMedicines().Select(static needed => needed.GetMedicineRef()))
            if (hints.GetMedicineNeededToHealCountFromNeededMedicines(medicine) is var amount and > 0)
                _ = new ReportNeededCureController(cures, popup, medicine, amount, SetCuresContent, back);
        NeededCuresContent.Active = cures.Children.Count > 0;
    }
}
