namespace Wendmoor.Market;

/// <summary>Reads and writes offers in the tables. It never touches coins or goods, because <see cref="OfferActions"/> handles these.</summary>
public sealed class PharmacyManager
{
    const int SecondsPerDay = 86400, MaxStalls = 100;

    Action<Offers>? onUserOffersRefreshSuccess;
    Action<Exception>? onUserOffersRefreshFailure;
    string currentUserID = "";
    bool isUserOffersRefreshPaused;

    // Increased whenever the regular refreshes are paused, or started for a seller. Answers to earlier requests are then ignored, because they
    // may be out of date.
    int invalidationCount;

    static MarketSettings Settings => MarketSettings.Current;

    // Regular refreshes --------------------------------------------------------------------------------------------------

    /// <summary>Reads one seller's offers at regular intervals, until this method is called again or the callback is unbound.</summary>
    public void BindUserOffersRefreshCallback(string userID, Action<Offers> onSuccess, Action<Exception> onFailure)
    {
        currentUserID = userID;
        onUserOffersRefreshSuccess = onSuccess;
        onUserOffersRefreshFailure = onFailure;
        Routines.StopTagged(this);
        invalidationCount++;
        Routines.Run(SynchronizeUserOffers(), tag: this, realTime: true);
    }

    public void UnbindUserOffersRefreshCallback()
    {
        onUserOffersRefreshSuccess = null;
        onUserOffersRefreshFailure = null;
        Routines.StopTagged(this);
    }

    /// <summary>
    /// Pauses the regular refreshes while the player is dealing with an offer, because the list from the cloud tables might already be out of
    /// date when it arrives.
    /// </summary>
    public void PauseUserOffersRefresh()
    {
        isUserOffersRefreshPaused = true;
        invalidationCount++;
    }

    public void ResumeUserOffersRefresh() => isUserOffersRefreshPaused = false;

    /// <summary>Refreshes the offers at once if the player is looking at them, unless the tables are still busy with one of the player's actions.</summary>
    public void RefreshUserOffersOnDemand()
    {
        if (onUserOffersRefreshSuccess is not null && !OfferActions.IsAnyActionRunning) _ = GetUserOffers();
    }

    IEnumerator<float> SynchronizeUserOffers()
    {
        while (true)
        {
            while (OfferActions.IsAnyActionRunning) yield return Routines.NextFrame;
            if (!isUserOffersRefreshPaused) _ = GetUserOffers();
            yield return Routines.Seconds(Settings.offersRefreshDurationInSeconds);
        }
    }

    async Task GetUserOffers()
    {
        var previousInvalidationCount = invalidationCount;
        var onFailure = onUserOffersRefreshFailure;
        try
        {
            var offers = await RefreshUserOrders(currentUserID);
            if (previousInvalidationCount == invalidationCount && onUserOffersRefreshSuccess is not null
                && !VisitingController.Visiting) await TryBuyOfferByWise(offers);
            if (previousInvalidationCount == invalidationCount) onUserOffersRefreshSuccess?.Invoke(offers);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            if (previousInvalidationCount == invalidationCount) onFailure?.Invoke(exception);
        }
    }

    /// <summary>
    /// Called after a request to change the tables. Resumes the regular refreshes of the offers after a short delay, so that they don't show an
    /// earlier state. Does nothing if they have been paused or restarted in the meantime.
    /// </summary>
    void UnlockRefreshAfterDuration()
    {
        var previousInvalidationCount = invalidationCount;
        Routines.RunAfter(Settings.noRefreshDelayAfterAction, () => { if (previousInvalidationCount == invalidationCount) ResumeUserOffersRefresh(); },
            realTime: true);
    }

    async Task<bool> ChangeOffers(Func<Task<bool>> request)
    {
        try
        {
            var isDone = await request();
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.PharmacyOrderManipulation);
            return isDone;
        }
        finally { UnlockRefreshAfterDuration(); }
    }

    Task ChangeOffers(Func<Task> request) => ChangeOffers(async () =>
    {
        await request();
        return true;
    });

    // One seller's offers ------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns all offers of a player, including the sold ones, together with the public saves of their buyers. A stall shows only one buyer, so
    /// no more than one public save is fetched for each stall.
    /// </summary>
    public static async Task<Offers> RefreshUserOrders(string userID)
    {
        var advertised = PharmacyOrderConnector.QueryAndGetRemainingAdvertisedAsync(userID);
        var standard = PharmacyOrderConnector.QueryAndGetRemainingStandardAsync(userID);
        await Task.WhenAll(advertised, standard);
        var offers = new Offers(await advertised, await standard);
        var buyers = await LoadPublicSaves(offers.All.Where(static order => order is { bought: true, bougthBuyWise: false })
            .OrderBy(static order => order.sortOrder).DistinctBy(static order => order.sortOrder).Take(MaxStalls).Select(static order => order.buyerSaveID));
        foreach (var order in offers.All)
            if (order.buyerSaveID is { } buyer && buyers.TryGetValue(buyer, out var publicSave)) order.buyerUser = publicSave;
        return offers;
    }

    static async Task<Dictionary<string, PublicSaveModel>> LoadPublicSaves(IEnumerable<string?> saveIDs)
    {
        string[] distinctIDs = [.. saveIDs.Where(static id => !string.IsNullOrEmpty(id)).Distinct()!];
        return distinctIDs.Length == 0 ? [] : (await PublicSaveConnector.BatchGetAsync(distinctIDs)).ToDictionary(static publicSave => publicSave.SaveID);
    }

    /// <summary>Adds the sellers' public saves to offers that don't have them yet.</summary>
    public static async Task BindUsersToGlobalOffers(IReadOnlyCollection<PharmacyOrderAdvertised> advertised)
    {
        var sellers = await LoadPublicSaves(advertised.Where(static order => order.ownerUser is null).Select(static order => order.UserID));
        foreach (var order in advertised)
            if (sellers.TryGetValue(order.UserID, out var publicSave)) order.ownerUser = publicSave;
    }

    public Task PostOrder(PharmacyOrder order) => ChangeOffers(() => order is PharmacyOrderAdvertised advertised
        ? PharmacyOrderConnector.SaveAdvertisedAsync(advertised) : PharmacyOrderConnector.SaveStandardAsync((PharmacyOrderStandard)order));

    /// <summary>
    /// Deletes an offer, whether it is sold or not. If an earlier error has left a duplicate of the offer, the duplicate is deleted first, so
    /// that it can't outlast the offer.
    /// </summary>
    public Task RemoveOrder(PharmacyOrder order) => ChangeOffers(async () =>
    {
        if (order is PharmacyOrderAdvertised) await PharmacyOrderConnector.DeleteStandardAsync(order);
        await PharmacyOrderConnector.DeleteAdvertisedAsync(order);
        if (order is not PharmacyOrderAdvertised) await PharmacyOrderConnector.DeleteStandardAsync(order);
    });

    /// <summary>Withdraws an offer and any duplicate of it, as long as nobody has bought it.</summary>
    /// <returns>False if somebody has bought the offer in the meantime.</returns>
    public Task<bool> WithdrawOrder(PharmacyOrder order) => ChangeOffers(async () => order is PharmacyOrderAdvertised
        ? await PharmacyOrderConnector.DeleteUnsoldStandardAsync(order) && await PharmacyOrderConnector.DeleteUnsoldAdvertisedAsync(order)
        : await PharmacyOrderConnector.DeleteUnsoldAdvertisedAsync(order) && await PharmacyOrderConnector.DeleteUnsoldStandardAsync(order));

    /// <summary>Advertises an offer until this date. If it wasn't advertised before, it moves to the table of advertised offers.</summary>
    /// <returns>Null if the offer has been sold or withdrawn in the meantime.</returns>
    public async Task<PharmacyOrderAdvertised?> AdvertiseOrder(PharmacyOrder order, long expirationDate)
    {
        PharmacyOrder? row = await PharmacyOrderConnector.LoadAdvertisedAsync(order);
        row ??= await PharmacyOrderConnector.LoadStandardAsync(order);
        if (row is not { IsSold: false }) return null;
        var advertised = row is PharmacyOrderStandard standard ? standard.ToAdvertised() : ((PharmacyOrderAdvertised)row).Copy();
        advertised.expirationDate = expirationDate;
        if (row is PharmacyOrderAdvertised) return await ChangeOffers(() => PharmacyOrderConnector.RenewAdvertAsync(advertised)) ? advertised : null;
        // Write the new row before deleting the old one. If something goes wrong in between, the offer is in both tables, which can be repaired
        // later. In the opposite order, it could be lost.
        await PostOrder(advertised);
        try
        {
            if (await PharmacyOrderConnector.DeleteUnsoldStandardAsync(row)) return advertised;
            await PharmacyOrderConnector.DeleteUnsoldAdvertisedAsync(row);
            return null;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Info($"An offer is in both tables until the next start: {exception.GetBaseException().Message}");
            return advertised;
        }
    }

    /// <summary>Marks an offer as bought. Does nothing if the offer has been sold or withdrawn in the meantime.</summary>
    public Task BuyOrder(PharmacyOrder order) => ChangeOffers(async () =>
    {
        // The offer may be in the other table, for example because the seller has started to advertise it in the meantime.
        PharmacyOrder otherTableOrder = order is PharmacyOrderAdvertised ? new PharmacyOrderStandard() : new PharmacyOrderAdvertised();
        otherTableOrder.UserID = order.UserID;
        otherTableOrder.ID = order.ID;
        return await PharmacyOrderConnector.MarkAsBoughtAsync(order, CognitoEntry.SaveID!, order.bougthBuyWise)
            || await PharmacyOrderConnector.MarkAsBoughtAsync(otherTableOrder, CognitoEntry.SaveID!, order.bougthBuyWise);
    });

    // The old doctor -----------------------------------------------------------------------------------------------------

    /// <summary>At most once a day, lets the old doctor buy one of the player's offers that expired without being sold.</summary>
    async Task TryBuyOfferByWise(Offers offers)
    {
        var player = GameState.Get();
        var now = ServerTime.UnixTime(Engine.Current.Clock.Now.UtcDateTime, addOffset: 0);
        if (now - player.LastBuyByWise <= SecondsPerDay || GetOrderToBuy(offers, now) is not { } order) return;
        // Save the time of the purchase first. Otherwise, if the program were killed, the old doctor could buy another offer on the same day.
        var previousPurchaseTime = player.LastBuyByWise;
        player.LastBuyByWise = now;
        order.bougthBuyWise = true;
        try
        {
            if (await SaveSynchronizer.Instance.SaveBeforeRequest())
            {
                await BuyOrder(order);
                order.bought = true;
                return;
            }
            player.LastBuyByWise = previousPurchaseTime;
        }
        catch (Exception refusal) when (CloudTables.IsDefiniteFailure(refusal))
        {
            player.LastBuyByWise = previousPurchaseTime;
            throw;
        }
        finally { order.bougthBuyWise = order.bought; }
    }

    public static PharmacyOrder? GetOrderToBuy(Offers offers, long unixSaveTime)
    {
        // An offer's expiration date is never a whole day away. If it seems to be, the device's clock was ahead when the offer was created, so
        // treat the offer as expired.
        PharmacyOrder[] candidates =
            [.. offers.All.Where(order => !order.bought && (order.expirationDate < unixSaveTime || order.expirationDate > unixSaveTime + SecondsPerDay))];
        return candidates.Length == 0 ? null : candidates[BaseGameState.RandomNumber(candidates.Length)];
    }
}
