namespace Wendmoor.Market;

/// <summary>
/// Puts one good deal a day on the market's board, if possible for something that the hospital needs. Once the player has bought it, there is no
/// other deal until the next day. The record stores the deal, the beginning of its day, and its position on the board:
/// <code>Special(1)%2%0.5^1700000000^3</code>
/// </summary>
public sealed class DailyDealController
{
    DailyDealData? data;
    string? lastConfig;

    static int Now => (int)ServerTime.getTime();
    static GameState Player => GameState.Get();

    public DailyDeal? Current { get; private set; }
    public int DailyDealStartTime { get => (int)start.GetValidPastTime(Now); private set => start = value; }
    StoredTime start = 0;

    public int BoardIndex { get; private set; }

    /// <summary>
    /// The settings for the deals. If the current ones can't be read, the last valid ones are used, even if they come from an earlier run.
    /// </summary>
    public DailyDealData? Data
    {
        get
        {
            const string CacheKey = "DailyDeal";
            var text = BundleManager.Instance.config?.DailyDealConfig ?? "";
            if (text == lastConfig) return data;
            lastConfig = text;
            if (DailyDealData.TryParse(text) is not { } settings) return data ??= DailyDealData.TryParse(CacheManager.GetConfigDataFromCache(CacheKey));
            CacheManager.SaveConfigDataInCache(CacheKey, text);
            return data = settings;
        }
    }

    /// <summary>Offers a new deal if the time of the last one is up. Must not be called while the player is looking at the board.</summary>
    public void RenewIfExpired()
    {
        if (Data is not { } settings || Now - DailyDealStartTime < settings.DailyDealLength) return;
        Current = GenerateDailyDeal(settings);
        DailyDealStartTime = Now;
        BoardIndex = BaseGameState.RandomNumber(settings.MinIndex, settings.MaxIndex + 1);
    }

    static DailyDeal? GenerateDailyDeal(DailyDealData settings)
    {
        var possibleDeals = Array.FindAll(settings.DailyDeals,
            static deal => deal.IsEnergy ? Player.CanAddPositiveEnergy : deal.item.Entry.minimumLevel <= Player.hospitalLevel);
        var neededDeals = Array.FindAll(possibleDeals, deal => CheckIfItemNeeded(settings, deal.item));
        if (neededDeals.Length > 0) possibleDeals = neededDeals;
        return possibleDeals.Length > 0 ? possibleDeals[BaseGameState.RandomNumber(possibleDeals.Length)] : null;
    }

    static bool CheckIfItemNeeded(DailyDealData settings, MedicineRef item)
    {
        var ownedAmount = Player.GetCureCount(item);
        if (item.type == MedicineType.Fake) return settings.PositiveEnergyTreshold * AllFeatures.GetNeededAmount(item) >= Player.PositiveEnergyAmount;
        if (item.GetSpecialItemTarget() is SpecialItemTarget.None)
            return AllFeatures.GetNeededAmount(item) >= settings.FieldTreshold && ownedAmount <= settings.ShovelTreshold
                || ownedAmount <= settings.ShovelMinAmount;
        var level = (item.GetSpecialItemTarget() is SpecialItemTarget.Tank ? Player.ElixirTank : Player.ElixirStore)?.actualLvl ?? 0;
        return level - ownedAmount is >= 1 and var missingAmount && missingAmount <= settings.UpgradeToolTreshold;
    }

    /// <summary>Returns the offer through which the player can buy the current deal; null if there is no deal.</summary>
    /// <param name="onBought">Called to show what the player has just bought.</param>
    public DiamondOffer? CreateOffer(Action<DailyDeal> onBought)
    {
        if (Current is not { } deal) return null;
        return new(deal.Price, EconomySource.GetDailyDeal)
        {
            IsValid = () => Current == deal,
            Deliver = () =>
            {
                Current = null;
                BoardIndex = 0;
                if (deal.IsEnergy) Player.AddResource(ResourceType.PositiveEnergy, deal.amount, EconomySource.GetDailyDeal, updateCounter: false);
                else Player.AddResource(deal.item, deal.amount, canExceedLimit: true, EconomySource.GetDailyDeal);
                onBought(deal);
            },
        };
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public string Save() => SaveText.Join('^', Current?.ToString() ?? "null", DailyDealStartTime, BoardIndex);

    public void Load(string? text)
    {
        Current = null;
        DailyDealStartTime = 0;
        BoardIndex = 0;
        if (string.IsNullOrEmpty(text)) return;
        if (text.Split('^') is [var deal, var start, var position] && SaveText.TryParse(start, out int startTime) && SaveText.TryParse(position, out int index))
        {
            Current = deal == "null" ? null : DailyDeal.TryParse(deal);
            DailyDealStartTime = startTime;
            BoardIndex = Math.Max(index, 0);
        }
        else Log.Warning($"The deal of the day can't be read: \"{text}\".");
    }
}
