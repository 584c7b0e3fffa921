namespace Wendmoor.Platform.Services;

/// <summary>
/// Sells goods for money. It remembers each payment until the game confirms that the goods have been saved, so that neither a crash nor a full
/// disk costs players what they have paid for.
/// </summary>
public interface IStore
{
    /// <returns>The requested products that can currently be bought.</returns>
    Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids);

    /// <returns>What the game must show the player before it calls <see cref="Buy"/>; null if the store has a dialog of its own.</returns>
    Task<PurchasePrompt?> GetPurchasePrompt(string id);

    /// <param name="buyer">The id of the hospital that gets the goods. Several hospitals may be played on this machine.</param>
    /// <returns>The payment. A <see cref="ServiceException"/> means that nothing was bought. After any other exception, call
    /// <see cref="GetUnconfirmedPayments"/> to find out whether the player has paid.</returns>
    Task<StorePayment> Buy(string id, string buyer);

    Task<IReadOnlyList<StorePayment>> GetUnconfirmedPayments(string buyer);

    /// <summary>Confirms that the goods have been saved, so that the payment can be forgotten.</summary>
    Task ConfirmPayment(string payment);
}

/// <param name="Title">The key of a text, or the title itself.</param>
/// <param name="PriceAmount">The price in the given currency. Play money has the currency "XTS", the code reserved for tests.</param>
/// <param name="PriceText">The price in the store's own format; empty if the game may format the amount itself.</param>
public sealed record StoreProduct(string Id, string Title, string PriceText, decimal PriceAmount, string Currency);

/// <param name="Id">Must differ from the ids of all other payments, even those made on other machines.</param>
public sealed record StorePayment(string Id, string Product);

/// <summary>The data with which the game asks the player for payment if the store has no dialog of its own.</summary>
public sealed record PurchasePrompt(StoreProduct Product, decimal Balance, decimal WeeklyMoney, DateTimeOffset NextMoneyTime)
{
    public bool IsAffordable => Balance >= Product.PriceAmount;
}
