using Wendmoor.Platform.Services;

namespace Wendmoor.Tests;

/// <summary>Tests of the card that represents the player's hospital to other players.</summary>
public sealed class PublicSaveTests : IDisposable
{
    const string Coins = "BubbleBoyRewardCoin", Booster = "BubbleBoyRewardBooster", Diamonds = "BubbleBoyRewardDiamond",
        Decoration = "BubbleBoyRewardDecoration";
    const string Soon = ";2000000000", Gone = ";5";

    readonly PlayedEngine engine = new(level: 7);

    public void Dispose() => engine.Dispose();

    PublicSaveManager Enter()
    {
        CognitoEntry.SaveID = "me";
        ObjectFactory.Register(ObjectFactory.GetClassNameOnScene(nameof(PublicSaveManager)), static () => new MainScene_PublicSaveManager());
        return new SceneObject("Card").Add<PublicSaveManager>();
    }

    PublicSaveModel? Stored()
    {
        engine.Step(8);
        var card = PublicSaveConnector.LoadAsync("me");
        engine.Step(3);
        return card.GetAwaiter().GetResult();
    }

    [Fact]
    public void A_new_player_gets_a_card_that_follows_name_and_level()
    {
        var before = (long)ServerTime.getTime();
        Enter().UpdatePublicSave(CheckReward: false);
        var first = Stored()!;
        Assert.Equal((7, null, true, -1, -1), (first.Level, first.Name, first.PushOn, first.lastPromotionOfferAdd, first.lastStandardOfferAdd));
        Assert.InRange(first.lastActivity, before, (long)ServerTime.getTime());

        NotificationCenter.Instance.NamedHospital.Invoke(new HospitalNamedEventArgs("Hill House"));
        engine.Player.hospitalLevel++;
        BaseGameState.SendOnLevelUpEvent();
        Assert.Equal((8, "Hill House"), (Stored()!.Level, Stored()!.Name));
    }

    [Fact]
    public void Fields_that_a_scene_doesnt_know_stay_on_the_card()
    {
        _ = PublicSaveConnector.SaveAsync(new PublicSaveModel
        { SaveID = "me", Level = 3, NotificationApiKey = "phone", FacebookID = "once", BestWonItem = Diamonds + Soon });
        Enter().UpdatePublicSave(CheckReward: false);
        var card = Stored()!;
        Assert.Equal((7, "phone", null, Diamonds + Soon), (card.Level, card.NotificationApiKey, card.FacebookID, card.BestWonItem));
    }

    [Fact]
    public void A_card_that_cant_be_read_isnt_replaced()
    {
        OutsideServices.Current.Switch("tables", ServiceState.Failing);
        Enter().UpdatePublicSave(CheckReward: false);
        engine.Step(5);
        OutsideServices.Current.Switch("tables", ServiceState.Online);
        Assert.Null(Stored());
    }

    public static TheoryData<string?, string, string?> Prizes => new()
    {
        { null, Coins + Soon, Coins + Soon },
        { Diamonds + Soon, Coins + Soon, Diamonds + Soon },
        { Diamonds + Gone, Coins + Soon, Coins + Soon },
        { Booster + Soon + ";1", Booster + Soon + ";2", Booster + Soon + ";2" },
        { Booster + Soon, "BubbleBoyRewardMedicine" + Soon + ";BaseElixir(1)", Booster + Soon },
        { Booster + Soon, "BubbleBoyRewardMedicine" + Soon + ";Special(3)", "BubbleBoyRewardMedicine" + Soon + ";Special(3)" },
        { Coins + Soon, Decoration + Soon + ";bench", Coins + Soon },
        { "nonsense", Coins + Soon, Coins + Soon },
        { Booster + ";2100000000;1", Coins + Soon, Booster + Soon + ";1" },    // won while the clock was ahead
    };

    [Theory]
    [MemberData(nameof(Prizes))]
    public void The_card_shows_the_best_recent_prize(string? shown, string won, string? expected)
    {
        _ = PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "me", BestWonItem = shown });
        var card = Enter();
        card.TryToSaveBestWonReward(won);
        Assert.Equal(expected, Stored()!.BestWonItem);
        card.TryToSaveBestWonReward(won);
        Assert.Equal(expected, Stored()!.BestWonItem);
    }

    [Fact]
    public void The_first_card_shows_no_prize_yet()
    {
        var card = Enter();
        card.TryToSaveBestWonReward(Coins + Soon);
        Assert.Null(Stored()!.BestWonItem);
        card.TryToSaveBestWonReward(Coins + Soon);
        Assert.Equal(Coins + Soon, Stored()!.BestWonItem);
    }
}
