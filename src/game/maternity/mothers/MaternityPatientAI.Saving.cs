using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

// See SavedMother for the format of a mother's saved text.
public sealed partial class MaternityPatientAI
{
    int queueID = -1;

    public override string SaveToString()
    {
        var name = Object.Name;
        return SaveText.Join(SavedMother.Fields, ID, Checkers.CheckedPosition(position, name),
            Checkers.CheckedAmount(queueID, -1, int.MaxValue, "Queue ID: "), Info.SaveToString(), AI.State!.SaveToString())
            + SavedMother.Parts + Info.personalBIO + SavedMother.Parts + (Baby is null ? "" : SavedMother.BabyMark + Baby.personalBIO);
    }

    /// <summary>
    /// Restores the mother in her saved state. If that state is no longer possible, for example because her labour room is gone, she gets the
    /// closest possible one.
    /// </summary>
    /// <returns>False if the text doesn't describe a mother.</returns>
    internal bool Load(MaternityWaitingRoom room, string text)
    {
        if (SavedMother.Read(text) is not { } saved) return false;
        Initialize(saved.Place);
        (ID, waitingRoom, queueID) = (saved.ID, room, saved.Queue);
        Info.FromString(saved.Info);
        if (saved.Baby is { } baby) Baby = MaternityAISpawner.LoadBaby(this, baby);
        if (saved.Doing is RTWR or B or WFCR or GO) Baby ??= MaternityAISpawner.SpawnBaby(this);
        var (next, seconds) = Remembered(saved);
        Become(next, seconds);
        return true;
    }

    (IMotherState, double) Remembered(SavedMother saved) => saved.Doing switch
    {
        // A mother who was on the way to her bed when the ward was saved is assumed to have arrived.
        GTWR or WFSTD => (new WaitingForSendToDiagnose(this), 0),
        IDQ => (new InDiagnoseQueue(this, SaveText.Read(saved.Words.ElementAtOrDefault(1), out long sent) ? sent : 0), 0),
        MaternityPatientStateTag.ID => (new InDiagnose(this), saved.Left),
        WFDR => (new InWaitingForDiagnoseResults(this), 0),
        WFC => (new WaitingForCures(this), 0),
        WFL => (new WaitingForLabor(this), saved.Left),
        GTLR or IL when Mothers.LabourRoom(saved.Room) is { } labour => (new InLabor(this, labour), saved.Left),
        LF when Mothers.LabourRoom(saved.Room) is { } labour => (new LaborFinished(this, labour), 0),
        RTWR or B => (new Bonding(this), saved.Left),
        WFCR => (new WaitingForCollectReward(this), 0),
        GO => (new GoingOut(this, Math.Max(saved.Seconds(2), saved.Left)), saved.Left),
        _ => (new ReadyForLabor(this), 0),
    };
}
