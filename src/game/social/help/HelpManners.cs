namespace Wendmoor.Social;

/// <summary>What a player can ask others to help with.</summary>
public enum PleaKind { Garden, Box, Ward }

/// <summary>
/// How neighbours help the player, and how they ask for help themselves. Read from <c>content/neighbours/help.json</c>, where times are in
/// minutes unless their name says otherwise.
/// </summary>
public sealed record HelpManners(HelpManners.Guest[] whoComes, HelpManners.Answer[] answers, HelpManners.Span firstPlea, float askedByName,
    HelpManners.Wish[] pleas)
{
    const int Minute = 60, Hour = 60 * Minute;

    static readonly Lazy<HelpManners> current = new(static () => Content.Read<HelpManners>("neighbours/help.json"));

    public static HelpManners Current => current.Value;

    public sealed record Guest(Temperament temperament, int weight);

    public sealed record Span(int from, int to)
    {
        public long Seconds(Chance dice) => (long)(dice.Between((float)from, to) * Minute);
    }

    /// <param name="share">The fraction of the requested amount that is given. Nobody helps if it is 0.</param>
    public sealed record Answer(PleaKind plea, int weight, int from, int to, float share)
    {
        public long Seconds(Chance dice) => new Span(from, to).Seconds(dice);
    }

    /// <param name="atOnce">The maximum number of neighbours who ask for help at the same time.</param>
    /// <param name="hurries">How many times in 24 hours a new request can appear early because no other neighbour is asking for help.</param>
    /// <param name="units">The smallest and the largest amount that is requested, such as units of a medicine or garden patches.</param>
    /// <param name="lastWants">
    /// The type of medicine that a neighbour requests if no other neighbour is asking for help. If null, it can be any type.
    /// </param>
    public sealed record Wish(PleaKind plea, int atOnce, int hurries, int from, int to, int openHours, int[] units, string? lastWants = null)
    {
        public long UntilNext(Chance dice) => new Span(from, to).Seconds(dice);
        public long LongestWait => to * Minute;
        public long OpenSeconds => openHours * Hour;
    }

    /// <summary>Chooses at random how the neighbours respond to a request for help from the player.</summary>
    public Answer AnswerTo(PleaKind plea, Chance dice) => Pick(dice, [.. answers.Where(answer => answer.plea == plea)], static answer => answer.weight);

    public Wish Of(PleaKind plea) => Array.Find(pleas, wish => wish.plea == plea)!;

    /// <summary>Chooses the neighbour who helps. A stranger is chosen only if none of the friends can help. Returns null if nobody can.</summary>
    public Neighbour? Helper(IEnumerable<Neighbour> able, Chance dice)
    {
        var (friends, strangers) = (able.Where(static who => FriendsDataZipper.CheckIfPresent(who.ID)).ToList(), able.ToList());
        var guests = friends.Count > 0 ? friends : strangers;
        return guests.Count == 0 ? null : Pick(dice, guests, who => Array.Find(whoComes, guest => guest.temperament == who.Temperament)?.weight ?? 1);
    }

    /// <summary>
    /// Returns the neighbours who can ask for help next. Friends come first, followed by the neighbours whose level is closest to the player's,
    /// because these are the ones that the friends drawer shows.
    /// </summary>
    public static List<Neighbour> Near(IEnumerable<Neighbour> able, int playerLevel)
    {
        const int Nearest = 5;
        return [.. able.OrderByDescending(static who => FriendsDataZipper.CheckIfPresent(who.ID))
            .ThenBy(who => Math.Abs(who.Level - playerLevel)).Take(Nearest)];
    }

    static T Pick<T>(Chance dice, IReadOnlyList<T> choices, Func<T, int> weight)
    {
        var left = dice.Below(choices.Sum(weight));
        return choices.First(choice => (left -= weight(choice)) < 0);
    }
}
