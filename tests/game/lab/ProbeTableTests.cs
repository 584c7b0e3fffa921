using Wendmoor.Lab;

namespace Wendmoor.Tests.Lab;

public sealed class ProbeTableTests
{
    sealed class FakeCollector(int amount) : IPanaceaCollector
    {
        public int actualAmount { get; private set; } = amount;
        public bool GetPanacea(int amount)
        {
            if (actualAmount < amount) return false;
            actualAmount -= amount;
            return true;
        }
        public void SetPanaceaFull(bool forLvlUp) { }
        public void Unblock() { }
    }

    static readonly MedicineRef BlueElixir = new(MedicineType.BaseElixir, 1);

    static ProbeTable PlaceTable(int x, string? settings = "empty/-") =>
        (ProbeTable)RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(x, 53), Rotation.North, RotatableObject.State.working, settings)!;

    [Fact]
    public void A_reminder_names_the_medicine_that_will_be_ready_first()
    {
        using var hospital = new TestHospital();
        PlaceTable(x: 58, "producing/BaseElixir(3)/400.00");
        PlaceTable(x: 59, "producing/BaseElixir(1)/20.00");
        var reminder = AllFeatures.Reminders.Single(static reminder => reminder.Priority == ReminderPriority.MedicineReady);
        Assert.Contains(Texts.Get(BlueElixir.Entry.Name), reminder.Notification.GetBody());
    }

    // The blue elixir, BaseElixir(1), takes 30 seconds to make.
    [Theory]
    [InlineData("empty/-", 0, "empty/-")]
    [InlineData("producing/BaseElixir(1)/15.00", 0, "producing/BaseElixir(1)/15.00")]
    [InlineData("producing/BaseElixir(1)/30.00", 10, "producing/BaseElixir(1)/20.00")]
    [InlineData("producing/BaseElixir(1)/30.00", 120, "producing/BaseElixir(1)/0.00")]
    [InlineData("producing/BaseElixir(3)/1,200.00", 0, "producing/BaseElixir(3)/1,200.00")]
    [InlineData("producing/BaseElixir(1)/1,200.00", 0, "producing/BaseElixir(1)/30.00")]
    [InlineData("waitingForUser/BaseElixir(3)/0.00", 50, "waitingForUser/BaseElixir(3)/0.00")]
    [InlineData("producing/BaseElixir(77)/5.00", 0, "empty/-")]
    [InlineData("producing/Syrop(1)/5.00", 0, "empty/-")]
    [InlineData("producing/BaseElixir(1)/NaN", 0, "producing/BaseElixir(1)/0.00")]
    [InlineData("producing", 0, "empty/-")]
    [InlineData("3/BaseElixir(1)/5", 0, "empty/-")]
    [InlineData("", 0, "empty/-")]
    public void Every_saved_table_loads_and_saves_again(string saved, long secondsAway, string expected)
    {
        using var hospital = new TestHospital();
        var table = PlaceTable(x: 58, settings: null);
        table.Load("x;" + saved, new Absence(secondsAway));
        Assert.Equal(expected, table.SaveToString().Split(';')[1]);
    }

    [Fact]
    public void A_drag_fills_tables_as_long_as_there_is_panacea()
    {
        using var hospital = new TestHospital();
        GameState.Get().PanaceaCollector = new FakeCollector(amount: 2);
        var tables = new[] { PlaceTable(x: 58), PlaceTable(x: 59), PlaceTable(x: 60) };
        foreach (var table in tables) table.Fill(table.position, BlueElixir);
        Assert.Equal([TableState.producing, TableState.producing, TableState.empty], tables.Select(table => table.tableState));
        Assert.False(tables[0].Fill(tables[0].position, BlueElixir));
        Assert.False(tables[2].Fill(tables[0].position, BlueElixir));
    }

    [Fact]
    public void A_finished_elixir_waits_for_room_in_the_tank()
    {
        using var hospital = new TestHospital();
        var player = GameState.Get();
        player.PanaceaCollector = new FakeCollector(amount: 10);
        RotatableObject.CreateRotatableObject(ElixirTank.ObjectTag, new Vector2i(62, 50), Rotation.South, RotatableObject.State.working);
        var table = PlaceTable(x: 58);
        table.Fill(table.position, BlueElixir);
        Assert.False(table.Collect(table.position));
        hospital.PlaySeconds(91);
        player.AddResource(BlueElixir, 30, canExceedLimit: true, EconomySource.DailyRewards);
        Assert.False(table.Collect(table.position));
        Assert.True(table.IsReadyToCollect());
        player.GetCure(BlueElixir, 1, EconomySource.DoctorRoom);
        Assert.True(table.Collect(table.position));
        Assert.Equal((30, 1, TableState.empty), (player.GetCureCount(BlueElixir), player.ExperienceAmount, table.tableState));
    }

    [Fact]
    public void A_finished_elixir_is_collected_and_reported_only_once()
    {
        using var hospital = new TestHospital();
        var player = GameState.Get();
        RotatableObject.CreateRotatableObject(ElixirTank.ObjectTag, new Vector2i(62, 50), Rotation.South, RotatableObject.State.working);
        var table = PlaceTable(x: 58, "waitingForUser/BaseElixir(1)/0.00");
        var notifications = 0;
        PlaceTable(x: 59);
        Assert.Same(table, hospital.Map.FindRotatableObject(ProbeTable.ObjectTag, isProbeTabForHintSystem: true));
        NotificationCenter.Instance.ExpAmountChanged.Notification += _ => table.Collect(table.position);
        RotatableObject.OnMedicineCollected += _ => RotatableObject.isNewCureAvailable = ++notifications > 0;
        Assert.True(table.Collect(table.position));
        Assert.Equal((1, 1, 1, false), (player.GetCureCount(BlueElixir), player.ExperienceAmount, notifications, RotatableObject.isNewCureAvailable));
    }

    [Fact]
    public void Every_table_can_be_tapped_even_beside_the_garden()
    {
        using var hospital = new TestHospital(laboratoryAreas: [0]);
        hospital.Ground.Object.Add(new HospitalScenery(hospital.Map));
        var tables = Enumerable.Range(49, 4).Select(static y => RotatableObject.CreateRotatableObject(
            ProbeTable.ObjectTag, new Vector2i(60, y), Rotation.North, RotatableObject.State.working, "empty/-")!).ToArray();
        hospital.Root.MainCamera!.LookingAt = new(60, 0, 50);
        hospital.PlaySeconds(1);
        var world = hospital.Engine.World;
        Assert.All(tables,
            table => Assert.Same(table.Object, world.FindColliderAt(world.Camera.WorldToPixel(new(table.position.x, 0.4f, table.position.y)))?.Object));
    }

    [Fact]
    public void A_double_click_finishes_one_table_and_the_next_click_another()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        GameState.Get().AddDiamonds(10, EconomySource.DailyRewards);
        var diamonds = GameState.Get().GetDiamondAmount();
        var tables = new[] { PlaceTable(x: 58, "producing/BaseElixir(1)/80.00"), PlaceTable(x: 59, "producing/BaseElixir(1)/80.00") };
        tables[0].ShowHover();
        hospital.PlaySeconds(1);
        var hover = hub.Hover<ProbeTableHover>();
        hospital.Click("ProbeTableHover/Speed up", times: 2);
        Assert.Equal((diamonds - 1, tables[1]), (GameState.Get().GetDiamondAmount(), hover.table));
        hospital.PlaySeconds(1);
        hospital.Click("ProbeTableHover/Speed up");
        hospital.PlaySeconds(1);
        Assert.All(tables, static table => Assert.True(table.IsReadyToCollect()));
    }

    [Fact]
    public void The_panel_offers_the_finished_elixir_and_then_those_that_the_player_can_make()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.hospitalLevel = 4;
        var table = PlaceTable(x: 58, "producing/BaseElixir(1)/1.50");
        table.ShowHover();
        hospital.PlaySeconds(2);
        hospital.Click("ProbeTableHover/Collect");
        Assert.Equal(1, player.GetCureCount(BlueElixir));
        table.ShowHover();
        hospital.PlaySeconds(1);
        Assert.Equal(["BaseElixir(1)", "BaseElixir(11)"], hospital.Engine.Ui.FindAll("ProbeTableHover/Elixirs/Hand").Select(static hand => hand.Parent!.Name));
    }

    [Fact]
    public void The_arrows_of_the_panel_turn_its_pages_in_both_directions()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        GameState.Get().hospitalLevel = 50;
        PlaceTable(x: 58).ShowHover();
        hospital.PlaySeconds(1);
        var firstPage = GetElixirs();
        hospital.Click("ProbeTableHover/Right");
        Assert.NotEqual(firstPage, GetElixirs());
        hospital.Click("ProbeTableHover/Left");
        Assert.Equal(firstPage, GetElixirs());

        string GetElixirs() => string.Join(' ', hospital.Engine.Ui.FindAll("ProbeTableHover/Elixirs/Hand").Select(static hand => hand.Parent!.Name));
    }

    [Fact]
    public void A_table_that_finishes_while_it_is_being_moved_is_ready_once_it_is_put_down()
    {
        using var hospital = new TestHospital();
        var table = PlaceTable(x: 58, "producing/BaseElixir(1)/1.00");
        table.SetAnchored(false);
        hospital.PlaySeconds(2);
        Assert.Equal((TableState.producing, 0f), (table.tableState, table.ProductionTimeLeft));
        table.SetAnchored(true);
        hospital.Engine.Step();
        Assert.True(table.IsReadyToCollect());
    }

    [Fact]
    public void Finished_medicines_wait_for_room_and_are_collected_one_by_one()
    {
        using var hospital = new TestHospital();
        var player = GameState.Get();
        RotatableObject.CreateRotatableObject(ElixirTank.ObjectTag, new Vector2i(62, 50), Rotation.South, RotatableObject.State.working);
        var freeCapacity = player.GetTankSorageLeftCapacity();
        var machine = RotatableObject.CreateRotatableObject("ElixirLab", new Vector2i(54, 49), Rotation.East, RotatableObject.State.working)!;
        machine.CreateCollectable(BlueElixir, amount: 2, isPositiveEnergy: false);
        machine.CreateCollectable(BlueElixir, amount: 1, isPositiveEnergy: false);
        player.AddResource(BlueElixir, freeCapacity - 1, canExceedLimit: false, EconomySource.DailyRewards);
        machine.OnClick(forceClick: true);
        Assert.Equal((freeCapacity - 1, 2, 0), (player.GetCureCount(BlueElixir), machine.Collectables.Count, player.ExperienceAmount));
        player.GetCure(BlueElixir, 1, EconomySource.DoctorRoom);
        machine.OnClick(forceClick: true);
        Assert.Equal((freeCapacity, 1, BlueElixir.Entry.Exp), (player.GetCureCount(BlueElixir), machine.Collectables.Count, player.ExperienceAmount));
        machine.CollectCollectable(overflowStorage: true);
        Assert.Equal((freeCapacity + 1, 0), (player.GetCureCount(BlueElixir), machine.Collectables.Count));
    }
}
