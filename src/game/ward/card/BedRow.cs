using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>All beds below the card, each room's within a frame. A tap on one turns the card to it.</summary>
sealed class BedRow : Panel
{
    public const float Height = 106;
    const float Widest = 1216, Gap = 10, Inset = 6;

    readonly SwipeRow tiles;
    readonly List<OtherPatient> patients = [];
    readonly List<Panel> rooms = [];
    HospitalBed[] beds = [];
    HospitalBed? selected;

    public BedRow(SceneObject parent) : base("Beds", parent, Theme.Frame with { Radius = 24 })
    {
        tiles = new SwipeRow("Row", this, Gap) { Changed = Choose }.Fill(8, 8, 8, 8);
        Pin(0);
    }

    /// <summary>The player wants to see another bed, which lies to the right (1) or to the left (-1) of the one shown.</summary>
    public Action<HospitalBed, int>? Chosen { get; set; }

    public void Select(HospitalBed bed)
    {
        selected = bed;
        Refresh();
        tiles.Choose(Array.IndexOf(beds, bed));
    }

    void Choose(int index)
    {
        if (beds[index] == selected) return;
        var way = selected is null ? 1 : Math.Sign(index - Array.IndexOf(beds, selected));
        Chosen?.Invoke(beds[index], way);
    }

    public void Refresh()
    {
        var now = AllFeatures.Of<Ward>().Beds.Beds;
        if (!now.SequenceEqual(beds)) Rebuild([.. now]);
        else foreach (var patient in patients) patient.Refresh();
    }

    void Rebuild(HospitalBed[] now)
    {
        beds = now;
        tiles.Clear();
        patients.Clear();
        foreach (var room in rooms) room.Destroy();
        rooms.Clear();
        foreach (var bed in beds) patients.Add(new OtherPatient(bed, tiles.Add("Bed", OtherPatient.Width, OtherPatient.Height)));
        for (var first = 0; first < beds.Length;)
        {
            var count = beds.Skip(first).TakeWhile(bed => bed.room == beds[first].room).Count();
            AddRoom(first, count);
            first += count;
        }
        Pin(beds.Length);
        if (selected is not null) tiles.Choose(Array.IndexOf(beds, selected));
    }

    void AddRoom(int first, int count)
    {
        const float Step = OtherPatient.Width + Gap;
        var room = new Panel("Room", tiles.Content, Theme.Well with { Radius = 17 }) { IgnoresLayout = true, BlocksPointer = false }
            .Pin(At.TopLeft, count * Step - Gap + 2, OtherPatient.Height + 10, Inset + first * Step - 1, 1);
        room.SiblingIndex = 0;
        rooms.Add(room);
    }

    void Pin(int count) => this.Centre(At.Bottom, MathF.Min(Widest, count * (OtherPatient.Width + Gap) - Gap + 2 * Inset + 16), Height, 0, Height / 2 + 14);
}
