namespace Wendmoor.Progress;

/// <summary>Feeds the events that all players work on together.</summary>
public sealed class GlobalEventNotificationCenter
{
    static readonly PerRun<GlobalEventNotificationCenter> current = new(() => new());

    public static GlobalEventNotificationCenter Instance => current.Value;

    public readonly Notifier<GlobalEventCurePatientProgressEventArgs> CurePatientGlobalEvent = new();

    public sealed class Notifier<T>() : ProgressNotifier<T>(countsWhileVisiting: false) where T : BaseNotificationEventArgs;
}

public sealed class GlobalEventCurePatientProgressEventArgs(string rotatableTag, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly string rotatableTag = rotatableTag;
}
