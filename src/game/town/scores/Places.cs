namespace Wendmoor.TownEvents;

/// <summary>Decides which places in a ranking win which prize. Anybody with the same score as the last winner of a prize wins it too.</summary>
public static class Places
{
    public const int Prizes = 4;

    /// <summary>Returns the minimum score for each prize, beginning with the first prize. If the ranking is empty, nobody wins anything.</summary>
    /// <param name="counts">The number of winners of each prize, not counting ties.</param>
    public static int[] GetScoreRanges(IEnumerable<int> scores, IReadOnlyList<int>? counts)
    {
        var sorted = scores.OrderDescending().ToArray();
        var least = Enumerable.Repeat(int.MaxValue, Prizes).ToArray();
        if (sorted.Length == 0 || counts is not { Count: >= Prizes }) return least;
        for (var (prize, from) = (0, 0); prize < Prizes; prize++)
        {
            least[prize] = sorted[Math.Clamp(from + counts[prize] - 1, 0, sorted.Length - 1)];
            from = Array.FindIndex(sorted, score => score < least[prize]);
        }
        return least;
    }

    /// <summary>Returns the index of the prize that a score wins, beginning with 0 for the first prize; null if it doesn't win anything.</summary>
    public static int? PrizeOf(int score, int[] ranges) => score > 0 && Array.FindIndex(ranges, least => score >= least) is >= 0 and var prize ? prize : null;

    /// <summary>Returns the place for a score, beginning with 1. Players with the same score have the same place.</summary>
    public static int PlaceOf(int score, IEnumerable<int> scores) => 1 + scores.Count(other => other > score);
}
