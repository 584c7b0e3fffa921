using Wendmoor.Boxes;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player opens the courier's boxes and the treasures on the map.
public sealed partial class Beginner
{
    /// <summary>
    /// Puts boxes on the shelf, where several small ones can be exchanged for a larger one. All other boxes are delivered to the depot and
    /// opened.
    /// </summary>
    static void OpenBoxes()
    {
        var boxes = AllFeatures.Of<TreasureBoxes>();
        boxes.Treasure?.TreasureClick();
        for (var tier = HospitalCasesManager.Tiers - 1; tier >= 0; tier--)
            if (boxes.Cases.Collect(tier) == 0) boxes.Cases.Deliver(tier);
        if (boxes.Cases.casesStack.Count > 0) boxes.OpenDepot();
    }
}
