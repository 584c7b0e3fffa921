using Wendmoor.Art;
using Wendmoor.Balance;
using Wendmoor.Core;
using Wendmoor.Goals;
using Wendmoor.Hospital;
using Wendmoor.Lab;
using Wendmoor.Map;
using Wendmoor.Medicines;
using Wendmoor.Shop;
using Wendmoor.Platform.Ui;
using Wendmoor.SimpleUI;

namespace Wendmoor.Desktop;

/// <summary>The game's screens, filled with made-up content so that they can be looked at without playing.</summary>
static class Screens
{
    public static readonly IReadOnlyDictionary<string, Action<Engine>> All = new SortedDictionary<string, Action<Engine>>
    {
        ["busts"] = BustSheet.Show,
        ["busts-others"] = BustSheet.ShowStaff,
        ["busts-patients"] = BustSheet.ShowPatients,
        ["busts-mothers"] = BustSheet.ShowMothers,
        ["main"] = engine => OpenHospital(engine),
        ["elements"] = ShowElements,
        ["main-full"] = ShowFullMainScreen,
        ["goals"] = engine => { ShowGoals(OpenHospitalAtLevel(engine, 14), areClaimed: false); RunSeconds(engine, 2); },
        ["goals-done"] = engine => { ShowGoals(OpenHospitalAtLevel(engine, 14), areClaimed: true); RunSeconds(engine, 2); },
        ["toast"] = engine =>
        {
            OpenHospital(engine);
            MessageController.instance!.ShowMessage(Texts.Get("TOAST/10"));
            RunSeconds(engine, 0.4f);
        },
        ["exit"] = engine => { OpenHospital(engine).ExitPopUp.Show(); RunSeconds(engine, 2); },
        ["question"] = engine =>
        {
            OpenHospital(engine).Popup<MessageBoxController>().Ask(Texts.Get("RENOWATE", Texts.Get("PLANTATION")),
                MessageBoxController.Answer.Yes | MessageBoxController.Answer.No);
            RunSeconds(engine, 2);
        },
        ["alert"] = engine => { BaseUIController.ShowMaintenancePopup(OpenHospital(engine), ""); RunSeconds(engine, 2); },
        ["medicines"] = ShowMedicines,
        ["medicine-tooltip"] = engine => ShowTooltip(engine, () => MedicineTooltip.Open(new MedicineRef(MedicineType.Drips, 2), showPrerequisites: true)),
        ["medicine-source"] = engine => ShowTooltip(engine, () => MedicineTooltip.Open(new MedicineRef(MedicineType.BaseElixir, 4))),
        ["plant-tooltip"] = engine => ShowTooltip(engine, () => FloraTooltip.Open(new MedicineRef(MedicineType.BasePlant, 3))),
        ["locked-tooltip"] = engine => ShowTooltip(engine, () => MedicineLockedTooltip.Open(new MedicineRef(MedicineType.Jelly, 1))),
        ["buy"] = engine => ShowBuyResources(engine, canAskFriends: false),
        ["buy-or-ask"] = engine => ShowBuyResources(engine, canAskFriends: true),
        ["tooltip"] = engine =>
        {
            OpenHospital(engine);
            PressAt(engine, 700, 300);
            TextTooltip.Open(Texts.Get("POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
            RunSeconds(engine, 0.5f);
        },
        ["build"] = engine =>
        {
            SampleHospital.CreateLateGameMap();
            var hub = OpenHospital(engine);
            GameState.Get().hospitalLevel = 14;
            hub.drawer!.ToggleVisible();
            RunSeconds(engine, 2);
        },
        ["doctors"] = ShowDoctors,
        ["mother"] = ShowMother,
        ["construction"] = engine =>
        {
            OpenHospital(engine);
            Show(BuildingHover.Open(buildTime: 1800, new SceneObject("Site").Add(new RotatableObject()), Texts.Get("SHOP_TITELS/HEADACHE_PRACTICE")), engine, z: 0);
        },
        ["locked"] = engine => { OpenHospitalAtLevel(engine, 3).Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.Pharmacy, canUnlock: false); RunSeconds(engine, 2); },
        ["renovate-maternity"] = engine =>
        {
            OpenHospitalAtLevel(engine, 23).Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.MaternityWard, canUnlock: true,
                price: new(9000, Items: [(new MedicineRef(MedicineType.Special, 1), 20), (new MedicineRef(MedicineType.Special, 2), 20)]));
            RunSeconds(engine, 2);
        },
        ["info-doctor"] = engine => ShowInfo(engine, "BlueDoc", level: 12),
        ["info-machine"] = engine => ShowInfo(engine, "SyrupLab", level: 9),
        ["storage"] = engine => { FillStorage(engine); UIController.get.Popup<StoragePopup>().Open(isElixirTank: false); RunSeconds(engine, 2); },
        ["storage-full"] = engine => { FillStorage(engine); UIController.get.Popup<StorageFullPopUp>().Open(isTank: true); RunSeconds(engine, 2); },
        ["storage-upgrade"] = engine => { FillStorage(engine); UIController.get.Popup<StorageUpgradePopUp>().Open(onUpgrade: null, isElixirTank: false); RunSeconds(engine, 2); },
        ["next-level"] = engine => { OpenHospitalAtLevel(engine, 6).Popup<NextLevelPopUp>().Show(); RunSeconds(engine, 4); },
        ["report"] = ShowReport,
        ["level-up"] = engine => ShowLevelUp(engine, level: 3),
        ["level-up-feature"] = engine => ShowLevelUp(engine, level: 7),
        ["settings"] = engine => { OpenHospitalAtLevel(engine, 5).Popup<SettingsPopup>().Show(); RunSeconds(engine, 2); },
        ["languages"] = engine => { OpenHospitalAtLevel(engine, 5).Popup<LanguageSettingsPopUp>().Show(); RunSeconds(engine, 2); },
        ["notifications"] = engine => { OpenHospitalAtLevel(engine, 5).Popup<AdvancedSettingsPopup>().Show(); RunSeconds(engine, 2); },
        ["support"] = engine => { OpenHospitalAtLevel(engine, 5).Popup<SupportPopup>().Show(); RunSeconds(engine, 2); },
        ["credits"] = engine => { OpenHospitalAtLevel(engine, 5).Popup<CreditsPopup>().Show(); RunSeconds(engine, 2); },
        ["welcome"] = engine => { OpenHospitalAtLevel(engine, 1).Popup<WelcomePopupController>().OpenPopup(); RunSeconds(engine, 2); },
        ["update-reward"] = engine => { var hub = OpenHospitalAtLevel(engine, 5); hub.Popup<UpdateRewardPopUp>().Open(); RunSeconds(engine, 2); },
        ["crowded"] = ShowCrowdedScreen,
        ["tabs"] = engine => { var hub = OpenHospital(engine); hub.Popup<SampleTabs>().OpenTabContent(1); RunSeconds(engine, 2); },
        ["friends"] = ShowFriends,
        ["loading"] = engine => { new SceneObject("Loading").Add<Hospital.LoadingPopUpController>().Open(from: 40, to: 100, time: 4); RunSeconds(engine, 2); },
        ["restart"] = engine => { BaseUIController.ShowOptionalRestartPopup(OpenHospital(engine), ""); RunSeconds(engine, 2); },
    };

    /// <summary>Returns the method that shows the screen with this name; null if there is none. Features can provide screens as well.</summary>
    public static Action<Engine>? Find(string name)
    {
        if (All.TryGetValue(name, out var show)) return show;
        if (FeatureScreens.FirstOrDefault(screen => screen.Name == name).Open is not { } open) return null;
        return engine =>
        {
            open(OpenHospitalAtLevel(engine, 14));
            RunSeconds(engine, 2);
        };
    }

    static IEnumerable<(string Name, Action<BaseUIController> Open)> FeatureScreens => AllFeatures.Screens.Concat(AllFeatures.GallerySamples);

    public static IEnumerable<string> Names => All.Keys.Concat(FeatureScreens.Select(static screen => screen.Name)).Order(StringComparer.Ordinal);

    /// <summary>Shows some of the elements from which the game's screens are built, such as tasks and rewards.</summary>
    static void ShowElements(Engine engine)
    {
        var sheet = new Panel("Sheet", engine.Ui.Hud, Theme.Sheet) { Layout = Layout.Column(16, new Insets(24, 20, 24, 20)) }.Centre(Anchor.Middle, 760, 640);
        _ = new SectionHeading("Tasks", sheet, "QUESTS");
        new TaskRow("Open", sheet, Icons.Flask, Icons.Coin, 120).Show("Mix blue elixirs", completedCount: 3, goal: 10);
        new TaskRow("Done", sheet, Icons.Hammer, Icons.Diamond, 2).Show("Build a practice", completedCount: 1, goal: 1);
        _ = new SectionHeading("Week", sheet, "YOUR_GIFTS");
        var week = new Element("Days", sheet) { Layout = Layout.Row(10) }.Sized(648, 108);
        for (var day = 1; day <= 7; day++)
            _ = new RewardTile($"Day {day}", week, day % 3 == 0 ? Icons.Diamond : Icons.Coin, day * 10)
            { Caption = $"{day}", IsTaken = day < 3, IsCurrent = day == 3 };
        var row = new CardSelector("Swipe", sheet).Sized(700, 130);
        for (var i = 0; i < 9; i++) new Icon("Flag", row.Add($"Card {i}", 110, 112), Icons.Clinic).Fill(16);
        row.Select(6);
        RunSeconds(engine, 1);
    }

    static void ShowGoals(HospitalUIController hub, bool areClaimed)
    {
        LevelGoals.ShowSampleGoals(reachedCount: areClaimed ? 5 : 2, areClaimed);
        hub.ObjectivesPanel!.SlideIn(delay: 0);
    }

    /// <summary>Shows the main screen with the many buttons that an advanced player can have, and with the list of goals.</summary>
    static void ShowFullMainScreen(Engine engine)
    {
        var hub = OpenHospitalAtLevel(engine, 30);
        var screen = hub.MainScreen;
        screen.AddButton(HudPlace.BottomLeft, "Boosters", Theme.Violet, Icons.Energy, "BUILD", () => { });
        screen.AddButton(HudPlace.BottomLeft, "Boxes", Theme.Orange, Icons.Gift, "FRIENDS", () => { }).Badge.Count = 2;
        screen.AddButton(HudPlace.BottomRight, "Maternity", Theme.Green, Icons.Clinic, "MATERNITY_CENTER", () => { });
        foreach (var (name, icon) in new[] { ("Event", Icons.GoldStar), ("Offer", Icons.Clock), ("Starter", Icons.Diamond),
            ("Promotion", Icons.Star), ("Loot", Icons.Gift) })
            screen.AddButton(HudPlace.Right, name, Theme.Orange, icon, "QUESTS", () => { });
        foreach (var name in (string[])["Hints", "Calendar", "Mail", "Market"])
            screen.AddButton(HudPlace.Left, name, Theme.Blue, Icons.Flask, "FRIENDS", () => { });
        ShowGoals(hub, areClaimed: false);
        RunSeconds(engine, 2);
    }

    static void FillStorage(Engine engine)
    {
        OpenHospitalAtLevel(engine, 30);
        var player = Game.Instance.gameState();
        (player.ElixirStore, player.ElixirTank) = (new SceneObject("Storage").Add<ElixirStorage>(), new SceneObject("Tank").Add<ElixirTank>());
        ((ElixirStorage)player.ElixirStore).SetLevel(3);
        foreach (var type in (MedicineType[])[MedicineType.Syrop, MedicineType.Special, MedicineType.BasePlant, MedicineType.Balm, MedicineType.Jelly])
            for (var id = 0; id < 3; id++)
                player.AddResource(new MedicineRef(type, id), 1 + (int)type * 5 % 7 + id, canExceedLimit: true, EconomySource.DailyRewards);
    }

    static HospitalUIController OpenHospitalAtLevel(Engine engine, int level)
    {
        var hub = OpenHospital(engine);
        new SceneObject("Player").Add<GameState>().hospitalLevel = level;
        return hub;
    }

    static void ShowLevelUp(Engine engine, int level)
    {
        OpenHospitalAtLevel(engine, level - 1);
        var player = GameState.Get();
        player.AddExperience(player.GetExpForLevel(level - 1), EconomySource.DebugCheats);
        RunSeconds(engine, 4.5f);
    }

    static void ShowReport(Engine engine)
    {
        var popup = OpenHospitalAtLevel(engine, 14).Popup<NextLevelPopUp>();
        GameState.Get().PatientsCount.Load("412;2630;18;96;12;204");
        GameState.Get().CuresCount.Load("1290;3105;80;12");
        MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(new(MedicineType.Syrop, 1), amount: 3, producedIn: null, machineExist: true);
        MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(new(MedicineType.Balm, 0), amount: 1, producedIn: null, machineExist: true);
        popup.Show(whenDone: () => popup.ShowTab(1));
        RunSeconds(engine, 2);
    }

    static void ShowInfo(Engine engine, string tag, int level)
    {
        var hub = OpenHospitalAtLevel(engine, level);
        var info = GameData.Current.ObjectInfos.Find(tag)!;
        Routines.Run(hub.Popup<InfoPopUp>().Open(info, info.InfoType));
        RunSeconds(engine, 2);
    }

    static void ShowBuyResources(Engine engine, bool canAskFriends)
    {
        var hub = OpenHospital(engine);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        (int, MedicineDatabaseEntry)[] medicines = [(3, new MedicineRef(MedicineType.Syrop, 1).Entry), (1, new MedicineRef(MedicineType.Balm, 2).Entry),
            (2, new MedicineRef(MedicineType.AdvancedElixir, 0).Entry)];
        Action? askFriends = canAskFriends ? DoNothing : null;
        hub.Popup<BuyResourcesPopUp>()
            .Open(new MissingResources(coins: canAskFriends ? 0 : 450, medicines: medicines), onBought: null, onResigned: null, askFriends, static () => true);
        RunSeconds(engine, 2);

        static void DoNothing() { }
    }

    /// <summary>Shows the storage counter, and a tooltip beside the pointer.</summary>
    static void ShowTooltip(Engine engine, Action open)
    {
        var hub = OpenHospital(engine);
        var player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 30;
        player.ElixirStore = new SceneObject("Store").Add<ElixirStorage>();
        player.AddResource(new MedicineRef(MedicineType.AdvancedElixir, 2), 1, canExceedLimit: true, EconomySource.DebugCheats);
        player.AddResource(new MedicineRef(MedicineType.Syrop, 2), 17, canExceedLimit: true, EconomySource.DebugCheats);
        hub.storageCounter.AddLater(3, isTankElixir: false);
        hub.storageCounter.Remove(1, isTankElixir: false);
        engine.Input.MovePointer(new(700, 460));
        engine.Input.Press(MouseButton.Left);
        engine.Step();
        open();
        RunSeconds(engine, 1);
    }

    /// <summary>Shows the list of friends as it looks during a visit.</summary>
    static void ShowFriends(Engine engine)
    {
        var hub = OpenHospitalAtLevel(engine, 14);
        string[] names = ["Willow Hill", "Haus Siebenschläfer", "Tin Roof Infirmary"];
        Social.FriendsDataZipper.InGameFriends = () => names.Select(static (name, i) => new Social.BaseFollower(name)
        {
            Name = name, Level = 9 + 11 * i, HasPlantationHelpRequest = i < 2, HasEpidemyHelpRequest = i == 1,
        });
        Social.FriendsDataZipper.ZipFbInGameFriends();
        hub.SetVisitingUI(names[1], lvl: 20, userID: names[1]);
        Core.AllFeatures.Get<Social.Friends>().Drawer.SetVisible(true);
        RunSeconds(engine, 2);
    }

    /// <summary>Shows the icons of all medicines. The first icon of each type is also shown in a small size.</summary>
    static void ShowMedicines(Engine engine)
    {
        var sheet = new Panel("Medicines", engine.Ui.Hud, Theme.Backdrop).Fill();
        var row = 0;
        foreach (var type in GameData.Current.Medicines.cures)
        {
            var (x, y) = (20 + row / 10 * 640, 10 + row % 10 * 70);
            row++;
            for (var i = 0; i < type.medicines.Count; i++)
                new Icon($"{type.name}{i}", sheet, MedicineIcons.Get(type.name, i)).Pin(Anchor.TopLeft, 46, 46, x + i * 50, y);
            new Icon("Small", sheet, MedicineIcons.Get(type.name, 0)).Pin(Anchor.TopLeft, 22, 22, x + 602, y);
        }
    }

    /// <summary>Shows a very full screen, to measure how quickly it is drawn.</summary>
    static void ShowCrowdedScreen(Engine engine)
    {
        OpenHospital(engine);
        var sheet = new Panel("Sheet", engine.Ui.Hud, Theme.Sheet) { Layout = Layout.Grid(15, 5, new Insets(10, 10, 10, 10)) }.Fill(40, 90, 40, 90);
        for (var i = 0; i < 90; i++)
            new PictureTile($"Tile {i}", sheet, Theme.Tile, new Icon("Picture", null, MedicineIcons.Of(new MedicineRef(MedicineType.Syrop, i % 4))), $"× {i}",
                74, 80, Theme.Bold(14));
        RunSeconds(engine, 1);
    }

    static HospitalUIController OpenHospital(Engine engine)
    {
        var hub = UIController.CreateHospitalUI();
        engine.Step();
        hub.coinCounter.SetValue(12480);
        hub.diamondCounter.SetValue(146);
        hub.energyCounter.SetValue(38);
        hub.MainScreen.LevelBar.ShowLevel(12);
        hub.MainScreen.LevelBar.ShowExperience(340, neededForLevel: 500);
        HospitalUIPrefabController.Instance!.ShowMainUI();
        RunSeconds(engine, 1);
        return hub;
    }

    static void PressAt(Engine engine, float x, float y)
    {
        engine.Input.MovePointer(new(x, y));
        engine.Input.Press(MouseButton.Left);
        engine.Step();
    }

    static void Show(BaseHover hover, Engine engine, float z)
    {
        engine.World.Camera.Update();
        hover.Initialize();
        hover.SetWorldPointHovering(new(0, 0, z));
        RunSeconds(engine, 1);
    }

    /// <summary>Shows the panel that opens over a doctor's room.</summary>
    static void ShowDoctors(Engine engine)
    {
        var map = SampleHospital.CreateLateGameMap();
        OpenHospital(engine);
        map.AllObjects.OfType<Clinics.DoctorRoom>().First().ShowQueuePopup();
        RunSeconds(engine, 1);
    }

    /// <summary>Shows the card of the first mother who arrives.</summary>
    static void ShowMother(Engine engine)
    {
        const float MaxWaitSeconds = 120;
        Maternity.MaternityScene.AddFullWorld();
        var hub = UIController.CreateMaternityUI();
        var beds = Maternity.Mothers.Current.WaitingRooms.Select(static room => room.bed).ToList();
        for (var seconds = 0; seconds < MaxWaitSeconds && !beds.Exists(HasArrived); seconds++) RunSeconds(engine, 1);
        hub.Popup<Maternity.MaternityPatientCardController>().Open(beds.Find(HasArrived) ?? beds[0]);
        RunSeconds(engine, 2);

        static bool HasArrived(Maternity.MaternityWaitingRoomBed bed) => bed.CareStep.Stage > 0;
    }

    sealed class SampleTabs : UIElementTabController
    {
        sealed class Page(string text) : ITabControllerClient
        {
            public Element Make(Element sheet) => new Label(text, sheet, Theme.Heading) { Text = text }.Fill(20);
            public void SetTabContentActive(Action onOpen, Action onFailOpen) => onOpen();
            public void DeactiveTabContent() { }
        }

        protected override void Build()
        {
            var sheet = MakeFrame(620, 400, titleHeight: 132);
            Title = "Quests";
            var row = new Element("Tabs", Frame) { Layout = Layout.Row(4) }.Pin(Anchor.TopLeft, 500, 70, 40, 62);
            foreach (var (icon, key) in new[] { (Icons.Quests, "QUESTS"), (Icons.Hammer, "BUILD"), (Icons.Friends, "FRIENDS") })
            {
                var page = new Page(key);
                AddTab(new PopupBookmark(key, row, icon, key), page.Make(sheet), page);
            }
        }
    }

    static void RunSeconds(Engine engine, float seconds)
    {
        for (var step = 0; step < seconds * 30; step++) engine.Step();
    }
}
