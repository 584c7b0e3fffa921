namespace Wendmoor.Balance;

/// <summary>
/// Formulas that balance the game, such as those for the price of the next ward and for the number of diseases that a patient has. The formulas
/// for level goals are in AlgorithmHolder.Goals.cs.
/// </summary>
public static partial class AlgorithmHolder
{
    static RandomGenerator Random => Engine.Current.Random;

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    /// <summary>Returns the price of the next two-bed ward, in coins.</summary>
    /// <param name="isAddToMap">Whether the room is being placed and is therefore already counted among the existing ones.</param>
    public static int GetCostInGoldForHospitalRoom(bool isAddToMap) =>
        GetCostInGoldForHospitalRoom(isAddToMap, HospitalAreasMapController.HospitalMap?.GetRotatableObjectCounter("2xBedsRoom") ?? 0);

    /// <inheritdoc cref="GetCostInGoldForHospitalRoom(bool)"/>
    public static int GetCostInGoldForHospitalRoom(bool isAddToMap, int existingRooms)
    {
        var otherRooms = isAddToMap ? Math.Max(existingRooms - 1, 0) : existingRooms;
        var power = (otherRooms - 2) * 0.137056f + 1 + 0.137056f;
        return (int)MathF.Round(MathF.Floor(MathF.Pow(50, power) / 10) * 10);
    }

    public static int GetExpForBuingPaint(int boughtColours) => 2 * boughtColours + 1;

    public static int GetCostInGoldForPaint(int boughtColours) =>
        (int)(MathF.Floor(MathF.Exp((boughtColours + 1) * 0.278229f) * 416.42f / 10) * 10);

    /// <summary>Chooses how many diseases a new bed patient or VIP has, not counting germs.</summary>
    public static int GetDiseasesAmount(bool isVIP) => GetDiseasesAmount(isVIP, Level);

    /// <inheritdoc cref="GetDiseasesAmount(bool)"/>
    public static int GetDiseasesAmount(bool isVIP, int hospitalLevel) => (hospitalLevel, isVIP) switch
    {
        ( <= 2, _) => 0,
        ( <= 8, _) => 1,
        ( <= 13, true) => 3,
        (_, true) => Random.Between(3, 5),
        ( <= 13, _) => Random.Between(1, 3),
        ( <= 21, _) => Random.Between(1, 4),
        ( <= 31, _) => Random.Between(1, 5),
        _ => Random.Between(2, 5),
    };

    /// <summary>Chooses how many units of medicine a new patient needs for a disease. This depends on how many diseases the patient has.</summary>
    public static int GetMedicinesAmount(int diseasesAmount) =>
        GetMedicinesAmount(diseasesAmount, Level, Game.Instance.gameState() is GameState { patientsHealedEver: 0 });

    /// <inheritdoc cref="GetMedicinesAmount(int)"/>
    /// <param name="isFirstPatient">Whether no patient in bed has been cured yet. If so, one unit is enough at any level.</param>
    public static int GetMedicinesAmount(int diseasesAmount, int hospitalLevel, bool isFirstPatient)
    {
        if (hospitalLevel <= 10 || isFirstPatient) return 1;
        var (from, to) = (hospitalLevel, diseasesAmount) switch
        {
            ( <= 12, >= 1 and <= 3) => (1, 2),
            ( <= 14, 1) => (1, 3),
            ( <= 14, 2 or 3) => (1, 2),
            ( <= 21, 1) => (1, 4),
            ( <= 21, 2) => (1, 3),
            ( <= 21, 3) => (1, 2),
            ( >= 18 and <= 21, 4) => (1, 2),
            ( >= 22 and <= 26, 1) => (2, 4),
            ( >= 22 and <= 26, 2) => (2, 3),
            ( >= 22 and <= 26, 3) => (1, 3),
            ( >= 22 and <= 26, 4) => (1, 2),
            ( >= 27, 1) => (2, 5),
            ( >= 27, 2) => (2, 4),
            ( >= 27, 3 or 4) => (1, 3),
            // A negative maximum marks a combination that should never occur.
            ( >= 22, _) => (1, -3),
            _ => (1, -4),
        };
        if (to < 0) Log.Warning($"This should never happen. Disease amount: {diseasesAmount} Level: {hospitalLevel}");
        return Random.Between(from, Math.Abs(to));
    }

    /// <summary>
    /// Returns how many seconds it will take until the doctors' rooms have cured this many patients in total, or -1 if the number is below 1 or
    /// the rooms can't cure that many. <c>CureTime</c> is how long a cure takes, and <c>Elapsed</c> how long the current one has been running,
    /// both in seconds. <c>ElixirCount</c> is how many patients the room can cure, including the current one.
    /// </summary>
    public static float GetShortestTimeToPushDueToDocPatientCure(IEnumerable<(float CureTime, float Elapsed, int ElixirCount)> rooms,
        int amountToReachLevelGoal)
    {
        var cureTimes =
            rooms.SelectMany(room => Enumerable.Range(1, Math.Max(room.ElixirCount, 0)).Select(patientNumber => patientNumber * room.CureTime - room.Elapsed))
            .Order().ToList();
        return amountToReachLevelGoal >= 1 && amountToReachLevelGoal <= cureTimes.Count ? cureTimes[amountToReachLevelGoal - 1] : -1;
    }

    /// <summary>Returns the price of the next offer slot on the market's board, in diamonds. It is always an even number.</summary>
    public static int GetCostForNewGlobalSlot(int indexToBuy, int firstBuyIndex, float A = 17, float C = 2, float X = 0.12358f)
    {
        if (BundleManager.GetParamsToBuyNewSlotAlgorithm() is { } remote)
        {
            A = remote.A;
            C = remote.C;
            X = remote.X;
        }
        var power = X + (X * (indexToBuy - firstBuyIndex - 1) + 1);
        var price = (int)MathF.Floor(C + MathF.Pow(A, power));
        return price + (price & 1);
    }
}
