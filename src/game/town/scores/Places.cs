namespace Wendmoor.TownEvents;

/// <summary>Which places of a ranking win which prize. Whoever has as much as the last who wins a prize wins it too.</summary>
public static class Places
{
    public const int Prizes = 4;

    /// <summary>The least score for each prize, the first prize first; out of reach in an empty ranking.</summary>
    /// <param name="counts">How many places win each prize.</param>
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

    /// <summary>From 0 for the first prize; null for a score that wins nothing.</summary>
    public static int? PrizeOf(int score, int[] ranges) => score > 0 && Array.FindIndex(ranges, least => score >= least) is >= 0 and var prize ? prize : null;

    /// <summary>From 1. Whoever has done the same shares the best of their places.</summary>
    public static int PlaceOf(int score, IEnumerable<int> scores) => 1 + scores.Count(other => other > score);
}
