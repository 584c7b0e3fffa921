using System.Numerics;
using Wendmoor.Customising;

namespace Wendmoor.Hospital;

/// <summary>
/// A floor colour. Colours that are sold for coins have a <see cref="ShopRoomInfo.cost"/> above 0, but the actual price depends on how many
/// colours the player has bought (<see cref="AlgorithmHolder"/>). A colour that has been bought can be used any number of times.
/// </summary>
public class CanInfo : ShopRoomInfo
{
    public CanInfo()
    {
        dummyType = BuildDummyType.Can;
        Area = HospitalArea.Clinic;
        DrawerArea = HospitalAreaInDrawer.Laboratory;
        SubTabNumber = 1;
        footprintClass = "paintCan";
        roomController = RoomController.Of<Can>();
    }

    /// <summary>
    /// The adjustments of hue, saturation, brightness and opacity that are saved for this colour. They aren't used for drawing, because the
    /// floor's colour on the screen depends on the can's tag.
    /// </summary>
    public float[] canColor { get; init; } = [0, 0, 0, 0];

    public Vector4 Color => new(canColor);

    /// <summary>The area whose floor has this colour in a new hospital; null if there is none.</summary>
    public HospitalArea? firstIn { get; init; }

    static Customisation Customisation => AllFeatures.Get<Customisation>();

    public override int GetPriceInCoins(int owned) => cost > 0 ? AlgorithmHolder.GetCostInGoldForPaint(Customisation.BoughtColourCount) : 0;

    public override Possession GetPossession(HospitalArea area) => !Customisation.Data.ownedFloorColors.Contains(Tag) ? Possession.None
        : Customisation.Data.GetCurrentFloorColorName(area) == Tag ? Possession.InUse : Possession.Ready;
}
