using Wendmoor.TownEvents;

namespace Wendmoor.DevTools.Pacing;

public sealed partial class SimulatedPlayer
{
    /// <summary>Collects items for the current event, contributes whatever the player can spare, and takes the prizes.</summary>
    static void PlayTownEvent()
    {
        var town = AllFeatures.Get<TownEventsFeature>();
        town.PickUpItems(int.MaxValue);
        var spareAmount = GlobalEventController.GetAmountOfAvailableContributeResources();
        if (GlobalEventParser.Instance.CurrentGlobalEventConfig
            is { Type: GlobalEventTypes.MedicineContributeGlobalEvent, OtherParameters.Medicine: { } medicine })
        {
            EnsureStock(MedicineRef.Get(medicine).Entry, MinStock + 2);
            spareAmount -= ReservedForBeds;
        }
        if (spareAmount > 0) town.Events.Contribute(spareAmount);
        foreach (var prize in GlobalEventSynchronizer.Instance.GetGlobalEventRewardForReloadSpawn()
            .ToArray()) GlobalEventSynchronizer.Instance.ClaimPrize(prize);
    }
}
