namespace Wendmoor.Progress;

/// <summary>What an event of the whole town asks of players. The numbers are saved.</summary>
public enum GlobalEventType { Default = 0, Contribution = 1, Activity = 2 }

/// <summary>What else the site wears while it runs.</summary>
public enum GlobalEventExtras { Default = 0, ValentineHearts = 1 }

/// <summary>Feeds the events that all players work on together, and tells when one begins and ends.</summary>
public sealed class GlobalEventNotificationCenter
{
    static readonly PerRun<GlobalEventNotificationCenter> current = new(() => new());

    public static GlobalEventNotificationCenter Instance => current.Value;

    public readonly Notifier<GlobalEventCurePatientProgressEventArgs> CurePatientGlobalEvent = new();
    public readonly Notifier<GlobalEventCollectProgressEventArgs> CollectGlobalEvent = new();

    /// <summary>What the site wears now; entered by whoever knows the season.</summary>
    public Func<GlobalEventExtras> Extras { get; set; } = static () => GlobalEventExtras.Default;

    /// <summary>Also on visits: the site may dress up for it.</summary>
    public readonly Notifier<GlobalEventOnStateChangeEventArgs> OnEventStart = new(countsWhileVisiting: true), OnEventEnd = new(countsWhileVisiting: true);

    /// <summary>By this tag the events know whoever was cured in a bed.</summary>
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

/// <summary>Something of the event was picked up on the map.</summary>
public sealed class GlobalEventCollectProgressEventArgs : BaseNotificationEventArgs;

public sealed class GlobalEventOnStateChangeEventArgs(GlobalEventType globalEventType, GlobalEventExtras globalEventExtras) : BaseNotificationEventArgs
{
    public readonly GlobalEventType globalEventType = globalEventType;
    public readonly GlobalEventExtras globalEventExtras = globalEventExtras;
}
