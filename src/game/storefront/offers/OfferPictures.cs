namespace Wendmoor.Storefront;

/// <summary>The pictures of packs that are sold for money. Until one has come its card stays away.</summary>
public sealed class OfferPictures
{
    static readonly PerRun<OfferPictures> current = new(static () => new());

    readonly Dictionary<string, string> known = [];

    public static string? Of(OfferCard offer) => offer.IsCreative() ? current.Value.known.GetValueOrDefault(offer.DecisionPoint) : "";

    /// <summary>Asks for all of them: a point may have another picture today.</summary>
    public static void Fetch()
    {
        var pictures = current.Value.known;
        var points = IAPShopConfig.bundles.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint!)
            .Concat(IAPShopConfig.coinPackages.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint));
        foreach (var point in points)
            DecisionPointCalss.RequestImageMessage(point, message => { if (message is not null) pictures[point] = message.Picture; });
    }
}
