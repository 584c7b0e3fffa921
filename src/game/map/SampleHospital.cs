using Wendmoor.Clinics;
using Wendmoor.Wards;

namespace Wendmoor.Map;

/// <summary>A ready-made hospital, such as <c>content/map/late-game.json</c>.</summary>
public sealed class SampleHospital
{
    /// <param name="settings">Data that only this type of object has, written as in a save.</param>
    public sealed record SampleObject(string Tag, int x, int y, Rotation rotation, string? settings = null);

    public required List<int> UnlockedClinicAreas { get; init; }
    public required List<int> UnlockedLaboratoryAreas { get; init; }
    public required SampleObject[] newHospitalRooms { get; init; }
    public required SampleObject[] objects { get; init; }

    public static SampleHospital ReadLateGame() => Content.Read<SampleHospital>("map/late-game.json");

    /// <summary>Replaces everything that has been placed on the map with this hospital, and gives the player its land.</summary>
    public void BuildHospital(HospitalAreasMapController map)
    {
        foreach (var rotatable in map.AllObjects.ToArray()) rotatable.IsoDestroy();
        map.GrantLand(HospitalArea.Clinic, UnlockedClinicAreas);
        map.GrantLand(HospitalArea.Laboratory, UnlockedLaboratoryAreas);
        if (!map.reception.AlreadyClicked()) map.reception.SetLevel(1, showParticles: false);
        PlaceObjects(objects);
        foreach (var ward in map.AllObjects.OfType<HospitalRoom>().ToArray())
            foreach (var bed in ward.Beds) ward.SpawnPersonInBedOnID(bed.LocalBedId);
        GameState.Get().UnblockPanacea();
    }

    /// <summary>Creates an advanced player's hospital in the current engine, without the main screen and without people who walk about.</summary>
    public static HospitalAreasMapController CreateLateGameMap()
    {
        var root = new SceneObject("Hospital").Add<EngineController>();
        HospitalServices.AddTo(root.Object);
        var map = new SceneObject("Map", root.Object).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
        });
        root.InitialiseCameraAndMap();
        map.StartGame();
        ReadLateGame().BuildHospital(map);
        return map;
    }

    public static void PlaceObjects(IEnumerable<SampleObject> samples)
    {
        // Probe tables only work after StartBuilding has been called, because it registers them.
        foreach (var sample in samples)
            if (RotatableObject.CreateRotatableObject(sample.Tag, new Vector2i(sample.x, sample.y), sample.rotation,
                RotatableObject.State.working, sample.settings) is { IsDummy: false } created) created.StartBuilding();
            else
                Log.Error($"\"{sample.Tag}\" can't stand at ({sample.x},{sample.y}) facing {sample.rotation}");
    }
}
