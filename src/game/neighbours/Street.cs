namespace Wendmoor.Neighbours;

/// <summary>Who lives around the player: <c>content/neighbours/street.json</c>.</summary>
public static class Street
{
    /// <param name="level">At which the player meets them first.</param>
    /// <param name="style">How they build, by its name in <c>styles.json</c>.</param>
    public sealed record Resident(string id, string name, int level, Temperament temperament, string style)
    {
        const double DaysUntilSettled = 60;

        /// <summary>They rise as the player does, quickly first and then ever slower, so that each level keeps its people.</summary>
        /// <returns>Their level, with the way to the next one behind its point.</returns>
        public double CareerAfter(double days, string playerID)
        {
            var nature = Meanwhile.Nature(playerID, id, "career");
            var (ambition, head) = (nature.Between(3f, 9f), nature.Share());
            return level + head + ambition * (1 - Math.Exp(-Math.Max(0, days) / DaysUntilSettled));
        }

        /// <summary>The levels at which their hospital was looked at.</summary>
        public IEnumerable<int> Stages => [level, level + 5];
    }

    static readonly Lazy<Resident[]> residents = new(static () => Content.Read<Resident[]>("neighbours/street.json"));

    public static IReadOnlyList<Resident> Residents => residents.Value;
}
