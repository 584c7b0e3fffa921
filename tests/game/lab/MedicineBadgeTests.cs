namespace Wendmoor.Tests.Lab;

public sealed class MedicineBadgeTests
{
    /// <summary>Cherry syrup is made of two amber and two blue elixirs.</summary>
    static readonly MedicineRef CherrySyrup = new(MedicineType.Syrop, 0), AmberElixir = new(MedicineType.BaseElixir, 0),
        BlueElixir = new(MedicineType.BaseElixir, 1);

    static (int, int, int) GetMissingCounts()
    {
        var badges = MedicineBadgeHintsController.Get();
        return (badges.GetMedicineNeededToHealCount(CherrySyrup), badges.GetMedicineNeededToHealCount(AmberElixir),
            badges.GetMedicineNeededToHealCount(BlueElixir));
    }

    static void SetBuiltObjects(params string[] tags) => BaseGameState.BuildedObjects = tags.ToDictionary(tag => tag, _ => 1);

    [Fact]
    public void Ingredients_are_not_missing_for_medicines_in_stock_or_in_production()
    {
        using var game = new TestEngine(level: 10);
        SetBuiltObjects("SyrupLab", "ProbTab");
        var badges = MedicineBadgeHintsController.Get();
        badges.AddMedNeededToHeal(CherrySyrup.Entry, amount: 2, machineExist: true);
        Assert.Equal((2, 4, 4), GetMissingCounts());
        badges.AddSingleMedInProduction(CherrySyrup, amount: 1, producedIn: null);
        Assert.Equal((1, 2, 2), GetMissingCounts());
        game.Player.AddResource(BlueElixir, 2, canExceedLimit: true, EconomySource.DailyRewards);
        Assert.Equal((1, 2, 0), GetMissingCounts());
        badges.RemoveMedInProduction(CherrySyrup);
        badges.RemoveMedInProduction(CherrySyrup);
        Assert.Equal((2, 4, 2), GetMissingCounts());
        badges.RemoveMedicineNeededToHeal(CherrySyrup.Entry, amount: 2, machineExist: true);
        Assert.Equal((0, 0, 0), GetMissingCounts());
    }

    [Fact]
    public void Ingredients_are_only_missing_once_there_is_a_machine_for_the_medicine()
    {
        using var game = new TestEngine(level: 10);
        SetBuiltObjects("ProbTab");
        var badges = MedicineBadgeHintsController.Get();
        badges.AddMedNeededToHeal(CherrySyrup.Entry, amount: 1, machineExist: true);
        Assert.Equal((0, 0, 0), GetMissingCounts());
        SetBuiltObjects("ProbTab", "SyrupLab");
        badges.UpdateMedicineWillBeNeededToHealWithMachine(GameData.Current.ObjectInfos.Find("SyrupLab")!);
        Assert.Equal((1, 2, 2), GetMissingCounts());
    }

    [Fact]
    public void Patients_who_left_before_the_machine_was_finished_leave_nothing_missing()
    {
        using var game = new TestEngine(level: 10);
        SetBuiltObjects("ProbTab");
        var badges = MedicineBadgeHintsController.Get();
        badges.AddMedNeededToHeal(CherrySyrup.Entry, amount: 1, machineExist: true);
        SetBuiltObjects("ProbTab", "SyrupLab");
        badges.AddMedNeededToHeal(CherrySyrup.Entry, amount: 2, machineExist: true);
        badges.RemoveMedicineNeededToHeal(CherrySyrup.Entry, amount: 2, machineExist: true);
        badges.RemoveMedicineNeededToHeal(CherrySyrup.Entry, amount: 1, machineExist: true);
        badges.UpdateMedicineWillBeNeededToHealWithMachine(GameData.Current.ObjectInfos.Find("SyrupLab")!);
        Assert.Equal((0, 0, 0), GetMissingCounts());
    }
}
