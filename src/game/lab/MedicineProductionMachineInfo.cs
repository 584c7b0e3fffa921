namespace Wendmoor.Lab;

/// <summary>A kind of machine that makes all medicines of one type.</summary>
public class MedicineProductionMachineInfo : ShopRoomInfo
{
    public MedicineProductionMachineInfo()
    {
        dummyType = BuildDummyType.ProductionDevice;
        Area = HospitalArea.Laboratory;
        DrawerArea = HospitalAreaInDrawer.Laboratory;
        roomController = RoomController.Of<MedicineProductionMachine>();
    }

    public override InfoType? InfoType => Hospital.InfoType.Machine;
    public override Action<InfoPopUp> InfoPage => page => MachineInfoPage.Fill(page, this);

    public string MachineDescription { get; init; } = "";
    public MedicineType productedMedicine { get; init; }
}

/// <summary>The table on which base elixirs are made from panacea.</summary>
public class ProbeTableInfo : ShopRoomInfo
{
    public ProbeTableInfo()
    {
        Area = HospitalArea.Laboratory;
        DrawerArea = HospitalAreaInDrawer.Laboratory;
        roomController = RoomController.Of<ProbeTable>();
    }
}
