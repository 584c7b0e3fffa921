using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

// See SavedMother for the format of a mother's saved text.
public sealed partial class MaternityPatientAI
{
    int queueID = -1;

    public override string SaveToString()
    {
        var name = Object.Name;
        return SaveText.Join(SavedMother.FieldSeparator, ID, Checkers.CheckedPosition(position, name),
            Checkers.CheckedAmount(queueID, -1, int.MaxValue, "Queue ID: "), Info.SaveToString(), AI.State!.SaveToString())
            + SavedMother.PartSeparator + Info.personalBIO + SavedMother.PartSeparator + (Baby is null ? "" : SavedMother.BabyPrefix + Baby.personalBIO);
    }

    /// <summary>
    /// Restores the mother in her saved state. If she was walking to a room, she has already arrived there. If the labour room that she was using
    /// is gone, she waits in her own bed instead.
    /// </summary>
    /// <returns>False if the text doesn't describe a mother.</returns>
    internal bool Load(MaternityWaitingRoom room, string text)
    {
        if (SavedMother.Read(text) is not { } saved) return false;
        Initialize(saved.Tile);
        ID = saved.ID;
        waitingRoom = room;
        queueID = saved.QueueID;
        Info.FromString(saved.Info);
        if (saved.Baby is { } baby) Baby = MaternityAISpawner.LoadBaby(this, baby);
        if (saved.State is RTWR or B or WFCR or GO) Baby ??= MaternityAISpawner.SpawnBaby(this);
        var (state, seconds) = RestoreState(saved);
        SetState(state, seconds);
        return true;
    }

    (IMotherState, double) RestoreState(SavedMother saved) => saved.State switch
    {
        // A mother who was on the way to her bed when the ward was saved is assumed to have arrived.
        GTWR or WFSTD => (new WaitingForSendToDiagnose(this), 0),
        IDQ => (new InDiagnoseQueue(this, SaveText.TryParse(saved.StateValues.ElementAtOrDefault(1), out long sent) ? sent : 0), 0),
        MaternityPatientStateTag.ID => (new InDiagnose(this), saved.TimeLeft),
        WFDR => (new InWaitingForDiagnoseResults(this), 0),
        WFC => (new WaitingForCures(this), 0),
        WFL => (new WaitingForLabor(this), saved.TimeLeft),
        GTLR or IL when Mothers.FindLabourRoom(saved.Room) is { } labourRoom => (new InLabor(this, labourRoom), saved.TimeLeft),
        LF when Mothers.FindLabourRoom(saved.Room) is { } labourRoom => (new LaborFinished(this, labourRoom), 0),
        RTWR or B => (new Bonding(this), saved.TimeLeft),
        WFCR => (new WaitingForCollectReward(this), 0),
        GO => (new GoingOut(this, Math.Max(saved.GetSeconds(2), saved.TimeLeft)), saved.TimeLeft),
        _ => (new ReadyForLabor(this), 0),
    };
}
