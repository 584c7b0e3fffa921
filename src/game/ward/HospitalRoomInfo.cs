namespace Wendmoor.Wards;

/// <summary>A kind of ward. Its <see cref="ShopRoomInfo.cost"/> is only the first price: see <see cref="AlgorithmHolder"/>.</summary>
public class HospitalRoomInfo : ShopRoomInfo
{
    public HospitalRoomInfo() =>
        (dummyType, Area, DrawerArea, roomController) =
            (BuildDummyType.Hospital2xRoom, HospitalArea.Clinic, HospitalAreaInDrawer.Clinic, RoomController.Of<HospitalRoom>());

    public override Action<InfoPopUp> InfoPage => page => WardInfoPages.Fill(page, this);

    /// <summary>The price depends on the number of wards on the map, not on the number owned.</summary>
    public override int PriceInCoins(int owned) => AlgorithmHolder.GetCostInGoldForHospitalRoom(false);

    public int beds { get; init; } = 2;

    /// <summary>Whether the ward is for VIPs. The game doesn't use this.</summary>
    public bool IsVIPRoom { get; init; }
}
