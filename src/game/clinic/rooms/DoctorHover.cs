using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>The panel over a doctor's room. It shows the patients and the elixir that they need, which the player can drag to them.</summary>
public sealed class DoctorHover : MastershipHover
{
    const float Width = 520, Height = 296;

    static readonly PanelStyle TreatedStyle =
        Theme.Tile with
        {
            Face = Theme.PictureWell.Face,
            BorderColour = Theme.HighlightedTile.BorderColour,
            LowerEdgeColour = Theme.HighlightedTile.LowerEdgeColour
        },
        LoadedStyle = Theme.Tile with { Face = Theme.PictureWell.Face };

    Label roomNameText = null!, medicineAmount = null!, status = null!;
    SpeedUpPanel speedUpPanel = null!;
    QueueSlots patientContainer = null!;
    Icon cureImage = null!, elixirArrow = null!;
    Element elixir = null!, currentPatientCard = null!, bubble = null!;
    Panel currentSlot = null!;
    DragHandle dragHandle = null!;

    /// <summary>Whether the player is about to drop an elixir here. The panel then shows the elixir as if it were already in the room.</summary>
    bool isTempElixirAdded;

    DoctorRoom room => (DoctorRoom)Owner!;

    /// <summary>Whether the tutorial currently lets the player finish cures for free. This only applies to rooms with <c>lessonIsFree</c>.</summary>
    public bool tutorialMode { get; private set; }

    public void ToggleTutorialMode(bool isOn)
    {
        tutorialMode = isOn;
        Refresh();
    }

    public Button GetSpeedUpButton() => speedUpPanel.Button;

    int ElixirCount => Math.Min(room.cureAmount + (isTempElixirAdded ? 1 : 0), room.QueueSize);

    protected override void Build()
    {
        bubble = MakeBubble(Width, Height);
        roomNameText = AddHeader(bubble);
        new Button("Info", bubble, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = ButtonInfo }.Pin(Anchor.TopRight, 40, 40, -14, 10);

        elixir = new Panel("Elixir", bubble, Theme.HighlightedTile).Pin(Anchor.TopLeft, 112, 124, 16, 54);
        cureImage = new Icon("Picture", elixir).Pin(Anchor.Top, 78, 78, y: 10);
        medicineAmount = new Label("Amount", elixir, Theme.Bold(19)).FillWidthAtBottom(28, -6, 4);
        dragHandle = new DragHandle(elixir, () => room.AddCure())
        {
            DragBegan = SpawnTool,
            ShowTooltip = () => MedicineTooltip.Open(room.Kind.cure).Avoid(bubble)
        };
        elixirArrow = new Icon("Arrow", bubble, Symbols.Right) { Recolour = Theme.Orange.Face }.Pin(Anchor.TopLeft, 34, 34, 134, 99);

        currentPatientCard = new Panel("Card", bubble, Theme.BlueTile) { BlocksPointer = false }.Pin(Anchor.TopLeft, 330, 124, 174, 54);
        currentSlot = new Panel("Current", currentPatientCard, TreatedStyle).Pin(Anchor.TopLeft, 102, 102, 10, 10);
        status = new Label("Status", currentPatientCard, Theme.Bold(16)) { Wraps = true };
        speedUpPanel = new SpeedUpPanel(currentPatientCard, HealNow).Pin(Anchor.TopLeft, 200, 86, 121, 31);

        var row = new Panel("Row", bubble, Theme.Well) { BlocksPointer = false }.FillWidthAtBottom(90, -16, 16);
        patientContainer = new QueueSlots("Queue", row, Width - 32, EnlargeButton).Fill();
    }

    // Display -------------------------------------------------------------------------------------------------------------

    protected override void ShowState()
    {
        base.ShowState();
        roomNameText.Text = Texts.Get(room.Kind.ShopTitle);
        cureImage.Art = MedicineIcons.Of(room.Kind.cure);
        var elixirsInStock = Game.Instance.gameState().GetCureCount(room.Kind.cure);
        medicineAmount.Text = $"{elixirsInStock}";
        medicineAmount.Style = Theme.Bold(19, elixirsInStock > 0 ? Theme.HighlightedTextColour : Theme.BadTextColour);
        // The arrow is hidden while the player is dragging the elixir.
        elixirArrow.Active = cureImage.Active && room.cureAmount < room.QueueSize;
        patientContainer.HasClock = room.cureAmount > 1;

        var isTreating = room.currentPatient is not null;
        BasePatientAI[] patients = room.currentPatient is { } current ? [current, .. room.WaitingPatients] : [.. room.WaitingPatients];
        // Nobody is called in without an elixir, so there must be one for a patient who is being treated.
        currentSlot.ShowContents(GetPlace(0, isTreating || ElixirCount > 0), ShowPlace);
        speedUpPanel.Active = isTreating;
        var statusKey = isTreating ? "DOCTOR/TREATING" : patients.Length == 0 ? "DOCTOR/NOBODY" : ElixirCount > 0 ? "DOCTOR/COMING"
            : elixirsInStock > 0 ? "DOCTOR/DRAG" : null;
        status.Text = statusKey is null ? MissingText : Texts.Get(statusKey);
        status.Pin(Anchor.TopLeft, 194, isTreating ? 24 : 102, 124, isTreating ? 6 : 10);

        // The card above already shows the first patient, so begin with the next one.
        patientContainer.Show(room.QueueSize - 1, room.maxQueue - 1, room.ElixirCapacity.NextSlotPrice,
            i => GetPlace(i + 1, hasElixir: i < ElixirCount - 1), ShowPlace);
        if (isTreating) speedUpPanel.Show((int)room.GetTimeToEndCuringCurrentPatient(), room.CureTimeMastered, room.SpeedUpCost);

        Place GetPlace(int i, bool hasElixir)
        {
            var patient = patients.ElementAtOrDefault(i);
            return new(patient?.sprites, patient?.sprites is { } info ? PatientTooltip.GetPortraitName(info) : "", patient is { isKid: true },
                hasElixir ? room.Kind.cure : null, IsTreated: i == 0 && isTreating);
        }
    }

    /// <summary>A place in the queue, with its patient and elixir, if there are any. The portrait of a patient can change while they wait.</summary>
    readonly record struct Place(BaseCharacterInfo? Patient, string Portrait, bool IsChild, MedicineRef? Elixir, bool IsTreated);

    /// <summary>The text that tells the player what is missing: an elixir, or the machine that makes it if the hospital doesn't have one.</summary>
    string MissingText => GameData.Current.ObjectInfos.Find(room.Kind.cure.Entry.ProducedInTag) is { } maker
        && AreaMapController.Map?.FindRotatableObjectExist(maker.Tag) == false
            ? Texts.Get("TOOLTIP_PRODUCED_IN", Texts.Get(maker.ShopTitle)) : Texts.Get("DOCTOR/NO_ELIXIR");

    void ShowPlace(Panel slot, Place place)
    {
        var hasElixir = place.Elixir is not null;
        slot.Style = place.IsTreated ? TreatedStyle : hasElixir ? LoadedStyle : place.Patient is null ? Theme.Tile : Theme.LockedTile;
        if (place.Patient is { } info)
        {
            // The portrait ends at the shoulders, so it is placed at the lower edge of the slot.
            var portraitSize = slot.Size.X - 6;
            new Picture("Portrait", slot, place.Portrait) { IsGrey = !hasElixir, Alpha = hasElixir ? 1 : 0.6f, Radius = 12 }
                .Pin(Anchor.Bottom, portraitSize, portraitSize, y: -3);
            slot.PointerDown = _ => PatientTooltip.Open(info).Avoid(bubble);
        }
        else slot.PointerDown = null;
        if (place.IsChild)
            new Icon("Positive energy", slot, Icons.Energy) { HasWhiteRim = true }.Pin(Anchor.TopLeft, slot == currentSlot ? 34 : 24, slot == currentSlot ? 34 : 24, -4, -4);
        if (place.Elixir is { } elixir) new Icon("Loaded", slot, MedicineIcons.Of(elixir)) { HasWhiteRim = true }
            .Pin(Anchor.BottomRight, slot == currentSlot ? 40 : 28, slot == currentSlot ? 40 : 28, 5, 5);
    }

    public void ShowElixirAdded()
    {
        Refresh();
        var index = room.cureAmount - 1;
        var slot = index <= 0 || index > patientContainer.Children.Count ? currentSlot : (Element)patientContainer.Children[index - 1];
        slot.Animate(0.4f, t => slot.Zoom = 1 + 0.22f * MathF.Sin(t * MathF.PI), channel: nameof(slot.Zoom));
        ReferenceHolder.Get()
            .giftSystem?.CreateItemUsed(new Vector3(slot.Area.Centre, 0), amount: 1, delay: 0, MedicineIcons.Of(room.Kind.cure), isWorldSpace: false);
    }

    // Actions -------------------------------------------------------------------------------------------------------------

    void SpawnTool(Vector2 point)
    {
        elixirArrow.Active = cureImage.Active = false;
        DraggableElixirImage.StartDrag(dragHandle, room, this).DragEnded = ShowCureAndArrow;
    }

    public bool IsOverQueue =>
        Engine.Current.Ui.Pointer.Position is var pointer && (patientContainer.Area.Contains(pointer) || currentPatientCard.Area.Contains(pointer));

    /// <summary>Called when the player drags an elixir to a place where it can be dropped, or away from such a place.</summary>
    public void ShowTempElixir(bool isAdded)
    {
        isTempElixirAdded = isAdded;
        Refresh();
    }

    /// <summary>Called when the player is no longer dragging an elixir.</summary>
    public void ShowCureAndArrow()
    {
        cureImage.Active = true;
        isTempElixirAdded = false;
        Refresh();
    }

    void HealNow() => room.HealNow(SpeedUpTransaction);
    void EnlargeButton() => room.BuySlot(EnlargeTransaction);

    void ButtonInfo()
    {
        if (UIController.getHospital is { } hub) Routines.Run(hub.Popup<InfoPopUp>().Open(room.Kind, InfoType.Doctor), realTime: true);
    }
}
