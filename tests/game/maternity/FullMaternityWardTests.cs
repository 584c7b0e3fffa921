using Wendmoor.Maternity;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Tests;

public sealed class FullMaternityWardTests : IDisposable
{
    readonly TestWardWithMothers ward = new(isFirstMother: false, hasAllRooms: true);

    public void Dispose() => ward.Dispose();

    static readonly MedicineRef[] vitamins = [.. Enumerable.Range(0, 4).Select(static id => new MedicineRef(MedicineType.Vitamins, id))];

    static (int Coins, int Diamonds, int Level, int Experience) PlayerState =>
        (TestWardWithMothers.Player.Coins, TestWardWithMothers.Player.Diamonds, TestWardWithMothers.Player.maternityLevel,
        TestWardWithMothers.Player.ExperienceAmount);

    [Fact]
    public void A_waiting_room_that_doesnt_fit_on_the_map_leaves_the_places_of_other_rooms_to_them()
    {
        ward.SimulateAbsence(60);
        ward.PutMother(bed: 2, "IL!LabourRoomSunflower!3600");
        var save = ward.CreateSave();
        var lines = save.MaternityClinicObjectsData!;
        var index = lines.FindIndex(static line => line.StartsWith("WaitingRoomSunflower", StringComparison.Ordinal));
        lines[index] = lines[index].Replace("(60,48)", "(5,5)");
        ward.Load(save);
        Assert.Equal((5, IL), (Mothers.Current.LabourRooms.Count, ward.Beds.Single(static bed => bed.Room.Tag == "WaitingRoomSunflower").Patient!.Tag));
    }

    [Fact]
    public void Killing_the_game_after_each_step_for_five_days_loses_nobody_and_pays_only_once()
    {
        const int VisitInterval = 60 * 60, Days = 5, MaxStay = 3 * 24 * 3600;
        Dictionary<string, int> arrivalTimes = [], presentsPerMother = [];
        HashSet<MaternityPatientStateTag> savedTags = [];
        HashSet<int> babySexes = [];
        for (var time = 0; time < Days * 24 * 3600; time += VisitInterval)
        {
            ward.SimulateAbsence(VisitInterval);
            ward.PlaySeconds(0.1f);
            for (var i = 0; i < ward.Beds.Count; i++)
            {
                if (ward.Beds[i].Patient is not { } mother) continue;
                var id = mother.ID;
                var tag = mother.Tag;
                var stateBefore = PlayerState;
                arrivalTimes.TryAdd(id, time);
                Assert.True(time - arrivalTimes[id] < MaxStay, $"{id} does not get beyond {mother.AI.State!.SaveToString()}.");
                foreach (var vitamin in vitamins) TestWardWithMothers.Player.AddResource(vitamin, 9, canExceedLimit: true, EconomySource.DebugCheats);
                if (mother.CareStep is not { DiamondPrice: 0, ButtonAction: { } action }) continue;
                action(null);
                if (tag == WFDR) ward.PlaySeconds(1);
                if (mother.Baby is { } baby) babySexes.Add(baby.Sex);
                if (tag == WFCR)
                {
                    presentsPerMother[id] = presentsPerMother.GetValueOrDefault(id) + 1;
                    if (PlayerState.Level == stateBefore.Level) Assert.InRange(PlayerState.Coins - stateBefore.Coins, 50, 100);
                }
                // Save the game and load it again, as if it had been killed right after a save.
                savedTags.UnionWith(ward.Beds.Select(static bed => bed.Patient?.Tag ?? NULL));
                var stateAfter = PlayerState;
                var motherIds = ward.Beds.Select(static bed => bed.Patient?.ID).ToArray();
                ward.Load(ward.CreateSave());
                Assert.Equal(stateAfter, PlayerState);
                Assert.Equal(motherIds, ward.Beds.Select(static bed => bed.Patient?.ID));
            }
        }
        Assert.All(presentsPerMother.Values, static count => Assert.Equal(1, count));
        // Another test covers GTWR, the state of mothers on their way to the waiting room.
        Assert.Empty(Enum.GetValues<MaternityPatientStateTag>().Except([.. savedTags, NULL, GTWR]));
        Assert.InRange(presentsPerMother.Count, 25, 60);
        Assert.Equal(2, babySexes.Count);
    }

    [Fact]
    public void The_ward_goes_on_even_if_its_saved_texts_are_damaged()
    {
        string[] states = ["IDQ!@!5", "ID!@!300", "WFL!@!900", "IL!LabourRoomLavender!900", "B!@!900"];
        for (var i = 0; i < states.Length; i++) ward.PutMother(i, states[i].Replace("@", ward.Beds[i].Room.Tag, StringComparison.Ordinal));
        var validSave = SaveLoadController.ToJson(ward.CreateSave());
        var random = new Random(7);
        for (var i = 0; i < DamageCount; i++)
        {
            var save = SaveLoadController.FromJson(validSave);
            var texts = i % 3 == 0 ? save.MaternityClinicObjectsData! : save.MaternityPatients;
            for (var damage = 0; damage < 3; damage++)
            {
                var line = random.Next(texts.Count);
                var otherText = texts[random.Next(texts.Count)];
                var position = random.Next(texts[line].Length);
                texts[line] = random.Next(4) switch
                {
                    0 => texts[line][..position],
                    1 => texts[line].Remove(position, 1),
                    2 => texts[line][..position] + "!^;@/-9#"[random.Next(8)] + texts[line][position..],
                    _ => texts[line][..position] + otherText[Math.Min(position, otherText.Length)..],
                } + " ";
            }
            ward.Load(save);
            ward.PlaySeconds(0.1f);
            ward.SimulateAbsence(4000);
            ward.Load(ward.CreateSave());
        }
        ward.PlaySeconds(1);
        Assert.NotEmpty(ward.Beds);
    }

    [Fact]
    public void Mothers_who_are_here_together_can_be_told_apart() =>
        Assert.Equal(5, ward.Beds.Select(static bed => bed.Patient!.Info.Looks)
            .Select(static looks => Art.Wardrobe.GetLook(Art.PersonGroup.Mother, looks.Race, looks.Gender, looks.Head, 0, 0).Head)
            .Select(static head => (head.Hair, head.Wear)).Distinct().Count());

    const int DamageCount = 60;

    [Fact]
    public void The_blood_test_takes_three_mothers_who_get_their_turns_even_while_nobody_plays()
    {
        for (var i = 0; i < 4; i++) ward.PutMother(i, $"WFSTD!{ward.Beds[i].Room.Tag}");
        var mothers = ward.Beds.Select(static bed => bed.Patient!).ToArray();
        for (var i = 0; i < 4; i++) mothers[i].CareStep.ButtonAction!(null);
        Assert.Equal([MaternityPatientStateTag.ID, IDQ, IDQ, WFSTD], mothers.Take(4).Select(static mother => mother.Tag));
        var testSeconds = MaternityCoreLoopParametersHolder.BloodTestTime;
        ward.SimulateAbsence(2 * testSeconds + 100);
        Assert.Equal([WFDR, WFDR, MaternityPatientStateTag.ID, WFSTD], mothers.Take(4).Select(static mother => mother.Tag));
        Assert.InRange(mothers[2].TimeLeft, testSeconds - 101, testSeconds - 99);
    }

    [Fact]
    public void A_mother_queued_while_the_clock_was_ahead_doesnt_move_behind_later_ones()
    {
        ward.PutMother(bed: 0, $"ID!{ward.Beds[0].Room.Tag}!600");
        ward.PutMother(bed: 1, $"IDQ!{ward.Beds[1].Room.Tag}!{DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()}");
        ward.PutMother(bed: 2, $"WFSTD!{ward.Beds[2].Room.Tag}");
        ward.Beds[2].Patient!.CareStep.ButtonAction!(null);
        Assert.Equal(ward.Beds.Take(3).Select(static bed => bed.Patient), ward.BloodTestRoom.Queue.Mothers);
    }

    [Theory]
    [InlineData("WFL", "WaitingRoom", GTLR)]
    [InlineData("IL", "LabourRoom", RTWR)]
    [InlineData("B", "WaitingRoom", GO)]
    public void Diamonds_end_only_the_stage_and_the_mother_for_which_they_were_offered(string state, string room, MaternityPatientStateTag nextTag)
    {
        for (var i = 0; i < 2; i++) ward.PutMother(i, $"{state}!{ward.Beds[i].Room.Tag.Replace("WaitingRoom", room, StringComparison.Ordinal)}!3000");
        var firstMother = ward.Beds[0].Patient!;
        var secondMother = ward.Beds[1].Patient!;
        var initialDiamonds = TestWardWithMothers.Player.Diamonds;
        var offer = firstMother.CareStep;
        var secondsLeft = secondMother.TimeLeft;
        Assert.InRange(offer.DiamondPrice, 1, 1000);
        offer.ButtonAction!(null);
        Assert.Equal((nextTag, initialDiamonds - offer.DiamondPrice, secondsLeft),
            (firstMother.Tag, TestWardWithMothers.Player.Diamonds, secondMother.TimeLeft));
        // The offer was for the previous stage, so it has no effect any more.
        offer.ButtonAction!(null);
        Assert.Equal((nextTag, initialDiamonds - offer.DiamondPrice, secondsLeft),
            (firstMother.Tag, TestWardWithMothers.Player.Diamonds, secondMother.TimeLeft));
    }

    sealed class FakeTransactionMaker : IDiamondTransactionMaker
    {
        readonly Guid id = IDiamondTransactionMaker.NewID();
        public void InitializeID() { }
        public void EraseID() { }
        public Guid GetID() => id;
    }

    [Fact]
    public void A_second_tap_at_the_blood_test_never_buys_the_next_mothers_test()
    {
        for (var i = 0; i < 2; i++) ward.PutMother(i, $"WFSTD!{ward.Beds[i].Room.Tag}");
        foreach (var bed in ward.Beds.Take(2)) bed.Patient!.CareStep.ButtonAction!(null);
        DiamondTransactionController.Instance.ToggleSystem(true);
        var panel = new FakeTransactionMaker();
        var initialDiamonds = TestWardWithMothers.Player.Diamonds;
        ward.BloodTestRoom.HealNow(panel);
        Assert.Equal(MaternityPatientStateTag.ID, ward.Beds[0].Patient!.Tag);
        ward.SimulateAbsence(MaternityCoreLoopParametersHolder.BloodTestTime);
        ward.BloodTestRoom.HealNow(panel);
        Assert.Equal((WFDR, MaternityPatientStateTag.ID, initialDiamonds),
            (ward.Beds[0].Patient!.Tag, ward.Beds[1].Patient!.Tag, TestWardWithMothers.Player.Diamonds));
        ward.BloodTestRoom.HealNow(panel);
        ward.BloodTestRoom.HealNow(panel);
        Assert.Equal(WFDR, ward.Beds[1].Patient!.Tag);
    }

    [Fact]
    public void A_mother_takes_all_her_vitamins_out_of_the_stock_or_none()
    {
        ward.PutMother(bed: 0, $"WFC!{ward.Beds[0].Room.Tag}");
        foreach (var (addedAmount, tag, remainingAmount) in new[] { (2, WFC, 2), (2, WFL, 1) })
        {
            TestWardWithMothers.Player.AddResource(vitamins[0], addedAmount, canExceedLimit: true, EconomySource.DebugCheats);
            ward.Beds[0].Patient!.CareStep.ButtonAction!(null);
            Assert.Equal((tag, remainingAmount), (ward.Beds[0].Patient!.Tag, TestWardWithMothers.Player.GetCureCount(vitamins[0])));
        }
    }

    [Fact]
    public void A_tap_on_one_mothers_card_never_buys_anything_for_another()
    {
        for (var i = 0; i < 2; i++) ward.PutMother(i, $"WFL!{ward.Beds[i].Room.Tag}!900");
        DiamondTransactionController.Instance.ToggleSystem(true);
        var card = new FakeTransactionMaker();
        var initialDiamonds = TestWardWithMothers.Player.Diamonds;
        foreach (var bed in ward.Beds.Take(2)) bed.Patient!.CareStep.ButtonAction!(card);
        Assert.Equal(initialDiamonds, TestWardWithMothers.Player.Diamonds);
    }
}

/// <summary>Tests of the ward's user interface, such as the mothers' cards and the nurses' card.</summary>
public sealed class MotherScreenTests : IDisposable
{
    readonly TestWardWithMothers ward = new(isFirstMother: false, hasAllRooms: true);

    public void Dispose() => ward.Dispose();

    [Theory]
    [InlineData("WFSTD!WaitingRoomBlueOrchid")]
    [InlineData("WFC!WaitingRoomBlueOrchid")]
    [InlineData("WFL!WaitingRoomBlueOrchid!1800")]
    [InlineData("IL!LabourRoomBlueOrchid!100")]
    [InlineData("B!WaitingRoomBlueOrchid!100")]
    [InlineData("GO!(53,69)!940.5!1200")]
    public void A_mothers_card_is_cheap_to_draw_and_can_be_used_by_keys_alone(string state)
    {
        var hub = ward.CreateUserInterface();
        ward.PutMother(bed: 0, state);
        ward.PlaySeconds(1);
        Ui.ScreenCheck.AssertUsable(hub, Step, hub => hub.Popup<MaternityPatientCardController>().Open(ward.FirstBed));
        Ui.ScreenCheck.AssertUsable(hub, Step, hub => hub.Popup<MaternityNurseRoomCardController>().Open());
        if (ward.FirstMother.Baby is not null) Ui.ScreenCheck.AssertUsable(hub, Step, hub => hub.Popup<BabyPopupUI>().Open(ward.FirstMother));
    }

    [Theory]
    [InlineData("WFSTD!WaitingRoomBlueOrchid", 100, true)]
    [InlineData("WFSTD!WaitingRoomBlueOrchid", 1, false)]
    [InlineData("ID!WaitingRoomBlueOrchid!600", 100, false)]
    [InlineData("WFC!WaitingRoomBlueOrchid", 100, false)]
    public void The_lesson_marks_a_button_on_her_card_only_if_it_costs_no_diamonds(string state, int coins, bool isButtonMarked)
    {
        ward.PutMother(bed: 0, state);
        var record = ward.CreateSave();
        record.MaternityTutorialStepTag = nameof(StepTag.maternity_scenario_a_ended);
        record.CoinAmount = coins;
        TutorialStatus.IsTutorialAvailable = true;
        var hub = ward.CreateUserInterface();
        ward.Load(record);
        hub.Popup<MaternityPatientCardController>().Open(ward.FirstBed);
        ward.PlaySeconds(1);
        Assert.Equal(isButtonMarked, Wendmoor.TutorialSystem.TutorialUIController.Instance!.ClickTargets.Any());
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void Paint_and_decorations_come_with_the_wards_third_level(int level, bool isOpen)
    {
        var record = ward.CreateSave();
        record.MaternityLevel = level;
        var drawer = ward.CreateUserInterface().drawer!;
        ward.Load(record);
        drawer.ToggleVisible();
        ward.PlaySeconds(1);
        foreach (var button in (string[])["SubTab 2", "Tab 2"])
        {
            ((Button)ward.Engine.Ui.Find($"BuildDrawer/{button}")!).Click();
            ward.PlaySeconds(1);
            Assert.Equal(!isOpen, ward.Engine.Ui.Find("BuildDrawer/WaitingRoomBlueOrchid") is not null);
        }
    }

    [Fact]
    public void The_help_button_of_an_alert_also_works_in_the_ward()
    {
        var hub = ward.CreateUserInterface();
        Routines.Run(hub.alertPopUp.Open(AlertType.NO_INTERNET_CONNECTION), realTime: true);
        ward.PlaySeconds(1);
        hub.alertPopUp.ButtonHelpAndSupport();
        ward.PlaySeconds(1);
        Assert.True(hub.Popup<SupportPopup>().IsVisible);
    }

    [Fact]
    public void The_nurses_end_the_cuddling_and_leave_the_present_to_the_player()
    {
        var hub = ward.CreateUserInterface();
        ward.PutMother(bed: 0, "B!WaitingRoomBlueOrchid!3600");
        ward.PlaySeconds(1);
        hub.Popup<MaternityNurseRoomCardController>().Open();
        ward.PlaySeconds(1);
        var initialDiamonds = TestWardWithMothers.Player.Diamonds;
        var price = ward.FirstMother.NurseRoomCareStep!.DiamondPrice;
        Assert.True(price > 0);
        PressActionButton();
        Assert.Equal((MaternityPatientStateTag.WFCR, initialDiamonds - price), (ward.FirstMother.Tag, TestWardWithMothers.Player.Diamonds));
        // Now the button only opens the mother's card.
        PressActionButton();
        Assert.Equal(MaternityPatientStateTag.WFCR, ward.FirstMother.Tag);
        Assert.IsType<MaternityPatientCardController>(Assert.Single(hub.ActivePopUps));

        void PressActionButton()
        {
            ((Button)Engine.Current.Ui.Find("MaternityNurseRoomCardController/Do it")!).Clicked!();
            ward.PlaySeconds(1);
        }
    }

    [Fact]
    public void Nurses_and_rooms_lead_to_the_card_of_the_right_mother_which_says_what_she_needs()
    {
        var hub = ward.CreateUserInterface();
        for (var i = 0; i < 2; i++) ward.PutMother(i, $"WFC!{ward.Beds[i].Room.Tag}");
        hub.Popup<MaternityNurseRoomCardController>().Open();
        ward.PlaySeconds(1);
        hub.Popup<MaternityNurseRoomCardController>().SetCurrent(ward.Beds[1]);
        FindElement<Button>("MaternityNurseRoomCardController/Do it").Clicked!();
        ward.PlaySeconds(1);
        Assert.Same(ward.Beds[1], hub.Popup<MaternityPatientCardController>().currentModel);
        Assert.Equal(("0/3", $"{ward.Beds[1].Patient!.StageExperience}"), (GetText("Vitamin 0/Amount"), GetText("Points")));
        ward.Beds[2].Room.GetLabourRoom()!.OnClickWorking();
        ward.PlaySeconds(1);
        Assert.Same(ward.Beds[2], hub.Popup<MaternityPatientCardController>().currentModel);
        // The small card of the first mother shows that she has reached the third stage in the meantime.
        ward.FirstMother.Notify(StateNotifications.CuresDelivered, parameters: null);
        ward.PlaySeconds(1);
        Assert.Equal("3", GetText("Bed/Below"));

        static T FindElement<T>(string path) where T : Element => (T)Engine.Current.Ui.Find(path)!;
        static string GetText(string label) => FindElement<Label>($"MaternityPatientCardController/{label}").Text;
    }

    [Fact]
    public void Rewards_fly_to_the_counters_of_the_ward()
    {
        ward.CreateUserInterface();
        BaseResourceParser.CreateGiftableFromString("coin;||5#coin1", EconomySource.DailyRewards)!.SpawnParticle(default);
        Assert.Contains(ward.Engine.Ui.Toasts.Children, static element => element.Name == "Gift");
    }

    void Step(int steps) => ward.PlaySeconds(steps / 30f);
}

public sealed class MotherPresentTests : IDisposable
{
    readonly TestWardWithMothers ward = new(isFirstMother: false);

    public void Dispose() => ward.Dispose();

    static List<BaseGiftableResource> OpenPresents(params (string Key, string Value)[] settings)
    {
        var response = new Dictionary<string, object?>
        { ["iapProduct"] = "x", ["lootBoxType"] = "", ["lootBoxStandardBooster"] = "", ["lootBoxPremiumBooster"] = "" };
        foreach (var (key, value) in settings) response[key] = value;
        MaternityBoxRewardGenerator.Initialize(response);
        return [.. Enumerable.Range(0, 200).SelectMany(static _ => MaternityBoxRewardGenerator.Get())];
    }

    [Fact]
    public void The_usual_present_is_50_to_100_coins_and_a_few_tools()
    {
        for (var i = 0; i < 50; i++)
        {
            var contents = MaternityBoxRewardGenerator.Get();
            Assert.InRange(contents[0].GetGiftAmount(), 50, 100);
            Assert.InRange(contents.Count, 1, 8);
            Assert.All(contents.Skip(1), static tool => Assert.InRange(tool.GetGiftAmount(), 1, 2));
        }
    }

    [Fact]
    public void Remote_settings_of_the_present_are_limited_or_ignored_if_they_make_no_sense()
    {
        Assert.All(OpenPresents(("softCurrency", "90"), ("softMaxCurrency", "20"), ("lootBoxSoftCurrencyChance", "100")),
            static reward => Assert.Equal(20, reward.GetGiftAmount()));
        Assert.Empty(OpenPresents(("softCurrency", "many"), ("softMaxCurrency", "-5"), ("lootBoxSoftCurrencyChance", "1000")));
        var boosters = OpenPresents(("lootBoxStandardBooster", "HOSPITAL_EXP"), ("lootBoxStandardBoosterMinAmount", "1"), ("lootBoxStandardBoosterMaxAmount", "1"),
            ("lootBoxStandardBoosterChance", "100"));
        Assert.Equal(200, boosters.OfType<BoosterResource>()
            .Count(static reward => GameData.Current.Boosters.boosters[reward.GetBoosterID()].id.ToString() == "HospitalExp"));
    }
}
