using System.Globalization;
using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

// These classes stand in for two services that measure how many players an advertisement has brought. As the services aren't connected, the data
// for them is recorded with the other events.

/// <summary>Records a copy of most events, with all values as strings.</summary>
public static class AppsFlyerController
{
    public static void ReportEvent(string eventName, EventParameters? par = null) => OutsideServices.Current.Analytics.Implementation.Record("af_" + eventName,
        new OrderedDictionary<string, object?>(
            (par ?? []).Select(static each => KeyValuePair.Create(each.Key, (object?)(Convert.ToString(each.Value, CultureInfo.InvariantCulture) ?? "")))));

    public static void ReportTransactionIAP(IAPResult result, StoreProduct product, string? transaction = null)
    {
        var parameters = new EventParameters();
        if (result is IAPResult.PURCHASE) parameters["transID"] = transaction;
        parameters["Status"] = result;
        parameters["localName"] = result is IAPResult.PURCHASE ? Texts.Get(product.Title) : product.Id;
        if (result is IAPResult.PURCHASE) parameters["localPrize"] = product.PriceAmount;
        ReportEvent(nameof(EconomySource.IAP), parameters);
    }
}

/// <summary>Records purchases and a few milestones.</summary>
public static class TenjinController
{
    /// <summary>Counters are reported whenever they reach a multiple of this number.</summary>
    public const int ReportInterval = 10;

    public static void ReportAdsWatched(int adsWatched) => Send("ads_watched", adsWatched);
    public static void ReportHelpsCounter(int helpsCounter) => Send("helps_amount", helpsCounter);

    /// <summary>Reports a purchase, except in test builds, where purchases don't count.</summary>
    public static void ReportIAP(StoreProduct product)
    {
        if (DevelopGameParameters.Current.TenjinTestBuild) return;
        OutsideServices.Current.Analytics.Implementation.Record("purchase", new Dictionary<string, object?>
        {
            ["product"] = product.Id, ["currency"] = product.Currency, ["quantity"] = 1, ["price"] = (double)product.PriceAmount,
        });
    }

    public static void SendFirstPurchaseEvent() => OutsideServices.Current.Analytics.Implementation.Record("FirstPurchase", new Dictionary<string, object?>());
    public static void ReportFBInvite(int level) => Send("invite_fb_friends_on_level", level);

    /// <summary>Reports the first ten levels, and then every fifth level up to 110.</summary>
    public static void ReportLevelUp(int level)
    {
        if (level is < 1 or > 110 || level > 10 && level % 5 != 0) return;
        Send("level" + level.ToString(CultureInfo.InvariantCulture), (int)Game.Instance.gameState().GetGameplayTimer());
    }

    static void Send(string name, int value) =>
        OutsideServices.Current.Analytics.Implementation.Record(name, new Dictionary<string, object?> { ["value"] = value.ToString(CultureInfo.InvariantCulture) });
}
