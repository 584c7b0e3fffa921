namespace Wendmoor.Maternity;

/// <summary>
/// The queue for the blood test. The first mother is being tested, and the others wait in the order in which they were sent. All of them stay in
/// their beds. The queue itself isn't saved, but is restored from the saved states of the mothers.
/// </summary>
/// <param name="onFinished">Called with the mother whose result is ready.</param>
public sealed class BloodTestQueue(Action<MaternityPatientAI> onFinished)
{
    readonly List<(MaternityPatientAI Mother, long QueuedAt)> mothers = [];

    public QueueCapacity Capacity { get; } = new(initialSize: 3);

    public IEnumerable<MaternityPatientAI> Mothers => mothers.Select(static entry => entry.Mother);

    /// <summary>The mother who is first in the queue; null if the queue is empty.</summary>
    public MaternityPatientAI? FirstMother => mothers.Count > 0 ? mothers[0].Mother : null;

    /// <summary>
    /// The time that is saved for a mother who joins the queue now, in milliseconds since 1970. It is always later than the times of the others,
    /// even if the clock has been set back, so that she comes last.
    /// </summary>
    internal long NextQueueTime => Math.Max((long)ServerTime.getMilliSecTime(), mothers.Count > 0 ? mothers[^1].QueuedAt + 1 : 0);

    public bool CanAddPatient => mothers.Count < Capacity.Size;

    /// <summary>
    /// Whether tests can begin. They can't begin while the ward is loading, because the mother who is first in the queue may be loaded last.
    /// </summary>
    bool canStartTests;

    /// <param name="queuedAt">The time at which the mother joined the queue; 0 puts her at the front.</param>
    internal void Add(MaternityPatientAI mother, long queuedAt)
    {
        if (mothers.Exists(other => other.Mother == mother)) return;
        var nextIndex = mothers.FindIndex(other => other.QueuedAt > queuedAt);
        mothers.Insert(nextIndex < 0 ? mothers.Count : nextIndex, (mother, queuedAt));
        StartNextTest();
    }

    internal void FinishTest(MaternityPatientAI mother)
    {
        if (mothers.RemoveAll(other => other.Mother == mother) == 0) return;
        onFinished(mother);
        StartNextTest();
    }

    /// <summary>
    /// Removes mothers who no longer need a test, and starts the test of the first mother in the queue if it hasn't begun yet. Does nothing until
    /// <see cref="ResumeTests"/> has been called.
    /// </summary>
    public void StartNextTest()
    {
        if (!canStartTests) return;
        mothers.RemoveAll(static other =>
            !other.Mother.IsAlive() || other.Mother.Tag is not (MaternityPatientStateTag.IDQ or MaternityPatientStateTag.ID));
        if (FirstMother is { Tag: MaternityPatientStateTag.IDQ } next) next.Notify(StateNotifications.FirstInQueue);
    }

    /// <summary>
    /// Allows tests to begin, because all mothers have been loaded by now. Also simulates the tests that took place while the player was away,
    /// one after another.
    /// </summary>
    public void ResumeTests(double seconds = 0)
    {
        canStartTests = true;
        StartNextTest();
        while (FirstMother is { Tag: MaternityPatientStateTag.ID } mother && seconds > 0)
        {
            var secondsLeft = mother.TimeLeft;
            mother.AdvanceTime(seconds);
            seconds -= secondsLeft;
        }
    }
}
