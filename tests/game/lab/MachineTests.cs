using Wendmoor.Art;
using Wendmoor.Lab;

namespace Wendmoor.Tests.Lab;

public sealed class MachineTests
{
    static readonly MedicineRef BlueElixir = new(MedicineType.BaseElixir, 1), BlueSyrup = new(MedicineType.Syrop, 1);

    static MedicineProductionMachine PlaceMachine(string tag, int x, string? settings = null) =>
        (MedicineProductionMachine)RotatableObject.CreateRotatableObject(tag, new Vector2i(x, 49), Rotation.North, RotatableObject.State.working, settings)!;

    static string GetSavedState(RotatableObject machine) => machine.SaveToString().Split(';', 2)[1];

    // Syrop(0) takes 540 seconds to make, Syrop(1) 120 and Syrop(2) 720.
    [Theory]
    [InlineData("3/12.50/2/Syrop(2)/Syrop(0)/41;1/5", 0, "3/12.50/2/Syrop(2)/Syrop(0)/41;1/5", 0)]
    [InlineData("3/12.50/2/Syrop(2)/Syrop(0)/41", 12, "3/0.50/2/Syrop(2)/Syrop(0)/41", 0)]
    [InlineData("4/10.00/3/Syrop(1)/Syrop(1)/Syrop(1)/7", 145, "4/105.00/1/Syrop(1)/9;0/9", 2)]
    [InlineData("4/10.00/2/Syrop(1)/Syrop(0)/0", 10, "4/540.00/1/Syrop(0)/1", 1)]
    [InlineData("4/10.00/2/Syrop(1)/Syrop(1)/0", 100_000, "4/0.00/0/2", 2)]
    [InlineData("2/0.00/2/Syrop(1)/Syrop(1)/0", 1, "2/119.00/1/Syrop(1)/1", 1)]
    [InlineData("2/1,234.50/1/Syrop(2)/0", 0, "2/1,234.50/1/Syrop(2)/0", 0)]
    [InlineData("2/5.00/2/Syrop(99)/Syrop(1)/3", 0, "2/120.00/1/Syrop(1)/3", 0)]
    [InlineData("2/5.00/1/Fake(0)/3", 0, "2/0.00/0/3", 0)]
    [InlineData("2/0.00/0", 50, "2/0.00/0/0", 0)]
    [InlineData("1/0.00/0/0", 0, "2/0.00/0/0", 0)]
    [InlineData("400/NaN/-7/-9", 0, "9/0.00/0/0", 0)]
    [InlineData("", 0, "2/0.00/0/0", 0)]
    [InlineData(";1/5", 0, "2/0.00/0/0;1/5", 0)]
    public void Every_saved_machine_loads_catches_up_and_saves_again(string saved, long secondsAway, string expected, int finishedCount)
    {
        using var hospital = new TestHospital();
        var machine = PlaceMachine("SyrupLab", x: 54);
        machine.Load("x;" + saved, new Absence(secondsAway));
        var text = GetSavedState(machine);
        Assert.Equal((expected, finishedCount), (expected.Contains(';') ? text : text.Split(';')[0], machine.Collectables.Count));
    }

    [Fact]
    public void A_machine_saved_without_a_state_begins_as_a_new_one()
    {
        using var hospital = new TestHospital();
        var machine = (MedicineProductionMachine)RotatableObject.GenerateSingleFromSave("ElixirLab$(54,49)/North/working/null", new Absence(seconds: 500))!;
        Assert.Equal("3/0.00/0/0;0/0", GetSavedState(machine));
        Assert.Same(machine, BaseGameState.GetMedicineProductionMachine(new MedicineRef(MedicineType.AdvancedElixir, 0).Entry));
        machine.IsoDestroy();
        hospital.Engine.Step();
        Assert.Empty(BaseGameState.BuiltProductionMachines);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Working_machines_move_as_soon_as_a_hospital_is_opened(bool isVisit)
    {
        using var hospital = new TestClinic();
        hospital.Map.ReloadGame(new Save
        {
            Level = 32, ID = "somebody", saveDateTime = (long)ServerTime.getTime(),
            LaboratoryObjectsData =
            [
                "SyrupLab$(54,49)/North/working/null;2/100.00/1/Syrop(1)/0;0/0", "PillLab$(58,49)/North/working/null;2/0.00/0/0;0/0",
                "PanCollector$(56,54)/West/working/null;4/1", "VitaminMaker$(53,54)/North/working/null;Vitamins(0)%3%1%60%5%#!0;0/0",
            ],
        }, isVisit, reloadGameState: !isVisit);
        hospital.PlaySeconds(0.1f);
        Assert.Equal([("PanCollector", true), ("PillLab", false), ("SyrupLab", true), ("VitaminMaker", true)],
            hospital.Map.AllObjects.Where(static placedObject => placedObject.MovingParts is not null)
                .Select(static placedObject => (placedObject.Tag, placedObject.MovingParts!.IsWorking)).Order());
    }

    [Fact]
    public void Players_who_need_a_medicine_that_is_already_made_are_led_to_it_instead_of_making_another()
    {
        using var hospital = new TestClinic();
        var hub = UIController.CreateHospitalUI();
        var player = GameState.Get();
        var machine = PlaceMachine("SyrupLab", x: 54);
        var redSyrup = new MedicineRef(MedicineType.Syrop, 2);
        foreach (var medicine in (MedicineRef[])[redSyrup, BlueSyrup, redSyrup]) machine.CreateCollectable(medicine, amount: 1, isPositiveEnergy: false);
        // Their icons float above the machine.
        Assert.Equal(3, Engine.Current.Ui.Find("Rewards")!.Children.Count);
        Assert.True(hospital.Map.ShowMakerOf(BlueSyrup, missingAmount: 1));
        Assert.Equal((1, 1, 1), (player.GetCureCount(BlueSyrup), player.GetCureCount(redSyrup), machine.Collectables.Count));
        Assert.Null(hub.ActiveHover);
        Assert.True(hospital.Map.ShowMakerOf(BlueSyrup, missingAmount: 1));
        Assert.Equal((machine, 1), (hub.ActiveHover?.Owner, machine.Collectables.Count));
        hub.CloseActiveHover();
        // The player needs two more syrups, but only one is ready. The panel therefore opens, so that the other one can be made.
        machine.CreateCollectable(BlueSyrup, amount: 1, isPositiveEnergy: false);
        Assert.True(hospital.Map.ShowMakerOf(BlueSyrup, missingAmount: 2));
        Assert.Equal((machine, 2), (hub.ActiveHover?.Owner, player.GetCureCount(BlueSyrup)));

        var tables = Enumerable.Range(0, 3).Select(static i => (ProbeTable)RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag,
            new Vector2i(58 + i, 52), Rotation.North, RotatableObject.State.working)!).ToArray();
        tables[1].AddFinishedElixir(BlueElixir);
        Assert.True(hospital.Map.ShowMakerOf(BlueElixir, missingAmount: 1));
        Assert.Equal(tables[1], hub.ActiveHover?.Owner);
    }

    [Theory]
    [InlineData("SyrupLab", "Syrop(1)")]
    [InlineData("VitaminMaker", "Vitamins(0)")]
    public void The_building_site_of_a_machine_shows_its_first_medicine(string tag, string medicine)
    {
        using var hospital = new TestHospital();
        var machine = RotatableObject.GenerateRotatableObject(54, 49, hospital.Map.GetPrefabInfo(tag)!, Rotation.North);
        hospital.Engine.Step();
        Assert.Null(FindSign());
        machine.StartBuilding();
        machine.SetAnchored(true);
        hospital.Engine.Step();
        Assert.Same(MedicineIcons.Of(MedicineRef.Get(medicine)), ((Icon)FindSign()!).Art);
        machine.EmulateTime(new Absence((int)machine.BuildTime));
        hospital.PlaySeconds(1);
        Assert.Equal((RotatableObject.State.waitingForUser, null), (machine.state, FindSign()));

        Element? FindSign() => hospital.Engine.Ui.Find("First medicine/Icon");
    }

    [Fact]
    public void Queued_medicines_use_up_their_ingredients_and_are_made_one_after_the_other()
    {
        using var hospital = new TestHospital();
        var player = GameState.Get();
        var machine = PlaceMachine("SyrupLab", x: 54);
        machine.AddMedicineToQueue(BlueSyrup);
        Assert.Null(machine.actualMedicine);
        player.AddResource(BlueElixir, 8, canExceedLimit: true, EconomySource.DailyRewards);
        for (var i = 0; i < 3; i++) machine.AddMedicineToQueue(BlueSyrup);
        Assert.Equal((2, 2), (player.GetCureCount(BlueElixir), machine.GetMedicineCountInQueue(BlueSyrup)));
        hospital.PlaySeconds(60);
        machine.SetAnchored(false);
        hospital.PlaySeconds(100);
        machine.SetAnchored(true);
        hospital.PlaySeconds(59);
        Assert.Empty(machine.Collectables);
        hospital.PlaySeconds(2);
        Assert.Equal((1, 1, true), (machine.Collectables.Count, machine.GetMedicineCountInQueue(BlueSyrup), machine.IsProducing()));
        machine.OnClick(forceClick: true);
        Assert.Equal((1, BlueSyrup.Entry.Exp), (player.GetCureCount(BlueSyrup), player.ExperienceAmount));
    }

    [Fact]
    public void Diamonds_finish_one_medicine_and_put_it_into_the_stock()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        var player = GameState.Get();
        // Levelling up would hide the panel, so the player starts at a level that can't be completed during the test.
        player.hospitalLevel = 100;
        player.AddDiamonds(100, EconomySource.DailyRewards);
        var machine = PlaceMachine("SyrupLab", x: 54, "3/100.00/2/Syrop(1)/Syrop(1)/0");
        var initialDiamonds = player.GetDiamondAmount();
        machine.ShowMachineHoover();
        var panel = hub.Hover<MedicineProductionHover>();
        // The experience for the first medicine arrives when the machine is already making the next one. Its countdown must have started by then.
        var timeLeft = -1f;
        NotificationCenter.Instance.ExpAmountChanged.Notification += _ => timeLeft = machine.ActualMedicineProductionTime;
        machine.SpeedUpWithDiamonds(panel);
        machine.SpeedUpWithDiamonds(panel);
        hospital.PlaySeconds(1);
        Assert.True(timeLeft > 0);
        Assert.Equal((initialDiamonds - 1, 1, 1, 0),
            (player.GetDiamondAmount(), player.GetCureCount(BlueSyrup), machine.ProducedMedicines, machine.Collectables.Count));
        // The second half of a double click must not buy another slot.
        hospital.Click("MedicineProductionHover/Buy slot", times: 2);
        Assert.Equal((initialDiamonds - 1 - 9, 4), (player.GetDiamondAmount(), machine.QueueSize));
        hospital.PlaySeconds(1);
        hospital.Click("MedicineProductionHover/Buy slot");
        Assert.Equal((initialDiamonds - 1 - 9 - 12, 5), (player.GetDiamondAmount(), machine.QueueSize));
    }

    [Fact]
    public void The_stars_in_a_machines_panel_lead_to_a_card_that_sells_the_next_one()
    {
        using var hospital = new TestClinic(level: 20);
        UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.SetDiamondAmount(9000);
        var machine = PlaceMachine("SyrupLab", x: 54, "2/0.00/0/0;1/0");
        var price = machine.masterableProperties!.CalcSpeedUpPrice();
        machine.ShowMachineHoover();
        hospital.PlaySeconds(1);
        Assert.Equal(1, CountStars());
        hospital.Click("MedicineProductionHover/Mastery");
        hospital.PlaySeconds(1);
        hospital.Click("Card 2/Get now");
        UIController.get.ExitAllPopUps();
        hospital.PlaySeconds(1);
        Assert.Equal((2, 9000 - price), (CountStars(), player.GetDiamondAmount()));

        static int CountStars() => Engine.Current.Ui.Find("MedicineProductionHover/Mastery/Stars")!.Children.Count(static star => star.IsActive);
    }

    [Fact]
    public void Medicines_in_a_machines_panel_tell_what_they_are_made_of_or_when_they_come()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        GameState.Get().hospitalLevel = 3;
        GameState.Get().AddResource(BlueElixir, 2, canExceedLimit: true, EconomySource.DailyRewards);
        PlaceMachine("SyrupLab", x: 54).ShowMachineHoover();
        hospital.PlaySeconds(1);
        hospital.Click("MedicineProductionHover/Syrop(0)");
        Assert.Equal("Unlocks at level 8", GetText("MedicineLockedTooltip/Text"));
        var input = hospital.Engine.Input;
        input.MovePointer(hospital.Engine.Ui.ToPixels(hospital.Engine.Ui.Find("MedicineProductionHover/Syrop(1)")!.Area.Centre));
        input.Press(MouseButton.Left);
        hospital.PlaySeconds(1);
        Assert.Equal("2/3", GetText("MedicineTooltip/Ingredients/Amount"));

        string GetText(string label) => ((Label)hospital.Engine.Ui.Find(label)!).Text;
    }

    [Fact]
    public void An_open_panel_notices_when_the_machine_gets_quicker_or_a_patient_needs_a_medicine()
    {
        using var hospital = new TestClinic(level: 20);
        UIController.CreateHospitalUI();
        var machine = PlaceMachine("SyrupLab", x: 54, "2/0.00/0/0;2/0");
        machine.ShowMachineHoover();
        hospital.PlaySeconds(1);
        var tile = Engine.Current.Ui.Find("MedicineProductionHover/Syrop(1)")!;
        Assert.Equal(("2m", false), (GetTime(), IsNeeded()));
        machine.masterableProperties!.AddMasteryProgress(machine.masterableProperties.MasteryGoal);
        MedicineBadgeHintsController.Get().AddMedNeededToHeal(BlueSyrup.Entry, amount: 1, machineExist: true);
        hospital.PlaySeconds(1);
        Assert.Equal(("1m 48s", true), (GetTime(), IsNeeded()));

        string GetTime() => ((Label)tile.Find("Time")!).Text;
        bool IsNeeded() => tile.Children.Single(static child => child.Name == "Needed").Active;
    }

    [Fact]
    public void A_machines_panel_lists_no_ingredients_while_a_booster_makes_them_unnecessary()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        GameState.Get().hospitalLevel = 12;
        PlaceMachine("SyrupLab", x: 54).ShowMachineHoover();
        var tile = hospital.Engine.Ui.Find("MedicineProductionHover/Syrop(1)")!;
        Assert.True(ListsIngredients());
        var happyMinute = Array.FindIndex(GameData.Current.Boosters.boosters, static booster => booster.boosterTarget == BoosterTarget.Lab);
        BoosterManager.Instance.SetBooster(happyMinute, duration: 60, onLoad: false);
        Assert.False(ListsIngredients());
        BoosterManager.Instance.ClearBooster();
        Assert.True(ListsIngredients());

        bool ListsIngredients()
        {
            hospital.PlaySeconds(1);
            return tile.Children.Single(static child => child.Name == "Ingredients").Active;
        }
    }

    [Fact]
    public void Quick_clicks_on_a_medicine_all_count()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.hospitalLevel = 100;
        player.AddResource(BlueElixir, 9, canExceedLimit: true, EconomySource.DailyRewards);
        var machine = PlaceMachine("SyrupLab", x: 54, "5/0.00/0/0");
        machine.ShowMachineHoover();
        hospital.PlaySeconds(1);
        // The first click starts the machine, which changes what the panel shows. The others must still count.
        hospital.Click("MedicineProductionHover/Syrop(1)", times: 3);
        Assert.Equal((true, 3), (machine.IsProducing(), machine.GetMedicineCountInQueue(BlueSyrup)));
    }

    [Fact]
    public void A_click_meant_for_a_medicine_that_has_just_been_finished_does_not_pay_for_the_next()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.hospitalLevel = 100;
        player.AddDiamonds(100, EconomySource.DailyRewards);
        var machine = PlaceMachine("SyrupLab", x: 54, "3/3.00/2/Syrop(1)/Syrop(1)/0");
        var initialDiamonds = player.GetDiamondAmount();
        machine.ShowMachineHoover();
        while (machine.Collectables.Count == 0) hospital.Engine.Step();
        hospital.Click("MedicineProductionHover/Speed up");
        Assert.Equal(initialDiamonds, player.GetDiamondAmount());
        hospital.PlaySeconds(1);
        hospital.Click("MedicineProductionHover/Speed up");
        Assert.True(player.GetDiamondAmount() < initialDiamonds);
    }

    // The first elixir raises the mastery of both mixers, so both work faster from then on.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Elixir_mixers_share_their_mastery_even_while_nobody_plays(bool isRestart)
    {
        using var hospital = new TestHospital();
        GameState.Get().hospitalLevel = 15;
        var elixir = new MedicineRef(MedicineType.AdvancedElixir, 0);
        var normalTime = elixir.Entry.ProductionTime;
        RotatableObject[] mixers = [PlaceMachine("ElixirLab", x: 54, $"3/10.00/3/{elixir}/{elixir}/{elixir}/0;0/399"),
            PlaceMachine("ElixirLab", x: 58, $"3/10.00/1/{elixir}/0;0/399")];
        var absence = new Absence((long)(10 + normalTime * 0.95f + 5));
        if (isRestart)
        {
            var lines = Array.ConvertAll(mixers, static mixer => mixer.SaveObject());
            foreach (var mixer in mixers) mixer.IsoDestroy();
            hospital.Map.IsoDestroy();
            hospital.Map.StartGame();
            mixers = Array.ConvertAll(lines, line => RotatableObject.GenerateSingleFromSave(line, absence)!);
        }
        else hospital.Map.EmulateMapObjectTime(absence);
        Assert.Equal((2, 1), (mixers[0].Collectables.Count, mixers[1].Collectables.Count));
        Assert.Equal(normalTime * 0.95f - 5, ((MedicineProductionMachine)mixers[0]).ActualMedicineProductionTime, 1f);
        Assert.All(mixers, static mixer => Assert.EndsWith(";1/2", mixer.SaveToString()));
    }

    // In a save from another version of the game, two machines may overlap.
    [Fact]
    public void A_machine_without_a_place_returns_its_contents()
    {
        using var hospital = new TestHospital();
        var player = GameState.Get();
        var placedMachine = PlaceMachine("SyrupLab", x: 54);
        var diamonds = player.GetDiamondAmount();
        Assert.Null(RotatableObject.GenerateSingleFromSave("SyrupLab$(54,49)/North/working/null/1!Syrop(0)&1!Syrop(1);4/12.50/2/Syrop(1)/Syrop(2)/41;1/5",
            new Absence(seconds: 0)));
        Assert.Equal((diamonds + 6 + 9, 1, 2, 1), (player.GetDiamondAmount(), player.GetCureCount(new(MedicineType.Syrop, 0)), player.GetCureCount(BlueSyrup),
            player.GetCureCount(new(MedicineType.Syrop, 2))));
        Assert.Equal((1, 1), (BaseGameState.StoredObjects["SyrupLab"], BaseGameState.BuiltProductionMachines.Count(machine => machine == placedMachine)));
    }

    [Theory]
    [InlineData("SyrupLab", "Syrop(1)", 3)]
    [InlineData("ElixirLab", "AdvancedElixir(0)", 1)]
    public void Nothing_is_lost_or_doubled_whatever_the_player_does(string tag, string product, int elixirsPerProduct)
    {
        const int InitialElixirs = 9000;
        using var hospital = new TestHospital();
        var medicine = MedicineRef.Parse(product)!;
        RotatableObject.CreateRotatableObject(ElixirTank.ObjectTag, new Vector2i(62, 50), Rotation.South, RotatableObject.State.working);
        RotatableObject.CreateRotatableObject(ElixirStorage.ObjectTag, new Vector2i(62, 54), Rotation.South, RotatableObject.State.working);
        var player = GameState.Get();
        var random = new Random(5);
        var screen = new FakeTransactionMaker();
        var usedCount = 0;
        // Levelling up would add medicines and spoil the test, so the player starts at a level that can't be completed during the test.
        player.hospitalLevel = 100;
        player.AddDiamonds(100_000, EconomySource.DailyRewards);
        ((ElixirTank)player.ElixirTank!).SetLevel(999);
        player.AddResource(BlueElixir, InitialElixirs, canExceedLimit: true, EconomySource.DailyRewards);
        player.AddResource(new(MedicineType.BaseElixir, 11), InitialElixirs, canExceedLimit: true, EconomySource.DailyRewards);
        var machine = PlaceMachine(tag, x: 54);
        for (var action = 0; action < 5000; action++)
        {
            switch (random.Next(12))
            {
                case < 4: machine.AddMedicineToQueue(medicine); break;
                case 4: machine.OnClick(forceClick: true); break;
                case 5: machine.SpeedUpWithDiamonds(screen); break;
                case 6 when action % 10 == 0: machine.BuySlot(screen); break;
                case 7: machine.SetAnchored(!machine.Anchored); break;
                case 8 when player.GetCure(medicine, 1, EconomySource.DoctorRoom): usedCount++; break;
                case 9: machine.EmulateTime(new Absence(random.Next(2000))); break;
                case 10:
                    // The game is closed or killed, and started again later.
                    if (!machine.Anchored) machine.SetAnchored(true);
                    var line = machine.SaveObject();
                    machine.IsoDestroy();
                    machine = (MedicineProductionMachine)RotatableObject.GenerateSingleFromSave(line, new Absence(random.Next(1000)))!;
                    break;
                default: hospital.PlaySeconds(0.2f); break;
            }
            var finishedCount = machine.Collectables.Count + player.GetCureCount(medicine) + usedCount;
            Assert.Equal((InitialElixirs - player.GetCureCount(BlueElixir)) / elixirsPerProduct, finishedCount + machine.GetMedicineCountInQueue(medicine));
            Assert.Equal(machine.ProducedMedicines, finishedCount);
        }
        Assert.Equal((9, true), (machine.QueueSize, usedCount > 100));
    }

    sealed class FakeTransactionMaker : IDiamondTransactionMaker
    {
        readonly Guid id = Guid.NewGuid();
        public void InitializeID() { }
        public Guid GetID() => id;
        public void EraseID() { }
    }
}
