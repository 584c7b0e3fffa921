using System.Reflection;
using System.Text.Json;
using Wendmoor.Customising;

namespace Wendmoor.Tests;

/// <summary>Tests of the maternity ward, and of the save that it shares with the hospital.</summary>
public sealed class SharedSaveTests
{
    static readonly string[] WardFields =
    [
        "MaternitySaveDateTime", "MaternityClinicObjectsData", "MaternityPatioObjectsData", "UnlockedMaternityWardClinicAreas",
        "MaternityTutorialStepTag", "MaternityPatients",
        "MaternityLevel", "MaternityExperience", "MaternityIsFirstLoopCompleted", "BadgesToShowMaternity", "SampleVariable", "NurseRoom",
        "MaternityCustomization",
    ];

    static readonly string[] SharedFields =
    [
        "Elixirs", "Experience", "Level", "version", "HospitalName", "CoinAmount", "DiamondAmount", "PositiveEnergyAmount", "BadgesToShow",
        "StoredItems", "NotificationSettings",
        "EverOpenedCrossPromotionPopup", "CrossPromotionCompleted", "Booster", "LaboratoryObjectsData", "PaidGifts", "PaidCompensations", "Receipts",
        "DailyQuest", "Achievements", "LevelGoals", "ReputationAmounts",
        "LootBoxTransaction", "AddLootBoxReward", "StarterPackUsed", "timedOfferEndDate", "timedOfferPurchaseDate", "LastSuccessfulPurchase",
        "IAPPurchasesCount", "IAPValentineCount",
        "IAPEasterCount", "IAPLabourDayCount", "IAPCancerDayCount", "IAPBoughtLately", "DiamondUsedLately", "CoinAmountFromIAP", "DiamondAmountFromIAP",
        "AdsWatched", "AddAdsReward", "AdType",
    ];

    static IEnumerable<string> GetChangedFields(Save before, Save after) => typeof(Save).GetFields(BindingFlags.Instance | BindingFlags.Public)
        .Where(field => JsonSerializer.Serialize(field.GetValue(before)) != JsonSerializer.Serialize(field.GetValue(after))).Select(static field => field.Name);

    static Save CopySave(Save record) => SaveLoadController.FromJson(SaveLoadController.ToJson(record));

    static Save CreateLateGameSave()
    {
        using var hospital = new TestHospital();
        var record = SaveLoadController.GenerateDefaultSave();
        record.Level = 30;
        record.CoinAmount = 50_000;
        record.HospitalCustomizations = "1^^^SeaGreenCan?LightBlueCan^CustomizableFloor!Clinic!0,0,0,0!SeaGreenCan";
        record.OtherPatients = ["of another day"];
        record.LevelGoals = "some goals";
        record.VipHouse = "enabled$0$1";
        record.MaternityPatients = ["a mother"];
        record.MaternityTutorialStepTag = "maternity_labor_room_into";
        return record;
    }

    [Fact]
    public void A_save_in_the_ward_changes_only_the_wards_own_and_the_shared_fields()
    {
        var record = CreateLateGameSave();
        using var ward = new TestMaternityWard(CopySave(record));
        ward.Map.PlaceSampleObjects();
        TestMaternityWard.Player.AddCoins(70, EconomySource.DebugCheats);
        TestMaternityWard.Player.LootBoxTransaction = "a box on its way";
        TestMaternityWard.Player.AddExperience(139, EconomySource.DebugCheats);
        var updatedRecord = CopySave(record);
        ward.Map.SaveGame(updatedRecord);
        Assert.True(BaseGameState.saveFilePrepared);
        Assert.Empty(GetChangedFields(record, updatedRecord).Except(WardFields).Except(SharedFields));
        Assert.Equal("a box on its way", updatedRecord.LootBoxTransaction);
        Assert.Equal((50_070, 139, 11, 30),
            (updatedRecord.CoinAmount, updatedRecord.MaternityExperience, updatedRecord.MaternityClinicObjectsData!.Count, updatedRecord.Level));
    }

    [Fact]
    public void A_save_in_the_hospital_changes_nothing_of_the_ward()
    {
        Save record;
        using (var ward = new TestMaternityWard(CreateLateGameSave()))
        {
            ward.Map.PlaceSampleObjects();
            record = CopySave(SaveLoadController.OwnRecord!);
            ward.Map.SaveGame(record);
        }
        using var hospital = new TestHospital();
        hospital.Map.ReloadGame(CopySave(record), visitingMode: false, reloadGameState: true);
        hospital.CountAndClearErrors();
        GameState.Get().AddCoins(5, EconomySource.DebugCheats);
        var updatedRecord = CopySave(record);
        hospital.Map.SaveGame(updatedRecord);
        Assert.Empty(GetChangedFields(record, updatedRecord).Intersect(WardFields));
        Assert.Equal(record.CoinAmount + 5, updatedRecord.CoinAmount);
    }

    /// <summary>Saves the current building, and then opens the maternity ward or the hospital with this save.</summary>
    static void SwitchBuilding(Save record, ref IDisposable building, bool toWard)
    {
        AreaMapController.Map!.SaveGame(record);
        Assert.True(BaseGameState.saveFilePrepared);
        (building as TestHospital)?.CountAndClearErrors();
        building.Dispose();
        if (toWard) building = new TestMaternityWard(CopySave(record));
        else
        {
            var hospital = new TestHospital();
            building = hospital;
            hospital.Map.ReloadGame(CopySave(record), visitingMode: false, reloadGameState: true);
        }
    }

    static RotatableObject PlaceObject(string tag, int x, int y)
    {
        var placedObject = RotatableObject.GenerateRotatableObject(x, y, AreaMapController.Map!.GetPrefabInfo(tag)!, Rotation.North);
        placedObject.Controller.StartDragging(isFromShop: true);
        placedObject.Controller.StopDragging();
        return placedObject;
    }

    static void RotateObject(RotatableObject placedObject)
    {
        placedObject.Controller.StartDragging(isFromShop: false);
        placedObject.Controller.Turn();
        placedObject.Controller.StopDragging();
    }

    [Theory]
    [InlineData("rubber_plant")]
    [InlineData("lab_cactus")]
    [InlineData("garden_gnome")]
    public void A_decoration_exists_only_once_in_the_hospital_the_ward_and_the_storage(string tag)
    {
        var record = CreateLateGameSave();
        IDisposable building = new TestMaternityWard(CopySave(record));
        var type = (DecorationInfo)GameData.Current.ObjectInfos.Find(tag)!;
        PlaceObject(tag, 48, 46);
        Assert.Equal((1, 0, 1), CountCopies());
        var price = type.GetPriceInCoins(type.OwnedCount);
        SwitchBuilding(record, ref building, toWard: false);
        Assert.Equal((0, 0, 1), CountCopies());
        PlaceObject(tag, 25, 40);
        SwitchBuilding(record, ref building, toWard: true);
        Assert.Equal((1, 0, 2), CountCopies());
        Assert.True(type.GetPriceInCoins(type.OwnedCount) > price);

        var placedObject = AreaMapController.Map!.AllObjects.Single(one => one.Tag == tag);
        RotateObject(placedObject);
        placedObject.Controller.StoreItem();
        Assert.Equal((0, 1, 2), CountCopies());
        SwitchBuilding(record, ref building, toWard: true);
        Assert.Equal((0, 1, 2), CountCopies());
        building.Dispose();

        (int Standing, int Stored, int Owned) CountCopies() =>
            (AreaMapController.Map!.AllObjects.Count(one => one.Tag == tag), BaseGameState.StoredObjects.GetValueOrDefault(tag), type.OwnedCount);
    }

    [Fact]
    public void Actions_in_the_ward_count_towards_the_hospitals_tasks_and_goals()
    {
        const string DayTasks = "RotateDecorations!0!5^CourierPackage!0!5^LevelUp!0!5^False^True^True^0";
        var record = CreateLateGameSave();
        record.DailyQuest = $"{DateTimeOffset.UnixEpoch.AddYears(90).ToUnixTimeSeconds()};0;2;{string.Join('?', Enumerable.Repeat(DayTasks, 7))};UseShovels;";
        record.LevelGoals = "12#True#LevelUpObjective!0!0!1!Coin^40^False##True";
        record.ReputationAmounts = "5;6;7";
        IDisposable building = new TestMaternityWard(CopySave(record));
        var plant = PlaceObject("rubber_plant", 48, 46);
        RotateObject(plant);
        // A decoration that comes out of storage doesn't improve the reputation again.
        plant.Controller.StoreItem();
        PlaceObject("rubber_plant", 48, 46);
        new PrizeBox("", "", Array.Empty<BaseGiftableResource>()).Show();
        ProgressEvents.Report(new ProductCollected(apple, 3));
        TestMaternityWard.Player.AddExperience(140, EconomySource.DebugCheats);
        SwitchBuilding(record, ref building, toWard: false);
        GameState.Get().AddCoins(1, EconomySource.DebugCheats);
        SwitchBuilding(record, ref building, toWard: true);
        building.Dispose();
        // A new level of the ward doesn't count as a level of the hospital.
        Assert.Contains(";RotateDecorations!1!5^CourierPackage!1!5^LevelUp!0!5^", record.DailyQuest, StringComparison.Ordinal);
        Assert.Contains(record.Achievements!, static achievement => achievement.StartsWith("lab_works;0;False;3;", StringComparison.Ordinal));
        Assert.Contains(record.Achievements!, static achievement => achievement.StartsWith("good_looking;0;False;120;", StringComparison.Ordinal));
        Assert.Equal("12#True#LevelUpObjective!0!0!1!Coin^40^False##True", record.LevelGoals);
        Assert.Equal([5, 20, 7], record.ReputationAmounts!.Split(';').Select(int.Parse));
    }

    static string Possessions => string.Join(' ', BaseGameState.Current is { } player
        ? [player.Coins, player.Diamonds, player.PositiveEnergyAmount, player.GetCureCount(apple), player.GetCureCount(hammer),
            BaseGameState.StoredObjects.GetValueOrDefault("carousel_horse"), BoosterManager.Instance.boosterStorage[1],
            player.IAPPurchasesCount, player.IAPCancerDayCount, player.IAPValentineCount, player.StarterPackUsed, player.DiamondUsedLately,
            player.LastSuccessfulPurchase] : (object?[])[]);

    static readonly MedicineRef apple = new(MedicineType.Vitamins, 0), hammer = new(MedicineType.Special, 1);

    /// <summary>Randomly changes possessions that the hospital and the ward share, such as coins and vitamins.</summary>
    static void EarnAndSpend(Random random)
    {
        var player = BaseGameState.Current!;
        player.AddCoins(random.Next(100), EconomySource.DebugCheats);
        player.AddDiamonds(5 + random.Next(9), EconomySource.DebugCheats);
        player.RemoveDiamonds(random.Next(5), EconomySource.DebugCheats);
        player.AddPositiveEnergy(random.Next(5), EconomySource.DebugCheats);
        foreach (var medicine in new[] { apple, hammer }) player.AddResource(medicine, 1 + random.Next(5), canExceedLimit: true, EconomySource.DebugCheats);
        BaseGameState.StoredObjects["carousel_horse"] = BaseGameState.StoredObjects.GetValueOrDefault("carousel_horse") + 1;
        BoosterManager.Instance.AddBooster(1, EconomySource.DebugCheats, updateIndicators: false, amount: 1);
        player.IncrementIAPPurchasesCount();
        player.SetLastSuccessfulPurchase($"coins{random.Next(1000)}");
        if (random.Next(3) == 0) player.IncrementIAPCancerDayCount();
        if (random.Next(3) == 0) player.IncrementIAPValentineCount();
        if (random.Next(6) == 0) player.SetStarterPackUsed(true);
    }

    // The environment variable TRIPS can be set to make the test longer.
    static int TripCount => int.TryParse(Environment.GetEnvironmentVariable("TRIPS"), out var number) ? number : 6;

    [Fact]
    public void Going_back_and_forth_changes_no_possessions_even_after_a_kill()
    {
        var record = CreateLateGameSave();
        var random = new Random(3);
        var expected = "";
        for (var trip = 0; trip < TripCount; trip++)
        {
            using var ward = trip % 2 == 0 ? new TestMaternityWard(CopySave(record)) : null;
            using var hospital = ward is null ? new TestHospital() : null;
            hospital?.Map.ReloadGame(CopySave(record), visitingMode: false, reloadGameState: true);
            if (trip > 0) Assert.Equal(expected, Possessions);
            EarnAndSpend(random);
            expected = Possessions;
            (ward?.Map ?? (AreaMapController)hospital!.Map).SaveGame(record);
            Assert.True(BaseGameState.saveFilePrepared);
            // Sometimes the player goes on earning and spending after the save. These changes are lost when the game is killed.
            if (random.Next(3) == 0) EarnAndSpend(random);
            hospital?.CountAndClearErrors();
        }
    }

    [Fact]
    public void A_save_that_fails_half_way_changes_nothing()
    {
        var record = CreateLateGameSave();
        using var ward = new TestMaternityWard(CopySave(record));
        ward.Map.SaveGame(record);
        var before = CopySave(record);
        TestMaternityWard.Player.AddCoins(70, EconomySource.DebugCheats);
        TestMaternityWard.Player.hospitalLevel = -1;
        ward.Map.SaveGame(record);
        Assert.False(BaseGameState.saveFilePrepared);
        ward.CountAndClearErrors();
        Assert.Empty(GetChangedFields(before, record));
    }

    // "broken" stands for any text that can't be read.
    [Theory]
    [InlineData(null)]
    [InlineData("broken")]
    [InlineData("BloodTest$(broken)/North/working/null")]
    [InlineData("WaitingRoomBlueOrchid$(44,43)/North/working/null")]
    public void There_is_always_exactly_one_room_for_blood_tests(string? line)
    {
        var record = CreateLateGameSave();
        record.MaternityClinicObjectsData = line is null ? null : [line];
        using var ward = new TestMaternityWard(record);
        var room = Assert.Single(ward.Map.AllObjects, static room => room.Tag == "BloodTest");
        Assert.Equal((new Vector2i(44, 52), Rotation.North), (room.position, room.actualRotation));
    }

    [Fact]
    public void All_five_pairs_of_rooms_fit_and_people_can_reach_each_of_them()
    {
        using var ward = new TestMaternityWard(CreateLateGameSave());
        ward.Map.PlaceSampleObjects();
        Assert.Equal(11, ward.Map.AllObjects.Count(static room => !room.IsDummy));
        Assert.All(ward.Map.AllObjects, room =>
            Assert.NotNull(ward.Map.Ground.GetPath(new Vector2i(53, 69), room.isoObj!.GetSpotOfType(SpotTypes.Door)!.Tile, PathType.Default,
                isPathForPatient: true)));
    }

    [Theory]
    [InlineData(139, 1, 139)]
    [InlineData(140, 2, 0)]
    [InlineData(436, 3, 0)]
    public void The_ward_has_levels_of_its_own(int experience, int level, int remainingExperience)
    {
        using var ward = new TestMaternityWard(CreateLateGameSave());
        var coins = TestMaternityWard.Player.GetCoinAmount();
        TestMaternityWard.Player.AddExperience(experience, EconomySource.DebugCheats);
        Assert.Equal((level, remainingExperience, 30),
            (TestMaternityWard.Player.maternityLevel, TestMaternityWard.Player.ExperienceAmount, TestMaternityWard.Player.hospitalLevel));
        // The ward's rooms are unlocked by its own level, and decorations by the hospital's.
        Assert.Equal((level, 30), (GetUnlockingLevel("WaitingRoomTulip"), GetUnlockingLevel("rubber_plant")));
        // Each level brings its own gifts, even if two are reached at once.
        Assert.Equal(coins + (level > 1 ? 100 : 0) + (level > 2 ? 150 : 0), TestMaternityWard.Player.GetCoinAmount());
        Assert.Equal(level > 2 ? 1 : 0, BaseGameState.StoredObjects.GetValueOrDefault("carousel_horse"));

        static int GetUnlockingLevel(string tag) => ((ShopRoomInfo)GameData.Current.ObjectInfos.Find(tag)!).CurrentLevel;
    }

    [Fact]
    public void The_wards_levels_dont_bring_the_extra_gifts_of_the_hospitals_levels()
    {
        using var ward = new TestMaternityWard(CreateLateGameSave());
        Assert.True(LevelUpGiftsConfig.HasLevelUpGift(10));
        TestMaternityWard.Player.AddExperience(16_500, EconomySource.DebugCheats);
        Assert.InRange(TestMaternityWard.Player.maternityLevel, 10, 20);
        Assert.Empty(TestMaternityWard.Player.ExtraGiftsToShow);
    }

    [Fact]
    public void Players_who_paint_the_wards_floor_can_restore_the_old_colour_for_free()
    {
        const HospitalArea Hall = HospitalArea.MaternityWardClinic;
        using var ward = new TestMaternityWard(CreateLateGameSave());
        var customisation = AllFeatures.Get<Customisation>();
        var currentPaint = FindPaint("LightBlueCan");
        var vanillaPaint = FindPaint("VanillaCan");
        Assert.Equal((Possession.InUse, Possession.None, 0),
            (currentPaint.GetPossession(Hall), vanillaPaint.GetPossession(Hall), customisation.BoughtColourCount));
        var initialColour = GetFloorColour();
        customisation.PaintFloor(ward.Map, Hall, vanillaPaint, new Vector2i(52, 50));
        ward.PlaySeconds(10);
        Assert.NotEqual(initialColour, GetFloorColour());
        var record = CopySave(SaveLoadController.OwnRecord!);
        ward.Map.SaveGame(record);
        ward.Map.ReloadGame(record, visitingMode: false, reloadGameState: true);
        Assert.NotEqual(initialColour, GetFloorColour());
        Assert.Equal((Possession.Ready, 1), (currentPaint.GetPossession(Hall), customisation.BoughtColourCount));
        customisation.PaintFloor(ward.Map, Hall, currentPaint, new Vector2i(52, 50));
        ward.PlaySeconds(10);
        Assert.Equal(initialColour, GetFloorColour());

        static CanInfo FindPaint(string tag) => (CanInfo)GameData.Current.ObjectInfos.Find(tag)!;
        static Colour GetFloorColour() => Engine.Current.World.Ground[52, 50];
    }

    [Theory]
    [InlineData(30, 1, true)]
    [InlineData(11, 1, false)]
    [InlineData(30, 0, false)]
    public void The_wards_shop_sells_positive_energy_only_if_the_playground_is_open(int level, int playground, bool expected)
    {
        var record = CreateLateGameSave();
        record.Level = level;
        record.PlaygroundLevel = playground;
        using var ward = new TestMaternityWard(record);
        Assert.Equal(expected, PurchaseDelivery.CanAddPositiveEnergy);
    }

    [Theory]
    [InlineData(14, 11798)]
    [InlineData(15, 13777)]
    [InlineData(16, 15795)]
    [InlineData(18, 19952)]
    public void Each_level_takes_more_experience_than_the_last(int level, int experience)
    {
        using var ward = new TestMaternityWard(CreateLateGameSave());
        Assert.Equal(experience, TestMaternityWard.Player.GetExpForLevel(level));
        Assert.True(TestMaternityWard.Player.GetExpForLevel(5000) > 0);
    }

    [Fact]
    public void Levels_beyond_the_table_bring_coins_and_diamonds_alternately()
    {
        using var ward = new TestMaternityWard(CreateLateGameSave());
        Assert.Equal([new Gift(ResourceType.Coin, 750)], TestMaternityWard.Player.GetLevelGifts(15));
        var diamonds = Assert.Single(TestMaternityWard.Player.GetLevelGifts(16));
        Assert.InRange(diamonds.Amount, 3, 6);
        Assert.Equal(diamonds, TestMaternityWard.Player.GetLevelGifts(16).Single());
    }
}
