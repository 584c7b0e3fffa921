using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Tests.Lab;

public sealed class MedicineTests
{
    [Theory]
    [InlineData("Syrop(4)", "Syrop(4)")]
    [InlineData("Syrop(4]", "Syrop(4)")]
    [InlineData("Syrop(99)", null)]    // may exist in an older or newer version
    [InlineData("Syrop(-1)", null)]
    [InlineData("Syrup(1)", null)]
    [InlineData("Syrop(x)", null)]
    [InlineData("1(1)", null)]
    [InlineData("Syrop", null)]
    [InlineData("", null)]
    [InlineData(null, null)]
    public void Valid_medicines_are_read_and_others_are_left_out(string? text, string? expected)
    {
        using var game = new TestEngine();
        Assert.Equal(expected, MedicineRef.Parse(text)?.ToString());
    }

    [Fact]
    public void Tables_store_a_medicine_as_text()
    {
        using var game = new TestEngine();
        var converter = new MedicineRefConverter();
        var syrup = new MedicineRef(MedicineType.Syrop, 1);
        Assert.Equal("Syrop(1)", converter.ToEntry(syrup).AsString());
        Assert.Equal(syrup, converter.FromEntry(converter.ToEntry(syrup)));
        DynamoDBEntry?[] unreadableEntries = [null, converter.ToEntry(null), "", "Syrop(99)", new Document()];
        Assert.All(unreadableEntries, entry => Assert.Null(converter.FromEntry(entry)));
    }

    [Fact]
    public void A_record_with_medicines_that_no_longer_exist_loads_without_them()
    {
        using var game = new TestEngine(level: 8);
        game.Player.LoadData(new Save
        {
            Level = 8, Elixirs = ["101+2", "199+5", "9999+1", "101", "1500+-4"],
            MedicinePermutations = "3!Syrop(1)?Syrop(77)?Balm(0);NoSuch(1)?Balm(0);EyeDrops(0)", LastMedicineRndPool = "Syrop(1);Syrup(2);Balm(0)",
        });
        var save = new Save();
        game.Player.SaveData(save, isVisiting: false);
        Assert.Equal(["101+2", "1500+0"], save.Elixirs);
        Assert.Equal(("3!Syrop(1)?Balm(0);EyeDrops(0)", "Syrop(1);Balm(0)"), (save.MedicinePermutations, save.LastMedicineRndPool));
    }

    [Fact]
    public void Patients_need_every_known_medicine_once_before_any_is_repeated()
    {
        using var game = new TestEngine(level: 4);
        game.Player.lastSpawnedPatientLevel = 4;
        var unlockedMedicines = GameData.Current.Medicines.GetUnlocked(4).Where(medicine => medicine.Disease is not null).Select(medicine => medicine.reference)
            .ToHashSet();
        Assert.True(unlockedMedicines.Count > 1);
        for (var round = 0; round < 3; round++)
            Assert.Equal(unlockedMedicines, Enumerable.Range(0, unlockedMedicines.Count).Select(_ => GetNeededMedicines(game).Single()).ToHashSet());

        // The patients need each medicine once before any is needed again, even if the game is saved and loaded in between.
        var firstMedicine = GetNeededMedicines(game).Single();
        var save = new Save();
        game.Player.SaveData(save, isVisiting: false);
        game.Player.LoadData(save);
        var otherMedicines = Enumerable.Range(1, unlockedMedicines.Count - 1).Select(_ => GetNeededMedicines(game).Single()).ToList();
        Assert.Equal(unlockedMedicines, otherMedicines.Append(firstMedicine).ToHashSet());
    }

    [Fact]
    public void The_first_patient_of_a_level_needs_its_new_medicine()
    {
        using var game = new TestEngine();
        for (var level = 3; level <= 8; level++)
        {
            game.Player.hospitalLevel = level;
            var isNew = GameData.Current.Medicines.GetUnlocked(level).Any(medicine => medicine.Disease is not null && medicine.minimumLevel == level);
            var neededMedicine = GetNeededMedicines(game).Single();
            if (isNew) Assert.Equal(level, neededMedicine.Entry.minimumLevel);
            GetNeededMedicines(game);
        }
    }

    [Fact]
    public void Every_patient_of_every_level_can_be_cured()
    {
        using var game = new TestEngine();
        game.Player.patientsHealedEver = 1;
        for (var level = 3; level <= 52; level++)
        {
            game.Player.hospitalLevel = level;
            for (var i = 0; i < 60; i++)
            {
                var cures = new RequiredMedicinesRandomizer(game.Player).GetRandomMedicines(isVIP: i % 2 == 0, GermRisk.Usual);
                Assert.All(cures, cure => Assert.True(cure.Key is not null && cure.Value > 0
                    && cure.Key.minimumLevel <= level, $"level {level}: a place stays empty"));
                Assert.Equal(cures.Length, cures.DistinctBy(cure => cure.Key.Disease!.DiseaseType).Count());
            }
            if (level > 9) Assert.Empty(game.Player.MedicineCombinations.UnusedCombinations);
        }
    }

    static IEnumerable<MedicineRef> GetNeededMedicines(TestEngine game) =>
        new RequiredMedicinesRandomizer(game.Player).GetRandomMedicines(isVIP: false).Select(cure => cure.Key.reference);
}
