namespace Wendmoor.Platform.Services;

/// <summary>Sells goods for real money.</summary>
public interface IStore
{
    /// <returns>What can be bought; a shop shows nothing else.</returns>
    Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids);

    /// <returns>The transaction's id; fails with a <see cref="ServiceException"/> when nothing was bought.</returns>
    Task<string> Buy(string id);
}

/// <param name="Price">As the player reads it, with the currency's sign.</param>
public sealed record StoreProduct(string Id, string Title, string Price, decimal Amount, string Currency);

/// <summary>Nothing costs real money here, so nothing is for sale.</summary>
public sealed class NoStore : IStore
{
    public Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids) => Task.FromResult<IReadOnlyList<StoreProduct>>([]);

    public Task<string> Buy(string id) => throw new ServiceException("This build sells nothing for money.");
}
