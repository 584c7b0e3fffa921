using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>Lets the player give medicines to another player's patients.</summary>
public sealed class TreatmentDonateUI : MasterDetailElementUI<HospitalCharacterInfo>
{
    const float Width = 900, Height = 536, Gap = 14, BedWidth = 286, BedHeight = 434, SpeechHeight = 92, FooterHeight = 64, RowGap = 8, SmallCardSize = 84;
    const int RequestTextCount = 6, ThanksTextCount = 3, MaxCells = 5;

    // The tail of the speech bubble. It covers the bubble's border where the two meet.
    static readonly IconArt speechTail = new(IconArt.Path("M 100 8 L 6 58 L 100 92 Z", Fill.White),
        IconArt.Path("M 88 14 L 6 58 L 88 86 L 88 78 L 26 57 L 88 24 Z", Fill.Gradient(0xB5D3F3, 0xB5D3F3)));

    static readonly PanelStyle wallStyle = new(Fill.Gradient(0x4C8FD9, 0x24539C), 16) { Border = 3, BorderColour = Theme.RimColour };

    readonly List<DonatePanelView> donatePanels = [];
    BedPatientPicture patientPicture = null!;
    Label speechText = null!;
    Element medicineList = null!;
    Button donateCuresButton = null!;
    Panel rewardPanel = null!;
    Label experienceText = null!, energyText = null!;
    Icon energyIcon = null!;

    public override UIElementType uiElementType => UIElementType.treatmentHelpDonate;

    static TreatmentRoomHelpProviderController Provider => AllFeatures.Get<TreatmentHelpFeature>().Provider;

    protected override bool IsVertical => true;
    protected override IReadOnlyList<HospitalCharacterInfo> GetModels() => Provider.GetPatientsWithRequiredHelp();

    protected override void Build()
    {
        MakeCards(Width, Height, new(SmallCardSize, SmallCardSize - 8));
        var bed = new Panel("Bed", page, wallStyle).Pin(Anchor.TopLeft, BedWidth, BedHeight, Gap, Gap);
        patientPicture = new BedPatientPicture("Figure", bed).Fill(3);
        var bubble = new Panel("Bubble", page, Theme.Bubble with { ShadowBlur = 0, ShadowDrop = 0 }) { BlocksPointer = false }
            .Pin(Anchor.TopLeft, Width - 24 - BedWidth - 3 * Gap, SpeechHeight, BedWidth + 2 * Gap, Gap);
        new Icon("Tail", bubble, speechTail).Pin(Anchor.Left, 26, 26, -17, 6);
        speechText = new Label("Speech", bubble, Theme.SpeechText) { Wraps = true }.Fill(20, 6, 20, 8);
        medicineList = new Element("Medicines", page).Fill(BedWidth + 2 * Gap, Gap + SpeechHeight + RowGap, Gap, Gap + FooterHeight + RowGap);
        rewardPanel = new Panel("Thanks", page, Theme.HighlightedTile) { Layout = Layout.Row(6, new Insets(12, 0, 12, 0), along: Align.Centre) }
            .Pin(Anchor.BottomLeft, 230, 58, BedWidth + 2 * Gap, -Gap);
        (_, experienceText) = AddAmount("Experience", Icons.Star);
        (energyIcon, energyText) = AddAmount("Energy", Icons.Energy);
        donateCuresButton = new Button("Give", page, Theme.Green)
        {
            TextSize = Theme.MainButtonTextSize, Clicked = GiveChosenMedicines,
            ClickedWhileDisabled = static () => BaseGameState.Display.ShowMessage(Toast.ChooseGiftFirst)
        }
            .WithTextKey("HELP/GIVE").Pin(Anchor.BottomRight, 240, 62, -Gap, -Gap);

        (Icon, Label) AddAmount(string name, IconArt icon) =>
            (new Icon(name + " icon", rewardPanel, icon).Sized(34, 34), new Label(name, rewardPanel, Theme.HighlightedText) { Align = Align.Left }.Sized(54, 30));
    }

    /// <param name="patient">The patient to show. If null, the popup prefers a patient whom the player can help.</param>
    public void Open(HospitalCharacterInfo? patient)
    {
        var patients = GetModels();
        if (patients.Count == 0) return;
        SoundsController.Instance.PlayPatientCardOpen();
        SetCurrent(patient is not null && patients.Contains(patient) ? patient : patients.FirstOrDefault(Provider.CheckPatientCouldBeDonated) ?? patients[0]);
        Show();
    }

    protected override void UpdateMasterCard()
    {
        if (currentModel is not { } patient) return;
        Title = patient.FullName;
        patientPicture.Patient = patient;
        foreach (var panel in donatePanels) panel.Destroy();
        donatePanels.Clear();
        var needs = Provider.GetRequestedMedicineInfosForPatient(patient);
        var availableHeight = BedHeight - SpeechHeight - FooterHeight - 2 * RowGap;
        var count = Math.Clamp(needs.Count, 1, MaxCells);
        var height = Math.Clamp((availableHeight + RowGap) / count - RowGap, 48, 116);
        var top = (availableHeight - count * (height + RowGap) + RowGap) / 2;
        foreach (var need in needs.Take(MaxCells))
            donatePanels.Add(new DonatePanelView(medicineList, need, height, OnChoiceChanged)
                .FillWidthAtTop(height, top + donatePanels.Count * (height + RowGap)));
        ShowSpeech(Provider.CheckIsPatientFullfiled(patient) ? "THANKS_WARD" : "PLEA_WARD", Provider.CheckIsPatientFullfiled(patient) ? ThanksTextCount : RequestTextCount);
        OnChoiceChanged();
    }

    /// <summary>Shows one of the texts in the given group. The same patient always says the same one.</summary>
    void ShowSpeech(string textGroup, int textCount) => speechText.Text = Texts.Get($"HELP/{textGroup}_{currentModel!.ID % textCount}");

    void OnChoiceChanged()
    {
        var hasChosenAny = donatePanels.Exists(static cell => cell.Choice.donateToSendAmount > 0);
        if (donateCuresButton.IsDisabled && hasChosenAny)
            donateCuresButton.Animate(Durations.Appear, t => donateCuresButton.Zoom = 1 + 0.08f * MathF.Sin(t * MathF.PI),
                channel: nameof(donateCuresButton.Zoom));
        donateCuresButton.IsDisabled = !hasChosenAny;
        donateCuresButton.Active = rewardPanel.Active = donatePanels.Exists(static cell => !cell.Need.IsComplete);
        var experience = donatePanels.Sum(static cell => TreatmentRoomHelpProviderController.GetExperience(cell.Need.med, cell.Choice.donateToSendAmount));
        var maxEnergy = TreatmentRoomHelpProviderController.GetMaxEnergy(donatePanels.Sum(static cell => cell.Choice.donateToSendAmount));
        experienceText.Text = Texts.FormatNumber(experience);
        energyText.Text = Texts.FormatNumber(maxEnergy);
        energyText.Active = energyIcon.Active = TreatmentRoomHelpProviderController.GetMaxEnergy(amount: 1) > 0;
    }

    void GiveChosenMedicines()
    {
        foreach (var cell in donatePanels) cell.Choice.ScreenPosition = cell.MedicinePosition;
        if (currentModel is not { } patient || !Provider.SendHelp(patient, donatePanels.Select(static cell => cell.Choice))) return;
        SoundsController.Instance.PlayFriendsGift();
        BaseGameState.Display.ShowMessage(Toast.GiftIsOnItsWay);
        foreach (var cell in donatePanels) cell.Refresh();
        ShowSpeech("THANKS_WARD", ThanksTextCount);
        OnChoiceChanged();
        RefreshCollection();
    }

    protected override Action GetDetailCard(HospitalCharacterInfo patient, Element tile)
    {
        new Picture("Face", tile, patient.Portrait) { Radius = 12 }.Fill(7);
        var stateIcon = new Icon("State", tile) { HasWhiteRim = true }.Centre(Anchor.TopRight, 30, 30, -13, 13);
        Refresh();
        return Refresh;

        void Refresh()
        {
            var isHelped = Provider.CheckIsPatientFullfiled(patient);
            stateIcon.Art = isHelped ? Symbols.Check : Icons.Gift;
            stateIcon.Recolour = isHelped ? Theme.Green.Face : null;
            stateIcon.Active = isHelped || Provider.CheckPatientCouldBeDonated(patient);
        }
    }
}

/// <summary>A row for a medicine that the patient needs. The player can choose how much of it to give.</summary>
sealed class DonatePanelView : Panel
{
    const float ButtonSize = 46;

    readonly Label donatedAmountText, storageAmountText, toDonateAmountText;
    readonly Button increaseButton, decreaseButton;
    readonly Element amountCounterPanel, completedBadge;
    readonly Icon medicineIcon;
    readonly Action onChanged;

    public DonatePanelView(Element parent, RequestedMedicineInfo need, float height, Action onChanged) : base(need.med.ToString(), parent, Theme.BlueTile)
    {
        Choice = new MedicineChoice(need);
        this.onChanged = onChanged;
        var size = MathF.Min(64, height - 10);
        medicineIcon = new Icon("Medicine", this, MedicineIcons.Of(need.med))
        {
            PointerDown = _ => TextTooltip.Open(need.med, cures: false, producedIn: true, showProductionTime: need.med.type != MedicineType.BasePlant),
        }.Pin(Anchor.Left, size, size, 12);
        new Label("Name", this, Theme.Bold(17)) { Text = Texts.Get(need.med.Entry.Name), Align = Align.Left, Wraps = true }.Pin(Anchor.Left, 148, height - 6, 80);
        donatedAmountText = new Label("Given", this, Theme.Bold(22)).Pin(Anchor.Left, 62, 32, 230);
        amountCounterPanel = new Element("Choice", this).Pin(Anchor.Right, 250, height, -8);
        new Icon("Stock icon", amountCounterPanel, Icons.Flask).Pin(Anchor.Left, 26, 26, 26);
        storageAmountText = new Label("Stock", amountCounterPanel, Theme.Bold(18, Theme.SoftTextColour)) { Align = Align.Left }.Pin(Anchor.Left, 40, 30, 54);
        decreaseButton = new Button("Less", amountCounterPanel, Theme.Orange) { IsRound = true, Icon = Symbols.Minus, Clicked = () => RefreshIfChanged(Choice.DecreaseDonation()) }
            .Pin(Anchor.Right, ButtonSize, ButtonSize, -ButtonSize - 56);
        toDonateAmountText = new Label("Chosen", amountCounterPanel, Theme.Bold(26)).Pin(Anchor.Right, 52, 36, -ButtonSize - 2);
        increaseButton = new Button("More", amountCounterPanel, Theme.Green)
        { IsRound = true, Icon = Symbols.Plus, Clicked = () => RefreshIfChanged(Choice.IncreaseDonation(StoredAmount)) }.Pin(Anchor.Right, ButtonSize,
            ButtonSize);
        completedBadge = new Element("Complete", this).Pin(Anchor.Right, 220, height, -10);
        new Icon("Check", completedBadge, Symbols.Check) { Recolour = Theme.GoodTextColour }.Pin(Anchor.Right, 36, 36);
        new Label("Text", completedBadge, Theme.Bold(18, Theme.GoodTextColour)) { Align = Align.Right }.WithTextKey("HELP/GIVEN").Fill(0, 0, 44, 0);
        Refresh();
    }

    public MedicineChoice Choice { get; }

    public RequestedMedicineInfo Need => Choice.Need;

    public Vector2 MedicinePosition => medicineIcon.Area.Centre;

    int StoredAmount => GameState.Get().GetCureCount(Need.med);

    void RefreshIfChanged(bool hasChanged)
    {
        if (!hasChanged) return;
        Refresh();
        onChanged();
    }

    public void Refresh()
    {
        Style = Need.IsComplete ? Theme.Tile : Theme.BlueTile;
        donatedAmountText.Text = $"{Need.donatedAmount}/{Need.requestedAmount}";
        donatedAmountText.Style = Theme.Bold(22, Need.IsComplete ? Theme.GoodTextColour : Theme.BadTextColour);
        amountCounterPanel.Active = !Need.IsComplete;
        completedBadge.Active = Need.IsComplete;
        toDonateAmountText.Text = Texts.FormatNumber(Choice.donateToSendAmount);
        storageAmountText.Text = Texts.FormatNumber(StoredAmount - Choice.donateToSendAmount);
        increaseButton.IsDisabled = Choice.donateToSendAmount >= Math.Min(StoredAmount, Need.GetMaxValToDonate());
        decreaseButton.IsDisabled = Choice.donateToSendAmount < 1;
    }
}
