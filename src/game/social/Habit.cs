namespace Wendmoor.Social;

/// <summary>
/// Something that neighbours do of their own accord: trade, answer, give. A feature brings its own with <see cref="Feature.Habits"/>.
/// It speaks to the player through the tables alone, and throws the dice of its <see cref="Meanwhile"/> alone.
/// </summary>
public abstract class Habit
{
    /// <summary>
    /// Does everything that happened meanwhile, be it a minute or a month. After a kill or a failed request the same time comes again, so
    /// a row that is written gets its key from the moment, and what can't be done twice looks first whether it was done.
    /// </summary>
    public abstract Task Live(Meanwhile meanwhile);

    /// <summary>
    /// Somebody visits this neighbour: adds to the hospital what its stored record lacks, as the beds for which their rows ask for help.
    /// </summary>
    public virtual Task Furnish(string neighbourID, Save hospital) => Task.CompletedTask;
}

/// <summary>A piece of the neighbours' time. Times are seconds since 1970, UTC.</summary>
/// <param name="From">
/// Everything up to here has happened; for a new player a few days before they came. Later than <paramref name="Now"/> when a clock that ran
/// ahead was set back: then nothing happens, and what was written ahead of time is to be put right.
/// </param>
/// <param name="Now">Up to here it shall happen.</param>
public sealed record Meanwhile(IReadOnlyList<Neighbour> Neighbours, string PlayerID, long From, long Now)
{
    const int Day = 86400;

    /// <summary>When the player moved in.</summary>
    public long Came { get; init; } = From;

    /// <summary>Something that somebody does, with dice of its own.</summary>
    public readonly record struct Moment(long At, int Seed)
    {
        public Chance Dice => new(Seed);
    }

    /// <summary>
    /// When a neighbour did something meanwhile, in order. The moments are the same however the time is cut: whoever comes back after a month
    /// finds the neighbours as they would be, had the game run on.
    /// </summary>
    /// <param name="what">Names the habit, so that each has moments of its own.</param>
    /// <param name="perDay">How often, on average.</param>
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

    /// <summary>Dice that fall the same whenever they are thrown: for what a neighbour of this player is like.</summary>
    public Chance Nature(Neighbour who, string what) => Nature(PlayerID, who.ID, what);

    internal static Chance Nature(string playerID, string neighbourID, string what) => new(unchecked((int)Hash(what, Hash(neighbourID, Hash(playerID)))));

    // Most play from breakfast to bedtime, some through the night.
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
