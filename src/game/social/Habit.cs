namespace Wendmoor.Social;

/// <summary>
/// Something that neighbours do of their own accord, such as trading, answering or giving. Features add theirs with <see cref="Feature.Habits"/>.
/// A habit affects the player only by writing to the tables, and takes its random numbers only from its <see cref="Meanwhile"/>.
/// </summary>
public abstract class Habit
{
    /// <summary>
    /// Simulates everything that the neighbours did in this period, whether it is a minute or a month. If the program is killed or a request
    /// fails, the next period has the same start, and everything is repeated. New rows must therefore get their keys from the simulated time, and
    /// anything that mustn't be done twice must first check whether it has been done.
    /// </summary>
    public abstract Task Live(Meanwhile meanwhile);

    /// <summary>
    /// Called when the player visits a neighbour's hospital. Adds whatever the stored record lacks, such as the beds for which the neighbour asks
    /// for help.
    /// </summary>
    public virtual Task Furnish(string neighbourID, Save hospital) => Task.CompletedTask;
}

/// <summary>A period in the neighbours' lives. Times are in seconds since 1970, UTC.</summary>
/// <param name="From">
/// The start of the period. Everything before it has already been simulated. For a new player, it is a few days before they started to play. If
/// the clock was ahead and has been set back, it is later than <paramref name="Now"/>. In that case, nothing new happens, and habits must correct
/// the times that they have written.
/// </param>
/// <param name="Now">The end of the period.</param>
public sealed record Meanwhile(IReadOnlyList<Neighbour> Neighbours, string PlayerID, long From, long Now)
{
    const int Day = 86400;

    /// <summary>When the player started to play.</summary>
    public long Came { get; init; } = From;

    /// <summary>The time at which a neighbour does something, with a seed for the random numbers that are used for it.</summary>
    public readonly record struct Moment(long At, int Seed)
    {
        public Chance Dice => new(Seed);
    }

    /// <summary>
    /// Returns the times in this period at which a neighbour did something, in order. They are the same however the time is divided into periods,
    /// so a player who comes back after a month finds the neighbours as they would be if the game had kept running.
    /// </summary>
    /// <param name="what">A name for the activity. Each activity has times of its own.</param>
    /// <param name="perDay">How often it happens per day, on average.</param>
    public IEnumerable<Moment> Moments(Neighbour who, string what, float perDay)
    {
        var life = Hash(what, Hash(who.ID, Hash(PlayerID)));
        var today = new List<Moment>();
        for (var day = From / Day; day <= Now / Day; day++)
        {
            var dice = new Chance(unchecked((int)(life * 31 + (uint)day)));
            today.Clear();
            for (var left = perDay; left > 0; left--)
                if (left >= 1 || dice.Happens(left)) today.Add(new(day * Day + (long)(Hour(who.Temperament, dice) * 3600), dice.Below(int.MaxValue)));
            today.Sort(static (a, b) => a.At.CompareTo(b.At));
            foreach (var moment in today)
                if (moment.At > From && moment.At <= Now) yield return moment;
        }
    }

    /// <summary>Returns a generator that produces the same random numbers every time for this neighbour and this purpose.</summary>
    public Chance Nature(Neighbour who, string what) => Nature(PlayerID, who.ID, what);

    internal static Chance Nature(string playerID, string neighbourID, string what) => new(unchecked((int)Hash(what, Hash(neighbourID, Hash(playerID)))));

    // Returns the hour of the day at which a neighbour plays. Most of them play during the day or in the evening, and night owls play at night.
    static float Hour(Temperament temperament, Chance dice)
    {
        var hour = 7 + (dice.Share() + dice.Share()) * 8;
        return temperament is Temperament.NightOwl ? (hour + 10) % 24 : hour;
    }

    static uint Hash(string text, uint start = 2166136261)
    {
        foreach (var letter in text) start = unchecked((start ^ letter) * 16777619);
        return start;
    }
}
