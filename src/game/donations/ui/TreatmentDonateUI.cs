using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>Lets the player give medicines to another player's patients.</summary>
public sealed class TreatmentDonateUI : MasterDetailElementUI<HospitalCharacterInfo>
{
    const float Width = 900, Height = 536, Gap = 14, BedWidth = 286, BedHeight = 434, Speech = 92, Foot = 64, RowGap = 8, Small = 84;
    const int Pleas = 6, Thanks = 3, MostCells = 5;

    // The tail of the speech bubble. It covers the bubble's border where the two meet.
    static readonly IconArt tail = new(IconArt.Path("M 100 8 L 6 58 L 100 92 Z", Fill.White, 0),
        IconArt.Path("M 88 14 L 6 58 L 88 86 L 88 78 L 26 57 L 88 24 Z", Fill.Of(0xB5D3F3, 0xB5D3F3), 0));

    static readonly PanelStyle wall = new(Fill.Of(0x4C8FD9, 0x24539C), 16) { Border = 3, BorderColour = Theme.Rim };

    readonly List<DonatePanelView> donatePanels = [];
    BedFigure figure = null!;
    Label speech = null!;
    Element cells = null!;
    Button donateCuresButton = null!;
    Panel thanks = null!;
    Label experience = null!, energy = null!;
    Icon energyIcon = null!;

    public override UIElementType uiElementType => UIElementType.treatmentHelpDonate;

    static TreatmentRoomHelpProviderController Provider => AllFeatures.Of<BedsideHelp>().Provider;

    protected override bool IsUpright => true;
    protected override IReadOnlyList<HospitalCharacterInfo> GetModels() => Provider.GetPatientsWithRequiredHelp();

    protected override void Build()
    {
        MakeCards(Width, Height, new(Small, Small - 8));
        var bed = new Panel("Bed", page, wall).Pin(At.TopLeft, BedWidth, BedHeight, Gap, Gap);
        figure = new BedFigure("Figure", bed).Fill(3);
        var bubble = new Panel("Bubble", page, Theme.Bubble with { ShadowBlur = 0, ShadowDrop = 0 }) { BlocksPointer = false }
            .Pin(At.TopLeft, Width - 24 - BedWidth - 3 * Gap, Speech, BedWidth + 2 * Gap, Gap);
        new Icon("Tail", bubble, tail).Pin(At.Left, 26, 26, -17, 6);
        speech = new Label("Speech", bubble, Theme.Spoken) { Wraps = true }.Fill(20, 6, 20, 8);
        cells = new Element("Medicines", page).Fill(BedWidth + 2 * Gap, Gap + Speech + RowGap, Gap, Gap + Foot + RowGap);
        thanks = new Panel("Thanks", page, Theme.GiftTile) { Layout = Layout.Row(6, new Insets(12, 0, 12, 0), along: Align.Centre) }
            .Pin(At.BottomLeft, 230, 58, BedWidth + 2 * Gap, -Gap);
        (_, experience) = Amount("Experience", Icons.Star);
        (energyIcon, energy) = Amount("Energy", Icons.Energy);
        donateCuresButton = new Button("Give", page, Theme.Green)
        { TextSize = Theme.MainButtonText, Clicked = Give, ClickedWhileOff = static () => BaseGameState.Display.Say(Toast.ChooseGiftFirst) }
            .Says("HELP/GIVE").Pin(At.BottomRight, 240, 62, -Gap, -Gap);

        (Icon, Label) Amount(string name, IconArt icon) =>
            (new Icon(name + " icon", thanks, icon).Sized(34, 34), new Label(name, thanks, Theme.GiftText) { Align = Align.Left }.Sized(54, 30));
    }

    /// <param name="who">The patient to show. If null, the first one who can be helped is shown.</param>
    public void Open(HospitalCharacterInfo? who)
    {
        var patients = GetModels();
        if (patients.Count == 0) return;
        SoundsController.Instance.PlayPatientCardOpen();
        SetCurrent(who is not null && patients.Contains(who) ? who : patients.FirstOrDefault(Provider.CheckPatientCouldBeDonated) ?? patients[0]);
        Show();
    }

    protected override void UpdateMasterCard()
    {
        if (currentModel is not { } who) return;
        (Title, figure.Who) = (who.FullName, who);
        foreach (var old in donatePanels) old.Destroy();
        donatePanels.Clear();
        var needs = Provider.GetRequestedMedicineInfosForPatient(who);
        // The height that is left for the list of medicines between the speech bubble and the buttons.
        var room = BedHeight - Speech - Foot - 2 * RowGap;
        var count = Math.Clamp(needs.Count, 1, MostCells);
        var height = Math.Clamp((room + RowGap) / count - RowGap, 48, 116);
        var top = (room - count * (height + RowGap) + RowGap) / 2;
        foreach (var need in needs.Take(MostCells))
            donatePanels.Add(new DonatePanelView(cells, need, height, ShowChoice).Strip(0, height, top + donatePanels.Count * (height + RowGap)));
        Speak(Provider.CheckIsPatientFullfiled(who) ? "THANKS_WARD" : "PLEA_WARD", Provider.CheckIsPatientFullfiled(who) ? Thanks : Pleas);
        ShowChoice();
    }

    /// <summary>Shows what the patient says. The text depends on the patient, so it stays the same when the card is opened again.</summary>
    void Speak(string key, int count) => speech.Text = Texts.Get($"HELP/{key}_{currentModel!.ID % count}");

    void ShowChoice()
    {
        var isAnything = donatePanels.Exists(static cell => cell.Choice.donateToSendAmount > 0);
        if (donateCuresButton.IsOff && isAnything)
            donateCuresButton.Animate(Pace.Appear, t => donateCuresButton.Zoom = 1 + 0.08f * MathF.Sin(t * MathF.PI), channel: nameof(donateCuresButton.Zoom));
        donateCuresButton.IsOff = !isAnything;
        donateCuresButton.Active = thanks.Active = donatePanels.Exists(static cell => !cell.Need.IsComplete);
        var (stars, most) = (donatePanels.Sum(static cell => TreatmentRoomHelpProviderController.ExperienceFor(cell.Need.med, cell.Choice.donateToSendAmount)),
            TreatmentRoomHelpProviderController.MostEnergyFor(donatePanels.Sum(static cell => cell.Choice.donateToSendAmount)));
        (experience.Text, energy.Text) = (Texts.Number(stars), Texts.Number(most));
        energy.Active = energyIcon.Active = TreatmentRoomHelpProviderController.MostEnergyFor(1) > 0;
    }

    void Give()
    {
        foreach (var cell in donatePanels) cell.Choice.Place = cell.MedicinePlace;
        if (currentModel is not { } who || !Provider.SendHelp(who, donatePanels.Select(static cell => cell.Choice))) return;
        SoundsController.Instance.PlayFriendsGift();
        BaseGameState.Display.Say(Toast.GiftIsOnItsWay);
        foreach (var cell in donatePanels) cell.Refresh();
        Speak("THANKS_WARD", Thanks);
        ShowChoice();
        RefreshCollection();
    }

    protected override Action GetDetailCard(HospitalCharacterInfo who, Element tile)
    {
        new Picture("Face", tile, who.Portrait) { Radius = 12 }.Fill(7);
        var sign = new Icon("State", tile) { Stands = true }.Centre(At.TopRight, 30, 30, -13, 13);
        Refresh();
        return Refresh;

        void Refresh()
        {
            var isHelped = Provider.CheckIsPatientFullfiled(who);
            (sign.Art, sign.Recolour) = (isHelped ? Signs.Check : Icons.Gift, isHelped ? Theme.Green.Face : null);
            sign.Active = isHelped || Provider.CheckPatientCouldBeDonated(who);
        }
    }
}

/// <summary>
/// A row for a medicine that the patient needs. It shows how much has been given, how much the player has, and how much the player is going to
/// give.
/// </summary>
sealed class DonatePanelView : Panel
{
    const float Round = 46;

    readonly Label donatedAmountText, storageAmountText, toDonateAmountText;
    readonly Button increase, decrease;
    readonly Element amountCounterPanel, completedBadge;
    readonly Icon medicine;
    readonly Action changed;

    public DonatePanelView(Element parent, RequestedMedicineInfo need, float height, Action changed) : base(need.med.ToString(), parent, Theme.BlueTile)
    {
        (Choice, this.changed) = (new MedicineChoice(need), changed);
        var size = MathF.Min(64, height - 10);
        medicine = new Icon("Medicine", this, MedicineIcons.Of(need.med))
        {
            PointerDown = _ => TextTooltip.Open(need.med, cures: false, producedIn: true, showProductionTime: need.med.type != MedicineType.BasePlant),
        }.Pin(At.Left, size, size, 12);
        new Label("Name", this, Theme.Bold(17)) { Text = Texts.Get(need.med.Entry.Name), Align = Align.Left, Wraps = true }.Pin(At.Left, 148, height - 6, 80);
        donatedAmountText = new Label("Given", this, Theme.Bold(22)).Pin(At.Left, 62, 32, 230);
        amountCounterPanel = new Element("Choice", this).Pin(At.Right, 250, height, -8);
        new Icon("Stock icon", amountCounterPanel, Icons.Flask).Pin(At.Left, 26, 26, 26);
        storageAmountText = new Label("Stock", amountCounterPanel, Theme.Bold(18, Theme.TextSoft)) { Align = Align.Left }.Pin(At.Left, 40, 30, 54);
        decrease = new Button("Less", amountCounterPanel, Theme.Orange) { IsRound = true, Icon = Signs.Minus, Clicked = () => Change(Choice.DecreaseDonation()) }
            .Pin(At.Right, Round, Round, -Round - 56);
        toDonateAmountText = new Label("Chosen", amountCounterPanel, Theme.Bold(26)).Pin(At.Right, 52, 36, -Round - 2);
        increase = new Button("More", amountCounterPanel, Theme.Green)
        { IsRound = true, Icon = Signs.Plus, Clicked = () => Change(Choice.IncreaseDonation(Stock)) }.Pin(At.Right, Round, Round);
        completedBadge = new Element("Complete", this).Pin(At.Right, 220, height, -10);
        new Icon("Check", completedBadge, Signs.Check) { Recolour = Theme.TextGood }.Pin(At.Right, 36, 36);
        new Label("Text", completedBadge, Theme.Bold(18, Theme.TextGood)) { Align = Align.Right }.Says("HELP/GIVEN").Fill(0, 0, 44, 0);
        Refresh();
    }

    public MedicineChoice Choice { get; }

    public RequestedMedicineInfo Need => Choice.Need;

    public Vector2 MedicinePlace => medicine.Area.Centre;

    int Stock => GameState.Get().GetCureCount(Need.med);

    void Change(bool hasChanged)
    {
        if (!hasChanged) return;
        Refresh();
        changed();
    }

    public void Refresh()
    {
        Style = Need.IsComplete ? Theme.Tile : Theme.BlueTile;
        (donatedAmountText.Text, donatedAmountText.Style) =
            ($"{Need.donatedAmount}/{Need.requestedAmount}", Theme.Bold(22, Need.IsComplete ? Theme.TextGood : Theme.TextBad));
        (amountCounterPanel.Active, completedBadge.Active) = (!Need.IsComplete, Need.IsComplete);
        (toDonateAmountText.Text, storageAmountText.Text) = (Texts.Number(Choice.donateToSendAmount), Texts.Number(Stock - Choice.donateToSendAmount));
        increase.IsOff = Choice.donateToSendAmount >= Math.Min(Stock, Need.GetMaxValToDonate());
        decrease.IsOff = Choice.donateToSendAmount < 1;
    }
}
