using System.Globalization;
using Wendmoor.Platform.Services;

namespace Wendmoor.Shop;

/// <summary>
/// Sells products for money and delivers them. The store keeps each payment pending until the goods have been saved, and the save lists the
/// payments whose goods it contains. So nothing is lost or delivered twice, even if the program is killed or the player changes devices.
/// </summary>
public sealed partial class IAPController
{
    static readonly PerRun<IAPController> current = new(static () => new());

    public static IAPController instance => current.Value;

    /// <summary>Whether the player is paying at the moment. If so, even a long pause doesn't restart the game.</summary>
    public static bool isPauseBlocked => instance.isPaying;

    readonly Dictionary<string, StoreProduct> products = [];

    /// <summary>The ids of payments whose goods have been delivered. Each is kept until the store knows that the goods have been saved.</summary>
    readonly HashSet<string> deliveredPayments = [];

    /// <summary>Whether the store's answer to a purchase was lost, so that it isn't known whether the player has paid.</summary>
    bool isOutcomeUnknown;
    bool isPaying;

    IAPController() => SaveSynchronizer.Instance.RecordSecured += ConfirmPayments;

    /// <summary>The seller of boxes with random contents; null between scenes.</summary>
    public ILootBoxSeller? LootBoxes { get; set; }

    /// <summary>Raised when a product has been paid for and its goods have been delivered.</summary>
    public event Action<string>? ProductBought;

    /// <summary>Raised when the store has sent its prices.</summary>
    public event Action? onIapInitialized;

    static Service<IStore> Store => OutsideServices.Current.Store;
    static IGameState Player => Game.Instance.gameState();

    public bool IsInitialized() => products.Count > 0;

    /// <summary>
    /// Whether the prices or the outcome of a payment are still unknown, in which case the store should be asked again from time to time.
    /// </summary>
    public bool NeedsRetry => !IsInitialized() || isOutcomeUnknown;

    /// <summary>Asks for the prices if they aren't known yet, and delivers what was paid for but couldn't be delivered before.</summary>
    public async Task Initialize()
    {
        try
        {
            if (!IsInitialized())
            {
                foreach (var product in await Store.Send(static store => store.GetProducts([.. AllProducts]))) products[product.Id] = product;
                if (IsInitialized()) Listeners.Notify(onIapInitialized);
            }
            await DeliverPaidGoods();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"The store isn't ready: {exception.GetBaseException().Message}"); }
    }

    /// <summary>Returns how much play money the player has, or null if the store asks for payment itself or doesn't answer.</summary>
    public async Task<PurchasePrompt?> FetchPurse()
    {
        try { return await Store.Send(static store => store.GetPurchasePrompt(coinProductIDs[0])); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Info($"Can't find out what is in the purse: {exception.GetBaseException().Message}");
            return null;
        }
    }

    // Prices --------------------------------------------------------------------------------------------------------------

    public StoreProduct? FindProduct(string productId) => products.GetValueOrDefault(productId);

    /// <summary>Returns the price as the player sees it, or null if the store hasn't sent one.</summary>
    public string? GetPrizeByProductID(string productID) =>
        FindProduct(productID) is not { } product ? null : product.PriceText.Length > 0 ? product.PriceText : FormatMoney(product.PriceAmount);

    /// <summary>Returns an amount such as "9.50", or "9,50" in languages that write it that way.</summary>
    public static string FormatMoney(decimal amount) =>
        Texts.FormatNumber((long)amount) + Texts.Get("STORE/DECIMAL_SEPARATOR") + ((int)(amount * 100) % 100).ToString("00", CultureInfo.InvariantCulture);

    public string? GetDiamondPriceByIndex(int index) => (uint)index < (uint)diamondProductIDs.Length ? GetPrizeByProductID(diamondProductIDs[index]) : null;

    // Buying --------------------------------------------------------------------------------------------------------------

    public void BuyCoinPackage(int id) => BuyPackage(coinProductIDs, id);
    public void BuyDiamondPackage(int id) => BuyPackage(diamondProductIDs, id);

    void BuyPackage(string[] packs, int id)
    {
        if ((uint)id < (uint)packs.Length) BuyProductID(packs[id]);
        else RejectPurchase("GIVEN IAP PRODUCT ID NOT FOUND!", "STORE/UNKNOWN");
    }

    /// <summary>Begins a purchase, which may take a long time. The goods are delivered automatically.</summary>
    /// <param name="dataToCache">The possible contents as JSON, if the product is a box.</param>
    /// <param name="isValid">Returns whether the product is still available when the player confirms the purchase; null to skip this check. Not
    /// called if the store asks for the confirmation itself.</param>
    public void BuyProductID(string productId, bool isTimedOffer = false, string? dataToCache = null, Func<bool>? isValid = null)
    {
        ReportFunnel(isComplete: false);
        if (isPaying)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("STORE/LATE"));
            return;
        }
        if (!IsInitialized()) RejectPurchase("BuyProductID FAIL. Not initialized.", "STORE/FAILED");
        else if (IsSoldOut(productId)) RejectPurchase($"The player has already bought all of {productId}.", "EVENTS/SOLD_OUT");
        else if (FindProduct(productId) is not { } product || !HasContents(productId) || lootBoxIDS.Contains(productId) && string.IsNullOrEmpty(dataToCache))
            RejectPurchase("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase", "STORE/UNKNOWN");
        else if (dataToCache is not null && lootBoxIDS.Contains(productId) && !LootBoxes!.PurchaseStarted(productId, dataToCache))
        {
            RejectPurchase("Another pending box purchase!!!", "STORE/ONE_AT_A_TIME");
            _ = Initialize();
        }
        else _ = Buy(product, isValid);
    }

    static void RejectPurchase(string logMessage, string textKey)
    {
        Log.Warning(logMessage);
        BaseGameState.Display.ShowMessage(Texts.Get(textKey));
    }

    async Task Buy(StoreProduct product, Func<bool>? isValid)
    {
        var buyer = CognitoEntry.SaveID ?? "";
        var session = PlayerSession.ForCurrentScene;
        var mayHavePaid = false;
        isPaying = true;
        IAPFade.Show();
        try
        {
            if (await Store.Send(store => store.GetPurchasePrompt(product.Id)) is { } prompt)
            {
                IAPFade.Hide();
                if (!await TillPopUp.AskForPayment(prompt, session))
                {
                    OnPurchaseFailed(product, "the player decided not to pay");
                    return;
                }
                // While the player was deciding, the offer may have ended, or an earlier payment for the product may have been discovered.
                if (IsSoldOut(product.Id) || isValid?.Invoke() is false)
                {
                    OnPurchaseFailed(product, "the offer has ended");
                    BaseGameState.Display.ShowMessage(Texts.Get("STORE/OVER"));
                    return;
                }
                IAPFade.Show();
            }
            mayHavePaid = true;
            var payment = await Store.Send(store => store.Buy(product.Id, buyer));
            if (buyer == (CognitoEntry.SaveID ?? "")) ProcessPurchase(payment);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            var reason = exception.GetBaseException();
            if (mayHavePaid && reason is not ServiceException && !await DeliverAndCheckUnpaid(product)) return;
            OnPurchaseFailed(product, reason.Message);
            BaseGameState.Display.ShowMessage(Texts.Get("STORE/FAILED"));
        }
        finally
        {
            isPaying = false;
            IAPFade.Hide();
        }
    }

    /// <summary>
    /// Called when the store's answer was lost, so that it isn't clear whether the player has paid. Delivers everything that has been paid for,
    /// and returns true if the player turns out not to have paid for the product.
    /// </summary>
    async Task<bool> DeliverAndCheckUnpaid(StoreProduct product)
    {
        try { return await DeliverPaidGoods() is { } newProducts && !newProducts.Contains(product.Id); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't find out whether {product.Id} has been paid for: {exception.GetBaseException().Message}");
            isOutcomeUnknown = true;
            BaseGameState.Display.ShowMessage(Texts.Get("STORE/NO_ANSWER"));
            return false;
        }
    }

    void OnPurchaseFailed(StoreProduct product, string failureReason)
    {
        Log.Info($"OnPurchaseFailed: FAIL. Product: '{product.Id}', PurchaseFailureReason: {failureReason}");
        AnalyticsController.instance.ReportIAPTransaction(IAPResult.CANCEL, product);
        if (lootBoxIDS.Contains(product.Id)) LootBoxes?.AbortPurchase();
    }

    // Delivery ------------------------------------------------------------------------------------------------------------

    /// <summary>Delivers goods that have been paid for but not delivered yet, for example because the program was stopped.</summary>
    /// <returns>The products of unconfirmed payments, except those that this run had already delivered to the loaded hospital; null if the
    /// player isn't known yet or has left the scene.</returns>
    async Task<IReadOnlyCollection<string>?> DeliverPaidGoods()
    {
        if (CognitoEntry.SaveID is not { } buyer) return null;
        var session = PlayerSession.ForCurrentScene;
        var payments = await Store.Send(store => store.GetUnconfirmedPayments(buyer));
        if (session.IsOver) return null;
        List<string> newProducts = [];
        foreach (var payment in payments)
        {
            if (deliveredPayments.Contains(payment.Id) && Receipts.Contains(ReceiptKind.Purchase, payment.Id)) continue;
            newProducts.Add(payment.Product);
            if (ProcessPurchase(payment))
                BaseGameState.Display.ShowMessage(Texts.Get("STORE/ARRIVED", Texts.Get(FindProduct(payment.Product)?.Title ?? payment.Product)));
        }
        isOutcomeUnknown = false;
        // Forget the box that the player wanted to buy, unless a purchase is still in progress.
        if (!isPaying) LootBoxes?.AbortPurchase();
        return newProducts;
    }

    /// <summary>Delivers the goods and notes the payment in the same step, so that both are in the same save.</summary>
    /// <returns>False if the player already had the goods, or if the product is a box that can't be opened at the moment.</returns>
    bool ProcessPurchase(StorePayment payment)
    {
        // Keep the payment for a box pending until the box can be opened.
        if (lootBoxIDS.Contains(payment.Product) && LootBoxes is null) return false;
        deliveredPayments.Add(payment.Id);
        if (Receipts.Contains(ReceiptKind.Purchase, payment.Id))
        {
            SaveSynchronizer.Instance.InstantSave();
            return false;
        }
        var product = payment.Product;
        DeliverGoods(product);
        CountSeasonPack(product);
        Receipts.Add(ReceiptKind.Purchase, payment.Id);
        Player.IncrementIAPPurchasesCount();
        Player.SetIAPBoughtLately(true);
        Player.SetLastSuccessfulPurchase(string.Create(CultureInfo.InvariantCulture, $"{product} {Engine.Current.Clock.Now.UtcDateTime}"));
        SaveSynchronizer.Instance.InstantSave();
        ReportPurchase(payment);
        Listeners.Notify(ProductBought, product);
        return true;
    }

    void DeliverGoods(string product)
    {
        if (lootBoxIDS.Contains(product) && LootBoxes is { } boxes) boxes.CompletePurchase(product);
        else if (FindSpecialPack(product) is { } pack) pack.ApplyPack();
        else if (GetContents(product) is { Count: > 0 } contents)
            foreach (var (reward, delay) in contents) PurchaseDelivery.Deliver(reward, delay);
        else Log.Error($"THIS SPECIAL PRODUCT IS NOT HANDLED! FIX THIS! Product ID: {product}");
    }

    /// <summary>Called when a record has been saved safely. The store can then forget the payments that the record contains.</summary>
    void ConfirmPayments(Save savedRecord)
    {
        foreach (var payment in deliveredPayments.Where(payment => Receipts.Contains(savedRecord, ReceiptKind.Purchase, payment)).ToArray())
            _ = ConfirmPayment(payment);
    }

    async Task ConfirmPayment(string payment)
    {
        try
        {
            var store = Store;
            await store.Send(() => store.Implementation.ConfirmPayment(payment));
            deliveredPayments.Remove(payment);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Info($"The store will be told later that the goods for the payment {payment} have been delivered: {exception.GetBaseException().Message}");
        }
    }

    // Reports -------------------------------------------------------------------------------------------------------------

    void ReportPurchase(StorePayment payment)
    {
        ReportFunnel(isComplete: true);
        if (FindProduct(payment.Product) is { } product)
        {
            AnalyticsController.instance.ReportIAPTransaction(IAPResult.PURCHASE, product, payment.Id);
            TenjinController.ReportIAP(product);
        }
        if (Player.GetIAPPurchasesCount() == 1) TenjinController.SendFirstPurchaseEvent();
    }

    static void ReportFunnel(bool isComplete)
    {
        var (name, startStep) = AnalyticsController.currentIAPFunnel switch
        {
            CurrentIAPFunnel.MissingResources => (AnalyticsFunnel.IAPMissingResources, 2),
            CurrentIAPFunnel.VirtualGoods => (AnalyticsFunnel.IAPVirtualGoods, 1),
            CurrentIAPFunnel.MissingDiamonds => (AnalyticsFunnel.IAPMissingDiamonds, 1),
            _ => (AnalyticsFunnel.IAPPopUp, 1),
        };
        AnalyticsController.instance.ReportFunnel(name.ToString(), isComplete ? startStep + 1 : startStep, isComplete ? "PurchaseComplete" : "StartPurchase");
    }
}
