using System.Globalization;

namespace Wendmoor.TownEvents;

/// <summary>
/// How the town's total grows over an event, as points from outside: "InterpolationPoints1"
/// holds "0.25%0.28;0.5%0.52", a share of the time and of the goal each.
/// </summary>
public static class FakedContributionConfig
{
    const string KEY_ID = "InterpolationPoints";
    const char POINTS_SEPARATOR = ';', POINTS_COORD_SEPARATOR = '%';

    static readonly PerRun<List<(float X, float Y)>> received = new(static () => []);

    /// <summary>Those that came from outside, or else our own.</summary>
    internal static IReadOnlyList<(float X, float Y)> Points => received.Value.Count > 0 ? received.Value : StandSettings.Current.Points;

    public static void InstantiateConfig(IReadOnlyDictionary<string, object?> parameters)
    {
        foreach (var (key, value) in parameters)
            if (key.StartsWith(KEY_ID, StringComparison.Ordinal) && int.TryParse(key.AsSpan(KEY_ID.Length), CultureInfo.InvariantCulture, out _)
                && value is string text)
                foreach (var point in text.Split(POINTS_SEPARATOR))
                    if (point.Split(POINTS_COORD_SEPARATOR) is [var x, var y] && SaveText.Read(x, out float share) && SaveText.Read(y, out float goal))
                        received.Value.Add((share, goal));
    }
}

/// <summary>
/// What the whole town has done, as far as anybody can tell. It never falls, is at least what the player alone has done, and reaches the goal
/// shortly before the end.
/// </summary>
public sealed class GlobalEventContributionCounterFaked
{
    readonly List<(float X, float Y)> curve = [];
    readonly int eventLength, gameEventMaxGoal;
    readonly float speedUpFactor;

    /// <param name="eventLength">Seconds.</param>
    /// <param name="gameEventMaxGoalWithNoise">What it comes to in the end.</param>
    public GlobalEventContributionCounterFaked(int eventLength, int gameEventMaxGoal, int gameEventMaxGoalWithNoise)
    {
        (this.eventLength, this.gameEventMaxGoal) = (Math.Max(1, eventLength), Math.Max(1, gameEventMaxGoal));
        speedUpFactor = Math.Max(0, gameEventMaxGoalWithNoise - this.gameEventMaxGoal) / (float)this.gameEventMaxGoal;
        // Two points at the same time would make no curve: the first one holds.
        foreach (var point in FakedContributionConfig.Points.Concat([(10f / this.eventLength, 3f / this.gameEventMaxGoal), (1 / (speedUpFactor + 1), 1),
            (1, speedUpFactor + 1)]))
            if (!curve.Exists(known => known.X == point.Item1)) curve.Add(point);
    }

    public int CurrentContribution { get; private set; }

    /// <summary>The one polynomial through all points.</summary>
    public float Interpolate(float x) =>
        curve.Sum(point => curve.Where(other => other.X != point.X).Aggregate(point.Y, (y, other) => y * (x - other.X) / (point.X - other.X)));

    /// <param name="timeLeft">Seconds.</param>
    /// <param name="own">What the player has done.</param>
    public void Update(int timeLeft, int own)
    {
        var passed = 1 - Math.Clamp(timeLeft, 0, eventLength) / (float)eventLength;
        var (grown, least) = ((int)MathF.Ceiling(Interpolate(passed) * gameEventMaxGoal), (int)MathF.Ceiling(gameEventMaxGoal * 0.04f * passed));
        CurrentContribution = Math.Min(Math.Max(Math.Max(CurrentContribution, grown), Math.Max(Math.Max(own, least), 1)),
            (int)MathF.Ceiling((speedUpFactor + 1) * gameEventMaxGoal));
    }
}

/// <summary>content/economy/event-stand.json</summary>
/// <param name="IntervalDuration">Seconds between two looks whether something has begun.</param>
/// <param name="Total">How the town's total grows: a share of the time, and of the goal.</param>
sealed record StandSettings(float IntervalDuration, float[][] Total)
{
    static readonly Lazy<StandSettings> current = new(static () => Content.Read<StandSettings>("economy/event-stand.json"));

    public static StandSettings Current => current.Value;

    public IReadOnlyList<(float X, float Y)> Points => [.. Total.Select(static point => (point[0], point[1]))];
}
