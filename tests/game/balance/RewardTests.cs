using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Tests.Balance;

public sealed class RewardTests
{
    static BaseGiftableResource? ReadReward(string text) => BaseResourceParser.CreateGiftableFromString(text, EconomySource.DailyRewards);

    [Theory]
    [InlineData("coin;10|20|7|0", "coin;||7#dynamic")]
    [InlineData("coin;||250#coin3", "coin;||250#coin3")]
    [InlineData("diamond;5|5||1", "diamond;||5#dynamic")]
    [InlineData("positiveEnergy;||2#positiveEnergy1", "positiveEnergy;||2#positiveEnergy1")]
    [InlineData("exp;||9", "exp;||9#dynamic")]
    [InlineData("booster;||2#5#dynamic", "booster;||2#5#dynamic")]
    [InlineData("medicine;||2#Syrop(4)#dynamic", "medicine;||2#Syrop(4)#dynamic")]
    [InlineData("decoration;||1#duck_pond#dynamic", "decoration;||1#duck_pond#dynamic")]
    [InlineData("decoration;||2#ProbTab#dynamic", "decoration;||2#ProbTab#dynamic")]    // any buildable type is allowed
    [InlineData("bundle;1|1||1@goodieBox", "bundle;||1@goodieBox")]
    public void A_random_reward_is_saved_with_the_amount_that_was_chosen(string text, string saved)
    {
        using var game = new TestEngine(level: 20);
        var reward = ReadReward(text);
        Assert.Equal(saved, BaseResourceParser.GiftableToString(reward!));
        Assert.Equal(saved, BaseResourceParser.GiftableToString(ReadReward(saved)!));
    }

    [Theory]
    [InlineData("coin;0|0||1", 0)]
    [InlineData("coin;10|20||0", 0)]
    [InlineData("bundle;||1@none", 0)]
    [InlineData("", 1)]
    [InlineData("potion;||1", 1)]
    [InlineData("coin", 1)]
    [InlineData("coin;5", 1)]
    [InlineData("coin;1|2|", 1)]
    [InlineData("booster;||1#3", 1)]
    [InlineData("booster;||1#99#dynamic", 1)]
    [InlineData("medicine;||1", 1)]
    [InlineData("medicine;||1#Syrup(1)#dynamic", 1)]
    [InlineData("decoration;||1#no_such_thing", 1)]
    [InlineData("bundle;||1", 1)]
    [InlineData("bundle;||1@noBox", 1)]
    public void Invalid_rewards_are_not_given(string text, int minErrors)
    {
        using var game = new TestEngine(level: 20);
        Assert.Null(ReadReward(text));
        Assert.InRange(game.CountAndClearErrors(), minErrors, minErrors * 2);
    }

    [Fact]
    public void Every_reward_has_a_picture()
    {
        using var game = new TestEngine(level: 20);
        var pictures = new PictureRegistry();
        GamePictures.Register(pictures);
        string[] boxes = [.. Enum.GetNames<BundledRewardTypes>().Skip(1).Select(box => $"bundle;||1@{box}")];
        string[] rewards = ["exp;||1", "positiveEnergy;||1", "diamond;||1", "booster;||1#8#dynamic", "medicine;||1#RST#dynamic", "decoration;||1#R#dynamic",
            .. Enum.GetNames<SpriteType>().Select(picture => $"coin;||1#{picture}"), .. boxes];
        Assert.All(rewards, text => Assert.True(ReadReward(text)!.GetMainImageForGift() is { } picture && pictures.Has(picture)));
    }

    [Fact]
    public void Random_rewards_stay_within_their_bounds()
    {
        using var game = new TestEngine(level: 5);
        var coins = Enumerable.Range(0, 400).Select(_ => ReadReward("coin;10|12||0.5")?.GetGiftAmount() ?? 0).ToList();
        Assert.Equal([0, 10, 11, 12], coins.Distinct().Order());
        Assert.InRange(coins.Count(amount => amount == 0), 150, 250);
        Assert.Equal([7, 8], GetDistinctValues("booster;||1#rpb#dynamic", reward => ((BoosterResource)reward).GetBoosterID()));
        Assert.All(GetDistinctValues("medicine;||1#R#dynamic", reward => ((MedicineResourceGiftableResource)reward).GetMedicine().Entry.minimumLevel),
            level => Assert.InRange(level, 1, 5));
        Assert.Equal([0, 1, 2], GetDistinctValues("medicine;||1#RST#dynamic", reward => ((MedicineResourceGiftableResource)reward).GetMedicine().id));

        static IEnumerable<int> GetDistinctValues(string text, Func<BaseGiftableResource, int> getValue) =>
            Enumerable.Range(0, 200).Select(_ => getValue(ReadReward(text)!)).Distinct().Order();
    }

    [Fact]
    public void Collecting_a_reward_gives_its_contents_as_often_as_it_says()
    {
        using var game = new TestEngine(level: 20);
        BundledRewardDefinitionConfig.InstantiateConfig([
            new("premiumBox", "NAME@premiumBox@coin;||100#dynamic@coin;||100#dynamic@booster;||1#3#dynamic@medicine;||2#Syrop(1)#dynamic@potion;||1"),
            new("goodieBox", 5), new("noBox", "text"),
        ]);
        var box = (BundleGiftableResource)ReadReward("bundle;||2@premiumBox")!;
        Assert.Equal(2, game.CountAndClearErrors());
        Assert.Equal(200, box.GetBundledGifts()[0].GetGiftAmount());

        box.Collect(updateCounter: true);
        ReadReward("decoration;||3#duck_pond#dynamic")!.Collect(updateCounter: true);
        Assert.Equal((400, 2, 4, 3), (game.Player.Coins, BoosterManager.Instance.boosterStorage[3],
            game.Player.GetCureCount(new MedicineRef(MedicineType.Syrop, 1)), BaseGameState.StoredObjects["duck_pond"]));
        Assert.NotNull(ReadReward("bundle;||1@goodieBox"));    // The remote contents of this box can't be read, so the built-in ones are used.
    }

    /// <summary>
    /// The player has 100 units of a resource and is given 30 more, which take some time to reach the counter. In the meantime, 40 are spent.
    /// </summary>
    [Theory]
    [InlineData(ResourceType.Coin, "Coins", 100, 60, 90)]
    [InlineData(ResourceType.Diamonds, "Diamonds", 100, 60, 90)]
    [InlineData(ResourceType.PositiveEnergy, "Energy", 100, 60, 90)]
    public void A_counter_shows_the_amount_without_the_rewards_still_flying_there(ResourceType type, string name, int countAfterGift, int countAfterSpending,
        int countAfterArrival)
    {
        using var game = new TestEngine(level: 12);
        CreateMainScreen();
        game.Player.AddResource(type, 100, EconomySource.Tutorial, updateCounter: true);
        game.Player.Give(new Gift(type, 30), EconomySource.KidCured);
        Assert.Equal(countAfterGift, GetCounterAfter(game, name, steps: 28));
        game.Player.RemoveResources(type, 40, EconomySource.Diagnose);
        Assert.Equal(countAfterSpending, GetCounterAfter(game, name, steps: 18));
        Assert.Equal(countAfterArrival, GetCounterAfter(game, name, steps: 60));
        Assert.Equal(countAfterArrival, game.Player.GetResourceAmount(type));
    }

    [Fact]
    public void A_collected_reward_is_counted_on_the_screen_when_it_arrives()
    {
        using var game = new TestEngine(level: 12);
        CreateMainScreen();
        var gift = ReadReward("positiveEnergy;||3")!;
        gift.Collect(updateCounter: false);
        game.Player.AddPositiveEnergy(4, EconomySource.KidCured);
        gift.SpawnParticle(default);
        Assert.Equal(4, GetCounterAfter(game, "Energy", steps: 30));
        Assert.Equal(7, GetCounterAfter(game, "Energy", steps: 90));
    }

    static void CreateMainScreen()
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        UIController.CreateHospitalUI();
    }

    static int GetCounterAfter(TestEngine game, string counter, int steps)
    {
        game.Step(steps);
        return int.Parse(((Label)Engine.Current.Ui.Find(counter + "/Value")!).Text);
    }

    [Theory]
    [InlineData("-1;0;0?2?0?0?1?0?0?0?0", 0, 2, 0, 0, 1)]
    [InlineData("-1;0;1?2?-3", 1, 2)]
    [InlineData("nonsense")]
    [InlineData("")]
    public void Stored_boosters_load_and_save_again(string saved, params int[] expected)
    {
        using var game = new TestEngine();
        BoosterManager.Instance.LoadFromString(saved, visitingMode: false);
        var counts = GameData.Current.Boosters.boosters.Select((_, id) => expected.ElementAtOrDefault(id));
        Assert.Equal($"-1;0;{string.Join('?', counts)}", BoosterManager.Instance.SaveToString());
    }
}
