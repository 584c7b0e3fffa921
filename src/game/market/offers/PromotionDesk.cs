namespace Wendmoor.Market;

/// <summary>
/// Stands in for the part of the back end that adds each advert to the promotions, from which all players' boards are filled. It is used for
/// tables on this machine, whether they are the game's own or an emulator's. A real cloud does this by itself.
/// </summary>
public static class PromotionDesk
{
    static bool IsOpen => BackendSettings.Current.TablesAddress is "" || new Uri(BackendSettings.Current.TablesAddress).IsLoopback;

    public static PromotionData Of(PharmacyOrderAdvertised order) =>
        new() { UUID = order.UUID!, Level = order.requiredLevel, UserID = order.UserID, OrderID = order.ID, ExpirationTime = order.expirationDate };

    public static Task Enter(PharmacyOrderAdvertised order) => Try(order, () => CloudTables.Save(Of(order)));
    public static Task Withdraw(PharmacyOrder order) => Try(order, () => CloudTables.Delete<PromotionData>(PromotionData.All, order.UUID!));

    // The seller isn't told about failures. An advert that can't be added is missing from some boards. One that can't be removed refers to an
    // offer that no longer exists.
    static async Task Try(PharmacyOrder order, Func<Task> request)
    {
        if (!IsOpen || string.IsNullOrEmpty(order.UUID)) return;
        try { await request(); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Info($"The promotions could not be updated: {problem.GetBaseException().Message}"); }
    }
}
