using Wendmoor.Lab;
using static Wendmoor.Lab.VitaminCollectorModel;

namespace Wendmoor.Tests.Lab;

// Without remote settings, a new glass has room for 5 vitamins and fills at a rate of 60 per hour. Each upgrade adds 1 to both numbers. If a save
// doesn't contain these numbers, the glass gets those of the next level.
public sealed class VitaminTests
{
    static readonly MedicineRef Apple = new(MedicineType.Vitamins, 0);

    static VitaminMaker PlaceMaker(string? settings = null) =>
        (VitaminMaker)RotatableObject.CreateRotatableObject(VitaminMaker.ObjectTag, new Vector2i(54, 49), Rotation.North,
            RotatableObject.State.working, settings)!;

    static ElixirTank PlaceTank() =>
        (ElixirTank)RotatableObject.CreateRotatableObject(ElixirTank.ObjectTag, new Vector2i(62, 50), Rotation.South, RotatableObject.State.working)!;

    [Theory]
    [InlineData("Vitamins(0)%2.25%1%60%5%", 45, "Vitamins(0)%3%1%60%5%")]
    [InlineData("Vitamins(0)%2.25%1%60%5%", 164, "Vitamins(0)%4.983333%1%60%5%")]
    [InlineData("Vitamins(0)%2.25%1%60%5%", 100_000, "Vitamins(0)%5%1%60%5%")]
    [InlineData("Vitamins(0)%3.5%2%61%6%&Special(1)&Special(4)", 0, "Vitamins(0)%3.5%2%61%6%&Special(1)&Special(4)")]
    [InlineData("Vitamins(3)%0.5%1%60%5%", 1000, "Vitamins(3)%0.5%1%60%5%")]    // still locked
    [InlineData("Vitamins(0)%2.5", 0, "Vitamins(0)%2.5%1%61%6%")]
    [InlineData("Vitamins(0)", 0, "Vitamins(0)%0%1%61%6%")]
    [InlineData("Vitamins(0)%%2.5%3%63%8%", 0, "Vitamins(0)%2.5%3%63%8%")]
    [InlineData("Vitamins(0)%NaN%3%oops%-8%&Special(99)", 0, "Vitamins(0)%8%3%63%8%")]
    [InlineData("Vitamins(0)%900%-3%1E+30%6%", 0, "Vitamins(0)%6%1%1000000%6%")]
    [InlineData("Syrop(0)%1%1%60%5%", 0, null)]
    [InlineData("", 0, null)]
    public void Every_saved_glass_loads_fills_and_saves_again(string saved, long secondsAway, string? expected)
    {
        using var game = new TestEngine(level: 30);
        var glass = Read(saved, BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null));
        glass?.Update(new Absence(secondsAway));
        Assert.Equal(expected, glass?.SaveToString());
    }

    [Theory]
    [InlineData(0.9f, 5, 0)]
    [InlineData(3, 5, 1)]
    [InlineData(4, 6, 2)]
    [InlineData(5, 5, 3)]
    public void From_a_distance_a_glass_shows_one_of_four_levels(float amount, int capacity, int expectedStep)
    {
        using var game = new TestEngine(level: 30);
        var glass = Read($"Vitamins(0)%{amount.ToString(System.Globalization.CultureInfo.InvariantCulture)}%1%60%{capacity}%",
            BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null))!;
        Assert.Equal(expectedStep, VitaminMaker.GetFillStep(glass));
    }

    [Fact]
    public void A_glass_tells_when_the_next_vitamin_comes()
    {
        using var game = new TestEngine(level: 30);
        var glass = Read("Vitamins(0)%2.25%1%60%5%", BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null))!;
        Assert.Equal((45, 165), (glass.GetSecondsToNextDrop(), glass.GetSecondsToFullfillCollector()));
        glass.FillToMaxCapacity();
        Assert.Equal((-1, -1), (glass.GetSecondsToNextDrop(), glass.GetSecondsToFullfillCollector()));
        glass.Upgrade();
        Assert.Equal((5, 6, 61, 2), (glass.capacity, glass.maxCapacity, glass.FillRatio, glass.collectorLevel));
    }

    [Fact]
    public void A_damaged_vitamin_maker_keeps_all_its_glasses_and_catches_up_after_an_absence()
    {
        using var hospital = new TestHospital();
        GameState.Get().hospitalLevel = 30;
        var maker = PlaceMaker("Vitamins(1)%1.5%4%64%9%#rubbish#Vitamins(0)%3%1%60%5%#!12;0/5");
        Assert.Equal(["Vitamins(0)%3%1%60%5%", "Vitamins(1)%1.5%4%64%9%", "Vitamins(2)%5%1%60%5%", "Vitamins(3)%5%1%60%5%"],
            maker.vitaminModels.Select(static glass => glass.SaveToString()));
        Assert.Equal((12, 12), (maker.ProducedMedicines, maker.masterableProperties!.MasteryProgress));
        maker.EmulateTime(new Absence(seconds: 130));
        Assert.Equal((16, 16), (maker.ProducedMedicines, maker.masterableProperties.MasteryProgress));

        var saved = maker.SaveObject();
        maker.IsoDestroy();
        hospital.Engine.Step();
        Assert.Equal(saved, RotatableObject.GenerateSingleFromSave(saved, new Absence(seconds: 0))!.SaveObject());
    }

    [Theory]
    [InlineData(1, 30)]     // the second glass is ahead by half a minute
    [InlineData(2, 60)]
    [InlineData(3, 90)]
    [InlineData(5, 180)]    // only the first glass is still filling
    [InlineData(7, int.MaxValue)]
    public void A_vitamin_maker_predicts_when_a_number_of_vitamins_will_be_ready(int vitamins, int seconds)
    {
        using var hospital = new TestHospital();
        GameState.Get().hospitalLevel = 21;
        Assert.Equal(seconds, PlaceMaker("Vitamins(0)%1%1%60%5%#Vitamins(1)%3.5%1%60%5%#Vitamins(2)%0%1%60%5%#!0;0/0").CalcTimeToMastershipUpgrade(vitamins));
    }

    [Fact]
    public void A_vitamin_maker_saved_before_there_were_glasses_gets_full_ones()
    {
        using var hospital = new TestHospital();
        var maker = (VitaminMaker)RotatableObject.GenerateSingleFromSave("VitaminMaker$(54,49)/North/working/null", new Absence(seconds: 500))!;
        Assert.Equal([5, 5, 5, 5], maker.vitaminModels.Select(static glass => glass.ReadyCount));
        Assert.True(maker.IsCollectorFull());
    }

    [Fact]
    public void Vitamins_are_collected_as_long_as_the_tank_has_room()
    {
        using var hospital = new TestHospital();
        var player = GameState.Get();
        var tank = PlaceTank();
        player.hospitalLevel = 30;
        var glass = PlaceMaker("Vitamins(0)%2.5%1%60%5%#!0;0/0").vitaminModels[0];
        var experience = player.ExperienceAmount;
        Assert.Equal((1, 1.5f), (glass.Collect(), glass.capacity));
        Assert.Equal((1, experience + Apple.Entry.Exp), (player.GetCureCount(Apple), player.ExperienceAmount));
        player.AddResource(new MedicineRef(MedicineType.BaseElixir, 1), tank.maximumAmount - 1, canExceedLimit: true, EconomySource.DailyRewards);
        Assert.Throws<StorageFullException>(() => glass.Collect());
        Assert.Equal((1, 1.5f), (player.GetCureCount(Apple), glass.capacity));
        Assert.True(player.GetCure(new MedicineRef(MedicineType.BaseElixir, 1), 5, EconomySource.ProbeTable));
        glass.Collect();
        Assert.Throws<NothingToCollectException>(() => glass.Collect());
    }

    [Fact]
    public void An_upgrade_asks_for_the_same_tools_each_time_it_is_opened()
    {
        using var game = new TestEngine(level: 30);
        VitaminCollectorParameterCalculator CreateCalculator() => new(Apple);
        var requiredTools = CreateCalculator().RandomizeSpecialItemsForUpgrade(level: 2);
        _ = Engine.Current.Random.Below(1000);
        Assert.Equal(requiredTools, CreateCalculator().RandomizeSpecialItemsForUpgrade(level: 2));
        Assert.Equal(2, requiredTools.Distinct().Count());
        Assert.DoesNotContain(new MedicineRef(MedicineType.Special, 3), requiredTools);
        var plentifulTool = Enumerable.Range(0, 7).Select(static id => new MedicineRef(MedicineType.Special, id))
            .First(tool => tool.id != 3 && !requiredTools.Contains(tool));
        game.Player.AddResource(plentifulTool, 4, canExceedLimit: true, EconomySource.DailyRewards);
        Assert.Equal([plentifulTool, requiredTools[1]], CreateCalculator().RandomizeSpecialItemsForUpgrade(level: 2));
        Assert.Equal((7, 11), (CreateCalculator().GetAmountOfToolAmountForLevel(2), CreateCalculator().GetAmountOfPositiveEnergyForLevel(10)));
    }

    static Element FindElement(string name) => Engine.Current.Ui.Find(name) ?? throw new InvalidOperationException($"There is no {name}");

    [Fact]
    public void A_held_pointer_takes_one_vitamin_after_the_other()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        PlaceTank();
        var player = GameState.Get();
        player.hospitalLevel = 30;
        var maker = PlaceMaker();
        maker.OnClick(forceClick: true);
        hospital.PlaySeconds(1);
        var button = (Button)FindElement("Vitamins(0)/Collect");
        button.PointerDown!(default);
        hospital.PlaySeconds(0.45f);
        Assert.Equal(1, player.GetCureCount(Apple));
        hospital.PlaySeconds(0.4f);
        Assert.Equal(4, player.GetCureCount(Apple));
        button.PointerUp!(default);
        button.Click();
        hospital.PlaySeconds(1);
        Assert.Equal(4, player.GetCureCount(Apple));
        // With the keyboard, the button is clicked without being pressed by the pointer first.
        button.Click();
        Assert.Equal(5, player.GetCureCount(Apple));
        button.Click();
        hospital.PlaySeconds(1);
        Assert.True(UIController.get.Popup<VitaminsMakerRefillmentPopup>().IsOpen());
        hospital.PlaySeconds(3);
    }

    [Fact]
    public void A_refill_is_paid_for_only_if_it_happens()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.hospitalLevel = 30;
        player.AddDiamonds(100, EconomySource.DailyRewards);
        var glass = PlaceMaker("Vitamins(0)%0.4%1%60%6%#!0;0/0").vitaminModels[0];
        var initialDiamonds = player.GetDiamondAmount();
        var popup = hub.Popup<VitaminsMakerRefillmentPopup>();
        popup.Open(glass);
        hospital.PlaySeconds(1);
        Assert.Equal("6", ((Button)FindElement("VitaminsMakerRefillmentPopup/All/Buy")).Text);
        // From now on, the player has to confirm payments in diamonds with a second tap. A tap on a different button doesn't confirm them.
        DiamondTransactionController.Instance.ToggleSystem(true);
        popup.OnFullfillButtonClick();
        popup.BuyOneVitamin();
        Assert.Equal((0, initialDiamonds), (glass.ReadyCount, player.GetDiamondAmount()));
        popup.BuyOneVitamin();
        popup.BuyOneVitamin();
        popup.OnFullfillButtonClick();
        popup.OnFullfillButtonClick();
        Assert.Equal((1, initialDiamonds - 1, false), (glass.ReadyCount, player.GetDiamondAmount(), popup.IsOpen()));
        hospital.PlaySeconds(1);
        popup.Open(glass);
        hospital.PlaySeconds(1);
        for (var tap = 0; tap < 4; tap++) popup.OnFullfillButtonClick();
        Assert.Equal((6, initialDiamonds - 6), (glass.ReadyCount, player.GetDiamondAmount()));
        hospital.PlaySeconds(1);
    }

    [Fact]
    public void A_glass_is_enlarged_only_if_it_is_paid_for()
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.hospitalLevel = 30;
        player.AddDiamonds(1000, EconomySource.DailyRewards);
        var glass = PlaceMaker().vitaminModels[0];
        var popup = hub.Popup<VitaminsMakerUpgradeConfirmPopUp>();
        var upgrades = 0;
        var tools = glass.GetMedicinesForUpgrade().ToArray();
        player.AddResource(tools[0], 20, canExceedLimit: true, EconomySource.DailyRewards);
        player.PositiveEnergyAmount = 7;
        popup.Open(glass, () => upgrades++);
        hospital.PlaySeconds(1);
        Assert.Equal(("7/7", "0/7"), (((Label)FindElement("VitaminsMakerUpgradeConfirmPopUp/Card 1/Amount")).Text,
            ((Label)FindElement("VitaminsMakerUpgradeConfirmPopUp/Card 2/Amount")).Text));
        player.AddResource(tools[1], 1, canExceedLimit: true, EconomySource.IAP);
        hospital.PlaySeconds(1);
        Assert.Equal("1/7", ((Label)FindElement("VitaminsMakerUpgradeConfirmPopUp/Card 2/Amount")).Text);
        popup.Upgrade();
        hospital.PlaySeconds(1);
        Assert.Equal((1, 20, 7), (glass.collectorLevel, player.GetCureCount(tools[0]), player.PositiveEnergyAmount));
        var buyMissingButton = (Button)FindElement("BuyResourcesPopUp/Buy");
        buyMissingButton.Click();
        buyMissingButton.Click();
        hospital.PlaySeconds(1);
        Assert.Equal(7, player.GetCureCount(tools[1]));
        popup.Upgrade();
        popup.Upgrade();
        Assert.Equal((2, 1, 13, 0, 0),
            (glass.collectorLevel, upgrades, player.GetCureCount(tools[0]), player.GetCureCount(tools[1]), player.PositiveEnergyAmount));
        // Each card also sells what is missing.
        hospital.PlaySeconds(1);
        popup.Open(glass, static () => { });
        hospital.PlaySeconds(1);
        var (missingTool, amount) = (glass.GetMedicinesForUpgrade()[1], glass.GetAmountOfSpecialItemForUpgrade());
        ((Button)FindElement("VitaminsMakerUpgradeConfirmPopUp/Card 2/Buy")).Click();
        Assert.Equal(amount, player.GetCureCount(missingTool));
        hospital.PlaySeconds(3);
    }

    [Fact]
    public void Every_vitamin_is_in_all_tables_of_the_settings()
    {
        using var game = new TestEngine();
        var row = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version")!;
        var expected = row.VitaminsCollectStep!.Keys.Order().ToArray();
        foreach (var table in new IEnumerable<string>[]
        {
            row.VitaminsProductionTime!.Keys, row.VitaminsCollectorCapacity!.Keys, row.VitaminsDeltaCapacityUpgrade!.Keys,
            row.VitaminsDeltaFillRatioUpgrade!.Keys,
            row.ToolsUpgradeEquationParameters!.Keys, row.PositiveEnergyUpgradeEquationParameters!.Keys,
            GameData.Current.Medicines.cures[(int)MedicineType.Vitamins].medicines.Select(static vitamin => vitamin.reference.ToString()),
        }) Assert.Equal(expected, table.Order());
    }

    // In a save from another version of the game, the machine may overlap with another object.
    [Fact]
    public void A_maker_without_a_place_moves_and_keeps_its_glasses()
    {
        using var hospital = new TestHospital();
        PlaceMaker();
        var movedMaker = (VitaminMaker)RotatableObject.GenerateSingleFromSave(
            $"{VitaminMaker.ObjectTag}$(54,49)/North/working/null;Vitamins(0)%3.5%12%71%16%#!57;0/0", new Absence(seconds: 0))!;
        Assert.NotEqual(new Vector2i(54, 49), movedMaker.position);
        Assert.Equal("Vitamins(0)%3.5%12%71%16%", movedMaker.vitaminModels[0].SaveToString());
    }
}
