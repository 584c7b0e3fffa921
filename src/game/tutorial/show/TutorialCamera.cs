using System.Numerics;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;

namespace Wendmoor.TutorialSystem;

/// <summary>Moves the camera to the place that a step is about.</summary>
public sealed class TutorialCamera : TutorialUIModule
{
    Routine? moveRoutine;

    /// <summary>Whether the camera is moving to the place that the step shows, or is about to.</summary>
    internal bool IsMoving { get; private set; }

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        if (GetSettingsFor<TutorialCameraSettings>(step, stage) is { } settings) TargetCamera(settings);
    }

    internal void TargetCamera(TutorialCameraSettings settings)
    {
        Hide();
        IsMoving = true;
        moveRoutine = StartRoutine(MoveAfterDelay(settings));
    }

    IEnumerator<float> MoveAfterDelay(TutorialCameraSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        while (TutorialUIController.Instance is { } guide && guide.ShouldWait()) yield return Routines.Seconds(1);
        if (TutorialStatus.ShowTutorials && GetTarget(settings) is { } target && AreaMapController.Map?.engineController.MainCamera is { } camera)
        {
            camera.ShowTemporarily(target, settings.CameraTargetTime, settings.BlockUserInputWhileTargettingCamera, settings.ZoomValue);
            yield return Routines.Seconds(settings.CameraTargetTime);
        }
        IsMoving = false;
    }

    static Vector3? GetTarget(TutorialCameraSettings settings)
    {
        var offset = new Vector3(settings.TargetObjectCameraOffset.X, 0, settings.TargetObjectCameraOffset.Y);
        return settings.CameraTargetingType switch
        {
            CameraTargetingType.TargetVector3Position => settings.CameraTargetPosition,
            CameraTargetingType.TargetRotatableObject => AreaMapController.Map?.FindRotatableObject(settings.Step.TargetRotatableTag) is { } placedObject
                ? new Vector3(placedObject.position.x, 0, placedObject.position.y) + offset : null,
            CameraTargetingType.PatientDiagnosis =>
                HospitalAreasMapController.HospitalMap?.hospitalBedController.Beds.FirstOrDefault(static bed =>
                    bed.Info is { RequiresDiagnosis: true })?.Patient?.Object.WorldPosition + offset,
            _ => null,
        };
    }

    // When the step ends, a movement that hasn't begun yet is cancelled.
    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        moveRoutine?.Stop();
        if (IsMoving && !TutorialStatus.ShowTutorials) AreaMapController.Map?.engineController.MainCamera?.StopCameraMoveAnywayAndUnblockPlayerInteraction();
        IsMoving = false;
    }
}
