using System.Globalization;

namespace Wendmoor.Maternity;

/// <summary>
/// The player's state in the maternity ward. Money, medicines and stored objects are shared with the hospital. The ward has its own levels, and
/// the hospital's level doesn't change while the player is in the ward.
/// </summary>
public sealed partial class MaternityGameState : BaseGameState, IGameState
{
    public static MaternityGameState Get() => Current as MaternityGameState ?? throw new IsoException("Fatal Failure of GameState.");

    /// <summary>The experience gained since the hospital reached its current level.</summary>
    public int HospitalExperience { get; private set; }

    /// <summary>Whether the first mother has set out for home with her baby.</summary>
    public bool IsMaternityFirstLoopCompleted { get; set; }

    bool hasPlayground;

    public override bool CanAddPositiveEnergy => hasPlayground && hospitalLevel >= GameState.FirstLevelWithEnergy;

    /// <summary>Not used by the game. It is only kept so that the value in the record isn't lost.</summary>
    public string? SampleVariable { get; set; }

    public CMaternityPatientsCount maternityPatientsCount { get; } = new();

    /// <summary>
    /// Adds experience for the hospital without raising its level. If there is enough for a new level, the hospital reaches it when the player is
    /// back there.
    /// </summary>
    public override void AddHospitalExperience(int amount, EconomySource source, string? buildingTag = null, System.Numerics.Vector2? from = null)
    {
        if (amount < 1) return;
        HospitalExperience = (int)Math.Min((long)HospitalExperience + amount, int.MaxValue);
        AnalyticsGeneralParameters.userXP = HospitalExperience;
    }

    // Levels --------------------------------------------------------------------------------------------------------------

    static readonly int[] expForLevel = [0, 140, 296, 512, 783, 1284, 1812, 2628, 3356, 4271, 5589, 6892, 8215, 9857, 11798];

    protected override int Level { get => maternityLevel; set => maternityLevel = value; }

    public override int GetExpForLevel(int level)
    {
        if (level < expForLevel.Length) return expForLevel[Math.Max(level, 0)];
        var previousExp = expForLevel[^2];
        var neededExp = expForLevel[^1];
        // For levels that aren't in the table, the increase from one level to the next grows by 2% each time. The loop ends before the numbers
        // become too large.
        for (var currentLevel = expForLevel.Length; currentLevel <= level && neededExp < int.MaxValue / 2; currentLevel++)
            (previousExp, neededExp) = (neededExp, neededExp + (int)((neededExp - previousExp) * 1.02f));
        return neededExp;
    }

    protected override void ReportExperience() => AnalyticsGeneralParameters.maternityUserXP = ExperienceAmount;

    protected override void ReportLevel()
    {
        AnalyticsGeneralParameters.maternityUserLevel = maternityLevel;
        AnalyticsGeneralParameters.maternityUserXP = ExperienceAmount;
        AnalyticsController.instance.ReportLevelUp(onMainScene: false);
    }

    // Gifts ---------------------------------------------------------------------------------------------------------------

    const int levelToSetRandomRewards = 15, coinMultiplierInRandomisedRewards = 10;

    static readonly PerRun<LevelUpGifts> gifts = new(static () => Content.Read<LevelUpGifts>("economy/maternity-level-up-gifts.json"));

    public override IReadOnlyList<LevelUpGifts.GiftedDecoration> GetLevelDecorations(int level) =>
        level < levelToSetRandomRewards ? gifts.Value.GetGift(level).decorations : [];

    public IReadOnlyList<Gift> GetLevelUpGifts() => GetLevelGifts(maternityLevel);

    public override IReadOnlyList<Gift> GetLevelGifts(int level)
    {
        if (level < levelToSetRandomRewards) return gifts.Value.GetGift(level).Gifts;
        if (level % 2 == 1)
            return [new Gift(ResourceType.Coin,
                (int)MathF.Ceiling(BundleManager.GetGoldFactorForLevelUpRewardAfter50() * level * coinMultiplierInRandomisedRewards))];
        // The amount looks random, but must be the same in each call, because the player is shown the gifts of a level before reaching it.
        var minAmount = BundleManager.GetDiamondAmountPerLevelUpAfter50();
        return [new Gift(ResourceType.Diamonds, minAmount + (int)((uint)level * 2654435761u >> 8) % (minAmount + 1))];
    }

    protected override void OnLevelGained()
    {
        foreach (var (tag, amount) in GetLevelDecorations(maternityLevel))
            if (GameData.Current.ObjectInfos.Find(tag) is { } info && amount > 0) AddToObjectStored(info, amount);
    }

    /// <summary>
    /// Counts the patients who were cured in bed according to the hospital's record, and the mothers who have set out for home since the ward was
    /// loaded.
    /// </summary>
    public sealed class CMaternityPatientsCount
    {
        public int PatientsCount { get; private set; }
        public int PatientsCuredCount { get; private set; }
        public int PatientsCuredCountBed { get; private set; }

        public void AddPatientsCuredBed(int count)
        {
            PatientsCount += count;
            PatientsCuredCount += count;
            PatientsCuredCountBed += count;
        }

        public void Load(string? text)
        {
            PatientsCount = 0;
            PatientsCuredCount = 0;
            PatientsCuredCountBed = 0;
            if (int.TryParse(text?.Split(';')[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out var count)) AddPatientsCuredBed(Math.Max(0, count));
        }
    }
}
