using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>The panel of a machine that makes medicines. It shows the machine's queue and the medicines that the player can add to it.</summary>
public sealed class MedicineProductionHover : MastershipHover
{
    sealed class Lesson { public bool IsOn; }
    static readonly PerRun<Lesson> lesson = new(static () => new());

    /// <summary>
    /// Whether the tutorial is explaining the syrup machine. During this lesson, finishing a syrup immediately is free, and the tutorial is
    /// notified of each finished syrup.
    /// </summary>
    public static bool tutorialMode => lesson.Value.IsOn;
    public static void SetTutorialMode(bool isOn) => lesson.Value.IsOn = isOn;

    const int itemsPerPage = 3;
    const float Width = 540, Height = 432, MoveUpSeconds = 0.28f;

    Label machineName = null!, medicineName = null!, emptyMessage = null!;
    SpeedUpPanel speedUpPanel = null!;
    FilmButton filmButton = null!;
    QueueSlots medicinesList = null!;
    ItemPager CuresFrame = null!;
    Panel currentSlot = null!, card = null!, bubble = null!;
    MedicineRef? previewedMedicine;

    MedicineProductionMachine machine => (MedicineProductionMachine)Owner!;

    protected override void Build()
    {
        bubble = MakeBubble(Width, Height);
        machineName = AddHeader(bubble);
        new Button("Info", bubble, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = ButtonInfo }.Pin(Anchor.TopRight, 40, 40, -14, 10);

        card = new Panel("Card", bubble, Theme.BlueTile) { BlocksPointer = false }.FillWidthAtTop(112, 54, 16);
        currentSlot = new Panel("Current", card, Theme.Tile).Pin(Anchor.TopLeft, 92, 92, 10, 9);
        medicineName = new Label("Medicine", card, Theme.Bold(17)) { Align = Align.Left }.Pin(Anchor.TopLeft, 170, 44, 114, 10);
        medicineName.Wraps = true;
        emptyMessage = new Label("Empty", card, Theme.Bold(17)) { Wraps = true }.WithTextKey("MACHINE/EMPTY").Fill(112, 8, 16, 12);
        speedUpPanel = new SpeedUpPanel(card, () => machine.SpeedUpWithDiamonds(SpeedUpTransaction)).Pin(Anchor.TopRight, 200, 92, -14, 8);
        filmButton = new FilmButton("Film", card, AdsController.AdType.rewarded_ad_medicine_production,
            () => machine.AdvanceProductionTimeAfterWatchingAdvertisement).Pin(Anchor.TopLeft, 124, 44, 114, 58);

        var row = new Panel("Row", bubble, Theme.Well) { BlocksPointer = false }.FillWidthAtTop(84, 172, 16);
        medicinesList = new QueueSlots("Queue", row, Width - 32, () => machine.BuySlot(EnlargeTransaction)).Fill();

        CuresFrame = new ItemPager("Medicines", bubble, itemsPerPage, (parent, medicine, isLocked) =>
            ProductionHoverDraggableElement.Make(parent, machine, this, medicine, isLocked)).FillWidthAtBottom(176);
    }

    protected override void Initialize(RotatableObject owner)
    {
        base.Initialize(owner);
        previewedMedicine = null;
        // All machines share this panel, so it always opens on the first page.
        CuresFrame.ReturnToFirstPage();
    }

    /// <summary>The visible part of the panel. Tooltips are placed beside it.</summary>
    internal Element Bubble => bubble;

    // Display -------------------------------------------------------------------------------------------------------------

    protected override void ShowState()
    {
        base.ShowState();
        machineName.Text = Texts.Get(machine.MachineInfo.ShopTitle);
        var isIdle = machine.actualMedicine is null;
        var shownMedicine = machine.actualMedicine ?? previewedMedicine;
        currentSlot.ShowContents((shownMedicine, isIdle), FillSlot);
        medicineName.Active = shownMedicine is not null;
        emptyMessage.Active = shownMedicine is null;
        medicinesList.HasClock = machine.WaitingMedicines.Count > 0;
        medicineName.Text = shownMedicine is null ? "" : Texts.Get(shownMedicine.Entry.Name);
        filmButton.Text = "-" + Texts.FormatPercent(MedicineProductionMachine.PercentBonusToProductionAfterWatchingAd);
        // The film button is hidden during the tutorial's lesson about the machine, which may begin while the panel is open.
        filmButton.IsOffered = !isIdle && !tutorialMode;
        speedUpPanel.Active = !isIdle;
        if (!isIdle) speedUpPanel.Show((int)machine.ActualMedicineProductionTime, machine.ProductionTime, machine.SpeedUpCost);

        MedicineRef?[] waiting = [.. machine.WaitingMedicines, isIdle ? null : previewedMedicine];
        // The row has one place fewer than the queue, because the medicine that is being made is on the card above it.
        medicinesList.Show(machine.QueueSize - 1, machine.maxQueue - 1, machine.Slots.NextSlotPrice,
            i => (waiting.ElementAtOrDefault(i), IsPreview: i == machine.WaitingMedicines.Count), FillSlot);
        CuresFrame.Show(machine.productedMedicines);
    }

    static void FillSlot(Panel slot, (MedicineRef? Medicine, bool IsPreview) contents)
    {
        var (medicine, isPreview) = contents;
        slot.PointerDown = null;
        if (medicine is null)
        {
            new Icon("Nothing", slot, Icons.Flask) { IsGrey = true, Alpha = 0.22f }.Fill(slot.Size.X * 0.24f);
            return;
        }
        new Icon("Medicine", slot, MedicineIcons.Of(medicine)) { Alpha = isPreview ? 0.6f : 1 }.Fill(slot.Size.X * 0.1f);
        if (!isPreview) slot.PointerDown = _ => TextTooltip.Open(medicine, cures: true, producedIn: false, showProductionTime: true);
    }

    /// <summary>Shows that all medicines in the queue have moved up by one place.</summary>
    internal void ShowMoveUp()
    {
        Refresh();
        foreach (var slot in medicinesList.Children.OfType<Panel>()) SlideIntoPlace(slot, slot.Size.X + 6, 0);
        SlideIntoPlace(currentSlot, 0, 90);

        static void SlideIntoPlace(Panel slot, float x, float y)
        {
            if (slot.Children is not [Icon { Name: "Medicine" } icon, ..]) return;
            icon.Animate(MoveUpSeconds, t => icon.VisualOffset = new Vector2(x, y) * (1 - t), Ease.Out, channel: nameof(icon.VisualOffset));
        }
    }

    // Actions -------------------------------------------------------------------------------------------------------------

    internal bool IsPointerOverQueue =>
        Engine.Current.Ui.Pointer.Position is var pointer && (medicinesList.Area.Contains(pointer) || card.Area.Contains(pointer));

    /// <summary>
    /// Shows a preview of the dragged medicine in the place that it would take in the queue, if there is room for it. Null removes the preview.
    /// </summary>
    internal void ShowAdditionalOnList(MedicineRef? medicine)
    {
        previewedMedicine = medicine is not null && machine.HasFreeSlotsForProduction() ? medicine : null;
        Refresh();
    }

    void ButtonInfo()
    {
        if (UIController.getHospital is { } hub) Routines.Run(hub.Popup<InfoPopUp>().Open(machine.MachineInfo, InfoType.Machine), realTime: true);
    }
}
