using System.Text.Json;

namespace Wendmoor.Platform.Services;

/// <summary>Tunes the game from outside: at a named point the game asks, and gets parameters.</summary>
public interface IDecisions
{
    /// <returns>The answer's parameters by name: texts, numbers, booleans; none when the point has nothing to say.</returns>
    Task<IReadOnlyDictionary<string, object?>> Ask(string point, IReadOnlyDictionary<string, object?> parameters);
}

/// <summary>Answers every point from the file "services/decisions.json".</summary>
public sealed class LocalDecisions : IDecisions
{
    static readonly IReadOnlyDictionary<string, object?> Nothing = new Dictionary<string, object?>();

    readonly Lazy<Dictionary<string, Dictionary<string, JsonElement>>> answers =
        new(() => Content.Read<Dictionary<string, Dictionary<string, JsonElement>>>("services/decisions.json"));

    public Task<IReadOnlyDictionary<string, object?>> Ask(string point, IReadOnlyDictionary<string, object?> parameters) =>
        Task.FromResult(answers.Value.TryGetValue(point, out var answer) ? answer.ToDictionary(each => each.Key, each => Plain(each.Value)) : Nothing);

    static object? Plain(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.TryGetInt64(out var whole) ? whole : value.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };
}
