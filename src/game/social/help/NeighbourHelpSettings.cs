namespace Wendmoor.Social;

/// <summary>Help with a garden patch, with a box in the epidemic centre, or with a patient in the ward.</summary>
public enum HelpKind { Garden, Box, Ward }

/// <summary>
/// How neighbours help the player, and how they ask for help themselves. Read from <c>content/neighbours/help.json</c>, where times are in
/// minutes unless their name says otherwise.
/// </summary>
public sealed record NeighbourHelpSettings(NeighbourHelpSettings.HelperWeight[] whoComes, NeighbourHelpSettings.ResponseRule[] answers,
    NeighbourHelpSettings.MinuteRange firstPlea, float askedByName,
    NeighbourHelpSettings.RequestRule[] pleas)
{
    const int SecondsPerMinute = 60, SecondsPerHour = 60 * SecondsPerMinute;

    static readonly Lazy<NeighbourHelpSettings> current = new(static () => Content.Read<NeighbourHelpSettings>("neighbours/help.json"));

    public static NeighbourHelpSettings Current => current.Value;

    public sealed record HelperWeight(Temperament temperament, int weight);

    public sealed record MinuteRange(int from, int to)
    {
        public long PickSeconds(RandomGenerator random) => (long)(random.Between((float)from, to) * SecondsPerMinute);
    }

    /// <param name="share">The fraction of the requested amount that is given. Nobody helps if it is 0.</param>
    public sealed record ResponseRule(HelpKind plea, int weight, int from, int to, float share)
    {
        public long PickDelaySeconds(RandomGenerator random) => new MinuteRange(from, to).PickSeconds(random);
    }

    /// <param name="atOnce">The maximum number of neighbours who ask for this kind of help at the same time.</param>
    /// <param name="hurries">How many times in 24 hours a new request can appear early because no other neighbour is asking for help.</param>
    /// <param name="units">The smallest and the largest number of garden patches, boxes or units of a medicine that a neighbour requests.</param>
    /// <param name="lastWants">The type of medicine that a neighbour's box needs if nobody else is asking for help. If null, it can be any type.</param>
    public sealed record RequestRule(HelpKind plea, int atOnce, int hurries, int from, int to, int openHours, int[] units, string? lastWants = null)
    {
        public long PickSecondsUntilNextRequest(RandomGenerator random) => new MinuteRange(from, to).PickSeconds(random);
        public long MaxWaitSeconds => to * SecondsPerMinute;
        public long OpenSeconds => openHours * SecondsPerHour;
    }

    /// <summary>Chooses at random how the neighbours respond to a request for help from the player.</summary>
    public ResponseRule PickResponse(HelpKind kind, RandomGenerator random) =>
        PickByWeight(random, [.. answers.Where(response => response.plea == kind)], static response => response.weight);

    public RequestRule GetRequestRule(HelpKind kind) => Array.Find(pleas, rule => rule.plea == kind)!;

    /// <summary>Chooses the neighbour who helps. A stranger is chosen only if none of the friends can help. Returns null if nobody can.</summary>
    public Neighbour? PickHelper(IEnumerable<Neighbour> candidates, RandomGenerator random)
    {
        var friends = candidates.Where(static neighbour => FriendsDataZipper.CheckIfPresent(neighbour.ID)).ToList();
        var strangers = candidates.ToList();
        var helpers = friends.Count > 0 ? friends : strangers;
        return helpers.Count == 0 ? null
            : PickByWeight(random, helpers, neighbour => Array.Find(whoComes, entry => entry.temperament == neighbour.Temperament)?.weight ?? 1);
    }

    /// <summary>
    /// Returns the neighbours who can ask for help next. Friends come first, followed by the neighbours whose level is closest to the player's,
    /// because the friends drawer is most likely to show them.
    /// </summary>
    public static List<Neighbour> FindPossibleAskers(IEnumerable<Neighbour> candidates, int playerLevel)
    {
        const int MaxAskers = 5;
        return [.. candidates.OrderByDescending(static neighbour => FriendsDataZipper.CheckIfPresent(neighbour.ID))
            .ThenBy(neighbour => Math.Abs(neighbour.Level - playerLevel)).Take(MaxAskers)];
    }

    static T PickByWeight<T>(RandomGenerator random, IReadOnlyList<T> choices, Func<T, int> getWeight)
    {
        var remaining = random.Below(choices.Sum(getWeight));
        return choices.First(choice => (remaining -= getWeight(choice)) < 0);
    }
}
