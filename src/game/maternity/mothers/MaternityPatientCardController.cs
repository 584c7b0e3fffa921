using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// A mother's card. It shows who she is, the stage of her stay, and the one thing that the player can do for her now. Below this is a list of all
/// beds, including hers. The stage and the button are defined by the <see cref="CareStep"/> of the bed.
/// </summary>
public sealed class MaternityPatientCardController : MasterDetailElementUI<MaternityWaitingRoomBed>
{
    const float Width = 900, Height = 536, Gap = 14, ChartWidth = 286, ChartHeight = 434, Right = ChartWidth + 2 * Gap, Wide = Width - 24 - Right - Gap;
    const float Steps = 92, Foot = 64, CheckInterval = 0.25f, StepSize = 54;
    const int Stages = 5;
    const float LikesHeight = 60, PortraitHeight = 322;

    /// <summary>If one of these values changes while the card of a bed is open, the card is redrawn.</summary>
    internal readonly record struct Seen(MaternityWaitingRoomBed? Bed, MaternityWaitingRoomBed.State State, string? Who, MaternityPatientStateTag Tag,
        int Stock, bool IsFirst);

    readonly Panel[] steps = new Panel[Stages];
    readonly Icon[] stepIcons = new Icon[Stages], checks = new Icon[Stages];

    Seen seen;
    Glance glance = new(CheckInterval);
    Panel chart = null!, reward = null!;
    CarePanel now = null!;
    MotherFigure portrait = null!;
    Picture room = null!;
    Element journey = null!;
    Tastes mothers = null!, babys = null!;
    Label colour = null!, points = null!;
    CareButton button = null!;

    protected override IReadOnlyList<MaternityWaitingRoomBed> GetModels() => [.. Mothers.Here.WaitingRooms.Select(static room => room.bed)];
    protected override Action GetDetailCard(MaternityWaitingRoomBed bed, Element tile) => new MotherTile(bed, tile).Refresh;

    /// <summary>Opens the card of a bed. If the bed is null, the first one is shown.</summary>
    public void Open(MaternityWaitingRoomBed? bed, bool isFadeIn = true, bool preservesHovers = false)
    {
        if (GetModels() is not [var first, ..])
        {
            BaseGameState.Display.Say(Texts.Get("MATERNITY_CARD/NO_BED"));
            return;
        }
        SoundsController.Instance.PlayPatientCardOpen();
        SetCurrent(bed ?? first);
        Show(isFadeIn, preservesHovers);
    }

    protected override void Build()
    {
        MakeCards(Width, Height, MotherTile.Size);
        chart = new Panel("Chart", page, Theme.PictureWell with { Radius = 14 }).Pin(At.TopLeft, ChartWidth, ChartHeight, Gap, Gap);
        portrait = new MotherFigure("Portrait", chart);
        room = new Picture("Room", chart).Centre(At.Middle, 250, 250);
        var flower = new Panel("Colour", chart, new PanelStyle(Platform.Colour.White.Faded(0.8f), 15)) { BlocksPointer = false }.Pin(At.Top, 200, 30, 0, 10);
        colour = new Label("Name", flower, Theme.Heading).Fill(8, 0, 8, 0);
        babys = new Tastes("Baby", chart, MaternityIcons.Baby).Strip(1, LikesHeight, -8, 8);
        mothers = new Tastes("Mother", chart, WardIcons.Heart);

        journey = new Element("Journey", page).Pin(At.TopLeft, Wide, Steps, Right, Gap);
        for (var i = 0; i < Stages; i++) BuildStep(i);

        now = new CarePanel("Now", page, new(Wide, ChartHeight - Steps - Foot - 16), 118, explains: true);
        now.Pin(At.TopLeft, now.Size.X, now.Size.Y, Right, Gap + Steps + 8);

        var foot = new Element("Foot", page).Pin(At.BottomLeft, Wide, Foot, Right, -Gap);
        reward = new Panel("Reward", foot, Theme.GiftTile) { Layout = Layout.Row(6, new Insets(12, 0, 12, 0), along: Align.Centre) }.Pin(At.Left, 150, 58);
        new Icon("Star", reward, Icons.Star).Sized(34, 34);
        points = new Label("Points", reward, Theme.GiftText) { Align = Align.Left }.Sized(64, 30);
        button = new CareButton("Do it", foot) { Clicked = DoIt }.Pin(At.Right, 300, 62);
    }

    void BuildStep(int i)
    {
        var (each, stage) = (Wide / Stages, i + 1);
        var place = new Element($"Step {stage}", journey).Pin(At.TopLeft, each, Steps, each * i);
        if (i > 0)
            new Panel("Way", place, Theme.Well with { Radius = 3 }) { BlocksPointer = false }
                .Pin(At.TopLeft, each - StepSize, 6, -(each - StepSize) / 2, StepSize / 2 - 3);
        steps[i] = new Panel("Disc", place, Theme.Tile with { Radius = StepSize / 2 })
        {
            PointerDown = _ => TextTooltip.Open(Texts.Get($"MATERNITY_STAGE/{stage}"), Texts.Get($"MATERNITY_STAGE/{stage}_INFO")),
        }.Pin(At.Top, StepSize, StepSize);
        stepIcons[i] = new Icon("Icon", steps[i], MaternityIcons.Stage(stage)).Fill(9);
        checks[i] = new Icon("Done", steps[i], Signs.Check) { Recolour = Theme.TextGood, Stands = true }.Centre(At.BottomRight, 26, 26, -5, -5);
        new Label("Name", place, Theme.Bold(14)).Says($"MATERNITY_STAGE/{stage}").Strip(0, 24, StepSize + 6);
    }

    // Display -------------------------------------------------------------------------------------------------------------

    protected override void UpdateMasterCard()
    {
        if (currentModel is not { } bed) return;
        (bed.Patient?.GetCurrentOccupiedRoom() ?? bed.Room).MoveCameraToThisRoom();
        NotificationCenter.Instance.WaitingRoomWorkingClickedNotif.Invoke(new SetCurrentlyPointedMachineEventArgs(bed.Room, null));
        Draw(bed);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!glance.IsDue(IsVisible)) return;
        RefreshCollection();
        if (currentModel is not { } bed) Exit();
        else if (StateOf(bed) != seen) Draw(bed);
        else
        {
            now.ShowTime(bed.Care);
            button.ShowPrice(bed.Care);
        }
    }

    internal static Seen StateOf(MaternityWaitingRoomBed bed)
    {
        var (mother, stock) = (bed.Patient, 0);
        if (mother is { Tag: MaternityPatientStateTag.WFC })
            foreach (var (vitamin, _) in mother.Info.RequiredCures) stock = stock * 31 + Game.Instance.gameState().GetCureCount(vitamin.reference);
        return new(bed, bed.Now, mother?.ID, mother?.Tag ?? default, stock, Mothers.IsFirstLoop);
    }

    void Draw(MaternityWaitingRoomBed bed)
    {
        bed.Patient?.HandleCardShown();
        seen = StateOf(bed);
        var (mother, care) = (bed.Patient, bed.Care);
        var isHere = mother is not null && care.Stage > 0;
        Title = isHere ? mother!.Info.FullName : Texts.Get("MATERNITY_CARD/TITLE");
        colour.Text = Texts.Get("MATERNITY_ROOM/" + bed.Room.Colour switch
        {
            ShopRoomInfo.RoomColor.BlueOrchid => "BLUE_ORCHID",
            ShopRoomInfo.RoomColor.Lavneder => "LAVENDER",
            var other => other.ToString().ToUpperInvariant(),
        });
        chart.Style = chart.Style with { Face = WardColours.Of(bed.Room.Colour) };
        (portrait.Active, mothers.Active, room.Active, journey.Active, reward.Active) = (isHere, isHere, !isHere, isHere, isHere);
        babys.Active = isHere && (mother!.Baby is not null || care.Stage == (int)MaternityCharacterInfo.Stage.InLabor);
        if (isHere)
        {
            var below = babys.Active ? LikesHeight + 6 : 0;
            mothers.Strip(1, LikesHeight, -8 - below, 8);
            portrait.Strip(1, PortraitHeight - below, -LikesHeight - 14 - below);
            portrait.Mother = mother;
            mothers.Show(mother!.Info);
            if (mother.Baby is { } baby) babys.Show(baby);
            else babys.Show(Texts.Get(mother.Tag == MaternityPatientStateTag.LF ? "MATERNITY_CARD/HERE" : "MATERNITY_CARD/GETTING_READY"));
            points.Text = Texts.Number(mother.Points);
        }
        else room.Model = care.RoomPicture ?? bed.Room.GetRoomInfo().ShopImage;
        for (var i = 0; i < Stages; i++)
        {
            var (isDone, isNow) = (i + 1 < care.Stage, i + 1 == care.Stage);
            steps[i].Style = (isNow ? Theme.GiftTile : Theme.Tile) with { Radius = StepSize / 2, Border = isNow ? 4 : 2.5f };
            (checks[i].Active, stepIcons[i].Alpha, steps[i].Zoom) = (isDone, isDone || isNow ? 1 : 0.4f, isNow ? 1.08f : 1);
        }
        now.Show(care);
        button.Show(care, bed);
    }

    void DoIt()
    {
        if (currentModel is not { } bed || bed.Care is not { Do: { } act } care) return;
        var before = StateOf(bed);
        if (care.LeadsAway) Exit(false);
        act(this);
        // If the button has changed the mother's state, close the card so that the player can see the change on the map.
        if (IsVisible && StateOf(bed) != before) Exit(false);
    }
}
