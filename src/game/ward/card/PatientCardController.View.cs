using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

// The layout of the card: the patient on the left, their illnesses on the right, and the reward at the bottom.
public sealed partial class PatientCardController
{
    const float Width = 900, Height = 536, Gap = 14, SilhouetteWidth = 286, SilhouetteHeight = 434, ContentLeft = SilhouetteWidth + 2 * Gap, HeaderHeight = 48,
        FooterHeight = 64;
    const float RowGap = 8, MinRowHeight = 52, MaxRowHeight = 240, TastesHeight = 66, AddedElementsGap = 6;
    const int MaxTreatmentsAboveTastes = 2, BiographyCount = 24, ArrivalTextCount = 30;

    readonly List<TreatmentPanel> treatments = [];

    Element patientPage = null!, waitingPage = null!, treatmentList = null!;
    Silhouette silhouette = null!;
    VitaminModule vitamins = null!;
    MicroscopeSection microscope = null!;
    TastePanel loves = null!, hates = null!;
    Label age = null!, biography = null!, infoText = null!, timeLeft = null!, coins = null!,
        experience = null!, waitingTitle = null!, spawnTimer = null!, waitingText = null!;
    Panel infoHover = null!, timeLeftPanel = null!;
    EmptyBedPicture emptyBedPicture = null!;
    Button closeButton = null!, cureButton = null!, dischargeButton = null!, speedUpButton = null!;

    // Callbacks that update what other features have added to the card.
    readonly List<Action<HospitalCharacterInfo>> addedElementUpdates = [];
    Element addedElements = null!;

    protected override void Build()
    {
        MakeCards(Width, Height, new(OtherPatient.Width, OtherPatient.Height), getGroup: static bed => bed.room);
        closeButton = (Button)Frame.Find("Close")!;
        BuildPatientPage(patientPage = new Element("Patient", page).Fill());
        BuildWaitingPage(waitingPage = new Element("Waiting", page).Fill());
    }

    void BuildPatientPage(Element parent)
    {
        silhouette = new Silhouette("Silhouette", parent).Pin(Anchor.TopLeft, SilhouetteWidth, SilhouetteHeight, Gap, Gap);
        vitamins = new VitaminModule(silhouette);
        microscope = new MicroscopeSection(silhouette);
        var header = new Element("Who", parent).Pin(Anchor.TopLeft, Width - 24 - ContentLeft - Gap, HeaderHeight, ContentLeft, Gap - 4);
        age = new Label("Age", header, Theme.Heading) { Align = Align.Left }.Pin(Anchor.Left, 118, 24);
        loves = new TastePanel("Loves", header, WardIcons.Heart);
        hates = new TastePanel("Hates", header, WardIcons.BrokenHeart);
        new Button("Info", header, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = TogglePatientInfo }.Pin(Anchor.Right, 40, 40);
        addedElements = new Element("Others", header) { Layout = Layout.Row(AddedElementsGap, along: Align.Right) }.Pin(Anchor.Right, 0, 40, -46);
        treatmentList = new Element("Treatments", parent).Fill(ContentLeft, Gap + HeaderHeight, Gap, Gap + FooterHeight + 8);

        var footer = new Element("Foot", parent).Fill(ContentLeft, Gap + SilhouetteHeight - FooterHeight, Gap, Gap);
        footer.Pin(Anchor.BottomLeft, Width - 24 - ContentLeft - Gap, FooterHeight, ContentLeft, -Gap);
        var reward = new Panel("Reward", footer, Theme.HighlightedTile) { Layout = Layout.Row(6, padding: new Insets(12, 0, 12, 0), along: Align.Centre) }.Pin(Anchor.Left, 208, 58);
        coins = AddAmount("Coins", Icons.Coin);
        experience = AddAmount("Experience", Icons.Star);
        dischargeButton = new Button("Discharge", footer, Theme.White) { TextSize = 16, Clicked = Discharge }.WithTextKey("CARD_DISCHARGE").Pin(Anchor.Left, 132, 50, 218, 2);
        // VIPs can't be sent home. Instead of the button, their cards have this panel, which shows when they will leave.
        timeLeftPanel = new Panel("Stay", footer, Theme.Tile) { PointerDown = static _ => TextTooltip.Open(Texts.Get("CARD_STAY"), Texts.Get("CARD_STAY_TEXT")) }
            .Pin(Anchor.Left, 132, 58, 218);
        new Icon("Clock", timeLeftPanel, Icons.Clock).Pin(Anchor.Left, 28, 28, 8);
        timeLeft = new Label("Time left", timeLeftPanel, Theme.Bold(17)).Fill(38, 0, 6, 0);
        cureButton = new Button("Cure", footer, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = CurePatient, IsDefaultFocus = true }
            .WithTextKey("CARD_CURE").Pin(Anchor.Right, 188, 62);
        infoHover = new Panel("Info hover", parent, Theme.Bubble) { Active = false, AutoSize = AutoSize.Height, Layout = Layout.Column(8, padding: 16) }
            .Pin(Anchor.TopRight, 360, 0, -Gap, Gap + HeaderHeight);
        biography = new Label("Biography", infoHover, Theme.Heading) { Wraps = true, Align = Align.Left }.FillColumnWidth();
        infoText = new Label("Text", infoHover, Theme.SmallText) { Wraps = true, Align = Align.Left }.FillColumnWidth();

        Label AddAmount(string name, IconArt icon)
        {
            new Icon(name + " icon", reward, icon).Sized(34, 34);
            return new Label(name, reward, Theme.HighlightedText) { Align = Align.Left }.Sized(54, 30);
        }
    }

    void BuildWaitingPage(Element parent)
    {
        const float PictureWidth = Width - 24 - 2 * Gap, PictureHeight = PictureWidth / 3;
        emptyBedPicture = new EmptyBedPicture(parent, PictureWidth).Pin(Anchor.Top, PictureWidth, PictureHeight, y: Gap);
        var textArea = new Element("Words", parent).Fill(Gap, Gap + PictureHeight, Gap, Gap);
        waitingTitle = new Label("Title", textArea, Theme.NameText).FillWidthAtTop(34, 8, 10);
        spawnTimer = new Label("Time", textArea, Theme.Bold(42)).Pin(Anchor.Top, 250, 62, -130, 40);
        waitingText = new Label("Text", textArea, Theme.BodyText) { Wraps = true }.FillWidthAtTop(40, 108, 10);
        speedUpButton = new Button("Speed up", textArea) { TextSize = Theme.MainButtonTextSize, Clicked = () => bed.SpeedUpOffer.Buy(this) }.SetCurrency(ResourceType.Diamonds)
            .Pin(Anchor.Top, 230, 62, 130, 42);
    }

    // An occupied bed -----------------------------------------------------------------------------------------------------

    void ShowPatient(HospitalCharacterInfo patient, bool isNew)
    {
        patientPage.Active = true;
        waitingPage.Active = false;
        Title = patient.FullName;
        if (isNew) infoHover.Active = false;
        biography.Text = GetBiography(patient);
        var bloodType = Texts.Get("PATIENT_BLOOD", BaseCharacterInfo.GetBloodTypeString(patient.BloodType));
        var tastes = Texts.Get("LIKES_DISLIKES", patient.GetLikesString(), patient.GetDislikesString());
        infoText.Text = $"{BaseCharacterInfo.GetSexString(patient.Sex)} · {bloodType}\n{tastes}";
        var reward = bed.Reward;
        coins.Text = Texts.FormatNumber(reward.Coins);
        experience.Text = Texts.FormatNumber(reward.Experience);
        coins.HighlightIfBoosted(StandardEventKeys.coinsForTreatmentRooms_FACTOR, Theme.HighlightedText);
        experience.HighlightIfBoosted(StandardEventKeys.expForTreatmentRooms_FACTOR, Theme.HighlightedText);
        timeLeftPanel.Active = patient.IsVIP;
        foreach (var createElement in AllFeatures.Get<Ward>()
            .PatientHooks.CardExtensions.Skip(addedElementUpdates.Count)) addedElementUpdates.Add(createElement(addedElements));
        foreach (var updateElement in addedElementUpdates) updateElement(patient);
        var addedWidth = addedElements.Children.OfType<Element>().Where(static element => element.Active)
            .Sum(static element => element.Size.X + AddedElementsGap);
        addedElements.Size = addedElements.Size with { X = addedWidth };
        UpdateTimeLeft(patient);
        ShowTreatments(patient);
        microscope.Pin(Anchor.TopRight, SilhouetteWidth - (vitamins.Active ? 74 : 16), Silhouette.MicroscopeHeight - 6, -8, 8);
        microscope.SetupBacteriaInfo(patient, CountIllnessForDailyTask);
        var canCure = bed.CanCure;
        // If anything is missing for the cure, the same button sells it.
        cureButton.SetCurrency(canCure ? null : ResourceType.Diamonds);
        if (canCure) cureButton.WithTextKey("CARD_CURE"); else cureButton.WithTextKey("CARD_CURE_FOR", GetMissingResources(patient, static () => true).Price);
        if (canCure && isNew)
            cureButton.Animate(0.9f, t => cureButton.Zoom = 1 + 0.07f * MathF.Abs(MathF.Sin(t * MathF.Tau)), delay: Durations.PopupIn,
                channel: nameof(cureButton.Zoom));
    }

    void UpdateTimeLeft(HospitalCharacterInfo patient)
    {
        const int warningSeconds = 1800;
        if (!patient.IsVIP) return;
        var secondsLeft = (int)patient.VIPTime;
        timeLeft.Text = UIController.GetFormattedShortTime(secondsLeft).Trim();
        timeLeft.Style = Theme.Bold(17, secondsLeft < warningSeconds ? Theme.BadTextColour : Theme.TextColour);
    }

    /// <summary>Returns the biography, which is always the same for the same person. VIPs have texts of their own.</summary>
    static string GetBiography(HospitalCharacterInfo patient) =>
        Texts.Get(patient.IsVIP ? $"VIP_BIOS/VIP_{patient.VIPDescription}" : $"PATIENT_BIO/BIO_{(patient.Age * 7 + patient.Likes * 5 + patient.Dislikes) % BiographyCount}");

    void ShowTreatments(HospitalCharacterInfo patient)
    {
        foreach (var old in treatments) old.Destroy();
        treatments.Clear();
        silhouette.SetHealthy(patient);
        vitamins.SetInfos(patient, ShowIllnessTooltip);
        // Illnesses that need or needed an examination come last.
        var needs = patient.requiredMedicines.OrderBy(static need => need.Key.IsDiagnosisMedicine()).ToArray();
        var hasRoomForTastes = needs.Length <= MaxTreatmentsAboveTastes;
        ShowTastes(patient, hasRoomForTastes);
        var availableHeight = SilhouetteHeight - HeaderHeight - FooterHeight - RowGap - (hasRoomForTastes ? TastesHeight + RowGap : 0);
        var height = Math.Clamp((availableHeight - (needs.Length - 1) * RowGap) / Math.Max(needs.Length, 1), MinRowHeight, MaxRowHeight);
        foreach (var (medicine, amount) in needs)
        {
            var row = new TreatmentPanel(treatmentList, height).FillWidthAtTop(height, treatments.Count * (height + RowGap));
            treatments.Add(row);
            var illness = medicine.Disease?.DiseaseType ?? DiseaseType.None;
            if (medicine.IsDiagnosisMedicine() && (patient.RequiresDiagnosis || patient.IsBeingDiagnosed))
            {
                Action<Vector2> showUndiagnosedTooltip = _ => TextTooltip.Open(Texts.Get(TreatmentPanel.GetUndiagnosedNameKey(illness)), Texts.Get("TOOLTIP_REQUIRES_DIAGNOSIS"));
                row.Initialize(illness, showUndiagnosedTooltip, bed, SendToDiagnosis);
                silhouette.AddIllness(illness, picture: null, isReady: false, showUndiagnosedTooltip);
                continue;
            }
            var help = HospitalCharacterInfo.GetHelpedCureAmount(patient.HelpedMedicines, medicine.reference);
            Action<Vector2> showTooltip = _ => ShowIllnessTooltip(medicine);
            row.Initialize(medicine, amount, help, showTooltip, missing => ShowMaker(medicine.reference, missing));
            silhouette.AddIllness(illness, medicine.Disease?.DiseasePic, Game.Instance.gameState().GetCureCount(medicine.reference) + help >= amount,
                showTooltip);
        }
        silhouette.ShowIllnessMarks();
    }

    /// <summary>
    /// Shows what the patient loves and hates. If there are few illnesses, there is room for this below them. Otherwise, it is shown in two lines
    /// beside the patient's age.
    /// </summary>
    void ShowTastes(HospitalCharacterInfo patient, bool hasRoomForTastes)
    {
        loves.Show(patient.GetLikesString(), hasRoomForTastes);
        hates.Show(patient.GetDislikesString(), hasRoomForTastes);
        age.Text = hasRoomForTastes
            ? $"{Texts.Get("CARD_AGE", patient.Age)}  ·  {BaseCharacterInfo.GetSexString(patient.Sex)}  ·  {BaseCharacterInfo.GetBloodTypeString(patient.BloodType)}"
            : Texts.Get("CARD_AGE", patient.Age);
        var buttonsWidth = 50 + addedElements.Size.X;
        age.Size = age.Size with { X = hasRoomForTastes ? Width - 24 - ContentLeft - Gap - buttonsWidth : 118 };
        if (hasRoomForTastes)
        {
            const float TasteWidth = (Width - 24 - ContentLeft - Gap - RowGap) / 2, TasteTop = SilhouetteHeight - FooterHeight - RowGap - TastesHeight + 4;
            loves.Pin(Anchor.TopLeft, TasteWidth, TastesHeight, 0, TasteTop);
            hates.Pin(Anchor.TopLeft, TasteWidth, TastesHeight, TasteWidth + RowGap, TasteTop);
            return;
        }
        loves.Fill(122, 0, buttonsWidth, HeaderHeight / 2);
        hates.Fill(122, HeaderHeight / 2, buttonsWidth, 0);
    }

    // An empty bed --------------------------------------------------------------------------------------------------------

    void ShowEmptyBed()
    {
        patientPage.Active = false;
        waitingPage.Active = true;
        var isComing = !IsCountingDown;
        Title = Texts.Get("CARD_FREE_BED");
        speedUpButton.Text = Texts.Get("CARD_SPEED_UP", bed.SpeedUpPrice);
        waitingTitle.Text = Texts.Get(isComing ? "CARD_COMING" : "CARD_NEXT_IN");
        waitingText.Text = bed.VipSystem is { } vipSystem ? vipSystem.WaitingText
            : isComing ? Texts.Get($"ON_THE_WAY/ON_THE_WAY_{Engine.Current.VisualRandom.Below(ArrivalTextCount)}") : Texts.Get("CARD_AIRING");
        waitingTitle.Offset = new(0, isComing ? 26 : 8);
        waitingText.Offset = new(0, isComing ? 64 : 108);
        spawnTimer.Active = !isComing;
        speedUpButton.Active = !isComing;
        emptyBedPicture.Show(bed, isComing);
        UpdateTimers();
    }

    bool IsCountingDown => bed._BedStatus == HospitalBed.BedStatus.WaitForPatientSpawn && bed.TimeToNextSpawn >= 1;

    void UpdateTimers()
    {
        if (bed.Info is { } patient)
        {
            UpdateTimeLeft(patient);
            microscope.UpdateBacteriaCounter();
            return;
        }
        if (spawnTimer.Active != IsCountingDown) ShowEmptyBed();
        else if (IsCountingDown) spawnTimer.Text = UIController.GetFormattedShortTime((int)bed.TimeToNextSpawn);
    }
}
