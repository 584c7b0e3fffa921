using System.Globalization;

namespace Wendmoor.Storefront;

// These names are used in the remote settings and in reports.
public enum IAPShopBundleID
{
    bundleBreastCancerDeal = 0, bundlePositiveEnergy50 = 1, bundleShovels9 = 2, bundleSpecialPack = 3, bundleSuperBundle4 = 4, bundleTapjoy = 5,
    bundleCreative1 = 6, bundleCreative2 = 7, bundleCreative3 = 8, bundleCreative4 = 9, bundleCreative5 = 10,
    bundleCreative6 = 11, bundleCreative7 = 12, bundleCreative8 = 13, bundleCreative9 = 14, bundleCreative10 = 15,
}

public enum IAPShopCoinPackageID
{
    packOfCoinsForVideo = 0, packOfCoins1 = 1, packOfCoins2 = 2, packOfCoins3 = 3, packOfCoins4 = 4,
    packOfCoins5 = 5, packOfCoins6 = 6
}

public enum IAPShopBundleColor { none = 0, yellow = 1, green = 2, red = 3 }

/// <summary>
/// A pack on a shelf. The remote settings describe it as <c>position among the packs;position among the special offers;price in
/// diamonds;colour;product;decision point for the picture</c>. If a position is -1, the pack isn't shown in that section.
/// </summary>
public sealed record IAPShopBundleData(
    IAPShopBundleID ID, int orderInFeaturesSection, int orderInSpecialOffersSection, int costInDiamonds,
    IAPShopBundleColor color = IAPShopBundleColor.none, string? iapProductId = null, string? decisionPoint = null)
{
    /// <summary>Whether the settings name both a product and a picture from the decision service.</summary>
    public bool IsCreative => !string.IsNullOrEmpty(iapProductId) && !string.IsNullOrEmpty(decisionPoint);

    public static IAPShopBundleData? Parse(string unparsedData, IAPShopBundleID ID)
    {
        if (unparsedData.Split(';') is not [var features, var offers, var diamonds, .. var more]) return IAPShopConfig.LogIncompleteData<IAPShopBundleData>();
        var color = IAPShopBundleColor.none;
        if (more.Length > 0 && !SaveText.TryParse(more[0], out color)) Log.Error($"\"{more[0]}\" isn't a colour of the shop");
        return new(ID, IAPShopConfig.ParseInt(features), IAPShopConfig.ParseInt(offers), IAPShopConfig.ParseInt(diamonds), color, more.ElementAtOrDefault(1),
            more.ElementAtOrDefault(2));
    }
}

/// <summary>
/// A pack of coins. The remote settings describe it as <c>position;price in diamonds;multiplier;product;decision point for the picture</c>. If
/// there is no product and the pack is sold for diamonds, the number of coins is a base amount times the multiplier.
/// </summary>
public sealed record IAPShopCoinPackageData(IAPShopCoinPackageID ID, int order, int costInDiamonds, float multiplier, string iapProductId = "",
    string decisionPoint = "")
{
    public bool IsCreative => decisionPoint.Length > 0;

    public static IAPShopCoinPackageData? Parse(string unparsedData, IAPShopCoinPackageID ID) =>
        unparsedData.Split(';') is [var order, var diamonds, var multiplier, .. var more]
            ? new(ID, IAPShopConfig.ParseInt(order), IAPShopConfig.ParseInt(diamonds), float.Parse(multiplier, CultureInfo.InvariantCulture),
            more.ElementAtOrDefault(0)
                ?? "", more.ElementAtOrDefault(1) ?? "")
            : IAPShopConfig.LogIncompleteData<IAPShopCoinPackageData>();
}

/// <summary>
/// The remote settings that determine what the shop sells and in which order. Unknown entries are logged and left out. If an entry is incomplete,
/// it and all later entries are ignored.
/// </summary>
public sealed class IAPShopConfig
{
    static readonly PerRun<IAPShopConfig> current = new(static () => new());

    readonly OrderedDictionary<IAPShopSection, int> sectionPositions = [];
    readonly OrderedDictionary<IAPShopBundleID, IAPShopBundleData> packs = [];
    readonly OrderedDictionary<IAPShopCoinPackageID, IAPShopCoinPackageData> coins = [];

    /// <summary>The position of each section in the shop, with the lowest number at the top. A section with -1 is hidden.</summary>
    public static IReadOnlyDictionary<IAPShopSection, int> sections => current.Value.sectionPositions;
    public static IReadOnlyDictionary<IAPShopBundleID, IAPShopBundleData> bundles => current.Value.packs;
    public static IReadOnlyDictionary<IAPShopCoinPackageID, IAPShopCoinPackageData> coinPackages => current.Value.coins;

    public static void InitializeSections(IReadOnlyDictionary<string, object?> parameters)
    {
        var table = current.Value.sectionPositions;
        table.Clear();
        foreach (var (key, value) in parameters)
            if (!SaveText.TryParse(key, out IAPShopSection section)) Log.Error($"The shop has no shelf \"{key}\"");
            else if (SaveText.TryParse(ToText(value), out int position)) table[section] = position;
            else return;
    }

    public static void InitializeBundles(IReadOnlyDictionary<string, object?> parameters) =>
        ReadSettings(current.Value.packs, parameters, IAPShopBundleData.Parse);
    public static void InitializeCoinsPackages(IReadOnlyDictionary<string, object?> parameters) =>
        ReadSettings(current.Value.coins, parameters, IAPShopCoinPackageData.Parse);

    static void ReadSettings<TKey, T>(OrderedDictionary<TKey, T> table, IReadOnlyDictionary<string, object?> parameters, Func<string, TKey, T?> parse)
        where TKey : struct, Enum where T : class
    {
        table.Clear();
        foreach (var (key, value) in parameters)
        {
            if (!SaveText.TryParse(key, out TKey id))
            {
                Log.Error($"The shop doesn't know \"{key}\"");
                continue;
            }
            try
            {
                if (parse(value as string ?? throw new FormatException("It isn't a text."), id) is not { } entry) return;
                table[id] = entry;
            }
            catch (Exception exception) when (exception is FormatException or OverflowException) { Log.Error($"{key}: {exception.Message}"); }
        }
    }

    static string ToText(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    internal static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    internal static T? LogIncompleteData<T>() where T : class
    {
        Log.Error("Incomplete Data");
        return null;
    }
}
