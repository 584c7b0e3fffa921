namespace Wendmoor.Core;

/// <summary>The settings of a build, from <c>content/build.json</c>.</summary>
public sealed record DevelopGameParameters
{
    static readonly PerRun<DevelopGameParameters> loaded = new(static () => Content.Read<DevelopGameParameters>("build.json"));

    public static DevelopGameParameters Current { get => loaded.Value; set => loaded.Set(value); }

    /// <summary>The version of the format of save records, a whole number that only increases. It isn't the version of the program.</summary>
    public required string GameVersion { get; init; }

    /// <summary>Whether the asset bundles with fonts and the maternity ward are downloaded before the game starts.</summary>
    public bool UseAssetBundles { get; init; }

    public int MaternitySceneAssetBundleVersion { get; init; }
    public int FontsAssetBundleVersion { get; init; }

    /// <summary>The folder or web address from which asset bundles are downloaded. Unless it is empty, it must end in "/".</summary>
    public string BundleAddress { get; init; } = "";

    /// <summary>
    /// The address of the service that says whether this version can still be played. Unless it is empty, it must end in "/". The remote settings
    /// can replace it.
    /// </summary>
    public string VersionAddress { get; init; } = "";

    /// <summary>The address of the game's page in the store; empty if there is none.</summary>
    public string StorePage { get; init; } = "";

    /// <summary>Whether the player has to press a button to start even if there is nothing to download.</summary>
    public bool ForceToShowStartingPanel { get; init; }

    /// <summary>Whether to log everything; if false, only problems are logged.</summary>
    public bool EnableDebugLog { get; init; } = true;

    public bool DevelopAWS { get; init; }

    /// <summary>Whether this build is for testing purchases. If so, no "purchase" event is recorded.</summary>
    public bool TenjinTestBuild { get; init; }

    public bool PharmacyMigrationOffersOn { get; init; }
    public bool enableDevTestUIOnStart { get; init; }
    public bool devTestButtonVisible { get; init; }
    public int expDevIncrease { get; init; }

    // The test hospital with which this build starts by default if useDevelopSceneForcedCognito is true.
    public string DevelopSceneUsedVersion { get; init; } = "";
    public string DevelopSceneUsedSave { get; init; } = "";
    public bool useDevelopSceneForcedCognito { get; init; }

    // Each flag below decides whether the values that follow it replace responses from the decision service.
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
