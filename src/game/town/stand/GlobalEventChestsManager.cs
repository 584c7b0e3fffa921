using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.TownEvents;

/// <summary>
/// Lays out on the land what the town looks for. Each time the hospital is loaded as many lie there as have come by then; while somebody plays, one
/// more comes every few minutes.
/// </summary>
public sealed class GlobalEventChestsManager
{
    /// <summary>Seconds after which somebody who has found them all may be reminded.</summary>
    const int Later = 600;

    readonly Dictionary<SceneObject, int> chestInstances = [];
    Routine? spawner;
    HospitalAreasMapController? map;
    CollectOnMapActivityGlobalEvent? laidOutFor;
    GlobalEventOtherParams look = new();

    static CollectOnMapActivityGlobalEvent? Cause => GlobalEventController.HasRequiredLevel ? GlobalEventController.currentGlobalEvent as CollectOnMapActivityGlobalEvent : null;

    static long Now => (long)ServerTime.getTime();

    public IEnumerable<SceneObject> Found => chestInstances.Keys;

    /// <summary>Another event may run, or the player may have reached its level. What lies there for the same one stays as it is.</summary>
    public void Refresh(HospitalAreasMapController? map)
    {
        if (map != this.map || Cause != laidOutFor) Initialize(map);
    }

    /// <summary>Begins anew: a hospital was built up.</summary>
    public void Initialize(HospitalAreasMapController? map)
    {
        RemoveAllGlobalEventChests();
        (this.map, laidOutFor) = (map, null);
        if (map is not { VisitingMode: false } || Cause is not { } cause || GlobalEventParser.Instance.CurrentGlobalEventConfig?.OtherParameters is not { } set) return;
        (look, laidOutFor) = (set, cause);
        for (var left = CurrentlyTimelyAllowedNumOfChests(cause); left > 0; left--) SpawnChest();
        if (look.SpawnInterval > 0) spawner = Routines.Run(Spawn(), tag: this);
    }

    public void RemoveAllGlobalEventChests()
    {
        spawner?.Stop();
        foreach (var (chest, spot) in chestInstances)
        {
            if (chest.IsAlive()) chest.Destroy();
            map?.TreasureSpots.ResetSpot(spot);
        }
        chestInstances.Clear();
    }

    /// <summary>All at first, and then one more for each interval since the last one came or was taken. What was taken comes back.</summary>
    int CurrentlyTimelyAllowedNumOfChests(CollectOnMapActivityGlobalEvent cause)
    {
        if (cause.LastGlobalEventChestSpawnTime == -1) (cause.GlobalEventChestsCount, cause.LastGlobalEventChestSpawnTime) = (look.MaxObjectsOnMap, Now);
        var come = look.SpawnInterval > 0 ? Math.Max(0, Now - cause.LastGlobalEventChestSpawnTime) / look.SpawnInterval : 0;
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

    void SpawnChest()
    {
        // Without a free spot nothing comes.
        if (map is null || chestInstances.Count >= look.MaxObjectsOnMap || map.TreasureSpots.Take() is not { } spot) return;
        var chest = new SceneObject($"Found {spot.Number}", map.Object) { Position = spot.Position };
        chest.Add(new StillModel(Finds.Of(look.MapSprite ?? "")));
        chest.Add(new BoxCollider { Size = new Vector3(0.9f, 0.9f, 0.9f), Centre = new Vector3(0, 0.45f, 0) });
        chest.Add(new GameEventChestClicker(() => Take(chest)));
        chest.Add(new SpecialObjectController());
        new SceneObject("Twinkle", chest) { Position = new Vector3(0, 0.5f, 0) }.Add(new Particles(Effects.Sparkles with { Rate = 1.5f, Reach = 0.5f, InFront = true }));
        chestInstances[chest] = spot.Number;
    }

    /// <summary>Picks one up. What an event has left that ended this very second is gone with it.</summary>
    public void Take(SceneObject chest)
    {
        AllFeatures.Of<Town>().Events.Update();
        if (!chestInstances.Remove(chest, out var spot)) return;
        map?.TreasureSpots.ResetSpot(spot);
        new SceneObject("Pop", map!.Object) { Position = chest.Position + new Vector3(0, 0.4f, 0) }.Add(new Particles(Finds.Burst(look.ParticleSprite ?? "")) { EndsObject = true });
        chest.Destroy();
        SoundsController.Instance.PlayPumpkinSmash();
        if (Cause is { } cause) cause.LastGlobalEventChestSpawnTime = Now;
        GlobalEventNotificationCenter.Instance.CollectGlobalEvent.Invoke(new GlobalEventCollectProgressEventArgs());
    }

    /// <summary>When the land is full of them again, in seconds since 1970; null when that isn't worth a word.</summary>
    public long? GetTimeStampAfterAllChestsWillBeAvailable()
    {
        if (Cause is not { LastGlobalEventChestSpawnTime: >= 0 } cause || GlobalEventParser.Instance.CurrentGlobalEventConfig is not { } now) return null;
        var missing = look.MaxObjectsOnMap - cause.GlobalEventChestsCount;
        var at = missing <= 0 ? Now + Later : cause.LastGlobalEventChestSpawnTime + (long)look.SpawnInterval * missing;
        return at > Now && at < now.GlobalEventEndTime ? at : null;
    }
}
