using System.Globalization;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Market;

/// <summary>
/// Lets the neighbours trade in the market. Each has a few batches on sale and replaces them every few hours. Now and then, a neighbour looks at
/// one of the player's offers and may buy it.
/// </summary>
public sealed class NeighbourTrade : NeighbourActivity
{
    /// <summary>How long a neighbour's offers stay on sale, in seconds. The player's adverts last just as long.</summary>
    const int OfferSeconds = 3 * 3600;

    const int StallCount = 4, SecondsPerDay = 86400;

    /// <summary>Many neighbours only advertise goods that are unlocked by this level, even if their own level is higher.</summary>
    const int BeginnersLevel = 7;

    public override async Task Simulate(SimulatedPeriod period)
    {
        await ReplaceOffers(period);
        await BuyFromPlayer(period);
    }

    // Selling ------------------------------------------------------------------------------------------------------------

    static async Task ReplaceOffers(SimulatedPeriod period)
    {
        List<PharmacyOrderAdvertised> adverts = [];
        List<PharmacyOrderStandard> standardOffers = [];
        HashSet<string> sellers = [];
        foreach (var neighbour in period.Neighbours)
        {
            var batchOffsetSeconds = period.CreateRandom(neighbour, "opens").Below(OfferSeconds);
            var batch = (period.Now - batchOffsetSeconds) / OfferSeconds;
            var startTime = batch * OfferSeconds + batchOffsetSeconds;
            if (neighbour.PublicSave.lastStandardOfferAdd == startTime) continue;
            sellers.Add(neighbour.ID);
            for (var stall = 0; stall < StallCount; stall++)
            {
                if (CreateOffer(period, neighbour, batch, batchOffsetSeconds, stall) is not { } offer) continue;
                if (IsAdvertised(stall)) adverts.Add(offer.ToAdvertised()); else standardOffers.Add(offer);
            }
            neighbour.PublicSave.lastPromotionOfferAdd = neighbour.PublicSave.lastStandardOfferAdd = startTime;
        }
        if (sellers.Count == 0) return;
        // Delete everything else that these neighbours have on sale. It may come from another hospital on this device, for which they put up other
        // offers at other times.
        await CloudTables.SaveAll(standardOffers, await FindOldOffers(sellers, standardOffers));
        await CloudTables.SaveAll(adverts, await FindOldOffers(sellers, adverts));
        // Save the promotions last, so that none refers to an offer that doesn't exist yet.
        var promotions = adverts.ConvertAll(PromotionService.CreatePromotion);
        var oldPromotions = (await CloudTables.Query<PromotionData>(PromotionData.SharedKey))
            .FindAll(old => sellers.Contains(old.UserID) && !promotions.Exists(promotion => promotion.UUID == old.UUID));
        await CloudTables.SaveAll(promotions, oldPromotions.ConvertAll(static old => (PromotionData.SharedKey, old.UUID)));
    }

    static async Task<List<(string, string)>> FindOldOffers<T>(IReadOnlyCollection<string> sellers, List<T> newOffers) where T : PharmacyOrder =>
        [.. (await CloudTables.QueryAll<T>(sellers)).Select(static offer => (offer.UserID, offer.ID))
            .Except(newOffers.Select(static offer => (offer.UserID, offer.ID)))];

    static bool IsAdvertised(int stall) => stall == 0;

    /// <summary>
    /// Returns an offer without goods. Its keys depend on the neighbour, the stall and the period, so that it isn't put up twice if the period is
    /// simulated again.
    /// </summary>
    static PharmacyOrderStandard CreateEmptyOffer(SimulatedPeriod period, Neighbour neighbour, long batchIndex, int batchOffsetSeconds, int stall)
    {
        var startTime = batchIndex * OfferSeconds + batchOffsetSeconds;
        var random = period.CreateRandom(neighbour, $"offer {batchIndex} {stall}");
        return new()
        {
            UserID = neighbour.ID, sortOrder = stall, expirationDate = startTime + OfferSeconds,
            ID = DateTime.UnixEpoch.AddSeconds(startTime + stall).ToString(CultureInfo.InvariantCulture),
            UUID = $"{CreateHexDigits()}{CreateHexDigits()}-{CreateHexDigits()}-4{random.Below(0x1000):x3}-a{random.Below(0x1000):x3}-{CreateHexDigits()}{CreateHexDigits()}{CreateHexDigits()}",
        };

        string CreateHexDigits() => $"{random.Below(0x10000):x4}";
    }

    /// <summary>Returns the new offer, or null if the stall stays empty this time.</summary>
    static PharmacyOrderStandard? CreateOffer(SimulatedPeriod period, Neighbour neighbour, long batchIndex, int batchOffsetSeconds, int stall)
    {
        var random = period.CreateRandom(neighbour, $"goods {batchIndex} {stall}");
        if (stall > 1 && random.NextBool(0.4f)) return null;
        var isTool = stall > 0 && random.NextBool(0.12f);
        var level = stall == 0 && period.CreateRandom(neighbour, "shows").NextBool(0.6f) ? Math.Min(neighbour.Level, BeginnersLevel) : neighbour.Level;
        MedicineDatabaseEntry[] goods = [.. GameData.Current.Medicines.GetUnlocked(level)
            .Where(medicine => isTool ? medicine.reference.type == MedicineType.Special : medicine.reference.type < MedicineType.BasePlant)];
        if (goods.Length == 0) return null;
        var medicine = random.Pick(goods);
        var offer = CreateEmptyOffer(period, neighbour, batchIndex, batchOffsetSeconds, stall);
        var (minFactor, maxFactor) = neighbour.Temperament switch
        {
            Temperament.Generous => (0.6f, 1.05f),
            Temperament.Thrifty => (0.95f, 1.4f),
            Temperament.Collector => (0.85f, 1.3f),
            _ => (0.75f, 1.25f),
        };
        offer.medicine = medicine.reference;
        offer.requiredLevel = medicine.minimumLevel;
        offer.amount = isTool ? 1 : 1 + random.Below(medicine.defaultPrice < 40 ? 8 : 3);
        offer.pricePerUnit = Math.Clamp((int)MathF.Round(offer.UsualPrice * random.Between(minFactor, maxFactor)), Math.Max(1, medicine.minPrice),
            medicine.maxPrice * offer.amount);
        return offer;
    }

    // Buying -------------------------------------------------------------------------------------------------------------

    // The average time until another neighbour looks at one of the player's offers, while it is advertised and at other times.
    const float AdvertisedIntervalMinutes = 8, StandardIntervalMinutes = 35;

    /// <summary>
    /// The highest price that a neighbour ever pays, as a multiple of the usual price. Only those who need something badly pay this much.
    /// </summary>
    const float MaxPriceFactor = 1.3f;

    sealed record PossiblePurchase(long Time, Neighbour Buyer, PharmacyOrder Offer);

    static async Task BuyFromPlayer(SimulatedPeriod period)
    {
        var offers = await PharmacyManager.RefreshUserOrders(period.PlayerID);
        var purchases = offers.All.Where(static offer => offer is { IsSold: false, medicine: not null })
            .SelectMany(offer => FindPossiblePurchases(period, offer)).OrderBy(static purchase => purchase.Time).ToList();
        if (purchases.Count == 0) return;
        var publicSave = await PublicSaveConnector.LoadAsync(period.PlayerID);
        var budget = Budget.Load(period.PlayerID, coinsPerDay: GetDailyBudget(publicSave?.Level ?? BeginnersLevel), period.Now);
        try
        {
            foreach (var purchase in purchases)
            {
                if (purchase.Offer.bought || budget.GetCoins(purchase.Time) <= 0) continue;
                purchase.Offer.bought = true;
                // The offer may have been sold or withdrawn in the meantime.
                if (!await PharmacyOrderConnector.MarkAsBoughtAsync(purchase.Offer, purchase.Buyer.ID)) continue;
                budget.Spend(purchase.Offer.pricePerUnit, purchase.Time);
            }
        }
        finally { budget.Save(); }
    }

    /// <summary>
    /// Returns the neighbours who would buy the offer in this period, in order of time. All neighbours share a budget. If it is used up when the
    /// first one comes, a later one may buy the offer.
    /// </summary>
    static IEnumerable<PossiblePurchase> FindPossiblePurchases(SimulatedPeriod period, PharmacyOrder offer)
    {
        var priceFactor = offer.pricePerUnit / (float)Math.Max(1, offer.UsualPrice);
        var time = (double)(offer.expirationDate - OfferSeconds);
        if (priceFactor > MaxPriceFactor) yield break;
        // If the device's clock was ahead when the offer was put up, the offer seems to come from the future, and nobody would look at it for a
        // long time. Treat it as if it had been put up a day or two ago.
        if (time > period.Now) time -= SecondsPerDay * Math.Ceiling((time - period.Now) / SecondsPerDay + 1);
        var random = SimulatedPeriod.CreateRandom(period.PlayerID, offer.ID, "passes by");
        while (true)
        {
            var minutes = offer is PharmacyOrderAdvertised && time < offer.expirationDate ? AdvertisedIntervalMinutes : StandardIntervalMinutes;
            time += 60 * minutes * -Math.Log(1 - random.NextFloat());
            if (time > period.Now) yield break;
            var neighbour = random.Pick(period.Neighbours);
            var isUrgent = random.NextBool(0.12f);
            var maxFactor = random.Between(0.45f, 1.08f);
            if (neighbour.Temperament is Temperament.Thrifty) maxFactor *= 0.9f;
            if (time > period.From && neighbour.Level >= offer.requiredLevel
                && priceFactor <= (isUrgent ? MaxPriceFactor : maxFactor)) yield return new((long)time, neighbour, offer);
        }
    }

    /// <summary>Returns how many coins all neighbours together can spend per day on the goods of a player of this level.</summary>
    public static int GetDailyBudget(int level) => 120 + 45 * level;

    /// <summary>
    /// The money that the neighbours can spend on the player's goods. It grows gradually, up to the amount for one day. As long as any is left,
    /// they can buy a whole batch, even one that costs more. The balance is then negative, and it takes longer until they can buy something
    /// again.
    /// </summary>
    sealed class Budget(string key, int coinsPerDay)
    {
        double coins;
        long updatedAt;

        public static Budget Load(string playerID, int coinsPerDay, long now)
        {
            var budget = new Budget("market:" + playerID, coinsPerDay);
            // Example: "310;1760000000" means that there were 310 coins left at this time, which is given in seconds since 1970.
            if (Preferences.GetString(budget.key).Split(';') is [var coinsText, var timeText]
                && SaveText.TryParse(coinsText, out int savedCoins) && SaveText.TryParse(timeText, out long savedTime))
            {
                budget.coins = savedCoins;
                budget.updatedAt = new StoredTime(savedTime).GetValidPastTime(now);
            }
            else
            {
                budget.coins = coinsPerDay;
                budget.updatedAt = now;
            }
            return budget;
        }

        readonly string key = key;

        public double GetCoins(long now)
        {
            if (now > updatedAt)
            {
                coins = Math.Min(coinsPerDay, coins + (double)coinsPerDay * (now - updatedAt) / SecondsPerDay);
                updatedAt = now;
            }
            return coins;
        }

        public void Spend(int price, long now) => coins = GetCoins(now) - price;
        public void Save() => Preferences.SetString(key, SaveText.Join(';', (int)coins, updatedAt));
    }
}
