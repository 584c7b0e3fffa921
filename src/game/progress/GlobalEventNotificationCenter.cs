namespace Wendmoor.Progress;

/// <summary>What a town event asks of players. Saved by number.</summary>
public enum GlobalEventType { Default = 0, Contribution = 1, Activity = 2 }

/// <summary>An additional decoration of the site during an event.</summary>
public enum GlobalEventExtras { Default = 0, ValentineHearts = 1 }

/// <summary>Notifies the town events, on which all players work together, of what players do. Also announces when an event begins and ends.</summary>
public sealed class GlobalEventNotificationCenter
{
    static readonly PerRun<GlobalEventNotificationCenter> current = new(() => new());

    public static GlobalEventNotificationCenter Instance => current.Value;

    public readonly Notifier<GlobalEventCurePatientProgressEventArgs> CurePatientGlobalEvent = new();
    public readonly Notifier<GlobalEventCollectProgressEventArgs> CollectGlobalEvent = new();

    /// <summary>Returns the current decoration of the site. Set by the feature that knows the season.</summary>
    public Func<GlobalEventExtras> Extras { get; set; } = static () => GlobalEventExtras.Default;

    /// <summary>Also raised during visits, because the site may be decorated for the event.</summary>
    public readonly Notifier<GlobalEventOnStateChangeEventArgs> OnEventStart = new(countsWhileVisiting: true), OnEventEnd = new(countsWhileVisiting: true);

    /// <summary>The tag that events use for patients who were cured in a bed.</summary>
    const string AnyWard = "2xBedsRoom";

    internal void Hear(Deed deed)
    {
        switch (deed)
        {
            case CuredInBed: CurePatientGlobalEvent.Invoke(new(AnyWard)); break;
            case PaidByPatient { Room: var room }: CurePatientGlobalEvent.Invoke(new(room)); break;
        }
    }

    public sealed class Notifier<T>(bool countsWhileVisiting = false) : ProgressNotifier<T>(countsWhileVisiting) where T : BaseNotificationEventArgs;
}

public sealed class GlobalEventCurePatientProgressEventArgs(string rotatableTag, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly string rotatableTag = rotatableTag;
}

/// <summary>Reported when an item of the event has been picked up on the map.</summary>
public sealed class GlobalEventCollectProgressEventArgs : BaseNotificationEventArgs;

public sealed class GlobalEventOnStateChangeEventArgs(GlobalEventType globalEventType, GlobalEventExtras globalEventExtras) : BaseNotificationEventArgs
{
    public readonly GlobalEventType globalEventType = globalEventType;
    public readonly GlobalEventExtras globalEventExtras = globalEventExtras;
}
