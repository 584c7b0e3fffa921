using Wendmoor.Art;

namespace Wendmoor.Map;

// The whole scene out of a record: the player's own, or another one to visit.
public abstract partial class AreaMapController
{
    /// <summary>Without it there are no floors, walls and trees to be seen: loading is several times as fast.</summary>
    public bool IsShown { get; init; } = true;

    /// <summary>Null for a site that nobody has moved into.</summary>
    Save? record;

    /// <summary>The player's state comes out of the record too; not after a visit, when it has gone on meanwhile.</summary>
    bool ReloadGamestate;

    /// <summary>Takes down what stands and builds what the record says.</summary>
    public void ReloadGame(Save save, bool visitingMode, bool reloadGameState)
    {
        HomeMapLoaded = false;
        IsoDestroy();
        (VisitingMode, ReloadGamestate) = (visitingMode, reloadGameState);
        SaveLoadController.SaveState = record = save;
        StartGame();
        HomeMapLoaded = !visitingMode;
        LookAtStart();
        VisitingController.Instance.canVisit = true;
        ShowWhereWeAre(save);
    }

    protected virtual void LookAtStart()
    {
        engineController.MainCamera?.ResetCamera();
        // The way home would lie over the neighbour's shop.
        if (VisitingMode) engineController.MainCamera?.Move(new(-2.7f, 0, 0.5f));
    }

    void ShowWhereWeAre(Save save) => BaseGameState.Display.Show(hub =>
    {
        if (!VisitingMode && hub.Visit is null) return;
        if (VisitingMode) hub.SetVisitingUI(save.HospitalName ?? "", save.Level, save.ID ?? ""); else hub.SetStandardUI();
        HospitalUIPrefabController.Instance?.ShowMainUI();
    });

    /// <summary>The grounds with nothing on them, behind a message that there is nothing to show.</summary>
    public void ShowEmptySite()
    {
        HomeMapLoaded = false;
        IsoDestroy();
        record = null;
        StartGame();
        LookAtStart();
    }

    /// <summary>Rebuilds the scene, once for each <see cref="StartGame"/>.</summary>
    void ReconstructFromMapData()
    {
        if (record is { } save) BuildHospital(save); else BuildSite();
        WatchDoors();
        MapPlays.Teach(this);
        Reconstructed = true;
    }

    void BuildHospital(Save save)
    {
        if (save.Level < 1)
        {
            AnalyticsController.instance.ReportBug("reconstruct_level_zero_1");
            throw new UnreadableRecordException($"a hospital of level {save.Level}");
        }
        var timePassed = Away(save.saveDateTime, save.MaternitySaveDateTime);
        if (ReloadGamestate) Game.Instance.gameState().LoadData(save);
        ReadLand(save);
        BuildSite();
        var arrival = new Arrival(save, timePassed, VisitingMode, IsReturn: !VisitingMode && !ReloadGamestate);
        AllFeatures.Read(arrival);
        LoadObjects(save, timePassed);
        AllFeatures.ReadLast(arrival);
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        if (VisitingMode) return;
        BaseGameState.Running!.RecountElixirs();
        Game.Instance.gameState().CheckIfLevelUP();
        Game.Instance.gameState().RefreshXPBar();
        Game.Instance.gameState().CheckExpDependantTutorial(new BaseNotificationEventArgs());
    }

    /// <summary>How long the scene stood still since it was saved; each has a clock of its own.</summary>
    public abstract TimePassedObject Away(long hospitalSaveTime, long maternitySaveTime);

    /// <summary>Takes the land that the player has bought out of the record.</summary>
    protected abstract void ReadLand(Save save);

    /// <summary>Lays the land of each area.</summary>
    protected abstract void ReconstructAreas();

    /// <summary>Stands down what the player has placed, what the scene can't be without, and counts what stands in the other one.</summary>
    protected abstract void LoadObjects(Save save, TimePassedObject timePassed);

    /// <summary>What lies around the player's land.</summary>
    public abstract SiteLayout Site { get; }

    protected abstract GroundColours Colours { get; }

    /// <summary>Stands everything there that a late player has, for tests, measurements and pictures.</summary>
    public abstract void Furnish();

    /// <summary>What frames the land, and the buildings that were always there.</summary>
    protected abstract SiteScenery MakeScenery();

    /// <summary>Land, walls, and what has always stood there.</summary>
    void BuildSite()
    {
        ReconstructAreas();
        ReconstructStaticWalls();
        AllFeatures.Settle(this, record);
        if (!IsShown) return;
        Ground.Object.Add(new FloorDrawing(this, Site, Colours));
        Ground.Object.Add(new WallDrawing(this));
        Ground.Object.Add(new DoorHanging(this));
        Ground.Object.Add(new SaleSigns(this));
        Ground.Object.Add(MakeScenery());
    }

    /// <summary>A building outside the walls; none where the site isn't shown, or before it is there.</summary>
    public T? Building<T>() where T : SuperObject
    {
        if (LevelCount == 0) return null;
        if (buildings.GetValueOrDefault(typeof(T)) is T { IsDestroyed: false } known) return known;
        // A walk past everything on the site, so only once for each.
        if (Ground.Object.AllInChildren<T>(inactiveToo: true).FirstOrDefault() is not { } found) return null;
        buildings[typeof(T)] = found;
        return found;
    }

    readonly Dictionary<Type, SuperObject> buildings = [];

    /// <summary>The buildings outside the walls that are renovated before they are of use.</summary>
    public IReadOnlyList<ExternalRoom> Houses =>
        LevelCount == 0 ? [] : houses is [{ IsDestroyed: false }, ..] ? houses : houses = [.. Ground.Object.AllInChildren<ExternalRoom>(inactiveToo: true)];

    ExternalRoom[] houses = [];

    // An id without land would be refused by every later save.
    protected static List<int> Known(List<int>? ids, Section section)
    {
        var known = (ids ?? []).Where(id => id >= 0 && id < section.areas.Length).Distinct().ToList();
        if (known.Count != (ids?.Count ?? 0)) Log.Warning($"Bought land: {string.Join(", ", ids!)} holds ids that there are not; they are left out.");
        return known;
    }

    /// <summary>Adds land that is owned already, as by a sample.</summary>
    public void BuyWithoutPaying(HospitalArea kind, IEnumerable<int> ids)
    {
        var area = areas[kind];
        foreach (var id in ids)
            if (area.GetAreaToBuy(id) is { } land) TakeOver(area, land);
    }

    /// <summary>What the scene can't be without, and nobody can buy: it comes back when the record has lost it.</summary>
    /// <param name="lines">Of the record.</param>
    protected void BringBack(params ReadOnlySpan<string> lines)
    {
        foreach (var line in lines)
        {
            var tag = line[..line.IndexOf(PARSING_SPLIT)];
            if (FindRotatableObjectExist(tag) || RotatableObject.GenerateSingleFromSave(line, new NullableTimePassedObject()) is not { } thing) continue;
            Log.Warning($"The record had no {tag}; the hospital gets a new one.");
            AddRotatableObject(thing);
        }
    }

    /// <summary>Lets everything go on for the time that the program was away.</summary>
    public void EmulateMapObjectTime(TimePassedObject timePassed)
    {
        foreach (var area in areas.Values)
            foreach (var thing in area.rotatableObjects.ToArray())
            {
                try { thing.EmulateTime(timePassed); }
                catch (Exception problem) when (!Content.Stops(problem)) { Log.Error($"{thing.Tag} could not catch up", problem); }
            }
        foreach (var building in Houses)
        {
            try { building.EmulateTime(timePassed); }
            catch (Exception problem) when (!Content.Stops(problem)) { Log.Error($"{building.GetBuildingTag()} could not catch up", problem); }
        }
        AllFeatures.EmulateTime(timePassed);
        SaveLoadManager.Instance?.StartSaving();
    }
}
