using Wendmoor.Market;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player sells medicines in the pharmacy.
public sealed partial class SimulatedPlayer
{
    /// <summary>How many of each medicine the beginner keeps instead of selling them.</summary>
    const int MinStock = 4;

    sealed class MarketVisit { public Task Task = Task.CompletedTask; }
    static readonly PerRun<MarketVisit> marketVisit = new(static () => new());

    /// <summary>Collects the money for what was sold, and puts surplus medicines on the free stalls at their usual price.</summary>
    static void SellSurplus()
    {
        if (Player.hospitalLevel >= Pharmacy.UnlockLevel && marketVisit.Value.Task.IsCompleted) marketVisit.Value.Task = GoToMarket();
    }

    static async Task GoToMarket()
    {
        var market = AllFeatures.Get<PharmacyMarket>();
        Player.HomePharmacyVisited = true;
        var offers = (await PharmacyManager.RefreshUserOrders(CognitoEntry.SaveID!)).All.ToList();
        foreach (var sold in offers.FindAll(static order => order.IsSold))
            if (await market.OfferActions.Claim(sold))
            {
                Player.UpdateCounter(ResourceType.Coin, sold.pricePerUnit);
                offers.Remove(sold);
            }
        for (var stall = 0; stall < market.OwnStallCount; stall++)
        {
            if (offers.Exists(order => order.sortOrder == stall)) continue;
            var (medicine, stock) = Player.EnumerateResourcesMedRef().Where(static stock => stock.Key.type < MedicineType.BasePlant
                && !ingredients.Value.ContainsKey(stock.Key)).DefaultIfEmpty().MaxBy(static stock => stock.Value);
            if (medicine is null || stock <= MinStock) return;
            var amount = Math.Min(stock - MinStock, 10);
            var offer = OfferActions.MakeOffer(medicine, amount, medicine.Entry.defaultPrice * amount, stall,
                market.Board.UseAdvert(), id => offers.Exists(order => order.ID == id));
            offers.Add(offer);
            await market.OfferActions.Post(offer);
        }
    }
}
