using Wendmoor.Lab;
using Wendmoor.Market;

namespace Wendmoor.Tests;

/// <summary>Tests of the popup in which the player sets the price of an offer.</summary>
public sealed class PricingTests : IDisposable
{
    readonly TestEngine game = new(level: 14);

    public void Dispose() => game.Dispose();

    /// <summary>Choosing a smaller batch can reduce the price to less than the minimum.</summary>
    [Fact]
    public void A_price_below_the_minimum_can_be_raised_at_once_and_up_to_the_maximum()
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        game.Player.ElixirStore = new SceneObject("Storage").Add<ElixirStorage>();
        game.Player.ElixirTank = new SceneObject("Tank").Add<ElixirTank>();
        var hub = UIController.CreateHospitalUI();
        var syrup = new MedicineRef(MedicineType.Syrop, 1);
        game.Player.AddResource(syrup, 10, canExceedLimit: true, EconomySource.Tutorial);
        var popup = hub.Popup<CreateOfferPopUp>();
        popup.Open(stall: 0, isElixirTank: false, pharmacyPopUp: null!);
        game.Step(40);
        PressButton("Price/Less", times: 200);
        PressButton("Amount/Less", times: 9);
        var lowestPrice = ShownPrice;
        PressButton("Price/More", times: 2);
        Assert.Equal(lowestPrice + 2, ShownPrice);
        PressButton("Price/More", times: 500);
        Assert.Equal(syrup.Entry.maxPrice, ShownPrice);
    }

    static int ShownPrice => int.Parse(((Label)Engine.Current.Ui.Find("Price/Value")!).Text, System.Globalization.CultureInfo.InvariantCulture);

    static void PressButton(string button, int times)
    {
        for (var i = 0; i < times; i++) KeyboardNavigation.Press(Engine.Current.Ui.Find(button)!);
    }
}
