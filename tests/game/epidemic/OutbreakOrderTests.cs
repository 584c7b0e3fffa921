using Wendmoor.Epidemic;
using static Wendmoor.Medicines.MedicineType;

namespace Wendmoor.Tests.Epidemic;

public sealed class OutbreakOrderTests
{
    const double WaitDuration = 100, OutbreakDuration = 40;

    [Theory]
    [InlineData(true, 5, true, 5, false, false)]
    [InlineData(false, 5, false, 5, false, false)]
    // The announced outbreak has started in the meantime and may already be over.
    [InlineData(false, 0, true, 40, true, false)]
    [InlineData(false, -20, true, 20, true, false)]
    [InlineData(false, -40, false, 100, true, true)]
    [InlineData(false, -139, false, 1, true, true)]
    [InlineData(false, -140, true, 40, true, true)]
    [InlineData(false, -1000 * 140 - 20, true, 20, true, true)]
    // An outbreak was going on at first, but has ended in the meantime.
    [InlineData(true, 0, false, 100, true, true)]
    [InlineData(true, -50, false, 50, true, true)]
    [InlineData(true, -100, true, 40, true, true)]
    [InlineData(true, -7 * 140 - 130, true, 10, true, true)]
    public void The_cycle_of_outbreaks_goes_on_during_an_absence(bool wasOutbreak, double timeLeft, bool isOutbreak, double expectedTimeLeft, bool hasChanged,
        bool isNew) =>
        Assert.Equal(new Epidemy.Phase(isOutbreak, expectedTimeLeft, hasChanged, isNew),
        Epidemy.Phase.Calculate(wasOutbreak, timeLeft, WaitDuration, OutbreakDuration));

    [Theory]
    [InlineData(20, 100, 2)]
    [InlineData(50, 20, 8)]
    [InlineData(12, 5, 9)]
    [InlineData(30, 200, 2)]
    [InlineData(15, 140, 2)]
    [InlineData(15, 141, 2)]
    [InlineData(100, 299, 3)]
    [InlineData(100, 300, 1)]
    [InlineData(40, 400, 1)]
    [InlineData(2, 500, 0)]
    public void Boxes_ask_for_more_of_cheaper_medicines(int level, int price, int amount) =>
        Assert.Equal(amount, EpidemyPackageGenerator.CalculateAmountOfMedicine(level, price));

    [Fact]
    public void Every_level_has_an_order_that_pays_according_to_its_value()
    {
        using var engine = new TestEngine();
        for (var level = 17; level <= 60; level++)
            for (var seed = 0; seed < 12; seed++)
            {
                var generator = new EpidemyPackageGenerator(new RandomGenerator(seed));
                var medicines = generator.GetAllMedicineTypeInPackages(level);
                var boxes = generator.GetPackagesForGivenMedicineType(level, medicines);
                Assert.Equal(level switch { < 20 => 3, < 25 => 6, < 40 => 9, _ => 12 }, boxes.Count);
                Assert.Equal(3, medicines.Distinct().Count());
                Assert.All(boxes, box =>
                {
                    var value = (int)(box.Amount * box.Medicine!.maxPrice * 1.1f);
                    Assert.Equal(value, box.CoinsReward + box.ExpReward);
                    Assert.InRange(box.CoinsReward, (int)(value / 2.05), (int)(value / 1.95));
                    Assert.True(box.Amount > 0 && box.Medicine.minimumLevel <= level, $"{level}: {box.SaveToString()}");
                });
                Assert.Contains(medicines, static medicine => medicine.reference.type is BaseElixir or AdvancedElixir or BasePlant or Fake);
            }
        var (newestMedicines, otherMedicines) = EpidemyPackageGenerator.SplitMedicinesByUnlockLevel(8);
        Assert.Equal([6, 7, 8], newestMedicines.Select(static medicine => medicine.minimumLevel).Distinct().Order());
        Assert.Equal([3, 4], otherMedicines.Select(static medicine => medicine.minimumLevel).Distinct().Order());
        // At these levels, there are so few medicines that both lists contain all of them.
        Assert.All(Enumerable.Range(3, 4), static level => Assert.NotEmpty(EpidemyPackageGenerator.SplitMedicinesByUnlockLevel(level).Others));
    }

    /// <summary>A box may come from another player's save, which can't be trusted, so its reward is limited.</summary>
    [Theory]
    [InlineData("0!0!2!2000000000!2000000000!True!False!!False", 9, 10)]
    [InlineData("0!0!2!-5!7!True!False!!False", 0, 7)]
    [InlineData("0!0!-2!50!50!True!False!!False", 0, 0)]
    [InlineData("999!0!2!50!50!True!False!!False", 0, 0)]
    public void A_saved_box_never_pays_more_than_an_outbreak_gives_for_its_medicine(string text, int coins, int experience)
    {
        using var engine = new TestEngine();
        Assert.Equal((coins, experience), Package.Parse(text) is { } box ? (box.CoinsReward, box.ExpReward) : default);
    }

    [Fact]
    public void A_box_packed_by_a_visitor_opens_again_only_for_a_new_request()
    {
        using var engine = new TestEngine();
        var box = new Package(medicineIndex: 0, packageID: 1, amount: 2, coinsReward: 57, expReward: 60);
        var request = new PackageHelpRequest { BoxID = "1", Asked = 5 };
        box.UpdateRequest(request);
        Assert.True(box.HasOpenRequest);
        box.MarkAsPacked("me");
        // An outdated answer from the cloud tables still contains the old request, which must not reopen the box.
        box.UpdateRequest(request);
        Assert.True(box.IsPackageFinished);
        box.UpdateRequest(new() { BoxID = "1", Asked = 6 });
        Assert.True(box.HasOpenRequest);
    }

    /// <summary>
    /// Saves refer to the medicines of an outbreak by their position in the list of all medicines. New medicines must therefore be added at the
    /// very end, or all saves would have to be converted.
    /// </summary>
    [Fact]
    public void Medicines_keep_their_positions_because_saves_refer_to_them()
    {
        using var engine = new TestEngine();
        (MedicineType, int)[] firstPositions = [(BaseElixir, 0), (Syrop, 12), (NoseDrops, 18), (EyeDrops, 22), (Capsule, 26), (Pill, 30), (FizzyTab, 34),
            (InhaleMist, 38), (Shot, 42), (Extract, 46),
            (Drips, 50), (Jelly, 54), (Balm, 58), (AdvancedElixir, 62), (BasePlant, 67), (Special, 73), (Fake, 80), (Bacteria, 81), (Vitamins, 84)];
        foreach (var (type, position) in firstPositions) Assert.Equal(new MedicineRef(type, 0), AllMedicines.At(position)?.reference);
    }
}
