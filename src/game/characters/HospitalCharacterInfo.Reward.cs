namespace Wendmoor.Characters;

public interface IExaminationRoomInfo
{
    int GetPositiveEnergyCost();
}

// This part of the class calculates the reward for a cure, which consists of coins and experience. The reward is usually worth about as much as
// the required medicines at their highest prices, plus the positive energy for any examination. VIPs bring more.
public sealed partial class HospitalCharacterInfo
{
    const int FirstPatientCoins = 14, FirstPatientExperience = 10, LastLevelOfFirstPatient = 3, CoinsForEnergy = 50;

    const float MinRewardMultiplier = 0.95f;

    float savedRandomRewardMultiplier = 1, savedRandomCoinRewardFactor = 0.5f;

    public void CalculateReward()
    {
        PickRandomRewardFactors();
        UpdateReward();
    }

    void PickRandomRewardFactors()
    {
        savedRandomRewardMultiplier = BaseGameState.RandomFloat(MinRewardMultiplier, 1.1f);
        savedRandomCoinRewardFactor = BaseGameState.RandomFloat(0.18f, 0.82f);
    }

    /// <summary>Recalculates the reward without picking new random factors.</summary>
    public void UpdateReward()
    {
        if (TutorialStatus.ShowTutorials && Game.Instance.gameState() is GameState { patientsHealedEver: 0, hospitalLevel: <= LastLevelOfFirstPatient })
        {
            SetFirstPatientReward();
            return;
        }
        (CoinsForCure, EXPForCure) = ComputeReward(requiredMedicines.Select(static need =>
            (need.Key.maxPrice * need.Value, need.Key.GetProductionMachine()?.CoinRewardMultiplier ?? 1,
                need.Key.GetProductionMachine()?.ExpRewardMultiplier ?? 1)), DiagnosisValue, savedRandomRewardMultiplier, savedRandomCoinRewardFactor, IsVIP);
        if (handlers.Value.RewardExplained is { } listeners) Listeners.Notify(listeners, ExplainReward());
    }

    sealed class Handlers { public Action<string>? RewardExplained; }
    static readonly PerRun<Handlers> handlers = new(static () => new());

    /// <summary>Raised with a text that explains how a reward was calculated. This helps to balance the game.</summary>
    public static event Action<string> RewardExplained { add => handlers.Value.RewardExplained += value; remove => handlers.Value.RewardExplained -= value; }

    string ExplainReward() => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"{string.Join(" + ", requiredMedicines.Select(static need => $"{need.Value} {need.Key.reference} for {need.Key.maxPrice}"))} + {DiagnosisValue} for "
        + $"the diagnosis, times {savedRandomRewardMultiplier:0.##}, {savedRandomCoinRewardFactor:0%} in coins{(IsVIP ? ", more for a VIP" : "")}: "
        + $"{CoinsForCure} coins, {EXPForCure} experience");

    public void SetFirstPatientReward()
    {
        CoinsForCure = FirstPatientCoins;
        EXPForCure = FirstPatientExperience;
    }

    int DiagnosisValue => Array.Find(requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key?.DiagnosedInTag is { } tag
        && GameData.Current.ObjectInfos.Find(tag) is IExaminationRoomInfo room ? CoinsForEnergy * room.GetPositiveEnergyCost() : 0;

    /// <param name="medicines">The value of each medicine, followed by two factors from the machine that makes it: one for the coins, the other
    /// for the experience.</param>
    /// <param name="multiplier">A random factor for the whole reward.</param>
    /// <param name="coinFraction">The fraction of the total value that is paid in coins. The rest is paid as experience.</param>
    public static (int Coins, int Experience) ComputeReward(IEnumerable<(int Value, float CoinFactor, float ExperienceFactor)> medicines, int diagnosisValue,
        float multiplier,
        float coinFraction, bool isVIP)
    {
        var totalValue = diagnosisValue;
        float extraCoins = 0, extraExperience = 0;
        foreach (var (value, coinFactor, experienceFactor) in medicines)
        {
            totalValue += value;
            var coinPart = value * multiplier * coinFraction;
            extraCoins += coinPart * (coinFactor - 1);
            extraExperience += (value * multiplier - coinPart) * (experienceFactor - 1);
        }
        var total = (int)MathF.Floor(multiplier * totalValue);
        var coins = (int)MathF.Floor(coinFraction * total);
        var experience = total - coins + (int)MathF.Ceiling(extraExperience);
        coins += (int)MathF.Ceiling(extraCoins);
        return isVIP ? (coins * 2, (int)(experience * 1.5f)) : (coins, experience);
    }
}
