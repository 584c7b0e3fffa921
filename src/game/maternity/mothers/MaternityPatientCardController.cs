using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// A mother's card. It shows who she is, the stage of her stay, and the one thing that the player can do for her now. Below this is a list of all
/// beds, including hers. The stage and the button are defined by the <see cref="CareStep"/> of the bed.
/// </summary>
public sealed class MaternityPatientCardController : MasterDetailElementUI<MaternityWaitingRoomBed>
{
    const float Width = 900, Height = 536, Gap = 14, PortraitPanelWidth = 286, PortraitPanelHeight = 434, ContentLeft = PortraitPanelWidth + 2 * Gap,
        ContentWidth = Width - 24 - ContentLeft - Gap;
    const float StepsHeight = 92, FooterHeight = 64, StepSize = 54;
    const int StageCount = 5;
    const float LikesHeight = 60, PortraitHeight = 322;

    /// <summary>If one of these values changes while the card of a bed is open, the card is redrawn.</summary>
    internal readonly record struct Snapshot(MaternityWaitingRoomBed? Bed, MaternityWaitingRoomBed.State State, string? MotherID, MaternityPatientStateTag Tag,
        int StockHash, bool IsBeforeFirstDeparture);

    readonly Panel[] steps = new Panel[StageCount];
    readonly Icon[] stepIcons = new Icon[StageCount], doneIcons = new Icon[StageCount];

    Snapshot shownSnapshot;
    Panel portraitPanel = null!, reward = null!;
    CarePanel carePanel = null!;
    MotherPortrait portrait = null!;
    Picture roomPicture = null!;
    Element stepsRow = null!;
    LikesPanel motherLikes = null!, babyLikes = null!;
    Label colourLabel = null!, points = null!;
    CareButton button = null!;

    protected override IReadOnlyList<MaternityWaitingRoomBed> GetModels() => [.. Mothers.Current.WaitingRooms.Select(static room => room.bed)];
    protected override Action GetDetailCard(MaternityWaitingRoomBed bed, Element tile) => new MotherTile(bed, tile).Refresh;

    /// <summary>Opens the card of a bed. If the bed is null, the first one is shown.</summary>
    public void Open(MaternityWaitingRoomBed? bed, bool isFadeIn = true, bool preservesHovers = false)
    {
        if (GetModels() is not [var first, ..])
        {
            BaseGameState.Display.ShowMessage(Texts.Get("MATERNITY_CARD/NO_BED"));
            return;
        }
        SoundsController.Instance.PlayPatientCardOpen();
        SetCurrent(bed ?? first);
        Show(isFadeIn, preservesHovers);
    }

    protected override void Build()
    {
        MakeCards(Width, Height, MotherTile.Size);
        portraitPanel = new Panel("Chart", page, Theme.PictureWell with { Radius = 14 }).Pin(Anchor.TopLeft, PortraitPanelWidth, PortraitPanelHeight, Gap, Gap);
        portrait = new MotherPortrait("Portrait", portraitPanel);
        roomPicture = new Picture("Room", portraitPanel).Centre(Anchor.Middle, 250, 250);
        var colourPanel = new Panel("Colour", portraitPanel, new PanelStyle(Platform.Colour.White.MultiplyOpacity(0.8f), Radius: 15)) { BlocksPointer = false }.Pin(Anchor.Top, 200, 30, 0, 10);
        colourLabel = new Label("Name", colourPanel, Theme.Heading).Fill(8, 0, 8, 0);
        babyLikes = new LikesPanel("Baby", portraitPanel, MaternityIcons.Baby).FillWidthAtBottom(LikesHeight, -8, 8);
        motherLikes = new LikesPanel("Mother", portraitPanel, WardIcons.Heart);

        stepsRow = new Element("Journey", page).Pin(Anchor.TopLeft, ContentWidth, StepsHeight, ContentLeft, Gap);
        for (var i = 0; i < StageCount; i++) BuildStep(i);

        carePanel = new CarePanel("Now", page, new(ContentWidth, PortraitPanelHeight - StepsHeight - FooterHeight - 16), 118, showsExplanation: true);
        carePanel.Pin(Anchor.TopLeft, carePanel.Size.X, carePanel.Size.Y, ContentLeft, Gap + StepsHeight + 8);

        var footer = new Element("Foot", page).Pin(Anchor.BottomLeft, ContentWidth, FooterHeight, ContentLeft, -Gap);
        reward = new Panel("Reward", footer, Theme.HighlightedTile) { Layout = Layout.Row(6, padding: new Insets(12, 0, 12, 0), along: Align.Centre) }.Pin(Anchor.Left, 150, 58);
        new Icon("Star", reward, Icons.Star).Sized(34, 34);
        points = new Label("Points", reward, Theme.HighlightedText) { Align = Align.Left }.Sized(64, 30);
        button = new CareButton("Do it", footer) { Clicked = HandleButtonClick }.Pin(Anchor.Right, 300, 62);
    }

    void BuildStep(int i)
    {
        var stepWidth = ContentWidth / StageCount;
        var stage = i + 1;
        var stepElement = new Element($"Step {stage}", stepsRow).Pin(Anchor.TopLeft, stepWidth, StepsHeight, stepWidth * i);
        if (i > 0)
            new Panel("Way", stepElement, Theme.Well with { Radius = 3 }) { BlocksPointer = false }
                .Pin(Anchor.TopLeft, stepWidth - StepSize, 6, -(stepWidth - StepSize) / 2, StepSize / 2 - 3);
        steps[i] = new Panel("Disc", stepElement, Theme.Tile with { Radius = StepSize / 2 })
        {
            PointerDown = _ => TextTooltip.Open(Texts.Get($"MATERNITY_STAGE/{stage}"), Texts.Get($"MATERNITY_STAGE/{stage}_INFO")),
        }.Pin(Anchor.Top, StepSize, StepSize);
        stepIcons[i] = new Icon("Icon", steps[i], MaternityIcons.GetStage(stage)).Fill(9);
        doneIcons[i] = new Icon("Done", steps[i], Symbols.Check) { Recolour = Theme.GoodTextColour, HasWhiteRim = true }.Centre(Anchor.BottomRight, 26, 26, -5, -5);
        new Label("Name", stepElement, Theme.Bold(14)).WithTextKey($"MATERNITY_STAGE/{stage}").FillWidthAtTop(24, StepSize + 6);
    }

    // Display -------------------------------------------------------------------------------------------------------------

    protected override void UpdateMasterCard()
    {
        if (currentModel is not { } bed) return;
        (bed.Patient?.GetCurrentOccupiedRoom() ?? bed.Room).MoveCameraToThisRoom();
        NotificationCenter.Instance.WaitingRoomWorkingClickedNotif.Invoke(new SetCurrentlyPointedMachineEventArgs(bed.Room, null));
        ShowBed(bed);
    }

    protected override void ShowState()
    {
        RefreshCollection();
        if (currentModel is not { } bed) Exit();
        else if (TakeSnapshot(bed) != shownSnapshot) ShowBed(bed);
        else
        {
            carePanel.UpdateTime(bed.CareStep);
            button.Show(bed.CareStep, bed);
        }
    }

    internal static Snapshot TakeSnapshot(MaternityWaitingRoomBed bed)
    {
        var mother = bed.Patient;
        var stockHash = 0;
        if (mother is { Tag: MaternityPatientStateTag.WFC })
            foreach (var (vitamin, _) in mother.Info.RequiredCures) stockHash = stockHash * 31 + Game.Instance.gameState().GetCureCount(vitamin.reference);
        return new(bed, bed.CurrentState, mother?.ID, mother?.Tag ?? default, stockHash, Mothers.IsBeforeFirstDeparture);
    }

    void ShowBed(MaternityWaitingRoomBed bed)
    {
        bed.Patient?.HandleCardShown();
        shownSnapshot = TakeSnapshot(bed);
        var mother = bed.Patient;
        var care = bed.CareStep;
        var showsMother = mother is not null && care.Stage > 0;
        Title = showsMother ? mother!.Info.FullName : Texts.Get("MATERNITY_CARD/TITLE");
        colourLabel.Text = Texts.Get("MATERNITY_ROOM/" + bed.Room.Colour switch
        {
            ShopRoomInfo.RoomColor.BlueOrchid => "BLUE_ORCHID",
            ShopRoomInfo.RoomColor.Lavneder => "LAVENDER",
            var other => other.ToString().ToUpperInvariant(),
        });
        portraitPanel.Style = portraitPanel.Style with { Face = WardColours.GetBackground(bed.Room.Colour) };
        portrait.Active = showsMother;
        motherLikes.Active = showsMother;
        roomPicture.Active = !showsMother;
        stepsRow.Active = showsMother;
        reward.Active = showsMother;
        babyLikes.Active = showsMother && (mother!.Baby is not null || care.Stage == (int)MaternityCharacterInfo.Stage.InLabor);
        if (showsMother)
        {
            var babyLikesHeight = babyLikes.Active ? LikesHeight + 6 : 0;
            motherLikes.FillWidthAtBottom(LikesHeight, -8 - babyLikesHeight, 8);
            portrait.FillWidthAtBottom(PortraitHeight - babyLikesHeight, -LikesHeight - 14 - babyLikesHeight);
            portrait.Mother = mother;
            motherLikes.Show(mother!.Info);
            if (mother.Baby is { } baby) babyLikes.Show(baby);
            else babyLikes.Show(Texts.Get(mother.Tag == MaternityPatientStateTag.LF ? "MATERNITY_CARD/HERE" : "MATERNITY_CARD/GETTING_READY"));
            points.Text = Texts.FormatNumber(mother.StageExperience);
        }
        else roomPicture.Model = care.RoomPicture ?? bed.Room.GetRoomInfo().ShopImage;
        for (var i = 0; i < StageCount; i++)
        {
            var isDone = i + 1 < care.Stage;
            var isCurrent = i + 1 == care.Stage;
            steps[i].Style = (isCurrent ? Theme.HighlightedTile : Theme.Tile) with { Radius = StepSize / 2, Border = isCurrent ? 4 : 2.5f };
            doneIcons[i].Active = isDone;
            stepIcons[i].Alpha = isDone || isCurrent ? 1 : 0.4f;
            steps[i].Zoom = isCurrent ? 1.08f : 1;
        }
        carePanel.Show(care);
        button.Show(care, bed);
    }

    void HandleButtonClick()
    {
        if (currentModel is not { } bed || bed.CareStep is not { ButtonAction: { } action } care) return;
        var previousSnapshot = TakeSnapshot(bed);
        if (care.ClosesCard) Exit(hidePopupWithShowMainUI: false);
        action(this);
        // If the button has changed the mother's state, close the card so that the player can see the change on the map.
        if (IsVisible && TakeSnapshot(bed) != previousSnapshot) Exit(hidePopupWithShowMainUI: false);
    }
}
