namespace Wendmoor.Wards;

/// <summary>A kind of ward. Its <see cref="ShopRoomInfo.cost"/> is only the first price: see <see cref="AlgorithmHolder"/>.</summary>
public class HospitalRoomInfo : ShopRoomInfo
{
    public HospitalRoomInfo() =>
        (dummyType, Area, DrawerArea, roomController) =
            (BuildDummyType.Hospital2xRoom, HospitalArea.Clinic, HospitalAreaInDrawer.Clinic, RoomController.Of<HospitalRoom>());

    public override Action<InfoPopUp> InfoPage => page => WardInfoPages.Fill(page, this);

    /// <summary>By those on the land, which gets a new one when it is paid.</summary>
    public override int PriceInCoins(int owned) => AlgorithmHolder.GetCostInGoldForHospitalRoom(false);

    public int beds { get; init; } = 2;

    /// <summary>Whoever comes straight into its bed is a VIP.</summary>
    public bool IsVIPRoom { get; init; }
}
