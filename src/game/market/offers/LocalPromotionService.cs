namespace Wendmoor.Market;

/// <summary>
/// Stands in for the part of the back end that maintains the promotions, from which all players' boards are filled. It is used for tables on this
/// machine, whether they are the game's own or an emulator's. A real cloud does this by itself.
/// </summary>
public static class LocalPromotionService
{
    static bool IsNeeded => BackendSettings.Current.TablesAddress is "" || new Uri(BackendSettings.Current.TablesAddress).IsLoopback;

    public static PromotionData CreatePromotion(PharmacyOrderAdvertised order) =>
        new() { UUID = order.UUID!, Level = order.requiredLevel, UserID = order.UserID, OrderID = order.ID, ExpirationTime = order.expirationDate };

    public static Task AddPromotion(PharmacyOrderAdvertised order) => RunIfNeeded(order, () => CloudTables.Save(CreatePromotion(order)));
    public static Task RemovePromotion(PharmacyOrder order) =>
        RunIfNeeded(order, () => CloudTables.Delete<PromotionData>(PromotionData.SharedKey, order.UUID!));

    // The seller isn't told if this fails. At worst, the offer is missing from the boards, or a promotion remains for an offer that is sold or gone.
    static async Task RunIfNeeded(PharmacyOrder order, Func<Task> request)
    {
        if (!IsNeeded || string.IsNullOrEmpty(order.UUID)) return;
        try { await request(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Info($"The promotions could not be updated: {exception.GetBaseException().Message}"); }
    }
}
