using Wendmoor.Platform.Services;

namespace Wendmoor.Tests;

public sealed class DecisionTests
{
    readonly List<string> outcomes = [];

    /// <summary>A service whose decision point "miscellaneousConfigs" fails the given number of times before it answers.</summary>
    sealed class UnreliableDecisions(int failures) : IDecisions
    {
        int requests;

        public Task<IReadOnlyDictionary<string, object?>> Fetch(string point, IReadOnlyDictionary<string, object?> parameters) =>
            point == "miscellaneousConfigs" && requests++ < failures
                ? throw new ServiceException("not now")
                : Task.FromResult<IReadOnlyDictionary<string, object?>>(new Dictionary<string, object?> { ["showIntro"] = "abc" });
    }

    void RequestConfigs()
    {
        DeltaDNAController.instance.RequestConfigs(() => outcomes.Add("success"), _ => outcomes.Add("failure"));
        for (var i = 0; i < 10; i++) Engine.Current.Step();
    }

    [Theory]
    [InlineData(0, "success", false)]
    [InlineData(3, "success", false)]
    [InlineData(4, "failure", true)]
    public void A_decision_point_is_asked_up_to_four_times_before_its_defaults_are_used(int failures, string outcome, bool showsIntro)
    {
        using var engine = new Engine();
        OutsideServices.Current.Decisions.Implementation = new UnreliableDecisions(failures);
        RequestConfigs();
        Assert.Equal([outcome], outcomes);
        Assert.Equal(showsIntro, MiscellaneousDeltaConfig.ShowIntro);
        // The login calendar has its own decision point, so it gets an answer even if "miscellaneousConfigs" fails.
        Assert.Equal("abc", Daily.DailyRewardDeltaConfig.Values["showIntro"]);

        RequestConfigs();
        Assert.Equal([outcome, "success"], outcomes);
    }

    [Fact]
    public void An_empty_answer_of_a_decision_point_changes_nothing()
    {
        using var engine = new Engine();
        var answers = new List<string>();
        foreach (var point in new[] { "nobodyKnowsThis", "miscellaneousConfigs" })
            DecisionPointCalss.Report(point, parameters => answers.Add($"{point} {parameters.Count}"));
        for (var i = 0; i < 10; i++) engine.Step();
        Assert.Equal(["miscellaneousConfigs 1"], answers);
    }

    [Fact]
    public void Development_builds_can_replace_the_answers_of_a_decision_point()
    {
        using var engine = new Engine();
        DevelopGameParameters.Current = DevelopGameParameters.Current with
        {
            UseMockedDailyRewards = true,
            mockedDailyRewards = [new("tried", "coin"), new("put aside", "coin", shouldBeLoaded: false)],
        };
        RequestConfigs();
        Assert.Equal(["success"], outcomes);
        Assert.Equal(["tried"], Daily.DailyRewardDeltaConfig.Values.Keys);
    }

    /// <summary>A broken file would be easy to miss, because the game treats it like a service that isn't available.</summary>
    [Fact]
    public async Task The_answers_that_come_with_the_game_can_be_read()
    {
        using var engine = new Engine();
        Assert.Equal("1", (await new LocalDecisions().Fetch("miscellaneousConfigs", new EventParameters()))["showIntro"]);
        Assert.Equal("2", (await new LocalSettings().Fetch()).Texts["RemoteConfigConnectionTimeOut"]);
    }

    sealed class SettingsWithSupportAddress : IRemoteSettings
    {
        public Task<RemoteSettingsResponse> Fetch() =>
            Task.FromResult(new RemoteSettingsResponse(SettingsOrigin.Remote, new Dictionary<string, string> { ["SupportEmail"] = "help@wendmoor.example" }));
    }

    [Fact]
    public void The_start_waits_for_remote_settings_only_until_the_time_limit()
    {
        using var engine = new Engine();
        int CountSteps()
        {
            var routine = Routines.Run(RemoteSettingsManager.Instance.Init());
            var steps = 0;
            for (; routine.IsRunning; steps++) engine.Step();
            return steps;
        }
        OutsideServices.Current.SetState("settings", ServiceState.Slow);
        Assert.InRange(CountSteps(), 58, 62);
        Assert.False(RemoteSettingsManager.Instance.IsReady);
        OutsideServices.Current.SetState("settings", ServiceState.Online);
        OutsideServices.Current.Settings.Implementation = new SettingsWithSupportAddress();
        Assert.InRange(CountSteps(), 0, 2);
        Assert.True(HelpShiftManager.HasSupportAddress);
    }
}
