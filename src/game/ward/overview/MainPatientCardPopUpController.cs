namespace Wendmoor.Wards;

/// <summary>
/// The overview of all beds, grouped by ward. It shows what the patients need, and the details of the selected bed. A button leads to the
/// patient's card.
/// </summary>
public sealed class MainPatientCardPopUpController : UIElement
{
    const float Highest = 640, Gap = 14, Summary = 276, Rim = 24, Head = 100, CheckInterval = 0.25f;
    const float Around = Summary + 2 * Gap + Rim, Widest = 1110, Largest = 1.5f, Tallest = 1.25f;
    const float Room = 2 * BedTile.Width + 18, RoomHeight = BedTile.Height + 12, Between = 8;
    const int FewRooms = 3, FirstLevel = 3;

    readonly List<BedTile> otherList = [];
    ScrollView patientsContent = null!;
    BedSummary summary = null!;
    HospitalBed[] beds = [];
    HospitalBed? selected;
    Glance glance = new(CheckInterval);
    float width, listHeight, summaryHeight;

    public override UIElementType uiElementType => UIElementType.mainPatientCard;

    /// <summary>
    /// The beds in the list. On level 3, the second bed is left out until a certain step of the tutorial is completed. VIPs' beds are only listed
    /// while they are occupied.
    /// </summary>
    static IEnumerable<HospitalBed> Beds =>
        AllFeatures.Of<Ward>().Beds.Beds.Where(static bed => bed.House is null || bed.Patient is not null).Where(static (_, id) =>
        id != 1 || Game.Instance.gameState().GetHospitalLevel() != FirstLevel || Guides.Engine.IsTutorialStepCompleted(StepTag.emma_on_george));

    protected override void Build()
    {
        var sheet = MakeFrame(900, Highest, "OVERVIEW/TITLE");
        patientsContent = new ScrollView("Beds", sheet).Fill(Gap, Gap, Summary + Gap, Gap);
        patientsContent.Content.Layout = Layout.Column(Between, default, Align.Left);
        summary = new BedSummary(sheet, this) { Visit = Visit };
    }

    public void Open()
    {
        selected = null;
        UpdatePatients();
        patientsContent.Scroll = 0;
        Show();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!glance.IsDue(IsVisible)) return;
        UpdatePatients();
    }

    void UpdatePatients()
    {
        var height = BedSummary.HeightFor(Beds.Max(static bed => bed.Info?.requiredMedicines.Length) ?? 0);
        if (!Beds.SequenceEqual(beds) || height != summaryHeight) Rebuild(height);
        else foreach (var tile in otherList) tile.Refresh();
        var size = new System.Numerics.Vector2(width, MathF.Min(MathF.Max(listHeight, height) + Head, Highest));
        if (Frame.Size != size) Frame.Size = size;
        if (selected is null || !beds.Contains(selected)) Select(beds.FirstOrDefault(), moveCamera: false);
        else summary.Refresh();
    }

    /// <param name="height">The height of the summary beside the list.</param>
    void Rebuild(float height)
    {
        (beds, summaryHeight) = ([.. Beds], height);
        otherList.Clear();
        while (patientsContent.Content.Children.Count > 0) patientsContent.Content.Children[^1].Destroy();
        var rooms = beds.GroupBy(static bed => (object?)bed.room ?? bed.LocalBedId / 2).ToArray();
        // If there are only a few wards, one column is enough.
        var inRow = rooms.Length <= FewRooms ? 1 : 2;
        var rows = rooms.Chunk(inRow).ToArray();
        // If there are only a few beds, they are enlarged to fill the popup.
        var zoom = Math.Clamp(MathF.Min((Widest - Around) / (inRow * (Room + Between)), (Highest - Head) / (rows.Length * (RoomHeight + Between))), 1, Largest);
        var high = Math.Clamp(height / rows.Length - Between, RoomHeight * zoom, RoomHeight * zoom * Tallest);
        var wide = inRow * (Room * zoom + Between);
        foreach (var together in rows)
        {
            var row = new Element("Row", patientsContent.Content) { Layout = Layout.Row(Between) }.Sized(wide, high);
            foreach (var room in together)
            {
                var frame = new Panel("Room", new Element("Place", row).Sized(Room * zoom, high), Theme.Well with { Radius = 20 })
                { BlocksPointer = false, Layout = Layout.Row(6, 6), Zoom = zoom }.Centre(At.Middle, Room, high / zoom);
                foreach (var bed in room) otherList.Add(new BedTile(bed, frame, high / zoom - 12, () => Select(bed, moveCamera: true)));
                // VIPs have only one bed, so a picture of their helicopter takes the place of a second one.
                if (room.First().House is not null) new Picture("Arrival", frame, "Ward(helicopter)").Sized(BedTile.Width, BedTile.Height);
            }
        }
        (width, listHeight) = (wide + Around, rows.Length * (high + Between));
        summary.Fill(Gap + wide, Gap, Gap, Gap);
        Mark();
    }

    void Mark()
    {
        for (var i = 0; i < otherList.Count; i++) otherList[i].Select(beds[i] == selected);
    }

    void Select(HospitalBed? bed, bool moveCamera)
    {
        selected = bed;
        Mark();
        if (bed is null) return;
        summary.Show(bed);
        if (moveCamera) AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(bed.Point with { Y = 0 }, 1, false, false, 7);
    }

    void Visit(HospitalBed bed)
    {
        Exit();
        AllFeatures.Of<Ward>().ShowCard?.Invoke(bed);
    }
}
