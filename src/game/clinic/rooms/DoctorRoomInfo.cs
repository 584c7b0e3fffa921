namespace Wendmoor.Clinics;

public enum DoctorMachineType { Blue, Green, Pink, Purple, Red, SkyBlue, SunnyYellow, White, Yellow }

/// <summary>A type of doctor's room, which cures one disease with one type of elixir.</summary>
public class DoctorRoomInfo : ShopRoomInfo
{
    public DoctorRoomInfo()
    {
        dummyType = BuildDummyType.DoctorRoom;
        Area = HospitalArea.Clinic;
        DrawerArea = HospitalAreaInDrawer.Clinic;
        roomController = RoomController.Of<DoctorRoom>();
    }

    public override InfoType? InfoType => Hospital.InfoType.Doctor;
    public override Action<InfoPopUp> InfoPage => page => DoctorInfoPage.Fill(page, this);

    public string DoctorDescription { get; init; } = "";
    public required MedicineRef cure { get; init; }

    // The duration and the rewards of one cure, before mastery, events and boosters are taken into account.
    public int cureTime { get; init; } = 25;
    public int cureXpReward { get; init; } = 1;
    public int cureCoinsReward { get; init; } = 1;
    public int curePositiveEnergyReward { get; init; } = 1;

    public DoctorMachineType MachineColor { get; init; }

    public override MachineWork MachineWork => new(MachineColor switch
    {
        DoctorMachineType.Blue or DoctorMachineType.Yellow => "Base Layer.SIT_RELAXED",
        DoctorMachineType.Red or DoctorMachineType.SkyBlue or DoctorMachineType.White => "Base Layer.SIT_MACHINETREATMENT",
        DoctorMachineType.Purple => "Base Layer.Machine_Treatment_Purple",
        DoctorMachineType.SunnyYellow => "Base Layer.Machine_Treatment_Head",
        _ => "Base Layer.Machine_Treatment_Green",
    }, Cures: true);

    /// <summary>The id of the clinic disease that is cured here.</summary>
    public int CuredDisease { get; init; }

    /// <summary>The type of disease that is cured here. Null if goals that ask for a certain type don't count cures in this room.</summary>
    public DiseaseType? disease { get; init; }
}
