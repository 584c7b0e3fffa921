using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>
/// Short films that players can watch for a reward. This class determines whether a film is available, how often it may be shown and what it
/// pays. Features check <see cref="IsAdAvailable"/>, call <see cref="ShowAd"/> and pay the reward in its callback.
/// </summary>
public sealed partial class AdsController
{
    static readonly PerRun<AdsController> current = new(static () => new());

    public static AdsController instance => current.Value;

    /// <summary>The places in the game where films are offered. The remote settings use the same names.</summary>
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
            BalancedCooldown = static () => BalanceableFactory.CreateRewardAdMedicineProductionCooldownBalanceable().GetBalancedValue(),
        },
        new(AdType.rewarded_ad_missed_daily_reward),
    }.ToDictionary(static config => config.Type);

    int adRewardMultiplier = DefaultAdRewardMultiplier;

    static bool IsFilmReady => OutsideServices.Current.Ads is { State: ServiceState.Online or ServiceState.Slow, Implementation.IsReady: true };

    public bool IsAdAvailable(AdType adType) => IsFilmReady && !IsAdOnCooldown(adType) && !IsAdOnDailyLimit(adType) && !IsShowingFilm;
    public bool IsAdOnCooldown(AdType adType) => adConfigs[adType].IsOnCooldown;
    public int GetSecondsToNextAd(AdType adType) => (int)adConfigs[adType].SecondsLeft;
    public bool IsAdOnDailyLimit(AdType adType) => adConfigs[adType].IsOnDailyLimit;

    /// <summary>Returns the size of the reward for watching a film, including the effects of special events.</summary>
    public int GetRewardAmount(AdType adType) => adType switch
    {
        AdType.rewarded_ad_billboard => BalanceableFactory.CreateDiamondsForAdsAmountBalanceable(GetRawRewardAmount(adType)).GetBalancedValue(),
        AdType.rewarded_ad_coins => BalanceableFactory.CreateCoinsForAdsAmountBalanceable(adRewardMultiplier).GetBalancedValue(),
        _ => GetRawRewardAmount(adType),
    };

    public int GetRawRewardAmount(AdType adType) => (int)adConfigs[adType].RewardAmount;

    /// <summary>Opens the popup that offers coins for watching a film. Set by the <c>RewardedAds</c> feature.</summary>
    public Action? ShowCoinOffer { get; set; }

    public bool IsShowingFilm => UIController.Current?.FindPopup<FilmPopUp>() is { IsVisible: true };

    /// <summary>
    /// Shows a film and calls back once if the player watches it to the end. The film counts towards the limits as soon as it starts. If no film
    /// is available, the player is told.
    /// </summary>
    /// <param name="onCancelled">Called when the player stops the film early.</param>
    public void ShowAd(AdType adType, Action onSuccess, Action? onCancelled = null)
    {
        if (!IsAdAvailable(adType) || UIController.Current is not { } hub)
        {
            BaseGameState.Display.ShowMessage(Toast.NoFilmNow);
            return;
        }
        adConfigs[adType].Increment();
        AnalyticsController.instance.ReportShowAd(adType);
        hub.Popup<FilmPopUp>().Open(OutsideServices.Current.Ads.Implementation.PlaceholderSeconds, () =>
        {
            Game.Instance.gameState().IncrementAdsWatched();
            onSuccess();
        }, onCancelled);
    }

    /// <summary>
    /// Applies the remote settings for one type of film. If a value is missing or isn't a number, the current one is kept, except for the
    /// multiplier for coins, which is reset.
    /// </summary>
    public static void SetAdConfig(IReadOnlyDictionary<string, object?> parameters)
    {
        if (!Enum.TryParse(GetText("adPoint"), out AdType type) || !Enum.IsDefined(type)) return;
        var config = instance.adConfigs[type];
        config.Cooldown = GetNumber("adCooldownSeconds") ?? config.Cooldown;
        config.DailyLimit = GetNumber("adDailyLimit") ?? config.DailyLimit;
        if (type == AdType.rewarded_ad_coins) instance.adRewardMultiplier = (int)(GetNumber("adRewardMultiplier") ?? DefaultAdRewardMultiplier);
        else config.RewardAmount = GetNumber("adRewardAmount") ?? config.RewardAmount;

        string? GetText(string name) => Convert.ToString(parameters.GetValueOrDefault(name), System.Globalization.CultureInfo.InvariantCulture);
        long? GetNumber(string name) => int.TryParse(GetText(name), System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
