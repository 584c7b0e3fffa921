using System.Globalization;

namespace Wendmoor.Storefront;

/// <summary>
/// The current offers. The remote settings describe them as <c>"offer_tea": "name of the picture in the decision service;position among the
/// offers;end in seconds since 1970;order in which it opens automatically"</c>.
/// </summary>
public sealed class TimedOffersDeltaConfig
{
    const string OFFER_PARAM_PREFIX = "offer_", UI_BADGE_PARAM = "main_UI_badge", SHOW_ON_LOAD_INTERVAL_PARAM = "interval_for_offers";

    public const string DefaultBadge = "-";

    static readonly PerRun<TimedOffersDeltaConfig> current = new(static () => new());

    readonly List<OfferInfo> offers = [];

    /// <param name="offerDecisionPoint">The name under which the decision service provides the picture. It also identifies the offer.</param>
    /// <param name="offerEndDate">In seconds since 1970.</param>
    /// <param name="offerPriority">The order in which offers open automatically. Offers with a negative number never open automatically.</param>
    public sealed record OfferInfo(string offerDecisionPoint, int offerOrderNo, int offerEndDate, int offerPriority);

    public static IReadOnlyList<OfferInfo> timedOffersDecisionPoints => current.Value.offers;

    /// <summary>
    /// The minimum time in seconds before another offer of the same campaign opens automatically. Unless this is set remotely, no offer opens
    /// automatically.
    /// </summary>
    public static int showOnLoadInterval { get => current.Value.interval; private set => current.Value.interval = value; }

    /// <summary>The id of the current campaign.</summary>
    public static string currentTimedOffersConfigID { get => current.Value.campaign; private set => current.Value.campaign = value; }

    /// <summary>
    /// The name under which the decision service provides the picture for the button that opens the offers, or <see cref="DefaultBadge"/> for the
    /// game's own picture.
    /// </summary>
    public static string timedOfferUIBadge { get => current.Value.badge; private set => current.Value.badge = value; }

    int interval = int.MaxValue;
    string campaign = "", badge = DefaultBadge;

    static int Now => (int)ServerTime.getTime();

    public static void Initialize(IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.GetValueOrDefault("eventParams") is IReadOnlyDictionary<string, object?> response
            && response.TryGetValue("responseEngagementID", out var id)) currentTimedOffersConfigID = ToText(id);
        // Offers that have ended are removed, because the next ones may have the same names.
        current.Value.offers.RemoveAll(static offer => offer.offerEndDate <= Now);
        foreach (var (key, value) in parameters)
            if (key == UI_BADGE_PARAM) timedOfferUIBadge = ToText(value);
            else if (key == SHOW_ON_LOAD_INTERVAL_PARAM && SaveText.TryParse(ToText(value), out int seconds)) showOnLoadInterval = seconds;
            else if (key.StartsWith(OFFER_PARAM_PREFIX, StringComparison.Ordinal)) AddOffer(ToText(value));
    }

    static void AddOffer(string text)
    {
        if (text.Split(';') is not [var point, var orderText, var endText, .. var more] || !SaveText.TryParse(orderText, out int order))
        {
            Log.Error($"The offer \"{text}\" can't be read and is left out.");
            return;
        }
        var offers = current.Value.offers;
        if (offers.Exists(offer => offer.offerDecisionPoint == point) || !SaveText.TryParse(endText, out int end) || end <= Now) return;
        offers.Add(new(point, order, end, more.Length == 0 ? int.MaxValue : SaveText.TryParse(more[0], out int priority) ? priority : 0));
    }

    static string ToText(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
