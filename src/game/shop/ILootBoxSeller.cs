namespace Wendmoor.Shop;

/// <summary>
/// Whoever rolls and opens bought boxes. It enters itself as <see cref="IAPController.LootBoxes"/> for its scene; elsewhere no box is for sale, and one
/// that is paid waits.
/// </summary>
public interface ILootBoxSeller
{
    /// <summary>Another box is for sale, or none any more.</summary>
    event Action? OnLootBoxUpdated;

    /// <summary>For its card: pictures of what may be in the box that is offered now, each with how likely it is. Null while this one isn't offered.</summary>
    IReadOnlyList<(string? Picture, string Text)>? MayHold(string productId);

    /// <summary>Whether a card in the shop offers it now.</summary>
    bool ShowLootBoxOnIapShop(string productId);

    /// <summary>The player's tap on the card: shows the box, with all that may be in it.</summary>
    void Offer(string productId);

    /// <summary>Goes to <see cref="IAPController.BuyProductID"/> with what is in it.</summary>
    void Sell(string productId);

    /// <param name="box">What the box was said to hold, as text.</param>
    /// <returns>False while nobody knows yet how the last purchase of one has ended.</returns>
    bool PurchaseStarted(string productId, string box);

    /// <summary>It is paid: the record promises its prizes, in the same step, until the player opens it.</summary>
    void CompletePurchase(string productId);

    /// <summary>The store knows that nothing was paid.</summary>
    void AbortPurchase();
}
