namespace Wendmoor.Core;

/// <param name="shouldBeLoaded">If false, the entry stays in the file but isn't used.</param>
public sealed record MockedParameter(string key, string value, bool shouldBeLoaded = true);

/// <summary>Lets developers replace responses from the decision service with values from <c>build.json</c>.</summary>
static class DeveloperMocks
{
    /// <summary>Returns the values to use instead of the decision service's answer; null if the answer isn't replaced.</summary>
    public static IReadOnlyDictionary<string, object?>? GetMockedAnswer(DecisionPoint point)
    {
        var build = DevelopGameParameters.Current;
        var (isOn, parameters) = point switch
        {
            DecisionPoint.balanceParameters => (build.UseMockedBalancables, build.mockedBalanceData),
            DecisionPoint.bundledRewardDefinition => (build.UseMockedBundledRewardDefinitions, build.mockedBundledDefinitions),
            DecisionPoint.giftsForLevel => (build.UseMockedGiftsPerLevel, build.mockedGiftsPerLevel),
            DecisionPoint.iap_shop_coins => (build.UseMockedIapShop, build.MockedIapShopCoins),
            DecisionPoint.iap_shop_sections_order => (build.UseMockedIapShop, build.MockedIapShopOrder),
            DecisionPoint.iap_shop_bundles => (build.UseMockedIapShop, build.MockedIapShopBundles),
            DecisionPoint.dailyRewardNew => (build.UseMockedDailyRewards, build.mockedDailyRewards),
            DecisionPoint.fakedContributionConfig => (build.UseMockedFakeContributionConfig, build.mockedFakeContributionConfig),
            DecisionPoint.ad_speedUpMedicine_config => (build.UseMockedAdSpeedUpOfMedicine, build.MockedAdSpeedUpOfMedicine),
            DecisionPoint.caseTierRewards => (build.UseMockedCaseTierPrize, build.MockedCaseTierRewards),
            DecisionPoint.diamondsFromTresures => (build.UseMockedDiamondFromTreasuresBool, build.MockedDiamondFromTreasuresBool),
            _ => (false, []),
        };
        if (!isOn) return null;
        Log.Info($"{point} answers with {parameters.Length} values from build.json.");
        return parameters.Where(static parameter => parameter.shouldBeLoaded)
            .ToDictionary(static parameter => parameter.key, static parameter => (object?)parameter.value);
    }
}
