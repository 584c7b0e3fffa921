namespace Wendmoor.LiveOps;

/// <summary>The decision service's names for situations in which it can send settings or messages.</summary>
public enum DecisionPoint
{
    test, game_loaded, game_reloaded, iap_shop_open, missing_resources_closed, timed_offer, starter_pack,
    rewarded_ad_billboard, rewarded_ad_bubbleboy, rewarded_ad_dailyquest, rewarded_ad_coins, hints_config, tutorial_config,
    kt_config, ad_billboard_config, ad_coins_config, ad_bubbleboy_config, ad_dailyquest_config, charity_day, loot_box_config,
    loot_box_open, iap_shop_sections_order, iap_shop_bundles, iap_shop_coins, ad_vitamin_collector_config, image,
    maternity_box_config, eventParameters, balanceParameters, dailyRewardNew, global_Events_Parametres,
    bundledRewardDefinition, fakedContributionConfig, giftsForLevel, ad_speedUpMedicine_config, caseTierRewards,
    diamondsFromTresures, miscellaneousConfigs, vip_ward_config, custom_offer_1, standardEventConfig, globalEventConfig,
    timed_config, partner_cross_promotion_config,
}
