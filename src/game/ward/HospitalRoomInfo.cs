namespace Wendmoor.Wards;

/// <summary>A type of ward. Its price rises with each ward, so it is calculated and not taken from <see cref="ShopRoomInfo.cost"/>.</summary>
public class HospitalRoomInfo : ShopRoomInfo
{
    public HospitalRoomInfo()
    {
        dummyType = BuildDummyType.Hospital2xRoom;
        Area = HospitalArea.Clinic;
        DrawerArea = HospitalAreaInDrawer.Clinic;
        roomController = RoomController.Of<HospitalRoom>();
    }

    public override Action<InfoPopUp> InfoPage => page => WardInfoPages.Fill(page, this);

    /// <summary>The price depends on the number of wards on the map, without those in storage.</summary>
    public override int GetPriceInCoins(int owned) => AlgorithmHolder.GetCostInGoldForHospitalRoom(isAddToMap: false);

    public int beds { get; init; } = 2;

    /// <summary>No code reads this, and no data sets it.</summary>
    public bool IsVIPRoom { get; init; }
}
