namespace Wendmoor.Mastership;

/// <summary>
/// The mastery levels of rooms and machines, from content/economy/mastery.json. To add a type, add a line to that file in the section for its
/// kind, which determines the format of the line.
/// </summary>
public sealed class MasteryTable
{
    // The keys are the tags of the rooms and machines.
    public required Dictionary<string, string> doctorRooms { get; init; }
    public required Dictionary<string, string> diagnosticRooms { get; init; }
    public required Dictionary<string, string> mixers { get; init; }
    public required Dictionary<string, string> machines { get; init; }

    /// <summary>
    /// Returns the kind of mastery that a type of room or machine has, and the text that describes its levels; null if the type has no mastery.
    /// </summary>
    public (MasteryKind Kind, string Text)? FindKindAndText(string tag) =>
        doctorRooms.TryGetValue(tag, out var text) ? (MasteryKind.DoctorRoom, text)
        : diagnosticRooms.TryGetValue(tag, out text) ? (MasteryKind.DiagnosticRoom, text)
        : mixers.TryGetValue(tag, out text) ? (MasteryKind.Mixer, text)
        : machines.TryGetValue(tag, out text) ? (MasteryKind.Machine, text) : null;

    public IEnumerable<string> Tags => [.. doctorRooms.Keys, .. diagnosticRooms.Keys, .. mixers.Keys, .. machines.Keys];
}

public enum MasteryKind { DoctorRoom, DiagnosticRoom, Mixer, Machine }
