namespace Wendmoor.Characters;

/// <summary>A room that finds out what somebody has, for positive energy.</summary>
public interface IExaminesPatients
{
    int GetPositiveEnergyCost();
}

// What a cure pays: the dearest prices of its medicines, more or less, shared between coins and experience.
public sealed partial class HospitalCharacterInfo
{
    const int FirstCoins = 14, FirstExperience = 10, LastLevelOfFirstPatient = 3, CoinsForEnergy = 50;

    const float LeastLuck = 0.95f;

    float savedRandomRewardMultiplier = 1, savedRandomCoinRewardFactor = 0.5f;

    public void CalculateReward()
    {
        DrawFactors();
        UpdateReward();
    }

    void DrawFactors() =>
        (savedRandomRewardMultiplier, savedRandomCoinRewardFactor) = (BaseGameState.RandomFloat(LeastLuck, 1.1f), BaseGameState.RandomFloat(0.18f, 0.82f));

    /// <summary>Once more, with the chance that this patient has had.</summary>
    public void UpdateReward()
    {
        if (Guides.ShowTutorials && Game.Instance.gameState() is GameState { patientsHealedEver: 0, hospitalLevel: <= LastLevelOfFirstPatient })
        {
            SetFirstPatientReward();
            return;
        }
        (CoinsForCure, EXPForCure) = RewardFor(requiredMedicines.Select(static need =>
            (need.Key.maxPrice * need.Value, need.Key.GetProductionMachine()?.CoinRewardMultiplier ?? 1,
                need.Key.GetProductionMachine()?.ExpRewardMultiplier ?? 1)), DiagnosisWorth, savedRandomRewardMultiplier, savedRandomCoinRewardFactor, IsVIP);
        if (heard.Value.Told is { } told) Listeners.Tell(told, Explained());
    }

    sealed class Heard { public Action<string>? Told; }
    static readonly PerRun<Heard> heard = new(static () => new());

    /// <summary>How a reward came about, in a sentence for whoever tunes the game.</summary>
    public static event Action<string> RewardTold { add => heard.Value.Told += value; remove => heard.Value.Told -= value; }

    string Explained() => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"{string.Join(" + ", requiredMedicines.Select(static need => $"{need.Value} {need.Key.reference} for {need.Key.maxPrice}"))} + {DiagnosisWorth} for "
        + $"the diagnosis, times {savedRandomRewardMultiplier:0.##}, {savedRandomCoinRewardFactor:0%} in coins{(IsVIP ? ", more for a VIP" : "")}: "
        + $"{CoinsForCure} coins, {EXPForCure} experience");

    public void SetFirstPatientReward() => (CoinsForCure, EXPForCure) = (FirstCoins, FirstExperience);

    int DiagnosisWorth => Array.Find(requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key?.DiagnosedInTag is { } tag
        && GameData.Current.Shop.Find(tag) is IExaminesPatients room ? CoinsForEnergy * room.GetPositiveEnergyCost() : 0;

    /// <param name="medicines">What each is worth, and by how much its machine's mastery raises its part in coins and in experience.</param>
    /// <param name="luck">Times the worth of everything.</param>
    /// <param name="inCoins">The share of it that is paid in coins; the rest is experience.</param>
    public static (int Coins, int Experience) RewardFor(IEnumerable<(int Worth, float Coins, float Experience)> medicines, int diagnosis, float luck,
        float inCoins, bool isVIP)
    {
        var worth = diagnosis;
        float moreCoins = 0, moreExperience = 0;
        foreach (var (value, coinFactor, experienceFactor) in medicines)
        {
            worth += value;
            var coinPart = value * luck * inCoins;
            moreCoins += coinPart * (coinFactor - 1);
            moreExperience += (value * luck - coinPart) * (experienceFactor - 1);
        }
        var total = (int)MathF.Floor(luck * worth);
        var coins = (int)MathF.Floor(inCoins * total);
        var experience = total - coins + (int)MathF.Ceiling(moreExperience);
        coins += (int)MathF.Ceiling(moreCoins);
        return isVIP ? (coins * 2, (int)(experience * 1.5f)) : (coins, experience);
    }
}
