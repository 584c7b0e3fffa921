namespace Wendmoor.Balance;

/// <summary>
/// Provides the shop's packs and the settings from the remote configuration, a database row that the loading scene fetches. Until then, the
/// defaults are used, so that features can use this class at any time.
/// </summary>
public sealed partial class BundleManager
{
    static readonly PerRun<BundleManager> current = new(() => new());

    public static BundleManager Instance => current.Value;

    /// <summary>The row of remote configuration, or null until the loading scene has fetched it.</summary>
    public ConfigModel? config { get; set; }

    public AssetBundle? fontsBundle { get; set; }

    static ConfigModel? RemoteConfig => Instance.config;

    public static bool TakeDefault() => RemoteConfig is null;

    // Features and links ------------------------------------------------------------------------------------------------

    public static bool IsMaternityWardFeatureEnabled() => RemoteConfig?.IsMaternityWardFeatureEnabled() ?? true;
    public static IReadOnlyDictionary<string, int> GetItemsRequiredToUnlockMaternity() =>
        RemoteConfig?.ItemsRequiredToUnlockMaternity ?? ItemsRequiredToUnlockMaternity;
    public static bool IsTreatmentHelpSummaryPopupEnabled() => RemoteConfig?.TreatmentHelpSummaryPopupEnabled ?? true;
    public static bool OpenShopAlwaysOnTop() => RemoteConfig?.OpenShopAlwaysOnTop ?? false;
    public static bool IsKtPlayLoggingEnabled() => RemoteConfig?.ktPlayLoggingEnabled ?? true;
    public static bool AddAdsRewardFromSaveLogic() => RemoteConfig?.AddAdsRewardFromSaveLogic ?? false;
    public static bool IsPreloaderBeforeAdsEnabled() => RemoteConfig?.PreloaderBeforeAdsEnabled ?? true;
    public static bool IsParticlesInGameEnabled() => RemoteConfig?.IsParticlesInGameEnabled() ?? false;
    public static int GetDiamondLimitToShowSpendDiamondConfirmation() =>
        RemoteConfig?.DiamondLimitToShowSpendConfirmation ?? DiamondSpendLimitToShowConfirmationDefault;

    /// <summary>
    /// Returns the address of the service that suggests random friends; empty if there is none. The caller has to append the player's level.
    /// </summary>
    public static string RandomFriendsURL() => RemoteConfig?.SocialRandomFriendsGetURL ?? BackendSettings.Current.RandomFriendsAddress;

    /// <summary>
    /// Returns the address of the service that provides the player's friend code; empty if there is none. The caller has to append the save id.
    /// </summary>
    public static string PersonalFriendCodeURL() => RemoteConfig?.SocialPersonalFriendCodeURL ?? BackendSettings.Current.FriendCodeAddress;

    public static string GetCharityFoundationUrl() => RemoteConfig?.CharityFoundationUrl ?? BackendSettings.Current.CharityAddress;

    static readonly Dictionary<string, int> ItemsRequiredToUnlockMaternity = new() { ["Special(1)"] = 20, ["Special(2)"] = 20 };
    const int DiamondSpendLimitToShowConfirmationDefault = 1;

    // Friends, gifts and the market -------------------------------------------------------------------------------------

    public static int GetSocialRequestTimeoutEPOCH() => RemoteConfig?.SocialRequestTimeoutEPOCH ?? 259200;
    public static int GetSocialFriendsPoolinSeconds() => RemoteConfig?.SocialFriendsPoolinSeconds ?? 10;
    public static int RandomFriendsReload() => RemoteConfig?.SocialRandomFriendsReloadTimeEPOCH ?? 120;
    public static int RandomFriendsLimit() => RemoteConfig?.SocialRandomFriendsDisplayLimit ?? 10;
    public static int GetCooldownToSendGiftToSpecificFriendInMinutes() => RemoteConfig?.CooldownToSendGiftToSpecificFriendInMinutes ?? 1440;
    public static int GetAddWiseGiftIntervalInHours() => RemoteConfig?.AddWiseGiftIntervalInHours ?? 48;
    public static int GetGiftsRefreshIntervalInSeconds() => NullIfUnset(RemoteConfig?.GiftsRefreshIntervalInSeconds) ?? 120;
    public static int GetGiftsToSendRefreshIntervalInSeconds() => NullIfUnset(RemoteConfig?.GiftsToSendRefreshIntervalInSeconds) ?? 10;
    public static int GetGiftsMax() => Math.Clamp(NullIfUnset(RemoteConfig?.GiftsMax) ?? 5, 1, 50);
    public static string? GetGiftRewardGeneratorData() => RemoteConfig?.GiftRewardGeneratorData;
    public static int GetGiftsFeatureMinLevel() => NullIfUnset(RemoteConfig?.GiftsFeatureMinLevel) ?? 6;
    public static int GetGlobalOffersInitSlotsCount() => RemoteConfig?.GlobalOffersInitSlotsCount ?? 8;
    public static int GetGlobalOffersMaxSlotsCount() => RemoteConfig?.GlobalOffersMaxSlotsCount ?? 16;
    public static int GetFriendsOffersInitSlotsCount() => RemoteConfig?.FriendsOffersInitSlotsCount ?? 8;
    public static int GetFriendsOffersMaxSlotsCount() => RemoteConfig?.FriendsOffersMaxSlotsCount ?? 16;
    public static bool CheckingGlobalOffersState() => RemoteConfig?.GlobalOffersCheckingOfferState ?? false;

    /// <summary>Returns the parameters for the price of the next offer slot on the market's board, or null if they aren't all set remotely.</summary>
    public static GlobalOfferSlotAlgorithmParams? GetParamsToBuyNewSlotAlgorithm() =>
        RemoteConfig is { GlobalOffersParamX: not -1, GlobalOffersParamA: not -1, GlobalOffersParamC: not -1 } row
            ? new GlobalOfferSlotAlgorithmParams(row.GlobalOffersParamX, row.GlobalOffersParamA, row.GlobalOffersParamC) : null;

    public sealed record GlobalOfferSlotAlgorithmParams(float X, int A, int C);

    // Packs of the shop -------------------------------------------------------------------------------------------------

    readonly Lazy<SuperBundleManager> bundles = new(SuperBundleManager.Read);

    public static IReadOnlyList<SuperBundlePackage> GetActivePackages() => Instance.bundles.Value.GetActivePackages();

    /// <param name="key">The id under which the shop sells the pack.</param>
    public static SuperBundlePackage? GetPackage(string key) => Instance.bundles.Value.GetPackage(key);

    // Levels, boosters, goals and deliveries ----------------------------------------------------------------------------

    public static int GetMastershipMinLevel() => NullIfUnset(RemoteConfig?.MastershipMinLevel) ?? 15;

    /// <summary>Returns the mastery settings for a type of room or machine as text, or null if they aren't set remotely.</summary>
    public static string? GetMasterySettings(string tag) =>
        RemoteConfig?.MasterySystemConfig?.GetValueOrDefault(tag) ?? (tag == "VitaminMaker" && RemoteConfig?.VitaminMakerMastershipConfig is { Length: > 0 } text ? text : null);

    public static int GetDiamondAmountPerLevelUpAfter50() => RemoteConfig?.DiamondAmountPerLevelUpAfter50 ?? 3;
    public static float GetGoldFactorForLevelUpRewardAfter50() => RemoteConfig?.GoldFactorForLevelUpRewardAfter50 ?? 5;
    public static int GetObjectivesDocParam(string Tag) => GetValueOr(RemoteConfig?.ObjectivesDocParam, Tag, 10);
    public static int GetBoosterPrice(string key) => GetValueOr(RemoteConfig?.BoostersPrice, key, -1);
    public static string? GetCampaignData(string name) => RemoteConfig?.Campaigns?.GetValueOrDefault(name);
    public static int GetPackagesIntervalsCount() => Math.Max(RemoteConfig?.PackageIntervals?.Count ?? 0, 1);

    /// <summary>
    /// Returns the waiting time for one of the courier's small boxes, in seconds. The id is the box's number, counted from 0. All boxes after the
    /// last defined one take as long as that one.
    /// </summary>
    public static int GetPackageInterval(int id) =>
        RemoteConfig?.PackageIntervals is { Count: > 0 } intervals ? intervals[Math.Clamp(id, 0, intervals.Count - 1)] : 21600;

    /// <summary>Returns the size of a download in megabytes, or 0 if it isn't known.</summary>
    public static float GetAssetBundleSizesByName(string? assetBundleName) =>
        string.IsNullOrEmpty(assetBundleName) ? 0 : (RemoteConfig?.AssetBundleSizes ?? defaultAssetBundleSize).GetValueOrDefault(assetBundleName);

    static readonly Dictionary<string, float> defaultAssetBundleSize = new() { ["main_scene_ab"] = 32, ["maternity_scene_ab"] = 28, ["fonts_ab"] = 6.5f };

    /// <summary>Returns the value, or null if it is -1, which means "not set" in the remote configuration.</summary>
    static int? NullIfUnset(int? value) => value is -1 ? null : value;

    static T GetValueOr<T>(Dictionary<string, T>? table, string key, T defaultValue) =>
        table is not null && table.TryGetValue(key, out var value) ? value : defaultValue;
}
