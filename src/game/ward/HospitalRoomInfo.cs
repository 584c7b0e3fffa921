namespace Wendmoor.Wards;

/// <summary>A kind of ward. Its <see cref="ShopRoomInfo.cost"/> is only the first price: see <see cref="AlgorithmHolder"/>.</summary>
public class HospitalRoomInfo : ShopRoomInfo
{
    public HospitalRoomInfo() =>
        (dummyType, Area, DrawerArea, roomController) =
            (BuildDummyType.Hospital2xRoom, HospitalArea.Clinic, HospitalAreaInDrawer.Clinic, RoomController.Of<HospitalRoom>());

    public override Action<InfoPopUp> InfoPage => page => WardInfoPages.Fill(page, this);

    /// <summary>Depends on the wards on the map rather than on those owned: a new one is placed there when it is paid for.</summary>
    public override int PriceInCoins(int owned) => AlgorithmHolder.GetCostInGoldForHospitalRoom(false);

    public int beds { get; init; } = 2;

    /// <summary>Whether patients who are created directly in its bed are VIPs.</summary>
    public bool IsVIPRoom { get; init; }
}
