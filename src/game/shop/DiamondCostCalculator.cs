namespace Wendmoor.Shop;

/// <summary>
/// Calculates prices in diamonds, the price of land in coins, and a base amount of coins for each level. A price must only depend on the
/// arguments and the player's state, because it is calculated once for the button and again when the player taps it.
/// </summary>
public static class DiamondCostCalculator
{
    static IGameState Player => Game.Instance.gameState();

    /// <summary>Returns the price for finishing an action now. The whole action takes <paramref name="baseTime"/> seconds.</summary>
    public static int GetCostForAction(float timeRemaining, float baseTime, string objectTag = "", bool isTutorial = false) =>
        isTutorial && GameData.Current.ObjectInfos.Find(objectTag) is { lessonIsFree: true } ? 0 : GetCostForCase(timeRemaining, baseTime);

    /// <summary>Returns the price for ending a wait early, such as the wait for the courier's next small box.</summary>
    public static int GetCostForCase(float timeRemaining, float baseTime)
    {
        var fullPrice = baseTime < 3600 ? baseTime * 0.000833f + 1.215f : (baseTime - 3600) * 0.0002267f + 4.215f;
        return Math.Max((int)MathF.Round(GetRemainingShare(timeRemaining, baseTime) * MathF.Round(fullPrice)), 1);
    }

    /// <summary>Returns the price for finishing a building now. Some types of building are finished for free.</summary>
    public static int GetCostForBuilding(float timeRemaining, float baseTime, string objectTag = "")
    {
        if (objectTag.Length > 0 && GameData.Current.ObjectInfos.Find(objectTag) is { finishesFree: true }) return 0;
        var fullPrice = baseTime < 7200 ? baseTime * 0.0021667f + 0.35f : (baseTime - 7200) * 0.0006f + 16;
        return Math.Max((int)MathF.Ceiling(GetRemainingShare(timeRemaining, baseTime) * MathF.Round(fullPrice)), 1);
    }

    static float GetRemainingShare(float timeRemaining, float baseTime) => baseTime > 0 ? timeRemaining / baseTime : 0;

    public static int GetMissingPositiveCost(int missingPositiveAmount) => 2 * missingPositiveAmount;

    public static int GetQueueSlotCost(int slotIndex) => 3 * slotIndex + 3;

    /// <summary>Returns the total price of the slots that enlarge a queue from one size to another.</summary>
    public static int GetQueueCost(int from, int to) => Enumerable.Range(from, Math.Max(to - from, 0)).Sum(GetQueueSlotCost);

    public static int GetPharmacyMoreOffersCost(int salesUnlocked) => 2 * salesUnlocked + 3;

    /// <summary>
    /// Returns the base amount of coins for the player's level. The coins in packs, the coins for watching a film and the price of missing coins
    /// are calculated from it.
    /// </summary>
    public static int GetBaseIAPCoinAmount() => GetBaseIAPCoinAmount(Player.GetHospitalLevel());

    public static int GetBaseIAPCoinAmount(int hospitalLevel) =>
        (int)MathF.Round(MathF.Log10(hospitalLevel + 3) * (hospitalLevel * hospitalLevel * 0.48f) + 180);

    public static int GetMissingCoinsCost(int missingCoinsAmount) =>
        (int)MathF.Ceiling((float)missingCoinsAmount / GetBaseIAPCoinAmount() * 30);

    /// <summary>Returns the price of the next piece of land, in coins. If <paramref name="tutorialMode"/> is true, land for the clinic is free.</summary>
    public static int GetExpansionCost(ExpansionType type, bool tutorialMode)
    {
        if (type == ExpansionType.Clinic && tutorialMode) return 0;
        var value = CalculateExpansionCost(type switch
        {
            ExpansionType.Clinic => Player.GetExpansionClinicAmount(),
            ExpansionType.Lab => 2 * GameState.Get().ExpansionsLab + 2,
            ExpansionType.MaternityClinic => Player.GetExpansionClinicAmount() + 15,
            _ => 100,
        });
        Log.Info($"Calculated Expansion cost = {value}");
        return (int)MathF.Round(value);
    }

    /// <param name="boughtExpansions">The number of pieces of land bought so far. For land outside the clinic, a higher number is passed, which makes it
    /// more expensive.</param>
    public static float CalculateExpansionCost(int boughtExpansions) =>
        (MathF.Log10(boughtExpansions + 4) * ((boughtExpansions + 1) * (boughtExpansions + 1) * 0.48f) + 180) * (27 * boughtExpansions + 15) / 30 * 0.25f;
}
