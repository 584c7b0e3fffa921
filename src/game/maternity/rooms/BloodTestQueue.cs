namespace Wendmoor.Maternity;

/// <summary>
/// The queue for the blood test. The first mother is being tested, and the others wait in the order in which they were sent. All of them stay in
/// their beds. The queue isn't saved by itself, but is restored from the mothers' saved states.
/// </summary>
/// <param name="hasFinished">Called with the mother whose result is ready.</param>
/// <param name="hasChanged">Called when the queue has changed.</param>
public sealed class BloodTestQueue(Action<MaternityPatientAI> hasFinished, Action hasChanged)
{
    readonly List<(MaternityPatientAI Mother, long Sent)> mothers = [];

    public WorkQueue Places { get; } = new(first: 3);

    public IEnumerable<MaternityPatientAI> Mothers => mothers.Select(static sent => sent.Mother);

    /// <summary>The mother whose blood is being tested now.</summary>
    public MaternityPatientAI? First => mothers.Count > 0 ? mothers[0].Mother : null;

    /// <summary>
    /// The time that is recorded for a mother who is sent now. It puts her behind everybody else, even those who were sent while the clock was
    /// ahead.
    /// </summary>
    internal long Next => Math.Max((long)ServerTime.getMilliSecTime(), mothers.Count > 0 ? mothers[^1].Sent + 1 : 0);

    public bool CanAddPatient => mothers.Count < Places.Size;

    /// <summary>Whether the queue is moving. It stands still while the ward is loading, because the first mother may be loaded last.</summary>
    bool isOpen;

    /// <param name="sent">When the mother was sent. A mother who is already being tested goes to the front.</param>
    internal void Add(MaternityPatientAI mother, long sent)
    {
        if (mothers.Exists(other => other.Mother == mother)) return;
        var behind = mothers.FindIndex(other => other.Sent > sent);
        mothers.Insert(behind < 0 ? mothers.Count : behind, (mother, sent));
        CallNext();
        hasChanged();
    }

    internal void Finish(MaternityPatientAI mother)
    {
        if (mothers.RemoveAll(other => other.Mother == mother) == 0) return;
        hasFinished(mother);
        CallNext();
        hasChanged();
    }

    /// <summary>Starts the test of the first mother, unless that has already been done. Anybody who has left the ward is removed.</summary>
    public void CallNext()
    {
        if (!isOpen) return;
        var gone = mothers.RemoveAll(static other =>
            !other.Mother.IsAlive() || other.Mother.Tag is not (MaternityPatientStateTag.IDQ or MaternityPatientStateTag.ID));
        if (First is { Tag: MaternityPatientStateTag.IDQ } next) next.Notify(StateNotifications.FirstInQueue, null);
        if (gone > 0) hasChanged();
    }

    /// <summary>
    /// Starts the queue once all mothers have been loaded. Also simulates the tests that took place while the player was away, one mother after
    /// another.
    /// </summary>
    public void Open(double seconds = 0)
    {
        isOpen = true;
        CallNext();
        while (First is { Tag: MaternityPatientStateTag.ID } mother && seconds > 0)
        {
            var left = mother.TimeLeft;
            mother.Pass(seconds);
            seconds -= left;
        }
    }
}
