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
    Button? buyButton;
    Label? priceLabel;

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
    /// <param name="getContents">Returns everything that the place with this index shows, for example a record.</param>
    /// <param name="fillSlot">Shows the contents of a place. Only called if they have changed.</param>
    public void Show<T>(int slotCount, int maxSlotCount, int price, Func<int, T> getContents, Action<Panel, T> fillSlot)
    {
        this.ShowContents((Count: slotCount, CanGrow: slotCount < maxSlotCount), static (row, slots) => row.AddSlots(slots.Count, slots.CanGrow));
        for (var i = 0; i < slotCount; i++) ((Panel)Children[i]).ShowContents(getContents(i), fillSlot);
        if (!buyButton.IsAlive()) return;
        priceLabel!.Text = $"{price}";
        buyButton.Offer = price;
    }

    void AddSlots(int slotCount, bool canGrow)
    {
        var slotWidth = MathF.Min(SlotSize, (width - Gap) / Math.Max(1, slotCount + (canGrow ? 1 : 0)) - Gap);
        for (var i = 0; i < slotCount; i++) new Panel($"Slot {i + 1}", this, Theme.Tile).Sized(slotWidth, SlotSize);
        if (!canGrow) return;
        buyButton = new Button("Buy slot", this, Theme.Violet) { Clicked = buySlot, HasMisclickProtection = true }
            .Sized(slotWidth, SlotSize + Theme.ButtonEdgeHeight);
        new Icon("Plus", buyButton, Symbols.Plus) { HasWhiteRim = true }.Pin(Anchor.Top, 28, 28, y: 9);
        priceLabel = new Label("Price", buyButton, Theme.Outlined(17, Theme.Violet.Outline)).Pin(Anchor.Bottom, 26, 24, -11, -12);
        new Icon("Diamond", buyButton, Icons.Diamond).Pin(Anchor.Bottom, 22, 22, 12, -12);
    }
}
