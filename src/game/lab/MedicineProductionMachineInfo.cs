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

/// <summary>Makes vitamins by itself, out of nothing.</summary>
public sealed class VitaminMakerInfo : MedicineProductionMachineInfo
{
    public VitaminMakerInfo() => roomController = RoomController.Of<RotatableObject>();

    public override string? WaitsFor => "WAITS_FOR/RECIPES";
    public override InfoType? InfoType => Hospital.InfoType.VitaminMaker;
}

/// <summary>The table on which base elixirs are drawn from panacea.</summary>
public class ProbeTableInfo : ShopRoomInfo
{
    public ProbeTableInfo() =>
        (Area, DrawerArea, roomController) = (HospitalArea.Laboratory, HospitalAreaInDrawer.Laboratory, RoomController.Of<ProbeTable>());
}
