using Wendmoor.Compensation;
using Wendmoor.Friendship;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests;

/// <summary>
/// One hospital is played on two devices, in turns and at the same time. One device is beside the sofa and the other one on the desk. Both
/// programs run side by side, each with its own data and its own clock.
/// </summary>
public sealed class TwoDevicesTests : IDisposable
{
    /// <summary>One of the devices. Its program runs on a thread of its own, because the game belongs to the thread on which it was started.</summary>
    sealed class Device : IDisposable
    {
        readonly BlockingQueue work = new();
        readonly Calendar calendar = new();
        readonly string folder, tables;
        Engine? engine;
        int seed;

        public Device(string folder, string tables, int seed)
        {
            (this.folder, this.tables, this.seed) = (folder, tables, seed);
            new Thread(work.Run) { IsBackground = true }.Start();
        }

        public T Do<T>(Func<T> play) => work.Do(play);

        public void Do(Action play) => Do(() => { play(); return true; });

        public bool IsFounded { private get; set; }

        public bool IsOn => engine is not null;

        public void Start(int secondsOff = 0) => Do(() =>
        {
            calendar.Seconds += secondsOff;
            engine = new Engine(calendar, seed++);
            BackendSettings.Current = new() { IdentityPoolID = "eu:1", DevIdentityPoolID = "eu:1", TablesAddress = tables };
            // Without this row, the game believes that the town is under maintenance.
            if (!IsFounded) _ = CloudTables.Save(new ConfigModel { Key = "version" });
            IsFounded = true;
            Step(6);
            GameStart.Begin(engine, new StartOptions { DataFolder = folder });
            for (var i = 0; i < 900 && !AreaMapController.HomeMapLoaded; i++) Pass();
            Assert.True(AreaMapController.HomeMapLoaded);
            Step(10);
        });

        /// <summary>Sends a request and runs the game until it has been answered. The test fails if this takes too long by the device's clock.</summary>
        public T Answer<T>(Func<Task<T>> ask) => Do(() =>
        {
            var answer = ask();
            for (var i = 0; i < 900 && !answer.IsCompleted; i++) Pass();
            Assert.True(answer.IsCompleted, "No answer came within 30 seconds.");
            return answer.GetAwaiter().GetResult();
        });

        void Pass()
        {
            calendar.Now += TimeSpan.FromSeconds(1 / 30.0);
            engine!.Step();
        }

        public void Step(int steps) => Do(() =>
        {
            for (var i = 0; i < steps; i++) Pass();
        });

        /// <summary>Ends the program, either as if it had been killed or as if the player had closed it.</summary>
        public void End(bool isKilled) => Do(() =>
        {
            if (!isKilled) engine!.Quit();
            for (var i = 0; !isKilled && !engine!.MayEnd && i < 300; i++) Pass();
            engine!.Dispose();
            engine = null;
        });

        public void Dispose()
        {
            if (IsOn) End(isKilled: true);
            work.Stop();
        }
    }

    sealed class BlockingQueue
    {
        readonly System.Collections.Concurrent.BlockingCollection<Action> waiting = [];

        public void Run()
        {
            own = Thread.CurrentThread;
            foreach (var work in waiting.GetConsumingEnumerable()) work();
        }

        Thread? own;

        public T Do<T>(Func<T> play)
        {
            if (Thread.CurrentThread == own) return play();
            var done = new TaskCompletionSource<T>();
            waiting.Add(() =>
            {
                try { done.SetResult(play()); }
                catch (Exception problem) { done.SetException(problem); }
            });
            return done.Task.GetAwaiter().GetResult();
        }

        public void Stop() => waiting.CompleteAdding();
    }

    /// <summary>The database that both devices share if "dynalite" is installed, for example by <c>tests/tables</c>. Otherwise they share a file.</summary>
    readonly Emulator? database = Emulator.IsDynalite ? new() : null;

    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly Device sofa, desk;
    readonly string hospital;

    public TwoDevicesTests()
    {
        // With the same random seed, both devices would get the same identity.
        (sofa, desk) = (Make("sofa", 100), Make("desk", 1000));
        sofa.Start();
        hospital = sofa.Do(static () => CognitoEntry.SaveID!);
        Deed(sofa, "0");
        desk.Start();
        desk.Answer(async () => { await UserConnector.SaveAsync(new() { ID = CognitoEntry.UserID!, SaveID = hospital }); return true; });
        desk.End(isKilled: false);
    }

    Device Make(string name, int seed) =>
        new(Path.Combine(folder, name), database?.Address ?? new Uri(Path.Combine(folder, "town.db")).ToString(), seed) { IsFounded = seed > 100 };

    public void Dispose()
    {
        sofa.Dispose();
        desk.Dispose();
        database?.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Adds a receipt with this name, so that the save can be recognised later, and requests a save.</summary>
    static void Deed(Device device, string name)
    {
        device.Do(() =>
        {
            Receipts.Mark(ReceiptKind.Purchase, name);
            SaveSynchronizer.Instance.InstantSave();
        });
        device.Step(6);
    }

    static List<string> Done(Device device) => device.Answer(() => SaveConnector.LoadAsync(CognitoEntry.SaveID!))!.Receipts;

    /// <summary>The replaced saves that are kept in files on the device beside the sofa.</summary>
    IEnumerable<string> SetAsideOnSofa => Directory.CreateDirectory(Path.Combine(folder, "sofa", "set-aside")).EnumerateFiles().Select(static file => File.ReadAllText(file.FullName));

    [Fact]
    public void Players_continue_on_each_device_where_they_last_played()
    {
        desk.Start();
        Deed(desk, "1");
        Assert.Equal(["Purchase;0", "Purchase;1"], Done(desk));
        // The game has been open on the sofa all the time, so it doesn't know about the progress on the desk.
        sofa.Do(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        Deed(sofa, "2");
        Assert.Equal(["Purchase;0", "Purchase;1"], Done(desk));
        Assert.Contains("Purchase;2", Assert.Single(SetAsideOnSofa));
        sofa.End(isKilled: false);
        sofa.Start(secondsOff: 7200);
        Assert.True(sofa.Do(static () => Receipts.IsPaid(ReceiptKind.Purchase, "1")));
        sofa.End(isKilled: false);
        // The sofa's clock is two hours ahead. This must not make its replaced save count as the newer one.
        Deed(desk, "3");
        Assert.DoesNotContain("Purchase;2", Done(desk));
    }

    /// <summary>
    /// The window on the desk was open while the hospital was played on the sofa. The desk's save is therefore set aside, but the purchase that
    /// it contained is transferred to the sofa's save.
    /// </summary>
    [Fact]
    public void A_purchase_survives_even_if_the_save_that_contained_it_is_replaced()
    {
        static async Task<bool> LookIntoTheStore()
        {
            await IAPController.instance.Initialize();
            return IAPController.instance.IsInitialized();
        }
        desk.Start();
        sofa.End(isKilled: false);
        sofa.Start();
        Deed(sofa, "1");
        Assert.True(desk.Answer(LookIntoTheStore));
        var diamonds = desk.Do(static () => GameState.Get().Diamonds);
        desk.Do(static () =>
        {
            ((PlayMoneyTill)OutsideServices.Current.Store.Behind).PutIn(100);
            TillPopUp.AgreeOnce();
            IAPController.instance.BuyProductID("diamonds1");
        });
        desk.Step(60);
        Assert.Equal(diamonds + 75, desk.Do(static () => GameState.Get().Diamonds));
        foreach (var _ in "ab")
        {
            desk.End(isKilled: false);
            desk.Start();
            Assert.True(desk.Answer(LookIntoTheStore));
            Assert.True(desk.Do(static () => Receipts.IsPaid(ReceiptKind.Purchase, "1")));
            Assert.Equal(diamonds + 75, desk.Do(static () => GameState.Get().Diamonds));
        }
    }

    /// <summary>
    /// The player opens a present on the sofa, where the game has an outdated version of the hospital. The newer version on the desk must then
    /// receive the present too, but only once.
    /// </summary>
    [Fact]
    public void A_present_goes_to_the_version_of_the_hospital_that_is_kept()
    {
        static void Open(Device device)
        {
            device.Answer(static async () => { await AllFeatures.Of<Compensations>().Fetch(); return true; });
            device.Do(static () => AllFeatures.Of<Compensations>().ClaimGifts());
            device.Step(60);
        }
        desk.Start();
        Deed(desk, "1");
        var diamonds = desk.Do(static () => GameState.Get().Diamonds);
        desk.Answer(async () =>
        {
            await CloudTables.SaveAll<RecompensationGiftModel>(
                [new() { UserID = hospital, TransactionID = "7", RewardType = "support", Reward = "diamond;||15#dynamic" }]);
            return true;
        });
        Open(sofa);
        Assert.Equal(diamonds + 15, sofa.Do(static () => GameState.Get().Diamonds));
        foreach (var _ in "ab")
        {
            Open(desk);
            Assert.Equal(diamonds + 15, desk.Do(static () => GameState.Get().Diamonds));
        }
    }

    /// <summary>The player walks from the sofa to the desk while the game on the sofa is still running.</summary>
    [Fact]
    public void Switching_devices_at_once_loses_nothing()
    {
        sofa.Do(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        var coins = sofa.Do(static () => GameState.Get().Coins);
        sofa.Do(static () => SaveSynchronizer.Instance.SendForOthers());
        sofa.Step(120);
        desk.Start();
        Assert.Equal(coins, desk.Do(static () => GameState.Get().Coins));
        desk.Do(static () => Receipts.Mark(ReceiptKind.Purchase, "1"));
        // The device on the sofa requests a save, too.
        Deed(sofa, "2");
        Deed(desk, "3");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;3"], Done(desk));
    }

    /// <summary>
    /// While the device beside the sofa shows another hospital, the player's own hospital is played on the other device. The save from there
    /// counts as newer, even though the player has earned no coins there.
    /// </summary>
    [Fact]
    public void Players_who_return_from_a_visit_continue_where_they_last_played()
    {
        sofa.Do(static () => GameState.Get().hospitalLevel = 12);
        Deed(sofa, "1");
        sofa.Do(static () => VisitingController.Instance.VisitWiseHospital());
        sofa.Step(150);
        Assert.True(sofa.Do(static () => VisitingController.Visiting));
        desk.Start();
        Deed(desk, "2");
        sofa.Do(static () => Receipts.Mark(ReceiptKind.Purchase, "3"));
        sofa.Do(static () => SaveSynchronizer.Instance.MarkToSave(1));
        sofa.Do(static () => VisitingController.Instance.Restore());
        sofa.Step(300);
        Assert.False(sofa.Do(static () => VisitingController.Visiting));
        Assert.True(sofa.Do(static () => Receipts.IsPaid(ReceiptKind.Purchase, "2")));
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2"], Done(desk));
        Assert.Contains("Purchase;3", Assert.Single(SetAsideOnSofa));
    }

    static bool IsTold() => UIController.Current?.KnownPopup<AlertPopupController>() is { IsVisible: true, Type: AlertType.PLAYED_ELSEWHERE };

    static bool ReadsOfWhatWasSetAside() => UIController.Current?.KnownPopup<SetAsidePopup>() is { IsVisible: true };

    [Fact]
    public void Players_who_return_to_an_open_window_are_told_first_about_progress_on_another_device()
    {
        sofa.Answer(async () => { await SaveSynchronizer.Instance.CheckOtherDevices(); return true; });
        sofa.Step(30);
        Assert.False(sofa.Do(IsTold));
        desk.Start();
        Deed(desk, "1");
        // The message appears even if another one is already open.
        sofa.Do(static () => BaseGameState.Display.Alert(AlertType.NO_INTERNET_CONNECTION));
        sofa.Step(30);
        sofa.Answer(async () => { await SaveSynchronizer.Instance.CheckOtherDevices(); return true; });
        sofa.Step(30);
        Assert.True(sofa.Do(IsTold));
    }

    /// <summary>If the window that was left open sent a present, the hospital on the desk wouldn't know about it and could send it again.</summary>
    [Fact]
    public void A_window_that_was_left_open_sends_no_presents()
    {
        desk.Start();
        Deed(desk, "1");
        sofa.Do(static () => GameState.Get().hospitalLevel = 12);
        sofa.Do(static () => { _ = AllFeatures.Of<FriendsAndGifts>().Sender.Send("anna"); });
        sofa.Step(60);
        Assert.Empty(desk.Answer(static () => GiftConnector.QueryAndGetRemainingAsync("anna")));
    }

    [Fact]
    public void Lost_progress_is_reported_at_every_start_until_the_player_has_read_it()
    {
        sofa.Do(static () => OutsideServices.Current.Tables.State = ServiceState.Failing);
        sofa.Do(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        Deed(sofa, "1");
        sofa.End(isKilled: true);
        desk.Start();
        Deed(desk, "2");
        // The first run ends while the hospital is still fading in, so the message hasn't appeared yet.
        foreach (var (steps, isTold) in new[] { (0, false), (60, true), (60, false) })
        {
            sofa.Start();
            sofa.Step(steps);
            Assert.Equal(isTold, sofa.Do(ReadsOfWhatWasSetAside));
            sofa.End(isKilled: true);
        }
    }

    /// <summary>
    /// Once the sofa's save has reached the tables, its progress isn't lost. This is true even if the program is killed before the answer
    /// arrives.
    /// </summary>
    [Theory]
    [InlineData(ServiceState.Online, false)]
    [InlineData(ServiceState.Mute, false)]
    [InlineData(ServiceState.Failing, true)]
    public void After_a_kill_only_progress_that_was_really_lost_is_reported(ServiceState state, bool isLost)
    {
        sofa.Do(() => OutsideServices.Current.Tables.State = state);
        sofa.Do(static () => GameState.Get().AddCoins(50, EconomySource.DebugCheats));
        Deed(sofa, "1");
        sofa.End(isKilled: true);
        desk.Start();
        Deed(desk, "2");
        Deed(desk, "3");
        sofa.Start();
        sofa.Step(60);
        Assert.Equal(isLost, sofa.Do(ReadsOfWhatWasSetAside));
    }

    /// <summary>The administrator has restored a backup of the tables, which lacks the latest progress of both devices.</summary>
    [Theory]
    [InlineData("the window stays open")]
    [InlineData("the same device comes first")]
    [InlineData("the other device comes first")]
    public void An_older_copy_of_the_tables_undoes_no_progress(string what)
    {
        Deed(sofa, "1");
        var copy = sofa.Answer(() => SaveConnector.LoadAsync(hospital))!;
        desk.Start();
        Deed(desk, "2");
        desk.End(isKilled: false);
        sofa.End(isKilled: false);
        sofa.Start();
        Deed(sofa, "3");
        sofa.Answer(async () => { await SaveConnector.SaveAsync(copy); return true; });
        Assert.Equal(["Purchase;0", "Purchase;1"], Done(sofa));
        if (what == "the window stays open") Deed(sofa, "4");
        else
        {
            sofa.End(isKilled: true);
            if (what == "the other device comes first")
            {
                desk.Start();
                Deed(desk, "5");
                Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;5"], Done(desk));
                desk.End(isKilled: false);
            }
            sofa.Start();
            sofa.Step(60);
        }
        // Only one of the two saves can be continued. If the desk is played first, its save is kept, and the sofa's save is set aside.
        var isParted = what == "the other device comes first";
        Assert.Equal(isParted ? ["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;5"] : ["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;3"], Done(sofa).Take(4));
        Assert.Equal(isParted, sofa.Do(ReadsOfWhatWasSetAside));
        if (isParted) Assert.Contains("Purchase;3", Assert.Single(SetAsideOnSofa)); else Assert.Empty(SetAsideOnSofa);
    }

    [Fact]
    public void An_older_row_from_another_device_doesnt_stop_an_open_window()
    {
        sofa.End(isKilled: false);
        desk.Start();
        Deed(desk, "1");
        var copy = desk.Answer(() => SaveConnector.LoadAsync(hospital))!;
        desk.End(isKilled: false);
        sofa.Start();
        Deed(sofa, "2");
        sofa.Answer(async () => { await SaveConnector.SaveAsync(copy); return true; });
        sofa.Answer(async () => { await SaveSynchronizer.Instance.CheckOtherDevices(); return true; });
        Deed(sofa, "3");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;3"], Done(sofa));
    }

    [Fact]
    public void Progress_made_on_an_older_copy_of_the_tables_is_set_aside_when_it_is_replaced()
    {
        var copy = sofa.Answer(() => SaveConnector.LoadAsync(hospital))!;
        for (var i = 1; i <= 20; i++) Deed(sofa, $"sofa {i}");
        sofa.Answer(async () => { await SaveConnector.SaveAsync(copy); return true; });
        desk.Start();
        Deed(desk, "desk");
        Deed(sofa, "21");
        Assert.Equal(22, Done(sofa).Count);
        Assert.Contains("Purchase;desk", Assert.Single(SetAsideOnSofa));
    }

    /// <summary>The player has copied their data to a new computer and still plays on the old one too.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_of_the_players_data_counts_as_another_device(bool isPlayedMeanwhile)
    {
        if (!isPlayedMeanwhile) sofa.End(isKilled: false);
        var copied = Directory.CreateDirectory(Path.Combine(folder, "copy")).FullName;
        foreach (var file in Directory.GetFiles(Path.Combine(folder, "sofa"))) File.Copy(file, Path.Combine(copied, Path.GetFileName(file)));
        if (!isPlayedMeanwhile) sofa.Start();
        Deed(sofa, "1");
        using var copy = Make("copy", 5000);
        copy.Start();
        Deed(copy, "2");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2"], Done(copy));
        Deed(sofa, "3");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2"], Done(copy));
        // After being killed, the program still recognises the save that it sent last, although it never got an answer.
        copy.Do(static () => OutsideServices.Current.Tables.State = ServiceState.Mute);
        Deed(copy, "4");
        copy.End(isKilled: true);
        copy.Start();
        Deed(copy, "5");
        Assert.Equal(["Purchase;0", "Purchase;1", "Purchase;2", "Purchase;4", "Purchase;5"], Done(copy));
    }

    [Fact]
    public void The_latest_save_is_never_replaced_by_an_older_one()
    {
        const int Exchanges = 200;
        var dice = new Chance(5);
        var stored = Done(sofa);
        for (var i = 1; i <= Exchanges; i++)
        {
            var device = dice.Below(2) == 0 ? sofa : desk;
            if (!device.IsOn) device.Start(dice.Between(-4000, 4000));
            device.Do(() =>
                OutsideServices.Current.Tables.State = dice.Below(8) switch
                {
                    0 => ServiceState.Mute,
                    1 => ServiceState.Failing,
                    2 => ServiceState.Slow,
                    _ => ServiceState.Online
                });
            Deed(device, $"{i}");
            device.Do(static () => OutsideServices.Current.Tables.State = ServiceState.Online);
            var now = Done(device);
            // A save only keeps the last hundred receipts of each kind.
            var kept = stored.SkipWhile(deed => !now.Contains(deed)).ToList();
            Assert.InRange(kept.Count, Math.Min(stored.Count, 90), stored.Count);
            Assert.Equal(kept, now.Take(kept.Count));
            Assert.Equal(now.Distinct(), now);
            stored = now;
            var isOver = device.Do(static () => UIController.Current?.KnownPopup<AlertPopupController>() is { IsVisible: true });
            if (isOver || dice.Below(12) == 0) device.End(isKilled: dice.Below(2) == 0);
        }
        Assert.True(stored.Count > Exchanges / 4, $"Only {stored.Count} of {Exchanges} actions were kept.");
    }
}
