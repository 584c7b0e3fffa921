namespace Wendmoor.Market;

/// <param name="discount">The fraction of the usual price that the deal costs.</param>
public sealed record DailyDeal(MedicineRef item, int amount, float discount)
{
    /// <summary>The usual price of the whole amount, in diamonds.</summary>
    public int OldPrice => item.Entry.diamondPrice * amount;

    public int Price => (int)MathF.Round(discount * OldPrice);

    public bool IsEnergy => item.type == MedicineType.Fake;

    public override string ToString() => SaveText.Join('%', item, amount, discount);

    /// <summary>Reads a text such as "Special(3)%2%0.5". Returns null if it doesn't describe a valid deal.</summary>
    public static DailyDeal? TryParse(string text) =>
        text.Split('%') is [var name, var count, var share] && MedicineRef.Parse(name) is { } item && SaveText.TryParse(count, out int amount)
            && SaveText.TryParse(share, out float discount)
        && amount > 0 && discount is > 0 and <= 1 ? new(item, amount, discount) : null;
}

/// <summary>
/// The possible deals of the day, and the rules for choosing one. In the remote settings, the deals come first, then a number that isn't used,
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
        if (text.Split('!') is [var deals, var chance, var shovel, var tool, var energy]
            && chance.Split('%') is [_, var first, var last, var length] && shovel.Split('%') is [var fields, var few, var least]
            && SaveText.TryParse(first, out int from) && SaveText.TryParse(last, out int to) && from >= 0 && to >= from
            && SaveText.TryParse(length, out int seconds)
            && seconds > 0
            && SaveText.TryParse(fields, out int patches) && SaveText.TryParse(few, out int shovels) && SaveText.TryParse(least, out int leastShovels)
            && SaveText.TryParse(tool, out int tools) && SaveText.TryParse(energy, out float times))
            return new([.. deals.Split('^').Select(DailyDeal.TryParse).OfType<DailyDeal>()], from, to, seconds, patches, shovels, leastShovels, tools, times);
        Log.Warning($"The deals of the day can't be read: \"{text}\".");
        return null;
    }
}
