using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// The details of the bed that is selected in the overview. These are the patient, the required medicines and the reward or, for an empty bed,
/// information about the next patient.
/// </summary>
sealed class BedSummary : Panel
{
    const float PanelWidth = 276, PortraitSize = 104, ButtonHeight = 60, TreatmentWidth = 82, TreatmentHeight = 86;
    const int TreatmentsPerRow = 3;

    static readonly PanelStyle undiagnosedStyle =
        Theme.Tile with { Face = Theme.Violet.Face, BorderColour = Theme.Violet.LowerEdge, LowerEdgeColour = Theme.Violet.LowerEdge };

    readonly Element patient, waiting, treatments;
    readonly Picture portrait, waitingPicture;
    readonly Label patientName, state, coinsForCure, expForCure, waitingTitle, waitingTimer;
    readonly Button speedUpButton;
    readonly VipPatiencePanel patience;
    HospitalBed bed = null!;
    BedSnapshot shownSnapshot;

    public BedSummary(SceneObject parent, IDiamondTransactionMaker screen) : base("Summary", parent, Theme.BlueTile)
    {
        patient = new Element("Patient", this).Fill(10, 10, 10, 10);
        portrait = new AnimatedPortrait("Portrait", new Panel("Well", patient, Theme.PictureWell).Pin(Anchor.TopLeft, PortraitSize, PortraitSize)) { Radius = 11 }.Fill(3);
        patientName = new Label("Name", patient, Theme.Heading) { Wraps = true, Align = Align.Left };
        patientName.Pin(Anchor.TopLeft, PanelWidth - PortraitSize - 30, 52, PortraitSize + 10, 2);
        state = new Label("State", patient, Theme.SmallText) { Wraps = true, Align = Align.Left, IsTextAtTop = true }
            .Pin(Anchor.TopLeft, PanelWidth - PortraitSize - 30, 46, PortraitSize + 10, 56);
        patience = new VipPatiencePanel(patient);
        patience.Pin(Anchor.TopLeft, PanelWidth - PortraitSize - 30, 44, PortraitSize + 10, 60);
        var reward = new Panel("Reward", patient, Theme.HighlightedTile) { Layout = Layout.Row(6, along: Align.Centre) }.FillWidthAtTop(48, PortraitSize + 10);
        coinsForCure = AddAmount("Coins", Icons.Coin);
        expForCure = AddAmount("Experience", Icons.Star);
        treatments = new Element("Treatments", patient).Fill(0, PortraitSize + 70, 0, ButtonHeight + 10);
        new Button("Visit", patient, Theme.Green) { TextSize = 20, Clicked = () => CardRequested?.Invoke(bed) }.WithTextKey("OVERVIEW/VISIT").FillWidthAtBottom(ButtonHeight);

        waiting = new Element("Waiting", this).Fill(10, 10, 10, 10);
        waitingPicture = new Picture("Picture", new Panel("Well", waiting, Theme.PictureWell).FillWidthAtTop(220)).Centre(Anchor.Middle, 206, 206);
        waitingTitle = new Label("Title", waiting, Theme.Heading) { Wraps = true }.FillWidthAtTop(56, 236);
        waitingTimer = new Label("Time", waiting, Theme.Bold(34)).FillWidthAtTop(46, 294);
        speedUpButton =
            new Button("Speed up", waiting) { TextSize = 20, Clicked = () => bed.SpeedUpOffer.Buy(screen) }.SetCurrency(ResourceType.Diamonds).FillWidthAtBottom(ButtonHeight);

        Label AddAmount(string name, IconArt icon)
        {
            new Icon(name + " icon", reward, icon).Sized(30, 30);
            return new Label(name, reward, Theme.HighlightedText) { Align = Align.Left }.Sized(62, 30);
        }
    }

    public Action<HospitalBed>? CardRequested { get; init; }

    public static float GetHeight(int medicineCount) =>
        PortraitSize + 70 + ButtonHeight + 30 + Math.Max((medicineCount + TreatmentsPerRow - 1) / TreatmentsPerRow, 1) * (TreatmentHeight + 6);

    public void Show(HospitalBed bed)
    {
        this.bed = bed;
        Redraw();
    }

    public void Refresh()
    {
        if (BedSnapshot.Of(bed) != shownSnapshot) Redraw();
        else if (bed.Info is null) ShowWaitingTime();
        else patience.Show(bed.Info);
    }

    void Redraw()
    {
        shownSnapshot = BedSnapshot.Of(bed);
        patient.Active = bed.Info is not null;
        waiting.Active = bed.Info is null;
        if (bed.Info is not { } info)
        {
            ShowWaitingTime();
            return;
        }
        portrait.Model = info.Portrait;
        patientName.Text = info.FullName;
        state.Text = Texts.Get("OVERVIEW/" + GetStateKey(info));
        patience.Show(info);
        // The patient's state and a VIP's remaining patience are shown in the same place, so only one of them is visible at a time.
        state.Active = !patience.Active;
        var (coins, experience) = bed.Reward;
        coinsForCure.Text = Texts.FormatNumber(coins);
        expForCure.Text = Texts.FormatNumber(experience);
        coinsForCure.HighlightIfBoosted(StandardEventKeys.coinsForTreatmentRooms_FACTOR, Theme.HighlightedText);
        expForCure.HighlightIfBoosted(StandardEventKeys.expForTreatmentRooms_FACTOR, Theme.HighlightedText);
        while (treatments.Children.Count > 0) treatments.Children[^1].Destroy();
        // Medicines for illnesses that a machine has to diagnose come last.
        foreach (var (medicine, amount) in info.requiredMedicines.OrderBy(static need => need.Key.IsDiagnosisMedicine())) AddTreatment(info, medicine, amount);
    }

    string GetStateKey(HospitalCharacterInfo info) => bed.CanCure ? "CURE" : info.IsBeingDiagnosed ? "EXAMINED" : bed.Patient is { queueID: >= 0 } ? "QUEUED"
        : info.RequiresDiagnosis ? "HIDDEN" : info.WasPatientCardSeen ? "MISSING" : "NEW";

    void AddTreatment(HospitalCharacterInfo info, MedicineDatabaseEntry medicine, int amount)
    {
        var index = treatments.Children.Count;
        var isHidden = medicine.IsDiagnosisMedicine() && (info.RequiresDiagnosis || info.IsBeingDiagnosed);
        var availableAmount = Game.Instance.gameState().GetCureCount(medicine.reference)
            + HospitalCharacterInfo.GetHelpedCureAmount(info.HelpedMedicines, medicine.reference);
        var isReady = !isHidden && availableAmount >= amount;
        var tile = new Panel("Treatment", treatments, isHidden ? undiagnosedStyle : isReady ? Theme.HighlightedTile : Theme.Tile)
            .Pin(Anchor.TopLeft, TreatmentWidth, TreatmentHeight, index % TreatmentsPerRow * (TreatmentWidth + 5),
            index / TreatmentsPerRow * (TreatmentHeight + 6));
        tile.PointerDown = _ =>
        {
            if (isHidden) TextTooltip.Open(Texts.Get(TreatmentPanel.GetUndiagnosedNameKey(medicine.Disease!.DiseaseType)), Texts.Get("TOOLTIP_REQUIRES_DIAGNOSIS"));
            else TextTooltip.Open(medicine.reference, cures: false, producedIn: true, showProductionTime: medicine.reference.type != MedicineType.BasePlant);
        };
        new Icon("Medicine", tile, isHidden ? bed.ExaminationQueue?.Kind.ExaminationIcon ?? Symbols.Question : MedicineIcons.Of(medicine.reference)).Pin(Anchor.Top, 46, 46, y: 7);
        if (isHidden) new Icon("Unknown", tile, Symbols.Question) { Recolour = Platform.Colour.White }.Pin(Anchor.Bottom, 24, 24, y: -5);
        else new Label("Amount", tile, Theme.Bold(18, isReady ? Theme.GoodTextColour : Theme.BadTextColour)) { Text = $"{availableAmount}/{amount}" }.FillWidthAtBottom(26, -4, 2);
        if (isReady) new Icon("Ready", tile, Symbols.Check) { Recolour = Theme.GoodTextColour }.Pin(Anchor.TopRight, 24, 24, 4, -4);
    }

    void ShowWaitingTime()
    {
        var isCountingDown = bed._BedStatus == HospitalBed.BedStatus.WaitForPatientSpawn && bed.TimeToNextSpawn >= 1;
        waitingPicture.Model = bed.WaitingPicture;
        waitingTitle.Text = isCountingDown ? Texts.Get("CARD_NEXT_IN") : bed.VipSystem?.WaitingText ?? Texts.Get("OVERVIEW/COMING");
        waitingTimer.Active = isCountingDown;
        speedUpButton.Active = isCountingDown;
        speedUpButton.Text = Texts.Get("CARD_SPEED_UP", bed.SpeedUpPrice);
        if (isCountingDown) waitingTimer.Text = UIController.GetFormattedShortTime((int)bed.TimeToNextSpawn);
    }
}
