using Amazon.DynamoDBv2.DataModel;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

public sealed class HelpRequestTests
{
    [DynamoDBTable("HelpRequest")]
    public sealed class Row : BaseHelpRequest
    {
        [DynamoDBRangeKey] public string PlaceID = null!;
        [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
    }

    static List<string> LoadRequests(string owner) => WaitFor(HelpRequestConnector<Row>.GetRequests(owner)).ConvertAll(static row => $"{row.Place} {row.helped} {row.ByWhom} {row.user?.Name}");

    static T RunAsPlayer<T>(string playerId, Func<T> action)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = playerId;
        try { return action(); }
        finally { CognitoEntry.SaveID = me; }
    }

    [Fact]
    public void A_request_is_fulfilled_by_a_visitor_and_its_owner_sees_who_helped()
    {
        using var engine = new Engine();
        CognitoEntry.SaveID = "me";
        WaitFor(PublicSaveConnector.SaveAllAsync([new() { SaveID = "anna", Name = "Annas Haus" }]));
        foreach (var place in (string[])["(1,0)", "(0,0)", "(2,0)"]) WaitFor(HelpRequestConnector<Row>.PostRequest(place));
        Assert.True(RunAsPlayer("bert", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped("me", "(0,0)"))));
        Assert.True(RunAsPlayer("anna", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped("me", "(0,0)"))));
        Assert.True(RunAsPlayer("bert", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped("me", "(2,0)"))));
        Assert.Equal(["(0,0) True anna Annas Haus", "(1,0) False  ", "(2,0) True bert "], LoadRequests("me"));

        // If the player asks for help with the same place again, nobody counts as the helper any more. A withdrawn request can't be fulfilled.
        WaitFor(HelpRequestConnector<Row>.PostRequest("(0,0)"));
        WaitFor(HelpRequestConnector<Row>.DeleteRequest("(1,0)"));
        WaitFor(HelpRequestConnector<Row>.DeleteRequest("(1,0)"));
        Assert.False(RunAsPlayer("anna", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped("me", "(1,0)"))));
        Assert.Equal(["(0,0) False  ", "(2,0) True bert "], LoadRequests("me"));

        // Visitors help with the request that they have seen, not with a later one for the same place. If the request comes from an older version
        // of the game, the two can't be told apart, so the help is accepted.
        var seenRequest = WaitFor(HelpRequestConnector<Row>.GetRequests("me"))[0];
        Assert.True(RunAsPlayer("anna", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped(seenRequest))));
        engine.Step();
        WaitFor(HelpRequestConnector<Row>.PostRequest("(0,0)"));
        Assert.False(RunAsPlayer("anna", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped(seenRequest))));
        WaitFor(CloudTables.Save(new Row { UserID = "me", PlaceID = "(0,0)" }));
        Assert.True(RunAsPlayer("anna", () => WaitFor(HelpRequestConnector<Row>.MarkAsHelped(WaitFor(HelpRequestConnector<Row>.GetRequests("me"))[0]))));
        Assert.Equal(["(0,0) True anna Annas Haus", "(2,0) True bert "], LoadRequests("me"));
    }

    [Fact]
    public void A_periodic_check_goes_on_even_if_the_last_check_failed()
    {
        using var engine = new TestEngine();
        var checkCount = 0;
        var check = new PeriodicCheck(interval: 60, () => ++checkCount == 1 ? throw new ServiceException("no answer") : Task.CompletedTask);
        check.Start(AllFeatures.Get<Social.Friends>());
        check.Start(AllFeatures.Get<Social.Friends>());
        engine.Step(59 * 30);
        Assert.Equal(0, checkCount);
        engine.Step(62 * 30);
        Assert.Equal((2, true), (checkCount, check.IsRunning));
        check.Stop();
        engine.Step(120 * 30);
        Assert.Equal((2, false), (checkCount, check.IsRunning));
    }

    [Fact]
    public void A_check_that_starts_while_neighbours_are_catching_up_takes_place_as_soon_as_they_have()
    {
        using var engine = new TestEngine();
        var checkCount = 0;
        OtherPlayersSync.Restart();
        new PeriodicCheck(interval: 60, () =>
        {
            checkCount++;
            return Task.CompletedTask;
        }).Start(AllFeatures.Get<Social.Friends>());
        engine.Step(2 * 30);
        Assert.Equal(0, checkCount);
        OtherPlayersSync.SetCompleted();
        engine.Step(2 * 30);
        Assert.Equal(1, checkCount);
    }

    [Fact]
    public void The_last_ten_helpers_are_remembered_with_the_newest_first()
    {
        using var engine = new TestEngine();
        CognitoEntry.SaveID = "me";
        var lastHelpers = LastHelpersSynchronizer.Instance;
        var provider = LastHelpersProvider.Instance;
        lastHelpers.LoadFromList(["a", null, "b", "a", "c"]);
        Assert.Equal(["a", "b", "c"], lastHelpers.SaveToString());
        provider.AddLastHelper("me");
        provider.AddLastHelper("c");
        provider.AddLastHelper("d");
        Assert.Equal(["d", "c", "a", "b"], lastHelpers.SaveToString());
        for (var i = 0; i < 9; i++) provider.AddLastHelper($"new {i}");
        Assert.Equal((10, "new 8", "d"), (provider.Helpers.Count, lastHelpers.SaveToString()[0], lastHelpers.SaveToString()[^1]));
        lastHelpers.LoadFromList(null);
        Assert.Empty(lastHelpers.SaveToString());
    }

    sealed class TestGardenHelp() : NeighbourHelp<Row>(HelpKind.Garden)
    {
        protected override int MinLevel => 15;
        protected override IReadOnlyList<string> GetHelpPlaces(Neighbour neighbour) => ["(0,0)", "(1,0)", "(2,0)"];
        protected override void SetHelpRequested(PublicSaveModel publicSave, bool isAsking) => publicSave.PlantationHelp = isAsking;
    }

    /// <summary>Neighbours who ask for help in their gardens, and a player at level 16.</summary>
    sealed class SimulatedNeighbours
    {
        readonly List<Neighbour> neighbours =
            NeighbourProfiles.All.Select(static neighbour => new Neighbour(neighbour.id, neighbour.name, neighbour.temperament)
            {
                PublicSave = new() { SaveID = neighbour.id, Level = neighbour.level, Name = neighbour.name },
            }).ToList();
        long now = 1_760_000_000;

        public SimulatedNeighbours()
        {
            CognitoEntry.SaveID = "me";
            WaitFor(PublicSaveConnector.SaveAsync(new() { SaveID = "me", Level = 16 }));
        }

        public void AdvanceSeconds(long seconds)
        {
            WaitFor(new TestGardenHelp().Simulate(new(neighbours, "me", now, now + seconds)));
            now += seconds;
        }

        public List<Neighbour> AskingNeighbours =>
            [.. neighbours.Where(static neighbour => WaitFor(HelpRequestConnector<Row>.GetRequests(neighbour.ID)).Exists(static row => !row.helped))];
        public IEnumerable<Neighbour> MarkedNeighbours => neighbours.Where(static neighbour => neighbour.PublicSave.PlantationHelp);

        /// <summary>Helps with every garden bed for which a neighbour has asked for help, and returns the number of these beds.</summary>
        public int FulfilAllRequests()
        {
            List<Row> rows = [.. AskingNeighbours.SelectMany(static neighbour => WaitFor(HelpRequestConnector<Row>.GetRequests(neighbour.ID)))
                .Where(static row => !row.helped)];
            foreach (var row in rows) Assert.True(WaitFor(HelpRequestConnector<Row>.MarkAsHelped(row.UserID, row.Place)));
            return rows.Count;
        }
    }

    [Fact]
    public void Neighbours_help_within_a_day_and_one_of_them_always_asks()
    {
        using var engine = new Engine();
        var neighbours = new SimulatedNeighbours();
        neighbours.AdvanceSeconds(60);
        for (var visit = 0; visit < 6; visit++)
        {
            WaitFor(HelpRequestConnector<Row>.PostRequest("(3,1)"));
            neighbours.AdvanceSeconds(60);
            Assert.Equal(["(3,1) False  "], LoadRequests("me"));
            Assert.InRange(neighbours.AskingNeighbours.Count, 1, 3);
            Assert.Equal(neighbours.AskingNeighbours, neighbours.MarkedNeighbours);
            neighbours.FulfilAllRequests();
            neighbours.AdvanceSeconds(60);
            Assert.Single(neighbours.AskingNeighbours);
            for (var hour = 0; hour < 24; hour++) neighbours.AdvanceSeconds(3600);
            Assert.StartsWith("(3,1) True ", LoadRequests("me").Single());
        }
    }

    // Helping costs nothing and brings rewards, so neighbours must not ask endlessly. But there must be enough requests for a daily task that
    // requires help with up to nine garden beds.
    [Fact]
    public void Players_who_help_all_day_long_dont_get_endless_requests()
    {
        using var engine = new Engine();
        var neighbours = new SimulatedNeighbours();
        for (var day = 0; day < 2; day++)
        {
            var helpCount = 0;
            for (var check = 0; check < 144; check++)
            {
                neighbours.AdvanceSeconds(600);
                helpCount += neighbours.FulfilAllRequests();
            }
            Assert.InRange(helpCount, 9, 40);
        }
    }
}
