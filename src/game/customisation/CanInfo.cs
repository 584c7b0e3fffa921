using System.Numerics;
using Wendmoor.Customising;

namespace Wendmoor.Hospital;

/// <summary>
/// A colour for floors. A coin colour has a <see cref="ShopRoomInfo.cost"/> above 0, but what it costs follows from how many
/// are owned (<see cref="AlgorithmHolder"/>). Once bought it can be used again and again.
/// </summary>
public class CanInfo : ShopRoomInfo
{
    public CanInfo() => (dummyType, Area, DrawerArea, SubTabNumber, footprintClass, roomController) =
        (BuildDummyType.Can, HospitalArea.Clinic, HospitalAreaInDrawer.Laboratory, 1, "paintCan", RoomController.Of<Can>());

    /// <summary>How the floor's hue, saturation, brightness and opacity change.</summary>
    public float[] canColor { get; init; } = [0, 0, 0, 0];

    public Vector4 Color => new(canColor);

    /// <summary>The hall whose floor has it in a new hospital. Everybody owns such a colour.</summary>
    public HospitalArea? firstIn { get; init; }

    static Customisation Looks => AllFeatures.Of<Customisation>();

    public override int PriceInCoins(int owned) => cost > 0 ? AlgorithmHolder.GetCostInGoldForPaint(Looks.BoughtColours) : 0;

    public override Possession PossessionIn(HospitalArea area) => !Looks.Data.ownedFloorColors.Contains(Tag) ? Possession.None
        : Looks.Data.GetCurrentFloorColorName(area) == Tag ? Possession.InUse : Possession.Ready;
}
