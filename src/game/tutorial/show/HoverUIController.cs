using Wendmoor.Clinics;
using Wendmoor.Lab;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Methods that steps of the tutorial can call by name. Most of them make the hand point at something in the panel of a room or machine as soon
/// as the panel is open.
/// </summary>
public sealed class HoverUIController : Component
{
    public void InitFingerOnBuildingHover() => Finger("BuildingHover");
    public void InitFingerOnDoctorHoverElixir() => Finger("DoctorHover/Elixir");
    public void InitFingerOnDoctorHoverSpeedUp() => Finger("DoctorHover/Speed up");
    public void InitFingerOnProbeTableCollectHover() => Finger("ProbeTableHover/Collect");
    public void InitFingerOnProbeTableSeedHover() => Finger("ProbeTableHover/BaseElixir(1)");
    public void InitFingerOnProductionHover() => Finger("MedicineProductionHover/Syrop(1)");
    public void InitFingerOnProductionSpeedUpHover() => Finger("MedicineProductionHover/Speed up");
    public void InitFingerOnRotateHover() => Finger("RotateHover");
    public void InitFingerOnDiagnosticHover() => Finger("PatientCardController/Examine", "DiagnosticHover");

    public void InitFingerOnPlantationHover() => Finger("PlantationPatchHover");

    static void Finger(params string[] targets) => TutorialUIController.Instance?.tutorialArrowUI.Init(TutorialHandSettings.CreateSettings(targets, [], []));

    public void SetProductionHoverTutorialMode(bool isOn) => MedicineProductionHover.SetTutorialMode(isOn && Guides.ShowTutorials);

    public void SetFreeDoctorSpeedUp(bool isFree) => UIController.Current?.Hover<DoctorHover>().ToggleTutorialMode(isFree && Guides.ShowTutorials);
}
