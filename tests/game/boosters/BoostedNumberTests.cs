using Wendmoor.Events;
using static Wendmoor.Balance.StandardEventKeys;

namespace Wendmoor.Tests.Boosters;

public sealed class BoostedNumberTests
{
    [Theory]
    [InlineData(null, -1, "")]
    [InlineData(coinsForTreatmentRooms_FACTOR, -1, "coinsForTreatmentRooms")]
    [InlineData(costOfDiagnosis_FACTOR, 4, "expForDoctors costOfDiagnosis")]
    [InlineData(null, 2, "coinsForTreatmentRooms")]
    [InlineData(null, 7, "expForDoctors expForTreatmentRooms coinsForDoctorRooms coinsForTreatmentRooms")]
    [InlineData(null, 8, "")]
    public void Numbers_changed_by_a_special_day_or_a_booster_are_marked(StandardEventKeys? eventKey, int booster, string expectedNames)
    {
        using var game = new TestEngine(level: 14);
        var now = Engine.Current.Clock.Now;
        if (eventKey is { } key) StandardEventConfig.SetCurrentEvent(new("a", now.AddHours(-1), now.AddHours(1)), new StandardEventPartialData(key, eventValue: 2, minLevel: 13));
        if (booster >= 0) BoosterManager.Instance.SetBooster(booster, duration: 60, onLoad: false);
        StandardEventKeys[] shownNumbers =
        [
            generalData, doctorsWorkingTime_FACTOR, expForDoctors_FACTOR, expForTreatmentRooms_FACTOR, coinsForDoctorRooms_FACTOR,
            coinsForTreatmentRooms_FACTOR, costOfDiagnosis_FACTOR,
        ];
        Assert.Equal(expectedNames, string.Join(' ', shownNumbers.Where(BoostedNumbers.IsBoosted).Select(static number => $"{number}".Replace("_FACTOR", ""))));
    }
}
