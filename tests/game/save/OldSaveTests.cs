using Record = Wendmoor.Hospital.Save;

namespace Wendmoor.Tests.Saving;

public sealed class OldSaveTests : IDisposable
{
    readonly TestHospital hospital = new();

    public OldSaveTests()
    {
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
    }

    public void Dispose() => hospital.Dispose();

    static string UpgradeToJson(Record record) => SaveLoadController.ToJson(VersionManager.UpgradeSave(record, visitingPurpose: false));

    /// <summary>Returns the sample hospital Rowan House, as saved by the last version before the given one.</summary>
    static Record LoadRowanHouseBeforeVersion(int version)
    {
        var record = SaveLoadController.LoadGameFromResourceJSON($"shelf/rowan-house-{version - 1}")!.Repair();
        record.saveTime = null;
        return record;
    }

    [Fact]
    public void A_hospital_of_any_old_version_is_converted_without_losing_anything()
    {
        var expected = UpgradeToJson(LoadRowanHouseBeforeVersion(260));
        foreach (var version in VersionManager.Versions)
        {
            var record = LoadRowanHouseBeforeVersion(version);
            Assert.Equal(expected, UpgradeToJson(record));
            Assert.Equal(expected, UpgradeToJson(record));
        }

        var originalSave = LoadRowanHouseBeforeVersion(20);
        var convertedSave = VersionManager.UpgradeSave(LoadRowanHouseBeforeVersion(20), visitingPurpose: false);
        hospital.Map.ReloadGame(convertedSave, visitingMode: false, reloadGameState: true);
        hospital.PlaySeconds(0.2f);
        hospital.Map.SaveGame(convertedSave);
        Assert.Equal((originalSave.Level, originalSave.CoinAmount, originalSave.DiamondAmount, originalSave.PositiveEnergyAmount),
            (convertedSave.Level, convertedSave.CoinAmount, convertedSave.DiamondAmount, convertedSave.PositiveEnergyAmount));
        Assert.Equal(originalSave.Elixirs, convertedSave.Elixirs);
        Assert.Equal("wooden_bench/1;tulip_bed/2;potted_fern/1", convertedSave.StoredItems);
        Assert.Equal(["2xBedsRoom", "BlueDoc", "EliStore", "EliTank", "ElixirLab", "ElixirLab", "GreenDoc", "PanCollector", "ProbTab", "SyrupLab",
            "VitaminMaker", "YellowDoc", "pond", "tulip_bed"],
            convertedSave.ClinicObjectsData!.Concat(convertedSave.LaboratoryObjectsData!).Concat(convertedSave.PatioObjectsData!)
            .Select(static line => line.Split('$')[0])
                .Order(StringComparer.Ordinal));
        Assert.Equal(["NAME_FEMALE_2_18", "NAME_MALE_2_12"],
            hospital.Map.AllObjects.OfType<Wards.HospitalRoom>().Single().Beds.Select(static bed => bed.Info!.Name).Order());
        Assert.Equal(7, hospital.Map.FindRotatableObject("ElixirLab")!.masterableProperties!.MasteryProgress);
    }

    [Fact]
    public void A_hospital_saved_on_its_first_day_is_converted_completely()
    {
        var firstDaySave = new Record
        {
            version = "19", Level = 2, CoinAmount = 70, TutorialStepTag = "patient_text_2",
            ClinicObjectsData = ["2xBedsRoom$(35,29)/South/working;0?0%0?WaitForPatientSpawn%WaitForPatientSpawn", "BlueDoc$(30,32)/East/building/9.50"],
            LaboratoryObjectsData = ["PanCollector$(56,54)/West/working;0/0", "EliStore$(62,54)/South/working", "ProbTabCover$(58,52)/North/working"],
        };
        hospital.Map.ReloadGame(HospitalLoader.RepairAndUpgrade(firstDaySave), visitingMode: false, reloadGameState: true);
        hospital.Map.SaveGame(firstDaySave);
        Assert.Equal((2, 70, 2, 4),
            (firstDaySave.Level, firstDaySave.CoinAmount, firstDaySave.ClinicObjectsData.Count, firstDaySave.LaboratoryObjectsData.Count));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("1;2;3;4;5")]
    public void Uncounted_examinations_in_old_saves_are_counted_from_the_machines(string? counters)
    {
        var oldSave = new Record { version = "260", Level = 20, AdvancedPatientCounter = counters, ClinicObjectsData = ["Xray$(33,37)/South/working/null;2/34;0/0"] };
        hospital.Map.ReloadGame(oldSave, visitingMode: false, reloadGameState: true);
        hospital.Map.SaveGame(oldSave);
        Assert.Equal("34", oldSave.AdvancedPatientCounter!.Split(';')[5]);
    }

    [Fact]
    public void The_tank_gets_a_place_even_in_a_full_laboratory()
    {
        var fillLaboratory = (string tag) =>
            (List<string>)[.. from x in Enumerable.Range(53, 12) from y in Enumerable.Range(49, 8) select $"{tag}$({x},{y})/North/working/null"];
        var save = new UpgradeUseCase_20().Upgrade(new Record { LaboratoryObjectsData = fillLaboratory("lab_cactus"), StoredItems = "lab_cactus/2" },
            visitingPurpose: false);
        Assert.Equal(("lab_cactus/98", "EliTank$(53,49)/South/working/null;1/10"), (save.StoredItems, Assert.Single(save.LaboratoryObjectsData!)));

        save = new UpgradeUseCase_20().Upgrade(new Record { LaboratoryObjectsData = fillLaboratory("ProbTab") }, visitingPurpose: false);
        Assert.Equal("EliTank$(58,58)/South/working/null;1/10", save.LaboratoryObjectsData![2]);
        Assert.Equal([0], save.UnlockedLaboratoryAreas);
    }

    [Fact]
    public void A_save_that_cannot_be_converted_stays_unchanged()
    {
        var record = LoadRowanHouseBeforeVersion(70);
        record.TutorialStepTag = "no_lesson";
        var before = SaveLoadController.ToJson(record);
        Assert.Contains("version 85", Assert.Throws<UnreadableRecordException>(() => UpgradeToJson(record)).Message);
        Assert.Equal(before, SaveLoadController.ToJson(record));
    }
}
