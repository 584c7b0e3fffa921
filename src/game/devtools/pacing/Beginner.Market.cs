using Wendmoor.Market;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player sells medicines in the pharmacy.
public sealed partial class Beginner
{
    /// <summary>How many of each medicine the beginner keeps instead of selling them.</summary>
    const int KeptOfEach = 4;

    sealed class Errand { public Task Way = Task.CompletedTask; }
    static readonly PerRun<Errand> errand = new(static () => new());

    /// <summary>Collects the money for what was sold, and puts surplus medicines on the free stalls at their usual price.</summary>
    static void SellSurplus()
    {
        if (Player.hospitalLevel >= Pharmacy.FirstLevel && errand.Value.Way.IsCompleted) errand.Value.Way = GoToMarket();
    }

    static async Task GoToMarket()
    {
        var market = AllFeatures.Of<PharmacyMarket>();
        Player.HomePharmacyVisited = true;
        var offers = (await PharmacyManager.RefreshUserOrders(CognitoEntry.SaveID!)).All.ToList();
        foreach (var sold in offers.FindAll(static order => order.IsSold))
            if (await market.Stalls.Claim(sold)) { Player.UpdateCounter(ResourceType.Coin, sold.pricePerUnit); offers.Remove(sold); }
        for (var stall = 0; stall < market.OwnStalls; stall++)
        {
            if (offers.Exists(order => order.sortOrder == stall)) continue;
            var (medicine, held) = Player.EnumerateResourcesMedRef().Where(static held => held.Key.type < MedicineType.BasePlant
                && !ingredients.Value.ContainsKey(held.Key)).DefaultIfEmpty().MaxBy(static held => held.Value);
            if (medicine is null || held <= KeptOfEach) return;
            var amount = Math.Min(held - KeptOfEach, 10);
            var offer = Stalls.MakeOffer(medicine, amount, medicine.Entry.defaultPrice * amount, stall,
                market.Board.UseAdvert(), id => offers.Exists(order => order.ID == id));
            offers.Add(offer);
            await market.Stalls.Post(offer);
        }
    }
}
