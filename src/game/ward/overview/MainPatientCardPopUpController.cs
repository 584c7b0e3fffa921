namespace Wendmoor.Wards;

/// <summary>
/// The overview of the beds, grouped by ward. It shows what the patients need, and the details of the selected bed. A button leads to the
/// patient's card.
/// </summary>
public sealed class MainPatientCardPopUpController : UIElement
{
    const float MaxHeight = 640, Gap = 14, SummaryWidth = 276, FrameWidth = 24, HeaderHeight = 100;
    const float WidthBesideList = SummaryWidth + 2 * Gap + FrameWidth, MaxWidth = 1110, MaxZoom = 1.5f, MaxRowStretch = 1.25f;
    const float RoomWidth = 2 * BedTile.Width + 18, RoomHeight = BedTile.Height + 12, RoomGap = 8;
    const int MaxRoomsInOneColumn = 3, FirstLevelWithPatients = 3;

    readonly List<BedTile> otherList = [];
    ScrollView patientsContent = null!;
    BedSummary summary = null!;
    HospitalBed[] beds = [];
    HospitalBed? selected;
    float width, listHeight, summaryHeight;

    public override UIElementType uiElementType => UIElementType.mainPatientCard;

    /// <summary>
    /// The beds in the list. At level 3, the second bed is left out until a certain step of the tutorial is completed. The VIP bed is only listed
    /// while it is occupied.
    /// </summary>
    static IEnumerable<HospitalBed> Beds =>
        AllFeatures.Get<Ward>().Beds.Beds.Where(static bed => bed.VipSystem is null || bed.Patient is not null).Where(static (_, id) =>
        id != 1 || Game.Instance.gameState().GetHospitalLevel() != FirstLevelWithPatients
        || TutorialStatus.Runner.IsTutorialStepCompleted(StepTag.emma_on_george));

    protected override void Build()
    {
        var sheet = MakeFrame(900, MaxHeight, "OVERVIEW/TITLE");
        patientsContent = new ScrollView("Beds", sheet).Fill(Gap, Gap, SummaryWidth + Gap, Gap);
        patientsContent.Content.Layout = Layout.Column(RoomGap, across: Align.Left);
        summary = new BedSummary(sheet, this) { CardRequested = OpenCard };
    }

    public void Open()
    {
        selected = null;
        ShowState();
        patientsContent.ScrollPosition = 0;
        Show();
    }

    protected override void ShowState()
    {
        var height = BedSummary.GetHeight(Beds.Max(static bed => bed.Info?.requiredMedicines.Length) ?? 0);
        if (!Beds.SequenceEqual(beds) || height != summaryHeight) Rebuild(height);
        else foreach (var tile in otherList) tile.Refresh();
        var size = new System.Numerics.Vector2(width, MathF.Min(MathF.Max(listHeight, height) + HeaderHeight, MaxHeight));
        if (Frame.Size != size) Frame.Size = size;
        if (selected is null || !beds.Contains(selected)) Select(beds.FirstOrDefault(), moveCamera: false);
        else summary.Refresh();
    }

    /// <param name="height">The height of the summary beside the list.</param>
    void Rebuild(float height)
    {
        beds = [.. Beds];
        summaryHeight = height;
        otherList.Clear();
        while (patientsContent.Content.Children.Count > 0) patientsContent.Content.Children[^1].Destroy();
        var rooms = beds.GroupBy(static bed => (object?)bed.room ?? bed.LocalBedId / 2).ToArray();
        var roomsPerRow = rooms.Length <= MaxRoomsInOneColumn ? 1 : 2;
        var rows = rooms.Chunk(roomsPerRow).ToArray();
        // If there are only a few beds, they are enlarged to fill the popup.
        var zoom = Math.Clamp(MathF.Min((MaxWidth - WidthBesideList) / (roomsPerRow * (RoomWidth + RoomGap)),
            (MaxHeight - HeaderHeight) / (rows.Length * (RoomHeight + RoomGap))), 1, MaxZoom);
        var rowHeight = Math.Clamp(height / rows.Length - RoomGap, RoomHeight * zoom, RoomHeight * zoom * MaxRowStretch);
        var rowWidth = roomsPerRow * (RoomWidth * zoom + RoomGap);
        foreach (var roomsInRow in rows)
        {
            var row = new Element("Row", patientsContent.Content) { Layout = Layout.Row(RoomGap) }.Sized(rowWidth, rowHeight);
            foreach (var room in roomsInRow)
            {
                var frame = new Panel("Room", new Element("Place", row).Sized(RoomWidth * zoom, rowHeight), Theme.Well with { Radius = 20 })
                { BlocksPointer = false, Layout = Layout.Row(6, padding: 6), Zoom = zoom }.Centre(Anchor.Middle, RoomWidth, rowHeight / zoom);
                foreach (var bed in room) otherList.Add(new BedTile(bed, frame, rowHeight / zoom - 12, () => Select(bed, moveCamera: true)));
                // VIPs have only one bed, so a picture of their helicopter takes the place of a second one.
                if (room.First().VipSystem is not null) new Picture("Arrival", frame, "Ward(helicopter)").Sized(BedTile.Width, BedTile.Height);
            }
        }
        width = rowWidth + WidthBesideList;
        listHeight = rows.Length * (rowHeight + RoomGap);
        summary.Fill(Gap + rowWidth, Gap, Gap, Gap);
        UpdateSelection();
    }

    void UpdateSelection()
    {
        for (var i = 0; i < otherList.Count; i++) otherList[i].Select(beds[i] == selected);
    }

    void Select(HospitalBed? bed, bool moveCamera)
    {
        selected = bed;
        UpdateSelection();
        if (bed is null) return;
        summary.Show(bed);
        if (moveCamera) AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(bed.Position with { Y = 0 }, time: 1, BlockUser: false,
            tweakZoom: false, finalZoom: 7);
    }

    void OpenCard(HospitalBed bed)
    {
        Exit();
        AllFeatures.Get<Ward>().ShowCard?.Invoke(bed);
    }
}
