using Wendmoor.Core;
using Wendmoor.IsoEngine;
using Wendmoor.Map;

namespace Wendmoor.Tests;

/// <summary>The hospital's real site without anything on it.</summary>
sealed class TestHospital : IDisposable
{
    public readonly Engine Engine = new();
    public readonly EngineController Root;
    public readonly HospitalAreasMapController Map;
    public readonly List<int> Refusals = [];

    public TestHospital(IEnumerable<int>? clinic = null, IEnumerable<int>? laboratory = null)
    {
        Root = new SceneObject("Hospital").Add<EngineController>();
        HospitalServices.AddTo(Root.Object);
        new SceneObject("Camera", Root.Object).Add<DefaultCameraController>();
        Map = new SceneObject("Map", Root.Object).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
            UnlockedClinicAreas = [.. clinic ?? []],
            UnlockedLaboratoryAreas = [.. laboratory ?? []],
        });
        Root.Prepare();
        Map.StartGame();
        Map.Refused += Refusals.Add;
    }

    public HospitalAreasLevelController Ground => Map.Ground;

    public void Play(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) Engine.Step();
    }

    public bool HasWay(Vector2i from, Vector2i to, PathType kind) => Ground.GetPath(from, to, kind, isPathForPatient: true) is not null;

    public void Dispose() => Engine.Dispose();
}
