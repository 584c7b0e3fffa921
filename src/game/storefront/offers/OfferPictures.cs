namespace Wendmoor.Storefront;

/// <summary>The pictures that the decision service provides for some packs. These packs aren't shown until their pictures have arrived.</summary>
public sealed class OfferPictures
{
    static readonly PerRun<OfferPictures> current = new(static () => new());

    readonly Dictionary<string, string> pictures = [];

    /// <summary>
    /// Returns the picture that the decision service has provided for an offer. Null if it hasn't provided one yet, and empty if the offer's card
    /// has a picture of its own.
    /// </summary>
    public static string? Of(OfferCard offer) => offer.IsCreative() ? current.Value.pictures.GetValueOrDefault(offer.DecisionPoint) : "";

    /// <summary>Requests all pictures. This is repeated every day, because the service may return different ones.</summary>
    public static void Fetch()
    {
        var pictures = current.Value.pictures;
        var points = IAPShopConfig.bundles.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint!)
            .Concat(IAPShopConfig.coinPackages.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint));
        foreach (var point in points)
            DecisionPointCalss.RequestImageMessage(point, message => { if (message is not null) pictures[point] = message.Picture; });
    }
}
