using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Short films that the player may watch for a reward: whether there is one now, how often, and what it pays. Whoever offers one asks
/// <see cref="IsAdAvailable"/>, shows it with <see cref="ShowAd"/>, and pays when that calls back.
/// </summary>
public sealed partial class AdsController
{
    static readonly PerRun<AdsController> current = new(static () => new());

    public static AdsController instance => current.Value;

    /// <summary>What a film is watched for. The names are those of the remote settings.</summary>
    public enum AdType
    {
        rewarded_ad_billboard, rewarded_ad_bubbleboy, rewarded_ad_dailyquest, rewarded_ad_coins, rewarded_ad_vitamin_collector,
        rewarded_ad_medicine_production, rewarded_ad_missed_daily_reward,
    }

    const int DefaultAdRewardMultiplier = 10;

    readonly Dictionary<AdType, AdsConfig> adConfigs = new AdsConfig[]
    {
        new(AdType.rewarded_ad_billboard, cooldown: 180, rewardAmount: 1), new(AdType.rewarded_ad_coins, cooldown: 300, rewardAmount: 25),
        new(AdType.rewarded_ad_bubbleboy), new(AdType.rewarded_ad_dailyquest), new(AdType.rewarded_ad_vitamin_collector),
        new(AdType.rewarded_ad_medicine_production)
        {
            Tuned = static () => BalanceableFactory.CreateRewardAdMedicineProductionCooldownBalanceable().GetBalancedValue(),
        },
        new(AdType.rewarded_ad_missed_daily_reward),
    }.ToDictionary(static config => config.Type);

    int adRewardMultiplier = DefaultAdRewardMultiplier;

    static bool IsFilmReady => OutsideServices.Current.Ads is { State: ServiceState.Online or ServiceState.Slow, Behind.IsReady: true };

    public bool IsAdAvailable(AdType adType) => IsFilmReady && !IsAdOnCooldown(adType) && !IsAdOnDailyLimit(adType) && !IsShowing;
    public bool IsAdOnCooldown(AdType adType) => adConfigs[adType].IsOnCooldown;
    public int GetSecondsToNextAd(AdType adType) => (int)adConfigs[adType].SecondsLeft;
    public bool IsAdOnDailyLimit(AdType adType) => adConfigs[adType].IsOnDailyLimit;

    /// <summary>Diamonds at the billboard, coins in the shop; for the others as it is configured.</summary>
    public int GetRewardAmount(AdType adType) => adType switch
    {
        AdType.rewarded_ad_billboard => BalanceableFactory.CreateDiamondsForAdsAmountBalanceable(GetRawRewardAmount(adType)).GetBalancedValue(),
        AdType.rewarded_ad_coins => BalanceableFactory.CreateCoinsForAdsAmountBalanceable(adRewardMultiplier).GetBalancedValue(),
        _ => GetRawRewardAmount(adType),
    };

    public int GetRawRewardAmount(AdType adType) => (int)adConfigs[adType].RewardAmount;

    /// <summary>Shows how many coins a film would pay, and then the film; entered by the cinema.</summary>
    public Action? Invite { get; set; }

    /// <summary>A film is on, and nothing else may begin one.</summary>
    public bool IsShowing => UIController.Current?.KnownPopup<FilmPopUp>() is { IsVisible: true };

    /// <summary>Shows a film, and calls back once when it was watched to its end. It counts from the moment in which it begins.</summary>
    /// <param name="onCancelled">The player had enough of it.</param>
    public void ShowAd(AdType adType, Action onSuccess, Action? onCancelled = null)
    {
        if (!IsAdAvailable(adType) || UIController.Current is not { } hub)
        {
            BaseGameState.Display.Say(Toast.NoFilmNow);
            return;
        }
        adConfigs[adType].Increment();
        AnalyticsController.instance.ReportShowAd(adType);
        hub.Popup<FilmPopUp>().Open(OutsideServices.Current.Ads.Behind.SecondsToShow, () =>
        {
            Game.Instance.gameState().IncrementAdsWatched();
            onSuccess();
        }, onCancelled);
    }

    /// <summary>Takes over what a decision point says of one type of film. What it leaves out, or what is no number, stays as it is.</summary>
    public static void SetAdConfig(IReadOnlyDictionary<string, object?> parameters)
    {
        if (!Enum.TryParse(Text("adPoint"), out AdType type) || !Enum.IsDefined(type)) return;
        var config = instance.adConfigs[type];
        config.Cooldown = Number("adCooldownSeconds") ?? config.Cooldown;
        config.DailyLimit = Number("adDailyLimit") ?? config.DailyLimit;
        if (type == AdType.rewarded_ad_coins) instance.adRewardMultiplier = (int)(Number("adRewardMultiplier") ?? DefaultAdRewardMultiplier);
        else config.RewardAmount = Number("adRewardAmount") ?? config.RewardAmount;

        string? Text(string name) => Convert.ToString(parameters.GetValueOrDefault(name), System.Globalization.CultureInfo.InvariantCulture);
        long? Number(string name) => int.TryParse(Text(name), System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
