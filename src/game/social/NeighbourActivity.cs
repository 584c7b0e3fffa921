namespace Wendmoor.Social;

/// <summary>
/// Simulates one kind of activity of the neighbours, such as trading or giving presents. Features list their activities in
/// <see cref="Feature.NeighbourActivities"/>. A subclass can affect the player only by writing to the tables, and <see cref="Simulate"/> must
/// take all its random numbers from its <see cref="SimulatedPeriod"/>.
/// </summary>
public abstract class NeighbourActivity
{
    /// <summary>
    /// Simulates what the neighbours did in this period, which may be a minute or a month. If the program is killed or a request fails, the next
    /// call covers the same period again. Therefore, derive the keys of new rows from the simulated time, and don't repeat actions that have
    /// already been carried out.
    /// </summary>
    public abstract Task Simulate(SimulatedPeriod period);

    /// <summary>
    /// Called when a neighbour's hospital is loaded, usually for a visit. Adds whatever the stored record lacks, such as the plants in the
    /// garden.
    /// </summary>
    public virtual Task AddMissingDetails(string neighbourID, Save hospital) => Task.CompletedTask;
}

/// <summary>A period in the neighbours' lives. Times are in seconds since 1970, UTC.</summary>
/// <param name="From">
/// The start of the period. If the clock has been set back, it may be later than <paramref name="Now"/>. In that case, nothing new happens,
/// but activities must correct any times in the tables that are now in the future.
/// </param>
/// <param name="Now">The end of the period.</param>
public sealed record SimulatedPeriod(IReadOnlyList<Neighbour> Neighbours, string PlayerID, long From, long Now)
{
    const int SecondsPerDay = 86400;

    /// <summary>When the player first played on this device.</summary>
    public long FirstPlayedAt { get; init; } = From;

    /// <summary>The time at which a neighbour does something, with a seed for the random numbers that are used for it.</summary>
    public readonly record struct Moment(long At, int Seed)
    {
        public RandomGenerator Random => new(Seed);
    }

    /// <summary>
    /// Returns the times at which the neighbour did something during this period, in ascending order. One long period gives the same times as
    /// several short ones, so it makes no difference whether the game was running.
    /// </summary>
    /// <param name="activity">A name for the activity. Each activity has times of its own.</param>
    /// <param name="perDay">How often the activity takes place per day, on average.</param>
    public IEnumerable<Moment> GetActivityMoments(Neighbour neighbour, string activity, float perDay)
    {
        var seed = Hash(activity, Hash(neighbour.ID, Hash(PlayerID)));
        var todaysMoments = new List<Moment>();
        for (var day = From / SecondsPerDay; day <= Now / SecondsPerDay; day++)
        {
            var random = new RandomGenerator(unchecked((int)(seed * 31 + (uint)day)));
            todaysMoments.Clear();
            for (var remainingMoments = perDay; remainingMoments > 0; remainingMoments--)
                if (remainingMoments >= 1
                    || random.NextBool(remainingMoments)) todaysMoments.Add(new(day * SecondsPerDay + (long)(PickHour(neighbour.Temperament, random) * 3600),
                    random.Below(int.MaxValue)));
            todaysMoments.Sort(static (a, b) => a.At.CompareTo(b.At));
            foreach (var moment in todaysMoments)
                if (moment.At > From && moment.At <= Now) yield return moment;
        }
    }

    /// <summary>Returns a generator that produces the same random numbers every time for this player, neighbour and purpose.</summary>
    public RandomGenerator CreateRandom(Neighbour neighbour, string purpose) => CreateRandom(PlayerID, neighbour.ID, purpose);

    internal static RandomGenerator CreateRandom(string playerID, string subjectID, string purpose) =>
        new(unchecked((int)Hash(purpose, Hash(subjectID, Hash(playerID)))));

    // Returns the hour of the day at which a neighbour plays. Most play during the day or in the evening, but night owls play mainly at night.
    static float PickHour(Temperament temperament, RandomGenerator random)
    {
        var hour = 7 + (random.NextFloat() + random.NextFloat()) * 8;
        return temperament is Temperament.NightOwl ? (hour + 10) % 24 : hour;
    }

    static uint Hash(string text, uint hash = 2166136261)
    {
        foreach (var letter in text) hash = unchecked((hash ^ letter) * 16777619);
        return hash;
    }
}
