using static Wendmoor.Hospital.BaseUpgradeUseCase;

namespace Wendmoor.Tests.Saving;

public sealed class UpgradeTests
{
    [Theory]
    [InlineData("19", "260")]
    [InlineData("260", "260")]
    [InlineData("300", "300")] // saved by a newer version, so nothing is converted
    public void A_save_is_converted_to_the_current_version(string version, string expected)
    {
        using var hospital = new TestHospital();
        Assert.Equal(expected, VersionManager.UpgradeSave(new Wendmoor.Hospital.Save { version = version }, visitingPurpose: false).version);
    }

    [Fact]
    public void Old_storage_buildings_are_read_and_written_back()
    {
        using var hospital = new TestHospital();
        var save = new Wendmoor.Hospital.Save
        { LaboratoryObjectsData = ["EliStore$(53,49)/South/working/null;3/41/5!null", "SyrupLab$(56,49)/East/working/null"] };
        var store = new ElixirStoreAdapter(save);
        Assert.Equal((53, 49, 3, 41), (store.positionX, store.positionY, store.level, store.capacity));
        store.level = 4;
        store.UpdateObjectInSave();
        Assert.Equal("EliStore$(53,49)/South/working/null;4/41", save.LaboratoryObjectsData[0]);

        var laboratoryArea = new ExpandlableAreaAdapter(save);
        var tank = new ElixirTankAdapter(save);
        tank.SetPosition(laboratoryArea.GetFreePositionInLaboratory());
        Assert.Equal("EliTank$(53,52)/South/working/null;1/10", tank.GetDataToSave());
        Assert.True(laboratoryArea.LabContainsPosition(new(62, 54)));

        save.LaboratoryObjectsData =
            [.. from x in Enumerable.Range(0, 7) from y in Enumerable.Range(0, 6) select $"SyrupLab$({53 + x * 3},{49 + y * 3})/North/working/null"];
        Assert.Equal(default, laboratoryArea.GetFreePositionInLaboratory());
    }
}
