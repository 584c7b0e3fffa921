using Wendmoor.Market;

namespace Wendmoor.Tests.Market;

public sealed class OfferBoardTests
{
    /// <summary>In the expected text, "D" is the daily deal, "-" is an empty place, and a number is an offer.</summary>
    [Theory]
    [InlineData(10, 2, "0 1 D 3 4 5 6 7")]
    [InlineData(3, 5, "0 1 2 D - - - -")]
    [InlineData(0, 3, "D - - - - - - -")]
    [InlineData(8, 8, "0 1 2 3 4 5 6 7 D")]
    public void The_daily_deal_has_its_own_place_on_the_board(int offerCount, int dealIndex, string expected)
    {
        using var engine = new TestEngine(level: 12);
        engine.Player.GlobalOffersSlotsCount = 8;
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        var hub = UIController.CreateHospitalUI();
        var market = AllFeatures.Get<PharmacyMarket>();
        var now = ServerTime.time.GetUnixServerTime();
        market.DailyDeals.Load($"Special(1)%2%0.5^{now}^{dealIndex}");
        market.Board.LoadState(new Save
        {
            PharmacyLastRefreshBoardTime = now,
            PharmacyOffers = [.. Enumerable.Range(0, offerCount).Select(static i => new PharmacyOrderAdvertised
            {
                UserID = $"{i}", ID = $"{i}", UUID = $"{i}", medicine = new MedicineRef(MedicineType.Balm, 0), amount = 3, pricePerUnit = 40, requiredLevel = 1,
            }.ToString())],
        }, new NullableTimePassedObject());

        hub.Popup<GlobalOffersPopUp>().Open(visitingHospitalName: "");
        engine.Step(40);

        var shownCards = Engine.Current.Ui.Find("Offers/Content")!.Children.Where(static card => card.Name != "More offers")
            .Select(static card => card.Name == "Deal of the day" ? "D" : card.Name.StartsWith("Empty", StringComparison.Ordinal) ? "-" : card.Name);
        Assert.Equal(expected, string.Join(' ', shownCards));
    }
}
