using static Wendmoor.Shop.DiamondCostCalculator;

namespace Wendmoor.Tests.Shop;

public sealed class DiamondCostTests
{
    [Theory]
    [InlineData(60, 1)]
    [InlineData(600, 2)]
    [InlineData(1800, 3)]
    [InlineData(3599, 4)]
    [InlineData(3600, 4)]
    [InlineData(7200, 5)]
    [InlineData(14400, 7)]
    [InlineData(86400, 23)]
    public void Finishing_a_longer_action_costs_more(float duration, int price) =>
        Assert.Equal((price, price), (GetCostForAction(duration, duration), GetCostForCase(duration, duration)));

    [Theory]
    [InlineData(60, 1)]
    [InlineData(600, 2)]
    [InlineData(3600, 8)]
    [InlineData(7199, 16)]
    [InlineData(7200, 16)]
    [InlineData(14400, 20)]
    [InlineData(86400, 64)]
    public void Finishing_a_longer_construction_costs_more(float duration, int price)
    {
        using var game = new TestEngine();
        Assert.Equal(price, GetCostForBuilding(duration, duration, "PurpleDoc"));
    }

    [Fact]
    public void The_price_depends_on_the_remaining_time_and_is_never_zero()
    {
        using var game = new TestEngine();
        Assert.Equal((12, 58), (GetCostForAction(timeRemaining: 43200, baseTime: 86400), GetCostForBuilding(timeRemaining: 86400, baseTime: 172800)));
        Assert.Equal((1, 1, 1, 1), (GetCostForAction(timeRemaining: 0, baseTime: 600), GetCostForBuilding(timeRemaining: 0, baseTime: 600),
            GetCostForCase(timeRemaining: 0, baseTime: 600), GetCostForAction(timeRemaining: 0, baseTime: 0)));
        Assert.Equal((0, 2), (GetCostForAction(timeRemaining: 600, baseTime: 600, "BlueDoc", isTutorial: true), GetCostForAction(timeRemaining: 600, baseTime: 600, "BlueDoc")));
        Assert.Equal((0, 2), (GetCostForBuilding(timeRemaining: 600, baseTime: 600, "GreenDoc"), GetCostForBuilding(timeRemaining: 600, baseTime: 600, "RedDoc")));
    }

    [Theory]
    [InlineData(1, 180, 17)]
    [InlineData(2, 181, 17)]
    [InlineData(10, 233, 13)]
    [InlineData(20, 441, 7)]
    [InlineData(50, 2249, 2)]
    public void Coins_are_cheaper_at_later_levels(int level, int baseCoinAmount, int costOfHundredCoins)
    {
        using var game = new TestEngine(level);
        Assert.Equal((baseCoinAmount, costOfHundredCoins), (GetBaseIAPCoinAmount(), GetMissingCoinsCost(missingCoinsAmount: 100)));
    }

    [Fact]
    public void Land_queue_slots_and_energy_have_the_expected_prices()
    {
        using var game = new TestEngine();
        Assert.Equal([23, 63, 105, 149, 586, 1180],
            new[] { 0, 1, 2, 3, 10, 15 }.Select(boughtAreaCount => (int)MathF.Round(CalculateExpansionCost(boughtAreaCount))));
        Assert.Equal((0, 23, 105, 1180),
            (GetExpansionCost(ExpansionType.Clinic, tutorialMode: true), GetExpansionCost(ExpansionType.Clinic, tutorialMode: false),
            GetExpansionCost(ExpansionType.Lab, tutorialMode: true), GetExpansionCost(ExpansionType.MaternityClinic, tutorialMode: true)));
        Assert.Equal((3, 15, 3, 7, 14),
            (GetQueueSlotCost(0), GetQueueSlotCost(4), GetPharmacyMoreOffersCost(0), GetPharmacyMoreOffersCost(2), GetMissingPositiveCost(7)));
    }
}
