namespace Wendmoor.Market;

/// <summary>An offer in Dr Wise's shop. It is stored in the player's own record instead of a table, for example as "Syrop(3)!1!78!True!2".</summary>
public sealed class WiseOrder : PharmacyOrder
{
    public override string ToString() => SaveText.Join('!', medicine, amount, pricePerUnit, bought, sortOrder);

    /// <returns>The offer, or null if the text can't be read.</returns>
    public static WiseOrder? Parse(string str) => str.Split('!') is [var medicine, var amount, var price, var bought, var stall]
        && MedicineRef.Parse(medicine) is { } reference && SaveText.TryParse(amount, out int units) && SaveText.TryParse(price, out int coins)
        && bool.TryParse(bought, out var isBought) && SaveText.TryParse(stall, out int stallIndex)
            ? new() { medicine = reference, amount = units, pricePerUnit = coins, bought = isBought, sortOrder = stallIndex } : null;
}

/// <summary>The old doctor's shop. It has a few batches that suit the player's level, and replaces them every few hours.</summary>
public sealed class WisePharmacyManager
{
    /// <summary>The time after which the offers are replaced, in minutes.</summary>
    const int RefreshInterval = 360;

    const int StallCount = 6, ExcludedElixir = 3;

    /// <summary>The start of the period to which the current offers belong, in seconds since 1970; -1 if no offers have been created yet.</summary>
    public long LastRefreshTime { get => lastRefresh.GetValidPastTime((long)ServerTime.getTime()); private set => lastRefresh = value; }
    StoredTime lastRefresh = -1;

    List<WiseOrder>? offers;

    public void Initialize(Save save)
    {
        offers = save.WiseOffers?.Select(WiseOrder.Parse).OfType<WiseOrder>().ToList();
        LastRefreshTime = save.LastRefreshWiseOffers == 0 ? -1 : save.LastRefreshWiseOffers;
    }

    public void SaveState(Save save)
    {
        save.WiseOffers = offers is { Count: > 0 } ? [.. offers.Select(static order => order.ToString())] : null;
        save.LastRefreshWiseOffers = LastRefreshTime;
    }

    public bool ShouldGenerateOffers() => offers is null || ServerTime.getTime() > LastRefreshTime + RefreshInterval * 60;

    /// <summary>
    /// Returns the current offers. To buy one, pass the returned object to <see cref="OfferActions.BuyOffer"/>. Don't look it up again by its
    /// stall, because the offers may have been replaced in the meantime.
    /// </summary>
    public IReadOnlyList<WiseOrder> GetOffers()
    {
        if (ShouldGenerateOffers()) GenerateOffers();
        return offers!;
    }

    void GenerateOffers()
    {
        const int Period = RefreshInterval * 60;
        var now = (long)ServerTime.getTime();
        LastRefreshTime = LastRefreshTime < 0 ? now : LastRefreshTime + (now - LastRefreshTime) / Period * Period;
        var unlocked = GameData.Current.Medicines.GetUnlocked(Game.Instance.gameState().GetHospitalLevel()).Select(static medicine => medicine.reference)
            .ToList();
        offers = [];
        for (var stall = 0; stall < StallCount; stall++)
        {
            var isTool = stall == StallCount - 1;
            MedicineRef[] choices = [.. unlocked.Where(medicine => (isTool ? medicine.type == MedicineType.Special : medicine.type < MedicineType.Special)
                && medicine != new MedicineRef(MedicineType.BaseElixir, ExcludedElixir) && !offers.Exists(order => order.medicine == medicine))];
            if (choices.Length == 0) continue;
            var medicine = choices[BaseGameState.RandomNumber(choices.Length)];
            var amount = medicine.type is MedicineType.BaseElixir or MedicineType.AdvancedElixir ? 3 : 1;
            offers.Add(new() { medicine = medicine, amount = amount, pricePerUnit = amount * medicine.Entry.defaultPrice, sortOrder = stall });
        }
    }
}
