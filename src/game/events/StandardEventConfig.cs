using System.Globalization;

namespace Wendmoor.Events;

/// <summary>A timed economy event: when it runs.</summary>
public sealed record StandardEventGeneralData(string EventID, DateTimeOffset startTime, DateTimeOffset endTime);

/// <summary>One number that an event changes, for players from a level on. Its value takes the place of the usual factor 1.</summary>
public sealed record StandardEventPartialData(StandardEventKeys key, float eventValue, int minLevel)
{
    const char PARSER_SEPARATOR = '#';

    // "1.5#10": the factor, then the level.
    public static StandardEventPartialData? Parse(StandardEventKeys key, string text)
    {
        if (text.Split(PARSER_SEPARATOR) is [var value, var level, ..]
            && float.TryParse(value, CultureInfo.InvariantCulture, out var factor) && float.IsFinite(factor)
            && int.TryParse(level, CultureInfo.InvariantCulture, out var from))
            return new StandardEventPartialData(key, factor, from);
        Log.Error($"Cant unparse standard event partial data for {key} with error: \"{text}\"");
        return null;
    }
}

/// <summary>
/// The one economy event of the moment. It changes tuned numbers from its start to its end without any further step: every number
/// asks here when it is read.
/// </summary>
public static class StandardEventConfig
{
    sealed class Running
    {
        public StandardEventGeneralData? General;
        public readonly StandardEventPartialData?[] Factors = new StandardEventPartialData?[Enum.GetValues<StandardEventKeys>().Length];
        public int LeastLevel = int.MaxValue;
    }

    static readonly PerRun<Running> running = new(() => new Running());

    /// <summary>Takes the place of the event before; null for none. Of two factors for one number the later holds.</summary>
    public static void Install(StandardEventGeneralData? generalData, params IEnumerable<StandardEventPartialData> factors)
    {
        var next = new Running { General = generalData };
        foreach (var factor in factors)
        {
            next.Factors[(int)factor.key] = factor;
            next.LeastLevel = Math.Min(next.LeastLevel, factor.minLevel);
        }
        running.Set(next);
    }

    public static StandardEventGeneralData? GetGeneralEventData() => running.Value.General;

    public static int GetMinimumLevelFromPartialEventData() => running.Value.LeastLevel;

    public static bool IsEventHappeningNow() => IsNow(running.Value);

    public static bool CanPlayerParticipateInAnyEvent() => running.Value is var now && IsNow(now) && Level >= now.LeastLevel;

    /// <summary>It runs, and the player's level is too low for all of it.</summary>
    public static bool IsThereAnyEventButPlayerCannotParticipateInAny() =>
        running.Value is var now && now.LeastLevel < int.MaxValue && IsNow(now) && Level < now.LeastLevel;

    public static bool IsPartialDataIsActiveInEvent(StandardEventKeys key) =>
        running.Value is { General: not null } now && now.Factors[(int)key] is { } factor && Level >= factor.minLevel && IsNow(now);

    public static float GetValueFromPartialEvent(StandardEventKeys key, float defaultValue) =>
        IsPartialDataIsActiveInEvent(key) ? running.Value.Factors[(int)key]!.eventValue : defaultValue;

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    static bool IsNow(Running now) =>
        now.General is { } general && Engine.Current.Clock.Now is var time && general.startTime < time && time < general.endTime;
}
