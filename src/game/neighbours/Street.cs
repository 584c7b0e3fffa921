namespace Wendmoor.Neighbours;

/// <summary>The player's neighbours, from <c>content/neighbours/street.json</c>.</summary>
public static class Street
{
    /// <param name="level">The neighbour's level when the player first meets them.</param>
    /// <param name="style">The name of the style in which the neighbour builds, from <c>styles.json</c>.</param>
    public sealed record Resident(string id, string name, int level, Temperament temperament, string style)
    {
        const double DaysUntilSettled = 60;

        /// <summary>
        /// Returns the level that the neighbour has reached after a number of days. Like the player, neighbours advance quickly at first and then
        /// more and more slowly.
        /// </summary>
        /// <returns>The level. Its fractional part is the progress towards the next one.</returns>
        public double CareerAfter(double days, string playerID)
        {
            var dice = Meanwhile.DiceFor(playerID, id, "career");
            var (ambition, head) = (dice.Between(3f, 9f), dice.Share());
            return level + head + ambition * (1 - Math.Exp(-Math.Max(0, days) / DaysUntilSettled));
        }

        /// <summary>The levels for which there is a saved hospital of this neighbour.</summary>
        public IEnumerable<int> Stages => [level, level + 5];
    }

    static readonly Lazy<Resident[]> residents = new(static () => Content.Read<Resident[]>("neighbours/street.json"));

    public static IReadOnlyList<Resident> Residents => residents.Value;
}
