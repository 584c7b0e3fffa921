using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The ward's map, which has its own land for a clinic and a patio.</summary>
public sealed class MaternityAreasMapController : AreaMapController
{
    const string DefaultBloodTestRoom = "BloodTest$(44,52)/North/working/null";

    static readonly PerRun<SiteLayout> site = new(static () => Content.Read<SiteLayout>("map/maternity-site.json"));

    /// <summary>The ward's map; null if it isn't loaded.</summary>
    public static MaternityAreasMapController? MaternityMap => Map as MaternityAreasMapController;

    public static MaternityAreasMapController AddTo(SceneObject root) => new SceneObject("Map", root).Add(new MaternityAreasMapController
    {
        mapConfig = Content.Read<MapConfiguration>("map/maternity.json"),
        Types = BuildableTypes.Read(),
    });

    public override SiteLayout Site => site.Value;
    protected override GroundColours Colours => GroundColours.MaternityWard;
    protected override SiteScenery CreateScenery() => new WardScenery(this);
    protected override SceneObject PlantTree(int kind, SceneObject? parent) => WardScenery.CreateTree(kind, parent);

    protected override PathType[] pathCheckNames { get; } = [PathType.GoPatioPath, PathType.GoHomePath];

    protected override Section? GetSection(HospitalArea kind) => kind switch
    {
        HospitalArea.MaternityWardClinic => mapConfig.MaternityWardClinic,
        HospitalArea.MaternityWardPatio => mapConfig.MaternityWardPatio,
        _ => null,
    };

    public override HospitalArea ToLocalArea(HospitalArea area) => area switch
    {
        // The laboratory is included because its decorations are also available in the ward.
        HospitalArea.Clinic or HospitalArea.Hospital or HospitalArea.Laboratory => HospitalArea.MaternityWardClinic,
        HospitalArea.Patio => HospitalArea.MaternityWardPatio,
        _ => area,
    };

    protected override void ResetView() => engineController.MainCamera?.ResetMaternityCamera();

    sealed record SampleWard(List<int> UnlockedMaternityWardClinicAreas, SampleHospital.SampleObject[] newHospitalRooms, SampleHospital.SampleObject[] objects);

    /// <summary>Replaces all objects with a complete ward, which has five pairs of rooms.</summary>
    public override void PlaceSampleObjects()
    {
        var sample = Content.Read<SampleWard>("map/maternity-late-game.json");
        foreach (var placedObject in AllObjects.ToArray()) placedObject.IsoDestroy();
        GrantLand(HospitalArea.MaternityWardClinic, sample.UnlockedMaternityWardClinicAreas);
        SampleHospital.PlaceObjects(sample.objects);
    }

    // Land ----------------------------------------------------------------------------------------------------------------

    const int FirstLevelWithLand = 2;

    public override bool RequiredLevelTooLow() => Game.Instance.gameState().GetMaternityLevel() < FirstLevelWithLand;
    public override void ShowMessage() => BaseGameState.Display.ShowMessage(Texts.Get("UNLOCKS_AT_LEVEL", FirstLevelWithLand));

    // The record ----------------------------------------------------------------------------------------------------------

    List<int> boughtLand = [];

    public override TimePassedObject GetTimePassed(long hospitalSaveTime, long maternitySaveTime) =>
        new MaternityTimePassedObject(hospitalSaveTime, maternitySaveTime);

    protected override IOmniSceneSaveMerger CreateMerger() => new MaternitySceneSaveMerger();

    protected override void ReadBoughtLand(Save save) =>
        boughtLand = save.UnlockedMaternityWardClinicAreas = FilterValidIds(save.UnlockedMaternityWardClinicAreas, mapConfig.MaternityWardClinic!);

    protected override void ReconstructAreas()
    {
        ReconstructArea(HospitalArea.MaternityWardClinic, mapConfig.MaternityWardClinic!, boughtLand);
        ReconstructArea(HospitalArea.MaternityWardPatio, mapConfig.MaternityWardPatio!, [0]);
    }

    protected override void LoadObjects(Save save, TimePassedObject timePassed)
    {
        var isNew = save.MaternityClinicObjectsData is not { Count: > 0 };
        GetArea(HospitalArea.MaternityWardClinic)!.LoadObjectsFromSave(isNew ? [DefaultBloodTestRoom] : save.MaternityClinicObjectsData, timePassed);
        GetArea(HospitalArea.MaternityWardPatio)!.LoadObjectsFromSave(save.MaternityPatioObjectsData, timePassed);
        // The room for the blood test is restored if it is missing, because it can't be bought and every mother needs the test.
        AddMissingObjects(DefaultBloodTestRoom);
        CountDecorationsFromSecondMap(save.PatioObjectsData);
        CountDecorationsFromSecondMap(save.ClinicObjectsData);
        CountDecorationsFromSecondMap(save.LaboratoryObjectsData);
    }
}
