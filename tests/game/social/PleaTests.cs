using Amazon.DynamoDBv2.DataModel;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests;

/// <summary>Tests of players who ask for help, players who help, and the list of the last helpers.</summary>
public sealed class PleaTests
{
    [DynamoDBTable("HelpRequest")]
    public sealed class Row : Plea
    {
        [DynamoDBRangeKey] public string PlaceID = null!;
        [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
    }

    static List<string> Rows(string owner) => Answer(Pleas<Row>.Of(owner)).ConvertAll(static row => $"{row.Place} {row.helped} {row.ByWhom} {row.user?.Name}");

    static T As<T>(string player, Func<T> act)
    {
        var me = CognitoEntry.SaveID;
        CognitoEntry.SaveID = player;
        try { return act(); }
        finally { CognitoEntry.SaveID = me; }
    }

    [Fact]
    public void A_request_is_fulfilled_by_a_visitor_and_its_owner_sees_who_helped()
    {
        using var engine = new Engine();
        CognitoEntry.SaveID = "me";
        Answer(PublicSaveConnector.SaveAllAsync([new() { SaveID = "anna", Name = "Annas Haus" }]));
        foreach (var place in (string[])["(1,0)", "(0,0)", "(2,0)"]) Answer(Pleas<Row>.Ask(place));
        Assert.True(As("bert", () => Answer(Pleas<Row>.Help("me", "(0,0)"))));
        Assert.True(As("anna", () => Answer(Pleas<Row>.Help("me", "(0,0)"))));
        Assert.True(As("bert", () => Answer(Pleas<Row>.Help("me", "(2,0)"))));
        Assert.Equal(["(0,0) True anna Annas Haus", "(1,0) False  ", "(2,0) True bert "], Rows("me"));

        // If the player asks for help with the same place again, nobody counts as the helper any more. A withdrawn request can't be fulfilled.
        Answer(Pleas<Row>.Ask("(0,0)"));
        Answer(Pleas<Row>.Delete("(1,0)"));
        Answer(Pleas<Row>.Delete("(1,0)"));
        Assert.False(As("anna", () => Answer(Pleas<Row>.Help("me", "(1,0)"))));
        Assert.Equal(["(0,0) False  ", "(2,0) True bert "], Rows("me"));

        // Visitors help with the request that they have seen, not with a later one for the same place. In rows of older versions, the two can't
        // be told apart, so the help is accepted.
        var seen = Answer(Pleas<Row>.Of("me"))[0];
        Assert.True(As("anna", () => Answer(Pleas<Row>.Help(seen))));
        engine.Step();
        Answer(Pleas<Row>.Ask("(0,0)"));
        Assert.False(As("anna", () => Answer(Pleas<Row>.Help(seen))));
        Answer(CloudTables.Save(new Row { UserID = "me", PlaceID = "(0,0)" }));
        Assert.True(As("anna", () => Answer(Pleas<Row>.Help(Answer(Pleas<Row>.Of("me"))[0]))));
        Assert.Equal(["(0,0) True anna Annas Haus", "(2,0) True bert "], Rows("me"));
    }

    [Fact]
    public void A_lookout_checks_after_each_pause_even_if_the_last_check_failed()
    {
        using var engine = new PlayedEngine();
        var looks = 0;
        var lookout = new Lookout(60, () => ++looks == 1 ? throw new ServiceException("no answer") : Task.CompletedTask);
        lookout.Open(AllFeatures.Of<Social.Friends>());
        lookout.Open(AllFeatures.Of<Social.Friends>());
        engine.Step(59 * 30);
        Assert.Equal(0, looks);
        engine.Step(62 * 30);
        Assert.Equal((2, true), (looks, lookout.IsOpen));
        lookout.Close();
        engine.Step(120 * 30);
        Assert.Equal((2, false), (looks, lookout.IsOpen));
    }

    [Fact]
    public void The_last_ten_helpers_are_remembered_with_the_newest_first()
    {
        using var engine = new PlayedEngine();
        CognitoEntry.SaveID = "me";
        var (list, provider) = (LastHelpersSynchronizer.Instance, LastHelpersProvider.Instance);
        list.LoadFromList(["a", null, "b", "a", "c"]);
        Assert.Equal(["a", "b", "c"], list.SaveToString());
        provider.AddLastHelper("me");
        provider.AddLastHelper("c");
        provider.AddLastHelper("d");
        Assert.Equal(["d", "c", "a", "b"], list.SaveToString());
        for (var i = 0; i < 9; i++) provider.AddLastHelper($"new {i}");
        Assert.Equal((10, "new 8", "d"), (provider.Helpers.Count, list.SaveToString()[0], list.SaveToString()[^1]));
        list.LoadFromList(null);
        Assert.Empty(list.SaveToString());
    }

    sealed class Beds() : Helping<Row>(PleaKind.Garden)
    {
        protected override int Level => 15;
        protected override IReadOnlyList<string> Places(Neighbour who) => ["(0,0)", "(1,0)", "(2,0)"];
        protected override void Mark(PublicSaveModel card, bool asks) => card.PlantationHelp = asks;
    }

    /// <summary>Neighbours who ask for help in their gardens, and a player at level 16.</summary>
    sealed class Gardens
    {
        readonly List<Neighbour> street = Street.Residents.Select(static who => new Neighbour(who.id, who.name, who.temperament)
        {
            Card = new() { SaveID = who.id, Level = who.level, Name = who.name },
        }).ToList();
        long now = 1_760_000_000;

        public Gardens()
        {
            CognitoEntry.SaveID = "me";
            Answer(PublicSaveConnector.SaveAsync(new() { SaveID = "me", Level = 16 }));
        }

        public void Pass(long seconds)
        {
            Answer(new Beds().Live(new(street, "me", now, now + seconds)));
            now += seconds;
        }

        public List<Neighbour> Asking => [.. street.Where(static who => Answer(Pleas<Row>.Of(who.ID)).Exists(static row => !row.helped))];
        public IEnumerable<Neighbour> Marked => street.Where(static who => who.Card.PlantationHelp);

        /// <summary>Helps with every garden bed for which a neighbour has asked for help, and returns the number of these beds.</summary>
        public int HelpAll()
        {
            List<Row> rows = [.. Asking.SelectMany(static who => Answer(Pleas<Row>.Of(who.ID))).Where(static row => !row.helped)];
            foreach (var row in rows) Assert.True(Answer(Pleas<Row>.Help(row.UserID, row.Place)));
            return rows.Count;
        }
    }

    [Fact]
    public void Neighbours_help_within_a_day_and_one_of_them_always_asks()
    {
        using var engine = new Engine();
        var gardens = new Gardens();
        gardens.Pass(60);
        for (var visit = 0; visit < 6; visit++)
        {
            Answer(Pleas<Row>.Ask("(3,1)"));
            gardens.Pass(60);
            Assert.Equal(["(3,1) False  "], Rows("me"));
            Assert.InRange(gardens.Asking.Count, 1, 3);
            Assert.Equal(gardens.Asking, gardens.Marked);
            gardens.HelpAll();
            gardens.Pass(60);
            Assert.Single(gardens.Asking);
            for (var hour = 0; hour < 24; hour++) gardens.Pass(3600);
            Assert.StartsWith("(3,1) True ", Rows("me").Single());
        }
    }

    // Helping costs nothing and brings rewards, so neighbours must not ask endlessly. But a daily task requires help with up to nine beds.
    [Fact]
    public void Players_who_help_all_day_long_dont_get_endless_requests()
    {
        using var engine = new Engine();
        var gardens = new Gardens();
        for (var day = 0; day < 2; day++)
        {
            var helped = 0;
            for (var look = 0; look < 144; look++)
            {
                gardens.Pass(600);
                helped += gardens.HelpAll();
            }
            Assert.InRange(helped, 9, 40);
        }
    }
}
