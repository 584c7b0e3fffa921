namespace Wendmoor.Maternity;

/// <summary>
/// Whose blood is to be tested: the first one's is, the others wait in the order in which they were sent. All of them lie in their beds
/// meanwhile, and their states are what is saved.
/// </summary>
/// <param name="hasFinished">Hears whose result is there.</param>
/// <param name="hasChanged">Hears that somebody else is tested or waits.</param>
public sealed class BloodTestQueue(Action<MaternityPatientAI> hasFinished, Action hasChanged)
{
    readonly List<(MaternityPatientAI Mother, long Sent)> mothers = [];

    public WorkQueue Places { get; } = new(first: 3);

    public IEnumerable<MaternityPatientAI> Mothers => mothers.Select(static sent => sent.Mother);

    /// <summary>Whose blood is tested now.</summary>
    public MaternityPatientAI? First => mothers.Count > 0 ? mothers[0].Mother : null;

    /// <summary>For who is sent now: behind everybody, also those whom a clock that ran ahead has sent.</summary>
    internal long Next => Math.Max((long)ServerTime.getMilliSecTime(), mothers.Count > 0 ? mothers[^1].Sent + 1 : 0);

    public bool CanAddPatient => mothers.Count < Places.Size;

    /// <summary>While the ward is read nobody's turn comes: who was first may be read last.</summary>
    bool isOpen;

    /// <param name="sent">When that was; whoever is under test already comes before all.</param>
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

    /// <summary>Begins with the first one, unless that has been done. Whoever has left the ward is forgotten.</summary>
    public void CallNext()
    {
        if (!isOpen) return;
        var gone = mothers.RemoveAll(static other =>
            !other.Mother.IsAlive() || other.Mother.Tag is not (MaternityPatientStateTag.IDQ or MaternityPatientStateTag.ID));
        if (First is { Tag: MaternityPatientStateTag.IDQ } next) next.Notify(StateNotifications.FirstInQueue, null);
        if (gone > 0) hasChanged();
    }

    /// <summary>Everybody is there. Works through the time in which nobody looked, mother by mother.</summary>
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
