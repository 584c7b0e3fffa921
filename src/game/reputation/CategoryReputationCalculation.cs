namespace Wendmoor.ReputationSystem;

/// <summary>Calculates how many points the player's reputation gains from an action.</summary>
public abstract class CategoryReputationCalculation
{
    /// <summary>Returns the number of points, or 0 if the action doesn't earn any.</summary>
    public abstract int Calculate(EventArgs? args);

    protected static int CalculatePoints(int priceInCoins, float factor) => priceInCoins < 1 ? 0 : (int)MathF.Floor(MathF.Log10(priceInCoins) * factor);
}

/// <summary>Calculates the points for medicines that are taken out of the stock for certain purposes, such as curing patients in bed.</summary>
public sealed class MedicineBasedReputationCalculation(float diamondToCoinsConversionRate, EconomySource[] targetEconomySources) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is ResourceAmountChangedEventArgs change && targetEconomySources.Contains(change.source)
        ? CalculatePoints(change.medicine.GetPriceInCoins(diamondToCoinsConversionRate), change.by * change.medicine.GetUnlockLevel()) : 0;
}

/// <summary>Calculates the points for buying and placing objects of a certain type, such as decorations.</summary>
public sealed class BuyingDecosReputationCalculation(float diamondToCoinsConversionRate, BuildDummyType selectedType) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args)
    {
        if (args is not ObjectBuiltEventArgs { wasStored: false, obj: { } built } || built.GetRoomInfo() is not { } type || type.dummyType != selectedType)
            return 0;
        // The new object is already included in the number of owned objects, but the price depends on how many there were before.
        var price = type.GetPriceInCoins(Math.Max(0, type.OwnedCount - 1)) + (int)MathF.Ceiling(type.costInDiamonds * diamondToCoinsConversionRate);
        return CalculatePoints(price, type.unlockLVL);
    }
}

/// <summary>
/// Calculates the points for helping another player's patient. Each time the player helps, all medicines that were requested for the patient
/// count, even those that the player didn't give. The number of units doesn't matter.
/// </summary>
public sealed class TreatmentHelpReputationCalculation(float diamondToCoinsConversionRate) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is SentHelpEventArgs help
        ? help.CureHelpsInfo.Sum(need => CalculatePoints(need.med.GetPriceInCoins(diamondToCoinsConversionRate), need.med.GetUnlockLevel())) : 0;
}

/// <summary>
/// Calculates the points for helping in another player's garden. Such help is recognised by the experience points that the player gets for it.
/// </summary>
public sealed class PlantationHelpReputationCalculation(EconomySource economySource, int reputationReward) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is ExpAddedEventArgs added && added.economySource == economySource ? reputationReward : 0;
}

public sealed class GiftReputationCalculation(int reputationRewardAmount) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is GiftSentEventArgs ? reputationRewardAmount : 0;
}
