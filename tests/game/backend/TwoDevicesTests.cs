using Wendmoor.Compensation;
using Wendmoor.Friendship;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests;

/// <summary>
/// One hospital is played on two devices, in turns and at the same time. One device is on the sofa and the other one on the desk. Both programs
/// run side by side, each with its own data and its own clock.
/// </summary>
public sealed class TwoDevicesTests : IDisposable
{
    /// <summary>One of the two devices. Its program runs on a thread of its own, because the game belongs to the thread on which it was started.</summary>
    sealed class Device : IDisposable
    {
        readonly Worker worker = new();
        readonly TestClock clock = new();
        readonly string folder, tablesAddress;
        Engine? engine;
        int seed;

        public Device(string folder, string tablesAddress, int seed)
        {
            this.folder = folder;
            this.tablesAddress = tablesAddress;
            this.seed = seed;
            new Thread(worker.ProcessQueue) { IsBackground = true }.Start();
        }

        public T RunInGame<T>(Func<T> action) => worker.Invoke(action);

        public void RunInGame(Action action) => RunInGame(() => { action(); return true; });

        public bool HasVersionRow { private get; set; }

        public bool IsRunning => engine is not null;

        public void StartGame(int clockShiftSeconds = 0) => RunInGame(() =>
        {
            clock.UnixSeconds += clockShiftSeconds;
            engine = new Engine(clock, seed++);
            BackendSettings.Current = new() { IdentityPoolID = "eu:1", DevIdentityPoolID = "eu:1", TablesAddress = tablesAddress };
            // Without this row, the game believes that the town is under maintenance.
            if (!HasVersionRow) _ = CloudTables.Save(new ConfigModel { Key = "version" });
            HasVersionRow = true;
            Step(6);
            GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
            for (var i = 0; i < 900 && !AreaMapController.HomeMapLoaded; i++) StepOnce();
            Assert.True(AreaMapController.HomeMapLoaded);
            Step(10);
        });

        /// <summary>Sends a request and runs the game until the answer arrives. The test fails if this takes too long.</summary>
        public T WaitFor<T>(Func<Task<T>> sendRequest) => RunInGame(() =>
        {
            var response = sendRequest();
            for (var i = 0; i < 900 && !response.IsCompleted; i++) StepOnce();
            Assert.True(response.IsCompleted, "No answer came within 30 seconds.");
            return response.GetAwaiter().GetResult();
        });

        void StepOnce()
        {
            clock.Now += TimeSpan.FromSeconds(1 / 30.0);
            engine!.Step();
        }

        public void Step(int steps) => RunInGame(() =>
        {
            for (var i = 0; i < steps; i++) StepOnce();
        });

        /// <summary>Ends the program, either as if it had been killed or as if the player had closed it.</summary>
        public void EndGame(bool isKilled) => RunInGame(() =>
        {
            if (!isKilled) engine!.Quit();
            for (var i = 0; !isKilled && !engine!.CanExit && i < 300; i++) StepOnce();
            engine!.Dispose();
            engine = null;
        });

        public void Dispose()
        {
            if (IsRunning) EndGame(isKilled: true);
            worker.Stop();
        }
    }

    sealed class Worker
    {
        readonly System.Collections.Concurrent.BlockingCollection<Action> queue = [];

        public void ProcessQueue()
        {
            thread = Thread.CurrentThread;
            foreach (var work in queue.GetConsumingEnumerable()) work();
        }

        Thread? thread;

        public T Invoke<T>(Func<T> action)
        {
            if (Thread.CurrentThread == thread) return action();
            var completion = new TaskCompletionSource<T>();
            queue.Add(() =>
            {
                try { completion.SetResult(action()); }
                catch (Exception exception) { completion.SetException(exception); }
            });
            return completion.Task.GetAwaiter().GetResult();
        }

        public void Stop() => queue.CompleteAdding();
    }

    /// <summary>The database that both devices share if "dynalite" is installed, for example by <c>tests/tables</c>. Otherwise they share a file.</summary>
    readonly Emulator? database = Emulator.IsDynalite ? new() : null;

    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly Device sofaDevice, deskDevice;
    readonly string saveId;

    public TwoDevicesTests()
    {
        // With the same random seed, both devices would get the same identity.
        sofaDevice = CreateDevice("sofa", seed: 100);
        deskDevice = CreateDevice("desk", seed: 1000);
        sofaDevice.StartGame();
        saveId = sofaDevice.RunInGame(static () => CognitoEntry.SaveID!);
        SaveWithReceipt(sofaDevice, "0");
        deskDevice.StartGame();
        deskDevice.WaitFor(async () => { await UserConnector.SaveAsync(new() { ID = CognitoEntry.UserID!, SaveID = saveId }); return true; });
        deskDevice.EndGame(isKilled: false);
    }

    Device CreateDevice(string name, int seed) =>
        new(Path.Combine(folder, name), database?.Address ?? new Uri(Path.Combine(folder, "town.db")).ToString(), seed) { HasVersionRow = seed > 100 };

    public void Dispose()
    {
        sofaDevice.Dispose();
        deskDevice.Dispose();
        database?.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    void StartDeskDuringVisitOnSofa()
    {
        sofaDevice.RunInGame(static () => VisitingController.Instance.VisitWiseHospital());
        sofaDevice.Step(150);
        Assert.True(sofaDevice.RunInGame(static () => VisitingController.Visiting));
        deskDevice.StartGame();
    }

    /// <summary>Adds a receipt with this name, so that the save can be recognised later, and requests a save.</summary>
    static void SaveWithReceipt(Device device, string name)
    {
        device.RunInGame(() =>
        {
            Receipts.Add(ReceiptKind.Purchase, name);
            SaveSynchronizer.Instance.InstantSave();
        });
        device.Step(6);
    }

    static List<string> GetReceipts(Device device) => device.WaitFor(() => SaveConnector.LoadAsync(CognitoEntry.SaveID!))!.Receipts;

    IEnumerable<string> ReplacedSavesOnSofa => Directory.CreateDirectory(Path.Combine(folder, "sofa", "set-aside")).EnumerateFiles().Select(static file => File.ReadAllText(file.FullName));

    [Fact]
    public void Players_continue_on_each_device_where_they_last_played()
    {
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "1");
        Assert.Equal(["Purchase;0", "Purchase;1"], GetReceipts(deskDevice));
        // The game has been open on the sofa all the time, so it doesn't know about the progress on the desk.
        sofaDevice.RunInGame(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        SaveWithReceipt(sofaDevice, "2");
        Assert.Equal(["Purchase;0", "Purchase;1"], GetReceipts(deskDevice));
        Assert.Contains("Purchase;2", Assert.Single(ReplacedSavesOnSofa));
        sofaDevice.EndGame(isKilled: false);
        sofaDevice.StartGame(clockShiftSeconds: 7200);
        Assert.True(sofaDevice.RunInGame(static () => Receipts.Contains(ReceiptKind.Purchase, "1")));
        sofaDevice.EndGame(isKilled: false);
        // The clock of the device on the sofa is now two hours ahead, but its replaced save must not come back.
        SaveWithReceipt(deskDevice, "3");
        Assert.DoesNotContain("Purchase;2", GetReceipts(deskDevice));
    }

    /// <summary>
    /// The window on the desk was open while the hospital was played on the sofa. The desk's save is therefore set aside, but the purchase that
    /// it contained is transferred to the sofa's save.
    /// </summary>
    [Fact]
    public void A_purchase_survives_even_if_the_save_that_contained_it_is_replaced()
    {
        static async Task<bool> OpenStore()
        {
            await IAPController.instance.Initialize();
            return IAPController.instance.IsInitialized();
        }
        deskDevice.StartGame();
        sofaDevice.EndGame(isKilled: false);
        sofaDevice.StartGame();
        SaveWithReceipt(sofaDevice, "1");
        Assert.True(deskDevice.WaitFor(OpenStore));
        var diamonds = deskDevice.RunInGame(static () => GameState.Get().Diamonds);
        deskDevice.RunInGame(static () =>
        {
            ((PlayMoneyStore)OutsideServices.Current.Store.Implementation).AddMoney(100);
            TillPopUp.ConfirmNextPurchase();
            IAPController.instance.BuyProductID("diamonds1");
        });
        deskDevice.Step(60);
        Assert.Equal(diamonds + 75, deskDevice.RunInGame(static () => GameState.Get().Diamonds));
        for (var i = 0; i < 2; i++)
        {
            deskDevice.EndGame(isKilled: false);
            deskDevice.StartGame();
            Assert.True(deskDevice.WaitFor(OpenStore));
            Assert.True(deskDevice.RunInGame(static () => Receipts.Contains(ReceiptKind.Purchase, "1")));
            Assert.Equal(diamonds + 75, deskDevice.RunInGame(static () => GameState.Get().Diamonds));
        }
    }

    /// <summary>
    /// The device on the sofa has an outdated version of the hospital, and the player opens a present there. The newer version, on the device on
    /// the desk, must then receive the present too, but only once.
    /// </summary>
    [Fact]
    public void A_present_goes_to_the_version_of_the_hospital_that_is_kept()
    {
        static void OpenPresent(Device device)
        {
            device.WaitFor(static async () => { await AllFeatures.Get<Compensations>().FetchPresents(); return true; });
            device.RunInGame(static () => AllFeatures.Get<Compensations>().ClaimGifts());
            device.Step(60);
        }
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "1");
        var diamonds = deskDevice.RunInGame(static () => GameState.Get().Diamonds);
        deskDevice.WaitFor(async () =>
        {
            await CloudTables.SaveAll<RecompensationGiftModel>(
                [new() { UserID = saveId, TransactionID = "7", RewardType = "support", Reward = "diamond;||15#dynamic" }]);
            return true;
        });
        OpenPresent(sofaDevice);
        Assert.Equal(diamonds + 15, sofaDevice.RunInGame(static () => GameState.Get().Diamonds));
        for (var i = 0; i < 2; i++)
        {
            OpenPresent(deskDevice);
            Assert.Equal(diamonds + 15, deskDevice.RunInGame(static () => GameState.Get().Diamonds));
        }
    }

    /// <summary>The player walks from the sofa to the desk while the game on the sofa is still running.</summary>
    [Fact]
    public void Switching_devices_at_once_loses_nothing()
    {
        sofaDevice.RunInGame(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        var coins = sofaDevice.RunInGame(static () => GameState.Get().Coins);
        sofaDevice.RunInGame(static () => SaveSynchronizer.Instance.SendChangesSoon());
        sofaDevice.Step(120);
        deskDevice.StartGame();
        Assert.Equal(coins, deskDevice.RunInGame(static () => GameState.Get().Coins));
        deskDevice.RunInGame(static () => Receipts.Add(ReceiptKind.Purchase, "1"));
        SaveWithReceipt(sofaDevice, "2");
        SaveWithReceipt(deskDevice, "3");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;3"], GetReceipts(deskDevice));
    }

    /// <summary>
    /// While one device is visiting another hospital, the player's own hospital is played on the second device. The save from the second device
    /// counts as newer.
    /// </summary>
    [Fact]
    public void Players_who_return_from_a_visit_continue_where_they_last_played()
    {
        sofaDevice.RunInGame(static () => GameState.Get().hospitalLevel = 12);
        SaveWithReceipt(sofaDevice, "1");
        StartDeskDuringVisitOnSofa();
        SaveWithReceipt(deskDevice, "2");
        sofaDevice.RunInGame(static () => Receipts.Add(ReceiptKind.Purchase, "3"));
        sofaDevice.RunInGame(static () => SaveSynchronizer.Instance.MarkToSave(priority: 1));
        sofaDevice.RunInGame(static () => VisitingController.Instance.Restore());
        sofaDevice.Step(300);
        Assert.False(sofaDevice.RunInGame(static () => VisitingController.Visiting));
        Assert.True(sofaDevice.RunInGame(static () => Receipts.Contains(ReceiptKind.Purchase, "2")));
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2"], GetReceipts(deskDevice));
        Assert.Contains("Purchase;3", Assert.Single(ReplacedSavesOnSofa));
    }

    static bool IsPlayedElsewhereAlertVisible() =>
        UIController.Current?.FindPopup<AlertPopupController>() is { IsVisible: true, Type: AlertType.PLAYED_ELSEWHERE };

    static bool IsSaveConflictVisible() => UIController.Current?.FindPopup<SaveConflictPopup>() is { IsVisible: true };

    [Fact]
    public void Players_who_return_to_an_open_window_are_told_first_about_progress_on_another_device()
    {
        sofaDevice.WaitFor(async () => { await SaveSynchronizer.Instance.CheckOtherDevices(); return true; });
        sofaDevice.Step(30);
        Assert.False(sofaDevice.RunInGame(IsPlayedElsewhereAlertVisible));
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "1");
        // The message appears even if another one is already open.
        sofaDevice.RunInGame(static () => BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION));
        sofaDevice.Step(30);
        sofaDevice.WaitFor(async () => { await SaveSynchronizer.Instance.CheckOtherDevices(); return true; });
        sofaDevice.Step(30);
        Assert.True(sofaDevice.RunInGame(IsPlayedElsewhereAlertVisible));
    }

    /// <summary>
    /// Two saves were still on their way when the player left the sofa. The first one fails after the player has returned, and the second one is
    /// next.
    /// </summary>
    [Fact]
    public void A_delayed_save_doesnt_replace_the_progress_that_has_been_loaded_since()
    {
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Slow);
        SaveWithReceipt(sofaDevice, "1");
        SaveWithReceipt(sofaDevice, "2");
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "3");
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Online);
        sofaDevice.WaitFor(static () => SaveSynchronizer.Instance.LoadGame(restoreFromVisiting: false));
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Failing);
        for (var i = 0; i < 200; i++)
        {
            sofaDevice.Step(1);
            if (sofaDevice.RunInGame(static () => SaveSynchronizer.Instance.HasUnsentChanges))
                sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Online);
            Assert.Contains("Purchase;3", GetReceipts(deskDevice));
        }
        Assert.False(sofaDevice.RunInGame(IsPlayedElsewhereAlertVisible));
    }

    /// <summary>The copy and the message must not depend on the answer to the delayed save, which never reaches the tables here.</summary>
    [Fact]
    public void A_save_that_is_delayed_until_after_a_visit_is_set_aside_if_the_player_has_continued_elsewhere()
    {
        sofaDevice.RunInGame(static () => GameState.Get().hospitalLevel = 12);
        SaveWithReceipt(sofaDevice, "1");
        StartDeskDuringVisitOnSofa();
        deskDevice.RunInGame(static () => GameState.Get().RemoveCoins(40, EconomySource.DebugCheats));
        SaveWithReceipt(deskDevice, "2");
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Slow);
        sofaDevice.RunInGame(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        SaveWithReceipt(sofaDevice, "3");
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Online);
        sofaDevice.RunInGame(static () => VisitingController.Instance.Restore());
        for (var i = 0; i < 300 && sofaDevice.RunInGame(static () => VisitingController.Visiting); i++) sofaDevice.Step(1);
        Assert.Contains(" 50 coins", sofaDevice.RunInGame(static () => ReplacedRecords.UnreadMessage));
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Failing);
        sofaDevice.Step(300);
        Assert.True(sofaDevice.RunInGame(static () => Receipts.Contains(ReceiptKind.Purchase, "2")));
        Assert.Contains("Purchase;3", Assert.Single(ReplacedSavesOnSofa));
    }

    /// <summary>
    /// The player is already on the way home when the tables refuse a save. Either another save is still waiting for its turn, or the game has
    /// noticed the other device before.
    /// </summary>
    [Theory]
    [InlineData(false, "Purchase;3")]
    [InlineData(true, "Purchase;2")]
    public void Whatever_is_still_on_its_way_when_a_save_is_refused_is_set_aside(bool isOtherDeviceNoticedFirst, string lastReceipt)
    {
        sofaDevice.RunInGame(static () => GameState.Get().hospitalLevel = 12);
        StartDeskDuringVisitOnSofa();
        SaveWithReceipt(deskDevice, "1");
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Slow);
        SaveWithReceipt(sofaDevice, "2");
        if (isOtherDeviceNoticedFirst)
        {
            sofaDevice.RunInGame(static () => { _ = SaveSynchronizer.Instance.CheckOtherDevices(); });
            sofaDevice.Step(10);
        }
        else
        {
            sofaDevice.Step(160);
            SaveWithReceipt(sofaDevice, "3");
        }
        sofaDevice.RunInGame(static () => VisitingController.Instance.Restore());
        for (var i = 0; i < 900 && sofaDevice.RunInGame(static () => VisitingController.Visiting); i++) sofaDevice.Step(1);
        Assert.True(sofaDevice.RunInGame(static () => Receipts.Contains(ReceiptKind.Purchase, "1")));
        Assert.Contains(ReplacedSavesOnSofa, save => save.Contains(lastReceipt));
    }

    /// <summary>
    /// The device on the sofa falls asleep while it is sending a save. The save has either reached the tables, so that the player continues from it
    /// on the desk, or it hasn't.
    /// </summary>
    [Fact]
    public void Only_progress_that_the_other_device_lacks_is_set_aside_after_a_sleep()
    {
        const int SeedCount = 8;
        var lostCount = 0;
        for (var seed = 1; seed <= SeedCount; seed++)
        {
            var previousCount = ReplacedSavesOnSofa.Count();
            sofaDevice.RunInGame(() => Engine.Current.DelaySimulator.RandomiseDelays(seed));
            SaveWithReceipt(sofaDevice, $"sofa {seed}");
            deskDevice.StartGame();
            SaveWithReceipt(deskDevice, $"desk {seed}");
            var isLost = !GetReceipts(deskDevice).Contains($"Purchase;sofa {seed}");
            sofaDevice.RunInGame(static () => { _ = SaveSynchronizer.Instance.CheckOtherDevices(); });
            sofaDevice.Step(400);
            Assert.Equal((seed, isLost), (seed, ReplacedSavesOnSofa.Count() > previousCount));
            if (isLost) lostCount++;
            deskDevice.EndGame(isKilled: false);
            sofaDevice.EndGame(isKilled: true);
            sofaDevice.StartGame();
        }
        Assert.InRange(lostCount, 1, SeedCount - 1);
    }

    /// <summary>
    /// The hospital has since been played on another device, which wouldn't know about a present from this window and could send it again.
    /// </summary>
    [Fact]
    public void A_window_that_was_left_open_sends_no_presents()
    {
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "1");
        sofaDevice.RunInGame(static () => GameState.Get().hospitalLevel = 12);
        sofaDevice.RunInGame(static () => { _ = AllFeatures.Get<FriendsAndGifts>().GiftSender.SendGift("anna"); });
        sofaDevice.Step(60);
        Assert.Empty(deskDevice.WaitFor(static () => GiftConnector.QueryAndGetRemainingAsync("anna")));
    }

    [Fact]
    public void Lost_progress_is_reported_at_every_start_until_the_player_has_read_it()
    {
        sofaDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Failing);
        sofaDevice.RunInGame(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        SaveWithReceipt(sofaDevice, "1");
        sofaDevice.EndGame(isKilled: true);
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "2");
        // The first run ends before the message appears.
        foreach (var (steps, isReported) in new[] { (0, false), (60, true), (60, false) })
        {
            sofaDevice.StartGame();
            sofaDevice.Step(steps);
            Assert.Equal(isReported, sofaDevice.RunInGame(IsSaveConflictVisible));
            sofaDevice.EndGame(isKilled: true);
        }
    }

    /// <summary>
    /// Once a save from the device on the sofa has reached the tables, its progress isn't lost. This is true even if the program is killed before
    /// the answer arrives.
    /// </summary>
    [Theory]
    [InlineData(ServiceState.Online, false)]
    [InlineData(ServiceState.Mute, false)]
    [InlineData(ServiceState.Failing, true)]
    public void After_a_kill_only_progress_that_was_really_lost_is_reported(ServiceState state, bool isLost)
    {
        sofaDevice.RunInGame(() => OutsideServices.Current.Tables.State = state);
        sofaDevice.RunInGame(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        SaveWithReceipt(sofaDevice, "1");
        sofaDevice.EndGame(isKilled: true);
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "2");
        SaveWithReceipt(deskDevice, "3");
        sofaDevice.StartGame();
        sofaDevice.Step(60);
        Assert.Equal(isLost, sofaDevice.RunInGame(IsSaveConflictVisible));
    }

    /// <summary>The administrator has restored a backup of the tables, which lacks the latest progress of both devices.</summary>
    [Theory]
    [InlineData("the window stays open")]
    [InlineData("the same device comes first")]
    [InlineData("the other device comes first")]
    public void An_older_copy_of_the_tables_undoes_no_progress(string situation)
    {
        SaveWithReceipt(sofaDevice, "1");
        var backup = sofaDevice.WaitFor(() => SaveConnector.LoadAsync(saveId))!;
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "2");
        deskDevice.EndGame(isKilled: false);
        sofaDevice.EndGame(isKilled: false);
        sofaDevice.StartGame();
        SaveWithReceipt(sofaDevice, "3");
        sofaDevice.WaitFor(async () => { await SaveConnector.SaveAsync(backup); return true; });
        Assert.Equal(["Purchase;0", "Purchase;1"], GetReceipts(sofaDevice));
        if (situation == "the window stays open") SaveWithReceipt(sofaDevice, "4");
        else
        {
            sofaDevice.EndGame(isKilled: true);
            if (situation == "the other device comes first")
            {
                deskDevice.StartGame();
                SaveWithReceipt(deskDevice, "5");
                Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;5"], GetReceipts(deskDevice));
                deskDevice.EndGame(isKilled: false);
            }
            sofaDevice.StartGame();
            sofaDevice.Step(60);
        }
        // Only one of the two saves can be continued. If the player returns to the desk first, its save is kept, and the sofa's save is set aside.
        var hasConflict = situation == "the other device comes first";
        Assert.Equal(hasConflict ? ["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;5"] : ["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;3"], GetReceipts(sofaDevice).Take(4));
        Assert.Equal(hasConflict, sofaDevice.RunInGame(IsSaveConflictVisible));
        if (hasConflict) Assert.Contains("Purchase;3", Assert.Single(ReplacedSavesOnSofa)); else Assert.Empty(ReplacedSavesOnSofa);
    }

    [Fact]
    public void An_older_row_from_another_device_doesnt_stop_an_open_window()
    {
        sofaDevice.EndGame(isKilled: false);
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "1");
        var backup = deskDevice.WaitFor(() => SaveConnector.LoadAsync(saveId))!;
        deskDevice.EndGame(isKilled: false);
        sofaDevice.StartGame();
        SaveWithReceipt(sofaDevice, "2");
        sofaDevice.WaitFor(async () => { await SaveConnector.SaveAsync(backup); return true; });
        sofaDevice.WaitFor(async () => { await SaveSynchronizer.Instance.CheckOtherDevices(); return true; });
        SaveWithReceipt(sofaDevice, "3");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;3"], GetReceipts(sofaDevice));
    }

    [Fact]
    public void Progress_made_on_an_older_copy_of_the_tables_is_set_aside_when_it_is_replaced()
    {
        var backup = sofaDevice.WaitFor(() => SaveConnector.LoadAsync(saveId))!;
        for (var i = 1; i <= 20; i++) SaveWithReceipt(sofaDevice, $"sofa {i}");
        sofaDevice.WaitFor(async () => { await SaveConnector.SaveAsync(backup); return true; });
        deskDevice.StartGame();
        SaveWithReceipt(deskDevice, "desk");
        SaveWithReceipt(sofaDevice, "21");
        Assert.Equal(22, GetReceipts(sofaDevice).Count);
        Assert.Contains("Purchase;desk", Assert.Single(ReplacedSavesOnSofa));
    }

    /// <summary>The player has copied their data to a new computer and still plays on the old one too.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_of_the_players_data_counts_as_another_device(bool isPlayedMeanwhile)
    {
        if (!isPlayedMeanwhile) sofaDevice.EndGame(isKilled: false);
        var copiedFolder = Directory.CreateDirectory(Path.Combine(folder, "copy")).FullName;
        foreach (var file in Directory.GetFiles(Path.Combine(folder, "sofa"))) File.Copy(file, Path.Combine(copiedFolder, Path.GetFileName(file)));
        if (!isPlayedMeanwhile) sofaDevice.StartGame();
        SaveWithReceipt(sofaDevice, "1");
        using var copiedDevice = CreateDevice("copy", seed: 5000);
        copiedDevice.StartGame();
        SaveWithReceipt(copiedDevice, "2");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2"], GetReceipts(copiedDevice));
        SaveWithReceipt(sofaDevice, "3");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2"], GetReceipts(copiedDevice));
        // After being killed, the program still recognises the save that it sent last, although it never got an answer.
        copiedDevice.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Mute);
        SaveWithReceipt(copiedDevice, "4");
        copiedDevice.EndGame(isKilled: true);
        copiedDevice.StartGame();
        SaveWithReceipt(copiedDevice, "5");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;4", "Purchase;5"], GetReceipts(copiedDevice));
    }

    [Fact]
    public void The_latest_save_is_never_replaced_by_an_older_one()
    {
        const int SaveCount = 200;
        var random = new RandomGenerator(5);
        var previousReceipts = GetReceipts(sofaDevice);
        for (var i = 1; i <= SaveCount; i++)
        {
            var device = random.Below(2) == 0 ? sofaDevice : deskDevice;
            if (!device.IsRunning) device.StartGame(clockShiftSeconds: random.Between(-4000, 4000));
            device.RunInGame(() =>
                OutsideServices.Current.Tables.State = random.Below(8) switch
                {
                    0 => ServiceState.Mute,
                    1 => ServiceState.Failing,
                    2 => ServiceState.Slow,
                    _ => ServiceState.Online
                });
            SaveWithReceipt(device, $"{i}");
            device.RunInGame(static () => OutsideServices.Current.Tables.State = ServiceState.Online);
            var currentReceipts = GetReceipts(device);
            // A save only keeps the last hundred receipts of each kind.
            var keptReceipts = previousReceipts.SkipWhile(receipt => !currentReceipts.Contains(receipt)).ToList();
            Assert.InRange(keptReceipts.Count, Math.Min(previousReceipts.Count, 90), previousReceipts.Count);
            Assert.Equal(keptReceipts, currentReceipts.Take(keptReceipts.Count));
            Assert.Equal(currentReceipts.Distinct(), currentReceipts);
            previousReceipts = currentReceipts;
            var hasAlert = device.RunInGame(static () => UIController.Current?.FindPopup<AlertPopupController>() is { IsVisible: true });
            if (hasAlert || random.Below(12) == 0) device.EndGame(isKilled: random.Below(2) == 0);
        }
        Assert.True(previousReceipts.Count > SaveCount / 4, $"Only {previousReceipts.Count} of {SaveCount} actions were kept.");
    }
}
