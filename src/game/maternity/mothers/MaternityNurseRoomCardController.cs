using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The nurses' card, with a list of all beds. With its button, the player can pay to bring the next mother at once, or to skip the time in which
/// a mother bonds with her baby. In most other cases, the button opens the mother's own card.
/// </summary>
public sealed class MaternityNurseRoomCardController : MasterDetailElementUI<MaternityWaitingRoomBed>
{
    const float Width = 660, Height = 370, Gap = 14, PortraitPanelWidth = 196, PortraitPanelHeight = 268, ContentLeft = PortraitPanelWidth + 2 * Gap,
        ContentWidth = Width - 24 - ContentLeft - Gap,
        NameHeight = 32, FooterHeight = 60;

    MaternityPatientCardController.Snapshot shownSnapshot;
    Panel portraitPanel = null!, reward = null!;
    MotherPortrait portrait = null!;
    Picture roomPicture = null!;
    Label patientName = null!, points = null!;
    CarePanel carePanel = null!;
    CareButton button = null!;

    public override UIElementType uiElementType => UIElementType.nurseRoomMaternity;

    protected override IReadOnlyList<MaternityWaitingRoomBed> GetModels() => [.. Mothers.Current.WaitingRooms.Select(static room => room.bed)];
    protected override Action GetDetailCard(MaternityWaitingRoomBed bed, Element tile) => new MotherTile(bed, tile).Refresh;
    protected override bool HasSlideAnimation => false;

    protected override void Build()
    {
        MakeCards(Width, Height, MotherTile.Size);
        portraitPanel = new Panel("Chart", page, Theme.PictureWell with { Radius = 14 }).Pin(Anchor.TopLeft, PortraitPanelWidth, PortraitPanelHeight, Gap, Gap);
        portrait = new MotherPortrait("Portrait", portraitPanel).FillWidthAtBottom(222);
        roomPicture = new Picture("Room", portraitPanel).Centre(Anchor.Middle, 176, 176);
        patientName = new Label("Name", page, Theme.NameText) { Align = Align.Left }.Pin(Anchor.TopLeft, ContentWidth, NameHeight, ContentLeft, Gap);
        carePanel = new CarePanel("Now", page, new(ContentWidth, PortraitPanelHeight - NameHeight - FooterHeight - 18), 84, showsExplanation: false);
        carePanel.Pin(Anchor.TopLeft, carePanel.Size.X, carePanel.Size.Y, ContentLeft, Gap + NameHeight + 8);
        var footer = new Element("Foot", page).Pin(Anchor.BottomLeft, ContentWidth, FooterHeight, ContentLeft, -Gap);
        reward = new Panel("Reward", footer, Theme.HighlightedTile) { Layout = Layout.Row(6, padding: new Insets(10, 0, 10, 0), along: Align.Centre) }.Pin(Anchor.Left, 126, 54);
        new Icon("Star", reward, Icons.Star).Sized(32, 32);
        points = new Label("Points", reward, Theme.HighlightedText) { Align = Align.Left }.Sized(56, 30);
        button = new CareButton("Do it", footer) { Clicked = HandleButtonClick }.Pin(Anchor.Right, 240, 58);
    }

    /// <summary>Opens the card with the same bed as last time. If there is no such bed, the first one is shown.</summary>
    public void Open()
    {
        if (GetModels() is not [var first, ..] beds)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("MATERNITY_CARD/NO_BED"));
            return;
        }
        SetCurrent(currentModel is { } lastBed && beds.Contains(lastBed) ? lastBed : first);
        Show();
    }

    // Display -------------------------------------------------------------------------------------------------------------

    static CareStep GetOfferedStep(MaternityWaitingRoomBed bed) => bed.CareStep switch
    {
        { IsRoomUnavailable: true } care => care with { TitleKey = "A_ROOM_MISSING" },
        { Stage: 0 } care => care,
        var care => bed.Patient?.NurseRoomCareStep ?? care with
        {
            ButtonKey = "CARD",
            CoinPrice = 0,
            DiamondPrice = 0,
            IsFree = false,
            IsTestQueueFull = false,
            ClosesCard = true,
            ButtonAction = _ => BaseGameState.Display.Show(hub => hub.Popup<MaternityPatientCardController>().Open(bed)),
        },
    };

    protected override void UpdateMasterCard()
    {
        if (currentModel is not { } bed) return;
        shownSnapshot = MaternityPatientCardController.TakeSnapshot(bed);
        var mother = bed.Patient;
        var care = GetOfferedStep(bed);
        Title = Texts.Get("MATERNITY_NURSE_ROOM");
        var showsMother = mother is not null && care.Stage > 0;
        portraitPanel.Style = portraitPanel.Style with { Face = WardColours.GetBackground(bed.Room.Colour) };
        portrait.Active = showsMother;
        roomPicture.Active = !showsMother;
        reward.Active = showsMother;
        if (showsMother)
        {
            portrait.Mother = mother;
            points.Text = Texts.FormatNumber(mother!.StageExperience);
        }
        else roomPicture.Model = care.RoomPicture ?? bed.Room.GetRoomInfo().ShopImage;
        patientName.Text = showsMother ? mother!.Info.FullName : Texts.Get(bed.Room.GetRoomInfo().ShopTitle);
        carePanel.Show(care);
        button.Show(care, bed);
    }

    protected override void ShowState()
    {
        RefreshCollection();
        if (currentModel is not { } bed) Exit();
        else if (MaternityPatientCardController.TakeSnapshot(bed) != shownSnapshot) UpdateMasterCard();
        else
        {
            var care = GetOfferedStep(bed);
            carePanel.UpdateTime(care);
            button.Show(care, bed);
        }
    }

    void HandleButtonClick()
    {
        if (currentModel is not { } bed || GetOfferedStep(bed) is not { ButtonAction: { } action } care) return;
        if (care.ClosesCard) Exit(hidePopupWithShowMainUI: false);
        action(this);
    }
}
