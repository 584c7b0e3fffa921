using Wendmoor.Platform.Services;
using Wendmoor.Tests;

namespace Wendmoor.Game.Tests.Core;

public sealed class LoadingTests : IDisposable
{
    readonly Engine engine = new();
    readonly List<string> errors = [];
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wendmoor");

    public LoadingTests()
    {
        Log.SetAsyncContextListener(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder.FullName });
    }

    public void Dispose()
    {
        engine.Dispose();
        folder.Delete(recursive: true);
    }

    float LoadingProgress => ((ProgressBar)engine.Ui.Find("Loading/Bar")!).Value;

    void Step(int steps)
    {
        for (var i = 0; i < steps; i++) engine.Step();
    }

    [Fact]
    public void A_new_player_gets_into_the_hospital_and_the_loading_bar_never_goes_back()
    {
        var previousProgress = -1f;
        Step(4);
        for (var i = 0; engine.Ui.Find("Loading") is not null; i++)
        {
            if (engine.Ui.Find("Loading/Bar") is ProgressBar && engine.Scenes.CurrentName == "LoadingScene")
            {
                Assert.True(LoadingProgress >= previousProgress, $"The bar goes back from {previousProgress} to {LoadingProgress}.");
                previousProgress = LoadingProgress;
            }
            Assert.True(i < 60, "Loading takes too many steps.");
            engine.Step();
        }
        Assert.Equal("MainScene", engine.Scenes.CurrentName);
        var player = Wendmoor.Core.Game.Instance.gameState();
        Assert.Equal((1, 650, 40), (player.GetHospitalLevel(), player.GetCoinAmount(), player.GetDiamondAmount()));
        Assert.Empty(errors);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(20, 1)]
    public void A_click_that_was_meant_for_the_loading_screen_hits_nothing_behind_it(int stepsLater, int expectedClicks)
    {
        Step(90);
        var clicks = 0;
        var buttonBehindScreen = new Button("Behind", engine.Ui.Hud) { Clicked = () => clicks++ }.Fill();
        var screen = new Wendmoor.Core.LoadingScreen();
        engine.Input.MovePointer(engine.Ui.ToPixels(buttonBehindScreen.Area.Centre));
        Step(3);
        screen.FadeAway();
        Step(stepsLater);
        engine.Input.Press(MouseButton.Left);
        engine.Input.Release(MouseButton.Left);
        Step(3);
        Assert.Equal(expectedClicks, clicks);
    }

    [Fact]
    public void Escape_doesnt_ask_whether_to_leave_while_the_loading_screen_is_visible()
    {
        while (engine.Ui.Find("Loading shield") is null)
        {
            PressEscape();
            Assert.Null(UIController.Current?.TopPopUp);
        }
        Step(20);
        PressEscape();
        Assert.IsType<SimpleUI.ExitPopUp>(UIController.get.TopPopUp);

        void PressEscape()
        {
            engine.Input.Press(Key.Escape);
            engine.Input.Release(Key.Escape);
            Step(2);
        }
    }

    [Theory]
    [InlineData("all", ServiceState.Offline, "TITLE_NO_INTERNET_CONNECTION")]
    [InlineData("tables", ServiceState.Failing, "TITLE_SERVER_CONNECTION_PROBLEM")]
    [InlineData("identity", ServiceState.Failing, "TITLE_SERVER_CONNECTION_PROBLEM")]
    public void A_failed_start_names_the_problem_and_can_be_repeated(string service, ServiceState state, string title)
    {
        OutsideServices.Current.SetState(service, state);
        Step(30);
        for (var tries = 0; tries < 2; tries++)
        {
            Assert.Equal(Texts.Get(title), GetText("Alert/Title"));
            ClickButton("Alert/Button");
            Step(30);
        }
        OutsideServices.Current.SetState(service, ServiceState.Online);
        ClickButton("Alert/Button");
        Step(60);
        Assert.Equal("MainScene", engine.Scenes.CurrentName);
        Assert.Null(engine.Ui.Find("Alert"));
    }

    [Fact]
    public void The_chosen_language_is_kept_when_an_alert_loads_the_game_again()
    {
        Step(90);
        UIController.get.Popup<SimpleUI.LanguageSettingsPopUp>().Show();
        Step(30);
        ClickButton("LanguageSettingsPopUp/German");
        Step(1);
        Assert.Equal("de", Texts.Language);
        Assert.Contains(engine.Sounds.Playing, static sound => sound.Name == "ButtonClick");
        BaseGameState.Display.ShowAlert(SimpleUI.AlertType.MAINTENANCE);
        Step(30);
        ClickButton("AlertPopupController/Confirm");
        Step(5);
        Assert.Equal("LoadingScene", engine.Scenes.CurrentName);
        Step(90);
        Assert.Equal(("MainScene", "de"), (engine.Scenes.CurrentName, Texts.Language));
    }

    [Theory]
    [InlineData("version")]
    [InlineData("settings")]
    [InlineData("analytics")]
    public void An_optional_service_that_fails_doesnt_stop_the_start(string service)
    {
        OutsideServices.Current.SetState(service, ServiceState.Failing);
        Step(90);
        Assert.Equal("MainScene", engine.Scenes.CurrentName);
    }

    sealed class RefusingVersionCheck : IVersionCheck
    {
        public Task<WebResult> Get(string address) => Task.FromResult(new WebResult(Status: 200, "{\"supported\":false}", Error: ""));
    }

    [Theory]
    [InlineData(true, "TITLE_MAINTENANCE")]
    [InlineData(false, "TITLE_NEW_VERSION")]
    public void A_game_that_is_under_maintenance_or_too_old_says_so_and_stays_closed(bool isUnderMaintenance, string title)
    {
        if (isUnderMaintenance) TaskRunner.WaitFor(ConfigConnector.LoadAsync("version"))!.MaintenanceAndroid = true;
        else OutsideServices.Current.Version.Implementation = new RefusingVersionCheck();
        Step(90);
        Assert.Equal((Texts.Get(title), "LoadingScene"), (GetText("Alert/Title"), engine.Scenes.CurrentName));
    }

    [Fact]
    public void Music_and_sound_that_are_switched_off_during_loading_stay_off()
    {
        Step(4);
        ClickButton("Loading/Music");
        ClickButton("Loading/Sound");
        Step(90);
        Assert.Equal(("MainScene", true, true), (engine.Scenes.CurrentName, engine.Sounds.IsMusicMuted, engine.Sounds.IsSoundMuted));
    }

    [Theory]
    [InlineData("de-AT", "German")]
    [InlineData("zh-TW", "Chinese traditional")]
    [InlineData("zh-CN", "Chinese simplified")]
    [InlineData("zh-Hant-HK", "Chinese traditional")]
    [InlineData("zh-Hans-HK", "Chinese simplified")]
    [InlineData("nb-NO", "Norwegian")]
    [InlineData("hu-HU", null)]
    [InlineData("", null)]
    public void The_systems_language_is_mapped_to_one_of_the_games_languages_or_none(string tag, string? language) =>
        Assert.Equal(language, Languages.GetNameOfDeviceLanguage(tag));

    string GetText(string path) => ((Label)engine.Ui.Find(path)!).Text;
    void ClickButton(string path) => ((Button)engine.Ui.Find(path)!).Click();
}
