namespace Wendmoor.SimpleUI;

/// <summary>
/// The panel over a room that examines one patient after another. It shows the current patient, the remaining time and the queue. A button opens
/// the card of a patient in bed who needs this examination.
/// </summary>
public abstract class ExaminationHover : MastershipHover
{
    const float Width = 520, Height = 296, ExaminationPanelWidth = 352;

    static readonly PanelStyle ExaminedStyle =
        Theme.Tile with { Face = Theme.PictureWell.Face, BorderColour = Theme.Violet.Face.Top, LowerEdgeColour = Theme.Violet.LowerEdge },
        WaitingStyle = Theme.Tile with { Face = Theme.PictureWell.Face };

    Label machineName = null!, status = null!, patientsToDiagnoseCounterText = null!;
    SpeedUpPanel speedUpPanel = null!;
    QueueSlots patientContainer = null!;
    Element examinationPanel = null!;
    Panel currentSlot = null!;
    Button ShowPatientCard = null!;
    Icon examinationIcon = null!;

    protected abstract IconArt ExaminationIcon { get; }

    protected abstract QueueCapacity Queue { get; }

    /// <summary>The portraits of the patients in the queue, beginning with the current one.</summary>
    protected abstract IReadOnlyList<string> Portraits { get; }

    /// <summary>If there are more patients than this, a clock is shown as a sign that some of them are waiting.</summary>
    protected virtual int MaxPatientsWithoutClock => 1;

    protected abstract string StatusKey { get; }

    protected abstract (float SecondsLeft, float TotalSeconds, int Price) ExaminationProgress { get; }

    protected abstract int BedPatientsToExamineCount { get; }

    protected abstract void FinishNow();
    protected abstract void EnlargeQueue();

    /// <summary>Opens the card of a patient who should be sent to this room.</summary>
    protected abstract void OpenPatientCard();

    protected override void Build()
    {
        var bubble = MakeBubble(Width, Height);
        machineName = AddHeader(bubble);
        new Button("Info", bubble, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = ButtonInfo }.Pin(Anchor.TopRight, 40, 40, -14, 10);

        examinationPanel = new Panel("Card", bubble, Theme.BlueTile) { BlocksPointer = false }.Pin(Anchor.TopLeft, ExaminationPanelWidth, 124, 16, 54);
        currentSlot = new Panel("Current", examinationPanel, ExaminedStyle).Pin(Anchor.TopLeft, 102, 102, 10, 10);
        status = new Label("Status", examinationPanel, Theme.Bold(16)) { Wraps = true };
        speedUpPanel = new SpeedUpPanel(examinationPanel, () => FinishNow()).Pin(Anchor.TopLeft, 222, 86, 121, 31);

        ShowPatientCard = new Button("Patients", bubble, Theme.White) { Clicked = ButtonSeePatientCards, ClickedWhileDisabled = ShowNobodyInBed }.Pin(Anchor.TopLeft, 126, 124, 378, 54);
        examinationIcon = new Icon("Sign", ShowPatientCard).Pin(Anchor.Top, 58, 58, y: 10);
        patientsToDiagnoseCounterText = new Label("Counter", ShowPatientCard, Theme.Bold(15)) { Wraps = true }.FillWidthAtBottom(42, -8, 6);

        var row = new Panel("Row", bubble, Theme.Well) { BlocksPointer = false }.FillWidthAtBottom(90, -16, 16);
        patientContainer = new QueueSlots("Queue", row, Width - 32, () => EnlargeQueue()).Fill();
    }

    protected override void ShowState()
    {
        base.ShowState();
        machineName.Text = Texts.Get(Owner!.GetRoomInfo().ShopTitle);
        examinationIcon.Art = ExaminationIcon;
        var portraits = Portraits;
        currentSlot.ShowContents(portraits.ElementAtOrDefault(0), static (slot, portrait) => ShowPatient(slot, portrait, ExaminedStyle));
        speedUpPanel.Active = portraits.Count > 0;
        patientContainer.HasClock = portraits.Count > MaxPatientsWithoutClock;
        status.Text = Texts.Get(StatusKey);
        status.Pin(Anchor.TopLeft, portraits.Count == 0 ? 220 : 222, portraits.Count == 0 ? 102 : 24, 124, portraits.Count == 0 ? 10 : 6);

        // The first place in the queue belongs to the current patient, who is shown separately.
        patientContainer.Show(Queue.Size - 1, QueueCapacity.MaxSize - 1, Queue.NextSlotPrice, i => portraits.ElementAtOrDefault(i + 1),
            static (slot, portrait) => ShowPatient(slot, portrait, WaitingStyle));
        ShowPatientsInBed(hasRoomForOthers: portraits.Count < Queue.Size);
        if (!speedUpPanel.Active) return;
        var (secondsLeft, totalSeconds, price) = ExaminationProgress;
        speedUpPanel.Show((int)secondsLeft, totalSeconds, price);
    }

    static void ShowPatient(Panel slot, string? portrait, PanelStyle occupiedStyle)
    {
        slot.Style = portrait is null ? Theme.LockedTile : occupiedStyle;
        if (portrait is null) return;
        // The portrait ends at the shoulders, so it is placed at the lower edge.
        var pictureSize = slot.Size.X - 6;
        new Picture("Portrait", slot, portrait) { Radius = 12 }.Pin(Anchor.Bottom, pictureSize, pictureSize, y: -3);
    }

    void ShowPatientsInBed(bool hasRoomForOthers)
    {
        // Nobody else can be sent here if every place is taken.
        ShowPatientCard.Active = hasRoomForOthers;
        examinationPanel.Size = examinationPanel.Size with { X = ShowPatientCard.Active ? ExaminationPanelWidth : Width - 32 };
        var patientCount = BedPatientsToExamineCount;
        ShowPatientCard.IsDisabled = patientCount == 0;
        ShowPatientCard.Colours = patientCount == 0 ? Theme.White : Theme.Green;
        patientsToDiagnoseCounterText.Style = patientCount == 0 ? Theme.SmallText : Theme.Outlined(15, Theme.Green.Outline);
        patientsToDiagnoseCounterText.Text = patientCount == 0 ? Texts.Get("DIAGNOSIS/NONE_IN_BED") : Texts.Get("DIAGNOSIS/IN_BED", patientCount);
    }

    /// <summary>The element that shows the last patient in the queue; null if the queue is empty.</summary>
    protected Element? LastQueueElement => Portraits.Count switch
    {
        0 => null,
        > 1 and var count when count - 2 < patientContainer.Children.Count => (Element)patientContainer.Children[count - 2],
        _ => currentSlot,
    };

    void ButtonSeePatientCards()
    {
        if (BedPatientsToExamineCount == 0) return;
        // Open the card first, because closing the panel resets its owner.
        OpenPatientCard();
        Close();
    }

    void ShowNobodyInBed() => BaseGameState.Display.ShowMessage(Texts.ToCapitals(Texts.Get("PATTERN/COLON", machineName.Text, Texts.Get("DIAGNOSIS/NONE_IN_BED"))));

    void ButtonInfo()
    {
        if (Owner is { } owner && UIController.Current is { } hub)
            Routines.Run(hub.Popup<InfoPopUp>().Open(owner.GetRoomInfo(), owner.info.infos.InfoType), realTime: true);
    }
}
