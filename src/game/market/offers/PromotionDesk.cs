using Wendmoor.Hospital.Connectors;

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

    public static Task Enter(PharmacyOrderAdvertised order) => IsOpen && order.UUID is { Length: > 0 } ? CloudTables.Save(Of(order)) : Task.CompletedTask;

    public static Task Withdraw(PharmacyOrder order) =>
        IsOpen && order is PharmacyOrderAdvertised { UUID: { Length: > 0 } uuid } ? CloudTables.Delete<PromotionData>(PromotionData.All, uuid) : Task.CompletedTask;
}
