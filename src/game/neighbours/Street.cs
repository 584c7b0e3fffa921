namespace Wendmoor.Neighbours;

/// <summary>The people who live around the player, from <c>content/neighbours/street.json</c>.</summary>
public static class Street
{
    /// <param name="level">The neighbour's level when the player first meets them.</param>
    /// <param name="style">How the neighbour builds. This is the name of a style in <c>styles.json</c>.</param>
    public sealed record Resident(string id, string name, int level, Temperament temperament, string style)
    {
        const double DaysUntilSettled = 60;

        /// <summary>
        /// Returns the neighbour's level after a number of days. Like the player, neighbours rise quickly at first and then ever more slowly, so
        /// that there are always some at each level.
        /// </summary>
        /// <returns>The level, with the progress towards the next one as its fraction.</returns>
        public double CareerAfter(double days, string playerID)
        {
            var nature = Meanwhile.Nature(playerID, id, "career");
            var (ambition, head) = (nature.Between(3f, 9f), nature.Share());
            return level + head + ambition * (1 - Math.Exp(-Math.Max(0, days) / DaysUntilSettled));
        }

        /// <summary>The levels for which there is a saved hospital.</summary>
        public IEnumerable<int> Stages => [level, level + 5];
    }

    static readonly Lazy<Resident[]> residents = new(static () => Content.Read<Resident[]>("neighbours/street.json"));

    public static IReadOnlyList<Resident> Residents => residents.Value;
}
