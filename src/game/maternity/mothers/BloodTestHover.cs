using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>The panel over the room for blood tests. Mothers stay in their beds during the test, so the room itself is always empty.</summary>
public sealed class BloodTestHover : ExaminationHover
{
    MaternityBloodTestRoom room => (MaternityBloodTestRoom)Owner!;

    internal static IEnumerable<MaternityPatientAI> MothersToTest => Mothers.Current.All.Where(static mother => mother.Tag == MaternityPatientStateTag.WFSTD);

    protected override IconArt ExaminationIcon => MaternityIcons.BloodTest;
    protected override QueueCapacity Queue => room.Queue.Capacity;
    protected override IReadOnlyList<string> Portraits => [.. room.Queue.Mothers.Select(MotherPictures.GetHeadPicture)];
    protected override int MaxPatientsWithoutClock => 2;
    protected override string StatusKey => room.Queue.FirstMother is null ? "BLOOD_TEST/NOBODY" : "MATERNITY_CARD/BUBBLES";
    protected override (float, float, int) ExaminationProgress =>
        ((float)(room.Queue.FirstMother?.TimeLeft ?? 0), MaternityCoreLoopParametersHolder.BloodTestTime, room.GetSpeedUpDiagnoseCost());
    protected override int BedPatientsToExamineCount => MothersToTest.Count();

    /// <summary>The mother whose face is shown beside the price.</summary>
    MaternityPatientAI? shownMother;

    protected override void ShowState()
    {
        shownMother = room.Queue.FirstMother;
        base.ShowState();
    }

    protected override void FinishNow()
    {
        if (room.Queue.FirstMother == shownMother) room.HealNow(SpeedUpTransaction);
    }

    protected override void EnlargeQueue() => room.EnlargeQueue(EnlargeTransaction);

    protected override void OpenPatientCard() => ShowNextMotherCard();

    /// <summary>
    /// Shows the card of the next mother to send to the test. This is the one who arrived last. Her ID is the highest, because IDs begin with the
    /// time of arrival.
    /// </summary>
    internal static void ShowNextMotherCard()
    {
        if (MothersToTest.MaxBy(static mother => mother.ID, StringComparer.Ordinal) is { } mother)
            BaseGameState.Display.Show(hub => hub.Popup<MaternityPatientCardController>().Open(mother.waitingRoom.bed));
        else BaseGameState.Display.ShowMessage(Texts.Get("MATERNITY_NO_PATIENT_AVAILABLE"));
    }
}
