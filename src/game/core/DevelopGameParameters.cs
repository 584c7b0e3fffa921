namespace Wendmoor.Core;

/// <summary>What is fixed for each build, from <c>content/build.json</c>.</summary>
public sealed record DevelopGameParameters
{
    static readonly PerRun<DevelopGameParameters> Read = new(static () => Content.Read<DevelopGameParameters>("build.json"));

    public static DevelopGameParameters Current { get => Read.Value; set => Read.Set(value); }

    /// <summary>The format of save records, a whole number that only grows. Not the version of the program.</summary>
    public required string GameVersion { get; init; }

    /// <summary>Fonts and the maternity ward are fetched instead of coming with the program.</summary>
    public bool UseAssetBundles { get; init; }

    public int MaternitySceneAssetBundleVersion { get; init; }
    public int FontsAssetBundleVersion { get; init; }

    /// <summary>Where bundles are fetched: a folder or a web address, ending in "/".</summary>
    public string BundleAddress { get; init; } = "";

    /// <summary>Asked whether this version may still be played, unless the remote settings name another address; ends in "/".</summary>
    public string VersionAddress { get; init; } = "";

    /// <summary>Where players get a new version.</summary>
    public string StorePage { get; init; } = "";

    /// <summary>The player starts by a button even when there is nothing to fetch.</summary>
    public bool ForceToShowStartingPanel { get; init; }

    /// <summary>Off, the log tells only of what goes wrong.</summary>
    public bool EnableDebugLog { get; init; } = true;

    public bool DevelopAWS { get; init; }

    /// <summary>Purchases are tried out: who brings players by advertisement hears nothing of them.</summary>
    public bool TenjinTestBuild { get; init; }

    public bool PharmacyMigrationOffersOn { get; init; }
    public bool enableDevTestUIOnStart { get; init; }
    public bool devTestButtonVisible { get; init; }
    public int expDevIncrease { get; init; }

    // A hospital of the test shelf with which this build begins each time.
    public string DevelopSceneUsedVersion { get; init; } = "";
    public string DevelopSceneUsedSave { get; init; } = "";
    public bool useDevelopSceneForcedCognito { get; init; }

    // Values that take the place of the decision points' answers.
    public bool UseMockedBalancables { get; init; }
    public MockedParameter[] mockedBalanceData { get; init; } = [];
    public bool UseMockedBundledRewardDefinitions { get; init; }
    public MockedParameter[] mockedBundledDefinitions { get; init; } = [];
    public bool UseMockedGiftsPerLevel { get; init; }
    public MockedParameter[] mockedGiftsPerLevel { get; init; } = [];
    public bool UseMockedIapShop { get; init; }
    public MockedParameter[] MockedIapShopCoins { get; init; } = [];
    public MockedParameter[] MockedIapShopOrder { get; init; } = [];
    public MockedParameter[] MockedIapShopBundles { get; init; } = [];
    public bool UseMockedDailyRewards { get; init; }
    public MockedParameter[] mockedDailyRewards { get; init; } = [];
    public bool UseMockedFakeContributionConfig { get; init; }
    public MockedParameter[] mockedFakeContributionConfig { get; init; } = [];
    public bool UseMockedAdSpeedUpOfMedicine { get; init; }
    public MockedParameter[] MockedAdSpeedUpOfMedicine { get; init; } = [];
    public bool UseMockedCaseTierPrize { get; init; }
    public MockedParameter[] MockedCaseTierRewards { get; init; } = [];
    public bool UseMockedDiamondFromTreasuresBool { get; init; }
    public MockedParameter[] MockedDiamondFromTreasuresBool { get; init; } = [];
}
