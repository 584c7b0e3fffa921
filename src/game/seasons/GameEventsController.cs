using Wendmoor.Events;

namespace Wendmoor.Seasons;

/// <summary>
/// Keeps track of the current season. A season that begins while the game is running has no effect until the next time a hospital is loaded, but
/// its end takes effect at once.
/// </summary>
public sealed class GameEventsController
{
    Routine? endCheck;

    /// <summary>The season that was active when the hospital was loaded. It may have ended since then.</summary>
    public BaseGameEventInfo? currentEvent { get; private set; }

    public event Action? OnEventStarted, OnEventEnded;

    public bool IsAnyEventActive() => currentEvent?.IsActive() is true;
    public bool IsEventOfTypeActive(GameEventType type) => currentEvent?.type == type && IsAnyEventActive();

    /// <summary>Called when a hospital is loaded, whether the player's own or another one.</summary>
    public void Initialize()
    {
        currentEvent = BaseGameEventInfo.All.FirstOrDefault(static season => season.IsActive());
        endCheck?.Stop();
        endCheck = null;
        if (currentEvent is null) return;
        endCheck = Routines.Run(WaitForEnd(), tag: this);
        Listeners.Notify(OnEventStarted);
    }

    IEnumerator<float> WaitForEnd()
    {
        while (IsAnyEventActive()) yield return Routines.Seconds(1);
        endCheck = null;
        Listeners.Notify(OnEventEnded);
    }

    public void StopEndCheck() => endCheck?.Stop();
}
