using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>
/// The panel over a doctor's room. It shows who is being treated, how long that still takes, who comes next, and the elixir that the player can
/// drag to the patients.
/// </summary>
public sealed class DoctorHover : MastershipHover
{
    const float Width = 520, Height = 296;

    static readonly PanelStyle Treated =
        Theme.Tile with { Face = Theme.PictureWell.Face, BorderColour = Theme.GiftTile.BorderColour, LipColour = Theme.GiftTile.LipColour },
        Loaded = Theme.Tile with { Face = Theme.PictureWell.Face };

    Label roomNameText = null!, medicineAmount = null!, status = null!;
    SpeedUp work = null!;
    QueueSlots patientContainer = null!;
    Icon cureImage = null!, elixirArrow = null!;
    Element elixir = null!, card = null!, bubble = null!;
    Panel current = null!;
    DragHandle hand = null!;
    int shownSeconds;

    /// <summary>Whether the player is about to drop an elixir here. The panel then shows the elixir as if it were already in the room.</summary>
    bool isTempElixirAdded;

    DoctorRoom room => (DoctorRoom)Owner!;

    /// <summary>Whether the tutorial currently lets the player speed up some of the doctors for free.</summary>
    public bool tutorialMode { get; private set; }

    public void ToggleTutorialMode(bool isOn)
    {
        tutorialMode = isOn;
        if (IsOpen) ShowTime();
    }

    public Button GetSpeedUpButton() => work.Button;

    int Elixirs => Math.Min(room.cureAmount + (isTempElixirAdded ? 1 : 0), room.QueueSize);

    protected override void Build()
    {
        bubble = MakeBubble(Width, Height);
        roomNameText = MakeHead(bubble);
        new Button("Info", bubble, Theme.Blue) { IsRound = true, Icon = Signs.Info, Clicked = ButtonInfo }.Pin(At.TopRight, 40, 40, -14, 10);

        elixir = new Panel("Elixir", bubble, Theme.GiftTile).Pin(At.TopLeft, 112, 124, 16, 54);
        cureImage = new Icon("Picture", elixir).Pin(At.Top, 78, 78, y: 10);
        medicineAmount = new Label("Amount", elixir, Theme.Bold(19)).Strip(1, 28, -6, 4);
        hand = new DragHandle(elixir, () => room.AddCure()) { DragBegan = SpawnTool, Explain = () => MedicineTooltip.Open(room.Kind.cure).Spare(bubble) };
        elixirArrow = new Icon("Arrow", bubble, Signs.Right) { Recolour = Theme.Orange.Face }.Pin(At.TopLeft, 34, 34, 134, 99);

        card = new Panel("Card", bubble, Theme.BlueTile) { BlocksPointer = false }.Pin(At.TopLeft, 330, 124, 174, 54);
        current = new Panel("Current", card, Treated).Pin(At.TopLeft, 102, 102, 10, 10);
        status = new Label("Status", card, Theme.Bold(16)) { Wraps = true };
        work = new SpeedUp(card, HealNow).Pin(At.TopLeft, 200, 86, 121, 31);

        var row = new Panel("Row", bubble, Theme.Well) { BlocksPointer = false }.Strip(1, 90, -16, 16);
        patientContainer = new QueueSlots("Queue", row, Width - 32, EnlargeButton).Fill();
    }

    protected override void ShowOwner()
    {
        (roomNameText.Text, cureImage.Art) = (Texts.Get(room.Kind.ShopTitle), MedicineIcons.Of(room.Kind.cure));
        ShowQueue();
    }

    // Display -------------------------------------------------------------------------------------------------------------

    /// <summary>Updates the display of who is being treated and who is waiting.</summary>
    public void ShowQueue()
    {
        var (stock, isTreating) = (Game.Instance.gameState().GetCureCount(room.Kind.cure), room.currentPatient is not null);
        (medicineAmount.Text, medicineAmount.Style) = ($"{stock}", Theme.Bold(19, stock > 0 ? Theme.TextGift : Theme.TextBad));
        (elixirArrow.Active, patientContainer.HasClock) = (room.cureAmount < room.QueueSize, room.cureAmount > 1);
        using var waiting = room.Waiting.GetEnumerator();

        Clear(current);
        var first = isTreating ? room.currentPatient : waiting.MoveNext() ? waiting.Current : null;
        // Nobody is called in without an elixir, so there must be one for a patient who is being treated.
        Show(current, first, isTreating || Elixirs > 0);
        if (isTreating) current.Style = Treated;
        work.Active = isTreating;
        var says = isTreating ? "DOCTOR/TREATING" : first is null ? "DOCTOR/NOBODY" : Elixirs > 0 ? "DOCTOR/COMING" : stock > 0 ? "DOCTOR/DRAG" : null;
        status.Text = says is null ? WhatIsMissing : Texts.Get(says);
        status.Pin(At.TopLeft, 194, isTreating ? 24 : 102, 124, isTreating ? 6 : 10);

        // The card above already shows the first patient, so begin with the next one.
        patientContainer.Show(room.QueueSize - 1, room.maxQueue - 1, room.Places.Cost, (slot, i) =>
            Show(slot, waiting.MoveNext() ? waiting.Current : null, hasElixir: i < Elixirs - 1));
        ShowTime();
    }

    /// <summary>The text that tells the player what is missing: an elixir, or the machine that makes it if the hospital doesn't have one.</summary>
    string WhatIsMissing => GameData.Current.Shop.Find(room.Kind.cure.Entry.ProducedInTag) is { } maker
        && AreaMapController.Map?.FindRotatableObjectExist(maker.Tag) == false
            ? Texts.Get("TOOLTIP_PRODUCED_IN", Texts.Get(maker.ShopTitle)) : Texts.Get("DOCTOR/NO_ELIXIR");

    static void Clear(Element container)
    {
        while (container.Children.Count > 0) container.Children[^1].Destroy();
    }

    void Show(Panel slot, BasePatientAI? patient, bool hasElixir)
    {
        slot.Style = hasElixir ? Loaded : patient is null ? Theme.Tile : Theme.LockedTile;
        if (patient?.sprites is { } who)
        {
            // The portrait ends at the shoulders, so it is placed at the lower edge of the slot.
            var side = slot.Size.X - 6;
            new Picture("Portrait", slot, PatientTooltip.PortraitOf(who)) { Grey = !hasElixir, Alpha = hasElixir ? 1 : 0.6f, Radius = 12 }
                .Pin(At.Bottom, side, side, y: -3);
            slot.PointerDown = _ => PatientTooltip.Open(who).Spare(bubble);
        }
        else slot.PointerDown = null;
        if (patient is { isKid: true })
            new Icon("Positive energy", slot, Icons.Energy) { Stands = true }.Pin(At.TopLeft, slot == current ? 34 : 24, slot == current ? 34 : 24, -4, -4);
        if (hasElixir) new Icon("Loaded", slot, MedicineIcons.Of(room.Kind.cure)) { Stands = true }
            .Pin(At.BottomRight, slot == current ? 40 : 28, slot == current ? 40 : 28, 5, 5);
    }

    protected override void OnFrame()
    {
        if (!Owner.IsAlive()) Close();
        else if ((int)room.GetTimeToEndCuringCurrentPatient() != shownSeconds) ShowTime();
    }

    void ShowTime()
    {
        shownSeconds = (int)room.GetTimeToEndCuringCurrentPatient();
        if (room.currentPatient is not null) work.Show(shownSeconds, room.CureTimeMastered, room.SpeedUpCost);
    }

    /// <summary>Called when an elixir has just been added. Briefly enlarges the picture of the patient who gets it.</summary>
    public void ShowLoaded()
    {
        ShowQueue();
        var place = room.cureAmount - 1;
        var slot = place <= 0 || place > patientContainer.Children.Count ? current : (Element)patientContainer.Children[place - 1];
        slot.Animate(0.4f, t => slot.Zoom = 1 + 0.22f * MathF.Sin(t * MathF.PI), channel: nameof(slot.Zoom));
        ReferenceHolder.Get().giftSystem?.CreateItemUsed(new Vector3(slot.Area.Centre, 0), 1, 0, MedicineIcons.Of(room.Kind.cure), isWorldSpace: false);
    }

    // Actions -------------------------------------------------------------------------------------------------------------

    void SpawnTool(Vector2 at)
    {
        elixirArrow.Active = cureImage.Active = false;
        DraggableElixirImage.Take(hand, room, this).Ended = ShowCureAndArrow;
    }

    public bool IsOverQueue => Engine.Current.Ui.Pointer.Position is var at && (patientContainer.Area.Contains(at) || card.Area.Contains(at));

    /// <summary>Called when the player drags an elixir over a place where it can be dropped, or away from it.</summary>
    public void ShowTempElixir(bool isAdded)
    {
        isTempElixirAdded = isAdded;
        ShowQueue();
    }

    /// <summary>Called when the player is no longer dragging an elixir.</summary>
    public void ShowCureAndArrow()
    {
        (cureImage.Active, isTempElixirAdded) = (true, false);
        if (Owner.IsAlive()) ShowQueue();
    }

    void HealNow() => room.HealNow(SpeedingUp);
    void EnlargeButton() => room.BuySlot(Enlarging);

    void ButtonInfo()
    {
        if (UIController.getHospital is { } hub) Routines.Run(hub.Popup<InfoPopUp>().Open(room.Kind, InfoType.Doctor), realTime: true);
    }
}
