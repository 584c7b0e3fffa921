namespace Wendmoor.ReputationSystem;

/// <summary>How much is said about something that the player has done.</summary>
public abstract class CategoryReputationCalculation
{
    /// <summary>0 for what this one doesn't count.</summary>
    public abstract int Calculate(EventArgs? args);

    /// <summary>What is dear is told for longer, but not for so much longer.</summary>
    protected static int Points(int priceInCoins, float times) => priceInCoins < 1 ? 0 : (int)MathF.Floor(MathF.Log10(priceInCoins) * times);
}

/// <summary>Medicines that leave the stock for certain ends.</summary>
public sealed class MedicineBasedReputationCalculation(float diamondToCoinsConversionRate, EconomySource[] targetEconomySources) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is ResourceAmountChangedEventArgs change && targetEconomySources.Contains(change.source)
        ? Points(change.medicine.GetPriceInCoins(diamondToCoinsConversionRate), change.by * change.medicine.GetUnlockLevel()) : 0;
}

/// <summary>Things that were bought and put up.</summary>
public sealed class BuyingDecosReputationCalculation(float diamondToCoinsConversionRate, BuildDummyType selectedType) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args)
    {
        if (args is not ObjectBuiltEventArgs { wasStored: false, obj: { } built } || built.GetRoomInfo() is not { } type || type.dummyType != selectedType)
            return 0;
        // It counts among those owned already.
        var price = type.PriceInCoins(Math.Max(0, type.Owned - 1)) + (int)MathF.Ceiling(type.costInDiamonds * diamondToCoinsConversionRate);
        return Points(price, type.unlockLVL);
    }
}

/// <summary>Help for somebody else's patient: everything that was asked counts, however little was given.</summary>
public sealed class TreatmentHelpReputationCalculation(float diamondToCoinsConversionRate) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is SentHelpEventArgs help
        ? help.CureHelpsInfo.Sum(need => Points(need.med.GetPriceInCoins(diamondToCoinsConversionRate), need.med.GetUnlockLevel())) : 0;
}

/// <summary>Help in somebody else's garden, which is known by the experience that it pays.</summary>
public sealed class PlantationHelpReputationCalculation(EconomySource economySource, int reputationReward) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is ExpAddedEventArgs added && added.economySource == economySource ? reputationReward : 0;
}

public sealed class GiftReputationCalculation(int reputationRewardAmount) : CategoryReputationCalculation
{
    public override int Calculate(EventArgs? args) => args is GiftSentEventArgs ? reputationRewardAmount : 0;
}
