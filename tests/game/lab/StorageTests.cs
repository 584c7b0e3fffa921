using Wendmoor.Lab;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests.Lab;

public sealed class StorageTests
{
    static readonly MedicineRef BlueElixir = new(MedicineType.BaseElixir, 1), Syrup = new(MedicineType.Syrop, 1);

    [Theory]
    [InlineData("2/35", "2/35", 50)]
    [InlineData(null, "1/0", 30)]
    [InlineData("", "1/0", 30)]
    [InlineData("two/35", "1/0", 30)]
    [InlineData("5000/-3", "999/0", 19990)]
    public void Every_saved_store_loads_and_saves_again(string? saved, string expected, int capacity)
    {
        using var game = new TestEngine();
        var storage = new SceneObject("store").Add<ElixirStorage>();
        storage.LoadLevelFromString(saved);
        Assert.Equal((expected, capacity), (storage.SaveLevelToString(), storage.maximumAmount));
    }

    [Theory]
    [InlineData(1, 1, 2, 2)]
    [InlineData(4, 1, 5, 17)]
    [InlineData(1, 2, 3, 14)]        // two levels added at once each earn as much as the higher one
    [InlineData(998, 3, 999, 4987)]
    [InlineData(999, 1, 999, 0)]
    public void Enlarging_the_tank_brings_experience(int level, int addedLevels, int expectedLevel, int experience)
    {
        using var game = new TestEngine(level: 50);
        new SceneObject("services").Add<HospitalReferenceHolder>().Object.Add<ReferenceHolder>();
        var tank = new SceneObject("tank").Add<ElixirTank>();
        tank.SetLevel(level);
        tank.Upgrade(addedLevels);
        Assert.Equal((expectedLevel, experience), (tank.actualLvl, game.Player.ExperienceAmount));
    }

    [Fact]
    public void The_storage_and_the_tank_follow_the_players_stock()
    {
        using var game = new TestEngine(level: 10);
        var storage = new SceneObject("store").Add<ElixirStorage>();
        var tank = new SceneObject("tank").Add<ElixirTank>();
        game.Player.ElixirStore = storage;
        game.Player.ElixirTank = tank;
        Assert.Equal(30, game.Player.AddResource(Syrup, 30, canExceedLimit: false, EconomySource.ProductionMachine));
        Assert.Equal(0, game.Player.AddResource(Syrup, 1, canExceedLimit: false, EconomySource.ProductionMachine));
        game.Player.AddResource(Syrup, 1, canExceedLimit: true, EconomySource.DailyRewards);
        game.Player.AddResource(BlueElixir, 4, canExceedLimit: false, EconomySource.ProbeTable);
        Assert.True(game.Player.GetCure(BlueElixir, 3, EconomySource.DoctorRoom));
        Assert.Equal((31, 1), (storage.actualAmount, tank.actualAmount));
    }

    [Fact]
    public void The_storage_and_the_tank_each_list_their_own_contents()
    {
        using var game = new TestEngine(level: 10);
        var hub = UIController.CreateHospitalUI();
        game.Player.ElixirStore = new SceneObject("store").Add<ElixirStorage>();
        game.Player.ElixirTank = new SceneObject("tank").Add<ElixirTank>();
        foreach (var medicine in (MedicineRef[])[Syrup, BlueElixir]) game.Player.AddResource(medicine, 1, canExceedLimit: false, EconomySource.ProbeTable);
        Assert.Equal((Syrup.ToString(), BlueElixir.ToString()), (GetContents(isElixirTank: false), GetContents(isElixirTank: true)));

        string GetContents(bool isElixirTank)
        {
            hub.Popup<StoragePopup>().Open(isElixirTank);
            game.Step(30);
            return string.Join(' ', Engine.Current.Ui.FindAll("StoragePopup/Contents/Icon").Select(static icon => icon.Parent!.Name));
        }
    }

    [Fact]
    public void The_names_of_the_contents_follow_the_language()
    {
        using var game = new TestEngine(level: 10);
        var hub = UIController.CreateHospitalUI();
        game.Player.ElixirStore = new SceneObject("store").Add<ElixirStorage>();
        game.Player.AddResource(Syrup, 1, canExceedLimit: false, EconomySource.ProbeTable);
        foreach (var language in (string[])["en", "de"])
        {
            Assert.True(Texts.SetLanguage(language));
            hub.Popup<StoragePopup>().Open(isElixirTank: false);
            game.Step(30);
            Assert.Equal(Texts.Get(Syrup.Entry.Name), ((Label)Engine.Current.Ui.Find("StoragePopup/Contents/Name")!).Text);
            hub.ExitAllPopUps();
            game.Step(30);
        }
    }

    [Fact]
    public void The_counter_trails_the_stock_until_everything_has_arrived()
    {
        using var game = new TestEngine(level: 10);
        var counter = UIController.CreateHospitalUI().storageCounter;
        var frame = (Element)counter.Object;
        string GetText() => ((ProgressBar)frame.Find("Bar")!).Text;
        game.Player.ElixirStore = new SceneObject("store").Add<ElixirStorage>();
        game.Player.AddResource(Syrup, 20, canExceedLimit: false, EconomySource.ProductionMachine);

        counter.AddLater(medicineAmount: 2, isTankElixir: false);
        game.Player.AddResource(Syrup, 1, canExceedLimit: false, EconomySource.ProductionMachine);
        counter.AddLater(medicineAmount: 1, isTankElixir: false);
        Assert.Equal("18/30", GetText());
        for (var i = 0; i < 2; i++) counter.Remove(medicineAmount: 1, isTankElixir: false);
        game.Step(90);
        Assert.True(frame.Active);
        counter.Remove(medicineAmount: 1, isTankElixir: false);
        Assert.Equal("21/30", GetText());
        game.Step(80);
        Assert.False(frame.Active);
    }

    [Fact]
    public void Gifts_received_together_are_counted_one_by_one_as_they_arrive()
    {
        using var game = new TestEngine(level: 10);
        var counter = UIController.CreateHospitalUI().storageCounter;
        string GetText() => ((ProgressBar)((Element)counter.Object).Find("Bar")!).Text;
        game.Player.ElixirStore = new SceneObject("store").Add<ElixirStorage>();
        game.Player.AddResource(Syrup, 9, canExceedLimit: true, EconomySource.LevelUpGift);
        int[] gifts = [1, 2, 4];
        foreach (var gift in gifts) counter.AddLater(medicineAmount: gift, isTankElixir: false);
        Assert.Equal("2/30", GetText());
        foreach (var gift in gifts) counter.Remove(medicineAmount: gift, isTankElixir: false);
        Assert.Equal("9/30", GetText());
    }

    [Fact]
    public void A_delivery_to_the_other_store_is_added_to_the_amount_in_that_one()
    {
        using var game = new TestEngine(level: 10);
        var counter = UIController.CreateHospitalUI().storageCounter;
        game.Player.ElixirStore = new SceneObject("store").Add<ElixirStorage>();
        game.Player.ElixirTank = new SceneObject("tank").Add<ElixirTank>();
        game.Player.AddResource(Syrup, 20, canExceedLimit: false, EconomySource.ProductionMachine);
        game.Player.AddResource(BlueElixir, 7, canExceedLimit: false, EconomySource.ProbeTable);
        counter.AddLater(medicineAmount: 1, isTankElixir: false);
        counter.AddLater(medicineAmount: 2, isTankElixir: true);
        counter.Remove(medicineAmount: 1, isTankElixir: true);
        Assert.Equal("6/30", ((ProgressBar)((Element)counter.Object).Find("Bar")!).Text);
    }

    [Fact]
    public void The_maternity_ward_uses_the_hospitals_storage_and_tank()
    {
        using var game = new TestEngine();
        var save = new Save
        {
            LaboratoryObjectsData = ["ProbTab$(1,2)/North/working/null;x", "EliTank$(9,4)/East/working/17;3/41/",
            "EliStore$(12,40)/North/working/null;3/41"]
        };
        var storage = ElixirContainerModel.InitFromSave("EliStore", save)!;
        var tank = ElixirContainerModel.InitFromSave("EliTank", save)!;
        Assert.Equal((3, 41, 70), (storage.actualLvl, storage.actualAmount, storage.maximumAmount));
        storage.SetActualAmount(44);
        storage.Save(save);
        tank.Save(save);
        Assert.Equal(["ProbTab$(1,2)/North/working/null;x", "EliTank$(9,4)/East/working/null;1/0", "EliStore$(12,40)/North/working/null;3/44"],
            save.LaboratoryObjectsData);
        Assert.Null(ElixirContainerModel.InitFromSave("EliStore", new Save()));
    }

    [Theory]
    [InlineData(ElixirStorage.ObjectTag)]
    [InlineData(ElixirTank.ObjectTag)]
    [InlineData(PanaceaCollector.ObjectTag)]
    public void A_store_looks_different_at_each_visible_level(string tag)
    {
        using var hospital = new TestHospital();
        var store = (ProductionRotatable)RotatableObject.CreateRotatableObject(tag, new Vector2i(62, 50), Rotation.South, RotatableObject.State.working)!;
        var model = store.GetObj()!.Get<StillModel>()!;
        var shapes = new HashSet<StillShape?>();
        foreach (var level in store.infoz!.VisualLevels)
        {
            store.SetLevel(level);
            shapes.Add(model.Shape);
        }
        Assert.Equal(5, shapes.Count);
    }
}
