using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

// Presents from several players, each for itself.
public sealed partial class PresentPopUp
{
    const float GiverWidth = 118, GiverHeight = 226, Wrapped = 92, BetweenPresents = 0.55f;

    /// <param name="Face">A picture's name.</param>
    /// <param name="From">The name of whoever gives it, as rich text.</param>
    public sealed record Present(BaseGiftableResource Gift, string Face, string From);

    readonly Queue<Action> wrapped = [];
    Button skip = null!, take = null!;

    /// <summary>Shows presents of other players, which are unwrapped one after the other. A tap unwraps all that are left.</summary>
    public void Open(string title, IReadOnlyList<Present> presents, Action? closed = null)
    {
        FlyAll();
        wrapped.Clear();
        (Title, parcel.Active, this.closed, shown) = (title, false, closed, [.. presents.Select(static present => present.Gift)]);
        while (tiles.Children.Count > 0) tiles.Children[^1].Destroy();
        foreach (var present in presents) wrapped.Enqueue(Wrap(present));
        var (rows, columns) = ((shown.Count + MostInRow - 1) / MostInRow, Math.Min(shown.Count, MostInRow));
        tiles.Layout = Layout.Grid(columns, Gap);
        tiles.Pin(At.Top, columns * (GiverWidth + Gap) - Gap, rows * (GiverHeight + Gap), 0, 22);
        Frame.Size = Frame.Size with { Y = HeightOf(22 + rows * (GiverHeight + Gap) + ButtonRoom) };
        (skip.Active, take.Active) = (true, false);
        Show(preservesHovers: true, whenDone: () => unpacking = Run(Unwrap(), realTime: true));
    }

    /// <returns>Opens it.</returns>
    Action Wrap(Present present)
    {
        var place = new Element($"Present {tiles.Children.Count + 1}", tiles).Sized(GiverWidth, GiverHeight);
        var face = new Panel("Frame", place, Theme.PictureWell with { Radius = 26, Border = 3, BorderColour = Colour.White }) { BlocksPointer = false }.Pin(At.Top, 52, 52, 0, TileHeight + 6);
        new Picture("Face", face, present.Face) { Radius = 23 }.Fill(3);
        new Label("From", place, Theme.Bold(Theme.Smallest)) { Wraps = true, Text = present.From }.Strip(1, 38);
        var parcel = new Icon("Parcel", place, Icons.Gift) { Stands = true }.Centre(At.Top, Wrapped, Wrapped, 0, TileHeight / 2);
        return () =>
        {
            if (place.IsDestroyed) return;
            var tile = new NewsTile("Gift", place, Theme.GiftTile, NewsTile.PictureOf(present.Gift.GetMainImageForGift()), $"+ {Texts.Number(present.Gift.GetGiftAmount())}", GiverWidth, TileHeight, Theme.GiftText) { Zoom = 0 };
            tile.PointerDown = _ => TextTooltip.Open(Texts.Get(present.Gift.GetLocalizationKey()), "");
            parcel.Animate(Pace.Appear, t => (parcel.Zoom, parcel.Alpha) = (1 + 0.6f * t, 1 - t), channel: nameof(parcel.Zoom));
            tile.Animate(Pace.Appear, t => tile.Zoom = t, Ease.Pop, channel: nameof(tile.Zoom));
        };
    }

    IEnumerator<float> Unwrap()
    {
        SoundsController.Instance.PlayBoxOpen();
        yield return Routines.RealSeconds(BetweenPresents);
        while (wrapped.TryDequeue(out var open))
        {
            open();
            SoundsController.Instance.PlayReward();
            if (wrapped.Count > 0) yield return Routines.RealSeconds(BetweenPresents);
        }
        ShowTake();
    }

    void UnwrapRest()
    {
        unpacking?.Stop();
        while (wrapped.TryDequeue(out var open)) open();
        SoundsController.Instance.PlayReward();
        ShowTake();
    }

    void ShowTake() => (skip.Active, take.Active) = (false, true);
}
