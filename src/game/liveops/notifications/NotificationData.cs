using System.Text.Json;

namespace Wendmoor.LiveOps;

/// <summary>Reminders that are sent only once per hospital. Saves contain these names.</summary>
public enum OneTimeReminder
{
    Level6Part1NotificationSend, Level6Part2NotificationSend, Level6Part3NotificationSend,
    Level7Part1NotificationSend, Level7Part2NotificationSend, Level7Part3NotificationSend, Level7Part4NotificationSend,
}

/// <summary>Remembers which of the reminders in <see cref="OneTimeReminder"/> count as sent. Some of them may never have been shown.</summary>
public sealed class NotificationData
{
    readonly HashSet<OneTimeReminder> sent = [];

    public bool WasSent(OneTimeReminder reminder) => sent.Contains(reminder);

    public void MarkAsSent(OneTimeReminder reminder) => sent.Add(reminder);

    // The text looks like {"Level6Part1NotificationSend":true,"Level6Part2NotificationSend":false,...} and contains all values, in order.
    public string SaveToString() => $"{{{string.Join(',', Enum.GetValues<OneTimeReminder>().Select(each => $"\"{each}\":{(WasSent(each) ? "true" : "false")}"))}}}";

    public void LoadFromString(string? text)
    {
        sent.Clear();
        if (string.IsNullOrEmpty(text)) return;
        try
        {
            using var document = JsonDocument.Parse(text);
            foreach (var each in Enum.GetValues<OneTimeReminder>())
                if (document.RootElement.ValueKind is JsonValueKind.Object && document.RootElement.TryGetProperty(each.ToString(), out var value)
                    && value.ValueKind is JsonValueKind.True)
                    sent.Add(each);
        }
        catch (JsonException) { Log.Warning($"Reminders: cannot read \"{text}\"; some may come once more."); }
    }
}
