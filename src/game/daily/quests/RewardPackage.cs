using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Daily;

/// <summary>
/// The rewards for a day's stars, or for three or seven complete days of a week. Random rewards are chosen when the package is created, so that
/// the player gets exactly what is shown.
/// </summary>
/// <param name="Day">The day within the week, counted from 0. It has no meaning for the rewards for three or seven days.</param>
public sealed record RewardPackage(RewardPackage.RewardQuality PackageRewardQuality, IReadOnlyList<BaseGiftableResource> RewardListInPackage, int Day = 0)
{
    public enum RewardQuality { Starx1, Starx2, Starx3, Super, SuperGrand }

    public string ModelName => GetModelName(PackageRewardQuality);

    public static string GetModelName(RewardQuality quality) => quality switch
    {
        RewardQuality.Starx1 => "Box(goodieBox)",
        RewardQuality.Starx2 => "Box(specialBox)",
        RewardQuality.Starx3 => "Box(premiumBox)",
        RewardQuality.Super => "Box(pinkBox)",
        _ => "Case(5)",
    };

    const int PerfectDayBooster = 7, HappyHourBooster = 8;

    static RandomGenerator Random => Engine.Current.Random;

    /// <summary>Returns the reward for a day's stars, or null if the day has none.</summary>
    public static RewardPackage? CreateForDay(DailyQuest quest, int day)
    {
        var stars = quest.GetCompletedTasksCount();
        if (stars == 0) return null;
        List<BaseGiftableResource> items = [CreateMedicine()];
        if (stars >= 2) items.Add(CreateCoins(50 * day + 50));
        if (stars >= 3) items.Add(CreateDiamonds(1));
        return new RewardPackage(RewardQuality.Starx1 + stars - 1, items, day);
    }

    public static RewardPackage CreateForThreeDays() => new(RewardQuality.Super, [CreateCoins(1000), CreateDiamonds(1), CreateTool(), CreateDecoration()]);

    public static RewardPackage CreateForSevenDays() => new(RewardQuality.SuperGrand,
        [CreateCoins(1500), CreateDiamonds(3), CreateTool(), CreateDecoration(),
            CreateBoosterGiftableResource(Random.Below(2) == 0 ? PerfectDayBooster
            : HappyHourBooster, amount: 1, SpriteType.dynamic, EconomySource.DailyQuestReward)]);

    /// <summary>
    /// Returns all rewards of a week that haven't been taken yet. The rewards for three and seven complete days come before those for single
    /// days.
    /// </summary>
    public static List<RewardPackage> CreateUnclaimedRewards(IReadOnlyList<DailyQuest> week)
    {
        var completedDays = week.Count(static quest => quest.IsCompleted);
        List<RewardPackage> all = [];
        if (completedDays == week.Count) all.Add(CreateForSevenDays());
        if (completedDays >= 3) all.Add(CreateForThreeDays());
        for (var day = 0; day < week.Count; day++)
            if (week[day].HasUnclaimedReward && CreateForDay(week[day], day) is { } package) all.Add(package);
        return all;
    }

    public void Collect()
    {
        foreach (var item in RewardListInPackage) item.Collect(updateCounter: false);
    }

    static BaseGiftableResource CreateCoins(int amount) => CreateCoinGiftableResource(amount, SpriteType.dynamic, EconomySource.DailyQuestReward);
    static BaseGiftableResource CreateDiamonds(int amount) => CreateDiamondGiftableResource(amount, SpriteType.dynamic, EconomySource.DailyQuestReward);

    /// <summary>
    /// Returns a random medicine or ingredient that patients need and the player can make, if there are at least three to choose from. Otherwise,
    /// returns one that is unlocked at the player's level.
    /// </summary>
    static BaseGiftableResource CreateMedicine()
    {
        var needed = MedicineBadgeHintsController.Get().GetMedicineNeedToHeal();
        var medicine = needed.Count > 2 ? Random.Pick(needed)
            : Random.Pick([.. GameData.Current.Medicines.GetUnlocked(Game.Instance.gameState().GetHospitalLevel()).Select(static entry => entry.reference)
                .Where(static one => one.type is not (MedicineType.Special or MedicineType.Vitamins))]);
        return CreateMedicineGiftableResource(medicine,
            medicine.type is MedicineType.BaseElixir or MedicineType.AdvancedElixir or MedicineType.BasePlant ? 3 : 1,
            SpriteType.dynamic, EconomySource.DailyQuestReward);
    }

    static BaseGiftableResource CreateTool() =>
        CreateMedicineGiftableResource(((BaseGameState)Game.Instance.gameState()).GetRandomSpecial(BaseGameState.DrawShovelSource.DailyQuest),
            amount: 1, SpriteType.dynamic, EconomySource.DailyQuestReward);

    static BaseGiftableResource CreateDecoration()
    {
        var all = GameData.Current.ObjectInfos.RandomRewardDecorations;
        DecorationInfo[] unlocked = [.. all.Where(static decoration => decoration.unlockLVL <= Game.Instance.gameState().GetHospitalLevel())];
        return CreateDecorationGiftableResource(unlocked.Length > 0 ? Random.Pick(unlocked) : all.MinBy(static decoration => decoration.unlockLVL)!,
            amount: 1, SpriteType.dynamic, EconomySource.DailyQuestReward);
    }
}
