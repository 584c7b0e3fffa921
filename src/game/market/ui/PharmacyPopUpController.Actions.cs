namespace Wendmoor.Market;

// This part of the class handles the player's actions. OfferActions moves the goods and the money, and changes the tables.
public sealed partial class PharmacyPopUpController
{
    // In another pharmacy ------------------------------------------------------------------------------------------------

    void OnOfferTapped(PharmacyOrder order)
    {
        if (Engine.Current.Clock.RealTime >= acceptsTapsFrom) BuyOffer(order);
    }

    void BuyOffer(PharmacyOrder order)
    {
        var player = GameState.Get();
        var medicine = order.medicine!;
        if (order.IsSold || !IsVisible) return;
        if (player.GetCoinAmount() < order.pricePerUnit)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("NOT_ENOUGH_COINS_INFO"));
            BaseGameState.Display.OfferMissingResources(new MissingResources(coins: order.pricePerUnit - player.GetCoinAmount())
            { IsStillNeeded = () => IsVisible && !order.IsSold },
                onBought: () => BuyOffer(order), onResigned: static () => { });
            return;
        }
        var isTank = medicine.IsMedicineForTankElixir();
        if (!(isTank ? player.CanAddAmountForTankStorage(order.amount) : player.CanAddAmountForElixirStorage(order.amount)))
        {
            BaseGameState.Display.OfferStorageUpgrade(isTank);
            return;
        }
        var pointerPosition = Engine.Current.Ui.Pointer.Position;
        _ = UpdateSignAfter(Market.OfferActions.BuyOffer(order));
        BaseGameState.Display.FlyToCounter(new Gift(medicine, order.amount) { CanvasPosition = pointerPosition }, onArrival: static () => { });
        SetUpPharmacy(orders);

        static async Task UpdateSignAfter(Task purchase)
        {
            await purchase;
            if (PharmacyMarket.Building is { } pharmacy) await pharmacy.UpdateSign();
        }
    }

    // At home ------------------------------------------------------------------------------------------------------------

    void ClaimSoldOffer(PharmacyOrder order)
    {
        if (!orders.Remove(order)) return;
        var coins = order.pricePerUnit;
        var pointerPosition = Engine.Current.Ui.Pointer.Position;
        var pendingCalls = 2;
        _ = ClaimCoins();
        BaseGameState.Display.FlyToCounter(new Gift(ResourceType.Coin, coins, CanvasPosition: pointerPosition), UpdateCounterWhenDone);
        SetUpPharmacy(orders);
        // The second half of a double click would put something else on the stall, which is empty now.
        Engine.Current.Input.IgnoreNextDoubleClick();

        async Task ClaimCoins()
        {
            // If the player didn't get the coins after all, correct the counter at once instead of waiting for the flying coins.
            if (!await Market.OfferActions.ClaimCoins(order)) pendingCalls = 1;
            UpdateCounterWhenDone();
        }

        // Called when the coins have reached the counter and when the attempt to claim them has ended, in either order. If the coins were claimed,
        // the later call updates the counter.
        void UpdateCounterWhenDone()
        {
            if (--pendingCalls == 0) BaseGameState.Current?.UpdateCounter(ResourceType.Coin, coins);
        }
    }

    void OpenCreatePopUp(int stall)
    {
        var stock = GameState.Get().EnumerateResourcesMedRef().Where(static held => held.Value > 0).ToList();
        if (stock.Count == 0) { BaseGameState.Display.ShowMessage(Toast.NothingToSell); return; }
        UIController.get.Popup<CreateOfferPopUp>().Open(stall, isElixirTank: stock.TrueForAll(static held => held.Key.IsMedicineForTankElixir()), this);
    }

    void OpenModifyPopUp(PharmacyOrder order)
    {
        // An offer can't be changed until the tables have confirmed it and any earlier action for it has finished.
        if (!order.isLocalOffer && !OfferActions.IsActionRunning(order.ID)) UIController.get.Popup<ModifyOfferPopUp>().Open(order, this);
    }

    /// <summary>Puts up an offer. It appears on its stall at once, before the tables have confirmed it.</summary>
    /// <param name="whenRefused">Called if the offer isn't put up, to give back the free advert if one was used.</param>
    internal async void AddToOffersLists(PharmacyOrder offer, Action whenRefused)
    {
        if (orders.Exists(order => order.sortOrder == offer.sortOrder)) { whenRefused(); return; }
        offer.isLocalOffer = true;
        orders.Add(offer);
        var posting = Market.OfferActions.PostOffer(offer);
        SetUpPharmacy(orders);
        if (await posting)
        {
            offer.isLocalOffer = OfferActions.IsUnconfirmed(offer);
            if (offer is PharmacyOrderAdvertised) ReportAdvert();
            return;
        }
        whenRefused();
        if (orders.Remove(offer)) SetUpPharmacy(orders);
    }

    /// <summary>Whether one of the offers has this id. Ids are made from the time, so a new one may already be taken.</summary>
    internal bool HasOffer(string orderID) => orders.Exists(order => order.ID == orderID);

    static void ReportAdvert() => AchievementNotificationCenter.Instance.AdPlaced.Invoke(new AchievementProgressEventArgs(amount: 1));

    /// <param name="whenRefused">Called if the tables don't confirm the advert, to give back the free advert or the diamonds.</param>
    internal async void ModifyPlayerOffer(PharmacyOrder offer, Action whenRefused)
    {
        if (await Market.OfferActions.AdvertiseOffer(offer) is not { } advertised) { whenRefused(); return; }
        ReportAdvert();
        if (orders.IndexOf(offer) is not (>= 0 and var index)) return;
        orders[index] = advertised;
        SetUpPharmacy(orders);
    }

    async void ClearStall(PharmacyOrder offer)
    {
        if (await Market.OfferActions.DeleteUnusableOffer(offer) && orders.Remove(offer)) SetUpPharmacy(orders);
    }

    internal async void RemoveOffer(PharmacyOrder offer)
    {
        var removing = Market.OfferActions.DeleteOffer(offer);
        var shownOrders = orders;
        if (orders.Remove(offer)) SetUpPharmacy(orders);
        // If the offer couldn't be deleted, show it again, unless the list has been replaced in the meantime.
        if (await removing || orders != shownOrders) return;
        orders.Add(offer);
        SetUpPharmacy(orders);
    }

    void ButtonGlobalOffers()
    {
        var name = visitingHospitalName;
        Exit(hidePopupWithShowMainUI: false);
        UIController.get.Popup<GlobalOffersPopUp>().Open(name);
    }
}
