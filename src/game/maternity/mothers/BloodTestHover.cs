using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The panel over the room for blood tests. The mothers who are being tested stay in their beds, so the room itself is always empty.</summary>
public sealed class BloodTestHover : ExaminationHover
{
    MaternityBloodTestRoom room => (MaternityBloodTestRoom)Owner!;

    internal static IEnumerable<MaternityPatientAI> WhoShouldBeSent => Mothers.Here.All.Where(static mother => mother.Tag == MaternityPatientStateTag.WFSTD);

    protected override IconArt Sign => MaternityIcons.BloodTest;
    protected override WorkQueue Places => room.Queue.Places;
    protected override IReadOnlyList<string> People => [.. room.Queue.Mothers.Select(MotherPictures.Small)];
    protected override int WithoutClock => 2;
    protected override string Status => room.Queue.First is null ? "BLOOD_TEST/NOBODY" : "MATERNITY_CARD/BUBBLES";
    protected override (float, float, int) Work =>
        ((float)(room.Queue.First?.TimeLeft ?? 0), MaternityCoreLoopParametersHolder.BloodTestTime, room.GetSpeedUpDiagnoseCost());
    protected override int InBed => WhoShouldBeSent.Count();

    /// <summary>The mother whose face is shown beside the price.</summary>
    MaternityPatientAI? shown;

    public override void ShowQueue()
    {
        shown = room.Queue.First;
        base.ShowQueue();
    }

    protected override void HealNow()
    {
        if (room.Queue.First == shown) room.HealNow(SpeedingUp);
    }

    protected override void EnlargeQueue() => room.EnlargeQueue(Enlarging);

    protected override void ShowCard() => ShowWhoIsNext();

    /// <summary>
    /// Shows the card of the next mother to send to the test. This is the one who arrived last. Her ID is the highest, because IDs begin with the
    /// time of arrival.
    /// </summary>
    internal static void ShowWhoIsNext()
    {
        if (WhoShouldBeSent.MaxBy(static mother => mother.ID, StringComparer.Ordinal) is { } mother)
            BaseGameState.Display.Show(hub => hub.Popup<MaternityPatientCardController>().Open(mother.waitingRoom.bed));
        else BaseGameState.Display.Say(Texts.Get("MATERNITY_NO_PATIENT_AVAILABLE"));
    }
}
