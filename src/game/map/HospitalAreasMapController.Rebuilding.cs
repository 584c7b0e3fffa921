using Wendmoor.Art;

namespace Wendmoor.Map;

// Builds the hospital's map and loads its objects.
public sealed partial class HospitalAreasMapController
{
    public override TimePassedObject GetTimePassed(long hospitalSaveTime, long maternitySaveTime) =>
        new HospitalTimePassedObject(hospitalSaveTime, maternitySaveTime);

    public override void PlaceSampleObjects() => SampleHospital.ReadLateGame().BuildHospital(this);

    protected override IOmniSceneSaveMerger CreateMerger() => new HospitalSceneSaveMerger();

    protected override void ReadBoughtLand(Save save)
    {
        UnlockedLaboratoryAreas = save.UnlockedLaboratoryAreas = FilterValidIds(save.UnlockedLaboratoryAreas, mapConfig.Laboratory!);
        UnlockedClinicAreas = save.UnlockedClinicAreas = FilterValidIds(save.UnlockedClinicAreas, mapConfig.HospitalClinic!);
    }

    protected override void ReconstructAreas()
    {
        ReconstructArea(HospitalArea.Laboratory, mapConfig.Laboratory!, UnlockedLaboratoryAreas);
        ReconstructArea(HospitalArea.Clinic, mapConfig.HospitalClinic!, UnlockedClinicAreas);
        ReconstructArea(HospitalArea.Patio, mapConfig.Patio!, [0]);
        TreasureSpots = new TreasureSpots(this);
    }

    protected override void LoadObjects(Save save, TimePassedObject timePassed)
    {
        GetArea(HospitalArea.Laboratory)!.LoadObjectsFromSave(save.LaboratoryObjectsData, timePassed);
        GetArea(HospitalArea.Clinic)!.LoadObjectsFromSave(save.ClinicObjectsData, timePassed);
        GetArea(HospitalArea.Patio)!.LoadObjectsFromSave(save.PatioObjectsData, timePassed);
        // The laboratory can't work without the panacea collector and the two storage buildings, so add any that are missing from the save.
        AddMissingObjects(SaveLoadController.InitialStorageLines);
        CountDecorationsFromSecondMap(save.MaternityPatioObjectsData);
        CountDecorationsFromSecondMap(save.MaternityClinicObjectsData);
    }

    public override SiteLayout Site => SiteLayout.Hospital;
    protected override GroundColours Colours => GroundColours.Hospital;
    protected override SiteScenery CreateScenery() => new HospitalScenery(this);
}
