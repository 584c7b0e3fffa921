namespace Wendmoor.Market;

/// <summary>
/// Puts one good deal a day on the market's board, if possible for something that the hospital needs. Once the player has bought it, there is no
/// other deal until the next day. The record stores the deal, the beginning of its day, and its position on the board:
/// <code>Special(1)%2%0.5^1700000000^3</code>
/// </summary>
public sealed class DailyDealController
{
    DailyDealData? data;
    string? known;

    static int Now => (int)ServerTime.getTime();
    static GameState Player => GameState.Get();

    public DailyDeal? Current { get; private set; }
    public int DailyDealStartTime { get => (int)start.Since(Now); private set => start = value; }
    StoredTime start = 0;

    /// <summary>The position of the deal among the offers on the board.</summary>
    public int OccupyIndex { get; private set; }

    /// <summary>
    /// The settings for the deals. If the current ones can't be read, the last valid ones are used, even if they come from an earlier run.
    /// </summary>
    public DailyDealData? Data
    {
        get
        {
            const string Kept = "DailyDeal";
            var text = BundleManager.Instance.config?.DailyDealConfig ?? "";
            if (text == known) return data;
            known = text;
            if (DailyDealData.Read(text) is not { } all) return data ??= DailyDealData.Read(CacheManager.GetConfigDataFromCache(Kept));
            CacheManager.SaveConfigDataInCache(Kept, text);
            return data = all;
        }
    }

    /// <summary>Offers the next deal if the day of the current one is over. Must not be called while the player is looking at the board.</summary>
    public void Renew()
    {
        if (Data is not { } all || Now - DailyDealStartTime < all.DailyDealLength) return;
        (Current, DailyDealStartTime, OccupyIndex) = (GenerateDailyDeal(all), Now, BaseGameState.RandomNumber(all.MinIndex, all.MaxIndex + 1));
    }

    static DailyDeal? GenerateDailyDeal(DailyDealData all)
    {
        var possible = Array.FindAll(all.DailyDeals,
            static deal => deal.IsEnergy ? Player.CanAddPositiveEnergy : deal.item.Entry.minimumLevel <= Player.hospitalLevel);
        var needed = Array.FindAll(possible, deal => CheckIfItemNeeded(all, deal.item));
        if (needed.Length > 0) possible = needed;
        return possible.Length > 0 ? possible[BaseGameState.RandomNumber(possible.Length)] : null;
    }

    static bool CheckIfItemNeeded(DailyDealData all, MedicineRef item)
    {
        var have = Player.GetCureCount(item);
        if (item.type == MedicineType.Fake) return all.PositiveEnergyTreshold * AllFeatures.WantedOf(item) >= Player.PositiveEnergyAmount;
        if (item.GetSpecialItemTarget() is SpecialItemTarget.None)
            return AllFeatures.WantedOf(item) >= all.FieldTreshold && have <= all.ShovelTreshold || have <= all.ShovelMinAmount;
        var level = (item.GetSpecialItemTarget() is SpecialItemTarget.Tank ? Player.ElixirTank : Player.ElixirStore)?.actualLvl ?? 0;
        return level - have is >= 1 and var missing && missing <= all.UpgradeToolTreshold;
    }

    /// <summary>Returns the offer through which the player can buy the current deal; null if there is no deal.</summary>
    /// <param name="bought">Called to show what the player has just bought.</param>
    public DiamondOffer? Offer(Action<DailyDeal> bought)
    {
        if (Current is not { } deal) return null;
        return new(deal.Price, EconomySource.GetDailyDeal)
        {
            Stands = () => Current == deal,
            Deliver = () =>
            {
                (Current, OccupyIndex) = (null, 0);
                if (deal.IsEnergy) Player.AddResource(ResourceType.PositiveEnergy, deal.amount, EconomySource.GetDailyDeal, updateCounter: false);
                else Player.AddResource(deal.item, deal.amount, canExceedLimit: true, EconomySource.GetDailyDeal);
                bought(deal);
            },
        };
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public string Save() => SaveText.Join('^', Current?.ToString() ?? "null", DailyDealStartTime, OccupyIndex);

    public void Load(string? text)
    {
        (Current, DailyDealStartTime, OccupyIndex) = (null, 0, 0);
        if (string.IsNullOrEmpty(text)) return;
        if (text.Split('^') is [var deal, var start, var place] && SaveText.Read(start, out int began) && SaveText.Read(place, out int index))
            (Current, DailyDealStartTime, OccupyIndex) = (deal == "null" ? null : DailyDeal.Read(deal), began, Math.Max(index, 0));
        else Log.Warning($"The deal of the day can't be read: \"{text}\".");
    }
}
