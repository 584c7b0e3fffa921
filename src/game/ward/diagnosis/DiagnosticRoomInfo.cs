using Wendmoor.Art;

namespace Wendmoor.Wards;

public enum DiagRoomType { LungTesting, XRay, MRI, UltraSound, Laser }

public class DiagnosticRoomInfo : ShopRoomInfo, IExaminationRoomInfo
{
    BalanceableInt? energyCost;

    public DiagnosticRoomInfo()
    {
        dummyType = BuildDummyType.DiagnosticRoom;
        Area = HospitalArea.Clinic;
        DrawerArea = HospitalAreaInDrawer.Clinic;
        roomController = RoomController.Of<DiagnosticRoom>();
    }

    public override InfoType? InfoType => Hospital.InfoType.Diagnose;
    public override Action<InfoPopUp> InfoPage => page => WardInfoPages.Fill(page, this);

    public string NurseDescription { get; init; } = "";
    public DiagRoomType TypeOfDiagRoom { get; init; }

    public override MachineWork MachineWork =>
        new(TypeOfDiagRoom == DiagRoomType.LungTesting ? "Base Layer.Machine_Treatment_Head" : "Base Layer.STAND_UNMOVING", Cures: false);

    /// <summary>How long an examination takes, in seconds, before mastery and events are taken into account.</summary>
    public int CureTime { get; init; }

    public int PositiveEnergyCost { get; init; } = 1;
    public int CureXPReward { get; init; } = 1;

    /// <summary>Returns the positive energy that one examination costs at the moment.</summary>
    public int GetPositiveEnergyCost() => (energyCost ??= BalanceableFactory.CreateDiagnosisCostBalanceable(PositiveEnergyCost)).GetBalancedValue();

    public IconArt ExaminationIcon => DiagnosisIcons.Get(TypeOfDiagRoom switch
    {
        DiagRoomType.LungTesting => "Lungs",
        DiagRoomType.MRI => "Brain",
        DiagRoomType.UltraSound => "Ear",
        DiagRoomType.Laser => "Kidneys",
        _ => "Bone",
    });

    public string SoundName => $"{TypeOfDiagRoom}Works";

    public Toast RoomMissingMessage => TypeOfDiagRoom switch
    {
        DiagRoomType.LungTesting => Toast.NeedsLungTesting,
        DiagRoomType.MRI => Toast.NeedsMri,
        DiagRoomType.UltraSound => Toast.NeedsUltrasound,
        DiagRoomType.Laser => Toast.NeedsLaser,
        _ => Toast.NeedsXray,
    };
}
