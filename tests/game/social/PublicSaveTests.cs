using Wendmoor.Platform.Services;

namespace Wendmoor.Tests;

/// <summary>Tests of the public save, which tells other players about the player's hospital.</summary>
public sealed class PublicSaveTests : IDisposable
{
    const string Coins = "BubbleBoyRewardCoin", Booster = "BubbleBoyRewardBooster", Diamonds = "BubbleBoyRewardDiamond",
        Decoration = "BubbleBoyRewardDecoration";
    const string NotExpired = ";2000000000", Expired = ";5";

    readonly TestEngine engine = new(level: 7);

    public void Dispose() => engine.Dispose();

    PublicSaveManager CreateManager()
    {
        CognitoEntry.SaveID = "me";
        ObjectFactory.Register(ObjectFactory.GetClassNameOnScene(nameof(PublicSaveManager)), static () => new MainScene_PublicSaveManager());
        return new SceneObject("Card").Add<PublicSaveManager>();
    }

    PublicSaveModel? LoadPublicSave()
    {
        engine.Step(8);
        var request = PublicSaveConnector.LoadAsync("me");
        engine.Step(3);
        return request.GetAwaiter().GetResult();
    }

    [Fact]
    public void A_new_player_gets_a_card_that_follows_name_and_level()
    {
        var before = (long)ServerTime.getTime();
        CreateManager().UpdatePublicSave(CheckReward: false);
        var firstPublicSave = LoadPublicSave()!;
        Assert.Equal((7, null, true, -1, -1),
            (firstPublicSave.Level, firstPublicSave.Name, firstPublicSave.PushOn, firstPublicSave.lastPromotionOfferAdd, firstPublicSave.lastStandardOfferAdd));
        Assert.InRange(firstPublicSave.lastActivity, before, (long)ServerTime.getTime());

        NotificationCenter.Instance.NamedHospital.Invoke(new HospitalNamedEventArgs("Hill House"));
        engine.Player.hospitalLevel++;
        BaseGameState.SendOnLevelUpEvent();
        Assert.Equal((8, "Hill House"), (LoadPublicSave()!.Level, LoadPublicSave()!.Name));
    }

    [Fact]
    public void Fields_that_a_scene_doesnt_know_stay_on_the_card()
    {
        _ = PublicSaveConnector.SaveAsync(new PublicSaveModel
        { SaveID = "me", Level = 3, NotificationApiKey = "phone", FacebookID = "once", BestWonItem = Diamonds + NotExpired });
        CreateManager().UpdatePublicSave(CheckReward: false);
        var publicSave = LoadPublicSave()!;
        Assert.Equal((7, "phone", null, Diamonds + NotExpired), (publicSave.Level, publicSave.NotificationApiKey, publicSave.FacebookID, publicSave.BestWonItem));
    }

    [Fact]
    public void A_card_that_cant_be_read_isnt_replaced()
    {
        OutsideServices.Current.SetState("tables", ServiceState.Failing);
        CreateManager().UpdatePublicSave(CheckReward: false);
        engine.Step(5);
        OutsideServices.Current.SetState("tables", ServiceState.Online);
        Assert.Null(LoadPublicSave());
    }

    public static TheoryData<string?, string, string?> Prizes => new()
    {
        { null, Coins + NotExpired, Coins + NotExpired },
        { Diamonds + NotExpired, Coins + NotExpired, Diamonds + NotExpired },
        { Diamonds + Expired, Coins + NotExpired, Coins + NotExpired },
        { Booster + NotExpired + ";1", Booster + NotExpired + ";2", Booster + NotExpired + ";2" },
        { Booster + NotExpired, "BubbleBoyRewardMedicine" + NotExpired + ";BaseElixir(1)", Booster + NotExpired },
        { Booster + NotExpired, "BubbleBoyRewardMedicine" + NotExpired + ";Special(3)", "BubbleBoyRewardMedicine" + NotExpired + ";Special(3)" },
        { Coins + NotExpired, Decoration + NotExpired + ";bench", Coins + NotExpired },
        { "nonsense", Coins + NotExpired, Coins + NotExpired },
        { Booster + ";2100000000;1", Coins + NotExpired, Booster + NotExpired + ";1" },    // won while the clock was ahead
    };

    [Theory]
    [MemberData(nameof(Prizes))]
    public void The_card_shows_the_best_recent_prize(string? currentPrize, string newPrize, string? expected)
    {
        _ = PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "me", BestWonItem = currentPrize });
        var cardManager = CreateManager();
        cardManager.TryToSaveBestWonReward(newPrize);
        Assert.Equal(expected, LoadPublicSave()!.BestWonItem);
        cardManager.TryToSaveBestWonReward(newPrize);
        Assert.Equal(expected, LoadPublicSave()!.BestWonItem);
    }

    [Fact]
    public void The_first_card_shows_no_prize_yet()
    {
        var cardManager = CreateManager();
        cardManager.TryToSaveBestWonReward(Coins + NotExpired);
        Assert.Null(LoadPublicSave()!.BestWonItem);
        cardManager.TryToSaveBestWonReward(Coins + NotExpired);
        Assert.Equal(Coins + NotExpired, LoadPublicSave()!.BestWonItem);
    }
}
