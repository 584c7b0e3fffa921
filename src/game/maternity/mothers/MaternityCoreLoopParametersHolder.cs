namespace Wendmoor.Maternity;

/// <summary>The durations, prices and rewards of a mother's stay. Most of them can be changed by remote settings.</summary>
public static class MaternityCoreLoopParametersHolder
{
    // These experience points for the first mother are chosen so that the ward reaches its second level when she leaves.
    const int FirstMotherVitaminExp = 8, FirstMotherLabourExp = 24, FirstMotherBondingExp = 96;

    public static int MaternityMinTimeToNextMotherSpawn => BalanceableFactory.CreateMaternityTimeToSpawnNextMotherMinBalanceable().GetBalancedValue();
    public static int MaternityMaxTimeToNextMotherSpawn => BalanceableFactory.CreateMaternityTimeToSpawnNextMotherMaxBalanceable().GetBalancedValue();

    /// <summary>The duration of a blood test, in seconds.</summary>
    public static int BloodTestTime => BalanceableFactory.CreateMaternityBloodTestDurationBalanceable().GetBalancedValue();

    /// <summary>How many seconds of a mother's stay are worth one experience point.</summary>
    public static float MaternityExpToRealtimeSecond => BalanceableFactory.CreateMaternityExpToRealtimeSecondsBalanceable().GetBalancedValue();

    public static int MaternityMinLaborEasy => BalanceableFactory.CreateMaternityLaborStageMinDurationEasyBalanceable().GetBalancedValue();
    public static int MaternityMaxLaborEasy => BalanceableFactory.CreateMaternityLaborStageMaxDurationEasyBalanceable().GetBalancedValue();
    public static int MaternityMinLaborHard => BalanceableFactory.CreateMaternityLaborStageMinDurationHardBalanceable().GetBalancedValue();
    public static int MaternityMaxLaborHard => BalanceableFactory.CreateMaternityLaborStageMaxDurationHardBalanceable().GetBalancedValue();
    public static float LaborHardStageChance => BalanceableFactory.CreateMaternityHardLaborStageChanceBalanceable().GetBalancedValue();

    public static int MaternityMinBonding => MaternityMinLaborEasy;
    public static int MaternityMaxBonding => MaternityMaxLaborHard;

    /// <summary>Returns the tile on which mothers appear when they arrive, and to which they walk when they leave.</summary>
    public static Vector2i GetMotherSpawnPosition() => new(53, 69);

    /// <summary>Returns a random number of seconds after which a bed gets its next mother.</summary>
    public static int GetNextMotherSpawnDuration() => RandomBetween(MaternityMinTimeToNextMotherSpawn, MaternityMaxTimeToNextMotherSpawn);

    public static int GetBloodTestCostInCoins() => BalanceableFactory.CreateMaternityBloodTestCoinsCostBalanceable().GetBalancedValue();
    public static int GetBondingTime() => RandomBetween(MaternityMinBonding, MaternityMaxBonding);

    /// <summary>Returns a random duration in seconds that covers both the preparation for the birth and the birth itself.</summary>
    public static int GetLaborStageTime() => BaseGameState.RandomFloat(0, 1) < LaborHardStageChance
        ? RandomBetween(MaternityMinLaborHard, MaternityMaxLaborHard) : RandomBetween(MaternityMinLaborEasy, MaternityMaxLaborEasy);

    // The bounds are sorted here, because remote settings could contain them in the wrong order.
    internal static int RandomBetween(int bound, int otherBound) => BaseGameState.RandomNumber(Math.Min(bound, otherBound), Math.Max(bound, otherBound) + 1);

    // Experience ----------------------------------------------------------------------------------------------------------

    public static int GetBloodTestExpReward() => GetExperienceForStage(BloodTestTime);

    /// <summary>Returns the experience points for a stage that takes this many seconds.</summary>
    public static int GetExperienceForStage(int seconds) =>
        MaternityExpToRealtimeSecond is > 0 and var secondsPerPoint ? (int)MathF.Ceiling(seconds / secondsPerPoint) : 0;

    /// <param name="fraction">The stage's share, from 0 to 1, of the total time of WaitingForLabor and InLabor. All other stages ignore it.</param>
    public static int GetExpInFirstLoopForStage(MaternityCharacterInfo.Stage stage, float fraction) => stage switch
    {
        MaternityCharacterInfo.Stage.Vitamines => FirstMotherVitaminExp,
        MaternityCharacterInfo.Stage.WaitingForLabor => (int)MathF.Ceiling(FirstMotherLabourExp * fraction),
        MaternityCharacterInfo.Stage.InLabor => (int)MathF.Floor(FirstMotherLabourExp * fraction),
        MaternityCharacterInfo.Stage.HealingAndBounding => FirstMotherBondingExp,
        _ => 0,
    };

    public static int GetMaternityExpForVitamin(MedicineDatabaseEntry vitamin, int amount) => amount < 1 || vitamin.reference.type != MedicineType.Vitamins ? 0
        : amount * (int)MathF.Ceiling(BalanceableFactory.CreateHospitalExpToMaternityExpConversionBalanceable().GetBalancedValue() * (vitamin.maxPrice / 2));

    // Vitamins ------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Decides which vitamins a mother needs, and how many. Only vitamins that are available at the hospital's level are chosen. Their amounts
    /// are random, but tend to increase with the ward's level.
    /// </summary>
    public static void RandomizeVitaminsForMaternityCharacterInfo(MaternityCharacterInfo mother)
    {
        var player = Game.Instance.gameState();
        var level = player.GetMaternityLevel();
        if (!BundleManager.IsVitaminRandomizationEndless())
            level = Math.Clamp(level, 1, Math.Max(1, BalanceableFactory.CreateMaternityVitaminRandomizationLevelThresholdBalanceable().GetBalancedValue()));
        var minSeconds = GetSecondsLimit(BalanceableFactory.CreateExponentialParametreAMinBalanceable(),
            BalanceableFactory.CreateExponentialParametreBMinBalanceable());
        var maxSeconds = GetSecondsLimit(BalanceableFactory.CreateExponentialParametreAMaxBalanceable(),
            BalanceableFactory.CreateExponentialParametreBMaxBalanceable());
        foreach (var vitamin in GameData.Current.Medicines.cures[(int)MedicineType.Vitamins].medicines)
        {
            if (vitamin.minimumLevel > player.GetHospitalLevel()) continue;
            var seconds = RandomBetween(minSeconds, maxSeconds);
            var secondsPerVitamin = BundleManager.GetVitaminProductionTime(vitamin.reference);
            if (seconds > 0 && secondsPerVitamin > 0 && (int)(seconds / secondsPerVitamin) is > 0 and var amount) mother.RequiredCures[vitamin] = amount;
        }

        // The mother needs as much of each vitamin as can be made in a random time. This function returns the shortest or longest possible time,
        // in seconds, which depends on the ward's level.
        int GetSecondsLimit(BalanceableFloat a, BalanceableFloat b) => (int)MathF.Ceiling(a.GetBalancedValue() * MathF.Exp(b.GetBalancedValue() * level));
    }
}
