namespace Wendmoor.LiveOps;

public sealed partial class DeltaDNAController
{
    /// <summary>
    /// The settings that don't belong to a particular feature. Each feature lists its own settings in <see cref="Feature.RemoteSettings"/>.
    /// </summary>
    static readonly (DecisionPoint Point, DecisionHandler Handler)[] GeneralSettings =
    [
        (DecisionPoint.balanceParameters, BalancableConfig.InitializeBalancable),
        (DecisionPoint.bundledRewardDefinition, BundledRewardDefinitionConfig.InstantiateConfig),
        (DecisionPoint.giftsForLevel, LevelUpGiftsConfig.InstantiateConfig),
        (DecisionPoint.miscellaneousConfigs, MiscellaneousDeltaConfig.Initialize),
        (DecisionPoint.ad_billboard_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_coins_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_bubbleboy_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_dailyquest_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_vitamin_collector_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_speedUpMedicine_config, AdsController.SetAdConfig),
    ];

    Routine? checkRoutine;

    /// <summary>
    /// Requests all remote settings. Calls <c>onSuccess</c> when all answers have arrived, or <c>onFailure</c> when a request has failed. The
    /// game continues in either case, because a feature without an answer keeps its current settings.
    /// </summary>
    public void RequestConfigs(Action? onSuccess = null, Action<Exception?>? onFailure = null)
    {
        checkRoutine?.Stop();
        DecisionPointCalss.RemoveFailed();
        foreach (var (point, handler) in GeneralSettings.Concat(AllFeatures.GatherRemoteSettings()))
            DecisionPointCalss.RequestConfig(point, handler);
        checkRoutine = Routines.Run(CheckConfigSuccess(onSuccess, onFailure), Segment.EndOfFrame);
    }

    static IEnumerator<float> CheckConfigSuccess(Action? onSuccess, Action<Exception?>? onFailure)
    {
        while (DecisionPointCalss.configList.Count > 0 && !DecisionPointCalss.atLestOnefailed) yield return Routines.NextFrame;
        if (DecisionPointCalss.atLestOnefailed) onFailure?.Invoke(null);
        else onSuccess?.Invoke();
    }
}
