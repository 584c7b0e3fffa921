using System.Globalization;

namespace Wendmoor.TownEvents;

/// <summary>
/// Remote settings that describe how the town's total grows during an event, such as <c>"InterpolationPoints1": "0.25%0.28;0.5%0.52"</c>. Each
/// point consists of a fraction of the time and a fraction of the goal.
/// </summary>
public static class FakedContributionConfig
{
    const string KEY_ID = "InterpolationPoints";
    const char POINTS_SEPARATOR = ';', POINTS_COORD_SEPARATOR = '%';

    static readonly PerRun<List<(float X, float Y)>> received = new(static () => []);

    /// <summary>The curve's points from the remote settings, or the default ones if there are none.</summary>
    internal static IReadOnlyList<(float X, float Y)> CurvePoints => received.Value.Count > 0 ? received.Value : StandSettings.Current.CurvePoints;

    public static void InstantiateConfig(IReadOnlyDictionary<string, object?> parameters)
    {
        foreach (var (key, value) in parameters)
            if (key.StartsWith(KEY_ID, StringComparison.Ordinal) && int.TryParse(key.AsSpan(KEY_ID.Length), CultureInfo.InvariantCulture, out _)
                && value is string text)
                foreach (var point in text.Split(POINTS_SEPARATOR))
                    if (point.Split(POINTS_COORD_SEPARATOR) is [var x, var y] && SaveText.TryParse(x, out float timeFraction)
                        && SaveText.TryParse(y, out float goalFraction))
                        received.Value.Add((timeFraction, goalFraction));
    }
}

/// <summary>
/// Estimates the whole town's score from the time that has passed since the event began. The estimate never decreases, and it reaches the goal
/// before the event ends. If the player's own score is higher, the estimate is raised to it, but not above the final total.
/// </summary>
public sealed class GlobalEventContributionCounterFaked
{
    readonly List<(float X, float Y)> curve = [];
    readonly int eventLength, gameEventMaxGoal;
    readonly float speedUpFactor;

    /// <param name="eventLength">The duration of the event, in seconds.</param>
    /// <param name="gameEventMaxGoalWithNoise">The total at the end of the event.</param>
    public GlobalEventContributionCounterFaked(int eventLength, int gameEventMaxGoal, int gameEventMaxGoalWithNoise)
    {
        this.eventLength = Math.Max(1, eventLength);
        this.gameEventMaxGoal = Math.Max(1, gameEventMaxGoal);
        speedUpFactor = Math.Max(0, gameEventMaxGoalWithNoise - this.gameEventMaxGoal) / (float)this.gameEventMaxGoal;
        // If two points have the same time, no curve passes through both, so only the first one is used.
        foreach (var point in FakedContributionConfig.CurvePoints.Concat([(10f / this.eventLength, 3f / this.gameEventMaxGoal), (1 / (speedUpFactor + 1), 1),
            (1, speedUpFactor + 1)]))
            if (!curve.Exists(existing => existing.X == point.Item1)) curve.Add(point);
    }

    public int CurrentContribution { get; private set; }

    /// <summary>Evaluates the polynomial that passes through all points.</summary>
    public float Interpolate(float x) =>
        curve.Sum(point => curve.Where(other => other.X != point.X).Aggregate(point.Y, (y, other) => y * (x - other.X) / (point.X - other.X)));

    /// <param name="timeLeft">In seconds.</param>
    public void Update(int timeLeft, int ownScore)
    {
        var elapsedFraction = 1 - Math.Clamp(timeLeft, 0, eventLength) / (float)eventLength;
        var estimate = (int)MathF.Ceiling(Interpolate(elapsedFraction) * gameEventMaxGoal);
        var minimum = (int)MathF.Ceiling(gameEventMaxGoal * 0.04f * elapsedFraction);
        CurrentContribution = Math.Min(Math.Max(Math.Max(CurrentContribution, estimate), Math.Max(Math.Max(ownScore, minimum), 1)),
            (int)MathF.Ceiling((speedUpFactor + 1) * gameEventMaxGoal));
    }
}

/// <summary>The settings of the town's stand in front of the hospital, from content/economy/event-stand.json.</summary>
/// <param name="IntervalDuration">The number of seconds between two updates of the stand.</param>
/// <param name="Total">How the town's total grows, as points with a fraction of the time and a fraction of the goal.</param>
sealed record StandSettings(float IntervalDuration, float[][] Total)
{
    static readonly Lazy<StandSettings> current = new(static () => Content.Read<StandSettings>("economy/event-stand.json"));

    public static StandSettings Current => current.Value;

    public IReadOnlyList<(float X, float Y)> CurvePoints => [.. Total.Select(static point => (point[0], point[1]))];
}
