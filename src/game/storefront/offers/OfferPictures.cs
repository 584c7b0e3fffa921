namespace Wendmoor.Storefront;

/// <summary>The pictures of packs whose settings name a decision point for them. A card isn't shown until its picture has arrived.</summary>
public sealed class OfferPictures
{
    static readonly PerRun<OfferPictures> current = new(static () => new());

    readonly Dictionary<string, string> known = [];

    public static string? Of(OfferCard offer) => offer.IsCreative() ? current.Value.known.GetValueOrDefault(offer.DecisionPoint) : "";

    /// <summary>Requests all pictures, because a decision point may have another one today.</summary>
    public static void Fetch()
    {
        var pictures = current.Value.known;
        var points = IAPShopConfig.bundles.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint!)
            .Concat(IAPShopConfig.coinPackages.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint));
        foreach (var point in points)
            DecisionPointCalss.RequestImageMessage(point, message => { if (message is not null) pictures[point] = message.Picture; });
    }
}
