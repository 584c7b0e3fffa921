using System.Diagnostics;
using Wendmoor.Market;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Market;

[Collection(nameof(NonParallelTests))]
public sealed class OfferBoardSpeedTests
{
    const int OfferCount = 5000, SellerCount = 1250;

    [Fact]
    public void The_board_opens_quickly_however_many_offers_there_are()
    {
        using var engine = new Engine(new TestClock());
        CognitoEntry.SaveID = "me";
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        var random = new RandomGenerator(5);
        PharmacyOrderAdvertised[] adverts = [.. Enumerable.Range(0, OfferCount).Select(i => new PharmacyOrderAdvertised
        {
            UserID = $"seller {i % SellerCount}", ID = $"{i}", UUID = $"{random.Below(0x1000000):x8}-{i:x4}", medicine = new MedicineRef(MedicineType.Balm, 0),
            amount = 3, pricePerUnit = 40, requiredLevel = 1 + i % 30, expirationDate = long.MaxValue,
        })];
        WaitFor(CloudTables.SaveAll(adverts));
        WaitFor(CloudTables.SaveAll([.. adverts.Select(PromotionService.CreatePromotion)]));
        WaitFor(PublicSaveConnector.SaveAllAsync(
            [.. Enumerable.Range(0, SellerCount).Select(static i => new PublicSaveModel { SaveID = $"seller {i}", Name = $"Hospital {i}" })]));

        var durations = new List<double>();
        // Other programs may slow an attempt down, so the test only fails if every attempt takes too long.
        while (durations.Count < 40 && (durations.Count == 0 || durations[^1] >= 100))
        {
            var noticeboard = new Noticeboard();
            var start = Stopwatch.GetTimestamp();
            WaitFor(noticeboard.GetActualGlobalOffers());
            durations.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Assert.Equal(16, noticeboard.orders!.Select(static order => order.ownerUser!.Name).Distinct().Count());
        }
        Assert.True(durations[^1] < 100, $"It took {durations.Min():0} ms at least, the first time {durations[0]:0}.");
    }
}
