using Wendmoor.Art;

namespace Wendmoor.Map;

// Builds the whole scene from a save, either the player's own or that of another hospital.
public abstract partial class AreaMapController
{
    /// <summary>Whether to add the visible parts of the land, and the buildings and scenery around it. Without them, the scene loads faster.</summary>
    public bool HasVisuals { get; init; } = true;

    /// <summary>The save from which the scene is built; null for a map without a hospital.</summary>
    Save? sourceSave;

    /// <summary>
    /// Whether the player's own data, such as the level and the money, is loaded from the save as well. When a visit begins or ends, it usually
    /// isn't, because it stays in memory.
    /// </summary>
    bool ReloadGamestate;

    public void ReloadGame(Save save, bool visitingMode, bool reloadGameState)
    {
        HomeMapLoaded = false;
        IsoDestroy();
        VisitingMode = visitingMode;
        ReloadGamestate = reloadGameState;
        SaveLoadController.SaveState = sourceSave = save;
        StartGame();
        HomeMapLoaded = !visitingMode;
        ResetView();
        VisitingController.Instance.canVisit = true;
        UpdateMainScreen(save);
    }

    protected virtual void ResetView()
    {
        engineController.MainCamera?.ResetCamera();
        // On a visit, move the view a little, because the button for going home would otherwise cover the pharmacy.
        if (VisitingMode) engineController.MainCamera?.Move(new(-2.7f, 0, 0.5f));
    }

    void UpdateMainScreen(Save save) => BaseGameState.Display.Show(hub =>
    {
        if (!VisitingMode && hub.Visit is null) return;
        if (VisitingMode) hub.SetVisitingUI(save.HospitalName ?? "", save.Level, save.ID ?? ""); else hub.SetStandardUI();
        HospitalUIPrefabController.Instance?.ShowMainUI();
    });

    /// <summary>Shows a map without a hospital, as the background for a message that the player's hospital can't be loaded.</summary>
    public void ShowEmptySite()
    {
        HomeMapLoaded = false;
        IsoDestroy();
        sourceSave = null;
        StartGame();
        ResetView();
    }

    void ReconstructFromMapData()
    {
        if (sourceSave is { } save) BuildHospital(save); else BuildSite();
        WatchDoors();
        MapPlayCommands.AddCommands(this);
        Reconstructed = true;
    }

    void BuildHospital(Save save)
    {
        if (save.Level < 1)
        {
            AnalyticsController.instance.ReportBug("reconstruct_level_zero_1");
            throw new UnreadableRecordException($"a hospital of level {save.Level}");
        }
        var timePassed = GetTimePassed(save.saveDateTime, save.MaternitySaveDateTime);
        if (ReloadGamestate) Game.Instance.gameState().LoadData(save);
        ReadBoughtLand(save);
        BuildSite();
        var context = new LoadContext(save, timePassed, VisitingMode, IsReturnFromVisit: !VisitingMode && !ReloadGamestate);
        AllFeatures.Read(context);
        LoadObjects(save, timePassed);
        AllFeatures.ReadAfterRooms(context);
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        if (VisitingMode) return;
        BaseGameState.Current!.RecountElixirs();
        Game.Instance.gameState().CheckIfLevelUP();
        Game.Instance.gameState().RefreshXPBar();
        Game.Instance.gameState().CheckExpDependantTutorial(new BaseNotificationEventArgs());
    }

    /// <summary>Returns how much time has passed since the scene was saved. The hospital and the maternity ward each have their own save time.</summary>
    public abstract TimePassedObject GetTimePassed(long hospitalSaveTime, long maternitySaveTime);

    protected abstract void ReadBoughtLand(Save save);

    protected abstract void ReconstructAreas();

    /// <summary>
    /// Places the saved objects, and adds any that the scene needs but the save doesn't contain. Also counts the decorations in the other scene.
    /// </summary>
    protected abstract void LoadObjects(Save save, TimePassedObject timePassed);

    public abstract SiteLayout Site { get; }

    protected abstract GroundColours Colours { get; }

    /// <summary>Places everything that an advanced player would have, for tests, measurements and pictures.</summary>
    public abstract void PlaceSampleObjects();

    /// <summary>Creates the scenery around the player's land, including the buildings that every hospital has from the beginning.</summary>
    protected abstract SiteScenery CreateScenery();

    /// <summary>Builds the land, the walls and the scenery, but not the objects that the player has placed.</summary>
    void BuildSite()
    {
        ReconstructAreas();
        ReconstructStaticWalls();
        AllFeatures.SetUpSite(this, sourceSave);
        if (!HasVisuals) return;
        Ground.Object.Add(new FloorDrawing(this, Site, Colours));
        Ground.Object.Add(new WallDrawing(this));
        Ground.Object.Add(new DoorBuilder(this));
        Ground.Object.Add(new SaleSigns(this));
        Ground.Object.Add(CreateScenery());
    }

    /// <summary>Returns the fixed building of type <typeparamref name="T"/>, or null if this map has none.</summary>
    public T? GetBuilding<T>() where T : SuperObject
    {
        if (LevelCount == 0) return null;
        if (buildingsByType.GetValueOrDefault(typeof(T)) is T { IsDestroyed: false } building) return building;
        // The search is slow, so its result is kept.
        if (Ground.Object.GetAllInChildren<T>(includeInactive: true).FirstOrDefault() is not { } found) return null;
        buildingsByType[typeof(T)] = found;
        return found;
    }

    readonly Dictionary<Type, SuperObject> buildingsByType = [];

    public IReadOnlyList<ExternalRoom> ExternalRooms =>
        LevelCount == 0 ? [] : externalRooms is [{ IsDestroyed: false }, ..] ? externalRooms
        : externalRooms = [.. Ground.Object.GetAllInChildren<ExternalRoom>(includeInactive: true)];

    ExternalRoom[] externalRooms = [];

    // Leaves out IDs that don't belong to any land, because a single one would make every later save fail.
    protected static List<int> FilterValidIds(List<int>? ids, Section section)
    {
        var validIds = (ids ?? []).Where(id => id >= 0 && id < section.areas.Length).Distinct().ToList();
        if (validIds.Count != (ids?.Count ?? 0)) Log.Warning($"Bought land: {string.Join(", ", ids!)} contains ids that don't exist; they are left out.");
        return validIds;
    }

    /// <summary>Adds land without payment, for example for a sample hospital.</summary>
    public void GrantLand(HospitalArea kind, IEnumerable<int> ids)
    {
        var area = areas[kind];
        foreach (var id in ids)
            if (area.GetAreaToBuy(id) is { } land) AddBoughtLand(area, land);
    }

    /// <summary>Adds objects that the scene needs and that players can't buy, if the save doesn't contain them.</summary>
    /// <param name="lines">The lines of these objects, as in a save.</param>
    protected void AddMissingObjects(params ReadOnlySpan<string> lines)
    {
        foreach (var line in lines)
        {
            var tag = line[..line.IndexOf(PARSING_SPLIT)];
            if (FindRotatableObjectExist(tag) || RotatableObject.GenerateSingleFromSave(line, new NullableTimePassedObject()) is not { } rotatable) continue;
            Log.Warning($"The record had no {tag}; the hospital gets a new one.");
            AddRotatableObject(rotatable);
        }
    }

    /// <summary>Makes everything on the map catch up after the program has been paused.</summary>
    public void EmulateMapObjectTime(TimePassedObject timePassed)
    {
        foreach (var area in areas.Values)
            foreach (var rotatable in area.rotatableObjects.ToArray())
            {
                try { rotatable.EmulateTime(timePassed); }
                catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error($"{rotatable.Tag} could not catch up", exception); }
            }
        foreach (var building in ExternalRooms)
        {
            try { building.EmulateTime(timePassed); }
            catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error($"{building.GetBuildingTag()} could not catch up", exception); }
        }
        AllFeatures.EmulateTime(timePassed);
        SaveLoadManager.Instance?.StartSaving();
    }
}
