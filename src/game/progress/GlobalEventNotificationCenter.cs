namespace Wendmoor.Progress;

/// <summary>What a town event asks of players.</summary>
public enum GlobalEventType { Default = 0, Contribution = 1, Activity = 2 }

/// <summary>A seasonal effect that is shown on the map.</summary>
public enum GlobalEventExtras { Default = 0, ValentineHearts = 1 }

/// <summary>Notifies the town events of what the player does. Also announces when a season or a town event begins or ends.</summary>
public sealed class GlobalEventNotificationCenter
{
    static readonly PerRun<GlobalEventNotificationCenter> current = new(() => new());

    public static GlobalEventNotificationCenter Instance => current.Value;

    public readonly Notifier<GlobalEventCurePatientProgressEventArgs> CurePatientGlobalEvent = new();
    public readonly Notifier<GlobalEventCollectProgressEventArgs> CollectGlobalEvent = new();

    /// <summary>Returns the current seasonal effect. This function is set by the feature that manages the seasons.</summary>
    public Func<GlobalEventExtras> GetCurrentExtras { get; set; } = static () => GlobalEventExtras.Default;

    /// <summary>Raised when a season or a town event begins or ends, even during visits.</summary>
    public readonly Notifier<GlobalEventOnStateChangeEventArgs> OnEventStart = new(countsWhileVisiting: true), OnEventEnd = new(countsWhileVisiting: true);

    /// <summary>The room tag under which events count all patients who are cured in bed, whatever room they are in.</summary>
    const string AnyWardTag = "2xBedsRoom";

    internal void Handle(ProgressEvent progressEvent)
    {
        switch (progressEvent)
        {
            case PatientCuredInBed: CurePatientGlobalEvent.Invoke(new(AnyWardTag)); break;
            case PatientRewardCollected { Room: var room }: CurePatientGlobalEvent.Invoke(new(room)); break;
        }
    }

    public sealed class Notifier<T>(bool countsWhileVisiting = false) : ProgressNotifier<T>(countsWhileVisiting) where T : BaseNotificationEventArgs;
}

public sealed class GlobalEventCurePatientProgressEventArgs(string rotatableTag, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly string rotatableTag = rotatableTag;
}

/// <summary>Reported when the player has picked up an item of a town event on the map.</summary>
public sealed class GlobalEventCollectProgressEventArgs : BaseNotificationEventArgs;

public sealed class GlobalEventOnStateChangeEventArgs(GlobalEventType globalEventType, GlobalEventExtras globalEventExtras) : BaseNotificationEventArgs
{
    public readonly GlobalEventType globalEventType = globalEventType;
    public readonly GlobalEventExtras globalEventExtras = globalEventExtras;
}
