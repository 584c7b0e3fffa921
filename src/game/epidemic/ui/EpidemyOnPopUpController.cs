using System.Globalization;
using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Epidemic;

/// <summary>
/// The popup in which the player packs the boxes of an outbreak, asks friends for help with them, and sends them off. On a visit, the player can
/// only pack boxes for which the owner has asked for help.
/// </summary>
public sealed class EpidemyOnPopUpController : UIElement
{
    const int Columns = 4;
    const float Height = 640, Top = 68, GridHeight = 3 * EpidemyBox.Height + 16, SidePanelWidth = 256;

    readonly EpidemyBox[] boxes = new EpidemyBox[EpidemyPackageGenerator.MaxPackages];
    Label story = null!, timer = null!, selectText = null!, medicineName = null!, selectedMedicineStatus = null!, coinsPartialReward = null!,
        expPartialReward = null!;
    Icon coinsImage = null!, expImage = null!;
    Element selectedMedicineContent = null!, hint = null!, timeLeft = null!;
    Icon selectedMedicineImage = null!;
    Button packButton = null!, askButton = null!, sendButton = null!;
    Epidemy? epidemy;
    Package? selectedBox;
    int shownStock;
    Platform.Motion? sendButtonPulse;

    public override UIElementType uiElementType => UIElementType.epidemyOn;

    protected override void Build()
    {
        var sheet = MakeFrame(900, Height);
        story = new Label("Story", sheet, Theme.BodyText) { Wraps = true, Align = Align.Left }.Pin(Anchor.TopLeft, 560, 52, 20, 8);
        var info = new Button("Info", sheet, Theme.Blue) { IsRound = true, Icon = Symbols.Info }.Pin(Anchor.TopRight, 44, 44, -16, 12);
        info.PointerDown = _ =>
        {
            SoundsController.Instance.PlayInfoButton();
            TextTooltip.OpenSingleText(Texts.Get("EPIDEMIC/INFO"));
        };
        timeLeft = new Element("Ends", sheet).Pin(Anchor.TopRight, 220, 48, -70, 10);
        new Label("Text", timeLeft, Theme.SmallText) { Align = Align.Right }.WithTextKey("EPIDEMIC/ENDS_IN").FillWidthAtTop(20);
        timer = new Label("Time", timeLeft, Theme.Bold(20)) { Align = Align.Right }.FillWidthAtBottom(28);

        var grid = new Element("Boxes", sheet) { Layout = Layout.Grid(Columns, 8) }
            .Pin(Anchor.TopLeft, Columns * EpidemyBox.Width + (Columns - 1) * 8, GridHeight, 18, Top);
        for (var i = 0; i < boxes.Length; i++) boxes[i] = new EpidemyBox(grid, i).Sized(EpidemyBox.Width, EpidemyBox.Height);

        var well = new Panel("Chosen", sheet, Theme.Well).Pin(Anchor.TopRight, SidePanelWidth, GridHeight, -18, Top);
        hint = new Element("Hint", well).Fill();
        new Panel("Sky", hint, Sky.DayStyle) { BlocksPointer = false }.Fill();
        new PaintedElement("Clouds", hint, static (painter, size) => Sky.PaintClouds(painter, size, (0.24f, 0.12f, 84), (0.82f, 0.30f, 70), (0.20f, 0.50f, 60))).Fill();
        new LargePicture("Helicopter", hint, 236) { Model = "Arrival(cargo)" }.Centre(Anchor.Top, 236, 236, 0, 122);
        selectText = new Label("Text", hint, Theme.NameText) { Wraps = true }.Fill(18, 226, 18, 20);
        selectedMedicineContent = new Element("Medicine", well).Fill();
        medicineName = new Label("Name", selectedMedicineContent, Theme.NameText) { Wraps = true }.FillWidthAtTop(56, 8, 12);
        var picture = new Panel("Well", selectedMedicineContent, Theme.PictureWell).Centre(Anchor.Top, 112, 112, 0, 122);
        selectedMedicineImage = new Icon("Picture", picture).Fill(12);
        picture.PointerDown = _ => { if (selectedBox?.Medicine is { } medicine) OpenTooltip(medicine.reference); };
        selectedMedicineStatus = new Label("Stock", selectedMedicineContent, Theme.Bold(27)).FillWidthAtTop(36, 182, 12);
        var rewards = new Element("Rewards", selectedMedicineContent) { Layout = Layout.Row(6, along: Align.Centre) }.FillWidthAtTop(36, 222, 10);
        coinsImage = new Icon("Coin", rewards, Icons.Coin).Sized(32, 32);
        coinsPartialReward = new Label("Coins", rewards, Theme.Bold(20)) { Align = Align.Left }.Sized(58, 32);
        expImage = new Icon("Experience", rewards, Icons.Star).Sized(32, 32);
        expPartialReward = new Label("Points", rewards, Theme.Bold(20)) { Align = Align.Left }.Sized(58, 32);
        packButton = new Button("Pack", selectedMedicineContent, Theme.Blue) { Clicked = PackSelectedBox }.WithTextKey("EPIDEMIC/FILL").Pin(Anchor.Bottom, 230, 54, y: -70);
        askButton = new Button("Ask", selectedMedicineContent, Theme.Orange) { Clicked = AskFriends }.Pin(Anchor.Bottom, 230, 46, y: -14);
        sendButton = new Button("Send", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = () => epidemy?.ForceEpidemyEnd() }.WithTextKey("EPIDEMIC/SEND")
            .Pin(Anchor.Bottom, 260, 58, y: -12);
        sendButton.ClickedWhileDisabled = static () => BaseGameState.Display.ShowMessage(Texts.Get("EPIDEMIC/NOT_YET"));
        askButton.ClickedWhileDisabled = () => BaseGameState.Display.ShowMessage(Texts.Get(selectedBox is { IsHelpRequested: true } ? "EPIDEMIC/ASKED" : "EPIDEMIC/ASKED_ENOUGH"));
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
        SetEpidemy(epidemy);
        selectedBox = null;
        if (Visiting) _ = HostPackages.UpdateRequests(epidemy, HostID);
        else AllFeatures.Get<EpidemicCentre>().PackageHelp.RefreshRequests();
        Refresh();
        SoundsController.Instance.PlayEpidemyAmbient();
        Show(whenDone: () =>
        {
            foreach (var (view, box) in boxes.Zip(epidemy.Packages))
                if (!Visiting && !box.HelperConfirmed) view.Bounce();
            whenDone?.Invoke();
        });
    }

    public override Action? ReopenAction => epidemy is { Outbreak: true } currentEpidemy && !Visiting ? () => Reopen(currentEpidemy) : null;

    void Reopen(Epidemy previousEpidemy)
    {
        if (previousEpidemy.IsAlive() && previousEpidemy.Outbreak) Open(previousEpidemy);
    }

    void SetEpidemy(Epidemy? newEpidemy)
    {
        if (epidemy is not null) epidemy.Changed -= Refresh;
        epidemy = newEpidemy;
        if (epidemy is not null) epidemy.Changed += Refresh;
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        SetEpidemy(null);
        base.Exit(hidePopupWithShowMainUI);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsVisible || epidemy is not { } currentEpidemy) return;
        if (!currentEpidemy.IsAlive() || !currentEpidemy.Outbreak)
        {
            Exit();
            return;
        }
        timer.Text = UIController.GetFormattedShortTime((int)currentEpidemy.TimeTillEpidemyEnd);
        // The player's stock can change while the popup is open.
        if (selectedBox is { Medicine: { } medicine } && PackagePayments.GetStock(medicine) != shownStock) ShowSelectedBox();
    }

    // Display -------------------------------------------------------------------------------------------------------------

    void Refresh()
    {
        if (epidemy is not { Outbreak: true } currentEpidemy) return;
        if (selectedBox is not null
            && (selectedBox.IsPackageFinished || !currentEpidemy.Packages.Contains(selectedBox) || Visiting && !selectedBox.HasOpenRequest)) selectedBox = null;
        Title = Texts.Get("EPIDEMIC/CALLS", currentEpidemy.PlaceName);
        story.Text = currentEpidemy.Story;
        for (var i = 0; i < boxes.Length; i++)
        {
            var box = currentEpidemy.Packages.ElementAtOrDefault(i);
            boxes[i].Show(box, box is null ? 0 : Math.Max(currentEpidemy.SelectedMedicinesIndexes.IndexOf(box.MedicineIndex), 0), Visiting, box is not null
                && box == selectedBox, () => SelectBox(box));
        }
        ShowSelectedBox();
        timeLeft.Active = !Visiting;
        sendButton.Active = !Visiting;
        // Only the owner can send the boxes, so visitors see a shorter popup without the send button.
        Frame.Size = Frame.Size with { Y = Visiting ? GetFrameHeight(Top + GridHeight + 18) : Height };
        sendButton.IsDisabled = !currentEpidemy.AreAllBoxesPacked;
        SetSendButtonPulsing(currentEpidemy.AreAllBoxesPacked && !Visiting);
    }

    void SelectBox(Package? box)
    {
        selectedBox = box;
        Refresh();
    }

    void ShowSelectedBox()
    {
        selectedMedicineContent.Active = selectedBox is not null;
        hint.Active = selectedBox is null;
        if (selectedBox is not { Medicine: { } medicine } box)
        {
            selectText.Text = Texts.Get(Visiting && epidemy?.Packages.Exists(static box => box.HasOpenRequest) != true ? $"TOAST/{(int)Toast.NoHelpNeeded}"
                : epidemy is { AreAllBoxesPacked: true } && !Visiting ? "EPIDEMIC/READY_TO_SEND" : "EPIDEMIC/TAP_A_BOX");
            return;
        }
        shownStock = PackagePayments.GetStock(medicine);
        medicineName.Text = Texts.Get(medicine.Name);
        selectedMedicineImage.Art = MedicineIcons.Of(medicine.reference);
        selectedMedicineStatus.Text = shownStock < box.Amount ? $"<color=#{MissingColour}>{shownStock}</color>/{box.Amount}" : $"{shownStock}/{box.Amount}";
        coinsPartialReward.Text = Texts.FormatNumber(box.CoinsReward);
        expPartialReward.Text = Texts.FormatNumber(box.ExpReward);
        packButton.IsDisabled = Visiting && AllFeatures.Get<EpidemicCentre>().SentPackages.IsPending(HostID, box.BoxID);
        askButton.Active = !Visiting;
        askButton.Text = Texts.Get("HELP/ASK_AGAIN", epidemy!.HelpsCounter, Epidemy.MaxHelps);
        askButton.IsDisabled = box.IsHelpRequested || epidemy.HelpsCounter < 1;
    }

    static readonly string MissingColour = string.Create(CultureInfo.InvariantCulture, $"{Theme.BadTextColour.R:X2}{Theme.BadTextColour.G:X2}{Theme.BadTextColour.B:X2}");

    void SetSendButtonPulsing(bool isPulsing)
    {
        const float PulseSeconds = 1.2f;
        if (isPulsing == sendButtonPulse is { IsRunning: true }) return;
        sendButtonPulse?.Stop();
        sendButton.Zoom = 1;
        if (isPulsing) Pulse();

        void Pulse()
        {
            sendButtonPulse =
                sendButton.Animate(PulseSeconds, t => sendButton.Zoom = 1 + 0.05f * MathF.Sin(t * MathF.PI), channel: nameof(SetSendButtonPulsing));
            sendButtonPulse.Finished = () => { if (IsVisible) Pulse(); };
        }
    }

    internal void SelectSampleBox() => SelectBox(epidemy?.Packages[3]);

    // Actions -------------------------------------------------------------------------------------------------------------

    static string HostID => SaveLoadController.SaveState.ID ?? "";

    void PackSelectedBox()
    {
        if (selectedBox is not { } box || epidemy is not { } currentEpidemy) return;
        Vector2 coins = coinsImage.Area.Centre, exp = expImage.Area.Centre;
        if (!Visiting) currentEpidemy.PutMedicineIntoBox(box, coins, exp);
        else if (AllFeatures.Get<EpidemicCentre>().SentPackages.HelpWithPackage(HostID, box, coins, exp)) Refresh();
    }

    void AskFriends()
    {
        if (selectedBox is { } box) AllFeatures.Get<EpidemicCentre>().PackageHelp.AskForHelpWithCollectingMedicine(box);
    }
}
