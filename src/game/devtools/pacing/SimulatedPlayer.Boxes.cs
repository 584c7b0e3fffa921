using Wendmoor.Boxes;

namespace Wendmoor.DevTools.Pacing;

public sealed partial class SimulatedPlayer
{
    /// <summary>
    /// Opens the treasure on the map and all boxes at the depot. New boxes go onto the shelf if possible, because several small boxes can be
    /// exchanged for a larger one there.
    /// </summary>
    static void OpenBoxes()
    {
        var boxes = AllFeatures.Get<BoxesAndChests>();
        boxes.Treasure?.TreasureClick();
        for (var tier = HospitalCasesManager.TierCount - 1; tier >= 0; tier--)
            if (boxes.Cases.PutOnShelf(tier) == 0) boxes.Cases.OrderDelivery(tier);
        if (boxes.Cases.casesStack.Count > 0) boxes.OpenDepot();
    }
}
