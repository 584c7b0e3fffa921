using System.Numerics;
using Wendmoor.Hospital;

namespace Wendmoor.TutorialSystem;

/// <summary>A hand over a thing, a person or a place of the map. It is out of sight while a panel is open over the map.</summary>
public sealed class TutorialArrowOnMap : TutorialUIModule, IMarks
{
    Func<Vector3?>? place;
    Routine? waiting;

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        waiting?.Stop();
        if (SettingsFor<ArrowOnMapSettings>(step, stage) is { } settings) waiting = Run(Later(settings));
    }

    IEnumerator<float> Later(ArrowOnMapSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        place = settings.Target switch
        {
            TargetType.RotatableObject => () => Thing(settings.Step.TargetRotatableTag),
            TargetType.PositionOnMap => () => settings.Offset,
            TargetType.PatientDisease => () => ClinicPatientAI.Patients.Find(patient => (patient.sprites as ClinicCharacterInfo)?.clinicDisease?.id == settings.PatientDiseaseID)?.Object.WorldPosition,
            TargetType.PatientDiagnosis => static () => Lying(static who => who.RequiresDiagnosis),
            _ => static () => Lying(static who => who.HasBacteria),
        };
    }

    static Vector3? Thing(string tag) => AreaMapController.Map?.FindRotatableObject(tag) is { } thing ? TutorialUIController.MiddleOf(thing)
        : tag == "Reception" ? HospitalAreasMapController.HospitalMap?.reception.Object.WorldPosition : null;

    static Vector3? Lying(Func<HospitalCharacterInfo, bool> isMeant) =>
        HospitalAreasMapController.HospitalMap?.hospitalBedController.Beds.FirstOrDefault(bed => bed.Info is { } who && isMeant(who))?.Patient?.Object.WorldPosition;

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        waiting?.Stop();
        place = null;
    }

    public IEnumerable<Mark> Marks => UIController.Current?.GetActiveHover() is null && place?.Invoke() is { } there ? [new Mark(null, there)] : [];
}
