namespace Wendmoor.Tests;

public class ExpansionTests
{
    static TestHospital CreateHospital(int level, int coins)
    {
        var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = level, CoinAmount = coins });
        UIController.CreateHospitalUI();
        Step(hospital, 3);
        return hospital;
    }

    static void Step(TestHospital hospital, int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            hospital.Engine.Step();
            hospital.Engine.BeginDraw(Engine.StepSeconds);
        }
    }

    [Fact]
    public void Each_plot_costs_the_next_price_in_the_list()
    {
        using var hospital = CreateHospital(level: 10, coins: 100_000);
        int BuyPlotAndGetPrice(HospitalArea kind, int id)
        {
            var initialCoins = GameState.Get().GetCoinAmount();
            var land = hospital.Map.GetArea(kind)!.GetAreaToBuy(id)!;
            var rect = land.GetRectangles()[0].rect;
            hospital.Map.OnTilePress(new Vector2i(rect.x + 1, rect.y + 1));
            Assert.True(hospital.Map.ConfirmPurchase(onBought: null, onResigned: null));
            return initialCoins - GameState.Get().GetCoinAmount();
        }
        var expansionOrder = SiteLayout.Hospital.expansionOrder;
        Assert.Equal([23, 63, 105, 149], expansionOrder["HospitalClinic"][..4].Select(id => BuyPlotAndGetPrice(HospitalArea.Clinic, id)));
        Assert.Equal([105, 196, 300, 427], expansionOrder["Laboratory"][..4].Select(id => BuyPlotAndGetPrice(HospitalArea.Laboratory, id)));
        Assert.Equal(4, hospital.Map.CountBoughtAreas(HospitalArea.Clinic));
        // The last two plots were dearer, and brought more experience than the others.
        Assert.Equal(6 * 2 + 3 + 4, GameState.Get().GetExperienceAmount());
    }

    [Theory]
    [InlineData(5, 1000, 54)]   // the level is too low
    [InlineData(10, 22, 54)]    // a coin is missing
    [InlineData(10, 1000, 40)]  // the plot doesn't border the clinic
    public void Land_is_not_sold_if_the_level_the_coins_or_its_position_dont_allow_it(int level, int coins, int id)
    {
        using var hospital = CreateHospital(level, coins);
        var rect = hospital.Map.GetArea(HospitalArea.Clinic)!.GetAreaToBuy(id)!.GetRectangles()[0].rect;
        hospital.Map.OnTilePress(new Vector2i(rect.x, rect.y));
        Step(hospital, 3);
        Assert.Equal(level >= 6 && id == 54, UIController.Current!.FindPopup<ExpandPopUpController>() is { IsVisible: true });
        // A plot that isn't for sale is only outlined for a moment.
        var outline = hospital.Map.Object.Find("expand border")!;
        Assert.Equal(level < 6 || id == 40, outline.Active);
        Step(hospital, 60);
        Assert.False(outline.Active);
        if (level >= 6) Assert.False(hospital.Map.ConfirmPurchase(onBought: null, onResigned: null));
        Assert.Equal((0, coins), (hospital.Map.CountBoughtAreas(HospitalArea.Clinic), GameState.Get().GetCoinAmount()));
    }

    [Theory]
    [InlineData(true, "FREE")]
    [InlineData(false, "23")]
    public void The_button_for_free_land_pulses(bool isFree, string price)
    {
        using var hospital = CreateHospital(level: 10, coins: 1000);
        hospital.Map.ExpansionIsFree = isFree;
        hospital.Map.OnTilePress(new Vector2i(31, 26));
        Step(hospital, 3);
        var confirmButton = (Button)hospital.Engine.Ui.Find(isFree ? "ExpandPopUpController/Take" : "ExpandPopUpController/Confirm")!;
        Assert.Equal((price, isFree), (confirmButton.Text, confirmButton.Get<PulseEffect>()?.IsPulsing(confirmButton) == true));
    }

    [Fact]
    public void Bought_land_has_no_wall_to_its_neighbour_and_brings_experience()
    {
        using var hospital = CreateHospital(level: 10, coins: 1000);
        var tileInClinic = new Vector2i(31, 29);
        var tileOnPlot = new Vector2i(31, 26);
        int GetPathLength(Vector2i from, Vector2i to) => hospital.Ground.GetPath(from, to, PathType.Default, isPathForPatient: true)!.path.Count;
        Assert.True(GetPathLength(tileInClinic, tileOnPlot) > 30);
        hospital.Map.OnTilePress(tileOnPlot);
        Assert.True(hospital.Map.ConfirmPurchase(onBought: null, onResigned: null));
        Assert.Equal(4, GetPathLength(tileInClinic, tileOnPlot));
        Assert.Equal(2, GameState.Get().GetExperienceAmount());
        Assert.Equal(HospitalArea.Clinic, hospital.Map.GetAreaTypeFromPosition(tileOnPlot));
    }
}
