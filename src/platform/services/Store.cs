namespace Wendmoor.Platform.Services;

/// <summary>
/// Sells goods for money. It keeps each payment until the game confirms that the goods have been stored, so that neither a crash nor a full disk
/// costs players what they have paid for.
/// </summary>
public interface IStore
{
    /// <returns>Those of the requested products that can currently be bought.</returns>
    Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids);

    /// <returns>What the game must ask the player before <see cref="Buy"/>; null if the store has a dialog of its own.</returns>
    Task<PurchasePrompt?> GetPurchasePrompt(string id);

    /// <param name="buyer">The player who gets the goods. Several people may play on this machine.</param>
    /// <returns>The payment. A <see cref="ServiceException"/> means that nothing was bought. After any other exception, call
    /// <see cref="GetUnconfirmedPayments"/> to find out.</returns>
    Task<StorePayment> Buy(string id, string buyer);

    Task<IReadOnlyList<StorePayment>> GetUnconfirmedPayments(string buyer);

    /// <summary>Confirms that the goods have been stored safely, so that the payment can be forgotten.</summary>
    Task ConfirmPayment(string payment);
}

/// <param name="Title">The key of a text, or the title itself.</param>
/// <param name="Amount">The price in the given currency. Play money has the currency "XTS", the code reserved for tests.</param>
/// <param name="Price">The price as text, as the store writes it; empty if the game may format the amount in its own way.</param>
public sealed record StoreProduct(string Id, string Title, string Price, decimal Amount, string Currency);

/// <param name="Id">An id that is never the same for two payments, even on different machines.</param>
public sealed record StorePayment(string Id, string Product);

/// <summary>
/// What the game shows before a purchase if the store has no dialog of its own. This includes how much money the player has, how much will be
/// added next, and when.
/// </summary>
public sealed record PurchasePrompt(StoreProduct Product, decimal Balance, decimal WeeklyMoney, DateTimeOffset NextMoneyTime)
{
    public bool IsAffordable => Balance >= Product.Amount;
}
