namespace Wendmoor.Game.Tests.Core;

public sealed class IdleTests : IDisposable
{
    sealed class TestClock : TimeProvider
    {
        public DateTimeOffset Now = DateTimeOffset.UnixEpoch.AddYears(60);
        public override DateTimeOffset GetUtcNow() => Now;
    }

    readonly TestClock clock = new();
    readonly Engine engine;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wendmoor");

    public IdleTests()
    {
        engine = new Engine(clock);
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder.FullName });
        for (var i = 0; i < 90; i++) engine.Step();
        new SceneObject("Watch").Add(new NoActivityController { activityDurationInSeconds = 60 });
    }

    public void Dispose()
    {
        engine.Dispose();
        folder.Delete(recursive: true);
    }

    void WaitSeconds(int seconds)
    {
        for (var i = 0; i < seconds * 30; i++)
        {
            clock.Now += TimeSpan.FromSeconds(Engine.StepSeconds);
            engine.Step();
        }
    }

    bool IsAsleep => UIController.Current!.alertPopUp.IsVisible;

    [Fact]
    public void An_idle_game_goes_to_sleep_and_its_button_wakes_it()
    {
        // The game checks for inactivity after 1 second and then every 11 seconds. After 67 seconds, it notices that there has been no input for
        // more than 60.
        WaitSeconds(66);
        Assert.False(IsAsleep);
        WaitSeconds(3);
        Assert.True(IsAsleep);
        Assert.Equal(AlertType.NON_ACTIVE, UIController.Current!.alertPopUp.Type);
        UIController.Current.alertPopUp.OnConfirmButtonClick();
        WaitSeconds(4);
        Assert.False(IsAsleep);
        Assert.Equal(("MainScene", 1), (engine.Scenes.CurrentName, engine.Clock.Scale));
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("key")]
    [InlineData("finger")]
    public void Any_input_postpones_the_sleep(string inputKind)
    {
        WaitSeconds(50);
        if (inputKind == "mouse") engine.Input.Press(MouseButton.Right);
        else if (inputKind == "key") engine.Input.Press(Key.A);
        else engine.Input.ReportTouch(id: 1, default, TouchPhase.Began);
        WaitSeconds(55);
        Assert.False(IsAsleep);
        WaitSeconds(20);
        Assert.True(IsAsleep);
    }
}
