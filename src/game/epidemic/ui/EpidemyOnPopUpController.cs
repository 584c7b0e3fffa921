using System.Globalization;
using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Epidemic;

/// <summary>
/// Shows an outbreak: the place that needs help, the boxes, and what the selected box requires. On a visit, the player can pack boxes for which
/// friends have been asked.
/// </summary>
public sealed class EpidemyOnPopUpController : UIElement
{
    const int Columns = 4;
    const float Height = 640, Top = 68, GridHeight = 3 * EpidemyBox.Height + 16, Side = 256;

    readonly EpidemyBox[] boxes = new EpidemyBox[EpidemyPackageGenerator.MostPackages];
    Label story = null!, timer = null!, selectText = null!, medicineName = null!, selectedMedicineStatus = null!, coinsPartialReward = null!,
        expPartialReward = null!;
    Icon coinsImage = null!, expImage = null!;
    Element selectedMedicineContent = null!, hint = null!, ends = null!;
    Icon selectedMedicineImage = null!;
    Button put = null!, help = null!, end = null!;
    Epidemy? epidemy;
    Package? selected;
    int stock;
    Platform.Motion? blinking;

    public override UIElementType uiElementType => UIElementType.epidemyOn;

    protected override void Build()
    {
        var sheet = MakeFrame(900, Height);
        story = new Label("Story", sheet, Theme.Sentence) { Wraps = true, Align = Align.Left }.Pin(At.TopLeft, 560, 52, 20, 8);
        var info = new Button("Info", sheet, Theme.Blue) { IsRound = true, Icon = Signs.Info }.Pin(At.TopRight, 44, 44, -16, 12);
        info.PointerDown = _ =>
        {
            SoundsController.Instance.PlayInfoButton();
            TextTooltip.OpenSingleText(Texts.Get("EPIDEMIC/INFO"));
        };
        ends = new Element("Ends", sheet).Pin(At.TopRight, 220, 48, -70, 10);
        new Label("Text", ends, Theme.Small) { Align = Align.Right }.Says("EPIDEMIC/ENDS_IN").Strip(0, 20);
        timer = new Label("Time", ends, Theme.Bold(20)) { Align = Align.Right }.Strip(1, 28);

        var grid = new Element("Boxes", sheet) { Layout = Layout.Grid(Columns, 8) }
            .Pin(At.TopLeft, Columns * EpidemyBox.Width + (Columns - 1) * 8, GridHeight, 18, Top);
        for (var i = 0; i < boxes.Length; i++) boxes[i] = new EpidemyBox(grid, i).Sized(EpidemyBox.Width, EpidemyBox.Height);

        var well = new Panel("Chosen", sheet, Theme.Well).Pin(At.TopRight, Side, GridHeight, -18, Top);
        hint = new Element("Hint", well).Fill();
        new Panel("Sky", hint, Sky.Day) { BlocksPointer = false }.Fill();
        new Drawing("Clouds", hint, static (painter, size) => Sky.Clouds(painter, size, (0.24f, 0.12f, 84), (0.82f, 0.30f, 70), (0.20f, 0.50f, 60))).Fill();
        new LargePicture("Helicopter", hint, 236) { Model = "Arrival(cargo)" }.Centre(At.Top, 236, 236, 0, 122);
        selectText = new Label("Text", hint, Theme.Name) { Wraps = true }.Fill(18, 226, 18, 20);
        selectedMedicineContent = new Element("Medicine", well).Fill();
        medicineName = new Label("Name", selectedMedicineContent, Theme.Name) { Wraps = true }.Strip(0, 56, 8, 12);
        var picture = new Panel("Well", selectedMedicineContent, Theme.PictureWell).Centre(At.Top, 112, 112, 0, 122);
        selectedMedicineImage = new Icon("Picture", picture).Fill(12);
        picture.PointerDown = _ => { if (selected?.Medicine is { } medicine) OpenTooltip(medicine.reference); };
        selectedMedicineStatus = new Label("Stock", selectedMedicineContent, Theme.Bold(27)).Strip(0, 36, 182, 12);
        var rewards = new Element("Rewards", selectedMedicineContent) { Layout = Layout.Row(6, along: Align.Centre) }.Strip(0, 36, 222, 10);
        coinsImage = new Icon("Coin", rewards, Icons.Coin).Sized(32, 32);
        coinsPartialReward = new Label("Coins", rewards, Theme.Bold(20)) { Align = Align.Left }.Sized(58, 32);
        expImage = new Icon("Experience", rewards, Icons.Star).Sized(32, 32);
        expPartialReward = new Label("Points", rewards, Theme.Bold(20)) { Align = Align.Left }.Sized(58, 32);
        put = new Button("Pack", selectedMedicineContent, Theme.Blue) { Clicked = Put }.Says("EPIDEMIC/FILL").Pin(At.Bottom, 230, 54, y: -70);
        help = new Button("Ask", selectedMedicineContent, Theme.Orange) { Clicked = Ask }.Pin(At.Bottom, 230, 46, y: -14);
        end = new Button("Send", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = () => epidemy?.ForceEpidemyEnd() }.Says("EPIDEMIC/SEND")
            .Pin(At.Bottom, 260, 58, y: -12);
        end.ClickedWhileOff = static () => BaseGameState.Display.Say(Texts.Get("EPIDEMIC/NOT_YET"));
        help.ClickedWhileOff = () => BaseGameState.Display.Say(Texts.Get(selected is { IsHelpRequested: true } ? "EPIDEMIC/ASKED" : "EPIDEMIC/ASKED_ENOUGH"));
    }

    internal static void OpenTooltip(MedicineRef medicine)
    {
        if (medicine.type == MedicineType.BasePlant) FloraTooltip.Open(medicine);
        else if (medicine.type == MedicineType.Fake)
            TextTooltip.Open(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
        else TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: true);
    }

    static bool Visiting => VisitingController.Visiting;

    public void Open(Epidemy epidemy, Action? whenDone = null)
    {
        Watch(epidemy);
        selected = null;
        if (Visiting) _ = HostPackages.Show(epidemy, Host);
        else AllFeatures.Of<EpidemicCentre>().Help.Refresh();
        Refresh();
        SoundsController.Instance.PlayEpidemyAmbient();
        Show(whenDone: () =>
        {
            foreach (var (view, box) in boxes.Zip(epidemy.Packages))
                if (!Visiting && !box.HelperConfirmed) view.Bounce();
            whenDone?.Invoke();
        });
    }

    public override Action? ComesBack => epidemy is { Outbreak: true } packed && !Visiting ? () => GoOn(packed) : null;

    void GoOn(Epidemy packed)
    {
        if (packed.IsAlive() && packed.Outbreak) Open(packed);
    }

    void Watch(Epidemy? next)
    {
        if (epidemy is not null) epidemy.Changed -= Refresh;
        epidemy = next;
        if (epidemy is not null) epidemy.Changed += Refresh;
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        Watch(null);
        base.Exit(hidePopupWithShowMainUI);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsVisible || epidemy is not { } shown) return;
        if (!shown.IsAlive() || !shown.Outbreak)
        {
            Exit();
            return;
        }
        timer.Text = UIController.GetFormattedShortTime((int)shown.TimeTillEpidemyEnd);
        // The player's stock can change while the popup is open.
        if (selected is { Medicine: { } medicine } && PackageGoods.Stock(medicine) != stock) ShowChosen();
    }

    // Display -------------------------------------------------------------------------------------------------------------

    void Refresh()
    {
        if (epidemy is not { Outbreak: true } shown) return;
        if (selected is not null && (selected.IsPackageFinished || !shown.Packages.Contains(selected) || Visiting && !selected.IsAskedFor)) selected = null;
        (Title, story.Text) = (Texts.Get("EPIDEMIC/CALLS", shown.PlaceName), shown.Story);
        for (var i = 0; i < boxes.Length; i++)
        {
            var box = shown.Packages.ElementAtOrDefault(i);
            boxes[i].Show(box, box is null ? 0 : Math.Max(shown.SelectedMedicinesIndexes.IndexOf(box.MedicineIndex), 0), Visiting, box is not null
                && box == selected, () => Choose(box));
        }
        ShowChosen();
        (ends.Active, end.Active) = (!Visiting, !Visiting);
        // Only the owner can send the boxes, so visitors see a shorter popup without the button for it.
        Frame.Size = Frame.Size with { Y = Visiting ? HeightOf(Top + GridHeight + 18) : Height };
        end.IsOff = !shown.IsComplete;
        Blink(shown.IsComplete && !Visiting);
    }

    void Choose(Package? box)
    {
        selected = box;
        Refresh();
    }

    void ShowChosen()
    {
        (selectedMedicineContent.Active, hint.Active) = (selected is not null, selected is null);
        if (selected is not { Medicine: { } medicine } box)
        {
            selectText.Text = Texts.Get(Visiting && epidemy?.Packages.Exists(static box => box.IsAskedFor) != true ? $"TOAST/{(int)Toast.NoHelpNeeded}"
                : epidemy is { IsComplete: true } && !Visiting ? "EPIDEMIC/READY_TO_SEND" : "EPIDEMIC/TAP_A_BOX");
            return;
        }
        stock = PackageGoods.Stock(medicine);
        (medicineName.Text, selectedMedicineImage.Art) = (Texts.Get(medicine.Name), MedicineIcons.Of(medicine.reference));
        selectedMedicineStatus.Text = stock < box.Amount ? $"<color=#{Bad}>{stock}</color>/{box.Amount}" : $"{stock}/{box.Amount}";
        (coinsPartialReward.Text, expPartialReward.Text) = (Texts.Number(box.CoinsReward), Texts.Number(box.ExpReward));
        put.IsOff = Visiting && AllFeatures.Of<EpidemicCentre>().Sent.IsUnderWay(Host, box.Place);
        help.Active = !Visiting;
        help.Text = Texts.Get("HELP/ASK_AGAIN", epidemy!.HelpsCounter, Epidemy.MostHelps);
        help.IsOff = box.IsHelpRequested || epidemy.HelpsCounter < 1;
    }

    static readonly string Bad = string.Create(CultureInfo.InvariantCulture, $"{Theme.TextBad.R:X2}{Theme.TextBad.G:X2}{Theme.TextBad.B:X2}");

    /// <summary>Starts or stops the pulsing of the button that sends the boxes. It pulses when all boxes are packed.</summary>
    void Blink(bool isOn)
    {
        const float Beat = 1.2f;
        if (isOn == blinking is { IsRunning: true }) return;
        blinking?.Stop();
        end.Zoom = 1;
        if (isOn) Again();

        void Again()
        {
            blinking = end.Animate(Beat, t => end.Zoom = 1 + 0.05f * MathF.Sin(t * MathF.PI), channel: nameof(Blink));
            blinking.Done = () => { if (IsVisible) Again(); };
        }
    }

    internal void ChooseSample() => Choose(epidemy?.Packages[3]);

    // Actions -------------------------------------------------------------------------------------------------------------

    static string Host => SaveLoadController.SaveState.ID ?? "";

    void Put()
    {
        if (selected is not { } box || epidemy is not { } shown) return;
        Vector2 coins = coinsImage.Area.Centre, exp = expImage.Area.Centre;
        if (!Visiting) shown.PutMedicineIntoBox(box, coins, exp);
        else if (AllFeatures.Of<EpidemicCentre>().Sent.HelpWithPackage(Host, box, coins, exp)) Refresh();
    }

    void Ask()
    {
        if (selected is { } box) AllFeatures.Of<EpidemicCentre>().Help.AskForHelpWithCollectingMedicine(box);
    }
}
