using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

// The layout of the card: the patient on the left, their illnesses on the right, and the reward at the bottom.
public sealed partial class PatientCardController
{
    const float Width = 900, Height = 536, Gap = 14, ChartWidth = 286, ChartHeight = 434, Right = ChartWidth + 2 * Gap, Who = 48, Foot = 64;
    const float RowGap = 8, LowestRow = 52, HighestRow = 240, Tastes = 66, OthersGap = 6;
    const int FewTreatments = 2, Biographies = 24, WaysToCome = 30;

    readonly List<TreatmentPanel> treatments = [];

    Element patientPage = null!, waitingPage = null!, list = null!;
    Silhouette silhouette = null!;
    VitaminModule vitamins = null!;
    MicroscopeSection microscope = null!;
    Taste loves = null!, hates = null!;
    Label age = null!, biography = null!, infoText = null!, patience = null!, coins = null!,
        experience = null!, waitingTitle = null!, spawnTimer = null!, waitingText = null!;
    Panel infoHover = null!, stay = null!;
    FreeBed freeBed = null!;
    Button close = null!, cure = null!, discharge = null!, speed = null!;

    // Callbacks that update what other features have added to the card.
    readonly List<Action<HospitalCharacterInfo>> fillOthers = [];
    Element others = null!;

    protected override void Build()
    {
        MakeCards(Width, Height, new(OtherPatient.Width, OtherPatient.Height), static bed => bed.room);
        close = (Button)Frame.Find("Close")!;
        BuildPatient(patientPage = new Element("Patient", page).Fill());
        BuildWaiting(waitingPage = new Element("Waiting", page).Fill());
    }

    void BuildPatient(Element parent)
    {
        silhouette = new Silhouette("Silhouette", parent).Pin(At.TopLeft, ChartWidth, ChartHeight, Gap, Gap);
        vitamins = new VitaminModule(silhouette);
        microscope = new MicroscopeSection(silhouette);
        var who = new Element("Who", parent).Pin(At.TopLeft, Width - 24 - Right - Gap, Who, Right, Gap - 4);
        age = new Label("Age", who, Theme.Heading) { Align = Align.Left }.Pin(At.Left, 118, 24);
        (loves, hates) = (new Taste("Loves", who, WardIcons.Heart), new Taste("Hates", who, WardIcons.BrokenHeart));
        new Button("Info", who, Theme.Blue) { IsRound = true, Icon = Signs.Info, Clicked = ToggleInfo }.Pin(At.Right, 40, 40);
        others = new Element("Others", who) { Layout = Layout.Row(OthersGap, along: Align.Right) }.Pin(At.Right, 0, 40, -46);
        list = new Element("Treatments", parent).Fill(Right, Gap + Who, Gap, Gap + Foot + 8);

        var foot = new Element("Foot", parent).Fill(Right, Gap + ChartHeight - Foot, Gap, Gap);
        foot.Pin(At.BottomLeft, Width - 24 - Right - Gap, Foot, Right, -Gap);
        var reward = new Panel("Reward", foot, Theme.GiftTile) { Layout = Layout.Row(6, new Insets(12, 0, 12, 0), along: Align.Centre) }.Pin(At.Left, 208, 58);
        coins = Amount("Coins", Icons.Coin);
        experience = Amount("Experience", Icons.Star);
        discharge = new Button("Discharge", foot, Theme.White) { TextSize = 16, Clicked = Discharge }.Says("CARD_DISCHARGE").Pin(At.Left, 132, 50, 218, 2);
        // VIPs can't be sent home. Instead of the button, their cards have this panel, which shows when they will leave.
        stay = new Panel("Stay", foot, Theme.Tile) { PointerDown = static _ => TextTooltip.Open(Texts.Get("CARD_STAY"), Texts.Get("CARD_STAY_TEXT")) }
            .Pin(At.Left, 132, 58, 218);
        new Icon("Clock", stay, Icons.Clock).Pin(At.Left, 28, 28, 8);
        patience = new Label("Time left", stay, Theme.Bold(17)).Fill(38, 0, 6, 0);
        cure = new Button("Cure", foot, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = CurePatient, ComesFirst = true }
            .Says("CARD_CURE").Pin(At.Right, 188, 62);
        infoHover = new Panel("Info hover", parent, Theme.Bubble) { Active = false, Fits = Fit.Height, Layout = Layout.Column(8, 16) }
            .Pin(At.TopRight, 360, 0, -Gap, Gap + Who);
        biography = new Label("Biography", infoHover, Theme.Heading) { Wraps = true, Align = Align.Left }.Stretched();
        infoText = new Label("Text", infoHover, Theme.Small) { Wraps = true, Align = Align.Left }.Stretched();

        Label Amount(string name, IconArt icon)
        {
            new Icon(name + " icon", reward, icon).Sized(34, 34);
            return new Label(name, reward, Theme.GiftText) { Align = Align.Left }.Sized(54, 30);
        }
    }

    void BuildWaiting(Element parent)
    {
        const float Wide = Width - 24 - 2 * Gap, High = Wide / 3;
        freeBed = new FreeBed(parent, Wide).Pin(At.Top, Wide, High, y: Gap);
        var words = new Element("Words", parent).Fill(Gap, Gap + High, Gap, Gap);
        waitingTitle = new Label("Title", words, Theme.Name).Strip(0, 34, 8, 10);
        spawnTimer = new Label("Time", words, Theme.Bold(42)).Pin(At.Top, 250, 62, -130, 40);
        waitingText = new Label("Text", words, Theme.Sentence) { Wraps = true }.Strip(0, 40, 108, 10);
        speed = new Button("Speed up", words) { TextSize = Theme.MainButtonText, Clicked = () => bed.SpeedUp.Take(this) }.Takes(ResourceType.Diamonds)
            .Pin(At.Top, 230, 62, 130, 42);
    }

    // An occupied bed -----------------------------------------------------------------------------------------------------

    void ShowPatient(HospitalCharacterInfo who, bool isNew)
    {
        (patientPage.Active, waitingPage.Active) = (true, false);
        Title = who.FullName;
        if (isNew) infoHover.Active = false;
        (biography.Text, infoText.Text) = (BiographyOf(who),
            string.Join('\n', $"{BaseCharacterInfo.GetSexString(who.Sex)} · {Texts.Get("PATIENT_BLOOD", BaseCharacterInfo.GetBloodTypeString(who.BloodType))}",
            Texts.Get("LIKES_DISLIKES", who.GetLikesString(), who.GetDislikesString())));
        var reward = bed.Reward;
        (coins.Text, experience.Text) = (Texts.Number(reward.Coins), Texts.Number(reward.Experience));
        coins.Marked(StandardEventKeys.coinsForTreatmentRooms_FACTOR, Theme.GiftText);
        experience.Marked(StandardEventKeys.expForTreatmentRooms_FACTOR, Theme.GiftText);
        stay.Active = who.IsVIP;
        foreach (var make in AllFeatures.Of<Ward>().Bedside.OnCard.Skip(fillOthers.Count)) fillOthers.Add(make(others));
        foreach (var fill in fillOthers) fill(who);
        others.Size =
            others.Size with { X = others.Children.OfType<Element>().Where(static other => other.Active).Sum(static other => other.Size.X + OthersGap) };
        ShowPatience(who);
        ShowTreatments(who);
        microscope.Pin(At.TopRight, ChartWidth - (vitamins.Active ? 74 : 16), Silhouette.GermsHeight - 6, -8, 8);
        microscope.SetupBacteriaInfo(who, CountAsked);
        var canCure = bed.CanCure;
        // If medicines are missing, the same button sells them.
        cure.Takes(canCure ? null : ResourceType.Diamonds);
        if (canCure) cure.Says("CARD_CURE"); else cure.Says("CARD_CURE_FOR", MissingFor(who, static () => true).Price);
        if (canCure && isNew)
            cure.Animate(0.9f, t => cure.Zoom = 1 + 0.07f * MathF.Abs(MathF.Sin(t * MathF.Tau)), delay: Pace.PopupIn, channel: nameof(cure.Zoom));
    }

    void ShowPatience(HospitalCharacterInfo who)
    {
        const int running = 1800;
        if (!who.IsVIP) return;
        var left = (int)who.VIPTime;
        (patience.Text, patience.Style) = (UIController.GetFormattedShortTime(left).Trim(), Theme.Bold(17, left < running ? Theme.TextBad : Theme.Text));
    }

    /// <summary>Returns the biography, which is always the same for the same person. VIPs have texts of their own.</summary>
    static string BiographyOf(HospitalCharacterInfo who) =>
        Texts.Get(who.IsVIP ? $"VIP_BIOS/VIP_{who.VIPDescription}" : $"PATIENT_BIO/BIO_{(who.Age * 7 + who.Likes * 5 + who.Dislikes) % Biographies}");

    void ShowTreatments(HospitalCharacterInfo who)
    {
        foreach (var old in treatments) old.Destroy();
        treatments.Clear();
        silhouette.SetHealthy(who);
        vitamins.SetInfos(who, Explain);
        // Illnesses that need or needed an examination come last.
        var needs = who.requiredMedicines.OrderBy(static need => need.Key.IsDiagnosisMedicine()).ToArray();
        var isRoomy = needs.Length <= FewTreatments;
        PlaceTastes(who, isRoomy);
        var room = ChartHeight - Who - Foot - RowGap - (isRoomy ? Tastes + RowGap : 0);
        var height = Math.Clamp((room - (needs.Length - 1) * RowGap) / Math.Max(needs.Length, 1), LowestRow, HighestRow);
        foreach (var (medicine, amount) in needs)
        {
            var row = new TreatmentPanel(list, height).Strip(0, height, treatments.Count * (height + RowGap));
            treatments.Add(row);
            var illness = medicine.Disease?.DiseaseType ?? DiseaseType.None;
            if (medicine.IsDiagnosisMedicine() && (who.RequiresDiagnosis || who.IsBeingDiagnosed))
            {
                Action<Vector2> unknown = _ => TextTooltip.Open(Texts.Get(TreatmentPanel.NameOf(illness)), Texts.Get("TOOLTIP_REQUIRES_DIAGNOSIS"));
                row.Initialize(illness, unknown, bed, SendToDiagnosis);
                silhouette.Hurts(illness, null, isReady: false, unknown);
                continue;
            }
            var help = HospitalCharacterInfo.GetHelpedCureAmount(who.HelpedMedicines, medicine.reference);
            Action<Vector2> explain = _ => Explain(medicine);
            row.Initialize(medicine, amount, help, explain, missing => LeadToMaker(medicine.reference, missing));
            silhouette.Hurts(illness, medicine.Disease?.DiseasePic, Game.Instance.gameState().GetCureCount(medicine.reference) + help >= amount, explain);
        }
        silhouette.ShowMarks();
    }

    /// <summary>
    /// Shows what the patient loves and hates. If there are few illnesses, there is room for this below them. Otherwise, it is shown in two lines
    /// beside the patient's age.
    /// </summary>
    void PlaceTastes(HospitalCharacterInfo who, bool isRoomy)
    {
        loves.Show(who.GetLikesString(), isRoomy);
        hates.Show(who.GetDislikesString(), isRoomy);
        age.Text = isRoomy
            ? $"{Texts.Get("CARD_AGE", who.Age)}  ·  {BaseCharacterInfo.GetSexString(who.Sex)}  ·  {BaseCharacterInfo.GetBloodTypeString(who.BloodType)}"
            : Texts.Get("CARD_AGE", who.Age);
        var buttons = 50 + others.Size.X;
        age.Size = age.Size with { X = isRoomy ? Width - 24 - Right - Gap - buttons : 118 };
        if (isRoomy)
        {
            const float Wide = (Width - 24 - Right - Gap - RowGap) / 2, Low = ChartHeight - Foot - RowGap - Tastes + 4;
            loves.Pin(At.TopLeft, Wide, Tastes, 0, Low);
            hates.Pin(At.TopLeft, Wide, Tastes, Wide + RowGap, Low);
            return;
        }
        loves.Fill(122, 0, buttons, Who / 2);
        hates.Fill(122, Who / 2, buttons, 0);
    }

    // An empty bed --------------------------------------------------------------------------------------------------------

    void ShowWaiting()
    {
        (patientPage.Active, waitingPage.Active) = (false, true);
        var isComing = !IsCounting;
        Title = Texts.Get("CARD_FREE_BED");
        speed.Text = Texts.Get("CARD_SPEED_UP", bed.NextPrice);
        waitingTitle.Text = Texts.Get(isComing ? "CARD_COMING" : "CARD_NEXT_IN");
        waitingText.Text = bed.House is { } house ? house.WaitingText
            : isComing ? Texts.Get($"ON_THE_WAY/ON_THE_WAY_{Engine.Current.LooksChance.Below(WaysToCome)}") : Texts.Get("CARD_AIRING");
        (waitingTitle.Offset, waitingText.Offset) = (new(0, isComing ? 26 : 8), new(0, isComing ? 64 : 108));
        (spawnTimer.Active, speed.Active) = (!isComing, !isComing);
        freeBed.Show(bed, isComing);
        ShowTime();
    }

    bool IsCounting => bed._BedStatus == HospitalBed.BedStatus.WaitForPatientSpawn && bed.TimeToNextSpawn >= 1;

    void ShowTime()
    {
        if (bed.Info is { } who)
        {
            ShowPatience(who);
            microscope.UpdateBacteriaCounter();
            return;
        }
        if (spawnTimer.Active != IsCounting) ShowWaiting();
        else if (IsCounting) spawnTimer.Text = UIController.GetFormattedShortTime((int)bed.TimeToNextSpawn);
    }
}
