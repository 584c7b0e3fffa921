using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Services;

/// <summary>Records what happens in the game. A failure to record never affects the game.</summary>
public interface IAnalytics
{
    void Record(string name, IReadOnlyDictionary<string, object?> parameters);

    void Flush();
}

/// <summary>
/// Writes events to "events.log" in the player's folder, one per line, and sends them nowhere. When the file has grown to 2 MB, it is renamed to
/// "events.old.log". The most recent events are also kept in memory.
/// </summary>
public sealed class EventLog : IAnalytics, IDisposable
{
    const int MaxRecentEvents = 200;
    const long MaxFileBytes = 2 << 20;

    static readonly JsonWriterOptions JsonOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, SkipValidation = true };

    readonly Queue<RecordedEvent> recentEvents = new();
    readonly MemoryStream buffer = new();
    static string? Path => PlayerData.Folder is { } folder ? System.IO.Path.Combine(folder, "events.log") : null;

    public IReadOnlyCollection<RecordedEvent> RecentEvents => recentEvents;

    public EventLog()
    {
        Engine.Current.Paused += Flush;
        Engine.Current.Quitting += Flush;
    }

    public void Record(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        if (recentEvents.Count == MaxRecentEvents) recentEvents.Dequeue();
        recentEvents.Enqueue(new RecordedEvent(name, parameters));
        if (Path is null) return;
        WriteToBuffer(name, parameters);
        if (buffer.Length > 1 << 15) Flush();
    }

    public void Flush()
    {
        if (buffer.Length == 0 || Path is not { } path) return;
        try
        {
            if (File.Exists(path) && new FileInfo(path).Length > MaxFileBytes) File.Move(path, System.IO.Path.ChangeExtension(path, "old.log"), overwrite: true);
            using var file = new FileStream(path, FileMode.Append);
            buffer.WriteTo(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be written, so these events are lost: {exception.Message}");
        }
        buffer.SetLength(0);
    }

    void WriteToBuffer(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        using (var json = new Utf8JsonWriter(buffer, JsonOptions))
        {
            json.WriteStartObject();
            json.WriteString("event", name);
            json.WriteString("time", Engine.Current.Clock.Now.UtcDateTime);
            foreach (var (key, value) in parameters)
                switch (value)
                {
                    case null: json.WriteNull(key); break;
                    case bool flag: json.WriteBoolean(key, flag); break;
                    case int number: json.WriteNumber(key, number); break;
                    case long number: json.WriteNumber(key, number); break;
                    case float number when float.IsFinite(number): json.WriteNumber(key, number); break;
                    default: json.WriteString(key, Convert.ToString(value, CultureInfo.InvariantCulture)); break;
                }
            json.WriteEndObject();
        }
        buffer.WriteByte((byte)'\n');
    }

    public void Dispose() => buffer.Dispose();
}

public sealed record RecordedEvent(string Name, IReadOnlyDictionary<string, object?> Parameters);
