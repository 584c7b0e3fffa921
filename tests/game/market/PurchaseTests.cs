using Wendmoor.Lab;
using Wendmoor.Market;
using Wendmoor.Platform.Services;

namespace Wendmoor.Tests.Market;

public sealed class PurchaseTests : IDisposable
{
    readonly TestEngine engine = new(level: 14);
    readonly HospitalUIController hub;

    public PurchaseTests()
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        engine.Player.ElixirTank = new SceneObject("Tank").Add<ElixirTank>();
        hub = UIController.CreateHospitalUI();
        CognitoEntry.SaveID = "me";
    }

    public void Dispose() => engine.Dispose();

    void OpenScreen(string screenName)
    {
        AllFeatures.Screens.First(screen => screen.Item1 == screenName).Item2(hub);
        engine.Step(60);
    }

    void ClickButton(string button)
    {
        if (Engine.Current.Ui.Find(button) is Button foundButton) foundButton.Click();
        engine.Step(10);
    }

    /// <summary>The first stall offers five elixirs for thirty coins. The medicine on the second is still locked.</summary>
    [Theory]
    [InlineData(100, 10, "70 coins, 5 elixirs")]
    [InlineData(29, 10, "29 coins, 0 elixirs")]
    [InlineData(100, 4, "100 coins, 0 elixirs")]
    public void A_batch_is_bought_only_once_and_only_with_enough_coins_and_room(int coins, int freeSpace, string expected)
    {
        var player = engine.Player;
        var blueElixir = new MedicineRef(MedicineType.BaseElixir, 1);
        var greenElixir = new MedicineRef(MedicineType.BaseElixir, 4);
        player.AddResource(blueElixir, player.GetTankSorageLeftCapacity() - freeSpace, canExceedLimit: true, EconomySource.DebugCheats);
        player.SetCoinAmount(coins);
        OpenScreen("pharmacy-visit");
        foreach (var stall in (int[])[1, 1, 2]) ClickButton($"Stall {stall}/Open");
        Assert.Equal(expected, $"{player.Coins} coins, {player.GetCureCount(greenElixir)} elixirs");
    }

    [Theory]
    [InlineData(ServiceState.Online, true)]
    [InlineData(ServiceState.Offline, false)]
    public void New_offers_on_the_board_are_only_paid_for_once_they_are_there(ServiceState state, bool isPaid)
    {
        hub.Popup<GlobalOffersPopUp>().Open(visitingHospitalName: "");
        engine.Step(60);
        engine.Player.Diamonds = 20;
        OutsideServices.Current.Tables.State = state;
        ClickButton("GlobalOffersPopUp/Refresh at once");
        engine.Step(60);
        Assert.Equal(isPaid ? 20 - MarketSettings.Current.SpeedUpCost : 20, engine.Player.Diamonds);
    }

    [Fact]
    public void Another_place_on_the_board_is_paid_for_and_there()
    {
        hub.Popup<GlobalOffersPopUp>().Open(visitingHospitalName: "");
        engine.Step(60);
        engine.Player.Diamonds = 100;
        var placeCount = engine.Player.GetGlobalOffersSlotsCount();
        ClickButton("More offers/Buy place");
        Assert.Equal((placeCount + 1, true), (engine.Player.GetGlobalOffersSlotsCount(), engine.Player.Diamonds < 100));
    }

    [Fact]
    public void An_advert_refused_by_the_tables_costs_nothing()
    {
        engine.Player.Diamonds = 20;
        OpenScreen("pharmacy-modify");
        OutsideServices.Current.Tables.State = ServiceState.Offline;
        ClickButton("ModifyOfferPopUp/Advertise at once");
        engine.Step(60);
        Assert.Equal((20, false), (engine.Player.Diamonds, hub.Popup<ModifyOfferPopUp>().IsVisible));
    }
}
