namespace Wendmoor.Tests.Lab;

public sealed class BadgeTests
{
    /// <summary>Cherry syrup is made of two amber and two blue elixirs.</summary>
    static readonly MedicineRef Cherry = new(MedicineType.Syrop, 0), Amber = new(MedicineType.BaseElixir, 0), Blue = new(MedicineType.BaseElixir, 1);

    static (int, int, int) Missing()
    {
        var badges = MedicineBadgeHintsController.Get();
        return (badges.GetMedicineNeededToHealCount(Cherry), badges.GetMedicineNeededToHealCount(Amber), badges.GetMedicineNeededToHealCount(Blue));
    }

    static void Build(params string[] tags) => BaseGameState.BuildedObjects = tags.ToDictionary(tag => tag, _ => 1);

    [Fact]
    public void Ingredients_are_not_missing_for_medicines_in_stock_or_in_production()
    {
        using var game = new PlayedEngine(10);
        Build("SyrupLab", "ProbTab");
        var badges = MedicineBadgeHintsController.Get();
        badges.AddMedNeededToHeal(Cherry.Entry, 2, machineExist: true);
        Assert.Equal((2, 4, 4), Missing());
        badges.AddSingleMedInProduction(Cherry, 1, null);
        Assert.Equal((1, 2, 2), Missing());
        game.Player.AddResource(Blue, 2, canExceedLimit: true, EconomySource.DailyRewards);
        Assert.Equal((1, 2, 0), Missing());
        badges.RemoveMedInProduction(Cherry);
        badges.RemoveMedInProduction(Cherry);
        Assert.Equal((2, 4, 2), Missing());
        badges.RemoveMedicineNeededToHeal(Cherry.Entry, 2, machineExist: true);
        Assert.Equal((0, 0, 0), Missing());
    }

    [Fact]
    public void Ingredients_are_only_missing_once_there_is_a_machine_for_the_medicine()
    {
        using var game = new PlayedEngine(10);
        Build("ProbTab");
        var badges = MedicineBadgeHintsController.Get();
        badges.AddMedNeededToHeal(Cherry.Entry, 1, machineExist: true);
        Assert.Equal((0, 0, 0), Missing());
        Build("ProbTab", "SyrupLab");
        badges.UpdateMedicineWillBeNeededToHealWithMachine(GameData.Current.Shop.Find("SyrupLab")!);
        Assert.Equal((1, 2, 2), Missing());
    }

    [Fact]
    public void Patients_who_left_before_the_machine_was_finished_leave_nothing_missing()
    {
        using var game = new PlayedEngine(10);
        Build("ProbTab");
        var badges = MedicineBadgeHintsController.Get();
        badges.AddMedNeededToHeal(Cherry.Entry, 1, machineExist: true);
        Build("ProbTab", "SyrupLab");
        badges.AddMedNeededToHeal(Cherry.Entry, 2, machineExist: true);
        badges.RemoveMedicineNeededToHeal(Cherry.Entry, 2, machineExist: true);
        badges.RemoveMedicineNeededToHeal(Cherry.Entry, 1, machineExist: true);
        badges.UpdateMedicineWillBeNeededToHealWithMachine(GameData.Current.Shop.Find("SyrupLab")!);
        Assert.Equal((0, 0, 0), Missing());
    }
}
