using System.Numerics;
using Wendmoor.Clinics;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>Makes the hand point at an object, a person or a place on the map.</summary>
public sealed class TutorialArrowOnMap : TutorialUIModule, IClickTargetProvider
{
    Func<Vector3?>? getPosition;
    Routine? delayRoutine;

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        delayRoutine?.Stop();
        if (GetSettingsFor<ArrowOnMapSettings>(step, stage) is { } settings) delayRoutine = StartRoutine(PointAfterDelay(settings));
    }

    IEnumerator<float> PointAfterDelay(ArrowOnMapSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        getPosition = settings.Target switch
        {
            TargetType.RotatableObject => () => GetObjectPosition(settings.Step.TargetRotatableTag),
            TargetType.WrappedBuilding => () => NotificationListener.FindExternalRoom(settings.Step.TargetRotatableTag)
                is { ExternalHouseState: EExternalHouseState.waitingForUser } building ? building.Object.WorldPosition : null,
            TargetType.PositionOnMap => () => settings.Offset,
            TargetType.PatientDisease => () => NotificationListener.FindPatient(settings)?.WorldPosition,
            _ => () => HospitalAreasMapController.HospitalMap is null ? null : NotificationListener.FindBed(settings.Target)?.Position,
        };
    }

    /// <summary>
    /// Returns the position of the object or building with this tag; null if the hand shouldn't point at it now, for example because it is still
    /// being built.
    /// </summary>
    static Vector3? GetObjectPosition(string tag)
    {
        if (AreaMapController.Map?.FindRotatableObject(tag) is { } placedObject)
            return placedObject.state == RotatableObject.State.building && placedObject.GetSpeedUpCost() > 0 ? null
                : TutorialUIController.GetMiddle(placedObject);
        if (AreaMapController.Map is not HospitalAreasMapController map) return null;
        if (tag == "Reception") return map.reception.Object.WorldPosition + new Vector3(0, 0.5f, 0);
        return NotificationListener.FindExternalRoom(tag)
            is { ExternalHouseState: EExternalHouseState.waitingForUser or EExternalHouseState.waitingForRenew } building
            && NotificationListener.CanBuild(tag) ? building.Object.WorldPosition : null;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        delayRoutine?.Stop();
        getPosition = null;
    }

    public IEnumerable<ClickTarget> ClickTargets =>
        TutorialUIController.CanPointAtMap && getPosition?.Invoke() is { } position ? [new ClickTarget(Element: null, position)] : [];
}
