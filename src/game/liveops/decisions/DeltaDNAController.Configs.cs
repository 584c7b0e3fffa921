namespace Wendmoor.LiveOps;

// The remote settings of the features.
public sealed partial class DeltaDNAController
{
    /// <summary>Every point that is asked while the game loads, in order, and who reads the answer.</summary>
    static readonly (DecisionPoint Point, DecisionHandler Receiver)[] Configs =
    [
        (DecisionPoint.balanceParameters, BalancableConfig.InitializeBalancable),
        (DecisionPoint.bundledRewardDefinition, BundledRewardDefinitionConfig.InstantiateConfig),
        (DecisionPoint.giftsForLevel, LevelUpGiftsConfig.InstantiateConfig),
        (DecisionPoint.miscellaneousConfigs, MiscellaneousDeltaConfig.Initialize),
        (DecisionPoint.vip_ward_config, VipWardConfig.Initialize),
        (DecisionPoint.ad_billboard_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_coins_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_bubbleboy_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_dailyquest_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_vitamin_collector_config, AdsController.SetAdConfig),
        (DecisionPoint.ad_speedUpMedicine_config, AdsController.SetAdConfig),
        (DecisionPoint.dailyRewardNew, DailyRewardDeltaConfig.SaveUnparsedData),
        (DecisionPoint.partner_cross_promotion_config, CrossPromotionController.InitializeCampaign),
    ];

    Routine? checking;

    /// <summary>
    /// Asks for all settings and calls one of the two when every answer is here or one point has given up. The game goes on
    /// after either: a feature without an answer keeps its own defaults.
    /// </summary>
    public void RequestConfigs(Action? onSuccess = null, Action<Exception?>? onFailure = null)
    {
        checking?.Stop();
        DecisionPointCalss.BeginRound();
        foreach (var (point, receiver) in Configs)
            DecisionPointCalss.RequestConfig(point, receiver);
        checking = Routines.Run(CheckConfigSuccess(onSuccess, onFailure), Segment.EndOfFrame);
    }

    static IEnumerator<float> CheckConfigSuccess(Action? onSuccess, Action<Exception?>? onFailure)
    {
        while (DecisionPointCalss.configList.Count > 0 && !DecisionPointCalss.atLestOnefailed) yield return Routines.NextFrame;
        if (DecisionPointCalss.atLestOnefailed) onFailure?.Invoke(null);
        else onSuccess?.Invoke();
    }
}
