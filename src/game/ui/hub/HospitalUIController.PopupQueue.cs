namespace Wendmoor.SimpleUI;

// Popups and messages that appear although the player hasn't asked for them.
public sealed partial class HospitalUIController
{
    /// <summary>
    /// The seconds that must pass after the last press before something opens by itself. Otherwise, a player who is busy on the map might press a
    /// button of the new popup by accident.
    /// </summary>
    const float IdleSeconds = 1.2f;

    static readonly PerRun<List<QueueEntry>> queue = new(static () => []);

    /// <summary>
    /// Opens a popup that the player hasn't asked for. It opens when the player pauses with only the map in view, after everything that is ahead
    /// of it in the queue:
    /// <code>StartRoutine(HospitalUIController.OpenWhenIdle(Open), realTime: true)</code>
    /// </summary>
    /// <param name="open">Opens the popup, unless the reason for it has gone in the meantime.</param>
    /// <param name="isCancelled">Returns whether to stop waiting. Use this for a popup that only makes sense if it opens soon.</param>
    /// <param name="isGift">Whether this is a present. Presents open before everything else in the queue.</param>
    /// <param name="delay">The seconds that must pass before the popup can open. Popups behind it in the queue have to wait too.</param>
    public static IEnumerator<float> OpenWhenIdle(Action<HospitalUIController> open, Func<bool>? isCancelled = null, bool isGift = false, float delay = 0)
    {
        var engine = Engine.Current;
        var entries = queue.Value;
        var entry = new QueueEntry(isGift);
        entries.Insert(isGift ? entries.TakeWhile(static one => one.IsGift).Count() : entries.Count, entry);
        try
        {
            var idleSince = engine.Clock.RealTime;
            var earliestOpening = idleSince + delay;
            do
            {
                yield return Routines.NextFrame;
                if (isCancelled?.Invoke() == true) yield break;
                if (entries[0] != entry || UIController.getHospital is not { IsIdle: true } || engine.Input.IsPlayerActive)
                    idleSince = engine.Clock.RealTime;
            }
            while (engine.Clock.RealTime < Math.Max(earliestOpening, idleSince + IdleSeconds));
            open(UIController.getHospital!);
        }
        finally { entries.Remove(entry); }
    }

    sealed class QueueEntry(bool isGift)
    {
        public bool IsGift => isGift;
    }

    /// <summary>Whether something in the queue is likely to open soon if the player does nothing.</summary>
    public bool IsAboutToOpenPopup => queue.Value.Count > 0 && IsIdle;
}
