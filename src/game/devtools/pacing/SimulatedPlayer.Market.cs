using Wendmoor.Market;

namespace Wendmoor.DevTools.Pacing;

public sealed partial class SimulatedPlayer
{
    /// <summary>How many units of each medicine the simulated player keeps instead of selling.</summary>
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
        foreach (var soldOffer in offers.FindAll(static order => order.IsSold))
            if (await market.OfferActions.ClaimCoins(soldOffer))
            {
                Player.UpdateCounter(ResourceType.Coin, soldOffer.pricePerUnit);
                offers.Remove(soldOffer);
            }
        for (var stall = 0; stall < market.OwnStallCount; stall++)
        {
            if (offers.Exists(order => order.sortOrder == stall)) continue;
            var (medicine, amountInStock) = Player.EnumerateResourcesMedRef().Where(static entry => entry.Key.type < MedicineType.BasePlant
                && !neededIngredients.Value.ContainsKey(entry.Key)).DefaultIfEmpty().MaxBy(static entry => entry.Value);
            if (medicine is null || amountInStock <= MinStock) return;
            var amount = Math.Min(amountInStock - MinStock, 10);
            var offer = OfferActions.CreateOffer(medicine, amount, medicine.Entry.defaultPrice * amount, stall,
                market.Board.TryUseFreeAdvert(), id => offers.Exists(order => order.ID == id));
            offers.Add(offer);
            await market.OfferActions.PostOffer(offer);
        }
    }
}
