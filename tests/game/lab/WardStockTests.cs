using Wendmoor.Lab;

namespace Wendmoor.Tests;

/// <summary>
/// Tests that the hospital's vitamin glasses keep filling while the player is in the maternity ward, and that they can be emptied from there.
/// </summary>
public sealed class WardStockTests : IDisposable
{
    const string SavedMaker = "VitaminMaker$(8,22)/West/working/null";

    readonly TestWardWithMothers ward = new(isFirstMother: false);

    public void Dispose() => ward.Dispose();

    static MaternityStock Stock => AllFeatures.Get<MaternityStock>();
    static bool IsTreeVisible => AreaMapController.Map!.GetBuilding<MaternityVitaminMaker>() is { Object.IsActive: true };

    Save CreateSave(params string[] lines)
    {
        var save = ward.CreateSave();
        save.LaboratoryObjectsData = [.. lines];
        return save;
    }

    [Fact]
    public void Glasses_keep_filling_in_the_ward_and_nothing_else_of_the_maker_changes_in_the_save()
    {
        ward.Load(CreateSave("EliTank$(54,50)/South/working/null;2/10", SavedMaker + ";Vitamins(0)%0%1%60%10%#!57;1/4"), secondsAway: 180);
        var glass = Stock.Glasses[0];
        Assert.Equal((4, 1, true), (Stock.Glasses.Count, Stock.MasteryLevel, IsTreeVisible));
        Assert.InRange(glass.capacity, 2.9f, 3.7f);
        Assert.NotNull(AreaMapController.Map!.GetMakerName(glass.med));
        ward.SimulateAbsence(60);
        ward.PlaySeconds(60);
        Assert.InRange(glass.capacity, 4.9f, 6.1f);
        var initialVitaminCount = TestWardWithMothers.Player.GetCureCount(glass.med);
        var experience = (TestWardWithMothers.Player.ExperienceAmount, TestWardWithMothers.Player.HospitalExperience);
        var collectedCount = glass.Collect();
        Assert.Equal(initialVitaminCount + collectedCount, TestWardWithMothers.Player.GetCureCount(glass.med));
        // The experience for collecting vitamins goes to the hospital, not to the ward.
        Assert.Equal((experience.ExperienceAmount, experience.HospitalExperience + collectedCount * glass.med.Entry.Exp),
            (TestWardWithMothers.Player.ExperienceAmount, TestWardWithMothers.Player.HospitalExperience));
        var save = CreateSave("EliTank$(54,50)/South/working/null;2/10", SavedMaker + ";Vitamins(0)%0%1%60%10%#!57;1/4");
        var oldLines = save.LaboratoryObjectsData!;
        AllFeatures.Write(save);
        Assert.Equal(SavedMaker + ";Vitamins(0)%0%1%60%10%#!57;1/4", oldLines[1]);
        Assert.Equal($"EliTank$(54,50)/South/working/null;2/{collectedCount}", save.LaboratoryObjectsData![0]);
        var parts = save.LaboratoryObjectsData[1].Split(';');
        Assert.Equal((SavedMaker, "1/4"), (parts[0], parts[2]));
        Assert.StartsWith("Vitamins(0)%", parts[1]);
        Assert.EndsWith($"#!{57 + collectedCount + glass.ReadyCount}", parts[1]);
    }

    // The hospital and the maternity ward both save the glasses. The glasses only fill up for the time that has passed since the later save.
    [Theory]
    [InlineData(7200, 180)]
    [InlineData(180, 7200)]
    public void Each_second_fills_the_glasses_only_once_in_either_building(int secondsSinceWardSave, int secondsSinceHospitalSave)
    {
        ward.Load(CreateSave(SavedMaker + ";Vitamins(0)%0%1%60%10%#!57;1/4"), secondsSinceWardSave, secondsSinceHospitalSave);
        Assert.InRange(Stock.Glasses[0].capacity, 2.9f, 3.7f);
    }

    [Theory]
    [InlineData("building", "The builders are still at work here. It opens soon!")]
    [InlineData("waitingForUser", "Vitamin Orchard: the paint is dry, and the ribbon wants cutting.")]
    public void The_tree_of_an_unopened_vitamin_maker_tells_why_its_vitamins_cannot_be_taken_yet(string state, string expectedMessage)
    {
        ward.Load(CreateSave(SavedMaker.Replace("working", state) + ";Vitamins(0)%0%1%60%10%#!57;1/4"), secondsAway: 180);
        Assert.InRange(Stock.Glasses[0].capacity, 2.9f, 3.7f);
        Assert.True(IsTreeVisible);
        Assert.Null(AreaMapController.Map!.GetMakerName(Stock.Glasses[0].med));
        ward.CreateUserInterface();
        AreaMapController.Map.GetBuilding<MaternityVitaminMaker>()!.Clicked();
        Assert.Equal(expectedMessage, MessageController.instance!.lastMessage?.Text);
    }

    [Fact]
    public void Without_a_vitamin_maker_nothing_is_filled_or_saved()
    {
        var save = CreateSave("EliTank$(54,50)/South/working/null;2/10");
        ward.Load(save);
        AllFeatures.Write(save);
        Assert.Empty(Stock.Glasses);
        Assert.False(IsTreeVisible);
        // There is no vitamin maker in this save, so the game must not tell the player to look for one.
        Assert.Null(AreaMapController.Map!.GetMakerName(new(MedicineType.Vitamins, 0)));
        Assert.Equal(["EliTank$(54,50)/South/working/null;2/0"], save.LaboratoryObjectsData!);
    }
}
