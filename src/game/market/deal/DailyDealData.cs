namespace Wendmoor.Market;

/// <param name="discount">The fraction of the usual price that the deal costs.</param>
public sealed record DailyDeal(MedicineRef item, int amount, float discount)
{
    /// <summary>The usual price of the whole amount, in diamonds.</summary>
    public int UsualPrice => item.Entry.diamondPrice * amount;

    public int Price => (int)MathF.Round(discount * UsualPrice);

    public bool IsEnergy => item.type == MedicineType.Fake;

    public override string ToString() => SaveText.Join('%', item, amount, discount);

    /// <summary>Reads a text such as "Special(3)%2%0.5". Returns null if it doesn't describe a valid deal.</summary>
    public static DailyDeal? TryParse(string text) =>
        text.Split('%') is [var name, var amountText, var discountText] && MedicineRef.Parse(name) is { } item && SaveText.TryParse(amountText, out int amount)
            && SaveText.TryParse(discountText, out float discount)
        && amount > 0 && discount is > 0 and <= 1 ? new(item, amount, discount) : null;
}

/// <summary>
/// The possible deals of the day, and the rules for offering them. In the remote settings, the deals come first, then a number that isn't used,
/// and then the other properties in the order in which they are declared here:
/// <code>Special(1)%2%0.5^Special(3)%3%0.6!1%1%6%86400!2%1%0!2!1.5</code>
/// </summary>
public sealed record DailyDealData(
    DailyDeal[] DailyDeals, int MinIndex, int MaxIndex, int DailyDealLength, int FieldTreshold, int ShovelTreshold, int ShovelMinAmount,
    int UpgradeToolTreshold,
    float PositiveEnergyTreshold)
{
    public static DailyDealData? TryParse(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (text.Split('!') is [var deals, var scheduleText, var shovelText, var toolText, var energyText]
            && scheduleText.Split('%') is [_, var minIndexText, var maxIndexText, var lengthText]
            && shovelText.Split('%') is [var fieldThresholdText, var shovelThresholdText, var shovelMinText]
            && SaveText.TryParse(minIndexText, out int minIndex) && SaveText.TryParse(maxIndexText, out int maxIndex) && minIndex >= 0 && maxIndex >= minIndex
            && SaveText.TryParse(lengthText, out int dealLength)
            && dealLength > 0
            && SaveText.TryParse(fieldThresholdText, out int fieldThreshold) && SaveText.TryParse(shovelThresholdText, out int shovelThreshold)
            && SaveText.TryParse(shovelMinText, out int shovelMinAmount)
            && SaveText.TryParse(toolText, out int toolThreshold) && SaveText.TryParse(energyText, out float energyThreshold))
            return new([.. deals.Split('^').Select(DailyDeal.TryParse).OfType<DailyDeal>()], minIndex, maxIndex, dealLength, fieldThreshold, shovelThreshold,
                shovelMinAmount, toolThreshold, energyThreshold);
        Log.Warning($"The deals of the day can't be read: \"{text}\".");
        return null;
    }
}
