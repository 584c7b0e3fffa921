using Wendmoor.Platform.Services;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Tests;

public sealed class RewardedAdTests : IDisposable
{
    readonly TestClock clock = new();
    readonly Engine engine;
    readonly GameState player;
    readonly HospitalUIController hub;
    int paidFilms, cancelledFilms;

    public RewardedAdTests()
    {
        engine = new Engine(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 10;
        hub = UIController.CreateHospitalUI();
    }

    public void Dispose() => engine.Dispose();

    void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) engine.Step();
    }

    void WatchAd(float seconds, AdsController.AdType type = rewarded_ad_billboard)
    {
        AdsController.instance.ShowAd(type, () => paidFilms++, () => cancelledFilms++);
        PlaySeconds(seconds);
        hub.FindPopup<FilmPopUp>()?.Exit();
        PlaySeconds(1);
    }

    [Fact]
    public void Only_films_watched_to_the_end_pay_and_each_pays_once()
    {
        WatchAd(seconds: 2);
        Assert.Equal((0, 1, 0), (paidFilms, cancelledFilms, player.AdsWatched));
        // The pause between two films begins when a film starts, even if the player doesn't watch it to the end.
        WatchAd(seconds: 7);
        Assert.Equal(0, paidFilms);
        clock.Now = clock.Now.AddSeconds(181);
        WatchAd(seconds: 7);
        Assert.Equal((1, 1, 1), (paidFilms, cancelledFilms, player.AdsWatched));
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void The_billboard_pays_diamonds_for_films_from_level_5_on(int level, bool pays)
    {
        player.hospitalLevel = level;
        var site = new SceneObject("Site");
        site.Add(new Platform.World.StillModel());
        site.Add(AllFeatures.GetBuildingFactory("BillboardAd")!()).Clicked();
        PlaySeconds(1);
        (engine.Ui.Find("BillboardAdPopUp/Watch") as Button)?.Click();
        PlaySeconds(7);
        Assert.Equal(pays, player.GetDiamondAmount() > 0);
    }

    [Theory]
    [InlineData(7, false)]
    [InlineData(2, true)]
    public void The_hospital_is_silent_during_a_film_and_restores_the_players_sound_settings(float seconds, bool isWithoutMusic)
    {
        if (isWithoutMusic) SoundsController.Instance.MuteMusic();
        PlaySeconds(0.1f);
        (bool, bool) GetMuteState() => (engine.Sounds.IsSoundMuted, engine.Sounds.IsMusicMuted);
        AdsController.instance.ShowAd(rewarded_ad_billboard, static () => { });
        PlaySeconds(1);
        Assert.Equal((true, true), GetMuteState());
        PlaySeconds(seconds - 1);
        hub.FindPopup<FilmPopUp>()!.Exit();
        PlaySeconds(0.1f);
        Assert.Equal((false, isWithoutMusic), GetMuteState());
    }

    [Fact]
    public void The_pause_between_films_and_their_daily_limit_hold_whatever_the_clock_does()
    {
        AdsController.SetAdConfig(new Dictionary<string, object?>
        { ["adPoint"] = "rewarded_ad_coins", ["adDailyLimit"] = 2L, ["adCooldownSeconds"] = "60", ["adRewardMultiplier"] = "many" });
        AdsController.SetAdConfig(new Dictionary<string, object?> { ["adPoint"] = "rewarded_ad_moon", ["adDailyLimit"] = 0L });
        for (var i = 0; i < 2; i++)
        {
            Assert.True(AdsController.instance.IsAdAvailable(rewarded_ad_coins));
            WatchAd(seconds: 7, rewarded_ad_coins);
            Assert.Equal((true, 60), (AdsController.instance.IsAdOnCooldown(rewarded_ad_coins), AdsController.instance.GetSecondsToNextAd(rewarded_ad_coins)));
            clock.Now = clock.Now.AddSeconds(61);
        }
        Assert.True(AdsController.instance.IsAdOnDailyLimit(rewarded_ad_coins));
        // The same day of another month counts as another day.
        var today = clock.Now;
        clock.Now = today.AddMonths(1);
        WatchAd(seconds: 7, rewarded_ad_coins);
        Assert.Equal(3, paidFilms);
        // When the clock is set back, today's films still count, and the player doesn't have to wait longer than usual. On the next day, films
        // are available again.
        clock.Now = today;
        Assert.Equal((true, 60), (AdsController.instance.IsAdOnDailyLimit(rewarded_ad_coins), AdsController.instance.GetSecondsToNextAd(rewarded_ad_coins)));
        clock.Now = today.AddDays(1);
        Assert.True(AdsController.instance.IsAdAvailable(rewarded_ad_coins));
    }

    [Fact]
    public void Without_a_service_there_is_no_film()
    {
        Assert.True(AdsController.instance.IsAdAvailable(rewarded_ad_vitamin_collector));
        OutsideServices.Current.SetState("ads", ServiceState.Offline);
        Assert.False(AdsController.instance.IsAdAvailable(rewarded_ad_vitamin_collector));
    }
}
