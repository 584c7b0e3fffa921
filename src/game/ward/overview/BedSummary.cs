using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// Shows the details of the bed that is selected in the overview. These are the patient, the required medicines and the reward or, for an empty
/// bed, the time until the next patient comes.
/// </summary>
sealed class BedSummary : Panel
{
    const float Wide = 276, Face = 104, Foot = 60, Need = 82, NeedHeight = 86;
    const int NeedsInRow = 3;

    static readonly PanelStyle hidden = Theme.Tile with { Face = Theme.Violet.Face, BorderColour = Theme.Violet.Lip, LipColour = Theme.Violet.Lip };

    readonly Element patient, waiting, treatments;
    readonly Picture portrait, waitingPicture;
    readonly Label patientName, state, coinsForCure, expForCure, waitingTitle, waitingTimer;
    readonly Button speedButton;
    readonly GuestPatience patience;
    HospitalBed bed = null!;
    Sight seen;

    /// <param name="asker">The screen that contains the summary.</param>
    public BedSummary(SceneObject parent, IDiamondTransactionMaker asker) : base("Summary", parent, Theme.BlueTile)
    {
        patient = new Element("Patient", this).Fill(10, 10, 10, 10);
        portrait = new LivingPortrait("Portrait", new Panel("Well", patient, Theme.PictureWell).Pin(At.TopLeft, Face, Face)) { Radius = 11 }.Fill(3);
        patientName = new Label("Name", patient, Theme.Heading) { Wraps = true, Align = Align.Left };
        patientName.Pin(At.TopLeft, Wide - Face - 30, 52, Face + 10, 2);
        state = new Label("State", patient, Theme.Small) { Wraps = true, Align = Align.Left, AtTop = true }
            .Pin(At.TopLeft, Wide - Face - 30, 46, Face + 10, 56);
        patience = new GuestPatience(patient);
        patience.Pin(At.TopLeft, Wide - Face - 30, 44, Face + 10, 60);
        var reward = new Panel("Reward", patient, Theme.GiftTile) { Layout = Layout.Row(6, along: Align.Centre) }.Strip(0, 48, Face + 10);
        (coinsForCure, expForCure) = (Amount("Coins", Icons.Coin), Amount("Experience", Icons.Star));
        treatments = new Element("Treatments", patient).Fill(0, Face + 70, 0, Foot + 10);
        new Button("Visit", patient, Theme.Green) { TextSize = 20, Clicked = () => Visit?.Invoke(bed) }.Says("OVERVIEW/VISIT").Strip(1, Foot);

        waiting = new Element("Waiting", this).Fill(10, 10, 10, 10);
        waitingPicture = new Picture("Picture", new Panel("Well", waiting, Theme.PictureWell).Strip(0, 220)).Centre(At.Middle, 206, 206);
        waitingTitle = new Label("Title", waiting, Theme.Heading) { Wraps = true }.Strip(0, 56, 236);
        waitingTimer = new Label("Time", waiting, Theme.Bold(34)).Strip(0, 46, 294);
        speedButton =
            new Button("Speed up", waiting) { TextSize = 20, Clicked = () => bed.SpeedUp.Take(asker) }.Takes(ResourceType.Diamonds).Strip(1, Foot);

        Label Amount(string name, IconArt icon)
        {
            new Icon(name + " icon", reward, icon).Sized(30, 30);
            return new Label(name, reward, Theme.GiftText) { Align = Align.Left }.Sized(62, 30);
        }
    }

    public Action<HospitalBed>? Visit { get; init; }

    /// <summary>Returns the height that the summary needs for this number of medicines.</summary>
    public static float HeightFor(int needs) => Face + 70 + Foot + 30 + Math.Max((needs + NeedsInRow - 1) / NeedsInRow, 1) * (NeedHeight + 6);

    public void Show(HospitalBed bed)
    {
        this.bed = bed;
        Draw();
    }

    public void Refresh()
    {
        if (Sight.Of(bed) != seen) Draw();
        else if (bed.Info is null) ShowTime();
        else patience.Show(bed.Info);
    }

    void Draw()
    {
        seen = Sight.Of(bed);
        (patient.Active, waiting.Active) = (bed.Info is not null, bed.Info is null);
        if (bed.Info is not { } who)
        {
            ShowTime();
            return;
        }
        (portrait.Model, patientName.Text, state.Text) = (who.Portrait, who.FullName, Texts.Get("OVERVIEW/" + StateOf(who)));
        patience.Show(who);
        // The patient's state and a VIP's remaining patience are shown in the same place, so only one of them is visible at a time.
        state.Active = !patience.Active;
        var (coins, experience) = bed.Reward;
        (coinsForCure.Text, expForCure.Text) = (Texts.Number(coins), Texts.Number(experience));
        coinsForCure.Marked(StandardEventKeys.coinsForTreatmentRooms_FACTOR, Theme.GiftText);
        expForCure.Marked(StandardEventKeys.expForTreatmentRooms_FACTOR, Theme.GiftText);
        while (treatments.Children.Count > 0) treatments.Children[^1].Destroy();
        // Medicines for illnesses that a machine has to diagnose come last.
        foreach (var (medicine, amount) in who.requiredMedicines.OrderBy(static need => need.Key.IsDiagnosisMedicine())) AddTreatment(who, medicine, amount);
    }

    string StateOf(HospitalCharacterInfo who) => bed.CanCure ? "CURE" : who.IsBeingDiagnosed ? "EXAMINED" : bed.Patient is { queueID: >= 0 } ? "QUEUED"
        : who.RequiresDiagnosis ? "HIDDEN" : who.WasPatientCardSeen ? "MISSING" : "NEW";

    void AddTreatment(HospitalCharacterInfo who, MedicineDatabaseEntry medicine, int amount)
    {
        var (place, isHidden) = (treatments.Children.Count, medicine.IsDiagnosisMedicine() && (who.RequiresDiagnosis || who.IsBeingDiagnosed));
        var have = Game.Instance.gameState().GetCureCount(medicine.reference)
            + HospitalCharacterInfo.GetHelpedCureAmount(who.HelpedMedicines, medicine.reference);
        var isReady = !isHidden && have >= amount;
        var tile = new Panel("Treatment", treatments, isHidden ? hidden : isReady ? Theme.GiftTile : Theme.Tile)
            .Pin(At.TopLeft, Need, NeedHeight, place % NeedsInRow * (Need + 5), place / NeedsInRow * (NeedHeight + 6));
        tile.PointerDown = _ =>
        {
            if (isHidden) TextTooltip.Open(Texts.Get(TreatmentPanel.NameOf(medicine.Disease!.DiseaseType)), Texts.Get("TOOLTIP_REQUIRES_DIAGNOSIS"));
            else TextTooltip.Open(medicine.reference, cures: false, producedIn: true, showProductionTime: medicine.reference.type != MedicineType.BasePlant);
        };
        new Icon("Medicine", tile, isHidden ? bed.Examination?.Kind.Sign ?? Signs.Question : MedicineIcons.Of(medicine.reference)).Pin(At.Top, 46, 46, y: 7);
        if (isHidden) new Icon("Unknown", tile, Signs.Question) { Recolour = Platform.Colour.White }.Pin(At.Bottom, 24, 24, y: -5);
        else new Label("Amount", tile, Theme.Bold(18, isReady ? Theme.TextGood : Theme.TextBad)) { Text = $"{have}/{amount}" }.Strip(1, 26, -4, 2);
        if (isReady) new Icon("Ready", tile, Signs.Check) { Recolour = Theme.TextGood }.Pin(At.TopRight, 24, 24, 4, -4);
    }

    void ShowTime()
    {
        var isCounting = bed._BedStatus == HospitalBed.BedStatus.WaitForPatientSpawn && bed.TimeToNextSpawn >= 1;
        waitingPicture.Model = bed.WaitingPicture;
        waitingTitle.Text = isCounting ? Texts.Get("CARD_NEXT_IN") : bed.House?.WaitingText ?? Texts.Get("OVERVIEW/COMING");
        (waitingTimer.Active, speedButton.Active) = (isCounting, isCounting);
        speedButton.Text = Texts.Get("CARD_SPEED_UP", bed.NextPrice);
        if (isCounting) waitingTimer.Text = UIController.GetFormattedShortTime((int)bed.TimeToNextSpawn);
    }
}
