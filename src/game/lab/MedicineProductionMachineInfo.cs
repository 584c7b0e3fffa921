namespace Wendmoor.Lab;

/// <summary>A kind of machine that makes all medicines of one type.</summary>
public class MedicineProductionMachineInfo : ShopRoomInfo
{
    public MedicineProductionMachineInfo() =>
        (dummyType, Area, DrawerArea, roomController) =
            (BuildDummyType.ProductionDevice, HospitalArea.Laboratory, HospitalAreaInDrawer.Laboratory, RoomController.Of<MedicineProductionMachine>());

    public override InfoType? InfoType => Hospital.InfoType.Machine;
    public override Action<InfoPopUp> InfoPage => page => MachineInfoPage.Fill(page, this);

    public string MachineDescription { get; init; } = "";
    public MedicineType productedMedicine { get; init; }
}

/// <summary>The table on which base elixirs are made from panacea.</summary>
public class ProbeTableInfo : ShopRoomInfo
{
    public ProbeTableInfo() =>
        (Area, DrawerArea, roomController) = (HospitalArea.Laboratory, HospitalAreaInDrawer.Laboratory, RoomController.Of<ProbeTable>());
}
