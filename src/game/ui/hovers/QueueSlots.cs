using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A part of a panel that shows the places of a queue in a row, followed by a button that buys another place.</summary>
public sealed class QueueSlots : Element
{
    const float Side = 72, Gap = 6;

    readonly float width;
    readonly Action buyNext;
    readonly Icon clock;

    /// <param name="width">The width into which the row must fit, even with the maximum number of places.</param>
    public QueueSlots(string name, SceneObject parent, float width, Action buyNext) : base(name, parent)
    {
        this.width = width;
        this.buyNext = buyNext;
        Layout = Platform.Ui.Layout.Row(Gap, Gap, along: Align.Centre);
        clock = new Icon("Waiting", parent, Icons.Clock) { HasRim = true }.Centre(Anchor.TopLeft, 30, 30, 8, 6);
    }

    /// <summary>Whether to show a clock in the corner. It means that something in the queue is waiting.</summary>
    public bool HasClock { set => clock.Active = value; }

    /// <param name="price">The price of another place, in diamonds.</param>
    public void Show(int places, int maxPlaces, int price, Action<Panel, int> fill)
    {
        while (Children.Count > 0) Children[^1].Destroy();
        var canGrow = places < maxPlaces;
        var side = MathF.Min(Side, (width - Gap) / Math.Max(1, places + (canGrow ? 1 : 0)) - Gap);
        for (var i = 0; i < places; i++) fill(new Panel($"Slot {i + 1}", this, Theme.Tile).Sized(side, Side), i);
        if (!canGrow) return;
        var offer = new Button("Buy slot", this, Theme.Violet) { Clicked = buyNext, IsExpensive = true }.Sized(side, Side + Theme.Lip);
        new Icon("Plus", offer, Symbols.Plus) { HasRim = true }.Pin(Anchor.Top, 28, 28, y: 9);
        new Label("Price", offer, Theme.Outlined(17, Theme.Violet.Outline)) { Text = $"{price}" }.Pin(Anchor.Bottom, 26, 24, -11, -12);
        new Icon("Diamond", offer, Icons.Diamond).Pin(Anchor.Bottom, 22, 22, 12, -12);
    }
}
