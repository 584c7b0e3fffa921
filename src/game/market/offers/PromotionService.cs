namespace Wendmoor.Market;

/// <summary>
/// Maintains the promotions, from which all players' boards are filled. Shared tables have no program of their own that could do this, so each
/// player's game does it for the player's adverts.
/// </summary>
public static class PromotionService
{
    public static PromotionData CreatePromotion(PharmacyOrderAdvertised order) =>
        new() { UUID = order.UUID!, Level = order.requiredLevel, UserID = order.UserID, OrderID = order.ID, ExpirationTime = order.expirationDate };

    public static Task AddPromotion(PharmacyOrderAdvertised order) => TryChange(order, () => CloudTables.Save(CreatePromotion(order)));
    public static Task RemovePromotion(PharmacyOrder order) =>
        TryChange(order, () => CloudTables.Delete<PromotionData>(PromotionData.SharedKey, order.UUID!));

    // The seller isn't told if this fails. At worst, the offer is missing from the boards, or a promotion remains for an offer that is sold or gone.
    static async Task TryChange(PharmacyOrder order, Func<Task> request)
    {
        if (string.IsNullOrEmpty(order.UUID)) return;
        try { await request(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Info($"The promotions could not be updated: {exception.GetBaseException().Message}"); }
    }
}
