using Amazon.DynamoDBv2.DataModel;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests;

/// <summary>Who asks for help, who helps, and who is remembered for it.</summary>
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
    public void A_plea_is_filled_by_a_visitor_and_found_by_its_owner()
    {
        using var engine = new Engine();
        CognitoEntry.SaveID = "me";
        Answer(PublicSaveConnector.SaveAllAsync([new() { SaveID = "anna", Name = "Annas Haus" }]));
        foreach (var place in (string[])["(1,0)", "(0,0)", "(2,0)"]) Answer(Pleas<Row>.Ask(place));
        Assert.True(As("bert", () => Answer(Pleas<Row>.Help("me", "(0,0)"))));
        Assert.True(As("anna", () => Answer(Pleas<Row>.Help("me", "(0,0)"))));
        Assert.True(As("bert", () => Answer(Pleas<Row>.Help("me", "(2,0)"))));
        Assert.Equal(["(0,0) True anna Annas Haus", "(1,0) False  ", "(2,0) True bert "], Rows("me"));

        // Asked anew, nobody has helped; and what was taken back doesn't rise again.
        Answer(Pleas<Row>.Ask("(0,0)"));
        Answer(Pleas<Row>.Delete("(1,0)"));
        Answer(Pleas<Row>.Delete("(1,0)"));
        Assert.False(As("anna", () => Answer(Pleas<Row>.Help("me", "(1,0)"))));
        Assert.Equal(["(0,0) False  ", "(2,0) True bert "], Rows("me"));

        // Whoever has seen a plea helps with that one, and with no later one for the same place. Rows of older versions don't tell.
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
    public void A_lookout_asks_after_each_pause_also_when_nobody_answers()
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
    public void The_ten_who_helped_last_are_remembered_the_newest_first()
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

    [Fact]
    public void Neighbours_help_within_a_day_and_one_of_them_always_asks()
    {
        using var engine = new Engine();
        CognitoEntry.SaveID = "me";
        Answer(PublicSaveConnector.SaveAsync(new() { SaveID = "me", Level = 16 }));
        var street = Street.Residents.Select(static who => new Neighbour(who.id, who.name, who.temperament)
        {
            Card = new() { SaveID = who.id, Level = who.level, Name = who.name },
        }).ToList();
        var now = 1_760_000_000L;
        void Pass(long seconds)
        {
            Answer(new Beds().Live(new(street, "me", now, now + seconds)));
            now += seconds;
        }
        List<Neighbour> Asking() => [.. street.Where(static who => Answer(Pleas<Row>.Of(who.ID)).Exists(static row => !row.helped))];

        Pass(60);
        for (var visit = 0; visit < 6; visit++)
        {
            Answer(Pleas<Row>.Ask("(3,1)"));
            Pass(60);
            Assert.Equal(["(3,1) False  "], Rows("me"));
            var asking = Asking();
            Assert.InRange(asking.Count, 1, 3);
            Assert.Equal(asking, street.Where(static who => who.Card.PlantationHelp));
            foreach (var who in asking)
                foreach (var row in Answer(Pleas<Row>.Of(who.ID))) Assert.True(Answer(Pleas<Row>.Help(who.ID, row.Place)));
            Pass(60);
            Assert.Single(Asking());
            for (var hour = 0; hour < 24; hour++) Pass(3600);
            Assert.StartsWith("(3,1) True ", Rows("me").Single());
        }
    }
}
