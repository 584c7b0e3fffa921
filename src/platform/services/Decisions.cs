using System.Globalization;
using System.Text.Json;

namespace Wendmoor.Platform.Services;

/// <summary>Provides parameters with which the game can be adjusted without a new version. The game asks for them at certain named points.</summary>
public interface IDecisions
{
    /// <returns>The parameters by name, with values such as texts, numbers or lists; empty if there are none for this point.</returns>
    Task<IReadOnlyDictionary<string, object?>> Fetch(string point, IReadOnlyDictionary<string, object?> parameters);
}

/// <summary>
/// Reads the parameters for every decision point from the file "services/decisions.json". Some parameters only apply on certain days: those under
/// "NAME@9-20" are merged into those under "NAME" from the 9th to the 20th of each month, and those under "NAME@2/9-20" only in February. Days
/// are in UTC, and 31 as the last day means the end of the month. In texts, {end} is replaced by the Unix time at which this period or, without
/// days, the month ends, and {month} by the current month, such as 2026-05.
/// </summary>
public sealed class LocalDecisions : IDecisions
{
    const int LastDay = 31;

    readonly Clock clock = Engine.Current.Clock;

    readonly Lazy<Dictionary<string, Dictionary<string, JsonElement>>> parametersByPoint =
        new(() => Content.Read<Dictionary<string, Dictionary<string, JsonElement>>>("services/decisions.json"));

    public Task<IReadOnlyDictionary<string, object?>> Fetch(string point, IReadOnlyDictionary<string, object?> parameters)
    {
        var today = clock.Now.UtcDateTime;
        // Keep the order of the parameters, because the code that reads an answer may rely on it.
        var result = new OrderedDictionary<string, object?>();
        foreach (var (name, additions) in parametersByPoint.Value)
        {
            if (name != point && !name.StartsWith(point + "@", StringComparison.Ordinal)) continue;
            if (FindPeriodEnd(name, today) is not { } end) continue;
            foreach (var (key, value) in additions) result[key] = ToPlainValue(value, text => text.Replace("{end}", $"{end}").Replace("{month}", $"{today:yyyy-MM}"));
        }
        return Task.FromResult<IReadOnlyDictionary<string, object?>>(result);
    }

    /// <returns>The Unix time at which the period in a name such as "NAME@9-20" ends; null if today isn't in it. A name without days means the
    /// whole month.</returns>
    static long? FindPeriodEnd(string name, DateTime today)
    {
        var monthStart = new DateTime(today.Year, today.Month, 1, 0, 0, 0, DateTimeKind.Utc);
        var (first, last) = (1, LastDay);
        if (name.Split('@', '/', '-') is [_, .. var monthPart, var from, var to])
        {
            if (monthPart is [var month] && ParseNumber(month) != today.Month) return null;
            (first, last) = (ParseNumber(from), ParseNumber(to));
        }
        var end = last == LastDay ? monthStart.AddMonths(1) : monthStart.AddDays(last);
        return today >= monthStart.AddDays(first - 1) && today < end ? new DateTimeOffset(end).ToUnixTimeSeconds() : null;

        static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    static object? ToPlainValue(JsonElement value, Func<string, string> replacePlaceholders) => value.ValueKind switch
    {
        JsonValueKind.String => replacePlaceholders(value.GetString()!),
        JsonValueKind.Number => value.TryGetInt64(out var whole) ? whole : value.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        JsonValueKind.Object =>
            new OrderedDictionary<string, object?>(value.EnumerateObject()
            .Select(member => KeyValuePair.Create(member.Name, ToPlainValue(member.Value, replacePlaceholders)))),
        JsonValueKind.Array => value.EnumerateArray().Select(entry => ToPlainValue(entry, replacePlaceholders)).ToArray(),
        _ => null,
    };
}
