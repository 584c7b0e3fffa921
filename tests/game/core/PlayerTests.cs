using System.Text.Json;

namespace Wendmoor.Game.Tests.Core;

public sealed class PlayerTests : IDisposable
{
    sealed class FakeStorage(int level, int capacity) : IElixirStorage
    {
        public int actualAmount { get; private set; }
        public int actualLvl => level;
        public int maximumAmount => capacity;
        public void SetActualAmount(int amount) => actualAmount = amount;
    }

    readonly Engine engine = new();
    readonly GameState player;

    public PlayerTests()
    {
        player = new SceneObject("Player").Add<GameState>();
        player.LoadData(new Save());
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Levels_gained_together_bring_all_their_gifts_but_only_the_last_is_celebrated()
    {
        var levelUpCount = 0;
        var celebratedLevels = new List<int>();
        BaseGameState.OnLevelUp += () => levelUpCount++;
        NotificationCenter.Instance.LevelUp.Notification += levelUp => celebratedLevels.Add(levelUp.newLevel);
        player.AddExperience(5, EconomySource.Tutorial);
        player.AddExperience(9, EconomySource.Tutorial);
        for (var i = 0; i < 5; i++) engine.Step();
        player.GiveLevelUpGifts();

        Assert.Equal((3, 1, 2), (player.hospitalLevel, player.ExperienceAmount, levelUpCount));
        Assert.Equal([3], celebratedLevels);
        var gifts = BaseGameState.GetHospitalLevelGifts(2).Concat(BaseGameState.GetHospitalLevelGifts(3)).ToList();
        Assert.Equal(gifts.Where(gift => gift.Type == ResourceType.Coin).Sum(gift => gift.Amount), player.Coins);
        Assert.Equal(gifts.Where(gift => gift.Type == ResourceType.Diamonds).Sum(gift => gift.Amount), player.Diamonds);
        Assert.Equal(gifts.Where(gift => gift.Medicine is not null).Sum(gift => gift.Amount), player.GetStorageResources().Values.Sum());
    }

    [Fact]
    public void A_later_level_keeps_its_gifts_for_its_own_celebration()
    {
        player.AddExperience(5, EconomySource.Tutorial);
        player.AddExperience(9, EconomySource.Tutorial);
        player.GiveLevelUpGifts(upToLevel: 2);
        Assert.Equal(BaseGameState.GetHospitalLevelGifts(3), player.GiftsToShow);
        player.GiveLevelUpGifts(upToLevel: 3);
        Assert.Empty(player.GiftsToShow);
    }

    [Fact]
    public void An_interrupted_celebration_doesnt_report_old_levels_to_the_next_hospital()
    {
        player.hospitalLevel = 12;
        player.AddExperience(player.GetExpForLevel(12), EconomySource.Tutorial);
        player.Object.Destroy();
        new SceneObject("Another player").Add<GameState>().LoadData(new Save());
        var reportedLevels = new List<int>();
        var center = NotificationCenter.Instance;
        center.ExpAmountChangedNonLinear.Notification += change => reportedLevels.Add(change.level);
        center.LevelReachedAndClosedNonLinear.Invoke(new LevelReachedAndClosedEventArgs(2));
        Assert.Empty(reportedLevels);
    }

    [Fact]
    public void Gained_experience_is_reported_with_its_source()
    {
        var reports = new List<EventArgs?>();
        player.expAdded.AddListener((_, args) => reports.Add(args));
        player.AddExperience(2, EconomySource.Tutorial);
        player.AddExperience(0, EconomySource.Tutorial);
        player.AddExperience(3, EconomySource.PlantationHelp);
        Assert.Equal([new ExpAddedEventArgs(2, 2, EconomySource.Tutorial), new ExpAddedEventArgs(5, 3, EconomySource.PlantationHelp)], reports);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 6)]
    [InlineData(50, 157100)]
    [InlineData(51, 168100)]
    [InlineData(60, 267100)]
    public void Each_level_takes_the_experience_in_the_table(int level, int expectedExperience) =>
        Assert.Equal(expectedExperience, player.GetExpForLevel(level));

    [Fact]
    public void Amounts_always_stay_within_the_limits_of_a_save()
    {
        player.AddCoins(100, EconomySource.IAP);
        player.AddCoins(50, EconomySource.IAP);
        player.RemoveCoins(1000, EconomySource.DrawerPurchase);
        player.AddDiamonds(int.MaxValue, EconomySource.Tutorial);
        player.AddDiamonds(10, EconomySource.Tutorial);
        player.RemovePositiveEnergy(1, EconomySource.Diagnose);
        Assert.Equal((0, 150, int.MaxValue, 0), (player.Coins, player.CoinAmountFromIAP, player.Diamonds, player.PositiveEnergyAmount));
    }

    [Fact]
    public void A_full_storage_accepts_only_resources_that_must_not_be_lost()
    {
        var syrup = new MedicineRef(MedicineType.Syrop, 0);
        var changes = new List<(int By, int Amount)>();
        var storage = new FakeStorage(level: 2, capacity: 50);
        player.ElixirStore = storage;
        player.ElixirTank = storage;
        NotificationCenter.Instance.ResourceAmountChanged.Notification += change => changes.Add((change.by, change.newAmount));

        Assert.Equal((-1, 0), (player.CheckCureCount(syrup), player.GetCureCount(syrup)));
        Assert.Equal(48, player.AddResource(syrup, 48, canExceedLimit: false, EconomySource.Tutorial));
        Assert.Equal(0, player.AddResource(syrup, 3, canExceedLimit: false, EconomySource.Tutorial));
        Assert.Equal(3, player.AddResource(syrup, 3, canExceedLimit: true, EconomySource.Tutorial));
        Assert.Equal(0, player.GetTankSorageLeftCapacity());
        Assert.False(player.GetCure(syrup, 52, EconomySource.Tutorial));
        Assert.True(player.GetCure(syrup, 2, EconomySource.Tutorial));
        Assert.Equal((49, 49), (player.GetCureCount(syrup), storage.actualAmount));
        Assert.Equal([(48, 48), (3, 51), (2, 51)], changes);
    }

    [Fact]
    public void A_beginner_soon_gets_one_of_each_tool()
    {
        player.ElixirStore = new FakeStorage(level: 1, capacity: 50);
        player.ElixirTank = new FakeStorage(level: 1, capacity: 50);
        player.hospitalLevel = 2;
        for (var i = 0; i < 100; i++) player.UpdateExtraGift(default, isDoctor: false, SpecialItemTarget.All);
        Assert.Equal((0, 0), (player.ResourceCount(), player.ActionsCounterForExtraGiftStorage));
        player.hospitalLevel = 3;
        for (var i = 0; i < 60; i++) player.UpdateExtraGift(default, isDoctor: false, SpecialItemTarget.All);
        foreach (var tool in (int[])[0, 1, 2, 4, 5, 6])
            Assert.True(player.GetCureCount(new MedicineRef(MedicineType.Special, tool)) > 0, $"There is no tool {tool}.");
        Assert.Equal(0, player.GetCureCount(new MedicineRef(MedicineType.Special, 3)));
    }

    [Fact]
    public void A_saved_hospital_loads_and_saves_again_as_the_same_text()
    {
        var saved = new Save
        {
            Level = 12, Experience = 34, CoinAmount = 5, DiamondAmount = 6, HospitalName = "St. Elsewhere", Elixirs = ["1400+5", "3+0"],
            StoredItems = "bench/2;lamp/1",
            AdvancedPatientCounter = "1;2;3;4;5;6", AdvancedCuresCounter = "7;8;9;10", CommunityRewards = "True?False?True?False", globalOffersSlotsCount = 9,
            friendsOffersSlotsCount = 3, PendingPharmacyClaimedOrderTransactions = "a=1#b=2", KidsToSpawn = 2, AdsWatched = 3,
            ActionsCounterForExtraGiftTank = 4,
        };
        player.LoadData(saved);
        var firstJson = SaveToJson();
        player.LoadData(new Save { StoredItems = "rug/9", Elixirs = ["broken", "3+x"] });
        player.LoadData(saved);
        Assert.Equal(firstJson, SaveToJson());
        foreach (var field in (string[])["Level", "Elixirs", "StoredItems", "AdvancedPatientCounter", "AdvancedCuresCounter", "CommunityRewards",
            "PendingPharmacyClaimedOrderTransactions", "KidsToSpawn", "globalOffersSlotsCount"])
            Assert.Equal(GetField(saved, field), GetField(firstJson, field));
        Assert.Equal((17, 6), (player.PatientsCount.PatientsCount, player.PatientsCount.PatientsCuredCount));
    }

    string SaveToJson()
    {
        var save = new Save();
        player.SaveData(save, isVisiting: false);
        return JsonSerializer.Serialize(save, JsonOptions);
    }

    static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true };
    static string GetField(Save save, string field) => GetField(JsonSerializer.Serialize(save, JsonOptions), field);
    static string GetField(string record, string field) => JsonDocument.Parse(record).RootElement.GetProperty(field).GetRawText();

    [Fact]
    public void Shovels_are_found_from_level_15_on()
    {
        player.hospitalLevel = 14;
        Assert.Null(player.TryToDrawShovel(BaseGameState.DrawShovelSource.DailyQuest));
        player.hospitalLevel = 15;
        Assert.NotNull(player.TryToDrawShovel(BaseGameState.DrawShovelSource.DailyQuest));
    }

    [Theory]
    [InlineData("1%10%coin;||7#coin1", 5, 7)]
    [InlineData("1%10%coin;||7#coin1", 11, 0)]
    [InlineData("20%P5%coin;||7#coin1", 30, 7)]
    [InlineData("20%P5%coin;||7#coin1", 31, 0)]
    [InlineData("20%P0%coin;||7#coin1", 25, 0)]
    [InlineData("7%x%coin;||7#coin1", 900, 7)]
    [InlineData("abc%10%coin;||7#coin1", 50, 0)]
    [InlineData("7%10", 8, 0)]
    public void Remote_rules_decide_which_levels_bring_an_extra_gift(string rule, int level, int coins)
    {
        LevelUpGiftsConfig.InstantiateConfig(new Dictionary<string, object?> { ["def0"] = rule, ["default"] = "1%99%coin;||9#coin1" });
        Assert.Equal(coins, LevelUpGiftsConfig.GetLevelUpGift(level)?.GetGiftAmount() ?? 0);
    }
}
