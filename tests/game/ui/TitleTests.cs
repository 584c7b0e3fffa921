using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests.Ui;

public sealed class TitleTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Enter)]
    [InlineData(Key.K)]
    [InlineData(null)]
    public void Time_stands_still_until_the_player_starts_the_game(Key? key)
    {
        using (var engine = StartGame())
        {
            Assert.NotNull(engine.Ui.Find("Title/Call"));
            var time = engine.Clock.Time;
            Step(engine, 90);
            Assert.Equal((time, false), (engine.Clock.Time, UIController.Current!.isAnyPopupActive()));
            if (key is { } pressedKey) engine.Input.Press(pressedKey); else engine.Input.ClickAt(new(400, 300));
            Step(engine, 60);
            Assert.Equal((null, null, 1f), (engine.Ui.Find("Title/Call"), engine.World.Night, engine.Clock.Scale));
            // New players are welcomed even if they keep clicking.
            for (var i = 0; i < 20; i++)
            {
                engine.Input.ClickAt(new(400, 300));
                Step(engine, 3);
            }
            Assert.Equal("WelcomePopupController", UIController.Current.TopPopUp?.Object.Name);
        }
        using (var engine = StartGame()) Assert.Null(engine.Ui.Find("Title/Call"));
    }

    [Theory]
    [InlineData(ServiceState.Online, false)]
    [InlineData(ServiceState.Failing, true)]
    public void A_new_player_reads_or_skips_the_intro_before_the_title_and_only_once(ServiceState remoteSettings, bool skipsIntro)
    {
        using (var engine = StartGame(hasReadIntro: false, remoteSettings))
        {
            Assert.Null(engine.Ui.Find("Title/Call"));
            if (skipsIntro) engine.Input.Press(Key.Escape);
            else for (var page = 0; page < 3; page++) ((Button)engine.Ui.Find("Intro/Next")!).Click();
            Step(engine, 300);
            Assert.NotNull(engine.Ui.Find("Title/Call"));
        }
        using (var engine = StartGame(hasReadIntro: false, remoteSettings)) Assert.NotNull(engine.Ui.Find("Title/Call"));
    }

    Engine StartGame(bool hasReadIntro = true, ServiceState remoteSettings = ServiceState.Online)
    {
        var engine = new Engine();
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder, ShowsWelcome = true, ShowsTitle = true });
        if (hasReadIntro) Preferences.SetInt(LoadingGame.IntroSeenKey, 1);
        OutsideServices.Current.SetState("decisions", remoteSettings);
        for (var i = 0; i < 300 && engine.Ui.Find("Title/Call") is null && !(AreaMapController.HomeMapLoaded && engine.Ui.Find("Loading") is null); i++) engine.Step();
        return engine;
    }

    static void Step(Engine engine, int times)
    {
        for (var i = 0; i < times; i++) engine.Step();
    }
}
