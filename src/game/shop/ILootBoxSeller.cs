namespace Wendmoor.Shop;

/// <summary>
/// Sells boxes with random contents and opens them. The implementation for the current scene is <see cref="IAPController.LootBoxes"/>. If there
/// is none, no boxes are for sale, and boxes that have been paid for have to wait.
/// </summary>
public interface ILootBoxSeller
{
    /// <summary>Raised when a different box is for sale, or when there is no longer one for sale.</summary>
    event Action? OnLootBoxUpdated;

    /// <summary>Returns what may be in a box. Each item has a picture, and its amount or chance as text. Null if the box isn't for sale.</summary>
    IReadOnlyList<(string? Picture, string Text)>? GetPossibleContents(string productId);

    /// <summary>Whether the shop can offer the box on a card now.</summary>
    bool ShowLootBoxOnIapShop(string productId);

    /// <summary>Called when the player taps the box's card. Shows the box with everything that may be in it.</summary>
    void ShowOffer(string productId);

    /// <summary>Starts the purchase by calling <see cref="IAPController.BuyProductID"/> with the possible contents of the box.</summary>
    void StartPurchase(string productId);

    /// <param name="box">The possible contents of the box, as JSON.</param>
    /// <returns>False if an earlier box is still unopened, or if the game doesn't know yet whether that box has been paid for.</returns>
    bool PurchaseStarted(string productId, string box);

    /// <summary>Called when the box has been paid for. Stores it in the player's record until they open it.</summary>
    void CompletePurchase(string productId);

    /// <summary>
    /// Called when the game no longer expects a payment for a box, for example because the player decided against it. Boxes that have been paid
    /// for are kept.
    /// </summary>
    void AbortPurchase();
}
