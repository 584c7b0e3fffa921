namespace Wendmoor.ReputationSystem;

/// <summary>Calculates how many points an action of the player earns.</summary>
public abstract class CategoryReputationCalculation
{
    /// <summary>Returns the points, or 0 if this action doesn't count here.</summary>
    public abstract int Calculate(EventArgs? args);

    /// <summary>Returns more points for a higher price, but the points grow much more slowly than the price.</summary>
    protected static int Points(int priceInCoins, float times) => priceInCoins < 1 ? 0 : (int)MathF.Floor(MathF.Log10(priceInCoins) * times);
}

/// <summary>Calculates the points for medicines that are taken out of the stock for certain purposes.</summary>
public sealed class MedicineBasedReputationCalculation(float diamondToCoinsConversionRate, EconomySource[] targetEconomySources) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is ResourceAmountChangedEventArgs change && targetEconomySources.Contains(change.source)
        ? Points(change.medicine.GetPriceInCoins(diamondToCoinsConversionRate), change.by * change.medicine.GetUnlockLevel()) : 0;
}

/// <summary>Calculates the points for objects that were bought and placed.</summary>
public sealed class BuyingDecosReputationCalculation(float diamondToCoinsConversionRate, BuildDummyType selectedType) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args)
    {
        if (args is not ObjectBuiltEventArgs { wasStored: false, obj: { } built } || built.GetRoomInfo() is not { } type || type.dummyType != selectedType)
            return 0;
        // The object just built is already included in those owned.
        var price = type.PriceInCoins(Math.Max(0, type.Owned - 1)) + (int)MathF.Ceiling(type.costInDiamonds * diamondToCoinsConversionRate);
        return Points(price, type.unlockLVL);
    }
}

/// <summary>Calculates the points for helping another player's patient. Each medicine that was asked for counts, however little of it was given.</summary>
public sealed class TreatmentHelpReputationCalculation(float diamondToCoinsConversionRate) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is SentHelpEventArgs help
        ? help.CureHelpsInfo.Sum(need => Points(need.med.GetPriceInCoins(diamondToCoinsConversionRate), need.med.GetUnlockLevel())) : 0;
}

/// <summary>
/// Calculates the points for helping in another player's garden. Such help is noticed because the player gains experience for it.
/// </summary>
public sealed class PlantationHelpReputationCalculation(EconomySource economySource, int reputationReward) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is ExpAddedEventArgs added && added.economySource == economySource ? reputationReward : 0;
}

public sealed class GiftReputationCalculation(int reputationRewardAmount) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is GiftSentEventArgs ? reputationRewardAmount : 0;
}
