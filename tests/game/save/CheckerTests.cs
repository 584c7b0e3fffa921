namespace Wendmoor.Tests.Saving;

public sealed class CheckerTests
{
    enum PatchState { disabled, waitingForRenew, renewing, empty, producing, waitingForUser, fallow, waitingForHelp }

    public static TheoryData<string, string?> Cases => new()
    {
        { "coins", "Coins -1 - is invalid" },
        { "experience 1", null },
        { "experience 2", "Experience amount of -5 - is invalid for level 2" },
        { "no name", null },
        { "empty name", "Name:  - is invalid" },
        { "fake medicine", "collectable Fake - medicine type is invalid" },
        { "vitamin", null },
        { "fallow", "Plantation state: fallow - is invalid because doesn't have GrowingPlant value" },
        { "producing", null },
        { "bed", "bed time ans status are empty" },
        { "dummy bed", null },
        { "beds", "Beds to unlock2: -1 - is invalid" },
        { "GTR!Walking", "ClinicPatientAI reception Walking - state is invalid" },
        { "GTR!WaitnQueue", null },
        { "HS", null },
        { "land", "ID: 4of Clinic is out of range" },
        { "nobody's biography", " type: 0 - is for doctors" },
        { "not a number", "Time NaN - is invalid" },
        { "another lesson", "Checked tutorial tag is invalid: zero, current: None" },
        { "no lesson", "Checked tutorial tag is invalid" },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_value_passes_or_is_refused_with_its_reason(string value, string? refusal)
    {
        using var engine = new Engine();
        var exception = Record.Exception(() => _ = value switch
        {
            "coins" => Checkers.CheckedAmount(-1, min: 0, max: int.MaxValue, "Coins"),
            "experience 1" => Checkers.CheckedExperience(-5, actualLevel: 1),
            "experience 2" => Checkers.CheckedExperience(-5, actualLevel: 2),
            "no name" => Checkers.CheckedHospitalName(null),
            "empty name" => Checkers.CheckedHospitalName(""),
            "fake medicine" => Checkers.CheckedMedicine(new MedicineRef(MedicineType.Fake, 0), ""),
            "vitamin" => Checkers.CheckedMedicine(new MedicineRef(MedicineType.Vitamins, 0), ""),
            "fallow" => Checkers.CheckedPatchState(PatchState.fallow, GrowingPlant: null),
            "producing" => Checkers.CheckedPatchState(PatchState.producing, GrowingPlant: null),
            "bed" => CheckBed(isDummy: false),
            "dummy bed" => CheckBed(isDummy: true),
            "beds" => Checkers.CheckedBedsToUnlock([0, 3, -1]),
            "land" => Checkers.CheckedBoughtAreas([0, 4], areasCount: 4, "Clinic"),
            "nobody's biography" => Checkers.CheckedPatientBIO("0*1*0*False*0*30*A*B*0*0*0", ""),
            "not a number" => Checkers.CheckedAmount(float.NaN, min: 0, max: 1, "Time"),
            "another lesson" => Checkers.CheckedTutorialStepTag(StepTag.zero, isMaternity: false),
            "no lesson" => Checkers.CheckedTutorialStepTag(StepTag.None, isMaternity: true),
            _ => (object)Checkers.CheckedClinicAIState(value),
        });
        Assert.Equal(refusal, exception?.Message);

        static object CheckBed(bool isDummy)
        {
            Checkers.CheckedBedSave("", "", Wendmoor.Map.RotatableObject.State.working, isDummy);
            return "";
        }
    }
}
