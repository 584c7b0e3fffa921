namespace Wendmoor.Tests.Balance;

public sealed class FormulaTests
{
    [Fact]
    public void Each_further_ward_and_paint_costs_more()
    {
        Assert.Equal([20, 50, 80, 140, 240, 420, 720, 1240],
            Enumerable.Range(0, 8).Select(n => AlgorithmHolder.GetCostInGoldForHospitalRoom(isAddToMap: false, n)));
        Assert.Equal([20, 20, 50, 80], Enumerable.Range(0, 4).Select(n => AlgorithmHolder.GetCostInGoldForHospitalRoom(isAddToMap: true, n)));
        Assert.Equal([550, 720, 950, 1260], Enumerable.Range(0, 4).Select(AlgorithmHolder.GetCostInGoldForPaint));
        Assert.Equal([1, 3, 5, 7], Enumerable.Range(0, 4).Select(AlgorithmHolder.GetExpForBuingPaint));
    }

    [Fact]
    public void Sale_slots_cost_an_even_number()
    {
        using var game = new TestEngine();
        Assert.Equal([20, 26, 36, 50, 70, 100, 140, 200, 282],
            Enumerable.Range(8, 9).Select(slot => AlgorithmHolder.GetCostForNewGlobalSlot(slot, firstBuyIndex: 8)));
    }

    [Theory]
    [InlineData(2, false, 0, 0)]
    [InlineData(8, true, 1, 1)]
    [InlineData(9, false, 1, 2)]
    [InlineData(9, true, 3, 3)]
    [InlineData(14, true, 3, 4)]
    [InlineData(21, false, 1, 3)]
    [InlineData(31, false, 1, 4)]
    [InlineData(32, false, 2, 4)]
    public void The_number_of_diseases_per_patient_grows_with_the_level(int level, bool isVIP, int min, int max)
    {
        using var game = new TestEngine(level);
        var amounts = Enumerable.Range(0, 500).Select(_ => AlgorithmHolder.GetDiseasesAmount(isVIP)).ToList();
        Assert.Equal((min, max), (amounts.Min(), amounts.Max()));
    }

    [Theory]
    [InlineData(10, 1, 1, 1)]
    [InlineData(12, 1, 1, 1)]
    [InlineData(13, 1, 1, 2)]
    [InlineData(15, 2, 1, 2)]
    [InlineData(17, 4, 1, 3)]    // not in the table, so there is a warning and a default range applies
    [InlineData(18, 4, 1, 1)]
    [InlineData(22, 2, 2, 2)]
    [InlineData(26, 3, 1, 2)]
    [InlineData(27, 1, 2, 4)]
    [InlineData(50, 4, 1, 2)]
    [InlineData(50, 5, 1, 2)]
    public void A_disease_needs_more_medicine_at_later_levels(int level, int diseases, int min, int max)
    {
        using var game = new TestEngine(level);
        Assert.Equal(1, AlgorithmHolder.GetMedicinesAmount(diseases));    // the first patient in the ward needs only one unit per disease
        game.Player.patientsHealedEver = 1;
        var amounts = Enumerable.Range(0, 500).Select(_ => AlgorithmHolder.GetMedicinesAmount(diseases)).ToList();
        Assert.Equal((min, max), (amounts.Min(), amounts.Max()));
    }

    [Fact]
    public void Level_goals_grow_with_their_number()
    {
        using var game = new TestEngine(level: 20);
        Assert.Equal([9, 12, 85, 260, 273, 516, 759], new[] { 0, 10, 20, 24, 25, 50, 100 }.Select(AlgorithmHolder.GetObjectiveRewardAmount));
        Assert.Equal(14, AlgorithmHolder.GetObjectiveProgressForCurePatientInHospitalRoom(goalListNumber: 10, HospitalPatientType.AnyPatient));
        Assert.Equal(2, AlgorithmHolder.GetObjectiveProgressForCurePatientInHospitalRoom(goalListNumber: 10, HospitalPatientType.RandomDisease));
        Assert.Equal([1, 6, 11], new[] { 0, 10, 20 }.Select(AlgorithmHolder.GetObjectiveProgressForCureKidstInDoctor));
        Assert.Equal(12, AlgorithmHolder.GetObjectiveProgressForDiagnosePatient(goalListNumber: 10, DiagnosePatientType.SingleMachine));
        Assert.Equal(15, AlgorithmHolder.GetObjectiveProgressForDiagnosePatient(goalListNumber: 10, DiagnosePatientType.AnyMachine));
        Assert.Equal(1, AlgorithmHolder.GetObjectiveProgressForCurePatientInDoctor(goalListNumber: 10, "NoSuchRoom", IsAnyDoctor: false));
        Assert.InRange(AlgorithmHolder.GetObjectiveProgressForCurePatientInDoctor(goalListNumber: 10, "BlueDoc", IsAnyDoctor: false), 10, 80);

        BundleManager.Instance.config = new ConfigModel { ObjectiveProgressForDiagnosePatientFactor1 = new() { ["logBase"] = 1 } };
        Assert.Equal(1, AlgorithmHolder.GetObjectiveProgressForDiagnosePatient(goalListNumber: 10, DiagnosePatientType.AnyMachine));
    }

    [Fact]
    public void The_next_cures_of_all_rooms_come_in_the_order_of_time()
    {
        (float CureTime, float Elapsed, int ElixirCount)[] rooms = [(100, 30, 3), (50, 10, 2)];
        Assert.Equal([40, 70, 90, 170, 270, -1],
            Enumerable.Range(1, 6).Select(n => AlgorithmHolder.GetShortestTimeToPushDueToDocPatientCure(rooms, n)));
    }

    [Theory]
    [InlineData(30, 0, 10, 5)]
    [InlineData(700, 0, 70, 70)]
    [InlineData(5000, 0, 150, 100)]
    [InlineData(0, 25, 0, 0)]
    public void Each_owned_decoration_makes_the_next_more_expensive(int coins, int diamonds, int increase, int increaseWhenWonInCases)
    {
        var decoration = new DecorationInfo { cost = coins, costInDiamonds = diamonds };
        Assert.Equal(increase, decoration.goldIncreasePerOwnedItem);
        decoration.IsWonInCases = true;
        Assert.Equal(increaseWhenWonInCases, decoration.goldIncreasePerOwnedItem);
    }
}
