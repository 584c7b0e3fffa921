using Wendmoor.Art;
using Wendmoor.Balance;
using Wendmoor.Core;
using Wendmoor.Hospital;
using Wendmoor.Lab;
using Wendmoor.Shop;
using Wendmoor.Platform.Ui;
using Wendmoor.SimpleUI;

namespace Wendmoor.Desktop;

/// <summary>The game's own screens with made-up content, to look at without playing.</summary>
static class Screens
{
    public static readonly IReadOnlyDictionary<string, Action<Engine>> All = new SortedDictionary<string, Action<Engine>>
    {
        ["main"] = engine => Hospital(engine),
        ["toast"] = engine => { Hospital(engine); MessageController.instance!.ShowMessage("Elixir delivered. The doctor says thank you!"); Wait(engine, 0.4f); },
        ["exit"] = engine => { Hospital(engine).ExitPopUp.Show(); Wait(engine, 2); },
        ["alert"] = engine => { BaseUIController.ShowMaintenancePopup(Hospital(engine), ""); Wait(engine, 2); },
        ["medicines"] = Medicines,
        ["medicine-tooltip"] = engine => Tooltip(engine, () => MedicineTooltip.Open(new MedicineRef(MedicineType.Drips, 2), showPrerequisites: true)),
        ["medicine-source"] = engine => Tooltip(engine, () => MedicineTooltip.Open(new MedicineRef(MedicineType.BaseElixir, 4))),
        ["plant-tooltip"] = engine => Tooltip(engine, () => FloraTooltip.Open(new MedicineRef(MedicineType.BasePlant, 3))),
        ["locked-tooltip"] = engine => Tooltip(engine, () => MedicineLockedTooltip.Open(new MedicineRef(MedicineType.Jelly, 1))),
        ["buy"] = engine => BuyResources(engine, canAskFriends: false),
        ["buy-or-ask"] = engine => BuyResources(engine, canAskFriends: true),
        ["restart"] = engine => { BaseUIController.ShowOptionalRestartPopup(Hospital(engine), ""); Wait(engine, 2); },
    };

    static void BuyResources(Engine engine, bool canAskFriends)
    {
        var hub = Hospital(engine);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        (int, MedicineDatabaseEntry)[] medicines = [(3, new MedicineRef(MedicineType.Syrop, 1).Entry), (1, new MedicineRef(MedicineType.Balm, 2).Entry), (2, new MedicineRef(MedicineType.AdvancedElixir, 0).Entry)];
        hub.Popup<BuyResourcesPopUp>().Open(new MissingResources(coins: canAskFriends ? 0 : 450, medicines: medicines), null, null, canAskFriends ? () => { } : null, canAskFriends);
        Wait(engine, 2);
    }

    /// <summary>A tooltip beside the finger, and the counter that follows medicines to the stock.</summary>
    static void Tooltip(Engine engine, Action open)
    {
        var hub = Hospital(engine);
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
        Wait(engine, 1);
    }

    /// <summary>Every icon of the stock, and how it looks small.</summary>
    static void Medicines(Engine engine)
    {
        var sheet = new Panel("Medicines", engine.Ui.Hud, Theme.Backdrop).Fill();
        var row = 0;
        foreach (var type in GameData.Current.Medicines.cures)
        {
            var (x, y) = (20 + row / 10 * 640, 10 + row % 10 * 70);
            row++;
            for (var i = 0; i < type.medicines.Count; i++)
                new Icon($"{type.name}{i}", sheet, MedicineIcons.Of(type.name, i)).Pin(At.TopLeft, 46, 46, x + i * 50, y);
            new Icon("Small", sheet, MedicineIcons.Of(type.name, 0)).Pin(At.TopLeft, 22, 22, x + 602, y);
        }
    }

    static HospitalUIController Hospital(Engine engine)
    {
        var hub = UIController.MakeHospital();
        engine.Step();
        hub.coinCounter.SetValue(12480);
        hub.diamondCounter.SetValue(146);
        hub.energyCounter.SetValue(38);
        hub.MainScreen.LevelBar.ShowLevel(12);
        hub.MainScreen.LevelBar.ShowExperience(340, 500);
        hub.MainScreen.AddButton(HudPlace.Left, "Quests", Theme.Violet, Icons.Quests, "QUESTS", () => { }).Badge.Count = 3;
        hub.MainScreen.AddButton(HudPlace.BottomLeft, "Build", Theme.Orange, Icons.Hammer, "BUILD", () => { }).Badge.Count = 5;
        hub.MainScreen.AddButton(HudPlace.BottomRight, "Friends", Theme.Blue, Icons.Friends, "FRIENDS", () => { }).Badge.Count = 1;
        HospitalUIPrefabController.Instance!.ShowMainUI();
        Wait(engine, 1);
        return hub;
    }

    static void Wait(Engine engine, float seconds)
    {
        for (var step = 0; step < seconds * 30; step++) engine.Step();
    }
}
