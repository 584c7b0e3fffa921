using Wendmoor.Boxes;

namespace Wendmoor.Tests.Boxes;

public sealed class ChestTests : IDisposable
{
    const long ChestIntervalSeconds = 10800;

    readonly TestHospital hospital = new();
    readonly TreasureManager chests;

    public ChestTests()
    {
        GameState.Get().hospitalLevel = 2;
        chests = new SceneObject("Chests", hospital.Root.Object).Add(new TreasureManager());
    }

    public void Dispose() => hospital.Dispose();

    static long Now => ServerTime.time.GetUnixServerTime();

    [Fact]
    public void A_chest_appears_from_level_2_on_after_a_while()
    {
        foreach (var (level, saved, hasChest) in ((int, string, bool)[])[
            (1, "", false), (2, "", true), (2, $"{Now - ChestIntervalSeconds + 1}", false), (2, $"{Now - ChestIntervalSeconds}", true), (2, "a chest", true)])
        {
            GameState.Get().hospitalLevel = level;
            chests.Load(saved);
            chests.OnLoad(hospital.Map);
            Assert.Equal((level, saved, hasChest), (level, saved, chests.Treasure is not null));
        }
        chests.TreasureClick();
        chests.OnLoad(hospital.Map);
        Assert.Null(chests.Treasure);
        Assert.Equal($"{Now}", chests.Save());
    }

    [Fact]
    public void No_treasure_appears_if_every_spot_is_taken()
    {
        var spots = hospital.Map.TreasureSpots;
        var takenSpots = new HashSet<int>();
        while (spots.TakeFreeSpot() is { } spot) Assert.True(takenSpots.Add(spot.Number));
        Assert.DoesNotContain(spots.Count - 1, takenSpots);
        chests.Load("");
        chests.OnLoad(hospital.Map);
        Assert.Null(chests.Treasure);
        spots.ResetSpot(takenSpots.First());
        chests.OnLoad(hospital.Map);
        Assert.Equal(spots[takenSpots.First()], chests.Treasure!.Position);
    }
}
