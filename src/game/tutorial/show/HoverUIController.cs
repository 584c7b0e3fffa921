using Wendmoor.Clinics;
using Wendmoor.Lab;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Methods that steps of the tutorial can call by name. Most of them make the hand point at something in the panel of a room or machine as soon
/// as the panel is open.
/// </summary>
public sealed class HoverUIController : Component
{
    public void InitFingerOnBuildingHover() => PointHandAt("BuildingHover");
    public void InitFingerOnDoctorHoverElixir() => PointHandAt("DoctorHover/Elixir");
    public void InitFingerOnDoctorHoverSpeedUp() => PointHandAt("DoctorHover/Speed up");
    public void InitFingerOnProbeTableCollectHover() => PointHandAt("ProbeTableHover/Collect");
    public void InitFingerOnProbeTableSeedHover() => PointHandAt("ProbeTableHover/BaseElixir(1)");
    public void InitFingerOnProductionHover() => PointHandAt("MedicineProductionHover/Syrop(1)");
    public void InitFingerOnProductionSpeedUpHover() => PointHandAt("MedicineProductionHover/Speed up");
    public void InitFingerOnRotateHover() => PointHandAt("RotateHover");
    public void InitFingerOnDiagnosticHover() => PointHandAt("PatientCardController/Examine", "DiagnosticHover");

    public void InitFingerOnPlantationHover() => PointHandAt("PlantationPatchHover");

    static void PointHandAt(params string[] targets) =>
        TutorialUIController.Instance?.tutorialArrowUI.Init(TutorialHandSettings.CreateSettings(targets, [], []));

    public void SetProductionHoverTutorialMode(bool isOn) => MedicineProductionHover.SetTutorialMode(isOn && TutorialStatus.ShowTutorials);

    public void SetFreeDoctorSpeedUp(bool isFree) => UIController.Current?.Hover<DoctorHover>().ToggleTutorialMode(isFree && TutorialStatus.ShowTutorials);
}
