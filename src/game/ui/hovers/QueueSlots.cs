using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A part of a panel that shows the places of a queue in a row. If the queue can have more places, a button for buying another one follows.
/// </summary>
public sealed class QueueSlots : Element
{
    const float SlotSize = 72, Gap = 6;

    readonly float width;
    readonly Action buySlot;
    readonly Icon clock;

    /// <param name="width">The width into which the row must fit, even with the maximum number of places.</param>
    public QueueSlots(string name, SceneObject parent, float width, Action buySlot) : base(name, parent)
    {
        this.width = width;
        this.buySlot = buySlot;
        Layout = Platform.Ui.Layout.Row(Gap, Gap, along: Align.Centre);
        clock = new Icon("Waiting", parent, Icons.Clock) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 30, 30, 8, 6);
    }

    /// <summary>Whether to show a clock in the corner, which means that something in the queue is waiting.</summary>
    public bool HasClock { set => clock.Active = value; }

    /// <param name="price">The price of another place, in diamonds.</param>
    public void Show(int slotCount, int maxSlotCount, int price, Action<Panel, int> fillSlot)
    {
        while (Children.Count > 0) Children[^1].Destroy();
        var canGrow = slotCount < maxSlotCount;
        var slotWidth = MathF.Min(SlotSize, (width - Gap) / Math.Max(1, slotCount + (canGrow ? 1 : 0)) - Gap);
        for (var i = 0; i < slotCount; i++) fillSlot(new Panel($"Slot {i + 1}", this, Theme.Tile).Sized(slotWidth, SlotSize), i);
        if (!canGrow) return;
        var buyButton = new Button("Buy slot", this, Theme.Violet) { Clicked = buySlot, HasMisclickProtection = true }.Sized(slotWidth, SlotSize + Theme.ButtonEdgeHeight);
        new Icon("Plus", buyButton, Symbols.Plus) { HasWhiteRim = true }.Pin(Anchor.Top, 28, 28, y: 9);
        new Label("Price", buyButton, Theme.Outlined(17, Theme.Violet.Outline)) { Text = $"{price}" }.Pin(Anchor.Bottom, 26, 24, -11, -12);
        new Icon("Diamond", buyButton, Icons.Diamond).Pin(Anchor.Bottom, 22, 22, 12, -12);
    }
}
