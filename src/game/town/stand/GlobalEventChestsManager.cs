using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.TownEvents;

/// <summary>
/// Places the items that the player collects on the map during some of the town's events. Normally, they are all placed when the hospital is
/// loaded or the event begins. After that, missing items are replaced one at a time, every few minutes.
/// </summary>
public sealed class GlobalEventChestsManager
{
    /// <summary>If all items will be placed when the map is next loaded, the player is reminded of them after this many seconds.</summary>
    const int ReminderDelay = 600;

    readonly List<SceneObject> chestInstances = [];
    Routine? spawnRoutine;
    HospitalAreasMapController? map;
    CollectOnMapActivityGlobalEvent? placedForEvent;
    GlobalEventOtherParams settings = new();

    static CollectOnMapActivityGlobalEvent? CurrentEvent =>
        GlobalEventController.HasRequiredLevel ? GlobalEventController.currentGlobalEvent as CollectOnMapActivityGlobalEvent : null;

    static long Now => (long)ServerTime.getTime();

    public IReadOnlyList<SceneObject> Chests => chestInstances;

    /// <summary>
    /// Called when another event may have begun, or when the player may have reached the level that the event requires. If neither the event nor
    /// the map has changed, the items stay as they are.
    /// </summary>
    public void Refresh(HospitalAreasMapController? map)
    {
        if (map != this.map || CurrentEvent != placedForEvent) Initialize(map);
    }

    /// <summary>Removes all items. If the map is the player's own hospital and the current event has items to find, new ones are placed there.</summary>
    public void Initialize(HospitalAreasMapController? map)
    {
        RemoveAllGlobalEventChests();
        this.map = map;
        placedForEvent = null;
        if (map is not { VisitingMode: false } || CurrentEvent is not { } globalEvent
            || GlobalEventParser.Instance.CurrentGlobalEventConfig?.OtherParameters is not { } newSettings)
            return;
        settings = newSettings;
        placedForEvent = globalEvent;
        for (var remainingChests = CurrentlyTimelyAllowedNumOfChests(globalEvent); remainingChests > 0 && SpawnChest(); remainingChests--) { }
        if (settings.SpawnInterval > 0) spawnRoutine = Routines.Run(SpawnRegularly(), tag: this);
    }

    public void RemoveAllGlobalEventChests()
    {
        spawnRoutine?.Stop();
        foreach (var chest in chestInstances)
            if (chest.IsAlive()) chest.Destroy();
        chestInstances.Clear();
    }

    /// <summary>
    /// Returns how many items to place on the map. This is normally the maximum. If the record contains a lower number, items are added according
    /// to the time that has passed.
    /// </summary>
    int CurrentlyTimelyAllowedNumOfChests(CollectOnMapActivityGlobalEvent globalEvent)
    {
        if (globalEvent.LastGlobalEventChestSpawnTime == -1)
        {
            globalEvent.GlobalEventChestsCount = settings.MaxObjectsOnMap;
            globalEvent.LastGlobalEventChestSpawnTime = Now;
        }
        var newChests = settings.SpawnInterval > 0 ? (Now - globalEvent.LastGlobalEventChestSpawnTime) / settings.SpawnInterval : 0;
        if (newChests > 0 && globalEvent.GlobalEventChestsCount < settings.MaxObjectsOnMap) globalEvent.LastGlobalEventChestSpawnTime = Now;
        return globalEvent.GlobalEventChestsCount = (int)Math.Min(globalEvent.GlobalEventChestsCount + newChests, settings.MaxObjectsOnMap);
    }

    IEnumerator<float> SpawnRegularly()
    {
        while (true)
        {
            yield return Routines.Seconds(settings.SpawnInterval);
            SpawnChest();
        }
    }

    /// <returns>False if there are already enough items, or if there is no free spot.</returns>
    bool SpawnChest()
    {
        if (map is null || chestInstances.Count >= settings.MaxObjectsOnMap
            || map.TreasureSpots.PlaceObject("Found", TownEventItems.Get(settings.MapSprite ?? ""), PickUpChest) is not { } chest)
            return false;
        chestInstances.Add(chest);
        return true;
    }

    /// <summary>Picks up an item, unless the event has ended in the meantime.</summary>
    public void PickUpChest(SceneObject chest)
    {
        AllFeatures.Get<TownEventsFeature>().Events.StartEventIfDue();
        if (!chestInstances.Remove(chest)) return;
        new SceneObject("Pop", map!.Object) { Position = chest.Position + new Vector3(0, 0.4f, 0) }
            .Add(new Particles(TownEventItems.GetCollectParticles(settings.ParticleSprite ?? "")) { DestroysObject = true });
        chest.Destroy();
        SoundsController.Instance.PlayPumpkinSmash();
        if (CurrentEvent is { } globalEvent) globalEvent.LastGlobalEventChestSpawnTime = Now;
        GlobalEventNotificationCenter.Instance.CollectGlobalEvent.Invoke(new GlobalEventCollectProgressEventArgs());
    }

    /// <summary>Returns the time, in seconds since 1970, of the reminder that all items can be found again; null if no reminder is needed.</summary>
    public long? GetTimeStampAfterAllChestsWillBeAvailable()
    {
        if (CurrentEvent is not { LastGlobalEventChestSpawnTime: >= 0 } globalEvent
            || GlobalEventParser.Instance.CurrentGlobalEventConfig is not { } eventData) return null;
        var missingChests = settings.MaxObjectsOnMap - globalEvent.GlobalEventChestsCount;
        var reminderTime = missingChests <= 0 ? Now + ReminderDelay : globalEvent.LastGlobalEventChestSpawnTime + (long)settings.SpawnInterval * missingChests;
        return reminderTime > Now && reminderTime < eventData.GlobalEventEndTime ? reminderTime : null;
    }
}
