using Wendmoor.Clinics;
using Wendmoor.Lab;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Balance;

/// <summary>Checks that the data of the economy fits together. Each test collects the problems that it finds and reports them at the end.</summary>
public sealed class EconomyTests : IDisposable
{
    readonly TestEngine game = new(level: 52);
    readonly GameData data = GameData.Current;
    readonly List<MedicineDatabaseEntry> medicines;
    readonly List<string> problems = [];

    public EconomyTests() => medicines = [.. data.Medicines.cures.SelectMany(type => type.medicines)];

    public void Dispose()
    {
        game.Dispose();
        Assert.Empty(problems);
    }

    void Check(bool isValid, string message)
    {
        if (!isValid) problems.Add(message);
    }

    int GetUnlockLevel(string? tag) => data.ObjectInfos.Find(tag)?.unlockLVL ?? (tag == "Plantation" ? 15 : int.MaxValue);
    T GetRoom<T>(string tag) where T : ShopRoomInfo => (T)data.ObjectInfos.Find(tag)!;
    MedicineDatabaseEntry GetMedicine(MedicineType type, int id) => data.Medicines[new MedicineRef(type, id)];
    static bool IsToolOrEnergy(MedicineDatabaseEntry medicine) => medicine.reference.type is MedicineType.Special or MedicineType.Fake;

    [Fact]
    public void Every_medicine_is_worth_making()
    {
        foreach (var medicine in medicines)
        {
            var reference = medicine.reference;
            var level = medicine.minimumLevel;
            Check(medicine.minPrice is >= 1 && medicine.minPrice <= medicine.defaultPrice && medicine.defaultPrice <= medicine.maxPrice
                && medicine.diamondPrice >= 1, $"{reference}: prices out of order");
            Check(medicine.maxPrice < 300 || level >= 21, $"{reference}: too expensive for its level, so outbreaks would never ask for it");
            if (IsToolOrEnergy(medicine)) continue;
            Check(medicine is { productionTime: > 0, EXP: > 0 }, $"{reference}: no time or experience");
            Check(GetUnlockLevel(medicine.ProducedInTag) <= level
                || reference.ToString() == "BaseElixir(1)", $"{reference}: unlocks before its maker {medicine.ProducedInTag}");
            Check(medicine.Disease is null != medicine.DoctorRoomTag is null, $"{reference}: needs either a disease or a doctor room");
            Check(medicine.Prerequisities.Sum(ingredient => ingredient.medicine.maxPrice * ingredient.amount) < medicine.maxPrice,
                $"{reference}: worth less than its ingredients");
            Check(medicine.Prerequisities.Count <= 4, $"{reference}: more ingredients than a tooltip shows");
            Check(medicine.Prerequisities.All(ingredient => ingredient.amount > 0 && ingredient.medicine.minimumLevel <= level), $"{reference}: an ingredient unlocks later");
            Check(!NeedsItself(medicine, []), $"{reference}: an ingredient of itself");
            Check(medicine.isTankStorageItem == reference.type is MedicineType.BaseElixir or MedicineType.AdvancedElixir or MedicineType.Vitamins,
                $"{reference}: in the wrong container");
            Check(reference.type is not (MedicineType.Bacteria or MedicineType.Vitamins) || level >= 10, $"{reference}: must not unlock below level 10");
        }
        Check(medicines.DistinctBy(medicine => medicine.Name).Count() == medicines.Count, "Two medicines share a name");
        Check(medicines.Select(medicine => medicine.Disease).OfType<DiseaseDatabaseEntry>().Distinct().Count() == data.Medicines.diseases.Count,
            "A disease has no cure");

        static bool NeedsItself(MedicineDatabaseEntry medicine, HashSet<MedicineDatabaseEntry> path) =>
            !path.Add(medicine) || medicine.Prerequisities.Any(ingredient => NeedsItself(ingredient.medicine, [.. path]));
    }

    [Fact]
    public void Numbers_that_the_tutorial_and_the_goals_rely_on_are_unchanged()
    {
        Check(GetMedicine(MedicineType.BaseElixir, 1).DoctorRoomTag == "BlueDoc"
            && GetMedicine(MedicineType.BaseElixir, 11).DoctorRoomTag == "YellowDoc", "The blue or the yellow elixir has moved");
        Check(GetMedicine(MedicineType.Syrop, 1) is { minimumLevel: 3, Prerequisities: [{ amount: 3 } ingredient] }
            && ingredient.medicine == GetMedicine(MedicineType.BaseElixir, 1), "Syrop(1) takes three blue elixirs at level 3");
        Check(data.Medicines.cures[(int)MedicineType.BaseElixir].medicines.Count(elixir => elixir.minimumLevel < 6) >= 3
            && GetMedicine(MedicineType.BaseElixir, 2).minimumLevel == 6, "The white elixir comes at level 6, on the second page");
        Check(data.Medicines.cures[(int)MedicineType.Special].medicines.Count == 7
            && GetMedicine(MedicineType.Special, 3).Name == "SPECIAL_ITEMS/SHOVEL", "Tools 0 to 6, the shovel at 3");
        Check(GetMedicine(MedicineType.Fake, 0) is { diamondPrice: 2, minimumLevel: -2 }, "One positive energy costs two diamonds, and is no medicine");
        string[] machines = ["SyrupLab", "ElixirLab", "EyeDropsLab", "NoseLab", "CapsuleLab", "PillLab"];
        Check(machines.All(tag => GetUnlockLevel(tag) <= 9)
            && machines.Skip(1).All(tag => GetUnlockLevel(tag) > GetUnlockLevel("SyrupLab")), "Goals of the first nine levels name these machines");
        Check(machines.Skip(2).Select(GetUnlockLevel).SequenceEqual(machines.Skip(2).Select(GetUnlockLevel).Order()), "Goals name the machines in another order");
        Check(650 > new[] { "BlueDoc", "SyrupLab", "YellowDoc" }.Sum(tag => data.ObjectInfos.Find(tag)!.cost), "The first 650 coins must pay for the tutorial");
        var blueRoom = GetRoom<DoctorRoomInfo>("BlueDoc");
        Check(blueRoom.buildXPReward + 4 * blueRoom.cureXpReward >= 6, "The tutorial's four cures must lead to level 2");
        Check(new (int Level, int Amount)[] { (2, 6), (4, 8), (5, 10) }.All(step => GetRoom<ProbeTableInfo>("ProbTab").GetMaxAmountOnLvl(step.Level) >= step.Amount),
            "Too few probe tables for the first goals");
        Check(new (int Level, int Amount)[] { (1, 1), (5, 2), (7, 3) }.All(step => GetRoom<HospitalRoomInfo>("2xBedsRoom").GetMaxAmountOnLvl(step.Level) >= step.Amount),
            "Too few wards for the first goals");
    }

    [Fact]
    public void Every_disease_has_a_room_that_cures_it()
    {
        var longestSeconds = 0f;
        foreach (var disease in data.Medicines.ClinicDiseases)
        {
            var room = GetRoom<DoctorRoomInfo>(disease.Doctor);
            var cure = room.cure.Entry;
            Check(room.CuredDisease == disease.id && cure.DoctorRoomTag == room.Tag
                && cure.minimumLevel <= room.unlockLVL, $"{room.Tag}: disease or elixir");
            Check(room.cureCoinsReward + room.cureXpReward > cure.maxPrice, $"{room.Tag}: a cure pays less than its elixir is worth");
            longestSeconds = Math.Max(longestSeconds, room.cureTime + cure.productionTime);
        }
        var quickestRoom = GetRoom<DoctorRoomInfo>("BlueDoc");
        var goalReduction = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version")!.ObjectivesDocParam![quickestRoom.Tag];
        Check(longestSeconds / (quickestRoom.cureTime + quickestRoom.cure.Entry.productionTime) - goalReduction <= 30, "Goals for the first room would be far too large");
        (DiseaseType, string, DiagRoomType)[] diagnoses =
        [
            (DiseaseType.Lungs, "BloodPressure", DiagRoomType.LungTesting), (DiseaseType.Bone, "Xray", DiagRoomType.XRay),
            (DiseaseType.Brain, "Mri", DiagRoomType.MRI),
            (DiseaseType.Ear, "UltraSound", DiagRoomType.UltraSound), (DiseaseType.Kidneys, "Laser", DiagRoomType.Laser),
        ];
        foreach (var (kind, tag, type) in diagnoses)
        {
            Check(GetRoom<DiagnosticRoomInfo>(tag) is { PositiveEnergyCost: >= 1 } room && room.TypeOfDiagRoom == type, $"{tag}: wrong kind or price");
            Check(medicines.Where(medicine => medicine.Disease?.DiseaseType == kind)
                .All(medicine => medicine.DiagnosedInTag == tag && medicine.minimumLevel >= GetUnlockLevel(tag)),
                $"{kind}: to be diagnosed elsewhere, or before {tag} can be built");
        }
    }

    [Fact]
    public void Patients_of_every_level_find_enough_kinds_of_disease()
    {
        for (var level = 3; level <= 52; level++)
        {
            var ordinaryMedicines = data.Medicines.GetUnlocked(level)
                .Where(medicine => medicine.Disease is { DiseaseType: not (DiseaseType.Bacteria or DiseaseType.VitaminDeficiency) }
                    && !medicine.IsDiagnosisMedicine()).ToList();
            var maxDiseases = level < 9 ? 1 : level < 14 ? 3 : 4;
            var diseaseKindCount = ordinaryMedicines.DistinctBy(medicine => medicine.Disease!.DiseaseType).Count();
            Check(diseaseKindCount >= maxDiseases, $"level {level}: {diseaseKindCount} kinds of disease for {maxDiseases} places");
            if (level > 9) continue;
            Check(ordinaryMedicines.DistinctBy(medicine => medicine.reference.type).Count() >= maxDiseases, $"level {level}: too few types for the rounds");
            Check(diseaseKindCount == ordinaryMedicines.Count, $"level {level}: two medicines for one disease in the rounds");
        }
    }

    [Fact]
    public void Everything_for_sale_can_be_bought_and_has_its_texts()
    {
        foreach (var type in data.ObjectInfos.DrawerItems)
        {
            Check(type.cost >= 1 || type.costInDiamonds >= 1 || type.isFree, $"{type.Tag}: costs nothing");
            Check(Art.Sound.Sounds.FindByName(type.tapSound) is not null, $"{type.Tag}: nobody knows the sound \"{type.tapSound}\"");
            Check(type is { buildXPReward: >= 0, buildTimeSeconds: >= 0 }, $"{type.Tag}: reward or time below 0");
            var maxAmounts = type.MaxAmountOnLVL;
            Check(maxAmounts.Length > 0
                && maxAmounts.Zip(maxAmounts.Skip(1)).All(step => step.First.Level < step.Second.Level && step.First.Amount < step.Second.Amount),
                $"{type.Tag}: amounts must grow with the level");
            if (type is DecorationInfo)
                Check(type.buildXPReward <= Math.Max(1, game.Player.GetExpForLevel(type.unlockLVL) * 0.05 + 1), $"{type.Tag}: levels could be bought with it");
            if (type is CanInfo)
                Check(type.cost > 0 != type.costInDiamonds > 0 && type.unlockLVL >= 9, $"{type.Tag}: must have one price and unlock at level 9 or later");
        }
        Check(data.ObjectInfos.RandomRewardDecorations.Count(decoration =>
            decoration.unlockLVL == data.ObjectInfos.RandomRewardDecorations.Min(other => other.unlockLVL)) >= 2,
            "Too few decorations for the first case");
        var textKeys = medicines.SelectMany(medicine => new[] { medicine.Name, medicine.StoryKey })
            .Concat(data.ObjectInfos.DrawerItems.SelectMany(type => new[] { type.ShopTitle, type.ShopDescription }))
            .Concat(data.Medicines.diseases.SelectMany(disease => new[] { disease.Name, disease.Name.Replace("AILMENT/", "AILMENT_STORY/") }))
            .Concat(data.Boosters.boosters.SelectMany(booster => new[] { booster.shortInfo, booster.info }));
        foreach (var key in textKeys) Check(Wendmoor.Platform.Ui.Texts.Has(key), $"No text for \"{key}\"");
    }

    [Fact]
    public void Tuned_numbers_boosters_and_gifts_are_valid()
    {
        float GetValue(BalancableKeys key) => data.Tweakables.GetValueFloat(key);
        foreach (var key in Enum.GetValues<BalancableKeys>())
        {
            Check(GetValue(key) > 0, $"{key}: remote settings are a factor on it, so it can't be 0");
            Check(!key.ToString().EndsWith("_CHANCE") || GetValue(key) <= 1, $"{key}: a probability above 1");
            if (key.ToString().EndsWith("_MIN") && Enum.TryParse<BalancableKeys>(key.ToString()[..^3] + "MAX", out var maximumKey))
                Check(GetValue(key) <= GetValue(maximumKey), $"{key}: above its maximum");
        }
        for (var i = 0; i < data.Boosters.boosters.Length; i++)
        {
            var booster = data.Boosters.boosters[i];
            Check((int)booster.id == i && booster is { price: >= 1, duration: >= 1, modifier: >= 1 }, $"booster {i}");
            Check(booster.boosterType == BoosterType.Action ? booster.boosterTarget == BoosterTarget.Lab
                : booster.boosterTarget is BoosterTarget.PatientCard or BoosterTarget.DoctorPatient or BoosterTarget.AllPatients, $"booster {i} has no effect");
        }
        Check(data.LevelUpGifts.Gifts.Select(gift => gift.level).SequenceEqual(Enumerable.Range(0, 50)), "There must be gifts for levels 0 to 49");
        foreach (var gift in data.LevelUpGifts.Gifts)
            foreach (var (medicine, amount) in gift.medicines)
                Check(amount > 0 && medicine.Entry.minimumLevel <= gift.level, $"level {gift.level} gives {medicine} too early");
        foreach (var box in Enum.GetValues<BundledRewardTypes>().Where(box => box != BundledRewardTypes.none))
            for (var i = 0; i < 20; i++)
                Check(BaseResourceParser.CreateGiftableFromString($"bundle;||1@{box}", EconomySource.DailyRewards) is BundleGiftableResource bundle
                    && bundle.GetBundledGifts().Count >= 1, $"{box}: no contents");
    }

    [Fact]
    public void Every_level_brings_something_new()
    {
        int[] featureLevels = [7, 9, 12, 15, 17, 23];
        for (var level = 2; level <= 52; level++)
            Check(featureLevels.Contains(level) || medicines.Any(medicine => !IsToolOrEnergy(medicine) && medicine.minimumLevel == level)
                || data.ObjectInfos.DrawerItems.Any(type => type is not DecorationInfo && type.unlockLVL == level), $"level {level} brings nothing new");
    }
}
