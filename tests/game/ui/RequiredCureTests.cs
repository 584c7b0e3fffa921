using Wendmoor.Art;

namespace Wendmoor.Tests;

public sealed class RequiredCureTests
{
    [Fact]
    public void A_slot_shows_the_medicine_only_if_it_is_known()
    {
        using var game = new TestEngine();
        var slot = new RequiredCureUI("Slot", Engine.Current.Ui.Popups);
        var pressCount = 0;
        bool IsPartVisible(string part) => Engine.Current.Ui.Find($"Slot/{part}") is not null;
        slot.Initialize(data: null);
        Assert.False(slot.Active);
        slot.Initialize(new(new KnownRequiredCureViewStrategy(), Icons.Coin, () => pressCount++));
        Assert.Equal((true, false), (IsPartVisible("Medicine"), IsPartVisible("Unknown")));
        slot.Initialize(new(new UnknownRequiredCureViewStrategy(), Icons.Coin, () => pressCount += 10));
        Assert.Equal((false, true), (IsPartVisible("Medicine"), IsPartVisible("Unknown")));
        slot.PointerDown!(default);
        Assert.Equal(10, pressCount);
    }
}
