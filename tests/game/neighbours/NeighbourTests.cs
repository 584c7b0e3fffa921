using Wendmoor.Friendship;
using Wendmoor.Garden;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests;

/// <summary>Tests the rows that represent neighbours in the tables.</summary>
public sealed class NeighbourTests
{
    const long Day = 86400;

    /// <summary>Returns the cards of all neighbours after absences of the given lengths, in days.</summary>
    static List<string> After(string player, params int[] absences)
    {
        var calendar = new Calendar { Seconds = 1_760_000_000 };
        using var engine = new Engine(calendar);
        CognitoEntry.SaveID = player;
        foreach (var days in (int[])[0, .. absences])
        {
            calendar.Seconds += days * Day;
            Answer(Neighbourhood.CatchUp());
        }
        var cards = Answer(PublicSaveConnector.BatchGetAsync([.. Street.Residents.Select(static who => who.id)]));
        return [.. cards.Select(static card => $"{card.SaveID} {card.Name} {card.Level} {card.lastActivity}").Order()];
    }

    [Fact]
    public void A_month_away_brings_the_same_neighbours_as_a_month_of_play()
    {
        var away = After("me", 30);
        Assert.Equal(away, After("me", [.. Enumerable.Repeat(1, 30)]));
        Assert.NotEqual(away, After("somebody else", 30));
        Assert.NotEqual(away, After("me", 31));
    }

    [Fact]
    public void A_new_player_finds_neighbours_of_every_level_who_were_here_lately()
    {
        var cards = After("me").ConvertAll(static card => card.Split(' '));
        Assert.Equal(40, cards.Count);
        Assert.Equal((4, 50), (cards.Min(static card => int.Parse(card[^2])), cards.Max(static card => int.Parse(card[^2]))));
        Assert.All(cards, static card => Assert.InRange(long.Parse(card[^1]), 1_760_000_000 - 3 * Day, 1_760_000_000));
    }

    [Fact]
    public void Neighbours_who_invite_the_player_already_have_a_card()
    {
        var invitations = 0;
        for (var steps = 1; steps < 30; steps++)
        {
            using var engine = new Engine(new Calendar { Seconds = 1_760_000_000 });
            CognitoEntry.SaveID = "me";
            var round = Neighbourhood.CatchUp();
            for (var i = 0; i < steps; i++) engine.Step();
            OutsideServices.Current.Tables.State = ServiceState.Offline;
            Answer(round);
            OutsideServices.Current.Tables.State = ServiceState.Online;
            var rows = Answer(InGameFriendConnector.FromQueryAndGetNextSetAsync("me"));
            Assert.Equal(rows.Count, Answer(PublicSaveConnector.BatchGetAsync([.. rows.Select(static row => row.SaveID)])).Count);
            invitations += rows.Count;
        }
        Assert.InRange(invitations, 1, int.MaxValue);
    }

    [Fact]
    public void Neighbours_go_on_and_give_nothing_twice_after_the_clock_is_corrected()
    {
        const int Look = 4 * 3600, Ahead = 2 * 86400;
        var calendar = new Calendar { Seconds = 1_760_000_000 };
        using var engine = new Engine(calendar);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 16;
        CognitoEntry.SaveID = "me";
        Answer(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "me", Level = 16 }));
        Answer(Neighbourhood.CatchUp());
        var (friends, presents, asking) = (new InGameFriendsProvider(), new List<string>(), 0);
        foreach (var who in Street.Residents.Take(20)) Answer(friends.SendFriendshipAcceptance(who.id));

        void Live(int seconds)
        {
            for (; seconds > 0; seconds -= Look)
            {
                calendar.Seconds += Math.Min(seconds, Look);
                Answer(Neighbourhood.CatchUp());
                var mail = Answer(GiftConnector.QueryAndGetRemainingAsync("me"));
                presents.AddRange(mail.ConvertAll(static present => present.ID));
                Receipts.Mark(ReceiptKind.Present, mail.Select(static present => present.ID));
                Answer(GiftConnector.DeleteAsync(mail));
                asking = Math.Max(asking, Answer(CloudTables.QueryAll<HelpRequest>([.. Street.Residents.Select(static who => who.id)]))
                    .Select(static row => row.UserID).Distinct().Count());
            }
        }

        Live(Ahead);
        foreach (var who in Street.Residents.Skip(20)) Answer(friends.SendInvitation(who.id));
        calendar.Seconds -= Ahead;
        var (before, right) = (presents.Count, calendar.Seconds);
        asking = 0;
        Live(60);
        Live(60);
        Assert.InRange(Answer(InGameFriendConnector.FromQueryAndGetNextSetAsync("me")).Count(static row => row.Accepted), 25, 40);
        Live(12 * 3600);
        var cards = Answer(PublicSaveConnector.BatchGetAsync([.. Street.Residents.Select(static who => who.id)]));
        Assert.Contains(cards, card => card.lastActivity > right);
        Assert.All(cards, card => Assert.InRange(card.lastActivity, 0, calendar.Seconds));
        Live(Ahead);
        Assert.InRange(asking, 2, 3);
        Assert.Equal(presents.Count, presents.Distinct().Count());
        Assert.InRange(presents.Count, before + 1, int.MaxValue);

        // The clock is set back by several years for a moment. When it is correct again, those years must not be simulated.
        var levels = Levels();
        (before, right) = (presents.Count, calendar.Seconds);
        calendar.Seconds = 1_260_000_000;
        Live(60);
        calendar.Seconds = right;
        Live(60);
        Assert.Equal((levels, before), (Levels(), presents.Count));

        static int Levels() => Answer(PublicSaveConnector.BatchGetAsync([.. Street.Residents.Select(static who => who.id)])).Sum(static card => card.Level);
    }

    [Fact]
    public void The_names_of_all_neighbours_are_allowed_on_signs()
    {
        using var engine = new Engine();
        Assert.All(Street.Residents, static who => Assert.Equal(who.name, HospitalNames.Clean(who.name)));
    }
}
