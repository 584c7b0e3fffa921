using System.Text.Json;

namespace Wendmoor.LiveOps;

/// <summary>Reminders that come once in a hospital's life, and whether they did. The names are saved.</summary>
public enum OnceSent
{
    Level6Part1NotificationSend, Level6Part2NotificationSend, Level6Part3NotificationSend,
    Level7Part1NotificationSend, Level7Part2NotificationSend, Level7Part3NotificationSend, Level7Part4NotificationSend,
}

/// <inheritdoc cref="OnceSent"/>
public sealed class NotificationData
{
    readonly HashSet<OnceSent> sent = [];

    /// <summary>Planned since the player left.</summary>
    (OnceSent Which, DateTimeOffset At)? latest;

    public bool WasSent(OnceSent which) => sent.Contains(which);

    /// <summary>Counts from now on, whatever becomes of it, unless the player is back before its time.</summary>
    public void Send(OnceSent which, DateTimeOffset at)
    {
        if (sent.Add(which)) latest = (which, at);
    }

    /// <summary>Who only glanced elsewhere was told nothing yet.</summary>
    public void TakeBack(DateTimeOffset now)
    {
        if (latest is { } last && last.At > now) sent.Remove(last.Which);
        latest = null;
    }

    // {"Level6Part1NotificationSend":true,"Level6Part2NotificationSend":false,...}: all of them, in order.
    public string SaveToString() => $"{{{string.Join(',', Enum.GetValues<OnceSent>().Select(each => $"\"{each}\":{(WasSent(each) ? "true" : "false")}"))}}}";

    public void LoadFromString(string? text)
    {
        sent.Clear();
        latest = null;
        if (string.IsNullOrEmpty(text)) return;
        try
        {
            using var known = JsonDocument.Parse(text);
            foreach (var each in Enum.GetValues<OnceSent>())
                if (known.RootElement.ValueKind is JsonValueKind.Object && known.RootElement.TryGetProperty(each.ToString(), out var value)
                    && value.ValueKind is JsonValueKind.True)
                    sent.Add(each);
        }
        catch (JsonException) { Log.Warning($"Reminders: cannot read \"{text}\"; some may come once more."); }
    }
}
