using System.Globalization;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Market;

/// <summary>
/// Lets the neighbours trade in the market. Each has a few batches on sale and replaces them every few hours. Now and then, one of them looks at
/// an offer of the player and buys it if the price is acceptable and the neighbours have money left.
/// </summary>
public sealed class Trade : Habit
{
    /// <summary>The number of seconds for which a neighbour's offers stay on sale, and for which an offer is advertised.</summary>
    const int Turn = 3 * 3600;

    const int Stalls = 4, Day = 86400;

    /// <summary>
    /// Many neighbours only advertise goods that players have unlocked by this level. The others advertise anything that is unlocked at their own
    /// level.
    /// </summary>
    const int BeginnersLevel = 7;

    public override async Task Live(Meanwhile meanwhile)
    {
        await Sell(meanwhile);
        await Buy(meanwhile);
    }

    // Selling ------------------------------------------------------------------------------------------------------------

    static async Task Sell(Meanwhile meanwhile)
    {
        List<PharmacyOrderAdvertised> adverts = [];
        List<PharmacyOrderStandard> standard = [];
        List<(string, string)> oldAdverts = [], oldStandard = [], oldPromotions = [];
        foreach (var who in meanwhile.Neighbours)
        {
            var phase = meanwhile.DiceFor(who, "opens").Below(Turn);
            long before = (meanwhile.From - phase) / Turn, now = (meanwhile.Now - phase) / Turn;
            if (before == now) continue;
            for (var stall = 0; stall < Stalls; stall++)
            {
                var old = Blank(meanwhile, who, before, phase, stall);
                if (IsAdvertised(stall)) oldPromotions.Add((PromotionData.All, old.UUID!));
                (IsAdvertised(stall) ? oldAdverts : oldStandard).Add((who.ID, old.ID));
                if (Offer(meanwhile, who, now, phase, stall) is not { } offer) continue;
                if (IsAdvertised(stall)) adverts.Add(offer.ToAdvertised()); else standard.Add(offer);
            }
            who.Card.lastPromotionOfferAdd = who.Card.lastStandardOfferAdd = now * Turn + phase;
        }
        await CloudTables.SaveAll(standard, oldStandard);
        await CloudTables.SaveAll(adverts, oldAdverts);
        // Save the promotions last, so that none refers to an offer that doesn't exist yet.
        await CloudTables.SaveAll([.. adverts.Select(PromotionDesk.Of)], oldPromotions);
    }

    static bool IsAdvertised(int stall) => stall == 0;

    /// <summary>
    /// Returns an offer without goods. Its keys depend on the neighbour, the stall and the period, so that an old offer can be found again.
    /// </summary>
    static PharmacyOrderStandard Blank(Meanwhile meanwhile, Neighbour who, long turn, int phase, int stall)
    {
        var (begin, key) = (turn * Turn + phase, meanwhile.DiceFor(who, $"offer {turn} {stall}"));
        return new()
        {
            UserID = who.ID, sortOrder = stall, expirationDate = begin + Turn,
            ID = DateTime.UnixEpoch.AddSeconds(begin + stall).ToString(CultureInfo.InvariantCulture),
            UUID = $"{Digits()}{Digits()}-{Digits()}-4{key.Below(0x1000):x3}-a{key.Below(0x1000):x3}-{Digits()}{Digits()}{Digits()}",
        };

        string Digits() => $"{key.Below(0x10000):x4}";
    }

    /// <summary>Returns the new offer, or null if the stall stays empty this time.</summary>
    static PharmacyOrderStandard? Offer(Meanwhile meanwhile, Neighbour who, long turn, int phase, int stall)
    {
        var dice = meanwhile.DiceFor(who, $"goods {turn} {stall}");
        if (stall > 1 && dice.Happens(0.4f)) return null;
        var isTool = stall > 0 && dice.Happens(0.12f);
        var level = stall == 0 && meanwhile.DiceFor(who, "shows").Happens(0.6f) ? Math.Min(who.Level, BeginnersLevel) : who.Level;
        MedicineDatabaseEntry[] goods = [.. GameData.Current.Medicines.KnownAt(level)
            .Where(medicine => isTool ? medicine.reference.type == MedicineType.Special : medicine.reference.type < MedicineType.BasePlant)];
        if (goods.Length == 0) return null;
        var medicine = dice.Of(goods);
        var offer = Blank(meanwhile, who, turn, phase, stall);
        var (least, most) = who.Temperament switch
        {
            Temperament.Generous => (0.6f, 1.05f),
            Temperament.Thrifty => (0.95f, 1.4f),
            Temperament.Collector => (0.85f, 1.3f),
            _ => (0.75f, 1.25f),
        };
        (offer.medicine, offer.requiredLevel, offer.amount) =
            (medicine.reference, medicine.minimumLevel, isTool ? 1 : 1 + dice.Below(medicine.defaultPrice < 40 ? 8 : 3));
        offer.pricePerUnit = Math.Clamp((int)MathF.Round(offer.UsualPrice * dice.Between(least, most)), Math.Max(1, medicine.minPrice),
            medicine.maxPrice * offer.amount);
        return offer;
    }

    // Buying -------------------------------------------------------------------------------------------------------------

    // How often a neighbour looks at an offer of the player, on average: every OnBoard minutes while it is advertised, otherwise every OnStall minutes.
    const float OnBoard = 8, OnStall = 35;

    /// <summary>
    /// The highest price that a neighbour ever pays, as a multiple of the usual price. Only those who need something badly pay this much.
    /// </summary>
    const float Most = 1.3f;

    sealed record Look(long At, Neighbour By, PharmacyOrder Offer);

    static async Task Buy(Meanwhile meanwhile)
    {
        var offers = await PharmacyManager.RefreshUserOrders(meanwhile.PlayerID);
        var looks = offers.All.Where(static offer => offer is { IsSold: false, medicine: not null })
            .SelectMany(offer => Looks(meanwhile, offer)).OrderBy(static look => look.At).ToList();
        if (looks.Count == 0) return;
        var card = await PublicSaveConnector.LoadAsync(meanwhile.PlayerID);
        var purse = Purse.Of(meanwhile.PlayerID, perDay: CoinsPerDay(card?.Level ?? BeginnersLevel), meanwhile.Now);
        try
        {
            foreach (var look in looks)
            {
                if (look.Offer.bought || purse.At(look.At) <= 0) continue;
                look.Offer.bought = true;
                // The player may have withdrawn the offer in the meantime.
                if (!await PharmacyOrderConnector.BuyAsync(look.Offer, look.By.ID)) continue;
                purse.Pay(look.Offer.pricePerUnit, look.At);
            }
        }
        finally { purse.Keep(); }
    }

    /// <summary>
    /// Returns the neighbours who would have bought the offer in this period. The offer goes to the first of them, or to a later one if the
    /// neighbours have no money left at that time.
    /// </summary>
    static IEnumerable<Look> Looks(Meanwhile meanwhile, PharmacyOrder offer)
    {
        var (share, at) = (offer.pricePerUnit / (float)Math.Max(1, offer.UsualPrice), (double)(offer.expirationDate - Turn));
        if (share > Most) yield break;
        // If the device's clock was ahead when the offer was put up, the offer seems to come from the future, and nobody would look at it for a
        // long time. Treat it as if it had been put up a day or two ago.
        if (at > meanwhile.Now) at -= Day * Math.Ceiling((at - meanwhile.Now) / Day + 1);
        var dice = Meanwhile.DiceFor(meanwhile.PlayerID, offer.ID, "passes by");
        while (true)
        {
            var minutes = offer is PharmacyOrderAdvertised && at < offer.expirationDate ? OnBoard : OnStall;
            at += 60 * minutes * -Math.Log(1 - dice.Share());
            if (at > meanwhile.Now) yield break;
            var (who, needsIt, gives) = (dice.Of(meanwhile.Neighbours), dice.Happens(0.12f), dice.Between(0.45f, 1.08f));
            if (who.Temperament is Temperament.Thrifty) gives *= 0.9f;
            if (at > meanwhile.From && who.Level >= offer.requiredLevel && share <= (needsIt ? Most : gives)) yield return new((long)at, who, offer);
        }
    }

    /// <summary>Returns the number of coins that the neighbours can spend per day on the goods of a player of this level.</summary>
    public static int CoinsPerDay(int level) => 120 + 45 * level;

    /// <summary>
    /// The money that the neighbours can spend on the player's goods. It grows gradually, up to the amount for one day. As long as any is left,
    /// they can buy a whole batch, even one that costs more. The balance is then negative, and it takes longer until they can buy something
    /// again.
    /// </summary>
    sealed class Purse(string key, int perDay)
    {
        double coins;
        long time;

        public static Purse Of(string playerID, int perDay, long now)
        {
            var purse = new Purse("market:" + playerID, perDay);
            // Example: "310;1760000000" means that there were 310 coins left at this time, which is given in seconds since 1970.
            (purse.coins, purse.time) = Preferences.GetString(purse.key).Split(';') is [var coins, var at] && SaveText.Read(coins, out int left)
                && SaveText.Read(at, out long then) ? (left, new StoredTime(then).Since(now)) : (perDay, now);
            return purse;
        }

        readonly string key = key;

        public double At(long moment)
        {
            if (moment > time) (coins, time) = (Math.Min(perDay, coins + (double)perDay * (moment - time) / Day), moment);
            return coins;
        }

        public void Pay(int price, long moment) => coins = At(moment) - price;
        public void Keep() => Preferences.SetString(key, SaveText.Join(';', (int)coins, time));
    }
}
