using Wendmoor.Core;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Game.Tests.Core;

public sealed class LoadingTests : IDisposable
{
    readonly Engine engine = new();
    readonly List<string> errors = [];
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wendmoor");

    public LoadingTests()
    {
        Log.ListenHere(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
        GameStart.Begin(engine, new StartOptions { DataFolder = folder.FullName });
    }

    public void Dispose()
    {
        engine.Dispose();
        folder.Delete(recursive: true);
    }

    float Bar => ((ProgressBar)engine.Ui.Find("Loading/Bar")!).Value;

    void Play(int steps)
    {
        for (var i = 0; i < steps; i++) engine.Step();
    }

    [Fact]
    public void A_new_player_comes_into_the_hospital_and_the_bar_never_rests()
    {
        var last = -1f;
        Play(4);
        for (var i = 0; engine.Ui.Find("Loading") is not null; i++)
        {
            if (engine.Ui.Find("Loading/Bar") is ProgressBar && engine.Scenes.CurrentName == "LoadingScene")
            {
                Assert.True(Bar > last, $"The bar stands still or goes back from {last} to {Bar}.");
                last = Bar;
            }
            Assert.True(i < 60, "Loading takes too many steps.");
            engine.Step();
        }
        Assert.Equal("MainScene", engine.Scenes.CurrentName);
        Assert.NotNull(CognitoEntryId);
        Assert.Empty(errors);
    }

    static string? CognitoEntryId => Wendmoor.Hospital.CognitoEntry.UserID;

    [Fact]
    public void Without_a_connection_the_player_can_try_again_until_there_is_one()
    {
        OutsideServices.Current.Switch("all", ServiceState.Offline);
        Play(30);
        Assert.Equal("No connection", Shown("Alert/Title"));
        Tap("Alert/Button");
        Play(30);
        Assert.Equal("No connection", Shown("Alert/Title"));
        OutsideServices.Current.Switch("all", ServiceState.Online);
        Tap("Alert/Button");
        Play(60);
        Assert.Equal("MainScene", engine.Scenes.CurrentName);
    }

    string Shown(string path) => ((Label)engine.Ui.Find(path)!).Text;
    void Tap(string path) => ((Button)engine.Ui.Find(path)!).Click();
}
