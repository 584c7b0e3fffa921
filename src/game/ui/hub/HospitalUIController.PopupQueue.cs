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
    /// Opens a popup that the player hasn't asked for. It opens when the player pauses with only the map in view, after all popups that were
    /// queued before it. It also gives the player some time to do what the tutorial has just asked for, unless it is a present or only makes sense
    /// soon:
    /// <code>StartRoutine(HospitalUIController.OpenWhenIdle(Open), realTime: true)</code>
    /// </summary>
    /// <param name="open">Opens the popup. This must first check whether there is still a reason to do so.</param>
    /// <param name="isCancelled">Returns whether to stop waiting. Use this for a popup that only makes sense if it opens soon.</param>
    /// <param name="isGift">Whether this is a present that the player has just been promised. Presents open before everything else in the queue.</param>
    /// <param name="delay">The seconds that must pass before the popup can open. Popups behind it in the queue have to wait too.</param>
    public static IEnumerator<float> OpenWhenIdle(Action<HospitalUIController> open, Func<bool>? isCancelled = null, bool isGift = false, float delay = 0)
    {
        var engine = Engine.Current;
        var entries = queue.Value;
        // A popup that only makes sense soon doesn't wait for the lesson, because whatever the player opens in the meantime might cancel it. A lesson
        // can last for days, so players who come for a minute a day would never see the popup.
        var entry = new QueueEntry(isGift, waitsForLesson: !isGift && isCancelled is null);
        entries.Insert(isGift ? entries.TakeWhile(static one => one.IsGift).Count() : entries.Count, entry);
        try
        {
            var idleSince = engine.Clock.RealTime;
            var earliestOpening = idleSince + delay;
            do
            {
                yield return Routines.NextFrame;
                if (isCancelled?.Invoke() == true) yield break;
                if (entries[0] != entry || UIController.getHospital is not { IsAboutToOpenPopup: true } || engine.Input.IsBusy)
                    idleSince = engine.Clock.RealTime;
            }
            while (engine.Clock.RealTime < Math.Max(earliestOpening, idleSince + IdleSeconds));
            open(UIController.getHospital!);
        }
        finally { entries.Remove(entry); }
    }

    sealed class QueueEntry(bool isGift, bool waitsForLesson)
    {
        public bool IsGift => isGift;
        public bool WaitsForLesson => waitsForLesson;
    }

    /// <summary>Whether a popup will open by itself as soon as the player pauses.</summary>
    public bool IsAboutToOpenPopup => queue.Value is [var next, ..] && IsIdle && !(next.WaitsForLesson && TutorialStatus.HasRecentRequest);
}
