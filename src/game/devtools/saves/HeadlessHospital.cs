using Wendmoor.Clinics;

namespace Wendmoor.DevTools.Saves;

/// <summary>The hospital's scene without its user interface, for tools that load and save records.</summary>
sealed class HeadlessHospital : IDisposable
{
    readonly Engine engine = new();

    public HeadlessHospital(bool hasVisuals)
    {
        CognitoEntry.UserID = "trial";
        var root = new SceneObject("Hospital");
        ResourcesHolder.AddHospital(root);
        HospitalServices.AddTo(root);
        HospitalPeople.AddTo(root);
        AllFeatures.EnterScene(root);
        var site = root.Add<EngineController>();
        Map = new SceneObject("Map", root).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
            HasVisuals = hasVisuals,
        });
        site.InitialiseCameraAndMap();
    }

    public HospitalAreasMapController Map { get; }

    public void PlaySteps(int steps)
    {
        for (var i = 0; i < steps; i++) engine.Step();
    }

    public void Load(Save record) => Map.ReloadGame(record, visitingMode: false, reloadGameState: true);

    /// <summary>Loads a record and plays for a minute. Returns the resulting record, in which patients are standing, sitting and being treated.</summary>
    public Save FillWithPatients(Save record)
    {
        Load(record);
        if (!Map.reception.AlreadyClicked()) Map.reception.SetLevel(1, showParticles: false);
        PlaySteps(60 * 30);
        return Save() ?? throw new InvalidOperationException("The sample hospital can't be saved.");
    }

    public Save? Save()
    {
        var record = SaveLoadController.OwnRecord!;
        Map.SaveGame(record);
        return BaseGameState.saveFilePrepared ? record : null;
    }

    /// <summary>Returns the record of a large hospital, as if somebody had played for months.</summary>
    public Save CreateLateGameRecord()
    {
        Load(SaveLoadController.GenerateDefaultSave());
        SampleHospital.ReadLateGame().BuildHospital(Map);
        var player = GameState.Get();
        player.hospitalLevel = 50;
        foreach (var medicine in GameData.Current.Medicines.cures.Where(static type => type.type != MedicineType.Fake)
            .SelectMany(static type => type.medicines))
            player.AddResource(medicine.reference, 30, canExceedLimit: true, EconomySource.Tutorial);
        return Save() ?? throw new InvalidOperationException("The sample hospital can't be saved.");
    }

    public void Dispose() => engine.Dispose();
}
