using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests;

public sealed class AnalyticsTests
{
    static AnalyticsController Analytics => AnalyticsController.instance;

    static IReadOnlyCollection<RecordedEvent> AllEvents => ((EventLog)OutsideServices.Current.Analytics.Implementation).RecentEvents;

    /// <summary>All events except those recorded by <see cref="AppsFlyerController"/>.</summary>
    static IReadOnlyList<RecordedEvent> SentEvents => [.. AllEvents.Where(static sentEvent => !sentEvent.Name.StartsWith("af_", StringComparison.Ordinal))];

    /// <summary>Returns an event as text, without its general parameters.</summary>
    static string DescribeEvent(RecordedEvent sentEvent) =>
        $"{sentEvent.Name}: {string.Join(", ", sentEvent.Parameters.TakeWhile(parameter => parameter.Key != "softCurrency").Select(parameter => $"{parameter.Key}={parameter.Value}"))}";

    public static readonly TheoryData<string, Action> Events = new()
    {
        { "building: actionType=Build, buildingTag=BlueDoc, wasMissingCoins=True, area=Clinic, isDecoration=False",
            () => Analytics.ReportBuilding(AnalyticsBuildingAction.Build, "BlueDoc", HospitalArea.Clinic, isDecoration: false, wasMissingCoins: true, buildingLevel: 3) },
        { "building: actionType=Stored, buildingTag=Bench, area=Patio, isDecoration=True",
            () => Analytics.ReportBuilding(AnalyticsBuildingAction.Stored, "Bench", HospitalArea.Patio, isDecoration: true, wasMissingCoins: true, buildingLevel: 3) },
        { "building: actionType=Upgrade, buildingTag=SyrupLab, buildingLevel=3",
            () => Analytics.ReportBuilding(AnalyticsBuildingAction.Upgrade, "SyrupLab", buildingLevel: 3) },
        { "socialhelp: actionType=RequestHelpEpidemy", () => Analytics.ReportSocialHelp(SocialHelpAction.RequestHelpEpidemy, "you") },
        { "socialhelp: actionType=GiveHelpPlantation, targetPlayerId=you", () => Analytics.ReportSocialHelp(SocialHelpAction.GiveHelpPlantation, "you") },
        { "treatmentHelpRequest: patientId=12345678901", () => Analytics.ReportTreatmentHelpRequest(12345678901, []) },
        { "rewardReceived: ", () => Analytics.ReportRewardFormDeltaConfirmation("") },
        { "localnotif: actionType=Open, notifTag=empty", () => Analytics.ReportLocalNotificationOpened(null) },
        { "dailyquest: actionType=WeekFinished, completedQuests=2, completedTasks=8", () => Analytics.ReportDailyWeekFinished([3, 2, 0, 3]) },
        { "bug: bugName=level_zero, gamestateLevel=-2, isVisiting=False", () => Analytics.ReportBug("level_zero") },
    };

    [Theory]
    [MemberData(nameof(Events))]
    public void An_event_has_exactly_the_parameters_that_the_service_knows(string expected, Action reportEvent)
    {
        using var engine = new Engine();
        reportEvent();
        Assert.Equal(expected, DescribeEvent(Assert.Single(SentEvents)));
    }

    [Fact]
    public void The_advertising_service_gets_milestones_and_copies_of_other_events()
    {
        using var game = new TestEngine();
        Analytics.ReportFunnel("VIP", stepNumber: 3, "Cured");
        var product = new StoreProduct("gems_1", "A handful", "2,99 €", 2.99m, "EUR");
        foreach (var result in new[] { IAPResult.CANCEL, IAPResult.PURCHASE }) Analytics.ReportIAPTransaction(result, product, "T7");
        TenjinController.ReportIAP(product);
        TenjinController.SendFirstPurchaseEvent();
        foreach (var level in new[] { 1, 10, 12, 15, 110, 111, 115 }) TenjinController.ReportLevelUp(level);
        for (var films = 0; films < 21; films++) game.Player.IncrementAdsWatched();
        static string Format(RecordedEvent sentEvent) => $"{sentEvent.Name}: {string.Join(", ", sentEvent.Parameters.Select(static parameter => $"{parameter.Key}={parameter.Value}"))}";
        Assert.Equal(
        [
            "af_funnel: funnelName=VIP, stepNumber=3, stepName=Cured", "af_IAP: Status=CANCEL, localName=gems_1",
            "af_IAP: transID=T7, Status=PURCHASE, localName=A handful, localPrize=2.99",
            "purchase: product=gems_1, currency=EUR, quantity=1, price=2.99", "FirstPurchase: ",
            "level1: value=0", "level10: value=0", "level15: value=0", "level110: value=0", "ads_watched: value=10", "ads_watched: value=20",
        ], AllEvents.Where(static sentEvent => !sentEvent.Parameters.ContainsKey("softCurrency")).Select(Format));
    }

    [Fact]
    public void Every_event_describes_the_player_even_before_the_hospital_is_loaded()
    {
        using var engine = new Engine();
        Analytics.ReportEvent("first");
        Assert.Equal((0, -1, "NotSet"), (SentEvents[0].Parameters["softCurrency"], SentEvents[0].Parameters["maternityUserXP"], SentEvents[0].Parameters["hospitalName"]));
        AnalyticsGeneralParameters.softCurrency = 250;
        AnalyticsGeneralParameters.hospitalName = "Hill House";
        engine.Pause();
        Assert.Equal("loading: loadingStep=GamePaused, loadingTime=0", DescribeEvent(SentEvents[1]));
        Assert.Equal((250, "Hill House"), (Preferences.GetInt("softCurrency"), Preferences.GetString("hospitalName")));
    }

    [Fact]
    public void Levels_and_earnings_have_been_reported_when_the_player_leaves()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        using (var engine = new Engine())
        {
            PlayerData.Open(folder);
            var player = new SceneObject("Player").Add<GameState>();
            player.LoadData(new Save());
            player.AddExperience(6, EconomySource.Tutorial);
            Assert.Equal(["levelUp", "level2", "funnel"], SentEvents.Select(sentEvent => sentEvent.Name));
            Assert.Equal("levelUp: gameplayTime=0, screwdriver=0, hammer=0, spanner=0, shovel=0, washer=0, plank=0, pipe=0", DescribeEvent(SentEvents[0]));
            player.AddCoins(5, EconomySource.Achievement);
            player.RemoveCoins(2, EconomySource.DrawerPurchase);
            engine.Quit();
        }
        var lastEvent = File.ReadLines(Path.Combine(folder, "events.log")).Last();
        Assert.Contains("\"event\":\"economy\"", lastEvent);
        Assert.Contains("Coin 5 Achievement\",\"productsSpent\":\"Coin 2 DrawerPurchase\",\"actionType\":\"Pause\"", lastEvent);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_report_of_an_exception_is_cut_to_the_services_limits()
    {
        using var engine = new Engine();
        Analytics.ReportException("save_catch", new InvalidOperationException(new string('x', 200)));
        var parameters = Assert.Single(SentEvents).Parameters;
        Assert.Equal(new string('x', 70), parameters["message"]);
        Assert.False(parameters.ContainsKey("stackTrace"));
    }

    [Fact]
    public void Each_installation_has_a_row_that_counts_its_starts()
    {
        using var engine = new Engine();
        AnalyticsModel? row = null;
        async void LoadRow() => row = await AnalyticsConnector.LoadAsync(CognitoEntry.UserID!);
        void Step()
        {
            for (var i = 0; i < 4; i++) engine.Step();
        }
        AnalyticsManager.Instance.OnLaunched();
        CognitoEntry.AuthCognito();
        Step();
        LoadRow();
        Step();
        Assert.Null(row);

        AnalyticsManager.Instance.OnLaunched();
        Step();
        LoadRow();
        Step();
        Assert.Equal((2, true, true, null), (row!.type, row.Launched, row.EnteredMainScene, row.OSVersion));
        AnalyticsManager.Instance.Send(AnalyticsManager.Type.TIME);
        Step();
        LoadRow();
        Step();
        Assert.Equal((5, false, false, false, Device.OSVersion), (row.type, row.Launched, row.EnteredMainScene, row.FirstLaunch, row.OSVersion));
    }
}
