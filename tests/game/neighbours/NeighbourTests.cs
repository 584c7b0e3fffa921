using Wendmoor.Friendship;
using Wendmoor.Garden;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

public sealed class NeighbourTests
{
    const long DaySeconds = 86400;

    /// <summary>Describes the public saves of all neighbours after absences of the given lengths, in days.</summary>
    static List<string> GetPublicSavesAfter(string player, params int[] absenceDays)
    {
        var clock = new TestClock { UnixSeconds = 1_760_000_000 };
        using var engine = new Engine(clock);
        CognitoEntry.SaveID = player;
        foreach (var days in (int[])[0, .. absenceDays])
        {
            clock.UnixSeconds += days * DaySeconds;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        }
        var publicSaves = WaitFor(PublicSaveConnector.BatchGetAsync([.. NeighbourProfiles.All.Select(static neighbour => neighbour.id)]));
        return [.. publicSaves.Select(static publicSave => $"{publicSave.SaveID} {publicSave.Name} {publicSave.Level} {publicSave.lastActivity}").Order()];
    }

    [Fact]
    public void A_month_away_brings_the_same_neighbours_as_a_month_of_play()
    {
        var cardsAfterMonth = GetPublicSavesAfter("me", 30);
        Assert.Equal(cardsAfterMonth, GetPublicSavesAfter("me", [.. Enumerable.Repeat(1, 30)]));
        Assert.NotEqual(cardsAfterMonth, GetPublicSavesAfter("somebody else", 30));
        Assert.NotEqual(cardsAfterMonth, GetPublicSavesAfter("me", 31));
    }

    [Fact]
    public void A_new_player_finds_neighbours_of_every_level_who_were_here_lately()
    {
        var publicSaves = GetPublicSavesAfter("me").ConvertAll(static publicSave => publicSave.Split(' '));
        Assert.Equal(NeighbourProfiles.All.Count, publicSaves.Count);
        Assert.Equal((4, 50),
            (publicSaves.Min(static publicSave => int.Parse(publicSave[^2])), publicSaves.Max(static publicSave => int.Parse(publicSave[^2]))));
        Assert.All(publicSaves, static publicSave => Assert.InRange(long.Parse(publicSave[^1]), 1_760_000_000 - 3 * DaySeconds, 1_760_000_000));
    }

    [Fact]
    public void Neighbours_who_invite_the_player_already_have_a_card()
    {
        var invitations = 0;
        for (var steps = 1; steps < 30; steps++)
        {
            using var engine = new Engine(new TestClock { UnixSeconds = 1_760_000_000 });
            CognitoEntry.SaveID = "me";
            var catchUp = NeighbourSimulation.SimulateMissedPeriod();
            for (var i = 0; i < steps; i++) engine.Step();
            OutsideServices.Current.Tables.State = ServiceState.Offline;
            WaitFor(catchUp);
            OutsideServices.Current.Tables.State = ServiceState.Online;
            var rows = WaitFor(InGameFriendConnector.FromQueryAndGetNextSetAsync("me"));
            Assert.Equal(rows.Count, WaitFor(PublicSaveConnector.BatchGetAsync([.. rows.Select(static row => row.SaveID)])).Count);
            invitations += rows.Count;
        }
        Assert.InRange(invitations, 1, int.MaxValue);
    }

    [Fact]
    public void Neighbours_go_on_and_give_nothing_twice_after_the_clock_is_corrected()
    {
        const int CheckInterval = 4 * 3600, ClockError = 2 * 86400;
        var clock = new TestClock { UnixSeconds = 1_760_000_000 };
        using var engine = new Engine(clock);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 16;
        CognitoEntry.SaveID = "me";
        WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "me", Level = 16 }));
        WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        var friends = new InGameFriendsProvider();
        var presents = new List<string>();
        var maxRequesters = 0;
        foreach (var neighbour in NeighbourProfiles.All.Take(20)) WaitFor(friends.SendFriendshipAcceptance(neighbour.id));

        void SimulateSeconds(int seconds)
        {
            for (; seconds > 0; seconds -= CheckInterval)
            {
                clock.UnixSeconds += Math.Min(seconds, CheckInterval);
                WaitFor(NeighbourSimulation.SimulateMissedPeriod());
                var mail = WaitFor(GiftConnector.QueryAndGetRemainingAsync("me"));
                presents.AddRange(mail.ConvertAll(static present => present.ID));
                Receipts.Add(ReceiptKind.Present, mail.Select(static present => present.ID));
                WaitFor(GiftConnector.DeleteAsync(mail));
                maxRequesters =
                    Math.Max(maxRequesters, WaitFor(CloudTables.QueryAll<HelpRequest>([.. NeighbourProfiles.All.Select(static neighbour => neighbour.id)]))
                    .Select(static row => row.UserID).Distinct().Count());
            }
        }

        SimulateSeconds(ClockError);
        foreach (var neighbour in NeighbourProfiles.All.Skip(20)) WaitFor(friends.SendInvitation(neighbour.id));
        clock.UnixSeconds -= ClockError;
        var presentCountBefore = presents.Count;
        var correctTime = clock.UnixSeconds;
        maxRequesters = 0;
        SimulateSeconds(60);
        SimulateSeconds(60);
        Assert.InRange(WaitFor(InGameFriendConnector.FromQueryAndGetNextSetAsync("me")).Count(static row => row.Accepted), 25, NeighbourProfiles.All.Count);
        SimulateSeconds(12 * 3600);
        var publicSaves = WaitFor(PublicSaveConnector.BatchGetAsync([.. NeighbourProfiles.All.Select(static neighbour => neighbour.id)]));
        Assert.Contains(publicSaves, publicSave => publicSave.lastActivity > correctTime);
        Assert.All(publicSaves, publicSave => Assert.InRange(publicSave.lastActivity, 0, clock.UnixSeconds));
        SimulateSeconds(ClockError);
        Assert.InRange(maxRequesters, 2, 3);
        Assert.Equal(presents.Count, presents.Distinct().Count());
        Assert.InRange(presents.Count, presentCountBefore + 1, int.MaxValue);

        // The clock is set back by many years for a moment. When it is correct again, those years must not be simulated.
        var levelSum = SumLevels();
        presentCountBefore = presents.Count;
        correctTime = clock.UnixSeconds;
        clock.UnixSeconds = 1_260_000_000;
        SimulateSeconds(60);
        clock.UnixSeconds = correctTime;
        SimulateSeconds(60);
        Assert.Equal((levelSum, presentCountBefore), (SumLevels(), presents.Count));

        static int SumLevels() =>
            WaitFor(PublicSaveConnector.BatchGetAsync([.. NeighbourProfiles.All.Select(static neighbour => neighbour.id)]))
            .Sum(static publicSave => publicSave.Level);
    }

    [Fact]
    public void The_names_of_all_neighbours_are_allowed_on_signs()
    {
        using var engine = new Engine();
        Assert.All(NeighbourProfiles.All, static neighbour => Assert.Equal(neighbour.name, HospitalNames.CleanTypedName(neighbour.name)));
    }
}
