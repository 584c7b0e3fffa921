using Wendmoor.DevTools.Saves;
using Wendmoor.Lab;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests.Saving;

public sealed class SaveAndLoadTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly List<LogLine> log = [];
    readonly ShiftedClock clock = new();

    sealed class ShiftedClock : TimeProvider
    {
        public TimeSpan Shift;
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Shift;
    }

    public SaveAndLoadTests() => Log.SetAsyncContextListener(log.Add);

    public void Dispose()
    {
        Log.SetAsyncContextListener(null);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs the program once. Unless the action quits the program, it ends as if it had been killed.</summary>
    /// <param name="seed">Determines the id of this run, by which the game recognises its own saves.</param>
    T RunGame<T>(Func<Engine, T> action, int seed = 1)
    {
        using var engine = new Engine(clock, seed);
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
        Step(120);
        return action(engine);
    }

    static void Step(int steps = 6)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    static GameState Player => GameState.Get();

    static void SaveCoins(int coins)
    {
        Player.Coins = coins;
        SaveSynchronizer.Instance.InstantSave();
        Step();
    }

    /// <summary>Changes the player's stored data while the game isn't running.</summary>
    void ChangeStoredData(string id, Func<Wendmoor.Hospital.Save, string>? changeDeviceSave, Action<Wendmoor.Hospital.Save>? changeCloudSave = null)
    {
        using var engine = new Engine();
        PlayerData.Open(folder);
        if (changeDeviceSave is not null) Preferences.SetString(id, changeDeviceSave(SaveLoadController.LoadSaveFromFile(id)!));
        Preferences.Flush();
        if (changeCloudSave is null) return;
        var record = SaveConnector.LoadAsync(id);
        Step();
        changeCloudSave(record.Result!);
        SaveConnector.SaveAsync(record.Result!);
        Step();
    }

    static string Encode(Wendmoor.Hospital.Save record) => Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(SaveLoadController.ToJson(record)));

    string CreatePlayer() => RunGame(_ =>
    {
        SaveCoins(1000);
        return CognitoEntry.SaveID!;
    });

    public static TheoryData<string, long, long, int> SaveTimes => new()
    {
        { "the device is newer", 2, 1, 111 },
        { "both are of one second", 1, 1, 111 },
        { "the cloud is newer", 1, 2, 222 },
    };

    /// <summary>Old versions of the game didn't number their saves, so the times of the saves decide which one is loaded.</summary>
    [Theory]
    [MemberData(nameof(SaveTimes))]
    public void The_newer_save_wins(string _, long deviceTime, long cloudTime, int coins)
    {
        ChangeStoredData(CreatePlayer(),
            record =>
            {
                ChangeSave(record, coinAmount: 111, deviceTime);
                return Encode(record);
            },
            record => ChangeSave(record, coinAmount: 222, cloudTime));
        Assert.Equal(coins, RunGame(_ => Player.Coins));

        static void ChangeSave(Wendmoor.Hospital.Save record, int coinAmount, long time)
        {
            record.CoinAmount = coinAmount;
            record.saveDateTime = time;
            record.SaveNumber = 0;
        }
    }

    [Theory]
    [InlineData("no Base64!")]
    [InlineData("bm8gcmVjb3Jk")]
    [InlineData("eyJMZXZlbCI6MCwidmVyc2lvbiI6IjI2MCIsInNhdmVEYXRlVGltZSI6OTk5OTk5OTk5OX0=")] // a hospital of level 0
    public void A_damaged_save_is_replaced_by_the_other_one(string damagedText)
    {
        var id = CreatePlayer();
        ChangeStoredData(id, _ => damagedText, record => record.CoinAmount = 222);
        Assert.Equal(222, RunGame(_ =>
        {
            var coins = Player.Coins;
            SaveCoins(333);
            return coins;
        }));
        Assert.Equal((333, damagedText), RunGame(_ => (Player.Coins, Preferences.GetString(id + ":unreadable"))));
    }

    [Fact]
    public void An_unreadable_newer_save_is_set_aside_and_replaced_by_the_devices_own()
    {
        var id = CreatePlayer();
        ChangeStoredData(id, changeDeviceSave: null, static record =>
        {
            record.SaveNumber = 0;
            record.saveDateTime += 60;
            record.version = "84";
            record.Level = 12;
            record.TutorialStepTag = "no_lesson";
        });
        RunGame(_ =>
        {
            Assert.Equal(1000, Player.Coins);
            SaveCoins(333);
            return 0;
        });
        var (coins, setAsideSave) = RunGame(_ => (Player.Coins, Preferences.GetString($"Save:{id}:unreadable")));
        Assert.Equal(333, coins);
        var record = SaveLoadController.FromJson(setAsideSave);
        Assert.Equal(("84", "no_lesson"), (record.version, record.TutorialStepTag));
    }

    [Theory]
    [InlineData("{'ID':{'S':'half", "half")]
    [InlineData("{'ID':{'S':'me'},'Level':{'S':'seven'}}", "seven")]
    [InlineData("{'ID':{'S':'me'},'CoinAmount':{'N':'99999999999'}}", "99999999999")]
    public void A_damaged_row_in_the_tables_is_set_aside_and_replaced_by_the_devices_save(string item, string expectedText)
    {
        var id = CreatePlayer();
        ExecuteSql($"UPDATE item SET body=CAST('{item.Replace("'", "\"")}' AS BLOB) WHERE tab='Saves'");
        Assert.Equal(1000, RunGame(_ =>
        {
            // The game tries to load the row three times before it uses this device's save instead.
            Step(300);
            var coins = Player.Coins;
            SaveCoins(333);
            return coins;
        }));
        Assert.Equal(333, RunGame(_ => Player.Coins));
        Assert.Contains(expectedText, ExecuteSql("SELECT CAST(body AS TEXT) FROM kept") ?? ExecuteSql($"SELECT value FROM preference WHERE key='Save:{id}:unreadable'"));
    }

    /// <summary>An old version left out some fields of the row, which must not prevent the game from overwriting it.</summary>
    [Fact]
    public void A_row_of_an_old_version_is_replaced_by_the_next_save()
    {
        CreatePlayer();
        ExecuteSql("UPDATE item SET body=CAST(json_remove(CAST(body AS TEXT), '$.SavedBy', '$.SaveNumber', '$.BuiltOn', '$.MaternitySaveDateTime') AS BLOB) WHERE tab='Saves'");
        RunGame(_ =>
        {
            SaveCoins(333);
            Assert.False(UIController.Current!.alertPopUp.IsVisible);
            return 0;
        });
        Assert.Equal("333", ExecuteSql("SELECT json_extract(CAST(body AS TEXT), '$.CoinAmount.N') FROM item WHERE tab='Saves'"));
    }

    [Fact]
    public void A_destroyed_data_file_costs_no_more_than_the_time_since_the_last_start()
    {
        var id = CreatePlayer();
        Assert.Equal(1000, RunGame(_ => Player.Coins));
        File.WriteAllBytes(Path.Combine(folder, "player.db"), new byte[5000]);
        Assert.Equal((id, 1000), RunGame(_ => (CognitoEntry.SaveID, Player.Coins)));
    }

    string? ExecuteSql(string sql)
    {
        using var file = new DataFile(Path.Combine(folder, "player.db"));
        return file.Write(connection =>
        {
            using var command = connection.CreateCommand();
            command.CommandText = sql;
            return command.ExecuteScalar() as string;
        });
    }

    [Theory]
    [InlineData("{\"Level\":7,\"CoinAmount\":99999999999,\"DiamondAmount\":5}", 7, 0, 5)]
    [InlineData("{\"Level\":7,\"Elixirs\":\"1+2\",\"DiamondAmount\":5}", 7, 0, 5)]
    [InlineData("{\"Level\":\"7\",\"DiamondAmount\":5}", 0, 0, 5)] // a save with level 0 is rejected later
    public void One_unreadable_field_doesnt_affect_the_others(string text, int level, int coins, int diamonds)
    {
        using var engine = new Engine();
        var record = SaveLoadController.FromJson(text).Repair();
        Assert.Equal((level, coins, diamonds, 0), (record.Level, record.CoinAmount, record.DiamondAmount, record.Elixirs.Count));
    }

    [Fact]
    public void Pausing_during_the_last_save_doesnt_look_like_new_progress_afterwards()
    {
        var id = CreatePlayer();
        RunGame(_ =>
        {
            OutsideServices.Current.Tables.State = ServiceState.Slow;
            SaveCoins(2000);
            CacheManager.CacheSave(fromPause: true);
            Step(10 * 30);
            Assert.StartsWith(SaveLoadController.LoadSaveFromFile(id)!.SavedBy!, Preferences.GetString(id + ":sent-as"), StringComparison.Ordinal);
            return 0;
        });
    }

    [Fact]
    public void Replaced_saves_that_could_not_be_set_aside_are_set_aside_at_the_next_start()
    {
        CreatePlayer();
        var setAsidePath = Path.Combine(folder, "set-aside");
        File.WriteAllText(setAsidePath, "in the way");
        RunGame(static _ =>
        {
            foreach (var coins in (int[])[70, 80])
            {
                var record = SaveLoadController.FromJson(SaveLoadController.ToJson(SaveLoadController.OwnRecord!));
                record.CoinAmount = coins;
                ReplacedRecords.StoreCopy(record);
            }
            Preferences.Flush();
            return 0;
        });
        File.Delete(setAsidePath);
        for (var start = 0; start < 2; start++)
        {
            RunGame(static _ => 0);
            Assert.Equal([70, 80],
                Directory.GetFiles(setAsidePath).Select(static file => SaveLoadController.FromJson(File.ReadAllText(file)).CoinAmount).Order());
        }
    }

    [Fact]
    public void If_no_save_can_be_read_the_hospital_returns_to_its_state_at_the_last_start()
    {
        var id = CreatePlayer();
        RunGame(static _ =>
        {
            SaveCoins(2000);
            return 0;
        });
        ChangeStoredData(id, _ => "damaged", record => record.version = "damaged");
        Assert.Equal(1000, RunGame(static _ => Player.Coins));
        Assert.Equal((1000, "damaged"), RunGame(_ => (Player.Coins, Preferences.GetString(id + ":unreadable"))));
    }

    [Fact]
    public void If_not_even_a_copy_can_be_read_the_player_is_told_and_nothing_is_overwritten()
    {
        var id = CreatePlayer();
        ChangeStoredData(id, _ => "damaged", record => record.version = "damaged");
        File.Delete(Path.Combine(folder, "player.db.copy"));
        RunGame(engine =>
        {
            Assert.Equal(AlertType.CRITICAL_LOCAL, UIController.Current!.alertPopUp.Type);
            Assert.False(AreaMapController.HomeMapLoaded);
            engine.Quit();
            Step(60);
            return 0;
        });
        Assert.Contains(log, line => line.Level == LogLevel.Error);
        using var nextRun = new Engine();
        PlayerData.Open(folder);
        Assert.Equal("damaged", Preferences.GetString(id));
    }

    /// <summary>Only a mistake in the game can lead to such a hospital.</summary>
    [Fact]
    public void A_hospital_that_cannot_be_saved_any_more_tells_the_player_and_keeps_its_last_save()
    {
        CreatePlayer();
        RunGame(_ =>
        {
            Player.hospitalLevel = 0;
            SaveCoins(2000);
            Assert.Equal((AlertType.CRITICAL_LOCAL, true), (UIController.Current!.alertPopUp.Type, UIController.Current.alertPopUp.IsVisible));
            return 0;
        });
        Assert.Equal(1000, RunGame(_ => Player.Coins));
    }

    /// <summary>The save of the newer version may be on this device or in the tables. This version must not overwrite it in either case.</summary>
    [Theory]
    [InlineData("maxGameVersion", "999.1", true)]
    [InlineData("maxGameVersion", "999.1", false)]
    [InlineData("version", "999", true)]
    [InlineData("version", "999", false)]
    public void A_hospital_of_a_newer_game_is_left_alone(string field, string version, bool isOnDevice)
    {
        void SetVersion(Wendmoor.Hospital.Save record) => typeof(Wendmoor.Hospital.Save).GetField(field)!.SetValue(record, version);
        var id = CreatePlayer();
        ChangeStoredData(id, record => { if (isOnDevice) SetVersion(record); return Encode(record); }, record => { if (!isOnDevice) SetVersion(record); });
        var before = GetStoredSaves();
        RunGame(engine =>
        {
            Assert.Equal(AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT, UIController.Current!.alertPopUp.Type);
            SaveSynchronizer.Instance.InstantSave();
            Step();
            engine.Quit();
            Step(60);
            return 0;
        });
        Assert.Equal(before, GetStoredSaves());

        string GetStoredSaves() => ExecuteSql($"SELECT (SELECT value FROM preference WHERE key='{id}') || (SELECT CAST(body AS TEXT) FROM item WHERE tab='Saves')")!;
    }

    static void SetDiskFull(bool isFull) => PlayerData.File.Read(connection =>
    {
        using var command = connection.CreateCommand();
        command.CommandText = $"PRAGMA query_only={(isFull ? 1 : 0)}";
        return command.ExecuteNonQuery();
    });

    [Fact]
    public void Players_change_to_the_maternity_ward_and_back_only_if_everything_is_saved()
    {
        CreatePlayer();
        RunGame(_ =>
        {
            SetDiskFull(isFull: true);
            VisitingController.Instance.RedirectToMaternityMap(sourceFromButton: false);
            Step(60);
            Assert.True(ReferenceHolder.GetHospital() is not null && UIController.get.FindPopup<MessageBoxController>() is { IsVisible: true });

            SetDiskFull(isFull: false);
            Player.Coins = 4321;
            VisitingController.Instance.RedirectToMaternityMap(sourceFromButton: false);
            Step(90);
            Assert.Equal((4321, true), (BaseGameState.Current!.Coins, ReferenceHolder.GetMaternity() is not null));
            BaseGameState.Current!.AddCoins(9, EconomySource.DebugCheats);
            new SceneObject("bus stop").Add(AllFeatures.GetBuildingFactory("BusStopObject")!()).Clicked();
            Step(90);
            Assert.Equal(4330, Player.Coins);
            return 0;
        });
    }

    [Fact]
    public void A_full_disk_is_reported_now_and_then_and_the_save_is_repeated_later()
    {
        RunGame(_ =>
        {
            SetDiskFull(isFull: true);
            SaveCoins(2000);
            var toasts = MessageController.instance!;
            Assert.Equal(Texts.Get("SAVE_NOT_STORED"), toasts.lastMessage?.Text);
            toasts.ShowMessage("another");
            Step(400);
            Assert.Equal("another", toasts.lastMessage?.Text);
            clock.Shift += TimeSpan.FromMinutes(5);
            Step(100);
            Assert.Equal(Texts.Get("SAVE_NOT_STORED"), toasts.lastMessage?.Text);
            Assert.Empty(UIController.Current!.ActivePopUps);
            SetDiskFull(isFull: false);
            Step(100);
            return 0;
        });
        Assert.Equal(2000, RunGame(_ => Player.Coins));
        Assert.True(log.Count(line => line.Text.Contains("could not be stored on this device")) > 1);
    }

    [Fact]
    public void A_folder_that_was_deleted_refuses_saves_until_it_is_put_back()
    {
        // Windows doesn't delete files that are in use.
        if (OperatingSystem.IsWindows()) return;
        CreatePlayer();
        RunGame(_ =>
        {
            Directory.Delete(folder, recursive: true);
            SaveCoins(2000);
            Assert.True(SaveSynchronizer.Instance.HasLastSaveFailed);
            PlayerData.MakeFileWritableAgain();
            SaveSynchronizer.Instance.SaveBeforeExit();
            Step();
            Assert.False(SaveSynchronizer.Instance.HasLastSaveFailed);
            return 0;
        });
        Assert.Equal(2000, RunGame(_ => Player.Coins));
    }

    /// <summary>The player may need some time to make room on the disk, and may not succeed at once.</summary>
    [Fact]
    public void The_last_save_can_be_tried_again_after_a_long_time()
    {
        CreatePlayer();
        RunGame(engine =>
        {
            SetDiskFull(isFull: true);
            Player.Coins = 2000;
            engine.Quit();
            Step();
            foreach (var isFull in (bool[])[true, false])
            {
                Assert.True(SaveSynchronizer.Instance.HasLastSaveFailed);
                clock.Shift += TimeSpan.FromMinutes(10);
                SetDiskFull(isFull);
                SaveSynchronizer.Instance.SaveBeforeExit();
                engine.CheckForSleep();
                Step();
            }
            Assert.False(SaveSynchronizer.Instance.HasLastSaveFailed);
            return 0;
        });
        Assert.Equal(2000, RunGame(_ => Player.Coins));
    }

    [Fact]
    public void A_hospital_from_another_device_that_overwrites_the_open_file_is_continued_and_the_present_one_set_aside()
    {
        // Windows may not let other programs write to a file that is in use.
        if (OperatingSystem.IsWindows()) return;
        CreatePlayer();
        var path = Path.Combine(folder, PlayerData.FileName);
        var initialData = File.ReadAllBytes(path);
        RunGame(_ =>
        {
            for (var coins = 1995; coins <= 2000; coins++) SaveCoins(coins);
            return 0;
        }, seed: 2);
        var otherDevicesData = File.ReadAllBytes(path);
        File.WriteAllBytes(path, initialData);
        RunGame(_ =>
        {
            SaveCoins(3000);
            using (var file = new FileStream(path, FileMode.Open, FileAccess.Write, FileShare.ReadWrite))
            {
                file.SetLength(0);
                file.Write(otherDevicesData);
            }
            SaveCoins(4000);
            return 0;
        }, seed: 3);
        Assert.Equal(2000, RunGame(_ => Player.Coins, seed: 4));
        Assert.Contains("4000", File.ReadAllText(Directory.GetFiles(Path.Combine(folder, "set-aside")).Max()!));
    }

    /// <summary>Places a room whose construction takes another 1000 seconds.</summary>
    static void StartBuilding() => AreaMapController.Map!.AddRotatableObject(
        RotatableObject.GenerateSingleFromSave("SunnyDoc$(24,38)/East/building/1,000.00", new NullableTimePassedObject())!);

    static int GetRemainingBuildTime() => (int)MathF.Round(AreaMapController.Map!.FindRotatableObject("SunnyDoc")!.buildTimeLeft);

    [Theory]
    [InlineData(false, false, 300, 700)]
    [InlineData(false, false, 900, 100)]
    [InlineData(true, false, 900, 100)]
    [InlineData(false, true, 300, 700)]
    [InlineData(false, true, 900, 100)]
    [InlineData(false, true, 300, 700, 1)]
    [InlineData(false, true, 900, 100, 3)]
    public void An_absence_costs_nothing_and_the_work_goes_on(bool isDiskFull, bool isAsleep, int seconds, int expectedSecondsLeft, int stepsOfSameFrame = 0)
    {
        RunGame(engine =>
        {
            SaveCoins(1000);
            SetDiskFull(isDiskFull);
            StartBuilding();
            Player.Coins = 2000;
            if (!isAsleep) engine.Pause();
            clock.Shift += TimeSpan.FromSeconds(seconds);
            Step(stepsOfSameFrame);
            if (isAsleep) engine.CheckForSleep(); else engine.Resume();
            Step(150);
            Assert.Equal(2000, Player.Coins);
            // The game runs for five seconds after the absence, and a few more seconds may pass on a busy machine.
            Assert.InRange(GetRemainingBuildTime(), expectedSecondsLeft - 20, expectedSecondsLeft);
            return 0;
        });
    }

    /// <summary>The player may close the game while its window is hidden, or as soon as the device wakes up.</summary>
    [Theory]
    [InlineData(true, 300)]
    [InlineData(true, 900)]
    [InlineData(false, 900)]
    public void Closing_the_game_at_the_end_of_an_absence_costs_no_time(bool isHidden, int seconds)
    {
        RunGame(engine =>
        {
            StartBuilding();
            if (isHidden) engine.Pause();
            clock.Shift += TimeSpan.FromSeconds(seconds);
            engine.Quit();
            return 0;
        });
        // The game runs for a few seconds, and a few more may pass on a busy machine.
        Assert.InRange(RunGame(_ => GetRemainingBuildTime()), 980 - seconds, 1000 - seconds);
    }

    [Fact]
    public void A_hospital_that_could_not_be_saved_stays_open_after_a_long_absence()
    {
        CreatePlayer();
        RunGame(engine =>
        {
            SetDiskFull(isFull: true);
            SaveCoins(2000);
            engine.Pause();
            clock.Shift += TimeSpan.FromMinutes(10);
            engine.Resume();
            // The player closes the window immediately after returning.
            Step(1);
            engine.Quit();
            Step();
            SetDiskFull(isFull: false);
            SaveSynchronizer.Instance.SaveBeforeExit();
            Step();
            Assert.False(SaveSynchronizer.Instance.HasLastSaveFailed);
            return 0;
        });
        Assert.Equal(2000, RunGame(_ => Player.Coins));
    }

    /// <summary>The disk may be slow, or another program may have locked the file, but the window must not freeze.</summary>
    [Fact]
    public void The_game_goes_on_after_a_short_absence_although_the_hospital_is_still_being_saved()
    {
        RunGame(engine =>
        {
            SaveCoins(1000);
            engine.DelaySimulator.RandomiseDelays(1);
            engine.Pause();
            engine.Resume();
            Assert.True(SaveSynchronizer.Instance.IsLastSaveMissing);
            return 0;
        });
    }

    [Fact]
    public void A_server_problem_loses_no_progress()
    {
        RunGame(_ =>
        {
            SaveCoins(1000);
            Player.Coins = 2000;
            var alert = UIController.Current!.alertPopUp;
            Routines.Run(alert.Open(AlertType.SERVER_CONNECTION_PROBLEM, customMessage: null, ex: null, whenDone: null), realTime: true);
            Step(60);
            alert.OnConfirmButtonClick();
            Step(150);
            Assert.True(AreaMapController.HomeMapLoaded);
            Assert.Equal(2000, Player.Coins);
            return 0;
        });
    }

    [Fact]
    public void The_game_saves_only_after_enough_has_happened()
    {
        RunGame(_ =>
        {
            var saveCount = 0;
            SaveSynchronizer.Instance.RecordStoredOnDevice += _ => saveCount++;
            SaveCoins(1);
            Step(100);
            Assert.Equal(1, saveCount);
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold - 20);
            Step(100);
            Assert.Equal(1, saveCount);
            SaveSynchronizer.Instance.MarkToSave(priority: 20);
            Step(100);
            Assert.Equal(2, saveCount);
            // The game also saves after a certain time, even if little has happened.
            Step(70 * 30);
            Assert.Equal(3, saveCount);
            Player.AddDiamonds(1, EconomySource.Tutorial);
            Step();
            Assert.Equal(4, saveCount);
            return 0;
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_object_in_the_players_hand_goes_back_before_the_last_save(bool isPaused)
    {
        RunGame(engine =>
        {
            var map = AreaMapController.Map!;
            var room = map.FindRotatableObject("2xBedsRoom")!;
            room.Controller.StartDragging(isFromShop: false);
            room.MoveTo(2, 2);
            Assert.True(room.IsDummy);
            if (isPaused) engine.Pause(); else engine.Quit();
            Assert.Null(map.DraggedObject);
            Step();
            return 0;
        });
        Assert.Equal(new(35, 29), RunGame(_ => AreaMapController.Map!.GetRotatableObjectPos2i("2xBedsRoom")));
    }

    [Fact]
    public void Returning_from_another_scene_opens_the_same_hospital() => Assert.Equal((640, MainScene.Name, true), RunGame(engine =>
    {
        SaveCoins(640);
        var initialMap = AreaMapController.Map;
        engine.Scenes.Load(SceneLoader.RedirectTo(MainScene.Name));
        Step(60);
        return (Player.Coins, engine.Scenes.CurrentName, AreaMapController.Map is { Reconstructed: true } currentMap && currentMap != initialMap);
    }));

    /// <summary>The check reloads the hospital during automated plays, and is the reason why these notice anything that a save loses.</summary>
    [Fact]
    public void The_check_of_saves_reports_a_value_that_changes_when_it_is_loaded()
    {
        RunGame(static _ =>
        {
            // This upgrade is waiting for the end of a visit, so it is carried out as soon as the hospital is loaded.
            Player.ElixirStoreToUpgrade = 1;
            SaveRoundTripCheck.Start();
            Step(150);
            return 0;
        });
        Assert.Contains(log, static line => line.Text.StartsWith("A save loses something: ElixirStoreToUpgrade was 1 ", StringComparison.Ordinal));
    }

    [Fact]
    public void A_visit_changes_only_the_players_possessions()
    {
        RunGame(_ =>
        {
            var map = HospitalAreasMapController.HospitalMap!;
            SaveCoins(500);
            var ownSave = SaveLoadController.OwnRecord!;
            ownSave.TutorialStepTag = "wise_2";
            VisitingController.Instance.LocalSave = ownSave;
            var friendsSave = SaveLoadController.GenerateDefaultSave();
            friendsSave.ID = "friend";
            friendsSave.CoinAmount = 9;
            friendsSave.ClinicObjectsData = ["BlueDoc$(24,38)/East/working/null"];
            map.ReloadGame(friendsSave, visitingMode: true, reloadGameState: false);
            Assert.True(map.FindRotatableObjectExist("BlueDoc"));
            Assert.Equal(500, Player.Coins);
            SaveCoins(700);
            // Visitors can't clear or uncover anything in a friend's hospital. At home, clearing the pond gives a reward from level 4.
            Player.hospitalLevel = 4;
            var initialExperience = Player.GetExperienceAmount();
            map.FindRotatableObject("pond")?.OnClick(forceClick: true);
            map.FindRotatableObject("ProbTabCover")?.OnClick(forceClick: true);
            Assert.Equal((initialExperience, true), (Player.GetExperienceAmount(), map.FindRotatableObjectExist("ProbTabCover")));
            // The player's own tank is upgraded at once. The experience points for the upgrade follow when the player is home again.
            ((ElixirTank)Player.ElixirTank!).Upgrade(1);
            Assert.Equal((2, initialExperience, 1), (Player.ElixirTank.actualLvl, Player.GetExperienceAmount(), Player.ElixirTankToUpgrade));

            map.ReloadGame(ownSave, visitingMode: false, reloadGameState: false);
            Assert.Equal((2, 0), (Player.ElixirTank!.actualLvl, Player.ElixirTankToUpgrade));
            Assert.Equal((700, 1, 0), (Player.Coins, BaseGameState.BuildedObjects["2xBedsRoom"], BaseGameState.BuildedObjects.GetValueOrDefault("BlueDoc")));
            return 0;
        });
        Assert.Equal((700, "emma_about_wise", false), RunGame(_ =>
            (Player.Coins, SaveLoadController.SaveState.TutorialStepTag, AreaMapController.Map!.FindRotatableObjectExist("BlueDoc"))));
    }

    [Fact]
    public void Buildings_are_counted_once_however_often_the_hospital_is_reloaded() => RunGame(static _ =>
    {
        string GetCounts() => string.Join(' ', BaseGameState.BuildedObjects.OrderBy(static built => built.Key));
        var before = GetCounts();
        LoadingGame.Restart();
        Step(200);
        Assert.True(AreaMapController.HomeMapLoaded);
        Assert.Equal(before, GetCounts());
        return 0;
    });
}
