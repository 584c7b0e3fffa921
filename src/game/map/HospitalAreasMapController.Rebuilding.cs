namespace Wendmoor.Map;

// The hospital out of a record: the player's own, or another one to visit.
public sealed partial class HospitalAreasMapController
{
    /// <summary>Without it there are no floors, walls and trees to be seen: loading is several times as fast.</summary>
    public bool IsShown { get; init; } = true;

    /// <summary>Null for a site that nobody has moved into.</summary>
    Save? record;

    /// <summary>The player's state comes out of the record too; not after a visit, when it has gone on meanwhile.</summary>
    bool ReloadGamestate;

    public override void ReloadGame(Save save, bool visitingMode, bool reloadGameState)
    {
        HomeMapLoaded = false;
        SaveCacheSingleton.CacheSave(save);
        IsoDestroy();
        (VisitingMode, ReloadGamestate) = (visitingMode, reloadGameState);
        SaveLoadController.SaveState = record = save;
        StartGame();
        HomeMapLoaded = !visitingMode;
        engineController.MainCamera?.ResetCamera();
        VisitingController.Instance.canVisit = true;
        ShowWhereWeAre(save);
    }

    void ShowWhereWeAre(Save save) => BaseGameState.Display.Show(hub =>
    {
        if (!VisitingMode && hub.Visit is null) return;
        if (VisitingMode) hub.SetVisitingUI(save.HospitalName ?? "", save.Level, save.ID ?? ""); else hub.SetStandardUI();
        HospitalUIPrefabController.Instance?.ShowMainUI();
    });

    public override void IsoDestroy()
    {
        AllFeatures.Clear();
        base.IsoDestroy();
    }

    public override void ShowEmptySite()
    {
        HomeMapLoaded = false;
        IsoDestroy();
        record = null;
        StartGame();
        engineController.MainCamera?.ResetCamera();
    }

    public override void ReconstructFromMapData()
    {
        if (record is { } save) BuildHospital(save); else BuildSite();
        WatchDoors();
        MapPlays.Teach(this);
        base.ReconstructFromMapData();
    }

    void BuildHospital(Save save)
    {
        if (save.Level < 1)
        {
            AnalyticsController.instance.ReportBug("reconstruct_level_zero_1");
            throw new UnreadableRecordException($"a hospital of level {save.Level}");
        }
        DeveloperMocks.TryToInitializeMocks();
        var timePassed = new HospitalTimePassedObject(save.saveDateTime, save.MaternitySaveDateTime);
        if (ReloadGamestate) Game.Instance.gameState().LoadData(save);
        (UnlockedLaboratoryAreas, UnlockedClinicAreas) = (save.UnlockedLaboratoryAreas, save.UnlockedClinicAreas) =
            (Known(save.UnlockedLaboratoryAreas, mapConfig.Laboratory!), Known(save.UnlockedClinicAreas, mapConfig.HospitalClinic!));
        BuildSite();
        var arrival = new Arrival(save, timePassed, VisitingMode, IsReturn: !VisitingMode && !ReloadGamestate);
        AllFeatures.Read(arrival);
        GetArea(HospitalArea.Laboratory)!.LoadObjectsFromSave(save.LaboratoryObjectsData, timePassed);
        GetArea(HospitalArea.Clinic)!.LoadObjectsFromSave(save.ClinicObjectsData, timePassed);
        GetArea(HospitalArea.Patio)!.LoadObjectsFromSave(save.PatioObjectsData, timePassed);
        BringBackStores();
        AllFeatures.ReadLast(arrival);
        CountDecorationsFromSecondMap(save.MaternityPatioObjectsData);
        CountDecorationsFromSecondMap(save.MaternityClinicObjectsData);
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        if (VisitingMode) return;
        GameState.Get().RecountElixirs();
        Game.Instance.gameState().CheckIfLevelUP();
        Game.Instance.gameState().RefreshXPBar();
        Game.Instance.gameState().CheckExpDependantTutorial(new BaseNotificationEventArgs());
    }

    /// <summary>Land, walls, and what has always stood there.</summary>
    void BuildSite()
    {
        ReconstructArea(HospitalArea.Laboratory, mapConfig.Laboratory!, UnlockedLaboratoryAreas);
        ReconstructArea(HospitalArea.Clinic, mapConfig.HospitalClinic!, UnlockedClinicAreas);
        ReconstructArea(HospitalArea.Patio, mapConfig.Patio!, [0]);
        ReconstructStaticWalls();
        TreasureSpots = new TreasureSpots(this);
        AllFeatures.Settle(this, record);
        if (!IsShown) return;
        Ground.Object.Add(new FloorDrawing(this, SiteLayout.Hospital));
        Ground.Object.Add(new WallDrawing(this));
        Ground.Object.Add(new DoorHanging(this));
        Ground.Object.Add(new SaleSigns(this));
        Ground.Object.Add(new SiteScenery(this, SiteLayout.Hospital));
    }

    /// <summary>A building outside the walls; none where the site isn't shown.</summary>
    public T? Building<T>() where T : SuperObject
    {
        if (buildings.GetValueOrDefault(typeof(T)) is T { IsDestroyed: false } known) return known;
        // A walk past everything on the site, so only once for each.
        if (Ground.Object.AllInChildren<T>(inactiveToo: true).FirstOrDefault() is not { } found) return null;
        buildings[typeof(T)] = found;
        return found;
    }

    readonly Dictionary<Type, SuperObject> buildings = [];

    // An id without land would be refused by every later save.
    static List<int> Known(List<int>? ids, Section section)
    {
        var known = (ids ?? []).Where(id => id >= 0 && id < section.areas.Length).Distinct().ToList();
        if (known.Count != (ids?.Count ?? 0)) Log.Warning($"Bought land: {string.Join(", ", ids!)} holds ids that there are not; they are left out.");
        return known;
    }

    /// <summary>Nobody can buy these, and without them no medicine can be kept.</summary>
    void BringBackStores()
    {
        foreach (var line in SaveLoadController.FirstStores)
        {
            var tag = line[..line.IndexOf(PARSING_SPLIT)];
            if (FindRotatableObjectExist(tag) || RotatableObject.GenerateSingleFromSave(line, new NullableTimePassedObject()) is not { } store) continue;
            Log.Warning($"The record had no {tag}; the hospital gets a new one.");
            AddRotatableObject(store);
        }
    }

    public override void EmulateMapObjectTime(TimePassedObject timePassed)
    {
        foreach (var area in areas.Values)
            foreach (var thing in area.rotatableObjects.ToArray())
            {
                try { thing.EmulateTime(timePassed); }
                catch (Exception problem) when (!Content.Stops(problem)) { Log.Error($"{thing.Tag} could not catch up", problem); }
            }
        foreach (var building in Ground.Object.AllInChildren<ExternalRoom>(inactiveToo: true).ToArray())
        {
            try { building.EmulateTime(timePassed); }
            catch (Exception problem) when (!Content.Stops(problem)) { Log.Error($"{building.GetBuildingTag()} could not catch up", problem); }
        }
        AllFeatures.EmulateTime(timePassed);
        SaveLoadManager.Instance?.StartSaving();
    }
}
