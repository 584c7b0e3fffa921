namespace Wendmoor.Neighbours;

/// <summary>The player's neighbours, from <c>content/neighbours/street.json</c>.</summary>
public static class NeighbourProfiles
{
    /// <param name="level">The neighbour's level when a new game begins.</param>
    /// <param name="style">The name of the style in which the neighbour builds, from <c>styles.json</c>.</param>
    public sealed record Profile(string id, string name, int level, Temperament temperament, string style)
    {
        const double LevelTimeConstant = 60;

        /// <summary>
        /// Returns the level that the neighbour has reached after a number of days. Like the player, neighbours advance quickly at first and then
        /// more and more slowly.
        /// </summary>
        /// <returns>The level. Its fractional part is the progress towards the next one.</returns>
        public double GetLevelAfter(double days, string playerID)
        {
            var random = SimulatedPeriod.CreateRandom(playerID, id, "career");
            var levelsToGain = random.Between(3f, 9f);
            var initialProgress = random.NextFloat();
            return level + initialProgress + levelsToGain * (1 - Math.Exp(-Math.Max(0, days) / LevelTimeConstant));
        }

        /// <summary>The levels for which there is a saved hospital of this neighbour.</summary>
        public IEnumerable<int> SavedLevels => [level, level + 5];
    }

    static readonly Lazy<Profile[]> all = new(static () => Content.Read<Profile[]>("neighbours/street.json"));

    public static IReadOnlyList<Profile> All => all.Value;
}
