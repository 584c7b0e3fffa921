using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows what was won: a parcel opens, and out of it come the things. They are the player's before it opens; closing it only lets them fly
/// to where they are counted:
/// <code>foreach (var gift in won) gift.Collect(updateCounter: false);
/// hub.Popup&lt;PresentPopUp&gt;().Open(Texts.Get("CHEST"), "Case(5)", won);</code>
/// </summary>
public sealed partial class PresentPopUp : UIElement
{
    const int MostInRow = 5;
    const float TileWidth = 116, TileHeight = 128, Gap = 10, ParcelHeight = 170, ButtonRoom = 92, EachSeconds = 0.16f;

    Picture parcel = null!;
    Element tiles = null!;
    Action? closed;
    List<BaseGiftableResource> shown = [];
    Routine? unpacking;

    public override UIElementType uiElementType => UIElementType.boxOpening;
    public override bool ClosesWithAll(bool leavesNotices) => !leavesNotices;

    protected override void Build()
    {
        var sheet = MakeFrame(680, 500, hasClose: false);
        parcel = new Picture("Parcel", sheet).Centre(At.Top, 150, 150, 0, ParcelHeight / 2);
        tiles = new Element("Gifts", sheet);
        skip = new Button("Skip", sheet) { Look = null, Active = false, Clicked = UnwrapRest }.Fill();
        take = new Button("Take", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = () => Exit(true) }.Says("PRESENT/TAKE").Pin(At.Bottom, 240, 60, y: -18);
    }

    /// <param name="picture">The model of the parcel.</param>
    /// <param name="closed">Goes on with whatever comes next.</param>
    public void Open(string title, string picture, IEnumerable<BaseGiftableResource> won, Action? closed = null)
    {
        FlyAll();
        (Title, parcel.Model, this.closed, shown) = (title, picture, closed, []);
        foreach (var gift in won.SelectMany(static gift => gift is BundleGiftableResource box ? box.GetBundledGifts() : [gift]))
            if (shown.Find(gift.IsSameAs) is { } same) same.SetGiftAmount(same.GetGiftAmount() + gift.GetGiftAmount()); else shown.Add(gift);
        (parcel.Active, take.Active, skip.Active) = (true, true, false);
        while (tiles.Children.Count > 0) tiles.Children[^1].Destroy();
        foreach (var gift in shown)
        {
            var tile = new NewsTile($"Gift {tiles.Children.Count + 1}", tiles, Theme.GiftTile, NewsTile.PictureOf(gift.GetMainImageForGift()), $"+ {Texts.Number(gift.GetGiftAmount())}", TileWidth, TileHeight, Theme.GiftText) { Zoom = 0 };
            tile.PointerDown = _ => TextTooltip.Open(Texts.Get(gift.GetLocalizationKey()), "");
        }
        var rows = Math.Max(1, (shown.Count + MostInRow - 1) / MostInRow);
        var columns = Math.Max(1, (shown.Count + rows - 1) / rows);
        tiles.Layout = Layout.Grid(columns, Gap);
        tiles.Pin(At.Top, columns * (TileWidth + Gap) - Gap, rows * (TileHeight + Gap), 0, ParcelHeight);
        Frame.Size = Frame.Size with { Y = HeightOf(ParcelHeight + rows * (TileHeight + Gap) + ButtonRoom) };
        Show(preservesHovers: true, whenDone: () => unpacking = Run(Unpack(), realTime: true));
    }

    IEnumerator<float> Unpack()
    {
        SoundsController.Instance.PlayBoxOpen();
        parcel.Animate(0.5f, t => (parcel.Zoom, parcel.Turn) = (1 + 0.12f * MathF.Sin(t * MathF.PI), 6 * MathF.Sin(t * MathF.Tau * 2) * (1 - t)), channel: nameof(parcel.Zoom));
        yield return Routines.RealSeconds(0.45f);
        SoundsController.Instance.PlayReward();
        foreach (var child in tiles.Children.ToArray())
        {
            var tile = (Element)child;
            tile.Animate(Pace.Appear, t => tile.Zoom = t, Ease.Pop, channel: nameof(tile.Zoom));
            yield return Routines.RealSeconds(EachSeconds);
        }
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        unpacking?.Stop();
        FlyAll();
        var next = closed;
        closed = null;
        next?.Invoke();
    }

    void FlyAll()
    {
        for (var i = 0; i < shown.Count; i++) shown[i].SpawnParticle(tiles.Children.ElementAtOrDefault(i) is Element tile ? tile.Area.Centre : Frame.Area.Centre, i * EachSeconds);
        shown = [];
    }
}
