using Wendmoor.Garden;
using Wendmoor.Platform.World;
using Wendmoor.Tests.Lab;

namespace Wendmoor.Tests.Garden;

public sealed class GardenPatchTests
{
    static readonly MedicineRef Aloe = new(MedicineType.BasePlant, 0);

    sealed class FakeStorage(int capacity) : IElixirStorage
    {
        public int actualAmount { get; private set; }
        public int actualLvl => 1;
        public int maximumAmount => capacity;
        public void SetActualAmount(int amount) => actualAmount = amount;
    }

    static Plantation CreateGarden(IReadOnlyList<string>? saved = null, long secondsAway = 0)
    {
        var garden = new SceneObject("garden").Add(new Plantation());
        garden.LoadFromStringList(saved, new Absence(secondsAway), "me", isVisit: false);
        return garden;
    }

    static PlantationPatch GetFirstPatch(Plantation garden) => garden.OpenPatches.First();

    [Fact]
    public void Neighbouring_overgrown_patches_look_different()
    {
        using var game = new TestEngine(level: 1);
        var looks = CreateGarden().Object.GetAllInChildren<PlantationPatch>(includeInactive: true)
            .ToDictionary(static patch => patch.position, static patch => patch.Object.Get<StillModel>()!.Shape);
        Assert.NotEmpty(looks);
        foreach (var (position, shape) in looks)
            foreach (var neighbour in (Vector2i[])[position + new Vector2i(1, 0), position + new Vector2i(0, 1)])
                Assert.True(looks.GetValueOrDefault(neighbour) != shape, $"the patches {position} and {neighbour} look the same");
    }

    [Fact]
    public void After_three_harvests_of_a_seed_the_soil_is_exhausted()
    {
        using var game = new TestEngine(level: 16);
        var player = game.Player;
        player.ElixirStore = new FakeStorage(capacity: 8);
        var patch = GetFirstPatch(CreateGarden());
        player.AddResource(ResourceType.Coin, 20, EconomySource.DebugCheats, updateCounter: false);
        var coins = player.GetCoinAmount();
        var price = PlantationPatch.GetSeedPrice((BasePlantInfo)Aloe.Entry);

        Assert.True(patch.Seed(Aloe));
        Assert.False(patch.Seed(Aloe));
        Assert.Equal((coins - price, EPatchState.producing), (player.GetCoinAmount(), patch.PatchState));
        for (var harvest = 1; harvest <= 3; harvest++)
        {
            patch.AdvanceGrowth(patch.productionTime - 1);
            Assert.Equal(EPatchState.producing, patch.PatchState);
            patch.AdvanceGrowth(1);
            Assert.Equal(EPatchState.waitingForUser, patch.PatchState);
            if (harvest < 3) Assert.True(patch.Collect());
        }
        // There isn't enough room in the storage for the whole third harvest.
        Assert.False(patch.Collect());
        Assert.Equal((9 - patch.HarvestLeft, 8, EPatchState.waitingForUser), (player.GetCureCount(Aloe), player.elixirStorageAmount, patch.PatchState));
        player.ElixirStore = new FakeStorage(capacity: 99);
        Assert.True(patch.Collect());
        Assert.Equal((9, EPatchState.fallow, true, coins - price), (player.GetCureCount(Aloe), patch.PatchState, patch.CanAskForHelp, player.GetCoinAmount()));

        // Digging requires a shovel and makes the soil as good as new.
        Assert.False(patch.Cultivate());
        player.AddResource(PlantationPatch.Shovel, 1, canExceedLimit: true, EconomySource.DebugCheats);
        Assert.True(patch.Cultivate());
        Assert.Equal((0, 3, EPatchState.empty), (player.GetCureCount(PlantationPatch.Shovel), patch.RegrowthLeft, patch.PatchState));

        // A shovel that is dragged across all patches doesn't dig up growing plants.
        player.AddResource(PlantationPatch.Shovel, 1, canExceedLimit: true, EconomySource.DebugCheats);
        player.AddResource(ResourceType.Coin, price, EconomySource.DebugCheats, updateCounter: false);
        Assert.True(patch.Seed(Aloe));
        Assert.False(patch.Cultivate());
        Assert.Equal((1, EPatchState.producing), (player.GetCureCount(PlantationPatch.Shovel), patch.PatchState));
    }

    [Theory]
    [InlineData(11, false)]
    [InlineData(12, true)]
    public void The_first_seed_is_free_for_players_who_could_pay_for_it(int coins, bool isSown)
    {
        using var game = new TestEngine(level: 16);
        TutorialStatus.Progress = new FixedTutorialProgress(StepTag.garden_text);
        game.Player.Coins = coins;
        Assert.Equal((isSown, coins), (GetFirstPatch(CreateGarden()).Seed(Aloe), game.Player.Coins));
    }

    [Theory]
    [InlineData("BasePlant(4)/125/2/3/producing", 0, "BasePlant(4)/125/2/3/producing")]
    [InlineData("BasePlant(4)/125/2/3/producing", 60, "BasePlant(4)/185/2/3/producing")]
    [InlineData("BasePlant(4)/abc/2/3/producing", 0, "BasePlant(4)/1000000/2/3/producing")]
    [InlineData("BasePlant(0)/9/7/9/waitingForUser", 0, "BasePlant(0)/9/3/3/waitingForUser")]
    [InlineData("BasePlant(0)/9/-5/-4/fallow", 0, "BasePlant(0)/9/-1/0/fallow")]
    [InlineData("null/0/3/0/disabled", 0, "null/0/3/0/empty")]
    [InlineData("null/5/0/0/waitingForHelp", 0, "null/0/3/0/empty")]
    [InlineData("null/5/0/0/fallow", 0, "null/0/3/0/empty")]
    [InlineData("Syrop(1)/5/0/0/producing", 0, "null/0/3/0/empty")]
    [InlineData("BasePlant(77)/5/0/0/producing", 0, "null/0/3/0/empty")]
    [InlineData("BasePlant(0)/5/0/0/4", 0, "null/0/3/0/empty")]
    [InlineData("BasePlant(0)", 0, "null/0/3/0/empty")]
    [InlineData("", 0, "null/0/3/0/empty")]
    public void Every_valid_patch_loads_and_saves_again_even_beside_a_damaged_one(string saved, long secondsAway, string expected)
    {
        using var game = new TestEngine(level: 16);
        var lines = CreateGarden([$"{saved};BasePlant(1)/7/1/2/fallow;", "null/0/3/0/disabled"], secondsAway).SaveToStringList();
        Assert.Equal(2, lines.Count);
        Assert.Equal([expected, "BasePlant(1)/7/1/2/fallow"], lines[0].Split(';').Take(2));
        Assert.All(lines[1].Split(';'), static patch => Assert.Equal("null/0/3/0/disabled", patch));
    }

    [Theory]
    [InlineData(14, 0, 2)]
    [InlineData(15, 1, 2)]
    [InlineData(24, 2, 2)]
    [InlineData(30, 4, 4)]
    [InlineData(99, 8, 8)]
    public void Rows_of_patches_open_at_their_levels(int level, int openRows, int savedRows)
    {
        using var game = new TestEngine(level);
        var garden = CreateGarden();
        Assert.Equal((openRows, 6 * openRows, savedRows), (garden.PlantationLevel, garden.OpenPatches.Count(), garden.SaveToStringList().Count));
        // Saved rows of patches are kept, even if the player's level is too low for them.
        Assert.Equal(Math.Max(savedRows, 3), CreateGarden(["", "", ""]).SaveToStringList().Count);
    }

    [Fact]
    public void Restarts_and_pauses_dont_slow_down_growth()
    {
        var clock = new TestClock();
        using var engine = new Engine(clock);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 41;
        var start = clock.Now;
        var saved = new List<string> { "BasePlant(5)/0/3/3/producing" };
        var garden = CreateGarden(saved);
        for (var i = 0; i < 200; i++)
        {
            // In each round, the game is played and then closed or paused for a while. Both times contain fractions of a second, so that the test
            // fails if rounding errors add up.
            const double SecondsPlayed = 7.4, SecondsAway = 5.7;
            GetFirstPatch(garden).AdvanceGrowth((float)SecondsPlayed);
            clock.Now += TimeSpan.FromSeconds(SecondsPlayed);
            saved = garden.SaveToStringList();
            var savedAt = clock.UnixSeconds;
            clock.Now += TimeSpan.FromSeconds(SecondsAway);
            if (i % 2 == 0) garden = CreateGarden(saved, clock.UnixSeconds - savedAt);
            else garden.EmulateTime(new Absence(clock.UnixSeconds - savedAt));
        }
        Assert.Equal((clock.Now - start).TotalSeconds, GetFirstPatch(garden).TimeFromSeed, tolerance: 1.5);
    }
}
