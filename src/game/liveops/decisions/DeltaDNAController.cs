using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Connects the game to the analytics and decision services. Sends events with the common parameters, reports what the player gains and spends,
/// and fetches the remote settings.
/// </summary>
public sealed partial class DeltaDNAController
{
    static readonly PerRun<DeltaDNAController> current = new(() => new());

    public static DeltaDNAController instance => current.Value;

    public void ReportEvent(string eventName, EventParameters? par = null)
    {
        var parameters = new EventParameters();
        foreach (var (key, value) in par ?? []) parameters[key] = value;
        foreach (var (key, value) in AnalyticsGeneralParameters.GetGeneralParams()) parameters[key] = value;
        OutsideServices.Current.Analytics.Implementation.Record(eventName, parameters);
    }

    public void ReportTransactionIAP(IAPResult result, StoreProduct product)
    {
        ReportEvent(nameof(EconomySource.IAP), new()
        {
            ["transactionName"] = nameof(EconomySource.IAP),
            ["transactionType"] = result.ToString(),
            ["productID"] = product.Id,
            ["productsReceived"] = "",
            ["productsSpent"] = result is IAPResult.PURCHASE ? FormattableString.Invariant($"{product.PriceAmount} {product.Currency}") : "",
        });
        OutsideServices.Current.Analytics.Implementation.Flush();
    }

    public void RegisterForPushNotifications() => Log.Info("Push messages can't be received on this machine.");

    // The economy -----------------------------------------------------------------------------------------------------

    const float pendingItemsFrequency = 60;

    readonly List<PendingItem> pendingItemsEarn = [], pendingItemsSpend = [];

    DeltaDNAController() => Routines.Run(SendPendingItems());

    // The items are sent regularly, because the game may run for a whole day before it is paused, and a crash would lose them.
    IEnumerator<float> SendPendingItems()
    {
        while (true)
        {
            yield return Routines.Seconds(pendingItemsFrequency);
            ReportPendingItems(fromPause: false);
            OutsideServices.Current.Analytics.Implementation.Flush();
        }
    }

    /// <summary>Something that the player has gained or spent, and that hasn't been reported yet.</summary>
    public readonly record struct PendingItem(string itemName, int itemAmount, string itemType)
    {
        public override string ToString() => $"{itemName} {itemAmount} {itemType}";
    }

    /// <param name="buildingTag">Ignored, because the report has no field for it.</param>
    public void ReportInGameItem(EconomyAction actionType, ResourceType resourceType, EconomySource source, int itemAmount, string? buildingTag = null) =>
        AddPendingItem(actionType, resourceType.ToString(), source, itemAmount);

    public void ReportInGameItem(EconomyAction actionType, EconomySource source, int itemAmount, MedicineType medType, int medIndex) =>
        AddPendingItem(actionType, $"Medicine*{medType}*{medIndex}", source, itemAmount);

    public void ReportInGameItem(EconomyAction actionType, EconomySource source, int itemAmount, int boosterId) =>
        AddPendingItem(actionType, $"Booster*{boosterId}", source, itemAmount);

    void AddPendingItem(EconomyAction action, string name, EconomySource source, int amount) =>
        (action is EconomyAction.Earn ? pendingItemsEarn : pendingItemsSpend).Add(new PendingItem(name, amount, source.ToString()));

    /// <summary>Reports what the player has gained and spent since the last report, as one event.</summary>
    public void ReportPendingItems(bool fromPause)
    {
        Log.Info("Reporting pending items!");
        if (pendingItemsEarn.Count == 0 && pendingItemsSpend.Count == 0) return;
        var parameters = new EventParameters
        {
            ["transactionName"] = "InGame",
            ["transactionType"] = "InGame",
            ["productsReceived"] = string.Join("; ", pendingItemsEarn),
            ["productsSpent"] = string.Join("; ", pendingItemsSpend),
            ["actionType"] = fromPause ? "Pause" : "Coroutine",
        };
        AnalyticsController.AddTools(parameters);
        pendingItemsEarn.Clear();
        pendingItemsSpend.Clear();
        ReportEvent("economy", parameters);
    }
}
