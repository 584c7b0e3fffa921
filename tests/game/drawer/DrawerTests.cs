using System.Numerics;
using Wendmoor.Drawer;

namespace Wendmoor.Tests;

public sealed class DrawerTests : IDisposable
{
    readonly TestHospital hospital = new();

    public void Dispose() => hospital.Dispose();

    IDrawer Drawer => UIController.get.drawer!;

    void LoadPlayer(int level, int coins = 100000, int diamonds = 1000)
    {
        GameState.Get().LoadData(new Save { Level = level, CoinAmount = coins, DiamondAmount = diamonds });
        UIController.CreateHospitalUI();
        hospital.Root.MainCamera!.LookingAt = new Vector3(31, 0, 35);
        WaitSeconds(0.1f);
    }

    void WaitSeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++)
        {
            hospital.Engine.Step();
            hospital.Engine.BeginDraw(Engine.StepSeconds);
        }
    }

    void PointAt(Vector2 pixel)
    {
        hospital.Engine.Input.MovePointer(pixel);
        WaitSeconds(0.07f);
    }

    Vector2 GetPixel(string path) => hospital.Engine.Ui.ToPixels(hospital.Engine.Ui.Find(path)!.Area.Centre);
    Vector2 GetPixel(float x, float y) => hospital.Engine.World.Camera.WorldToPixel(new Vector3(x, 0, y));

    void SetMouseButton(bool isDown)
    {
        if (isDown) hospital.Engine.Input.Press(MouseButton.Left); else hospital.Engine.Input.Release(MouseButton.Left);
        WaitSeconds(0.07f);
    }

    void Click(Vector2 pixel)
    {
        PointAt(pixel);
        SetMouseButton(isDown: true);
        SetMouseButton(isDown: false);
    }

    void PressKey(Key key)
    {
        hospital.Engine.Input.Press(key);
        hospital.Engine.Input.Release(key);
        WaitSeconds(0.1f);
    }

    /// <summary>Returns the coins, diamonds, stored objects and placed objects as a text that can be compared.</summary>
    string GetPossessions() => string.Join(' ', GameState.Get().GetCoinAmount(), GameState.Get().GetDiamondAmount(),
        string.Join(',', BaseGameState.StoredObjects.Where(static stored => stored.Value != 0).Select(static stored => $"{stored.Key}{stored.Value}")),
        string.Join(',', BaseGameState.BuildedObjects.Where(static built => built.Value != 0).Select(static built => $"{built.Key}{built.Value}")),
        string.Join(',', hospital.Map.AllObjects.Select(static thing => $"{thing.Tag}{thing.position}")));

    [Fact]
    public void The_keyboard_starts_at_the_type_for_which_the_drawer_was_opened()
    {
        LoadPlayer(level: 20);
        Assert.True(((RefactoredDrawerController)Drawer).ShowItem("PinkDoc"));
        WaitSeconds(2);
        PressKey(Key.Tab);
        Assert.Equal("PinkDoc", hospital.Engine.Ui.Focus.Element?.Parent?.Name);
    }

    [Fact]
    public void A_double_click_on_the_cross_does_not_hit_what_is_behind_it()
    {
        LoadPlayer(level: 20);
        var hits = 0;
        var buttonBehindDrawer = new Button("Behind", hospital.Engine.Ui.Hud) { Clicked = () => hits++ }.Fill();
        buttonBehindDrawer.SiblingIndex = 0;
        Drawer.ToggleVisible();
        WaitSeconds(1);
        var closeButtonPixel = GetPixel("BuildDrawer/Close");
        Click(closeButtonPixel);
        Assert.False(Drawer.IsVisible);
        Click(closeButtonPixel);
        Assert.Equal(0, hits);
        WaitSeconds(1);
        Click(closeButtonPixel);
        Assert.Equal(1, hits);
    }

    [Fact]
    public void A_double_click_on_its_button_opens_the_drawer_and_takes_nothing_out()
    {
        LoadPlayer(level: 20);
        HospitalUIPrefabController.Instance!.ShowMainUI();
        WaitSeconds(0.5f);
        var buildButtonPixel = GetPixel("Build");
        Click(buildButtonPixel);
        Click(buildButtonPixel);
        WaitSeconds(0.5f);
        Assert.Equal((true, false), (Drawer.IsVisible, Drawer.IsDraggingAnything()));
        Click(GetPixel("Close"));
        Assert.False(Drawer.IsVisible);
    }

    [Fact]
    public void New_items_are_marked_in_the_drawer_and_on_its_button_even_before_it_was_ever_opened()
    {
        LoadPlayer(level: 20);
        GameState.Get().BadgedMachines = [hospital.Map.GetPrefabInfo("BlueDoc")!];
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        Assert.True(hospital.Engine.Ui.Find("Build/Badge") is { Active: true });
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        Assert.NotNull(hospital.Engine.Ui.Find("BlueDoc/New"));
    }

    [Fact]
    public void The_preview_of_the_next_level_lists_the_decorations_that_it_unlocks()
    {
        LoadPlayer(level: 9);
        UIController.get.Popup<NextLevelPopUp>().Show();
        WaitSeconds(1);
        var unlockedDecorations = GameData.Current.ObjectInfos.DrawerItems.Where(static type => type is DecorationInfo { unlockLVL: 10 });
        Assert.Superset(unlockedDecorations.Select(static type => type.Tag).ToHashSet(),
            hospital.Engine.Ui.Find("NextLevelPopUp/Unlocks")!.Children.Select(static tile => tile.Name).ToHashSet());
    }

    [Fact]
    public void A_new_level_marks_its_paint_and_another_ward_until_they_have_been_seen()
    {
        LoadPlayer(level: 8);
        // The celebration of the new level would close the drawer, so it is held back.
        BaseGameState.CelebrationBlockers.Add(static () => true);
        GameState.Get().LevelUp();
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        (bool IsFirstMarked, bool IsSecondMarked) GetBadges() => (hospital.Engine.Ui.Find("SubTab 1/Badge") is { Active: true }, hospital.Engine.Ui.Find("SubTab 2/Badge") is { Active: true });
        Assert.Equal((true, false), GetBadges());
        Drawer.SwitchToTab(1);
        Assert.True(GetBadges().IsSecondMarked);
        ((RefactoredDrawerController)Drawer).SwitchToSubtab(1);
        Drawer.SwitchToTab(0);
        Assert.Equal((false, false), GetBadges());
    }

    [Fact]
    public void Paint_cans_seen_in_the_clinics_drawer_are_not_new_in_the_laboratorys()
    {
        LoadPlayer(level: 8);
        BaseGameState.CelebrationBlockers.Add(static () => true);
        GameState.Get().LevelUp();
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        ((RefactoredDrawerController)Drawer).SwitchToSubtab(1);
        Drawer.SwitchToTab(1);
        Assert.False(hospital.Engine.Ui.Find("SubTab 2/Badge") is { Active: true });
    }

    [Fact]
    public void A_room_is_dragged_out_of_the_drawer_turned_and_paid_for_where_it_is_dropped()
    {
        LoadPlayer(level: 3);
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        PointAt(GetPixel("BlueDoc/Hand"));
        SetMouseButton(isDown: true);
        PointAt(hospital.Engine.Input.PointerPosition + new Vector2(55, 0));
        Assert.False(Drawer.IsDraggingAnything());
        PointAt(GetPixel(30, 35));
        Assert.Equal((true, false), (Drawer.IsDraggingAnything(), Drawer.IsVisible));
        PointAt(GetPixel(31, 35));
        var facing = hospital.Map.DraggedObject!.Get<RotatableObject>()!.actualRotation;
        PressKey(Key.R);
        Assert.NotEqual(facing, hospital.Map.DraggedObject!.Get<RotatableObject>()!.actualRotation);
        // The room also follows the pointer back to the tile where the room first appeared.
        PointAt(GetPixel(35, 37));
        PointAt(GetPixel(30, 35));
        SetMouseButton(isDown: false);
        var room = hospital.Map.FindRotatableObject("BlueDoc")!;
        Assert.Equal((RotatableObject.State.building, true, 99900), (room.state, room.Anchored, GameState.Get().GetCoinAmount()));
        Assert.Equal(new Vector2i(28, 33), room.position);
        Assert.False(Drawer.IsDraggingAnything());
    }

    [Theory]
    [InlineData(30, 0, true)]
    [InlineData(30, 2, true)]
    [InlineData(20, 0, false)]
    [InlineData(20, 2, false)]
    public void A_room_dragged_in_one_quick_stroke_is_built_where_it_is_dropped_if_it_fits(float x, int steps, bool isBuilt)
    {
        LoadPlayer(level: 3);
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        PointAt(GetPixel("BlueDoc/Hand"));
        SetMouseButton(isDown: true);
        // On a busy machine, the game may receive the whole movement of the pointer at once.
        hospital.Engine.Input.MovePointer(GetPixel(x, 35));
        WaitSeconds(steps / 30f);
        SetMouseButton(isDown: false);
        Assert.Equal(isBuilt, hospital.Map.FindRotatableObject("BlueDoc") is { state: RotatableObject.State.building });
        Assert.Equal((isBuilt ? 99900 : 100000, false), (GameState.Get().GetCoinAmount(), Drawer.IsDraggingAnything()));
    }

    [Fact]
    public void A_room_that_fits_nowhere_is_taken_out_with_the_advice_to_buy_land()
    {
        LoadPlayer(level: 32);
        hospital.Map.PlaceSampleObjects();
        Assert.True(((RefactoredDrawerController)Drawer).ShowItem("2xBedsRoom"));
        WaitSeconds(2);
        // Show the reception hall, so that the room appears there. The player must be advised to buy land, not only told that the hall must stay free.
        hospital.Root.MainCamera!.LookingAt = new Vector3(31, 0, 43);
        Click(GetPixel("2xBedsRoom/Hand"));
        Assert.True(hospital.Map.DraggedObject is { IsDragging: true });
        Assert.Equal(Texts.Get("TUTORIAL/BUILD_LAND"), MessageController.instance!.lastMessage?.Text);
    }

    [Fact]
    public void A_clicked_decoration_moves_by_keys_and_brings_the_drawer_back()
    {
        LoadPlayer(level: 3);
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        Drawer.SwitchToTab(2);
        WaitSeconds(1.5f);
        hospital.Root.MainCamera!.LookingAt = new Vector3(31, 0, 35);
        Click(GetPixel("potted_fern/Hand"));
        var fern = hospital.Map.DraggedObject!.Get<RotatableObject>()!;
        var startPosition = fern.position;
        PressKey(Key.Right);
        PressKey(Key.Up);
        PressKey(Key.Up);
        Assert.Equal(startPosition + new Vector2i(1, 2), fern.position);
        PressKey(Key.R);
        UIController.getHospital!.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.VIP, canUnlock: false);
        WaitSeconds(0.5f);
        PressKey(Key.Enter);
        Assert.Equal(RotatableObject.State.fresh, fern.state);
        foreach (var popup in UIController.get.ActivePopUps.ToArray()) popup.Exit();
        WaitSeconds(0.5f);
        // While the player is carrying an object, Enter places it. This must also work after M, which moves the keyboard focus between the
        // buttons and the map.
        PressKey(Key.M);
        PressKey(Key.Enter);
        Assert.Equal((RotatableObject.State.working, true, true), (fern.state, fern.Anchored, Drawer.IsVisible));
        // The next one already faces the same way.
        WaitSeconds(1);
        Click(GetPixel("potted_fern/Hand"));
        Assert.Equal((Rotation.East, Rotation.East), (fern.actualRotation, hospital.Map.DraggedObject!.Get<RotatableObject>()!.actualRotation));
    }

    sealed class Kiosk : ShopRoomInfo
    {
        public override string? ComingSoonTextKey => "WAITS_FOR/PAINTERS";
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Objects_without_a_function_yet_are_not_for_sale_but_their_owners_can_place_them(int ownedCount, bool canBePlaced)
    {
        LoadPlayer(level: 20);
        BaseGameState.StoredObjects["kiosk"] = ownedCount;
        var drawerItem = new RefactoredDrawerItem((RefactoredDrawerController)Drawer, hospital.Engine.Ui.Popups);
        drawerItem.Initialize(new Rotations(ids: [0, 0, 0, 0], new Kiosk { Tag = "kiosk", cost = 77, ShopTitle = "BUILD", ShopDescription = "BUILD" }),
            currentLevel: 20, shouldBeBadged: false);
        Assert.Equal((!canBePlaced, false), (((Button)drawerItem.Find("Hand")!).IsDisabled, ((Label)drawerItem.Find("Price")!).Text.Contains("77", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("drop")]
    [InlineData("escape")]
    [InlineData("second finger")]
    [InlineData("close")]
    [InlineData("drawer")]
    public void Players_who_dont_get_an_object_dont_pay_for_it(string reason)
    {
        LoadPlayer(level: 3);
        BaseGameState.StoredObjects["wooden_bench"] = 1;
        foreach (var tag in (string[])["BlueDoc", "wooden_bench"])
        {
            var possessionsBefore = GetPossessions();
            PointAt(GetPixel(33, 36));
            SetMouseButton(isDown: true);
            Drawer.GenerateSimpleRotatableItem(hospital.Map.GetPrefabInfo(tag)!);
            Assert.NotNull(hospital.Map.DraggedObject);
            // Tile (20, 35) is outside the player's land, so neither object can be placed there.
            PointAt(GetPixel(reason == "drop" ? 20 : 32, 35));
            switch (reason)
            {
                case "escape": PressKey(Key.Escape); break;
                case "close": hospital.Map.CancelDrag(); break;
                case "drawer": Drawer.ToggleVisible(); break;
                case "second finger":
                    hospital.Engine.Input.ReportTouch(id: 1, GetPixel(32, 35), TouchPhase.Began);
                    hospital.Engine.Input.ReportTouch(id: 2, GetPixel(30, 35), TouchPhase.Began);
                    WaitSeconds(0.1f);
                    hospital.Engine.Input.ReportTouch(id: 1, GetPixel(32, 35), TouchPhase.Ended);
                    hospital.Engine.Input.ReportTouch(id: 2, GetPixel(30, 35), TouchPhase.Ended);
                    break;
            }
            SetMouseButton(isDown: false);
            Assert.Equal((possessionsBefore, false), (GetPossessions(), Drawer.IsDraggingAnything()));
            Assert.Empty(UIController.get.ActivePopUps);
            if (Drawer.IsVisible) Drawer.ToggleVisible();
            WaitSeconds(0.5f);
        }
    }

    [Theory]
    [InlineData("BlueDoc", 10, 0)]
    [InlineData("balloon_arch", 10, 3)]
    public void An_unaffordable_object_goes_back_when_the_player_declines_to_buy_the_rest(string tag, int coins, int diamonds)
    {
        LoadPlayer(level: 6, coins, diamonds);
        var possessionsBefore = GetPossessions();
        PointAt(GetPixel(33, 36));
        SetMouseButton(isDown: true);
        Drawer.GenerateSimpleRotatableItem(hospital.Map.GetPrefabInfo(tag)!);
        PointAt(GetPixel(32, 35));
        SetMouseButton(isDown: false);
        WaitSeconds(1);
        Assert.Equal((coins, diamonds), (GameState.Get().GetCoinAmount(), GameState.Get().GetDiamondAmount()));
        foreach (var popup in UIController.get.ActivePopUps.ToArray()) popup.Exit();
        WaitSeconds(1);
        Assert.Equal((possessionsBefore, true), (GetPossessions(), Drawer.IsVisible));
    }

    [Theory]
    [InlineData("RedDoc", 3, 0, 0, BuildOffer.ItemBuildState.Locked)]
    [InlineData("RedDoc", 3, 0, 1, BuildOffer.ItemBuildState.CanBuild)]
    [InlineData("BlueDoc", 3, 1, 0, BuildOffer.ItemBuildState.UnlockedCantBuild)]
    [InlineData("BlueDoc", 3, 1, 1, BuildOffer.ItemBuildState.UnlockedCantBuild)]
    [InlineData("potted_fern", 3, 50, 0, BuildOffer.ItemBuildState.CanBuild)]
    public void Level_limit_and_storage_decide_what_can_be_taken_from_the_drawer(string tag, int level, int builtCount, int storedCount,
        BuildOffer.ItemBuildState state)
    {
        LoadPlayer(level);
        if (builtCount > 0) BaseGameState.BuildedObjects[tag] = builtCount;
        if (storedCount > 0) BaseGameState.StoredObjects[tag] = storedCount;
        var type = hospital.Map.GetPrefabInfo(tag)!;
        Assert.Equal(state, new BuildOffer((ShopRoomInfo)type.infos, level).State);
        var possessionsBefore = GetPossessions();
        Drawer.GenerateSimpleRotatableItem(type);
        Assert.Equal(state == BuildOffer.ItemBuildState.CanBuild, hospital.Map.DraggedObject is not null);
        hospital.Map.CancelDrag();
        Assert.Equal(possessionsBefore, GetPossessions());
    }

    [Theory]
    [InlineData(0, BuildOffer.ItemBuildState.Locked)]
    [InlineData(1, BuildOffer.ItemBuildState.CanBuild)]
    public void A_labour_room_can_only_be_built_after_its_waiting_room(int waitingRoomCount, BuildOffer.ItemBuildState state)
    {
        LoadPlayer(level: 20);
        BaseGameState.BuildedObjects["WaitingRoomRose"] = waitingRoomCount;
        Assert.Equal(state, new BuildOffer(GameData.Current.ObjectInfos.Find("LabourRoomRose")!, currentLevel: 20).State);
    }

    [Fact]
    public void Tables_under_the_dust_sheet_count_towards_the_limit_of_the_level()
    {
        LoadPlayer(level: 2);
        var position = new Vector2i(58, 52);
        var dustSheet =
            (CoverController)RotatableObject.CreateRotatableObject(CoverController.ObjectTag, position, Rotation.North, RotatableObject.State.working)!;
        var offerUnderSheet = CreateOffer();
        dustSheet.RemoveCover();
        Assert.Equal((BuildOffer.ItemBuildState.UnlockedCantBuild, offerUnderSheet), (offerUnderSheet.State, CreateOffer()));

        BuildOffer CreateOffer() => new((ShopRoomInfo)hospital.Map.GetPrefabInfo("ProbTab")!.infos, currentLevel: 2);
    }

    [Theory]
    [InlineData(8, 0, 1, false)]
    [InlineData(8, 1, 1, false)]
    [InlineData(8, 1, 0, true)]
    [InlineData(8, 2, 1, true)]
    [InlineData(9, 0, 1, true)]
    public void Only_paint_is_locked_until_level_9(int level, int tab, int subTab, bool isOpen)
    {
        LoadPlayer(level);
        Assert.Equal(isOpen, new HospitalDrawerPlan().GetLockedMessage(tab, subTab) is null);
    }

    [Fact]
    public void Every_type_costs_what_the_drawer_shows()
    {
        LoadPlayer(level: 50, coins: 100_000_000, diamonds: 100_000);
        foreach (var info in GameData.Current.ObjectInfos.DrawerItems.Where(static info => info is not CanInfo))
            for (var copy = 0; copy < 4; copy++)
            {
                var offer = new BuildOffer(info, currentLevel: 50);
                var player = GameState.Get();
                if (offer.State != BuildOffer.ItemBuildState.CanBuild) break;
                var price = offer.GetItemCost();
                var amountBefore = offer.costsDiamonds ? player.GetDiamondAmount() : player.GetCoinAmount();
                var placedObject = RotatableObject.GenerateRotatableObject(30, 35, hospital.Map.GetPrefabInfo(info.Tag)!, Rotation.North);
                placedObject.Controller.TryToBuy(afterMissingResources: false);
                Assert.True(price == amountBefore - (offer.costsDiamonds ? player.GetDiamondAmount() : player.GetCoinAmount()),
                    $"{info.Tag}, copy {copy + 1}, shows {price}");
            }
    }

    [Theory]
    [InlineData(53, 50, 1)]
    [InlineData(45, 40, 2)]
    [InlineData(45, 39, 0)]
    public void The_drawer_opens_at_the_tab_of_the_visible_area(float x, float z, int tab)
    {
        LoadPlayer(level: 20);
        hospital.Root.MainCamera!.LookingAt = new Vector3(x, 0, z);
        Drawer.ToggleVisible();
        WaitSeconds(0.5f);
        Assert.True(hospital.Engine.Ui.Find($"BuildDrawer/Tab {tab + 1}") is PopupBookmark { IsSelected: true });
    }

    [Theory]
    [InlineData("SeaGreenCan", false)]    // This colour is already on the laboratory's floor.
    [InlineData("LightBlueCan", false)]
    [InlineData("PeachCan", true)]
    public void Only_colours_that_the_player_doesnt_own_have_a_price(string can, bool hasPrice)
    {
        LoadPlayer(level: 20);
        Assert.True(((RefactoredDrawerController)Drawer).ShowItem(can));
        WaitSeconds(0.5f);
        Assert.Equal(hasPrice, ((Label)hospital.Engine.Ui.Find($"BuildDrawer/{can}/Price")!).Text.Any(char.IsAsciiDigit));
    }
}
