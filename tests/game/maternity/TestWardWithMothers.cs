using Wendmoor.Maternity;

namespace Wendmoor.Tests;

/// <summary>The maternity ward with one waiting room and one labour room, or with all five pairs.</summary>
sealed class TestWardWithMothers : IDisposable
{
    readonly List<LogLine> log = [];
    readonly MaternityAreasMapController map;

    public TestWardWithMothers(bool isFirstMother = true, bool hasAllRooms = false)
    {
        Log.SetAsyncContextListener(log.Add);
        Engine = new(clock);
        map = MaternityScene.AddWorld(new SceneObject("Ward"), out var root);
        root.InitialiseCameraAndMap();
        Load(CreateSaveWithFirstRooms(isFirstMother));
        if (!hasAllRooms) return;
        map.PlaceSampleObjects();
        PlaySeconds(0.1f);
    }

    /// <summary>Uses the maternity ward of the game that is already running, but with only one waiting room and one labour room.</summary>
    /// <param name="note">Any text. It is stored in the ward's save.</param>
    public TestWardWithMothers(string note)
    {
        Engine = Engine.Current;
        map = (MaternityAreasMapController)AreaMapController.Map!;
        var record = CreateSave();
        var rooms = CreateSaveWithFirstRooms(isFirstMother: false);
        record.SampleVariable = note;
        record.MaternityIsFirstLoopCompleted = true;
        record.MaternityClinicObjectsData = rooms.MaternityClinicObjectsData;
        Load(record);
    }

    static Save CreateSaveWithFirstRooms(bool isFirstMother) => new()
    {
        Level = 25, CoinAmount = 100_000, DiamondAmount = 10_000, MaternityIsFirstLoopCompleted = !isFirstMother,
        MaternityClinicObjectsData = ["BloodTest$(44,52)/North/working/null", "WaitingRoomBlueOrchid$(46,45)/North/working/null",
            "LabourRoomBlueOrchid$(52,51)/North/working/null"],
    };

    readonly TestClock clock = new();

    public Engine Engine { get; }

    static Mothers Ward => Mothers.Current;

    public IReadOnlyList<MaternityWaitingRoomBed> Beds => [.. Ward.WaitingRooms.Select(static room => room.bed)];
    public MaternityWaitingRoomBed FirstBed => Ward.WaitingRooms[0].bed;
    public MaternityPatientAI FirstMother => FirstBed.Patient!;
    public MaternityBloodTestRoom BloodTestRoom => Ward.BloodTestRoom!;
    public static MaternityGameState Player => MaternityGameState.Get();

    public void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) Engine.Step();
    }

    long Now => Engine.Clock.Now.ToUnixTimeSeconds();

    /// <summary>Simulates an absence of this length without changing the clock.</summary>
    public void SimulateAbsence(long seconds) => map.EmulateMapObjectTime(map.GetTimePassed(Now - seconds, Now - seconds));

    /// <summary>Sets the clock forward and simulates an absence of the same length.</summary>
    public void AdvanceClock(long seconds)
    {
        clock.Now = clock.Now.AddSeconds(seconds);
        SimulateAbsence(seconds);
    }

    public Save CreateSave()
    {
        var save = SaveLoadController.FromJson(SaveLoadController.ToJson(SaveLoadController.OwnRecord ?? new Save()));
        map.SaveGame(save);
        Assert.True(BaseGameState.saveFilePrepared);
        return save;
    }

    /// <summary>Loads the ward as if the game had been killed some time ago.</summary>
    /// <param name="secondsSinceHospitalSave">If null, the hospital was saved at the same time as the ward.</param>
    public void Load(Save save, long secondsAway = 0, long? secondsSinceHospitalSave = null)
    {
        save.saveDateTime = Now - (secondsSinceHospitalSave ?? secondsAway);
        save.MaternitySaveDateTime = Now - secondsAway;
        map.ReloadGame(save, visitingMode: false, reloadGameState: true);
    }

    /// <summary>Puts a mother into a bed. Her state is written as in a save, for example "WFL!WaitingRoomRose!1800.5".</summary>
    public void PutMother(int bed, string state, string info = "3600@7200@14400@1@Vitamins(0)#3")
    {
        var save = CreateSave();
        var room = Ward.WaitingRooms[bed].Tag;
        var id = $"{17 + bed}{room}";
        save.MaternityPatients =
            [.. save.MaternityPatients.Where(text => SavedMother.GetID(text) is var savedId && savedId != id && savedId != Beds[bed].Patient?.ID),
            $"{id}!(47,47)!-1!{info}!{state}^{(Beds[bed].Patient ?? Beds.First(static bed => bed.Patient is not null).Patient)!.Info.personalBIO}^"];
        var lines = save.MaternityClinicObjectsData!;
        var index = lines.FindIndex(line => line.StartsWith(room, StringComparison.Ordinal));
        lines[index] = $"{lines[index].Split(';')[0]};5;OR/{id}";
        Load(save);
    }

    public BaseUIController CreateUserInterface()
    {
        Art.GamePictures.Register(Engine.Pictures);
        return UIController.CreateMaternityUI();
    }

    public void Dispose()
    {
        Engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
    }
}
