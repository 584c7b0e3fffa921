namespace Wendmoor.LiveOps;

/// <summary>Videos that the player may watch for a reward.</summary>
public sealed partial class AdsController
{
    /// <summary>What a video is watched for. The names are those of the remote settings.</summary>
    public enum AdType
    {
        rewarded_ad_billboard, rewarded_ad_bubbleboy, rewarded_ad_dailyquest, rewarded_ad_coins, rewarded_ad_vitamin_collector,
        rewarded_ad_medicine_production, rewarded_ad_missed_daily_reward,
    }
}
