namespace Wendmoor.Market;

/// <summary>
/// The player's free advert, and the board with offers of other players. Both belong to the player, so their timers continue while another hospital is
/// shown.
/// </summary>
public sealed class Noticeboard
{
    static MarketSettings Settings => MarketSettings.Current;

    /// <summary>The seconds until the next advert is free; 0 or less if it is free now.</summary>
    public double TimeTillFreeAd { get; private set => field = ClampTimer(value); }

    /// <summary>The seconds until the board can be refreshed for free; 0 or less if this is possible now.</summary>
    public double TimeTillPageRefresh { get; private set => field = ClampTimer(value); }

    /// <summary>When the board's current period began, in seconds since 1970 by the device's local time; 0 before the first period.</summary>
    public long LastRefreshTime { get => lastRefresh.GetValidPastTime(Now); private set => lastRefresh = value; }
    StoredTime lastRefresh = 0;

    /// <summary>The offers that were last read for the board; null if none are known.</summary>
    public List<PharmacyOrderAdvertised>? orders { get; private set; }

    static double ClampTimer(double seconds) => double.IsNaN(seconds) ? -1 : Math.Clamp(seconds, -1, Settings.AdTime);

    /// <summary>Raised with true when a free advert becomes available, and with false when it is used.</summary>
    public event Action<bool>? OnFreeAdStateChanged;

    public void UpdateTimers(double elapsedSeconds)
    {
        if (TimeTillFreeAd >= 0 && (TimeTillFreeAd -= elapsedSeconds) <= 0) Listeners.Notify(OnFreeAdStateChanged, true);
        if (TimeTillPageRefresh >= 0) TimeTillPageRefresh -= elapsedSeconds;
    }

    // The free advert ----------------------------------------------------------------------------------------------------

    public bool IsFreeAdAvaiable => TimeTillFreeAd <= 0;

    public bool TryUseFreeAdvert()
    {
        if (!IsFreeAdAvaiable) return false;
        SetTimeTillFreeAd();
        Listeners.Notify(OnFreeAdStateChanged, false);
        return true;
    }

    public void SetTimeTillFreeAd() => TimeTillFreeAd = Settings.AdTime;

    /// <summary>Restores the previous waiting time for a free advert. Called if the offer couldn't be advertised after all.</summary>
    public void RestoreFreeAdTimer(double timeTillFreeAd)
    {
        TimeTillFreeAd = timeTillFreeAd;
        if (IsFreeAdAvaiable) Listeners.Notify(OnFreeAdStateChanged, true);
    }

    public void SkipAdvertCooldownForDiamonds(IDiamondTransactionMaker maker) => new DiamondOffer(Settings.SpeedUpCost, EconomySource.PharmacyAdvert)
    {
        IsValid = () => !IsFreeAdAvaiable,
        Deliver = () =>
        {
            TimeTillFreeAd = -1;
            Listeners.Notify(OnFreeAdStateChanged, true);
        },
    }.Buy(maker);

    // The board ----------------------------------------------------------------------------------------------------------

    public bool CanRefreshGlobalOffers() => TimeTillPageRefresh <= 0 || orders is null;

    bool IsGlobalOffersExpiredOrDosentSet() =>
        LastRefreshTime == 0 || Now >= LastRefreshTime + Settings.GlobalOffersBoardIntervalDurationInSeconds;

    static long Now => ServerTime.time.GetUnixServerTime();

    Task<bool>? request;

    // If a request is already running, its result is used.
    Task<bool> JoinOrStartRequest(Func<Task<bool>> startRequest) => request is { IsCompleted: false } ? request : request = startRequest();

    /// <summary>Makes sure that the board is up to date.</summary>
    /// <returns>Whether the board was read again.</returns>
    public Task<bool> GetActualGlobalOffers() => JoinOrStartRequest(async () =>
    {
        var isNew = IsGlobalOffersExpiredOrDosentSet();
        if (isNew)
        {
            await ExecuteRefreshGlobalOffers();
            var period = Settings.GlobalOffersBoardIntervalDurationInSeconds;
            // Periods follow one another without gaps, so the current one may have begun before the player opened the board.
            LastRefreshTime = LastRefreshTime == 0 ? Now : Now - (Now - LastRefreshTime) % period;
        }
        else if (orders is { Count: > 0 }) await PharmacyManager.BindUsersToGlobalOffers(orders);
        TimeTillPageRefresh = LastRefreshTime + Settings.GlobalOffersBoardIntervalDurationInSeconds - Now;
        return isNew;
    });

    /// <summary>Refreshes the board now. The caller must check <see cref="CanRefreshGlobalOffers"/> first, or let the player pay.</summary>
    public Task<bool> RefreshGlobalOffers() => JoinOrStartRequest(async () =>
    {
        await ExecuteRefreshGlobalOffers();
        LastRefreshTime = Now;
        TimeTillPageRefresh = Settings.GlobalOffersBoardIntervalDurationInSeconds;
        return true;
    });

    async Task ExecuteRefreshGlobalOffers()
    {
        var newOffers = await GlobalOffersUseCase.GetOffers();
        await PharmacyManager.BindUsersToGlobalOffers(newOffers);
        orders = newOffers;
    }

    // The record ---------------------------------------------------------------------------------------------------------

    public void LoadState(Save save, TimePassedObject timePassed)
    {
        TimeTillFreeAd = save.PharmacyTime;
        TimeTillPageRefresh = save.PharmacyPageRefreshTime;
        LastRefreshTime = save.PharmacyLastRefreshBoardTime;
        EmulateTime(timePassed);
        orders = save.PharmacyOffers?.Select(static text =>
        {
            try { return PharmacyOrderAdvertised.Parse(text); }
            catch (Exception exception) when (exception is IsoException or FormatException or OverflowException)
            {
                // The exception may quote the offer, which contains the id of the seller's save.
                Log.Warning("An offer of the board can't be read, and is left out.");
                return null;
            }
        }).OfType<PharmacyOrderAdvertised>().ToList();
    }

    public void SaveState(Save save)
    {
        save.PharmacyLastRefreshBoardTime = LastRefreshTime;
        save.PharmacyPageRefreshTime = (float)TimeTillPageRefresh;
        save.PharmacyTime = (float)TimeTillFreeAd;
        save.PharmacyOffers = orders is { Count: > 0 }
            ? [.. orders.Where(static order => order.medicine is not null).Select(static order => order.ToString())]
            : null;
    }

    public void EmulateTime(TimePassedObject timePassed)
    {
        if (TimeTillFreeAd > 0) TimeTillFreeAd = Math.Max(TimeTillFreeAd - timePassed.GetTimePassed(), 0);
    }
}
