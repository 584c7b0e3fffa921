using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.TownEvents;

/// <summary>
/// Places the items that the player collects on the map during some of the town's events. They are all placed when the hospital is loaded or the
/// event begins. After that, missing items are replaced one at a time, every few minutes.
/// </summary>
public sealed class GlobalEventChestsManager
{
    /// <summary>How many seconds to wait before reminding the player of the items if none are missing.</summary>
    const int Later = 600;

    readonly List<SceneObject> chestInstances = [];
    Routine? spawner;
    HospitalAreasMapController? map;
    CollectOnMapActivityGlobalEvent? laidOutFor;
    GlobalEventOtherParams look = new();

    static CollectOnMapActivityGlobalEvent? Cause =>
        GlobalEventController.HasRequiredLevel ? GlobalEventController.currentGlobalEvent as CollectOnMapActivityGlobalEvent : null;

    static long Now => (long)ServerTime.getTime();

    public IReadOnlyList<SceneObject> Found => chestInstances;

    /// <summary>
    /// Called when another event may have begun, or when the player may have reached the level that the event requires. If neither the event nor
    /// the map has changed, the items stay as they are.
    /// </summary>
    public void Refresh(HospitalAreasMapController? map)
    {
        if (map != this.map || Cause != laidOutFor) Initialize(map);
    }

    /// <summary>Removes all items. If the map is the player's own hospital and the current event has items to find, new ones are placed there.</summary>
    public void Initialize(HospitalAreasMapController? map)
    {
        RemoveAllGlobalEventChests();
        (this.map, laidOutFor) = (map, null);
        if (map is not { VisitingMode: false } || Cause is not { } cause || GlobalEventParser.Instance.CurrentGlobalEventConfig?.OtherParameters is not { } set)
            return;
        (look, laidOutFor) = (set, cause);
        for (var left = CurrentlyTimelyAllowedNumOfChests(cause); left > 0 && SpawnChest(); left--) { }
        if (look.SpawnInterval > 0) spawner = Routines.Run(Spawn(), tag: this);
    }

    public void RemoveAllGlobalEventChests()
    {
        spawner?.Stop();
        foreach (var chest in chestInstances)
            if (chest.IsAlive()) chest.Destroy();
        chestInstances.Clear();
    }

    /// <summary>
    /// Returns how many items to place on the map. This is normally the maximum. If the record contains a lower number, one item is added for
    /// each interval that has passed.
    /// </summary>
    int CurrentlyTimelyAllowedNumOfChests(CollectOnMapActivityGlobalEvent cause)
    {
        if (cause.LastGlobalEventChestSpawnTime == -1) (cause.GlobalEventChestsCount, cause.LastGlobalEventChestSpawnTime) = (look.MaxObjectsOnMap, Now);
        var come = look.SpawnInterval > 0 ? (Now - cause.LastGlobalEventChestSpawnTime) / look.SpawnInterval : 0;
        if (come > 0 && cause.GlobalEventChestsCount < look.MaxObjectsOnMap) cause.LastGlobalEventChestSpawnTime = Now;
        return cause.GlobalEventChestsCount = (int)Math.Min(cause.GlobalEventChestsCount + come, look.MaxObjectsOnMap);
    }

    IEnumerator<float> Spawn()
    {
        while (true)
        {
            yield return Routines.Seconds(look.SpawnInterval);
            SpawnChest();
        }
    }

    /// <returns>False if there are already enough items, or if there is no free spot.</returns>
    bool SpawnChest()
    {
        if (map is null || chestInstances.Count >= look.MaxObjectsOnMap
            || map.TreasureSpots.Lay("Found", Finds.Of(look.MapSprite ?? ""), Take) is not { } chest)
            return false;
        chestInstances.Add(chest);
        return true;
    }

    /// <summary>Picks up an item, unless the event has ended in the meantime.</summary>
    public void Take(SceneObject chest)
    {
        AllFeatures.Of<Town>().Events.Update();
        if (!chestInstances.Remove(chest)) return;
        new SceneObject("Pop", map!.Object) { Position = chest.Position + new Vector3(0, 0.4f, 0) }
            .Add(new Particles(Finds.Burst(look.ParticleSprite ?? "")) { EndsObject = true });
        chest.Destroy();
        SoundsController.Instance.PlayPumpkinSmash();
        if (Cause is { } cause) cause.LastGlobalEventChestSpawnTime = Now;
        GlobalEventNotificationCenter.Instance.CollectGlobalEvent.Invoke(new GlobalEventCollectProgressEventArgs());
    }

    /// <summary>Returns when to remind the player that all the items can be found again, in seconds since 1970, or null if no reminder is needed.</summary>
    public long? GetTimeStampAfterAllChestsWillBeAvailable()
    {
        if (Cause is not { LastGlobalEventChestSpawnTime: >= 0 } cause || GlobalEventParser.Instance.CurrentGlobalEventConfig is not { } now) return null;
        var missing = look.MaxObjectsOnMap - cause.GlobalEventChestsCount;
        var at = missing <= 0 ? Now + Later : cause.LastGlobalEventChestSpawnTime + (long)look.SpawnInterval * missing;
        return at > Now && at < now.GlobalEventEndTime ? at : null;
    }
}
