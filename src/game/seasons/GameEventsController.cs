using Wendmoor.Events;

namespace Wendmoor.Seasons;

/// <summary>Knows the season. One begins with the loading of a hospital, and ends at its second.</summary>
public sealed class GameEventsController
{
    Routine? endCheck;

    /// <summary>The one that ran when the hospital was loaded; it may be over since.</summary>
    public BaseGameEventInfo? currentEvent { get; private set; }

    public event Action? OnEventStarted, OnEventEnded;

    public bool IsAnyEventActive() => currentEvent?.IsActive() is true;
    public bool IsEventOfTypeActive(GameEventType type) => currentEvent?.type == type && IsAnyEventActive();

    /// <summary>A hospital is built, the player's own or another one.</summary>
    public void Initialize()
    {
        currentEvent = BaseGameEventInfo.All.FirstOrDefault(static season => season.IsActive());
        endCheck?.Stop();
        endCheck = null;
        if (currentEvent is null) return;
        endCheck = Routines.Run(CheckEnd(), tag: this);
        Listeners.Tell(OnEventStarted);
    }

    IEnumerator<float> CheckEnd()
    {
        while (IsAnyEventActive()) yield return Routines.Seconds(1);
        endCheck = null;
        Listeners.Tell(OnEventEnded);
    }

    public void Leave() => endCheck?.Stop();
}
