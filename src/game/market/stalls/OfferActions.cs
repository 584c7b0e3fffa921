using System.Globalization;
using Wendmoor.Platform.Services;

namespace Wendmoor.Market;

/// <summary>
/// Handles what the player does with offers. Before the tables are changed, an action that moves goods or money adds a note to the player's
/// record, and the record is saved. Once the tables have confirmed the change, the note is removed. If there is no answer, for example because
/// the program is killed, <see cref="ResolvePendingActions"/> later compares the note with the tables, so that nothing is lost or duplicated.
/// </summary>
public sealed class OfferActions(PharmacyManager manager)
{
    // The ids of offers for which an action is running. The action may outlive its scene, and the next scene must not settle the offer before the
    // action has finished.
    static readonly PerRun<HashSet<string>> busyOfferIDs = new(static () => []);

    // The ids of offers that were thrown away or whose coins were collected. A list that was read earlier may still contain them.
    static readonly PerRun<HashSet<string>> removedOfferIDs = new(static () => []);

    static GameState Player => GameState.Get();

    /// <summary>Whether an action for one of the player's own offers is still running.</summary>
    public static bool IsAnyActionRunning => busyOfferIDs.Value.Count > 0;

    /// <summary>
    /// Runs an action for an offer, unless the offer is gone or another action for it is still running. Until the action has finished,
    /// <see cref="ResolvePendingActions"/> leaves the offer alone.
    /// </summary>
    static async Task<T?> RunExclusively<T>(PharmacyOrder order, Func<Task<T>> action)
    {
        if (removedOfferIDs.Value.Contains(order.ID) || !busyOfferIDs.Value.Add(order.ID)) return default;
        try { return await action(); }
        finally { busyOfferIDs.Value.Remove(order.ID); }
    }

    /// <summary>Whether the player put up the offer but the tables haven't confirmed it. The next list of offers shows whether it was stored.</summary>
    public static bool IsUnconfirmed(PharmacyOrder order) =>
        BaseGameState.Current is GameState player && player.PendingPharmacyAddOrderTransactions.Contains(order.ShortSaveString());

    /// <summary>
    /// Does the same as <see cref="RunExclusively{T}"/> for an offer that is known to have been stored in the tables. The offer is therefore no
    /// longer marked as unconfirmed.
    /// </summary>
    static Task<T?> RunExclusivelyOnStoredOffer<T>(PharmacyOrder order, Func<Task<T>> action)
    {
        Player.PendingPharmacyAddOrderTransactions.Remove(order.ShortSaveString());
        return RunExclusively(order, action);
    }

    enum RequestResult { Done, Failed, Unknown }

    /// <summary>
    /// Saves the record and sends a request to the tables. If there is no answer, <see cref="ResolvePendingActions"/> finds out later what has
    /// happened. An answer that arrives after the scene has ended is ignored, because the record is no longer loaded.
    /// </summary>
    /// <param name="isFinal">Whether the action can't be undone, even if the tables refuse the request.</param>
    static async Task<RequestResult> SendRequest(Func<Task> request, bool isFinal = false)
    {
        var session = PlayerSession.ForCurrentScene;
        var result = await SaveAndSend(request, isFinal);
        return session.IsOver ? RequestResult.Unknown : result;
    }

    static async Task<RequestResult> SaveAndSend(Func<Task> request, bool isFinal)
    {
        try
        {
            if (await SaveSynchronizer.Instance.SaveBeforeRequest())
            {
                await request();
                return RequestResult.Done;
            }
            // The record couldn't be saved, so the request wasn't sent. The caller undoes the action unless it is final.
            BaseGameState.Display.ShowMessage(Texts.Get(isFinal ? "MARKET/ANSWERS_LATER" : "MARKET/NO_ANSWER"));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The market doesn't answer: {exception.GetBaseException().Message}");
            var isUndone = !isFinal && CloudTables.IsDefiniteFailure(exception);
            BaseGameState.Display.ShowMessage(Texts.Get(isUndone ? "MARKET/NO_ANSWER" : "MARKET/ANSWERS_LATER"));
            if (!isUndone) return RequestResult.Unknown;
        }
        return RequestResult.Failed;
    }

    static void MarkToSave() => SaveSynchronizer.Instance.MarkToSave(SavePriorities.PharmacyOrderManipulation);

    // The player's stalls ------------------------------------------------------------------------------------------------

    /// <summary>Creates an offer for one of the player's stalls, without storing it.</summary>
    /// <param name="isIDTaken">Returns whether another offer has this id, which is possible because ids are made from the time in seconds.</param>
    public static PharmacyOrder CreateOffer(MedicineRef medicine, int amount, int price, int stall, bool isAdvertised, Func<string, bool> isIDTaken)
    {
        PharmacyOrder offer = isAdvertised ? new PharmacyOrderAdvertised() : new PharmacyOrderStandard();
        var time = ServerTime.time.GetServerTime();
        while (isIDTaken(CreateID(time))) time = time.AddSeconds(1);
        offer.UserID = CognitoEntry.SaveID!;
        offer.ID = CreateID(time);
        offer.UUID = LocalIdentity.NewGuid().ToString();
        offer.sortOrder = stall;
        offer.medicine = medicine;
        offer.amount = amount;
        offer.pricePerUnit = price;
        offer.requiredLevel = medicine.Entry.minimumLevel;
        offer.expirationDate = (long)ServerTime.getTime() + MarketSettings.Current.PromotionDurationInHours * 3600;
        offer.runSpawnAnim = true;
        offer.runDescentAnim = true;
        return offer;

        static string CreateID(DateTime time) => time.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Puts a batch from the stock on a stall.</summary>
    /// <returns>Whether the batch has left the stock. If the tables don't answer, the batch is returned later unless the offer was stored.</returns>
    public async Task<bool> PostOffer(PharmacyOrder order)
    {
        if (!await TryToPostOffer(order)) return false;
        manager.RefreshUserOffersOnDemand();
        return true;
    }

    Task<bool> TryToPostOffer(PharmacyOrder order) => RunExclusively(order, async () =>
    {
        var offerEntry = order.ShortSaveString();
        if (Player.PendingPharmacyAddOrderTransactions.Contains(offerEntry) || !Player.GetCure(order.medicine!, order.amount, EconomySource.PharmacySell))
            return false;
        Player.PendingPharmacyAddOrderTransactions.Add(offerEntry);
        manager.PauseUserOffersRefresh();
        var result = await SendRequest(() => manager.PostOrder(order));
        if (result != RequestResult.Done) manager.ResumeUserOffersRefresh();
        if (result == RequestResult.Failed)
        {
            ReturnGoods(offerEntry);
            return false;
        }
        if (result == RequestResult.Unknown) return true;
        Player.PendingPharmacyAddOrderTransactions.Remove(offerEntry);
        var now = (long)ServerTime.getTime();
        if (order is PharmacyOrderAdvertised) Player.LastPromotionOfferAdd = now; else Player.LastStandardOfferAdd = now;
        MarkToSave();
        PublicSaveManager.Instance?.UpdatePublicSave();
        return true;
    });

    static void ReturnGoods(string offerEntry)
    {
        PharmacyOrder? order = null;
        try { order = PharmacyOrder.GetInstance(offerEntry); }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            Log.Warning($"\"{offerEntry}\" isn't a batch of medicine; it is left as it is.");
        }
        if (order is null || !Player.PendingPharmacyAddOrderTransactions.Remove(offerEntry)) return;
        Player.AddResource(order.medicine!, order.amount, canExceedLimit: true, EconomySource.PharmacyRefund);
        MarkToSave();
    }

    /// <summary>Gives the player the coins for a sold batch at once. The caller shows the animation and updates the counter afterwards.</summary>
    /// <returns>False if the coins weren't added or had to be taken back.</returns>
    public Task<bool> ClaimCoins(PharmacyOrder order) => RunExclusivelyOnStoredOffer(order, async () =>
    {
        var coins = order.pricePerUnit;
        var medicine = order.medicine;
        if (!Player.PendingPharmacyClaimOrderTransactions.TryAdd(order.ID, coins)) return false;
        manager.PauseUserOffersRefresh();
        Player.AddCoins(coins, EconomySource.PharmacyItemSold, updateCounter: false);
        if (medicine is not null)
            NotificationCenter.Instance.PharmacySoldItemClaimed.Invoke(new ResourceAmountChangedEventArgs(medicine, order.amount,
                GameData.Current.Medicines.cures[(int)medicine.type].medicines.Count, EconomySource.PharmacyItemSold));
        var result = await SendRequest(() => manager.RemoveOrder(order));
        if (result != RequestResult.Done) manager.ResumeUserOffersRefresh();
        if (result == RequestResult.Failed) return !TakeBackCoins(order.ID, coins);
        if (result == RequestResult.Unknown) return true;
        removedOfferIDs.Value.Add(order.ID);
        Player.PendingPharmacyClaimOrderTransactions.Remove(order.ID);
        ProgressEvents.Report(new GoodsSold(coins));
        MarkToSave();
        return true;
    });

    /// <summary>
    /// Takes back the coins that the player received for an offer that is still in the tables. If the player has already spent them, the
    /// transaction stays pending until the coins can be taken back or the offer can be deleted.
    /// </summary>
    static bool TakeBackCoins(string orderID, int coins)
    {
        if (Player.GetCoinAmount() < coins || !Player.PendingPharmacyClaimOrderTransactions.Remove(orderID)) return false;
        Player.RemoveCoins(coins, EconomySource.RollbackPharmacyCollect);
        MarkToSave();
        return true;
    }

    /// <summary>Deletes an offer together with its goods. The caller must charge the player the fee first.</summary>
    /// <returns>False if the offer couldn't be deleted, for example because it has just been sold, or if the tables didn't answer.</returns>
    public Task<bool> DeleteOffer(PharmacyOrder order) => RunExclusivelyOnStoredOffer(order, async () =>
    {
        // If an earlier attempt got no answer, the player has already paid for it, so the fee for this attempt is refunded.
        if (Player.PendingPharmacyDeleteOrderTransactions.Contains(order.ID))
            Player.AddDiamonds(MarketSettings.Current.DeleteOfferCost, EconomySource.PharmacyRefund);
        else Player.PendingPharmacyDeleteOrderTransactions.Add(order.ID);
        manager.PauseUserOffersRefresh();
        var isWithdrawn = false;
        var result = await SendRequest(async () => isWithdrawn = await manager.WithdrawOrder(order));
        if (result == RequestResult.Unknown) manager.ResumeUserOffersRefresh();
        else if (isWithdrawn)
        {
            removedOfferIDs.Value.Add(order.ID);
            Player.PendingPharmacyDeleteOrderTransactions.Remove(order.ID);
        }
        else
        {
            manager.ResumeUserOffersRefresh();
            RefundDeletion(order.ID);
        }
        MarkToSave();
        return isWithdrawn;
    });

    static void RefundDeletion(string orderID)
    {
        if (Player.PendingPharmacyDeleteOrderTransactions.Remove(orderID))
            Player.AddDiamonds(MarketSettings.Current.DeleteOfferCost, EconomySource.PharmacyRefund);
    }

    /// <summary>Deletes an offer that this version of the game can't use, so that its stall is free again.</summary>
    /// <returns>False if the offer stays, or if the tables don't answer.</returns>
    public Task<bool> DeleteUnusableOffer(PharmacyOrder order) =>
        RunExclusivelyOnStoredOffer(order, async () => await SendRequest(() => manager.RemoveOrder(order)) == RequestResult.Done);

    /// <summary>Advertises an offer that is already on its stall.</summary>
    /// <returns>The advertised offer, or null if the tables haven't confirmed the advert.</returns>
    public Task<PharmacyOrderAdvertised?> AdvertiseOffer(PharmacyOrder order) => RunExclusivelyOnStoredOffer(order, async () =>
    {
        const int ThreeHours = 10800;
        manager.PauseUserOffersRefresh();
        PharmacyOrderAdvertised? advertisedOffer = null;
        var result = await SendRequest(async () => advertisedOffer = await manager.AdvertiseOrder(order, (long)ServerTime.getTime() + ThreeHours));
        if (advertisedOffer is null) manager.ResumeUserOffersRefresh();
        else if (result == RequestResult.Done)
        {
            Player.LastPromotionOfferAdd = (long)ServerTime.getTime();
            MarkToSave();
            PublicSaveManager.Instance?.UpdatePublicSave();
        }
        return advertisedOffer;
    })!;

    // In other pharmacies ------------------------------------------------------------------------------------------------

    const int MaxPendingPurchases = 20;

    /// <summary>
    /// Buys somebody's offer. The caller must make sure that the player has enough coins and storage space. The purchase is valid whatever the
    /// tables answer, but they must be told about it. Otherwise the seller gets no coins, and the batch may be sold again.
    /// </summary>
    public async Task BuyOffer(PharmacyOrder order)
    {
        Player.RemoveCoins(order.pricePerUnit, EconomySource.PharmacyItemPurchased);
        Player.AddResource(order.medicine!, order.amount, canExceedLimit: false, EconomySource.PharmacyBuy);
        order.bought = true;
        DailyTask.ReportProgress(DailyTask.DailyTaskType.BuyInPharmacy);
        if (order is WiseOrder) { MarkToSave(); return; }
        CacheManager.SetOfferBought(order.ID, order.UserID);
        var pendingPurchases = Player.PendingPharmacyBuyOrderTransactions;
        var purchaseEntry = SaveText.Join('!', order.UserID, order.ID);
        pendingPurchases.Add(purchaseEntry);
        if (pendingPurchases.Count > MaxPendingPurchases) pendingPurchases.RemoveAt(0);
        manager.PauseUserOffersRefresh();
        if (await SendRequest(() => manager.BuyOrder(order),
            isFinal: true) == RequestResult.Done) Player.PendingPharmacyBuyOrderTransactions.Remove(purchaseEntry);
        else manager.ResumeUserOffersRefresh();
    }

    /// <summary>Reports purchases to the cloud tables again if the tables haven't confirmed them. Reporting one twice changes nothing.</summary>
    async Task ReportPurchases()
    {
        // Save the purchase before telling the tables about it. Otherwise, the player could lose the goods although the offer is marked as sold.
        if (Player.PendingPharmacyBuyOrderTransactions.Count == 0 || !await SaveSynchronizer.Instance.SaveBeforeRequest()) return;
        foreach (var purchaseEntry in Player.PendingPharmacyBuyOrderTransactions.ToArray())
            try
            {
                if (purchaseEntry.Split('!', 2) is [var seller, var id]) await manager.BuyOrder(new PharmacyOrderAdvertised { UserID = seller, ID = id });
                Player.PendingPharmacyBuyOrderTransactions.Remove(purchaseEntry);
            }
            catch (Exception exception) when (!Content.MustEndProgram(exception))
            {
                Log.Info($"A seller will be told about a purchase later: {exception.GetBaseException().Message}");
            }
    }

    // Interrupted actions ------------------------------------------------------------------------------------------------

    /// <summary>
    /// Completes or undoes interrupted actions, which are still listed in the record. The tables show how far each action got. Called with the
    /// current list of the player's offers.
    /// </summary>
    public async Task ResolvePendingActions(Offers offers)
    {
        var rows = offers.All.ToList();
        foreach (var offerEntry in Player.PendingPharmacyAddOrderTransactions.ToArray())
        {
            if (IsActionRunning(offerEntry.Split('#')[0])) continue;
            if (rows.Exists(order => order.ShortSaveString() == offerEntry)) Player.PendingPharmacyAddOrderTransactions.Remove(offerEntry);
            else ReturnGoods(offerEntry);
        }
        foreach (var (id, coins) in Player.PendingPharmacyClaimOrderTransactions.ToArray())
        {
            if (IsActionRunning(id)) continue;
            if (rows.Find(order => order.ID == id) is not { } order) Player.PendingPharmacyClaimOrderTransactions.Remove(id);
            else if (!TakeBackCoins(id, coins) && await SendRequest(() => manager.RemoveOrder(order)) == RequestResult.Done)
                Player.PendingPharmacyClaimOrderTransactions.Remove(id);
        }
        foreach (var id in Player.PendingPharmacyDeleteOrderTransactions.ToArray())
        {
            if (IsActionRunning(id)) continue;
            if (rows.Exists(order => order.ID == id)) RefundDeletion(id);
            else Player.PendingPharmacyDeleteOrderTransactions.Remove(id);
        }
        await RemoveDuplicates(offers);
        await ReportPurchases();
    }

    public static bool IsActionRunning(string orderID) => busyOfferIDs.Value.Contains(orderID);

    /// <summary>
    /// Removes duplicates. If something went wrong while an offer was being advertised, it may be in both tables. The advertised copy is kept,
    /// unless only the other copy has been sold.
    /// </summary>
    async Task RemoveDuplicates(Offers offers)
    {
        foreach (var standard in offers.Standard.ToArray())
        {
            if (offers.Advertised.Find(order => order.ID == standard.ID) is not { } advertised || IsActionRunning(standard.ID)) continue;
            PharmacyOrder duplicate = standard.IsSold && !advertised.IsSold ? advertised : standard;
            if (await SendRequest(() => duplicate == standard ? PharmacyOrderConnector.DeleteStandardAsync(duplicate)
                : PharmacyOrderConnector.DeleteAdvertisedAsync(duplicate))
                != RequestResult.Done)
                continue;
            if (duplicate == standard) offers.Standard.Remove(standard); else offers.Advertised.Remove(advertised);
        }
    }
}
