namespace Wendmoor.TownEvents;

/// <summary>Decides which places in a ranking win which prize. Anybody with the same score as the last winner of a prize wins it too.</summary>
public static class RankingPrizes
{
    public const int PrizeCount = 4;

    /// <summary>
    /// Returns the minimum score for each prize, beginning with the first prize. If the ranking or the numbers of winners are missing, nobody
    /// wins anything.
    /// </summary>
    /// <param name="winnerCounts">The number of winners of each prize, not counting ties.</param>
    public static int[] GetScoreRanges(IEnumerable<int> scores, IReadOnlyList<int>? winnerCounts)
    {
        var sorted = scores.OrderDescending().ToArray();
        var minScores = Enumerable.Repeat(int.MaxValue, PrizeCount).ToArray();
        if (sorted.Length == 0 || winnerCounts is not { Count: >= PrizeCount }) return minScores;
        for (var (prize, from) = (0, 0); prize < PrizeCount; prize++)
        {
            minScores[prize] = sorted[Math.Clamp(from + winnerCounts[prize] - 1, 0, sorted.Length - 1)];
            from = Array.FindIndex(sorted, score => score < minScores[prize]);
        }
        return minScores;
    }

    /// <summary>Returns the index of the prize that a score wins, beginning with 0 for the first prize; null if it doesn't win anything.</summary>
    public static int? FindPrizeIndex(int score, int[] minScores) =>
        score > 0 && Array.FindIndex(minScores, minScore => score >= minScore) is >= 0 and var prize ? prize : null;

    /// <summary>Returns the place for a score, beginning with 1. Players with the same score have the same place.</summary>
    public static int GetRank(int score, IEnumerable<int> scores) => 1 + scores.Count(other => other > score);
}
