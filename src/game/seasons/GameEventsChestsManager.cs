using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Seasons;

/// <summary>
/// Places the season's chests, which contain coins. Each time the player's hospital is loaded, the remaining chests are placed again, and new
/// ones are added up to a maximum. In a new season, there is one new chest. After that, there is one for each interval since a chest last
/// appeared or was opened.
/// </summary>
public sealed class GameEventsChestsManager
{
    const float CoinHeight = 0.75f;

    readonly List<SceneObject> chests = [];
    HospitalAreasMapController? map;
    BaseGameEventInfo? EventInfo;

    /// <summary>The last time at which a chest of the current season appeared or was opened, in seconds since 1970; -1 if there hasn't been one.</summary>
    public long LastSpawnTime { get => lastSpawn.GetValidPastTime(Now); private set => lastSpawn = value; }
    StoredTime lastSpawn = -1;

    /// <summary>The number of chests that the player hasn't opened yet. They are counted even during a visit, when they can't be seen.</summary>
    public int ChestsCount { get; private set; }

    public IReadOnlyList<SceneObject> Chests => chests;

    static long Now => (long)ServerTime.getTime();

    public void Load(long lastSpawnTime, int chestsCount)
    {
        LastSpawnTime = Math.Max(lastSpawnTime, -1);
        ChestsCount = Math.Max(chestsCount, 0);
    }

    /// <summary>Called when the player's hospital has been loaded.</summary>
    public void Initialize(HospitalAreasMapController map, BaseGameEventInfo? season)
    {
        RemoveAllChests();
        this.map = map;
        EventInfo = season;
        if (season is not { isChestsEnabled: true })
        {
            LastSpawnTime = -1;
            ChestsCount = 0;
            return;
        }
        // Forget the chests of the previous season.
        if (LastSpawnTime < ServerTime.UnixTime(season.GetStartTime(), addOffset: 0))
        {
            LastSpawnTime = -1;
            ChestsCount = 0;
        }
        ChestsCount = Math.Min(ChestsCount, season.MaxNumberOfChests);
        SpawnChests();
    }

    void SpawnChests()
    {
        var newChestCount = LastSpawnTime == -1 ? 1 : EventInfo!.ChestInterval > 0 ? (Now - LastSpawnTime) / EventInfo.ChestInterval : 0;
        for (var remainingChestCount = ChestsCount; remainingChestCount > 0; remainingChestCount--) SpawnChestInRandomSpot();
        for (; newChestCount > 0 && ChestsCount < EventInfo!.MaxNumberOfChests && SpawnChestInRandomSpot(); newChestCount--)
        {
            LastSpawnTime = Now;
            ChestsCount = ChestsCount + 1;
        }
    }

    /// <returns>False if no free spot was found.</returns>
    bool SpawnChestInRandomSpot()
    {
        if (map!.TreasureSpots.PlaceObject("Season's chest", SeasonChests.Get(EventInfo!.ChestResourcePath), OpenChest) is not { } chest) return false;
        chests.Add(chest);
        return true;
    }

    public void RemoveAllChests()
    {
        foreach (var chest in chests)
            if (chest.IsAlive()) chest.Destroy();
        chests.Clear();
    }

    /// <summary>Opens a chest. The chest is removed and its coins are paid in the same step, so that both are saved together.</summary>
    public void OpenChest(SceneObject chest)
    {
        if (!chests.Remove(chest)) return;
        var position = chest.Position;
        chest.Destroy();
        LastSpawnTime = Now;
        ChestsCount = Math.Max(ChestsCount - 1, 0);
        Game.Instance.gameState()
            .Give(new Gift(ResourceType.Coin, EventInfo!.GetCoinReward()) { MapPosition = position + new Vector3(-0.1f, CoinHeight, 0), Delay = 0.1f },
            EconomySource.GlobalEventReward);
        SaveSynchronizer.Instance.InstantSave();
        new SceneObject("Burst", map!.Object) { Position = position + new Vector3(0, 0.4f, 0) }.Add(new Particles(SeasonChests.OpeningParticles) { DestroysObject = true });
        SoundsController.Instance.PlayEventChest();
    }
}
