namespace Wendmoor.Shop;

/// <summary>
/// Chooses the random contents of boxes that players buy, and opens the boxes. The implementation for the current scene is
/// <see cref="IAPController.LootBoxes"/>. If there is none, no boxes are for sale, and boxes that have been paid for have to wait.
/// </summary>
public interface ILootBoxSeller
{
    /// <summary>Raised when a different box is for sale, or when there is no longer one for sale.</summary>
    event Action? OnLootBoxUpdated;

    /// <summary>
    /// Returns what may be in a box, to be shown on its card. Each item has a picture and a text with its amount or chance. Null if this box
    /// isn't on offer.
    /// </summary>
    IReadOnlyList<(string? Picture, string Text)>? MayHold(string productId);

    /// <summary>Whether a card in the shop offers the box now.</summary>
    bool ShowLootBoxOnIapShop(string productId);

    /// <summary>Called when the player taps the box's card. Shows the box with everything that may be in it.</summary>
    void Offer(string productId);

    /// <summary>Starts the purchase by calling <see cref="IAPController.BuyProductID"/> with the contents of the box.</summary>
    void Sell(string productId);

    /// <param name="box">The contents that the player was promised, as text.</param>
    /// <returns>False if it isn't known yet how the last purchase of a box ended, or if that box hasn't been opened yet.</returns>
    bool PurchaseStarted(string productId, string box);

    /// <summary>Called when the box has been paid for. The record keeps the box from this step on, until the player opens it.</summary>
    void CompletePurchase(string productId);

    /// <summary>
    /// Called when it is certain that nothing was paid, for example because the player decided against it. Boxes that were paid for earlier are
    /// kept.
    /// </summary>
    void AbortPurchase();
}
