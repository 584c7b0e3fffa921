namespace Wendmoor.Storefront;

/// <summary>The pictures of packs that are sold for money. Until one has come its card stays away.</summary>
public sealed class OfferPictures
{
    static readonly PerRun<OfferPictures> current = new(static () => new());

    readonly Dictionary<string, string> known = [];

    public static string? Of(OfferCard offer) => offer is CreativeOfferCard pack ? current.Value.known.GetValueOrDefault(pack.DecisionPoint) : "";

    /// <summary>Asks for those that are missing.</summary>
    public static void Fetch()
    {
        var pictures = current.Value.known;
        foreach (var point in IAPShopConfig.bundles.Values.Where(static data => data.IsCreative).Select(static data => data.decisionPoint!))
            if (!pictures.ContainsKey(point))
                DecisionPointCalss.RequestImageMessage(point, message => { if (message is not null) pictures[point] = message.Picture; });
    }
}
