namespace Wendmoor.Market;

/// <summary>The market's screens with sample offers, for the developers' gallery and for tests.</summary>
static class SampleOffers
{
    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("pharmacy", static hub => hub.Popup<PharmacyPopUpController>()
            .ShowSample(isVisit: false, [CreateOffer(stall: 0, amount: 3, price: 30), CreateSoldOffer(stall: 1, buyer: "larkspur-lodge"),
                CreateOffer(stall: 3, amount: 1, price: 90, isAdvertised: true), CreateSoldOffer(stall: 4, buyer: null)])),
        ("pharmacy-small", static hub => hub.Popup<PharmacyPopUpController>()
            .ShowSample(isVisit: false, [CreateOffer(stall: 0, amount: 3, price: 30)], stallCount: 2)),
        ("pharmacy-visit", static hub => hub.Popup<PharmacyPopUpController>()
            .ShowSample(isVisit: true, [CreateOffer(stall: 0, amount: 5, price: 30), CreateOffer(stall: 1, amount: 2, price: 20, MedicineType.Shot, id: 3),
                CreateSoldOffer(stall: 2, buyer: "pebble-bay"), CreateOffer(stall: 3, amount: 1, price: 55, MedicineType.Syrop, id: 2)])),
        ("pharmacy-modify", static hub => hub.Popup<ModifyOfferPopUp>()
            .Open(CreateOffer(stall: 0, amount: 3, price: 30), hub.Popup<PharmacyPopUpController>())),
        ("pharmacy-board", static hub =>
        {
            AllFeatures.Get<PharmacyMarket>().DailyDeals.Load("Special(1)%2%0.5^1700000000^1");
            hub.Popup<GlobalOffersPopUp>().ShowSample([.. Enumerable.Range(0, 7).Select(static i => CreateAdvert(i))]);
        }),
        ("pharmacy-deal", static hub =>
        {
            var deals = new DailyDealController();
            deals.Load("Special(3)%3%0.6^1700000000^1");
            hub.Popup<DailyDealConfirmationUI>().Open(deals);
        }),
    ];

    static PharmacyOrder CreateOffer(int stall, int amount, int price, MedicineType type = MedicineType.BaseElixir, int id = 4, bool isAdvertised = false)
    {
        PharmacyOrder offer = isAdvertised ? new PharmacyOrderAdvertised { expirationDate = long.MaxValue } : new PharmacyOrderStandard();
        offer.UserID = "sample";
        offer.ID = $"{stall}";
        offer.sortOrder = stall;
        offer.amount = amount;
        offer.pricePerUnit = price;
        offer.medicine = new MedicineRef(type, id);
        return offer;
    }

    static PharmacyOrder CreateSoldOffer(int stall, string? buyer)
    {
        var offer = CreateOffer(stall, amount: 2, price: 120, MedicineType.Balm, id: 1);
        offer.bought = true;
        offer.bougthBuyWise = buyer is null;
        offer.buyerSaveID = buyer;
        if (buyer is not null) offer.buyerUser = new PublicSaveModel { SaveID = buyer, Name = "Larkspur Lodge", Level = 12 };
        return offer;
    }

    static PharmacyOrderAdvertised CreateAdvert(int i)
    {
        string[] sellerIDs = ["larkspur-lodge", "haus-lindenblick", "otters-rest", "pebble-bay", "thistledown", "casa-limone", "willow-bend"];
        var offer = (PharmacyOrderAdvertised)CreateOffer(i, amount: 1 + i * 3 % 5, price: 20 + i * 17, (MedicineType)(i % 5), id: i % 3, isAdvertised: true);
        offer.UserID = sellerIDs[i];
        offer.ownerUser = new PublicSaveModel { SaveID = sellerIDs[i], Name = sellerIDs[i].Replace('-', ' '), Level = 5 + i * 4, TreatmentHelp = i == 2 };
        offer.isVisited = i == 1;
        return offer;
    }
}
