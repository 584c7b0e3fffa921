using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The nurses' card, with a list of all beds. The player can pay to bring the next mother at once, or to skip the time in which a mother bonds
/// with her baby. In most other cases, the button opens the mother's own card.
/// </summary>
public sealed class MaternityNurseRoomCardController : MasterDetailElementUI<MaternityWaitingRoomBed>
{
    const float Width = 660, Height = 370, Gap = 14, ChartWidth = 196, ChartHeight = 268, Right = ChartWidth + 2 * Gap, Wide = Width - 24 - Right - Gap,
        NameHeight = 32, Foot = 60;
    const float CheckInterval = 0.25f;

    MaternityPatientCardController.Seen seen;
    Glance glance = new(CheckInterval);
    Panel chart = null!, reward = null!;
    MotherFigure portrait = null!;
    Picture room = null!;
    Label patientName = null!, points = null!;
    CarePanel now = null!;
    CareButton button = null!;

    public override UIElementType uiElementType => UIElementType.nurseRoomMaternity;

    protected override IReadOnlyList<MaternityWaitingRoomBed> GetModels() => [.. Mothers.Here.WaitingRooms.Select(static room => room.bed)];
    protected override Action GetDetailCard(MaternityWaitingRoomBed bed, Element tile) => new MotherTile(bed, tile).Refresh;
    protected override bool Slides => false;

    protected override void Build()
    {
        MakeCards(Width, Height, MotherTile.Size);
        chart = new Panel("Chart", page, Theme.PictureWell with { Radius = 14 }).Pin(At.TopLeft, ChartWidth, ChartHeight, Gap, Gap);
        portrait = new MotherFigure("Portrait", chart).Strip(1, 222);
        room = new Picture("Room", chart).Centre(At.Middle, 176, 176);
        patientName = new Label("Name", page, Theme.Name) { Align = Align.Left }.Pin(At.TopLeft, Wide, NameHeight, Right, Gap);
        now = new CarePanel("Now", page, new(Wide, ChartHeight - NameHeight - Foot - 18), 84, explains: false);
        now.Pin(At.TopLeft, now.Size.X, now.Size.Y, Right, Gap + NameHeight + 8);
        var foot = new Element("Foot", page).Pin(At.BottomLeft, Wide, Foot, Right, -Gap);
        reward = new Panel("Reward", foot, Theme.GiftTile) { Layout = Layout.Row(6, new Insets(10, 0, 10, 0), along: Align.Centre) }.Pin(At.Left, 126, 54);
        new Icon("Star", reward, Icons.Star).Sized(32, 32);
        points = new Label("Points", reward, Theme.GiftText) { Align = Align.Left }.Sized(56, 30);
        button = new CareButton("Do it", foot) { Clicked = DoIt }.Pin(At.Right, 240, 58);
    }

    /// <summary>Opens the card with the same bed as last time. If there is no such bed, the first one is shown.</summary>
    public void Open()
    {
        if (GetModels() is not [var first, ..] beds)
        {
            BaseGameState.Display.Say(Texts.Get("MATERNITY_CARD/NO_BED"));
            return;
        }
        SetCurrent(currentModel is { } last && beds.Contains(last) ? last : first);
        Show();
    }

    // Display -------------------------------------------------------------------------------------------------------------

    static CareStep Offered(MaternityWaitingRoomBed bed) => bed.Care switch
    {
        { IsRoomMissing: true } care => care with { Title = "A_ROOM_MISSING" },
        { Stage: 0 } care => care,
        var care => bed.Patient?.NursesCare ?? care with
        {
            Button = "CARD",
            Coins = 0,
            Diamonds = 0,
            IsFree = false,
            HasToWait = false,
            LeadsAway = true,
            Do = _ => BaseGameState.Display.Show(hub => hub.Popup<MaternityPatientCardController>().Open(bed)),
        },
    };

    protected override void UpdateMasterCard()
    {
        if (currentModel is not { } bed) return;
        seen = MaternityPatientCardController.StateOf(bed);
        var (mother, care) = (bed.Patient, Offered(bed));
        Title = Texts.Get("MATERNITY_NURSE_ROOM");
        var isHere = mother is not null && care.Stage > 0;
        chart.Style = chart.Style with { Face = WardColours.Of(bed.Room.Colour) };
        (portrait.Active, room.Active, reward.Active) = (isHere, !isHere, isHere);
        if (isHere)
        {
            portrait.Mother = mother;
            points.Text = Texts.Number(mother!.Points);
        }
        else room.Model = care.RoomPicture ?? bed.Room.GetRoomInfo().ShopImage;
        patientName.Text = isHere ? mother!.Info.FullName : Texts.Get(bed.Room.GetRoomInfo().ShopTitle);
        now.Show(care);
        button.Show(care, bed);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!glance.IsDue(IsVisible)) return;
        RefreshCollection();
        if (currentModel is not { } bed) Exit();
        else if (MaternityPatientCardController.StateOf(bed) != seen) UpdateMasterCard();
        else
        {
            var care = Offered(bed);
            now.ShowTime(care);
            button.ShowPrice(care);
        }
    }

    void DoIt()
    {
        if (currentModel is not { } bed || Offered(bed) is not { Do: { } act } care) return;
        if (care.LeadsAway) Exit(false);
        act(this);
    }
}
