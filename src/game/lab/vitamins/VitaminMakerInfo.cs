using Wendmoor.Art;

namespace Wendmoor.Lab;

public sealed class VitaminMakerInfo : MedicineProductionMachineInfo
{
    public VitaminMakerInfo() => roomController = RoomController.Of<VitaminMaker>();

    public override InfoType? InfoType => Hospital.InfoType.VitaminMaker;
    public override CustomInfoTab? CustomInfoTab =>
        new("VITAMINS/TAB", MedicineIcons.Of(new MedicineRef(MedicineType.Vitamins, id: 0)),
            VitaminsPopupTab.PageHeight, static (popup, page) => page.Add(new VitaminsPopupTab(popup)));
}
