using System.Text.Json;

namespace Wendmoor.LiveOps;

/// <summary>Reminders that are sent only once per hospital. Saves contain these names.</summary>
public enum OnceSent
{
    Level6Part1NotificationSend, Level6Part2NotificationSend, Level6Part3NotificationSend,
    Level7Part1NotificationSend, Level7Part2NotificationSend, Level7Part3NotificationSend, Level7Part4NotificationSend,
}

/// <summary>Remembers which of the reminders in <see cref="OnceSent"/> have been sent.</summary>
public sealed class NotificationData
{
    readonly HashSet<OnceSent> sent = [];

    public bool WasSent(OnceSent which) => sent.Contains(which);

    /// <summary>Marks a reminder as sent, even if it isn't shown in the end.</summary>
    public void Send(OnceSent which) => sent.Add(which);

    // The text looks like {"Level6Part1NotificationSend":true,"Level6Part2NotificationSend":false,...} and contains all values, in order.
    public string SaveToString() => $"{{{string.Join(',', Enum.GetValues<OnceSent>().Select(each => $"\"{each}\":{(WasSent(each) ? "true" : "false")}"))}}}";

    public void LoadFromString(string? text)
    {
        sent.Clear();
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
