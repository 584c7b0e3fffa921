using System.Globalization;
using System.Numerics;
using Wendmoor.DevTools.Shelf;
using Wendmoor.Drawer;
using Wendmoor.Epidemic;
using Wendmoor.Garden;
using Wendmoor.Kids;
using Wendmoor.Lab;
using Wendmoor.Maternity;
using Wendmoor.Platform.Services;
using Wendmoor.TutorialSystem;
using Wendmoor.Vip;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Tutorials;

public sealed class LessonEdgeCaseTests : IDisposable
{
    readonly TestHospital game = new();

    public LessonEdgeCaseTests() => PatientLessonTests.AddTutorial(game);

    public void Dispose() => game.Dispose();

    void LoadHospital(int level, StepTag step, Action<Save>? change = null)
    {
        var save = SaveLoadController.GenerateDefaultSave();
        save.Level = level;
        save.CoinAmount = 5000;
        save.TutorialStepTag = step.ToString();
        save.maxGameVersion = Device.GameVersion;
        change?.Invoke(save);
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        game.PlaySeconds(0.5f);
    }

    [Theory]
    [InlineData(10, StepTag.daily_quests_unlocked, StepTag.daily_quests_unlocked)]
    [InlineData(10, StepTag.daily_quests_popup_2, StepTag.daily_quests_unlocked)]   // The speaker was explaining what the button opens.
    [InlineData(20, StepTag.REPUTATION_BUTTON_TAP, StepTag.REPUTATION_BUTTON_TAP)]
    [InlineData(20, StepTag.REPUTATION_INFO, StepTag.REPUTATION_BUTTON_TAP)]
    public void A_button_is_pointed_out_again_after_a_restart_until_the_lesson_about_it_is_over(int level, StepTag saved, StepTag expected)
    {
        LoadHospital(level, saved);
        Assert.Equal(expected, TutorialStatus.Runner.CurrentStepTag);
    }

    [Fact]
    public void Enter_presses_the_marked_button_of_a_popup_even_while_an_object_is_being_moved()
    {
        LoadHospital(1, StepTag.patient_text_2);
        game.Map.AllObjects.First(static thing => thing.Controller.draggingEnabled).Controller.Lift();
        PatientLessonTests.ShowStep(StepTag.name_hospital_close);
        game.PlaySeconds(3);
        Engine.Current.Input.Press(Key.Enter);
        Engine.Current.Input.Release(Key.Enter);
        game.PlaySeconds(1);
        Assert.NotNull(game.Map.DraggedObject);
        Assert.NotEqual(StepTag.name_hospital_close, TutorialStatus.Runner.CurrentStepTag);
    }

    [Fact]
    public void A_click_that_continues_a_conversation_ends_its_demonstration_and_opens_nothing_behind_it()
    {
        LoadHospital(4, StepTag.patio_tidy_5);
        var syrupMachine = RotatableObject.CreateRotatableObject("SyrupLab", new Vector2i(54, 49), Rotation.North, RotatableObject.State.working)!;
        PatientLessonTests.ShowStep(StepTag.arrange_text_before);
        game.PlaySeconds(3);
        Assert.NotNull(Engine.Current.Ui.Find("How to"));
        game.Map.engineController.MainCamera!.LookingAt = syrupMachine.Object.WorldPosition;
        game.PlaySeconds(1);
        Engine.Current.Input.ClickAt(Engine.Current.World.Camera.WorldToPixel(syrupMachine.Object.WorldPosition + new Vector3(1.5f, 0, 1.5f)));
        game.PlaySeconds(1);
        Assert.Equal((StepTag.level_5, null, null), (TutorialStatus.Runner.CurrentStepTag, Engine.Current.Ui.Find("How to"), UIController.get.ActiveHover));
    }

    [Theory]
    [InlineData(2, StepTag.lab_intro_small, 59, 53)]
    [InlineData(7, StepTag.pharmacy_close, 10, 38)]
    [InlineData(12, StepTag.kids_arrow, 25, 52)]
    public void The_view_moves_to_the_place_that_a_speaker_talks_about(int level, StepTag step, int x, int z)
    {
        LoadHospital(level, step);
        DrawSeconds(5);
        Assert.InRange(Vector3.Distance(new Vector3(x, 0, z), game.Map.engineController.MainCamera!.LookingAt), 0, 2);
    }

    /// <summary>The hospital is first shown from afar. The view then zooms in, and the sign beside the clinic would no longer be in it.</summary>
    [Fact]
    public void The_hand_stays_in_view_when_the_game_starts()
    {
        LoadHospital(6, StepTag.wise_1);
        PatientLessonTests.ShowStep(StepTag.expand_arrow);
        DrawSeconds(5);
        Assert.True(Engine.Current.Ui.Find("Pointing hand") is { Active: true });
    }

    static void DrawSeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++)
        {
            Engine.Current.Step();
            Engine.Current.BeginDraw(Engine.StepSeconds);
        }
    }

    [Theory]
    [InlineData(4, StepTag.first_yellow_patient_popup_open, "YellowDoc")]
    [InlineData(5, StepTag.first_green_patient_popup_open, "GreenDoc")]
    public void Nobody_waits_for_a_patient_whose_doctor_has_already_come(int level, StepTag step, string doctor)
    {
        LoadHospital(level, step);
        game.PlaySeconds(2);
        Assert.Equal(step, TutorialStatus.Runner.CurrentStepTag);
        RotatableObject.CreateRotatableObject(doctor, new Vector2i(24, 34), Rotation.East, RotatableObject.State.working);
        game.PlaySeconds(2);
        Assert.NotEqual(step, TutorialStatus.Runner.CurrentStepTag);
    }

    [Fact]
    public void Unwrapping_another_room_doesnt_end_the_lesson_about_a_doctor()
    {
        LoadHospital(5, StepTag.green_doc_unpack);
        foreach (var (tag, nextStep) in new[] { ("BlueDoc", StepTag.green_doc_unpack), ("GreenDoc", StepTag.elixir_mixer_text) })
        {
            RotatableObject.CreateRotatableObject(tag, new Vector2i(24, tag == "BlueDoc" ? 34 : 40), Rotation.East, RotatableObject.State.waitingForUser)!
                .OnClickWaitForUser();
            game.PlaySeconds(1);
            Assert.Equal(nextStep, TutorialStatus.Runner.CurrentStepTag);
        }
    }

    [Fact]
    public void The_hand_shows_where_to_put_the_first_doctors_room()
    {
        LoadHospital(1, StepTag.build_doctor_text);
        game.PlaySeconds(1);
        Engine.Current.Input.MovePointer(Engine.Current.World.Camera.WorldToPixel(new Vector3(20, 0, 35)));
        Engine.Current.Input.Press(MouseButton.Left);
        UIController.get.drawer!.GenerateSimpleRotatableItem(game.Map.GetPrefabInfo("BlueDoc")!);
        game.PlaySeconds(1);
        var room = game.Map.DraggedObject!.Get<RotatableObject>()!;
        Assert.False(room.ProperlySet);
        Engine.Current.Input.MovePointer(Engine.Current.World.Camera.WorldToPixel(TutorialUIController.Instance!.StepTargets.First().Position));
        game.PlaySeconds(1);
        Assert.True(room.ProperlySet);
    }

    /// <summary>
    /// Each letter also arrives as a key press. If the field didn't have the focus, a space would press the button that the tutorial's hand
    /// points at.
    /// </summary>
    [Fact]
    public void The_hospitals_name_can_be_typed_without_clicking_the_field_first()
    {
        LoadHospital(1, StepTag.patient_text_2);
        PatientLessonTests.ShowStep(StepTag.name_hospital_close);
        game.PlaySeconds(3);
        foreach (var (key, letters) in new[] { (Key.M, "Willow"), (Key.Space, " "), (Key.M, "Hill"), (Key.Enter, "") })
        {
            Engine.Current.Input.Press(key);
            Engine.Current.Input.Type(letters);
            Engine.Current.Input.Release(key);
            game.PlaySeconds(0.5f);
        }
        Assert.Equal("Willow Hill", GameState.Get().HospitalName);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(800, 600)]
    public void The_arrow_of_a_lesson_doesnt_point_from_behind_an_open_panel(int width, int height)
    {
        Engine.Current.World.Camera.Resize(width, height);
        Engine.Current.Ui.Resize(width, height);
        LoadHospital(6, StepTag.expand_arrow);
        game.PlaySeconds(3);
        var syrupMachine = RotatableObject.CreateRotatableObject("SyrupLab", new Vector2i(54, 49), Rotation.North, RotatableObject.State.working)!;
        game.Map.engineController.MainCamera!.LookingAt = new Vector3(66, 0, 58);
        game.PlaySeconds(1);
        syrupMachine.OnClickWorking();
        game.PlaySeconds(1);
        var ui = Engine.Current.Ui;
        var arrowArea = ui.Find("Way there")!.Area;
        var panelArea = UIController.get.ActiveHover!.Holder.Area;
        Assert.False(arrowArea.Overlaps(panelArea));
        Assert.True(ui.IsInView(arrowArea.Centre));
    }

    [Theory]
    [InlineData(HospitalArea.Clinic, true)]
    [InlineData(HospitalArea.Laboratory, false)]
    public void Only_land_that_is_free_is_pointed_out_as_a_present(HospitalArea kind, bool isPresent)
    {
        LoadHospital(6, StepTag.expand_arrow);
        game.PlaySeconds(3);
        UIController.get.Popup<ExpandPopUpController>().Open(game.Map.GetArea(kind)!.areasToBuy.Find(static plot => plot.CanBuy())!);
        game.PlaySeconds(3);
        Assert.Equal(isPresent, TutorialUIController.Instance!.StepTargets.Any(static mark => mark.Element is not null));
        Assert.Equal(isPresent, (Engine.Current.Ui.Find("Tutorial cloud/Text") as Label)?.Text == Texts.Get("TUTORIAL/LAND_TAKE"));
    }

    [Theory]
    [InlineData("casa-limone-12", false)]
    [InlineData("honeycomb-house-14", true)]
    public void Land_for_sale_is_only_pointed_out_if_there_is_no_room_for_the_next_building(string hospital, bool isNeeded)
    {
        var save = DevelopSaveLoadController.Read(hospital)!;
        save.Level = 14;
        save.CoinAmount = 50000;
        save.TutorialStepTag = $"{StepTag.emma_on_Xray}";
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        game.PlaySeconds(3);
        Assert.Equal(isNeeded, !((RefactoredDrawerController)UIController.get.drawer!).HasSpaceFor("Xray"));
        UIController.get.Popup<ExpandPopUpController>().Open(game.Map.GetArea(HospitalArea.Clinic)!.areasToBuy.Find(static plot => plot.CanBuy())!);
        game.PlaySeconds(3);
        Assert.Equal(isNeeded, TutorialUIController.Instance!.StepTargets.Any(static mark => mark.Element?.Name == "Confirm"));
    }

    // In the first of these lessons, the text is "Click Collect until all tables are empty", so the button has to be there for the next click.
    [Theory]
    [InlineData(StepTag.elixir_collect_text, "waitingForUser/BaseElixir(1)/0.00", "Collect")]
    [InlineData(StepTag.elixir_seed_text_after, "empty/-", "BaseElixir(1)")]
    public void All_of_the_first_tables_can_be_filled_or_emptied_from_one_panel(StepTag step, string table, string button)
    {
        LoadHospital(2, StepTag.newspaper_1);
        for (var x = 56; x < 60; x++)
            RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(x, 53), Rotation.North, RotatableObject.State.working, table);
        PatientLessonTests.ShowStep(step);
        game.PlaySeconds(1);
        game.Map.FindRotatableObject(ProbeTable.ObjectTag)!.OnClickWorking();
        var targetCheck = Routines.Run(CheckTargets());
        for (var click = 0; click < 4; click++)
        {
            Assert.Equal(step, TutorialStatus.Runner.CurrentStepTag);
            game.PlaySeconds(1);
            game.Click($"ProbeTableHover/{button}");
        }
        targetCheck.Stop();
        game.PlaySeconds(1);
        Assert.NotEqual(step, TutorialStatus.Runner.CurrentStepTag);
        Assert.Null(UIController.get.ActiveHover);

        // The tutorial must keep pointing into the panel. Otherwise, the text in the speech bubble would change between two clicks.
        IEnumerator<float> CheckTargets()
        {
            while (TutorialStatus.Runner.CurrentStepTag == step)
            {
                Assert.DoesNotContain(TutorialUIController.Instance!.StepTargets, static mark => mark.Element is null);
                yield return Routines.NextFrame;
            }
        }
    }

    [Fact]
    public void Players_are_led_to_a_room_only_while_they_can_pay_for_it()
    {
        LoadHospital(14, StepTag.emma_on_Xray);
        Assert.Equal((true, false), CheckGuidance());
        // The player can't scroll the list, so the room stays in view.
        var xrayArea = Engine.Current.Ui.Find("BuildDrawer/Xray")!.Area;
        Engine.Current.Input.MovePointer(Engine.Current.Ui.ToPixels(xrayArea.Centre));
        Engine.Current.Input.TurnWheel(-10);
        game.PlaySeconds(1);
        Assert.Equal(xrayArea, Engine.Current.Ui.Find("BuildDrawer/Xray")?.Area);
        GameState.Get().SetCoinAmount(300);
        Assert.Equal((false, true), CheckGuidance());
        // When the player can pay for the room again, the drawer must show the right tab, because the player can't switch to another one.
        GameState.Get().SetCoinAmount(5000);
        game.PlaySeconds(2);
        Assert.NotNull(Engine.Current.Ui.Find("BuildDrawer/Xray"));
        Assert.Equal((true, false), CheckGuidance());
        // Players who have switched the tutorial off aren't led to a room.
        TutorialController.Instance!.Toggle(showTut: false);
        Assert.Equal((false, true), CheckGuidance());
        // Everything that later lessons would have unlocked is unlocked now.
        Assert.Equal(StepTag.SKIP_TUTORIALS_TO_THIS_STEP, TutorialStatus.Runner.CurrentStepTag);

        (bool IsLedToRoom, bool CanBuildOthers) CheckGuidance()
        {
            var drawer = (RefactoredDrawerController)UIController.get.drawer!;
            if (drawer.IsVisible) drawer.ToggleVisible();
            game.PlaySeconds(2);
            var isLedToRoom = TutorialUIController.Instance!.StepTargets.Any();
            drawer.ToggleVisible();
            game.PlaySeconds(1);
            drawer.SwitchToTab(1);
            game.PlaySeconds(0.5f);
            return (isLedToRoom, Engine.Current.Ui.Find("BuildDrawer/ProbTab") is not null);
        }
    }

    [Fact]
    public void The_hand_points_at_the_speech_bubble_if_a_click_on_the_card_doesnt_continue()
    {
        LoadHospital(3, StepTag.level_3);
        game.Map.AllObjects.OfType<HospitalRoom>().First().SpawnPersonInBedOnID(0);
        TutorialStatus.Runner.SetStep(StepTag.patient_card_open);
        game.PlaySeconds(0.5f);
        game.Map.AllObjects.OfType<HospitalRoom>().First().Beds[0].HandleTap();
        var ui = Engine.Current.Ui;
        for (var i = 0; i < 40 && !TutorialUIController.Instance!.InGameCloud.AsksToContinue; i++) game.PlaySeconds(0.1f);
        var medicine = ui.Find("PatientCardController/Medicine")!;
        // A click that comes too early, such as the second half of a double click on the patient, doesn't move the hand.
        Engine.Current.Input.ClickAt(ui.ToPixels(medicine.Area.Centre));
        game.PlaySeconds(4);
        Assert.Equal(StepTag.patient_card_text_1, TutorialStatus.Runner.CurrentStepTag);
        Assert.True(medicine.Area.Inset(-40).Contains(ui.Find("Pointing hand")!.Area.Centre));
        Engine.Current.Input.ClickAt(ui.ToPixels(medicine.Area.Centre));
        game.PlaySeconds(1);
        Assert.Equal(StepTag.patient_card_text_1, TutorialStatus.Runner.CurrentStepTag);
        Engine.Current.Input.ClickAt(ui.ToPixels(ui.Find("Pointing hand")!.Area.Centre));
        game.PlaySeconds(1);
        Assert.Equal(StepTag.patient_card_text_2, TutorialStatus.Runner.CurrentStepTag);
    }

    [Fact]
    public void Players_who_already_have_a_kettle_are_not_told_to_build_one()
    {
        LoadHospital(3, StepTag.level_3);
        game.Map.AllObjects.OfType<HospitalRoom>().First().SpawnPersonInBedOnID(0);
        RotatableObject.CreateRotatableObject("SyrupLab", new Vector2i(58, 55), Rotation.North, RotatableObject.State.working);
        TutorialStatus.Runner.SetStep(StepTag.patient_card_open);
        game.PlaySeconds(0.5f);
        Assert.Equal(StepTag.syrup_production_start, TutorialStatus.Runner.CurrentStepTag);
    }

    [Fact]
    public void Players_who_cannot_pay_are_told_the_price_even_if_another_popup_interrupts()
    {
        LoadHospital(5, StepTag.green_doc_add_text, static save => save.CoinAmount = 36);
        game.PlaySeconds(3);
        Assert.Equal((false, true), InterruptWithPopup());
        game.PlaySeconds(15);
        Assert.Equal((false, false), InterruptWithPopup());

        (bool IsCloudVisibleMeanwhile, bool IsCloudVisibleAfterwards) InterruptWithPopup()
        {
            UIController.get.ExitPopUp.Show();
            game.PlaySeconds(3);
            var isVisibleMeanwhile = Engine.Current.Ui.Find("Tutorial cloud") is not null;
            UIController.get.ExitPopUp.ButtonExit();
            game.PlaySeconds(2);
            return (isVisibleMeanwhile, Engine.Current.Ui.Find("Tutorial cloud") is not null);
        }
    }

    [Theory]
    [InlineData("wooden_bench", "wooden_bench", false)]
    [InlineData("", "potted_fern", true)]
    public void The_drawer_can_be_scrolled_away_from_decorations_only_if_the_player_owns_none(string storedObject, string expectedObject, bool canScroll)
    {
        LoadHospital(14, StepTag.emma_on_Xray);
        GameState.Get().SetCoinAmount(300);
        game.PlaySeconds(2);
        if (storedObject.Length > 0) BaseGameState.StoredObjects[storedObject] = 1;
        var drawer = (RefactoredDrawerController)UIController.get.drawer!;
        drawer.SetDrawerPatioMode(patioModeOn: true);
        drawer.ToggleVisible();
        game.PlaySeconds(1);
        var area = Engine.Current.Ui.Find($"BuildDrawer/{expectedObject}")!.Area;
        Engine.Current.Input.MovePointer(Engine.Current.Ui.ToPixels(area.Centre));
        Engine.Current.Input.TurnWheel(-10);
        game.PlaySeconds(1);
        Assert.Equal(canScroll, Engine.Current.Ui.Find($"BuildDrawer/{expectedObject}")?.Area != area);
    }

    [Theory]
    [InlineData(9, StepTag.Vip_Room_Unpack, typeof(VipRoom), 500)]
    [InlineData(12, StepTag.kids_unlocked, typeof(Playground), 1000)]
    public void Players_are_led_to_a_renovation_only_if_they_can_pay_for_it(int level, StepTag step, Type building, int price)
    {
        LoadHospital(level, step);
        Engine.Current.Scenes.Root.GetAllInChildren<ExternalRoom>().First(building.IsInstanceOfType).Clicked();
        game.PlaySeconds(2);
        foreach (var coins in (int[])[price, price - 1])
        {
            GameState.Get().SetCoinAmount(coins);
            Assert.Equal(coins == price, TutorialUIController.Instance!.StepTargets.Any());
        }
    }

    [Theory]
    [InlineData(StepTag.epidemy_emma, "WaitingForRenovation", StepTag.epidemy_emma, false)]   // The player may prefer to save the coins.
    [InlineData(StepTag.epidemy_emma, "Renovating", StepTag.epidemy_emma, false)]
    [InlineData(StepTag.epidemy_emma, "WaitingForUser", StepTag.epidemy_emma, true)]
    [InlineData(StepTag.epidemy_starting, "WaitingForUser", StepTag.epidemy_emma, true)]   // from an older version, which didn't point at the bow
    [InlineData(StepTag.epidemy_starting, "Enabled", StepTag.epidemy_starting, false)]
    [InlineData(StepTag.level_18, "WaitingForUser", StepTag.level_18, false)]
    public void The_epidemic_centre_is_pointed_out_when_it_can_be_unwrapped(StepTag savedStep, string state, StepTag expectedStep, bool isPointedOut)
    {
        LoadHospital(17, savedStep, save => save.EpidemyData = [state, "60", "False", "False", "90000"]);
        GameState.Get().SetCoinAmount(10000);
        game.PlaySeconds(2);
        Assert.Equal((expectedStep, isPointedOut), (TutorialStatus.Runner.CurrentStepTag, TutorialUIController.Instance!.StepTargets.Any()));
        if (!isPointedOut) return;
        game.Map.GetBuilding<EpidemyObjectController>()!.Clicked();
        game.PlaySeconds(2);
        Assert.Equal(StepTag.epidemy_starting, TutorialStatus.Runner.CurrentStepTag);
    }

    [Fact]
    public void Leo_flies_home_even_while_another_popup_is_open()
    {
        LoadHospital(8, StepTag.vip_tease_leo1);
        var vipSystem = game.Map.GetBuilding<VipRoom>()!.VIPSystem;
        vipSystem.SpawnVipTease();
        for (var i = 0; i < 60 && !vipSystem.HasLeoGreeted; i++) game.PlaySeconds(1);
        Assert.True(vipSystem.HasLeoGreeted);
        UIController.get.Popup<SettingsPopup>().Show();
        vipSystem.MoveVipToHeliTease();
        game.PlaySeconds(20);
        Assert.Null(vipSystem.currentVip);
    }

    // If the tutorial didn't lead players back, they might forget the villa while they collect the tools for it, or use up the tools to enlarge
    // the storage.
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Players_who_have_all_tools_for_the_villa_are_led_back_to_it_once(bool isRenovated)
    {
        LoadHospital(23, StepTag.maternity_waiting_for_start_renew, static save => save.CoinAmount = 9000);
        GiveTools(hammers: 20, spanners: 19);
        Assert.False(TutorialUIController.Instance!.StepTargets.Any());
        GiveTools(hammers: 0, spanners: 1);
        Assert.Null(Assert.Single(TutorialUIController.Instance.StepTargets).Element);
        game.Map.GetBuilding<MaternityWard>()!.Clicked();
        game.PlaySeconds(1);
        Assert.Equal("Unlock now", TutorialUIController.Instance.StepTargets.First().Element?.Name);
        if (isRenovated) game.Click("LockedFeatureArtPopUpController/Unlock now"); else UIController.get.TopPopUp!.OnBackKey();
        game.PlaySeconds(2);
        Assert.Equal(StepTag.maternity_waiting_for_build_end, TutorialStatus.Runner.CurrentStepTag);
        Assert.False(TutorialUIController.Instance.StepTargets.Any());

        void GiveTools(int hammers, int spanners)
        {
            foreach (var (tool, amount) in ((int, int)[])[(1, hammers), (2, spanners)])
                GameState.Get().AddResource(new MedicineRef(MedicineType.Special, tool), amount, canExceedLimit: true, EconomySource.DebugCheats);
            game.PlaySeconds(2);
        }
    }

    [Theory]
    [InlineData("null/0/3/0/empty", StepTag.garden_text, 12)]
    [InlineData("BasePlant(0)/9/3/3/producing", StepTag.level_16, 0)]
    public void The_first_seed_is_a_present_and_players_who_have_already_sown_are_not_told_how(string patch, StepTag step, int coins)
    {
        LoadHospital(15, StepTag.garden_text, save =>
        {
            save.CoinAmount = 0;
            save.Plantation = [patch];
        });
        Assert.Equal((step, coins), (TutorialStatus.Runner.CurrentStepTag, GameState.Get().GetCoinAmount()));
    }

    [Fact]
    public void The_price_beside_a_dragged_seed_applies_to_the_next_patch()
    {
        LoadHospital(15, StepTag.garden_text, static save => save.Plantation = ["null/0/3/0/empty", "null/0/3/0/empty", "null/0/3/0/empty"]);
        var input = Engine.Current.Input;
        var ui = Engine.Current.Ui;
        var patches = AllFeatures.Get<MedicinalGarden>().Garden!.OpenPatches.ToArray();
        patches[0].ShowHover();
        game.PlaySeconds(1);
        input.MovePointer(ui.ToPixels(ui.Find("PlantationPatchHover/BasePlant(0)/Hand")!.Area.Centre));
        game.PlaySeconds(0.1f);
        input.Press(MouseButton.Left);
        game.PlaySeconds(0.1f);
        var coins = GameState.Get().GetCoinAmount();
        foreach (var patch in patches.Take(3))
        {
            var price = int.Parse(((Label)ui.Find("PlantationPatchTool/Info/Price")!).Text, CultureInfo.InvariantCulture);
            input.MovePointer(Engine.Current.World.Camera.WorldToPixel(patch.Object.WorldPosition + new Vector3(0, 0.25f, 0)));
            game.PlaySeconds(0.1f);
            Assert.Equal((EPatchState.producing, coins -= price), (patch.PatchState, GameState.Get().GetCoinAmount()));
        }
        input.Release(MouseButton.Left);
        Assert.Equal(5000 - 2 * ((BasePlantInfo)new MedicineRef(MedicineType.BasePlant, 0).Entry).Price, coins);
    }

    [Theory]
    [InlineData("honeycomb-house-14", "Xray")]
    [InlineData("puddle-lane-13", "Xray")]
    [InlineData("sonnenhang-13", "Xray")]
    [InlineData("silberbach-38", "potted_fern")]
    [InlineData("orchid-palace-46", "LightBlueCan")]
    public void An_object_only_fits_where_it_shuts_nobody_in(string hospital, string tag)
    {
        var save = DevelopSaveLoadController.Read(hospital)!;
        save.Level = Math.Max(save.Level, 14);
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        game.PlaySeconds(0.5f);
        var drawer = (RefactoredDrawerController)UIController.get.drawer!;
        Assert.True(drawer.ShowItem(tag));
        game.PlaySeconds(1);
        ((Button)Engine.Current.Ui.Find($"BuildDrawer/{tag}/Hand")!).Clicked!();
        game.PlaySeconds(1);
        Assert.Equal(drawer.HasSpaceFor(tag), game.Map.DraggedObject!.Get<RotatableObject>()!.ProperlySet);
    }

    [Fact]
    public void Looking_for_room_for_an_object_doesnt_tell_the_player_why_other_places_are_refused()
    {
        LoadHospital(5, StepTag.elixir_mixer_add);
        Assert.True(((RefactoredDrawerController)UIController.get.drawer!).HasSpaceFor("2xBedsRoom"));
        Engine.Current.Input.Press(Key.Enter);
        game.PlaySeconds(0.1f);
        Assert.Null(MessageController.instance!.lastMessage);
    }

    [Theory]
    [InlineData("puddle-lane-13")]
    [InlineData("sonnenhang-13")]
    public void The_land_that_players_are_advised_to_buy_makes_room_for_the_object(string hospital)
    {
        const string Xray = "Xray";
        var save = DevelopSaveLoadController.Read(hospital)!;
        save.Level = 14;
        save.CoinAmount = 50000;
        save.TutorialStepTag = $"{StepTag.emma_on_Xray}";
        save.maxGameVersion = Device.GameVersion;
        game.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        game.PlaySeconds(4);
        for (var popup = 0; popup < 5; popup++)
        {
            UIController.get.ExitAllPopUps(ignoreUpdateRewardPopup: true);
            game.PlaySeconds(2);
        }
        var drawer = (RefactoredDrawerController)UIController.get.drawer!;
        Assert.False(drawer.HasSpaceFor(Xray));
        var markPosition = TutorialUIController.Instance!.StepTargets.First().Position;
        game.Map.OnTilePress(new Vector2i((int)markPosition.X, (int)markPosition.Z));
        game.PlaySeconds(2);
        Assert.Equal("Confirm", TutorialUIController.Instance.StepTargets.First().Element?.Name);
        Assert.True(game.Map.ConfirmPurchase(onBought: null, onResigned: null));
        Assert.True(drawer.HasSpaceFor(Xray));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(4, false)]
    public void Arrows_point_at_the_VIP_ward_only_until_the_player_has_opened_its_upgrades(int pagesRead, bool hasArrow)
    {
        LoadHospital(12, StepTag.level_12,
            save => save.NonLinearCompletion = string.Concat(Enumerable.Range(1, pagesRead).Select(static page => $"NL_vip_upgrade_{page}*True*")));
        game.PlaySeconds(2);
        Assert.Equal(hasArrow, game.Map.GetBuilding<VipSign>()!.ArrowButton is not null);
    }

    [Theory]
    [InlineData(5, StepTag.elixir_mixer_add, StepTag.elixir_mixer_add)]
    // Popups may wait while this lesson's patient is on the way, but not after that, because the player may take days to open the patient's card.
    [InlineData(14, StepTag.diagnose_spawn, StepTag.diagnose_open_patient_card)]
    public void A_popup_that_opens_by_itself_doesnt_wait_until_the_player_has_done_what_a_lesson_asks_for(int level, StepTag saved, StepTag asking)
    {
        LoadHospital(level, saved);
        for (var second = 0; second < 300 && !TutorialUIController.Instance!.InGameCloud.IsShown; second++) game.PlaySeconds(1);
        Assert.Equal(asking, TutorialStatus.Runner.CurrentStepTag);
        var hasOpened = false;
        Routines.Run(HospitalUIController.OpenWhenIdle(_ => hasOpened = true), realTime: true);
        game.PlaySeconds(10);
        // At higher levels, the login calendar opens first.
        Assert.True(hasOpened || UIController.get.isAnyPopupActive());
    }

    [Fact]
    public void During_a_lesson_a_cards_build_button_only_leads_to_the_requested_object()
    {
        LoadHospital(5, StepTag.elixir_mixer_add);
        var drawer = (RefactoredDrawerController)UIController.get.drawer!;
        Assert.Equal((false, false), (drawer.ShowItem("potted_fern"), drawer.IsVisible));
        Assert.Equal((true, true), (drawer.ShowItem("ElixirLab"), drawer.IsVisible));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Newcomers_are_only_led_to_a_building_if_there_is_room_for_it(bool isCrowded)
    {
        LoadHospital(5, StepTag.level_6, static save => save.ReceptionLevel = 1);
        game.Map.FindRotatableObject(CoverController.ObjectTag)?.IsoDestroy();
        RotatableObject.CreateRotatableObject("BlueDoc", new Vector2i(30, 35), Rotation.North, RotatableObject.State.working);
        if (isCrowded) PlaceFerns(HospitalArea.Clinic, distance: 3);
        game.PlaySeconds(1);
        Assert.Equal(isCrowded ? "nothing" : "Build", TutorialUIController.Instance!.GetIdleTarget!() is { } target ? target.Element?.Name : "nothing");
    }

    [Fact]
    public void Newcomers_without_room_for_another_doctor_are_still_led_to_a_missing_machine()
    {
        LoadHospital(4, StepTag.level_6, static save => save.ReceptionLevel = 1);
        game.Map.FindRotatableObject(CoverController.ObjectTag)?.IsoDestroy();
        RotatableObject.CreateRotatableObject("BlueDoc", new Vector2i(30, 35), Rotation.North, RotatableObject.State.working);
        PlaceFerns(HospitalArea.Clinic, distance: 3);
        var ward = game.Map.AllObjects.OfType<HospitalRoom>().First();
        ward.SpawnPersonInBedOnID(0)!.Info.WasPatientCardSeen = true;
        game.PlaySeconds(1);
        Assert.NotNull(ward.SuggestedPurchase);
        Assert.Equal("Build", TutorialUIController.Instance!.GetIdleTarget!()?.Element?.Name);
    }

    /// <summary>Places so many ferns on the player's land that nothing larger than the space between them fits there any more.</summary>
    void PlaceFerns(HospitalArea area, int distance)
    {
        foreach (var tile in game.Map.GetArea(area)!.avaiableAreas.SelectMany(static land => land.rect.Tiles).ToArray())
            if (tile.x % distance + tile.y % distance == 0)
                RotatableObject.CreateRotatableObject("potted_fern", tile, Rotation.North, RotatableObject.State.working);
    }

    [Fact]
    public void Players_without_room_are_told_to_move_something_before_land_is_for_sale()
    {
        const string Mixer = "ElixirLab";
        LoadHospital(5, StepTag.elixir_mixer_add);
        PlaceFerns(HospitalArea.Laboratory, distance: 2);
        var drawer = (RefactoredDrawerController)UIController.get.drawer!;
        Assert.False(drawer.HasSpaceFor(Mixer));
        drawer.ToggleVisible();
        game.PlaySeconds(4);
        Assert.Equal($"{Texts.Get(GameData.Current.ObjectInfos.Find(Mixer)!.ShopTitle)}: {Texts.Get("TUTORIAL/BUILD_CROWDED")}",
            (Engine.Current.Ui.Find("Tutorial cloud/Text") as Label)?.Text);
        game.Map.engineController.MainCamera!.LookingAt = TutorialUIController.Instance!.StepTargets.First().Position;
        game.PlaySeconds(1);
        Engine.Current.Input.Press(Key.Enter);
        Engine.Current.Input.Release(Key.Enter);
        game.PlaySeconds(1);
        Assert.NotNull(game.Map.DraggedObject);
        game.Map.CancelDrag();
        var removedObstacles = 0;
        for (; removedObstacles < 9 && !drawer.HasSpaceFor(Mixer); removedObstacles++) drawer.FindObstacleFor(Mixer)!.IsoDestroy();
        Assert.InRange(removedObstacles, 1, 8);
    }
}
