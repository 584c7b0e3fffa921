namespace Wendmoor.Tests;

public sealed class BundleManagerTests
{
    static readonly MedicineRef vitamin = new(MedicineType.Vitamins, 1);

    [Fact]
    public void Every_number_has_a_default_until_the_row_sets_it()
    {
        using var engine = new Engine();
        Assert.Equal((5, 259200, 15, 6.5f), (BundleManager.GetGiftsMax(), BundleManager.GetSocialRequestTimeoutEPOCH(),
            BundleManager.GetMastershipMinLevel(), BundleManager.GetAssetBundleSizesByName("fonts_ab")));
        Assert.Null(BundleManager.GetObjectiveRewardFactor());

        var row = BundleManager.Instance.config = new ConfigModel { AssetBundleSizes = new() { ["other"] = 1 } };
        Assert.Equal((5, 0, 15, 0f), (BundleManager.GetGiftsMax(), BundleManager.GetSocialRequestTimeoutEPOCH(),
            BundleManager.GetMastershipMinLevel(), BundleManager.GetAssetBundleSizesByName("fonts_ab")));

        row.MastershipMinLevel = 20;
        row.ObjectiveRewardFactor1 = new() { ["expAdder"] = 11 };
        row.GlobalOffersParamA = 2;
        row.GlobalOffersParamC = 3;
        Assert.Equal(20, BundleManager.GetMastershipMinLevel());
        Assert.Equal(new AlgorithmHolder.ObjectiveRewardFactorHolder(expAdder: 11), BundleManager.GetObjectiveRewardFactor());
        Assert.Null(BundleManager.GetParamsToBuyNewSlotAlgorithm());
        row.GlobalOffersParamX = 0.5f;
        Assert.Equal(new(0.5f, 2, 3), BundleManager.GetParamsToBuyNewSlotAlgorithm());
    }

    [Theory]
    [InlineData(null, 60)]
    [InlineData(120, 30)]
    [InlineData(0, 0)]
    public void The_vitamins_per_hour_follow_from_the_seconds_per_vitamin(int? seconds, float expected)
    {
        using var engine = new Engine();
        var productionTimes = new Dictionary<string, int>();
        if (seconds is { } secondsPerVitamin) productionTimes["Vitamins(1)"] = secondsPerVitamin;
        BundleManager.Instance.config = new ConfigModel { VitaminsProductionTime = productionTimes };
        Assert.Equal(expected, BundleManager.GetStartingVitaminFillRatio(vitamin));
    }

    [Fact]
    public void The_upgrades_of_a_vitamin_need_a_setting_for_its_collecting_step_too()
    {
        using var engine = new Engine();
        var row = BundleManager.Instance.config = new ConfigModel { VitaminsDeltaCapacityUpgrade = new() { ["Vitamins(1)"] = 4 } };
        Assert.Equal(1, BundleManager.GetVitaminesDeltaCapacityUpgrade(vitamin));
        row.VitaminsCollectStep = new() { ["Vitamins(1)"] = 1 };
        Assert.Equal(4, BundleManager.GetVitaminesDeltaCapacityUpgrade(vitamin));
        Assert.Equal([5.5f, 0.069f, 1], BundleManager.GetUpgradeToolsEquationParameters(vitamin));
    }

    [Fact]
    public void The_shipped_settings_are_in_the_table_and_equal_the_defaults()
    {
        using var engine = new Engine();
        ConfigModel? row = null;
        async void LoadConfig() => row = await ConfigConnector.LoadAsync("version");
        LoadConfig();
        engine.Step();
        Assert.False(row!.IsInMaintenanceMode());
        BundleManager.Instance.config = row;
        Assert.Equal((259200, 10, true, 1), (BundleManager.GetSocialRequestTimeoutEPOCH(), BundleManager.RandomFriendsLimit(),
            BundleManager.IsTreatmentHelpSummaryPopupEnabled(), BundleManager.GetDiamondLimitToShowSpendDiamondConfirmation()));
        Assert.Equal(20, BundleManager.GetItemsRequiredToUnlockMaternity()["Special(1)"]);
    }
}
