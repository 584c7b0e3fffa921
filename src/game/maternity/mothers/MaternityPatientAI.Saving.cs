using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

// "1766552400000WaitingRoomRose!(47,42)!-1!3600@7200@14400@1@Vitamins(0)#3!WFL!WaitingRoomRose!1800.5^identity^Baby/null|identity":
// her name in the record, tile, a number that nobody uses, what she is like, the state with its words; who she is; who the baby is.
public sealed partial class MaternityPatientAI
{
    const char Parts = '^', Words = '!', Relatives = '#';
    const string BabyMark = "Baby/null|";
    const double LongestStage = 7 * 24 * 3600;

    int queueID = -1;

    /// <summary>The name in the record that a saved text begins with.</summary>
    public static string IDOf(string text) => text.Split(Words, 2)[0];

    public override string SaveToString()
    {
        var name = Object.Name;
        return SaveText.Join(Words, ID, Checkers.CheckedPosition(position, name), Checkers.CheckedAmount(queueID, -1, int.MaxValue, "Queue ID: "), Info.SaveToString(), AI.State!.SaveToString())
            + Parts + Info.personalBIO + Parts + (Baby is null ? "" : BabyMark + Baby.personalBIO);
    }

    /// <summary>Goes on where the text says; what can't be so any more becomes what comes closest.</summary>
    /// <returns>False for a text that tells nothing of her.</returns>
    internal bool Load(MaternityWaitingRoom room, string text)
    {
        if (text.Split(Parts) is not [var main, _, .. var family] || main.Split(Words) is not [{ Length: > 0 } id, var tile, var queue, var info, var tag, .. var words]
            || !Vector2i.TryParse(tile, out var place) || !SaveText.Read(tag, out MaternityPatientStateTag doing) || doing == NULL) return false;
        Initialize(place);
        (ID, waitingRoom, queueID) = (id, room, SaveText.Read(queue, out int number) ? Math.Max(number, -1) : -1);
        Info.FromString(info);
        if (family.FirstOrDefault()?.Split(Relatives)[0] is { } baby && baby.StartsWith(BabyMark, StringComparison.Ordinal))
            Baby = MaternityAISpawner.LoadBaby(this, baby[BabyMark.Length..]);
        if (doing is RTWR or B or WFCR or GO) Baby ??= MaternityAISpawner.SpawnBaby(this);
        var (next, seconds) = Remembered(doing, words);
        Become(next, seconds);
        return true;
    }

    (IMotherState, double) Remembered(MaternityPatientStateTag doing, string[] words)
    {
        var (left, labour) = (Seconds(1), Mothers.LabourRoom(words.FirstOrDefault()));
        return doing switch
        {
            // Whoever was on the way has arrived.
            GTWR or WFSTD => (new WaitingForSendToDiagnose(this), 0),
            IDQ => (new InDiagnoseQueue(this, SaveText.Read(words.ElementAtOrDefault(1), out long sent) ? sent : 0), 0),
            MaternityPatientStateTag.ID => (new InDiagnose(this), left),
            WFDR => (new InWaitingForDiagnoseResults(this), 0),
            WFC => (new WaitingForCures(this), 0),
            WFL => (new WaitingForLabor(this), left),
            GTLR or IL when labour is not null => (new InLabor(this, labour), left),
            LF when labour is not null => (new LaborFinished(this, labour), 0),
            RTWR or B => (new Bonding(this), left),
            WFCR => (new WaitingForCollectReward(this), 0),
            GO => (new GoingOut(this, Math.Max(Seconds(2), left)), left),
            _ => (new ReadyForLabor(this), 0),
        };

        double Seconds(int word) => WorkClock.Read(words.ElementAtOrDefault(word), out var seconds) ? Math.Clamp(seconds, 0, LongestStage) : 0;
    }
}
