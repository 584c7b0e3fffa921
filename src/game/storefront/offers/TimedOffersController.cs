using Wendmoor.Platform.Storage;

namespace Wendmoor.Storefront;

/// <summary>An offer whose picture and products have been received.</summary>
public sealed record TimedOfferNew(string decisionPoint, int offerOrderNo, int timedOfferEndDate, int timedOfferPriority, ImageMessage Message)
{
    public int SecondsLeft => timedOfferEndDate - (int)ServerTime.getTime();
}

/// <summary>
/// The time-limited offers that are available now. After the hospital has been loaded, one of them may open automatically. Offers with different
/// priorities take turns.
/// </summary>
public sealed class TimedOffersController
{
    const string LastShownTimeKey = "TimedOfferOnLoadTime", LastPriorityKey = "TimedOfferOnLoadPriority", LastCampaignKey = "TimedOfferOnLoadCampaignID";

    /// <summary>Players below this level are still learning how to play, so no offer is shown to them.</summary>
    public const int FirstLevel = 6;

    readonly List<TimedOfferNew> offers = [];
    readonly HashSet<string> pendingRequests = [];

    public event Action? onTimedOffersUpdated;

    /// <summary>The current offers, in the order in which they are shown.</summary>
    public IReadOnlyList<TimedOfferNew> timedOffers => offers;

    static int Now => (int)ServerTime.getTime();

    /// <summary>Requests the picture and the products of each current offer that hasn't been received and isn't already being requested.</summary>
    public void FetchTimedOffers()
    {
        foreach (var info in TimedOffersDeltaConfig.timedOffersDecisionPoints)
        {
            if (info.offerEndDate <= Now || offers.Exists(offer => offer.decisionPoint == info.offerDecisionPoint)
                || !pendingRequests.Add(info.offerDecisionPoint))
                continue;
            DecisionPointCalss.RequestImageMessage(info.offerDecisionPoint, message =>
            {
                pendingRequests.Remove(info.offerDecisionPoint);
                if (message is null || BaseGameState.Current is null || info.offerEndDate <= Now
                    || !message.Products.Any() || !message.Products.All(IAPController.instance.HasContents))
                    return;
                offers.Add(new(info.offerDecisionPoint, info.offerOrderNo, info.offerEndDate, info.offerPriority, message));
                offers.Sort(static (a, b) => a.offerOrderNo.CompareTo(b.offerOrderNo));
                Listeners.Notify(onTimedOffersUpdated);
            });
        }
    }

    public void RemoveExpired()
    {
        if (offers.RemoveAll(static offer => offer.SecondsLeft <= 0) == 0) return;
        Listeners.Notify(onTimedOffersUpdated);
        FetchTimedOffers();
    }

    /// <summary>Removes offers that contain the bought product. If there were any, requests the current offers again.</summary>
    public void OnIAPSuccessBought(string productId)
    {
        if (offers.RemoveAll(offer => offer.Message.Products.Contains(productId)) == 0) return;
        Listeners.Notify(onTimedOffersUpdated);
        FetchTimedOffers();
    }

    // Opening automatically -----------------------------------------------------------------------------------------------

    static string CampaignID => TimedOffersDeltaConfig.currentTimedOffersConfigID;
    static bool IsNewCampaign => Preferences.GetString(LastCampaignKey) != CampaignID;

    IEnumerable<TimedOfferNew> AutomaticOffers => offers.Where(static offer => offer.timedOfferPriority >= 0);

    /// <summary>Whether an offer is due to open automatically.</summary>
    public bool IsOfferDue =>
        AutomaticOffers.Any() && Now - (IsNewCampaign ? 0 : StoredTime.GetValidPastTime(LastShownTimeKey, Now)) >= TimedOffersDeltaConfig.showOnLoadInterval;

    static void RememberShownOffer(int priority)
    {
        Preferences.SetString(LastCampaignKey, CampaignID);
        Preferences.SetInt(LastShownTimeKey, Now);
        Preferences.SetInt(LastPriorityKey, priority);
        Preferences.Flush();
    }

    static int LastShownPriority => IsNewCampaign ? -1 : Preferences.GetInt(LastPriorityKey, defaultValue: -1);

    /// <returns>The offer that opens automatically now, or null if none is due.</returns>
    public TimedOfferNew? TakeNextDueOffer()
    {
        if (!IsOfferDue) return null;
        var lastPriority = LastShownPriority;
        var offersByPriority = AutomaticOffers.ToLookup(static offer => offer.timedOfferPriority);
        var dueOffers = offersByPriority.Where(group => group.Key > lastPriority).MinBy(static group => group.Key)
            ?? offersByPriority.MinBy(static group => group.Key)!;
        var next = Engine.Current.VisualRandom.Pick([.. dueOffers]);
        RememberShownOffer(next.timedOfferPriority);
        return next;
    }
}
