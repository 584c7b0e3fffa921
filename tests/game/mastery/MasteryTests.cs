using Wendmoor.Clinics;
using Wendmoor.Lab;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

public sealed class MasteryTests : IDisposable
{
    readonly Engine engine = new();
    readonly GameState player = new SceneObject("Player").Add<GameState>();

    public MasteryTests() => player.hospitalLevel = 15;

    public void Dispose() => engine.Dispose();

    // The four mastery levels of the red doctor take 80 cures, and then a further 280, 490 and 940.
    [Theory]
    [InlineData("x;y;2/35", 900, 15, "2/35")]
    [InlineData("x;y;0/5000", 0, 15, "4/940")]      // several levels at once; the surplus is lost
    [InlineData("x;y;0/5000", 0, 14, "0/5000")]     // the hospital's level is too low
    [InlineData("x;y;/35", 12, 15, "0/12")]
    [InlineData("x;y", 100, 15, "1/20")]            // from before there was mastery
    [InlineData("x;y;two/35", 7, 15, "0/7")]
    [InlineData("x;y;-3/-9", 7, 15, "0/0")]
    [InlineData("x;y;6/12", 0, 15, "6/12")]         // from a later version with more levels
    public void Earned_mastery_is_restored_from_the_save(string saved, int cures, int level, string expected)
    {
        player.hospitalLevel = level;
        var redDoctorMastery = new DoctorRoomMasterableProperties("RedDoc");
        redDoctorMastery.LoadFromString(saved, cures);
        Assert.Equal(expected, redDoctorMastery.SaveToStringMastership());
        Assert.InRange(redDoctorMastery.MasteryLevel, 0, 4);
    }

    [Fact]
    public void A_type_without_rules_keeps_its_stars_and_gives_nothing()
    {
        var unknownMastery = new DoctorRoomMasterableProperties("TurquoiseDoc");
        unknownMastery.LoadFromString("x;y;3/17", actionsDone: 0);
        unknownMastery.AddMasteryProgress(1);
        Assert.Equal(("3/18", 0, 1f, 0), (unknownMastery.SaveToStringMastership(), unknownMastery.MasteryLevel, unknownMastery.CoinRewardMultiplier, unknownMastery.CalcSpeedUpPrice()));
    }

    [Theory]
    [InlineData("RedDoc", "5;6;7;8?1;2;3;4?1.5;1.5;1.5;0.5", 5, 1.5f)]
    [InlineData("RedDoc", "5;6;7?1;2;3;4?1.5;1.5;1.5;0.5", 80, 1.1f)]       // a doctor has four levels
    [InlineData("RedDoc", "5;6;7;8?1;2;3;x?1.5;1.5;1.5;0.5", 80, 1.1f)]
    [InlineData("RedDoc", "0;6;7;8?1;2;3;4?1.5;1.5;1.5;0.5", 80, 1.1f)]
    [InlineData("RedDoc", "", 80, 1.1f)]
    [InlineData("BlueDoc", "5;6;7;8?1;2;3;4?1.5;1.5;1.5;0.5", 80, 1.1f)]    // the table doesn't contain the red doctor
    public void Only_a_valid_remote_table_replaces_the_defaults(string tag, string text, int goal, float coinFactor)
    {
        BundleManager.Instance.config = new ConfigModel { MasterySystemConfig = new() { [tag] = text } };
        var redDoctorMastery = new DoctorRoomMasterableProperties("RedDoc");
        redDoctorMastery.LoadFromString("x;y;1/0", actionsDone: 0);
        Assert.Equal((goal, coinFactor), (redDoctorMastery.MasterableConfigData!.MasteryGoals[0], redDoctorMastery.CoinRewardMultiplier));
    }

    [Theory]
    [InlineData("RedDoc", 1, 1.1f, 1, 1, 1)]
    [InlineData("RedDoc", 2, 1.1f, 1.1f, 1, 1)]
    [InlineData("RedDoc", 3, 1.1f, 1.1f, 1.1f, 1)]
    [InlineData("RedDoc", 4, 1.1f, 1.1f, 1.1f, 0.9f)]
    [InlineData("Xray", 2, 1, 1, 1, 0.9f)]
    [InlineData("SyrupLab", 2, 1.1f, 1.1f, 1, 1)]
    [InlineData("SyrupLab", 3, 1.1f, 1.1f, 1, 0.9f)]
    [InlineData("ElixirLab", 1, 1, 1, 1, 0.95f)]
    [InlineData("ElixirLab", 3, 1, 1, 1, 0.85f)]
    [InlineData("VitaminMaker", 1, 1.1f, 1, 1, 1)]
    public void Each_level_of_mastery_has_its_own_effect(string tag, int level, float coinFactor, float experienceFactor, float energyFactor, float timeFactor)
    {
        MasterableProperties properties = tag switch
        {
            "RedDoc" => new DoctorRoomMasterableProperties(tag),
            "Xray" => new DiagnosticRoomMasterableProperties(tag),
            "VitaminMaker" => new VitaminMakerMasterableProperties(),
            _ => MedicineProductionMasterableProperties.Create(tag),
        };
        properties.LoadFromString($"x;y;{level}/0", actionsDone: 0);
        Assert.Equal((coinFactor, experienceFactor, energyFactor, timeFactor), (properties.CoinRewardMultiplier, properties.ExpRewardMultiplier,
            (properties as DoctorRoomMasterableProperties)?.PositiveEnergyRewardMultiplier ?? 1, properties.ProductionTimeMultiplier));
    }

    [Fact]
    public void All_elixir_mixers_share_the_mastery_of_the_best_one()
    {
        var mixers = Enumerable.Range(0, 3).Select(static _ => MedicineProductionMasterableProperties.Create("ElixirLab")).ToArray();
        foreach (var (mixer, text) in mixers.Zip(["2/7", "2/9", "1/40"])) mixer.LoadFromString($"x;y;{text}", actionsDone: 0);
        mixers[2].AddMasteryProgress(1);
        Assert.All(mixers, static mixer => Assert.Equal("2/10", mixer.SaveToStringMastership()));
        var syrupMastery = MedicineProductionMasterableProperties.Create("SyrupLab");
        var otherSyrupMastery = MedicineProductionMasterableProperties.Create("SyrupLab");
        syrupMastery.AddMasteryProgress(1);
        Assert.Equal("0/0", otherSyrupMastery.SaveToStringMastership());
    }

    [Fact]
    public void The_rest_of_a_mastery_level_can_be_bought_from_level_15_on()
    {
        var redDoctorMastery = new DoctorRoomMasterableProperties("RedDoc");
        var panel = new DoctorHover();
        panel.InitializeID();
        redDoctorMastery.LoadFromString("x;y;1/70", actionsDone: 0);
        player.SetDiamondAmount(2000);
        player.hospitalLevel = 14;
        redDoctorMastery.BuyUpgrade(panel);
        Assert.Equal((1, 2000), (redDoctorMastery.MasteryLevel, player.GetDiamondAmount()));
        player.hospitalLevel = 15;
        Assert.Equal(1230, redDoctorMastery.CalcSpeedUpPrice());
        redDoctorMastery.BuyUpgrade(panel);
        Assert.Equal(("2/0", 770), (redDoctorMastery.SaveToStringMastership(), player.GetDiamondAmount()));
        // The player can't afford the next level.
        redDoctorMastery.BuyUpgrade(panel);
        Assert.Equal(("2/0", 770), (redDoctorMastery.SaveToStringMastership(), player.GetDiamondAmount()));
    }

    [Fact]
    public void Every_type_with_mastery_can_be_built()
    {
        var masteryTable = GameData.Current.Mastery;
        Assert.All(masteryTable.Tags, static tag => Assert.NotNull(GameData.Current.ObjectInfos.Find(tag)));
        Assert.All(masteryTable.Tags, static tag => Assert.NotNull(MasterySystemParser.Instance.GetMasterableConfigData(tag)));
        var masterableTypes =
            GameData.Current.ObjectInfos.DrawerItems.Where(static type => type is DoctorRoomInfo or DiagnosticRoomInfo or MedicineProductionMachineInfo);
        Assert.All(masterableTypes, type => Assert.Contains(type.Tag, masteryTable.Tags));
    }
}
