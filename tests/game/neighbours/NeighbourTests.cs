using Wendmoor.Customising;
using Wendmoor.Hospital.Connectors;
using Wendmoor.Neighbours;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests;

/// <summary>What the rest of the game sees of the neighbours: their rows.</summary>
public sealed class NeighbourTests
{
    const long Day = 86400;

    /// <summary>All cards after the player was away for these days, one absence after the other.</summary>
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
    public void What_a_neighbour_is_called_may_stand_on_a_sign()
    {
        using var engine = new Engine();
        Assert.All(Street.Residents, static who => Assert.Equal(who.name, HospitalNames.Clean(who.name)));
    }
}
