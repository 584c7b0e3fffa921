namespace Wendmoor.Market;

/// <summary>
/// Stands in for the part of the back end that enters each advert among the promotions, from which the boards of all players are filled.
/// It works for tables on this machine, be they the game's own or an emulator's; a real cloud does it by itself.
/// </summary>
public static class PromotionDesk
{
    static bool IsOpen => BackendSettings.Current.TablesAddress is "" || new Uri(BackendSettings.Current.TablesAddress).IsLoopback;

    public static PromotionData Of(PharmacyOrderAdvertised order) =>
        new() { UUID = order.UUID!, Level = order.requiredLevel, UserID = order.UserID, OrderID = order.ID, ExpirationTime = order.expirationDate };

    public static Task Enter(PharmacyOrderAdvertised order) => Try(order, () => CloudTables.Save(Of(order)));
    public static Task Withdraw(PharmacyOrder order) => Try(order, () => CloudTables.Delete<PromotionData>(PromotionData.All, order.UUID!));

    // Not the seller's business: an advert that fails here is missing on some boards, and one that stays leads nowhere.
    static async Task Try(PharmacyOrder order, Func<Task> request)
    {
        if (!IsOpen || string.IsNullOrEmpty(order.UUID)) return;
        try { await request(); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Info($"The promotions stay as they are: {problem.GetBaseException().Message}"); }
    }
}
