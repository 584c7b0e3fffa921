namespace Wendmoor.Platform.Services;

/// <summary>
/// Sells goods for money. It keeps each payment until it is told that the goods are safe, so that neither a crash nor a full disk costs anybody
/// what was paid for.
/// </summary>
public interface IStore
{
    /// <returns>What can be bought of these; a shop shows nothing else.</returns>
    Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids);

    /// <returns>What the game must ask the player before <see cref="Buy"/>; null when the store has a dialog of its own.</returns>
    Task<StoreQuestion?> Ask(string id);

    /// <param name="buyer">For whom it is: another player on this machine doesn't get it.</param>
    /// <returns>Fails with a <see cref="ServiceException"/> when nothing was bought. After any other failure that is not
    /// known: <see cref="GetPayments"/> tells.</returns>
    Task<StorePayment> Buy(string id, string buyer);

    /// <returns>Paid, and not yet confirmed.</returns>
    Task<IReadOnlyList<StorePayment>> GetPayments(string buyer);

    /// <summary>The goods are stored where no crash reaches them, and the payment may be forgotten.</summary>
    Task Confirm(string payment);
}

/// <param name="Title">A text's key, or the title itself.</param>
/// <param name="Amount">In the currency, which is "XTS" for play money: the code that stands for tests.</param>
/// <param name="Price">As the store writes it; empty when the game may write the amount in its own way.</param>
public sealed record StoreProduct(string Id, string Title, string Price, decimal Amount, string Currency);

/// <param name="Id">Never the same for two payments, on whatever machine.</param>
public sealed record StorePayment(string Id, string Product);

/// <summary>A till without a window of its own: what is in the purse, and how much more comes when.</summary>
public sealed record StoreQuestion(StoreProduct Product, decimal Purse, decimal Weekly, DateTimeOffset NextMoney)
{
    public bool IsAffordable => Purse >= Product.Amount;
}
